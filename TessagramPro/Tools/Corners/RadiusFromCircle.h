#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class ToolModeRec;

/// A click on a circle or circular arc takes its radius into a tool's settings, to scale and on paper. True
/// also for a near miss, which sounds; anything else beeps. A tool whose mode 0 is the fixed radius goes on
/// with the one that was taken.
bool TakeRadiusFromCircle(TGPtr<TGDB> db, double& global, double& onPaper, ToolModeRec* mode = nullptr);
