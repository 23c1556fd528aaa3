#pragma once

#include "Tessagramdb/Operations/ObjsOnPath.h"

/// Shows the options of that tool. Returns true for OK, which stores them.
bool ModalObjsOnPath(PathToolType tool);
