#pragma once

/// Asks for a name, and saves the current gradient in the library under it.
void SaveCurrentGradientAs();
/// Lets the user choose saved gradients, and deletes them. The current gradient stays current.
void DeleteSavedGradients();
