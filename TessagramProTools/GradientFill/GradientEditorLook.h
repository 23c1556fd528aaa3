#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramProTools/GradientFill/GradientDrag.h"

#include <QCursor>

class TGDB;

/// What the editor currently shows.
struct GradientEditorLook
{
    TGPtr<TGDB> db; ///< its units are used to show the angle
    short selected = 0;
    TGPoint pointer;
    ColorPtTracking tracking = ColorPtTracking::drag;
    double newPlace = 0; ///< position of the stop that a release would add
    bool isDragged = false;
    bool showsChart = true;
};

/// Draws the line with its stops, and the chart, over the drawing.
void DrawGradientEditor(TGStrokeworks* env, const GradientEditInfo& info, const TGGradientData& gradient,
                        const GradientEditorLook& look);
/// Draws the area in which the pointer edits this gradient, even over other objects.
void DrawGradientBounds(TGStrokeworks* env, const GradientEditInfo& info);
/// Draws the circle at HotSpot(), stronger while the pointer is near it.
void DrawGradientHotSpot(TGStrokeworks* env, const GradientEditInfo& info, TGPoint pointer);
/// The cursor that shows what a press there would do.
QCursor CursorOver(const GradientHit& hit);
