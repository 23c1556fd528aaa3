#pragma once

/// Takes the tools that the user does not want out of their rows in the palettes, and puts the others back.
/// All keep their keys.
void ShowOfferedTools();
