#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

// Tests for iterating over objects. None accepts a deleted or hidden object, or an index outside its list.
// "NonRef" also excludes references to other drawings.

bool AllVisUnlockedObjects(const TGObject* object);
bool AllVisUnlockedObjects(long index, const TGObjectList& list);
bool AllVisNonRefObjs(const TGObject* object);
bool AllVisNonRefObjs(long index, const TGObjectList& list);
bool AllVisUnlockedNonRefObjs(const TGObject* object);
bool AllVisUnlockedNonRefObjs(long index, const TGObjectList& list);
bool SelectedUnlockedObjects(const TGObject* object);
bool SelectedUnlockedObjects(long index, const TGObjectList& list);
bool SelectedUnlockedNonRefObjs(const TGObject* object);
bool SelectedUnlockedNonRefObjs(long index, const TGObjectList& list);

/// For tests with an index: returns null if the index is outside the list.
const TGObject* ListEntry(long index, const TGObjectList& list);
