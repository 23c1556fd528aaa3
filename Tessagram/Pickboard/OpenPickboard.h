#pragma once

/// Loads the application's palette and binds the built-in tools, once, before plug-ins bind theirs. Throws
/// std::invalid_argument when the description names a tool that there is not.
void OpenPickboard();
