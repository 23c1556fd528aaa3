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

/// Fills an empty menu. Its entries are the main menu's own items, so they do and show the same; those that
/// the main menu lacks are left out. The object is the one under the pointer. The palette's menu needs no
/// drawing.
void BuildContextMenu(TGPtr<TGDB> db, QMenu* menu, TGContextType type, const TGObjectSpec& object = {});
