#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QMainWindow>

#include <functional>

/// Also out of the task bar.
void BringToFront(QWidget& window);

/// The window of a document, which owns it: it bears the document's name, has the menus, and asks before it
/// closes.
class DocumentWindow : public QMainWindow
{
public:
    explicit DocumentWindow(TGPtr<TGDBDocument> document);

    TGPtr<TGDBDocument> document() const { return mDocument; }
    TGPtr<TGDB> db() const { return mDocument ? mDocument->DB() : nullptr; }

    /// Asked when the user closes the window; answers false to keep it open. The window only hides: whoever
    /// owns it lets it go later.
    void setCloseHandler(std::function<bool()> mayClose) { mMayClose = std::move(mayClose); }

    /// The title is the document's name, with a mark while the window counts as modified.
    void synchronizeWindowTitleWithDocumentName();

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    TGPtr<TGDBDocument> mDocument;
    std::function<bool()> mMayClose;
};
