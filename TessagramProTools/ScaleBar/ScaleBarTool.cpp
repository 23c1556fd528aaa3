// A bar with ticks at whole lengths of the real world, for measuring on copies of any size.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

// The order matters: it matches the choices in the dialog, and Keys limits the stored value to 0
// and 1.
enum class ScaleStyle : qint32 { ticks, lineAlone };

struct DrawingScaleRec : SettingsRecord<DrawingScaleRec>
{
    ScaleStyle TheStyle = ScaleStyle::ticks;
    bool DualDimension = false; ///< ticks in the other system of measurement

    void Keys(SettingKeys& key)
    {
        key("TheStyle", TheStyle, 0, 1);
        key("DualDimension", DualDimension);
    }
};

DrawingScaleRec gDrawingScaleSet;
ToolModeRec gDrawingScaleTMode;
const StoredSetting kStored("DrawingScaleSet", gDrawingScaleSet);
const StoredSetting kStoredMode("DrawingScaleTMode", gDrawingScaleTMode, 1);

// The length that ticks are based on for one unit of measurement, in points at full size.
struct TickUnit
{
    EUnits units;
    double length;
    int divisions; ///< of half the length
    bool isDecimal = true;
};
// An inch has 72 points and 2.54 centimetres, which makes about 28.35 points.
constexpr double kCentimetre = 72 / 2.54;
// A foot is 12 * 72 = 864 points, and a mile is 63,360 * 72 = 4,561,920. Millimetres share the
// entry length of centimetres. A unit that isn't listed here gets no ticks.
constexpr TickUnit kTickUnits[] = {
    {kFractionalInches, 72, 4, false},
    {kFeetAndInches, 864, 4, false},
    {kInches, 72, 5},
    {kFeet, 864, 5},
    {kMiles, 4561920, 5},
    {kMillimetres, kCentimetre, 5},
    {kCentimetres, kCentimetre, 5},
    {kMetres, 100 * kCentimetre, 5},
    {kKilometres, 1e5 * kCentimetre, 5},
};

/// The distance between ticks in the drawing, and their length, which depends on the zoom factor.
struct ScaleTickInfo
{
    ScaleTickInfo(TGPtr<TGDB> db, double zoom, bool dual);

    double interval = 0; ///< 0: no ticks
    double length = 0;
    double halfLength = 0; ///< for the ticks in between; 0: none
};

// Finds the unit of the drawing or, for `dual`, metres if the drawing uses inches and feet if it
// doesn't. The interval stays 0 if the table lacks the unit, and ends at 0 if ticks would be too
// dense even after widening.
ScaleTickInfo::ScaleTickInfo(TGPtr<TGDB> db, double zoom, bool dual)
{
    const TGUnitRecord units = GetUnitsSafe(db);
    const EUnits shown = !dual ? units.Units() : units.IsInches() ? kMetres : kFeet;
    const auto unit = std::ranges::find(kTickUnits, shown, &TickUnit::units);
    if (unit == std::end(kTickUnits))
        return;
    // Ticks count as distinguishable if they are more than 3 pixels apart at this zoom factor.
    const auto shows = [zoom](double distance) { return distance * zoom > 3; };
    interval = ScaleToLocal(units, unit->length);
    if (unit->isDecimal && interval / 100 * zoom > 1) {
        length = 15;
        halfLength = 11;
    } else if (unit->isDecimal && shows(interval / 20)) {
        length = 8;
        halfLength = 6;
    } else if (shows(interval / 2 / unit->divisions)) {
        length = 7;
        halfLength = 6;
    } else if (shows(interval / 2)) {
        length = 7;
        halfLength = 3;
    } else {
        length = 3;
        // Widens the interval tenfold, at most twice. At zoom 1, 0.05 becomes 0.5 and then 5,
        // which is enough; 0.01 only gets to 1, so there are no ticks. halfLength stays 0 here, so
        // nothing is drawn in between.
        for (int tries = 0; tries < 2 && !shows(interval); ++tries)
            interval *= 10;
        if (!shows(interval))
            interval = 0;
    }
    // Up to here the lengths are in pixels. After the division, a tick of 7 is 3.5 units long at
    // zoom 2 and looks the same on the screen.
    length /= zoom;
    halfLength /= zoom;
}

// Appends ticks to the list, the first at the offset from p1 and the others at steps of the
// interval, all on one side of the bar. The interval must be above 0, and the bar needs a length
// to give a direction.
void AddTicks(const TGLine& bar, double interval, double offset, double length, double width,
              TGObjectList list)
{
    // A quarter turn of the direction: (1, 0) gives (0, 1). Drawing the bar from its other end
    // therefore puts the ticks on the other side.
    const TGPoint along = (bar.p2 - bar.p1).Normalized(), out(-along.v, along.h);
    // This is the number of the last tick, so the loop adds one more than count. The small term
    // saves the end tick if the quotient comes out as 9.9999999999 instead of 10. If the offset
    // exceeds the length, count is negative and no tick is added.
    const long count = long(std::floor((bar.Length() - offset) / interval + 1e-9));
    for (long number = 0; number <= count; ++number) {
        // Each foot is measured from the start of the bar, so rounding errors don't add up along
        // it.
        const TGPoint foot = bar.p1 + along * (offset + double(number) * interval);
        TGObject tick = NewToolLine(foot, foot + out * length);
        tick.SetLineWidth(width);
        RemoveArrows(tick);
        list.Append(nullptr, tick);
    }
}

// Builds the group for both the tool and the sample in the dialog: the bar first, then the main
// ticks, then those in between. The bar stays alone if the style asks for that, if there is no
// interval, or if both ends coincide, which would leave the ticks without a direction.
TGObject ScaleBar(TGPtr<TGDB> db, double zoom, TGPoint from, TGPoint to)
{
    constexpr double kTickPen = 1, kHalfTickPen = 0.75, kMostTicks = 10'000;
    TGObject group(T::grp);
    SetOnePiece(group); // the distances between its ticks have a meaning
    const TGObject bar = NewToolLine(from, to);
    group.GroupList().Append(nullptr, bar);
    ScaleTickInfo ticks(db, zoom, gDrawingScaleSet.DualDimension);
    if (gDrawingScaleSet.TheStyle != ScaleStyle::ticks || ticks.interval == 0 || from == to)
        return group;
    // Limits the size of the group: a bar of 3,000,000 with an interval of 1 goes through 10 and
    // 100 to 1000, which leaves 3000 intervals.
    while (bar.Line().Length() / ticks.interval > kMostTicks) // the user may have typed a wrong length
        ticks.interval *= 10;
    AddTicks(bar.Line(), ticks.interval, 0, ticks.length, kTickPen, group.GroupList());
    // Starting half an interval in puts these midway between the main ticks: at 5, 15 and 25 for
    // an interval of 10.
    if (ticks.halfLength > 0)
        AddTicks(bar.Line(), ticks.interval, ticks.interval / 2, ticks.halfLength, kHalfTickPen,
                 group.GroupList());
    return group;
}

// Takes the whole gesture from LineDraw and replaces only its result, so the line becomes a bar
// with ticks that suit the current zoom factor.
class DrawingScaleDraw : public LineDraw
{
public:
    explicit DrawingScaleDraw(TGPtr<TGDB> db) : LineDraw(db, &gDrawingScaleTMode) {}

private:
    TGObject Result() const override { return ScaleBar(mDB, mDB->Zoom(), mLine.Line().p1, mLine.Line().p2); }
};

void DrawingScaleDialog(FWDialog& dialog)
{
    DrawingScaleRec& set = dialog.Edit(gDrawingScaleSet);
    const TGPtr<TGDB> db = dialog.db();
    dialog.Sample({300, 60}, [db](Platform::GraphicsContext&, const QRectF& bounds) {
        // The sample ignores the zoom factor of the drawing. At a width of 300, half is 300 / 2 -
        // 20 = 130, so the bar is 260 long.
        constexpr double kMargin = 20, kFullSize = 1;
        const TGPoint middle(bounds.center()), half(bounds.width() / 2 - kMargin, 0);
        NSDrawItem(ScaleBar(db, kFullSize, middle - half, middle + half));
    });
    dialog.choice({"mStyleBtn", "Bar:"}, {"With ticks", "Line only"}, set.TheStyle);
    // The setting only says whether to use the other system, so the labels have to follow the
    // drawing's own.
    dialog.Segments({"mDualDimBtn", "Measure:"}, EngOrMetricBtn(!DrawingIsMetric(db)), set.DualDimension);
    dialog.Segments({"mConstrainBtn", "Angle:"}, ConstrainedAngleBtn,
                    ToolMode(dialog.Edit(gDrawingScaleTMode)));
}

// The mode given here is the same record that the dialog edits and DrawingScaleDraw passes to
// LineDraw, so all three share one angle setting.
const ProceduralTool kScaleBarTool({
    .id = TGUUID::Literal("3b7a0a5f-1f56-4f0d-8f0a-7f7d2d1a5e21"),
    .name = "Scale Bar",
    .tip = "Drag to draw a bar with ticks at whole units; zoom in first for finer ticks. Shift while "
           "dragging constrains or frees the angle.",
    .row = ToolRow::notes,
    .place = 5,
    .image = ":/TessagramProTools/Tools/ScaleBar.svg",
    .capabilities = kControlsOfAPen,
    .mode = &gDrawingScaleTMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return DrawingScaleDraw(db).ToolDraw(click); },
    .options = DrawingScaleDialog,
    .help = {.purpose = "Shows the scale, even on copies of another size.",
             .steps = {"First zoom in for finer ticks, or out for coarser ticks.",
                       "Drag the bar, or click both ends."},
             .keys = {"Tap Shift to switch between constraining and freeing the angle.",
                      "For ticks in the other system of measure, change Measure in the options."}},
});

} // namespace
