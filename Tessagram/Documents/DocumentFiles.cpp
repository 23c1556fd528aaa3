/*
 * Opens, saves, exports, imports, places and closes documents, and asks the user what these steps
 * need to know. Read picks a translator, fills a new document and decides whether that document
 * may keep the file as its own. Write does the writing, and Save adds the check that the file on
 * disk is still the one known. Panels and alerts run event loops in which a document can go away,
 * so a TGPtr taken beforehand is tested afterwards. Closing asks about one document after another,
 * and gIsQuitting stops the question from coming a second time.
 */
#include "Tessagram/Documents/DocumentFiles.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/ApplicationFiles.h"
#include "Kitextras/Files.h"
#include "Platform/Clock.h"
#include "Platform/Input/InputState.h"
#include "Platform/MainWindow.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Application/TGApplicationDelegate.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Documents/RecentFiles.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Documents/StartSizes.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Documents/TGSymbolDocument.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Attributes/MiscPalSettings.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/WindowPositionData_.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QDir>
#include <QFileDialog>
#include <QFileIconProvider>
#include <QHeaderView>
#include <QImageReader>
#include <QMessageBox>
#include <QPointer>
#include <QScopedValueRollback>
#include <QTemporaryDir>
#include <QTreeView>
#include <QUrl>

#include <algorithm>
#include <functional>

namespace {

using Translator = std::shared_ptr<TGFileTranslatorBase>;
using Translators = std::vector<Translator>;

/// All documents have been asked about.
bool gIsQuitting = false;

/// Without an error text the user knows already.
void Tell(const char* message, const QString& name, const Platform::Error& error)
{
    if (error)
        TGStandardAlert1(0, LocalizedText(message).arg(name), error.text, LocalizedText("OK"));
}

// File panels

Translators Chosen(const std::function<bool(const TGFileTranslatorBase&)>& test)
{
    Translators chosen;
    // Keeps the order of the table. A panel that saves starts with the first of these formats.
    std::copy_if(FileTranslators().begin(), FileTranslators().end(), std::back_inserter(chosen),
                 [&](const Translator& translator) { return test(*translator); });
    return chosen;
}

/// In a panel that saves, it also says what the format loses.
QString NameFilter(const Translator& translator, QFileDialog::AcceptMode mode = QFileDialog::AcceptOpen)
{
    QStringList patterns;
    // The extension * gets no dot in front. A format PDF with the extension pdf ends up as "PDF
    // (*.pdf)".
    for (const QString& extension : translator->Extensions())
        patterns.append(extension == u"*" ? extension : QStringLiteral("*.") + extension);
    QString name = translator->Name();
    if (const QString loss = translator->Loss(); mode == QFileDialog::AcceptSave && !loss.isEmpty())
        name += u", "_qs + LocalizedText(loss);
    return QStringLiteral("%1 (%2)").arg(name, patterns.join(u' '));
}

constexpr QSize kPanelSize(760, 520);

/// Calls files by the names of their formats, which the system does not know.
class FormatNames : public QFileIconProvider
{
public:
    QString type(const QFileInfo& file) const override
    {
        const auto& all = FileTranslators();
        // Skips the entry for all importable files, so that a file gets the name of its own
        // format. The suffix is what follows the last dot, in either case. A folder keeps the
        // system's description even if its name ends like a drawing.
        const auto format = std::find_if(all.begin(), all.end(), [&](const Translator& translator) {
            return translator != AllImportable() &&
                   translator->Extensions().contains(file.suffix(), Qt::CaseInsensitive);
        });
        return file.isDir() || format == all.end() ? QFileIconProvider::type(file) : (*format)->Name();
    }
};

// Only the part after the last dot counts: "plan.v2" has the extension v2. A format whose
// extension is * does not match ordinary names here.
bool HasExtensionOf(const QString& path, const Translator& translator)
{
    return translator->Extensions().contains(QFileInfo(path).suffix(), Qt::CaseInsensitive);
}

/// The toolkit adds an extension only to names without a dot, so here it has not asked about the file that is
/// meant. False when that is to stay.
bool CompleteName(QString& path, const Translator& format, const Translators& translators)
{
    // If the ending belongs to one of the formats, the panel has seen the full name and has asked
    // about replacing the file itself. Otherwise "plan 1.5" has the unknown ending 5 and becomes
    // "plan 1.5.tx10" if that is the format's first extension, a name that nobody has been asked
    // about yet.
    const auto hasExtension = [&](const Translator& each) { return HasExtensionOf(path, each); };
    if (std::ranges::any_of(translators, hasExtension))
        return true;
    path += u'.' + format->Extensions().front();
    return !QFileInfo::exists(path) ||
           TGStandardAlert2(0, LocalizedText("“%1” exists already.").arg(QFileInfo(path).fileName()),
                            LocalizedText("Do you want to replace it?"), LocalizedText("Replace"),
                            LocalizedText("Cancel"));
}

// When the user cancels, there are no paths and the translator is null, so callers test the paths
// first.
struct PanelResult
{
    QStringList paths;
    Translator translator; ///< the chosen format
};

/// Runs a panel over the window, if there is one. Both may be gone when it ends.
PanelResult RunPanel(const char* title, QFileDialog::AcceptMode mode, const Translators& translators,
                     const QString& file = {}, bool several = false)
{
    // The panel does not take ownership of its icon provider. A static one outlives every panel
    // that uses it.
    static FormatNames formatNames;
    QStringList filters;
    std::transform(translators.begin(), translators.end(), std::back_inserter(filters),
                   [mode](const Translator& translator) { return NameFilter(translator, mode); });
    // Filters and translators run in parallel, so the index of one finds the other. A text that is
    // not in the list gives -1, which becomes 0, the first translator. The list of translators
    // must therefore not be empty.
    const auto translatorFor = [&](const QString& filter) {
        return translators[std::max<qsizetype>(filters.indexOf(filter), 0)];
    };

    // The main window is the parent and deletes the panel if it goes first. The QPointer is null
    // then, which ends the loop below and makes the delete do nothing.
    const QPointer<QFileDialog> panel = new QFileDialog(Platform::MainWindow::Current());
    panel->setWindowTitle(LocalizedText(title));
    panel->setAcceptMode(mode);
    panel->setIconProvider(&formatNames);
    panel->setOption(QFileDialog::HideNameFilterDetails, mode == QFileDialog::AcceptOpen);
    panel->setNameFilters(filters);
    if (mode == QFileDialog::AcceptSave) {
        // Names typed without a dot get the extension of the current format. The signal comes only
        // when the user picks a filter, so the first one is set by hand. The lambda refers to
        // locals of this function, and the panel is deleted before they go.
        const auto takeSuffix = [&](const QString& filter) {
            panel->setDefaultSuffix(translatorFor(filter)->Extensions().front());
        };
        QObject::connect(panel, &QFileDialog::filterSelected, panel, takeSuffix);
        takeSuffix(filters.front());
        panel->selectFile(file);
    } else {
        panel->setFileMode(several ? QFileDialog::ExistingFiles : QFileDialog::ExistingFile);
        // The text must equal the one in the list of filters, so both come from NameFilter in the
        // same mode. If the list lacks this entry, the first filter stays chosen.
        panel->selectNameFilter(NameFilter(AllImportable()));
    }
    panel->resize(kPanelSize);
    // Only the toolkit's own panel contains this view; with a native one there is nothing to find.
    // Fitting the columns to their contents keeps long format names readable.
    if (auto* const list = panel->findChild<QTreeView*>())
        list->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
    PanelResult result;
    // A refused replacement brings the same panel up again, so that the user can type another
    // name.
    while (panel->exec() == QDialog::Accepted && panel) {
        result = {panel->selectedFiles(), translatorFor(panel->selectedNameFilter())};
        if (mode == QFileDialog::AcceptOpen ||
            CompleteName(result.paths.front(), result.translator, translators))
            break;
        // Forgets the refused name. Otherwise a cancel in the next round would return it as if it
        // had been chosen.
        result = {};
    }
    delete panel;
    return result;
}

/// A name typed with the ending of another format means that format.
Translator FormatOf(const QString& path, const PanelResult& chosen, const Translators& translators)
{
    // The chosen format goes first because several formats can share an extension. If it does not
    // fit, the first format with that ending wins: "plan.tx9" typed under another format is
    // written as tx9, if that is among the translators.
    if (HasExtensionOf(path, chosen.translator))
        return chosen.translator;
    const auto meant = std::ranges::find_if(
        translators, [&](const Translator& translator) { return HasExtensionOf(path, translator); });
    return meant == translators.end() ? chosen.translator : *meant;
}

// Opening

void Show(TGDocument& document)
{
    // The window has to be made first, since the last line uses it.
    document.makeWindowControllers();
    document.synchronizeUIWithDB();
    document.Window()->show();
}

// Skips documents that have no window, so callers may use the window of the result without a test.
// The call through std::invoke accepts a lambda as well as a member function such as
// &TGDocument::isEdited.
template <typename Matches>
TGDocument* FindDocument(Matches matches)
{
    for (TGDBDocument* each : TGDBDocument::OpenDocuments()) {
        auto* const document = dynamic_cast<TGDocument*>(each);
        if (document && document->Window() && std::invoke(matches, *document))
            return document;
    }
    return nullptr;
}

Platform::Error WhyNotReadable(const QString& path)
{
    QFile file(path);
    // The order decides what the user reads: a file that cannot be opened at all gets the system's
    // reason, and only then do its contents matter.
    if (QString problem; !OpenToRead(file, &problem))
        return {kTessagramErrors, -1, problem};
    if (!QImageReader::imageFormat(path).isEmpty())
        return {kTessagramErrors, 0, LocalizedText("It is a picture. Copy the file and paste it.")};
    return {kTessagramErrors, 0, LocalizedText("Tessagram cannot read files of this kind.")};
}

/// A page that was placed on a new sheet is seen whole.
void FitSheetToContent(TGDB& db)
{
    // The sheet only grows, each side for itself. A sheet of 800 by 600 with content that reaches
    // to 1000 and 500 becomes 1000 by 600.
    const TGRect content = db.ObjectExtents();
    const TGPoint size = db.DrawingSize();
    db.SetDrawingSize({std::max(size.h, content.right), std::max(size.v, content.bottom)});
}

// Clearing the change count is what lets a document close without a question.
void MarkSaved(TGDB& db)
{
    db.SetBeenSaved(true);
    db.SetLastSaveTime(Platform::Time());
    db.UpdateChangeCount(TGDocumentChange::cleared);
}

// Read compares these with case. They also tell which formats bring their own paper, and serve as
// the filter of ChooseDrawingFile.
const QStringList kNativeExtensions{"tx10", "tx9", "tx8"};

std::unique_ptr<TGDocument> MakeDocument(TGDBDocument::Kind kind)
{
    if (kind == TGDBDocument::Kind::symbolLibrary)
        return std::make_unique<TGSymbolDocument>();
    return std::make_unique<TGDrawingDocument>();
}

/// Null, and the user knows why, when the file cannot be read.
std::unique_ptr<TGDocument> Read(const QString& path)
{
    constexpr const char* kMessage = "“%1” cannot be opened.";
    const QString name = QFileInfo(path).fileName();
    const QUrl url = QUrl::fromLocalFile(path);
    // Taken before the reading starts. If another program writes the file meanwhile, the next save
    // finds a different state and asks.
    const Platform::FileState state = Platform::FileState::Of(path);
    Translator translator = FindTranslator(url);
    if (!translator && kNativeExtensions.contains(QFileInfo(path).suffix()))
        translator = TessagramTranslator(); // which says what is wrong with it
    if (!translator) {
        Tell(kMessage, name, WhyNotReadable(path));
        return nullptr;
    }
    // The translator knows whether the file holds a library or a drawing. If the reading fails,
    // the new document is destroyed on return.
    auto document = MakeDocument(translator->DocumentKind());
    TGDB& db = *document->DB();
    Platform::Error error;
    if (!ReadFileWithXTNLTranslator(translator, &db, url, {}, &error)) {
        Tell(kMessage, name, error);
        return nullptr;
    }
    // A format that cannot be written back is treated as a page placed on a sheet.
    if (!translator->Writes())
        FitSheetToContent(db);
    FollowWaysToReferences(&db, path);
    if (!kNativeExtensions.contains(translator->Extensions().front())) // others tell no paper
        PrintOnOwnPaper(db);
    // What could be read of a damaged file must not take its place at the next save.
    if (translator->Writes() && db.WasReadWhole())
        document->setFile(path, translator, state);
    else
        document->setDisplayName(WithoutExtension(name));
    // Comes after the changes to sheet and paper, so that a document just opened does not count as
    // edited.
    MarkSaved(db);
    return document;
}

/// Null, and the user knows why, when the file cannot be read.
TGDocument* OpenUntitled(const QString& path)
{
    auto document = Read(path);
    if (!document)
        return nullptr;
    // Without a path the document has no tie to the file it came from, and its first save goes to
    // SaveDocumentAs. Stationery and duplicates rely on this.
    document->setFile({}, nullptr);
    document->setDisplayName(WithoutExtension(QFileInfo(path).fileName()));
    // Takes back what MarkSaved has set at the end of Read.
    document->DB()->SetBeenSaved(false);
    Show(*document);
    return document.release();
}

// Saving

bool Write(TGDocument& document, const QString& path, const Translator& translator,
           const Platform::MayReplace& mayReplace = {})
{
    // Save has left group editing before it comes here, but copies, exports and duplicates have
    // not. Nothing here ties the document to the path or marks it as saved; that is left to Save.
    TGDB& db = *document.DB();
    if (db.GroupEditingActive())
        TGDrawingToolBase::besideEntry(db, [&db] { db.ExitGroupEditing(); });
    NoteWaysToReferences(&db, path);
    Platform::Error error;
    if (WriteFileWithXTNLTranslator(translator, &db, QUrl::fromLocalFile(path), &error, mayReplace))
        return true;
    Tell("“%1” cannot be saved.", QFileInfo(path).fileName(), error);
    return false;
}

// The values are the numbers of the alert's buttons, counted from 1. The buttons below must keep
// this order.
enum class ChangedFile : short { saveElsewhere = 1, replace = 2, leave = 3 };

ChangedFile AskAboutChangedFile(const QString& path)
{
    const QString name = QFileInfo(path).fileName();
    // A missing file gets its own wording, but the second button means the same in both alerts:
    // write to this path anyway.
    if (!QFileInfo::exists(path))
        return ChangedFile(TGStandardAlert3(
            0, LocalizedText("“%1” is no longer where it was.").arg(name),
            LocalizedText("It has been moved or deleted, or the disk that holds it is not connected."),
            LocalizedText("Save As…"), LocalizedText("Save There"), LocalizedText("Cancel")));
    return ChangedFile(TGStandardAlert3(
        0, LocalizedText("“%1” has been changed elsewhere.").arg(name),
        LocalizedText("Another window or program has saved it since. Replacing it loses those changes."),
        LocalizedText("Save As…"), LocalizedText("Replace"), LocalizedText("Cancel")));
}

/// It ends what could be redone, which a copy or an export leaves alone. The file goes as it was known; when
/// it is another one, before the long work or after it, the user is asked.
bool Save(TGDocument& document, QString path, const Translator& format, Platform::FileState known)
{
    const TGPtr<TGDBDocument> self(&document);
    known.inode = Platform::FileState::Of(path).inode; // memory sticks number a file anew after a while
    // Stays at replace when no question comes up. A write that fails for another reason then ends
    // in false below, and does not open the Save As panel.
    auto answer = ChangedFile::replace;
    const auto mayReplace = [&] {
        // The file can change again while the alert is open, so a consent holds only for the state
        // that was asked about. If the state goes from A to B, the user is asked about B; if it is
        // C by the time of the answer, the question comes again. The loop ends when the disk shows
        // what was last accepted.
        for (auto now = Platform::FileState::Of(path); now != known; now = Platform::FileState::Of(path)) {
            known = now;
            answer = AskAboutChangedFile(path);
            if (!self || answer != ChangedFile::replace)
                return false;
        }
        return true;
    };
    // Checked once before the long work, and again from within the writer through the callback
    // below.
    if (mayReplace()) {
        TGDB& db = *document.DB();
        TGDrawingToolBase::besideEntry(db, [&db] {
            db.ExitGroupEditing();
            db.ClearUndo();
            db.Compact();
        });
        // Receives the state that the writer reports for the new file. The document keeps it, and
        // the next save compares the disk with it.
        Platform::FileState written;
        if (Write(document, path, format, [&](const Platform::FileState& state) {
                written = state;
                return mayReplace();
            })) {
            // The canonical path exists only now that the file does. OpenDocument compares
            // canonical paths to find a document that is open already.
            document.setFile(QFileInfo(path).canonicalFilePath(), format, written);
            MarkSaved(db);
            NoteRecentFile(document.filePath());
            return true;
        }
    }
    // Comes here after a refusal or a failed write. The pointer is tested first, since the
    // document may have gone during a question. Only the first button leads on to the panel.
    return self && answer == ChangedFile::saveElsewhere && SaveDocumentAs(document);
}

// The document keeps its own file, its changes and its undo steps, whatever is written here.
bool WriteElsewhere(TGDocument& document, const char* title, const QString& name, const Translator& format)
{
    if (!TGDrawingToolBase::drawingWillBeSaved(*document.DB()))
        return false;
    const TGPtr<TGDBDocument> self(&document);
    // Suggests the folder of the document's file; an untitled document offers just the name.
    const QString besideFile =
        document.filePath().isEmpty() ? name : QFileInfo(document.filePath()).dir().filePath(name);
    const PanelResult chosen = RunPanel(title, QFileDialog::AcceptSave, {format}, besideFile);
    if (chosen.paths.isEmpty() || !self)
        return false;
    const QFileInfo file(chosen.paths.front());
    // The test for existence matters: a missing file has an empty canonical path, which would
    // equal the empty path of an untitled document and refuse every new name.
    if (file.exists() && file.canonicalFilePath() == document.filePath()) {
        Error(LocalizedText("“%1” is the drawing itself.").arg(file.fileName()),
              LocalizedText("Choose another name."));
        return false;
    }
    return Write(document, file.filePath(), format);
}

QString BaseName(const TGDocument& document)
{
    return WithoutExtension(document.DisplayName());
}

// Importing

/// Puts the import at the front of both lists, and nowhere else in them.
void RememberImport(const QString& path, const QString& translator)
{
    QVariantList files = TGUserDefaults::RecentImportFiles();
    QVariantList names = TGUserDefaults::RecentImportTranslatorNames();
    // The two lists belong together by index. If the stored ones differ in length, the names are
    // cut or filled up, so that removing at the same index works in both.
    names.resize(files.size());
    // Removes each earlier entry of the path with its translator. Importing a when the list is a,
    // b, a leaves a, b.
    for (qsizetype known = files.indexOf(path); known >= 0; known = files.indexOf(path)) {
        files.removeAt(known);
        names.removeAt(known);
    }
    files.prepend(path);
    names.prepend(translator);
    TGUserDefaults::SetRecentImportFiles(files);
    TGUserDefaults::SetRecentImportTranslatorNames(names);
}

} // namespace

TGDrawingDocument* NewDocument()
{
    auto* const document = new TGDrawingDocument;
    StartInOwnUnits(*document->DB());
    Show(*document);
    // Waits until Show has made the window that the drawing is to fit.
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
    // Resolves links, so that two ways to one file lead to the same document. A missing file has
    // no canonical path; the absolute one still gives Read a name for its message.
    const QString file = info.exists() ? info.canonicalFilePath() : info.absoluteFilePath();
    if (TGDocument* const open =
            FindDocument([&](const TGDocument& document) { return document.filePath() == file; })) {
        BringToFront(*open->Window());
        return open;
    }
    // On failure Read has told the user already, so null is returned without another message.
    TGDocument* const document = Read(file).release();
    if (!document)
        return nullptr;
    NoteRecentFile(file);
    // Asked before Show makes the window. A drawing that brings no window position is zoomed to
    // fit instead.
    const auto window = document->DB()->WindowPosition();
    const bool wasSeen = window && !window->Names().isEmpty();
    Show(*document);
    if (auto* const drawing = dynamic_cast<TGDrawingDocument*>(document); drawing && !wasSeen)
        drawing->zoomToFitDrawing();
    SayWhichReferencesChanged(document->DB());
    return document;
}

void ChooseAndOpenDocuments()
{
    const Translators readers =
        Chosen([](const TGFileTranslatorBase& translator) { return translator.Reads(); });
    // Noted before the panel runs, because each opened document changes which window is in front.
    // The pointer turns null if that document goes in the meantime.
    const TGPtr<TGDBDocument> front = TGDB::FindDocument(FrontDrawingWindow());
    const PanelResult chosen = RunPanel("Open", QFileDialog::AcceptOpen, readers, {}, true);
    bool opened = false;
    // Goes through all paths even if one fails. Libraries do not count as opened here, so the
    // empty drawing stays when only they were chosen.
    for (const QString& path : chosen.paths)
        opened |= dynamic_cast<TGDrawingDocument*>(OpenDocument(path)) != nullptr;

    // The empty drawing that the program began with has done its duty.
    const auto* const before = dynamic_cast<TGDrawingDocument*>(front.Get());
    if (opened && before && before->filePath().isEmpty() && !before->isEdited() &&
        before->DB()->CountWindow() == 0)
        before->Window()->close();
}

bool SaveDocument(TGDocument& document)
{
    if (document.filePath().isEmpty())
        return SaveDocumentAs(document);
    if (!TGDrawingToolBase::drawingWillBeSaved(*document.DB()))
        return false;
    // Passes the state from the last reading or writing, not the present one, so that changes made
    // elsewhere since then are noticed.
    return Save(document, document.filePath(), document.translator(), document.fileState());
}

bool SaveDocumentAs(TGDocument& document)
{
    if (!TGDrawingToolBase::drawingWillBeSaved(*document.DB()))
        return false;
    const TGPtr<TGDBDocument> self(&document);
    // The document will belong to the new file, so the format must also be readable, and must hold
    // the same kind of document.
    const Translators formats = Chosen([&](const TGFileTranslatorBase& translator) {
        return translator.Reads() && translator.Writes() &&
               translator.DocumentKind() == document.DocumentKind();
    });
    const PanelResult chosen =
        RunPanel("Save As", QFileDialog::AcceptSave, formats,
                 document.filePath().isEmpty() ? document.DisplayName() : document.filePath());
    if (chosen.paths.isEmpty() || !self)
        return false;
    const QString path = QFileInfo(chosen.paths.front()).absoluteFilePath();
    // The panel has already asked about replacing an existing file. Taking its state now means
    // that only a later change raises another question.
    return Save(document, path, FormatOf(path, chosen, formats), Platform::FileState::Of(path));
}

bool SaveCopy(TGDocument& document)
{
    // An untitled document has no translator of its own, and uses that of its drawing.
    return WriteElsewhere(document, "Save a Copy", LocalizedText("%1 copy").arg(BaseName(document)),
                          document.translator() ? document.translator() : document.DB()->Translator());
}

bool SavePDF(TGDocument& document)
{
    SayWhichReferencesChanged(document.DB());
    // A format made for this one call. It needs only the function that writes, as nothing reads
    // the result back.
    const TGFileTranslator::Format format{.name = u"PDF"_qs, .extensions = {u"pdf"_qs}, .write = WritePDF};
    return WriteElsewhere(document, "Save as PDF", BaseName(document),
                          std::make_shared<TGFileTranslator>(format));
}

void RevertToSaved(TGDocument& document)
{
    const TGPtr<TGDBDocument> self(&document);
    // The pointer is tested after the alert, which is when the document may have gone.
    if (!TGStandardAlert2(
            0, LocalizedText("Do you want to go back to the saved “%1”?").arg(document.DisplayName()),
            LocalizedText("All changes since then are lost."), LocalizedText("Revert"),
            LocalizedText("Cancel")) ||
        !self)
        return;
    // The saved version is read into a second document before the present one is touched. If that
    // fails, the window stays as it is, with all its changes.
    TGDocument* const saved = Read(document.filePath()).release();
    if (!saved)
        return;
    Show(*saved);
    if (!self)
        return;
    saved->Window()->setGeometry(document.Window()->geometry());
    MarkSaved(*document.DB()); // so that it goes without a question
    // Lets go of the path, so that a search by path finds only the new document.
    document.setFile({}, nullptr);
    document.Window()->close();
}

// A drawing can go into any format that writes, but a library only into formats for libraries.
bool CanExport(const TGDocument& document, const TGFileTranslatorBase& translator)
{
    return translator.Writes() && (document.DocumentKind() == TGDBDocument::Kind::drawing ||
                                   translator.DocumentKind() == document.DocumentKind());
}

bool ExportDocument(TGDocument& document, std::shared_ptr<TGFileTranslatorBase> translator)
{
    return WriteElsewhere(document, "Export", BaseName(document), translator);
}

bool MayClose(TGDocument& document)
{
    if (gIsQuitting)
        return true;
    if (Platform::InputState::HeldButtons() != Qt::NoButton)
        return false; // a tool is at work in a loop of its own
    // Unfinished text and a running tool are dealt with before the test for changes, which might
    // otherwise miss what was just typed.
    if (!FinishTyping())
        return false;
    TGDrawingToolBase::cancelToolInSession();
    if (!document.isEdited())
        return true;
    if (QWidget* const window = document.Window())
        BringToFront(*window); // it may be behind others, and is what the question is about
    const TGPtr<TGDBDocument> self(&document);
    const short answer = TGStandardAlert3(
        0, LocalizedText("Do you want to save the changes in “%1”?").arg(document.DisplayName()),
        LocalizedText("They are lost if you don’t."), LocalizedText("Save"), LocalizedText("Don’t Save"),
        LocalizedText("Cancel"));
    // If the document went while the question was open, nothing is left that could keep it from
    // closing.
    if (!self)
        return true;
    // After Save, the outcome of the saving decides: a cancelled panel or a failed write keeps the
    // document open. The third button gives false.
    return answer == 1 ? SaveDocument(document) : answer == 2;
}

void CloseAllDocuments()
{
    // Takes the current window anew each time, as closing one changes it. A window that refuses
    // ends the loop, which would otherwise ask it forever.
    for (QWidget* window = Platform::MainWindow::Current(); window && window->close();)
        window = Platform::MainWindow::Current();
}

namespace {

using Test = std::function<bool(const TGDocument&)>;

/// From front to back. False as soon as one is to stay open.
bool MayCloseAll(const Test& isAsked)
{
    // Only asks and closes nothing, so a later Cancel leaves every window open. The window
    // pointers are merely compared; one that has gone in the meantime finds no document and is
    // skipped.
    for (QWidget* window : Platform::MainWindow::FrontToBack()) {
        TGDocument* const document =
            FindDocument([window](const TGDocument& each) { return each.Window() == window; });
        if (document && isAsked(*document) && !MayClose(*document))
            return false;
    }
    return true;
}

void QuitUnlessOneStays(const Test& isAsked)
{
    if (!MayCloseAll(isAsked))
        return;
    // While this is set, MayClose agrees at once, since all questions have been answered. It is
    // reset on return, so that documents ask again if the program goes on.
    const QScopedValueRollback quitting(gIsQuitting, true);
    QApplication::quit(); // closes the windows before it returns
}

bool IsAny(const TGDocument&)
{
    return true;
}

} // namespace

void Quit()
{
    QuitUnlessOneStays(IsAny);
}

bool IsQuitting()
{
    return gIsQuitting;
}

bool IsAskingAboutChanges()
{
    // Saving can lead from the alert to a file panel, so both kinds of dialog count. Without a
    // modal dialog both casts give null.
    const QWidget* const dialog = QApplication::activeModalWidget();
    const bool isAsking =
        qobject_cast<const QMessageBox*>(dialog) || qobject_cast<const QFileDialog*>(dialog);
    return isAsking && FindDocument(&TGDocument::isEdited);
}

bool PrepareToQuit()
{
    if (EditTextWindow::runningController()) { // the drawing has the text only once this event is over
        // False means "not yet" here. The function runs again by itself when the text is in the
        // drawing, but the first caller does not get that second result.
        EditTextWindow::completeTextEditing([] { PrepareToQuit(); });
        return false;
    }
    if (!MayCloseAll(IsAny))
        return false;
    // Runs only after every document has agreed. Giving changes up earlier would lose the record
    // of them when a later document is to stay open.
    for (TGDBDocument* each : TGDBDocument::OpenDocuments()) {
        if (auto* const document = dynamic_cast<TGDocument*>(each))
            document->giveChangesUp();
    }
    return true;
}

void QuitPrepared()
{
    // The others were asked about in PrepareToQuit, so only documents that report new changes
    // since are asked about here.
    QuitUnlessOneStays(&TGDocument::hasNewChanges);
}

namespace {

/// Empty when the user cancels.
QString ChooseReadableFile(const char* title)
{
    const Translators readers =
        Chosen([](const TGFileTranslatorBase& translator) { return translator.Reads(); });
    // An empty list of paths yields an empty string.
    return RunPanel(title, QFileDialog::AcceptOpen, readers).paths.value(0);
}

/// What is read next may have no scale of its own, and keeps its size on paper then.
void TakeScale(TGPtr<TGDB> into, TGPtr<TGDB> from)
{
    into->SetDefaultDrawingScale(from->EffectiveScale());
}

/// Finds the translator when there is none, and tells the user what fails.
bool ReadInto(TGPtr<TGDB> db, const QString& path, std::shared_ptr<TGFileTranslatorBase>& translator,
              const char* failure)
{
    const QString name = QFileInfo(path).fileName();
    const QUrl url = QUrl::fromLocalFile(path);
    // The translator found here goes back to the caller as well; ImportFile needs its kind and
    // name afterwards.
    if (!translator)
        translator = FindTranslator(url);
    if (!translator) {
        Tell(failure, name, WhyNotReadable(path));
        return false;
    }
    Platform::Error error;
    if (!ReadFileWithXTNLTranslator(translator, db, url, {}, &error)) {
        Tell(failure, name, error);
        return false;
    }
    FollowWaysToReferences(db, path);
    return true;
}

} // namespace

QString ChooseDrawingFile(const char* title)
{
    // This format neither reads nor writes. It only gives the panel a name and a filter.
    const TGFileTranslator::Format drawings{.name = LocalizedText("Drawings"),
                                            .extensions = kNativeExtensions};
    return RunPanel(title, QFileDialog::AcceptOpen, {std::make_shared<TGFileTranslator>(drawings)})
        .paths.value(0);
}

void doPlace()
{
    if (const QString path = ChooseReadableFile("Place"); !path.isEmpty())
        PlaceFile(path);
}

bool PlaceFile(const QString& path)
{
    std::shared_ptr<TGFileTranslatorBase> translator;
    const TGPtr<TGDB> placed = TGPlaceClipboard();
    if (CurrentTool() == TGPlaceToolRef())
        ResetPalette(false); // it shows the file before
    placed->Clear();
    TakeScale(placed, ActiveDrawingWindow());
    if (!ReadInto(placed, path, translator, "“%1” cannot be placed.")) {
        // Drops whatever was read before the failure, so that no part of it can be placed.
        placed->Clear();
        return false;
    }
    placed->SelectAll();
    // Chosen only after the reading has succeeded, when there is something to place.
    SetCurrentTool(TGPlaceToolRef());
    return true;
}

void ChooseAndImport(TGDrawingDocument& document)
{
    const TGPtr<TGDBDocument> self(&document);
    const QString path = ChooseReadableFile("Import");
    // The panel may have outlasted the document. The null leaves the choice of translator to
    // ReadInto.
    if (!path.isEmpty() && self)
        ImportFile(document, path, nullptr);
}

bool ImportFile(TGDrawingDocument& document, const QString& path,
                std::shared_ptr<TGFileTranslatorBase> translator)
{
    // Readers may replace everything that a drawing holds, so this one gets the objects afterwards.
    const TGPtr<TGDBDocument> self(&document);
    TGDB imported;
    TakeScale(&imported, document.DB());
    // If the reading fails, only the temporary drawing is affected. The alert about it can outlast
    // the document too, hence the second test.
    if (!ReadInto(&imported, path, translator, "“%1” cannot be imported.") || !self)
        return false;
    CopySrcToDst(&imported, document.DB(), &TGObject::AllObjectTest, AllLayers);
    // Copying the objects does not bring the symbols of a library along, so they are added one by
    // one.
    if (translator->DocumentKind() == TGDBDocument::Kind::symbolLibrary) {
        for (const TGObject& symbol : imported.SymbolList())
            document.DB()->AddSymbol(symbol.SymbolData());
    }
    RememberImport(path, translator->Name());
    return true;
}

QString StationeryFolder()
{
    return FindSecondaryPreferencesFolderURL(LocalizedText("Stationery"), false).toLocalFile();
}

QStringList readableStationery()
{
    const QDir folder(StationeryFolder());
    // Only noted in the log; the list then comes out empty.
    if (!folder.isReadable())
        TGLogError("error: the folder %s cannot be read", qUtf8Printable(folder.path()));
    QStringList readable;
    for (const QFileInfo& entry : folder.entryInfoList(QDir::Files, QDir::Name)) {
        // An entry may be an alias for a file elsewhere. The list gives the path of the target,
        // but in the order of the entries' names.
        const QUrl file = URLByResolvingAlias(QUrl::fromLocalFile(entry.filePath()));
        if (FindTranslator(file))
            readable.append(file.toLocalFile());
    }
    return readable;
}

void openStationery(const QString& path)
{
    // The result can be ignored, since OpenUntitled has told the user about a failure.
    OpenUntitled(path);
}

void DuplicateDocument(TGDocument& document)
{
    // The copy is made by writing the document out and reading it back. The folder disappears with
    // its file on return, which is why the copy is opened without a tie to it.
    const QTemporaryDir folder;
    const Translator format = document.DB()->Translator();
    // The file's name matters, because it becomes the title of the copy once the extension is
    // removed.
    const QString path = folder.filePath(LocalizedText("%1 copy").arg(BaseName(document)) + u'.' +
                                         format->Extensions().front());
    if (!TGDrawingToolBase::drawingWillBeSaved(*document.DB()) || !Write(document, path, format))
        return;
    if (TGDocument* const copy = OpenUntitled(path))
        copy->DB()->NoteChange(); // nothing else holds it
}
