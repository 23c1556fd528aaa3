#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

// Tests for walks. None passes an object that is deleted or hidden, or an index outside its list. "NonRef"
// leaves out references to other drawings.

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

/// For the tests that take an index: null outside the list.
const TGObject* ListEntry(long index, const TGObjectList& list);
