#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Checks the selected texts or, when there are none, all that commands reach, those in groups too. The
/// corrections are one undo step. Cancel drops those of the text at hand, and keeps the earlier ones.
void RunSpellCheck(TGPtr<TGDB> db);
