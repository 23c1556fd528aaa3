#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QMainWindow>

#include <functional>

/// Also restores a minimized window.
void BringToFront(QWidget& window);

/// The window of a document, which owns it. It shows the document's name, has the menus, and asks before
/// closing.
class DocumentWindow : public QMainWindow
{
public:
    explicit DocumentWindow(TGPtr<TGDBDocument> document);

    TGPtr<TGDBDocument> document() const { return mDocument; }
    TGPtr<TGDB> db() const { return mDocument ? mDocument->DB() : nullptr; }

    /// Called when the user closes the window. Return false to keep it open. The window is only hidden: its
    /// owner must delete it.
    void setCloseHandler(std::function<bool()> mayClose) { mMayClose = std::move(mayClose); }

    /// Shows the document's name as the title. Qt marks it while the window is modified.
    void synchronizeWindowTitleWithDocumentName();

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    TGPtr<TGDBDocument> mDocument;
    std::function<bool()> mMayClose;
};
