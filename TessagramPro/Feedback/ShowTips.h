#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class QTransform;
class TGDB;
class TGStrokeworks;
struct BaseOffset;

namespace Platform {
class GraphicsContext;
}

// These show a value in a balloon, above and to the right of a point, at the same size at any zoom. The
// transform, which may be null, converts the point to the units of the context. Lengths are real-world sizes,
// angles are in degrees.

void ShowTipsLength(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                    double length, TGPoint point);
void ShowTipsLengthAngle(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                         double length, double angle, TGPoint point);
void ShowTipsAngle(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                   double angle, TGPoint point);
void ShowTipsNumber(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                    short number, TGPoint point);
void ShowTipsStr(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                 const QString& text, TGPoint point);
void ShowTipsStr(TGPtr<TGDB> db, TGStrokeworks* env, const QString& text, TGPoint point);
/// An offset on paper is shown in italics on yellow.
void ShowTipsBaseOffset(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                        const BaseOffset& offset, TGPoint point);

// These show the balloon near the end of a line, without covering it.
void ShowTipsNumber(TGPtr<TGDB> db, TGStrokeworks* env, short number, TGPoint from, TGPoint to);
/// With arrows, which tell that the wheel changes the number.
void ShowArrowTipsNumber(TGPtr<TGDB> db, TGStrokeworks* env, short number, TGPoint from, TGPoint to);

/// Returns the offset as balloons and the buttons of favorites show it.
QString BaseOffsetText(TGPtr<TGDB> db, const BaseOffset& offset);
