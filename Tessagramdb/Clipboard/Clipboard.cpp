/*
 * Moves objects between drawings and the system's clipboard by way of hidden drawings. Copying
 * writes the selection to a native stream, reads it back into the clipboard drawing, and hands the
 * bytes to a CopiedDrawing, which renders the page and the picture on request. Pasting empties the
 * clipboard drawing, imports into it, and copies its objects to the destination. A copy and an
 * import both set gContentsKnown, and a change of the system's clipboard clears it.
 * ClipboardOffers() and AskForCopy() share the memory of a silent program that Answers() keeps.
 */
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Files/FormatVersion.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/FourCharCode.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Graphics/PictureResolution.h"
#include "Platform/Pdf/PdfPage.h"
#include "Platform/ReplaceFile.h"
#include "Platform/TemporaryFolder.h"
#include "Platform/Text/RtfReader.h"
#include "Platform/Text/RtfWriter.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Clipboard/PasteboardImport.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Drawing/TGDrawingContainer.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Text/TGText.h"

#include <QBuffer>
#include <QClipboard>
#include <QDataStream>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <QImage>
#include <QMimeData>
#include <QScopeGuard>
#include <QScopedValueRollback>

#include <algorithm>
#include <map>

const QStringList tgPBWriteTypes{TGPasteboardTypeTGDB10, kPasteboardTypePDF, kPasteboardTypePNG,
                                 kPasteboardTypeRTF, kPasteboardTypeString};
const QStringList tgPBReadTypes{
    TGPasteboardTypeTGDB10, TGPasteboardTypeTGDB9, TGPasteboardTypeTGObject, TGPasteboardTypeTGObjectList,
    kPasteboardTypeFileURL, kPasteboardTypePDF,    kPasteboardTypeTIFF,      kPasteboardTypePNG,
    kPasteboardTypeRTF,     kPasteboardTypeString, kPasteboardTypeBMP};
const QStringList tgCanvasDropTypes{TGPasteboardTypeTGObject};

// The hidden drawings

TGPtr<TGDB> TempTGDBStorage(unsigned int key)
{
    // Neither the map nor its drawings are deleted, so no destructor of theirs runs while the
    // program's other statics are being destroyed.
    static auto& drawings = *new std::map<unsigned int, TGDB*>;
    // For a new key, this inserts a null pointer. As a reference to that slot, it also stores the
    // drawing created below.
    TGDB*& drawing = drawings[key];
    if (!drawing)
        drawing = new TGDB;
    return drawing;
}

TGPtr<TGDB> TGScratchStorage()
{
    return TempTGDBStorage(FourCharCode("free"));
}

TGPtr<TGDB> TGClipboard()
{
    return TempTGDBStorage(FourCharCode("gnrl"));
}

TGPtr<TGDB> TGPlaceClipboard()
{
    return TempTGDBStorage(FourCharCode("plac"));
}

TGPtr<TGDB> TGDragClipboard()
{
    return TempTGDBStorage(FourCharCode("drag"));
}

const QString& nonNativeLayerName()
{
    static const QString name = LocalizedText(QStringLiteral("__SCRAP__"));
    return name;
}

namespace {

/// Qt stops waiting after five seconds, and takes a late answer for that to its next query. It reads a large
/// picture as a list of types for hours.
bool Answers(const std::function<bool()>& ask)
{
    constexpr qint64 kStuck = 3000, kPause = 60'000;
    static QElapsedTimer silence; // valid after a query without an answer
    // Connected once, on the first query. New contents may come from another program, so they end
    // the pause early.
    static const auto copied = QObject::connect(QGuiApplication::clipboard(), &QClipboard::dataChanged,
                                                [] { silence.invalidate(); });
    // During the pause, `ask` is not run at all, so whatever it would have filled in stays as it
    // was.
    if (silence.isValid() && !silence.hasExpired(kPause))
        return false;
    silence.invalidate();
    QElapsedTimer wait;
    wait.start();
    // A quick false counts as an answer, such as that of an empty clipboard. Only a false that
    // took more than 3 seconds starts the pause: after a timeout of 5 seconds, the queries of the
    // next minute fail at once.
    if (!ask() && wait.hasExpired(kStuck))
        silence.start();
    return !silence.isValid();
}

} // namespace

bool ClipboardOffers(const QStringList& anyOfTheseForms)
{
    QStringList offered;
    // An empty list is reported as a failure here, but Answers() treats it as silence only if it
    // was also slow. An empty clipboard that answers promptly therefore makes the result false.
    const bool answers = Answers([&offered] {
        const QMimeData* const data = QGuiApplication::clipboard()->mimeData();
        offered = data ? data->formats() : QStringList();
        return !offered.isEmpty();
    });
    return !answers || std::ranges::any_of(anyOfTheseForms, [&offered](const QString& form) {
        return offered.contains(form);
    });
}

bool AskForCopy(const std::function<bool()>& ask)
{
    // True means only that the clipboard was not silent. `ask` may still have found nothing, so
    // callers must check the data that it received.
    const bool answers = Answers(ask);
    if (!answers)
        Error(LocalizedText(QStringLiteral("The program from which you copied does not answer.")),
              LocalizedText(
                  QStringLiteral("Copy and paste again. If you copied a large picture, save it there as a "
                                 "file. Then copy the file in the file manager, and paste it here.")));
    return answers;
}

// Copying

namespace {

/// Whether this program wrote or imported the current contents of the system's clipboard.
bool gContentsKnown = false;

/// Renders the page at 144 dpi, or less for large pages, and stores the resolution in the picture.
QByteArray PictureOfPage(const QByteArray& pdf)
{
    constexpr double kPixelsPerPoint = 2;
    constexpr double kMostPixels = 16e6;
    const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(pdf);
    if (pages.empty())
        return {};
    const QSizeF size = pages.front().MediaBox().size();
    // An A4 page of 595 by 842 points becomes 1190 by 1684 pixels. The limit is reached at 2000 by
    // 2000 points, which are 4000 by 4000 pixels.
    const double resolution = Platform::PixelsPerPoint(size, kPixelsPerPoint, kMostPixels);
    // A page 300 points wide and 0.2 high would round to 600 by 0 pixels. That is a null image,
    // which can't be painted on, so each side gets at least one pixel.
    QImage image((size * resolution).toSize().expandedTo({1, 1}), QImage::Format_RGB32);
    image.fill(Qt::white);
    // Lets the page be drawn in points, while the image has `resolution` pixels for each of them.
    image.setDevicePixelRatio(resolution);
    {
        // The inner scope destroys the context before the image is changed and saved.
        Platform::GraphicsContext context(&image);
        pages.front().Draw(context);
    }
    Platform::SetPixelsPerPoint(image, resolution);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, "png");
    return bytes;
}

/// The data that Copy() puts on the clipboard. The PDF page and the picture are rendered only when another
/// program requests them, since pasting in this program never does.
class CopiedDrawing : public QMimeData
{
public:
    CopiedDrawing(const QByteArray& native, bool isSeen) : mIsSeen(isSeen)
    {
        // Set first, so that the native type leads the list to which formats() adds its own types.
        setData(TGPasteboardTypeTGDB10, native);
    }

    QStringList formats() const override
    {
        QStringList formats = QMimeData::formats();
        if (mIsSeen) {
            // Index 1 exists because the constructor has stored the native data. A copied text
            // gives native, PDF, RTF, plain text, PNG. These two types are only promised, so they
            // are left out when nothing visible could be rendered for them.
            formats.insert(1, kPasteboardTypePDF);
            formats.append(kPasteboardTypePNG);
        }
        return formats;
    }

    const QByteArray& Page() const
    {
        if (mPage.isNull() && qApp) { // text and pages can't be drawn without the application object
            // Reads the copied bytes again instead of using the clipboard drawing, which may hold
            // something else by the time another program asks. The result is kept for later
            // requests; after a failure it stays null, and the next request tries again.
            TGDB copied;
            const bool isRead = ImportNativeData(data(TGPasteboardTypeTGDB10), &copied);
            // Puts the dimension settings of the copied objects in the global for the time of
            // drawing. This has to follow the import, which brings them.
            const QScopedValueRollback own(gDimSettings, copied.DimensionSetup());
            const StPrinting onPaper(false);
            if (isRead)
                mPage = ObjectsToPDFData(&copied, &TGObject::AllObjectTest, AllLayers);
        }
        return mPage;
    }

    const QByteArray& Picture() const
    {
        // The picture is made from the page, so a request for PNG also creates and keeps the PDF
        // data.
        if (mPicture.isNull() && qApp)
            mPicture = PictureOfPage(Page());
        return mPicture;
    }

protected:
    QVariant retrieveData(const QString& type, QMetaType wanted) const override
    {
        if (type == kPasteboardTypePDF)
            return Page();
        return type == kPasteboardTypePNG ? QVariant(Picture()) : QMimeData::retrieveData(type, wanted);
    }

private:
    bool mIsSeen;
    mutable QByteArray mPage;
    mutable QByteArray mPicture;
};

void Offer(QMimeData& data, const QString& type, const QByteArray& bytes)
{
    if (!bytes.isEmpty())
        data.setData(type, bytes);
}

} // namespace

bool Copy(QClipboard* pasteboard, TGPtr<TGDB> source, TGPtr<TGDB> clipboard)
{
    if (!source || !clipboard)
        return false;
    try {
        TGSimpleStream copied(TGStreamBase::kWithHeader);
        copied.SetStreamVersion(FormatVersion::kCurrent);
        ClearDiskError();
        TellOfNextReferenceLeftBehind();
        if (!source->Put(copied, true, RequestedLayers, &TGObject::SelectedObjectsSkipRefsTest))
            return false;
        const QByteArray native = copied.StreamData();
        // Cleared only once the stream is complete, so a failed Put() leaves the earlier contents
        // of the clipboard drawing in place.
        clipboard->Clear();
        // Reading the data back proves that it can be pasted, and fills the drawing from which the
        // extents and the text are taken below. If this fails or nothing is visible, the clipboard
        // drawing has already changed, but the system's clipboard has not.
        if (!ImportNativeData(native, clipboard) ||
            clipboard->NumberOfObjects(&TGObject::VisibleObjectTest, AllLayers) == 0)
            return false;

        const bool isSeen = !clipboard->ObjectExtents(AllLayers, &TGObject::AllObjectTest).Null();
        auto data = std::make_unique<CopiedDrawing>(native, isSeen);
        for (const QString& type : {kPasteboardTypeRTF, kPasteboardTypeString})
            Offer(*data, type, MakeTextDataRef(clipboard, type));
        // The clipboard takes ownership of the data.
        pasteboard->setMimeData(data.release());
    } catch (const std::exception& problem) {
        TGLogError("Copying failed: %s", problem.what());
        Error(LocalizedText(QStringLiteral("An unknown exception occured."),
                            QStringLiteral("TessagramErrors")));
        return false;
    }
    // Connected once, after the first successful copy. The signal comes while the application
    // object still exists, which Page() and Picture() need.
    static const auto atEnd = QObject::connect(qApp, &QCoreApplication::aboutToQuit, CleanupClipboard);
    // Must follow setMimeData(), since the change that it signals would clear the flag again.
    NotePasteboardContents(pasteboard);
    return true;
}

bool Copy(TGPtr<TGDB> source)
{
    return Copy(QGuiApplication::clipboard(), source, TGClipboard());
}

namespace {

/// The file with the last copied objects and their picture. Null if there is no folder that only this user
/// can access.
QString LastCopyPath()
{
    const QString folder = Platform::TemporaryFolder(u"Tessagram"_qs);
    // Appending to a null folder would give "/LastCopy", a file in the root, so null is passed on.
    return folder.isNull() ? folder : folder + u"/LastCopy"_qs;
}

} // namespace

void CleanupClipboard()
{
    // The cast gives null once another program owns the clipboard, or when it is empty. Then there
    // is nothing of ours to preserve.
    const auto* copied = dynamic_cast<const CopiedDrawing*>(QGuiApplication::clipboard()->mimeData());
    // Calling Picture() renders the page and the picture now, if no program has requested them
    // yet.
    if (!copied || copied->Picture().isEmpty())
        return;
    QByteArray content;
    QDataStream stream(&content, QIODevice::WriteOnly);
    // ObjectsOfPicture() reads the two arrays in this order.
    stream << copied->Picture() << copied->data(TGPasteboardTypeTGDB10);
    QString problem;
    if (const QString path = LastCopyPath();
        !path.isNull() && !Platform::ReplaceFile(path, content, &problem))
        TGLogError("The copied objects can't be pasted later: %s", qUtf8Printable(problem));
}

QByteArray ObjectsOfPicture(const QByteArray& png)
{
    QByteArray picture, objects;
    // Without a file, both arrays stay empty, and so does the result, whatever `png` is.
    QDataStream stream(Platform::ContentOf(LastCopyPath()).value_or(QByteArray()));
    stream >> picture >> objects;
    return picture == png ? objects : QByteArray();
}

QByteArray MakeNativeDataRef(TGPtr<TGDB> db, long streamVersion)
{
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    stream.SetStreamVersion(streamVersion);
    return db->Put(stream, true) ? stream.StreamData() : QByteArray();
}

QByteArray MakeTextDataRef(TGPtr<TGDB> db, const QString& type)
{
    db->InvalSelectionInfo();
    const TGSelectionInfo* const selection = db->GetSelectionInfo();
    // Both counts are needed: a text with a line gives 2 and 1, a line alone gives 1 and 0.
    if (selection->Count() != 1 || selection->Count(TGObjectType::kAdvText) != 1)
        return {};
    const TGTextDataRef text = selection->FirstObject()->TextData();
    if (type != kPasteboardTypeRTF)
        return text->GetText().toUtf8();
    // Older versions stored texts in a form that other programs read incompletely.
    return Platform::WriteRtfForOtherPrograms(Platform::ReadRtf(text->RTFData()));
}

QByteArray ObjectsToPDFData(TGPtr<TGDB> db, TGObjectTest objects, TGLayerFilter layers)
{
    // Set before measuring, so that the frame and the drawing below use the same zoom, whatever
    // the window shows.
    const StTGDBZoom zoom(db, 1);
    const TGRect frame = InkedArea(db, objects, layers);
    if (frame.Null())
        return {};
    const bool greeking = TGStrokeworks::GetGreeking();
    // Restores the global setting on every way out, even if drawing throws.
    const auto restore = qScopeGuard([greeking] { TGStrokeworks::SetGreeking(greeking); });
    TGStrokeworks::SetGreeking(false);
    const QScopedValueRollback hiddenToo(TGObject::kOverrideHiddenHatchSetting, true);

    TGDrawingContainer page(frame, 1, db->WYSIWYG(), TGDrawingContainer::kThinnestOnPaper,
                            TGDrawingContainer::Page::forOtherPrograms);
    page.BeginRecording();
    for (TGObjectIterator each(db, false, objects, layers); each.Next();)
        each.Object()->Draw(page.Strokeworks());
    page.EndRecording();
    return page.PDFData();
}

// Pasting

namespace {

void EmptyForImport(TGPtr<TGDB> db)
{
    db->Clear();
    // Importers add texts and pictures to the current layer, so the name has to be set before they
    // run.
    for (const std::shared_ptr<TGLayer>& layer : *db->Layers())
        layer->SetName(nonNativeLayerName());
}

} // namespace

bool ImportForPasting(QClipboard* pasteboard, TGPtr<TGDB> clipboard, TGPtr<TGDB> destination)
{
    if (!clipboard || !destination)
        return false;
    EmptyForImport(clipboard);
    // Data from other programs has no scale of its own, and should appear in the visible part of the drawing.
    clipboard->SetDefaultDrawingScale(destination->EffectiveScale());
    // CenterObjectInView() intersects the view with the sheet and divides its margin by the zoom:
    // at zoom 2, 36 units become 18. These values must therefore be set after emptying and before
    // importing.
    clipboard->SetDrawingSize(destination->DrawingSize());
    clipboard->SetViewRect(destination->ViewRect());
    clipboard->SetZoom(destination->Zoom());
    return ImportPasteboardToDB(pasteboard, clipboard);
}

bool Paste(QClipboard* pasteboard, TGPtr<TGDB> clipboard, TGPtr<TGDB> destination)
{
    if (!ImportForPasting(pasteboard, clipboard, destination))
        return false;
    // Copies all objects, not just selected ones, because imported texts are not selected.
    CopySrcToDst(clipboard, destination, &TGObject::AllObjectTest, AllLayers);
    return true;
}

bool PasteClip(TGPtr<TGDB> destination)
{
    return Paste(QGuiApplication::clipboard(), TGClipboard(), destination);
}

bool PasteboardToDB(QClipboard* pasteboard, TGPtr<TGDB> db)
{
    // The flag describes the system's clipboard, not a drawing. After an import into one drawing,
    // a call for another one also returns false until the clipboard changes.
    if (!db || gContentsKnown)
        return false;
    EmptyForImport(db);
    // This marks the contents as known even if nothing could be imported, so the same data is not
    // tried at every call.
    return ImportPasteboardToDB(pasteboard, db);
}

void PasteboardToClipWind()
{
    // Unlike ImportForPasting(), this has no destination from which to take a scale and a view.
    EmptyForImport(TGClipboard());
    ImportPasteboardToDB(QGuiApplication::clipboard(), TGClipboard());
}

void NotePasteboardContents(QClipboard* pasteboard)
{
    // One connection is enough, since an application has a single QClipboard.
    static const auto watching =
        QObject::connect(pasteboard, &QClipboard::dataChanged, [] { gContentsKnown = false; });
    gContentsKnown = true;
}
