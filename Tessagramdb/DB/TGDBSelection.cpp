/*
 * Changes and summarizes which objects of a drawing are selected. The selecting methods set flags
 * on the objects while gathering the area of their handles, then repaint that area and have the
 * cached summary and the palettes brought up to date. The summary is rebuilt on demand and shared
 * by all callers. Counts and areas come from walks over the objects with a test and a layer
 * filter. The last part asks before locked layers or objects are changed.
 */
#include "BMUtilities/Alerts.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/ChangedArea.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/SelectAdjoining.h"
#include "Tessagramdb/Selection/TouchTests.h"
#include "Tessagramdb/StringTable.h"

// Selecting. Only handles need to be repainted.

void TGDB::UnselectAll(bool updateEditBar)
{
    if (!ValidScribble())
        return;
    ChangedArea changed(Zoom());
    // Walks the lists that take part in undo, not just the requested layers that SelectAll() uses.
    for (const TGObjectList& list : ListsWithUndo(*this)) {
        TGListIterator selected(list, false, &TGObject::SelectedObjectTest);
        while (selected.Next()) {
            changed.Add(*list.Sequence(), (unsigned long)selected.Spec().Index());
            selected.Object()->Deselect();
        }
    }
    InvalSelectionBuffer(changed.Rect());
    InvalSelectionInfo();
    // Callers that select something else right away pass false, which spares the edit bar an
    // update for the empty selection in between.
    if (updateEditBar)
        FindAndSetEditObj(this);
}

void TGDB::SelectAll()
{
    if (!ValidScribble())
        return;
    TGRect changed;
    TGObjectIterator objects(this, false, &TGObject::VisibleObjectTest, RequestedLayers);
    while (objects.Next()) {
        TGObject& object = *objects.Object();
        // Objects that are already selected add nothing to the area, so only new handles are
        // repainted.
        if (object.Selected() || !object.CanSelect())
            continue;
        object.Select();
        changed |= object.PixelBounds(Zoom());
    }
    // Nothing was added, so the summary remains valid and observers need not be told.
    if (changed.Null())
        return;
    InvalSelectionBuffer(changed);
    InvalSelectionInfo();
    UpdateSelectionPresentation();
}

void TGDB::SelectInverse()
{
    if (!ValidScribble())
        return;
    SelectOtherHalves(this); // a click only selects one value of a dual dimension
    TGRect changed;
    TGObjectIterator objects(this, false, &TGObject::VisibleObjectTest, RequestedLayers);
    while (objects.Next()) {
        TGObject& object = *objects.Object();
        // A selected object is let through even if it can't be selected now, so that it can still
        // be deselected.
        if (!object.Selected() && !object.CanSelect())
            continue;
        object.SetSelected(!object.Selected());
        changed |= object.PixelBounds(Zoom());
    }
    InvalSelectionBuffer(changed);
    ShowNewSelection(this);
}

void TGDB::SelectNext(bool forward)
{
    if (!ValidScribble())
        return;
    // One walk finds both candidates: the first selectable object of all, and the first one after
    // the last selected object. With A, B, C, D and only B selected, they are A and C, so C is
    // next. With D selected nothing follows, and the choice wraps around to A. Walking backward
    // applies the same rule in the opposite order.
    TGObjectSpec first;
    TGObjectSpec afterSelection;
    bool passedSelection = false;
    TGObjectIterator objects(this, false, &TGObject::VisibleObjectTest, RequestedLayers);
    while (forward ? objects.Next() : objects.Prev()) {
        const TGObject& object = *objects.Object();
        if (object.Selected()) {
            passedSelection = true;
            // Another selected object follows, so a candidate found between the two is discarded.
            // With A and C selected, B is given up in favor of D.
            afterSelection.Reset();
        } else if (object.CanSelect()) {
            if (!first)
                first = objects.Spec();
            if (passedSelection && !afterSelection)
                afterSelection = objects.Spec();
        }
    }
    const TGObjectSpec next = afterSelection ? afterSelection : first;
    // Without any unselected object that can be selected, the current selection is kept.
    if (!next)
        return;
    // Must come before Select(), or it would deselect the new object as well.
    UnselectAll(false);
    next->Select();
    ShowNewSelection(this);
}

void TGDB::SelectAdjoining()
{
    if (ValidScribble())
        ::SelectAdjoining(this);
}

bool TGDB::FirstSelectedObj(TGObjectSpec& object) const
{
    // The iterator takes a non-const drawing, hence the cast. On success the object that was found
    // is stored in the argument.
    return ValidScribble() &&
           TGObjectIterator(const_cast<TGDB*>(this), false, &TGObject::SelectedObjectTest, RequestedLayers)
               .Next(object);
}

// Counts and areas

unsigned long TGDB::CountObjectsSatisfyingFilter(TGObjectTest objects, TGLayerFilter layers) const
{
    unsigned long count = 0;
    if (ValidScribble())
        for (TGObjectIterator walk(const_cast<TGDB*>(this), false, objects, layers); walk.Next();)
            ++count;
    return count;
}

unsigned long TGDB::NumberOfObjects(TGObjectTest objects, TGLayerFilter layers) const
{
    return CountObjectsSatisfyingFilter(objects, layers);
}

unsigned long TGDB::CountSelected() const
{
    return CountObjectsSatisfyingFilter(&TGObject::SelectedObjectTest, RequestedLayers);
}

void TGDB::GetObjBounds(TGRect& bounds, unsigned long& count, TGObjectTest objects,
                        TGLayerFilter layers) const
{
    // The bounds and the count come from two separate walks with the same test and filter, so they
    // describe the same objects.
    bounds = ObjectBounds(layers, objects);
    count = CountObjectsSatisfyingFilter(objects, layers);
}

TGRect TGDB::ObjectExtents(TGLayerFilter layers, TGObjectTest objects) const
{
    // Stays empty if no object passes the test or the drawing is invalid. This unites Extents(),
    // whereas ObjectBounds() unites Bounds().
    TGRect extents;
    if (ValidScribble())
        for (TGObjectIterator walk(const_cast<TGDB*>(this), false, objects, layers); walk.Next();)
            extents |= walk.Object()->Extents();
    return extents;
}

TGRect TGDB::ObjectExtents() const
{
    return ObjectExtents(AllLayers, &TGObject::VisibleObjectTest);
}

TGRect TGDB::ObjectBounds(TGLayerFilter layers, TGObjectTest objects) const
{
    TGRect bounds;
    if (ValidScribble())
        for (TGObjectIterator walk(const_cast<TGDB*>(this), false, objects, layers); walk.Next();)
            bounds |= walk.Object()->Bounds();
    return bounds;
}

TGRect TGDB::SelectedBounds() const
{
    return ObjectBounds(RequestedLayers, &TGObject::SelectedObjectTest);
}

// The cached summary of the selection

TGSelectionInfo* TGDB::GetSelectionInfo()
{
    if (!ValidScribble()) {
        // Shared by all invalid drawings, so that callers get a summary object in this case too.
        static TGSelectionInfo none(nullptr);
        return &none;
    }
    if (!mImpl->selectionInfoValid)
        TGSelectionInfo{this}; // stores itself
    return mImpl->selectionInfo.get();
}

void TGDB::SetSelectionInfo(TGSelectionInfo* info)
{
    if (!ValidScribble())
        return;
    // Copies into the object that the drawing already owns. Pointers from GetSelectionInfo() keep
    // pointing to it, but see the new contents. With null, the stored summary is only marked as
    // valid.
    if (info)
        *mImpl->selectionInfo = *info;
    mImpl->selectionInfoValid = true;
}

void TGDB::UpdateSelectionPresentation()
{
    if (!ValidScribble())
        return;
    // The palettes show the attributes of the first selected object, or those of the current tool
    // if nothing is selected.
    if (const TGSelectionInfo* selection = GetSelectionInfo(); selection->Count() > 0)
        SetCurrentAttributesForObject(this, selection->FirstObject());
    else
        SetCurrentAttributesForTool(this, CurrentTool());
    PostStateChangeNotification(QStringLiteral("TGDBSelectionInfoChangedNotification"));
}

// Locks

namespace {

bool MayUnlock(const QString& message)
{
    constexpr short kWarning = 0;
    return TGStandardAlert2(kWarning, LayerText(message), {}, LayerText(u"Unlock and Proceed"_qs),
                            LayerText(u"Cancel"_qs));
}

bool SelectionIsOutOfView(TGDB& db)
{
    const TGRect view = db.ViewRect();
    // The second iterator is a copy made before any step, so that limiting and advancing it leaves
    // the first one at its start.
    TGObjectIterator selected(&db, false, &TGObject::SelectedObjectTest, RequestedLayers), near = selected;
    const auto isSeen = [&](TGObject& object) {
        const TGRect extents = object.Extents();
        // A shape without a fill can't be seen if all its sides are around the view.
        return NaiveSectTRect(extents, view) && (!extents.Contains(view) || object.Filled() ||
                                                 object.Gradient() || ObjTouchesRect(&object, view, false));
    };
    near.Within(view);
    while (near.Next())
        if (isSeen(*near.Object()))
            return false;
    // No selected object can be seen. This is true only if there is one at all, so an empty
    // selection is not reported as out of view.
    return selected.Next();
}

} // namespace

bool TGDB::UnlockLayerOrModifyPermissionGranted(std::shared_ptr<TGLayer> layer)
{
    if (!ValidScribble() || !layer)
        return false;
    // The question is only asked for a locked layer. The result is read from the layer afterwards,
    // so a refusal gives false and an unlocked layer passes without a question.
    if (layer->Locked() &&
        MayUnlock(QStringLiteral("This layer is locked.  Would you like to unlock it and proceed?"))) {
        layer->SetLocked(false);
        PostStateChangeNotification(QStringLiteral("TGDBLayerStateChangedNotification"));
    }
    return !layer->Locked();
}

bool TGDB::UnlockedOrModifyPermissionGranted()
{
    if (!ValidScribble())
        return false;
    if (SelectedObjLocked(this)) {
        // A refusal leaves all locks as they are, and the caller must not go on with the change.
        if (!MayUnlock(QStringLiteral(
                "The selection contains locked objects.  Would you like to unlock them and proceed?")))
            return false;
        UnlockSelected(true);
    }
    // While a tool is used, it shows what it changes: a drag may end far from where the selection was.
    if (!AppInTool() && SelectionIsOutOfView(*this))
        SayUntilNextPress(kChangedOutOfView);
    // The remark about a selection out of view only informs the user and does not affect the
    // permission.
    return true;
}
