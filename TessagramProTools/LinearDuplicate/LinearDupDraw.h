#pragma once

#include "TessagramProTools/Move/MoveDraw.h"

/// Places a number of copies of the selection in a row. Each is offset from the previous one by the same
/// vector.
class LinearDupDraw : public MoveDraw
{
public:
    /// The wheel changes the caller's count, which is thus kept for the next use.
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

    /// The lowest number that the wheel can set.
    virtual short MinimumDuplicates() const { return 1; }

    short& mCount;

private:
    bool mShowStepTip = false;
};

/// The user drags the vector to the last copy. The others are distributed evenly.
class LinearDistDraw : public LinearDupDraw
{
public:
    using LinearDupDraw::LinearDupDraw;

protected:
    void SetMove(TGPoint from, TGPoint to) override { mDelta = (to - from) / std::max<short>(mCount, 1); }
    short MinimumDuplicates() const override { return 2; }
};
