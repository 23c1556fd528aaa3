#include "Platform/Pdf/PdfRenderings.h"

#include "Platform/NotificationCenter.h"
#include "Platform/Pdf/PdfPage.h"

#include <QBuffer>
#include <QElapsedTimer>
#include <QPdfDocument>
#include <QPdfDocumentRenderOptions>
#include <QThreadPool>
#include <QTimer>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <tuple>
#include <vector>

namespace Platform {

namespace {

using namespace std::chrono_literals;

constexpr double kMostPixelsKept = 64e6;
/// The limit until the user pauses. No single view needs as much, but continuous zooming fills the cache.
constexpr double kMostPixelsMeanwhile = 2 * kMostPixelsKept;
/// In the background, more than the visible part is rendered, so that the user can scroll.
constexpr double kPixelsAround = 12e6;
/// A whole page that is slow to render is also rendered at this size. That is ready for the next zoom, and
/// fine enough for a preview of the drawing.
constexpr double kPixelsOfOverview = 4e6;
constexpr auto kLong = 200ms;
/// The delay before rendering starts, since the user may still turn the wheel, and rendering can't be
/// interrupted.
constexpr auto kRest = 120ms;
constexpr auto kPause = 2s;

double PixelsIn(const QSize& size)
{
    return double(size.width()) * size.height();
}

/// For any thread. The renderer has a global lock, for which even opening and closing a document must wait,
/// so the document must not outlive this function.
PdfRendering Render(const PdfPageFile& page, const QSize& size, const QRect& part)
{
    QBuffer file;
    file.setData(page.data);
    file.open(QIODevice::ReadOnly);
    QPdfDocument document;
    document.load(&file);
    QPdfDocumentRenderOptions options;
    options.setScaledSize(size);
    // Qt computes the size of the part as right() − left(), which is one less than its width.
    options.setScaledClipRect(part.adjusted(0, 0, 1, 1));
    return {page.name, size, part, document.render(0, part.size(), options)};
}

class KeptRenderings
{
public:
    static KeptRenderings& All()
    {
        static auto& all = *new KeptRenderings; // never destroyed: no image may outlive the application
        return all;
    }

    PdfRendering Sharp(const QByteArray& page, const QSize& size, const QRect& part)
    {
        return Used(std::ranges::find_if(mNewestFirst, [&](const PdfRendering& each) {
            return each.page == page && each.size == size && each.part.contains(part);
        }));
    }

    PdfRendering Closest(const QByteArray& page, const QSize& size, const QRect& part)
    {
        const auto rank = [&](const PdfRendering& each) {
            const double scale = double(each.size.width()) / size.width();
            const QRectF wanted(QPointF(part.topLeft()) * scale, QSizeF(part.size()) * scale);
            const QRect pixels = wanted.toAlignedRect() & QRect(QPoint(), each.size);
            const double shown = PixelsIn((pixels & each.part).size()) / PixelsIn(pixels.size());
            return std::tuple(each.page == page, shown, std::min(scale, 1.0), -scale);
        };
        const auto best = std::ranges::max_element(mNewestFirst, {}, rank);
        return best != mNewestFirst.end() && best->page == page ? Used(best) : PdfRendering();
    }

    void Keep(const PdfRendering& rendering) { mNewestFirst.insert(mNewestFirst.begin(), rendering); }

    void ForgetOldest(double mostPixels = kMostPixelsKept)
    {
        double pixels = 0;
        const auto beyond = std::ranges::find_if(mNewestFirst, [&](const PdfRendering& each) {
            pixels += PixelsIn(each.part.size());
            return pixels > mostPixels;
        });
        mNewestFirst.erase(beyond, mNewestFirst.end());
    }

private:
    using Renderings = std::vector<PdfRendering>;

    PdfRendering Used(Renderings::iterator rendering)
    {
        if (rendering == mNewestFirst.end())
            return {};
        std::rotate(mNewestFirst.begin(), rendering, rendering + 1);
        return mNewestFirst.front();
    }

    Renderings mNewestFirst;
};

/// The part and as much around it as the number of pixels allows.
QRect WithSurroundings(const QRect& part, const QSize& size, double pixels)
{
    const QRect whole(QPoint(), size);
    if (PixelsIn(size) <= pixels)
        return whole;
    const double growth = std::max(1.0, std::sqrt(pixels / PixelsIn(part.size())));
    QRectF grown(QPointF(), QSizeF(part.size()) * growth);
    grown.moveCenter(QRectF(part).center());
    return (grown.toAlignedRect() & whole) | part;
}

/// Renders the requested pages on a thread of its own, one after the other.
class Background : public QObject
{
public:
    static Background& Only()
    {
        static auto& only = *new Background; // never destroyed: that would wait for the current page
        return only;
    }

    Background()
    {
        mThread.setMaxThreadCount(1);
        mRest.setSingleShot(true);
        mRest.callOnTimeout(this, &Background::RenderNext);
        // Only after a pause: otherwise, renderings for the same view could push each other out of the cache.
        mPause.setSingleShot(true);
        mPause.callOnTimeout(this, [this] {
            if (!mIsBusy)
                KeptRenderings::All().ForgetOldest();
        });
    }

    /// Requests a part of a page. A window requests its parts one by one. For each page, only the last
    /// requested size counts.
    void Want(const PdfPageFile& page, const QSize& size, const QRect& part)
    {
        mPause.start(kPause);
        const auto known = WishFor(page.name);
        if (known == mWishes.end()) {
            mWishes.push_back({page, size, part});
        } else if (known->size != size) {
            *known = {page, size, part};
        } else {
            const QRect both = known->part | part;
            known->part = PixelsIn(both.size()) <= kPixelsAround ? both : part;
            return;
        }
        mRest.start(kRest);
    }

    void WaitForThread() { mThread.waitForDone(); }

private:
    struct Wish
    {
        PdfPageFile page;
        QSize size;
        QRect part;
    };

    std::vector<Wish>::iterator WishFor(const QByteArray& page)
    {
        return std::ranges::find(mWishes, page, [](const Wish& wish) { return wish.page.name; });
    }

    void RenderNext()
    {
        // Drops requests that were repeated while their page was being rendered.
        std::erase_if(mWishes, [](const Wish& wish) {
            return !KeptRenderings::All().Sharp(wish.page.name, wish.size, wish.part).image.isNull();
        });
        if (mIsBusy || mWishes.empty())
            return;
        mIsBusy = true;
        Wish wish = mWishes.front();
        wish.part = WithSurroundings(wish.part, wish.size, kPixelsAround / double(mWishes.size()));
        mWishes.erase(mWishes.begin());
        mThread.start([this, wish] {
            QElapsedTimer time;
            time.start();
            PdfRendering rendering = Render(wish.page, wish.size, wish.part);
            rendering.image.convertTo(QImage::Format_ARGB32_Premultiplied); // much faster to paint
            const bool tookLong = time.elapsed() > kLong.count();
            QMetaObject::invokeMethod(this, [=, this] { Finish(wish.page, rendering, tookLong); });
        });
    }

    void Finish(const PdfPageFile& page, const PdfRendering& rendering, bool tookLong)
    {
        mIsBusy = false;
        mPause.start(kPause);
        if (!rendering.image.isNull()) {
            KeptRenderings::All().Keep(rendering);
            KeptRenderings::All().ForgetOldest(kMostPixelsMeanwhile);
            if (tookLong && WishFor(page.name) == mWishes.end())
                WantOverview(page, rendering.size);
            NotificationCenter::Default().Post(kPdfPageRenderedNotification);
        }
        if (!mRest.isActive())
            RenderNext();
    }

    void WantOverview(const PdfPageFile& page, const QSize& shape)
    {
        const QSize size = shape * std::sqrt(kPixelsOfOverview / PixelsIn(shape));
        const QRect whole(QPoint(), size);
        const PdfRendering known = KnownRendering(page, size, whole);
        if (!known.IsWhole() || known.size.width() < size.width())
            mWishes.push_back({page, size, whole});
    }

    QThreadPool mThread;
    QTimer mRest, mPause;
    std::vector<Wish> mWishes;
    bool mIsBusy = false;
};

} // namespace

PdfRendering SharpRendering(const PdfPageFile& page, const QSize& size, const QRect& part)
{
    KeptRenderings& kept = KeptRenderings::All();
    PdfRendering rendering = kept.Sharp(page.name, size, part);
    if (rendering.image.isNull()) {
        rendering = Render(page, size, part);
        kept.Keep(rendering);
        kept.ForgetOldest();
    }
    return rendering;
}

PdfRendering SharpRenderingSoon(const PdfPageFile& page, const QSize& size, const QRect& part)
{
    const PdfRendering rendering = KeptRenderings::All().Sharp(page.name, size, part);
    if (rendering.image.isNull())
        Background::Only().Want(page, size, part);
    return rendering;
}

PdfRendering KnownRendering(const PdfPageFile& page, const QSize& size, const QRect& part)
{
    return KeptRenderings::All().Closest(page.name, size, part);
}

void WaitForRenderingInBackground()
{
    Background::Only().WaitForThread();
}

} // namespace Platform
