#pragma once

#include <QString>

// Checks for a newer version, only when the user asks for it.
//
// The server provides "TSGRM_versions.txt" with one line for each version. Its fields are in double quotes,
// and separated by commas. The first field is the program, the second the version; the others are ignored.
//
//     "Tessagram","10.1.2","Faster hatches"

/// The preference with the address of the folder that contains the list. Without it, the command is not in
/// the menus.
inline constexpr QLatin1String kUpdateServerKey{"UpdateServerURL"};

/// Downloads the list and shows the result.
void CheckForUpdates();
