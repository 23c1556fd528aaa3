#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGObjectSpec.h"

#include <functional>
#include <vector>

class TGDB;
class TGObject;

/// Puts what the function makes of each object in its place, selected, back to front; an object of which it
/// makes nothing stays as it is. All in one undo step, which is opened only when there is something to
/// replace, and in time proportional to their number. The objects come list by list and in each from back to
/// front. False when all have stayed.
bool ReplaceObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects,
                    const std::function<std::vector<TGObject>(const TGObject&)>& pieces);
