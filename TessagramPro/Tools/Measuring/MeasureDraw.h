#pragma once

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"
#include "Tessagramdb/Commands/TGToolID.h"

#include <optional>

inline constexpr TGToolID kMeasureToolID{TGUUID::Literal("5b0f6d43-60a7-4a2e-9b57-3c2a6e0c8f11")};

extern ToolModeRec gMeasureToolMode;

/// The ruler of a line or an open polygon, as the measure tool's settings have it.
void DrawMeasured(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& path, bool accurate,
                  double& balloonWidth);

/// A cross where the user has typed what is measured, in the undo step that is open.
void PlaceMeasuredPoint(TGPtr<TGDB> db, TGPoint where);

/// Measures from one point to another. What it leaves in the drawing is two texts, if the settings want them,
/// and a point where the user has typed one.
class MeasureDraw : public LineDraw
{
public:
    explicit MeasureDraw(TGPtr<TGDB> db) : LineDraw(db, &gMeasureToolMode) {}

    /// What was measured, when nothing in the drawing tells it.
    std::optional<TGObject> measured;

private:
    void DrawOurObject() override;
    void PlaceOurObject() override;
    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override;
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override;
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override;
    void NewLineDrawMouse1() override;
    void NewLineDrawMouse2() override { NewLineDrawMouse1(); }
    void HandleOurUnSelect(TGPoint) override {}

    /// Length and angle, as they read along the line.
    std::vector<TGObject> Texts() const;

    bool mAccurate = false;
    bool mTyped = false;
    double mBalloonWidth = 0;
};

/// Measures along a run of lines, and leaves nothing.
class PolygonMeasureDraw : public PolygonDraw
{
public:
    explicit PolygonMeasureDraw(TGPtr<TGDB> db) : PolygonDraw(db, &gMeasureToolMode)
    {
        mShortPolyToLine = false;
    }

    std::optional<TGObject> measured;

private:
    void DrawMainPolygon() override;
    void DrawOurLine() override;
    void PlaceOurObj() override;
    void HandleOurUnSelect() override {}
    void FinishOurUnSelect() override {}

    void SetUpOurPointEdit(FernTwoPtEdit&) const override {}
    void ResetTheEditWindow(FernTwoPtEdit&) const override {}
    void ShowOurPointInfo(FernTwoPtEdit& edit, TGPoint) const override;
    bool EditOurPoint(FernTwoPtEdit&, TGPoint&) override { return false; }
    void SetUpOurDrawPointEdit(FernTwoPtEdit& edit) const override;
    void ShowOurDrawPointInfo(FernTwoPtEdit& edit) const override;
    void ShowOurDrawPointInfo3(FernTwoPtEdit& edit) const override;
    bool EditOurDrawPoint(FernTwoPtEdit&, TGPoint&) override { return false; }

    double mBalloonWidth = 0;
};
