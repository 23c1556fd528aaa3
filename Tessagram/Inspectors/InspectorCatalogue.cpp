/*
 * Holds the fixed table of inspectors, and answers lookups in it. A kind is listed only if a
 * factory is registered under its identifier, and this is tested anew at each call, so an
 * inspector registered later appears in the next list. The pointers handed out refer to the static
 * table and needn't be released.
 */
#include "Tessagram/Inspectors/InspectorCatalogue.h"

#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/LocalizedText.h"

namespace {

using namespace TGAssignedUUID;

// The order of the rows determines both place() and the order of InspectorCatalogue(). Rows
// without a tab can't float. The flag at the end of the first row makes its wrapper create the
// inspector at once instead of when it is first shown.
constexpr InspectorKind kKinds[] = {
    {editViewID, "TGEditViewController", "Edit", "Object", objectTabID, true},
    {attributeSettingsID, "TGAttributesView", "Attributes", "Object", objectTabID},
    {shadowSettingsID, "TGShadowSettingsView", "Shadow", "Object", objectTabID},
    {moveSettingsID, "TGMoveSettingsView", "Move", "Object", objectTabID},
    // Last, since it grows when a dimension is selected, and would move the others away from the pointer.
    {dimensionSettingsID, "TGDimensionSettingsView", "Dimension", "Object", objectTabID},
    {layerViewID, "TGLayerViewController", "Layer", "Layer", layerTabID},
    {referenceViewID, "TGReferenceManagerView", "References", "Object", referencesTabID},
    {symbolViewID, "TGDrawingSymbolsView", "Symbol", "Symbol", symbolTabID},
    {drawingSetupUnitsID, "TGDrawingSetupUnitsView", "Units", "Drawing"},
    {drawingSetupDimensionsID, "TGDrawingSetupDimensionsView", "Dimensions", "Drawing"},
    {drawingSetupSnapID, "TGDrawingSetupSnapView", "Snap", "Drawing"},
    {drawingSetupShowID, "TGDrawingSetupShowView", "Show", "Drawing"},
    {drawingSetupSizeID, "TGDrawingSetupSizeView", "Size", "Drawing"},
};

} // namespace

// Valid only for an element of kKinds itself, not for a copy, since it subtracts addresses. The
// result for the Shadow row is 2.
int InspectorKind::place() const
{
    return int(this - kKinds);
}

QString InspectorKind::name() const
{
    return LocalizedText(QString::fromUtf8(titleKey), QString::fromUtf8(table));
}

QString InspectorKind::category() const
{
    return LocalizedText(QString::fromUtf8(categoryKey), QString::fromUtf8(table));
}

// A factory must be registered for the identifier, which holds for the kinds from
// InspectorCatalogue().
std::unique_ptr<TGObjectInspectorView> InspectorKind::controllerWithDB(TGPtr<TGDB> db) const
{
    std::unique_ptr<TGObjectInspectorView> controller = InspectorFactories().Make(uuidString);
    controller->setDb(db);
    return controller;
}

std::vector<const InspectorKind*> InspectorCatalogue()
{
    std::vector<const InspectorKind*> kinds;
    for (const InspectorKind& kind : kKinds) {
        if (InspectorFactories().Contains(kind.uuidString))
            kinds.push_back(&kind);
    }
    return kinds;
}

const InspectorKind* FindInspectorKind(const QString& uuid)
{
    // Searches the filtered list, so a kind without a factory isn't found even though it has a row
    // in the table.
    for (const InspectorKind* kind : InspectorCatalogue()) {
        if (uuid.compare(kind->uuidString, Qt::CaseInsensitive) == 0)
            return kind;
    }
    return nullptr;
}

Platform::Registry<TGObjectInspectorView>& InspectorFactories()
{
    // Created at the first call, so that registrations made while static objects are being
    // constructed find it ready, whatever the order of the source files.
    static Platform::Registry<TGObjectInspectorView> factories;
    return factories;
}
