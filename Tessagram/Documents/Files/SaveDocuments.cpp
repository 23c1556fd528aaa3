/*
 * Writes documents to their own files, to new ones, or as copies. SaveDocument and SaveDocumentAs
 * meet in Save, which guards against changes by others, writes, and then ties the document to the
 * file. If that fails and the user hasn't canceled, Save goes back to SaveDocumentAs, so the two
 * alternate until the file is written or the user gives up. Copies, PDFs and exports go through
 * WriteElsewhere, which leaves the document's file and its unsaved state as they are. Each path is
 * checked against the open documents before it is written.
 */
#include "Tessagram/Documents/Files/SaveDocuments.h"

#include "BMUtilities/Alerts.h"
#include "Kitextras/Files.h"
#include "Tessagram/Documents/Files/FilePanels.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/RecentFiles.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/LocalizedText.h"

#include <QDir>
#include <QTemporaryDir>
#include <QUrl>

#include <cerrno>

namespace {

void CloseOpenGroups(TGDB& db)
{
    if (!db.GroupEditingActive())
        return;
    TGDrawingToolBase::besideEntry(db, [&db] { db.ExitGroupEditing(); });
    SayUntilNextPress(u"Saving closed the open group. To open it again, choose Object ▸ Edit Group"_qs);
}

/// Whether the disk rejects the file's name, which disks report with either of two errors.
bool IsNameRejected(const QFileInfo& file, const QString& problem)
{
    // The folder must exist, since a missing one gives ENOENT as well. Only the text of the error
    // is at hand here, so it is compared with the system's own wording.
    return !file.exists() && file.dir().exists() &&
           (problem == qt_error_string(EINVAL) || problem == qt_error_string(ENOENT));
}

// Without mayReplace, as for copies and duplicates, nobody is asked about a file that has changed.
bool Write(TGDocument& document, const QString& path, const Translator& translator,
           const Platform::MayReplace& mayReplace = {})
{
    TGDB& db = *document.DB();
    CloseOpenGroups(db);
    // Needs the path of the new file and must come before writing, since the file gets the
    // database as it is then.
    NoteWaysToReferences(&db, path);
    Platform::Error error;
    if (WriteFileWithXTNLTranslator(translator, &db, QUrl::fromLocalFile(path), &error, mayReplace))
        return true;
    if (IsNameRejected(QFileInfo(path), error.text))
        error.text = LocalizedText("This disk does not accept the name. Many USB drives refuse “:” and “?”.");
    Tell("“%1” cannot be saved.", QFileInfo(path).fileName(), error);
    return false;
}

// The values are the numbers of the alert's buttons, and AskAboutChangedFile casts the answer
// straight to this type. Both of its alerts must therefore keep the order Save As, replace,
// cancel.
enum class ChangedFile : short { saveElsewhere = 1, replace = 2, leave = 3 };

ChangedFile AskAboutChangedFile(const QString& path)
{
    const QString name = QFileInfo(path).fileName();
    // For a missing file, the second button means writing it again at its old path, so it shares
    // the value of replace.
    if (!QFileInfo::exists(path))
        return ChangedFile(TGStandardAlert3(
            0, LocalizedText("“%1” is no longer where it was.").arg(name),
            LocalizedText("It has been moved or deleted, or the disk that holds it is not connected."),
            LocalizedText("Save As…"), LocalizedText("Save There"), LocalizedText("Cancel")));
    return ChangedFile(TGStandardAlert3(0, LocalizedText("“%1” has been changed elsewhere.").arg(name),
                                        LocalizedText("Another window or program has saved changes to it. If "
                                                      "you replace it, those changes will be lost."),
                                        LocalizedText("Save As…"), LocalizedText("Replace"),
                                        LocalizedText("Cancel")));
}

/// `known` is the state of the file that may be replaced. If the file has a different state, before or after
/// writing the data, asks the user. If it can't be written, lets the user choose another one.
bool Save(TGDocument& document, QString path, const Translator& format, Platform::FileState known)
{
    const TGPtr<TGDBDocument> self(&document);
    // Starts as replace, so that a failed write without a question leads to another Save As panel
    // and isn't taken for Cancel.
    auto answer = ChangedFile::replace;
    const auto mayReplace = [&] {
        for (auto now = Platform::FileState::Of(path); now != known && !known.Follow(path);
             now = Platform::FileState::Of(path)) {
            // Remembers what the user was asked about, and the loop then looks again. If the file
            // went from state A to B, Replace ends the loop while it is still B; if it has become
            // C during the alert, the user is asked once more.
            known = now;
            answer = AskAboutChangedFile(path);
            if (!self || answer != ChangedFile::replace)
                return false;
        }
        return true;
    };
    Platform::FileState written;
    const auto mayReplaceBy = [&](const Platform::FileState& state) {
        // Noted before the question, as this becomes the document's file state once the file is in
        // place.
        written = state;
        return mayReplace();
    };
    if (mayReplace() && Write(document, path, format, mayReplaceBy)) {
        // The canonical path can be had only now, because it is empty until the file exists.
        // NoteRecentFile below reads the path that is set here.
        document.setFile(QFileInfo(path).canonicalFilePath(), format, written);
        MarkSaved(*document.DB());
        NoteRecentFile(document.filePath());
        return true;
    }
    // The document may have been closed during an alert, so self is tested before it is used
    // again.
    if (!self || answer == ChangedFile::leave)
        return false;
    const QFileInfo refused(path);
    // Suggesting the document's own path again would be no help for most failures, so BesideFile
    // picks the place. A path chosen elsewhere is suggested again if its folder can be written to.
    if (path == document.filePath() || !QFileInfo(refused.path()).isWritable())
        path = BesideFile(document, refused.fileName());
    return SaveDocumentAs(document, path);
}

/// Whether another open document has this file. Replacing it would leave that document without a file, so
/// this tells the user.
bool IsOpenElsewhere(const TGDocument& document, const QFileInfo& file)
{
    const QString path = file.canonicalFilePath();
    const auto hasFile = [&](const TGDocument& other) {
        return &other != &document && other.filePath() == path;
    };
    // A file that doesn't exist yet has an empty canonical path. Without this test it would match
    // the untitled documents, whose path is empty too.
    if (path.isEmpty() || !FindDocument(hasFile))
        return false;
    Error(LocalizedText("“%1” is open in another window.").arg(file.fileName()),
          LocalizedText("Choose another name."));
    return true;
}

bool WriteElsewhere(TGDocument& document, const char* title, const QString& name, const Translator& format)
{
    TGDrawingToolBase::drawingWillBeSaved(*document.DB());
    const TGPtr<TGDBDocument> self(&document);
    const PanelResult chosen = RunPanel(title, QFileDialog::AcceptSave, {format}, BesideFile(document, name));
    if (chosen.paths.isEmpty() || !self)
        return false;
    const QFileInfo file(chosen.paths.front());
    // The test for existence comes first for the same reason: a new file and an untitled document
    // would both give an empty path and seem to be the same.
    if (file.exists() && file.canonicalFilePath() == document.filePath()) {
        Error(LocalizedText("“%1” is the open drawing itself.").arg(file.fileName()),
              LocalizedText("Choose another name."));
        return false;
    }
    return !IsOpenElsewhere(document, file) && Write(document, file.filePath(), format);
}

QString BaseName(const TGDocument& document)
{
    return WithoutExtension(document.DisplayName());
}

} // namespace

bool SaveDocument(TGDocument& document)
{
    if (document.filePath().isEmpty())
        return SaveDocumentAs(document);
    // Comes before isWorthSaving, so that whatever the tool still changes in the drawing is
    // counted.
    TGDrawingToolBase::drawingWillBeSaved(*document.DB());
    // Writing an unchanged drawing would only make other windows and programs report a changed file.
    if (!document.isWorthSaving())
        return true;
    // Passes the state from the last reading or writing. If the file differs from it now, Save
    // asks before replacing it.
    return Save(document, document.filePath(), document.translator(), document.fileState());
}

bool SaveDocumentAs(TGDocument& document, const QString& suggested)
{
    TGDrawingToolBase::drawingWillBeSaved(*document.DB());
    const TGPtr<TGDBDocument> self(&document);
    // The format must also be able to read, as the document will belong to this file and has to be
    // opened from it again.
    const Translators formats = Chosen([&](const TGFileTranslatorBase& translator) {
        return translator.Reads() && translator.Writes() &&
               translator.DocumentKind() == document.DocumentKind();
    });
    const PanelResult chosen =
        RunPanel("Save As", QFileDialog::AcceptSave, formats,
                 suggested.isEmpty() ? BesideFile(document, document.DisplayName()) : suggested);
    if (chosen.paths.isEmpty() || !self)
        return false;
    const QString path = QFileInfo(chosen.paths.front()).absoluteFilePath();
    // The state is taken after the panel has closed, so a file that was chosen there is replaced
    // without the question about changes. Later changes still raise it.
    return !IsOpenElsewhere(document, QFileInfo(path)) &&
           Save(document, path, FormatOf(path, chosen, formats), Platform::FileState::Of(path));
}

bool SaveCopy(TGDocument& document)
{
    // An untitled document may have no translator, and its database then supplies one.
    return WriteElsewhere(document, "Save a Copy", LocalizedText("%1 copy").arg(BaseName(document)),
                          document.translator() ? document.translator() : document.DB()->Translator());
}

bool SavePDF(TGDocument& document)
{
    SayWhichReferencesChanged(document.DB());
    const TGFileTranslator::Format format{.name = u"PDF"_qs, .extensions = {u"pdf"_qs}, .write = WritePDF};
    return WriteElsewhere(document, "Save as PDF", BaseName(document),
                          std::make_shared<TGFileTranslator>(format));
}

QString BesideFile(const TGDocument& document, const QString& name)
{
    const QString& own = document.filePath();
    if (own.isEmpty())
        return name;
    // Both conditions are needed: a writable file in the temporary folder is treated like one
    // elsewhere.
    const bool isAttachment = IsTemporary(own) && !QFileInfo(own).isWritable();
    return (isAttachment ? QDir::home() : QFileInfo(own).dir()).filePath(name);
}

bool CanExport(const TGDocument& document, const TGFileTranslatorBase& translator)
{
    // A drawing can go to a writer of either kind, a library only to one for libraries.
    return translator.Writes() && (document.DocumentKind() == TGDBDocument::Kind::drawing ||
                                   translator.DocumentKind() == document.DocumentKind());
}

bool ExportDocument(TGDocument& document, std::shared_ptr<TGFileTranslatorBase> translator)
{
    return WriteElsewhere(document, "Export", BaseName(document), translator);
}

void DuplicateDocument(TGDocument& document)
{
    // The folder and the file in it are deleted when this function returns. The copy has been read
    // into memory by then, and OpenUntitled has dropped its path.
    const QTemporaryDir folder;
    const Translator format = document.DB()->Translator();
    const QString path = folder.filePath(LocalizedText("%1 copy").arg(BaseName(document)) + u'.' +
                                         format->Extensions().front());
    TGDrawingToolBase::drawingWillBeSaved(*document.DB());
    if (!Write(document, path, format))
        return;
    if (TGDocument* const copy = OpenUntitled(path))
        copy->DB()->NoteChange(); // marks it as changed, since it is saved nowhere
}
