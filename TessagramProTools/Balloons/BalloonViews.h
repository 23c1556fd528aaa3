#pragma once

#include "TessagramPro/Dialogs/FernSampleView.h"
#include "TessagramProTools/Balloons/BalloonSetups.h"

/// Shows the next balloon of gBalloon and, below it, the two rows of favorites. While the pointer is over a
/// text favorite, the balloon shows its text.
class BalloonTextView : public FernSampleView
{
public:
    struct Actions
    {
        std::function<void(long index)> pickSetup, pickTextSetup;
        /// Called for each notch of the wheel, with 1 or -1.
        std::function<void(int step)> step;
    };

    /// The lists belong to the caller, and must outlive the view.
    BalloonTextView(const BalloonSetups& setups, const BalloonTextSetups& textSetups, Actions actions);

protected:
    void drawMyContent() override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    void Hover(long textSetup);

    const BalloonSetups& mSetup;
    const BalloonTextSetups& mTextSetup;
    Actions mActions;
    long mMouseInTextSetup = -1;
    int mWheel = 0;
};

/// Shows how the diameter of a round balloon is calculated: on the left what the settings ask for, on the
/// right what the text needs, and the balloon between them.
class BallTxtOptsView : public FernSampleView
{
public:
    BallTxtOptsView();

protected:
    void drawMyContent() override;
};
