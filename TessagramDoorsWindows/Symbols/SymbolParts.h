// Nothing in the program calls this.

#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

#include <span>

enum class SymbolSize : qint32;

/// Appends the parts of an electrical symbol to a list, with the current tool's attributes. Points are
/// relative to the origin.
class SymbolParts
{
public:
    enum Fill { asTool, none, white, black };
    enum Pen { toolPen, finePen };

    SymbolParts(TGPoint origin, TGObjectList list) : mOrigin(origin), mList(list) {}

    /// Always with the fine pen.
    void Line(TGPoint from, TGPoint to) const;
    void Circle(double radius, Fill fill) const;
    /// A rectangle or an oval.
    void Box(TGObjectType kind, const TGRect& rect, Fill fill) const;
    void Triangle(TGPoint a, TGPoint b, TGPoint c, Fill fill) const;
    /// The points are those for CurveThrough, each multiplied by `mirror`.
    void Curve(std::span<const TGPoint> points, Fill fill, Pen pen, TGPoint mirror = {1, 1}) const;

    /// Returns the width of the text.
    double Label(const QString& text, TGPoint bottomLeft) const;
    void Centered(TGObject text) const;

private:
    void Append(TGObject part, Fill fill, Pen pen = toolPen) const;

    TGPoint mOrigin;
    TGObjectList mList;
};

/// Returns a Bezier curve from the first point, followed by two control points and a node for each segment.
/// It is closed if it ends at its start.
TGObject CurveThrough(std::span<const TGPoint> points);
constexpr double kSymbolLabelSize = 9;
/// In the current tool's font.
TGObject SymbolLabel(const QString& text, double size = kSymbolLabelSize);

/// None for an unknown size.
std::optional<double> PointsOf(SymbolSize size);
/// Scales a symbol that was built at `builtSize`.
void ScaleSymbol(double builtSize, SymbolSize size, TGPoint about, TGObjectList list);
