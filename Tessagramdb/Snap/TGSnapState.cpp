/*
 * Holds the state that snap searches share: the held keys, the requested and provided kinds, the
 * last snapped point and what the current tool allows. SetSnapKeyHeld records the keys, and
 * RequestedSnapTypeFromKeys reduces them to one kind. It only returns that kind;
 * SetRequestedSnapType must be called to store it.
 */
#include "Tessagramdb/Snap/TGSnapState.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/External/TGExternal.h"

#include <array>

std::uint8_t gTGAction = 0;
std::optional<TGPoint> gDraggedFrom;
std::optional<TGPoint> gMovedFrom;
TGPoint gHeldBeside;
std::optional<TGPoint> gEndOfPath;

namespace {

// Indexed by the number of the kind, 0 to 12. A new kind needs a slot here and a place in
// kPrecedence, or its key cannot request it.
std::array<bool, 13> sHeld{}; // the first: snapping is turned off by hand
TGSnapType sRequestedSnapType = TGSnapType::none;
TGSnapType sProvidedSnapType = TGSnapType::none;
TGPoint sLastSnappedPt;
constexpr short kAlignsBothWays = 3;
short sWhatAlignSnap = kAlignsBothWays;
bool sOptionWasDown = false;
bool sSnapPickOn = true;
bool sOKtoSnapTan = true;
bool sOKtoSnapPer = true;

struct SnapRecipientInfo
{
    SnapRecipient recipient;
    std::shared_ptr<TGExternal> owner;
};
std::vector<SnapRecipientInfo> sSnapRecipients;

// The first held kind wins: with the surface and vertex keys both down, vertex is requested.
constexpr TGSnapType kPrecedence[] = {
    TGSnapType::vertex,        TGSnapType::grid,     TGSnapType::alignment, TGSnapType::tangent,
    TGSnapType::perpendicular, TGSnapType::endPoint, TGSnapType::center,    TGSnapType::intersection,
    TGSnapType::surface,       TGSnapType::percent,  TGSnapType::distance,  TGSnapType::offset,
};

} // namespace

bool TestSnap(TGSnapType type)
{
    // A negative number becomes a huge one here, so a single comparison rejects both ends of the
    // range.
    const auto kind = std::size_t(type);
    return kind < sHeld.size() && sHeld[kind];
}

void SetSnapKeyHeld(TGSnapType type, bool held)
{
    if (type == TGSnapType::alignment && !held)
        sWhatAlignSnap = kAlignsBothWays;
    // Unlike TestSnap, this throws std::out_of_range for a kind without a slot.
    sHeld.at(std::size_t(type)) = held;
}

bool SnapIsManuallyReleased()
{
    return TestSnap(TGSnapType::none);
}

TGSnapType RequestedSnapTypeFromKeys()
{
    const bool optionIsDown = BMU::KeyIsDown(BMU::kOptionKey);
    const bool isNewPress = optionIsDown && !sOptionWasDown;
    // Stored on each call, even if alignment is not requested. Otherwise an Option key that was
    // already down would count as a new press once the alignment key joins it.
    sOptionWasDown = optionIsDown;
    for (const TGSnapType type : kPrecedence) {
        if (!TestSnap(type) || (type == TGSnapType::tangent && !sOKtoSnapTan) ||
            (type == TGSnapType::perpendicular && !sOKtoSnapPer))
            continue;
        // Steps from 3 to 1, then 2, then 3 again: 3 % 3 + 1 is 1, and 2 % 3 + 1 is 3. A press has
        // no effect while a kind of higher precedence is requested.
        if (type == TGSnapType::alignment && isNewPress)
            sWhatAlignSnap = short(sWhatAlignSnap % 3 + 1);
        return type;
    }
    return TGSnapType::none;
}

TGSnapType RequestedSnapType()
{
    return sRequestedSnapType;
}

void SetRequestedSnapType(TGSnapType type)
{
    sRequestedSnapType = type;
}

TGSnapType ProvidedSnapType()
{
    return sProvidedSnapType;
}

void SetProvidedSnapType(TGSnapType type)
{
    sProvidedSnapType = type;
}

TGPoint LastSnappedPt()
{
    return sLastSnappedPt;
}

void SetLastSnappedPt(const TGPoint& point)
{
    sLastSnappedPt = point;
}

short WhatAlignSnap()
{
    return sWhatAlignSnap;
}

bool SnapPickOn()
{
    return sSnapPickOn;
}

void SetSnapPickOn(bool on)
{
    sSnapPickOn = on;
}

void SetOKtoSnapTan(bool allowed)
{
    sOKtoSnapTan = allowed;
}

void SetOKtoSnapPer(bool allowed)
{
    sOKtoSnapPer = allowed;
}

void AddSnapRecipient(SnapRecipient recipient)
{
    // The shared pointer keeps the current external alive for as long as the entry exists.
    sSnapRecipients.push_back({recipient, TGExternal::currentExternal()});
}

void ShowSnapped(TGPtr<TGDB>, bool, TGSnapType) {}
