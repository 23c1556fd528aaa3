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

/// A step was undone or redone, and has selected what it brought back. The sender is the drawing's value;
/// "number" tells whether there are more or fewer objects now, or only others.
inline const QString kHistoryDidMoveNotification = QStringLiteral("TGHistoryDidMoveNotification");

/// A document: it owns one drawing, its window, its undo steps and how it prints, and knows the file that
/// holds it. It frees itself once its window has closed, so whoever keeps one over a call that runs events
/// keeps a TGPtr<TGDBDocument>.
class TGDocument : public QObject, public TGDBDocument
{
public:
    explicit TGDocument(Kind kind);
    ~TGDocument() override;

    TGPtr<TGDB> DB() const override;
    Kind DocumentKind() const override { return mKind; }
    Platform::PrintInfo* PrintInfo() override { return &mPrintInfo; }
    Platform::UndoManager* UndoManager() override { return mUndoManager; }
    /// A text edit has steps of its own for as long as it runs. Null gives the document its own again.
    void setUndoManager(Platform::UndoManager* manager);
    QString DisplayName() const override { return mDisplayName; }
    void UpdateChangeCount(TGDocumentChange change) override;
    void UndoTGDBOperation(TGPtr<TGDB> db) override;
    void RedoTGDBOperation(TGPtr<TGDB> db) override;

    /// Where the file lies and what reads and writes it. A document that was never saved, or cannot be saved
    /// as it was opened, has neither.
    const QString& filePath() const { return mFilePath; }
    const std::shared_ptr<TGFileTranslatorBase>& translator() const { return mTranslator; }
    void setFile(const QString& path, std::shared_ptr<TGFileTranslatorBase> translator)
    {
        setFile(path, std::move(translator), Platform::FileState::Of(path));
    }
    /// The state is that of the bytes that the drawing holds: it is taken before they are read.
    void setFile(const QString& path, std::shared_ptr<TGFileTranslatorBase> translator,
                 const Platform::FileState& state);
    /// What the file is like as long as nobody else writes it.
    Platform::FileState fileState() const;
    /// Somebody else has written the file since, or it is gone. For a document that has one.
    bool isFileChanged() const;
    /// For a document without a file.
    void setDisplayName(const QString& name) { mDisplayName = name; }

    /// There is something that nobody wants to lose.
    bool isEdited() const { return mGaveChangesUp || hasNewChanges(); }
    /// The file lacks something that was chosen or drawn, or is another one. For a document that has one.
    bool isWorthSaving() const;
    /// From now on only later changes are new. The document stays edited until it is saved.
    void giveChangesUp();
    bool hasNewChanges() const;

    /// Makes the window. It shows what the document holds after synchronizeUIWithDB().
    virtual void makeWindowControllers() = 0;
    /// After the drawing was read or replaced.
    virtual void synchronizeUIWithDB();
    QWidget* Window() const override;

    // What the Edit menu asks of every document.
    virtual bool hasSelection() const = 0;
    virtual bool canRedo() const;
    virtual void cut() = 0;
    virtual void copy() = 0;
    virtual void paste() = 0;
    virtual void clear() = 0;

protected:
    void setWindow(std::unique_ptr<DocumentWindow> window);
    /// The window's title and its mark follow when the program is idle again.
    void markEditedSoon() { mMarkTimer.start(0); }

private:
    using Display = std::pair<std::array<int, 10>, TGUUID>;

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
    mutable Platform::FileState mFileState; ///< follows the file
    quint64 mSavedPlace = 0;                ///< among the undo steps
    int mOtherChanges = 0;
    Display mSavedDisplay{};
    bool mGaveChangesUp = false;
    std::unique_ptr<DocumentWindow> mWindow;
    Platform::NotificationObserver mStepObserver;
    Platform::NotificationObserver mChangeObserver;
    QTimer mMarkTimer;
    QTimer mReminderTimer{this};
    double mEditedSince = 0; ///< or since the last reminder; 0 while there are no changes
};
