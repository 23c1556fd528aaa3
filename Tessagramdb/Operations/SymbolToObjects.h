#pragma once

#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGObject;

/// What a placed symbol shows, as objects of its own list, selected. They look as they did in it; its
/// dimensions say what they measure there.
std::vector<TGObject> ObjectsOfSymbol(const TGObjectSpec& instance);
