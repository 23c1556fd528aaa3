#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class QMenu;
class TGDB;

/// What the pointer is over.
enum class TGContextType : std::int32_t {
    palette = 0,
    object = 1,
    ruler = 2,
    emptyCanvas = 3,
    application = 4,
    text = 5,
    guideLine = 6,
};

/// Fills an empty menu with items of the main menu, which keep their action and state. Commands without an
/// item in the main menu are left out. `object` is the object under the pointer. The palette's menu needs no
/// drawing.
void BuildContextMenu(TGPtr<TGDB> db, QMenu* menu, TGContextType type, const TGObjectSpec& object = {});
