#pragma once

class QString;

/// Prepares the drawing library: once, at the application's start, before the palette and the plug-ins. A
/// step that fails says so itself, and the others still run.
void ITGApplication();

/// Makes a folder of that name among the user's own files of the program, unless it is there.
void CreateAppSiblingFolder(const QString& name);

/// Makes the layer of the selection the current one, when all of it lies on one layer. False when no drawing
/// is open.
bool HandleGotoLayer(const QString& name, long parameter);
