#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <functional>
#include <vector>

class TGDB;
class TGObject;

// The click with Option and Shift by which a tool turns another object into one of its own, in one undo step.
// The result is that of the tool's mouse-down.

/// What the tool makes of the object takes its place. An empty object refuses, with a beep.
bool DoConvertObject(TGPtr<TGDB> db, TGPoint where, const std::function<TGObject(const TGObject&)>& convert);

/// The same for what is several objects. The first of them lies behind the others.
bool DoConvertObjects(TGPtr<TGDB> db, TGPoint where,
                      const std::function<std::vector<TGObject>(const TGObject&)>& convert);

/// A press of a tool that draws and converts: with Shift alone it leaves the tool.
bool DrawOrConvert(const std::function<bool()>& draw, const std::function<bool()>& convert);
/// The cursor of such a tool.
void SetDrawOrConvertCursor();

struct ShapeConversion
{
    std::vector<TGObjectType> from;
    TGObjectType unturned;
    TGObjectType turned;
    /// Gives the new object what its kind has beyond attributes, rectangle and rotation.
    std::function<void(TGObject&)> finish = {};
};

bool DoConvertShape(TGPtr<TGDB> db, TGPoint where, const ShapeConversion& conversion);

/// Of a round rectangle or an oval.
bool DoConvertToRect(TGPtr<TGDB> db, TGPoint where);
/// Of any rectangle, or of an arc's whole ellipse.
bool DoConvertToOval(TGPtr<TGDB> db, TGPoint where);
/// Of an oval.
bool DoConvertToArc(TGPtr<TGDB> db, TGPoint where);
