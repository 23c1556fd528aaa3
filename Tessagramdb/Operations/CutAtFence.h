#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

/// What is deleted after the cut: the values of the preference. Other values delete nothing.
enum class FenceCutMode : int { deleteOutside = 0, deleteInside = 1, cutOnly = 2 };

/// Cuts all objects that cross the edges of the rectangle, in one undo step. Locked objects don't change, and
/// a fence without width or height only cuts. If `addFence` is set, adds the rectangle of the fence,
/// selected.
void CutAtFence(TGPtr<TGDB> db, const TGRect& fence, FenceCutMode mode, bool addFence);

TGObject CreateFenceObject(const TGRect& fence);
