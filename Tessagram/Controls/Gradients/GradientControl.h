#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagram/Controls/BorderedViews.h"
#include "Tessagram/Controls/Gradients/GradientLibrary.h"

class TGObject;

/// A view for editing a gradient with the mouse. Each edit sets the current gradient, not gradient(): the
/// owner must observe the current gradient, and pass it to setGradient().
class GradientControl : public BorderedView
{
public:
    const GradientRef& gradient() const { return mGradient; }
    void setGradient(const GradientRef& gradient);

protected:
    /// Called for a press, or the second press of a double-click, if there is a gradient. Return true to
    /// start a drag.
    virtual bool mouseDown(const TGPoint& point, bool isDoubleClick) = 0;
    /// Called for each step of a drag, including the release. `data` is the gradient as it was at the press.
    /// Return false to keep the previous result.
    virtual bool dragTo(const TGPoint& point, TGGradientData& data) const = 0;

    TGRect bounds() const { return QRectF(rect()); }

    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void drag();

    GradientRef mGradient;
    GradientRef mAtPress; ///< null except during a drag
    TGPoint mPointer;
};

/// A framed rectangle filled with the gradient.
TGObject GradientSample(const TGRect& rect, const TGGradientData& data);
/// A small picture of the gradient, for pop-up menus.
QImage GradientSwatch(const TGGradient& gradient);
/// An arrow in the direction of a linear gradient with that angle.
TGObject GradientArrow(const TGPoint& from, double length, double angle);
