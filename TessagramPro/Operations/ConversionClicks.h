#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <functional>
#include <vector>

class TGDB;
class TGObject;

// A click with Alt and Shift converts another object to the tool's own kind, in one undo step. The tool's
// press procedure must return the result of these functions.

/// Replaces the clicked object with the result of `convert`. If that is empty, beeps and does not change
/// anything.
bool DoConvertObject(TGPtr<TGDB> db, TGPoint where, const std::function<TGObject(const TGObject&)>& convert);

/// The same for a conversion to several objects. The first of them is the rearmost.
bool DoConvertObjects(TGPtr<TGDB> db, TGPoint where,
                      const std::function<std::vector<TGObject>(const TGObject&)>& convert);

/// Handles a press of a tool that draws and converts. With Shift alone, returns to the Selection Tool.
bool DrawOrConvert(const std::function<bool()>& draw, const std::function<bool()>& convert);
/// Sets the cursor of such a tool.
void SetDrawOrConvertCursor();

struct ShapeConversion
{
    std::vector<TGObjectType> from;
    TGObjectType unturned;
    TGObjectType turned;
    /// Sets what the new kind of object needs in addition to attributes, rectangle and rotation.
    std::function<void(TGObject&)> finish = {};
};

bool DoConvertShape(TGPtr<TGDB> db, TGPoint where, const ShapeConversion& conversion);

/// Converts a rounded rectangle or an oval.
bool DoConvertToRect(TGPtr<TGDB> db, TGPoint where);
/// Converts any rectangle, or an arc, which becomes a whole ellipse.
bool DoConvertToOval(TGPtr<TGDB> db, TGPoint where);
/// Converts an oval.
bool DoConvertToArc(TGPtr<TGDB> db, TGPoint where);
