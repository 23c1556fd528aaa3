#pragma once

#include "QuorCommon/TGPtr.h"

#include <iosfwd>
#include <string>

class QString;
class QUrl;
class TGDB;
class TGObjectSpec;

// Texts for the log, when somebody wants to know what a drawing really holds.

enum class TGReportScope : int { selected = 0, selection = 1, currentLayer = 2, entireDrawing = 3 };

/// Every object with its kind and bounds, members of groups and symbols indented.
std::string DumpObjects(TGPtr<TGDB> db, TGReportScope scope);
/// One line a layer.
std::string DrawingLayerSummary(TGPtr<TGDB> db);
void PrintObjectName(const TGObjectSpec& object, std::ostream& out);

/// What the Info.plist in a plug-in's folder of resources says; empty when it says nothing.
QString GetXTNLVersionString(const QUrl& bundle);
/// The library does not know which program has loaded it: "unknown version".
QString GetAppVersionString();
std::string AppVersionString();
QString GetSysVersionString();
