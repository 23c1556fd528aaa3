/*
 * Translates between the group that stores a section line and the points that other code works
 * with. Three bytes in the group hold the type, the tail and a format number, and the rest is
 * found from the kinds and the order of the members. GetSectionInfo checks the bytes, and
 * GetModSectInfo then checks the members and reads their points. Whatever doesn't fit gives an
 * empty result, so callers can rely on the member positions once they have one.
 */
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"

#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

constexpr char kArchitecturalFormat = 2, kMechanicalFormat = 3;

// Compares just the first members, and more may follow. The size is tested first because the
// lambda indexes the list without a check.
bool AreOfKinds(const TGObjectList& members, std::initializer_list<T> kinds)
{
    size_t index = 0;
    return members.size() >= kinds.size() &&
           std::ranges::all_of(kinds, [&](T kind) { return members[index++].ObjectType() == kind; });
}

std::optional<aModSectInfo> Mechanical(const SectionInfo& info, const TGObjectList& members)
{
    constexpr int kPointsOfALeg = 3;
    // Points 0 and 2 of the legs are read below, so three points are required.
    if (!AreOfKinds(members, {T::line, T::poly, T::poly, T::kAdvText, T::kAdvText}) ||
        members[1].PolygonRef().size() < kPointsOfALeg || members[2].PolygonRef().size() < kPointsOfALeg)
        return {};
    aModSectInfo found{.info = info};
    found.start = members[0].Line().p1;
    found.centre = members[0].Line().p2;
    found.tailEnd = members[1].PolyPoints(0);
    found.pointer = members[2].PolyPoints(2);
    return found;
}

/// Returns the number of members in the tail, or 0 if they are invalid.
size_t ReadTail(const TGObjectList& members, aModSectInfo& found)
{
    // The count returned is also the index of the first member after the tail: 1 for a plain tail
    // or a hook, 2 for a flag or a dashed tail.
    switch (found.info.tail) {
    case kHook:
        if (!AreOfKinds(members, {T::poly}) || members[0].PolygonRef().size() < 2)
            return 0;
        found.tailEnd = members[0].PolyPoints(0);
        found.start = members[0].PolyPoints(1);
        return 1;
    case kFlag:
        if (!AreOfKinds(members, {T::line, T::poly}) || members[1].PolygonRef().size() == 0)
            return 0;
        found.tailEnd = members[1].PolyPoints(0);
        found.start = members[0].Line().p1;
        return 2;
    case kDashedTail:
        found.start = AreOfKinds(members, {T::line, T::line}) ? members[0].Line().p1 : TGPoint();
        return AreOfKinds(members, {T::line, T::line}) ? 2 : 0;
    default:
        found.start = AreOfKinds(members, {T::line}) ? members[0].Line().p1 : TGPoint();
        return AreOfKinds(members, {T::line}) ? 1 : 0;
    }
}

std::optional<aModSectInfo> Architectural(const SectionInfo& info, const TGObjectList& members)
{
    aModSectInfo found{.info = info};
    size_t index = ReadTail(members, found);
    // A tail with nothing after it is rejected too, since there must be a circle.
    if (index == 0 || index >= members.size())
        return {};
    // The pointer is optional, and index moves past it only if it is there. With a flag and a
    // pointer, the tail is 0 and 1, the pointer 2 and the circle 3.
    if (members[index].ObjectType() == T::poly && members[index].PolygonRef().size() > 0) {
        found.pointer = members[index].PolyPoints(0);
        found.pointerIndex = index++;
    }
    if (index >= members.size() || !members[index].WhatObjInSet(T::oval, T::rOval))
        return {};
    found.circleIndex = index;
    found.centre = members[index].UnRtRect().MidPt();
    found.radius = members[index].UnRtRect().Width() / 2;
    return found;
}

} // namespace

std::optional<SectionInfo> GetSectionInfo(const TGObject& section)
{
    constexpr qsizetype kSize = 3;
    if (section.ObjectType() != T::xtnlGrp || (section.XTNLObjectUUID() != XTNLObjectUUID::SectLineObjID &&
                                               section.XTNLObjectUUID() != XTNLObjectUUID::NewSectLineObjID))
        return {};
    const QByteArray data = section.GroupData().Data();
    // The unsigned casts make a negative byte large, so one comparison with the highest value
    // rejects both kinds of invalid data before the conversion to an enum.
    if (data.size() < kSize || quint8(data[0]) > kSectThreeLabelBubble || quint8(data[1]) > kFlag)
        return {};
    return SectionInfo{aSectType(data[0]), data[1], data[2] < kArchitecturalFormat};
}

// Writes a current format number, so a section line stored here is read back with isOld false.
void StuffSectionInfo(const SectionInfo& info, TGObject& section)
{
    const char bytes[] = {char(info.type), char(info.tail),
                          IsMechanical(info.type) ? kMechanicalFormat : kArchitecturalFormat};
    section.GroupData().SetData(QByteArray(bytes, std::size(bytes)));
}

std::optional<aModSectInfo> GetModSectInfo(const TGObject& section)
{
    const std::optional<SectionInfo> info = GetSectionInfo(section);
    if (!info)
        return {};
    // Both functions have the same signature, so the type selects which one is called.
    return (IsMechanical(info->type) ? Mechanical : Architectural)(*info, section.GroupList());
}
