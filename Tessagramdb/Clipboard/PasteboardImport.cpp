#include "Tessagramdb/Clipboard/PasteboardImport.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Error.h"
#include "Platform/Graphics/PictureFile.h"
#include "Platform/Graphics/PictureResolution.h"
#include "Platform/Text/RtfReader.h"
#include "Platform/Text/RtfWriter.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/Text/TextLists.h"

#include <QBuffer>
#include <QClipboard>
#include <QFile>
#include <QHash>
#include <QImageReader>
#include <QMimeData>
#include <QMimeDatabase>
#include <QRegularExpression>
#include <QStringDecoder>
#include <QTextFrame>
#include <QTransform>
#include <QUrl>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

/// The distance from the edges of the window, in screen units.
constexpr double kMargin = 36;

/// Many files round the size of their paper to whole points.
constexpr double kRounding = 1;

/// The part of the drawing that the window shows.
TGRect VisibleArea(const TGDB& db)
{
    return db.ViewRect() & db.DrawingRect();
}

void AddSelected(TGPtr<TGDB> db, TGObject& object)
{
    object.Select();
    db->CurrentList().Append(db, object);
}

/// Adds a text that `fill` writes. The frame is set first, so that long lines wrap in it. If no line wraps,
/// the frame shrinks to the text.
template <typename Fill>
bool AddText(TGPtr<TGDB> db, Fill fill)
{
    auto* text = new TGText;
    TGTextDataRef record;
    record.SetTGTextPtr(text);
    text->SetIsCaption(false);
    text->SetBounds(CalcBestPasteTextRect(db, kMargin));
    fill(*text);
    if (text->Empty())
        return false;
    if (!text->WrapsLines() && text->CountTables() == 0) {
        text->SetIsCaption(true);
        text->RecalcBounds();
    }

    TGObject object(TGObjectType::kAdvText);
    object.SetFillPattern(kNonePat());
    object.SetTextData(record);
    CenterObjectInView(object, db, true, kMargin);
    db->CurrentList().Append(db, object);
    return true;
}

QString WhyNoPicture(const QByteArray& data)
{
    constexpr double kBytesInAPixel = 4;
    constexpr double kMega = 1 << 20;
    QBuffer file;
    file.setData(Platform::SafePicture(data));
    file.open(QBuffer::ReadOnly);
    const QSize size = QImageReader(&file).size();
    const double pixels = double(size.width()) * size.height();
    if (pixels * kBytesInAPixel > QImageReader::allocationLimit() * kMega)
        return LocalizedText(
                   QStringLiteral("With %1 megapixels, it is too large for the memory of this computer."))
            .arg(std::round(pixels / 1e6));
    return LocalizedText(QStringLiteral("It is damaged, or Tessagram does not know its format."));
}

/// Photos and screenshots have no size of their own: their files specify the resolution of a screen, or none.
/// One that would be larger than the sheet becomes half as large as the sheet.
void FitOnSheet(TGObject& bitmap, const TGPoint& sheet)
{
    constexpr double kFewestOfScanners = 100 / 72.0; // pixels in a point
    constexpr double kPrinterMargins = 40;           // new drawings are smaller than their paper
    const TGPoint size = bitmap.DestRect().Size();
    const double pixelsInPoint = bitmap.ImageData().Picture().Size().width() / size.h;
    const bool fits = size.h <= sheet.h + kPrinterMargins && size.v <= sheet.v + kPrinterMargins;
    if (fits || pixelsInPoint >= kFewestOfScanners)
        return;
    const TGRect frame(TGPoint(), size * std::min(sheet.h / size.h, sheet.v / size.v) / 2);
    bitmap.SetDestRect(frame);
    bitmap.SetCropRect(frame);
}

bool AddPicture(const QByteArray& data, TGPtr<TGDB> db)
{
    TGObject bitmap = CreateBitsFromImageData(data);
    if (bitmap.EmptyObject())
        return false;
    FitOnSheet(bitmap, db->DrawingSize());
    CenterObjectInView(bitmap, db, true, kMargin);
    AddSelected(db, bitmap);
    return true;
}

bool IsPicture(const QString& path)
{
    return !QImageReader::imageFormat(path).isEmpty() ||
           QMimeDatabase().mimeTypeForFile(path).name().startsWith(QStringLiteral("image/"));
}

/// Whether such files become a single page, which is placed like a picture. Drawings keep their positions.
bool BringsPage(const TGFileTranslatorBase& translator)
{
    static const QStringList pages{QStringLiteral("pdf"), QStringLiteral("eps"), QStringLiteral("ps")};
    return pages.contains(translator.Extensions().value(0));
}

/// Some spreadsheets leave out the size of their letters if it is the usual one.
void UseSizeOfCells(Platform::RichText& text)
{
    constexpr double kUsualSize = 10;
    for (const auto& run : text.Runs(Platform::TextAttribute::kFont, text.All())) {
        const auto font = run.value.value<Platform::Font>();
        text.SetAttribute(
            Platform::TextAttribute::kFont,
            QVariant::fromValue((font.IsNull() ? Platform::Font::User() : font).WithSize(kUsualSize)),
            run.range);
    }
}

/// A page that is as large as the sheet stays on it, so that plans of the same size match.
void BringIntoView(TGObject& page, TGPtr<TGDB> db)
{
    TGRect area = page.Bounds(db);
    area.Inset(-kRounding);
    if (!area.Contains(db->DrawingRect()))
        CenterObjectInView(page, db, true, kMargin);
}

/// If it returns false without a problem, the user has already been told.
bool ImportFile(const QUrl& url, TGPtr<TGDB> db, QString* problem)
{
    if (const auto translator = FindTranslator(url)) {
        Platform::Error error;
        const bool isRead = ReadFileWithXTNLTranslator(translator, db, url, {}, &error);
        *problem = error.text;
        const TGObjectList objects = db->CurrentList();
        if (isRead && BringsPage(*translator) && !objects.empty())
            BringIntoView(objects[objects.size() - 1], db);
        return isRead;
    }
    QFile file(url.toLocalFile());
    if (!OpenToRead(file, problem))
        return false;
    if (!IsPicture(file.fileName()))
        *problem = LocalizedText(QStringLiteral("Tessagram cannot read files of this kind."));
    else if (const QByteArray picture = file.readAll(); !AddPicture(picture, db))
        *problem = WhyNoPicture(picture);
    return problem->isEmpty();
}

/// Whether reading the file replaces everything in the target.
bool IsDrawing(const QUrl& url)
{
    const auto translator = FindTranslator(url);
    return translator && !BringsPage(*translator);
}

/// Reads the drawing separately, and adds its objects. They get a layer with their scale, and with the name
/// of the current one.
bool AddDrawing(const QUrl& url, TGPtr<TGDB> db, QString* problem)
{
    TGDB drawing;
    if (!ImportFile(url, &drawing, problem))
        return false;
    db->AddLayer(db->CurrentLayer()->Name())->SetEffectiveScale(drawing.EffectiveScale());
    CopySrcToDst(&drawing, db, &TGObject::AllObjectTest, AllLayers, PasteLayers::current);
    return true;
}

bool ImportFiles(const QByteArray& urls, TGPtr<TGDB> db)
{
    bool imported = false;
    QStringList problems;
    QList<QUrl> files;
    for (const QByteArray& line : urls.split('\n'))
        if (const QUrl url = QUrl::fromEncoded(line.trimmed()); url.isLocalFile())
            files.append(url);
    // Drawings, then pages, then pictures. The first drawing replaces everything in `db`, even the view in
    // which pictures are centered.
    std::ranges::stable_partition(files, [](const QUrl& url) { return bool(FindTranslator(url)); });
    std::ranges::stable_partition(files, IsDrawing);
    const TGRect view = db->ViewRect();
    for (const QUrl& url : files) {
        db->SetViewRect(view);
        QString problem;
        const auto import = imported && IsDrawing(url) ? AddDrawing : ImportFile;
        imported |= import(url, db, &problem);
        if (!problem.isEmpty())
            problems.append(
                QStringLiteral("“%1”: %2").arg(url.adjusted(QUrl::StripTrailingSlash).fileName(), problem));
    }
    if (!problems.isEmpty())
        Error(LocalizedText(QStringLiteral("Tessagram cannot paste this:")), problems.join(u'\n'));
    return imported;
}

bool ImportPage(const QByteArray& data, TGPtr<TGDB> db)
{
    const bool isRead = ImportPDF(data, db);
    if (!isRead)
        Error(LocalizedText(QStringLiteral("The page cannot be read.")));
    return isRead;
}

/// Remote desktops offer pictures only in this form. Stored as PNG, since BMP files are not compressed.
bool ImportBMP(const QByteArray& data, TGPtr<TGDB> db)
{
    constexpr int kMostForEachByte = 4; // a damaged file may claim to be much larger
    const QImage picture = QImage::fromData(data, "bmp");
    QBuffer smaller;
    const bool isWhole =
        picture.sizeInBytes() <= data.size() * kMostForEachByte && picture.save(&smaller, "png");
    return ImportGraphics(isWhole ? smaller.data() : QByteArray(), db);
}

/// Returns how to rotate and flip the picture. Cameras do not rotate the pixels, but store their orientation.
QImageIOHandler::Transformations TurnOf(const QByteArray& data)
{
    QBuffer file;
    file.setData(data);
    file.open(QBuffer::ReadOnly);
    return QImageReader(&file).transformation();
}

/// Rotates and flips the pixels once, since drawings ignore the orientation that a file stores.
void TurnPixels(const TGImageDataRef& record, QImageIOHandler::Transformations turn)
{
    QImage pixels = record.Image().mirrored(turn.testFlag(QImageIOHandler::TransformationMirror),
                                            turn.testFlag(QImageIOHandler::TransformationFlip));
    if (turn.testFlag(QImageIOHandler::TransformationRotate90))
        pixels = pixels.transformed(QTransform().rotate(90));
    ChangePixels(record, pixels);
}

/// Returns the size in points, by the resolution that the file specifies. If that is missing or implausible,
/// one pixel becomes one point.
TGPoint SizeOnPaper(const Platform::Picture& picture)
{
    constexpr double kFewest = 50, kMost = 2400;
    const auto isMeant = [](double dots) { return dots >= kFewest && dots <= kMost; };
    const TGPoint pixels(picture.Size().width(), picture.Size().height());
    const QSizeF dots = Platform::DotsPerInch(picture.File()).value_or(QSizeF());
    return isMeant(dots.width()) && isMeant(dots.height()) ? pixels * 72 / TGPoint(dots) : pixels;
}

/// Renders an SVG file at a resolution for printing, or lower if it is large. Returns a null image for other
/// files, and if the result would not be larger than the file's own size.
QImage DrawnForPaper(const QByteArray& data, const TGPoint& size)
{
    constexpr double kPixelsPerPoint = 300 / 72.0;
    constexpr double kMostPixels = 16e6;
    QBuffer file;
    file.setData(Platform::SafePicture(data));
    file.open(QBuffer::ReadOnly);
    QImageReader reader(&file);
    if (!reader.format().startsWith("svg"))
        return {};
    const double resolution = Platform::PixelsPerPoint(QSizeF(size), kPixelsPerPoint, kMostPixels);
    const QSize pixels = QSizeF(size * resolution).toSize();
    if (pixels.width() <= reader.size().width())
        return {};
    reader.setScaledSize(pixels);
    return reader.read();
}

/// Returns the right edge of the text's last table column, in points. Returns 0 if the text contains
/// paragraphs outside tables, since those keep the width of the frame.
double WidthOfColumns(const QByteArray& rtf, const QTextDocument& read)
{
    constexpr double kTwips = 20, kWidest = 14400; // wider than any real table
    static const QRegularExpression rightEdge(QStringLiteral("\\\\cellx(\\d+)"));
    for (QTextFrame::iterator part = read.rootFrame()->begin(); !part.atEnd(); ++part)
        if (!part.currentFrame() && part.currentBlock().length() > 1)
            return 0;
    double last = 0;
    for (const QRegularExpressionMatch& match : rightEdge.globalMatch(QString::fromLatin1(rtf)))
        last = std::max(last, match.captured(1).toDouble() / kTwips);
    return std::min(last, kWidest);
}

bool ImportPNG(const QByteArray& data, TGPtr<TGDB> db)
{
    const QByteArray objects = ObjectsOfPicture(data);
    return objects.isEmpty() ? ImportGraphics(data, db) : ImportNativeData(objects, db);
}

struct Form
{
    QString type;
    bool (*import)(const QByteArray& data, TGPtr<TGDB> db);
};

/// Rich text with cells. It precedes pictures, since spreadsheets also offer a picture of their cells.
const QString kCells = QStringLiteral("cells");

/// The importers, the best type first.
const std::vector<Form>& Forms()
{
    static const std::vector<Form> forms{
        {TGPasteboardTypeTGDB10, ImportNativeData},
        {TGPasteboardTypeTGDB9, ImportNativeData},
        {kPasteboardTypeFileURL, ImportFiles},
        {kPasteboardTypePDF, ImportPage},
        {kCells, ImportRTF},
        {kPasteboardTypePNG, ImportPNG}, // before TIFF, since large photos arrive in half the time
        {kPasteboardTypeTIFF, ImportGraphics},
        {kPasteboardTypeRTF, ImportRTF},
        {QStringLiteral("application/rtf"), ImportRTF},
        {kPasteboardTypeString, ImportString},
        {kPasteboardTypeBMP, ImportBMP},
    };
    return forms;
}

QByteArray DataOf(const QMimeData& data, const QString& type)
{
    if (type == kPasteboardTypeString)
        return data.text().toUtf8();
    const QList<QUrl> urls = type == kPasteboardTypeFileURL ? data.urls() : QList<QUrl>();
    if (type == kPasteboardTypeFileURL && std::ranges::none_of(urls, &QUrl::isLocalFile))
        return {}; // addresses of web pages are also offered as text
    return data.data(type);
}

/// A single cell is a table only in HTML. As rich text, it is a paragraph with a line break at its end. White
/// letters don't count, since the color behind them is missing there.
template <typename Get>
QByteArray TextWithCells(const Get& get)
{
    constexpr qsizetype kLongestCell = 20'000; // a text with photos should not be requested as HTML, too
    const QByteArray text = get(kPasteboardTypeRTF);
    if (text.isEmpty() || text.contains("\\trowd"))
        return text;
    if (text.size() > kLongestCell || !get(QStringLiteral("text/html")).contains("<table"))
        return {};
    Platform::RichText cell = Platform::ReadRtf(text);
    if (cell.Attribute(Platform::TextAttribute::kColor, 0).value<Platform::Color>() ==
        Platform::Colors::White)
        return {};
    if (cell.PlainText().endsWith(u'\n'))
        cell.Replace({cell.Length() - 1, 1}, {});
    return Platform::WriteRtf(cell);
}

} // namespace

bool ImportPasteboardToDB(QClipboard* pasteboard, TGPtr<TGDB> db)
{
    if (!db)
        return false;
    const QMimeData* const data = pasteboard->mimeData();
    const bool imported = data && ImportPasteboardToDB(*data, db);
    NotePasteboardContents(pasteboard);
    return imported;
}

bool ImportPasteboardToDB(const QMimeData& data, TGPtr<TGDB> db)
{
    if (!db)
        return false;
    QHash<QString, QByteArray> received; // each type is requested once, since large photos take seconds
    bool answers = true;
    const auto get = [&](const QString& type) {
        if (answers && !received.contains(type))
            answers = AskForCopy([&] { return !(received[type] = DataOf(data, type)).isEmpty(); });
        return received.value(type);
    };
    for (const Form& form : Forms()) {
        // Read the data before importing: during an alert, another program may change the clipboard.
        const QByteArray bytes = form.type == kCells ? TextWithCells(get) : get(form.type);
        if (!bytes.isEmpty())
            return form.import(bytes, db);
        if (!answers)
            return false;
    }
    return false;
}

bool ImportNativeData(const QByteArray& data, TGPtr<TGDB> db)
{
    if (!db) {
        TGTrace("(data == nullptr) || (db == nullptr)");
        return false;
    }
    try {
        OpenFileTX10(db, data);
    } catch (const std::exception& problem) {
        Error(
            LocalizedText(QStringLiteral("An unknown exception occured."), QStringLiteral("TessagramErrors")),
            QString::fromUtf8(problem.what()));
        return false;
    }
    db->SetZoom(1);
    db->SetRulerOn(false);
    db->SetWindowPos({});
    return true;
}

bool ImportPDF(const QByteArray& data, TGPtr<TGDB> db, bool atPoint, const TGPoint& point)
{
    TGObject page;
    if (!db || !CreatePDF(data, page))
        return false;
    if (atPoint)
        page.Offset(db, point - page.Bounds(db).MidPt());
    else
        CenterObjectInView(page, db, true, kMargin);
    AddSelected(db, page);
    return true;
}

bool ImportGraphics(const QByteArray& data, TGPtr<TGDB> db)
{
    if (!db)
        return false;
    const bool isRead = AddPicture(data, db);
    if (!isRead)
        Error(LocalizedText(QStringLiteral("The picture cannot be read.")), WhyNoPicture(data));
    return isRead;
}

TGObject CreateBitsFromImageData(const QByteArray& data)
{
    TGImageDataRef record;
    record.SetEncoded(data);
    TGPoint size = SizeOnPaper(record.Picture());
    if (const QImageIOHandler::Transformations turn = TurnOf(data)) {
        TurnPixels(record, turn);
        if (turn.testFlag(QImageIOHandler::TransformationRotate90))
            std::swap(size.h, size.v);
    }
    if (const QImage lines = DrawnForPaper(data, size); !lines.isNull())
        record.SetImage(lines);
    if (record.Picture().Reduced(0).isNull())
        return TGObject();
    const TGRect frame(TGPoint(), size);
    record.SetDestRect(frame);
    record.SetCropRect(frame);
    TGObject bitmap(TGObjectType::bits);
    bitmap.SetImageData(record);
    bitmap.SetPenPattern(kNonePat());
    bitmap.SetFillPattern(kNonePat());
    return bitmap;
}

bool ImportRTF(const QByteArray& data, TGPtr<TGDB> db)
{
    if (!db) {
        TGTrace("ImportRTF Null db");
        return false;
    }
    return AddText(db, [&data](TGText& text) {
        Platform::RichText read = Platform::ReadRtf(data);
        if (const double width = WidthOfColumns(data, std::as_const(read).Document()); width > 0) {
            text.SetBounds({0, 0, width, 0});
            if (!data.contains("\\fs"))
                UseSizeOfCells(read);
        }
        // Convert it to the form in which this program writes RTF.
        text.SetRTFData(Platform::WriteRtf(WithHangingLines(std::move(read))), true);
    });
}

bool ImportString(const QByteArray& data, TGPtr<TGDB> db)
{
    const auto encoding = QStringConverter::encodingForData(data).value_or(QStringConverter::Utf8);
    QStringDecoder decoder(encoding);
    QString string = decoder(data);
    if (decoder.hasError())
        string = QString::fromLatin1(data);
    if (!db || string.isEmpty()) {
        TGTrace("ImportString() !(s && db)");
        return false;
    }
    return AddText(db, [&string](TGText& text) { text.SetText(string); });
}

// Positions

void CenterObjectInView(TGObject& object, TGPtr<TGDB> db, bool fit, double margin)
{
    const TGRect area = VisibleArea(*db);
    const TGRect bounds = object.Bounds(db);
    TGPoint offset = area.MidPt() - bounds.MidPt();
    if (fit) {
        const double inset = margin / db->Zoom();
        if (area.Width() + kRounding < bounds.Width())
            offset.h = area.left + inset - bounds.left;
        if (area.Height() + kRounding < bounds.Height())
            offset.v = area.top + inset - bounds.top;
    }
    object.Offset(db, offset);
}

TGRect CalcBestPasteTextRect(TGPtr<TGDB> db, double margin)
{
    constexpr double kNarrowest = 36;
    TGRect frame = VisibleArea(*db);
    const double inset = margin / db->Zoom();
    if (std::min(frame.Width(), frame.Height()) > 2 * inset)
        frame.Inset(inset);
    frame.right = frame.left + std::max(kNarrowest, frame.Width());
    return frame;
}
