#pragma once

#include "QuorCommon/TGPoint.h"

#include <QRectF>

class TGObject;

// Functions for sample views in dialogs. They draw with the current graphics context, and restore its state.
// Objects have their colors on paper, even if the desktop is dark.

/// Draws objects that are in no drawing. Pens are at least half a unit of the view wide.
class FernNSEnv
{
public:
    /// Draws only outlines.
    void SetFrameIt(bool frameIt) { mFrameIt = frameIt; }
    /// Sets the scale that the caller has applied to the context. It does not change the width of pens.
    double ScaleScale(double scale) { return mScale = scale; }

    void NSDrawObj(const TGObject& object) const;

private:
    double mScale = 1;
    bool mFrameIt = false;
};

void NSDrawItem(const TGObject& object);
void NSDrawItemScaled(const TGObject& object, double scale);
void NSFrameItem(const TGObject& object);
void NSFrameItemScaled(const TGObject& object, double scale);

void NSDrawWorldGuideLine(const TGPoint& a, const TGPoint& b);
/// Draws a sunken frame inside the box.
void FrameDialogSampleBox(const QRectF& box);

// The round handle on a point that can be dragged.

double EditDataPointRadius();
QRectF EditDataPointRect(const TGPoint& point);
void DrawEditDataPoint(const TGPoint& point, bool large, bool alert);
