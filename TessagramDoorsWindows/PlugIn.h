#pragma once

#include "Platform/Bundle.h"

class TGExternal;

// Access to the resources in Resources/TessagramDoorsWindows.

/// Keeps the external alive until the program ends.
void InitializePluginBundle(TGExternal* external);
/// Returns the current external if the plug-in has not been started.
TGExternal* OurExternal();

const Platform::Bundle& OurBundle();
// Resources are in the root of the bundle. Neither path has a trailing slash.
QString FullBundlePath();
QString OurResourcePath();

// Both return the key itself if the string table has no entry for it.
QString GetLocalizedNSString(const QString& key);
QString GetLocalizedCStr255(const QString& key);
