// Bisects an angle, or divides it into more parts: for hips, miters, spokes.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Corners/CornerPictures.h"
#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

// Counts parts, not lines: 2 parts need one new line, 5 parts need four.
short gBisect2DNbrDivs = 2;
/// 0 divides the angle below 180°, 1 the one above.
ToolModeRec gBisect2DTMode;
const StoredSetting kParts("BisectNbrDivs", gBisect2DNbrDivs, 2);
const StoredSetting kMode("BisectTMode", gBisect2DTMode, 0);

/// Lines without an intersection may still share an end point.
bool FindVertex(const TGLine& a, const TGLine& b, TGPoint& vertex)
{
    if (Intersection(a.p1, a.p2, b.p1, b.p2, vertex))
        return true;
    // Legs in one straight line can still form an angle of 180°: (0, 0)-(5, 0) and (5, 0)-(9, 0)
    // share the vertex (5, 0). The ends must be exactly equal.
    for (const TGPoint& end : {a.p1, a.p2}) {
        if (end == b.p1 || end == b.p2) {
            vertex = end;
            return true;
        }
    }
    return false;
}

/// Returns the vector from the vertex to the end of the leg on the side where it was picked.
TGPoint RayOf(const CornerPick& pick, TGPoint vertex)
{
    const TGPoint picked = pick.leg.PerpendicularPt(pick.where) - vertex;
    const TGPoint a = pick.leg.p1 - vertex, b = pick.leg.p2 - vertex;
    // The larger dot product marks the end on the picked side. With the vertex (0, 0), a leg from
    // (-3, 0) to (8, 0) and a pick at (-2, 1), the products are 6 and -16, so the ray is (-3, 0).
    // If both ends lie on the same side of the vertex, the farther one wins.
    return a.Dot(picked) > b.Dot(picked) ? a : b;
}

/// Returns the lines between the parts. Their lengths change in equal steps from that of one leg to that of
/// the other.
std::vector<TGObject> DivideTheAngle(const CornerPick& first, const CornerPick& second, int parts,
                                     bool inside)
{
    TGPoint vertex;
    if (!FindVertex(first.leg, second.leg, vertex))
        return {};
    const TGPoint a = RayOf(first, vertex), b = RayOf(second, vertex);
    const double start = GetAngle({}, a), shortTurn = GetDeltaAngle(start, GetAngle({}, b));
    // The turn is signed, and the other angle goes the opposite way round: 90 becomes -270, and
    // -90 becomes 270.
    const double turn = inside ? shortTurn : shortTurn - std::copysign(360, shortTurn);

    std::vector<TGObject> lines;
    // Starts at 1 and stops before `parts`, because the legs themselves are already there. For 3
    // parts, a turn of 90° and legs of 6 and 12, the lines lie 30° and 60° from the first leg,
    // with the lengths 8 and 10.
    for (int k = 1; k < parts; ++k) {
        const double part = double(k) / parts;
        TGObject& line = lines.emplace_back(NewToolObject(TGObjectType::line));
        line.SetLinePts(vertex,
                        RadialPt(vertex, start + turn * part, std::lerp(a.Length(), b.Length(), part)));
    }
    return lines;
}

// Picks two legs and divides the angle between them. Lines() is computed anew for the preview and
// for Place, so both follow the number of parts, the mode and Alt as they are at that moment.
class BisectorLineDraw : public PickTwoDraw
{
public:
    using PickTwoDraw::PickTwoDraw;

private:
    bool PickAt(CornerPick& pick) override
    {
        // Fills in the ends of the leg, which the highlight, IsAPair and Lines() then use.
        return pick.object.PickAllLinePtsDeep(pick.where, pick.leg.p1, pick.leg.p2);
    }
    // Compares legs, not objects, so two sides of one polygon can form a pair.
    bool IsAPair() const override { return mFirst.leg != mSecond.leg; }
    void DrawPick(TGStrokeworks* env, const CornerPick& pick) const override
    {
        HiliteLinePts(mDB, env, pick.leg.p1, pick.leg.p2, pick.object);
        // The address tells the first pick from the second, so that the number shows at one leg
        // only. This works only if the caller passes mFirst itself, not a copy.
        if (&pick == &mFirst && CommandKeyIsDown())
            ShowArrowTipsNumber(mDB, env, gBisect2DNbrDivs, pick.leg.p1, pick.leg.p2);
    }
    void DrawResult(TGStrokeworks* env) const override
    {
        for (const TGObject& line : Lines())
            DrawObj(mDB, env, line, kWeakFillFrameDraw);
    }
    bool Place() override;

    void Scroll() override;
    void NextPoint() override { mLoop.NewTGMouseONoToggle(mOtherAngle, mSecond.where); }
    std::vector<TGObject> Lines() const
    {
        // Alt reverses the mode: the angle below 180° is divided in mode 0 without Alt, or in mode
        // 1 with it.
        return DivideTheAngle(mFirst, mSecond, gBisect2DNbrDivs,
                              gBisect2DTMode.TheMode() == (mOtherAngle ? 1 : 0));
    }

    bool mOtherAngle = false;
};

bool BisectorLineDraw::Place()
{
    return PlaceDrawnObjects(mDB, Lines(), true);
}

void BisectorLineDraw::Scroll()
{
    double notch = 0;
    mLoop.StepperScroll(CommandKeyIsDown(), notch);
    // The sum is an int, so it can't wrap around before it is clamped. Fewer than 2 parts would
    // give no lines. Scrolling down by one notch from 2 gives 1, which is clamped to 2, and the
    // function returns without a sound.
    const int parts = std::clamp(gBisect2DNbrDivs + int(notch), 2, SHRT_MAX);
    if (parts == gBisect2DNbrDivs)
        return;
    // Has to run before the assignment, since it compares with the old number.
    parts > gBisect2DNbrDivs ? PlayUpCountSnd() : PlayDownCountSnd();
    gBisect2DNbrDivs = short(parts);
}

void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    const TGPoint pointer = db->UnsnappedPt();
    PickInfoRec pick(db);
    // Highlights the line that a press here could pick. The number of parts below appears at the
    // pointer even when there is none.
    if (TGPoint a, b; pick.PickAllLinePtsDeep(pointer, a, b))
        HiliteLine(db, env, a, b, pick);
    ShowTipsStr(db, env, QString::number(gBisect2DNbrDivs), pointer);
}

const ProceduralTool kTool({
    .id = fwBisectorLineToolID,
    .name = "Bisector",
    .tip = "Drag from one line or side to another to divide the angle between them. While dragging, Alt "
           "divides the angle on the other side, Ctrl+wheel changes the number of parts.",
    .row = ToolRow::offsetLines,
    .place = 4,
    .icon = DrawBisectorLineIcon,
    .capabilities = kControlsOfALine,
    .needs = ToolNeeds::object,
    .mode = &gBisect2DTMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return BisectorLineDraw(db).ToolDraw(click); },
    .preview = Preview,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .dock =
        [] {
            // These segments set the same mode that Alt reverses during a drag, and the number is
            // the one that the wheel changes, so all of them stay in step.
            return std::vector{ToolDock::Segments(kInsideAngle, ToolModeStd(gBisect2DTMode)),
                               ToolDock::Number(gBisect2DNbrDivs)};
        },
    .options = [](FWDialog& dialog) { dialog.Whole("Parts:", dialog.Edit(gBisect2DNbrDivs), 2); },
    .help = {.purpose = "Halves the angle between two lines or sides, or divides it into more parts.",
             .picture = PictureBisector,
             .steps = {"Press on the first line, next to the angle to divide.",
                       "Drag to the second line, or click it."},
             .keys = {"Hold Alt while dragging to divide the angle on the other side of the corner.",
                      "Ctrl+wheel changes the number of parts while dragging.",
                      "The new lines start at the corner. Their lengths change evenly from the first line to "
                      "the second."}},
});

} // namespace
