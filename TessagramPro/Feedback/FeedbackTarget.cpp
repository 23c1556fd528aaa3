/*
 * Sends feedback to one of two outputs. With a TGStrokeworks, items are drawn at once at its zoom;
 * with a tool, they are handed over as construction items. Paths become PathItems, which convert
 * screen units to drawing units when a scale is given to them, so that a stored item keeps its
 * screen size at another zoom. Draw and Frame bypass the items if they can draw directly, and
 * guard the graphics state themselves.
 */
#include "TessagramPro/Feedback/FeedbackTarget.h"

#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Drawing/DrawItem.h"

#include <optional>

namespace {

/// A path in drawing coordinates or, with an anchor, in screen units around the anchor.
class PathItem : public TGCopiedConstructionItem<PathItem>
{
public:
    PathItem(const QPainterPath& path, const FeedbackPaint& paint, std::optional<TGPoint> anchor = {})
        : TGCopiedConstructionItem(paint.color), mPath(path), mWidth(paint.width), mCrisp(paint.crisp),
          mAnchor(anchor)
    {
    }

    void Draw(TGStrokeworks* env, double scale) const override
    {
        const StGraphicsState state(env);
        env->SetAntialias(!mCrisp || mWidth > 0); // without antialiasing, slanted lines would look uneven
        env->BeginPath();
        const QPainterPath path = PathAt(scale).translated(OffsetToPixel(env, scale));
        // The path's own fill rule decides about overlaps: with Qt's default, odd-even, a shape
        // inside another one becomes a hole.
        if (mWidth == 0) {
            env->SetFillColor(Color(), Color().Alpha());
            return env->DrawPath(path, path.fillRule() == Qt::WindingFill ? Platform::PathMode::Fill
                                                                          : Platform::PathMode::EvenOddFill);
        }
        env->SetStrokeColor(Color(), Color().Alpha());
        // The width is in screen units but the path is in drawing units: at scale 4, a width of 1
        // becomes 0.25.
        env->SetLineWidth(mWidth / scale);
        env->SetLineCap(mCrisp ? Platform::PenCap::Square : Platform::PenCap::Butt);
        env->SetLineJoin(Platform::PenJoin::Round);
        env->StrokePath(path);
    }

    TGRect Bounds(double scale) const override
    {
        // The control points enclose the curves, so this rectangle can be too large but never too
        // small.
        TGRect bounds(PathAt(scale).controlPointRect());
        // A stroke needs half its width on each side. The rest leaves room for the shift to a
        // pixel, which is not calculated here.
        bounds.Outset((mWidth + 1) / scale);
        return bounds;
    }

private:
    QPainterPath PathAt(double scale) const
    {
        // With the anchor at (100, 50) and scale 2, the shape's point (4, 0) lands at (102, 50),
        // which is 4 screen units from the anchor.
        return mAnchor ? QTransform(1 / scale, 0, 0, 1 / scale, mAnchor->h, mAnchor->v).map(mPath) : mPath;
    }

    /// Returns the offset to the corner of the anchor's pixel or, for a pen with an odd number of pixels, to
    /// the center of that pixel.
    TGPoint OffsetToPixel(const TGStrokeworks* env, double scale) const
    {
        if (!mCrisp || !mAnchor || !env->Context())
            return {};
        // Keeps a position such as 11.9999999, which is 12 except for rounding errors, from
        // falling into pixel 11.
        constexpr double kRounding = 1e-6;
        const QTransform toPixels = env->Context()->ToPixels();
        const QPointF exact = toPixels.map(QPointF(*mAnchor));
        // A pen of 1 pixel covers a pixel exactly if it runs through the center, and one of 2
        // pixels if it runs along the edge. Fills have width 0 and thus use the corner.
        const double inside = std::lround(mWidth / scale * toPixels.m11()) % 2 == 0 ? 0 : 0.5;
        const QPointF fitted(std::floor(exact.x() + kRounding) + inside,
                             std::floor(exact.y() + kRounding) + inside);
        // The shift is returned in drawing units and moves the whole path, so the shape is not
        // distorted.
        return TGPoint(toPixels.inverted().map(fitted)) - *mAnchor;
    }

    QPainterPath mPath;
    double mWidth;
    bool mCrisp;
    std::optional<TGPoint> mAnchor;
};

} // namespace

FeedbackTarget::FeedbackTarget(TGTool* tool) : mDB(tool ? tool->db() : nullptr), mTool(tool) {}

double FeedbackTarget::Zoom() const
{
    // The fallback of 1 keeps divisions by the zoom valid when there is neither an output nor a
    // drawing.
    return mEnv ? mEnv->Zoom() : mDB ? mDB->Zoom() : 1;
}

double FeedbackTarget::PenScale() const
{
    // Measures a pen of size 1. ScreenWidthOf multiplies by the result and PenSizeFor divides by
    // it, so they are inverse to each other.
    const bool wysiwyg = mEnv ? mEnv->WYSIWYGLineWeights() : mDB && mDB->WYSIWYG();
    return GetScaledPenSize(1, 0, Zoom(), wysiwyg) * Zoom();
}

void FeedbackTarget::Add(const TGConstructionItem& item) const
{
    if (mEnv)
        item.Draw(mEnv, mEnv->Zoom());
    else if (mTool)
        mTool->addConstructionItem(item);
}

void FeedbackTarget::Draw(const TGObject& object) const
{
    if (!mEnv)
        return Add(TGConstructionTGObject(object, true));
    const StGraphicsState state(mEnv);
    const Platform::PdfStandIns standIns; // uses a stand-in for PDF pages, so that the pointer does not have
                                          // to wait
    DrawItem(mEnv, &object);
}

void FeedbackTarget::Frame(const TGObject& object) const
{
    if (mEnv) {
        const StGraphicsState state(mEnv);
        const Platform::PdfStandIns standIns;
        return FrameItem(mEnv, &object);
    }
    // The fill is removed from a copy, because the caller's object must keep it.
    TGObject outline = object;
    outline.SetFillPattern(kNonePat());
    Draw(outline);
}

void FeedbackTarget::Paint(const QPainterPath& path, const FeedbackPaint& paint) const
{
    if (!path.isEmpty())
        Add(PathItem(path, paint));
}

void FeedbackTarget::Mark(const TGPoint& point, const QPainterPath& shape, const FeedbackPaint& paint) const
{
    Add(PathItem(shape, paint, point));
}
