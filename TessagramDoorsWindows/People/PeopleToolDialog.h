#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Changes gPeople immediately, so that there is nothing to cancel.
void DoPeopleToolDialog(TGPtr<TGDB> db);
