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

/// Font and colour of a text that does not take those of the environment.
struct TGTextAttributes
{
    Platform::Font font;
    Platform::Color color = Platform::Colors::Black;
};

/// Where a drawn line of text lies, in drawing coordinates.
class DrawnTextMetrics
{
public:
    DrawnTextMetrics(const TGPoint& origin, const QString& text, const Platform::Font& font);

    const QSizeF& Size() const { return mSize; } ///< the advance and the height of the line
    const TGPoint& Origin() const { return mOrigin; }
    const TGRect& TextBounds() const { return mTextBounds; }   ///< as wide as the advance, as high as the ink
    const TGRect& GlyphBounds() const { return mGlyphBounds; } ///< the ink
    const Platform::Font& Font() const { return mFont; }

private:
    QSizeF mSize;
    TGPoint mOrigin;
    TGRect mTextBounds;
    TGRect mGlyphBounds;
    Platform::Font mFont;
};

/// The surface that everything of a drawing is drawn on, made for one drawing pass over a graphics context.
///
/// All geometry is in drawing coordinates, v downwards; the context already maps them to the page or the
/// screen. The zoom only says what a drawing unit measures there, which keeps pens, handles and patterns at
/// their size. Paints, pen, clip and text settings are those of the context and nowhere else, so tools may
/// draw on it directly in between. Without a context nothing is drawn, and queries give their defaults.
class TGStrokeworks
{
public:
    /// The context has to outlive the environment. The pen starts one drawing unit wide.
    static std::unique_ptr<TGStrokeworks> Create(Platform::GraphicsContext* context, double zoom,
                                                 bool wysiwygLineWeights, double minimumThinLine);
    /// The same environment for a context that paints a part of this one's.
    std::unique_ptr<TGStrokeworks> ForPart(Platform::GraphicsContext* context) const;
    virtual ~TGStrokeworks() = default;
    TGStrokeworks(const TGStrokeworks&) = delete;
    TGStrokeworks& operator=(const TGStrokeworks&) = delete;

    Platform::GraphicsContext* Context() const { return mContext; }
    double Zoom() const { return mZoom; }
    bool WYSIWYGLineWeights() const { return mWYSIWYGLineWeights; }

    /// The context's state goes with the environment's own. StGraphicsState does both for a block.
    void SaveGState();
    void RestoreGState();

    // For the code that chooses the pen width of an object.
    bool SimulateThinLines() const { return mState.simulateThinLines; }
    void SetSimulateThinLines(bool simulate) { mState.simulateThinLines = simulate; }
    double MinimumThinLine() const { return mState.minimumThinLine; }
    void SetMinimumThinLine(double width) { mState.minimumThinLine = width; }

    /// On a black background black and white change places in patterns and text.
    bool BlackBackGround() const { return mState.blackBackGround; }
    void SetBlackBackGround(bool black) { mState.blackBackGround = black; }

    // Kept for whoever sets them. Nothing is drawn differently: a context holds nothing back that could be
    // flushed, and adjusts no strokes.
    bool GetFlushContextDrawing() const { return mFlushContextDrawing; }
    void SetFlushContextDrawing(bool flush) { mFlushContextDrawing = flush; }
    int StrokeAdjust() const { return mState.strokeAdjust; }
    void SetStrokeAdjust(int adjust) { mState.strokeAdjust = adjust; }

    // For every environment of the program.
    static bool GetGreeking() { return mGreeking; }
    static void SetGreeking(bool greeking) { mGreeking = greeking; }
    static double GetGreekingSize() { return mGreekSize; }
    static void SetGreekingSize(double size) { mGreekSize = size; }
    /// Whether pattern cells keep their size on screen at any zoom.
    static bool GetScalePatterns() { return mScalePatterns; }
    static void SetScalePatterns(bool scale) { mScalePatterns = scale; }

    /// Grid fitting moves geometry to where the pen draws whole pixels; it does nothing until it is switched
    /// on.
    bool GridAdjust() const { return mState.gridAdjust; }
    void SetGridAdjust(bool adjust) { mState.gridAdjust = adjust; }
    bool GridFitPenOdd() const;
    void GridFit(TGPoint& point) const;
    void GridFit(TGRect& rect) const;
    /// The handle then refers to a fitted copy: polygons are shared with the drawing.
    void GridFit(TGPolygonRef& polygon) const;

    // The geometry transform moves, turns and scales what is drawn, but not the pen, the patterns and the
    // shadows that it is drawn with.
    const QTransform& GeometryTransform() const { return mState.geometryTransform; }
    void SetGeometryTransform(const QTransform& transform) { mState.geometryTransform = transform; }
    /// `transform` applies first, then the one of before.
    void ConcatGeometryTransform(const QTransform& transform);
    /// How many times as wide as they are the pens of objects are drawn now.
    double PenScale() const { return mState.penScale; }
    void ScalePens(double factor) { mState.penScale *= factor; }
    TGMatrix3x3 GetCTM() const;
    void SetCTM(const TGMatrix3x3& matrix);

    // The current path. Painting and clipping empty it.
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
    /// Angles in radians toward +v; clockwise is the other way.
    void AddArc(const TGPoint& center, double radius, double startAngle, double endAngle, bool clockwise);
    /// Rounds the corner between the current point, `corner` and `end`.
    void AddArcToPoint(const TGPoint& corner, const TGPoint& end, double radius);
    void AddPath(const QPainterPath& path);
    bool IsPathEmpty() const;
    void ReplacePathWithStrokedPath();

    void DrawPath(Platform::PathMode mode);
    /// Adds the path to the current one and draws both.
    void DrawPath(const QPainterPath& path, Platform::PathMode mode);
    void FillPath();
    void EOFillPath();
    void StrokePath();
    void FillPath(const QPainterPath& path); ///< even-odd
    void StrokePath(const QPainterPath& path);

    void Clip();
    void EOClip();
    void ClipToIntersection(const TGRect& rect);
    /// These replace the clip, also one that the view or an enclosing block has set.
    void SetClip(const TGRect& rect);
    void SetClip(const QPainterPath& path);
    void ResetClip();
    QPainterPath CopyClipPath() const;

    /// The bounds of the path as the pen would stroke it.
    TGRect GetPathExtents(const QPainterPath& path);

    /// What is drawn until the end of the layer is put together first and then drawn as one, with the alpha
    /// and the shadow of now. The whole state of now comes back at the end.
    void BeginTransparencyLayer();
    void BeginTransparencyLayer(const TGRect& bounds);
    void EndTransparencyLayer();
    /// The same for what can be drawn twice: on paper it casts one shadow, and stays lines and text.
    void DrawAsOne(const TGRect& bounds, const std::function<void()>& drawing);

    // Colours. A null colour changes nothing.
    void SetStrokeColor(const Platform::Color& color, double alpha = 1);
    void SetFillColor(const Platform::Color& color, double alpha = 1);
    void SetTextColor(const Platform::Color& color, double alpha = 1);
    void SetRGBPenColor(const RGBColor& color, double alpha = 1);
    void SetRGBFillColor(const RGBColor& color, double alpha = 1);
    /// A colour that strokes, stroke patterns and text take instead of their own until it is set to null.
    void SetPenColorOverideColor(const Platform::Color& color) { mState.penColorOverride = color; }
    const Platform::Color& PenColorOverideColor() const { return mState.penColorOverride; }
    /// The colour that stands for `color` on the background of now.
    Platform::Color MapFGAndBGColor(const Platform::Color& color) const;

    void SetStrokePattern(const Pattern& pattern, const Platform::Color& foreground,
                          const Platform::Color& background, double alpha = 1);
    void SetFillPattern(const Pattern& pattern, const Platform::Color& foreground,
                        const Platform::Color& background, double alpha = 1);
    /// Tiles the image at its natural size.
    void SetStrokePattern(const QImage& image, double alpha = 1);
    void SetFillPattern(const QImage& image, double alpha = 1);

    void SetAlpha(double alpha);
    void SetAntialias(bool antialias);
    bool GetAntialias() const;

    void SetLineCap(Platform::PenCap cap);
    Platform::PenCap GetLineCap() const;
    void SetLineJoin(Platform::PenJoin join);
    void SetMiterLimit(double limit);
    /// In drawing units, but never thinner than 0.001 or thicker than 1000 units of the page or the screen.
    void SetLineWidth(double width);
    /// One drawing unit wide, black.
    void PenNormal();
    void TextNormal();
    void Normalize();

    /// Offset and blur are measured on the page or the screen, whatever the zoom; positive v is up. No offset
    /// and no blur, or a null colour, removes the shadow.
    void SetShadow(const TGPoint& offset, double blur);
    void SetShadowWithColor(const TGPoint& offset, double blur, const Platform::Color& color, double alpha);

    // The pen, which draws lines from where it is.
    const TGPoint& GetPenLoc() const { return mState.penLocation; }
    void MoveTo(const TGPoint& point) { mState.penLocation = point; }
    void Move(const TGPoint& displacement) { mState.penLocation += displacement; }
    void LineTo(const TGPoint& point) { StrokeLine(mState.penLocation, point); }
    void Line(const TGPoint& displacement) { LineTo(mState.penLocation + displacement); }
    /// The pen ends at `to`.
    void StrokeLine(const TGPoint& from, const TGPoint& to);
    /// One line for every two points.
    void StrokeLineSegments(std::span<const TGPoint> points);

    void FillRect(const TGRect& rect);
    void FillRects(std::span<const TGRect> rects);
    void StrokeRect(const TGRect& rect);
    void StrokeRectWithWidth(const TGRect& rect, double width);
    void ClearRect(const TGRect& rect); ///< to transparent
    void FillEllipseInRect(const TGRect& rect);
    void StrokeEllipseInRect(const TGRect& rect);
    void FillOval(const TGRect& rect) { FillEllipseInRect(rect); }
    void StrokeOval(const TGRect& rect) { StrokeEllipseInRect(rect); }
    void FillRoundRect(const TGRect& rect, double cornerDiameter);
    void StrokeRoundRect(const TGRect& rect, double cornerDiameter);
    /// Part of the ellipse in the rectangle: radians from 12 o'clock, clockwise on screen. Filled up to its
    /// chord.
    void FillArc(const TGRect& rect, double startAngle, double sweep);
    void StrokeArc(const TGRect& rect, double startAngle, double sweep);
    static QPainterPath CreateArcPath(const TGRect& rect, double startAngle, double sweep);
    void FillPoly(const TGPolygonRef& polygon); ///< even-odd, like the Beziers
    void StrokePoly(const TGPolygonRef& polygon);
    void PaintPoly(const TGPolygonRef& polygon) { FillPoly(polygon); }
    void FramePoly(const TGPolygonRef& polygon) { StrokePoly(polygon); }
    void FillBezier(const TGPolygonRef& polygon);
    void StrokeBezier(const TGPolygonRef& polygon);

    /// Fills the path. The gradient's points and radii are in drawing coordinates.
    void DrawGradient(const QPainterPath& path, const TGGradientData& gradient);

    /// The image's top row lies toward larger v.
    void DrawImage(const Platform::Picture& picture, const TGRect& rect);
    /// `source` is in pixels of the image.
    void DrawImage(const QImage& image, const TGRect& source, const TGRect& rect);
    /// Upright in `placement`, turned about the middle of `clip` together with it.
    void DrawPDFPage(const Platform::PdfPage& page, const TGRect& placement, const TGRect& clip,
                     double angle);

    void SetTextFont(const Platform::Font& font);
    void SetTextSize(double size);
    double GetTextSize() const;
    Platform::Font GetFont() const;
    void SetTextMode(Platform::TextMode mode);
    QSizeF GlyphsSize(const QString& text) const;
    /// The box of a text that starts at the pen.
    TGRect GlyphBounds(const QString& text) const;
    double StringWidth(const QString& text) const;
    double CharWidth(short character) const;
    /// From the left end of the baseline. The geometry transform acts on the glyphs too.
    DrawnTextMetrics DrawStringAtPoint(const QString& text, const TGPoint& point);
    DrawnTextMetrics DrawStringAtPoint(const QString& text, const TGPoint& point,
                                       const TGTextAttributes& attributes);
    /// At the pen, which moves to the end of the text.
    DrawnTextMetrics DrawString(const QString& text);
    DrawnTextMetrics DrawString(const QString& text, const TGTextAttributes& attributes);

    // Handles: squares on the points of selected objects, of one size at any zoom, in the paints of now.
    /// Half the side of a plain handle on screen.
    void SetHndleSize(double size) { mHandleSize = size; }
    void BeginDrawHandles();
    /// Leaves it out where one stands already since BeginDrawHandles, or nearly so: nobody could tell two
    /// apart.
    void DrawHandle(const TGPoint& point);
    /// In any case, for one that looks different from the others.
    void AddHandle(const TGPoint& point);
    void DrawFrameHndl(const TGPoint& point);
    void DrawLockHndl(const TGPoint& point);
    /// This one is measured in drawing units.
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
    /// Of the longer side.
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

/// Straight lines through the points of a polygon, closed when it is closed or its ends lie close together.
QPainterPath CreatePolyPath(const TGPolygonRef& polygon);
/// Curves through a polygon that holds an incoming control point, a node and an outgoing control point in
/// turn.
QPainterPath CreateBezierPath(const TGPolygonRef& polygon, bool close);

/// The pen width of the current graphics context, 0 without one.
double GetPenSize();
double HalfPenSize();

/// Before anything is drawn: lets polygons build their own paths.
void InitStrokeworks();
