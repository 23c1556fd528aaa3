/*
 * Equips the kinds of objects with the procedures that ModalSnaps.cpp looks up once an object is
 * picked. The TGMethods constants do this: each names a set of kinds and a function that fills
 * entries of their method table, and nothing here refers to the constants again. Most procedures
 * read the picked place from `point` to choose the nearer end and then overwrite it with the
 * result. One that returns false has left the point alone.
 */
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapShapes.h"

using T = TGObjectType;

// The snap points of an object that has been picked, for each kind: its center, an end, or a point measured
// from an end.

namespace {

// Centers

bool CenterSnapRectObj(TGPtr<TGDB> db, const TGObject* object, TGPoint& point)
{
    point = object->Bounds(db).MidPt();
    return true;
}

// The upright bounds of an arc or a turned object need not have the same middle as its unrotated
// rectangle, so that rectangle is used.
bool CenterSnapRotObj(TGPtr<TGDB>, const TGObject* object, TGPoint& point)
{
    point = object->UnRtRect().MidPt();
    return true;
}

const TGMethods upright({T::line, T::rect, T::oval, T::poly, T::smooth, T::bits, T::bez, T::pict,
                         T::guideLine, T::subscriber, T::publisher, T::pdf, T::kPath},
                        [](TGMethodTable& table) { table.CenterSnap = CenterSnapRectObj; });
const TGMethods turned({T::rtRect, T::rrect, T::rtArc, T::arc, T::rOval, T::dimArc, T::kAdvText},
                       [](TGMethodTable& table) { table.CenterSnap = CenterSnapRotObj; });

// End points

std::array<TGPoint, 2> LineEnds(const TGObject& object)
{
    return {object.Line().p1, object.Line().p2};
}

std::array<TGPoint, 2> ArcEnds(const TGObject& object)
{
    const TGLine chord = ArcChord(object);
    return {chord.p1, chord.p2};
}

std::array<TGPoint, 4> OvalEnds(const TGObject& object)
{
    return SnapEllipse(object).Quadrants();
}

std::vector<TGPoint> PolyEnds(const TGObject& object)
{
    return object.PolygonRef().Points();
}

/// Returns the nodes, without their control points.
std::vector<TGPoint> BezierEnds(const TGObject& object)
{
    const TGPolygonRef polygon = object.PolygonRef();
    std::vector<TGPoint> nodes;
    // The nodes are at 1, 4, 7 and so on: of six points, those at 1 and 4 are taken.
    for (int node = 1; node < polygon.size(); node += 3)
        nodes.push_back(polygon.GetPoint(node));
    return nodes;
}

std::vector<TGPoint> PathEnds(const TGObject& object)
{
    // A path that cannot be converted has no ends to offer.
    TGObject curve;
    return PathToObj(object.Path(), curve) ? BezierEnds(curve) : std::vector<TGPoint>();
}

// The function that lists the ends is a template argument, so the lambda needs no capture and one
// body serves all these kinds.
template <auto endsOf>
void Ends(TGMethodTable& table)
{
    table.EndPtSnap = [](TGPtr<TGDB>, const TGObject* object, TGPoint& point, double& best,
                         const TGRect& rect) {
        const SnapContest contest{kMeasureBoth, point, point, best, rect};
        for (const TGPoint& end : endsOf(*object))
            contest.Offer(end, TGSnapType::endPoint);
        // True even if no end lies within `rect`. Only a changed `best` tells that one was taken.
        return true;
    };
}

const TGMethods lineEnds({T::line, T::dimLine}, Ends<LineEnds>);
const TGMethods corners({T::rect, T::rtRect, T::rrect, T::kAdvText, T::bits, T::publisher},
                        Ends<SnapCorners>);
const TGMethods arcEnds({T::arc, T::rtArc, T::dimArc}, Ends<ArcEnds>);
const TGMethods quadrants({T::oval, T::rOval}, Ends<OvalEnds>);
const TGMethods polygonPoints({T::poly, T::smooth}, Ends<PolyEnds>);
const TGMethods bezierNodes({T::bez}, Ends<BezierEnds>);
const TGMethods pathPoints({T::kPath}, Ends<PathEnds>);

// Measured from the nearer end, or from the second end if both are equally near.

bool StartIsNearer(const TGLine& ends, const TGPoint& point)
{
    return LineMagnitude(ends.p1, point) < LineMagnitude(ends.p2, point);
}

/// Returns the straight edge nearest to a point, starting with its nearer end.
std::optional<TGLine> EdgeFromNearerEnd(const TGObject& object, const TGPoint& point)
{
    const std::optional<TGLine> edge =
        object.ObjectType() == T::guideLine   ? object.Line()
        : object.ObjectType() == T::publisher ? FindClosestRectLine(point, object)
        : object.ObjectType() == T::kAdvText  ? FindClosestRtRectLine(point, object)
                                              : NearestStraightEdge(point, object);
    // With no edge there is nothing to turn around; the empty result makes the callers return
    // false.
    return !edge || StartIsNearer(*edge, point) ? edge : TGLine(edge->p2, edge->p1);
}

bool PercentSnapEdge(TGPtr<TGDB>, const TGObject* object, TGPoint& point)
{
    const std::optional<TGLine> edge = EdgeFromNearerEnd(*object, point);
    // The amount is a share of the edge. With 0.25 on an edge from h = 0 to 100, a point near the
    // right end goes to h = 75.
    if (edge)
        point = edge->TPt(TGUserDefaults::SnapPercentAmount());
    return edge.has_value();
}

bool DistSnapEdge(TGPtr<TGDB> db, const TGObject* object, TGPoint& point)
{
    const std::optional<TGLine> edge = EdgeFromNearerEnd(*object, point);
    // The distance is not limited to the edge: 15 along an edge of length 10 ends 5 beyond it. An
    // edge without length has no direction and yields its end.
    if (edge)
        point = edge->p1 + edge->Delta().Normalized() * PREFERRED_LENGTH(SnapDistanceAmount).On(db);
    return edge.has_value();
}

bool OffsetSnapEdge(TGPtr<TGDB>, const TGObject& object, TGPoint& point)
{
    const std::optional<TGLine> edge = EdgeFromNearerEnd(object, point);
    // The offset is added as it is, whatever the direction of the edge.
    if (edge)
        point = edge->p1 + TGUserDefaults::OffsetSnap();
    return edge.has_value();
}

/// Returns the point at a share of the sweep, measured from the nearer end.
TGPoint AlongArc(const TGObject& arc, const TGPoint& point, double share)
{
    // For an arc from 0 to 90 degrees and a share of 0.25, a point near the start gives 22.5
    // degrees and one near the end 67.5.
    const double fromStart = StartIsNearer(ArcChord(arc), point) ? share : 1 - share;
    return SnapEllipse(arc).At(arc.StartAngle() + arc.ArcAngle() * fromStart);
}

bool PercentSnapArc(TGPtr<TGDB>, const TGObject* object, TGPoint& point)
{
    point = AlongArc(*object, point, TGUserDefaults::SnapPercentAmount());
    return true;
}

bool DistSnapArc(TGPtr<TGDB> db, const TGObject* object, TGPoint& point)
{
    // Turns the distance into a share: 10 on an arc of length 40 is 0.25. On a circle, a share of
    // the length is the same share of the sweep. An arc without length takes share 0, its nearer
    // end, instead of dividing by 0.
    const double length = ArcPerimeter(object);
    point = AlongArc(*object, point, length > 0 ? PREFERRED_LENGTH(SnapDistanceAmount).On(db) / length : 0);
    return true;
}

bool OffsetSnapArc(TGPtr<TGDB>, const TGObject& object, TGPoint& point)
{
    const TGLine chord = ArcChord(object);
    point = (StartIsNearer(chord, point) ? chord.p1 : chord.p2) + TGUserDefaults::OffsetSnap();
    return true;
}

const TGMethods edges({T::line, T::dimLine, T::rect, T::rtRect, T::rrect, T::kAdvText, T::poly, T::publisher},
                      [](TGMethodTable& table) {
                          table.PercentSnap = PercentSnapEdge;
                          table.DistSnap = DistSnapEdge;
                          table.OffsetSnap = OffsetSnapEdge;
                      });
// Guide lines get no procedure for distance or offset here, although they can be picked for both.
const TGMethods guideLines({T::guideLine}, [](TGMethodTable& table) { table.PercentSnap = PercentSnapEdge; });
const TGMethods arcs({T::arc, T::dimArc}, [](TGMethodTable& table) {
    table.PercentSnap = PercentSnapArc;
    table.DistSnap = DistSnapArc;
    table.OffsetSnap = OffsetSnapArc;
});

// A point object is its own end point.

bool EndPointSnapPoint(TGPtr<TGDB>, const TGObject* object, TGPoint& point, double&, const TGRect&)
{
    // Leaves `best` as it was, so in EndPointSnap a picture corner found nearby wins over the
    // point object.
    point = object->DataPoint();
    return true;
}

// A point has no edge to measure along, so the distance is ignored.
bool DistSnapPoint(TGPtr<TGDB>, const TGObject* object, TGPoint& point)
{
    point = object->DataPoint();
    return true;
}

bool OffsetSnapPoint(TGPtr<TGDB>, const TGObject& object, TGPoint& point)
{
    point = object.DataPoint() + TGUserDefaults::OffsetSnap();
    return true;
}

const TGMethods points({T::point}, [](TGMethodTable& table) {
    table.EndPtSnap = EndPointSnapPoint;
    table.DistSnap = DistSnapPoint;
    table.OffsetSnap = OffsetSnapPoint;
});

} // namespace
