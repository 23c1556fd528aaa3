#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Dialogs/FernSampleView.h"

#include <QIcon>
#include <QTimer>

/// A sample view that steps through numbered items. It has a bar near the bottom, with two end buttons and a
/// thumb. Dragging elsewhere, the wheel and the arrow keys also change the item. A subclass draws the item
/// above the bar, and calls DrawCoverFlow.
class FernCoverFlow : public FernSampleView
{
    Q_OBJECT

public:
    explicit FernCoverFlow(QSize size);

    /// The number of items.
    short maxX() const { return mMaxX; }
    void setMaxX(short count);
    /// The current item, from 0. Setting it does not send a signal.
    short getX() const { return mX; }
    void setX(short x);

    void setXUp() { StepBy(1); }
    void setXDown() { StepBy(-1); }
    // Part of a step: the fourth in the same direction changes the item.
    void incrementXUp() { CreepBy(1); }
    void incrementXDown() { CreepBy(-1); }

    QRectF CoverFlowRect() const;
    QRectF CoverFlowTrackRect() const;
    QRectF CoverFlowLeftEndRect() const;
    QRectF CoverFlowRightEndRect() const;
    QRectF ThumbRect() const { return ThumbRectAt(mX); }
    /// The square in which the item is drawn.
    QRectF ObjectRect() const;
    TGPoint ObjectCenter() const { return ObjectRect().center(); }
    double ObjectRadius() const { return ObjectRect().width() / 2; }

signals:
    /// The user has chosen an item. While the thumb is dragged, this can be the same item again.
    void action();

protected:
    static constexpr short kMaxXStep = 3;

    void DrawCoverFlow();
    /// How far the view has moved toward a neighboring item, up to kMaxXStep in both directions.
    short XStep() const { return mXStep; }
    /// Always inside the bounds.
    TGPoint MousePt() const { return mMousePt; }
    bool MouseIsDown() const { return mPress != Press::none; }

    // For a subclass that uses the mouse itself. Return true to consume the event.
    virtual bool scrollWheelOther(QWheelEvent*) { return false; }
    virtual bool mouseInOther() { return false; }
    virtual bool mouseDraggedOther(TGPoint /*previous*/) { return false; }
    virtual void mouseUpOther() {}

    void drawRect() override { eraseAndDrawContent(); }
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    enum class Press { none, leftEnd, rightEnd, thumb, view, other };

    QRectF ThumbRectAt(short x) const;
    bool StepBy(int direction);
    void CreepBy(int direction);
    void Choose(short x);
    void MouseToX();
    void mousePickX();
    void getMouseFromEvent(const QMouseEvent& event);
    void HoldEndButton(Press end);
    void doEndButton();
    void LetGoOfEndButton();

    QIcon mThumbImage;
    QIcon mLeftEndImage;
    QIcon mRightEndImage;
    QTimer mTimer{this};
    TGPoint mMousePt;
    Press mPress = Press::none;
    short mMaxX = 0;
    short mX = 0;
    short mXStep = 0;
};
