#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Freehand/Squiggle.h"

#include <functional>
#include <vector>

class TGDB;
class TGObject;
class TGObjectSpec;

/// Whether the object itself can be redrawn as a squiggle: lines, shapes and splines, but no other groups.
bool CanSquiggle(const TGObject& object);
/// Returns the strokes that replace a shape, from back to front, with their ink blots. Returns nothing if the
/// shape must stay as it is.
std::vector<TGObject> SquigglePieces(const TGObject& object, Squiggle& squiggle);

/// Returns one object that replaces `object`: a stroke, a group of strokes, or a group in which the members
/// that pass `isMeant` have become strokes, at any depth. Returns an empty object if nothing changes.
TGObject SquiggleObject(const TGObject& object, Squiggle& squiggle,
                        const std::function<bool(const TGObject&)>& isMeant);

/// The menu command. Replaces each selected object with its strokes, which are not grouped.
void DoSquiggleCmd(TGPtr<TGDB> db);
