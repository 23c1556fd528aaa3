/*
 * Finds the wall line under a click and judges whether two such lines can carry an opening. Pick
 * tries the click itself first and then a small ring of points around it, and PickExactly fills
 * pick, leg and found together, so the three describe the same hit. CanUseAsWall and CanBeCut both
 * measure the pair through a WallFlipRec: the first rejects pairs that aren't a wall, the second
 * decides between cutting the wall and covering it. MarkOpening uses the same Pick for the hover
 * feedback, so the hovered line is found by the same rules as a click.
 */
#include "TessagramDoorsWindows/Walls/WallFace.h"

#include "BMUtilities/Alerts.h"
#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramDoorsWindows/Walls/WallFlipRec.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/AreaPicking.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/HitTests.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/TGObject.h"

using enum TGObjectType;

namespace {

/// Ignores objects that `admits` rejects.
class PickAmong : public PickInfoRec
{
public:
    PickAmong(TGPtr<TGDB> db, std::function<bool(const TGObject&)> admits)
        : PickInfoRec(db), mAdmits(std::move(admits))
    {
    }

    using PickInfoRec::PickOneObject;
    // The filter is asked first, so a rejected object counts as a miss before its geometry is
    // tested.
    bool PickOneObject(TGPoint where, TGObjectSpec object) const override
    {
        return mAdmits(object) && PickInfoRec::PickOneObject(where, object);
    }

private:
    std::function<bool(const TGObject&)> mAdmits;
};

bool IsNoAnnotation(const TGObject& object)
{
    return !object.WhatObjInSet(dimLine, dimArc, kAdvText);
}

double DistanceTo(const TGLine& leg, TGPoint point)
{
    return LineLength(leg.NearestPt(point), point);
}

bool IsFreeLine(const PickInfoRec& pick)
{
    const TGObjectSpec object = pick.TheObjS();
    return object->ObjectType() == line && ToolMayChange(object) && !pick.InGroup();
}

/// Whether the shape is the wall's own fill, which has an edge on each face, and contains the middle between
/// them. A floor ends at one of the faces, continues below the wall, or goes around it through a passage.
bool FillsBetween(const TGObject& shape, const TGLine& faces)
{
    if (!shape.Filled() || !HoldsArea(shape))
        return false;
    const TGPolygonRef outline = ClosedOutlineOf(shape);
    // A thick outline may lie farther from the face, so the pen size is added to the tolerance.
    const double slack = kOutlineTolerance + shape.PenSize();
    return TestPoly(outline, false, faces.p1, slack) && TestPoly(outline, false, faces.p2, slack) &&
           outline.Contains(faces.MidPt());
}

} // namespace

bool WallFace::Pick(TGPoint where)
{
    if (PickExactly(where))
        return true;
    // Dividing by the zoom keeps the ring at 2 pixels on screen: at zoom 4 its radius is 0.5 in
    // the drawing.
    constexpr double kReach = 2; // pixels
    double least = INFINITY;
    for (int direction = 0; direction < 360; direction += 45) {
        WallFace near(mDB);
        if (!near.PickExactly(RadialPt(where, direction, kReach / mDB->Zoom())))
            continue;
        // Measured from the real click, not from the shifted point that hit. Of two equally near
        // lines, the one found first stays.
        if (const double distance = DistanceTo(near.leg, where); distance < least) {
            least = distance;
            *this = near;
        }
    }
    return found;
}

bool WallFace::PickExactly(TGPoint where)
{
    PickAmong frontmost(mDB, IsNoAnnotation);
    found = frontmost.PickAllLinePtsDeep(where, leg.p1, leg.p2);
    // Copies only the PickInfoRec part. The filter stays behind, which matters for the lambda in
    // PreferNearestLine, as it refers to local variables.
    pick = frontmost;
    PreferNearestLine(where);
    return found;
}

/// One click can reach both faces of a thin wall, and the fill of a room also has an edge on the face.
void WallFace::PreferNearestLine(TGPoint where)
{
    // A line may be up to half a pixel farther away than the first hit and still win. If the side
    // of a polygon is 0.3 pixels from the click, a line at 0.7 replaces it, since 0.7 < 0.8; one
    // at 0.9 doesn't. If nothing was hit, any distance is good enough.
    const double headStart = 0.5 / mDB->Zoom(); // half a pixel
    double least = found ? DistanceTo(leg, where) + headStart : INFINITY;
    PickAmong nearer(mDB, [&](const TGObject& object) {
        return object.ObjectType() == line && DistanceTo(object.Line(), where) < least;
    });
    // The filter reads `least` by reference, so each hit tightens it for the next round. The loop
    // ends because the current line is no longer nearer than itself.
    while (nearer.PickObjDeep(where)) {
        pick = nearer;
        leg = pick.TheObjS()->Line();
        least = DistanceTo(leg, where);
        found = true;
    }
}

void WallFace::Hilite(const FeedbackTarget& target) const
{
    if (found)
        HiliteLinePts(target, leg.p1, leg.p2, pick);
}

bool CanUseAsWall(const TGLine& first, const TGLine& second)
{
    constexpr double kLeastSize = 0.001;
    const WallFlipRec wall(first, second);
    // The same line clicked twice has thickness 0. Parallel lines that lie one after the other
    // have a negative overlap: 0 to 100 and 150 to 200 give 100 - 150 = -50.
    if (Parallel(first.p1, first.p2, second.p1, second.p2) && wall.Thickness() > kLeastSize &&
        wall.OverlapLength() > kLeastSize)
        return true;
    PlayMissedPickSnd();
    SayUntilNextPress(u"Click both faces of one wall: parallel lines, side by side"_qs);
    return false;
}

bool CanBeCut(TGPtr<TGDB> db, const WallFace& first, const WallFace& second)
{
    if (!IsFreeLine(first.pick) || !IsFreeLine(second.pick))
        return false;
    // Shapes are tested only against this one crossing line, at the middle of the overlap.
    const TGLine faces = WallFlipRec(first.leg, second.leg).AcrossMiddle();
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (objects.Within({faces.p1, faces.p2}); objects.Next();)
        if (FillsBetween(*objects.Object(), faces))
            return false;
    return true;
}

bool FitsThePage(TGPtr<TGDB> db, double width, const QString& complaint)
{
    constexpr short kInforms = 2;
    const TGPoint page = db->DrawingSize();
    // The shorter side counts, since the wall may run in either direction. On a page of 800 by
    // 600, a width of 600 still fits.
    if (width <= std::min(page.h, page.v))
        return true;
    TGStandardAlert1(kInforms, GetLocalizedNSString(complaint), {}, GetLocalizedNSString(u"OK"_qs));
    return false;
}

void MarkOpening(const FeedbackTarget& target, TGPoint where, double width)
{
    WallFace face(target.DB());
    if (!face.Pick(where))
        return;
    HiliteLine(target, face.leg.p1, face.leg.p2, face.pick);
    // Has to exist before ScaleToLocal is called, because the width is converted at the scale of
    // the wall's layer.
    const StLayerOfList layer(target.DB(), face.Wall().List());
    const double half = ScaleToLocal(target.DB(), width) / 2;
    const TGPoint foot = face.leg.PerpendicularPt(where);
    const double angle = GetAngle(face.leg.p1, face.leg.p2);
    // The marks lie half the width to each side of the foot point. They aren't held within the
    // line, so near its end one of them can lie beyond it.
    DrawExplodePt(target, RadialPt(foot, angle + 180, half));
    DrawExplodePt(target, RadialPt(foot, angle, half));
}
