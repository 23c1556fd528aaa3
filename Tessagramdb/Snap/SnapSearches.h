#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObjectSpec;
class TGSnapAbortContext;

// One search for each kind of snap. It answers whether it has snapped the point; if not, the point stays. The
// context may be missing.

// Among all objects near the point.

/// Also to the temporary snap points and the last click.
bool BasicVertexSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool SurfaceSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// The same within a rectangle.
bool FindOutline(TGPtr<TGDB> db, const TGRect& rect, TGPoint& point, TGSnapAbortContext* context);
/// To a centre near the point, however small its object is drawn.
bool NearCenterSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// A photo has nothing else to snap to, and is framed from outside.
bool NearPictureCornerSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool IntersectionSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);

/// Level with a vertex in view, plumb with one, or both. Notes those in the drawing's last snap.
bool SnapToAlignment(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// The vertex in view that is nearest along one axis, kMeasureH or kMeasureV.
bool FindAlignmentSnap(TGPtr<TGDB> db, short direction, TGPoint point, TGPoint& found,
                       TGSnapAbortContext* context);

// Of the one object under the point. These never give up.

/// Unless another centre lies near the point.
bool CenterSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// Unless a picture's corner lies nearer to the point.
bool EndPointSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// From the nearer end of the nearest edge, by the amounts in the preferences.
bool PercentSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool SnapDist(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool SnapOffset(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
/// Where a line from the last click meets it so; only while a tool is at work. With nothing under the point
/// it is the object whose outline comes nearest, as far as vertices catch.
bool PerpendicularSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);
bool TangentSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context);

/// Picks that object: a guide line, or the frontmost object unless its layer cannot be snapped to.
bool FindPickObj(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& object);

/// Called before the snap while Option is held, so that the user can type the amount. Null unless installed.
extern void (*gDistSnapDialog)();
extern void (*gOffsetSnapDialog)();
void ModalDistSnap();
void ModalOffsetSnap();
