#pragma once

#include "Tessagramdb/Commands/TGKeyCommand.h"

#include <iosfwd>

// Key commands written as text. Both readers stop at the first command that cannot be read whole, and keep
// those before it.

/// The first line of a key-command file of the previous version.
inline constexpr char kLegacyKeyCommandsHeader[] = "*Kvz Tessagram Commands 2.0";

/// The commands of such a file, with the numbers and names of today. The stream stands after the first line.
TGKeyCommandList ReadCommandsFromStream(std::istream& stream);

/// Appends the commands, without shortcuts, of a text such as "*M 1 2 1903 6 0.5 pt".
void UnflattenMultipleCommand(const QString& text, TGKeyCommandList& list);
