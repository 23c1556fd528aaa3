/*
 * Finds the end of an open object that is to be extended, and puts the finished arcs into the
 * drawing. Pick works on a copy that is turned around if needed, so that it runs toward the picked
 * end; the end point, the direction and the joining in Place all rely on that. Place then either
 * adds the arcs as separate objects, or joins them to the copy, turns it back and replaces the
 * original. Pick must have succeeded before the other methods are used.
 */
#include "TessagramPro/Tools/Corners/OpenEnd.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Join/JoinObjects.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

namespace {

/// Whether the user sees the members of this group as one path that can be extended.
bool StandsForItsPath(const TGObject& object)
{
    return IsSplineID(&object) || LinkedBase(object);
}

/// Looks back from the last node for a different point, since control points may be at the same place as
/// their nodes.
double DirectionAtEnd(const TGObject& path)
{
    TGObject curve;
    if (!CurveToBezier(path, curve))
        return 0;
    std::vector<TGPoint> points = curve.PolygonRef().Points();
    // The list has one more entry after the end node, which must go before back() gives the node.
    points.pop_back();
    const TGPoint end = points.back();
    const auto before =
        std::find_if(points.rbegin(), points.rend(), [end](TGPoint p) { return !AlmostEqualPt(p, end); });
    return before == points.rend() ? 0 : GetAngle(*before, end);
}

} // namespace

// A spline or a set of linked parallels is taken as a whole, although the click hit a member. In
// other groups the member itself counts.
TGObject ExtendablePath(const PickInfoRec& pick)
{
    TGObjectSpec place = pick.Outermost();
    if (!StandsForItsPath(place))
        place = pick.TheObjS();
    TGObject& object = place;
    const TGObject& path = JoinablePath(BaseOf(object));
    return CanJoin(path) ? path : TGObject();
}

bool OpenEnd::Pick(TGPoint click)
{
    mPath = mPick.PickAllObjDeep(click) ? ExtendablePath(mPick).Copy() : TGObject();
    if (mPath.EmptyObject())
        return false;
    TGPoint first, last;
    GetFirstLastPts(mPath, first, last);
    mWasReversed = LineLength(click, last) > LineLength(click, first);
    if (mWasReversed)
        ReverseObject(mPath);
    // Both points were read before the reversal, so the former first point is now where mPath
    // ends.
    mEndPt = mWasReversed ? first : last;
    mDirection = DirectionAtEnd(mPath);
    return true;
}

bool OpenEnd::IsOnTheLeft(TGPoint p) const
{
    return GetDirection(mEndPt, RadialPt(mEndPt, mDirection, 1), p);
}

// A member of an ordinary group isn't replaced; Place then adds the arcs separately, even if one
// path was asked for.
bool OpenEnd::MayReplace() const
{
    const TGObjectSpec place = mPick.Outermost();
    return (!mPick.InGroup() || StandsForItsPath(place)) && ToolMayChange(place);
}

TGObjectList OpenEnd::ListForArcs(bool asOnePath) const
{
    return asOnePath && MayReplace() ? mPick.Outermost().List()
                                     : ListForResult(mDB, mDB->CurrentList(), mPick.LayerList());
}

void OpenEnd::Place(const std::vector<TGObject>& arcs, bool asOnePath) const
{
    mDB->SetUndo();
    if (!asOnePath || !MayReplace()) {
        for (const TGObject& arc : arcs)
            SetObjectInList(arc, mDB, ListForArcs(false));
        return;
    }

    std::vector<TGPoint> junctions;
    TGObject joined = mPath;
    for (const TGObject& arc : arcs)
        joined = JoinTwoObjs(JoinEnds::meet, joined, arc, junctions);
    ReviewForClosed(joined);
    // Restores the original sense of the path, so that its start and end don't trade places.
    if (mWasReversed)
        ReverseObject(joined);

    const TGObjectSpec place = mPick.Outermost();
    if (LinkedBase(place)) {
        TGObject linked = static_cast<TGObject&>(place).Copy();
        // The joined path takes the place of the base. The old parallels are dropped and built
        // again from it, so that they follow the added arcs too.
        linked.GroupList()[0] = joined;
        NullifyRestOfList(linked);
        RebuildParaOffsetObj(linked);
        joined = linked;
    }
    joined.Select();
    CheckObjectBounds(joined);
    ReplaceWithPieces(mDB, place, {joined});
    PlaySquiggleSnd();
}

void SetArcAround(TGPoint centre, TGPoint from, TGPoint to, bool counterclockwise, TGObject& arc)
{
    constexpr double kRounding = 1e-9; // an end point just behind the start would give a full circle
    const double start = GetAngle(centre, from);
    const double swing = SwingAngle(start, GetAngle(centre, to));
    const double radius = LineLength(centre, from);
    const bool isNothing = swing < kRounding || swing > 360 - kRounding;
    // The start and the sweep count the opposite way from GetAngle, hence 90 - start and the minus
    // sign. From 0 to 90 degrees, the start is 90, and the sweep is -90 counterclockwise or 270
    // the other way round.
    SetArcSangArcAngRectR(90 - start,
                          isNothing          ? 0
                          : counterclockwise ? -swing
                                             : 360 - swing,
                          {centre, radius, radius}, arc);
}
