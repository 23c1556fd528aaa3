#pragma once

#include "Tessagramdb/Dimensions/DimensionLayout.h"

#include <optional>

/// Nothing for what is no dimension.
std::optional<DimensionKind> KindOf(const TGObject& object);
/// Nothing for a tool that makes none.
std::optional<DimensionKind> KindOfCurrentTool();
