#include "Tessagramdb/Attributes/Changes/PaletteAttributes.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/ToolFamilies.h"
#include "Tessagramdb/DB/TGKeyStep.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

namespace {

// The preference ToolAttributesScope; anything larger means the current tool's logical group.
constexpr int kCurrentToolOnly = 0;
constexpr int kAllTools = 1;

/// They make nothing with attributes of their own.
constexpr TGToolID kToolsWithoutAttributes[] = {selectionToolID, symbolToolID, trimExtendLineToolID,
                                                breakToolID};

/// Who picks a fill colour for all tools means what encloses something, as with selected objects: not the
/// ground of texts and dimensions, nor the swings of doors.
bool DrawsShapes(const TGPickboardItem& tool)
{
    // Lines, texts and dimensions have no control for a hatch.
    return (tool.Capabilities() & kHatchControl) && !DrawsOpenCurves(tool.ToolID());
}

void ChangeAttrRec(short code, TGPickboardItem& tool, const TGAttributeRec& values)
{
    TGAttributeRec attributes = tool.Attributes();
    // A gradient is drawn in place of the pattern.
    if (code == kChangeFillPattern && values.FillPattern() != attributes.FillPattern())
        attributes.SetGradient(nullptr);
    ChangeAttribute(code, values, attributes);
    tool.SetAttributes(attributes);
}

/// Those of all palettes, open or not.
template <typename Filter>
void ChangeTools(short code, const TGAttributeRec& values, Filter accepts)
{
    for (const TGPickboardItemRef& tool : TGPickboard::GlobalToolList()) {
        if ((tool->ToolProperties() & kToolIsALook) || !accepts(*tool))
            continue;
        const bool fills = code == kChangeFillColor && gColorIsChosen && DrawsShapes(*tool);
        const QScopedValueRollback asForOne(gOneSelected, fills);
        ChangeAttrRec(code, *tool, values);
    }
}

} // namespace

void ChangePaletteAttributes(short code, const TGAttributeRec& values)
{
    const int scope = TGUserDefaults::ToolAttributesScope();
    const TGPickboardItemRef current = CurrentTool();
    // It comes first and by itself: it may be in another palette.
    if (current && !current->ToolID().IsOneOf(kToolsWithoutAttributes)) {
        // As for a single object: whoever picks a colour for this tool wants to see it.
        const QScopedValueRollback one(gOneSelected, true);
        ChangeAttrRec(code, *current, values);
    }
    if (scope == kAllTools || TGKeyStep::HasModifierOfMouse(BMU::kShiftKey)) {
        ChangeTools(code, values, [](const TGPickboardItem&) { return true; });
    } else if (current && scope > kCurrentToolOnly) {
        ChangeTools(code, values, [&](const TGPickboardItem& tool) {
            return tool.LogicalToolGroup() == current->LogicalToolGroup();
        });
    }
}
