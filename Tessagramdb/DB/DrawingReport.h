#pragma once

#include "QuorCommon/TGPtr.h"

#include <iosfwd>
#include <string>

class QString;
class QUrl;
class TGDB;
class TGObjectSpec;

// Texts for the log that describe the contents of a drawing.

enum class TGReportScope : int { selected = 0, selection = 1, currentLayer = 2, entireDrawing = 3 };

/// Lists all objects with their kind and bounds. Members of groups and symbols are indented.
std::string DumpObjects(TGPtr<TGDB> db, TGReportScope scope);
/// Contains one line for each layer.
std::string DrawingLayerSummary(TGPtr<TGDB> db);
void PrintObjectName(const TGObjectSpec& object, std::ostream& out);

/// Returns the version from the Info.plist in a plug-in's resource folder, or an empty string if there is
/// none.
QString GetXTNLVersionString(const QUrl& bundle);
/// Returns "unknown version", since the library does not know which program has loaded it.
QString GetAppVersionString();
std::string AppVersionString();
QString GetSysVersionString();
