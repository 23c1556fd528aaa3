#pragma once

#include <QIcon>
#include <QString>

#include <functional>
#include <vector>

class FernQuartzEnv;

/// What a button shows. The first four are plain buttons, the others rows of segments.
enum aFernBtnStyle : int {
    kBlankButton = 0,
    kGearButton = 1,
    kNumberButton = 2,
    kHelpButton = 3,
    kConstrainedAngle = 4,
    kSelectedPoints = 5,
    kSelectedObjects = 6,
    kCloseObjects = 7,
    kHiddenBreak = 8,
    kTrimBoth = 9,
    kFilletTrim = 10,
    kChamferTrim = 11,
    kFilletDirection = 12,
    kRectDrawMode = 13,
    kOvalDrawMode = 14,
    kRectCrissCross = 15,
    kInteractiveFixed = 16,
    kClickChoice = 17,
    kClickChoiceOrMarquee = 18,
    kEnglishOrMetric = 19,
    kAreaDiagonalOrFlood = 20,
    kTrimOrExtend = 21,
    kUseGuidelines = 22,
    kLineToolMode = 23,
    kCenterLineStyle = 24,
    kPointStyle = 25,
    kDualOffset = 26,
    kCrossOverClip = 27,
    kLockedApex = 29,
    kPointsAlong = 30,
    kOffsetSide = 31,
    kParallelShape = 33,
    kInsideAngle = 34,
    kRadiusedCorners = 35,
    kBracketShape = 36,
    kCloudType = 37,
    kCloudSize = 38,
    kPointsOrDots = 39,
    kDotSize = 40,
    kOneOrTwoWay = 41,
    kChamferSize = 42,
    kLeaderTextSide = 43,
    kSmoothLeader = 44,
    kLeaderCurve = 45,
    kWallCorners = 46,
    kByFlats = 47,
    kSolidFillMode = 51,
    kShearAxis = 59,
    kRoundRectMode = 60,
    kLineBreak = 76,
    kLineBreakTriangle = 77,
    kYellowHighlight = 80,
};

/// One segment of a button, in a dock or in a dialog.
struct ButtonSegment
{
    /// Draws into the cell, where y increases downward. Pen, fill and text first have a color that contrasts
    /// with the background of the cell.
    using Painter = std::function<void(FernQuartzEnv env, const QRectF& cell)>;

    QString tip;
    /// The path of a picture in the style of the program's icons, in the resources of any library.
    QString picture;
    /// For a segment without a picture.
    Painter painter;

    /// Returns the picture, or what the painter draws, for any size and in the current colors.
    QIcon Icon() const;
};

/// The segments of a button from left to right, either those of a style or those of a plug-in.
struct ButtonFace
{
    static constexpr double kSegmentWidth = 23;

    /// A plain or unknown style has no segments.
    ButtonFace(aFernBtnStyle style);
    ButtonFace(std::vector<ButtonSegment> segments, double segmentWidth = kSegmentWidth);

    std::vector<ButtonSegment> segments;
    double segmentWidth = kSegmentWidth;
};

/// The path of one of the library's button pictures.
QString ButtonPicture(const char* name);
