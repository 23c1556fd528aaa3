#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Changes gPeople at once; there is nothing to cancel.
void DoPeopleToolDialog(TGPtr<TGDB> db);
