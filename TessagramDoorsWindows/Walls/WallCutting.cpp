/*
 * Cuts the lines of a wall where an opening goes, and stores the opening's objects. CutTheWall
 * takes the two cut lines from the end of the object list, collects for each face the picked line
 * and those that continue it, and shortens, splits or removes the ones that the opening meets.
 * PlaceOurDoorObjs stores the opening itself on a layer chosen for it and the end lines in the
 * list of the wall.
 */
#include "TessagramDoorsWindows/Walls/WallCutting.h"

#include "TessagramDoorsWindows/Walls/WallFace.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/SmartLayer.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

/// Lengths below this are rounding errors.
constexpr double kNoLength = 1e-6;

// Looks through nested groups, because the picked line can lie several groups deep in a layer of
// the reference.
bool Holds(const TGObjectList& list, const TGObjectList& sought)
{
    return list == sought || std::ranges::any_of(list, [&](const TGObject& member) {
               return HasMembers(member) && Holds(member.GroupList(), sought);
           });
}

/// An opening that covers the wall must not be on a layer behind it. The content of a reference is in front
/// of the layer with which it is shown.
TGObjectList ListForOpening(TGPtr<TGDB> db, const PickInfoRec& pick, bool trimmed)
{
    const TGObjectSpec wall = pick.Outermost();
    const TGObjectList list = ListForResult(db, db->CurrentList(), wall);
    unsigned long layer = 0, backmost = 0;
    db->FindMatchingLayer(wall.List(), backmost);
    const TGReferenceDataRef plan = wall->ReferenceData();
    // A higher index is further in front. If the reference shows the wall with layer 2, the
    // opening needs at least layer 3, because on layer 2 it would lie behind the reference's
    // content.
    for (unsigned long part = 0; part < plan.ObjList().size(); ++part)
        if (Holds(plan.ObjList()[part].GroupList(), pick.TheObjS().List()))
            backmost = db->FindLayerIndex(plan.LayerNames()[part]) + 1;
    if (trimmed || !db->FindMatchingLayer(list, layer) || layer >= backmost)
        return list;
    if (const std::shared_ptr<TGLayer> locked = LockedLayerOf(wall))
        SayUntilNextPress(
            u"The opening is behind the wall, because the layer “%1” is locked"_qs.arg(locked->Name()));
    return ListBeside(wall);
}

} // namespace

// Cutting

void GetCutPts(const TGObjectList& objects, TGLine& firstCut, TGLine& secondCut)
{
    firstCut = objects[objects.size() - 2].Line();
    secondCut = objects[objects.size() - 1].Line();
}

// Finds the piece from wall.p1 to the nearer cut. With a wall from 0 to 100 and cuts at 40 and 60
// it is 0 to 40, and for the reversed wall 100 to 60. There is none if the nearer cut lies at or
// before p1, or at or beyond p2.
bool HasLineStub(const TGLine& wall, TGPoint firstCut, TGPoint secondCut, TGLine& stub)
{
    const auto along = [&](TGPoint point) { return (point - wall.p1).Dot(wall.Delta().Normalized()); };
    const TGPoint cut = along(firstCut) < along(secondCut) ? firstCut : secondCut;
    if (along(cut) <= kNoLength || along(cut) >= wall.Length() - kNoLength)
        return false;
    stub = {wall.p1, cut};
    return true;
}

void CutOneLine(TGPtr<TGDB> db, const TGObjectSpec& wall, const TGLine& firstCut, const TGLine& secondCut,
                TGPolygonRef ends)
{
    const auto [start, end] = wall->Line();
    TGPoint first, second;
    // A line parallel to the cuts has no intersection and stays whole.
    if (!Intersection(start, end, firstCut.p1, firstCut.p2, first) ||
        !Intersection(start, end, secondCut.p1, secondCut.p2, second))
        return;

    std::vector<TGObject> stubs;
    for (const TGLine& fromOneEnd : {TGLine(start, end), TGLine(end, start)}) {
        if (TGLine stub; HasLineStub(fromOneEnd, first, second, stub)) {
            // Taken before the swap, after which p2 can be the end of the wall instead of the cut.
            ends.Append(stub.p2);
            if (stub.p1 == end) // the direction of the wall decides where doors are hinged
                std::swap(stub.p1, stub.p2);
            stubs.push_back(NewObjectLike(wall, TGObjectType::line));
            stubs.back().SetLine(stub);
            TakeOuterHeads({wall}, stubs.back());
        }
    }
    if (!stubs.empty())
        ReplaceKeepingSelection(db, wall, std::move(stubs));
}

namespace {

/// Appends the lines that continue the wall beyond its second end, one after the other. Lines that lie along
/// the wall, such as the back of a kitchen counter, do not continue it.
void AppendContinuation(const TGLine& wall, const TGObjectList& list, std::vector<TGObjectSpec>& lines)
{
    for (TGListIterator objects(list, false, &TGObject::VisibleObjectTest); objects.Next();) {
        const TGObject& object = *objects.Object();
        if (object.ObjectType() != TGObjectType::line || !ToolMayChange(object))
            continue;
        TGLine next = object.Line();
        if (SamePoint(next.p2, wall.p2))
            std::swap(next.p1, next.p2);
        const bool isSpeck = SamePoint(next.p1, next.p2); // it would continue itself without end
        // The cosine rules out lines that turn off or run back over the wall. The wall itself,
        // swapped to begin at its p2, gives -1.
        if (!isSpeck && SamePoint(next.p1, wall.p2) && wall.CosTheta(next) == 1) {
            lines.push_back(objects.Spec());
            return AppendContinuation(next, list, lines);
        }
    }
}

bool IsBetween(const TGPoint& point, const TGLine& firstCut, const TGLine& secondCut)
{
    // The vectors to the two cuts point in opposite directions only between them: from 50, with
    // cuts at 40 and 60, the product is -10 × 10 = -100, but from 70 it is -30 × -10 = 300.
    return (firstCut.PerpendicularPt(point) - point).Dot(secondCut.PerpendicularPt(point) - point) < 0;
}

} // namespace

TGPolygonRef CutTheWall(TGPtr<TGDB> db, const PickInfoRec& first, const PickInfoRec& second,
                        const TGObjectList& objects)
{
    TGLine firstCut, secondCut;
    GetCutPts(objects, firstCut, secondCut);
    TGPolygonRef ends;
    for (const TGObjectSpec& wall : {first.TheObjS(), second.TheObjS()}) {
        const auto [start, end] = wall->Line();
        std::vector<TGObjectSpec> lines{wall};
        // The lines of a face are collected before the first is cut, because cutting replaces
        // lines in the list being searched.
        AppendContinuation({start, end}, wall.List(), lines);
        AppendContinuation({end, start}, wall.List(), lines);
        for (const TGObjectSpec& line : lines) {
            const int count = ends.size();
            CutOneLine(db, line, firstCut, secondCut, ends);
            // No stub was made. That is also true of lines beside the opening, so only those with
            // their middle between the cuts are removed.
            if (ends.size() == count && IsBetween(line->Line().MidPt(), firstCut, secondCut))
                ReplaceWithPieces(db, line, {});
        }
    }
    if (ends.size() > 0)
        PlaySnipSnd();
    return ends;
}

// Storing

void PlaceEndLines(TGPtr<TGDB> db, const PickInfoRec& wall, const TGObject& group)
{
    for (const TGObject& member : group.GroupList())
        SetObjectInList(member, db, wall.TheObjS().List());
}

void PlaceOurDoorObjs(TGPtr<TGDB> db, const PickInfoRec& wall, bool trimmed, const aSmartLayer& layer,
                      const TGObjectList& objects)
{
    if (objects.empty())
        return;
    // If the first group is empty, the opening has no parts of its own, and only its end lines are
    // stored.
    const bool isPlainOpening = objects[0].GroupList().empty();
    const bool choosesLayer = layer.UseSmartLayer && TGUserDefaults::AllLayers();
    if (choosesLayer && !isPlainOpening)
        SetSmartObj(db, layer, objects[0]);
    else if (!isPlainOpening)
        SetObjectInList(objects[0], db, ListForOpening(db, wall, trimmed));
    // Passes over the cut lines, which are not groups.
    for (unsigned long index = 1; index < objects.size(); ++index)
        if (objects[index].ObjectType() == TGObjectType::grp)
            PlaceEndLines(db, wall, objects[index]);
}
