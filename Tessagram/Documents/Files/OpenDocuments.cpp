/*
 * Turns files into documents with a window of their own. Read makes a document from a path and
 * hands back ownership, or null after an alert; Show then gives it a window, and from there on the
 * callers release the pointer. OpenDocument looks for a window that already has the file before it
 * reads anything, and RevertToSaved reads the file into a second document before it closes the
 * first. Alerts, panels and text entry can let the user close documents in between, so pointers
 * that must outlast them are held as TGPtr and tested again afterwards.
 */
#include "Tessagram/Documents/Files/OpenDocuments.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/ApplicationFiles.h"
#include "Kitextras/Files.h"
#include "Platform/Clock.h"
#include "Platform/X11Windows.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Application/TGApplicationDelegate.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Documents/Files/FilePanels.h"
#include "Tessagram/Documents/Files/ImportFiles.h"
#include "Tessagram/Documents/RecentFiles.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Documents/StartSizes.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Documents/TGSymbolDocument.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/WindowPositionData_.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <QDir>
#include <QUrl>

#include <algorithm>

namespace {

// The window must be made first, since the later steps use it. The file must be settled by then
// too: the path and state are handed to the window here, which is why OpenUntitled clears the path
// before it calls this.
void Show(TGDocument& document)
{
    document.makeWindowControllers();
    document.synchronizeUIWithDB();
    document.Window()->show();
    Platform::TellFileOfWindow(*document.Window(), document.filePath(), document.fileState());
}

/// Enlarges a new drawing so that it shows all of an imported page.
void FitSheetToContent(TGDB& db)
{
    // The sheet grows in each direction by itself and does not shrink. A sheet of 600 by 800 with
    // content that reaches 700 to the right and 500 down becomes 700 by 800.
    const TGRect content = db.ObjectExtents();
    const TGPoint size = db.DrawingSize();
    db.SetDrawingSize({std::max(size.h, content.right), std::max(size.v, content.bottom)});
}

std::unique_ptr<TGDocument> MakeDocument(TGDBDocument::Kind kind)
{
    if (kind == TGDBDocument::Kind::symbolLibrary)
        return std::make_unique<TGSymbolDocument>();
    return std::make_unique<TGDrawingDocument>();
}

/// Returns null if the file can't be read, after telling the user.
std::unique_ptr<TGDocument> Read(const QString& path)
{
    constexpr const char* kMessage = "“%1” cannot be opened.";
    const QString name = QFileInfo(path).fileName();
    const QUrl url = QUrl::fromLocalFile(path);
    // Taken before the content, so that a write by another program in between can't pass as the
    // version that was read.
    Platform::FileState state = Platform::FileState::Of(path);
    const Translator translator = TranslatorFor(path);
    if (!translator) {
        Tell(kMessage, name, WhyNotReadable(path));
        return nullptr;
    }
    auto document = MakeDocument(translator->DocumentKind());
    TGDB& db = *document->DB();
    // If the file can't be read at this point, the translator gets an empty array, and it decides
    // whether that is an error.
    const QByteArray content = Platform::ContentOf(path).value_or(QByteArray());
    // The hash is of the very bytes that the translator gets, not of a second look at the file.
    state.content = qHash(content);
    Platform::Error error;
    if (!ReadFileWithXTNLTranslator(translator, &db, url, content, &error)) {
        Tell(kMessage, name, error);
        return nullptr;
    }
    // A format that can be read but not written is an import, whose page may be larger than the
    // sheet of a new drawing.
    if (!translator->Writes())
        FitSheetToContent(db);
    FollowWaysToReferences(&db, path);
    if (!kNativeExtensions.contains(translator->Extensions().front())) // other formats don't define the paper
        PrintOnOwnPaper(db);
    // A damaged file may have been read only partly. Without a path, saving can't replace it.
    if (translator->Writes() && db.WasReadWhole())
        document->setFile(path, translator, state);
    else
        document->setDisplayName(WithoutExtension(name));
    db.UnselectAll(false); // otherwise the arrow keys would move what was selected, instead of scrolling
    // Comes last, because the steps above may change the drawing, and a document fresh from its
    // file must not count as edited.
    MarkSaved(db);
    return document;
}

/// Whether the drawing looks empty, but is not. Walls around the visible part can't be seen. A fill that
/// covers it can, and is also in its center.
bool IsOutOfView(const TGDrawingDocument& drawing)
{
    TGRect visible = drawing.visibleRect();
    // If the window is to be maximized, the desktop enlarges it later.
    const QSize growth = PlaceOfWindow(*drawing.Window()).size() - drawing.Window()->size();
    // Window sizes are in pixels, so they are divided by the zoom to get lengths in the drawing. A
    // window that will grow by 400 pixels at zoom 2 shows 200 more.
    visible.right += growth.width() / drawing.DB()->Zoom();
    visible.bottom += growth.height() / drawing.DB()->Zoom();
    return drawing.DB()->NumberOfObjects(&TGObject::VisibleObjectTest, VisibleLayers) > 0 &&
           !FindObject(drawing.DB(), visible.MidPt(), visible, VisibleLayers);
}

// A text entry knows its database and not its document, so the two are matched by that.
bool IsBeingWrittenIn(const TGDocument& document)
{
    const EditTextWindow* const text = EditTextWindow::runningController();
    return text && text->db() == document.DB();
}

bool IsBeingDrawnIn(const TGDocument& document)
{
    const TGDrawingToolBase* const tool = TGDrawingToolBase::toolInSession();
    return tool && tool->db() == document.DB();
}

} // namespace

TGDocument* FindDocument(const std::function<bool(const TGDocument&)>& matches)
{
    // Documents without a window are skipped before the test runs. OpenDocument and RevertToSaved
    // depend on windows being there, so keep that check if this loop changes.
    for (TGDBDocument* each : TGDBDocument::OpenDocuments()) {
        auto* const document = dynamic_cast<TGDocument*>(each);
        if (document && document->Window() && matches(*document))
            return document;
    }
    return nullptr;
}

QStringList OpenFiles()
{
    QStringList files;
    // Uses the search as a loop: the test fails for each document, so the search visits them all
    // and its result can be dropped. Untitled documents have no path and are left out.
    FindDocument([&](const TGDocument& document) {
        if (!document.filePath().isEmpty())
            files.append(document.filePath());
        return false; // goes on to the next one
    });
    return files;
}

void MarkSaved(TGDB& db)
{
    db.SetBeenSaved(true);
    db.SetLastSaveTime(Platform::Time());
    db.UpdateChangeCount(TGDocumentChange::cleared);
}

TGDocument* OpenUntitled(const QString& path)
{
    auto document = Read(path);
    if (!document)
        return nullptr;
    // Read has set the path if the format can be written. Without it, SaveDocument asks for a name
    // instead of writing over the stationery or the recovered copy.
    document->setFile({}, nullptr);
    document->setDisplayName(WithoutExtension(QFileInfo(path).fileName()));
    // Takes back one part of what MarkSaved did in Read. The change count stays cleared, so
    // callers whose copy exists nowhere else must call NoteChange themselves.
    document->DB()->SetBeenSaved(false);
    Show(*document);
    return document.release();
}

TGDrawingDocument* NewDocument()
{
    auto* const document = new TGDrawingDocument;
    // Comes before Show, which brings the window's controls in line with the database. Zooming to
    // fit has to wait until there is a window.
    StartInOwnUnits(*document->DB());
    Show(*document);
    document->zoomToFitDrawing();
    return document;
}

TGDocument* NewLibrary()
{
    auto* const document = new TGSymbolDocument;
    Show(*document);
    return document;
}

TGDocument* OpenDocument(const QString& path)
{
    const QFileInfo info(path);
    // The canonical path resolves links, so two links to one file lead to the same window. It is
    // empty for a file that doesn't exist; the absolute path then lets Read name the file in its
    // alert.
    const QString file = info.exists() ? info.canonicalFilePath() : info.absoluteFilePath();
    if (TGDocument* const open =
            FindDocument([&](const TGDocument& document) { return document.filePath() == file; })) {
        BringToFront(*open->Window());
        return open->isFileChanged() ? RevertToSaved(*open) : open;
    }
    TGDocument* const document = Read(file).release();
    if (!document)
        return nullptr;
    NoteRecentFile(file);
    const auto window = document->DB()->WindowPosition();
    // A file without a stored window has no view worth keeping, so its drawing is zoomed to fit. A
    // stored view is kept unless IsOutOfView finds that it hides the content; that test needs the
    // window, so it follows Show.
    const bool wasSeen = window && !window->Names().isEmpty();
    Show(*document);
    if (auto* const drawing = dynamic_cast<TGDrawingDocument*>(document);
        drawing && (!wasSeen || IsOutOfView(*drawing)))
        drawing->zoomToFitDrawing();
    SayWhichReferencesChanged(document->DB());
    return document;
}

TGDocument* OpenDocuments(const QStringList& paths)
{
    // Noted before the loop, as each opened file may bring another window to the front. Dialogs in
    // the loop may also close this document, and the pointer is then null.
    const TGPtr<TGDBDocument> front = TGDB::FindDocument(FrontDrawingWindow());
    TGPtr<TGDBDocument> last;
    bool isDrawing = false;
    for (const QString& path : paths) {
        if (TGDocument* const opened = OpenDocument(path)) {
            last = opened;
            isDrawing |= dynamic_cast<TGDrawingDocument*>(opened) != nullptr;
        }
    }

    // A drawing that was begun with New stays, even if it is empty.
    const auto* const before = dynamic_cast<TGDrawingDocument*>(front.Get());
    // The drawing of the start goes only if a drawing was opened, so opening just a library leaves
    // it alone. Text that is being typed counts as use, even though the drawing isn't edited yet.
    if (isDrawing && before && before->property(kIsOfStart).toBool() && before->filePath().isEmpty() &&
        !before->isEdited() && !IsBeingWrittenIn(*before) && before->DB()->CountWindow() == 0)
        before->Window()->close();
    return dynamic_cast<TGDocument*>(last.Get());
}

void ChooseAndOpenDocuments()
{
    const Translators readers =
        Chosen([](const TGFileTranslatorBase& translator) { return translator.Reads(); });
    // A canceled panel gives no paths, and OpenDocuments then changes nothing.
    OpenDocuments(RunPanel("Open", QFileDialog::AcceptOpen, readers, {}, true).paths);
}

TGDocument* RevertToSaved(TGDocument& document)
{
    const TGPtr<TGDBDocument> self(&document);
    // Must come before the next line, so that whatever this changes in the drawing counts as work.
    FinishTyping();
    // An object half drawn or a text still being typed may not be among the recorded changes, so
    // isEdited alone could miss it.
    const bool hasWork = document.isEdited() || IsBeingDrawnIn(document) || IsBeingWrittenIn(document);
    if ((hasWork || !document.isFileChanged()) &&
        !TGStandardAlert2(
            0,
            LocalizedText("Do you want to revert to the saved version of “%1”?").arg(document.DisplayName()),
            LocalizedText("All changes since you last saved will be lost."), LocalizedText("Revert"),
            LocalizedText("Cancel"), 2))
        return self ? &document : nullptr;
    if (!self)
        return nullptr;
    // The previous document is still open here and is given up only after this has succeeded. The
    // alert of a failed read may let the user close it, hence the second look at self.
    TGDocument* const saved = Read(document.filePath()).release();
    if (!saved)
        return self ? &document : nullptr;
    Show(*saved);
    if (!self)
        return saved;
    PlaceWindow(*saved->Window(), PlaceOfWindow(*document.Window()));
    // From here on a search by path finds the new document and not this one, even if the end of a
    // text entry delays its closing.
    document.setFile({}, nullptr);
    // Holds the pointer and not the reference, because it may run after this function has
    // returned, when the document can be gone.
    const auto closeUnasked = [self] {
        if (!self)
            return;
        TGDrawingToolBase::cancelToolInSession();
        // Clears the change count right before closing, so that the user isn't asked to save what
        // was just given up.
        MarkSaved(*self->DB());
        self->Window()->close();
    };
    if (IsBeingWrittenIn(document))
        EditTextWindow::completeTextEditing(closeUnasked);
    else
        closeUnasked();
    return saved;
}

QString StationeryFolder()
{
    return FindSecondaryPreferencesFolderURL(LocalizedText("Stationery"), false).toLocalFile();
}

// Aliases are resolved first, so the translator is sought for the file itself, and a returned path
// can lie outside the folder. An unreadable folder is logged and gives an empty list.
QStringList readableStationery()
{
    const QDir folder(StationeryFolder());
    if (!folder.isReadable())
        TGLogError("error: the folder %s cannot be read", qUtf8Printable(folder.path()));
    QStringList readable;
    for (const QFileInfo& entry : folder.entryInfoList(QDir::Files, QDir::Name)) {
        const QUrl file = URLByResolvingAlias(QUrl::fromLocalFile(entry.filePath()));
        if (FindTranslator(file))
            readable.append(file.toLocalFile());
    }
    return readable;
}

void openStationery(const QString& path)
{
    OpenUntitled(path);
}
