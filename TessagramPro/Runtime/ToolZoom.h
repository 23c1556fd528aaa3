#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;

// Changes of the view while a tool is running. Each stores the old view as the previous one. Changes without
// an effect are skipped.

/// Returns the zoom at which the whole drawing is visible, or the current zoom if the drawing has no size.
double CalcFitZoom(TGPtr<TGDB> db);
/// Centers the canvas on that point.
void SetNewView(TGPtr<TGDB> db, double zoom, const TGPoint& centre);
/// Returns the pointer if it is over the canvas, otherwise the center of the canvas.
TGPoint GetZoomAboutPoint(TGPtr<TGDB> db);
bool MouseOverWindow(TGPtr<TGDB> db);
/// Keeps the point of GetZoomAboutPoint where it is on the screen.
void ZoomAboutPoint(TGPtr<TGDB> db, double zoom);

void DoZoomInQuick(TGPtr<TGDB> db);
/// Stops when the whole drawing is visible.
void DoFWZoomOut(TGPtr<TGDB> db);
void DoNormalSizeQuick(TGPtr<TGDB> db);
void DoReduceToFit(TGPtr<TGDB> db);
void DoPreviousViewCmd(TGPtr<TGDB> db);

// The wheel steps through common zoom factors. The faster it turns, the larger the steps.

enum class WheelSpeed { slow, brisk, fast, tooFast };
WheelSpeed CalcScrollSpeed(double secondsSinceLastStep);
double DoZoomInOp(double zoom, WheelSpeed speed, double maximum);
double DoZoomOutOp(double zoom, WheelSpeed speed, double minimum);
