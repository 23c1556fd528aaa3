#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <functional>
#include <memory>

class MoveDraw;
class TGDB;

void SetMoveToolCursor();

/// Handles a press with Linear Move, or with a tool that works like it.
bool PressWithMoveTool(TGPtr<TGDB> db, TGPoint click, const std::function<std::unique_ptr<MoveDraw>()>& make);
