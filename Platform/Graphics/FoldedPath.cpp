/*
 * Clamps a path's points to a box and adds points where sides pass an edge line, so that the parts
 * inside keep their course. FoldedInto walks the elements and hands each to a Folder, which
 * appends to `folded`. Line and Curve rely on `folded` already ending at the clamped start of
 * their piece, so pieces must arrive in path order.
 */
#include "Platform/Graphics/FoldedPath.h"

#include <QLineF>

#include <algorithm>
#include <array>

namespace Platform {

namespace {

class Folder
{
public:
    Folder(const QRectF& box, double flatness) : mBox(box), mFlatness(flatness) {}

    QPainterPath folded;

    void Move(QPointF to) { folded.moveTo(Nearest(to)); }

    /// Adds a point where the line crosses an edge of the box or the extension of an edge.
    void Line(const QLineF& line)
    {
        // A line parallel to an edge gets 0, which the loop below drops. With a box from 0 to 10,
        // the line from (-10, 5) to (30, 5) gives 0.25 and 0.5, hence the points (0, 5) and (10,
        // 5).
        const auto share = [](double way, double whole) { return whole != 0 ? way / whole : 0; };
        std::array passes{
            share(mBox.left() - line.x1(), line.dx()), share(mBox.right() - line.x1(), line.dx()),
            share(mBox.top() - line.y1(), line.dy()), share(mBox.bottom() - line.y1(), line.dy())};
        // Between neighboring passes the line stays on one side of each edge line, so clamping
        // keeps that piece straight.
        std::ranges::sort(passes);
        for (const double place : passes)
            if (place > 0 && place < 1)
                folded.lineTo(Nearest(line.pointAt(place)));
        folded.lineTo(Nearest(line.p2()));
    }

    void Curve(QPointF a, QPointF b, QPointF c, QPointF d, int halvings = 40)
    {
        const auto [left, right] = std::minmax({a.x(), b.x(), c.x(), d.x()});
        const auto [top, bottom] = std::minmax({a.y(), b.y(), c.y(), d.y()});
        // A cubic lies within the bounds of its four control points, so testing those is enough.
        if (left >= mBox.left() && right <= mBox.right() && top >= mBox.top() && bottom <= mBox.bottom())
            return folded.cubicTo(b, c, d);
        const bool meets =
            right > mBox.left() && left < mBox.right() && bottom > mBox.top() && top < mBox.bottom();
        if (!meets || halvings == 0 || std::max(right - left, bottom - top) < mFlatness)
            return Line({a, d});
        // Splits the curve at its middle parameter. Both halves share `middle`, which keeps the
        // path connected.
        const QPointF ab = (a + b) / 2, bc = (b + c) / 2, cd = (c + d) / 2;
        const QPointF abc = (ab + bc) / 2, bcd = (bc + cd) / 2, middle = (abc + bcd) / 2;
        Curve(a, ab, abc, middle, halvings - 1);
        Curve(middle, bcd, cd, d, halvings - 1);
    }

private:
    QPointF Nearest(QPointF point) const
    {
        return {std::clamp(point.x(), mBox.left(), mBox.right()),
                std::clamp(point.y(), mBox.top(), mBox.bottom())};
    }

    QRectF mBox;
    double mFlatness;
};

} // namespace

QPainterPath FoldedInto(const QRectF& box, const QPainterPath& path, double flatness, FoldFor use)
{
    Folder folder(box, flatness);
    folder.folded.setFillRule(path.fillRule());
    QPointF start;
    for (int i = 0; i < path.elementCount(); ++i) {
        const QPainterPath::Element element = path.elementAt(i);
        if (element.isMoveTo()) {
            start = element;
            folder.Move(start);
        } else if (element.isLineTo()) {
            folder.Line({path.elementAt(i - 1), element});
        } else {
            // QPainterPath stores a cubic as three elements: two control points and the end.
            folder.Curve(path.elementAt(i - 1), element, path.elementAt(i + 1), path.elementAt(i + 2));
            i += 2;
        }
        // Filling closes a subpath implicitly. Added only after clamping, that side could cut
        // through the box at the wrong place, so the original side is folded here.
        if (use == FoldFor::Filling && (i + 1 == path.elementCount() || path.elementAt(i + 1).isMoveTo()))
            folder.Line({path.elementAt(i), start});
    }
    return folder.folded;
}

} // namespace Platform
