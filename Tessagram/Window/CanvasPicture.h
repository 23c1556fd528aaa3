#pragma once

#include "Tessagram/Window/CanvasView.h"

#include <QColor>
#include <QDeadlineTimer>
#include <QImage>
#include <QRegion>

#include <chrono>
#include <functional>

class QPainter;

/// A cached image of the drawing, so that changes on top of it do not repaint the drawing. Repaints only the
/// changed rectangles, and after scrolling only the part that came into view. If that takes long, it is done
/// in pieces. Until a piece is painted, the previous picture is shown there, at the new position and size.
///
/// Rectangles are in device pixels, relative to the point (0, 0) of the drawing.
class CanvasPicture
{
public:
    /// Paints one piece. `corner` is the position of its top left pixel.
    using PaintPiece = std::function<void(QImage& piece, const QPoint& corner)>;

    /// `blank` is the color of parts that are not painted yet. If it is transparent, as for handles, a
    /// picture at another zoom is not shown scaled.
    explicit CanvasPicture(const QColor& blank) : mBlank(blank), mDesk(blank) {}

    /// Outside the sheet, which is in drawing coordinates, parts that are not painted yet get the color of
    /// the desk.
    void SetBlank(const QColor& blank, const TGRect& sheet, const QColor& desk)
    {
        mBlank = blank;
        mSheet = sheet;
        mDesk = desk;
    }
    /// Sets the visible part of the drawing. The size is in device pixels.
    void Show(const CanvasView& view, const QSize& size);
    /// Returns the pixels that a rectangle of the drawing touches in this view. The rectangle may be of any
    /// size.
    QRect PixelsOf(const TGRect& rect, const CanvasView& view) const;
    /// Returns the pixels that will be repainted.
    QRect Invalidate(const TGRect& rect, const CanvasView& view);
    void InvalidateAll() { mStale = mArea; }
    /// Forgets everything that was painted, but keeps the memory for the next picture.
    void Clear() { mArea = {}, mStale = mMissing = {}; }

    /// Whether this is the first picture at a new zoom and will take longer than this. Then show the previous
    /// one scaled instead. Never put off any other picture, or nothing is painted while the user keeps
    /// scrolling.
    bool IsBetterPutOff(std::chrono::nanoseconds most) const;
    /// Repaints stale pieces until the deadline, but at least one.
    void Refresh(const PaintPiece& paint, QDeadlineTimer deadline);
    /// Fills the parts that have not been painted yet with the previous picture, or with the blank color.
    void FillMissing();
    const QRegion& Stale() const { return mStale; }

    /// The painter's unit must be a device pixel, with its origin at the point (0, 0) of the drawing.
    void Draw(QPainter& painter, const QRect& rect) const;

private:
    struct Painted
    {
        QImage image;
        QRect area; ///< empty if there is no picture
        double scale;
    };

    int CellSide() const;
    QRect WholeCells(const QRect& rect) const;
    void KeepFor(double scale);
    void Move(const QRect& area);

    QColor mBlank;
    TGRect mSheet;
    QColor mDesk;
    // The images are reused, since allocating new ones takes as long as painting a small plan.
    QImage mImage; ///< may be larger than mArea, which is in its top left corner
    QRect mArea;
    double mScale = 0;
    double mPixelRatio = 1;
    QRegion mStale;
    QRegion mMissing;      ///< the part of mArea that has no content yet
    double mPace = 0;      ///< nanoseconds per pixel of the last piece; 0 if there is none
    double mPaceOfAll = 0; ///< nanoseconds per pixel expected for a whole picture, also after zooming
    Painted mBefore;       ///< at the previous zoom; complete if there was time
};
