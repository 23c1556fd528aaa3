#pragma once

/// Asks for a name, and puts the current gradient into the library under it.
void SaveCurrentGradientAs();
/// Lets the user choose gradients of the library, and deletes them. The current one stays current.
void DeleteSavedGradients();
