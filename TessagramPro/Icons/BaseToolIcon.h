#pragma once

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

#include <functional>
#include <memory>
#include <vector>

class IconSheet;

/// A measure of an icon: {7, 11} is 7 on a small icon and 11 on a large one; a lone number holds for both.
struct IconSize
{
    constexpr IconSize(double both) : small(both), large(both) {}
    constexpr IconSize(double small, double large) : small(small), large(large) {}

    double small;
    double large;
};

/// How an icon appears in the PDF file of its family.
enum class IconPage { none, plain, dotted };

/// What all icons that are drawn in code share. An icon lives for one drawing. Its y grows upwards, so it
/// stands on its head in a flipped context. Pens and colours stay as a routine leaves them.
class BaseToolIcon : public FernQuartzEnv
{
public:
    /// Small, about the origin, and with the context as it is.
    explicit BaseToolIcon(Platform::GraphicsContext* context) : FernQuartzEnv(context) {}
    /// Ready to draw into the rectangle: with the fine pen, round caps and round joins.
    BaseToolIcon(Platform::GraphicsContext* context, const TGTRect<short>& rect);

    /// The sign of a tool that has options.
    virtual void DrawDots();
    virtual void DrawBorder();
    virtual void Draw() {}

    // Sizes and places

    double Set(double small, double large) const { return mIsLarge ? large : small; }
    double Set(double small) const { return Set(small, kLargeScale * small); }
    TGPoint Center() const { return mCenter; }
    double PaletteSize() const { return mPaletteSize; }
    /// A step, and the point that it leads to from the centre.
    TGPoint By(IconSize dx, IconSize dy) const { return {Of(dx), Of(dy)}; }
    TGPoint At(IconSize dx, IconSize dy) const { return mCenter + By(dx, dy); }
    /// About the centre.
    TGRect Around(IconSize halfWidth, IconSize halfHeight) const;
    /// Puts a design of the unit frame at the centre.
    QTransform Scaled(IconSize scale) const { return TranslateScale(mCenter, Of(scale), Of(scale)); }

    // Pens and strokes

    static constexpr double kFinePen = 0.5;
    static constexpr double kStdPen = 1;
    static constexpr IconSize kIconPen{0.5, 1};
    static constexpr IconSize kIconBoldPen{1.5, 2};

    void SetStandardPenSizes() { SetLineWidth(Of(kIconPen)); }
    void SetBoldPenSize() { SetLineWidth(Of(kIconBoldPen)); }
    void SetPen(IconSize width, FernColor color = kBlackRGB);
    /// For what is there before the tool works on it.
    void SetHilitePen();

    using FernQuartzEnv::Fill, FernQuartzEnv::Stroke, FernQuartzEnv::StrokeFill;
    void Stroke(const QPainterPath& path);
    void StrokeDashed(const QPainterPath& path, std::initializer_list<double> dashes);
    void Fill(const QPainterPath& path, FernColor color);
    void StrokeFill(const QPainterPath& path, FernColor fill = kWhiteRGB);
    /// Clips for the length of `draw`, whose pens and colours end with it.
    void Clipped(const QPainterPath& clip, const std::function<void()>& draw);
    /// To the icon's rectangle, with the numbers added to its sides.
    void ClippedToIcon(const std::function<void()>& draw, const TGTRect<short>& added = {1, 2, 0, 1});
    /// Without antialiasing.
    void Crisp(const std::function<void()>& draw);
    /// Far enough to leave any icon.
    static constexpr double kFar = 100;

    // Markers

    void DrawStdPoint(TGPoint point) { DrawPointAt(point, Set(3, 4)); }
    void DrawMediumPoint(TGPoint point) { DrawPointAt(point, Set(2, 3)); }
    void DrawMiniPoint(TGPoint point) { DrawPointAt(point, Set(1, 2)); }
    /// Mini points in the colour of snaps: where the user clicks.
    void DrawClicks(std::initializer_list<TGPoint> points, IconSize pen = kIconPen);
    void DrawDottedPath(const QPainterPath& path);
    void DrawDottedDragLine(TGPoint from, TGPoint to);
    void DrawArrow(TGPoint tip, double length, double halfWidth, double degrees);
    static TGTextAttributes Lettering(double size, FernColor color = kBlackRGB);
    void DrawCenteredText(const QString& text, const TGTextAttributes& attributes, TGPoint baselineMiddle);
    /// As pale as icons are at the moment.
    void DrawImageInRect(const QImage& image, const QRectF& rect);

    // Shapes about the centre

    QPainterPath CreateBasicRotatedRectPath() const;
    QPainterPath CreateBasicPolygonPath() const;
    QPainterPath CreateBasicSquarePolygonPath() const;
    QPainterPath CreateBasicSuperArrowPath() const;
    /// A hexagon with corners to the left and to the right.
    static QPainterPath CreateBasicRegularPolygonPath(TGPoint center, double radius);

    // Designs in a frame from -1 to 1, which the transform places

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

    /// The three faces that meet in the corner.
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
    /// A ruler in the active drawing's system of measure; dual, in the other one too.
    void DrawBasicMeasureIcon(bool dual);

protected:
    // A PDF file with an icon on each page

    struct Page
    {
        IconPage kind;
        std::function<void()> draw;
    };
    /// False when the file could not be written. The icon's own context is left alone.
    bool WriteIconSheet(const QString& path, const QString& creator, const QString& title,
                        const std::vector<Page>& pages);
    /// Null when the file cannot be made.
    static std::unique_ptr<IconSheet> CreatePDFContext(const QString& path, const QString& creator,
                                                       const QString& title, const QRectF& pageBox);
    /// From here on the icon draws on the sheet.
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
