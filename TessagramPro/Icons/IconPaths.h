#pragma once

#include "QuorCommon/TGPoint.h"

#include <QPainterPath>
#include <QTransform>

// Parts of the paths for icons and buttons. Angles are in degrees toward +y. A transform, which may be null,
// applies to the points that are added.

/// Rotates or scales around the origin, and then moves the origin to the point.
QTransform TranslateRotate(TGPoint point, double degrees);
QTransform TranslateScale(TGPoint point, double sx, double sy);
QTransform TranslateScale(double tx, double ty, double sx, double sy);

inline QTransform TransformOrIdentity(const QTransform* transform)
{
    return transform ? *transform : QTransform();
}

void MoveToPt(QPainterPath& path, TGPoint point);
void MoveToPt(QPainterPath& path, const QTransform* transform, TGPoint point);
void AddLineToPt(QPainterPath& path, TGPoint point);
void AddLineToPt(QPainterPath& path, const QTransform* transform, TGPoint point);
/// Adds the line as a separate subpath.
void DrawPathLine(QPainterPath& path, TGPoint from, TGPoint to);

/// Adds a line to the start of the arc, unless the path is empty.
void AddRelativeArc(QPainterPath& path, TGPoint center, double radius, double start, double sweep);
void AddRelativeArc(QPainterPath& path, const QTransform* transform, TGPoint center, double radius,
                    double start, double sweep);

/// A plus sign and an X that extend `size` from their center.
void AddPt(QPainterPath& path, TGPoint center, double size);
void AddCrossPt(QPainterPath& path, TGPoint center, double size);
