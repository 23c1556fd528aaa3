/*
 * Finds and paints the handles of dimensions, both the single objects and the groups. For a group,
 * HandlesOfDimension lists the points with their handle numbers and members; FindGroupHandle
 * searches this list and PntGrpHndls paints it, so the two agree. A hit on such a point also
 * leaves the member's index in gDimensionGroupIndex and the member in gCurrentPickedObject. Groups
 * that are not valid dimensions get the plain handles of their bounds.
 */
#include "QuorCommon/TGAngles.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/HitTests.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <numbers>
#include <vector>

using T = TGObjectType;

// Dimensions have handles at the points that define them. Most dimensions are groups; dragging a handle
// changes the member that it belongs to.

long long gDimensionGroupIndex = 0;

namespace {

// The number alone does not identify a handle: in a linear dimension, the dimension line and both
// extension lines can each supply a kFirstEndHandle. The member, an index into the group's list,
// tells them apart.
struct DimensionHandle
{
    TGPoint point;
    long number;
    long member;
};

// The angle is measured from the start of the arc: 0 gives the start and the full ArcAngle gives
// the end.
TGPoint ArcEnd(const TGObject& arc, double angle)
{
    return GetArcPt(arc.UnRtRect(), arc.StartAngle() + angle - std::numbers::pi / 2, 0);
}

/// In the order of the search.
std::vector<DimensionHandle> HandlesOfDimension(const TGObject& group)
{
    // Members are indexed and their shapes assumed without a test, so callers must check
    // IsDimension first.
    const TGObjectList members = group.GroupList();
    const TGObject &first = members[0], &second = members[1];
    const auto bend = [](const TGObject& leader, int index) { return leader.PolygonRef().GetPoint(index); };
    // An extension line may be empty and then has no handle, so a linear dimension has two to four
    // handles.
    const auto withExtensionLines = [&members](std::vector<DimensionHandle> handles) {
        for (const long line : {1, 2})
            if (const TGObject& member = members[(unsigned long)line]; !member.EmptyObject())
                handles.push_back({member.Line().p1, kFirstEndHandle, line});
        return handles;
    };
    switch (group.SpecialGroupKind()) {
    case TGGroupType::linearDim:
        return withExtensionLines(
            {{first.Line().p1, kFirstEndHandle, 0}, {first.Line().p2, kSecondEndHandle, 0}});
    case TGGroupType::angDim:
        return withExtensionLines(
            {{ArcEnd(first, 0), kFirstEndHandle, 0}, {ArcEnd(first, first.ArcAngle()), kFirstEndHandle, 0}});
    case TGGroupType::radDim:
    case TGGroupType::diamDim:
        if (second.EmptyObject())
            return {{first.Line().p2, kFirstEndHandle, 0}};
        // If both are at the same point, the end at the text is dragged.
        return {{bend(second, 2), kSecondEndHandle, 0}, {bend(second, 1), kFirstEndHandle, 0}};
    default: // a leader
        if (first.ObjectType() == T::line)
            return {{first.Line().p1, kFirstEndHandle, 0}, {first.Line().p2, kSecondEndHandle, 0}};
        return {{bend(first, 1), kFirstEndHandle, 0}, {bend(first, 2), kSecondEndHandle, 0}};
    }
}

// A group of a dimension kind that fails the structure test is handled as a plain group. This
// protects the code that reads members 0 and 1 directly.
bool IsDimension(const TGObject& group)
{
    return DimensionOrLeaderGrp(group) && GroupStructureValid(group);
}

/// For a leader if its own handles were not hit.
long FindLeaderTextHandle(const TGPtr<TGDB>& db, const TGPoint& point, const TGObject& text)
{
    const TGRect rect = text.TextRect();
    const double angle = text.RotationAngle();
    const long handle = FindRotRectHndl(db, point, rect, angle, rect.MidPt());
    // The text is member 1, so the bool serves as the index: 1 for the text, 0 for the leader. A
    // point inside the text but on no handle gives kNoHandle together with index 1, so callers
    // must look at both.
    gDimensionGroupIndex = handle != kNoHandle || PtInRtRect(point, rect, angle);
    return handle;
}

/// Paints handles that only mark the text and cannot be dragged. Omits them on a text that they would hide.
void DrawTextHandles(TGStrokeworks* env, const TGObject& dimension, double angle, bool locked)
{
    const TGRect rect = dimension.TextRect();
    if (HasRoomForHandles(rect, env->Zoom()))
        DrawRectHandles(env, rect, angle, rect.MidPt(), locked, false);
}

void PntDimTextHndls(TGStrokeworks* env, const TGObject& line)
{
    DrawTextHandles(env, line, GetDimTextAngle(line.DimFlags(), line.Line()), false);
}

void PntAngDimTextHndls(TGStrokeworks* env, const TGObject& arc)
{
    // Text without this flag stays level, whatever the direction of the arc.
    const bool turned = arc.DimFlag(TGDimensionDataRef::rotatedText);
    DrawTextHandles(env, arc, turned ? FindDATextAngle(arc) : 0, arc.Locked());
}

// Single dimensions

void PntDimLineHndls(TGStrokeworks* env, const TGObject* line)
{
    PntLineHndls(env, line);
    PntDimTextHndls(env, *line);
}

// Finding and painting both take the box from here, which keeps the painted handles where presses
// are tested.
TGRect BoxWithCentre(const TGObject& arc)
{
    return CalcArcBBox(arc.UnRtRect(), arc.StartAngle(), arc.ArcAngle(), true);
}

long FindDimArcHndl(TGPtr<TGDB> db, const TGPoint& point, const TGObject* arc)
{
    return FindRotRectHndl(db, point, BoxWithCentre(*arc), 0, {});
}

void PntDimArcHndls(TGStrokeworks* env, const TGObject* arc)
{
    DrawRectHandles(env, BoxWithCentre(*arc), 0, {}, arc->Locked(), false);
    PntAngDimTextHndls(env, *arc);
}

// Only the ends of the line are searched. The handles that PntDimLineHndls adds around the text
// are not found by a press.
const TGMethods dimLines({T::dimLine}, [](TGMethodTable& table) {
    table.FindHndl = FndLineHandle;
    table.PaintHndls = PntDimLineHndls;
});
const TGMethods dimArcs({T::dimArc}, [](TGMethodTable& table) {
    table.FindHndl = FindDimArcHndl;
    table.PaintHndls = PntDimArcHndls;
});

} // namespace

long FindGroupHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* group)
{
    // This path leaves gDimensionGroupIndex as it was, so the index means nothing after a search
    // in a plain group.
    if (!IsDimension(*group))
        return FindRotRectHndl(db, point, group->Bounds(db), 0, {});

    const TGObjectList members = group->GroupList();
    const double radius = HandleRadius(db);
    for (const DimensionHandle& handle : HandlesOfDimension(*group))
        if (FindHandleAt(handle.point, TGRect(handle.point, radius, radius), point)) {
            // For the second extension line of a linear dimension, the index is 2, the picked
            // object is members[2] and the result is kFirstEndHandle.
            gDimensionGroupIndex = handle.member;
            gCurrentPickedObject = members[(unsigned long)handle.member];
            return handle.number;
        }
    return group->SpecialGroupKind() == TGGroupType::leaderDim ? FindLeaderTextHandle(db, point, members[1])
                                                               : kNoHandle;
}

void PntGrpHndls(TGStrokeworks* env, const TGObject* group)
{
    if (!IsDimension(*group))
        return DrawRectHandles(env, group->Bounds(), 0, {}, group->Locked(), false);

    const TGObjectList members = group->GroupList();
    // The text handles of a leader can be dragged, so they are painted even on a small text,
    // without the room test of DrawTextHandles.
    if (group->SpecialGroupKind() == TGGroupType::leaderDim)
        DrawRectHandles(env, members[1].TextRect(), members[1].RotationAngle(), members[1].TextRect().MidPt(),
                        members[1].Locked(), false);
    else if (members[0].ObjectType() == T::dimArc)
        PntAngDimTextHndls(env, members[0]);
    else
        PntDimTextHndls(env, members[0]);
    for (const DimensionHandle& handle : HandlesOfDimension(*group))
        env->DrawHandle(handle.point);
}
