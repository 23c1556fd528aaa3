#include "Tessagramdb/Attributes/Changes/PaletteAttributes.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/ToolFamilies.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGKeyStep.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

namespace {

// Values of the preference ToolAttributesScope. Larger values mean the logical group of the current tool.
constexpr int kCurrentToolOnly = 0;
constexpr int kAllTools = 1;

/// These tools draw nothing with attributes of their own.
constexpr TGToolID kToolsWithoutAttributes[] = {selectionToolID, symbolToolID, trimExtendLineToolID,
                                                breakToolID};

/// Whether a fill color that is chosen for all tools makes the tool fill its shapes, too. As with selected
/// objects, text, dimensions and door swings stay unfilled.
bool DrawsShapes(const TGPickboardItem& tool)
{
    // Lines, texts and dimensions have no control for a hatch.
    return (tool.Capabilities() & kHatchControl) && !DrawsOpenCurves(tool.ToolID());
}

TGAttributeRec Changed(TGAttributeRec attributes, short code, const TGAttributeRec& values)
{
    // A gradient would hide the new pattern.
    if (code == kChangeFillPattern && values.FillPattern() != attributes.FillPattern())
        attributes.SetGradient(nullptr);
    ChangeAttribute(code, values, attributes);
    return attributes;
}

/// Changes the tools of all palettes, open or closed.
template <typename Filter>
void ChangeTools(short code, const TGAttributeRec& values, Filter accepts)
{
    for (const TGPickboardItemRef& tool : TGPickboard::GlobalToolList()) {
        if ((tool->ToolProperties() & kToolIsALook) || !accepts(*tool))
            continue;
        const bool fills = code == kChangeFillColor && gColorIsChosen && DrawsShapes(*tool);
        const QScopedValueRollback asForOne(gOneSelected, fills);
        tool->TakeLook(Changed(tool->Attributes(), code, values));
    }
}

} // namespace

void ChangePaletteAttributes(short code, const TGAttributeRec& values)
{
    const int scope = TGUserDefaults::ToolAttributesScope();
    const TGPickboardItemRef current = CurrentTool();
    // The current tool is changed separately, since it may be in another palette.
    if (current && !current->ToolID().IsOneOf(kToolsWithoutAttributes)) {
        // As for a single selected object, a new color is made visible at once.
        const QScopedValueRollback one(gOneSelected, true);
        current->SetAttributes(Changed(current->Attributes(), code, values));
    }
    const bool reachesAllTools = scope == kAllTools || TGKeyStep::HasModifierOfMouse(BMU::kShiftKey);
    if (reachesAllTools) {
        ChangeTools(code, values, [](const TGPickboardItem&) { return true; });
    } else if (current && scope > kCurrentToolOnly) {
        ChangeTools(code, values, [&](const TGPickboardItem& tool) {
            return tool.LogicalToolGroup() == current->LogicalToolGroup();
        });
    }
    SayUntilNextPress(u"Nothing is selected. To change all tools, hold Shift"_qs,
                      !reachesAllTools && scope == kCurrentToolOnly && current &&
                          current->ToolID() == selectionToolID);
}
