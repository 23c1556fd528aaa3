#pragma once

#include "TessagramPro/Dialogs/FernSampleView.h"
#include "TessagramProTools/Balloons/BalloonSetups.h"

/// The next balloon of gBalloon and, below it, the two rows of favourites. A text favourite shows in the
/// balloon while the pointer is over it.
class BalloonTextView : public FernSampleView
{
public:
    struct Actions
    {
        std::function<void(long index)> pickSetup, pickTextSetup;
        /// A notch of the wheel: 1 or -1.
        std::function<void(int step)> step;
    };

    /// The lists are the caller's.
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

/// How the diameter of a round balloon comes about: on the left what the settings ask for, on the right what
/// the text needs, and between them the balloon.
class BallTxtOptsView : public FernSampleView
{
public:
    BallTxtOptsView();

protected:
    void drawMyContent() override;
};
