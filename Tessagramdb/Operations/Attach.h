#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;

// Joins selected objects whose ends meet: first ends at the same point, then ends near each other. The joined
// objects are deleted so that Undo can restore them, and the results are appended to the same list, selected.
// Of three or more pieces, the result runs in the direction in which most of its length was drawn.

/// The values of the preference AttachConvOpt: what the Attach command first converts the selection to.
enum AttachConversion { kAttachAsTheyAre = 1, kAttachAsPolygons, kAttachAsBeziers };

/// Ends of lines, arcs and polygons meet if they are closer than this.
constexpr double kChainDistance = 1;

/// Attaches lines and curves, layer by layer. If `withUndo` is false, the caller must have opened the undo
/// step.
void AttachSelected(TGPtr<TGDB> db, bool withUndo);
/// Does both of the following. Lines and curves without a pen are left out, but stay selected. They are only
/// attached if nothing else can be.
void AttachLinesInList(TGPtr<TGDB> db, TGObjectList list);

/// Joins open Beziers whose end nodes are within the preference AttachDist. A ring is closed if at least one
/// gap in it was bridged; otherwise ends that are apart stay open. If the user cancels, the joins made so far
/// are kept.
void AttachBeziers(TGPtr<TGDB> db, TGObjectList list);

/// Joins lines, arcs, open polygons and open smooth polygons whose ends are less than 1 apart. The result is
/// an open polygon with the pen of the first piece and the width of the widest, and without a fill, unless it
/// has no pen. With a smooth polygon among the pieces it is a Bezier, to keep the curves. With an arc it is an
/// attach group: the polygon without a pen, followed by copies of the pieces.
void AttachObjsInList(TGPtr<TGDB> db, TGObjectList list);

/// Appends the points of two Beziers to `out`. If `merge` is set, the last node of the first and the first
/// node of the second become one, otherwise a straight segment connects them.
void AddBezEnds(const TGPolygonRef& first, const TGPolygonRef& second, TGPolygonRef out, bool merge);
