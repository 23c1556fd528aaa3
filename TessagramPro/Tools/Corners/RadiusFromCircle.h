#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// A click on a circle or circular arc takes its radius into a tool's settings, to scale and on paper. True
/// when it has; anything else beeps.
bool TakeRadiusFromCircle(TGPtr<TGDB> db, double& global, double& onPaper);
