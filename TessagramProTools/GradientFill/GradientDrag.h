#pragma once

#include "TessagramProTools/GradientFill/GradientEditInfo.h"

#include <functional>

/// What releasing the button would do to the dragged stop.
enum class ColorPtTracking {
    drag,
    offLine,
    offChart,
    deleteFromLine,
    deleteFromChart,
    rotate,
    addInChart,
};

/// One drag in the gradient editor, both in the drawing and in a dialog. The gradient belongs to the caller,
/// and changes at each step.
class GradientDrag
{
public:
    /// Returns the layout of the editor for the changed gradient.
    using Layout = std::function<GradientEditInfo(const TGGradientData&)>;

    /// A press on the line or on a profile first adds a stop. A press on a slider sets its value.
    GradientDrag(TGGradientData& gradient, short& selected, const Layout& layout, TGPoint press);

    /// False if the press was beside all parts of the editor.
    bool IsOnPart() const { return mHit.part != GradientHit::nothing; }
    void MoveTo(TGPoint pointer);
    /// Does what Tracking() announces.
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

/// Adds a stop in the color that the gradient has there. Beeps and returns false if there is no room.
bool AddGradientPointAtPercent(TGGradientData& gradient, double place, short& index);
void CheckSelectedColorPt(const TGGradientData& gradient, short& selected);
/// Makes a linear gradient run in this direction, or moves the center of a radial one to the opposite side.
/// The angle is in degrees, as seen in a box of this size.
void SetGradientDirection(TGGradientData& gradient, double angle, TGPoint size);
