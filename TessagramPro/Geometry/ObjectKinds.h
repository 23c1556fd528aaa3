#pragma once

class TGObject;

// Tests for the kind of an object. A null pointer has no kind.

bool IsReferenceObj(const TGObject& object);
bool IsReferenceObjS(const TGObject* object);
/// An external group whose first member, a Bezier, is its path.
bool IsSplineID(const TGObject* object);
bool IsParallelObject(const TGObject* object);
/// A plain or an external group.
bool HasMembers(const TGObject& object);
/// A single dimension line or arc.
bool IsDimension(const TGObject& object);
/// A line, a dimension line or a guide line.
bool IsStraight(const TGObject& object);
/// Also rotated, and with rounded corners.
bool IsRectangle(const TGObject& object);
/// An arc or an oval, rotated or not.
bool IsElliptic(const TGObject& object);
/// A circle, or an arc of one.
bool IsCircular(const TGObject& object);
/// A polygon, a smooth polygon or a Bezier.
bool HasPointList(const TGObject& object);
/// A rectangle, an arc, an oval, or an object with a point list: everything that can be filled like a shape.
bool IsShape(const TGObject& object);

/// Whether the object has a pen, or a fill. The fill of a line is never visible.
bool IsPainted(const TGObject& object);

// Whether this kind of object shows the attribute. Always false for groups: callers must test the members.

bool PenColorRelevant(const TGObject& object);
bool PenAlphaRelevant(const TGObject& object);
bool PenPatternRelevant(const TGObject& object);
bool PenSizeRelevant(const TGObject& object);
bool DashPatternRelevant(const TGObject& object);
bool FillColorRelevant(const TGObject& object);
bool FillAlphaRelevant(const TGObject& object);
bool FillPatternRelevant(const TGObject& object);
bool HatchRelevant(const TGObject& object);
bool GradientRelevant(const TGObject& object);
bool ArrowsRelevant(const TGObject& object);
bool FontSizeStyleRelevant(const TGObject& object);
