#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Geometry/TangentCircles.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <optional>
#include <vector>

class TGSnapAbortContext;

// Used by all searches: the objects to search, and the rule by which their points compete.

/// How the distance from the target is measured.
enum TGSnapMeasure : short {
    kMeasureH = 1,
    kMeasureV = 2,
    kMeasureBoth = 3,
};

/// The best distance at the start of a search.
constexpr double kNothingFound = 1'000'000;

/// Returns the size of a pixel, calculated from the rectangle in which vertices are found.
double PixelOfReach(const TGRect& reach);

/// Whether the candidate is the original position of the point that is being dragged, and the pointer has
/// left it.
bool IsLeftBehind(const TGPoint& candidate, const TGPoint& target, double pixel);

/// The circles whose centers are near the target of a search for vertices. The nearest one comes first.
extern std::vector<Circle> gCirclesNear;
/// The guide line nearest to the target of a search for vertices. Other vertices only count if they lie on it
/// or are nearer to the target.
extern std::optional<TGLine> gGuideNear;
/// The object that a tool reshapes node by node. It is hidden, but visible to the user, since the tool draws
/// it.
extern TGObjectSpec gReshapedObject;

/// Whether the nearest guide line is meant, and not this vertex beside it.
bool GivesWayToGuide(const TGPoint& candidate, const TGPoint& target);

/// Accepts the candidate if it lies in the rectangle and is not farther from the target than the best one so
/// far. If two are equally far along one axis, the one that is nearer along the other axis wins; otherwise
/// the later one. A vertex that a dragged point has left is ignored, except for alignment.
void SnapToPt(TGPtr<TGDB> db, short measure, TGPoint candidate, const TGPoint& target, TGPoint& out,
              double& best, const TGRect& rect, TGSnapType type);

/// The arguments of SnapToPt that stay the same during a search.
struct SnapContest
{
    short measure;
    TGPoint target;
    TGPoint& out;
    double& best;
    TGRect rect;

    void Offer(const TGPoint& candidate, TGSnapType type) const
    {
        SnapToPt(nullptr, measure, candidate, target, out, best, rect, type);
    }
};

/// Offer the vertices of an object, or the nearest points of its outline. Return false if its kind has none.
bool FindSnapObject(TGPtr<TGDB> db, short measure, TGPoint& target, TGPoint& out, const TGObject* object,
                    double& best, const TGRect& rect);
bool FindSurfaceSnapObject(TGPtr<TGDB> db, TGPoint& target, TGPoint& out, const TGObject* object,
                           double& best, const TGRect& rect);

/// Offers the visible center of an object, or the centers of its members. The center of a line, a text or an
/// open polygon is found only by pointing at the object.
void OfferCentre(const TGPtr<TGDB>& db, const TGObject& object, const SnapContest& contest);
/// Appends the object, or its members, if they are circles with the center in the rectangle.
void AppendCircles(const TGPtr<TGDB>& db, const TGObject& object, const TGRect& rect,
                   std::vector<Circle>& circles);

/// Converts a distance on the screen to drawing units. Zooming out does not make it longer.
double SnapReach(TGPtr<TGDB> db, double onScreen);
inline TGRect SquareAround(const TGPoint& centre, double reach)
{
    return TGRect(centre, reach, reach);
}
/// Returns the area around the target in which vertices are found. It has the same size on the screen at any
/// zoom.
TGRect ReachOfVertices(const TGPtr<TGDB>& db, const TGPoint& target);

/// Objects in the order of the drawing, which decides ties.
using TGSnapObjects = std::vector<const TGObject*>;

/// Offers the intersections of the line with the outlines of these objects, also of their members.
void OfferCrossings(const TGPtr<TGDB>& db, const TGLine& line, const TGSnapObjects& objects,
                    const SnapContest& contest);

/// Appends the visible objects that pass the test and whose bounds meet the rectangle.
void AppendObjectsNear(TGPtr<TGDB> db, const TGObjectList& list, const TGRect& rect, TGSnapObjects& objects,
                       TGObjectTest test = nullptr);
TGSnapObjects ObjectsNear(TGPtr<TGDB> db, const TGObjectList& list, const TGRect& rect);
/// Returns the members of a group near the rectangle. Omits the outline of attached pieces, whose vertices
/// are invisible.
TGSnapObjects MembersNear(TGPtr<TGDB> db, const TGObject& group, const TGRect& rect);
/// Returns the guide lines, if they are shown, also those of a guide grid, which is a group.
TGSnapObjects GuideLinesNear(TGPtr<TGDB> db, const TGRect& rect);
/// Returns the guide lines, if they are shown, and then the objects on layers that can be snapped to. The
/// test applies only to the latter. The time this takes does not count toward aborting the search: it only
/// compares the boxes once, and a search that was aborted by it would never succeed while the pointer moves
/// over a large drawing.
TGSnapObjects SnapObjectsNear(TGPtr<TGDB> db, const TGRect& rect, TGSnapAbortContext* context,
                              TGObjectTest test = nullptr);

/// Removes the bricks from `objects` and returns them. Bricks end on the outline in which they lie, close
/// beside its corners and the tops of its arcs. The outline comes first, so search the bricks only if nothing
/// else is found.
TGSnapObjects TakeBricks(TGSnapObjects& objects);

/// Whether the search must be aborted. Never without a context.
bool GivesUp(TGSnapAbortContext* context);
