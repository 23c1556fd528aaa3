#pragma once

#include <QString>

#include <functional>

namespace Platform {

/// Runs the action in the event loop instead of terminating at once, when the system asks the program to
/// quit, its terminal is closed, or someone presses Ctrl+C there. Call this only once.
void OnTermination(std::function<void()> action);

/// Whether GNOME manages the session.
bool IsOnGNOME();

/// Makes GNOME's logout dialog name the program, and give this reason. The dialog then opens a second later,
/// unless the program cancels the logout before. An empty reason ends both. Doesn't wait, and does nothing on
/// other desktops.
void SetReasonAgainstLogout(const QString& reason);

} // namespace Platform
