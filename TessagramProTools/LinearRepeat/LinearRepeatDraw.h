#pragma once

#include "TessagramProTools/LinearDuplicate/LinearDupDraw.h"
#include "TessagramProTools/LinearRepeat/RepeatSettings.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

/// Places as many copies as fit into the dragged distance, at a fixed spacing.
class LinearRepeatDraw : public LinearDupDraw
{
public:
    LinearRepeatDraw(TGPtr<TGDB> db, const aRepeatSet& settings, short& count)
        : LinearDupDraw(db, count), mSpacing(settings.Spacing(db, ListOfSelection(db)))
    {
    }

    /// Returns 0 also if there are too many copies to count, or if the spacing is invalid.
    short GetRepeatDups(TGPoint from, TGPoint to) const;

protected:
    void SetMove(TGPoint from, TGPoint to) override;
    /// A drag that is only too short does nothing, without a beep.
    bool HasGoodMove() const override { return mCount > 0 || LineLength(mStartPt, mEndPt) > mSpacing; }
    void SayWhyNothingCame() const override;
    void DrawMoreStuff(TGStrokeworks* env) override;
    bool WheelIsOurs() const override { return false; }

private:
    double mSpacing;
};
