#include "Platform/Graphics/DashedStroke.h"

#include <QPainter>
#include <QPainterPath>
#include <QPen>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

namespace Platform {

namespace {

constexpr double kMostDashes = 5'000; // Qt's own limit is 10,000 dashes and gaps

/// Uses control points for curves, since measuring a large curve exactly is too slow.
double LengthAtMost(const QPainterPath& path)
{
    double length = 0;
    for (int i = 1; i < path.elementCount(); ++i)
        if (!path.elementAt(i).isMoveTo())
            length += QLineF(path.elementAt(i - 1), path.elementAt(i)).length();
    return length;
}

/// The part of a line inside a rectangle, as distances from the line's start. It is empty unless the first
/// distance is the smaller one.
std::pair<double, double> StretchInside(const QLineF& line, double length, const QRectF& rect)
{
    double enter = 0, leave = 1;
    const auto narrow = [&](double start, double way, double low, double high) {
        if (way == 0) {
            if (start < low || start > high)
                leave = -1;
            return;
        }
        const auto [first, second] = std::minmax({(low - start) / way, (high - start) / way});
        enter = std::max(enter, first);
        leave = std::min(leave, second);
    };
    narrow(line.x1(), line.dx(), rect.left(), rect.right());
    narrow(line.y1(), line.dy(), rect.top(), rect.bottom());
    return {enter * length, leave * length};
}

class Dasher
{
public:
    Dasher(const QList<double>& pattern, double period, const QRectF& visible)
        : mPattern(pattern), mPeriod(period), mVisible(visible)
    {
    }

    /// `travelled` is the distance along the dash pattern at the start of the line.
    void Add(const QLineF& line, double length, double travelled)
    {
        const auto [enter, leave] = StretchInside(line, length, mVisible);
        const auto pointAt = [&, enter = enter](double way) { return line.pointAt((enter + way) / length); };
        const double end = leave - enter;
        double left = std::fmod(travelled + enter, mPeriod);
        qsizetype index = 0;
        while (left >= mPattern[index] && index + 1 < mPattern.size())
            left -= mPattern[index++];
        // Measured from where the line enters the rectangle: far from the line's start, rounding errors would
        // exceed the length of a dash.
        for (double at = 0; at < end; index = (index + 1) % mPattern.size()) {
            const double next = std::min(at + mPattern[index] - left, end);
            if (index % 2 == 0)
                AddDash(pointAt(at), pointAt(next));
            at = next;
            left = 0;
        }
    }

    const QPainterPath& Dashes() const { return mDashes; }

private:
    /// A dash that continues around a corner stays in one subpath, so that the corner gets a join.
    void AddDash(QPointF from, QPointF to)
    {
        if (mDashes.elementCount() == 0 || mDashes.currentPosition() != from)
            mDashes.moveTo(from);
        mDashes.lineTo(to);
    }

    const QList<double>& mPattern;
    double mPeriod;
    QRectF mVisible;
    QPainterPath mDashes;
};

} // namespace

void StrokeDashed(QPainter& painter, const QPainterPath& path, QPen pen, const QRectF& visible)
{
    QList<double> pattern = pen.dashPattern();
    for (double& length : pattern)
        length *= pen.widthF();
    const double period = std::accumulate(pattern.begin(), pattern.end(), 0.0);
    const double reach = pen.widthF() * std::max(pen.miterLimit(), 1.0);
    const QRectF inked = visible.adjusted(-reach, -reach, reach, reach);
    const bool isTooFine = inked.width() + inked.height() > kMostDashes * period;
    if (LengthAtMost(path) <= kMostDashes * period || isTooFine)
        return painter.strokePath(path, pen);

    Dasher dasher(pattern, period, inked);
    for (const QPolygonF& polygon : path.toSubpathPolygons()) {
        double travelled = std::fmod(pen.dashOffset() * pen.widthF(), period);
        travelled = travelled < 0 ? travelled + period : travelled;
        for (qsizetype i = 1; i < polygon.size(); ++i) {
            const QLineF line(polygon[i - 1], polygon[i]);
            const double length = line.length();
            if (length > 0)
                dasher.Add(line, length, travelled);
            travelled += length;
        }
    }
    pen.setStyle(Qt::SolidLine);
    painter.strokePath(dasher.Dashes(), pen);
}

} // namespace Platform
