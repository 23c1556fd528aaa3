#pragma once

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/TransformPoints/PointTransform.h"
#include "TessagramPro/Typing/CoupledEdits.h"

/// Moves the points by a vector that is dragged, typed or nudged. Alt-clicking a line moves them by its
/// length and direction.
class Move2DPts : public PointTransform
{
public:
    Move2DPts(TGPtr<TGDB> db, const TGObject& area, bool selectedOnly, const ToolModeRec& mode = {});

    void SetLinearStretch(TGPoint from, TGPoint to) { mDisplacement = to - from; }
    Next DoStretchByTwoPts(TGPoint from, TGPoint to);

private:
    void TransformPt(TGPoint& point) const override { point += mDisplacement; }
    void TransformWholeObj(TGObject& object) const override { object.Offset(mDB, mDisplacement); }
    void TransformRectAsPoly(TGObject& rect) const override;
    void TransformRectObj(TGObject& rect) const override;
    void TransformRtRectObj(TGObject& rect) const override { TransformRectObj(rect); }

    Next Began() override;
    Next AreaChanged() override { return Began(); }
    Next Pressed(bool withOption) override { return withOption ? DoStretchByLine() : DoInteractiveStretch(); }
    Next Tabbed() override;
    Next KeyTyped(const Platform::Event& key) override;
    void Entered() override { DoStretchByTwoPts({}, mNudge); }
    QCursor GhostCursor(bool withOption) const override;
    void ShowPointerInfo() override {}
    bool HasFinished() override;
    bool IsSelecting() const override { return !mIsNudged; }
    void DrawAnts(TGStrokeworks* env) override;

    void Nudge(TGPoint distance);
    void ShowMovePtsDXDY();
    Next DoStretchByLine();
    Next DoInteractiveStretch();
    TGPoint StartOfDrag();

    const bool mShiftFreesAngle;
    FernTwoPtEdit mEdit;
    TGPoint mDisplacement;
    TGPoint mNudge; ///< the sum of all nudges, which is added to any following move
    bool mIsNudged = false;
};
