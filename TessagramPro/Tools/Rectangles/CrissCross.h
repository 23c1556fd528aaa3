#pragma once

class TGObject;

/// Returns a group of the rectangle and one or both of its diagonals. These are hairlines, in front of the
/// fill and behind the outline.
TGObject RectToCrissCross(bool oneDiagonal, const TGObject& rect);
