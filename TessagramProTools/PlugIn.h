#pragma once

#include "Platform/Bundle.h"

class TGExternal;

// How the tools of this plug-in reach what lies in Resources/TessagramProTools.

/// Null until the program has started the plug-in.
TGExternal* OurExternal();
const Platform::Bundle& OurBundle();
/// Without a slash at its end.
QString OurResourcePath();
/// The key itself where the string table does not hold it.
QString GetLocalizedNSString(const QString& key);
