#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGObject;

// For callers without a drawing: objects are added in the current undo step of the active drawing.

void AppendObj(const TGObject& object, TGObjectList list);
void InsertObj(const TGObject& object, unsigned long index, TGObjectList list);
void InsertObj(const TGObject& object, const TGObjectSpec& place);

/// The number of objects that are not deleted, and of those that are. A group counts as one, plus its
/// members.
unsigned long CountList(const TGObjectList& list);
unsigned long CountListDeleted(const TGObjectList& list);
unsigned long CalcListSelectNum(TGObjectList list);
void CompactArr(TGObjectList list);

TGRect TGListBounds(TGObjectList list);
TGRect TGListPixelBounds(TGObjectList list, double zoom);
/// The area to repaint when the object changes.
TGRect CalcInvalRectOne(const TGObject& object, double zoom);

/// Whether the object is empty or too small to see at this zoom.
bool EmptyObject(const TGObject& object, double zoom);

/// Whether the object can be cropped: a bitmap, a picture or a placed PDF.
bool IsPicture(const TGObject& object);
