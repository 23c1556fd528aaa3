#pragma once

#include "QuorCommon/TGRect.h"
#include "TessagramPro/Dialogs/FernCoverFlow.h"

#include <QImage>
#include <QTimer>

/// Shows a sample picture in the frame of gPictureFrame, between the styles before and after it. Dragging the
/// picture, or the wheel over it, shows another picture.
class PictureFrameView : public FernCoverFlow
{
public:
    PictureFrameView();

    void doNextImage() { StepImage(1); }
    void doPreviousImage() { StepImage(-1); }
    bool doingSlideShow() const { return mSlideShow.isActive(); }
    void setDoingSlideShow(bool on);

protected:
    void drawMyContent() override;
    bool scrollWheelOther(QWheelEvent* event) override;
    bool mouseInOther() override;
    bool mouseDraggedOther(TGPoint previous) override;
    void mouseUpOther() override { mDragsImage = false; }

private:
    void StepImage(int by);
    /// Moves part of the way to the next picture.
    void CreepImage(int direction);
    QRectF ImageRect() const;
    void DrawNeighbors(const TGRect& picture, const TGRect& core, const TGRect& outer) const;

    QImage mImage;
    int mImageIndex = 0;
    int mImageXStep = 0;
    bool mDragsImage = false;
    QTimer mSlideShow;
};
