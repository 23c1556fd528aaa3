#pragma once

#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"

/// Whether the dimension line is horizontal or vertical, or aligned with the measured points. Shift switches.
extern ToolModeRec gExtDimLnToolMode;

/// Draws dimensions along one line. The first two clicks set the measured points, the third places the line,
/// and each further click adds a dimension.
class ChainDimensionDraw : public PolygonDraw
{
public:
    /// Stacked dimensions all start at the first point, each line above the previous one.
    explicit ChainDimensionDraw(TGPtr<TGDB> db, bool stacked = false);

protected:
    /// `away` is the direction from the measured points to the dimension line, which runs through the third.
    virtual std::vector<DimensionSpan> SpansOf(const std::vector<TGPoint>& points, TGPoint away) const;
    /// `before` holds the dimensions of the previous spans.
    virtual std::vector<TGObject> Build(const DimensionSpan& span, const std::vector<TGObject>& before) const;
    std::vector<TGObject> Objects() const;
    /// A warning that Tool Settings shows in place of any other remark.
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
    std::vector<Dimension> mDimensions; ///< rebuilt from the first changed point on
    std::vector<TGPoint> mFinalPoints;  ///< may repeat a point, unlike a finished polygon
    TGPoint mLastAway;
    TGPoint mPlace; ///< the pointer, while the user places the line
};

/// Draws one dimension with three clicks.
class LeaderDimensionDraw : public ChainDimensionDraw
{
public:
    using ChainDimensionDraw::ChainDimensionDraw;

protected:
    void AddToOurPoly(bool atStart, bool& closed) override;
};
