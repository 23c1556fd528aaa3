#pragma once

#include "Platform/Bundle.h"

class TGExternal;

// Access to the resources in Resources/TessagramProTools.

/// Null until the program has started the plug-in.
TGExternal* OurExternal();
const Platform::Bundle& OurBundle();
/// Without a trailing slash.
QString OurResourcePath();
/// Returns the key itself if the string table has no entry for it.
QString GetLocalizedNSString(const QString& key);
