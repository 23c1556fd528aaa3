#pragma once

#include "Platform/Bundle.h"

class TGExternal;

// How the tools of this plug-in reach what lies in Resources/TessagramDoorsWindows.

/// The external is kept alive from here on.
void InitializePluginBundle(TGExternal* external);
/// The current external where the plug-in has not been started.
TGExternal* OurExternal();

const Platform::Bundle& OurBundle();
// Resources lie in the bundle's root. Neither path has a slash at its end.
QString FullBundlePath();
QString OurResourcePath();

// The key itself where the string table does not hold it.
QString GetLocalizedNSString(const QString& key);
QString GetLocalizedCStr255(const QString& key);
