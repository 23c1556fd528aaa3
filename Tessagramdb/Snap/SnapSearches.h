#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObjectSpec;
class TGSnapAbortContext;

// One search for each kind of snap. Returns whether it has snapped the point; if not, the point stays
// unchanged. The context may be null.

// These search all objects near the point.

/// Also snaps to the temporary snap points and the last click.
bool BasicVertexSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool SurfaceSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// Like SurfaceSnap, but searches a rectangle.
bool FindOutline(TGPtr<TGDB> db, const TGRect& rect, TGPoint& point, TGSnapAbortContext* context);
/// Snaps to a center near the point, however small its object is drawn.
bool NearCenterSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// Snaps to the corners of pictures. A photo has nothing else to snap to, and frames are drawn around it from
/// outside.
bool NearPictureCornerSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool IntersectionSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);

/// Aligns the point with a vertex in view: horizontally, vertically, or both. Stores the vertices in the
/// drawing's last snap.
bool SnapToAlignment(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// Finds the vertex in view that is nearest along one axis, kMeasureH or kMeasureV.
bool FindAlignmentSnap(TGPtr<TGDB> db, short direction, TGPoint point, TGPoint& found,
                       TGSnapAbortContext* context);

// These snap to the one object under the point. Picking it is never aborted.

/// Another center near the point comes first.
bool CenterSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// A picture's corner comes first if it is nearer to the point.
bool EndPointSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// Snap to a point measured from the nearer end of the nearest edge, by the amounts in the preferences.
bool PercentSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool SnapDist(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool SnapOffset(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// Snap to where a line from the last click is perpendicular or tangent to the object; only while a tool is
/// working. If there is no object under the point, uses the one with the nearest outline, within the distance
/// in which vertices are found.
bool PerpendicularSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool TangentSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);

/// Picks the object under the point: a guide line, or the frontmost object unless its layer cannot be snapped
/// to.
bool FindPickObj(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& object);

/// Called before the snap while Alt is held, so that the user can type the amount. Null unless installed.
extern void (*gDistSnapDialog)();
extern void (*gOffsetSnapDialog)();
void ModalDistSnap();
void ModalOffsetSnap();
