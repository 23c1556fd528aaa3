#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGDB;
class TGObject;
class TGStrokeworks;

// The handles of selected objects: the squares with which objects are stretched and reshaped. Their sizes are
// in pixels. Only for the main thread.

/// The result of the search for a handle, which the stretch and reshape handlers use.
enum TGHandle : long {
    kNoHandle = -1,
    kTopLeftHandle = 0,
    kTopRightHandle,
    kBottomRightHandle,
    kBottomLeftHandle,
    kTopHandle,
    kBottomHandle,
    kLeftHandle,
    kRightHandle,
    kFirstEndHandle = 31, ///< of lines and dimensions
    kSecondEndHandle = 32,
    kOvalReshapeHandle = 33,
    kCornerRadiusHandle = 34, ///< of round rectangles
    kArcStartHandle = 40,
    kArcEndHandle = 41,
    kArcRadiusHandle = 42, ///< of arcs of a circle
};

/// The index of the member of a dimension group that the last found handle belongs to. For a leader without a
/// handle at the point: 1 if the point lies in its text.
extern long long gDimensionGroupIndex;
/// The position of the last found handle. A press beside the handle counts as a press on this position.
extern TGPoint gHandlePlace;

/// Finds the handle at a point that belongs to the frontmost selected object; kNoHandle if there is none. An
/// object that is hardly larger than its handles must be zoomed in on first.
void SearchHndl(TGPtr<TGDB> db, long long& handle, TGPoint point, TGObjectSpec& object);

/// Paints in the current colors of the surface. Call BeginDrawHandles of the surface first.
void PaintHandlesNoState(TGStrokeworks* env, const TGObject* object);
void DrawHndl(TGStrokeworks* env, const TGPoint& point);
/// Hollow handles are larger and white inside. The handle of a locked object is crossed out.
void DrawHollowHandle(TGStrokeworks* env, const TGPoint& point);
void DrawLockedHandle(TGStrokeworks* env, const TGPoint& point);

/// Returns the area to repaint where handles have appeared or disappeared.
TGRect UnpaintedHandlesRect(TGPtr<TGDB> db);

// For the procedures of a kind: the handles of a rectangle that is rotated around a center. They are at its
// corners and, if the sides are long enough on the screen, in the middle of the sides.

void DrawRectHandles(TGStrokeworks* env, const TGRect& rectangle, double angle, const TGPoint& centre,
                     bool locked, bool hollow);
/// Handles at the corners are found from `moreAtCorners` pixels farther away.
long FindRotRectHndl(TGPtr<TGDB> db, TGPoint point, TGRect rectangle, double angle, TGPoint centre,
                     double moreAtCorners = 0);
/// `moreAtCorners` for texts, whose corners have larger handles.
constexpr double kMoreAtTextCorners = 1.5;
/// Returns half the side of the square in which a handle is found.
double HandleRadius(TGPtr<TGDB> db);
/// Whether the point lies in the square of the handle at `place`. If so, this is the last found handle.
bool FindHandleAt(const TGPoint& place, const TGRect& square, const TGPoint& point);
/// Whether the rectangle is still visible with handles at its corners.
bool HasRoomForHandles(const TGRect& rectangle, double zoom);

// Reshape handles are red and larger.

/// Half the side of the last square that was requested.
extern double arcHndlSize;
TGRect ReshapeHandleAtPoint(const TGPoint& point, double zoom);
void DrawReshapeHandle(TGStrokeworks* env, const TGRect& square);
void DrawReshapeHandle(TGStrokeworks* env, const TGPoint& point);
void ArcReshapeHandles(TGPtr<TGDB> db, const TGObject& arc, std::vector<TGRect>& squares);

// For lines and for groups. Most dimensions are groups.

long FndLineHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* line);
void PntLineHndls(TGStrokeworks* env, const TGObject* line);
long FindGroupHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* group);
void PntGrpHndls(TGStrokeworks* env, const TGObject* group);
