#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Geometry/TangentCircles.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <vector>

class TGSnapAbortContext;

// What all searches share: the objects that they ask, and the rule by which the points of those compete.

/// How the distance from the target is measured.
enum TGSnapMeasure : short {
    kMeasureH = 1,
    kMeasureV = 2,
    kMeasureBoth = 3,
};

/// A search begins with this as its best distance.
constexpr double kNothingFound = 1'000'000;

/// The size of a pixel, by the rectangle from which vertices catch.
double PixelOfReach(const TGRect& reach);

/// Whether the point that is being dragged lay there, and the pointer has gone on.
bool IsLeftBehind(const TGPoint& candidate, const TGPoint& target, double pixel);

/// Those that have their centres near the target of a search for vertices, the nearest first.
extern std::vector<Circle> gCirclesNear;
/// What a tool reshapes node by node: it is hidden, and seen all the same, since the tool draws it.
extern TGObjectSpec gReshapedObject;

/// Takes the candidate when it lies in the rectangle and is not further from the target than the best so far.
/// Of two that are equally far along one axis, that is taken which is nearer along the other; else the later.
/// A vertex that a dragged point has left behind is no candidate, but to align with.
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

/// The object offers its vertices, or the nearest points of its outline. False when its kind has none.
bool FindSnapObject(TGPtr<TGDB> db, short measure, TGPoint& target, TGPoint& out, const TGObject* object,
                    double& best, const TGRect& rect);
bool FindSurfaceSnapObject(TGPtr<TGDB> db, TGPoint& target, TGPoint& out, const TGObject* object,
                           double& best, const TGRect& rect);

/// The object offers the middle that one sees in it, or its members theirs. That of a line, a text or an open
/// polygon is there only for those who point at the object.
void OfferCentre(const TGPtr<TGDB>& db, const TGObject& object, const SnapContest& contest);
/// The object, or its members, as far as they are circles with the centre in the rectangle.
void AppendCircles(const TGPtr<TGDB>& db, const TGObject& object, const TGRect& rect,
                   std::vector<Circle>& circles);

/// A distance on the screen in drawing units; zooming out does not make it longer.
double SnapReach(TGPtr<TGDB> db, double onScreen);
inline TGRect SquareAround(const TGPoint& centre, double reach)
{
    return TGRect(centre, reach, reach);
}
/// From where a vertex catches the point, in any view.
TGRect ReachOfVertices(const TGPtr<TGDB>& db, const TGPoint& target);

/// In the order of the drawing, on which ties depend.
using TGSnapObjects = std::vector<const TGObject*>;

/// Appends the objects that pass the test, are seen, and whose bounds meet the rectangle.
void AppendObjectsNear(TGPtr<TGDB> db, const TGObjectList& list, const TGRect& rect, TGSnapObjects& objects,
                       TGObjectTest test = nullptr);
TGSnapObjects ObjectsNear(TGPtr<TGDB> db, const TGObjectList& list, const TGRect& rect);
/// Of a group. The outline of attached pieces is left out: nobody sees its vertices.
TGSnapObjects MembersNear(TGPtr<TGDB> db, const TGObject& group, const TGRect& rect);
/// Those of the guide lines, while they are shown, and then those of the layers that can be snapped to; the
/// test is for the latter. The time that it takes does not count toward giving up: it is one look at the
/// boxes, and a search that gave up on it would never succeed while the pointer moves over a large drawing.
TGSnapObjects SnapObjectsNear(TGPtr<TGDB> db, const TGRect& rect, TGSnapAbortContext* context,
                              TGObjectTest test = nullptr);

/// Bricks end on the outline in which they lie, close beside its corners and the tops of its arcs. It comes
/// before them, so they are taken out, to be asked when nothing else has a point to offer.
TGSnapObjects TakeBricks(TGSnapObjects& objects);

/// Without a context never.
bool GivesUp(TGSnapAbortContext* context);
