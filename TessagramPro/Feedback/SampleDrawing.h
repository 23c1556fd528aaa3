#pragma once

#include "QuorCommon/TGPoint.h"

#include <QRectF>

class TGObject;

// Drawing in the sample views of dialogs, on the current graphics context, which keeps its state. Objects
// have the colours of paper there, whatever the desktop's.

/// Draws objects outside any drawing. No pen is thinner than half a unit of the view.
class FernNSEnv
{
public:
    /// Outlines only.
    void SetFrameIt(bool frameIt) { mFrameIt = frameIt; }
    /// The magnification that the caller has put on the context; pens do not follow it.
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
/// A sunken frame, inside the box.
void FrameDialogSampleBox(const QRectF& box);

// The round knob on a point that can be dragged.

double EditDataPointRadius();
QRectF EditDataPointRect(const TGPoint& point);
void DrawEditDataPoint(const TGPoint& point, bool large, bool alert);
