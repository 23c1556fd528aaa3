#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <functional>
#include <memory>

class MoveDraw;
class TGDB;

void SetMoveToolCursor();

/// The press of Linear Move and of the tools that work like it.
bool PressWithMoveTool(TGPtr<TGDB> db, TGPoint click, const std::function<std::unique_ptr<MoveDraw>()>& make);
