/*
 * Builds small menus, a text field and a font, and checks what the view helpers report about them
 * or change in them. The menu tests turn the returned lists into titles, so that both content and
 * order are compared.
 */
#include "Kitextras/Views.h"

#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>

#include <gmock/gmock.h>

using Platform::Font;
using testing::ElementsAre;

namespace {

template <typename Item>
std::vector<std::string> Titles(const QList<Item*>& items)
{
    std::vector<std::string> titles;
    for (const Item* item : items) {
        // The branch is chosen at compile time, because QMenu has title() where the other items
        // have text().
        if constexpr (std::is_same_v<Item, QMenu>)
            titles.push_back(item->title().toStdString());
        else
            titles.push_back(item->text().toStdString());
    }
    return titles;
}

TEST(Views, CollectsTheMenuTree)
{
    QMenuBar bar;
    QMenu* const file = bar.addMenu(u"File"_qs);
    file->addAction(u"Open"_qs);
    file->addMenu(u"Recent"_qs)->addAction(u"Plan"_qs);
    file->addAction(u"Quit"_qs);
    bar.addMenu(u"Edit"_qs)->addAction(u"Copy"_qs);

    EXPECT_THAT(Titles(Menus(&bar)), ElementsAre("File", "Edit"));
    EXPECT_THAT(Titles(AllMenus(&bar)), ElementsAre("File", "Recent", "Edit"));
    // A menu's own items come first, then those of its submenus: Plan follows Quit although Recent
    // stands before it.
    EXPECT_THAT(Titles(AllMenuItems(file)), ElementsAre("Open", "Recent", "Quit", "Plan"));
    EXPECT_THAT(Titles(AllMenuItems(&bar)),
                ElementsAre("File", "Edit", "Open", "Recent", "Quit", "Plan", "Copy"));
}

TEST(Views, TextLooksDisabledAndStaysUsable)
{
    QLineEdit field;
    const QColor usual = field.palette().color(QPalette::Active, QPalette::Text);
    ChangeColorAsIfEnabledStateWas(&field, false);
    // The palette changes but the enabled state does not, so the field can still be edited;
    // passing true brings the usual colour back.
    EXPECT_NE(field.palette().color(QPalette::Active, QPalette::Text), usual);
    EXPECT_TRUE(field.isEnabled());
    ChangeColorAsIfEnabledStateWas(&field, true);
    EXPECT_EQ(field.palette().color(QPalette::Active, QPalette::Text), usual);
}

TEST(Views, KnowsTheTraitsThatAFontCanTake)
{
    const Font font(u"LiberationSerif"_qs, 12);
    EXPECT_TRUE(SupportsTraits(font, Font::Bold));
    EXPECT_TRUE(SupportsTraits(font.WithTraits(Font::Bold), Font::Bold));
    EXPECT_FALSE(SupportsTraits(font, Font::Condensed));
}

} // namespace
