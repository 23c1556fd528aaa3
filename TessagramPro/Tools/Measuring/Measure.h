#pragma once

#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class MeasuredPath;
class TickInfoRec;

/// Rulers that tools show while something is drawn or measured, with balloons for its length and angle. Made
/// for one frame. The caller gives the length that the balloon tells, as a distance in the drawing.
class Measure
{
public:
    /// The balloon gets at least that width, which grows to hold its text: kept from frame to frame, it does
    /// not flicker.
    Measure(TGPtr<TGDB> db, const aMeasureSpec& show, const aDimLineRec& settings, double& balloonWidth);
    virtual ~Measure() = default;

    /// With all decimals that matter.
    void SetAccurate(bool accurate) { mAccurate = accurate; }

    void DrawLineRuler(TGStrokeworks* env, const TGObject& line, double length) const;
    void DrawLineRuler(TGStrokeworks* env, TGPoint from, TGPoint to, double length) const;
    void DrawLineAngleRuler(TGStrokeworks* env, const TGObject& line, double length, double angle) const;
    /// `next` is the end of a leg that is still being drawn.
    void DrawPolyRuler(TGStrokeworks* env, const TGObject& polygon, double length,
                       std::optional<TGPoint> next = {}) const;

protected:
    virtual void DrawLengthWindow(TGStrokeworks* env, TipsSpec::HorizontalPlace horizontal,
                                  TipsSpec::VerticalPlace vertical, double length, TGPoint anchor) const;

    TGPtr<TGDB> mDB;
    double& mBalloonWidth;

private:
    void DrawRuler(TGStrokeworks* env, std::span<const TGPoint> points) const;
    void DrawBackground(TGStrokeworks* env, const MeasuredPath& path, double tickHeight) const;
    void DrawTickMarks(TGStrokeworks* env, const MeasuredPath& path, const TickInfoRec& ticks,
                       bool isSecondary) const;
    void DrawNumbers(TGStrokeworks* env, const MeasuredPath& path, const TickInfoRec& ticks, double side,
                     const Platform::Color& color) const;
    void ShowLengthInfo(TGStrokeworks* env, double length, TGPoint from, TGPoint to) const;
    void ShowAngleInfo(TGStrokeworks* env, double angle, TGPoint from, TGPoint to) const;
    TGPoint ForceIntoView(TGPoint anchor) const;

    aMeasureSpec mShow;
    aDimLineRec mSettings;
    bool mAccurate = false;
};

/// Its length stands at a fixed point.
class BubbleMeasure : public Measure
{
public:
    BubbleMeasure(TGPtr<TGDB> db, const aMeasureSpec& show, const aDimLineRec& settings, double& balloonWidth,
                  TGPoint bubble)
        : Measure(db, show, settings, balloonWidth), mBubble(bubble)
    {
    }

protected:
    void DrawLengthWindow(TGStrokeworks* env, TipsSpec::HorizontalPlace, TipsSpec::VerticalPlace,
                          double length, TGPoint) const override;

private:
    TGPoint mBubble;
};
