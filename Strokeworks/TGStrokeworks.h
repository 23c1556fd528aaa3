#pragma once

#include "Platform/Graphics/GraphicsContext.h"
#include "QuorCommon/TGRect.h"
#include "Strokeworks/OccupiedCells.h"
#include "Strokeworks/Patterns.h"

#include <functional>
#include <memory>
#include <span>
#include <vector>

class TGGradientData;
class TGMatrix3x3;
class TGPolygonRef;

namespace Platform {
class PdfPage;
}

/// Font and color for drawing a text, instead of the current ones.
struct TGTextAttributes
{
    Platform::Font font;
    Platform::Color color = Platform::Colors::Black;
};

/// The position and size of a drawn line of text, in drawing coordinates.
class DrawnTextMetrics
{
public:
    DrawnTextMetrics(const TGPoint& origin, const QString& text, const Platform::Font& font);

    const QSizeF& Size() const { return mSize; } ///< the advance width and the line height
    const TGPoint& Origin() const { return mOrigin; }
    const TGRect& TextBounds() const { return mTextBounds; }   ///< as wide as the advance, as high as the ink
    const TGRect& GlyphBounds() const { return mGlyphBounds; } ///< the bounding box of the glyphs
    const Platform::Font& Font() const { return mFont; }

private:
    QSizeF mSize;
    TGPoint mOrigin;
    TGRect mTextBounds;
    TGRect mGlyphBounds;
    Platform::Font mFont;
};

/// Draws all parts of a drawing on a graphics context. Create one for each drawing pass.
///
/// All geometry is in drawing coordinates, with v downward. The context must already map them to the page or
/// screen. The zoom only tells how large a drawing unit is there, so that pens, handles and patterns can keep
/// their size. Paints, pen, clip and text settings are stored only in the context, so tools may also draw on
/// it directly. If the context is null, nothing is drawn, and queries return defaults.
class TGStrokeworks
{
public:
    /// The context must outlive the returned object. The pen is initially one drawing unit wide.
    static std::unique_ptr<TGStrokeworks> Create(Platform::GraphicsContext* context, double zoom,
                                                 bool wysiwygLineWeights, double minimumThinLine);
    /// Creates a copy with the same settings, for a context that paints a part of this one's image.
    std::unique_ptr<TGStrokeworks> ForPart(Platform::GraphicsContext* context) const;
    virtual ~TGStrokeworks() = default;
    TGStrokeworks(const TGStrokeworks&) = delete;
    TGStrokeworks& operator=(const TGStrokeworks&) = delete;

    Platform::GraphicsContext* Context() const { return mContext; }
    double Zoom() const { return mZoom; }
    bool WYSIWYGLineWeights() const { return mWYSIWYGLineWeights; }

    /// These also save and restore the state of the context. To do both for a block, use StGraphicsState.
    void SaveGState();
    void RestoreGState();

    // Used when the pen width of an object is chosen.
    bool SimulateThinLines() const { return mState.simulateThinLines; }
    void SetSimulateThinLines(bool simulate) { mState.simulateThinLines = simulate; }
    double MinimumThinLine() const { return mState.minimumThinLine; }
    void SetMinimumThinLine(double width) { mState.minimumThinLine = width; }

    /// On a black background, black and white are swapped in patterns and text.
    bool BlackBackGround() const { return mState.blackBackGround; }
    void SetBlackBackGround(bool black) { mState.blackBackGround = black; }

    // These are only stored. They have no effect, since a context neither buffers its output nor adjusts
    // strokes.
    bool GetFlushContextDrawing() const { return mFlushContextDrawing; }
    void SetFlushContextDrawing(bool flush) { mFlushContextDrawing = flush; }
    int StrokeAdjust() const { return mState.strokeAdjust; }
    void SetStrokeAdjust(int adjust) { mState.strokeAdjust = adjust; }

    // These apply to all objects of this class.
    static bool GetGreeking() { return mGreeking; }
    static void SetGreeking(bool greeking) { mGreeking = greeking; }
    static double GetGreekingSize() { return mGreekSize; }
    static void SetGreekingSize(double size) { mGreekSize = size; }
    /// Whether patterns grow with the zoom in a context that magnifies patterns
    /// (GraphicsContext::MagnifyPatterns). If not, they keep their size on screen there.
    static bool GetScalePatterns() { return mScalePatterns; }
    static void SetScalePatterns(bool scale) { mScalePatterns = scale; }

    /// Grid fitting moves geometry to positions at which the pen covers whole pixels. It is off by default.
    bool GridAdjust() const { return mState.gridAdjust; }
    void SetGridAdjust(bool adjust) { mState.gridAdjust = adjust; }
    bool GridFitPenOdd() const;
    void GridFit(TGPoint& point) const;
    void GridFit(TGRect& rect) const;
    /// Replaces the polygon by an adjusted copy, since polygons are shared with the drawing.
    void GridFit(TGPolygonRef& polygon) const;

    // The geometry transform moves, rotates and scales shapes, but not the pen, patterns and shadows with
    // which they are drawn.
    const QTransform& GeometryTransform() const { return mState.geometryTransform; }
    void SetGeometryTransform(const QTransform& transform) { mState.geometryTransform = transform; }
    /// Applies `transform` before the current geometry transform.
    void ConcatGeometryTransform(const QTransform& transform);
    /// The factor by which the pen widths of objects are currently multiplied.
    double PenScale() const { return mState.penScale; }
    void ScalePens(double factor) { mState.penScale *= factor; }
    TGMatrix3x3 GetCTM() const;
    void SetCTM(const TGMatrix3x3& matrix);

    // The current path. Every function that paints or clips also clears it.
    void BeginPath();
    void ClosePath();
    void MoveToPoint(const TGPoint& point);
    void AddLineToPoint(const TGPoint& point);
    void AddCurveToPoint(const TGPoint& control1, const TGPoint& control2, const TGPoint& end);
    void AddQuadCurveToPoint(const TGPoint& control, const TGPoint& end);
    void AddRect(const TGRect& rect);
    void AddRects(std::span<const TGRect> rects);
    void AddLines(std::span<const TGPoint> points);
    void AddEllipseInRect(const TGRect& rect);
    /// Angles are in radians and increase toward +v; `clockwise` goes the other way.
    void AddArc(const TGPoint& center, double radius, double startAngle, double endAngle, bool clockwise);
    /// Rounds the corner between the current point, `corner` and `end` with an arc.
    void AddArcToPoint(const TGPoint& corner, const TGPoint& end, double radius);
    void AddPath(const QPainterPath& path);
    bool IsPathEmpty() const;
    void ReplacePathWithStrokedPath();

    void DrawPath(Platform::PathMode mode);
    /// Adds the path to the current path, and draws both.
    void DrawPath(const QPainterPath& path, Platform::PathMode mode);
    void FillPath();
    void EOFillPath();
    void StrokePath();
    void FillPath(const QPainterPath& path); ///< uses the even-odd rule
    void StrokePath(const QPainterPath& path);

    void Clip();
    void EOClip();
    void ClipToIntersection(const TGRect& rect);
    /// These replace the whole clip, even if it was set by the view or an enclosing block.
    void SetClip(const TGRect& rect);
    void SetClip(const QPainterPath& path);
    void ResetClip();
    QPainterPath CopyClipPath() const;

    /// The bounding box of the path when stroked with the current pen.
    TGRect GetPathExtents(const QPainterPath& path);

    /// Collects everything drawn until EndTransparencyLayer, and then paints it as one object with the alpha
    /// and shadow from before the layer. The end of the layer restores the complete state.
    void BeginTransparencyLayer();
    void BeginTransparencyLayer(const TGRect& bounds);
    void EndTransparencyLayer();
    /// Like a transparency layer, for drawing code that can be called twice. On paper, the result casts one
    /// shadow and is still made of lines and text.
    void DrawAsOne(const TGRect& bounds, const std::function<void()>& drawing);

    // Colors. A null color is ignored.
    void SetStrokeColor(const Platform::Color& color, double alpha = 1);
    void SetFillColor(const Platform::Color& color, double alpha = 1);
    void SetTextColor(const Platform::Color& color, double alpha = 1);
    void SetRGBPenColor(const RGBColor& color, double alpha = 1);
    void SetRGBFillColor(const RGBColor& color, double alpha = 1);
    /// A color that replaces those of strokes, stroke patterns and text until it is set to null.
    void SetPenColorOverideColor(const Platform::Color& color) { mState.penColorOverride = color; }
    const Platform::Color& PenColorOverideColor() const { return mState.penColorOverride; }
    /// The color to use in place of `color` on the current background.
    Platform::Color MapFGAndBGColor(const Platform::Color& color) const;

    void SetStrokePattern(const Pattern& pattern, const Platform::Color& foreground,
                          const Platform::Color& background, double alpha = 1);
    void SetFillPattern(const Pattern& pattern, const Platform::Color& foreground,
                        const Platform::Color& background, double alpha = 1);
    /// These repeat the image at its natural size.
    void SetStrokePattern(const QImage& image, double alpha = 1);
    void SetFillPattern(const QImage& image, double alpha = 1);

    void SetAlpha(double alpha);
    void SetAntialias(bool antialias);
    bool GetAntialias() const;

    void SetLineCap(Platform::PenCap cap);
    Platform::PenCap GetLineCap() const;
    void SetLineJoin(Platform::PenJoin join);
    void SetMiterLimit(double limit);
    /// In drawing units. The resulting width on the page or screen is limited to 0.001 … 1000 units.
    void SetLineWidth(double width);
    /// Sets a black pen of one drawing unit.
    void PenNormal();
    void TextNormal();
    void Normalize();

    /// Offset and blur are measured on the page or screen, whatever the zoom. Positive v is up. Without
    /// offset and blur, or with a null color, these remove the shadow.
    void SetShadow(const TGPoint& offset, double blur);
    void SetShadowWithColor(const TGPoint& offset, double blur, const Platform::Color& color, double alpha);

    // The pen has a position, from which these draw lines.
    const TGPoint& GetPenLoc() const { return mState.penLocation; }
    void MoveTo(const TGPoint& point) { mState.penLocation = point; }
    void Move(const TGPoint& displacement) { mState.penLocation += displacement; }
    void LineTo(const TGPoint& point) { StrokeLine(mState.penLocation, point); }
    void Line(const TGPoint& displacement) { LineTo(mState.penLocation + displacement); }
    /// Moves the pen to `to`.
    void StrokeLine(const TGPoint& from, const TGPoint& to);
    /// Draws a separate line for each pair of points.
    void StrokeLineSegments(std::span<const TGPoint> points);

    void FillRect(const TGRect& rect);
    void FillRects(std::span<const TGRect> rects);
    void StrokeRect(const TGRect& rect);
    void StrokeRectWithWidth(const TGRect& rect, double width);
    void ClearRect(const TGRect& rect); ///< makes the pixels transparent
    void FillEllipseInRect(const TGRect& rect);
    void StrokeEllipseInRect(const TGRect& rect);
    void FillOval(const TGRect& rect) { FillEllipseInRect(rect); }
    void StrokeOval(const TGRect& rect) { StrokeEllipseInRect(rect); }
    void FillRoundRect(const TGRect& rect, double cornerDiameter);
    void StrokeRoundRect(const TGRect& rect, double cornerDiameter);
    /// A part of the ellipse in the rectangle. Angles are in radians, from 12 o'clock and clockwise on
    /// screen. FillArc fills the area between the arc and its chord.
    void FillArc(const TGRect& rect, double startAngle, double sweep);
    void StrokeArc(const TGRect& rect, double startAngle, double sweep);
    static QPainterPath CreateArcPath(const TGRect& rect, double startAngle, double sweep);
    void FillPoly(const TGPolygonRef& polygon); ///< uses the even-odd rule, as FillBezier does
    void StrokePoly(const TGPolygonRef& polygon);
    void PaintPoly(const TGPolygonRef& polygon) { FillPoly(polygon); }
    void FramePoly(const TGPolygonRef& polygon) { StrokePoly(polygon); }
    void FillBezier(const TGPolygonRef& polygon);
    void StrokeBezier(const TGPolygonRef& polygon);

    /// Fills the path with a gradient, whose points and radii are in drawing coordinates.
    void DrawGradient(const QPainterPath& path, const TGGradientData& gradient);

    /// The top row of the image is at the edge with the larger v.
    void DrawImage(const Platform::Picture& picture, const TGRect& rect);
    /// Draws a part of the image. `source` is in pixels.
    void DrawImage(const QImage& image, const TGRect& source, const TGRect& rect);
    /// Draws the page upright in `placement`, clipped to `clip`. Both are rotated together around the center
    /// of `clip`.
    void DrawPDFPage(const Platform::PdfPage& page, const TGRect& placement, const TGRect& clip,
                     double angle);

    void SetTextFont(const Platform::Font& font);
    void SetTextSize(double size);
    double GetTextSize() const;
    Platform::Font GetFont() const;
    void SetTextMode(Platform::TextMode mode);
    QSizeF GlyphsSize(const QString& text) const;
    /// The bounding box of a text that starts at the pen position.
    TGRect GlyphBounds(const QString& text) const;
    double StringWidth(const QString& text) const;
    double CharWidth(short character) const;
    /// `point` is the left end of the baseline. The geometry transform also applies to the glyphs.
    DrawnTextMetrics DrawStringAtPoint(const QString& text, const TGPoint& point);
    DrawnTextMetrics DrawStringAtPoint(const QString& text, const TGPoint& point,
                                       const TGTextAttributes& attributes);
    /// These draw at the pen position, and move the pen to the end of the text.
    DrawnTextMetrics DrawString(const QString& text);
    DrawnTextMetrics DrawString(const QString& text, const TGTextAttributes& attributes);

    // Handles: squares on the points of selected objects. They have the same size at any zoom, and use the
    // current paints.
    /// Half the width of a plain handle on screen.
    void SetHndleSize(double size) { mHandleSize = size; }
    void BeginDrawHandles();
    /// Skips the handle if there already is one at nearly the same position since BeginDrawHandles, since
    /// they would look like one.
    void DrawHandle(const TGPoint& point);
    /// Always draws the handle. For handles that look different from the others.
    void AddHandle(const TGPoint& point);
    void DrawFrameHndl(const TGPoint& point);
    void DrawLockHndl(const TGPoint& point);
    /// The size of reshape handles is in drawing units, so it depends on the zoom.
    TGRect CalculateReshapeHandle(const TGPoint& point) const;
    void DrawReshapeHandle(const TGPoint& point);

protected:
    TGStrokeworks(Platform::GraphicsContext* context, double zoom, bool wysiwygLineWeights,
                  double minimumThinLine);

private:
    struct State
    {
        QTransform geometryTransform;
        TGPoint penLocation;
        Platform::Color textColor = Platform::Colors::Black;
        Platform::Color penColorOverride;
        double minimumThinLine = 0.1;
        double penScale = 1;
        int strokeAdjust = 1;
        bool simulateThinLines = true;
        bool blackBackGround = false;
        bool gridAdjust = false;
    };

    void DrawShape(const QPainterPath& path, Platform::PathMode mode);
    /// The length of the longer side.
    double SizeOnScreen(const TGRect& rect) const;
    void DrawSquareHandle(const TGRect& square, double penWidth, bool crossedOut);
    Platform::Paint PaintFor(const Pattern& pattern, const Platform::Color& foreground,
                             const Platform::Color& background, double alpha) const;

    static bool mGreeking;
    static double mGreekSize;
    static bool mScalePatterns;

    Platform::GraphicsContext* mContext;
    State mState;
    std::vector<State> mSavedStates;
    OccupiedCells mHandleCells;
    double mHandleSize = 3;
    double mZoom;
    bool mWYSIWYGLineWeights;
    bool mFlushContextDrawing = false;
};

/// A path of straight lines through the points of a polygon. Closed if the polygon is closed or its ends are
/// close together.
QPainterPath CreatePolyPath(const TGPolygonRef& polygon);
/// A path of curves. The polygon contains three points for each node: incoming control point, node, outgoing
/// control point.
QPainterPath CreateBezierPath(const TGPolygonRef& polygon, bool close);

/// The line width of the current graphics context, or 0 if there is none.
double GetPenSize();
double HalfPenSize();

/// Call this before anything is drawn. It installs the path builder for TGPolygonRef.
void InitStrokeworks();
