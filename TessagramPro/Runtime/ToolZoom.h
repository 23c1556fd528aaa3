#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;

// Changes of the view in the middle of a tool. Each makes the view before it the previous one; one that would
// change nothing is skipped.

/// At which the whole drawing is seen; the present zoom for a drawing without a size.
double CalcFitZoom(TGPtr<TGDB> db);
/// With that point in the middle of the canvas.
void SetNewView(TGPtr<TGDB> db, double zoom, const TGPoint& centre);
/// The pointer while it is over the canvas, else the canvas's middle.
TGPoint GetZoomAboutPoint(TGPtr<TGDB> db);
bool MouseOverWindow(TGPtr<TGDB> db);
/// That point stays where it is on the screen.
void ZoomAboutPoint(TGPtr<TGDB> db, double zoom);

void DoZoomInQuick(TGPtr<TGDB> db);
/// No further than to the whole drawing.
void DoFWZoomOut(TGPtr<TGDB> db);
void DoNormalSizeQuick(TGPtr<TGDB> db);
void DoReduceToFit(TGPtr<TGDB> db);
void DoPreviousViewCmd(TGPtr<TGDB> db);

// The wheel walks a ladder of familiar zooms, with wider steps the faster it turns.

enum class WheelSpeed { slow, brisk, fast, tooFast };
WheelSpeed CalcScrollSpeed(double secondsSinceLastStep);
double DoZoomInOp(double zoom, WheelSpeed speed, double maximum);
double DoZoomOutOp(double zoom, WheelSpeed speed, double minimum);
