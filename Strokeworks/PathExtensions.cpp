/*
 * Takes painter paths apart into closed subpaths or lists of points, and turns strokes into
 * outlines. SubpathPoints works on the result of Subpaths, and so inherits the closing point and
 * the omission of single points.
 */
#include "Strokeworks/PathExtensions.h"

std::vector<QPainterPath> Subpaths(const QPainterPath& path)
{
    std::vector<QPainterPath> subpaths;
    QPainterPath current;
    // Runs at each move and once more after the loop, because no move follows the last subpath. A
    // lone move has one element and the initial empty path has none, so both are dropped.
    const auto finish = [&] {
        if (current.elementCount() > 1) {
            current.closeSubpath();
            subpaths.push_back(current);
        }
    };
    for (int i = 0; i < path.elementCount(); ++i) {
        const QPainterPath::Element element = path.elementAt(i);
        switch (element.type) {
        case QPainterPath::MoveToElement:
            finish();
            current = QPainterPath(element);
            break;
        case QPainterPath::LineToElement:
            current.lineTo(element);
            break;
        case QPainterPath::CurveToElement:
            // A curve takes three consecutive elements, the last two of them data elements. They
            // are read here and then skipped.
            current.cubicTo(element, path.elementAt(i + 1), path.elementAt(i + 2));
            i += 2;
            break;
        case QPainterPath::CurveToDataElement:
            break;
        }
    }
    finish();
    return subpaths;
}

std::vector<std::vector<TGPoint>> SubpathPoints(const QPainterPath& path)
{
    std::vector<std::vector<TGPoint>> lists;
    for (const QPainterPath& subpath : Subpaths(path)) {
        std::vector<TGPoint>& points = lists.emplace_back();
        for (int i = 0; i < subpath.elementCount(); ++i)
            points.push_back(QPointF(subpath.elementAt(i)));
    }
    return lists;
}

QPainterPath pathByStrokingPath(const QPainterPath& path, const QPen& pen)
{
    QPainterPathStroker stroker(pen);
    // The stroker also takes over the dashes of the pen, which would cut the outline into pieces.
    stroker.setDashPattern(Qt::SolidLine);
    return stroker.createStroke(path);
}

QPainterPath pathByStrokingPathWithWidth(const QPainterPath& path, QPen pen, double width)
{
    pen.setWidthF(width);
    return pathByStrokingPath(path, pen);
}
