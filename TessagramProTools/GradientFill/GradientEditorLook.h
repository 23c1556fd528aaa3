#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramProTools/GradientFill/GradientDrag.h"

#include <QCursor>

class TGDB;

/// What the editor shows at one moment.
struct GradientEditorLook
{
    TGPtr<TGDB> db; ///< in whose units the angle is written
    short selected = 0;
    TGPoint pointer;
    ColorPtTracking tracking = ColorPtTracking::drag;
    double newPlace = 0; ///< of a stop that letting go would add
    bool isDragged = false;
    bool showsChart = true;
};

/// The line with its stops, and the chart. It lies over what is drawn already.
void DrawGradientEditor(TGStrokeworks* env, const GradientEditInfo& info, const TGGradientData& gradient,
                        const GradientEditorLook& look);
/// While the pointer is in there, it means this gradient and nothing that lies beside it.
void DrawGradientBounds(TGStrokeworks* env, const GradientEditInfo& info);
/// Full while the pointer is near it.
void DrawGradientHotSpot(TGStrokeworks* env, const GradientEditInfo& info, TGPoint pointer);
/// Of what a press there would do.
QCursor CursorOver(const GradientHit& hit);
