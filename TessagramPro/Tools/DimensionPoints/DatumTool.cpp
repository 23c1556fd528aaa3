/*
 * Provides the tool that marks heights, with its settings, its dialog and its drawing loop. A
 * press creates a DatumDimDraw, which copies the settings and then rebuilds its object from the
 * press point, the current point and the side. Each rebuild goes through a new FernDatumDim, which
 * supplies the marker, offsets and line that CreateObject of its base class asks for. The preview
 * takes the same path, but directly from the stored settings. Text typed during a drag changes the
 * copy, while the dialog edits the stored settings.
 */
#include "Platform/Text/TextAttributes.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/LentTextState.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointInfo.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Tools/Marks/MarkerJob.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

// The order counts: the dialog lists its choices in this order, and Keys gives 0 to `leader` as
// the range. A type added after `leader` needs a wider range there and another choice in
// AddOwnRows.
enum class DatumType {
    valueAbove,  ///< the mark is on the line, and the value above the line's end
    valueBeside, ///< the line starts next to the mark
    leader,      ///< the value is on a leader
};

// The options of the tool. They exist once as stored settings and once more as a copy in each drag
// and in each FernDatumDim.
struct DatumDimRec : SettingsRecord<DatumDimRec>
{
    DatumType TheType = DatumType::valueAbove;
    double MarkerSize = 18;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool UsePrefix = true;
    QString Prefix = u"El."_qs;
    bool UseDescription = true;
    QString Description;

    void Keys(SettingKeys& key)
    {
        key("DatumType", TheType, 0, int(DatumType::leader));
        key.AboveZero("MarkerSize", MarkerSize);
        key("SizeUnit", SizeUnit);
        key("UsePrefix", UsePrefix);
        key("Prefix", Prefix);
        key("UseDescription", UseDescription);
        key("Description", Description);
        // Settings files may contain this word, which was saved as the default. It stands for no description.
        if (key.IsReading() && Description == u"Description"_qs)
            Description.clear();
    }
};
DatumDimRec gDatumSetting;
TGTextStyleRecord gDatumTextState(u"Times"_qs, 10, 0, kBlackColor(), Platform::TextAlignment::Left, 1);

const StoredSetting kStored("DatumSetting", gDatumSetting);
const StoredSetting kStoredText("DatumTextState", gDatumTextState);
FirstValues gFirstFont("DatumTextState", {AsNewTexts(gDatumTextState)});

// Turns the settings and the positions of the mouse into one datum. Call SetMousePoints before
// CreateObject, because the side and the legs of the leader enter into the marker, the text and
// the line.
class FernDatumDim : public DimensionPointInfo
{
public:
    FernDatumDim(TGPtr<TGDB> db, const DatumDimRec& set)
        : DimensionPointInfo(db, CurrentToolTextStyle(), gDimLineSet), mSet(set)
    {
        // CountsUpwards makes CreateObject write y as a height, and it is stored with the object
        // so that later updates can do the same.
        mData.ShowY = mData.CountsUpwards = true;
        // This gives the finished object handles at the ends of its line. The other types tie the
        // line to the mark or the leader, so they get just the handle of the point.
        mData.StretchBaselines = set.TheType == DatumType::valueBeside;
        // A text that is switched off stays empty in the data, while the settings keep it for the
        // next time it is switched on.
        if (set.UseDescription)
            mData.Description = set.Description;
        if (set.UsePrefix)
            mData.YPrefix = set.Prefix;
    }

    /// A leader leads from the press to the pointer. The other types use `right` for their side.
    void SetMousePoints(TGPoint from, TGPoint to, bool right)
    {
        mWay = to - from;
        // A drag that ends 30 to the left has mWay.h = -30 and puts the leader on the left. A drag
        // straight up or down has 0 and counts as right.
        mIsRight = mSet.TheType == DatumType::leader ? mWay.h >= 0 : right;
        // Aligns the text at the edge near the mark, so that longer texts grow away from it on
        // both sides.
        mStyle.SetAlignment(mIsRight ? Platform::TextAlignment::Left : Platform::TextAlignment::Right);
    }

private:
    // Mirrors a horizontal distance for the chosen side: 15 stays 15 on the right and becomes -15
    // on the left.
    double Side(double distance) const { return mIsRight ? distance : -distance; }
    /// The height that the upper one of dual values needs.
    double SecondLine() const { return mSettings.DualDims ? mStyle.FontSize() : 0; }
    /// The width and height of the leader. It has a minimum size, to make room for the texts.
    TGPoint LeaderLegs() const
    {
        constexpr double kLeastHeight = 18, kLeastWidth = 90, kLeastDualWidth = 144;
        // A drag of 40 gives a width of 90, or 144 for dual values. A drag of 200 keeps its 200.
        const double width = std::max(std::abs(mWay.h), mSettings.DualDims ? kLeastDualWidth : kLeastWidth);
        // The height keeps its direction when it is raised to the minimum: -5 becomes -18 and 5
        // becomes 18. A level drag has no direction, so it gets -18, which is upwards.
        return {Side(width), std::copysign(std::max(std::abs(mWay.v), kLeastHeight), mWay.v > 0 ? 1 : -1)};
    }

    // The radius set here is passed on to YBaseline. A mark of size 18 gives 9, while the leader
    // uses a fixed radius, since it has no mark whose size could count.
    TGObject CreateMarker(TGPoint point, double& radius) const override
    {
        TGObject marker;
        if (mSet.TheType != DatumType::leader) {
            radius = mSet.MarkerSize / 2;
            GetCtrMrkObj(point, mSet.MarkerSize, false, marker);
            for (TGObject& part : marker.GroupList())
                RemoveArrows(part);
            return marker;
        }
        constexpr double kLeaderRadius = 8;
        radius = kLeaderRadius;
        TGObject place, leader(T::poly);
        InitACrossPointObj(&place);
        // The point has no pen and so stays invisible. It is in the group to hold the place of the
        // datum, which the leader's outline alone doesn't state.
        place.SetPenPattern(kNonePat());
        place.SetDataPoint(point);
        GetLdrLineStyle(&leader);
        GetToolPen(&leader);
        leader.SetFillPattern(kNonePat());
        // The leader first goes up or down from the point and then sideways. From (100, 100) with
        // legs of (90, -18), the knee is at (100, 82) and the end at (190, 82).
        const TGPoint legs = LeaderLegs(), knee = point + TGPoint(0, legs.v);
        for (const TGPoint& corner : {point, knee, knee + TGPoint(legs.h, 0)})
            leader.PolygonRef().Append(corner);
        // It must stay open: when the fill of a finished object changes, ChangeMember knows the
        // leader by its open polygon and leaves it out.
        leader.SetClosed(false);
        marker = TGObject(T::grp);
        SelectAppendObj(place, marker.GroupList());
        SelectAppendObj(leader, marker.GroupList());
        return marker;
    }

    TGPoint TextOffset() const override
    {
        constexpr double kGap = 6;
        // The text starts beyond the edge of the mark. A size of 18 gives 9 + 6 = 15 to the chosen
        // side.
        const double across = Side(mSet.MarkerSize / 2 + kGap);
        switch (mSet.TheType) {
        case DatumType::valueAbove:
            return {across, 2};
        case DatumType::valueBeside:
            // With a font size of 10, the text is 15 above the point, or 25 with dual values,
            // whose upper one needs a line of its own.
            return {across, -1.5 * mStyle.FontSize() - SecondLine()};
        default:
            // Just below the horizontal leg, since ValueDrop puts the value above that leg.
            return {across, LeaderLegs().v + 1};
        }
    }

    void SetBaseLineAttributes(TGObject& line) const override
    {
        // The base class sets the pen, so it has to run first, or it would make the line visible
        // again. The line itself is needed even when invisible, as it carries the value.
        DimensionPointInfo::SetBaseLineAttributes(line);
        if (mSet.TheType == DatumType::leader)
            line.SetPenPattern(kNonePat()); // the leader replaces it
    }

    TGLine YBaseline(TGPoint point, double radius) const override
    {
        // The line crosses the mark from edge to edge and ends on the chosen side. With a radius
        // of 9, it runs from -9 to 9 on the right, and from 9 to -9 on the left.
        if (mSet.TheType != DatumType::valueBeside)
            return {point - TGPoint(Side(radius), 0), point + TGPoint(Side(radius), 0)};
        // The line begins outside the mark and is as long as the mark is wide. For a size of 18,
        // the start is 13.5 plus WitShort from the point, and the end is 18 further.
        const double start = mDB->DimensionSetup().WitShort() + 1.5 * radius;
        return {point + TGPoint(Side(start), 0), point + TGPoint(Side(start + mSet.MarkerSize), 0)};
    }

    // Negative results raise the value. It moves without its line, which stays where YBaseline
    // puts it.
    double ValueDrop() const override
    {
        switch (mSet.TheType) {
        case DatumType::valueAbove:
            // A mark of size 18 raises the value by 9, to the top of the mark. With dual values
            // and a font size of 10, it is 19.
            return -mSet.MarkerSize / 2 - SecondLine();
        case DatumType::leader:
            // Measured from the point, so the height of the leader is part of it. Legs of -18 and
            // a font size of 10 give -18 - 8 = -26, which is 8 above the horizontal leg.
            return LeaderLegs().v - (mStyle.FontSize() / 2 + 3) - SecondLine();
        default:
            return 0;
        }
    }

    const DatumDimRec mSet;
    TGPoint mWay;
    bool mIsRight = true;
};

/// Texts that are typed while placing a datum are for this datum only.
class DatumDimDraw : public BasicPointDraw
{
public:
    using BasicPointDraw::BasicPointDraw;

    /// A user who types the texts has already placed the datum, so it stays if typing is interrupted.
    bool KeepFinishedWork() override
    {
        // The object is rebuilt before it is placed, because the last typed letters may not be in
        // it yet. Placing it clears mWorking, so the result is then true. Without typing, a drag
        // that is still going on is not finished work, and the result is false.
        if (mTypesTexts && mWorking && mDB) {
            SetOurObject();
            PlaceOurObject();
        }
        return !mWorking;
    }

private:
    void InitOurObject() override { SetOurObject(); }
    void SetOurObject() override
    {
        FernDatumDim datum(mDB, mSet);
        datum.SetMousePoints(mFirstPt, mCurPt, mIsRight);
        // A leader stays attached to the press point while its end follows the pointer. The other
        // types move as a whole with the pointer.
        mObjPt = mSet.TheType == DatumType::leader ? mFirstPt : mCurPt;
        mOurObject = datum.CreateObject(mObjPt);
    }
    void NewPointDrawMouse() override
    {
        // The side of a leader follows from the drag, so there is nothing to flip. For the other
        // types, the loop gets mIsRight and can change it.
        if (mSet.TheType == DatumType::leader)
            mLoop.NewTGMouse(mCurPt);
        else
            mLoop.NewTGMouseO(mIsRight, mCurPt);
    }
    void PlaceOurObject() override
    {
        PlaceDimensions(mDB, {mOurObject});
        // Tells KeepFinishedWork that nothing is left to place, or the same datum could be placed
        // twice.
        mWorking = false;
    }

    // Returns pointers into this object's own mSet, so typing doesn't reach gDatumSetting. The
    // prefix comes first, as in the labels of the edit window. The pointers are valid as long as
    // this object.
    std::vector<QString*> TextsInUse()
    {
        std::vector<QString*> texts;
        if (mSet.UsePrefix)
            texts.push_back(&mSet.Prefix);
        if (mSet.UseDescription)
            texts.push_back(&mSet.Description);
        return texts;
    }
    void SetupEditWindow(FernEdit& edit) override
    {
        const QString title = GetTessagramProLocalizedCStr255(u"Edit - Text"_qs);
        const auto label = [](const char* key) {
            return GetTessagramProLocalizedCStr255(QString::fromUtf8(key));
        };
        // The number of fields must agree with the size of TextsInUse, which decides in
        // ShowEditWindowInfo and HandleEditWindowEdit which fields are filled and read: two texts,
        // one text, or the point if both are off.
        if (mSet.UsePrefix && mSet.UseDescription)
            edit.SetUpTwoStrs(title, label("Prefix:"), label("Description:"));
        else if (!TextsInUse().empty())
            edit.SetUpOneStr(title, label(mSet.UsePrefix ? "Prefix:" : "Description:"));
        else
            edit.SetUpPoint();
    }
    void ShowEditWindowInfo(FernEdit& edit) override
    {
        ShowLocationPt(mDB, mCurPt);
        const std::vector<QString*> texts = TextsInUse();
        if (texts.size() == 2)
            edit.ShowTwoStrs(*texts[0], *texts[1]);
        else if (texts.size() == 1)
            edit.ShowOneStr(*texts[0]);
        else
            edit.ShowPoint(mCurPt);
    }
    bool HandleEditWindowEdit(FernEdit& edit) override
    {
        const std::vector<QString*> texts = TextsInUse();
        // Marks the time of the edit call for KeepFinishedWork and restores the old value on every
        // way out. Without texts the user edits the point, and an interruption must not place the
        // datum.
        const QScopedValueRollback typing(mTypesTexts, !texts.empty());
        return texts.size() == 2   ? edit.EditTwoStrs(*texts[0], *texts[1])
               : texts.size() == 1 ? edit.EditOneStr(*texts[0])
                                   : edit.EditPoint(mCurPt);
    }

    // Copied at the press, so that one drag works with one set of options.
    DatumDimRec mSet = gDatumSetting;
    bool mIsRight = true;
    bool mTypesTexts = false; ///< true while the user types the texts
};

/// Never destroyed: the program may end while the tool is active.
std::optional<LentTextState>& LentState()
{
    static auto& state = *new std::optional<LentTextState>;
    return state;
}

void Activate(bool active)
{
    // Ends the loan of an earlier activation first, whether the tool is now switched on or off.
    LentState().reset();
    if (!active)
        return ShutDownFavoriteDimensions();
    if (!gDimSmartLayer.UseSmartLayer)
        SayWhichScaleCounts();
    // While the tool is active, a new text style is written to gDatumTextState, which is also what
    // is stored as a setting.
    LentState().emplace([](TGPtr<TGDB>) { return gDatumTextState; },
                        [](TGPtr<TGDB>, const TGTextStyleRecord& style) { gDatumTextState = style; });
    SetUpFavoritDimensions();
}

void AddOwnRows(FWDialog& dialog)
{
    DatumDimRec& set = dialog.Edit(gDatumSetting);
    // The choices must be in the order of DatumType.
    dialog.choice({"mDatumTypeBtn", "Datum:"},
                  {"Value above the line", "Value beside the mark", "On a leader"}, set.TheType);
    dialog.line({"mMarkerSizeLine", "Marker size:"}, [&] {
        dialog.PaperLength({"mMarkerSizeText", {}}, set.MarkerSize, set.SizeUnit);
        dialog.SizeUnitChoice({"mMarkerUnitBtn", {}}, set.SizeUnit);
    });
    dialog.line({"mDatumPrefixLine", "Before the value:"}, [&] {
        dialog.check({"mUsePrefixBtn", ""}, set.UsePrefix);
        // The condition outlives this function. It may capture `set`, because that refers to the
        // record from dialog.Edit and not to a local variable.
        dialog.TextLine({"mDatumPrefixText", {}}, set.Prefix).EnabledWhen([&set] { return set.UsePrefix; });
    });
    dialog.line({"mDatumDescriptionLine", "Description:"}, [&] {
        dialog.check({"mUseDescriptionBtn", ""}, set.UseDescription);
        dialog.TextLine({"mDatumDescriptionText", {}}, set.Description).EnabledWhen([&set] {
            return set.UseDescription;
        });
    });
}

const ProceduralTool kDatumTool({
    .id = TGUUID::Literal("709092bd-7549-4ecd-9919-f71810190ced"),
    .name = "Datum",
    .tip = "Click a floor in a section to mark its height from the zero point. While holding the mouse "
           "button, press Tab to type its text, or Alt to flip the mark. When you move the zero point to "
           "another floor, the numbers only update if the section is selected.",
    .row = ToolRow::dimensionPoints,
    .place = 2,
    .image = ":/TessagramPro/Tools/Datum.svg",
    .look = LookLikeADimension,
    .capabilities = kControlsOfALine,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return DatumDimDraw(db).ToolDraw(click); },
    .activate = Activate,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // SetMousePoints isn't called here, so the preview shows the datum on its right side.
            DrawObj(db, env, FernDatumDim(db, gDatumSetting).CreateObject(db->SnappedPt()), kStrongFrameDraw);
        },
    .dock = DimensionDock,
    .dialog = [](TGPtr<TGDB> db) { DimensionDialog(db, AddOwnRows).RunDialog(); },
    .help =
        {.purpose = "Marks the height of a floor in a section, measured from the drawing's zero point.",
         .steps = {"Click the floor, or drag the mark to it."},
         .keys =
             {"Tap Alt while holding the button to flip the mark to the other side.",
              "Press Tab to type text for this mark only. The next mark uses the text in the options again.",
              "The number updates when you move the mark.",
              "After you move a section, keep it selected and drag the zero point to one of its "
              "floors. The numbers of its marks then update."}},
});

} // namespace
