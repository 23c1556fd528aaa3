/*
 * Builds a row of command buttons with a zoom popup and a nudge field, and keeps them in step with
 * the drawing. Each button's action carries its command number in data(); clicks, states and tips
 * all look the command up by that number. Notifications about the selection, the tool and the text
 * editor lead to a refresh, as do focus changes and the pointer entering the bar, and DidRefresh
 * then asks for the state of each command. The zoom text is the exception: it changes only when
 * showZoom is called.
 */
#include "Tessagram/Window/Bars/TGToolbar.h"

#include "Platform/ThemedIcon.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/Bars/TGNudgeToolbarItem.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QEvent>
#include <QLabel>
#include <QMenu>
#include <QToolButton>

#include <cmath>

namespace {

constexpr QSize kPictureSize(24, 24);
// In ascending order, since addZoomItem takes the last one as the largest.
constexpr double kZooms[] = {0.1, 0.25, 0.5, 0.75, 1, 1.5, 2, 4, 8, 16};

QString Percentage(double zoom)
{
    // Rounds to a whole percentage, so a zoom of 0.125 is shown as 13%.
    return QString::number(std::llround(zoom * 100)) + u'%';
}

} // namespace

TGToolbar::TGToolbar(TGPtr<TGDB> db)
    : Form(static_cast<QWidget&>(*this), u"TGDrawingWindowController"_qs, Own),
      mNudgeItem(new TGNudgeToolbarItem(db))
{
    setObjectName(u"toolbar"_qs);
    setWindowTitle(WindowText("Toolbar"));
    setMovable(false);
    setIconSize(kPictureSize);
    // Keeps a right-click from being passed on to the parent, where a main window would offer to
    // hide its toolbars.
    setContextMenuPolicy(Qt::PreventContextMenu);
    layout()->setContentsMargins({});

    addCommand(cmdUndo, "Undo", "Window/Undo");
    addCommand(cmdRedo, "Redo", "Window/Redo");
    addSeparator();
    addCommand(cmdZoomOut, "Zoom Out", "Window/ZoomOut");
    addZoomItem();
    addCommand(cmdZoomIn, "Zoom In", "Tools/Zoom");
    addCommand(cmdReduceToFitDrawing, "Fit Drawing", "Window/Fit");
    addSeparator();
    addCommand(cmdToggleObjectSnap, "Snap to Objects", "Window/ObjectSnap");
    addCommand(cmdToggleGridSnap, "Snap to Grid", "Window/GridSnap");
    addSeparator();
    addCommand(cmdGroup, "Group", "Window/Group");
    addCommand(cmdUngroup, "Ungroup", "Window/Ungroup");
    addCommand(cmdBringToFront, "Bring to Front", "Window/ToFront");
    addCommand(cmdSendToBack, "Send to Back", "Window/ToBack");
    addSeparator();
    addCommand(cmdRotateLeft, "Rotate Left", "Window/RotateLeft");
    addCommand(cmdRotateRight, "Rotate Right", "Window/RotateRight");
    addCommand(cmdFlipHorizontal, "Flip Horizontal", "Window/FlipHorizontal");
    addCommand(cmdFlipVertical, "Flip Vertical", "Window/FlipVertical");
    addSeparator();
    addNudgeItem();
    addCommand(cmdToggleSidebar, "Sidebar", "Window/Sidebar");

    FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
    FollowDrawing(u"TGDBSelectionInfoChangedNotification"_qs);
    Follow(kToolDidChangeNotification);
    Follow(EditTextWindow::kChangedNotification);
    // Undo applies to the text field with the keyboard focus.
    connect(
        qApp, &QApplication::focusChanged, this, [this] { Refresh(); }, Qt::QueuedConnection);
    // Comes after all items have been added, since DidRefresh goes through them.
    setDb(db);
}

TGDrawingDocument* TGToolbar::document() const
{
    return TGDrawingDocument::Find(db());
}

void TGToolbar::addCommand(qint64 command, const char* title, const char* picture)
{
    // "Window/Undo" becomes ":/Tessagram/Window/Undo.svg", a path in the Qt resources.
    const QIcon icon = Platform::ThemedIcon(u":/Tessagram/%1.svg"_qs.arg(QLatin1String(picture)));
    // The lambda looks up the document at the time of the click, rather than keeping a pointer to
    // it from the time of construction.
    QAction* const item = addAction(icon, WindowText(title), this,
                                    [this, command] { Act([&] { PerformCommand(command, document()); }); });
    item->setData(command);
    // Only a command that has an isOn function can show a check mark. The command must be in the
    // table, since the result of FindCommand is used without a test. A click toggles a checkable
    // action by itself; the next DidRefresh sets it to the command's real state.
    item->setCheckable(bool(FindCommand(command)->isOn));
    mCommandItems.push_back(item);
}

void TGToolbar::addZoomItem()
{
    mZoomPopup = NewBarPopup(u"zoomPopup"_qs, Percentage(kZooms[std::size(kZooms) - 1]), [this](QMenu& menu) {
        for (const double zoom : kZooms) {
            // The limits are those of the drawing when the menu is filled. With limits of 0.2 and
            // 10, the menu would offer 25% to 800%.
            if (zoom >= db()->MinZoom() && zoom <= db()->MaxZoom())
                menu.addAction(Percentage(zoom), this, [this, zoom] { document()->zoomTo(zoom); });
        }
    });
    Describe(*mZoomPopup, WindowText("Zoom"));
    addWidget(mZoomPopup);
}

/// Takes the free space, so that later items are at the far end.
void TGToolbar::addNudgeItem()
{
    auto* const item = new QWidget;
    item->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    auto* const line = new QHBoxLayout(item);
    line->setContentsMargins(fontMetrics().averageCharWidth(), 0, 0, 0);
    line->addWidget(new QLabel(WindowText("Nudge:")));
    // The field was created without a parent. The layout makes it a child of this item, and
    // addWidget below makes the item a child of the toolbar, which then deletes both.
    line->addWidget(mNudgeItem);
    // Keeps the label and the field together at the left of the free space.
    line->addStretch();
    addWidget(item);
}

void TGToolbar::toggleShown()
{
    // Comes before hiding, because Qt moves the focus to some other widget by itself when the one
    // that has it is hidden.
    TakeKeyboardOutOf(*this);
    // isHidden() tells whether the bar itself was hidden, whereas isVisible() would also be false
    // while its window is not shown. After this line it gives the new state, which is what gets
    // saved.
    setVisible(isHidden());
    TGUserDefaults::SetDisplayToolbar(!isHidden());
}

void TGToolbar::showZoom(double zoom)
{
    mZoomPopup->setText(Percentage(zoom));
}

void TGToolbar::DidRefresh()
{
    TGDrawingDocument* const owner = document();
    if (!owner || !owner->drawingWindowController())
        return;
    // Each press of the Selection Tool is an entry that Undo could cancel, and a frame ignores the grid.
    // These three buttons would blink with each click.
    const TGDrawingToolBase* const entry = TGDrawingToolBase::toolInSession();
    // Without an entry in progress, this is false and all buttons are updated.
    const bool isSelecting = entry && entry->toolID() == selectionToolID;
    for (QAction* item : mCommandItems) {
        const qint64 command = item->data().toLongLong();
        if (isSelecting && (command == cmdUndo || command == cmdRedo || command == cmdToggleGridSnap))
            continue;
        const CommandState state = StateOfCommand(command, owner);
        item->setEnabled(state.isEnabled);
        item->setChecked(state.isOn);
    }
    mNudgeItem->validate();
}

/// The user may have changed the shortcuts.
void TGToolbar::showKeysInTips()
{
    // A button without a shortcut gets its plain title; otherwise the key follows in parentheses,
    // as in "Undo (Ctrl+Z)".
    for (QAction* item : mCommandItems) {
        const QString key = KeyTextOfCommand(item->data().toLongLong());
        item->setToolTip(key.isEmpty() ? item->text() : u"%1 (%2)"_qs.arg(item->text(), key));
    }
}

bool TGToolbar::event(QEvent* event)
{
    // The pointer enters before a tip can appear, so the tips are current by the time they are
    // read.
    if (event->type() == QEvent::Enter) {
        showKeysInTips();
        Refresh();
    }
    return QToolBar::event(event);
}
