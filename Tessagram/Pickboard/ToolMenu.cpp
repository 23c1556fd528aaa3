#include "Tessagram/Pickboard/ToolMenu.h"

#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagram/Pickboard/ToolItemViews.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/External/TGExternal.h"

#include <QApplication>
#include <QLabel>
#include <QScreen>
#include <QVBoxLayout>

ToolMenu::ToolMenu(QWidget& sheet)
    : QFrame(sheet.window(), Qt::Popup), mTools(new ToolMenuView), mDescription(new QLabel)
{
    setAttribute(Qt::WA_DeleteOnClose);
    setFrameShape(QFrame::StyledPanel);
    setAccessibleName(TGExternal::applicationBundle().Text(u"Tools"_qs));
    mDescription->setObjectName(u"description"_qs);
    mDescription->setWordWrap(true);
    mDescription->setAlignment(Qt::AlignTop | Qt::AlignLeading);

    auto* const column = new QVBoxLayout(this);
    column->setSizeConstraint(QLayout::SetFixedSize);
    column->addWidget(mTools);
    column->addWidget(mDescription);
    connect(qApp, &QApplication::focusChanged, this,
            [this](const QWidget*, const QWidget* now) { describe(now); });
}

void ToolMenu::popUpOver(QWidget& sheet)
{
    auto* const menu = new ToolMenu(sheet);
    menu->fitTo(sheet.screen()->availableGeometry());
    menu->move(sheet.mapToGlobal(sheet.rect().center()) - menu->rect().center());
    KeepOnScreen(*menu);
    menu->show();
    menu->mTools->mark(CurrentTool());
}

void ToolMenu::describe(const QWidget* tool)
{
    if (tool && mTools->isAncestorOf(tool))
        mDescription->setText(tool->toolTip());
}

/// The cells are the palette's, unless the description would then find no room below them.
void ToolMenu::fitTo(const QRect& room)
{
    mTools->setToolSize(TGToolWindow()->toolSize());
    mTools->setPickboard(TGToolWindow()->palette());
    int tallest = 0;
    for (const QObject* const tool : mTools->children()) {
        mDescription->setText(static_cast<const QWidget*>(tool)->toolTip());
        tallest = std::max(tallest, mDescription->heightForWidth(mTools->width()));
    }
    mDescription->setFixedSize(mTools->width(), tallest);
    layout()->activate();
    if (const int excess = height() - room.height(); excess > 0) {
        const TGPoint cell = mTools->toolSize();
        mTools->setToolSize(
            QPointF(cell.h, std::floor(cell.v * (mTools->height() - excess) / mTools->height())));
    }
}
