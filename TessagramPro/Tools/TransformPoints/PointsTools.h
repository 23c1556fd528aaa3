#pragma once

#include "QuorCommon/TGPtr.h"

#include <functional>

class TGDB;
class TGObject;
class ToolModeRec;

// Shared by the tools that transform points.

/// Runs a PointTransform's MarchingAntsLoop on the area, and returns its result.
using AreaTransform = std::function<bool(const TGObject& area)>;

/// Lets the user draw an area, which is a rectangle or with Alt a polygon, and passes it to `transform`. With
/// Shift, selects objects instead. So does any click if `selectedOnly` is set and nothing is selected.
/// Returns true if something was selected or placed.
bool PressWithPointsTool(TGPtr<TGDB> db, bool selectedOnly, const AreaTransform& transform);
/// Shaking the mouse switches `selectedOnly`.
void HoverWithPointsTool(TGPtr<TGDB> db, bool active, bool& selectedOnly);
/// Pass `mode` if the tool has one.
void SetPointsToolCursor(bool selectedOnly, const ToolModeRec* mode = nullptr);
