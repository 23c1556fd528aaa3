/*
 * Shows the options of a tool in a pop-up next to its cell. The constructor puts the title above a
 * scrolling page and settles the size, and showBeside() then chooses a side and shows it. When it
 * closes, the field with the focus gives it up first, and only then the notification is posted, so
 * that observers find the stored value.
 */
#include "Tessagram/Pickboard/ToolPopover.h"

#include "Tessagram/Pickboard/TGPickboardWindow.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Forms/ScrollingPage.h"

#include <QLabel>
#include <QScreen>
#include <QVBoxLayout>

namespace {

constexpr int kGapToCell = 4;

} // namespace

ToolPopover::ToolPopover(QWidget& cell, const QString& title, std::unique_ptr<QWidget> options)
    : QFrame(cell.window(), Qt::Popup)
{
    setAttribute(Qt::WA_DeleteOnClose);
    setFrameShape(QFrame::StyledPanel);
    setWindowTitle(title);

    auto* const heading = new QLabel(title);
    // Keeps a "<" in a title from being read as markup.
    heading->setTextFormat(Qt::PlainText);
    QFont bold = heading->font();
    bold.setBold(true);
    heading->setFont(bold);

    auto* const column = new QVBoxLayout(this);
    column->setSizeConstraint(QLayout::SetFixedSize);
    column->addWidget(heading);
    auto* const page = new ScrollingPage(options.release());
    column->addWidget(page);
    page->MeasureWindow();
    // Applies the layout now, because showBeside() needs the width before the popover is shown.
    column->activate();
}

void ToolPopover::showBeside(QWidget& cell, const QString& title, std::unique_ptr<QWidget> options)
{
    auto* const popover = new ToolPopover(cell, title, std::move(options));
    const QPoint right = cell.mapToGlobal(QPoint(cell.width() + kGapToCell, 0));
    // A popover 200 wide starts 204 to the left of the cell, which leaves the same gap as on the
    // right.
    const QPoint left = cell.mapToGlobal(QPoint(-popover->width() - kGapToCell, 0));
    const bool fitsOnRight = right.x() + popover->width() <= cell.screen()->availableGeometry().right();
    popover->move(fitsOnRight ? right : left);
    KeepOnScreen(*popover);
    popover->show();
    popover->focusNextChild();
}

/// The options only have their final size when they are shown, and their rows can appear and disappear.
void ToolPopover::resizeEvent(QResizeEvent* event)
{
    QFrame::resizeEvent(event);
    KeepOnScreen(*this);
}

void ToolPopover::closeEvent(QCloseEvent* event)
{
    // Stores a value that is being typed.
    if (QWidget* const field = focusWidget())
        field->clearFocus();
    QFrame::closeEvent(event);
    PostToolDidChangeNotification();
}

TGPopoverCloseButton::TGPopoverCloseButton(const QString& title, QWidget* parent) : QPushButton(title, parent)
{
    connect(this, &QPushButton::clicked, this, &TGPopoverCloseButton::closePopover);
}

void TGPopoverCloseButton::closePopover()
{
    // In a window that is not a popover, the button does nothing.
    if (auto* const popover = dynamic_cast<ToolPopover*>(window()))
        popover->close();
}
