// Places copies, such as bolts, trees or lamps, along a picked object, or along a path drawn with the pen.

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Operations/SymObjs.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "TessagramPro/Tools/Nodes/ComplexPen.h"
#include "TessagramPro/Tools/Offsets/OffsetDraw.h"
#include "TessagramPro/Tools/Patterns/PatternAlongPath.h"
#include "TessagramPro/Tools/Patterns/PatternSeed.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

using T = TGObjectType;

namespace {

const StoredSetting kStored("LinPatSetting", g2DLinPatSetting);
FirstValues gFirst("LinPatSetting",
                   {InUnits(g2DLinPatSetting.TheSpacing, 1000), InUnits(g2DLinPatSetting.OnPSpacing, 10)});

/// When the typed offset is used, for one press.
ToolModeRec& OffsetMode()
{
    // The object is static, so the returned reference stays valid after the call. The mode is set
    // again each time, so a change in the options applies from the next press.
    static ToolModeRec mode;
    mode.SetMode(g2DLinPatSetting.TheMode);
    return mode;
}

// Passes on both lengths together with ToScale, which decides between them. The spacing isn't
// included, since the job handles that.
OffsetLengths OffsetOf(const aLinePatRec& set)
{
    OffsetLengths lengths;
    lengths.TheOffset = set.TheOffset;
    lengths.OnPOffset = set.OnPOffset;
    lengths.ToScale = set.ToScale;
    lengths.SizeUnit = set.SizeUnit;
    return lengths;
}

// Both the highlight in ShowPath and the press in TakeSource ask this, so an object that can't be
// used isn't highlighted either.
bool CarriesPattern(const TGObject& path)
{
    return HasParallels(path) && !path.WhatObjInSet(T::guideLine, T::bits, T::pdf, T::kAdvText);
}

/// Returns the path or, for a region with holes, the outline under the point.
TGObject OutlineAt(TGPtr<TGDB> db, TGPoint where, const TGObject& path)
{
    if (!path.WhatObjInSet(T::poly, T::bez))
        return path;
    const std::vector<TGPolygonRef> outlines = PathsWithoutCuts(path);
    // A path with a single outline is returned as it is, without measuring distances.
    if (outlines.size() == 1)
        return path;
    TGObject nearest;
    double least = INFINITY;
    for (const TGPolygonRef& each : outlines) {
        // Copies the path to keep its other properties, and then replaces its points by one
        // outline.
        TGObject outline = path.Copy();
        outline.SetPolygonRef(each);
        outline.SetClosed(path.Closed());
        TGPoint a, b, foot;
        PickLeg(db, where, outline, a, b, foot);
        // Keeps the nearest outline so far: if the outer edge is 30 away and a hole's edge 8, the
        // pattern follows the hole. At equal distances the earlier outline wins.
        if (const double distance = LineLength(where, foot); distance < least) {
            least = distance;
            nearest = outline;
        }
    }
    return nearest;
}

// Decides whether a pattern may be placed, and tells the user if not. An empty path only causes a
// beep, while a refused one also gets a message. The order of the conditions matters, since
// IsTooMuch is then asked only about a path that exists and a job that is usable.
bool CanLay(const PatternJob& job, const TGObject& path, std::optional<TGPoint> start)
{
    const bool hasPath = path.NotEmptyObject();
    const bool canLay = hasPath && job.IsUsable() && !job.IsTooMuch(path, start);
    if (hasPath && !canLay)
        SayUntilNextPress(u"Too many: increase the spacing"_qs);
    if (!canLay)
        BMU::TGSysBeep();
    return canLay;
}

// Lays a pattern along a picked object, or along a parallel to it. TakeSource records the path,
// its surroundings and the seed. From then on Results shows a preview from the current pointer,
// CanPlace checks the job for the same path and start, and Place stores the seed and lays the
// pattern. The offset comes from the base class.
class LinearPatternDraw : public OffsetDraw
{
public:
    LinearPatternDraw(TGPtr<TGDB> db, const aLinePatRec& settings)
        : OffsetDraw(db, OffsetMode(), OffsetOf(settings), kClipNone), mJob(db, settings)
    {
    }

private:
    // The group flag, the place and the layer list must be set before ResultList is called,
    // because it reads them, partly through IsBehind.
    bool TakeSource(const PickInfoRec& pick) override
    {
        mSource = OutlineAt(mDB, mPress, SourceOf(pick));
        mIsInGroup = pick.InGroup();
        mPlace = pick.Outermost();
        mLayerList = pick.LayerList();
        // Has to be a named variable, so that it lasts while the seed is made. A temporary would
        // be gone at the end of its own statement.
        const StLayerOfList measured(mDB, ResultList());
        mJob.seed = GetSeedObj(mDB, mJob.set);
        return CarriesPattern(mSource);
    }
    // Placing behind needs an object that isn't inside a group or on a locked layer. Otherwise the
    // option is ignored, and ResultList chooses a list with ListForResult instead.
    bool IsBehind() const { return mJob.set.PlaceBehind && !mIsInGroup && !LockedLayerOf(mPlace); }
    TGObjectList ResultList() const override
    {
        return IsBehind() ? mPlace.List() : ListForResult(mDB, mDB->CurrentList(), mLayerList);
    }
    void OptionWasPressed() override
    {
        // Each press of the key flips the side again, so a second one undoes the first. Cross
        // points ignore it.
        if (mJob.set.PatMode != PatternSeed::crossPoint)
            mMirror = !mMirror;
    }

    TGObject Path() const
    {
        TGObject path = mSource;
        // With practically no offset, the pattern follows the source itself, and no parallel is
        // calculated.
        if (mSpec.distance > kCollapsed)
            mSpec.SetParOffObj(mSource, true, true, path);
        return path;
    }
    std::vector<TGObject> Results() const override { return {mJob.PreviewAlong(Path(), Pointer(), mMirror)}; }
    /// Also allows a click without moving, since the pattern can start at the press.
    bool CanPlace(Ending ending) const override
    {
        // Other endings are refused silently. CanLay comes after this check because it beeps and
        // shows a message.
        if (ending != Ending::pointed && ending != Ending::typed)
            return false;
        return CanLay(mJob, Path(), Pointer());
    }
    void Place() override
    {
        // Must come before Pattern, which lays the copies from mJob.seed. Otherwise they would be
        // made from the seed as it was for the preview.
        mJob.seed = SeedToStore(mDB, mJob.seed);
        // An empty spec is passed if the pattern doesn't go behind the object.
        mJob.Place(Pattern(), ResultList(), IsBehind() ? mPlace : TGObjectSpec());
    }

    // Uses the same path, start and mirroring as the preview in Results, so that the two match.
    // Change them together.
    TGObject Pattern() const { return mJob.Along(Path(), Pointer(), mMirror); }

    PatternJob mJob;
    TGObjectSpec mPlace;
    TGObjectList mLayerList;
    bool mIsInGroup = false;
    bool mMirror = false;
};

/// The tool's tip only describes how to click an object.
const QString kHowToDrawPath = u"Click for corners of the path, drag for curves, and finish with Return"_qs;

/// Draws the path with the pen, but places only the pattern.
class PenLinPat : public ComplexPen
{
public:
    PenLinPat(TGPtr<TGDB> db, const aLinePatRec& settings)
        : ComplexPen(PenSettingsRec(), db), mJob(db, settings)
    {
        SayInStrip(kHowToDrawPath);
    }

private:
    // Shows the drawn path as a guideline, with the pattern on top. A drawn path has no separate
    // start point and no mirroring, so the same empty start and false are passed here as in
    // PlaceOurObj.
    void DrawMainObject(TGStrokeworks* env, const TGObject& path) const override
    {
        DrawObj(mDB, env, path, kGuidelineDraw);
        DrawObj(mDB, env, mJob.PreviewAlong(path, {}, false), kStrongDraw);
    }
    void PlaceOurObj() override
    {
        // Returns with mWorking unchanged, so a refused path doesn't count as finished.
        if (!CanLay(mJob, mMainObject, {}))
            return;
        // Comes before SeedToStore and Place, so that undo is set up before either of them works
        // on the database.
        mDB->SetUndo();
        mJob.seed = SeedToStore(mDB, mJob.seed);
        // Only the pattern is handed over for placing. The drawn path just serves as its guide.
        mJob.Place(mJob.Along(mMainObject, {}, false), mDB->CurrentList());
        mWorking = false;
    }

    PatternJob mJob;
};

// Decides what a click does. The checks run from special cases to the normal one: other modifier
// keys, choosing an object to repeat, a missing seed, and then one of the two ways to get a path.
// A click that adopts an object or asks for a symbol doesn't start a pattern.
bool DoLinearPatTool2D(TGPtr<TGDB> db, TGPoint click)
{
    const aLinePatRec& set = g2DLinPatSetting;
    const ModKeys keys = GetModKeys();
    if (keys != kNoModKeys && keys != kCommandOnly && keys != kOptionOnly)
        return FallOutOnShiftClick();
    // Must come before the next check, which would ask for a symbol even though the tool repeats a
    // cloned object. Without a seed, a plain click chooses the object, and with one it takes the
    // Option key.
    if (set.PatMode == PatternSeed::clone && (keys == kOptionOnly || !HasSeed(set)))
        return AdoptCloneObject(db, db->UnsnappedPt());
    if (!HasSeed(set))
        return AskForSymbol(db);
    if (set.TheToolMode == PatternPath::picked)
        return LinearPatternDraw(db, set).ToolDraw(click);
    // Stays in effect until ToolDraw has returned, because it is a local variable of this
    // function.
    const SnapSetter snaps(false, false);
    return PenLinPat(db, set).ToolDraw(db->UnsnappedPt());
}

// Repeats the conditions of DoLinearPatTool2D in the same order, so that the cursor announces what
// a click will do. A change to one has to be made in the other.
void SetLinearPatToolCursor2D()
{
    const aLinePatRec& set = g2DLinPatSetting;
    const ModKeys keys = GetModKeys();
    if (keys != kNoModKeys && keys != kCommandOnly && keys != kOptionOnly)
        SetBasicDrawingToolCursor();
    else if (set.PatMode == PatternSeed::clone && (keys == kOptionOnly || !HasSeed(set)))
        Platform::SetCursor(Fernworks::pickleFork());
    else if (!HasSeed(set))
        Platform::SetCursor(Fernworks::sadSymbol());
    else
        Platform::SetCursor(set.TheToolMode == PatternPath::picked ? Fernworks::targetCsr()
                                                                   : Fernworks::smallPlusCsr());
}

void ShowPath(TGPtr<TGDB> db, TGStrokeworks* env)
{
    const bool isDrawn = g2DLinPatSetting.TheToolMode != PatternPath::picked;
    // The hint is shown only while there is no other remark, so it doesn't replace a message such
    // as the one from CanLay.
    if (isDrawn && HasSeed(g2DLinPatSetting) && ToolRemark().isEmpty())
        SayInStrip(kHowToDrawPath);
    PickInfoRec pick(db);
    // In pen mode this returns before picking, since the objects under the pointer don't matter
    // there.
    if (isDrawn || !pick.PickObjDeep(db->UnsnappedPt()))
        return;
    // Finds the outline in the same way as TakeSource, so for a region with holes just the edge
    // that a press would follow is highlighted.
    if (const TGObject path = OutlineAt(db, db->UnsnappedPt(), SourceOf(pick)); CarriesPattern(path))
        DrawObj(db, env, path, kHiliteFillDraw);
}

void ShowOptions(FWDialog& dialog)
{
    // The conditions below refer to this record and don't copy its values, so they give the
    // current answer whenever they are evaluated.
    aLinePatRec& set = dialog.Edit(g2DLinPatSetting);
    const auto isFixed = [&set] { return set.SpacingMode == PatternSpacing::fixed; };
    const auto hasSize = [&set] { return set.PatMode != PatternSeed::crossPoint; };
    const auto isPicked = [&set] { return set.TheToolMode == PatternPath::picked; };
    // Copies hasSize instead of referring to it, because that local variable ends with this
    // function. A ribbon setting that is still on counts as off for cross points.
    const auto isRibbon = [&set, hasSize] { return set.DoRibbon && hasSize(); };

    dialog.choice({"mPathPopUp", "Along:"},
                  {{"An object that you click", int(PatternPath::picked)},
                   {"A path that you draw", int(PatternPath::drawnWithPen)}},
                  set.TheToolMode);
    // The entries carry the enum's values, so their order in the menu can change without affecting
    // stored settings.
    dialog.choice({"mSeedPopUp", "Repeat:"},
                  {{"Cross points", int(PatternSeed::crossPoint)},
                   {"The marker", int(PatternSeed::marker)},
                   {"The rubber stamp's object", int(PatternSeed::clone)},
                   {"The current symbol", int(PatternSeed::symbol)}},
                  set.PatMode);
    dialog.choice({"mSpacingPopUp", "Spacing:"},
                  {{"End to end", int(PatternSpacing::endToEnd)},
                   {"At a fixed distance", int(PatternSpacing::fixed)},
                   {"A number of copies", int(PatternSpacing::distribute)},
                   {"One copy", int(PatternSpacing::oneObject)}},
                  set.SpacingMode);
    dialog.ScaledLength("Distance:", set.ToScale, set.TheSpacing, set.OnPSpacing, set.SizeUnit)
        .EnabledWhen(isFixed);
    dialog.Whole("Copies:", set.NbrObjs, 1).EnabledWhen([&set] {
        return set.SpacingMode == PatternSpacing::distribute;
    });
    // The comparison relies on the enum's order: end to end and fixed come first, and they are the
    // modes that can leave a length over.
    dialog
        .choice({"mRestPopUp", "Leftover length:"},
                {{"Stays at the end", int(kNoFudge)},
                 {"One more copy, closer together", int(kFudgeSqueeze)},
                 {"Copies move apart", int(kFudgeSpread)},
                 {"Whichever is closer", int(kFudgeNearest)}},
                set.Fudge)
        .EnabledWhen([&set] { return set.SpacingMode <= PatternSpacing::fixed; });
    // Has no effect on ribbons, since RotateAboutZero makes their copies follow the path in any
    // case.
    dialog.choice({"mTurnPopUp", "Rotate:"},
                  {{"Not at all", int(PatternRotation::none)},
                   {"At random", int(PatternRotation::random)},
                   {"With the path", int(PatternRotation::withPath)}},
                  set.RotMode);
    // Shares ToScale and SizeUnit with the distance above, so switching either of them here also
    // affects the spacing.
    dialog
        .ScaledLength("Offset:", set.ToScale, set.TheOffset, set.OnPOffset, set.SizeUnit, LengthSign::dropped)
        .EnabledWhen(isPicked);
    // The numbers are the values of TheMode. A stored value other than 0 or 1, which means never
    // using the typed offset, matches neither button.
    dialog
        .radio({"mOffsetBtns", {}},
               {{"Use this offset; Shift follows the pointer", 0},
                {"Follow the pointer; Shift uses this offset", 1}},
               set.TheMode)
        .EnabledWhen(isPicked);
    dialog.line({"mJiggleLine", {}}, [&] {
        dialog.check({"mJiggleBtn", "Scatter by"}, set.DoJiggle);
        // The percentage can't be negative, but has no upper limit, so copies can scatter by more
        // than their own size.
        dialog.Real({"mJiggleText", {}}, set.JigPercent).Range(0).Suffix(u"%"_qs).EnabledWhen([&set] {
            return set.DoJiggle;
        });
    });
    dialog.check({"mRibbonBtn", "Bend the copies into a ribbon"}, set.DoRibbon).EnabledWhen(hasSize);
    dialog.check({"mCurvedBtn", "Convert straight lines to curves"}, set.CurvedLine).EnabledWhen(isRibbon);
    dialog.check({"mFanBtn", "Bend the shapes themselves"}, set.FanDistort).EnabledWhen(isRibbon);
    dialog.check({"mHatchBtn", "Place as one hatch"}, set.DoHatch).EnabledWhen(isRibbon);
    dialog.check({"mOmitBtn", "Leave out points"}, set.OmitPts).EnabledWhen([hasSize, isRibbon] {
        return hasSize() && !isRibbon();
    });
    dialog.check({"mGroupBtn", "Place as a group"}, set.PlaceGroup);
    // Needs a picked object to go behind. A drawn path has none, and PenLinPat doesn't read this
    // setting.
    dialog.check({"mBehindBtn", "Place behind the object"}, set.PlaceBehind).EnabledWhen(isPicked);
}

// Connects the functions above to the tool. The fields are named, but C++ still requires them in
// the order in which the struct declares them.
const ProceduralTool kLinearPatternTool({
    .id = fwLinearPatterningToolID,
    .name = "Linear Pattern",
    .tip = "Press on a line, arc or outline, and drag to where the row starts. While dragging, Alt flips the "
           "copies, Shift switches between a fixed offset and following the pointer.",
    .row = ToolRow::symbols,
    .place = 4,
    .icon = DrawLinearPatIcon,
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .press = DoLinearPatTool2D,
    .preview = ShowPath,
    .cursor = SetLinearPatToolCursor2D,
    .options = ShowOptions,
    .help = {.purpose = "Places bolts, trees or lights along a wall, an arc or a curb.",
             .picture =
                 [](HelpPicture& picture) {
                     // Draws a guide from 40 to 400 and five figures on it, at 60, 135, 210, 285
                     // and 360. The first is shown as the original.
                     picture.Guide({40, 130}, {400, 130});
                     for (int copy = 0; copy < 5; ++copy)
                         picture.Figure({60. + 75 * copy, 130}, 0,
                                        copy == 0 ? HelpPicture::original : HelpPicture::result);
                     picture.Click({40, 130}, 1);
                     // The second click is away from the line but level with the first figure,
                     // which shows that the pointer only sets where the row starts.
                     picture.Click({60, 60}, 2);
                 },
             .steps = {"Press on the line, arc or outline for the row to follow.",
                       "Drag to where the row starts, or click there."},
             .keys = {"In the options, choose what to repeat, the spacing, and whether the copies rotate "
                      "with the path.",
                      "Press Alt while dragging to flip the copies to the other side.",
                      "Hold Shift to follow the pointer instead of using the offset in the options, or press "
                      "Tab to type another offset.",
                      "With the rubber stamp's object, Alt-click another object to repeat it instead.",
                      "To draw the path yourself, choose that in the options. Click its corners, and press "
                      "Return."}},
});

} // namespace
