#pragma once

#include "Tessagramdb/Dimensions/DimensionLayout.h"

#include <optional>

/// Empty if the object is not a dimension.
std::optional<DimensionKind> KindOf(const TGObject& object);
/// Empty if the current tool makes no dimensions.
std::optional<DimensionKind> KindOfCurrentTool();
