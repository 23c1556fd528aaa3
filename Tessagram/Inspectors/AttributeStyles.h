#pragma once

#include "QuorCommon/TGPtr.h"

class QMenu;
class TGDB;

/// Fills the menu that saves, applies, edits and deletes the named attribute styles.
void FillAttributeStylesMenu(TGPtr<TGDB> db, QMenu& menu);
