#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// A click on a circle or circular arc takes its radius into a tool's settings, to scale and on paper. True
/// also for a near miss, which sounds; anything else beeps.
bool TakeRadiusFromCircle(TGPtr<TGDB> db, double& global, double& onPaper);
