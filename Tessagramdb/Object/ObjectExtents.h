#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

/// The area that a line, a dimension line or a guide line covers, its end marks included.
TGRect CalcLineExtents(TGPtr<TGDB> db, const TGObject* object);
