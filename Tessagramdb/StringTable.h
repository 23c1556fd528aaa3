#pragma once

#include "Tessagramdb/LocalizedText.h"

/// One of the program's string tables, called like a function: `KeyCommandText("Menus")`.
struct StringTable
{
    const char* name;

    QString operator()(const QString& key) const { return LocalizedText(key, QString::fromLatin1(name)); }
};

// String tables that several folders use.
inline constexpr StringTable AttributeText{"TGAttributesView"};
inline constexpr StringTable KeyCommandText{"KeyCommands"};
inline constexpr StringTable LayerText{"TGLayerViewController"};
inline constexpr StringTable ReferenceText{"TGReferenceManagerView"};
