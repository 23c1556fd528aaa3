#pragma once

#include <QString>

// Whether there is a newer version. It is asked only when the user says so.
//
// The maker's server holds "TSGRM_versions.txt": a line for each version, of fields in double quotes with
// commas between them. The first field names the program, the second its version; others are passed over.
//
//     "Tessagram","10.1.2","Faster hatches"

/// The preference with the address of the folder that holds the list. Without it the command is in no menu.
inline constexpr QLatin1String kUpdateServerKey{"UpdateServerURL"};

/// Fetches the list, and tells the user the outcome.
void CheckForUpdates();
