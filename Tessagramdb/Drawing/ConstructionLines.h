// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGLine.h"

class TGStrokeworks;

// Simple lines for the feedback of tools and plug-ins.

/// Draws a line one pixel wide, in the color of guide lines. Does not change the pen.
void DrawConstructionLine(TGStrokeworks* env, const TGLine& line, double zoom);
void DrawConstructionLine(TGStrokeworks* env, const TGPoint& from, const TGPoint& to, double zoom);

// These use the current pen.

void DrwLine(TGStrokeworks* env, TGPoint from, TGPoint to);
void FrameFRect(TGStrokeworks* env, TGRect rect);
void FrameFOval(TGStrokeworks* env, TGRect rect);

/// Returns the four corners, clockwise from the top right.
void RectToArray(TGRect rect, TGPoint* corners);
