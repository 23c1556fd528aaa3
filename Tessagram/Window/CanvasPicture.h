#pragma once

#include "Tessagram/Window/CanvasView.h"

#include <QColor>
#include <QDeadlineTimer>
#include <QImage>
#include <QRegion>

#include <chrono>
#include <functional>

class QPainter;

/// The painted drawing, kept so that what changes over it costs no repainting. After a change only the
/// changed rectangles are painted again, after scrolling only what came into view. When that takes long, it
/// is done piece by piece; until its turn comes, a part shows what was there before, at its new place and
/// size.
///
/// Rectangles are in device pixels from the drawing's point (0, 0).
class CanvasPicture
{
public:
    /// Paints one piece; `corner` is the place of its top left pixel.
    using PaintPiece = std::function<void(QImage& piece, const QPoint& corner)>;

    /// What was painted at another zoom is shown scaled only on an opaque blank; handles keep their size.
    explicit CanvasPicture(const QColor& blank) : mBlank(blank) {}

    void SetBlank(const QColor& blank) { mBlank = blank; }
    /// From now on this part of the screen is shown, measured in device pixels.
    void Show(const CanvasView& view, const QSize& size);
    /// The pixels that a rectangle of the drawing touches, as the view shows it; it may reach as far as
    /// numbers go.
    QRect PixelsOf(const TGRect& rect, const CanvasView& view) const;
    /// Gives the pixels that will be painted anew.
    QRect Invalidate(const TGRect& rect, const CanvasView& view);
    void InvalidateAll() { mStale = mArea; }

    /// Whether the very first picture at a zoom will take longer than this: then the one before is shown
    /// scaled. No other may wait, or nothing is painted while the hand goes on.
    bool IsBetterPutOff(std::chrono::nanoseconds most) const;
    /// Paints what has to be painted until the time is up, but at least one piece.
    void Refresh(const PaintPiece& paint, QDeadlineTimer deadline);
    /// What has never been painted shows the blank, or what was there before, until its turn comes.
    void FillMissing();
    const QRegion& Stale() const { return mStale; }

    /// The painter counts device pixels from the drawing's point (0, 0).
    void Draw(QPainter& painter, const QRect& rect) const;

private:
    struct Painted
    {
        QImage image;
        QRect area; ///< empty for none
        double scale;
    };

    int CellSide() const;
    QRect WholeCells(const QRect& rect) const;
    void KeepFor(double scale);
    void Move(const QRect& area);

    QColor mBlank;
    // Images are used again: fresh memory for them takes as long as painting a small plan.
    QImage mImage; ///< holds the area in its top left corner
    QRect mArea;
    double mScale = 0;
    double mPixelRatio = 1;
    QRegion mStale;
    QRegion mMissing;      ///< the part of it that has no content at all
    double mPace = 0;      ///< of the last piece, in nanoseconds for a pixel; 0 until there is one
    double mPaceOfAll = 0; ///< to be expected of a whole picture, also at another zoom
    Painted mBefore;       ///< at another zoom, complete if there was time
};
