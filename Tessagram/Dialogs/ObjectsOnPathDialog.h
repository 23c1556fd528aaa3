#pragma once

#include "Tessagramdb/Operations/ObjsOnPath.h"

/// Lets the user edit that tool's options; true for OK, which stores them.
bool ModalObjsOnPath(PathToolType tool);
