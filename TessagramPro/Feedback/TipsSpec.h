#pragma once

#include "TessagramPro/Icons/FernQuartzEnv.h"

class TGStrokeworks;

enum aTipsColor : int { kCreamTips = 0, kGrayTips = 1, kSnapTips = 2, kYellowTips = 3, kBlackTips = 4 };

/// A balloon with one or two lines of text at a point, for one frame of feedback. The point is in the units
/// of the context. Everything else is in logical pixels, at any zoom. Drawing moves the point to the position
/// of the balloon.
class TipsSpec
{
public:
    enum HorizontalPlace : int { kRightOfPoint = 0, kCenteredOnPoint = 1, kLeftOfPoint = 2 };
    enum VerticalPlace : int { kBelowPoint = 0, kLevelWithPoint = 1, kAbovePoint = 2 };

    TipsSpec(const QString& line, TGPoint point, aTipsColor scheme);
    TipsSpec(const QString& line1, const QString& line2, TGPoint point, aTipsColor scheme);
    TipsSpec(const TipsSpec&) = default;
    TipsSpec& operator=(const TipsSpec&) = default;
    virtual ~TipsSpec() = default;

    TGPoint Point() const { return mPoint; }
    void SetUpColors(aTipsColor scheme);
    void SetLine1TextColor(RGBColor color) { mColors.line1 = color; }
    void SetLine2TextColor(RGBColor color) { mColors.line2 = color; }
    void SetPlace(HorizontalPlace horizontal, VerticalPlace vertical);
    void SetShowOnRight(bool onRight) { mHorizontal = onRight ? kRightOfPoint : kLeftOfPoint; }
    /// Whether a rounded balloon beside the point keeps some distance from it. True by default.
    void SetKeepClear(bool keepClear) { mKeepClear = keepClear; }
    /// Moves a rounded balloon farther above or below the point.
    void SetExtraGap(double gap) { mExtraGap = gap; }

    // Rounded balloons. The text is at least `runningWidth` wide, which is increased if necessary. If the
    // caller keeps this value from frame to frame, the balloon does not flicker while its text changes.
    void DrawRoundedTips(FernQuartzEnv env, double& runningWidth);
    /// `italic` shows a size on paper: in italics on yellow.
    void DrawRoundedTips(FernQuartzEnv env, bool italic, double& runningWidth);
    /// The only balloon in which the second line has its own color.
    void DrawRoundedTipsOld(TGStrokeworks* env, double& runningWidth);

    // Other shapes, which only show the first line.
    virtual void DrawAWindow(TGStrokeworks*) {}
    void DrawTipsWindow(TGStrokeworks* env, bool withPointer);
    void DrawCheckedTipsWindow(TGStrokeworks* env, bool checked);
    void DrawSnapTipsWindow(TGStrokeworks* env);
    void DrawArrowTipsWindow(TGStrokeworks* env, bool up);
    void DrawArrowUpDownTipsWindow(TGStrokeworks* env);

    struct Colors
    {
        RGBColor background;
        RGBColor frame;
        RGBColor line1;
        RGBColor line2;
    };
    static Colors ColorsOf(aTipsColor scheme);

private:
    class Screen;

    Platform::Font Font() const;
    double WindowTextWidth() const;
    void DrawRounded(Screen& screen, const Platform::Font& font, const Colors& colors, double& runningWidth);
    void DrawWindow(Screen& screen, const QPainterPath& outline, double textIndent = 0) const;
    void DrawBox(Screen& screen, double textIndent) const;

    QString mLine1;
    QString mLine2;
    TGPoint mPoint;
    HorizontalPlace mHorizontal = kCenteredOnPoint;
    VerticalPlace mVertical = kLevelWithPoint;
    bool mKeepClear = true;
    double mExtraGap = 0;
    Colors mColors;
    bool mIsLarge;
    bool mIsBlack = false;
};
