/*
 * Changes the layers of a drawing at the request of the user. The functions narrow the given
 * layers to those that may change, ask first where something would be lost, make the change, and
 * finish by repainting and calling AnnounceLayerChange(). Requests that are declined or have no
 * layers to act on return before that. Where the drawing wants an index, it is looked up from the
 * handle just before use, because deleting and reordering shift the indexes. Scales are undone by
 * exchanging them with the previous ones.
 */
#include "Tessagram/Inspectors/Layers/LayerCommands.h"

#include "BMUtilities/Alerts.h"
#include "Tessagram/Controls/NameOrder.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGReferences.h"

#include <algorithm>
#include <utility>

namespace {

// `doomed` is `selected` without the current layer, and must not be empty. The wording depends on
// `selected`: if two layers are selected and one of them is current, the question is still about
// the selected layers, although only one is deleted.
bool confirmDeleteLayers(TGDB& db, const LayerHandles& selected, const LayerHandles& doomed)
{
    const LayerHandle references = db.FindLayer(ReferencesLayerName());
    // References get a question of their own, but only if their layer has contents. Declining it
    // cancels the whole deletion; accepting it leads on to the general question.
    if (std::ranges::count(doomed, references) > 0 && !EmptyLayerContents(&db, references) &&
        !ConfirmLoss(
            LayerText("Delete the \"Reference\" layer?  All references will be removed from this drawing.")))
        return false;

    const bool anyIsLocked = std::ranges::any_of(doomed, &TGLayer::Locked);
    const QString isForGood = u'\n' + LayerText("This cannot be undone.");
    if (selected.size() > 1) {
        const QString question = LayerText("Delete the selected layers?") + isForGood;
        return ConfirmLoss(
            anyIsLocked ? LayerText("There are locked layers that will be deleted!\n") + question : question);
    }
    const QString question = LayerText("Delete layer:  \"%1\"?").arg(doomed.front()->Name()) + isForGood;
    if (anyIsLocked)
        return ConfirmLoss(LayerText("This layer is locked and will be deleted!\n") + question);
    // A single unlocked layer is the only case that can do without this last question.
    return NothingWouldBeMissed(&db, doomed.front()) || ConfirmLoss(question);
}

} // namespace

void AnnounceLayerChange(TGDB& db)
{
    db.UpdateChangeCount(TGDocumentChange::done);
    db.PostStateChangeNotification(u"TGDBLayerStateChangedNotification"_qs);
}

LayerLook LookOf(const TGLayer& layer)
{
    // Takes precedence over gray: an invisible layer whose gray flag is set counts as hidden.
    if (!layer.Visible())
        return LayerLook::hidden;
    return layer.Gray() ? LayerLook::gray : LayerLook::shown;
}

LayerLook NextLook(const TGDB& db, const LayerHandle& layer)
{
    if (LookOf(*layer) == LayerLook::shown)
        return LayerLook::gray;
    return LookOf(*layer) == LayerLook::gray && layer != db.CurrentLayer() ? LayerLook::hidden
                                                                           : LayerLook::shown;
}

void SetLayerLooks(TGDB& db, const LayerHandles& layers, LayerLook look)
{
    const bool visible = look != LayerLook::hidden, gray = look == LayerLook::gray;
    bool changed = false;
    for (const LayerHandle& layer : visible ? layers : WithoutCurrentLayer(db, layers)) {
        // Layers that already have the look are skipped, so that a call without effect neither
        // repaints nor marks the document as changed.
        if (layer->Visible() == visible && layer->Gray() == gray)
            continue;
        layer->SetVisible(visible);
        layer->SetGray(gray);
        InvalLayerContents(&db, layer);
        changed = true;
    }
    if (!changed)
        return;
    db.InvalSelectionInfo();
    db.UpdateSelectionPresentation();
    AnnounceLayerChange(db);
}

LayerHandles WithoutCurrentLayer(const TGDB& db, LayerHandles layers)
{
    std::erase(layers, db.CurrentLayer());
    return layers;
}

namespace {

struct LayerScale
{
    LayerHandle layer;
    double scale; ///< 0 for the drawing's scale
    QString text; ///< empty to show the number
};

LayerScale ScaleOf(const LayerHandle& layer)
{
    return {layer, layer->HasCustomScale() ? layer->EffectiveScale() : 0, layer->ScaleString()};
}

/// Undo and Redo exchange the scales again. If nothing changes, there is no undo step, and the redo steps are
/// kept.
void ExchangeScales(TGPtr<TGDB> db, std::vector<LayerScale> scales)
{
    bool hasChanged = false;
    for (LayerScale& each : scales) {
        // Puts the layer's present state into the list and takes the requested one out, so after
        // the loop the list contains what Undo has to restore. If a layer goes from 50 to 100, the
        // list then holds 50; Undo sets 50 and leaves 100 in the list for Redo.
        const auto [layer, scale, text] = std::exchange(each, ScaleOf(each.layer));
        layer->SetEffectiveScale(scale);
        if (layer->HasCustomScale() && !text.isEmpty())
            layer->SetScaleString(text);
        if (layer == db->CurrentLayer())
            db->SynchronizeUnitsToLayer(~0UL, db->CurrentLayerIndex());
        // `each` holds the old scale by now. The new one is read back from the layer, so only a
        // scale that really differs counts; another text alone doesn't create an undo step.
        hasChanged |= ScaleOf(layer).scale != each.scale;
    }
    db->InvalWindow(); // the values of dimensions change
    AnnounceLayerChange(*db);
    if (hasChanged)
        RegisterOtherStep(db, u"Layer Scale"_qs, [db, scales] { ExchangeScales(db, scales); });
}

} // namespace

void SetLayerScale(TGDB& db, const LayerHandles& layers, double scale, const QString& text)
{
    std::vector<LayerScale> scales;
    for (const LayerHandle& layer : layers)
        scales.push_back({layer, scale, text});
    ExchangeScales(&db, scales);
}

void ReorderLayers(TGDB& db, const LayerHandles& order)
{
    if (order == *db.Layers())
        return;
    // The drawing remembers its current layer by index, so the handle is kept and its index looked
    // up in the new order. If the lowest of three layers is current and moves to the top, the
    // index changes from 0 to 2.
    const LayerHandle current = db.CurrentLayer();
    *db.Layers() = order;
    db.SetCurrentLayerIndex(db.FindLayerIndex(current->LayerID()));
    db.NoteChange();
    db.InvalWindow();
    AnnounceLayerChange(db);
}

void DeleteLayers(TGDB& db, const LayerHandles& layers)
{
    const LayerHandles doomed = WithoutCurrentLayer(db, layers);
    // If only the current layer was selected, nothing remains to be deleted, and the user isn't
    // asked.
    if (doomed.empty() || !confirmDeleteLayers(db, layers, doomed))
        return;
    // The index is looked up for each layer in turn, since a deletion shifts the later ones:
    // without layer 1, the former layer 3 is at 2.
    for (const LayerHandle& layer : doomed) {
        // DeleteLayer would interpret "not found" as the current layer.
        if (const unsigned long index = db.FindLayerIndex(layer->LayerID()); index < db.LayerCount())
            db.DeleteLayer(index, false);
    }
    db.InvalWindow();
    db.UpdateSelectionPresentation();
    AnnounceLayerChange(db);
}

void sortLayers(TGDB& db)
{
    constexpr short kCaution = 2;
    if (!TGStandardAlert2(kCaution, LayerText("This will permanently change the order of layers."), {},
                          LayerText("OK"), LayerText("Cancel")))
        return;
    LayerHandles order = *db.Layers();
    // Sorts a copy, which ReorderLayers() compares with the present order to see whether anything
    // changes. Layers with equal names keep their relative order.
    std::ranges::stable_sort(order, NameOrder(), &TGLayer::Name);
    ReorderLayers(db, order);
}

void purgeLayers(TGDB& db)
{
    // The document is marked as changed only if PurgeEmptyLayers() reports a result.
    if (Confirm(LayerText("Purge will remove all layers which have no objects on them.")) &&
        db.PurgeEmptyLayers())
        AnnounceLayerChange(db);
}

void resetSheet(TGDB& db, unsigned long index)
{
    // The index is tested first, since the question reads the name of that sheet. An index past
    // the end is ignored without asking.
    if (index >= db.Sheets().size() ||
        !Confirm(LayerText("Update the sheet \"%1\" to the layers as they are now?")
                     .arg(db.Sheets()[index].SheetName())))
        return;
    // A temporary sheet captures the present layers. Only its alias list and current layer are
    // copied, so the existing sheet keeps its identifier as well as its name.
    const TGSheet now = CreateSheet(&db, {});
    TGSheet& sheet = db.Sheets()[index];
    sheet.SetAliasList(now.AliasList());
    sheet.SetCurrentLayer(now.CurrentLayer());
    db.SetCurrentSheet(sheet.SheetID());
    db.NoteChange();
    AnnounceLayerChange(db);
}
