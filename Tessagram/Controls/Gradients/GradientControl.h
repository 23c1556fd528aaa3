#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagram/Controls/BorderedViews.h"
#include "Tessagram/Controls/Gradients/GradientLibrary.h"

class TGObject;

/// A view in which a gradient is edited with the mouse. It never changes its own: each edit becomes the
/// current gradient, which the owner hands back.
class GradientControl : public BorderedView
{
public:
    const GradientRef& gradient() const { return mGradient; }
    void setGradient(const GradientRef& gradient);

protected:
    /// A press or the second of a double click, while there is a gradient. True begins a drag.
    virtual bool mouseDown(const TGPoint& point, bool isDoubleClick) = 0;
    /// Each step of a drag, its release included, changes the gradient as it was at the press. False leaves
    /// the last result.
    virtual bool dragTo(const TGPoint& point, TGGradientData& data) const = 0;

    TGRect bounds() const { return QRectF(rect()); }

    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void drag();

    GradientRef mGradient;
    GradientRef mAtPress; ///< null but in a drag
    TGPoint mPointer;
};

/// A framed rectangle that is filled with it.
TGObject GradientSample(const TGRect& rect, const TGGradientData& data);
/// For an entry of a pop-up.
QImage GradientSwatch(const TGGradient& gradient);
/// A line that points the way of a linear gradient of this angle.
TGObject GradientArrow(const TGPoint& from, double length, double angle);
