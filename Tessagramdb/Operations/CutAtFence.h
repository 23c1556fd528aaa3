#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

/// What goes after the cut; the values of the preference. Any other deletes nothing.
enum class FenceCutMode : int { deleteOutside = 0, deleteInside = 1, cutOnly = 2 };

/// Cuts what crosses the rectangle's edges, in one undo step. Locked objects stay as they are, and a fence
/// without width or height only cuts. The fence's own rectangle, if it is added, is selected.
void CutAtFence(TGPtr<TGDB> db, const TGRect& fence, FenceCutMode mode, bool addFence);

TGObject CreateFenceObject(const TGRect& fence);
