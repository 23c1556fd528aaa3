#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QToolBar>

class QToolButton;
class TGDrawingDocument;
class TGNudgeToolbarItem;

/// Buttons for the commands that are given most, the zoom, and the nudge distance. A button does what its
/// menu item does, and is enabled when that is.
class TGToolbar : public QToolBar, private Form
{
public:
    explicit TGToolbar(TGPtr<TGDB> db);

    void toggleShown();
    void showZoom(double zoom);
    /// For changes that the drawing does not announce.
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

    std::vector<QAction*> mCommandItems; ///< each has the number of its command as data
    QToolButton* mZoomPopup = nullptr;
    TGNudgeToolbarItem* const mNudgeItem;
};
