#pragma once

// The palette's present tool, as far as the drawing database needs it. Without a palette there is none.

/// Whether the present tool allows picking or needs a selection.
bool CurrentToolWorksOnSelection();
/// Makes the selection tool current.
void SelectSelectionTool();
