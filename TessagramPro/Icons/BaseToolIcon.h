#pragma once

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

#include <functional>
#include <memory>
#include <vector>

class IconSheet;

/// A measure of an icon: {7, 11} is 7 in a small icon and 11 in a large one. A single number is used for
/// both.
struct IconSize
{
    constexpr IconSize(double both) : small(both), large(both) {}
    constexpr IconSize(double small, double large) : small(small), large(large) {}

    double small;
    double large;
};

/// How an icon is shown in the PDF file with all icons of its kind.
enum class IconPage { none, plain, dotted };

/// The base class of all icons that are drawn in code. An icon object is only used to draw once. y increases
/// upward, so the icon is upside down in a flipped context. Drawing functions do not restore pens and colors.
class BaseToolIcon : public FernQuartzEnv
{
public:
    /// A small icon around the origin. Does not change the context.
    explicit BaseToolIcon(Platform::GraphicsContext* context) : FernQuartzEnv(context) {}
    /// Prepares the context for drawing into the rectangle, with the fine pen, round caps and round joins.
    BaseToolIcon(Platform::GraphicsContext* context, const TGTRect<short>& rect);

    /// Draws the dots that mark a tool with options.
    virtual void DrawDots();
    virtual void DrawBorder();
    virtual void Draw() {}

    // Sizes and places

    double Set(double small, double large) const { return mIsLarge ? large : small; }
    double Set(double small) const { return Set(small, kLargeScale * small); }
    TGPoint Center() const { return mCenter; }
    double PaletteSize() const { return mPaletteSize; }
    /// A distance, and the point at this distance from the center.
    TGPoint By(IconSize dx, IconSize dy) const { return {Of(dx), Of(dy)}; }
    TGPoint At(IconSize dx, IconSize dy) const { return mCenter + By(dx, dy); }
    /// Returns a rectangle around the center.
    TGRect Around(IconSize halfWidth, IconSize halfHeight) const;
    /// Returns the transform that places a shape from the unit frame at the center.
    QTransform Scaled(IconSize scale) const { return TranslateScale(mCenter, Of(scale), Of(scale)); }

    // Pens and strokes

    static constexpr double kFinePen = 0.5;
    static constexpr double kStdPen = 1;
    static constexpr IconSize kIconPen{0.5, 1};
    static constexpr IconSize kIconBoldPen{1.5, 2};

    void SetStandardPenSizes() { SetLineWidth(Of(kIconPen)); }
    void SetBoldPenSize() { SetLineWidth(Of(kIconBoldPen)); }
    void SetPen(IconSize width, FernColor color = kBlackRGB);
    /// For objects that exist before the tool is used.
    void SetHilitePen();

    using FernQuartzEnv::Fill, FernQuartzEnv::Stroke, FernQuartzEnv::StrokeFill;
    void Stroke(const QPainterPath& path);
    void StrokeDashed(const QPainterPath& path, std::initializer_list<double> dashes);
    void Fill(const QPainterPath& path, FernColor color);
    void StrokeFill(const QPainterPath& path, FernColor fill = kWhiteRGB);
    /// Clips while `draw` is running, and restores pens and colors afterward.
    void Clipped(const QPainterPath& clip, const std::function<void()>& draw);
    /// Clips to the icon's rectangle, after the numbers in `added` were added to its sides.
    void ClippedToIcon(const std::function<void()>& draw, const TGTRect<short>& added = {1, 2, 0, 1});
    /// Draws without antialiasing.
    void Crisp(const std::function<void()>& draw);
    /// A distance that leads out of any icon.
    static constexpr double kFar = 100;

    // Markers

    void DrawStdPoint(TGPoint point) { DrawPointAt(point, Set(3, 4)); }
    void DrawMediumPoint(TGPoint point) { DrawPointAt(point, Set(2, 3)); }
    void DrawMiniPoint(TGPoint point) { DrawPointAt(point, Set(1, 2)); }
    /// Draws small points in the snap color, to show where the user clicks.
    void DrawClicks(std::initializer_list<TGPoint> points, IconSize pen = kIconPen);
    void DrawDottedPath(const QPainterPath& path);
    void DrawDottedDragLine(TGPoint from, TGPoint to);
    void DrawArrow(TGPoint tip, double length, double halfWidth, double degrees);
    static TGTextAttributes Lettering(double size, FernColor color = kBlackRGB);
    void DrawCenteredText(const QString& text, const TGTextAttributes& attributes, TGPoint baselineMiddle);
    /// Makes the colors as pale as those of the other icons (gIconColorSaturation).
    void DrawImageInRect(const QImage& image, const QRectF& rect);

    // Shapes around the center

    QPainterPath CreateBasicRotatedRectPath() const;
    QPainterPath CreateBasicPolygonPath() const;
    QPainterPath CreateBasicSquarePolygonPath() const;
    QPainterPath CreateBasicSuperArrowPath() const;
    /// A hexagon with corners to the left and to the right.
    static QPainterPath CreateBasicRegularPolygonPath(TGPoint center, double radius);

    // Shapes in a frame from −1 to 1, which the transform places

    static QPainterPath CreateHexPolyPath(const QTransform& place);
    static QPainterPath CreateRotateArrowPath(const QTransform& place);
    static QPainterPath CreateScissorsBladePath(const QTransform& place);
    static QPainterPath CreateScissorsHandlePath(const QTransform& place);
    static QPainterPath CreateScissorsHandleHole(const QTransform& place);
    static QPainterPath CreateHatchetHandle(const QTransform& place);
    static QPainterPath CreateHatchetBlade(const QTransform& place);
    static QPainterPath CreateParallelOffsetTop(const QTransform& place);
    static QPainterPath CreateParallelOffsetBottom(const QTransform& place);
    static QPainterPath CreateThickenBounds(const QTransform& place);
    static QPainterPath CreateThickenCenterline(const QTransform& place);
    static QPainterPath CreateBracketPath(const QTransform& place);
    static QPainterPath CreateCloudPath(const QTransform& place);
    static QPainterPath CreateSquiggleIconInsidePath(const QTransform& place);
    static QPainterPath CreatePenPath(const QTransform& place);
    static QPainterPath CreateAreaPatternPath(const QTransform& place);
    static QPainterPath CreateRotatePtsPath(const QTransform& place);
    static QPainterPath CreateDeletePath(const QTransform& place);
    static QPainterPath CreateRubberStampHandlePath(const QTransform& place);
    static QPainterPath CreateTopSBreakPath(const QTransform& place);
    static QPainterPath CreateBotSBreakPath(const QTransform& place);
    static QPainterPath CreateFingerPath(const QTransform& place);
    /// A standing figure.
    static QPainterPath CreateSelvoPath(const QTransform& place);

    // Motifs

    /// These draw the three faces of a cube that meet in the corner.
    void DrawFrontOfCube(TGPoint corner, RGBColor pen, RGBColor fill);
    void DrawSideOfCube(TGPoint corner, RGBColor pen, RGBColor fill);
    void DrawTopOfCube(TGPoint corner, RGBColor pen, RGBColor fill);
    void DrawBasicMoveArrow();
    void DrawBasicRotateArrow(const TGPoint& center);
    void DrawRedSelvo();
    void DrawBasicPen();
    void DrawBasicOffsetLine(bool guideColor);
    void DrawBasicOffsetRepeat(bool guideColor);
    void DrawBasicEllipticalArc();
    void DrawBasicNeedle(RGBColor color);
    void DrawBasicMagicWand(RGBColor color);
    void DrawBasicSectionLine();
    void DrawBasicNibble();
    void DrawBasicDelete();
    /// Draws a ruler in the active drawing's system of measurement. With `dual`, also shows the other system.
    void DrawBasicMeasureIcon(bool dual);

protected:
    // A PDF file with an icon on each page

    struct Page
    {
        IconPage kind;
        std::function<void()> draw;
    };
    /// Returns false if the file could not be written. Afterward, the icon draws in its own context again.
    bool WriteIconSheet(const QString& path, const QString& creator, const QString& title,
                        const std::vector<Page>& pages);
    /// Returns null if the file cannot be created.
    static std::unique_ptr<IconSheet> CreatePDFContext(const QString& path, const QString& creator,
                                                       const QString& title, const QRectF& pageBox);
    /// From here on, the icon draws in the sheet.
    void BeginPDFPage(IconSheet& sheet);
    void EndPDFPage();
    void EndPDFPageNoBorder();

private:
    static constexpr double kLargeScale = 1.6;

    double Of(IconSize size) const { return Set(size.small, size.large); }
    void ResetPen();
    void DrawOn(Platform::GraphicsContext* context);
    void DrawRulerScale(const QTransform& edge, double length, double width, FernColor color);

    TGPoint mCenter;
    TGTRect<short> mRect;
    bool mIsLarge = false;
    double mPaletteSize = 1;
};
