/*
 * Drives forms as a user would and compares the variables, preferences and drawings behind them
 * with what the controls show. A pane is built from controls bound to a value or to a getter and
 * setter, then opened, then worked with keys and clicks that arrive at once. What is entered goes
 * through range and acceptance checks into the value, and the form reads its values again to
 * update text, visibility and enabling. Changes made outside reach it through Refresh() or a
 * notification, the latter only once events are processed.
 */
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QCheckBox>
#include <QComboBox>
#include <QKeyEvent>
#include <QLabel>
#include <QSlider>
#include <QTimer>

#include <gtest/gtest.h>

namespace {

template <typename Widget = QAbstractButton>
Widget& Find(const QWidget& form, const char* outlet)
{
    // Outlets are the object names of the controls. An unknown one throws with its name, which
    // tells more than a crash on null.
    Widget* const control = form.findChild<Widget*>(QString::fromLatin1(outlet));
    if (!control)
        throw std::runtime_error(outlet);
    return *control;
}

void Open(QWidget& window)
{
    // Keys and focus need a window that is shown and active, so the events for that are handled
    // before a test goes on.
    window.show();
    window.activateWindow();
    QCoreApplication::processEvents();
}

void Press(QWidget& control, int key, const QString& text = {})
{
    QKeyEvent event(QEvent::KeyPress, key, {}, text);
    QCoreApplication::sendEvent(&control, &event);
}

QLineEdit& TypeOver(const QWidget& form, const char* outlet, const QString& text)
{
    auto& field = Find<QLineEdit>(form, outlet);
    field.setFocus();
    field.selectAll();
    // The first key replaces the selected text; with an empty text nothing is typed and what is
    // shown stays. For ASCII letters and digits the upper-case character equals Qt's key code.
    for (const QChar each : text)
        Press(field, each.toUpper().unicode(), each);
    return field;
}

void Enter(const QWidget& form, const char* outlet, const QString& text)
{
    Press(TypeOver(form, outlet, text), Qt::Key_Return);
}

int RunWith(BMDialogBase& dialog, std::function<void()> user)
{
    // Queued so that it runs inside runModal(), which returns only when user has ended the dialog.
    QTimer::singleShot(0, &dialog, user);
    return dialog.runModal();
}

// The values differ from the positions 0 and 1, so a form that stored the position would be
// noticed.
enum class Corner { sharp = 3, round = 5 };

} // namespace

TEST(Form, StoresWhatIsDoneAndReadsEverythingAgain)
{
    struct
    {
        Corner corner = Corner::sharp;
        double radius = 1.23456789;
        short sides = 6;
        QString name = u"Door"_qs;
    } set;
    FormPane pane("Options", Form::Strip);
    pane.segments("corner", {{"Sharp", int(Corner::sharp)}, {"Round", int(Corner::round)}}, set.corner);
    pane.number({"radius", "Radius:"}, set.radius).EnabledWhen([&] { return set.corner == Corner::round; });
    pane.integer("sides", set.sides).Range(3).Step(1);
    pane.text("name", set.name).VisibleWhen([&] { return pane.Value("sides") > 3; });
    Open(pane);
    EXPECT_EQ(pane.height(), 32);
    EXPECT_TRUE(Find(pane, "corner0").isChecked());
    EXPECT_FALSE(Find<QLineEdit>(pane, "radius").isEnabled());

    // A button doesn't take the focus, but a click on it still finishes editing.
    TypeOver(pane, "name", u"Gate"_qs);
    Find(pane, "corner1").click();
    EXPECT_EQ(set.name, u"Gate"_qs);
    EXPECT_EQ(set.corner, Corner::round);
    EXPECT_TRUE(Find<QLineEdit>(pane, "radius").isEnabled());

    // Return on untouched text must not replace 1.23456789 with the rounded number on show.
    Enter(pane, "radius", {});
    EXPECT_EQ(set.radius, 1.23456789);

    // The rows build on each other: "7+" is no number, so the 7 of the row before stays stored and
    // the text is left as typed. 7.9 loses its fraction, 70000 is held at the largest short,
    // 32767, and 0 is raised to the 3 of Range().
    constexpr struct
    {
        const char* typed;
        int stored;
        const char* shown;
    } kSides[] = {{"7.9", 7, "7"}, {"7+", 7, "7+"}, {"70000", 32767, "32767"}, {"0", 3, "3"}};
    for (const auto& [typed, stored, shown] : kSides) {
        Enter(pane, "sides", QString::fromLatin1(typed));
        EXPECT_EQ(set.sides, stored) << typed;
        EXPECT_EQ(Find<QLineEdit>(pane, "sides").text(), QString::fromLatin1(shown)) << typed;
    }
    // With 3 sides the condition "more than 3" fails and hides the name. Stepping down can't leave
    // the range, while the Up key adds 1.
    EXPECT_FALSE(Find<QLineEdit>(pane, "name").isVisible());
    Find(pane, "stepDown").click();
    EXPECT_EQ(set.sides, 3);
    Press(Find<QLineEdit>(pane, "sides"), Qt::Key_Up);
    EXPECT_EQ(set.sides, 4);
}

TEST(Form, ALengthThatIsWholeWithTwoMoreDecimalsShowsThem)
{
    // Lengths are in points, 72 to the inch. A metre is 100 / 2.54 inches, about 2834.6 points.
    constexpr double kMetre = 7200 / 2.54;
    double width = 0;
    TGUnitRecord units(kMetres, 2);
    units.SetRemoveTrailingZeros(false);
    units.SetShowUnits(false);
    FormPane pane("Wall");
    pane.length("width", width).InUnits([&] { return units; });
    pane.field("place", kXCoordinateUnit, width).InUnits([&] { return units; });
    Open(pane);
    // Two decimals may grow to four if the value is whole then: 0.0575 needs four, 0.115 three. A
    // third isn't whole with four either and stays at 0.33, and 0.00001 shows as 0.00.
    const struct
    {
        double metres;
        const char* shown;
    } rows[] = {{0.0575, "0.0575"}, {0.115, "0.115"}, {1.5, "1.50"}, {1.0 / 3, "0.33"}, {0.00001, "0.00"}};
    for (const auto& [metres, shown] : rows) {
        width = metres * kMetre;
        pane.Refresh();
        EXPECT_EQ(Find<QLineEdit>(pane, "width").text(), QString::fromLatin1(shown));
    }
    // The coordinate counts from the zero point: a third of a metre plus 0.115 shows as 0.115,
    // even if the subtraction leaves a rounding error.
    units.SetZeroPt({kMetre / 3, 0});
    width = kMetre / 3 + 0.115 * kMetre;
    pane.Refresh();
    EXPECT_EQ(Find<QLineEdit>(pane, "place").text(), u"0.115"_qs);
}

TEST(Form, ANumberOrAnAngleThatIsWholeWithTwoMoreDecimalsShowsThem)
{
    double percent = 0, angle = 0;
    TGUnitRecord units;
    units.SetAngleAccuracy(1);
    FormPane pane("Look");
    pane.number("percent", percent).Decimals(0);
    pane.angle("angle", angle).InUnits([&] { return units; });
    Open(pane);
    const struct
    {
        double value;
        const char *percent, *angle;
    } rows[] = {
        {12.5, "12.5", "12.5°"}, {40, "40", "40°"}, {22.75, "22.75", "22.75°"}, {100.0 / 3, "33", "33°"}};
    for (const auto& [value, shownPercent, shownAngle] : rows) {
        percent = value;
        // The variable holds radians and the field shows degrees, so 12.5 must count as whole even
        // if the conversion is slightly off.
        angle = value * std::numbers::pi / 180;
        pane.Refresh();
        EXPECT_EQ(Find<QLineEdit>(pane, "percent").text(), QString::fromUtf8(shownPercent));
        // The degree sign is two bytes in UTF-8, which fromLatin1() would turn into two
        // characters.
        EXPECT_EQ(Find<QLineEdit>(pane, "angle").text(), QString::fromUtf8(shownAngle));
    }
}

TEST(Form, NeverRewritesWhatIsBeingTyped)
{
    double width = 20;
    FormPane pane("Live");
    pane.number("width", width).Range(10, 100).Accepts([](double value) { return value != 13; }).Live();
    pane.label("twice", [&] { return QString::number(2 * width); });
    Open(pane);

    // 1 lies below the range, so the width stays 20 until 12 is typed. The text then remains "12",
    // not "12.00", as typing goes on.
    QLineEdit& field = TypeOver(pane, "width", u"1"_qs);
    EXPECT_EQ(width, 20);
    Press(field, Qt::Key_2, u"2"_qs);
    EXPECT_EQ(field.text(), u"12"_qs);
    EXPECT_EQ(Find<QLabel>(pane, "twice").text(), u"24"_qs);
    // Text that is no number takes the width back to 20, its value before the typing; Backspace
    // makes it 12 again.
    Press(field, Qt::Key_Plus, u"+"_qs);
    EXPECT_EQ(width, 20) << "12+ is no number";
    Press(field, Qt::Key_Backspace);
    EXPECT_EQ(width, 12);
    Press(field, Qt::Key_Backspace);
    Press(field, Qt::Key_Plus, u"+"_qs);
    EXPECT_EQ(width, 20) << "nor is 1+, of what was typed before";
    Press(field, Qt::Key_Backspace);
    Press(field, Qt::Key_2, u"2"_qs);

    // Accepts() refuses 13, so Return brings back 12, now with two decimals. Escape does the same
    // for the 5.
    Enter(pane, "width", u"13"_qs);
    EXPECT_EQ(field.text(), u"12.00"_qs);
    Press(TypeOver(pane, "width", u"5"_qs), Qt::Key_Escape);
    EXPECT_EQ(field.text(), u"12.00"_qs);
    EXPECT_EQ(width, 12);
}

TEST(Form, IsLaidOutBeforeItIsRepainted)
{
    bool isFramed = true, isFilled = true;
    FormPane pane("Box");
    pane.check("framed", isFramed).VisibleWhen([&] { return isFramed; });
    pane.check("filled", isFilled);
    pane.Follow(u"BoxChanged"_qs);
    Open(pane);
    const auto place = [&] { return Find(pane, "filled").mapTo(&pane, QPoint()).y(); };
    const int before = place();
    isFramed = false;
    Platform::NotificationCenter::Default().Post(u"BoxChanged"_qs);
    // The layout request is still waiting after this, so the refresh itself must have moved the
    // row up into the hidden one's place.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::MetaCall); // but not yet layout requests
    EXPECT_LT(place(), before);
}

TEST(Form, FollowsPreferencesAndItsDrawingAndLetsGoOfIt)
{
    // On the heap, so that the drawing can go before the pane does.
    auto db = std::make_unique<TGDB>();
    db->SetGridSnap(false);
    FormPane pane("Setup");
    pane.check("gridSnap", &TGDB::GridSnap, &TGDB::SetGridSnap);
    pane.length(
        "nudge", [](TGDB& drawing) { return drawing.NudgeAmount(); }, &TGDB::SetNudgeAmount);
    pane.choice("trim", {"Leave", "Break", "Cut"}, PREFERRED(FilletTrimOption));
    pane.setDb(db.get());
    Open(pane);

    db->SetGridSnap(true);
    db->SetDefaultUnits({kCentimetres, 1});
    TGUserDefaults::SetFilletTrimOption(1);
    QCoreApplication::processEvents();
    EXPECT_TRUE(Find(pane, "gridSnap").isChecked());
    EXPECT_EQ(Find<QComboBox>(pane, "trim").currentText(), u"Break"_qs);

    Enter(pane, "nudge", u"2.54"_qs);
    // 2.54 was read in the drawing's centimetres: one inch, or 72 points.
    EXPECT_DOUBLE_EQ(db->NudgeAmount(), 72);
    Press(Find<QComboBox>(pane, "trim"), Qt::Key_Up);
    EXPECT_EQ(TGUserDefaults::FilletTrimOption(), 0);

    // An edit is unfinished when the drawing goes. It must be dropped, not stored into a drawing
    // that no longer exists.
    TypeOver(pane, "nudge", u"5"_qs);
    db.reset();
    QCoreApplication::processEvents();
    EXPECT_FALSE(Find(pane, "gridSnap").isEnabled());
    EXPECT_EQ(Find<QLineEdit>(pane, "nudge").text(), QString());
}

TEST(Form, ReadsNothingAfterAClickInAnotherDrawing)
{
    TGDB db, other;
    int readings = 0;
    FormPane pane("Selection");
    pane.label("count", [&] { return QString::number(++readings); });
    pane.FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
    pane.setDb(&db);
    Open(pane);
    const auto readsAfterClickIn = [&](TGDB& clicked) {
        // Opening the pane has read the label already, so the count starts afresh.
        readings = 0;
        clicked.InvalSelectionInfo();
        QCoreApplication::processEvents();
        return readings;
    };
    EXPECT_EQ(readsAfterClickIn(db), 1);
    EXPECT_EQ(readsAfterClickIn(other), 0);
}

TEST(Form, MixedStatesStayUntilTheUserDecides)
{
    // Without a value the state is mixed: the box is partly checked and neither radio button is
    // on.
    std::optional<bool> locked;
    std::optional<double> scale;
    std::optional<int> side;
    FormPane pane("Layers");
    pane.check("locked", locked);
    pane.number("scale", scale);
    pane.radio("side", {"Left", "Right"}, side);
    Open(pane);
    EXPECT_EQ(Find<QCheckBox>(pane, "locked").checkState(), Qt::PartiallyChecked);
    EXPECT_FALSE(Find(pane, "side0").isChecked() || Find(pane, "side1").isChecked());

    Enter(pane, "scale", {});
    // The first click decides; after that the box goes between on and off and doesn't come back to
    // mixed.
    for (const bool expected : {true, false, true}) {
        Find(pane, "locked").click();
        EXPECT_EQ(locked, expected);
    }
    EXPECT_FALSE(scale || side);
    // 0 is a value like others and must not be taken for an empty field.
    Enter(pane, "scale", u"0"_qs);
    EXPECT_EQ(scale, 0);
}

TEST(Form, ADragOfASliderIsOneGesture)
{
    double alpha = 1;
    int gestures = 0;
    FormPane pane("Alpha");
    pane.slider(
        "alpha", [&] { return alpha; },
        [&](double value) {
            alpha = value;
            // Counts the calls that end a gesture; those made while the slider is held down are
            // mid-gesture.
            gestures += !pane.IsMidGesture();
        });
    Open(pane);
    auto& slider = Find<QSlider>(pane, "alpha");
    // Two drags with two positions each count as 2, not 4, and the last position, 25, is stored as
    // 0.25.
    for (const int end : {50, 25}) {
        slider.setSliderDown(true);
        slider.setSliderPosition(end + 10);
        slider.setSliderPosition(end);
        slider.setSliderDown(false);
    }
    EXPECT_EQ(alpha, 0.25);
    EXPECT_EQ(gestures, 2);
}

TEST(ModalForm, HandsBackCopiesOnOKAndPutsBackEditsOnCancel)
{
    // A Copy() reaches its setter only on OK. An Edit() changes the variable itself and is put
    // back by Escape, but not by closing the window, which therefore leaves 1 in the preference
    // and 3 in the variable.
    const struct
    {
        const char* name;
        void (*end)(BMDialogBase&);
        double copied;
        double edited;
    } cases[] = {
        {"Return", [](BMDialogBase& dialog) { Press(*dialog.focusWidget(), Qt::Key_Return); }, 2, 3},
        {"Escape", [](BMDialogBase& dialog) { Press(*dialog.focusWidget(), Qt::Key_Escape); }, 1, 1},
        {"close", [](BMDialogBase& dialog) { dialog.close(); }, 1, 3},
    };
    for (const auto& each : cases) {
        double edited = 1;
        // The run with Return leaves 2 in the preferences, so this has to start each run from 1
        // again.
        TGUserDefaults::SetFilletRadius(1);
        BMDialogBase dialog("Sizes", "Sizes");
        dialog.number("copied", dialog.Copy(PREFERRED(FilletRadius)));
        dialog.number("edited", dialog.Edit(edited));
        const int response = RunWith(dialog, [&] {
            // "2*" is an unfinished number, so OK must refuse it and leave the dialog open.
            TypeOver(dialog, "copied", u"2*"_qs);
            dialog.okAction();
            EXPECT_TRUE(dialog.isVisible());
            TypeOver(dialog, "copied", u"2"_qs);
            TypeOver(dialog, "edited", u"3"_qs);
            each.end(dialog);
        });
        // The comparison is 1 for Return alone. Closing gives 0 like Escape, yet Cancelled() is
        // true only after Escape.
        EXPECT_EQ(response, each.copied == 2) << each.name;
        EXPECT_EQ(dialog.Cancelled(), each.edited == 1) << each.name;
        EXPECT_EQ(TGUserDefaults::FilletRadius(), each.copied) << each.name;
        EXPECT_EQ(edited, each.edited) << each.name;
    }
}

TEST(SharedFormWindow, ExistsOnceAndKeepsWhatWasTypedWhenItCloses)
{
    struct Window : SharedFormWindow
    {
        Window() : SharedFormWindow("Attach", "Attach")
        {
            number("distance", PREFERRED(AttachDist)).Range(0, 100);
        }
    };
    Window& window = SharedFormWindow::sharedDialog<Window>();
    window.showWindow();
    // Typed without Return: closing must finish the edit, and Range() holds the 150 at 100.
    TypeOver(window, "distance", u"150"_qs);
    window.close();
    EXPECT_EQ(TGUserDefaults::AttachDist(), 100);
    EXPECT_EQ(&SharedFormWindow::sharedDialog<Window>(), &window);
}
