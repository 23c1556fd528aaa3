#pragma once

#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"

/// A regular polygon from its centre to the pointer, which lies on a corner or on the middle of a side. Shift
/// turns it with the pointer, each press of Option by half a step.
class RegPolyDraw : public LineDraw
{
public:
    RegPolyDraw(TGPtr<TGDB> db, short sides, bool acrossCorners, bool flipped)
        : LineDraw(db), mSides(sides), mAcrossCorners(acrossCorners), mFlipped(flipped)
    {
    }

private:
    void SetOurLineObject() override { SetOurLinePts(); }
    TGObject Result() const override;
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mFlipped, mShift, mEndPt); }
    void NewLineDrawMouse2() override { NewLineDrawMouse1(); }
    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override;
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override;
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override;

    const short mSides;
    const bool mAcrossCorners;
    bool mFlipped;
};

/// Drops one of a given size in the real world.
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
