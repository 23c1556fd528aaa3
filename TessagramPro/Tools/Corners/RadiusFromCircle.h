#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class ToolModeRec;

/// Handles a click on a circle or circular arc: copies its radius to a tool's settings, to `global` at the
/// drawing's scale and to `onPaper` as it is on paper. Returns true also for a near miss, which plays a
/// sound; a click on anything else beeps. Pass `mode` if 0 stands for a fixed radius there: it is then set to
/// 0.
bool TakeRadiusFromCircle(TGPtr<TGDB> db, double& global, double& onPaper, ToolModeRec* mode = nullptr);
