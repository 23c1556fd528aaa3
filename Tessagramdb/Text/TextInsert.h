#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

/// Appends a closed Bezier object for each contour of the letters, and selects it.
void ConvertTextToTGObjectOutlines(TGPtr<TGDB> db, const TGObject* text, TGObjectList list);
/// Converts the selected texts to outlines on the same layers, in one undo step.
void ConvertSelectedTextToOutlines(TGPtr<TGDB> db);
