#pragma once

#include "Platform/Color.h"

#include <QPointF>

#include <vector>

class QImage;
class QTransform;

namespace Platform {

/// A run of colours along a line, or from one circle to another. Colours between two stops are mixed
/// component by component; outside the first and the last stop their colours go on.
struct Gradient
{
    enum class Kind { Linear, Radial };
    struct Stop
    {
        double position = 0; ///< 0 at the start, 1 at the end, ascending
        Color color;
    };

    Kind kind = Kind::Linear;
    QPointF start;
    QPointF end;
    double startRadius = 0; ///< radial only
    double endRadius = 0;
    bool extendStart = true; ///< go on in the first colour before the start
    bool extendEnd = true;
    std::vector<Stop> stops;

    Color ColorAt(double position) const;
    /// Fills a premultiplied image.
    void Shade(QImage& image, const QTransform& pixelsToGradient) const;
};

} // namespace Platform
