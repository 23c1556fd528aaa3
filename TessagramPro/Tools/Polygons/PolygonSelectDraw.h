#pragma once

#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"

/// A lasso. It doesn't snap, has no edit bar, and doesn't change the selection. Subclasses override
/// PlaceOurObj to use `mPolygon`, which is closed by then.
class PolygonSelectDraw : public PolygonDraw
{
public:
    explicit PolygonSelectDraw(TGPtr<TGDB> db) : PolygonDraw(db) {}

    bool ToolDraw(TGPoint click) override;

protected:
    void CloseSelectionPolygon() override;
    void DrawMainPolygon() override;
    void DrawOurLine() override;
    void SetCurCursor() override;

    void SetUpOurPointEdit(FernTwoPtEdit&) const override {}
    void ResetTheEditWindow(FernTwoPtEdit&) const override {}
    void SetUpOurDrawPointEdit(FernTwoPtEdit&) const override {}
    void ShowOurPointInfo(FernTwoPtEdit&, TGPoint point) const override;
    void ShowOurDrawPointInfo(FernTwoPtEdit&) const override;
    bool EditOurPoint(FernTwoPtEdit&, TGPoint&) override { return false; }
    bool EditOurDrawPoint(FernTwoPtEdit&, TGPoint&) override { return false; }

    void NewLineDrawMouse1() override { mLoop.NewTGMouse(mLastPt); }
    void GetDrawOptionKeyOnly() override {}
    void HandleOurUnSelect() override {}
    void FinishOurUnSelect() override {}

    // The first leg and later ones, without constraints.
    virtual void SetOurLineObject12(TGPoint, bool) { mSegment.SetLinePts(mFirstPt, mLastPt); }
    virtual void SetOurLineObject23(bool, bool) { mSegment.SetLinePts(mLastPt, mCurrentPt); }

    SnapSetter mSnaps{false, false};
};
