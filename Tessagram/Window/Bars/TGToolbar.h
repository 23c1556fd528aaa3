#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QToolBar>

class QToolButton;
class TGDrawingDocument;
class TGNudgeToolbarItem;

/// The toolbar: buttons for the most frequent commands, the zoom, and the nudge distance. Each button has the
/// effect and the state of its menu item.
class TGToolbar : public QToolBar, private Form
{
public:
    explicit TGToolbar(TGPtr<TGDB> db);

    void toggleShown();
    void showZoom(double zoom);
    /// For changes that the drawing doesn't announce.
    using Form::Refresh;

protected:
    bool event(QEvent* event) override;

private:
    TGDrawingDocument* document() const;
    void addCommand(qint64 command, const char* title, const char* picture);
    void addZoomItem();
    void addNudgeItem();
    void showKeysInTips();
    void DidRefresh() override;

    std::vector<QAction*> mCommandItems; ///< data() is the number of the command
    QToolButton* mZoomPopup = nullptr;
    TGNudgeToolbarItem* const mNudgeItem;
};
