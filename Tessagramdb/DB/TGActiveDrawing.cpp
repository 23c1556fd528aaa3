/*
 * Keeps the state that all drawing windows share, and answers the questions about locks that must
 * be asked before objects change. Text attributes are read from and written to the active drawing,
 * and a program-wide record takes its place while there is none. The lock functions build on
 * LockedLayerOf(), which finds a layer through the list that holds the object. Code that places
 * new objects uses the same knowledge to avoid a locked source layer. The palette functions end a
 * tool by choosing the Selection Tool, at once or after a delay.
 */
#include "Tessagramdb/DB/TGActiveDrawing.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/StringTable.h"

#include <QCoreApplication>
#include <QLabel>
#include <QPointer>
#include <QTimer>

#include <algorithm>
#include <utility>

namespace {

/// The edit bar that all drawing windows share.
struct SharedEditBar
{
    // A QPointer becomes null when its label is destroyed. The plain pointers in the two vectors
    // do not, so those lists must be replaced before their widgets are deleted.
    QPointer<QLabel> title;
    std::vector<QWidget*> labels;
    std::vector<QWidget*> fields;
};

SharedEditBar& EditBar()
{
    // Constructed on the first call, so it does not depend on the order in which static objects of
    // different files are initialized.
    static SharedEditBar bar;
    return bar;
}

TGTextStyleRecord& ProcessTextAttributes()
{
    static TGTextStyleRecord attributes;
    return attributes;
}

TGPtr<TGDB> gActiveDrawing;
bool gEmbeddedEditView = true;

} // namespace

TGPtr<TGDB> ActiveDrawingWindow()
{
    return gActiveDrawing;
}

TGPtr<TGDB> SetActiveDrawingWindow(TGPtr<TGDB> db)
{
    Platform::NotificationCenter::Default().Post(
        QStringLiteral("TGDBActiveDrawingWindowDidChangeNotification"), nullptr,
        {{QStringLiteral("TGDB"), QVariant::fromValue(db)}});
    // Without a new drawing, gDimSettings keeps the settings of the previous one.
    if (db)
        gDimSettings = db->DimensionSetup();
    return std::exchange(gActiveDrawing, db);
}

TGPtr<TGDBDocument> ActiveDrawingDocument()
{
    return TGDB::FindDrawingDocument(gActiveDrawing);
}

// The reference leads either into the active drawing or to the program-wide record. Copy the
// attributes if they are needed after another drawing has become active.
const TGTextStyleRecord& CurrentTextAttributes()
{
    return gActiveDrawing ? gActiveDrawing->CurrentTextAttributes() : ProcessTextAttributes();
}

void SetCurrentTextAttributes(const TGTextStyleRecord& attributes)
{
    // Only one of the two places is written, and only a change in a drawing is announced.
    if (gActiveDrawing) {
        gActiveDrawing->SetCurrentTextAttributes(attributes);
        gActiveDrawing->PostStateChangeNotification(
            QStringLiteral("TGDBCurrentTextAttributesChangedNotification"));
    } else {
        ProcessTextAttributes() = attributes;
    }
}

// The shared edit bar

bool UseEmbeddedEditView()
{
    return gEmbeddedEditView;
}

void SetUseEmbeddedEditView(bool embedded)
{
    gEmbeddedEditView = embedded;
}

QLabel* EditTitleField()
{
    return EditBar().title;
}

void SetEditTitleField(QLabel* field)
{
    EditBar().title = field;
}

// Returns a copy, so changing the result does not change the edit bar. Pass a complete new list to
// the setter instead.
std::vector<QWidget*> EditViewLabels()
{
    return EditBar().labels;
}

void SetEditViewLabels(const std::vector<QWidget*>& labels)
{
    EditBar().labels = labels;
}

std::vector<QWidget*> EditViewEditFields()
{
    return EditBar().fields;
}

void SetEditViewEditFields(const std::vector<QWidget*>& fields)
{
    EditBar().fields = fields;
}

// Locks and layers

std::shared_ptr<TGLayer> LockedLayerOf(const TGObject& object)
{
    // An object in no list, or in a list without a drawing, counts as not being on a locked layer.
    const TGObjectSequence* const list = TGObjectSequence::Holding(object);
    if (!list || !list->owner.drawing)
        return nullptr;
    const auto layers = list->owner.drawing->Layers();
    const auto found = std::ranges::find_if(*layers, [list](const std::shared_ptr<TGLayer>& layer) {
        // Layers are matched by the identity of their sequence, not by content. The list of a
        // group is not the list of a layer, so it matches none.
        return layer->Locked() && layer->LayerList().Sequence() == list;
    });
    return found == layers->end() ? nullptr : *found;
}

TGObjectList ListBeside(const TGObjectSpec& object)
{
    const std::shared_ptr<TGLayer> locked = LockedLayerOf(object);
    return locked ? locked->Owner()->CurrentList() : object.List();
}

TGObjectList ListForResult(TGPtr<TGDB> db, const TGObjectList& wanted, const TGObjectSpec& source)
{
    // Without a source there is no scale to compare, so the wanted list stands.
    return source ? ListForResult(db, wanted, source.List()) : wanted;
}

TGObjectList ListForResult(TGPtr<TGDB> db, const TGObjectList& wanted, const TGObjectList& layerList)
{
    unsigned long layer = 0;
    // FindMatchingLayer() must come first, because `layer` is only meaningful after it has
    // succeeded. For example, if both scales are 1, the wanted list is returned. If they are 1 and
    // 48, the result goes to the source's layer or, if that is locked, to the current one.
    if (!db->FindMatchingLayer(layerList, layer) ||
        db->EffectiveScaleForList(layerList) == db->EffectiveScaleForList(wanted))
        return wanted;
    return db->GetLayer(layer)->Locked() ? db->CurrentList() : layerList;
}

bool ToolMayChange(const TGObject& object)
{
    return !object.Locked() && !LockedLayerOf(object);
}

bool LayersUnlockedOrPermissionGranted(const std::vector<TGObjectSpec>& objects)
{
    // Once a layer has been unlocked, LockedLayerOf() returns null for its other objects, so the
    // user is asked once per layer. The first refusal ends the search, but layers unlocked before
    // it are not locked again here. Null specs and an empty vector pass.
    return std::ranges::all_of(objects, [](const TGObjectSpec& object) {
        const std::shared_ptr<TGLayer> layer = object ? LockedLayerOf(object) : nullptr;
        return !layer || layer->Owner()->UnlockLayerOrModifyPermissionGranted(layer);
    });
}

void SetLayerLocked(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, bool on)
{
    if (on) {
        // Must precede the loop, while the objects still count as selected.
        db->InvalSelection();
        // Walking the list directly also reaches deleted objects, which NothingWouldBeMissed() has
        // to filter out. That is why undo finds none of them selected.
        for (TGObject& object : layer->LayerList())
            object.Deselect();
        db->InvalSelectionBuffer();
        db->InvalSelectionInfo();
    }
    layer->SetLocked(on);
}

bool OKToUnlock()
{
    return Confirm(
        LayerText(u"The selection contains locked objects.  Would you like to unlock them and proceed?"_qs));
}

bool SelectedObjLocked(TGPtr<TGDB> db)
{
    return db && TGObjectIterator(db, false, &TGObject::SelectedLockedObjectTest, RequestedLayers).Next();
}

bool UnlockedOrModifyPermissionGranted(TGPtr<TGDB> db)
{
    // The question only appears if something is locked. A null drawing gives false without asking.
    return db && (!SelectedObjLocked(db) || OKToUnlock());
}

bool EmptyLayerContents(TGPtr<TGDB> db, std::shared_ptr<TGLayer> layer)
{
    // A layer that is referenced counts as not empty, even if it has no objects.
    return !LayerIsReferenced(db, layer) &&
           !TGListIterator(layer->LayerList(), false, &TGObject::VisibleObjectTest).Next();
}

bool NothingWouldBeMissed(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer)
{
    const TGObjectList list = layer->LayerList();
    // The first test skips hidden objects, so the second looks at every object in the list.
    // Deleted objects and those without content don't count.
    return EmptyLayerContents(db, layer) &&
           std::none_of(list.begin(), list.end(),
                        [](const TGObject& object) { return object.NotEmptyObject() && !object.Deleted(); });
}

bool ButtonIsPressed()
{
    return BMU::Button();
}

// The palette

namespace {

/// Keeps the remark about the last press, so that the user can still read it.
void PutToolDown()
{
    // Has to be fetched before the tool changes, and is shown again afterwards.
    const QString remark = RemarkOfLastPress();
    SetCurrentTool(TGPickboard::GetToolByToolID(selectionToolID));
    SayUntilNextPress(remark);
}

} // namespace

void ResetPalette(bool onlyIfNeeded)
{
    // With no current tool, `tool` is null and the reset takes place even if `onlyIfNeeded` is
    // true.
    const std::shared_ptr<TGTool> tool = CurrentTool() ? CurrentTool()->DrawingTool() : nullptr;
    if (onlyIfNeeded && tool && (tool->allowsPicking() || tool->requiresSelection()))
        TGTrace("ResetPalette requested but tool allows selection, so no reset took place.");
    else
        PutToolDown();
}

QTimer* ResetPaletteWithDelay(double seconds)
{
    // The timer deletes itself after it has fired, so the caller must not use the returned pointer
    // after that. Until then, stopping the timer prevents the reset.
    auto* timer = new QTimer(QCoreApplication::instance());
    timer->setSingleShot(true);
    // The count is taken now and compared when the timer fires. If it was 7 and is 8 by then, a
    // tool has been chosen and stays. A tool that is in the middle of its work is not interrupted
    // either.
    QObject::connect(timer, &QTimer::timeout, timer, [timer, before = TimesToolWasChosen()] {
        // The user may have continued in the meantime.
        if (TimesToolWasChosen() == before && !TGDBDelegate::Current()->InTool())
            ResetPalette(false);
        timer->deleteLater();
    });
    // The fraction of a millisecond is cut off: 0.25 s gives 250 ms, and anything below 0.001 s
    // gives 0.
    timer->start(int(seconds * 1000));
    return timer;
}
