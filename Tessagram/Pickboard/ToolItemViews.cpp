/*
 * Draws single tools as cells and describes them in tool tips and to screen readers. The base
 * class follows the notification for a changed tool and keeps in mIsCurrent whether its tool is
 * the current one. Cells in a palette's window only draw, give hints and handle drags, and leave
 * clicks to the view around them. Cells in a menu handle the mouse and the keyboard themselves,
 * and their choices end in take(), which closes the menu before it takes the tool.
 */
#include "Tessagram/Pickboard/ToolItemViews.h"

#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/PlotPaletteItem.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/External/TGExternal.h"

#include <QAccessibleWidget>
#include <QDrag>
#include <QDropEvent>
#include <QKeyEvent>
#include <QMimeData>
#include <QPainter>

namespace {

constexpr double kHoverOpacity = 0.08;
constexpr double kMoreToolsOpacity = 0.55;

// Gives only the first shortcut. Without a command or a shortcut the result is empty, and the tool
// tip then has no parentheses.
QString KeyOf(const TGPickboardItem& tool)
{
    const TGKeyCommandRef command = FindKeyCommandsMatchingToolID(tool.ToolID());
    return command && !command->Shortcuts().empty() ? command->Shortcuts().front().Text() : QString();
}

/// Describes a tool to screen readers, and lets them press it.
class AccessibleTool : public QAccessibleWidget
{
public:
    explicit AccessibleTool(ToolItemView& view) : QAccessibleWidget(&view, QAccessible::Button), mView(view)
    {
    }

    // Tests the type of the object instead of the class name, so that subclasses of ToolItemView
    // get this interface too. Null lets Qt look for another one.
    static QAccessibleInterface* For(const QString&, QObject* object)
    {
        auto* const view = dynamic_cast<ToolItemView*>(object);
        return view ? new AccessibleTool(*view) : nullptr;
    }

    QAccessible::State state() const override
    {
        QAccessible::State state = QAccessibleWidget::state();
        state.checkable = true;
        state.checked = mView.tool() == CurrentTool();
        return state;
    }
    QStringList actionNames() const override { return {pressAction()}; }
    void doAction(const QString& name) override
    {
        // press() is virtual, so in a menu this also closes the menu.
        if (name == pressAction())
            mView.press();
    }

private:
    ToolItemView& mView;
};

void OfferToolsToScreenReaders()
{
    QAccessible::installFactory(AccessibleTool::For);
}
// Runs when the application object is constructed, before there can be any widgets to describe.
Q_COREAPP_STARTUP_FUNCTION(OfferToolsToScreenReaders)

QString TipFor(const TGPickboardItem& tool, const QStringList& hints)
{
    // The tip is rich text. Names and tips are escaped, because a "<" in them would otherwise be
    // read as markup.
    QString tip = u"<b>%1</b>"_qs.arg(tool.ToolDisplayName().toHtmlEscaped());
    if (const QString key = KeyOf(tool); !key.isEmpty())
        tip += u" (%1)"_qs.arg(key.toHtmlEscaped());
    if (!tool.ToolTip().isEmpty())
        tip += u"<br>"_qs + tool.ToolTip().toHtmlEscaped();
    if (!hints.isEmpty())
        tip += u"<br><i>%1</i>"_qs.arg(hints.join(u' '));
    return tip;
}

} // namespace

// mIsCurrent is compared with mTool because the parameter has already been moved from. This needs
// mTool to be declared before mIsCurrent.
ToolItemView::ToolItemView(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool, QWidget* parent)
    : QWidget(parent), mPickboard(std::move(pickboard)), mTool(std::move(tool)),
      mIsCurrent(mTool == CurrentTool())
{
    // Makes Qt repaint the cell when the pointer enters or leaves it, which the tint in
    // paintEvent() depends on.
    setAttribute(Qt::WA_Hover);
    setObjectName(mTool->ToolName());
    setAccessibleName(mTool->ToolDisplayName());
    setAccessibleDescription(mTool->ToolTip());
    // Has no hints yet: hints() is virtual, and an override can't be reached from this
    // constructor.
    setToolTip(TipFor(*mTool, {}));
    mToolObserver = Platform::NotificationCenter::Default().Observe(
        kToolDidChangeNotification, [this](const Platform::Notification&) {
            setAccessibleName(mTool->ToolDisplayName()); // the user can rename some tools
            const bool isCurrent = mTool == CurrentTool();
            // Repaints only when the state flips. When the current tool changes, just the cells of
            // the old and the new tool are redrawn.
            if (std::exchange(mIsCurrent, isCurrent) != isCurrent)
                update();
        });
}

QString ToolItemView::description() const
{
    return QString::asprintf("<ToolItemView: %p> ", static_cast<const void*>(this)) + mTool->Description();
}

bool ToolItemView::event(QEvent* event)
{
    // Created each time, since the user can change the keyboard shortcuts.
    if (event->type() == QEvent::ToolTip)
        setToolTip(TipFor(*mTool, hints()));
    // The base class shows the tip that is set at this moment, so it must run after the text was
    // replaced.
    return QWidget::event(event);
}

void ToolItemView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    // If a cell was clicked while the rows closed, it gets no leave event.
    const bool isPointedAt = underMouse() && rect().contains(mapFromGlobal(QCursor::pos()));
    if (isPointedAt && !mIsCurrent && QGuiApplication::mouseButtons() == Qt::NoButton)
        FillPaletteCell(painter, rect(), palette().color(QPalette::WindowText), kHoverOpacity);
    // Comes last, so that the picture lies on top of the tint.
    PlotPaletteItemContext(painter, mTool, mIsCurrent, rect());
}

void ToolItemView::press()
{
    SetCurrentTool(mTool);
}

ToolItemViewForWindow::ToolItemViewForWindow(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool,
                                             QWidget* parent)
    : ToolItemView(std::move(pickboard), std::move(tool), parent)
{
    setAcceptDrops(true);
}

void ToolItemViewForWindow::setHidesOthers(bool hides)
{
    // The palette calls this for its cells on every layout, so an unchanged value must not cause a
    // repaint.
    if (std::exchange(mHidesOthers, hides) != hides)
        update();
}

void ToolItemViewForWindow::paintEvent(QPaintEvent* event)
{
    ToolItemView::paintEvent(event);
    if (!mHidesOthers)
        return;
    // The triangle points right. In a cell of 29 by 21 its tip is at (25, 10.5) and its base goes
    // from (22, 7.5) to (22, 13.5).
    const QPointF tip(width() - 4, height() / 2.0);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setOpacity(kMoreToolsOpacity);
    painter.setPen(Qt::NoPen);
    painter.setBrush(palette().windowText());
    painter.drawPolygon(QPolygonF({tip, tip + QPointF(-3, -3), tip + QPointF(-3, 3)}));
}

QStringList ToolItemViewForWindow::hints() const
{
    const Platform::Bundle bundle = TGExternal::applicationBundle();
    QStringList hints;
    if (mHidesOthers)
        hints += bundle.Text(u"Hold the mouse button here for more tools."_qs);
    if (ToolHasOptions(tool()))
        hints += bundle.Text(u"Alt-click or Super-click here for options."_qs); // desktops use one themselves
    return hints;
}

void ToolItemViewForWindow::dragTool()
{
    // Widened to 64 bits, so that the data has eight bytes whatever the size of a pointer.
    const auto address = quint64(quintptr(this));
    auto* const data = new QMimeData;
    data->setData(TGPasteboardTypeTool, QByteArray(reinterpret_cast<const char*>(&address), sizeof address));
    auto* const drag = new QDrag(this);
    // The drag takes ownership of the data, and Qt deletes the drag when it is over.
    drag->setMimeData(data);
    drag->setPixmap(grab());
    drag->exec(Qt::CopyAction);
}

void ToolItemViewForWindow::dragEnterEvent(QDragEnterEvent* event)
{
    // Qt only delivers a drop to a widget that has accepted the drag here. The address in the data
    // is not read.
    event->setAccepted(pickboard() && event->mimeData()->hasFormat(TGPasteboardTypeTool));
}

void ToolItemViewForWindow::dropEvent(QDropEvent* event)
{
    event->acceptProposedAction();
}

ToolItemViewForMenu::ToolItemViewForMenu(std::shared_ptr<TGPickboard> pickboard, TGPickboardItemRef tool,
                                         QWidget* parent)
    : ToolItemView(std::move(pickboard), std::move(tool), parent)
{
    // The highlight is the keyboard focus, so a cell must be able to get it by Tab as well as by a
    // click.
    setFocusPolicy(Qt::StrongFocus);
}

void ToolItemViewForMenu::press()
{
    take(false);
}

void ToolItemViewForMenu::take(bool withOptions)
{
    // Copies the tool before closing, because the window can be deleted when it closes, and this
    // view with it. No member may be used after that.
    const TGPickboardItemRef chosen = tool();
    window()->close();
    TakeTool(chosen, withOptions);
}

void ToolItemViewForMenu::paintEvent(QPaintEvent* event)
{
    ToolItemView::paintEvent(event);
    if (!highlighted())
        return;
    constexpr double kWidth = 2;
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(palette().color(QPalette::Highlight), kWidth));
    // The inset of 1 is half the width of the pen. In a cell of 29 by 21 the outline runs from (1,
    // 1) to (28, 20), and its stroke just reaches the edges.
    painter.drawRoundedRect(QRectF(rect()).adjusted(1, 1, -1, -1), kWidth, kWidth);
}

void ToolItemViewForMenu::enterEvent(QEnterEvent*)
{
    setHighlighted(true);
}

void ToolItemViewForMenu::mouseReleaseEvent(QMouseEvent* event)
{
    // Qt sends the release to the widget that was pressed, even if the pointer has left it since.
    // Checking the position lets the user back out by moving away.
    if (event->button() == Qt::LeftButton && rect().contains(event->position().toPoint()))
        press();
}

void ToolItemViewForMenu::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    // The base class ignores other keys, so they go on to the menu, which handles the arrow keys.
    if (key != Qt::Key_Return && key != Qt::Key_Enter && key != Qt::Key_Space)
        return ToolItemView::keyPressEvent(event);
    take(event->modifiers().testFlag(Qt::AltModifier));
}
