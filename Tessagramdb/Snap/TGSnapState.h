#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <cstdint>
#include <optional>

class TGDB;

/// What a point snaps to. The key command that asks for a kind while it is held has the type 30 + the kind's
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

/// The letter of each kind, by its number.
inline constexpr const char* snapStrings[] = {"N", "G", "V", "A", "X", "S", "T",
                                              "P", "C", "E", "%", "D", "O"};

// What every snap search consults. For the main thread.

/// What the tools are doing.
enum TGAction : std::uint8_t {
    kEditingSession = 1,
    kSnapSearch = 2,
    kSwapTangentAndPerpendicular = 4,
    kPerpendicularAnchor = 8, ///< from SetPerpTanAnchorPt instead of the last click
    kTangentAnchor = 16,
};
extern std::uint8_t gTGAction;

/// For `none` whether snapping is released by hand; else whether the key of that kind is held.
bool TestSnap(TGSnapType type);
void SetSnapKeyHeld(TGSnapType type, bool held);
bool SnapIsManuallyReleased();

/// The kind that the held keys ask for, by precedence. Each press of Option beside the alignment key turns to
/// the next way of aligning, until that key is let go.
TGSnapType RequestedSnapTypeFromKeys();

/// The kind asked for when the last search began, and the one that it provided.
TGSnapType RequestedSnapType();
void SetRequestedSnapType(TGSnapType type);
TGSnapType ProvidedSnapType();
void SetProvidedSnapType(TGSnapType type);

/// The last candidate accepted, also the best one so far of a search that is running.
TGPoint LastSnappedPt();
void SetLastSnappedPt(const TGPoint& point);

/// Where the point lay that is being dragged. Once the pointer has left, nothing there attracts it: small
/// moves would be impossible otherwise.
extern std::optional<TGPoint> gDraggedFrom;
/// The end on which a path would close that is being drawn. It attracts as the vertices of the drawing do.
extern std::optional<TGPoint> gEndOfPath;

/// 1 horizontal only, 2 vertical only, 3 both.
short WhatAlignSnap();

/// Off only while a snap picks its own object.
bool SnapPickOn();
void SetSnapPickOn(bool on);

/// What the present tool allows.
void SetOKtoSnapTan(bool allowed);
void SetOKtoSnapPer(bool allowed);

// For plug-ins that call them: recipients are kept but never told, and the canvas shows snaps by itself.
using SnapRecipient = void (*)(TGPtr<TGDB>, TGSnapType, TGSnapType);
void AddSnapRecipient(SnapRecipient recipient);
void ShowSnapped(TGPtr<TGDB> db, bool snapped, TGSnapType type);
