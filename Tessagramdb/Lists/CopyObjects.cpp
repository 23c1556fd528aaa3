/*
 * Copies objects between drawings, either all to the destination's current layer or to layers with
 * the same names, which are created where they are missing. The question about new layers comes
 * before the destination is touched, so a refusal leaves it as it was. Each object then gets its
 * target layer and scale, is copied, moved, scaled and appended, and has its dimensions
 * remeasured; the display is invalidated once after all of them. A preview sends the same copying
 * into a temporary drawing whose layers have the destination's scales.
 */
#include "Tessagramdb/Lists/CopyObjects.h"

#include "BMUtilities/Alerts.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <cmath>

namespace {

using LayerPtr = std::shared_ptr<TGLayer>;

std::vector<LayerPtr> LayersPassing(TGPtr<TGDB> db, TGLayerFilter filter)
{
    std::vector<LayerPtr> layers;
    LayerPtr layer;
    for (TGLayerIterator each(db, false, filter); each.Next(layer);)
        layers.push_back(layer);
    return layers;
}

std::vector<TGObjectSpec> LiveObjects(const LayerPtr& layer, TGObjectTest test)
{
    std::vector<TGObjectSpec> objects;
    for (TGListIterator each(layer->LayerList(), false, test); each.Next();) {
        if (!each.Object()->Deleted() && each.Object()->NotEmptyObject())
            objects.push_back(each.Spec());
    }
    return objects;
}

/// Data from other programs has no layer of its own, and goes to the current one.
LayerPtr FindPasteLayer(TGPtr<TGDB> db, const QString& name)
{
    return name == nonNativeLayerName() ? db->CurrentLayer() : db->FindLayer(name);
}

bool GoThroughLayers(PasteLayers onto)
{
    return onto == PasteLayers::asPreferred ? TGUserDefaults::PasteSpecialPasteThroughLayers()
                                            : onto == PasteLayers::through;
}

bool IsOne(double scale)
{
    // The scale is a quotient of two layer scales, so rounding can leave it slightly off.
    // 1.000000005 counts as one, 1.0000001 does not.
    const double difference = std::abs(scale - 1);
    return difference <= 1e-12 || difference <= 1e-8 * std::max(1.0, std::abs(scale));
}

} // namespace

bool NeedsNewLayers(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGObjectTest objects, TGLayerFilter layers)
{
    // A layer without objects to paste does not count, just as `CopySrcToDst` skips it and creates
    // nothing for it.
    return std::ranges::any_of(LayersPassing(source, layers), [&](const LayerPtr& layer) {
        return !FindPasteLayer(destination, layer->Name()) && !LiveObjects(layer, objects).empty();
    });
}

bool AcceptsNewLayers(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGObjectTest objects, TGLayerFilter layers)
{
    // The question appears only if a layer is really missing, because `||` stops at the first true
    // operand.
    return !NeedsNewLayers(source, destination, objects, layers) ||
           Confirm(LocalizedText(QStringLiteral("“Paste through layers” will add layers to the drawing."),
                                 QStringLiteral("TGPasteOptions")));
}

std::vector<TGObjectSpec> CopySrcToDst(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGObjectTest objects,
                                       TGLayerFilter layers, PasteLayers onto)
{
    // An empty result can mean a missing drawing, a refusal or nothing to copy; callers cannot
    // tell these apart.
    if (!source || !destination)
        return {};
    const bool throughLayers = GoThroughLayers(onto);
    if (throughLayers && !AcceptsNewLayers(source, destination, objects, layers))
        return {};

    // Needs its name: a temporary would end with this statement, before the loop that pastes.
    const StScaleSwitches scaled(TGUserDefaults::PasteSpecialPasteScaleLine(),
                                 TGUserDefaults::PasteSpecialPasteScaleText());
    // One center serves all objects, so scaling keeps their arrangement. When pasting through
    // layers it ignores the `layers` and `objects` filters, so several calls with different
    // filters still scale around the same point.
    const TGPoint origin =
        (throughLayers ? source->ObjectBounds(RequestedLayers, &TGObject::VisibleObjectTest)
                       : source->ObjectBounds(layers, objects))
            .MidPt();
    destination->SetUndo();
    destination->UnselectAll();
    std::vector<TGObjectSpec> copies;
    TGRect changed;
    bool lengthsChange = false;
    for (const LayerPtr& layer : LayersPassing(source, layers)) {
        const std::vector<TGObjectSpec> pasted = LiveObjects(layer, objects);
        if (pasted.empty())
            continue;
        const LayerPtr target =
            throughLayers ? NewPasteLayer(destination, layer->Name(), layer) : destination->CurrentLayer();
        for (const TGObjectSpec& object : pasted) {
            const bool isReference = object->ObjectType() == TGObjectType::kRef;
            const LayerPtr own = isReference ? LayerForReference(destination, object, source) : target;
            const bool atScale = TGUserDefaults::PasteSpecialPasteAtScale();
            // Source scale 100 and target scale 50 give 2. Without pasting at scale the factor
            // stays 1, and a difference between the two layers can change the measured lengths
            // instead, which the message at the end reports.
            const double scale = atScale ? layer->EffectiveScale() / own->EffectiveScale() : 1;
            lengthsChange |=
                !atScale && LengthsChange(*object, layer->EffectiveScale(), own->EffectiveScale());
            changed |= PasteObjToLayer(destination, object, own, origin, scale);
            // The new object was appended last, so this must follow the paste for the index to
            // point to it.
            copies.emplace_back(own->LayerList().size() - 1, own->LayerList());
        }
    }
    destination->InvalDrawingRect(changed);
    destination->InvalSelection();
    destination->InvalSelectionInfo();
    SayUntilNextPress(kLengthsHaveChanged +
                          u". To keep them, undo, and turn on Paste at scale in Edit ▸ Paste Options"_qs,
                      lengthsChange);
    return copies;
}

std::unique_ptr<TGDB> CopiesToShow(TGPtr<TGDB> source, TGPtr<TGDB> destination, TGLayerFilter layers,
                                   PasteLayers onto)
{
    auto shown = std::make_unique<TGDB>();
    shown->SetDefaultUnits(destination->DefaultUnits());
    if (GoThroughLayers(onto)) {
        // Creating the layers in advance gives each the scale that it has, or would get, in the
        // destination. The copying then finds them all by name, and so has no reason to ask about
        // new layers.
        for (const LayerPtr& layer : LayersPassing(source, layers)) {
            const LayerPtr target = FindPasteLayer(destination, layer->Name());
            NewPasteLayer(shown.get(), layer->Name())
                ->SetEffectiveScale(target ? target->EffectiveScale() : destination->DefaultDrawingScale());
        }
    } else {
        shown->CurrentLayer()->SetEffectiveScale(destination->EffectiveScale());
    }
    CopySrcToDst(source, shown.get(), &TGObject::VisibleObjectTest, layers, onto);
    return shown;
}

TGRect PasteObjToLayer(TGPtr<TGDB> destination, const TGObjectSpec& object, std::shared_ptr<TGLayer> layer,
                       TGPoint origin, double scale)
{
    const StAddSymbolsToList symbols(destination);
    if (!TGUserDefaults::UseGlobalSettings())
        TGAttributeMapper(destination).AddAttr(object);
    TGObject copy = object->Copy();
    // The destination's selection was cleared before, so the pasted objects end up as the new one.
    copy.Select();
    if (const TGPtr<TGDB> source = object.List().Owner().drawing)
        BringZeroPoint(copy, source->EffectiveUnits().ZeroPt(), destination->EffectiveUnits().ZeroPt(),
                       origin, scale);
    if (!IsOne(scale)) {
        // Uses the same square for all objects, since the bounds of a horizontal line have no height.
        constexpr double kHalfSide = 1000;
        // Both squares have their center at `origin`, so the mapping scales around it: with scale
        // 2, a point 10 to the right of it moves to 20.
        copy.Map(destination, TGRect(origin, kHalfSide, kHalfSide),
                 TGRect(origin, kHalfSide * scale, kHalfSide * scale));
    }
    TGObject& pasted = *layer->LayerList().Append(destination, copy);
    if (object.List().Owner().drawing)
        RemeasureDimensions(pasted, object.List(), layer->LayerList());
    // In pixels at the destination's zoom, ready to be joined with the other rectangles and
    // invalidated.
    return pasted.PixelBounds(destination->Zoom());
}

std::shared_ptr<TGLayer> NewPasteLayer(TGPtr<TGDB> db, const QString& name,
                                       const std::shared_ptr<TGLayer>& original)
{
    // An existing layer is returned as it is; only a new one takes the look of `original`, which
    // may be null.
    if (const LayerPtr layer = FindPasteLayer(db, name))
        return layer;
    const LayerPtr layer = db->NewLayer();
    layer->SetName(name); // so that the next paste finds it
    if (original)
        TakeLook(*layer, *original);
    db->PostStateChangeNotification(QStringLiteral("TGDBLayerStateChangedNotification"));
    return layer;
}

void TakeLook(TGLayer& layer, const TGLayer& original)
{
    layer.SetPrintable(original.Printable());
    layer.SetAlpha(original.Alpha());
    // Without a custom color the new layer keeps the one it was created with.
    if (original.LayerHasCustomColor())
        layer.SetColor(original.Color());
}

std::shared_ptr<TGLayer> LayerForReference(TGPtr<TGDB> db, const TGObject& reference, TGPtr<TGDB> source)
{
    const LayerPtr current = db->CurrentLayer();
    std::vector<LayerPtr>& layers = *db->Layers();
    // Where the next missing layer goes. With layers A, B, C and B current, a missing X is
    // appended and rotated to index 1, giving A, X, B, C. The place then becomes 2, so a missing Y
    // follows directly after X.
    auto place = std::ptrdiff_t(db->CurrentLayerIndex());
    for (const QString& name : reference.ReferenceData().LayerNames()) {
        LayerPtr layer = FindPasteLayer(db, name);
        if (!layer) {
            layer = NewPasteLayer(db, name, source ? source->FindLayer(name) : nullptr);
            // Relies on the new layer being the last in the list.
            std::rotate(layers.begin() + place, layers.end() - 1, layers.end());
            // The rotation moves the current layer, so its index has to be looked up again.
            db->SetCurrentLayerIndex__(db->FindLayerIndex(current->LayerID()));
            db->PostStateChangeNotification(QStringLiteral("TGDBLayerStateChangedNotification"));
        }
        // The maximum keeps the place from moving back down when a named layer already lies
        // further below.
        place = std::max(place, std::ranges::find(layers, layer) - layers.begin() + 1);
    }
    return NewPasteLayer(db, ReferencesLayerName());
}
