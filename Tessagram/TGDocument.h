#pragma once

#include "Platform/PrintInfo.h"
#include "Platform/UndoManager.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QObject>
#include <QString>

#include <memory>

class TGFileTranslatorBase;

/// A document: it owns one drawing, its undo steps and how it prints, and knows the file that holds it. It
/// frees itself once its window has closed, so whoever keeps one over a call that runs events keeps a
/// TGPtr<TGDBDocument>.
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
    void setFile(const QString& path, std::shared_ptr<TGFileTranslatorBase> translator);
    /// For a document without a file.
    void setDisplayName(const QString& name) { mDisplayName = name; }

    /// There is something that a save would keep.
    bool isEdited() const;

private:
    Kind mKind;
    Platform::PrintInfo mPrintInfo;
    Platform::UndoManager mOwnUndoManager;
    Platform::UndoManager* mUndoManager = &mOwnUndoManager;
    std::unique_ptr<TGDB> mDB;
    QString mFilePath;
    QString mDisplayName;
    std::shared_ptr<TGFileTranslatorBase> mTranslator;
    quint64 mSavedPlace = 0; ///< among the undo steps
    int mOtherChanges = 0;
};
