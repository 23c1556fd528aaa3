#pragma once

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"
#include "Tessagramdb/Commands/TGToolID.h"

#include <optional>

inline constexpr TGToolID kMeasureToolID{TGUUID::Literal("5b0f6d43-60a7-4a2e-9b57-3c2a6e0c8f11")};

extern ToolModeRec gMeasureToolMode;

/// Draws the ruler of a line or an open polygon, with the settings of the measure tool.
void DrawMeasured(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& path, bool accurate,
                  double& balloonWidth);

/// Places a cross at a measured point that the user has typed, in the undo step that is open.
void PlaceMeasuredPoint(TGPtr<TGDB> db, TGPoint where);

/// Measures from one point to another. Adds two texts to the drawing if the settings say so, and a point if
/// the user has typed it.
class MeasureDraw : public LineDraw
{
public:
    explicit MeasureDraw(TGPtr<TGDB> db) : LineDraw(db, &gMeasureToolMode) {}

    /// The measured line, if nothing was added to the drawing.
    std::optional<TGObject> measured;

private:
    void DrawOurObject() override;
    void PlaceOurObject() override;
    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override;
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override;
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override;
    void NewLineDrawMouse1() override;
    void HandleOurUnSelect(TGPoint) override {}

    /// Returns the length and the angle as texts along the line.
    std::vector<TGObject> Texts() const;

    bool mAccurate = false;
    bool mTyped = false;
    double mBalloonWidth = 0;
};

/// Measures along several lines, and adds nothing to the drawing.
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
