/*
 * Keeps the pictures and tips of the segmented button styles in one constant table and builds
 * ButtonFace objects from it. A face is made by searching the table for its style, translating
 * each tip and turning each picture name into a resource path. Icons are not made at that point:
 * ButtonSegment::Icon creates one when asked, from the path or from a painter. Faces built from a
 * list of segments bypass the table.
 */
#include "TessagramPro/Docks/ButtonStyles.h"

#include "Platform/ThemedIcon.h"
#include "TessagramPro/Docks/PaintedIcon.h"
#include "TessagramPro/Runtime/LibraryResources.h"

namespace {

// One line of the table. It is an aggregate of plain pointers and numbers, so the whole table can
// be constexpr.
struct StyleRow
{
    // Both pointers are null in the slots that a row leaves out.
    struct Segment
    {
        // The bare name, without folder or extension, which ButtonPicture adds. Null marks an
        // unused slot.
        const char* picture;
        // The untranslated text. It is looked up when a face is built, not when the table is.
        const char* tip;
    };
    // Set by the longest row, kPointStyle, which fills all seven slots. A row with more segments
    // does not compile until this is raised.
    static constexpr int kMostSegments = 7;

    // The key of the search. The position of a row has no meaning.
    aFernBtnStyle style;
    Segment segments[kMostSegments];
    // In logical units. A row that omits it gets 23, and kChamferSize sets 38, so its two segments
    // make a button 76 wide.
    double segmentWidth = ButtonFace::kSegmentWidth;
};

// The order of segments within a row is part of the meaning of a setting, since a pick is stored
// by position: the second segment of kTrimBoth, "TrimBoth", is segment 2 and gives the value 1.
// Swapping two entries would therefore show the wrong picture for a value. Rows may stand in any
// order, but a second row for the same style would never be found.
constexpr StyleRow kStyles[] = {
    {kConstrainedAngle, {{"FreeAngle", "Free Angle"}, {"ConstrainedAngle", "Constrained Angle"}}},
    {kSelectedPoints, {{"AllPoints", "All Points"}, {"SelectedPoints", "Points of Selected Objects"}}},
    {kSelectedObjects, {{"AllObjects", "All Objects"}, {"SelectedObjects", "Selected Objects"}}},
    {kCloseObjects, {{"PiecesOpen", "Leave Pieces Open"}, {"PiecesClosed", "Close Pieces"}}},
    {kHiddenBreak, {{"PlainCut", "Remove the Part"}, {"HiddenBreak", "Convert to Hidden Line"}}},
    {kTrimBoth, {{"TrimOne", "Trim One Object"}, {"TrimBoth", "Trim Both Objects"}}},
    {kFilletTrim, {{"FilletTrimmed", "Trim the Objects"}, {"FilletUntrimmed", "Do Not Trim"}}},
    {kChamferTrim, {{"ChamferTrimmed", "Trim the Objects"}, {"ChamferUntrimmed", "Do Not Trim"}}},
    {kFilletDirection,
     {{"FilletCornerArc", "Arc toward the Corner"}, {"FilletOtherArc", "Arc away from the Corner"}}},
    {kRectDrawMode, {{"RectByCorners", "By Corners"}, {"RectByCenterLine", "By Center Line"}}},
    {kOvalDrawMode, {{"OvalByCorners", "By Corners"}, {"OvalByCenterLine", "By Center Line"}}},
    {kRectCrissCross,
     {{"RectPlain", "Plain"}, {"RectOneDiagonal", "One Diagonal"}, {"RectBothDiagonals", "Both Diagonals"}}},
    {kInteractiveFixed, {{"Interactive", "Follow the Pointer"}, {"Fixed", "Fixed Size"}}},
    {kClickChoice, {{"TwoClicks", "Two Clicks"}, {"MultipleClicks", "Multiple Clicks"}}},
    {kClickChoiceOrMarquee,
     {{"TwoClicks", "Two Clicks"}, {"MultipleClicks", "Multiple Clicks"}, {"Marquee", "Marquee"}}},
    {kEnglishOrMetric,
     {{"OwnMeasure", "The Drawing's System of Measure"}, {"BothMeasures", "Both Systems of Measure"}}},
    {kAreaDiagonalOrFlood, {{"AreaByDiagonal", "Drag a Frame"}, {"AreaByFlood", "Click an Area"}}},
    {kTrimOrExtend, {{"Trim", "Trim"}, {"Extend", "Extend"}}},
    {kUseGuidelines, {{"Line", "Line"}, {"GuideLine", "Guide Line"}}},
    {kLineToolMode, {{"Line", "Line"}, {"GuideLine", "Guide Line"}, {"Arrow", "Arrow"}}},
    {kCenterLineStyle, {{"SolidLine", "Solid Line"}, {"CenterLine", "Center Line Style"}}},
    {kPointStyle,
     {{"PointPlus", "Plus"},
      {"PointCross", "Cross"},
      {"PointSquare", "Square"},
      {"PointCircle", "Circle"},
      {"PointDiamond", "Diamond"},
      {"PointCircledPlus", "Circled Plus"},
      {"PointCircledCross", "Circled Cross"}}},
    {kDualOffset, {{"SingleOffset", "One Line"}, {"DualOffset", "Two Lines"}}},
    {kCrossOverClip, {{"CrossOversKept", "Keep Cross-Overs"}, {"CrossOversClipped", "Clip Cross-Overs"}}},
    {kLockedApex, {{"ApexClicked", "Click the Center Each Time"}, {"ApexLocked", "Lock the Center"}}},
    {kPointsAlong,
     {{"SpacingEqual", "Equal Spacing"},
      {"SpacingCircular", "Circular Spacing"},
      {"SpacingScaled", "Scaled Spacing"}}},
    {kOffsetSide,
     {{"OffsetRight", "Offset to the Right"},
      {"OffsetCentered", "Centered"},
      {"OffsetLeft", "Offset to the Left"}}},
    {kParallelShape,
     {{"TwoLines", "Two Lines"}, {"UnfilledShape", "Unfilled Shape"}, {"FilledShape", "Filled Shape"}}},
    {kInsideAngle, {{"InsideAngle", "Inside Angle"}, {"OutsideAngle", "Outside Angle"}}},
    {kRadiusedCorners, {{"SquareCorners", "Square Corners"}, {"RadiusedCorners", "Rounded Corners"}}},
    {kBracketShape,
     {{"CurlyBrace", "Curly Brace"},
      {"PointedBrace", "Pointed Brace"},
      {"SquareBracket", "Square Bracket"},
      {"RoundBracket", "Round Bracket"}}},
    {kCloudType,
     {{"CloudRegular", "One Scallop per Side"},
      {"CloudRepeating", "Scallops of the Set Size"},
      {"CloudFreehand", "Freehand Cloud"},
      {"CloudPen", "Pen Cloud"}}},
    {kCloudSize, {{"CrossSmall", "Small"}, {"CrossMedium", "Medium"}, {"CrossLarge", "Large"}}},
    {kPointsOrDots, {{"PointObjects", "Point Objects"}, {"Dots", "Dots"}}},
    {kDotSize, {{"DotSmall", "Small"}, {"DotMedium", "Medium"}, {"DotLarge", "Large"}}},
    {kOneOrTwoWay, {{"OneWay", "One Way"}, {"TwoWays", "Two Ways"}}},
    {kChamferSize, {{"ChamferLengthAngle", "Length and Angle"}, {"ChamferTwoLengths", "Two Lengths"}}, 38},
    {kLeaderTextSide, {{"LeaderTextLeft", "Text on the Left"}, {"LeaderTextRight", "Text on the Right"}}},
    {kSmoothLeader, {{"LeaderStraight", "Straight Leader"}, {"LeaderSmooth", "Smooth Leader"}}},
    {kLeaderCurve, {{"LeaderSmooth", "Curve"}, {"LeaderSCurve", "S-Curve"}, {"LeaderNewCurve", "New Curve"}}},
    {kWallCorners, {{"WallCornersSquare", "Square Corners"}, {"WallCornersRound", "Rounded Corners"}}},
    {kByFlats, {{"AcrossFlats", "Across Flats"}, {"ByDiameter", "By Diameter"}}},
    {kSolidFillMode, {{"NoFill", "No Fill"}, {"SolidFill", "Solid Fill"}}},
    {kShearAxis, {{"ShearHorizontal", "Shear Horizontally"}, {"ShearVertical", "Shear Vertically"}}},
    {kRoundRectMode, {{"RoundedCorners", "Rounded Corners"}, {"FullyRounded", "Fully Rounded"}}},
    {kLineBreak,
     {{"BreakUndershoot", "Stop before the Crossing Line"},
      {"BreakOvershoot", "Continue past the Crossing Line"},
      {"BreakBoth", "Gap at the Crossing Line"},
      {"BreakJumper", "Jump Arc"}}},
    {kLineBreakTriangle, {{"PlainEnds", "Plain Ends"}, {"TriangleEnds", "Triangles"}}},
    {kYellowHighlight, {{"HighlightOff", "No Highlight"}, {"HighlightOn", "Yellow Highlight"}}},
};

} // namespace

QString ButtonPicture(const char* name)
{
    // "Trim" becomes "/Buttons/Trim.svg". The name is read as Latin-1, so it should stay plain
    // ASCII.
    return GetTessagramProResourceString(u"/Buttons/%1.svg"_qs.arg(QLatin1String(name)));
}

QIcon ButtonSegment::Icon() const
{
    // A painter takes precedence if the segment has a picture too.
    return painter ? PaintedIcon(painter) : Platform::ThemedIcon(picture);
}

ButtonFace::ButtonFace(aFernBtnStyle style)
{
    // A linear search by the style member. The numbers of the styles have gaps, so they can't
    // serve as indexes into the table.
    const auto row = std::ranges::find(kStyles, style, &StyleRow::style);
    // The segment list stays empty and the width stays at its default, so a FernButton made from
    // such a face has a width of 0.
    if (row == std::end(kStyles))
        return;
    segmentWidth = row->segmentWidth;
    // Unused slots are skipped, so a row with two entries yields two segments out of seven slots.
    // The tip comes first in ButtonSegment but second in the table, and the painter stays empty.
    for (const auto& [picture, tip] : row->segments)
        if (picture)
            segments.push_back(
                {GetTessagramProLocalizedNSString(QString::fromUtf8(tip)), ButtonPicture(picture)});
}

// The list is taken by value and moved, so a caller that passes a temporary pays for no copy.
// Inside the parentheses the names mean the parameters, not the members.
ButtonFace::ButtonFace(std::vector<ButtonSegment> segments, double segmentWidth)
    : segments(std::move(segments)), segmentWidth(segmentWidth)
{
}
