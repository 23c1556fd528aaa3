#pragma once

#include "TessagramProTools/GradientFill/GradientEditInfo.h"

#include <functional>

/// What letting go would do to the stop that is dragged.
enum class ColorPtTracking {
    drag,
    offLine,
    offChart,
    deleteFromLine,
    deleteFromChart,
    rotate,
    addInChart,
};

/// One drag in the editor, on the sheet as in a dialog. The gradient is the caller's, and changes at each
/// step.
class GradientDrag
{
public:
    /// Lays the editor out again, after the gradient has turned.
    using Layout = std::function<GradientEditInfo(const TGGradientData&)>;

    /// A press on the line or on a profile adds a stop first; one on a slider takes its value there.
    GradientDrag(TGGradientData& gradient, short& selected, const Layout& layout, TGPoint press);

    /// False for a press beside all parts.
    bool IsOnPart() const { return mHit.part != GradientHit::nothing; }
    void MoveTo(TGPoint pointer);
    /// Does what the tracking says.
    void Finish();

    const GradientEditInfo& Info() const { return mInfo; }
    ColorPtTracking Tracking() const { return mTracking; }
    double NewPlace() const { return mNewPlace; }

private:
    bool Turn(TGPoint pointer);
    void DragOnLine(TGPoint pointer);
    void DragInChart(TGPoint inChart);
    void DragSlider(TGPoint inChart);
    bool MoveStop(double place);

    TGGradientData& mGradient;
    short& mSelected;
    const Layout mLayout;
    GradientEditInfo mInfo;
    GradientHit mHit;
    ColorPtTracking mTracking = ColorPtTracking::drag;
    double mNewPlace = 0;
};

/// In the colour that the gradient has there. Beeps where there is no room.
bool AddGradientPointAtPercent(TGGradientData& gradient, double place, short& index);
void CheckSelectedColorPt(const TGGradientData& gradient, short& selected);
/// A linear one runs in that direction, a radial one has its centre on the other side; in degrees, and as it
/// is seen in a box of that size.
void SetGradientDirection(TGGradientData& gradient, double angle, TGPoint size);
