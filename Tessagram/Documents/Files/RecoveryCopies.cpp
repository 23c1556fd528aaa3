/*
 * Keeps a copy of unsaved work on disk and offers it after a program has ended by force. Renew
 * writes the document into a temporary folder, which a lock file marks as belonging to a running
 * program. In an orderly end, the destructors of Kept remove the lock and the folder; after a
 * forced end both stay behind. OfferRecoveredDocuments then takes the locks that nobody holds any
 * more, and opens or deletes what lies beside them.
 */
#include "Tessagram/Documents/Files/RecoveryCopies.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/ApplicationFiles.h"
#include "Platform/Input/InputState.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/LocalizedText.h"

#include <QDir>
#include <QLocale>
#include <QUrl>

#include <utility>

using std::chrono::steady_clock;

namespace {

constexpr std::chrono::minutes kPeriod(1);
constexpr std::chrono::milliseconds kUnnoticed(100);

const QString kLock = u"lock"_qs;

QDir FolderOfAll()
{
    return FindSecondaryPreferencesFolderURL(u"Not Saved"_qs, true).toLocalFile();
}

/// It holds as long as the program runs that has taken it, however long that is.
std::unique_ptr<QLockFile> LockOf(const QString& folder)
{
    auto lock = std::make_unique<QLockFile>(QDir(folder).filePath(kLock));
    // Zero turns off the age limit, by which QLockFile would otherwise give up a lock after 30
    // seconds. A lock whose process has ended can still be taken over.
    lock->setStaleLockTime(0);
    return lock;
}

} // namespace

// The order of the members matters: the lock's path comes from the folder, and on destruction the
// lock goes before the folder that contains it.
RecoveryCopy::Kept::Kept() : folder(FolderOfAll().filePath(u"XXXXXX"_qs)), lock(LockOf(folder.path()))
{
    lock->tryLock(0);
}

void RecoveryCopy::Renew(TGDocument& document)
{
    const quint64 state = document.UndoManager()->Place();
    const steady_clock::time_point begin = steady_clock::now();
    const quint64 events = Platform::InputState::EventCount();
    // The count is stored even if this call returns early, so the next call compares with this one
    // and not with the last copy.
    const bool isAtWork = std::exchange(mEventsBefore, events) != events;
    // If the last copy took 300 ms, this waits for a call without new input since the one before;
    // after one of 40 ms it doesn't. Before the first copy the time taken is zero, so that one
    // doesn't wait for the hands.
    if (begin < mNextTime || (mKept && mKept->state == state) || (isAtWork && mTaken > kUnnoticed))
        return;
    if (!mKept)
        mKept.emplace();
    const TGPtr<TGDB> db = document.DB();
    const auto translator = db->Translator();
    // OfferRecoveredDocuments gets the document's name back from this file name.
    const QString name = WithoutExtension(document.DisplayName()) + u'.' + translator->Extensions().front();
    const QString path = mKept->folder.filePath(name);
    NoteWaysToReferences(db, path);
    Platform::Error error;
    // The state moves on only if the copy was written, so a failed one is tried again after the
    // pause.
    if (mKept->folder.isValid() &&
        WriteFileWithXTNLTranslator(translator, db, QUrl::fromLocalFile(path), &error))
        mKept->state = state;
    else
        TGLogError("There is no recovery copy of %s: %s", qUtf8Printable(name), qUtf8Printable(error.text));
    mTaken = steady_clock::now() - begin;
    // A copy begun at 10:00:00 that took 2 seconds is followed by the next at 10:01:02 at the
    // earliest.
    mNextTime = begin + mTaken + kPeriod;
}

void OfferRecoveredDocuments()
{
    std::vector<std::unique_ptr<QLockFile>> locks; // so that only one program asks
    QStringList files, names;
    const QDir all = FolderOfAll();
    for (const QFileInfo& folder : all.entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Time)) {
        auto lock = LockOf(folder.filePath());
        // Fails while the program that left the folder still runs, so its copies aren't offered
        // here.
        if (!lock->tryLock(0))
            continue;
        for (const QFileInfo& file : QDir(folder.filePath()).entryInfoList(QDir::Files)) {
            if (file.fileName() == kLock)
                continue;
            files.append(file.filePath());
            names.append(u'“' + WithoutExtension(file.fileName()) + u'”');
        }
        locks.push_back(std::move(lock));
    }
    if (files.isEmpty())
        return;
    constexpr short kOpen = 1, kDelete = 2;
    const short answer = TGStandardAlert3(
        0,
        LocalizedText("Tessagram ended before %1 could be saved.").arg(QLocale().createSeparatedList(names)),
        LocalizedText("It can be opened as it was up to a minute before."), LocalizedText("Open"),
        LocalizedText("Delete"), LocalizedText("Later"));
    for (const QString& file : files) {
        TGDocument* const document = answer == kOpen ? OpenUntitled(file) : nullptr;
        if (document) {
            document->DB()->NoteChange(); // nothing else holds it
            // Comes before the old folder is removed below.
            document->keepRecoveryCopy();
        }
        // After Later, or if a file couldn't be opened, its folder stays and can be offered at the
        // next start.
        if (document || answer == kDelete)
            QFileInfo(file).dir().removeRecursively();
    }
}
