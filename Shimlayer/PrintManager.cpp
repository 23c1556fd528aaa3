/*
 * Prints through a QPrinter one step at a time and reports failure as a status instead of an
 * exception. The free functions pass through With, Create or Read, which run their work inside
 * Guarded, and With also turns a null object into an error. A session expects a fixed order: begin
 * a document, then begin, draw and end each page, then end the document. It copies the format and
 * settings it is given, so later edits to the caller's objects do not reach a running document.
 * The page range and copies can be set to unsound values, which the validating functions replace
 * later.
 */
#include "Shimlayer/PrintManager.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/PropertyList.h"
#include "Platform/Values.h"
#include "QuorCommon/TGLog.h"

#include <QPainter>
#include <QPrinter>

#include <algorithm>
#include <cmath>
#include <exception>

using Platform::GraphicsContext;
using Platform::PageFormat;
using Platform::PrintInfo;
using Platform::PrintSettings;

namespace PM {

// Two members tell how far printing has come: an active painter means that a document is open, and
// a non-null context means that a page is open. The methods test these instead of keeping a
// separate state.
class PrintSession
{
public:
    Status BeginDocument(const PrintSettings& settings, const PageFormat& format)
    {
        // Errors stay until the next document begins, so this is the place that clears them.
        mError = kNoError;
        mFormat = format;
        mSettings = settings;
        // The layout has to be set before the painter begins, because that starts the print job.
        // The destination is read from the printer afterwards.
        Layout().ApplyTo(mPrinter);
        // Without a printer or a file, the pages would be lost without any error.
        const bool goesSomewhere = !mPrinter.printerName().isEmpty() || !mPrinter.outputFileName().isEmpty();
        mPageCount = 0;
        // The order of the tests matters: begin runs last, so a missing destination leaves no
        // document open.
        return Checked(!mPainter.isActive() && goesSomewhere && mPainter.begin(&mPrinter));
    }

    // Fails if no document is open or the previous page has not ended. A null format keeps the
    // current one.
    Status BeginPage(const PageFormat* format)
    {
        if (!mPainter.isActive() || mContext)
            return Checked(false);
        // A new layout must be set before newPage, as a printer changes its layout between pages,
        // not in the middle of one.
        if (format && *format != mFormat) {
            mFormat = *format;
            Layout().ApplyTo(mPrinter);
        }
        // Beginning the painter already opened the first page, so newPage is needed from the
        // second one on. A document of three pages calls it twice.
        if (mPageCount++ > 0 && !mPrinter.newPage())
            return Checked(false);
        const QMarginsF margins = mFormat.Margins();
        // Device pixels per point. At 600 dpi this is 600 / 72, about 8.33.
        const double pixels = mPrinter.resolution() / 72.0;
        // The painter outlives the page, so a transform left by the previous page must go first.
        // The later calls act on a coordinate before the earlier ones: with a left margin of 18, a
        // scale of 0.5 and 600 dpi, x = 100 becomes 50, then 68 points, then about 567 pixels. The
        // margin itself is therefore not scaled.
        mPainter.resetTransform();
        mPainter.scale(pixels, pixels);
        mPainter.translate(margins.left(), margins.top());
        mPainter.scale(mFormat.scale, mFormat.scale);
        // The context draws with the session's own painter, so it must not be used after the
        // session is gone.
        mContext = std::make_unique<GraphicsContext>(&mPainter);
        mContext->SetDrawsToScreen(false);
        return kNoError;
    }

    // Only closes the context. The paper advances when the next page begins, so the document does
    // not end with an extra blank page. Without an open page this is an error.
    Status EndPage()
    {
        const bool hasBegun = mContext != nullptr;
        mContext.reset();
        return Checked(hasBegun);
    }

    // Also closes a page that is still open, before the painter it draws with ends. Fails if no
    // document is open.
    Status EndDocument()
    {
        mContext.reset();
        const bool hasEnded = mPainter.isActive() && mPainter.end();
        // The printer is asked after the painter has ended, so that an error while finishing the
        // job is noticed too.
        return Checked(hasEnded && mPrinter.printerState() != QPrinter::Error);
    }

    const QPrinter& Printer() const { return mPrinter; }
    // Still owned by the session. It is null between pages, and a pointer obtained earlier dangles
    // once the page or document ends.
    GraphicsContext* Context() const { return mContext.get(); }
    Status Error() const { return mError; }

private:
    PrintInfo Layout() const
    {
        PrintInfo info;
        info.format = mFormat;
        info.settings = mSettings;
        return info;
    }

    // Passes a result on as a status and remembers a failure. A later success does not clear it,
    // so a caller can print everything and ask once at the end.
    Status Checked(bool good)
    {
        if (good)
            return kNoError;
        mError = kGeneralError;
        return kGeneralError;
    }

    // Members are destroyed in reverse order: the context goes before the painter it uses, and the
    // painter before the printer it paints on. Keep these three in this order.
    QPrinter mPrinter{QPrinter::HighResolution};
    QPainter mPainter;
    std::unique_ptr<GraphicsContext> mContext;
    PageFormat mFormat;
    PrintSettings mSettings;
    int mPageCount = 0;
    Status mError = kNoError;
};

namespace {

/// For functions that only need one object, which must not be null.
template <typename Object, typename Call>
Status With(const char* signature, const std::shared_ptr<Object>& object, Call call)
{
    // The signature is used only for the log, if the call throws.
    return Guarded(signature, [&]() -> Status {
        if (!object)
            return kGeneralError;
        // Lets a callback that cannot fail return nothing, which counts as success. The other
        // callbacks return their own status.
        if constexpr (std::is_void_v<decltype(call(*object))>) {
            call(*object);
            return kNoError;
        } else {
            return call(*object);
        }
    });
}

// If construction throws, the caller's pointer keeps its old object, since it is assigned only
// afterwards.
template <typename Object>
Status Create(const char* signature, std::shared_ptr<Object>& object)
{
    return Guarded(signature, [&] {
        object = std::make_shared<Object>();
        return kNoError;
    });
}

constexpr double kLongestPaper = 72'000; // in points, 1000 inches

// Each margin may take only what the opposite one leaves: on paper 612 points wide, a left margin
// of 400 allows at most 212 on the right. Margins may use up the whole paper.
bool IsSound(const PageFormat& format)
{
    // Written so that NaN fails, because every comparison with it is false.
    const auto within = [](double value, double least, double most) {
        return value >= least && value <= most;
    };
    const QMarginsF& margins = format.printerMargins;
    const double width = format.paperSize.width(), height = format.paperSize.height();
    return within(width, 1, kLongestPaper) && within(height, 1, kLongestPaper) &&
           within(margins.left(), 0, width) && within(margins.right(), 0, width - margins.left()) &&
           within(margins.top(), 0, height) && within(margins.bottom(), 0, height - margins.top()) &&
           within(format.scale, 0.0001, 10'000) && within(int(format.orientation), 1, 4);
}

// Page numbers start at 1, and a range of one page has equal ends. A range from 5 to 3 is unsound.
bool IsSound(const PrintSettings& settings)
{
    return settings.firstPage >= 1 && settings.lastPage >= settings.firstPage && settings.copies >= 1 &&
           settings.lastPage <= PrintSettings::kLastPageOfAll &&
           settings.copies <= PrintSettings::kLastPageOfAll;
}

/// The settings of the user's printer. Without a printer, the general defaults.
PrintInfo DefaultsOf(const PrintSession& session)
{
    PrintInfo info;
    if (!session.Printer().printerName().isEmpty())
        info.ReadFrom(session.Printer());
    return info;
}

// Replaces the whole value, not just the wrong field: a bad scale also resets the paper and
// margins. The flag is optional, and is set to false if nothing was replaced.
template <typename Value>
void Validate(Value& value, const Value& otherwise, bool* changed)
{
    const bool isSound = IsSound(value);
    if (!isSound)
        value = otherwise;
    if (changed)
        *changed = !isSound;
}

// The keys must match those in FromValues, or saved formats lose fields when they are read back.
QVariantMap ToValues(const PageFormat& format)
{
    const QMarginsF& margins = format.printerMargins;
    return {{u"PaperName"_qs, format.paperName},
            {u"Width"_qs, format.paperSize.width()},
            {u"Height"_qs, format.paperSize.height()},
            {u"Left"_qs, margins.left()},
            {u"Top"_qs, margins.top()},
            {u"Right"_qs, margins.right()},
            {u"Bottom"_qs, margins.bottom()},
            {u"Orientation"_qs, int(format.orientation)},
            {u"Scale"_qs, format.scale}};
}

// Fills in the fields without judging them. Read does that afterwards with IsSound.
void FromValues(const QVariantMap& values, PageFormat& format)
{
    const auto real = [&](const char* key) { return Platform::ToReal(values.value(QLatin1String(key))); };
    format.paperName = Platform::ToText(values.value(u"PaperName"_qs));
    format.paperSize = {real("Width"), real("Height")};
    format.printerMargins = {real("Left"), real("Top"), real("Right"), real("Bottom")};
    // Clamping to one step beyond the valid range of 1 to 4 keeps a wrong number wrong: 7 becomes
    // 5 and -3 becomes 0, and IsSound rejects both. A plain conversion could turn a huge number
    // into a valid one.
    const qlonglong orientation = Platform::ToInteger(values.value(u"Orientation"_qs));
    format.orientation = PageFormat::Orientation(std::clamp<qlonglong>(orientation, 0, 5));
    format.scale = real("Scale");
}

QVariantMap ToValues(const PrintSettings& settings)
{
    return {{u"FirstPage"_qs, settings.firstPage},
            {u"LastPage"_qs, settings.lastPage},
            {u"Copies"_qs, settings.copies},
            {u"JobName"_qs, settings.jobName}};
}

void FromValues(const QVariantMap& values, PrintSettings& settings)
{
    // Clamps before narrowing, as 4294967297 would otherwise wrap to 1. Negative numbers become 0,
    // which IsSound rejects, while numbers that are too large become the limit.
    const auto count = [&](const char* key) {
        const qlonglong number = Platform::ToInteger(values.value(QLatin1String(key)));
        return quint32(std::clamp<qlonglong>(number, 0, PrintSettings::kLastPageOfAll));
    };
    settings.firstPage = count("FirstPage");
    settings.lastPage = count("LastPage");
    settings.copies = count("Copies");
    settings.jobName = Platform::ToText(values.value(u"JobName"_qs));
}

// Builds a separate object and hands it over only if it is sound. Unsound data sets the caller's
// pointer to null, but an exception leaves it as it was.
template <typename Object>
Status Read(const char* signature, const QByteArray& data, std::shared_ptr<Object>& object)
{
    return Guarded(signature, [&] {
        const auto read = std::make_shared<Object>();
        FromValues(Platform::PropertyList::Read(data).toMap(), *read);
        object = IsSound(*read) ? read : nullptr;
        return object ? kNoError : kGeneralError;
    });
}

} // namespace

// Whatever was thrown, the log names the function. Only a std::exception also has a text to log.
// The stack is already unwound when the trace is taken, so the frames below this one that led to
// the throw are gone.
Status Guarded(const char* signature, const std::function<Status()>& call)
{
    try {
        return call();
    } catch (const std::exception& exception) {
        TGLog("e.what(): %s", exception.what());
    } catch (...) {
    }
    TGLog("Exception caught in: %s.", signature);
    TGLog("Call stack: %s", qUtf8Printable(StackTrace()));
    return kGeneralError;
}

Status PMCreatePageFormat(PMPageFormat& format)
{
    return Create(Q_FUNC_INFO, format);
}

Status PMCreatePrintSettings(PMPrintSettings& settings)
{
    return Create(Q_FUNC_INFO, settings);
}

Status PMCreateSession(PMPrintSession& session)
{
    return Create(Q_FUNC_INFO, session);
}

Status PMGetScale(const PMPageFormat& format, double& percent)
{
    return With(Q_FUNC_INFO, format, [&](const PageFormat& it) { percent = it.scale * 100; });
}

Status PMSetScale(const PMPageFormat& format, double percent)
{
    return With(Q_FUNC_INFO, format, [&](PageFormat& it) {
        PageFormat changed = it;
        changed.scale = percent / 100;
        if (!IsSound(changed))
            return kGeneralError;
        it = changed;
        return kNoError;
    });
}

Status PMSetOrientation(const PMPageFormat& format, quint16 orientation)
{
    return With(Q_FUNC_INFO, format, [&](PageFormat& it) {
        if (orientation < 1 || orientation > 4)
            return kGeneralError;
        it.orientation = PageFormat::Orientation(orientation);
        return kNoError;
    });
}

Status PMGetAdjustedPaperRect(const PMPageFormat& format, QRectF& rect)
{
    return With(Q_FUNC_INFO, format, [&](const PageFormat& it) { rect = it.PaperRect(); });
}

Status PMGetAdjustedPageRect(const PMPageFormat& format, QRectF& rect)
{
    return With(Q_FUNC_INFO, format, [&](const PageFormat& it) { rect = it.PageRect(); });
}

Status PMPrintSettingsSetJobName(const PMPrintSettings& settings, const QString& name)
{
    return With(Q_FUNC_INFO, settings, [&](PrintSettings& it) { it.jobName = name; });
}

Status PMGetFirstPage(const PMPrintSettings& settings, quint32& page)
{
    return With(Q_FUNC_INFO, settings, [&](const PrintSettings& it) { page = it.firstPage; });
}

// Stored without a check. Going from pages 1-3 to 5-8 passes through 5-3, which a check here would
// refuse.
Status PMSetFirstPage(const PMPrintSettings& settings, quint32 page)
{
    return With(Q_FUNC_INFO, settings, [&](PrintSettings& it) { it.firstPage = page; });
}

Status PMGetLastPage(const PMPrintSettings& settings, quint32& page)
{
    return With(Q_FUNC_INFO, settings, [&](const PrintSettings& it) { page = it.lastPage; });
}

Status PMSetLastPage(const PMPrintSettings& settings, quint32 page)
{
    return With(Q_FUNC_INFO, settings, [&](PrintSettings& it) { it.lastPage = page; });
}

Status PMGetCopies(const PMPrintSettings& settings, quint32& copies)
{
    return With(Q_FUNC_INFO, settings, [&](const PrintSettings& it) { copies = it.copies; });
}

Status PMSetCopies(const PMPrintSettings& settings, quint32 copies)
{
    return With(Q_FUNC_INFO, settings, [&](PrintSettings& it) { it.copies = copies; });
}

// The nested calls check both objects for null. The format is overwritten in place, so everyone
// who shares it sees the defaults.
Status PMSessionDefaultPageFormat(const PMPrintSession& session, const PMPageFormat& format)
{
    return With(Q_FUNC_INFO, format, [&](PageFormat& it) {
        return With(Q_FUNC_INFO, session, [&](const PrintSession& of) { it = DefaultsOf(of).format; });
    });
}

Status PMSessionDefaultPrintSettings(const PMPrintSession& session, const PMPrintSettings& settings)
{
    return With(Q_FUNC_INFO, settings, [&](PrintSettings& it) {
        return With(Q_FUNC_INFO, session, [&](const PrintSession& of) { it = DefaultsOf(of).settings; });
    });
}

// If either object is null, the flag is not written.
Status PMSessionValidatePageFormat(const PMPrintSession& session, const PMPageFormat& format, bool* changed)
{
    return With(Q_FUNC_INFO, format, [&](PageFormat& it) {
        return With(Q_FUNC_INFO, session,
                    [&](const PrintSession& of) { Validate(it, DefaultsOf(of).format, changed); });
    });
}

Status PMSessionValidatePrintSettings(const PMPrintSession& session, const PMPrintSettings& settings,
                                      bool* changed)
{
    return With(Q_FUNC_INFO, settings, [&](PrintSettings& it) {
        return With(Q_FUNC_INFO, session,
                    [&](const PrintSession& of) { Validate(it, DefaultsOf(of).settings, changed); });
    });
}

Status PMPageFormatCreateDataRepresentation(const PMPageFormat& format, QByteArray& data)
{
    return With(Q_FUNC_INFO, format,
                [&](const PageFormat& it) { data = Platform::PropertyList::Write(ToValues(it)); });
}

Status PMPageFormatCreateWithDataRepresentation(const QByteArray& data, PMPageFormat& format)
{
    return Read(Q_FUNC_INFO, data, format);
}

Status PMPrintSettingsCreateDataRepresentation(const PMPrintSettings& settings, QByteArray& data)
{
    return With(Q_FUNC_INFO, settings,
                [&](const PrintSettings& it) { data = Platform::PropertyList::Write(ToValues(it)); });
}

Status PMPrintSettingsCreateWithDataRepresentation(const QByteArray& data, PMPrintSettings& settings)
{
    return Read(Q_FUNC_INFO, data, settings);
}

// With checks only the session, so the other two are tested here. If one is null, the session is
// not touched and its stored error stays the same.
Status PMSessionBeginDocumentNoDialog(const PMPrintSession& session, const PMPrintSettings& settings,
                                      const PMPageFormat& format)
{
    return With(Q_FUNC_INFO, session, [&](PrintSession& it) {
        return settings && format ? it.BeginDocument(*settings, *format) : kGeneralError;
    });
}

Status PMSessionBeginPageNoDialog(const PMPrintSession& session, const PMPageFormat& format)
{
    return With(Q_FUNC_INFO, session, [&](PrintSession& it) { return it.BeginPage(format.get()); });
}

// Between pages this sets the context to null and returns an error, which the session does not
// remember.
Status PMSessionGetGraphicsContext(const PMPrintSession& session, GraphicsContext*& context)
{
    return With(Q_FUNC_INFO, session, [&](const PrintSession& it) {
        context = it.Context();
        return context ? kNoError : kGeneralError;
    });
}

Status PMSessionEndPageNoDialog(const PMPrintSession& session)
{
    return With(Q_FUNC_INFO, session, [](PrintSession& it) { return it.EndPage(); });
}

Status PMSessionEndDocumentNoDialog(const PMPrintSession& session)
{
    return With(Q_FUNC_INFO, session, [](PrintSession& it) { return it.EndDocument(); });
}

Status PMSessionError(const PMPrintSession& session)
{
    return With(Q_FUNC_INFO, session, [](const PrintSession& it) { return it.Error(); });
}

} // namespace PM
