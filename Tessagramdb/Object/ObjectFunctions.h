#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGObject;

// Lists for callers without a drawing at hand: what they store belongs to the active drawing's present step.

void AppendObj(const TGObject& object, TGObjectList list);
void InsertObj(const TGObject& object, unsigned long index, TGObjectList list);
void InsertObj(const TGObject& object, const TGObjectSpec& place);

/// The live objects, and the deleted ones. A group counts as one and its members.
unsigned long CountList(const TGObjectList& list);
unsigned long CountListDeleted(const TGObjectList& list);
unsigned long CalcListSelectNum(TGObjectList list);
void CompactArr(TGObjectList list);

TGRect TGListBounds(TGObjectList list);
TGRect TGListPixelBounds(TGObjectList list, double zoom);
/// What has to be drawn again when the object changes.
TGRect CalcInvalRectOne(const TGObject& object, double zoom);

/// Whether nothing of the object would be seen at the zoom.
bool EmptyObject(const TGObject& object, double zoom);

/// A bitmap, a picture or a placed PDF: what can be cropped.
bool IsPicture(const TGObject& object);
