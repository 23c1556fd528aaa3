#pragma once

#include "QuorCommon/TGPtr.h"

#include <functional>

class TGDB;
class TGObject;
class ToolModeRec;

// What the procedures of the tools that transform points share.

/// Runs a PointTransform's MarchingAntsLoop on the area, and gives its answer.
using AreaTransform = std::function<bool(const TGObject& area)>;

/// Lets the user draw an area, a rectangle or with Option a polygon, and hands it over. Shift selects
/// objects, and so does any click while `selectedOnly` finds none. True when something was selected or
/// placed.
bool PressWithPointsTool(TGPtr<TGDB> db, bool selectedOnly, const AreaTransform& transform);
/// A shake of the mouse flips the flag.
void HoverWithPointsTool(TGPtr<TGDB> db, bool active, bool& selectedOnly);
/// With the mode of a tool that has one.
void SetPointsToolCursor(bool selectedOnly, const ToolModeRec* mode = nullptr);
