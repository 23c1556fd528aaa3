/*
 * Answers as if no tool were chosen: selection is refused, setters do nothing.
 */
#include "Tessagramdb/Commands/PaletteTools.h"

bool CurrentToolWorksOnSelection()
{
    return false;
}

void SelectSelectionTool() {}

void SetCurrentAttributesForTool(TGPtr<TGDB>) {}

void SetCurrentAttributesForObject(TGPtr<TGDB>, const TGObjectSpec&) {}
