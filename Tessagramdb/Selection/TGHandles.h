#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGDB;
class TGObject;
class TGStrokeworks;

// The handles of selected objects: the squares by which objects are stretched and reshaped. Their sizes are
// in pixels. For the main thread.

/// What the search for a handle answers, and the stretch and reshape handlers understand.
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

/// The member of a dimension group that the handle found last belongs to. Of a leader without a handle there:
/// 1 when the point lies in its text.
extern long long gDimensionGroupIndex;
/// Where the handle stands that was found last: a press beside it means that place.
extern TGPoint gHandlePlace;

/// The handle under a point that belongs to the frontmost selected object; kNoHandle when there is none. An
/// object that is hardly larger than its handles has to be zoomed in on first.
void SearchHndl(TGPtr<TGDB> db, long long& handle, TGPoint point, TGObjectSpec& object);

/// In the surface's present colours, after its BeginDrawHandles.
void PaintHandlesNoState(TGStrokeworks* env, const TGObject* object);
void DrawHndl(TGStrokeworks* env, const TGPoint& point);
/// Larger and white inside; that of locked objects is struck through.
void DrawHollowHandle(TGStrokeworks* env, const TGPoint& point);
void DrawLockedHandle(TGStrokeworks* env, const TGPoint& point);

/// What has to be painted where handles came or went.
TGRect UnpaintedHandlesRect(TGPtr<TGDB> db);

// For the procedures of a kind: the handles of a rectangle turned about a centre. They stand at its corners
// and, where the sides are long enough on the screen, in the middle of the sides.

void DrawRectHandles(TGStrokeworks* env, const TGRect& rectangle, double angle, const TGPoint& centre,
                     bool locked, bool hollow);
/// The handles at the corners can be found from further off, by some pixels.
long FindRotRectHndl(TGPtr<TGDB> db, TGPoint point, TGRect rectangle, double angle, TGPoint centre,
                     double moreAtCorners = 0);
/// By how much texts do that: their corners have larger handles.
constexpr double kMoreAtTextCorners = 1.5;
/// Half the side of the square in which a handle is found.
double HandleRadius(TGPtr<TGDB> db);
/// Whether the point lies in the square of the handle that stands there. If so, that one is found.
bool FindHandleAt(const TGPoint& place, const TGRect& square, const TGPoint& point);
/// Whether the rectangle is still seen when it has handles at its corners.
bool HasRoomForHandles(const TGRect& rectangle, double zoom);

// Reshape handles are red and larger.

/// Half the side of the square that was asked for last.
extern double arcHndlSize;
TGRect ReshapeHandleAtPoint(const TGPoint& point, double zoom);
void DrawReshapeHandle(TGStrokeworks* env, const TGRect& square);
void DrawReshapeHandle(TGStrokeworks* env, const TGPoint& point);
void ArcReshapeHandles(TGPtr<TGDB> db, const TGObject& arc, std::vector<TGRect>& squares);

// Lines, and groups, of which most dimensions are made.

long FndLineHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* line);
void PntLineHndls(TGStrokeworks* env, const TGObject* line);
long FindGroupHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* group);
void PntGrpHndls(TGStrokeworks* env, const TGObject* group);
