#pragma once

#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class MeasuredPath;
class TickInfoRec;

/// Rulers that tools show while the user draws or measures, with balloons for length and angle. Create it for
/// one frame. The caller passes the length that the balloon shows, as a distance in the drawing.
class Measure
{
public:
    /// `balloonWidth` is the minimum width of the balloon, and grows with its text. Keep it from frame to
    /// frame, so that the balloon doesn't flicker.
    Measure(TGPtr<TGDB> db, const aMeasureSpec& show, const aDimLineRec& settings, double& balloonWidth);
    virtual ~Measure() = default;

    /// Whether to show all significant decimals.
    void SetAccurate(bool accurate) { mAccurate = accurate; }

    void DrawLineRuler(TGStrokeworks* env, const TGObject& line, double length) const;
    void DrawLineRuler(TGStrokeworks* env, TGPoint from, TGPoint to, double length) const;
    void DrawLineAngleRuler(TGStrokeworks* env, const TGObject& line, double length, double angle) const;
    /// `next` is the end of a side that is still being drawn.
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

/// Shows the length at a fixed point.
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
