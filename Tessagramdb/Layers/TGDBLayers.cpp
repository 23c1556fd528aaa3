/*
 * Keeps a drawing's ordered layers and the index of the current one. Lookups turn an ID, a name or
 * an object list into an index, or kNoLayer if nothing matches, and GetLayer turns an index into a
 * layer or null. Because the current layer is held as a position, code that removes or swaps
 * layers must also settle that position and the units that go with it. Deleting and purging clear
 * the undo history first and post a layer state notification once the list is consistent again.
 * The walks at the end hand layers and their objects to callbacks.
 */
#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/StringTable.h"

#include <algorithm>

using LayerPtr = std::shared_ptr<TGLayer>;

namespace {

// Larger than any layer count, so GetLayer returns null for it and the setters of the current
// index ignore it without a special test.
constexpr unsigned long kNoLayer = ~0UL;
// TGDBSheets.cpp posts the same text from its own constant; the two must stay equal for observers
// to hear both.
const QString kLayerStateNotification = QStringLiteral("TGDBLayerStateChangedNotification");

// The first match wins: if two layers share a name, the lower index is returned.
template <typename Matches>
unsigned long IndexOfLayer(const std::vector<LayerPtr>& layers, Matches matches)
{
    const auto found = std::find_if(layers.begin(), layers.end(), matches);
    return found == layers.end() ? kNoLayer : (unsigned long)(found - layers.begin());
}

/// Uses the number of the new layer, or else the next free one.
QString NameOfNewLayer(const std::vector<LayerPtr>& layers)
{
    // With two layers the first number tried is 3; if that name is taken, 4 follows. A gap left by
    // a deleted layer is not filled unless the count leads back to it. The loop ends because a
    // finite list can't hold every name.
    for (std::size_t number = layers.size() + 1;; ++number) {
        const QString name = QStringLiteral("%1 %2").arg(LocalizedText(QStringLiteral("Layer"))).arg(number);
        if (std::ranges::find(layers, name, [](const LayerPtr& layer) { return layer->Name(); }) ==
            layers.end())
            return name;
    }
}

/// Returns the first visible layer at or after `place`, or else the nearest one before it. If no layer is
/// visible, returns the layer at `place`.
unsigned long SuccessorAt(const std::vector<LayerPtr>& layers, unsigned long place)
{
    for (unsigned long index = place; index < layers.size(); ++index)
        if (layers[index]->Visible())
            return index;
    // The test runs before the decrement, so the body sees place - 1 down to 0 and never a wrapped
    // value. With place 2 it looks at 1, then 0.
    for (unsigned long index = place; index-- > 0;)
        if (layers[index]->Visible())
            return index;
    // The list must not be empty, or size() - 1 would wrap; DeleteLayer checks this before it
    // calls. If the last of three hidden layers was deleted, place is 2, two layers remain, and
    // the result is 1.
    return std::min(place, layers.size() - 1);
}

} // namespace

// Finding layers

std::shared_ptr<std::vector<LayerPtr>> TGDB::Layers() const
{
    // The caller shares the drawing's own vector, so layers added or removed later show up in it.
    // WalkLayers copies it for that reason.
    return ValidScribble() ? mImpl->layers : nullptr;
}

unsigned long TGDB::LayerCount() const
{
    return ValidScribble() && mImpl->layers ? mImpl->layers->size() : 0;
}

LayerPtr TGDB::GetLayer(unsigned long index) const
{
    return index < LayerCount() ? (*mImpl->layers)[index] : nullptr;
}

LayerPtr TGDB::CurrentLayer() const
{
    return GetLayer(CurrentLayerIndex());
}

unsigned long TGDB::CurrentLayerIndex() const
{
    return ValidScribble() ? mImpl->currentLayer : kNoLayer;
}

unsigned long TGDB::FindLayerIndex(const TGUUID& id) const
{
    if (!ValidScribble())
        return kNoLayer;
    return IndexOfLayer(*mImpl->layers, [&id](const LayerPtr& layer) { return layer->LayerID() == id; });
}

unsigned long TGDB::FindLayerIndex(const QString& name) const
{
    if (!ValidScribble())
        return kNoLayer;
    return IndexOfLayer(*mImpl->layers, [&name](const LayerPtr& layer) { return layer->Name() == name; });
}

LayerPtr TGDB::FindLayer(const QString& name) const
{
    return GetLayer(FindLayerIndex(name));
}

// Compares lists with ==, and writes `index` only on success, so a caller's earlier value survives
// a failed search.
bool TGDB::FindMatchingLayer(const TGObjectList& list, unsigned long& index) const
{
    if (!ValidScribble())
        return false;
    const unsigned long found =
        IndexOfLayer(*mImpl->layers, [&list](const LayerPtr& layer) { return layer->LayerList() == list; });
    if (found == kNoLayer)
        return false;
    index = found;
    return true;
}

TGObjectList TGDB::CurrentList() const
{
    const LayerPtr layer = CurrentLayer();
    return layer ? layer->LayerList() : TGObjectList();
}

double TGDB::EffectiveScaleForList(const TGObjectList& list) const
{
    unsigned long index;
    // `index` has no value until the search succeeds, and it is read only in that case. A list
    // without a layer is measured at the drawing's effective scale.
    return FindMatchingLayer(list, index) ? GetLayer(index)->EffectiveScale() : EffectiveScale();
}

QVariantMap& TGDB::LayerIDMap()
{
    static QVariantMap none;
    // The assignment belongs to the last operand alone: it empties the shared fallback, so entries
    // written there by an earlier caller don't reappear. The drawing's own map is not cleared.
    return ValidScribble() ? mImpl->layerIDMap : none = {};
}

// The current layer

LayerPtr TGDB::SetCurrentLayerIndex(unsigned long index)
{
    // std::exchange stores the new index and yields the old one, so the units are synchronized
    // from the old layer to the new one. An index out of range changes nothing.
    if (index < LayerCount())
        SynchronizeUnitsToLayer(std::exchange(mImpl->currentLayer, index), index);
    return CurrentLayer();
}

// Leaves the units alone. It suits the case where the same layer stays current and only its
// position has moved, as in PurgeEmptyLayers.
void TGDB::SetCurrentLayerIndex__(unsigned long index)
{
    if (index < LayerCount())
        mImpl->currentLayer = index;
}

LayerPtr TGDB::ChangeCurrentLayer(unsigned long index)
{
    const LayerPtr wanted = GetLayer(index);
    if (!wanted)
        return CurrentLayer();
    // Open groups are regrouped before the lock is tested, so they close even if the change is
    // then refused.
    ExitGroupEditing();
    if (wanted->Locked()) {
        SayUntilNextPress(u"“%1” is locked. Unlock it first"_qs.arg(wanted->Name()),
                          wanted != CurrentLayer());
        return CurrentLayer();
    }

    // Redo stays available, since no object changes.
    const LayerPtr before = CurrentLayer();
    SetCurrentLayerIndex(index);
    if (wanted->Transparent() || wanted->Gray() || !wanted->Visible()) {
        wanted->SetVisible(true);
        InvalWindow();
    }
    // Choosing the layer that is already current reaches neither the change count nor the
    // observers.
    if (wanted != before) {
        InvalSelectionInfo(); // the selection lies on the layers that are edited
        UpdateChangeCount(TGDocumentChange::done);
        PostStateChangeNotification(kLayerStateNotification);
    }
    return CurrentLayer();
}

LayerPtr TGDB::ChangeCurrentLayer(const TGUUID& id)
{
    return ChangeCurrentLayer(FindLayerIndex(id));
}

LayerPtr TGDB::ChangeCurrentLayer(LayerPtr layer)
{
    return layer ? ChangeCurrentLayer(layer->LayerID()) : CurrentLayer();
}

// Adding and deleting

LayerPtr TGDB::NewLayer()
{
    // The new layer goes to the end of the list but does not become current, unlike with AddLayer,
    // and no notification is posted.
    if (!ValidScribble())
        return nullptr;
    const LayerPtr layer = TGLayer::Create(this);
    // Passing the default scale leaves the layer without a scale of its own, so it follows later
    // changes of the default.
    layer->SetEffectiveScale(DefaultDrawingScale());
    layer->SetName(NameOfNewLayer(*mImpl->layers));
    mImpl->layers->push_back(layer);
    return layer;
}

LayerPtr TGDB::AddLayer()
{
    return ValidScribble() ? AddLayer(NameOfNewLayer(*mImpl->layers)) : nullptr;
}

LayerPtr TGDB::AddLayer(const QString& name)
{
    if (!ValidScribble())
        return nullptr;
    const LayerPtr layer = TGLayer::Create(this);
    layer->SetEffectiveScale(DefaultDrawingScale());
    layer->SetName(name);
    return AddLayer(layer);
}

LayerPtr TGDB::AddLayer(LayerPtr layer)
{
    if (!ValidScribble() || !layer)
        return nullptr;
    // The first layer of an empty drawing leaves the undo history as it is.
    if (LayerCount() > 0)
        ClearUndo();
    mImpl->layers->push_back(layer);
    NoteChange();
    // The layer must be in the list by now, since the change goes by index and ignores one that is
    // out of range.
    ChangeCurrentLayer(LayerCount() - 1);
    PostStateChangeNotification(kLayerStateNotification);
    return layer;
}

// kNoLayer stands for the current layer. With `confirm` off, even the last layer can go, which
// Clear relies on. The undo history is cleared before the index is checked or the user asked, so
// it is lost even if nothing is deleted.
void TGDB::DeleteLayer(unsigned long index, bool confirm)
{
    if (!ValidScribble())
        return;
    ClearUndo();
    if (index == kNoLayer)
        index = mImpl->currentLayer;
    const LayerPtr layer = GetLayer(index);
    if (!layer)
        return;

    if (confirm && LayerCount() == 1) {
        Confirm(
            LayerText(u"The last layer cannot be removed.  To clear, choose Select All and choose Clear"_qs));
        return;
    }
    if (confirm && !Confirm(LayerText(u"Delete layer:  \"%@\"?"_qs).replace("%@", layer->Name())))
        return;

    const unsigned long current = mImpl->currentLayer;
    // These edits refer to the list that is about to go. If they stayed, FollowOpenGroups would go
    // on looking through it.
    std::erase_if(mImpl->groupEdits, [&](const auto& edit) { return edit.layer == layer->LayerList(); });
    mImpl->layers->erase(mImpl->layers->begin() + long(index));
    NoteStepsOffGoneLayer(*this, layer->LayerList());
    NoteChange();
    // Everything behind the deleted layer moves down by one: if 1 is deleted while 3 is current,
    // the same layer is now at 2. Deleting a layer behind the current one needs no adjustment.
    if (index < current) {
        if (const LayerPtr stays = SetCurrentLayerIndex(current - 1)) {
            stays->SetVisible(true);
            stays->SetGray(false);
            stays->SetTransparent(false);
        }
    } else if (index == current && LayerCount() > 0) {
        // The index is set directly, since the layer that was current no longer exists; kNoLayer
        // then tells the synchronization that there is no earlier layer to start from.
        mImpl->currentLayer = SuccessorAt(*mImpl->layers, index);
        CurrentLayer()->SetVisible(true);
        SynchronizeUnitsToLayer(kNoLayer, mImpl->currentLayer);
    }
    PostStateChangeNotification(kLayerStateNotification);
}

bool TGDB::PurgeEmptyLayers()
{
    if (!ValidScribble())
        return false;
    ClearUndo();
    // The current layer stays, since a drawing without a layer has nowhere to draw.
    const LayerPtr current = CurrentLayer();
    std::vector<LayerPtr> gone; // removed only afterwards: each check looks at all layers
    std::ranges::copy_if(*mImpl->layers, std::back_inserter(gone), [&](const LayerPtr& layer) {
        return layer != current && NothingWouldBeMissed(this, layer);
    });
    if (gone.empty())
        return false;
    std::erase_if(*mImpl->layers,
                  [&](const LayerPtr& layer) { return std::ranges::find(gone, layer) != gone.end(); });
    for (const LayerPtr& layer : gone)
        NoteStepsOffGoneLayer(*this, layer->LayerList());
    // Found again by ID, because removals in front of it shift its position: with A, B and C, and
    // C current at 2, removing A puts it at 1.
    if (current)
        SetCurrentLayerIndex__(FindLayerIndex(current->LayerID()));
    NoteChange();
    PostStateChangeNotification(kLayerStateNotification);
    return true;
}

void TGDB::SwapLayer(unsigned long a, unsigned long b)
{
    if (a >= LayerCount() || b >= LayerCount())
        return;
    std::swap((*mImpl->layers)[a], (*mImpl->layers)[b]);
    // The current index stays where it is while the layers trade places, so a different layer
    // becomes current and its units must be applied.
    if (a != b && (a == mImpl->currentLayer || b == mImpl->currentLayer))
        SynchronizeUnitsToLayer(kNoLayer, mImpl->currentLayer);
    NoteChange();
}

void TGDB::Clear()
{
    if (!ValidScribble())
        return;
    // Deleting from the front without confirmation shortens the list by one each time until it is
    // empty.
    while (LayerCount() > 0)
        DeleteLayer(0, false);
    AddLayer();
    ChangeCurrentLayer(0UL);
    mImpl->symbols.clear();
    // The new layer has no scale of its own, so its effective scale follows this reset to 1.
    SetDefaultDrawingScale(1);
}

// Showing and hiding

void TGDB::SaveLayerState()
{
    if (!ValidScribble())
        return;
    // States are stored by position, not by layer ID, so the order must be the same when they are
    // restored.
    mImpl->savedCurrentLayer = mImpl->currentLayer;
    mImpl->savedLayerStates.clear();
    for (const LayerPtr& layer : *mImpl->layers)
        mImpl->savedLayerStates.push_back({layer->Visible(), layer->Gray(), layer->Transparent(),
                                           layer->Locked(), layer->Printable(), layer->Snapable()});
}

void TGDB::RestoreLayerState()
{
    if (!ValidScribble())
        return;
    // Layers added since the save have no stored state and keep their present one; states beyond
    // the end of a shortened list are skipped.
    const std::size_t known = std::min(mImpl->savedLayerStates.size(), mImpl->layers->size());
    for (std::size_t index = 0; index < known; ++index) {
        const impl::LayerState& state = mImpl->savedLayerStates[index];
        TGLayer& layer = *(*mImpl->layers)[index];
        layer.SetVisible(state.visible);
        layer.SetGray(state.gray);
        layer.SetTransparent(state.transparent);
        layer.SetLocked(state.locked);
        layer.SetPrintable(state.printable);
        layer.SetSnapable(state.snapable);
    }
    SetCurrentLayerIndex(mImpl->savedCurrentLayer);
}

// Hiding works as a toggle. With A visible, B current and C hidden, the first call keeps these
// states and shows only B. In the second call no other layer is visible, so A comes back and C
// stays hidden. Showing makes every layer visible and leaves the kept states alone.
void TGDB::ShowHideAllLayers(bool show)
{
    if (!ValidScribble())
        return;
    const std::vector<LayerPtr>& layers = *mImpl->layers;
    const LayerPtr current = CurrentLayer();
    // Must be decided before the loop, which changes the very visibility that it tests.
    const bool othersShown = std::any_of(layers.begin(), layers.end(), [&](const LayerPtr& layer) {
        return layer != current && layer->Visible();
    });
    for (const LayerPtr& layer : layers) {
        TGLayer::KeptState& kept = layer->Kept();
        if (show) {
            layer->SetVisible(true);
        } else if (othersShown) {
            kept = {true, layer->Visible(), layer->Gray()};
            layer->SetVisible(layer == current);
        } else {
            // A layer with no kept state, such as one added in the meantime, becomes visible.
            layer->SetVisible(layer == current || !kept.kept || kept.visible);
            layer->SetGray(kept.kept ? kept.gray : layer->Gray());
            kept = {};
        }
    }
    InvalWindow();
    InvalSelectionInfo();
    UpdateChangeCount(TGDocumentChange::done);
    PostStateChangeNotification(kLayerStateNotification);
}

void TGDB::ToggleLayerVisibilty(unsigned long index)
{
    const LayerPtr layer = GetLayer(index);
    // The current layer can't be hidden this way.
    if (!layer || layer == CurrentLayer())
        return;
    layer->SetVisible(!layer->Visible());
    InvalLayerContents(this, layer);
    InvalSelectionInfo();
    PostStateChangeNotification(kLayerStateNotification);
}

// Iteration with callbacks. A callback may end the whole iteration; it must not add or remove layers.

namespace {

template <typename Action>
void WalkLayers(TGPtr<TGDB> db, bool reverse, TGDB::LayerCallbackFilter filter, bool pollAbort, Action action)
{
    if (!db)
        return;
    // A copy, so that reversing it leaves the drawing order alone and the layers stay alive during
    // the walk.
    std::vector<LayerPtr> layers = *db->Layers();
    if (reverse)
        std::reverse(layers.begin(), layers.end());
    bool stop = false;
    for (const LayerPtr& layer : layers) {
        // If the filter sets `stop` but returns true, the action still runs for this layer before
        // the walk ends.
        if (filter(db, layer, stop))
            action(layer, stop);
        if (stop || (pollAbort && Aborted()))
            return;
    }
}

void WalkObjects(TGPtr<TGDB> db, bool reverse, TGDB::LayerCallbackFilter layers,
                 TGDB::ObjectCallbackFilter objects, TGDB::ObjectAction action, bool pollAbort)
{
    WalkLayers(db, reverse, layers, pollAbort, [&](const LayerPtr& layer, bool& stop) {
        const TGObjectList list = layer->LayerList();
        // Taken once, so objects that an action appends to the list are not visited.
        const long end = long(list.size());
        // The index of the spec is the position of the iteration: a callback that changes the index moves it.
        TGObjectSpec spec(reverse ? (unsigned long)(end - 1) : 0, list);
        while (spec.Index() >= 0 && spec.Index() < end && spec.Valid()) {
            if (objects(db, spec, stop))
                action(db, spec, stop);
            if (stop || (pollAbort && Aborted())) {
                // Passes the abort on to WalkLayers, which would otherwise go on to the next
                // layer.
                stop = true;
                return;
            }
            spec.Index() += reverse ? -1 : 1;
        }
    });
}

} // namespace

void TGDB::for_each_object(LayerCallbackFilter layers, ObjectCallbackFilter objects, ObjectAction action,
                           bool pollAbort)
{
    if (ValidScribble())
        WalkObjects(this, false, layers, objects, action, pollAbort);
}

void TGDB::for_each_object_reverse(LayerCallbackFilter layers, ObjectCallbackFilter objects,
                                   ObjectAction action, bool pollAbort)
{
    if (ValidScribble())
        WalkObjects(this, true, layers, objects, action, pollAbort);
}

void TGDB::for_each_layer(LayerCallbackFilter layers, LayerAction action, bool pollAbort)
{
    if (ValidScribble())
        WalkLayers(this, false, layers, pollAbort,
                   [&](const LayerPtr& layer, bool& stop) { action(this, layer, stop); });
}

void TGDB::for_each_layer_reverse(LayerCallbackFilter layers, LayerAction action, bool pollAbort)
{
    if (ValidScribble())
        WalkLayers(this, true, layers, pollAbort,
                   [&](const LayerPtr& layer, bool& stop) { action(this, layer, stop); });
}
