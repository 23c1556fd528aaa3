/*
 * Answers for a missing palette: the query is constantly false and the request does nothing.
 */
#include "Tessagramdb/PaletteTools.h"

bool CurrentToolWorksOnSelection()
{
    return false;
}

void SelectSelectionTool() {}
