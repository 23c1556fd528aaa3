#pragma once

#include "Platform/Color.h"

#include <QPointF>

#include <vector>

class QImage;
class QTransform;

namespace Platform {

/// A linear gradient, or a radial one between two circles. Colors between two stops are interpolated by
/// component. Before the first and after the last stop, the color of that stop continues.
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
    double startRadius = 0; ///< radial gradients only
    double endRadius = 0;
    bool extendStart = true; ///< whether the first color continues before the start
    bool extendEnd = true;
    std::vector<Stop> stops;

    Color ColorAt(double position) const;
    /// Fills an image of a premultiplied format.
    void Shade(QImage& image, const QTransform& pixelsToGradient) const;
};

} // namespace Platform
