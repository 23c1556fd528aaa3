/*
 * Manages groups whose first member is a base and whose other members are parallels of it. The
 * group's data holds one 80-byte record for each parallel, and record i - 1 belongs to member i,
 * so members and records have to be added and sorted together. Functions that change records read
 * them all with OffstInfosOf and write them all back with StoreOffstInfos. RebuildParaOffsetObj
 * derives the copies again from the base and these records.
 */
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"

#include "BMUtilities/TGStreamBase.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/AreaPicking.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Drawing/MeasureEnv.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"
#include "Tessagramdb/Object/TGObject.h"

#include <cmath>

namespace {

// A stored record: the distance, a byte each for side, corner type and clip level, spare bytes, and the look.
constexpr int kSpecSize = 16;
constexpr int kRecordSize = kSpecSize + FernAttrRec::kStoredSize;
constexpr char kSpareBytes[] = {1, 2, 3, 4, 5};

QByteArray HostToOffstInfo(const OffstInfo& info)
{
    // The distance takes bytes 0 to 7, the three single values 8 to 10 and the spare bytes 11 to
    // 15, so the look starts at kSpecSize.
    QByteArray stored(sizeof(double), '\0');
    qToBigEndian(info.spec.distance, stored.data());
    stored += char(info.spec.side);
    stored += char(info.spec.cornerType);
    stored += char(info.spec.clipLevel);
    stored.append(kSpareBytes, sizeof kSpareBytes);
    return stored + HostToFernAttrRec(info.look);
}

OffstInfo OffstInfoToHost(QByteArrayView stored)
{
    OffstInfo info;
    info.spec.distance = qFromBigEndian<double>(stored.data());
    // A byte other than kInside is read as kOutside, so a damaged one still gives a valid side.
    info.spec.side = stored[8] == kInside ? kInside : kOutside;
    info.spec.cornerType = quint8(stored[9]);
    info.spec.clipLevel = aClipLevel(stored[10]);
    info.look = FernAttrRecToHost(stored.sliced(kSpecSize));
    return info;
}

/// Restores the look of a member that never had a shape, and so has the attributes of an empty object. A
/// member that has become empty still has its own.
void TakeLookIfBare(const FernAttrRec& look, TGObject& member)
{
    if (member.NotEmptyObject() || member.AttributeRef() != TGObject().AttributeRef())
        return;
    TGAttributeRec attributes;
    look.GetAttrRec(attributes);
    member.SetAttributes(attributes);
}

} // namespace

TGObject NewLinkedOffsets(const TGObject& base)
{
    TGObject linked;
    InitXTNLObj(XTNLObjectUUID::ParOffsetObjID, linked);
    SelectAppendObj(base.Copy(), linked.GroupList());
    return linked;
}

void AppendLinkedOffset(const aParOffSpec& spec, const TGObject& parallel, const TGObject& linked)
{
    // The record is added even if the parallel is empty. Without it, the records of later members
    // would be off by one.
    std::vector<OffstInfo> infos = OffstInfosOf(linked);
    infos.push_back({spec, FernAttrRec(parallel.Attributes())});
    StoreOffstInfos(infos, linked);
    SelectAppendObj(parallel.Copy(), linked.GroupList());
}

double SizeOf(const TGObject& object)
{
    // Width plus height grows with each step outward: a rectangle of 100 by 50 has size 150, and
    // its parallel 10 outside, 120 by 70, has 190.
    const TGPoint size = object.Bounds().Size();
    return size.h + size.v;
}

void KeepOutlineAlone(TGObject& copy)
{
    copy.SetFillPattern(kNonePat());
    copy.SetHatch({});
    // With the fill gone, a copy without a pen would be invisible.
    if (copy.PenPattern() == kNonePat())
        copy.SetPenPattern(kBlackPat());
}

void KeepOneLabel(const TGObject& source, TGObject& copy)
{
    const bool isOpaque = copy.FillPattern() && copy.FillAlpha() >= 1;
    // A fill that is absent or translucent hides nothing. Its path stays empty, so it neither
    // contains nor intersects the number, and the copy loses its labels but keeps its fill.
    const QPainterPath fill = isOpaque ? ClosedOutlineOf(copy).CreateOutline() : QPainterPath();
    TGRect area;
    DrawLiveArea(GetMeasureEnv(), &source, false, &area);
    // With no area to cover, an opaque fill is enough for the copy to keep its labels. Otherwise
    // the fill has to cover the whole area, not just a part.
    if (area.Null() ? isOpaque : fill.contains(area))
        return;
    RemoveLabels(copy);
    if (fill.intersects(area))
        KeepOutlineAlone(copy);
}

namespace {

/// Whether the object is closed and filled, and its axis has no visible line that an edge could hide.
bool IsFilledRoad(const TGObjectList& members)
{
    const TGObject& axis = members[0];
    return axis.PenPattern() == kNonePat() && axis.Closed() && axis.FillPattern() != kNonePat();
}

void SortLargerFirst(const TGObjectList& members, std::vector<OffstInfo>& infos)
{
    std::vector<std::pair<TGObject, OffstInfo>> copies;
    // Pairs each copy with its record, so that sorting moves both. The base at index 0 stays where
    // it is, and copies of equal size keep their order.
    for (std::size_t i = 0; i < infos.size() && i + 1 < members.size(); ++i)
        copies.emplace_back(members[i + 1], infos[i]);
    std::ranges::stable_sort(copies, std::greater(), [](const auto& copy) { return SizeOf(copy.first); });
    for (std::size_t i = 0; i < copies.size(); ++i)
        std::tie(members[i + 1], infos[i]) = copies[i];
}

} // namespace

void UncoverMembers(const TGObject& linked, std::size_t first)
{
    std::vector<OffstInfo> infos = OffstInfosOf(linked);
    const TGObjectList members = linked.GroupList();
    if (IsFilledRoad(members))
        SortLargerFirst(members, infos);
    // Goes from back to front and remembers the smallest member with a pen so far. A later member
    // that is larger would hide it. With a base of size 150, copies of 190 and 170 both lose their
    // fill, while one of 120 keeps it.
    double smallest = INFINITY;
    for (std::size_t i = 0; i < members.size(); ++i) {
        TGObject& member = members[i];
        if (member.EmptyObject())
            continue;
        // Members before `first` are compared but not changed. `first` must be at least 1, since
        // the base has no record and i - 1 would be out of range.
        if (i >= first && i <= infos.size() && SizeOf(member) > smallest + kCollapsed) {
            KeepOutlineAlone(member);
            // The record takes over the new look, so that it agrees with the member.
            infos[i - 1].look.Set(member.Attributes());
        }
        if (member.PenPattern() != kNonePat()) // without a pen, it is the axis of a duct
            smallest = std::min(smallest, SizeOf(member));
    }
    StoreOffstInfos(infos, linked);
}

TGObject* LinkedBase(const TGObject& object)
{
    const bool isLinked = !OffstInfosOf(object).empty() && !object.GroupList().empty();
    return isLinked ? &object.GroupList()[0] : nullptr;
}

TGObject& BaseOf(TGObject& object)
{
    TGObject* const base = LinkedBase(object);
    return base ? *base : object;
}

const TGObject& BaseOf(const TGObject& object)
{
    // The cast just lets both versions share one lookup, which doesn't change the object.
    return BaseOf(const_cast<TGObject&>(object));
}

std::vector<OffstInfo> OffstInfosOf(const TGObject& object)
{
    std::vector<OffstInfo> infos;
    if (!IsParallelObject(&object))
        return infos;
    const QByteArray stored = object.GroupData().Data();
    // Bytes at the end that don't fill a record are ignored: 170 bytes give two records.
    for (qsizetype at = 0; at + kRecordSize <= stored.size(); at += kRecordSize)
        infos.push_back(OffstInfoToHost(QByteArrayView(stored).sliced(at, kRecordSize)));
    return infos;
}

void StoreOffstInfos(const std::vector<OffstInfo>& infos, const TGObject& object)
{
    QByteArray stored;
    for (const OffstInfo& info : infos)
        stored += HostToOffstInfo(info);
    object.GroupData().SetData(stored);
}

void NullifyRestOfList(const TGObject& object)
{
    std::vector<OffstInfo> infos = OffstInfosOf(object);
    if (infos.empty())
        return;
    const TGObjectList members = object.GroupList();
    for (std::size_t i = 1; i < members.size(); ++i) {
        // The look is saved before the member is emptied. Members without a record are emptied,
        // too.
        if (i <= infos.size())
            infos[i - 1].look.Set(members[i].Attributes());
        members[i].SetObjectType(TGObjectType::empty);
    }
    StoreOffstInfos(infos, object);
}

void RebuildParaOffsetObj(TGObject& object)
{
    std::vector<OffstInfo> infos = OffstInfosOf(object);
    if (infos.empty())
        return;
    const TGObjectList members = object.GroupList();
    for (std::size_t i = 1; i < members.size() && i <= infos.size(); ++i) {
        OffstInfo& info = infos[i - 1];
        if (!std::isfinite(info.spec.distance))
            continue;
        TGObject copy = members[i];
        // Has to come before the new shape is set, because a member that has a shape is no longer
        // taken for a bare one.
        TakeLookIfBare(info.look, copy);
        info.spec.SetParOffObj(members[0], false, true, copy);
        // Read after the shape is set, so that the record describes the finished copy.
        info.look.Set(copy.Attributes());
        copy.Select();
        members[i] = copy;
    }
    StoreOffstInfos(infos, object);
    object.SetChanged();
}
