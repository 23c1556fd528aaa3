#pragma once

#include "Platform/NotificationCenter.h"
#include "Platform/PrintInfo.h"
#include "Platform/ReplaceFile.h"
#include "Platform/UndoManager.h"
#include "Tessagramdb/DB/TGDBApplication.h"
#include "Tessagramdb/DB/TGUUID.h"

#include <QObject>
#include <QString>
#include <QTimer>

#include <array>
#include <memory>
#include <utility>

class DocumentWindow;
class TGFileTranslatorBase;

/// Posted after a step was undone or redone, and has selected the objects that it restored. The sender is the
/// drawing's DBValue(). "number" tells whether the number of objects has changed.
inline const QString kHistoryDidMoveNotification = QStringLiteral("TGHistoryDidMoveNotification");

/// A document. It owns a drawing, its window, its undo steps and its print settings, and knows its file. It
/// deletes itself after its window has been closed, so keep a TGPtr<TGDBDocument> over any call that
/// processes events.
class TGDocument : public QObject, public TGDBDocument
{
public:
    explicit TGDocument(Kind kind);
    ~TGDocument() override;

    TGPtr<TGDB> DB() const override;
    Kind DocumentKind() const override { return mKind; }
    Platform::PrintInfo* PrintInfo() override { return &mPrintInfo; }
    Platform::UndoManager* UndoManager() override { return mUndoManager; }
    /// Sets a separate undo manager while a text is edited. Null restores the document's own.
    void setUndoManager(Platform::UndoManager* manager);
    QString DisplayName() const override { return mDisplayName; }
    void UpdateChangeCount(TGDocumentChange change) override;
    void UndoTGDBOperation(TGPtr<TGDB> db) override;
    void RedoTGDBOperation(TGPtr<TGDB> db) override;

    /// The document's file, and the translator that reads and writes it. Both are empty if the document was
    /// never saved, or can't be saved in the format in which it was opened.
    const QString& filePath() const { return mFilePath; }
    const std::shared_ptr<TGFileTranslatorBase>& translator() const { return mTranslator; }
    void setFile(const QString& path, std::shared_ptr<TGFileTranslatorBase> translator)
    {
        setFile(path, std::move(translator), Platform::FileState::Of(path));
    }
    /// `state` must describe the bytes that the drawing was read from, so get it before reading the file.
    void setFile(const QString& path, std::shared_ptr<TGFileTranslatorBase> translator,
                 const Platform::FileState& state);
    /// The state that the file has if nobody else has written it.
    Platform::FileState fileState() const;
    /// Whether somebody else has written or deleted the file. Only for a document with a file.
    bool isFileChanged() const;
    /// The name for titles and questions. While another open document has the same name, adds the folders
    /// that distinguish them.
    QString distinctName() const;
    /// For a document without a file.
    void setDisplayName(const QString& name) { mDisplayName = name; }

    /// Whether the document has unsaved changes.
    bool isEdited() const { return mGaveChangesUp || hasNewChanges(); }
    /// Whether saving would store anything new: changes, display settings, or the whole document if somebody
    /// else has written the file. Only for a document with a file.
    bool isWorthSaving() const;
    /// Resets hasNewChanges(). isEdited() stays true until the document is saved.
    void giveChangesUp();
    bool hasNewChanges() const;

    /// Makes the window. Call synchronizeUIWithDB() afterwards to show the drawing.
    virtual void makeWindowControllers() = 0;
    /// Updates the window. Call it after reading or replacing the drawing.
    virtual void synchronizeUIWithDB();
    QWidget* Window() const override;

    // For the Edit menu.
    virtual bool hasSelection() const = 0;
    virtual bool canRedo() const;
    virtual void cut() = 0;
    virtual void copy() = 0;
    virtual void paste() = 0;
    virtual void clear() = 0;

protected:
    void setWindow(std::unique_ptr<DocumentWindow> window);
    /// Updates the window's title and its modified mark when the program is idle.
    void markEditedSoon() { mMarkTimer.start(0); }

private:
    using Display = std::pair<std::array<int, 11>, TGUUID>;

    static Display DisplayOf(const TGDB& db);
    void forgetSettingChanges();
    void markEdited();
    void remindToSave();

    Kind mKind;
    Platform::PrintInfo mPrintInfo;
    Platform::UndoManager mOwnUndoManager;
    Platform::UndoManager* mUndoManager = &mOwnUndoManager;
    std::unique_ptr<TGDB> mDB;
    QString mFilePath;
    QString mDisplayName;
    std::shared_ptr<TGFileTranslatorBase> mTranslator;
    mutable Platform::FileState mFileState; ///< updated when the file's date changes but not its content
    quint64 mSavedPlace = 0;                ///< the position in the undo history at the last save
    int mOtherChanges = 0;
    Display mSavedDisplay{};
    bool mGaveChangesUp = false;
    std::unique_ptr<DocumentWindow> mWindow;
    Platform::NotificationObserver mStepObserver;
    Platform::NotificationObserver mChangeObserver;
    QTimer mMarkTimer;
    QTimer mReminderTimer{this};
    double mEditedSince = 0; ///< time of the first unsaved change or the last reminder; 0 without changes
};
