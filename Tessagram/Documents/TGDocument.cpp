/*
 * Keeps a document's drawing, window, file and undo steps together, and works out whether anything
 * is unsaved. Changes are found in three places: the position in the undo history, a counter for
 * other changes, and the drawing's own flag for settings. Notifications from the drawing start a
 * timer that runs markEdited() from the event loop, which updates the window's title and the
 * reason against logging out. A second timer does the same periodically and may ask the user to
 * save. UpdateChangeCount() with `cleared` makes the present state the one to compare with.
 */
#include "Tessagram/Documents/TGDocument.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Clock.h"
#include "Platform/Input/InputState.h"
#include "Platform/Termination.h"
#include "Platform/X11Windows.h"
#include "Tessagram/Application/KeyDispatch.h"
#include "Tessagram/Documents/DistinctName.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Documents/Files/CloseDocuments.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/PlugIns.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QFileInfo>

#include <algorithm>
#include <chrono>
#include <utility>

namespace {

constexpr std::chrono::seconds kReminderPeriod(5);

/// A name that no open document has.
QString UntitledName()
{
    const auto isTaken = [](const QString& name) {
        const auto& documents = TGDBDocument::OpenDocuments();
        return std::any_of(documents.begin(), documents.end(),
                           [&](const TGDBDocument* document) { return document->DisplayName() == name; });
    };
    const QString untitled = LocalizedText(QStringLiteral("Untitled"));
    QString name = untitled;
    // The first name has no number, so the sequence is "Untitled", "Untitled 2", "Untitled 3",
    // until one is free.
    for (int number = 2; isTaken(name); ++number)
        name = QStringLiteral("%1 %2").arg(untitled).arg(number);
    return name;
}

/// New drawings are in landscape format, like screens, on the default paper of the user's country.
Platform::PrintInfo LyingSheet()
{
    Platform::PrintInfo info = Platform::PrintInfo::Shared();
    info.format.orientation = Platform::PageFormat::Orientation::Landscape;
    return info;
}

/// Saves them after the window has disappeared, and only once if several drawings close together.
void SaveSettingsSoon()
{
    static bool isDue = false;
    // exchange() returns the old value, so the first call goes on and later ones return here until
    // the timer has fired.
    if (std::exchange(isDue, true))
        return;
    QTimer::singleShot(0, qApp, [] {
        // Cleared before posting, so that a request made by an observer starts a new timer and
        // isn't lost.
        isDue = false;
        Platform::NotificationCenter::Default().Post(kSaveSettingsNotification);
    });
}

} // namespace

TGDocument::TGDocument(Kind kind) : mKind(kind), mPrintInfo(LyingSheet()), mDB(std::make_unique<TGDB>(this))
{
    mDisplayName = UntitledName(); // must not match this document, which already counts as open
    forgetSettingChanges();        // initial settings are not changes

    // Undo steps and most changes of settings send notifications.
    const auto markSoon = [this](const Platform::Notification&) { markEditedSoon(); };
    auto& center = Platform::NotificationCenter::Default();
    mStepObserver =
        center.Observe(QStringLiteral("TGDBSelectionInfoInvalidNotification"), mDB->DBValue(), markSoon);
    mChangeObserver = center.Observe(QStringLiteral("TGDBChangedNotification"), mDB->DBValue(), markSoon);
    // Each start(0) restarts the timer, so a burst of notifications leads to a single
    // markEdited().
    mMarkTimer.setSingleShot(true);
    connect(&mMarkTimer, &QTimer::timeout, this, &TGDocument::markEdited);
    connect(&mReminderTimer, &QTimer::timeout, this, &TGDocument::remindToSave);
    mReminderTimer.setObjectName(QStringLiteral("reminder"));
    mReminderTimer.start(kReminderPeriod);
}

TGDocument::~TGDocument()
{
    // They may still use this document, so they must be deleted before it.
    mWindow.reset();
    mDB.reset();
}

TGPtr<TGDB> TGDocument::DB() const
{
    return mDB.get();
}

void TGDocument::setUndoManager(Platform::UndoManager* manager)
{
    // hasNewChanges() reads mOwnUndoManager directly, so steps in a separate manager for text
    // don't move the place that it compares.
    mUndoManager = manager ? manager : &mOwnUndoManager;
}

void TGDocument::setFile(const QString& path, std::shared_ptr<TGFileTranslatorBase> translator,
                         const Platform::FileState& state)
{
    mFilePath = path;
    mTranslator = std::move(translator);
    mDisplayName = QFileInfo(path).fileName();
    mFileState = state;
    if (mWindow)
        Platform::TellFileOfWindow(*mWindow, path, state);
    for (TGDBDocument* const each : OpenDocuments()) // another title may have to show its folder
        if (auto* const document = dynamic_cast<TGDocument*>(each))
            document->markEditedSoon();
}

QString TGDocument::distinctName() const
{
    return mFilePath.isEmpty() ? mDisplayName : DistinctName(mFilePath, OpenFiles());
}

Platform::FileState TGDocument::fileState() const
{
    // Brings the state up to date first. The result of Follow() is ignored here; isFileChanged()
    // is the function that reports it.
    mFileState.Follow(mFilePath);
    return mFileState;
}

bool TGDocument::isFileChanged() const
{
    return !mFileState.Follow(mFilePath);
}

void TGDocument::UpdateChangeCount(TGDocumentChange change)
{
    switch (change) {
    case TGDocumentChange::done:
    case TGDocumentChange::redone:
        ++mOtherChanges;
        break;
    case TGDocumentChange::undone:
        // Can become negative: undoing a change that was made before the last save gives -1. This
        // counts as a change too, since hasNewChanges() tests for any value but 0.
        --mOtherChanges;
        break;
    case TGDocumentChange::cleared:
        mOtherChanges = 0;
        // The drawing's flag for settings is not reset here, so hasNewChanges() can stay true
        // afterwards. giveChangesUp() resets that flag itself.
        mSavedPlace = mOwnUndoManager.Place();
        mSavedDisplay = DisplayOf(*mDB);
        mGaveChangesUp = false;
        break;
    }
}

void TGDocument::giveChangesUp()
{
    // Must be read before the calls below, which reset what isEdited() looks at. The `cleared`
    // case also sets mGaveChangesUp to false, so the value can be stored only after it.
    const bool wasEdited = isEdited();
    forgetSettingChanges();
    UpdateChangeCount(TGDocumentChange::cleared);
    mGaveChangesUp = wasEdited;
    markEditedSoon();
}

/// SetBeenSaved(true) clears the flag for changed settings. Undo steps are counted separately.
void TGDocument::forgetSettingChanges()
{
    const bool wasSaved = mDB->BeenSaved();
    mDB->SetBeenSaved(true);
    mDB->SetBeenSaved(wasSaved);
}

bool TGDocument::hasNewChanges() const
{
    return mOtherChanges != 0 || mOwnUndoManager.Place() != mSavedPlace || mDB->ChangedSinceSave();
}

/// The display settings, the current layer and the sheet. Changing them never asks the user to save, but
/// saving the document stores them. The zoom and the window's position are excluded, since they change all
/// the time.
TGDocument::Display TGDocument::DisplayOf(const TGDB& db)
{
    // The number of values must match the array size in Display. A value too many doesn't compile,
    // but a missing one would silently become 0.
    return {{db.RulerOn(), db.GridOn(), db.WYSIWYG(), db.GuidelinesVisible(), db.SidebarVisible(),
             db.ShowPosition(), db.PositionMode(), db.ObjectSnap(), db.GridSnap(), db.SnapAllVisibleLayers(),
             int(db.CurrentLayerIndex())},
            db.CurrentSheet()};
}

bool TGDocument::isWorthSaving() const
{
    // The file is checked only if the document has no unsaved changes, and the display settings
    // only if the file is unchanged too.
    return isEdited() || isFileChanged() || DisplayOf(*mDB) != mSavedDisplay;
}

namespace {

void PostHistoryDidMove(TGDB& db, long step)
{
    Platform::NotificationCenter::Default().Post(kHistoryDidMoveNotification, db.DBValue(),
                                                 {{u"number"_qs, StepChangedTheirNumber(db, step)}});
}

} // namespace

void TGDocument::UndoTGDBOperation(TGPtr<TGDB> db)
{
    // Undo and redo each register the other, so a step can be taken back and forth any number of
    // times.
    mUndoManager->Register([document = TGPtr<TGDBDocument>(this), db] { document->RedoTGDBOperation(db); });
    db->Undo();
    // Undo() has already moved `current` back, so the step that was undone is the next one. If
    // `current` goes from 5 to 4, step 5 is reported. After a redo, `current` is itself the step.
    PostHistoryDidMove(*db, db->UndoRec().current + 1);
}

void TGDocument::RedoTGDBOperation(TGPtr<TGDB> db)
{
    mUndoManager->Register([document = TGPtr<TGDBDocument>(this), db] { document->UndoTGDBOperation(db); });
    db->Redo();
    PostHistoryDidMove(*db, db->UndoRec().current);
}

bool TGDocument::canRedo() const
{
    return mUndoManager->CanRedo();
}

// The window

void TGDocument::setWindow(std::unique_ptr<DocumentWindow> window)
{
    mWindow = std::move(window);
    mWindow->setCloseHandler([this] {
        if (!MayClose(*this))
            return false;
        // This handler is called by the window, which the document owns. Deleting the document at
        // once would destroy the window while it is still closing.
        deleteLater();
        SaveSettingsSoon();
        return true;
    });
}

QWidget* TGDocument::Window() const
{
    return mWindow.get();
}

void TGDocument::synchronizeUIWithDB()
{
    markEdited();
}

// Unsaved changes

void TGDocument::markEdited()
{
    if (!mWindow)
        return;
    mWindow->synchronizeWindowTitleWithDocumentName();
    if (mWindow->isWindowModified() != isEdited()) // Qt writes the title again even without a change
        mWindow->setWindowModified(isEdited());
    const bool isBeingDrawn = TGDrawingToolBase::toolInSession() && CurrentToolDraws(); // such as a polygon
    // Logging out concerns the whole program, so this asks all documents and not just this one. It
    // uses hasNewChanges() instead of isEdited(), so changes that were given up no longer count.
    const bool isUnsaved =
        FindDocument(&TGDocument::hasNewChanges) || EditTextWindow::runningController() || isBeingDrawn;
    Platform::SetReasonAgainstLogout(isUnsaved ? LocalizedText(QStringLiteral("There are unsaved changes."))
                                               : QString());
}

void TGDocument::remindToSave()
{
    // Catches what sends no notification, such as some changes of settings or a polygon that has
    // just been started.
    markEdited();
    const double now = Platform::Time();
    if (!isEdited()) {
        mEditedSince = 0;
        return;
    }
    if (mEditedSince == 0)
        mEditedSince = now;
    const double delay = TGUserDefaults::SaveDelay();
    // If changes are noticed at time 1000 and the delay is 600, the question is due from 1600. A
    // delay of 0 turns it off, like the preference.
    const bool isDue = TGUserDefaults::SavePrompt() && delay > 0 && now - mEditedSince >= delay;
    const bool isAtWork = AppInTool() || IsTextField(QApplication::focusWidget()) ||
                          Platform::InputState::HeldButtons() != Qt::NoButton;
    const bool isInOtherProgram = !QApplication::activeWindow();
    // Only postpones a question that is due: mEditedSince stays as it is, so a later tick of the
    // timer asks once the user is free.
    if (!isDue || AppIsModal() || isAtWork || isInOtherProgram)
        return;
    mEditedSince = now; // the timer continues during the question
    const TGPtr<TGDBDocument> self(this);
    const bool save =
        TGStandardAlert2(1, LocalizedText(QStringLiteral("“%1” has unsaved changes.")).arg(distinctName()),
                         {}, LocalizedText(QStringLiteral("Save")), LocalizedText(QStringLiteral("Not Now")));
    // The document may have been deleted while the question was open. `self` is then null, and no
    // member may be used.
    if (save && self)
        SaveDocument(*this);
}
