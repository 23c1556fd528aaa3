#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;
class TGStrokeworks;

/// The hatch of an object, inside its outline. Lines and groups have none.
void DisplayHatches(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
