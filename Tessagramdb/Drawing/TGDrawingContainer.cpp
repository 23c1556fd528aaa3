/*
 * Records drawing commands into a PDF page in memory and draws that page again later.
 * BeginRecording creates a Recording, which owns the whole chain from the byte buffer to the
 * drawing environment; callers then draw through Strokeworks() or Context(). EndRecording takes
 * the chain apart, which completes the page, and keeps the finished bytes in mData. Replay reads
 * only these bytes, so it draws nothing while a recording is in progress.
 */
#include "Tessagramdb/Drawing/TGDrawingContainer.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfDescription.h"
#include "Platform/Pdf/PdfLayers.h"
#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QPdfWriter>

#include <algorithm>
#include <cmath>

namespace {

/// The resolution of the page. It places the lower edge of the page, where the frame starts, exactly on a
/// dot.
constexpr int kWholeDotsInAPoint = 1440;

/// Returns the size of the page. It is never 0, since other programs reject such pages.
QSizeF SizeOf(const TGRect& frame)
{
    // The frame of a horizontal line, 100 by 0, gives a page of 100 by 1. Negative lengths count
    // as positive.
    const auto side = [](double length) { return length != 0 ? std::abs(length) : 1; };
    return {side(frame.Width()), side(frame.Height())};
}

// Carries the exact page size, whereas PageFor() gives the writer a rounded one.
Platform::PdfDescription DescriptionOf(const TGRect& frame, const QString& title)
{
    return {.title = title,
            .creator = QCoreApplication::applicationName(),
            .author = Platform::FullUserName(),
            .subject = u"Tessagram 10 Drawing"_qs,
            .pageSize = SizeOf(frame)};
}

/// Returns the page size, rounded up to whole points, since the PDF writer only stores these.
QPageSize PageFor(const TGRect& frame)
{
    // A width of 100.2 becomes 101, so the page never cuts off the frame. The exact match keeps Qt
    // from replacing the size with a similar standard format.
    const QSizeF size = SizeOf(frame);
    return QPageSize(QSizeF(std::ceil(size.width()), std::ceil(size.height())), QPageSize::Point, {},
                     QPageSize::ExactMatch);
}

} // namespace

struct TGDrawingContainer::Recording
{
    explicit Recording(const TGDrawingContainer& container) : buffer(&data), writer(Opened(buffer))
    {
        // The page must be set up before the context starts to paint, since QPdfWriter applies
        // later changes of the layout only to a following page.
        writer.setPageSize(PageFor(container.mFrame));
        writer.setPageMargins({});
        writer.setResolution(kWholeDotsInAPoint);
        using Axis = Platform::GraphicsContext::Axis;
        const TGRect& frame = container.mFrame;
        const bool isUpright = container.mPage == Page::forOtherPrograms;
        // For a frame with top 10 and height 50, an upright page maps v = 60 to 0 and v = 10 to
        // 50. A page to be replayed maps v = 10 to 0 and v = 60 to 50, so it is upside down until
        // Replay() flips it.
        context = std::make_unique<Platform::GraphicsContext>(&writer, isUpright ? Axis::Down : Axis::Up);
        context->KeepLayers(&layers);
        // Both coordinate systems start at the lower edge of the page, since the writer's page can be
        // slightly higher.
        context->SetCTM(isUpright ? QTransform(1, 0, 0, -1, -frame.left, frame.top + SizeOf(frame).height())
                                  : QTransform::fromTranslate(-frame.left, -frame.top));
        env = TGStrokeworks::Create(context.get(), container.mZoom, container.mWYSIWYG,
                                    container.mMinimumThinLine);
        current = std::make_unique<StCurrentContext>(context.get());
    }

    // Opens the buffer within the initializer list, so that the writer receives a device that is
    // already open.
    static QIODevice* Opened(QBuffer& buffer)
    {
        buffer.open(QIODevice::WriteOnly);
        return &buffer;
    }

    // The order of the members matters: each one uses those above it. They are created from top to
    // bottom and destroyed in reverse, so the context goes before the layers and the writer it
    // refers to.
    QByteArray data;
    QBuffer buffer;
    QPdfWriter writer;
    Platform::PdfLayers layers;
    std::unique_ptr<Platform::GraphicsContext> context;
    std::unique_ptr<TGStrokeworks> env;
    std::unique_ptr<StCurrentContext> current;
};

TGDrawingContainer::TGDrawingContainer(const TGRect& frame, double zoom, bool wysiwyg, double minimumThinLine,
                                       Page page)
    : mFrame(frame), mZoom(zoom), mWYSIWYG(wysiwyg), mMinimumThinLine(minimumThinLine), mPage(page),
      mTitle(QCoreApplication::applicationName() + u"TGDrawingContainer"_qs)
{
}

// Defined here because the unique pointer can only delete a Recording where its definition is
// known.
TGDrawingContainer::~TGDrawingContainer() = default;

void TGDrawingContainer::BeginRecording()
{
    // The previous recording must be gone before the new one is created. A plain assignment would
    // create the new one first, and the old one would then give up its place as current context
    // too late.
    mRecording.reset();
    mData.clear();
    mRecording = std::make_unique<Recording>(*this);
}

void TGDrawingContainer::EndRecording()
{
    if (!mRecording)
        return;
    // First the users of the context are released, then the context itself. The data and the
    // layers are complete only after that, and must be read before the recording is discarded.
    mRecording->current.reset();
    mRecording->env.reset();
    mRecording->context.reset(); // writes the page
    mData = DescriptionOf(mFrame, mTitle).AppliedTo(mRecording->data, mRecording->layers);
    mRecording.reset();
}

TGStrokeworks* TGDrawingContainer::Strokeworks() const
{
    return mRecording ? mRecording->env.get() : nullptr;
}

Platform::GraphicsContext* TGDrawingContainer::Context() const
{
    return mRecording ? mRecording->context.get() : nullptr;
}

void TGDrawingContainer::Replay(TGStrokeworks* env, const TGRect& rect) const
{
    Platform::GraphicsContext* const context = env ? env->Context() : nullptr;
    if (!context || mData.isEmpty())
        return;
    const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(mData);
    if (pages.empty())
        return;
    const StContextState saved(context);
    // Stretches the page to the target. A frame of 100 by 50 replayed into 200 by 100 is drawn at
    // twice its size.
    context->Concat(TGMatrix3x3().Map(TGRect(0, 0, mFrame.Width(), mFrame.Height()), rect));
    pages.front().Draw(*context);
}

void TGDrawingContainer::Replay() const
{
    // The temporary environment lives until the end of the whole statement, and thus for as long
    // as the page is being drawn.
    Replay(TGStrokeworks::Create(Platform::GraphicsContext::Current(), 1, true, 0.01).get());
}
