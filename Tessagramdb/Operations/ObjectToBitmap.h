#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// Replaces the selected objects with one bitmap that shows them on a transparent background, in one undo
/// step. Beeps if they are too large for a bitmap.
void ObjectToBitmap(TGPtr<TGDB> db);
