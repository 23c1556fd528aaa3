#pragma once

#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "TessagramPro/Tools/Strokes/StrikerLine.h"

/// What a tool does with two picks that it did not take itself.
struct CornerAction
{
    std::function<void(TGStrokeworks*, const CornerPick&, const CornerPick&)> show;
    std::function<bool(const CornerPick&, const CornerPick&)> place;
};

/// A stroke across two lines stands for a click on each: on the one that it crosses first at its start, on
/// the other at its end. Of more than two lines the frontmost count.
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
