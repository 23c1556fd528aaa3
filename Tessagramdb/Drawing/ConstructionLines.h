// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGLine.h"

class TGStrokeworks;

// Plain strokes for the feedback of tools and plug-ins.

/// One pixel wide, in the color of guide lines. The pen stays as it is.
void DrawConstructionLine(TGStrokeworks* env, const TGLine& line, double zoom);
void DrawConstructionLine(TGStrokeworks* env, const TGPoint& from, const TGPoint& to, double zoom);

// In the present pen.

void DrwLine(TGStrokeworks* env, TGPoint from, TGPoint to);
void FrameFRect(TGStrokeworks* env, TGRect rect);
void FrameFOval(TGStrokeworks* env, TGRect rect);

/// Four corners, clockwise from the top right.
void RectToArray(TGRect rect, TGPoint* corners);
