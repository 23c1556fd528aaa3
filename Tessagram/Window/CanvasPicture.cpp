#include "Tessagram/Window/CanvasPicture.h"

#include <QElapsedTimer>
#include <QPainter>

#include <algorithm>
#include <cstring>
#include <numeric>
#include <utility>

namespace {

// Patterns start at the corner of the image that they are painted on. Pieces that start at whole cells
// therefore match at their seams, wherever the drawing is scrolled to.
constexpr int kCell = 32; // logical pixels

/// In nanoseconds. A small piece that takes less time is mostly searching, and does not predict the time for
/// a whole picture.
constexpr double kTelling = 4e6;

constexpr int kPiecesInPicture = 24;
/// Each piece needs a search through the drawing, so a change up to this size is painted as one piece.
constexpr int kCellsOfSmallChange = 48;

double PixelsIn(const QRect& rect)
{
    return double(rect.width()) * rect.height();
}

/// Whether the change is small and fills at least half of its bounding rectangle.
bool IsSmallAndCompact(const QRegion& change, int cell)
{
    const double around = PixelsIn(change.boundingRect());
    return around <= kCellsOfSmallChange * cell * cell &&
           around <= 2 * std::transform_reduce(change.begin(), change.end(), 0.0, std::plus(), PixelsIn);
}

int FloorTo(int cell, int value)
{
    const int rest = value % cell;
    return value - (rest < 0 ? rest + cell : rest);
}

QImage::Format FormatFor(const QColor& blank)
{
    return blank.alpha() == 255 ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied;
}

/// Returns a part of the image that shares its pixels.
QImage Part(QImage& image, const QRect& rect)
{
    constexpr int kBytesPerPixel = 4;
    return QImage(image.scanLine(rect.y()) + rect.x() * kBytesPerPixel, rect.width(), rect.height(),
                  image.bytesPerLine(), image.format());
}

/// The target may be in the same image, and overlap the source.
void CopyPixels(QImage source, QImage target)
{
    const bool isMovedDown =
        source.constBits() < target.constBits(); // then the last rows must be copied first
    for (int done = 0; done < source.height(); ++done) {
        const int row = isMovedDown ? source.height() - 1 - done : done;
        std::memmove(target.scanLine(row), source.constScanLine(row), std::size_t(source.width()) * 4);
    }
}

} // namespace

int CanvasPicture::CellSide() const
{
    return std::max(1, qRound(kCell * mPixelRatio));
}

QRect CanvasPicture::WholeCells(const QRect& rect) const
{
    const int cell = CellSide();
    const QPoint from(FloorTo(cell, rect.left()), FloorTo(cell, rect.top()));
    const QPoint to(FloorTo(cell, rect.right()) + cell - 1, FloorTo(cell, rect.bottom()) + cell - 1);
    return {from, to};
}

void CanvasPicture::Show(const CanvasView& view, const QSize& size)
{
    if (mPixelRatio != view.pixelRatio || FormatFor(mBlank) != mImage.format()) {
        mPixelRatio = view.pixelRatio;
        mImage = {};
        mArea = {};
    }
    if (mScale != view.Scale())
        KeepFor(view.Scale());
    const QRect area = WholeCells({view.Origin(), size});
    if (area != mArea)
        Move(area);
}

/// Keeps the current image as the picture at the previous zoom. If it is not painted completely, the picture
/// that was kept before stays, unless the user is zooming out: then the current image shows more.
void CanvasPicture::KeepFor(double scale)
{
    const bool showsMore = scale < mScale && mScale < mBefore.scale && mMissing.isEmpty();
    if (mStale.isEmpty() || mBefore.area.isEmpty() || showsMore) {
        std::swap(mImage, mBefore.image);
        mBefore.area = mArea;
        mBefore.scale = mScale;
    }
    mScale = scale;
    mArea = {};
    mPace = mPaceOfAll;
}

void CanvasPicture::Move(const QRect& area)
{
    QImage other;
    if (mImage.width() < area.width() || mImage.height() < area.height()) {
        const QSize cell(CellSide(), CellSide()); // the size varies by up to one cell while scrolling
        other = std::exchange(mImage, QImage(area.size() + cell, FormatFor(mBlank)));
    }
    const QRect kept = area & mArea;
    if (!kept.isEmpty())
        CopyPixels(Part(other.isNull() ? mImage : other, kept.translated(-mArea.topLeft())),
                   Part(mImage, kept.translated(-area.topLeft())));
    mArea = area;
    mMissing = (mMissing & kept) + (QRegion(area) - kept);
    mStale = (mStale & kept) + mMissing;
}

QRect CanvasPicture::PixelsOf(const TGRect& rect, const CanvasView& view) const
{
    constexpr int kOverhang = 2; // for antialiased edges and large handles
    if (mScale != view.Scale())
        return {}; // everything will be repainted
    const auto place = [&](double value, int reach, int least, int most) {
        return int(std::clamp(value * mScale + reach, double(least), double(most)));
    };
    const QPoint from(place(rect.left, -kOverhang, mArea.left(), mArea.right() + 1),
                      place(rect.top, -kOverhang, mArea.top(), mArea.bottom() + 1));
    const QPoint to(place(rect.right, kOverhang, mArea.left() - 1, mArea.right()),
                    place(rect.bottom, kOverhang, mArea.top() - 1, mArea.bottom()));
    const QRect pixels(from, to);
    return pixels.isEmpty() ? QRect() : WholeCells(pixels);
}

QRect CanvasPicture::Invalidate(const TGRect& rect, const CanvasView& view)
{
    const QRect changed = PixelsOf(rect, view);
    mStale += changed;
    return changed;
}

bool CanvasPicture::IsBetterPutOff(std::chrono::nanoseconds most) const
{
    return !mBefore.area.isEmpty() && mMissing == mArea &&
           mPaceOfAll * PixelsIn(mArea) > double(most.count());
}

void CanvasPicture::Refresh(const PaintPiece& paint, QDeadlineTimer deadline)
{
    const int cell = CellSide();
    const int least = std::max(cell, (mArea.height() / kPiecesInPicture + cell - 1) / cell * cell);
    const QRect around = mStale.boundingRect();
    const bool isSmall = IsSmallAndCompact(mStale, cell);
    const QRegion stale = isSmall ? around : mStale;
    // Each piece needs a search through the drawing, so paint as few as the time allows, judging by the last
    // one.
    const auto heightFor = [&](int width) {
        if (isSmall || deadline.isForever())
            return around.height();
        const double rows = mPace > 0 ? double(deadline.remainingTimeNSecs()) / (mPace * width) : 0;
        return int(std::clamp(rows, double(least), double(mArea.height()))) / cell * cell;
    };
    bool isFirst = true;
    for (const QRect& rect : stale) {
        for (int top = rect.top(); top <= rect.bottom();) {
            if (!std::exchange(isFirst, false) && deadline.hasExpired())
                return FillMissing();
            QElapsedTimer time;
            time.start();
            const QRect piece = rect & QRect(rect.left(), top, rect.width(), heightFor(rect.width()));
            QImage part = Part(mImage, piece.translated(-mArea.topLeft()));
            part.setDevicePixelRatio(mPixelRatio);
            part.fill(mBlank);
            paint(part, piece.topLeft());
            mStale -= piece;
            mMissing -= piece;
            top += piece.height();
            const auto taken = double(time.nsecsElapsed());
            mPace = taken / PixelsIn(piece);
            if (taken > kTelling || PixelsIn(piece) > PixelsIn(mArea) / 4)
                mPaceOfAll = mPace;
        }
    }
    mBefore.area = {};
    mPace = 0;
}

void CanvasPicture::FillMissing()
{
    if (mMissing.isEmpty())
        return;
    QPainter painter(&mImage);
    painter.translate(-mArea.topLeft());
    painter.setClipRegion(mMissing);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.fillRect(mArea, mDesk);
    painter.fillRect(QRectF(mSheet * mScale) & QRectF(mArea), mBlank);
    mMissing = {};
    if (mBefore.area.isEmpty() || mBlank.alpha() < 255)
        return;

    // Scale only the visible part: after zooming far in, the coordinates of the whole image would overflow.
    const double scale = mScale / mBefore.scale;
    const QRectF seen =
        QRectF(QPointF(mArea.topLeft()) / scale, QSizeF(mArea.size()) / scale) & QRectF(mBefore.area);
    if (seen.isEmpty())
        return;
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(QRectF(seen.topLeft() * scale, seen.size() * scale), mBefore.image,
                      seen.translated(-mBefore.area.topLeft()));
}

void CanvasPicture::Draw(QPainter& painter, const QRect& rect) const
{
    const QRect shown = rect & mArea;
    if (!shown.isEmpty())
        painter.drawImage(shown.topLeft(), mImage, shown.translated(-mArea.topLeft()));
}
