/*
 * Switches a tool off and on again in the preferences dialog and checks that its palette loses it
 * and gets it back in the same order. In between, the tool can still be chosen by name.
 */
#include "TessagramPro/DialogAnswers.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramProTools/CommandScenario.h"

#include <QAbstractButton>

namespace {

class OfferedTools : public CommandScenario
{
protected:
    void Toggle(const QString& text)
    {
        // The answer must be ready before the menu item opens the dialog.
        Answer([text](FWDialog& dialog) {
            for (auto* const button : dialog.findChildren<QAbstractButton*>())
                if (button->text() == text)
                    button->click();
            dialog.OKPressed();
        });
        Item(u"Tool Preferences…"_qs)->trigger();
    }
    static std::vector<TGPickboard::Items> Rows() { return gDimToolsPalette->ToolGroups(); }
};

} // namespace

TEST_F(OfferedTools, LeaveTheirPaletteAndComeBackToTheirPlace)
{
    const std::vector<TGPickboard::Items> before = Rows();
    Toggle(u"Baseline"_qs);
    EXPECT_EQ(Rows()[0].size(), before[0].size() - 1);
    ChooseNamed(u"Dual Dimension, Baseline"_qs);
    EXPECT_EQ(std::ranges::count(Rows()[0], CurrentTool()), 0);
    Toggle(u"Baseline"_qs);
    EXPECT_EQ(Rows(), before);
}
