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

// A value in a balloon, to the right of and above a point, in one size at any zoom. The transform, which may
// be null, takes the point to the units of the context. Lengths are sizes in the real world, angles degrees.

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
/// One on paper is in italics on yellow.
void ShowTipsBaseOffset(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                        const BaseOffset& offset, TGPoint point);

// At the end of a line, clear of it.
void ShowTipsNumber(TGPtr<TGDB> db, TGStrokeworks* env, short number, TGPoint from, TGPoint to);
/// With arrows, which say that the wheel changes it.
void ShowArrowTipsNumber(TGPtr<TGDB> db, TGStrokeworks* env, short number, TGPoint from, TGPoint to);

/// The offset as balloons and the buttons of favourites show it.
QString BaseOffsetText(TGPtr<TGDB> db, const BaseOffset& offset);
