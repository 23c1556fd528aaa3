#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

/// Appends a closed Bezier object for each contour of the text's letters, and selects it.
void ConvertTextToTGObjectOutlines(TGPtr<TGDB> db, const TGObject* text, TGObjectList list);
/// Turns the selected texts into outlines, each on its own layer, as one undo step.
void ConvertSelectedTextToOutlines(TGPtr<TGDB> db);
