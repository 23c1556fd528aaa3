#pragma once

#include "Kitextras/RGBColor.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObjectType.h"

class TGDB;
class TGObject;

// What the tools carry over from one object to another.

/// The whole attribute record. Flags, elevation, text style and the members of a group stay.
void SetAttrLike(const TGObject& source, TGObject& target);
/// A new object of that kind, without geometry yet, that has the model's attributes.
TGObject NewObjectLike(const TGObject& model, TGObjectType kind);
TGObject NewLineLike(const TGObject& model, TGPoint from, TGPoint to);

/// For what is drawn at a shape, and only looks like its outline: it takes over the pen, or a black one where
/// the shape has none, and arrowheads from a line alone. A fill would show once it is joined to something.
TGObject NewEdgeLike(const TGObject& shape, TGObjectType kind);
/// With its pattern and colour.
void FillWithPen(TGObject& object);
/// Of a text the colour of its letters; of groups that of every member.
void SetObjectPenColor(RGBColor color, TGObject& object);
/// Whether the layer has a colour of its own; only then is `color` set.
bool UseLayerColor(const TGPtr<TGDB>& db, int layer, RGBColor& color);

/// The height of an object above the plan, kept in its object data and saved with the drawing.
void StoreZElevation(double elevation, TGObject* object);
bool HasZElevation(const TGObject* object, double& elevation);
/// Nothing happens when the source has none.
void TransferZElevation(const TGObject* source, TGObject* target);
