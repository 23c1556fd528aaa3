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
/// Until there is a pause. No view needs so many, but who zooms on and on makes none.
constexpr double kMostPixelsMeanwhile = 2 * kMostPixelsKept;
/// In the background more is rendered than what is seen, so that it can be moved.
constexpr double kPixelsAround = 12e6;
/// Of a page that takes long. It is there for the next zoom, and fine enough for a preview of the drawing.
constexpr double kPixelsOfOverview = 4e6;
constexpr auto kLong = 200ms;
/// The wheel may turn on meanwhile, and a rendering that has begun cannot be stopped.
constexpr auto kRest = 120ms;
constexpr std::chrono::milliseconds kPause = 2s;

double PixelsIn(const QSize& size)
{
    return double(size.width()) * size.height();
}

/// On any thread. The renderer lets in only one at a time, and even who opens or closes a document has to
/// wait: none may outlive this function.
PdfRendering Render(const PdfPageFile& page, const QSize& size, const QRect& part)
{
    QBuffer file;
    file.setData(page.data);
    file.open(QIODevice::ReadOnly);
    QPdfDocument document;
    document.load(&file);
    QPdfDocumentRenderOptions options;
    options.setScaledSize(size);
    // Qt takes right() − left(), one less than the width, for the size of the part.
    options.setScaledClipRect(part.adjusted(0, 0, 1, 1));
    return {page.name, size, part, document.render(0, part.size(), options)};
}

class KeptRenderings
{
public:
    static KeptRenderings& All()
    {
        static auto& all = *new KeptRenderings; // never destroyed: pictures cannot outlive the application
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

/// The part, and as much around it as the number of pixels allows.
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

/// Renders what is wanted, one page after the other, on a thread of its own.
class Background : public QObject
{
public:
    static Background& Only()
    {
        static auto& only = *new Background; // never destroyed: that would wait for the page that is rendered
        return only;
    }

    Background()
    {
        mThread.setMaxThreadCount(1);
        mSinceLast.start();
        mRest.setSingleShot(true);
        mRest.callOnTimeout(this, &Background::RenderNext);
    }

    /// A window asks for its parts one by one. Of each page only the size that was wanted last matters.
    void Want(const PdfPageFile& page, const QSize& size, const QRect& part)
    {
        // Only after a pause: the renderings for one view could push each other out again and again.
        if (!mIsBusy && mWishes.empty() && mSinceLast.hasExpired(kPause.count()))
            KeptRenderings::All().ForgetOldest();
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
        // A page is wanted again while it is being rendered.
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
            rendering.image.convertTo(QImage::Format_ARGB32_Premultiplied); // which is drawn much quicker
            const bool tookLong = time.elapsed() > kLong.count();
            QMetaObject::invokeMethod(this, [=, this] { Finish(wish.page, rendering, tookLong); });
        });
    }

    void Finish(const PdfPageFile& page, const PdfRendering& rendering, bool tookLong)
    {
        mIsBusy = false;
        mSinceLast.start();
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
    QTimer mRest;
    std::vector<Wish> mWishes;
    bool mIsBusy = false;
    QElapsedTimer mSinceLast;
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
