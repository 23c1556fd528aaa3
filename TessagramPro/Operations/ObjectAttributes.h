#pragma once

#include "Kitextras/RGBColor.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObjectType.h"

class TGDB;
class TGObject;

// Functions that copy properties from one object to another.

/// Copies the whole attribute record, but not flags, elevation, text style and the members of a group.
void SetAttrLike(const TGObject& source, TGObject& target);
/// Returns a new object of that kind with the model's attributes, but without geometry.
TGObject NewObjectLike(const TGObject& model, TGObjectType kind);
TGObject NewLineLike(const TGObject& model, TGPoint from, TGPoint to);

/// For something that is drawn along a shape and only has the look of its outline. It gets the shape's pen,
/// or a black one if the shape has none, and arrowheads only from a line. It gets no fill, which would become
/// visible if the user joined it to something.
TGObject NewEdgeLike(const TGObject& shape, TGObjectType kind);
/// Uses the pattern, the color and the opacity of the pen, in place of any other fill.
void FillWithPen(TGObject& object);
/// Also sets the color of a text, and that of all members of a group.
void SetObjectPenColor(RGBColor color, TGObject& object);
/// Whether the layer has its own color. Only then is `color` set.
bool UseLayerColor(const TGPtr<TGDB>& db, int layer, RGBColor& color);

/// The height of an object above the plan. It is stored in the object's data, and saved with the drawing.
void StoreZElevation(double elevation, TGObject* object);
bool HasZElevation(const TGObject* object, double& elevation);
/// Does nothing if the source has none.
void TransferZElevation(const TGObject* source, TGObject* target);
