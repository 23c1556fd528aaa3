#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Freehand/Squiggle.h"

#include <functional>
#include <vector>

class TGDB;
class TGObject;
class TGObjectSpec;

/// Whether a squiggle can be drawn of the object itself: of lines, shapes and splines, not of other groups.
bool CanSquiggle(const TGObject& object);
/// The strokes that a shape becomes, back to front, with their ink blots. Empty when it is to stay.
std::vector<TGObject> SquigglePieces(const TGObject& object, Squiggle& squiggle);

/// As one object: a stroke, a group of strokes, or a group whose members have become strokes at any depth
/// where `isMeant` says so. An empty object when nothing is to change.
TGObject SquiggleObject(const TGObject& object, Squiggle& squiggle,
                        const std::function<bool(const TGObject&)>& isMeant);

/// The command: each selected object gives way to its strokes, which stay apart.
void DoSquiggleCmd(TGPtr<TGDB> db);
