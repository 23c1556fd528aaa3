#pragma once

// What the segmented controls in the dialogs of tools show: `dialog.Segments(DecimalBtn(true),
// set.ENbrDecs)`. All faces of dock buttons can be used too, even those of a plug-in. Segments are counted
// from 0. If a setting has other values, its binding must convert them.

#include "Platform/Color.h"
#include "TessagramPro/Docks/ButtonStyles.h"
#include "TessagramPro/Docks/SegmentBinding.h"

#include <QStringList>

/// The face of a dock's button or, with labels, a row of short texts.
struct SegmentedFace : ButtonFace
{
    SegmentedFace(aFernBtnStyle style) : ButtonFace(style) {}
    SegmentedFace(ButtonFace face) : ButtonFace(std::move(face)) {}

    /// Never empty.
    QString Label(size_t segment) const;

    QStringList labels;
    /// Called again after each change in the dialog.
    std::function<Platform::Color(size_t segment)> labelColor;
};

/// For point styles and fractions: the value of the first segment is 1.
template <std::integral Setting>
SegmentBinding CountedFromOne(Setting& setting)
{
    return {[&setting] { return short(setting - 1); },
            [&setting](short segment) { setting = Setting(segment + 1); }};
}

// These two need the binding ToolMode.
inline constexpr aFernBtnStyle ConstrainedAngleBtn = kConstrainedAngle;
inline constexpr aFernBtnStyle InteractiveFixedBtn = kInteractiveFixed;

inline constexpr aFernBtnStyle SelectedObjsBtn = kSelectedObjects;
inline constexpr aFernBtnStyle CloseObjsBtn = kCloseObjects;
inline constexpr aFernBtnStyle TrimBtn = kTrimBoth;
inline constexpr aFernBtnStyle ClickChoiceBtn = kClickChoice;
inline constexpr aFernBtnStyle ClickChoiceOrMarqueeBtn = kClickChoiceOrMarquee;
inline constexpr aFernBtnStyle AreaDiagOrFloodBtn = kAreaDiagonalOrFlood;
inline constexpr aFernBtnStyle NibbleExtendBtn = kTrimOrExtend;
inline constexpr aFernBtnStyle UseGuidelinesBtn = kUseGuidelines;
inline constexpr aFernBtnStyle LineToolModeBtn = kLineToolMode;
inline constexpr aFernBtnStyle PointStyleBtn = kPointStyle;
inline constexpr aFernBtnStyle DualOffsetBtn = kDualOffset;
inline constexpr aFernBtnStyle LockedApexBtn = kLockedApex;
inline constexpr aFernBtnStyle OneOrTwoWayBtn = kOneOrTwoWay;
inline constexpr aFernBtnStyle SmoothLeaderBtn = kSmoothLeader;
inline constexpr aFernBtnStyle ByFlatsBtn = kByFlats;
inline constexpr aFernBtnStyle LineBreakBtn = kLineBreak;
inline constexpr aFernBtnStyle LineBreakTriangleBtn = kLineBreakTriangle;

SegmentedFace NormalHiddenBtn();
/// Black text; white text.
SegmentedFace ReversedTextBtn();
/// A balloon without a dividing line; with one.
SegmentedFace TextBubble12SizeBtn();

/// The drawing's own system of measurement; the other one.
SegmentedFace EngOrMetricBtn(bool isEnglishMeasure);
/// The values of aFWSizeUnit.
SegmentedFace SizeUnitBtn();
/// Inches; feet; miles; fractional inches; feet and inches.
SegmentedFace EngUnitBtn();
/// Millimeters to kilometers.
SegmentedFace MetricUnitBtn();
/// A segment's number is the number of decimals.
SegmentedFace DecimalBtn(bool isEnglish);
/// Halves to 512ths.
SegmentedFace FractionsBtn();
/// None; symmetric; two deviations; limits.
SegmentedFace ToleranceStyleBtn(std::function<bool()> isMetric);
