#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGStrokeworks;

// Feedback while the user moves or stretches the selection: draws copies of the selected objects at their new
// position. Does not change the drawing.

void DrawSelection(TGStrokeworks* env, TGPtr<TGDB> db);
void DrawOffsetSelection(TGStrokeworks* env, TGPtr<TGDB> db, TGPoint offset);
void DrawOffsetObj(TGStrokeworks* env, const TGObject* object, TGPoint offset);
void DrawMappedSelection(TGStrokeworks* env, TGPtr<TGDB> db, const TGRect& from, const TGRect& to);
/// Returns the largest area that DrawMappedSelection() can cover.
TGRect MappedSelectionPixelBounds(TGPtr<TGDB> db, const TGRect& from, const TGRect& to);
