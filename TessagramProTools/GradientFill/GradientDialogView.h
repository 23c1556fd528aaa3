#pragma once

#include "TessagramPro/Dialogs/FernSampleView.h"
#include "TessagramProTools/GradientFill/GradientDrag.h"

#include <optional>

/// The editor in the options: an oval with the gradient, edited in the same way as in the drawing.
class GradientFillView : public FernSampleView
{
public:
    GradientFillView(TGGradientData& gradient, short& selected, std::function<void()> changed);

    GradientEditInfo Info() const { return Layout(mGradient); }

protected:
    void drawMyContent() override;
    bool event(QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    GradientEditInfo Layout(const TGGradientData& gradient) const;

    TGGradientData& mGradient;
    short& mSelected;
    std::function<void()> mChanged;
    std::optional<GradientDrag> mDrag;
    TGPoint mPointer;
};
