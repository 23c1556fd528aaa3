#pragma once

#include "TessagramProTools/Move/MoveDraw.h"

/// Sets a number of copies of the selection in a row, each one vector beyond the one before.
class LinearDupDraw : public MoveDraw
{
public:
    /// The wheel changes the caller's count, which so stays for the next use.
    LinearDupDraw(TGPtr<TGDB> db, short& count) : MoveDraw(db), mCount(count) {}

protected:
    TGObjectTestFunction Objects() const override { return SelectedUnlockedNonRefObjs; }
    long NumberOfCopies() const override { return mCount; }
    bool Transform() override;

    void DrawMoreStuff(TGStrokeworks* env) override;
    void SetOurCursor() override;
    QString GetEditWindowTitle() const override;
    bool WheelIsOurs() const override;
    void DoScroll() override;
    void NewLineDrawMouse() override { mLoop.NewTGMouseS(mShift, mEndPt); }

    /// Where the wheel stops.
    virtual short MinimumDuplicates() const { return 1; }

    short& mCount;

private:
    bool mShowStepTip = false;
};

/// The vector leads to the last copy.
class LinearDistDraw : public LinearDupDraw
{
public:
    using LinearDupDraw::LinearDupDraw;

protected:
    void SetMove(TGPoint from, TGPoint to) override { mDelta = (to - from) / std::max<short>(mCount, 1); }
    short MinimumDuplicates() const override { return 2; }
};
