#pragma once

#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"

/// Draws a regular polygon from its center. The pointer sets the distance of a corner, or of the midpoint of
/// a side. Shift rotates the polygon with the pointer, Alt rotates it by half a step.
class RegPolyDraw : public LineDraw
{
public:
    RegPolyDraw(TGPtr<TGDB> db, short sides, bool acrossCorners, bool flipped)
        : LineDraw(db), mSides(sides), mAcrossCorners(acrossCorners), mFlipped(flipped)
    {
    }

private:
    void SetOurLineObject() override { SetOurLinePts(); }
    bool ShiftConstrains() const override { return false; }
    TGObject Result() const override;
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mFlipped, mShift, mEndPt); }
    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override;
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override;
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override;

    const short mSides;
    const bool mAcrossCorners;
    bool mFlipped;
};

/// Places a regular polygon with a fixed size in the real world.
class FixedRegularPolyDraw : public BasicPointDraw
{
public:
    FixedRegularPolyDraw(TGPtr<TGDB> db, double size, short sides, bool flipped, bool acrossCorners)
        : BasicPointDraw(db), mSize(size), mSides(sides), mAcrossCorners(acrossCorners), mFlipped(flipped)
    {
    }

private:
    void InitOurObject() override { SetOurObject(); }
    void SetOurObject() override;
    void DrawOurObject() override;
    void NewPointDrawMouse() override { mLoop.NewTGMouseO(mFlipped, mCurPt); }

    const double mSize;
    const short mSides;
    const bool mAcrossCorners;
    bool mFlipped;
};
