#pragma once

#include "QuorCommon/TGPoint.h"

#include <QPainterPath>
#include <QTransform>

// Pieces of the paths of icons and buttons. Angles are degrees toward +y. A transform, which may be null,
// acts on the points that are added.

/// Turns, or scales, about the origin, and then puts the origin at the point.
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
/// A subpath of its own.
void DrawPathLine(QPainterPath& path, TGPoint from, TGPoint to);

/// A line leads to the arc unless the path is empty.
void AddRelativeArc(QPainterPath& path, TGPoint center, double radius, double start, double sweep);
void AddRelativeArc(QPainterPath& path, const QTransform* transform, TGPoint center, double radius,
                    double start, double sweep);

/// A plus sign and an X, which reach `size` from their centre.
void AddPt(QPainterPath& path, TGPoint center, double size);
void AddCrossPt(QPainterPath& path, TGPoint center, double size);
