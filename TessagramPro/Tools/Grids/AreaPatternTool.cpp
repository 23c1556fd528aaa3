/*
 * Fills an area with copies of a point, a cloned object or the current symbol, arranged in rows.
 * PatternLayout turns the settings into distances and finds the positions inside an outline; the
 * dialog's sample, the preview and the stored result all use it. AreaPatternDraw plugs this into
 * AreaDraw: Begin() prepares the motif and the layout, DrawPattern() moves that one motif from
 * place to place, and Pattern() builds a group of clones. If the motif is still to be chosen, the
 * press goes to choosing it instead.
 */
#include "QuorCommon/WholeNumbers.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/SymObjs.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Grids/AreaDraw.h"
#include "TessagramPro/Tools/Grids/LineGrid.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"

using T = TGObjectType;

namespace {

// The dialog lists its choices in the order of these values, and Keys() uses the first and last as
// limits, so a new value affects both.
enum aPatMode : qint32 { kPointPattern, kClonePattern, kSymbolPattern };
enum aPatDistribution : qint32 { kGridPattern, kShiftedRows, kTriangles, kSideBySide };

struct aAreaPatRec : SettingsRecord<aAreaPatRec>
{
    aPatMode PatMode = kPointPattern;
    aPatDistribution PatDistr = kGridPattern;
    // In the real world
    double HorizDist = Inches2Points(24);
    // Used for the grid and the shifted rows. Triangles derive this distance from HorizDist, and
    // objects side by side from their height.
    double VertDist = Inches2Points(12);
    double HorRow2Dist = Inches2Points(12); ///< the shift of every second row
    double Angle = 0;
    bool HVLocked = true; ///< not used, only stored
    bool RotateObj = false;

    void Keys(SettingKeys& key)
    {
        key("PatMode", PatMode, kPointPattern, kSymbolPattern);
        key("PatDistr", PatDistr, kGridPattern, kSideBySide);
        // The distances must stay above zero, since the layout and the sample divide by them. The
        // shift may be zero or negative.
        key.AboveZero("HorizDist", HorizDist);
        key.AboveZero("VertDist", VertDist);
        key("HorRow2Dist", HorRow2Dist);
        key("Angle", Angle);
        key("HVLocked", HVLocked);
        key("RotateObj", RotateObj);
    }
} g2DAreaPat;
const StoredSetting kStored("AreaPat", g2DAreaPat);
FirstValues gFirst("AreaPat", {InUnits(g2DAreaPat.HorizDist, 600), InUnits(g2DAreaPat.VertDist, 300),
                               InUnits(g2DAreaPat.HorRow2Dist, 300)});

/// The positions of copies in rows, in drawing units.
struct PatternLayout
{
    double angle = 0;
    // The distance between neighbors in the same row.
    double column = 0;
    double row = 0;
    double shift = 0; ///< of every second row, starting with the one next to the origin

    /// `object` is the size of the copies, for the layout in which they touch.
    PatternLayout(const aAreaPatRec& set, double scale, const TGRect& object)
        : angle(set.Angle), column(set.HorizDist * scale), row(set.VertDist * scale)
    {
        // The height of an equilateral triangle with sides of 1. Columns of 100 give rows 86.6
        // apart with a shift of 50, so each point is equally far from its six neighbors.
        constexpr double kTriangleHeight = 0.866025;
        // Points have no size that could touch, so in that mode this layout falls back to the
        // distances in the settings.
        if (set.PatDistr == kSideBySide && set.PatMode != kPointPattern) {
            column = object.Width();
            row = object.Height();
        } else if (set.PatDistr == kTriangles) {
            row = kTriangleHeight * column;
            shift = column / 2;
        } else if (set.PatDistr == kShiftedRows) {
            shift = set.HorRow2Dist * scale;
        }
    }

    bool CanFill(const TGRect& area) const
    {
        // The test for zero must come first, as the next one divides. An area of 1000 by 500 with
        // distances of 10 and 5 needs about 100 times 100 copies, and this product is limited as
        // well as the number of lines in each direction.
        return column > 0 && row > 0 &&
               area.Width() / column * (area.Height() / row) <= double(LineGrid::kMostLines) &&
               LineGrid(angle, row, {}).CanFill(area) && LineGrid(angle + 90, column, {}).CanFill(area);
    }
    std::vector<TGPoint> PlacesInside(const TGPolygonRef& outline, TGPoint origin) const
    {
        // Widens each piece by a tiny part of a column, so that a position exactly on the outline
        // isn't lost to rounding.
        constexpr double kRounding = 1e-7;
        std::vector<TGPoint> places;
        const LineGrid rows(angle, row, origin);
        for (const auto& [number, from, to] : rows.PiecesInside(outline)) {
            // Row 0 passes through the origin and is not shifted, so one copy is at the origin
            // itself. The comparison with 0 also works for rows before it, since -1 % 2 is -1.
            const double start = number % 2 == 0 ? 0 : shift;
            // With columns of 10, a shift of 5 and a piece from 12 to 38, the limits are 0.7 and
            // 3.3. Steps 1 to 3 then give the places 15, 25 and 35 along the row.
            for (const qint64 step :
                 WholeNumbers((from - start) / column - kRounding, (to - start) / column + kRounding))
                places.push_back(rows.PlaceOn(number, start + double(step) * column));
        }
        return places;
    }
};

/// Returns the object to repeat, positioned at (0, 0). Only with `toBeStored` may it change the drawing.
TGObject Motif(TGPtr<TGDB> db, bool toBeStored)
{
    TGObject motif;
    switch (g2DAreaPat.PatMode) {
    case kPointPattern:
        InitACrossPointObj(&motif);
        GetPointStyle(&motif);
        GetToolPen(&motif);
        motif.SetDataPoint({});
        return motif;
    case kClonePattern:
        // The two calls differ in whether the drawing may be changed, so the preview must pass
        // false.
        return toBeStored ? CloneObjectFor(db, {}) : CloneObjectIn(db, {});
    case kSymbolPattern:
        return MakeSymbol(db, {}, toBeStored);
    }
    return motif;
}

void Turn(TGPtr<TGDB> db, TGObject& motif)
{
    // Objects side by side are turned even if RotateObj is off, because they would not touch along
    // slanted rows otherwise. The motif turns around (0, 0), the point that is later moved to each
    // place.
    if (g2DAreaPat.Angle != 0 && (g2DAreaPat.RotateObj || g2DAreaPat.PatDistr == kSideBySide))
        RotateTheObj(db, &motif, -g2DAreaPat.Angle, {});
}

class AreaPatternDraw : public AreaDraw
{
public:
    using AreaDraw::AreaDraw;

private:
    bool Begin() override
    {
        mShown = Motif(mDB, false);
        // The bounds are taken before Turn(), while they still are the size along and across the
        // rows. An object of 20 by 10 turned by 45 degrees would have bounds of about 21 by 21 and
        // leave gaps.
        mLayout = {g2DAreaPat, ScaleToLocal(mDB, 1), mShown.Bounds()};
        Turn(mDB, mShown);
        return mLayout.CanFill(mArea.Bounds());
    }
    // Nothing to update: the layout doesn't depend on the origin, which is passed in each time the
    // places are computed.
    void SetPattern() override {}
    /// Also shows copies around the area, so that the user can judge its edge.
    void DrawPattern(TGStrokeworks* env) override
    {
        constexpr std::size_t kMostObjects = 3000;
        // The bounds relative to the motif's own place, wherever the last drawing left it.
        const TGRect reach = mShown.Bounds() - mShownAt;
        std::vector<TGPoint> places = mLayout.PlacesInside(TGPolygonRef(mArea.Bounds(), 0), mOrigin);
        // Copies out of view are removed before the count is compared with kMostObjects, so
        // zooming in can bring back the real objects.
        std::erase_if(places, [&, view = mDB->ViewRect()](TGPoint place) {
            return !NaiveSectTRect(view, reach + place);
        });
        for (const TGPoint& place : places) {
            // Beyond the limit each copy is drawn as a mere point, to keep up with the pointer.
            if (places.size() > kMostObjects) {
                DrawPoint(mDB, env, place);
                continue;
            }
            // The offset is the way from the last place to this one, so mShownAt must be updated
            // with every move.
            mShown.Offset(nullptr, place - mShownAt);
            mShownAt = place;
            DrawObj(mDB, env, mShown, kFrameDraw);
        }
    }
    std::vector<TGObject> Pattern() override
    {
        // Uses the true outline, unlike the preview. A copy counts as inside if its place is, even
        // if parts of it stick out.
        const std::vector<TGPoint> places = mLayout.PlacesInside(mArea.PolygonRef(), mOrigin);
        // Returns before the motif is made for storing, which may change the drawing.
        if (places.empty())
            return {};
        if (places.size() == 1)
            SayUntilNextPress(u"Only one fits: change the spacing in the options"_qs);
        TGObject motif = Motif(mDB, true);
        Turn(mDB, motif);
        // One group holds all copies, so the pattern can be selected and moved as a whole.
        const TGObject group(T::grp);
        for (const TGPoint& place : places) {
            TGObject copy;
            CloneItem(&motif, copy);
            copy.Offset(nullptr, place);
            SelectAppendObj(copy, group.GroupList());
        }
        return {group};
    }

    // Holds stand-by values until Begin() replaces them with the scale of the layer and the size
    // of the motif.
    PatternLayout mLayout{g2DAreaPat, 1, {}};
    TGObject mShown; ///< moved to each position
    // The place where mShown is now; starts at (0, 0), where Motif() puts it.
    TGPoint mShownAt;
};

bool HasMotif()
{
    return g2DAreaPat.PatMode == kClonePattern    ? CanGetCloneObject()
           : g2DAreaPat.PatMode == kSymbolPattern ? HasCurrentSymbol()
                                                  : true;
}

bool TakesMotif()
{
    // In the clone mode a press picks the object to repeat if Option is held or if there is none
    // yet. The press, the cursor and the preview all ask this function, so they agree.
    return g2DAreaPat.PatMode == kClonePattern && (GetModKeys() == kOptionOnly || !HasMotif());
}

bool DoAreaPatTool(TGPtr<TGDB> db, TGPoint click)
{
    const ModKeys keys = GetModKeys();
    if (keys != kNoModKeys && keys != kCommandOnly && keys != kOptionOnly)
        return false;
    if (TakesMotif())
        return AdoptCloneObject(db, UnsnappedClick(db, click));
    // In the other modes Option changes nothing. A missing motif can only be a symbol here,
    // because TakesMotif() has dealt with a missing clone.
    return HasMotif() ? AreaPatternDraw(db).ToolDraw(click) : AskForSymbol(db);
}

void SetAreaPatToolCursor()
{
    SetToolCursor(TakesMotif() ? Fernworks::pickleFork()
                  : HasMotif() ? Fernworks::targetCsr()
                               : Fernworks::sadSymbol());
}

void DrawSample(Platform::GraphicsContext&, const QRectF& bounds)
{
    // Makes a column one fifth of the sample's width, so 40 in a sample 200 wide, whatever the
    // real distance. The last argument gives objects side by side the same width.
    const double scale = bounds.width() / 5 / g2DAreaPat.HorizDist;
    const PatternLayout layout(g2DAreaPat, scale, {0, 0, bounds.width() / 5, bounds.width() / 5});
    if (!layout.CanFill(bounds))
        return;
    TGObject tree;
    for (const TGPoint& place :
         layout.PlacesInside(TGPolygonRef(TGRect(bounds), 0), TGPoint(bounds.center()))) {
        GetCircleObj(place, 3, tree);
        NSFrameItem(tree);
    }
}

void ShowOptions(FWDialog& dialog)
{
    aAreaPatRec& set = dialog.Edit(g2DAreaPat);
    // Mirrors the condition in PatternLayout: side by side ignores the distances unless points are
    // placed.
    const auto hasDistances = [&set] { return set.PatDistr != kSideBySide || set.PatMode == kPointPattern; };
    // Copies hasDistances, which is local, but refers to the settings, so the condition stays
    // valid after this function returns.
    const auto hasRows = [=, &set] { return hasDistances() && set.PatDistr != kTriangles; };
    dialog.Sample({200, 120}, DrawSample);
    dialog.choice({"mPatModeBtn", "Place:"}, {"Points", "The rubber stamp's object", "The current symbol"},
                  set.PatMode);
    dialog.choice({"mPatDistrBtn", "Layout:"},
                  {"Rows and columns", "Every second row shifted", "Triangles", "Side by side"},
                  set.PatDistr);
    dialog.GlobalLength("Along the rows:", set.HorizDist, LengthSign::aboveZero).EnabledWhen(hasDistances);
    dialog.GlobalLength("From row to row:", set.VertDist, LengthSign::aboveZero).EnabledWhen(hasRows);
    dialog.GlobalLength("Shift:", set.HorRow2Dist, LengthSign::kept).EnabledWhen([&set] {
        return set.PatDistr == kShiftedRows;
    });
    dialog.Angle("Angle:", set.Angle);
    // Disabled for objects side by side, since Turn() rotates them in any case.
    dialog.check({"mRotateObj", "Rotate the objects too"}, set.RotateObj).EnabledWhen([&set] {
        return set.PatDistr != kSideBySide;
    });
}

const ProceduralTool kAreaPatternTool({
    .id = fwAreaPatterningToolID,
    .name = "Area Pattern",
    .tip = "Press on a closed shape, or press and hold inside an area enclosed by lines, then drag to where "
           "one of the objects goes. Choose the objects and their spacing in the options.",
    .row = ToolRow::symbols,
    .place = 5,
    .icon = DrawAreaPatternIcon,
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .press = DoAreaPatTool,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            if (HasMotif() && !TakesMotif())
                ShowArea(db, env);
        },
    .cursor = SetAreaPatToolCursor,
    .options = ShowOptions,
    .help = {.purpose = "Fills an area of any shape with rows of trees, piles or lights.",
             .steps = {"In the options, choose what to place: points, the current symbol, or an object that "
                       "you then click.",
                       "Press on a closed shape, or press and hold inside an area enclosed by lines.",
                       "Drag to where one of the objects goes, or release, and click there."},
             .keys = {"With the rubber stamp's object, Alt-click another object to place that.",
                      "Press Tab to type the coordinates."}},
});

} // namespace
