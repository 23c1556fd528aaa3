#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <cstdint>

class TGDB;
class TGObject;

// Selecting only changes the flags of objects. The caller must repaint the handles and update the selection
// count.

/// Which objects a rectangle selects. Any other number selects none.
enum class SelectionType : std::int32_t {
    enclosed = 0, ///< objects completely inside
    touching = 1, ///< also objects that it touches
};

extern SelectionType gCurSelMode;
void SetSelectMode(SelectionType mode);
SelectionType CurrentSelectMode();

void SelObject(TGObject* object);
void SelObject(long index, TGObjectList list);
void SelObject(const TGObjectSpec& object);
void DeSelObject(long index, TGObjectList list);
void DeSelObject(const TGObjectSpec& object);
void SetSelect(long index, TGObjectList list, bool selected);

/// Selects objects by their extents, on the layers that commands work on. With `toggle`, deselects those that
/// were selected. Returns the extents of all changed objects.
TGRect SelectRect(TGPtr<TGDB> db, bool toggle, SelectionType type, const TGRect& rect);
