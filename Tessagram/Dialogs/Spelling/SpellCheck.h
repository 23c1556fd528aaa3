#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Checks the selected texts or, without any, all texts that commands apply to, even in groups. All
/// corrections are one undo step. Cancel discards the corrections of the current text, and keeps earlier
/// ones.
void RunSpellCheck(TGPtr<TGDB> db);
