/*
 * Builds the parts of electrical symbols and appends them to a list. The shape methods make an
 * object around the symbol's origin and hand it to Append, which gives it the tool's attributes,
 * overrides some of them and moves it to its place. Texts skip Append and are only moved, so they
 * keep the style they were made with. ScaleSymbol can resize the finished parts about a point.
 */
#include "TessagramDoorsWindows/Symbols/SymbolParts.h"

#include "TessagramDoorsWindows/Symbols/ElectricalSettings.h"
#include "TessagramDoorsWindows/Walls/OpeningParts.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

void SymbolParts::Append(TGObject part, Fill fill, Pen pen) const
{
    constexpr double kFinePen = 0.5;
    // Must come first: the fill and the pen set below override the tool's attributes.
    ApplyToolAttributesToObject(part);
    if (fill != asTool)
        part.SetFillPattern(fill == black ? kBlackPat() : fill == white ? kWhitePat() : kNonePat());
    if (fill == black) // the solid pattern shows the fill color, which is white for most tools
        part.SetFillColor(kBlackColor());
    if (pen == finePen)
        part.SetLineWidth(kFinePen);
    part.Offset(nullptr, mOrigin);
    SelectAppendObj(part, mList);
}

void SymbolParts::Line(TGPoint from, TGPoint to) const
{
    Append(Spanning(TGObject(T::line), from, to), asTool, finePen);
}

void SymbolParts::Circle(double radius, Fill fill) const
{
    Box(T::oval, TGRect(TGPoint(), radius, radius), fill);
}

void SymbolParts::Box(TGObjectType kind, const TGRect& rect, Fill fill) const
{
    Append(Spanning(TGObject(kind), rect.TopLeft(), rect.BottomRight()), fill);
}

void SymbolParts::Triangle(TGPoint a, TGPoint b, TGPoint c, Fill fill) const
{
    Append(Through(TGObject(T::poly), {a, b, c, a}), fill);
}

void SymbolParts::Curve(std::span<const TGPoint> points, Fill fill, Pen pen, TGPoint mirror) const
{
    const TGObject curve = CurveThrough(points);
    // A mirror of {-1, 1} flips the curve along h, while its points are still relative to the
    // origin.
    curve.PolygonRef().Scale(mirror.h, mirror.v);
    Append(curve, fill, pen);
}

double SymbolParts::Label(const QString& text, TGPoint bottomLeft) const
{
    TGObject label = SymbolLabel(text);
    const TGRect bounds = label.Bounds();
    // Moves the corner of the text's bounds, not the text's own position, to the given point.
    label.Offset(nullptr, mOrigin + bottomLeft - bounds.BottomLeft());
    SelectAppendObj(label, mList);
    return bounds.Width();
}

void SymbolParts::Centered(TGObject text) const
{
    constexpr TGPoint kLooksCentered{0.5, -0.5};
    text.Offset(nullptr, mOrigin + kLooksCentered - text.Bounds().MidPt());
    SelectAppendObj(text, mList);
}

TGObject CurveThrough(std::span<const TGPoint> points)
{
    TGObject curve;
    StartBez(curve, points.front(), points.front());
    // Every third point is a node: 7 points give the nodes 3 and 6, so two segments. There must be
    // at least one point, and points after the last full group of three are ignored.
    for (size_t node = 3; node < points.size(); node += 3)
        BezSegment(curve, points[node - 2], points[node - 1], points[node]);
    FinishBez(curve, points.front() == points.back());
    return curve;
}

TGObject SymbolLabel(const QString& text, double size)
{
    TGTextStyleRecord style = CurrentToolTextStyle();
    style.SetFontSize(size);
    TGObject label;
    GetaFWTextObj(text, style, label);
    return label;
}

std::optional<double> PointsOf(SymbolSize size)
{
    switch (size) {
    case SymbolSize::large:
        return 12;
    case SymbolSize::medium:
        return 10;
    case SymbolSize::small:
        return 8;
    }
    return {};
}

void ScaleSymbol(double builtSize, SymbolSize size, TGPoint about, TGObjectList list)
{
    // A symbol built at 12 becomes small with 8 / 12 = 0.667. An unknown size gives the factor 1,
    // so the symbol keeps its size.
    const double factor = PointsOf(size).value_or(builtSize) / builtSize;
    for (TGObject& part : list)
        ScaleTheObj(part, false, factor, factor, about);
}
