#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Dialogs/FernSampleView.h"

#include <QIcon>
#include <QTimer>

/// A sample view that steps through numbered items. Near its bottom lies a strip with two end buttons and a
/// thumb; dragging elsewhere, the wheel and the arrow keys step too. A subclass draws the item above it, and
/// calls DrawCoverFlow.
class FernCoverFlow : public FernSampleView
{
    Q_OBJECT

public:
    explicit FernCoverFlow(QSize size);

    /// The number of items.
    short maxX() const { return mMaxX; }
    void setMaxX(short count);
    /// The present one, from 0. Setting it tells nobody.
    short getX() const { return mX; }
    void setX(short x);

    void setXUp() { StepBy(1); }
    void setXDown() { StepBy(-1); }
    // A part of a step: the fourth in one direction changes the item.
    void incrementXUp() { CreepBy(1); }
    void incrementXDown() { CreepBy(-1); }

    QRectF CoverFlowRect() const;
    QRectF CoverFlowTrackRect() const;
    QRectF CoverFlowLeftEndRect() const;
    QRectF CoverFlowRightEndRect() const;
    QRectF ThumbRect() const { return ThumbRectAt(mX); }
    /// The square for the item.
    QRectF ObjectRect() const;
    TGPoint ObjectCenter() const { return ObjectRect().center(); }
    double ObjectRadius() const { return ObjectRect().width() / 2; }

signals:
    /// The user has chosen an item; while the thumb is dragged, also the same one again.
    void action();

protected:
    static constexpr short kMaxXStep = 3;

    void DrawCoverFlow();
    /// How far the item is on its way to a neighbour, up to kMaxXStep in both directions.
    short XStep() const { return mXStep; }
    /// Within the bounds.
    TGPoint MousePt() const { return mMousePt; }
    bool MouseIsDown() const { return mPress != Press::none; }

    // For a subclass that has uses of its own for the mouse. True takes the event.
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
