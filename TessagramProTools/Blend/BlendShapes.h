#pragma once

#include <optional>

class TGObject;

/// The kind that both shapes of a blend become, and the steps between them.
enum class BlendKind { points, lines, rectangles, ellipses, arcs, polygons, smooth, beziers };

/// None for what has no shape to blend: texts, groups, pictures.
std::optional<BlendKind> BlendKindOf(const TGObject& first, const TGObject& second);
bool AcceptableBlendPick(const TGObject& object);

/// Turns both into that kind, with as many points. They look as before. With `bunched`, corners are repeated
/// instead of new ones made along the edges.
void MakeAlike(BlendKind kind, bool bunched, TGObject& first, TGObject& second);
/// Reverses the second line if the lines that join both ends would cross.
void RectifyTwoLines(const TGObject& first, TGObject& second);

/// A shape between two that are alike: 0 is the first, 1 the second. It has no attributes yet.
TGObject ShapeBetween(BlendKind kind, const TGObject& first, const TGObject& second, double share);
