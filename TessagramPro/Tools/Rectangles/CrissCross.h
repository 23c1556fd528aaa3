#pragma once

class TGObject;

/// A group of the rectangle and one or both of its diagonals, which are hairlines. They lie over its fill and
/// under its outline.
TGObject RectToCrissCross(bool oneDiagonal, const TGObject& rect);
