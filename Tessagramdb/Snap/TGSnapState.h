#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <cstdint>
#include <optional>

class TGDB;

/// What a point snaps to. The key command that requests a kind while it is held has the type 30 + the kind's
/// number.
enum class TGSnapType : std::int32_t {
    none = 0,
    grid = 1,
    vertex = 2,
    alignment = 3,
    intersection = 4,
    surface = 5,
    tangent = 6,
    perpendicular = 7,
    center = 8,
    endPoint = 9,
    percent = 10,
    distance = 11,
    offset = 12,
};

/// The letter of each kind, indexed by its number.
inline constexpr const char* snapStrings[] = {"N", "G", "V", "A", "X", "S", "T",
                                              "P", "C", "E", "%", "D", "O"};

// The state that all snap searches use. Only for the main thread.

/// What the tools are doing.
enum TGAction : std::uint8_t {
    kEditingSession = 1,
    kSnapSearch = 2,
    kSwapTangentAndPerpendicular = 4,
    kPerpendicularAnchor = 8, ///< from the point set by SetPerpTanAnchorPt, not the last click
    kTangentAnchor = 16,
};
extern std::uint8_t gTGAction;

/// For `none`, whether snapping is turned off by hand (Ctrl); otherwise whether the key of that kind is held.
bool TestSnap(TGSnapType type);
void SetSnapKeyHeld(TGSnapType type, bool held);
bool SnapIsManuallyReleased();

/// Returns the kind that the held keys request, by precedence. While the alignment key is held, each press of
/// Alt switches to the next way of aligning, until the alignment key is released.
TGSnapType RequestedSnapTypeFromKeys();

/// The kind requested when the last search began, and the kind that it provided.
TGSnapType RequestedSnapType();
void SetRequestedSnapType(TGSnapType type);
TGSnapType ProvidedSnapType();
void SetProvidedSnapType(TGSnapType type);

/// The last accepted candidate. During a search, this is the best one so far.
TGPoint LastSnappedPt();
void SetLastSnappedPt(const TGPoint& point);

/// The original position of the point that is being dragged. Once the pointer has left it, points do not snap
/// there: small moves would be impossible otherwise.
extern std::optional<TGPoint> gDraggedFrom;
/// The point from which whole objects are being moved, or several of their points together.
extern std::optional<TGPoint> gMovedFrom;
/// How far the pointer was from that point when the drag began.
extern TGPoint gHeldBeside;
/// The end on which the path being drawn would close. Points snap to it like to the vertices of the drawing.
extern std::optional<TGPoint> gEndOfPath;

/// 1 horizontal only, 2 vertical only, 3 both.
short WhatAlignSnap();

/// Whether picking uses the last snapped point.
bool SnapPickOn();
void SetSnapPickOn(bool on);
/// While it exists, picking uses the point itself, and ignores objects that are only under the snapped point.
class StPickAtPoint
{
public:
    StPickAtPoint() { SetSnapPickOn(false); }
    ~StPickAtPoint() { SetSnapPickOn(true); }
    StPickAtPoint(const StPickAtPoint&) = delete;
    StPickAtPoint& operator=(const StPickAtPoint&) = delete;
};

/// Whether the current tool allows these snaps.
void SetOKtoSnapTan(bool allowed);
void SetOKtoSnapPer(bool allowed);

// For plug-ins that call them: recipients are stored but never called, and the canvas shows snaps by itself.
using SnapRecipient = void (*)(TGPtr<TGDB>, TGSnapType, TGSnapType);
void AddSnapRecipient(SnapRecipient recipient);
void ShowSnapped(TGPtr<TGDB> db, bool snapped, TGSnapType type);
