#include "Tessagram/Pickboard/ToolMenu.h"

#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagram/Pickboard/ToolItemViews.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/External/TGExternal.h"

#include <QApplication>
#include <QBoxLayout>
#include <QLabel>
#include <QScreen>

#include <cmath>

namespace {

constexpr int kLettersInALine = 32;

} // namespace

ToolMenu::ToolMenu(QWidget& sheet)
    : QFrame(sheet.window(), Qt::Popup), mTools(new ToolMenuView), mDescription(new QLabel)
{
    setAttribute(Qt::WA_DeleteOnClose);
    setFrameShape(QFrame::StyledPanel);
    setAccessibleName(TGExternal::applicationBundle().Text(u"Tools"_qs));
    mDescription->setWordWrap(true);
    mDescription->setAlignment(Qt::AlignTop | Qt::AlignLeading);
    mDescription->setFixedWidth(kLettersInALine * fontMetrics().averageCharWidth());

    auto* const line = new QHBoxLayout(this);
    line->setSizeConstraint(QLayout::SetFixedSize);
    line->addWidget(mTools);
    line->addWidget(mDescription);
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

/// The cells are the palette's, unless its rows would not all find room.
void ToolMenu::fitTo(const QRect& room)
{
    mTools->setToolSize(TGToolWindow()->toolSize());
    mTools->setPickboard(TGToolWindow()->palette());
    if (const int excess = height() - room.height(); excess > 0) {
        const double share = 1 - double(excess) / mTools->height();
        mTools->setToolSize(QPointF(mTools->toolSize().h, std::floor(share * mTools->toolSize().v)));
    }
}
