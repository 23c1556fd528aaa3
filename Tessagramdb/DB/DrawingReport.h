#pragma once

#include "QuorCommon/TGPtr.h"

#include <string>

class TGDB;

// Texts for the log, when somebody wants to know what a drawing really holds.

enum class TGReportScope : int { selected = 0, selection = 1, currentLayer = 2, entireDrawing = 3 };

/// Every object with its kind and bounds, members of groups and symbols indented.
std::string DumpObjects(TGPtr<TGDB> db, TGReportScope scope);
/// One line a layer.
std::string DrawingLayerSummary(TGPtr<TGDB> db);
