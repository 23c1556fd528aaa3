#pragma once

#include "TessagramPro/Tools/Lines/LineDraw.h"

/// Draws a circle by its diameter. Like any line, the diameter can start perpendicular or tangent to an
/// object.
class CircleDraw2Pts : public LineDraw
{
public:
    explicit CircleDraw2Pts(TGPtr<TGDB> db) : LineDraw(db) {}

protected:
    TGObject Result() const override;

    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override;
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override;
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override;
};

/// Draws a circle by its center and radius. Alt switches to an ellipse by its center and a corner, and back.
class CircleDraw : public CircleDraw2Pts
{
public:
    using CircleDraw2Pts::CircleDraw2Pts;

protected:
    TGObject Result() const override;
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override;
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override;
    bool ShiftConstrains() const override { return false; } // a circle has no angle
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mEllipse, mShift, mEndPt); }

private:
    bool mEllipse = false;
    mutable bool mEditShowsEllipse = false;
};

/// Draws a semicircle by its diameter. Alt switches its side.
class SemiCircleDraw : public CircleDraw2Pts
{
public:
    using CircleDraw2Pts::CircleDraw2Pts;

protected:
    TGObject Result() const override;
    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override;
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mOtherSide, mShift, mEndPt); }

private:
    bool mOtherSide = false;
};
