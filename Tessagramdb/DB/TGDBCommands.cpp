/*
 * Carries out the menu commands that change, reorder, group, hide, copy or align the selected
 * objects. Most of them check that the drawing can be edited, then open an undo step, change the
 * selected objects list by list, and finally refresh the selection. Duplicating, reordering and
 * moving to a layer insert copies first; the latter two then virtually delete the originals, which
 * stay in the list as deleted entries. Loops over whole lists therefore have to skip deleted
 * objects.
 */
#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Align.h"
#include "Tessagramdb/Operations/AlignToGrid.h"
#include "Tessagramdb/Operations/ChangeSelected.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Operations/RotateSelection.h"

#include <QGuiApplication>

#include <algorithm>
#include <utility>

// Menu commands for the selection: the selected objects on the layers that commands work on.

namespace {

/// Also selects the other half of dual dimensions, since commands change both halves together.
bool AnySelected(TGDB& db)
{
    SelectOtherHalves(&db);
    TGObjectSpec first;
    return db.FirstSelectedObj(first);
}

/// Beeps if nothing is selected.
bool HasSelection(TGDB& db)
{
    if (AnySelected(db))
        return true;
    BMU::TGSysBeep();
    return false;
}

/// Whether a command may start: something is selected, and the user allows unlocking what is locked.
bool MayChangeSelection(TGDB& db)
{
    // The order matters: with nothing selected the user hears a beep and is not asked about
    // unlocking.
    return HasSelection(db) && db.UnlockedOrModifyPermissionGranted();
}

// Takes the pointers before the list is changed, so that inserting copies cannot disturb the
// iteration. Callers still use them after InsertCopies(), and so rely on objects keeping their
// addresses.
std::vector<TGObject*> SelectedOf(const TGObjectList& list)
{
    std::vector<TGObject*> objects;
    for (TGListIterator selected(list, false, &TGObject::SelectedObjectTest); selected.Next();)
        objects.push_back(selected.Object());
    return objects;
}

// Finishes the walk over the layers before a command starts to insert or delete objects in them.
std::vector<TGObjectList> RequestedLists(TGDB& db)
{
    std::vector<TGObjectList> lists;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(&db, false, RequestedLayers); layers.Next(list);)
        lists.push_back(list);
    return lists;
}

} // namespace

// Moving and scaling. Unless a function opens an undo step itself, the caller must have opened it.

void TGDB::OffsetSelection(const TGPoint& offset)
{
    if (ValidScribble())
        ChangeSelectedInStep(this, [&](TGObject& object) { object.Offset(this, offset); });
}

void TGDB::MapSelection(const TGRect& from, const TGRect& to)
{
    if (!ValidScribble())
        return;
    InvalSelection();
    ChangeSelectedInStep(this, [&](TGObject& object) {
        if (object.ObjectType() == TGObjectType::grp)
            FlipContentBeforeMap(this, object, from, to);
        object.Map(this, from, to);
    });
    InvalSelection();
}

void TGDB::ScaleSelection(bool aboutCenter, double horizontal, double vertical, TGPoint center)
{
    if (!ValidScribble())
        return;
    TGRect bounds = SelectedBounds();
    if (bounds.Null())
        return;
    // The center is taken before the bounds are widened below, so the extra unit does not shift
    // it.
    if (aboutCenter)
        center = bounds.MidPt();
    // Adds 1 only where the extent is 0, so that the mapping has a source range to work with. A
    // vertical line at 50, scaled by 2 about 0, maps 50..51 to 100..102 and so arrives at 100.
    bounds.right += bounds.Width() == 0; // a selection without width or height must move as well
    bounds.bottom += bounds.Height() == 0;
    const auto scaled = [&](const TGPoint& point) {
        // With center 20 and factor 2, the edges 10 and 30 become 0 and 40. A factor of -1
        // exchanges them: 10 becomes 30, and 30 becomes 10.
        return TGPoint(center.h + (point.h - center.h) * horizontal,
                       center.v + (point.v - center.v) * vertical);
    };
    const TGPoint topLeft = scaled(bounds.TopLeft()), bottomRight = scaled(bounds.BottomRight());
    const TGRect target(topLeft.h, topLeft.v, bottomRight.h, bottomRight.v);
    ChangeSelected(this, [&](TGObject& object) {
        FlipContentBeforeMap(this, object, bounds, target);
        object.Map(this, bounds, target);
    });
}

void TGDB::DuplicateSelection()
{
    // Asks for no permission to unlock, because locked sources stay locked and only their copies
    // are unlocked. An empty selection ends the command without a beep.
    if (!ValidScribble() || !AnySelected(*this))
        return;
    SetUndo();
    InvalSelection();
    for (TGObjectList list : RequestedLists(*this)) {
        const StLayerOfList layer(this, list);
        const std::vector<TGObject*> sources = SelectedOf(list);
        // Must be read before the insertion: it is both the place for the copies, at the end of
        // the list, and the index of the first copy in the loop below.
        const unsigned long first = list.size();
        list.InsertCopies(this, std::vector<unsigned long>(sources.size(), first), sources);
        // Deselecting waits until the copies exist, since they are made from objects that are
        // still selected.
        for (TGObject* source : sources)
            source->Deselect();
        for (unsigned long index = first; index < list.size(); ++index) {
            list[index].SetLocked(false);
            list[index].Offset(this, autoOffset);
        }
    }
    ShowNewSelection(this);
}

// Order

namespace {

/// Returns where the copies of the selected objects are inserted: for each, the index of the entry after it.
using Order = std::vector<unsigned long> (*)(const TGObjectList& list, std::vector<TGObject*>& selected);

// The order function returns one place for each entry of the selected objects, counted in the list
// before the insertion. It may also shorten that vector: an object it leaves out is neither copied
// nor deleted, and so keeps its position.
void Reorder(TGDB& db, Order order)
{
    if (!MayChangeSelection(db))
        return;
    db.SetUndo();
    for (TGObjectList list : RequestedLists(db)) {
        std::vector<TGObject*> selected = SelectedOf(list);
        const std::vector<unsigned long> places = order(list, selected);
        list.InsertCopies(&db, places, selected);
        for (TGObject* object : selected)
            object->VirtualDelete(&db);
    }
    ShowNewSelection(&db);
}

/// Moves the objects past the next one that is not selected. If there is none, they keep their position.
std::vector<unsigned long> OneStep(const TGObjectList& list, std::vector<TGObject*>& selected, bool forward)
{
    std::vector<unsigned long> places;
    std::vector<TGObject*> waiting;
    // Rebuilt from the objects that can move. Those still waiting when the loop ends have no
    // unselected neighbor to pass, and are left out.
    selected.clear();
    TGListIterator objects(list, false);
    while (forward ? objects.Next() : objects.Prev()) {
        TGObject* object = objects.Object();
        // Passing a deleted or empty entry would use up the step without a visible change.
        if (object->Deleted() || object->EmptyObject())
            continue;
        if (object->Selected()) {
            waiting.push_back(object);
            continue;
        }
        // Forward, the place is behind the passed object; backward, it is the index of that object
        // itself.
        const auto place = (unsigned long)objects.Spec().Index() + (forward ? 1 : 0);
        selected.insert(selected.end(), waiting.begin(), waiting.end());
        // Fills only the entries added just now; places found earlier keep their values.
        places.resize(selected.size(), place);
        waiting.clear();
    }
    // A backward walk collects the objects from last to first. Reversing both vectors together
    // restores the list order and keeps each object paired with its place.
    if (!forward) {
        std::reverse(places.begin(), places.end());
        std::reverse(selected.begin(), selected.end());
    }
    return places;
}

} // namespace

void TGDB::BringToFront()
{
    if (ValidScribble())
        Reorder(*this, [](const TGObjectList& list, std::vector<TGObject*>& selected) {
            // The end of the list is the front of the drawing. All copies share one place and keep
            // their order among themselves.
            return std::vector<unsigned long>(selected.size(), list.size());
        });
}

void TGDB::SendToBack()
{
    if (ValidScribble())
        Reorder(*this, [](const TGObjectList&, std::vector<TGObject*>& selected) {
            return std::vector<unsigned long>(selected.size(), 0);
        });
}

void TGDB::BringForward()
{
    if (ValidScribble())
        Reorder(*this, [](const TGObjectList& list, std::vector<TGObject*>& selected) {
            return OneStep(list, selected, true);
        });
}

void TGDB::SendBackward()
{
    if (ValidScribble())
        Reorder(*this, [](const TGObjectList& list, std::vector<TGObject*>& selected) {
            return OneStep(list, selected, false);
        });
}

void TGDB::MoveSelectionToLayer(unsigned long index)
{
    const TGGesture step(this); // also includes unlocking
    const std::shared_ptr<TGLayer> target = GetLayer(index);
    if (!target || !MayChangeSelection(*this) || !UnlockLayerOrModifyPermissionGranted(target))
        return;
    SetUndo();
    InvalSelection();
    bool lengthsChange = false;
    TGObjectList destination = target->LayerList();
    for (const TGObjectList& list : RequestedLists(*this)) {
        // Objects already on the target layer stay as they are; otherwise they would be copied to
        // the end of their own list.
        if (list == destination)
            continue;
        std::vector<TGObject*> selected = SelectedOf(list);
        // References dropped here are neither copied nor deleted, so they remain on their old
        // layer.
        std::erase_if(selected, [](const TGObject* object) { // references are not visible on another layer
            return object->ObjectType() == TGObjectType::kRef;
        });
        // Read again for each source list, because the destination grows. The loop below then
        // remeasures only the copies from this list, against the measuring base of the layer they
        // came from.
        const unsigned long first = destination.size();
        destination.InsertCopies(this, std::vector<unsigned long>(selected.size(), first), selected);
        const MeasuringBase before = MeasuringBaseOf(list), now = MeasuringBaseOf(destination);
        for (unsigned long index = first; index < destination.size(); ++index) {
            RemeasureDimensions(this, destination[index], before, now);
            // Collected over all layers, so that the message is given once, after the last layer.
            lengthsChange |= LengthsChange(destination[index], before.scale, now.scale);
        }
        for (TGObject* object : selected)
            object->VirtualDelete(this);
    }
    ShowNewSelection(this);
    SayUntilNextPress(kLengthsHaveChanged, lengthsChange);
}

// Groups

namespace {

/// Returns the depth of nested groups, including the list itself.
int LevelsOf(const TGObjectList& list, TGObjectTest test = nullptr)
{
    int deepest = 0;
    for (TGListIterator objects(list, false, test); objects.Next();) {
        const TGObject& object = *objects.Object();
        if (!object.Deleted() && object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
            deepest = std::max(deepest, LevelsOf(object.GroupList()));
    }
    return 1 + deepest;
}

} // namespace

void TGDB::GroupSelected()
{
    if (!ValidScribble())
        return;
    const auto isFull = [](const TGObjectList& list) {
        // Grouping adds one level, so a selection that is already at the limit is refused.
        return LevelsOf(list, &TGObject::SelectedObjectTest) == kDeepestNesting;
    };
    // Checks all the layers before the undo step opens, so a refusal on one layer leaves none of
    // them half grouped.
    if (std::ranges::any_of(RequestedLists(*this), isFull)) {
        Error(LocalizedText(
            u"Groups cannot be nested deeper than this, or the drawing could not be saved."_qs));
        return;
    }
    int groups = 0;
    if (AnySelected(*this)) {
        SetUndo();
        SetUndoActionName(LocalizedText(QStringLiteral("Group"), QStringLiteral("UndoStrings")));
        for (const TGObjectList& list : RequestedLists(*this)) {
            bool isGrouped = false;
            GroupSelectedList(list, isGrouped);
            // Counts the layers on which a group was made: above 1 the hint is shown, at 0 the
            // command beeps.
            groups += isGrouped;
        }
    }
    SayUntilNextPress(u"Each layer has its own group. For a single group, undo, and choose Object ▸ Move to "
                      "Current Layer first"_qs,
                      groups > 1);
    if (groups > 0)
        ShowNewSelection(this);
    else
        BMU::TGSysBeep();
}

void TGDB::UngroupSelected()
{
    if (!ValidScribble() || !MayChangeSelection(*this))
        return;
    SetUndo();
    for (const TGObjectList& list : RequestedLists(*this)) {
        TGListIterator selected(list, false, &TGObject::SelectedObjectTest);
        // Runs backward because ungrouping changes the list. With groups at 2 and 5, the one at 5
        // goes first, and index 2 still names the other.
        while (selected.Prev())
            if (selected.Object()->WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
                UngroupGroup((unsigned long)selected.Spec().Index(), list);
    }
    ShowNewSelection(this);
}

// Locking and hiding

void TGDB::LockSelected()
{
    // Locking needs only a selection, not the permission to unlock.
    if (!ValidScribble() || !HasSelection(*this))
        return;
    SetUndo();
    ChangeSelectedInStep(this, [](TGObject& object) { object.SetLocked(true); });
    ShowNewSelection(this);
}

void TGDB::UnlockSelected(bool withUndo)
{
    if (!ValidScribble())
        return;
    const StWholeDimensions both(this);
    if (withUndo)
        SetSelectUndo();
    InvalSelection();
    bool unlocked = false;
    // The flag is set after each pass of the loop, so the undo step gets its name only if at least
    // one object was unlocked.
    TGObjectIterator locked(this, false, &TGObject::SelectedLockedObjectTest, RequestedLayers);
    for (; locked.Next(); unlocked = true)
        locked.Object()->SetLocked(false);
    if (withUndo && unlocked)
        SetUndoActionName(LocalizedText(QStringLiteral("Unlock"), QStringLiteral("UndoStrings")));
}

void TGDB::HideSelected()
{
    if (ValidScribble())
        ChangeSelected(this, [](TGObject& object) { object.SetHidden(true); });
}

namespace {

// Works down through nested groups, because a visible group can hold hidden objects. Every object
// is marked as changed, including those that were visible before.
void ShowWhole(TGObject& object)
{
    if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
        std::ranges::for_each(object.GroupList(), ShowWhole);
    object.SetHidden(false);
    object.SetChanged();
}

} // namespace

void TGDB::ShowAllObjects()
{
    if (!ValidScribble())
        return;
    UnselectAll(false);
    // Uses the same test as the loop below, and must come first: objects that have been shown no
    // longer pass it.
    SetFilteredUndo(&TGObject::HoldsHidden, RequestedLayers);
    TGObjectIterator hidden(this, false, &TGObject::HoldsHidden, RequestedLayers);
    while (hidden.Next()) {
        if (hidden.Object()->Deleted())
            continue;
        ShowWhole(*hidden.Object());
        hidden.Object()->Select();
    }
    ShowNewSelection(this);
}

void TGDB::InvertHidden()
{
    if (!ValidScribble())
        return;
    UnselectAll(false);
    SetFilteredUndo(&TGObject::AllObjectTest, RequestedLayers);
    TGObjectIterator objects(this, false, &TGObject::AllObjectTest, RequestedLayers);
    while (objects.Next()) {
        TGObject& object = *objects.Object();
        if (object.Deleted())
            continue;
        // Toggles the objects the iterator delivers and, unlike ShowWhole(), does not walk into
        // groups itself.
        object.SetHidden(!object.Hidden());
        object.Deselect();
    }
    InvalWindow();
    ShowNewSelection(this);
}

void TGDB::RemoveGuides(bool lines, bool grids)
{
    if (!ValidScribble())
        return;
    SetUndo();
    for (TGObject& guide : mImpl->guideLines) {
        // In the list of guides, a group is a grid. Each kind is removed only if the caller asked
        // for it.
        const bool wanted = (lines && guide.GuidelineObjectTest()) || (grids && guide.GroupObjectTest());
        if (wanted && !guide.Deleted())
            guide.VirtualDelete(this);
    }
    InvalWindow();
    InvalSelectionInfo();
}

// Clipboard

void TGDB::CopyCommand(TGPtr<TGDB> clipboard)
{
    if (!ValidScribble())
        return;
    SelectOtherHalves(this);
    Copy(QGuiApplication::clipboard(), this, clipboard); // opens no undo step, so that redo remains available
}

void TGDB::CutCommand(TGPtr<TGDB> clipboard)
{
    if (!ValidScribble())
        return;
    SelectOtherHalves(this);
    // Copying comes before the undo step and the deletion, so if it fails the selection stays in
    // the drawing.
    if (!Copy(QGuiApplication::clipboard(), this, clipboard))
        return;
    SetUndo();
    InvalSelection();
    DeleteUndoSelected();
    ShowNewSelection(this);
}

void TGDB::PasteCommand(TGPtr<TGDB> clipboard)
{
    if (!ValidScribble())
        return;
    ClearUndo();
    // The source drawing comes before the destination, so the two stand in the opposite order to
    // the call of Copy().
    Paste(QGuiApplication::clipboard(), clipboard, this);
    FindAndSetEditObj(this);
    InvalSelection();
}

// Aligning and flipping

void TGDB::AlignObjectSidesCommand(long side)
{
    if (!ValidScribble() || !HasSelection(*this))
        return;
    SetSelectUndo();
    DoAlignObjSides(this, side);
    FindAndSetEditObj(this);
}

void TGDB::AlignToGridCommand()
{
    if (!ValidScribble())
        return;
    bool dimensionsStay = false;
    ChangeSelected(this, [&](TGObject& object) {
        AlignObj(&object, EffectiveUnits());
        // Set only if a dimension was among the objects while grid snap was on; otherwise the
        // message is not shown.
        dimensionsStay |= DimensionGrp(object) && EffectiveUnits().GridSnap();
    });
    SayUntilNextPress(u"Dimensions were not moved: check them"_qs, dimensionsStay);
}

namespace {

/// Flips the selection at the line through its center that has this direction.
void Flip(TGDB& db, const TGPoint& direction)
{
    if (!MayChangeSelection(db))
        return;
    const TGPoint middle = MiddleOfSelection(&db);
    // The second point only fixes the direction. With the middle at (40, 30) and the direction (0,
    // 100), the line runs through (40, 30) and (40, 130), so a point at 10 horizontally lands at
    // 70.
    MirrorSelection(&db, middle, middle + direction, false);
    FindAndSetEditObj(&db);
}

} // namespace

void TGDB::FlipHorizontalCommand()
{
    // A vertical mirror line exchanges left and right; the horizontal one below exchanges top and
    // bottom.
    if (ValidScribble())
        Flip(*this, {0, 100});
}

void TGDB::FlipVerticalCommand()
{
    if (ValidScribble())
        Flip(*this, {100, 0});
}
