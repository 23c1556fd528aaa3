#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObjectType.h"

class TGDB;
class TGObject;

// Stores the results of tools and commands in the drawing: as selected copies, in the undo step that the
// caller has opened.

/// Sets all attributes of the current tool. If there is none, the object keeps its own.
void ApplyToolAttributesToObject(TGObject& object);
/// Creates an object of the kind with the attributes of the current tool.
TGObject NewToolObject(TGObjectType kind);
TGObject NewToolLine(TGPoint from, TGPoint to);
/// For parts that never end in an arrow, such as extension lines.
TGObject NewObjectWithoutArrows(TGObjectType kind);

inline const QString kOnOneLine =
    QStringLiteral("Both corners are on one line: zoom in, or hold Ctrl to ignore snaps. To stretch a shape, "
                   "choose the Selection Tool");
/// Whether a rectangle or oval of any kind has no width or no height, as when both corners snap to the same
/// line. It would look like that line, so the caller must not store it. Also explains this in Tool Settings.
bool SayIfFlat(const TGObject& shape, const QString& explanation = kOnOneLine);

/// Adds the object in front of all others in the list. Without a drawing, it is not selected, and nothing is
/// repainted. If guide lines or dimensions are hidden and the object is one, they are shown again.
void SetObject(TGPtr<TGDB> db, TGObjectList list, const TGObject& object);
/// Adds the object to the drawing's current list. Does nothing without a drawing.
void SetObject(TGPtr<TGDB> db, const TGObject& object);

/// Selects the object and, with a drawing, repaints it.
void ShowItem(TGPtr<TGDB> db, const TGObjectSpec& object);

/// Stores the object with the attributes of `model`: at the end of its list if `after` is set, otherwise at
/// the index of `model`, which moves up by one. `model` then refers to the new object.
void AddObjectAdoptingAttributesOfSpec(TGObject object, TGObjectSpec model, bool after);
