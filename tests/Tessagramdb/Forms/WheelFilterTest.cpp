/*
 * Turns the wheel over a combo box, a spin box and a slider in a scrolling pane: without the focus
 * they must let the pane scroll, with it they change their own value.
 */
#include "Harness/EventPlayer.h"

#include <QComboBox>
#include <QScrollArea>
#include <QScrollBar>
#include <QSlider>
#include <QSpinBox>
#include <QVBoxLayout>

#include <gtest/gtest.h>

TEST(WheelFilter, ATurnScrollsThePaneUnlessTheControlHasTheKeyboard)
{
    auto* const units = new QComboBox;
    units->addItems({u"mm"_qs, u"cm"_qs, u"px"_qs});
    auto* const count = new QSpinBox;
    auto* const opacity = new QSlider(Qt::Horizontal);
    // Starting mid-range leaves room for a step either way.
    count->setValue(50);
    opacity->setValue(50);

    QScrollArea pane;
    auto* const content = new QWidget;
    auto* const rows = new QVBoxLayout(content);
    for (QWidget* const control : std::initializer_list<QWidget*>{units, count, opacity})
        rows->addWidget(control);
    // Makes the content taller than the 300 of the pane, or there would be nothing to scroll.
    rows->addSpacing(2000);
    pane.setWidget(content);
    pane.resize(300, 300);
    pane.show();
    pane.activateWindow();
    pane.setFocus();

    const auto values = [&] { return std::vector{units->currentIndex(), count->value(), opacity->value()}; };
    const auto turnOver = [&](QWidget* control) {
        EventPlayer(pane).Wheel(control->mapTo(&pane, control->rect().center()), -1).Run();
    };
    for (QWidget* const control : std::initializer_list<QWidget*>{units, count, opacity}) {
        const std::vector<int> before = values();
        // Back to the top, so that the control is in view and any scrolling shows as a value above
        // 0. The focus is still on the previous control here, not on this one.
        pane.verticalScrollBar()->setValue(0);
        turnOver(control);
        EXPECT_EQ(values(), before);
        EXPECT_GT(pane.verticalScrollBar()->value(), 0);

        pane.verticalScrollBar()->setValue(0);
        control->setFocus();
        turnOver(control);
        EXPECT_NE(values(), before);
    }
}
