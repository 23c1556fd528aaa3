#pragma once

#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"

/// Shift frees the dimension line from the measured points, or holds it to them.
extern ToolModeRec gExtDimLnToolMode;

/// Dimensions along one line. The first two clicks are measured, the third says where the line runs, and each
/// further one adds a dimension.
class ChainDimensionDraw : public PolygonDraw
{
public:
    /// Stacked, all begin at the first point, one line above the other.
    explicit ChainDimensionDraw(TGPtr<TGDB> db, bool stacked = false);

protected:
    /// `away` is the direction from the measured points to the dimension line, which passes through the third
    /// point.
    virtual std::vector<DimensionSpan> SpansOf(const std::vector<TGPoint>& points, TGPoint away) const;
    /// `before` holds the earlier ones.
    virtual std::vector<TGObject> Build(const DimensionSpan& span, const std::vector<TGObject>& before) const;
    std::vector<TGObject> Objects() const;
    /// What the strip says of them instead of anything else.
    virtual QString Warning() const { return {}; }

    void AddExtraObjs() override;
    void CloseSelectionPolygon() override;
    void PlaceOurObj() override;
    void ConstrainPts(TGPoint anchor, TGPoint& point) const override;
    void SetOur23Line(bool edited, bool atStart) override;
    bool IsOnLastCorner(bool edited) const override;
    void MoveCorner(short index, TGPoint corner) override;
    void DrawMainPolygon() override;
    void DrawOurLine() override;

    void ResetTheEditWindow(FernTwoPtEdit& edit) const override { edit.SetUpPoint(); }
    void ResetDrawPointEdit(FernTwoPtEdit& edit) override { edit.SetUpPoint(); }
    void ShowOurDrawPointInfo3(FernTwoPtEdit& edit) const override { edit.ShowPoint(mCurrentPt); }
    bool EditOurPoint3(FernTwoPtEdit& edit) override;
    void GetDrawOptionKeyOnly() override {}
    std::optional<TGPoint> ClosingPoint() const override { return {}; }
    bool CheckPoint3(bool&, bool& atStart) override { return atStart = false; }

    const aDimLineRec mSettings = gDimLineSet;

private:
    struct Dimension
    {
        DimensionSpan span;
        std::vector<TGObject> objects;
    };

    std::vector<TGPoint> Points() const { return mPolygon.PolygonRef().Points(); }
    TGPoint Away(const std::vector<TGPoint>& points) const;
    void Measure(std::vector<TGPoint> points);
    void MeasureToPointer();
    QString HowItRuns(const TGLine& line) const;

    const bool mStacked;
    std::vector<Dimension> mDimensions; ///< made anew only where the points have changed
    std::vector<TGPoint> mFinalPoints;  ///< two may be the same, which no finished polygon keeps
    TGPoint mLastAway;
    TGPoint mPlace; ///< where the pointer is while it places the line
};

/// One dimension of three clicks.
class LeaderDimensionDraw : public ChainDimensionDraw
{
public:
    using ChainDimensionDraw::ChainDimensionDraw;

protected:
    void AddToOurPoly(bool atStart, bool& closed) override;
};
