#pragma once

#include "TessagramProTools/LinearDuplicate/LinearDupDraw.h"
#include "TessagramProTools/LinearRepeat/RepeatSettings.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

/// Fills the vector with as many copies as fit at a fixed spacing; the count follows the drag.
class LinearRepeatDraw : public LinearDupDraw
{
public:
    LinearRepeatDraw(TGPtr<TGDB> db, const aRepeatSet& settings, short& count)
        : LinearDupDraw(db, count), mSpacing(settings.Spacing(db, ListOfSelection(db)))
    {
    }

    /// 0 also when they are too many to count, and for a spacing that cannot be used.
    short GetRepeatDups(TGPoint from, TGPoint to) const;

protected:
    void SetMove(TGPoint from, TGPoint to) override;
    /// A drag that is merely too short is no reason to beep.
    bool HasGoodMove() const override { return mCount > 0 || LineLength(mStartPt, mEndPt) > mSpacing; }
    void SayWhyNothingCame() const override;
    void DrawMoreStuff(TGStrokeworks* env) override;
    bool WheelIsOurs() const override { return false; }

private:
    double mSpacing;
};
