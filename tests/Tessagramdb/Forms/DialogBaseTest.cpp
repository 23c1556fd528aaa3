/*
 * Checks how dialogs are placed, scrolled and ended, and which values they hand back. Values go
 * into the controls when a dialog opens and return on OK if ValidateValues() agrees; cancelling
 * leaves the caller's values alone. As runModal() blocks, the tests queue their steps beforehand,
 * with a timer or an EventPlayer, and these must end the dialog themselves.
 */
#include "Tessagramdb/Forms/BMDialogBase.h"

#include "Harness/EventPlayer.h"
#include "Tessagramdb/Forms/WindowPlace.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gtest/gtest.h>

#include <QCoreApplication>
#include <QDialogButtonBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QScreen>
#include <QTimer>
#include <QVBoxLayout>

#include <array>

namespace {

/// Asks for a name, which must not be empty.
class NameDialog : public BMDialogBase
{
public:
    // Keeps a reference to name, which must outlive the dialog. The layout makes the field a child
    // of the dialog, which deletes it.
    explicit NameDialog(QString& name) : BMDialogBase("NameDialog"), mField(new QLineEdit), mName(name)
    {
        (new QVBoxLayout(this))->addWidget(mField);
    }
    QLineEdit* Field() const { return mField; }

protected:
    // While this is false, OK leaves the dialog open and mName as it was.
    bool ValidateValues() override { return !mField->text().isEmpty(); }
    void valuesToDialog() override
    {
        mField->setText(mName);
        mField->selectAll();
        BMDialogBase::valuesToDialog();
    }
    void valuesFromDialog() override
    {
        mName = mField->text();
        BMDialogBase::valuesFromDialog();
    }

private:
    QLineEdit* mField;
    QString& mName;
};

} // namespace

TEST(DialogBase, AWindowFromAScreenThatIsGoneOpensInTheMiddle)
{
    QWidget window;
    window.resize(100, 80);
    // A place for a 100 by 80 window far outside any usual screen.
    TGUserDefaults::SetWindowRect(u"Gone"_qs, {9000, 9000, 9100, 9080});
    PlaceWindow(window, u"Gone"_qs);
    const QPoint middle = window.screen()->availableGeometry().center();
    EXPECT_LT((window.geometry().center() - middle).manhattanLength(), 10);
}

TEST(DialogBase, RowsThatTheScreenCannotHoldScrollAboveTheButtons)
{
    constexpr int kRows = 60;
    std::array<double, kRows> values{};
    BMDialogBase dialog("LongDialog");
    for (int row = 0; row < kRows; ++row)
        dialog.number({u"row%1"_qs.arg(row), u"Row %1:"_qs.arg(row)}, values[row]);
    // Runs inside runModal(), which returns only because of the cancelAction() at the end.
    QTimer::singleShot(0, &dialog, [&] {
        QCoreApplication::processEvents(); // lets the layout settle
        EXPECT_LT(dialog.height(), dialog.screen()->availableGeometry().height());
        EXPECT_TRUE(dialog.rect().contains(dialog.Buttons()->geometry()));
        QWidget* const last = dialog.findChild<QWidget*>("row59");
        EXPECT_TRUE(last->visibleRegion().isEmpty());
        EXPECT_EQ(dialog.focusWidget()->objectName(), "row0");
        // 59 tabs lead from row 0 to row 59, which must scroll into view as it gets the focus.
        for (int row = 1; row < kRows; ++row) {
            QKeyEvent tab(QEvent::KeyPress, Qt::Key_Tab, Qt::NoModifier);
            QCoreApplication::sendEvent(dialog.focusWidget(), &tab);
        }
        EXPECT_EQ(dialog.focusWidget(), last);
        EXPECT_FALSE(last->visibleRegion().isEmpty());
        dialog.cancelAction();
    });
    dialog.runModal();
}

TEST(DialogBase, OKHandsBackOnlyTheCopiesThatHaveChanged)
{
    std::vector<double> handedBack;
    const auto store = [&](double value) { handedBack.push_back(value); };
    BMDialogBase dialog("Copies");
    dialog.Copy([] { return 1.0; }, store);
    // Copy() returns a reference to the dialog's own copy. The 2 becomes 3 and is stored; the 1 is
    // unchanged, so it isn't.
    dialog.Copy([] { return 2.0; }, store) = 3;
    dialog.okAction();
    EXPECT_EQ(handedBack, std::vector{3.0});
}

TEST(DialogBase, OKTakesValidValuesAndCancelNone)
{
    QString name = "old";
    const auto run = [&name](std::function<void(EventPlayer&, NameDialog&)> play) {
        NameDialog dialog(name);
        int response = -1;
        // Waits until player.Run() handles events, so the steps can be lined up first. A response
        // of -1 would mean that runModal() hadn't returned.
        QTimer::singleShot(0, &dialog, [&] { response = dialog.runModal(dialog.Field()); });
        QWidget window; // the player needs a window that exists from the start
        window.show();
        EventPlayer player(window);
        play(player, dialog);
        player.Run();
        return response;
    };
    const auto type = [](EventPlayer& player, NameDialog& dialog, const QString& text) {
        // Copies text, because the step runs in player.Run(), when the argument may be gone.
        player.Do([&dialog, text] { dialog.Field()->setText(text); });
    };
    EXPECT_EQ(run([&](EventPlayer& player, NameDialog& dialog) {
                  player.Do([&] { EXPECT_EQ(dialog.Field()->text(), "old"); });
                  type(player, dialog, "");
                  // The empty name fails ValidateValues(), so the dialog must still be there for
                  // the next step to correct it.
                  player.Do([&] { dialog.okAction(); }).Do([&] { EXPECT_TRUE(dialog.isVisible()); });
                  type(player, dialog, "new");
                  player.Do([&] { dialog.okAction(); });
              }),
              BMDialogBase::kAccepted);
    EXPECT_EQ(name, "new");
    EXPECT_EQ(run([&](EventPlayer& player, NameDialog& dialog) {
                  type(player, dialog, "other");
                  player.Do([&] { dialog.close(); });
              }),
              BMDialogBase::kCancelled);
    EXPECT_EQ(name, "new");
}
