#pragma once

class QString;

/// Prepares the drawing library. Call it once at the application's start, before the palette is created and
/// plug-ins are loaded. A step that fails reports its error, and the remaining steps still run.
void ITGApplication();

/// Creates this folder among the user's files of the program, if it does not exist.
void CreateAppSiblingFolder(const QString& name);

/// If the whole selection is on one layer, makes that layer current. Returns false if no drawing is open.
bool HandleGotoLayer(const QString& name, long parameter);
