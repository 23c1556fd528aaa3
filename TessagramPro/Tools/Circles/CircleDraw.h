#pragma once

#include "TessagramPro/Tools/Lines/LineDraw.h"

/// A circle with the diameter that is drawn. The line may begin square or tangent to an object, as every
/// line.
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

/// A circle by centre and radius. A press of Option changes to an ellipse by centre and corner, and back.
class CircleDraw : public CircleDraw2Pts
{
public:
    using CircleDraw2Pts::CircleDraw2Pts;

protected:
    TGObject Result() const override;
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override;
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override;
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mEllipse, mShift, mEndPt); }
    void NewLineDrawMouse2() override { NewLineDrawMouse1(); }

private:
    bool mEllipse = false;
    mutable bool mEditShowsEllipse = false;
};

/// Half a circle on the diameter that is drawn. A press of Option changes its side.
class SemiCircleDraw : public CircleDraw2Pts
{
public:
    using CircleDraw2Pts::CircleDraw2Pts;

protected:
    TGObject Result() const override;
    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override;
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mOtherSide, mShift, mEndPt); }
    void NewLineDrawMouse2() override { NewLineDrawMouse1(); }

private:
    bool mOtherSide = false;
};
