#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObjectSpec;

// The palette's present tool, as far as the drawing database needs it. Without a palette there is none, and
// nothing happens.

/// Whether the present tool allows picking or needs a selection.
bool CurrentToolWorksOnSelection();
/// Makes the selection tool current.
void SelectSelectionTool();

// What the attribute controls show and new objects get: the attributes of the present tool, or of an object.
void SetCurrentAttributesForTool(TGPtr<TGDB> db);
void SetCurrentAttributesForObject(TGPtr<TGDB> db, const TGObjectSpec& object);
