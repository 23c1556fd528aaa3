#pragma once

#include <optional>

class TGObject;

/// The kind that both shapes are converted to for blending. The steps are of this kind, too.
enum class BlendKind { points, lines, rectangles, ellipses, arcs, polygons, smooth, beziers };

/// None if one of the objects can't be blended, such as a text, a group or a picture.
std::optional<BlendKind> BlendKindOf(const TGObject& first, const TGObject& second);
bool AcceptableBlendPick(const TGObject& object);

/// Converts both shapes to this kind, with the same number of points. They look as before. With `bunched`,
/// corners are repeated; otherwise new points are added along the edges.
void MakeAlike(BlendKind kind, bool bunched, TGObject& first, TGObject& second);
/// Reverses the second line if the lines that join both ends would cross.
void RectifyTwoLines(const TGObject& first, TGObject& second);

/// Returns the shape between two shapes of the same kind and number of points: `share` 0 is the first shape,
/// 1 the second. It has no attributes yet.
TGObject ShapeBetween(BlendKind kind, const TGObject& first, const TGObject& second, double share);
