/*
 * Gives access to the members and kinds of groups, checks the structure of dimensions and stores
 * small marks on objects. Dimension, leader and attached groups depend on the order of their
 * members: the first one is the dimension line or the outline. The marks are items under one tag
 * in the object's collection data, so they work for objects of every kind. Setters and getters
 * share the item codes.
 */
#include "Tessagramdb/Object/TGGroups.h"

#include "BMUtilities/FourCharCode.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QDataStream>

using T = TGObjectType;

namespace {

// Marks are found again by this tag and the item codes below. With other values, marks that are
// already stored would no longer be recognized.
constexpr unsigned kOwnTag = FourCharCode("*Tgm");
constexpr int kBrickworkItem = int(FourCharCode("BRIK"));
constexpr int kOnePieceItem = int(FourCharCode("ONEP"));
constexpr int kCoverItem = int(FourCharCode("COVR"));
constexpr int kLeavesItem = int(FourCharCode("LEAF"));
constexpr int kOpeningItem = int(FourCharCode("OPEN"));

void SetMark(TGObject& object, int item, unsigned char mark = 1)
{
    object.SetCollectionData(kOwnTag, item, sizeof mark, &mark);
}

bool HasMark(const TGObject& object, int item)
{
    const std::shared_ptr<TGCollection> data = object.ObjectData();
    // The presence of the item counts, not its value, so a stored 0 is a mark too.
    return data && !data->GetItem(kOwnTag, item).isNull();
}

} // namespace

TGObjectList TGObject::GroupList() const
{
    if (const auto* group = RecordAs<TGGroupDataRef>())
        return group->List();
    // References list their layers in the same way. Other kinds give an empty list and a log
    // entry, so loops over the members do nothing.
    if (const auto* reference = RecordAs<TGReferenceDataRef>())
        return reference->ObjList();
    TGLogError("Expected group-type object but got '%s'.", qUtf8Printable(ObjectName()));
    return TGObjectList();
}

TGGroupDataRef TGObject::GroupData() const
{
    const auto* group = RecordAs<TGGroupDataRef>();
    return group ? *group : TGGroupDataRef();
}

void TGObject::SetGroupData(const TGGroupDataRef& data)
{
    ReplaceRecord(data);
}

TGGroupType TGObject::SpecialGroupKind() const
{
    // Other kinds count as plain, whatever value SetSpecialGroupKind() stored.
    return WhatObjInSet(T::grp, T::xtnlGrp) ? mGroupType : TGGroupType::plain;
}

void TGObject::SetSpecialGroupKind(TGGroupType kind)
{
    mGroupType = kind;
}

TGUUID TGObject::XTNLObjectUUID() const
{
    if (const auto* group = RecordAs<TGGroupDataRef>())
        return group->ExternalKind();
    TGLogError("A %s has no external kind", qUtf8Printable(ObjectName()));
    return TGUUID::Zero();
}

void TGObject::SetXTNLObjectUUID(const TGUUID& kind)
{
    if (auto* group = RecordAs<TGGroupDataRef>())
        group->SetExternalKind(kind);
    else
        TGLogError("An external kind for a %s", qUtf8Printable(ObjectName()));
}

bool DimensionGrp(const TGObject& object)
{
    return DimensionOrLeaderGrp(object) && object.SpecialGroupKind() != TGGroupType::leaderDim;
}

bool DimensionOrLeaderGrp(const TGObject& object)
{
    const TGGroupType kind = object.SpecialGroupKind();
    // Relies on the order of the enumeration: the dimension kinds lie between linearDim and
    // leaderDim, with the leader last.
    return object.ObjectType() == T::grp && kind >= TGGroupType::linearDim && kind <= TGGroupType::leaderDim;
}

bool IsDimensionOrLeader(const TGObject& object)
{
    return object.WhatObjInSet(T::dimLine, T::dimArc) || DimensionOrLeaderGrp(object);
}

bool IsPlainGroup(const TGObject& object)
{
    return object.ObjectType() == T::grp && object.SpecialGroupKind() == TGGroupType::plain;
}

bool GroupStructureValid(const TGObject& group)
{
    const TGObjectList members = group.GroupList();
    const auto count = members.size();
    switch (group.SpecialGroupKind()) {
    case TGGroupType::linearDim:
        // The count is tested first, so that members[0] exists. Kinds without a rule below are
        // valid with any members, even with none.
        return count == 5 && members[0].ObjectType() == T::dimLine;
    case TGGroupType::angDim:
        return count == 5 && members[0].ObjectType() == T::dimArc;
    case TGGroupType::radDim:
    case TGGroupType::diamDim:
        return count == 2 && members[0].ObjectType() == T::dimLine &&
               members[1].WhatObjInSet(T::poly, T::empty);
    case TGGroupType::leaderDim:
        return count == 2 && members[0].WhatObjInSet(T::line, T::poly, T::smooth, T::bez) &&
               members[1].WhatObjInSet(T::oldText, T::kAdvText);
    default:
        return true;
    }
}

void FillOutlineAlone(const TGObject& attached)
{
    const TGObjectList members = attached.GroupList();
    for (unsigned long index = 0; index < members.size(); ++index) {
        // The first member gives the fill and loses its pen; the others keep their pens and lose
        // fill, gradient and hatch. So the parts look like one shape, without lines where they
        // meet.
        if (index == 0) {
            members[index].SetPenPattern(kNonePat());
            continue;
        }
        members[index].SetFillPattern(kNonePat());
        members[index].SetGradient(nullptr);
        members[index].SetHatch(nullptr);
    }
}

const TGObject* OutlineOfAttached(const TGObject& object)
{
    // The kind is tested first, since GroupList() logs an error for objects without members. A
    // single member isn't an outline for others.
    if (object.SpecialGroupKind() != TGGroupType::attach || object.GroupList().size() < 2)
        return nullptr;
    const TGObject& first = object.GroupList()[0];
    // The missing pen marks the outline, as FillOutlineAlone() leaves it. The pointer leads into
    // the group's own list, so don't keep it when members change.
    return first.PenPattern() ? nullptr : &first;
}

bool HasUnseenOutline(const TGObject& object)
{
    const TGObject* const outline = OutlineOfAttached(object);
    // An outline without pen, fill, gradient and hatch draws nothing, though it is still a member.
    return outline && !outline->FillPattern() && !outline->Gradient() && !outline->Hatch();
}

void SetBrickwork(TGObject& group)
{
    SetMark(group, kBrickworkItem);
}

bool IsBrickwork(const TGObject& object)
{
    return HasMark(object, kBrickworkItem);
}

void SetOnePiece(TGObject& group)
{
    SetMark(group, kOnePieceItem);
}

bool IsOnePiece(const TGObject& object)
{
    return HasMark(object, kOnePieceItem);
}

void SetCover(TGObject& member)
{
    // This mark belongs on the member and not on its group.
    SetMark(member, kCoverItem);
}

bool IsCover(const TGObject& object)
{
    return HasMark(object, kCoverItem);
}

void SetHingedLeaves(TGObject& door, unsigned char count)
{
    SetMark(door, kLeavesItem, count);
}

int HingedLeaves(const TGObject& object)
{
    const std::shared_ptr<TGCollection> data = object.ObjectData();
    const QByteArray count = data ? data->GetItem(kOwnTag, kLeavesItem) : QByteArray();
    // A door without this item gives 0, the same as a stored count of 0.
    return count.isEmpty() ? 0 : count.front();
}

void SetDoorwayPlace(TGObject& door, const TGRect& opening)
{
    QByteArray bytes;
    // DoorwayPlace() reads the sides in this order, so change both together.
    QDataStream(&bytes, QIODevice::WriteOnly)
        << opening.left << opening.top << opening.right << opening.bottom;
    door.SetCollectionData(kOwnTag, kOpeningItem, unsigned(bytes.size()), bytes.constData());
}

TGRect DoorwayPlace(const TGObject& door)
{
    const std::shared_ptr<TGCollection> data = door.ObjectData();
    TGRect opening;
    // Without stored data the rectangle stays as constructed. If only the item is missing, the
    // stream has nothing to read and sets the sides to 0.
    if (data)
        QDataStream(data->GetItem(kOwnTag, kOpeningItem)) >> opening.left >> opening.top >> opening.right >>
            opening.bottom;
    return opening;
}
