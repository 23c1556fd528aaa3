#pragma once

#include "Tessagramdb/Commands/TGKeyCommand.h"

#include <iosfwd>

// Reads key commands from text. Both functions stop at the first incomplete command, and keep those before
// it.

/// The first line of a key-command file of the previous version.
inline constexpr char kLegacyKeyCommandsHeader[] = "*Kvz Tessagram Commands 2.0";

/// Reads the commands of such a file and converts them to the current numbers and names. The first line must
/// already have been read.
TGKeyCommandList ReadCommandsFromStream(std::istream& stream);

/// Appends the commands from a text such as "*M 1 2 1903 6 0.5 pt", without shortcuts.
void UnflattenMultipleCommand(const QString& text, TGKeyCommandList& list);
