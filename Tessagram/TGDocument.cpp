/*
 * Keeps a drawing together with its undo steps, name and file, and works out whether it has
 * unsaved changes. That answer joins a count of reported changes, the place among the document's
 * own undo steps and the drawing's own flag. Undo and redo of a drawing operation register each
 * other, so one step can go back and forth.
 */
#include "Tessagram/TGDocument.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"

#include <QFileInfo>

namespace {

/// One that no open document has.
QString UntitledName()
{
    const auto isTaken = [](const QString& name) {
        const auto& documents = TGDBDocument::OpenDocuments();
        return std::any_of(documents.begin(), documents.end(),
                           [&](const TGDBDocument* document) { return document->DisplayName() == name; });
    };
    const QString untitled = LocalizedText(QStringLiteral("Untitled"));
    QString name = untitled;
    // With "Untitled" and "Untitled 3" open, the first free name is "Untitled 2": gaps are filled.
    for (int number = 2; isTaken(name); ++number)
        name = QStringLiteral("%1 %2").arg(untitled).arg(number);
    return name;
}

/// New drawings lie as screens do, on the paper of the user's country.
Platform::PrintInfo LyingSheet()
{
    Platform::PrintInfo info = Platform::PrintInfo::Shared();
    info.format.orientation = Platform::PageFormat::Orientation::Landscape;
    return info;
}

} // namespace

TGDocument::TGDocument(Kind kind) : mKind(kind), mPrintInfo(LyingSheet()), mDB(std::make_unique<TGDB>(this))
{
    mDisplayName = UntitledName(); // this document is among the open ones already
    // What a new drawing begins with is no change.
    mDB->SetBeenSaved(true);
    mDB->SetBeenSaved(false);
}

TGDocument::~TGDocument()
{
    // Members are destroyed in reverse order, so otherwise the names and the translator would be
    // gone before the drawing. DB() already returns null while the drawing is being destroyed, as
    // reset() clears the pointer first.
    mDB.reset(); // while this is still the document that it can ask
}

TGPtr<TGDB> TGDocument::DB() const
{
    return mDB.get();
}

void TGDocument::setUndoManager(Platform::UndoManager* manager)
{
    // The document does not own this manager, so pass null before the manager is destroyed.
    mUndoManager = manager ? manager : &mOwnUndoManager;
}

void TGDocument::setFile(const QString& path, std::shared_ptr<TGFileTranslatorBase> translator)
{
    mFilePath = path;
    mTranslator = std::move(translator);
    mDisplayName = QFileInfo(path).fileName();
}

void TGDocument::UpdateChangeCount(TGDocumentChange change)
{
    switch (change) {
    case TGDocumentChange::done:
    case TGDocumentChange::redone:
        ++mOtherChanges;
        break;
    case TGDocumentChange::undone:
        // The count may go below zero: undoing an older change right after a clear gives -1, which
        // is an edit too.
        --mOtherChanges;
        break;
    case TGDocumentChange::cleared:
        mOtherChanges = 0;
        // Taken from the document's own manager even while another is set, as isEdited() compares
        // with that one.
        mSavedPlace = mOwnUndoManager.Place();
        break;
    }
}

bool TGDocument::isEdited() const
{
    return mOtherChanges != 0 || mOwnUndoManager.Place() != mSavedPlace || mDB->ChangedSinceSave();
}

void TGDocument::UndoTGDBOperation(TGPtr<TGDB> db)
{
    mUndoManager->Register([document = TGPtr<TGDBDocument>(this), db] { document->RedoTGDBOperation(db); });
    db->Undo();
}

void TGDocument::RedoTGDBOperation(TGPtr<TGDB> db)
{
    mUndoManager->Register([document = TGPtr<TGDBDocument>(this), db] { document->UndoTGDBOperation(db); });
    db->Redo();
}
