#pragma once

#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "TessagramPro/Tools/Strokes/StrikerLine.h"

/// Shows and places the result for two picks that CornerStroke has made.
struct CornerAction
{
    std::function<void(TGStrokeworks*, const CornerPick&, const CornerPick&)> show;
    std::function<bool(const CornerPick&, const CornerPick&)> place;
};

/// Dragging across two lines is like clicking both. Returns a pick for each: at `start` for the line that is
/// crossed first, at `end` for the other. Of more than two lines, the two frontmost count.
std::vector<CornerPick> PicksAcross(TGPtr<TGDB> db, TGPoint start, TGPoint end);

class CornerStroke : public StrikerLine
{
public:
    CornerStroke(TGPtr<TGDB> db, CornerAction action) : StrikerLine(db), mAction(std::move(action)) {}

private:
    void DrawOurLine(TGStrokeworks* env) override;
    bool LineAction() override;

    const CornerAction mAction;
};
