#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;

// Joining selected objects whose ends meet: first those that lie on each other, then those that lie near.
// What was joined is deleted so that undo brings it back; the results are appended to the same list,
// selected. Of three pieces or more they run the way in which most of their length was drawn.

/// The values of the preference AttachConvOpt: what the Attach command first converts the selection to.
enum AttachConversion { kAttachAsTheyAre = 1, kAttachAsPolygons, kAttachAsBeziers };

/// Ends of lines, arcs and polygons that lie closer together meet.
constexpr double kChainDistance = 1;

/// Both of the below, layer by layer. Without `withUndo` the caller has opened the step.
void AttachSelected(TGPtr<TGDB> db, bool withUndo);

/// Open Beziers whose end nodes lie within the preference AttachDist become one Bezier. A ring with a gap
/// that was bridged is closed; without one, ends that lie apart stay open. When the user cancels, the joins
/// made until then stay.
void AttachBeziers(TGPtr<TGDB> db, TGObjectList list);

/// Lines, arcs, open polygons and open smooth polygons whose ends lie less than 1 apart become one open
/// polygon without a fill, in the pen of the first and as wide as the widest; with a smooth polygon among
/// them it is a Bezier, which keeps the curves. With an arc they become an attach group: that polygon without
/// a pen, then copies of the pieces.
void AttachObjsInList(TGPtr<TGDB> db, TGObjectList list);

/// Appends the points of two Beziers to `out`. The last node of the first and the first node of the second
/// merge into one, or else get a straight segment between them.
void AddBezEnds(const TGPolygonRef& first, const TGPolygonRef& second, TGPolygonRef out, bool merge);
