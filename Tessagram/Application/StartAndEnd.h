#pragma once

#include <QStringList>

/// Starts the program in a fixed order of steps, up to the windows of these files or of a new drawing. From
/// then on, saves the settings whenever a drawing closes and when the application is about to quit. Call it
/// before the event loop.
void StartTessagram(const QStringList& files = {});
/// Makes the program ask about unsaved changes when the system ends the session. Call it only if the event
/// loop runs afterwards: without one, the program could not be ended.
void EndWithTheSession();
