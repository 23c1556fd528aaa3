/*
 * Fills a closed area with parallel lines in one or two directions and places them as lines,
 * groups or hatches. kGridLinesTool hands the press, preview, cursor, activation and options to
 * the functions here, which share the settings in g2DGridLSetting. A press works on its own copy
 * of them in GridLineDraw: Begin fixes the spacing, SetPattern clips the lines to the area, and
 * DrawPattern and Pattern both read the lines it left. GridsAt decides where the lines go for the
 * press as well as for the sample in the options, so both follow the same placing rules.
 */
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Grids/AreaDraw.h"
#include "TessagramPro/Tools/Grids/LineGrid.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

// The order matters: Keys takes the first and last values as the permitted range, and the dialog
// lists its choices in the same order.
enum aGridType : qint32 { kAcrossLines, kAlongLines, kFullGrid };
/// The position of the dragged point in the grid.
enum aGridPlace : qint32 { kOnCrossing, kBetweenLines, kInCell, kPlaces };

// X belongs to the lines across the angle and Y to those along it. ToScale selects the Delta pair,
// which goes through the drawing's scale, or else the OnPaper pair, which is used unchanged.
struct aGridLineRec : SettingsRecord<aGridLineRec>
{
    aGridType GridType = kFullGrid;
    aGridPlace PlaceAt = kOnCrossing;
    // The distance between lines across the angle, and between lines along it.
    double DeltaX = Inches2Points(1);
    double DeltaY = Inches2Points(1);
    double OnPaperX = Inches2Points(1);
    double OnPaperY = Inches2Points(1);
    double TheAngle = 0;
    bool ToScale = true;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool PlaceLines = true; ///< or else one hatch
    bool HairStyle = false;
    bool DoOneGroup = false; ///< or else one for each direction

    // Gives the distance between lines across the angle in h, and between lines along it in v.
    TGPoint Spacing(TGPtr<TGDB> db) const
    {
        return ToScale ? TGPoint(ScaleToLocal(db, DeltaX), ScaleToLocal(db, DeltaY))
                       : TGPoint(OnPaperX, OnPaperY);
    }

    void Keys(SettingKeys& key)
    {
        key("GridType", GridType, kAcrossLines, kFullGrid);
        // The range ends at kInCell because kPlaces is only the number of places.
        key("PlaceAt", PlaceAt, kOnCrossing, kInCell);
        // A spacing has to be above zero, since LineGrid divides by it and CanFill refuses
        // anything else.
        key.AboveZero("DeltaX", DeltaX);
        key.AboveZero("DeltaY", DeltaY);
        key.AboveZero("OnPaperX", OnPaperX);
        key.AboveZero("OnPaperY", OnPaperY);
        key("TheAngle", TheAngle);
        key("ToScale", ToScale);
        key("SizeUnit", SizeUnit);
        key("PlaceLines", PlaceLines);
        key("HairStyle", HairStyle);
        key("DoOneGroup", DoOneGroup);
    }
} g2DGridLSetting;
const StoredSetting kStored("GridLnSets", g2DGridLSetting);
FirstValues gFirst("GridLnSets",
                   {OnPaper(g2DGridLSetting.DeltaX, 25), OnPaper(g2DGridLSetting.DeltaY, 25),
                    InUnits(g2DGridLSetting.OnPaperX, 25), InUnits(g2DGridLSetting.OnPaperY, 25)});

/// Returns the lines across the angle, then those along it, unless the settings leave them out.
std::vector<LineGrid> GridsAt(const aGridLineRec& set, TGPoint spacing, TGPoint origin)
{
    const double angle = set.TheAngle;
    // Lines across the angle follow each other in the direction of the angle, so half a spacing
    // that way puts the origin midway between two of them. With angle 0, a spacing of 20 and the
    // origin at h = 100, the anchor is at 110 and the nearest lines are at 90 and 110.
    const TGPoint across = set.PlaceAt == kOnCrossing ? origin : RadialPt(origin, angle, spacing.h / 2);
    // Only kInCell moves this direction too; with kBetweenLines the origin stays on a line along
    // the angle.
    const TGPoint along = set.PlaceAt == kInCell ? RadialPt(origin, angle + 90, spacing.v / 2) : origin;
    std::vector<LineGrid> grids;
    // Each test leaves out the other single direction, so kFullGrid passes both and gives two
    // grids.
    if (set.GridType != kAlongLines)
        grids.emplace_back(angle + 90, spacing.h, across);
    if (set.GridType != kAcrossLines)
        grids.emplace_back(angle, spacing.v, along);
    return grids;
}

/// Adds the lines that have a length.
void AppendLines(const LineGrid& grid, const TGObject& area, std::vector<TGLine>& lines)
{
    // A line that only touches a corner gives a piece without length, which would otherwise end up
    // as an object of its own.
    for (const LineGrid::Piece& piece : grid.PiecesInside(area.PolygonRef()))
        if (const TGLine line = grid.LineOf(piece); !AlmostEqualPt(line.p1, line.p2))
            lines.push_back(line);
}

TGObject LineObject(const TGLine& line)
{
    TGObject object = NewToolObject(T::line);
    object.SetLine(line);
    return object;
}

// Puts all lines in one object as start and end points in turn, so 3 lines append 6 points. The
// pairs must stay together, or ends of different lines would be connected.
TGObject HatchOf(const std::vector<TGLine>& lines)
{
    TGObject hatch = NewToolObject(T::vector);
    hatch.SetFillPattern(kWhitePat());
    for (const auto& [start, end] : lines) {
        AppendHatchPt(start, hatch);
        AppendHatchPt(end, hatch);
    }
    return hatch;
}

TGObject GroupOf(const std::vector<TGLine>& lines)
{
    const TGObject group(T::grp);
    for (const TGLine& line : lines)
        SelectAppendObj(LineObject(line), group.GroupList());
    return group;
}

// Handles one press. Keys change mSet, while g2DGridLSetting keeps the stored angle and place for
// the next press.
class GridLineDraw : public AreaDraw
{
public:
    using AreaDraw::AreaDraw;

private:
    // Refuses the press if a direction has no positive spacing or needs more than
    // LineGrid::kMostLines over the bounds of the area. At angle 0, a width of 5000 with 0.04
    // between the lines across would need 125,000 lines, so the result is false.
    bool Begin() override
    {
        // GridsAt needs the spacing on the next line, and SetPattern uses the same value for the
        // rest of the press.
        mSpacing = mSet.Spacing(mDB);
        return std::ranges::all_of(GridsAt(mSet, mSpacing, mOrigin),
                                   [&](const LineGrid& grid) { return grid.CanFill(mArea.Bounds()); });
    }
    // Takes over the mouse reading for a full grid, where a flip of mToggle changes the place of
    // the pointer. With lines in one direction the base class moves the origin, mToggle stays as
    // it is, and so does PlaceAt.
    void NextOrigin() override
    {
        const bool before = mToggle;
        if (mSet.GridType == kFullGrid)
            mLoop.NewTGMouseOS(mToggle, mShift, mOrigin);
        else
            AreaDraw::NextOrigin();
        // A flip either way counts as one step. After kInCell, (2 + 1) % 3 leads back to
        // kOnCrossing.
        if (mToggle != before)
            mSet.PlaceAt = aGridPlace((mSet.PlaceAt + 1) % kPlaces);
    }
    void SetPattern() override
    {
        // Starts from the stored angle, not from the one in mSet, so that repeated calls with
        // Shift down don't add up: 30 becomes 120 and stays 120.
        mSet.TheAngle = g2DGridLSetting.TheAngle + (mShift ? 90 : 0);
        mLines.clear();
        // Adds a list for each direction even if no line falls inside the area, so the size of
        // mLines is the number of directions.
        for (const LineGrid& grid : GridsAt(mSet, mSpacing, mOrigin))
            AppendLines(grid, mArea, mLines.emplace_back());
    }
    void DrawPattern(TGStrokeworks* env) override
    {
        // Stroking one path with all lines would be many times slower.
        const StGraphicsState state(env);
        // A new line object supplies the attributes, as it does in LineObject, so the feedback
        // looks like the lines to be placed.
        SetStrokeAttributes(env, NewToolObject(T::line).AttributeRef());
        for (const std::vector<TGLine>& lines : mLines)
            for (const auto& [start, end] : lines)
                env->StrokeLine(start, end);
    }
    bool EndsAtOutline() const override { return true; }
    // Makes the objects from the lines of the last SetPattern. It may merge the lists in mLines,
    // so SetPattern has to run again before the directions can be told apart.
    std::vector<TGObject> Pattern() override
    {
        // A hatch takes both directions whatever DoOneGroup says. With one direction there is
        // nothing to merge.
        if (mLines.size() == 2 && (mSet.DoOneGroup || !mSet.PlaceLines)) {
            std::ranges::copy(mLines[1], std::back_inserter(mLines[0]));
            mLines.pop_back();
        }
        std::vector<TGObject> pattern;
        // A list with a single line becomes a plain line, even when a hatch was asked for, and an
        // empty list gives nothing. With separate groups, 12 lines across and 1 along become a
        // group of 12 and a line.
        for (const std::vector<TGLine>& lines : mLines)
            if (lines.size() == 1)
                pattern.push_back(LineObject(lines.front()));
            else if (!lines.empty())
                pattern.push_back(mSet.PlaceLines ? GroupOf(lines) : HatchOf(lines));
        return pattern;
    }

    aGridLineRec mSet = g2DGridLSetting; ///< changes by keys are only for this press
    TGPoint mSpacing;
    std::vector<std::vector<TGLine>> mLines; ///< for each direction
    bool mToggle = false;
};

// Takes the angle of the line at the click and highlights that line until the mouse button is up.
// The angle goes to the shared settings, so later presses use it; a missed pick leaves it
// unchanged.
bool AdoptAnAngle(TGPtr<TGDB> db, TGPoint click)
{
    PickInfoRec pick(db);
    TGPoint a, b;
    if (!pick.PickAllLinePtsDeep(click, a, b))
        return MissedPick(db, click);
    PlayPickSound();
    FernBuffer buffer(db);
    buffer.Show([&](TGStrokeworks* env) { HiliteLinePts(db, env, a, b, pick); });
    DelayTillMouseUp();
    g2DGridLSetting.TheAngle = GetAngle(a, b);
    return true;
}

// Only the keys at the moment of the press count here. Shift at that moment ends in the default
// case and does nothing, while Shift during the drag rotates the grid in SetPattern.
bool DoGridLineTool(TGPtr<TGDB> db, TGPoint click)
{
    switch (GetModKeys()) {
    case kNoModKeys:
    case kCommandOnly:
        return GridLineDraw(db).ToolDraw(click);
    case kOptionOnly:
        return AdoptAnAngle(db, UnsnappedClick(db, click));
    default:
        return false;
    }
}

// Shows in advance what a press would act on. With Option it picks at the unsnapped point, as
// DoGridLineTool does, so the highlighted line is the one whose angle would be taken.
void ShowTarget(TGPtr<TGDB> db, TGStrokeworks* env)
{
    if (GetModKeys() != kOptionOnly)
        return ShowArea(db, env);
    PickInfoRec pick(db);
    if (TGPoint a, b; pick.PickAllLinePtsDeep(db->UnsnappedPt(), a, b))
        HiliteLinePts(db, env, a, b, pick);
}

void SetGridLineToolCursor()
{
    SetToolCursor(GetModKeys() == kOptionOnly ? Fernworks::pickleFork() : Fernworks::targetCsr());
}

/// Sets the line weight of the tool itself, so that the sidebar shows it.
void TakeChosenWeight()
{
    const LineStyleSlot& style = g2DGridLSetting.HairStyle ? gHairlineToolNum : gNormalLineToolNum;
    TGPickboard::GetToolByToolID(fwGridLineToolID)->SetLineWidth(style->PenSize());
}

void ActivateGridLineTool(bool active)
{
    if (!active) {
        // The options may have changed, so call both. Only the style that was borrowed changes back.
        SetHairlineStyleFromTool();
        return SetNormalStyleFromTool();
    }
    // The style comes first; with hairlines the weight of the tool is then set as well.
    g2DGridLSetting.HairStyle ? SetToolToHairlineStyle() : SetToolToNormalStyle();
    if (g2DGridLSetting.HairStyle)
        TakeChosenWeight();
}

/// Draws the sample at a size at which three of the wider spacings fit.
void DrawSample(Platform::GraphicsContext&, const QRectF& bounds)
{
    const aGridLineRec& set = g2DGridLSetting;
    // Uses the lengths without the drawing's scale, because the factor below removes their
    // absolute size and only their ratio shows.
    const TGPoint spacing =
        set.ToScale ? TGPoint(set.DeltaX, set.DeltaY) : TGPoint(set.OnPaperX, set.OnPaperY);
    // For a height of 120 and spacings of 72 and 36 the factor is 120 / 3 / 72, so the lines are
    // 40 and 20 apart.
    const double factor = bounds.height() / 3 / std::max(spacing.h, spacing.v);
    // AppendLines clips to the polygon of an object, so the rectangle of the sample has to become
    // one.
    TGObject area(T::poly);
    area.SetPolygonRef(TGPolygonRef(TGRect(bounds), 0));
    const TGPoint origin(bounds.center());
    for (const LineGrid& grid : GridsAt(set, spacing * factor, origin)) {
        std::vector<TGLine> lines;
        // Very unequal spacings can make one direction too dense. Spacings of 100,000 and 1 shrink
        // to 40 and 0.0004, and the second would need 300,000 lines for a height of 120; it is
        // left out and the other still drawn.
        if (grid.CanFill(area.Bounds()))
            AppendLines(grid, area, lines);
        for (const TGLine& line : lines)
            NSDrawWorldGuideLine(line.p1, line.p2);
    }
    // Marks the pointer's position, which makes the choice of PlaceAt visible.
    DrawEditDataPoint(origin, false, false);
}

void ShowOptions(FWDialog& dialog)
{
    aGridLineRec& set = dialog.Edit(g2DGridLSetting);
    dialog.Sample({200, 120}, DrawSample);
    dialog.choice({"mGridTypeBtn", "Lines:"}, {"Across", "Along", "Both"}, set.GridType);
    dialog.choice({"mPlaceAtBtn", "Pointer:"},
                  {"On an intersection", "Between two lines", "In the middle of a tile"}, set.PlaceAt);
    dialog.ScaledLength("Tiles along:", set.ToScale, set.DeltaX, set.OnPaperX, set.SizeUnit);
    // This field and the next one have opposite conditions, so just one of them is visible, in
    // line with the pair that Spacing reads.
    dialog.GlobalLength({"mAcrossGlobal", "Tiles across:"}, set.DeltaY, LengthSign::aboveZero)
        .VisibleWhen([&set] { return set.ToScale; });
    dialog.PaperLength({"mAcrossOnPaper", "Tiles across:"}, set.OnPaperY, set.SizeUnit).VisibleWhen([&set] {
        return !set.ToScale;
    });
    dialog.Angle("Angle:", set.TheAngle);
    dialog.Edit(TGPickboard::GetToolByToolID(fwGridLineToolID)->Attributes());
    // Needs its own setter because the weight of the tool has to follow the new value.
    dialog.check(
        {"mHairStyle", "Hairlines"}, [&set] { return set.HairStyle; },
        [&set](bool hairlines) {
            set.HairStyle = hairlines;
            TakeChosenWeight();
        });
    dialog.check({"mPlaceLines", "Place as lines, not as one hatch"}, set.PlaceLines);
    // Has an effect only with two directions placed as lines, since Pattern merges the directions
    // of a hatch anyway.
    dialog.check({"mDoOneGroup", "Both directions in one group"}, set.DoOneGroup).EnabledWhen([&set] {
        return set.PlaceLines && set.GridType == kFullGrid;
    });
}

// The texts describe keys handled above and must change with them: Alt at the press goes to
// AdoptAnAngle, but Alt during a drag goes to NextOrigin.
const ProceduralTool kGridLinesTool({
    .id = fwGridLineToolID,
    .name = "Grid Lines",
    .tip =
        "Press on a closed shape, or press and hold between walls, then drag the grid to where it goes; Alt "
        "while dragging moves it by half a tile, Shift rotates it by 90°. Alt-click a line to use its angle.",
    .row = ToolRow::lines,
    .place = 8,
    .icon = DrawGridLineIcon,
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .press = DoGridLineTool,
    .activate = ActivateGridLineTool,
    .preview = ShowTarget,
    .cursor = SetGridLineToolCursor,
    .options = ShowOptions,
    .help = {.purpose = "Fills a room with tiles, decking or a ceiling grid.",
             .steps = {"Set the size of the tiles in the options.",
                       "Alt-click a wall to align the tiles with it.",
                       "Press on a closed shape, or press and hold between the walls of a room.",
                       "Drag to the corner where the first tile goes, or release, and click there."},
             .keys = {"Tap Alt while dragging to put an intersection, the middle of a side, or the middle of "
                      "a tile at the pointer.",
                      "Shift rotates the grid by 90°.", "Press Tab to type the coordinates."}},
});

} // namespace
