#pragma once

#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGObject;

/// Converts what a symbol instance shows to selected objects for the instance's list. They look the same as
/// in the symbol, but dimensions show what they measure in that list.
std::vector<TGObject> ObjectsOfSymbol(const TGObjectSpec& instance);
