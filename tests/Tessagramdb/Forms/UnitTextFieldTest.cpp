/*
 * Plays key, mouse, focus and input-method events into one unit text field and checks the text it
 * shows against the number it reports. A test first hands the field a value, the shared unit
 * record and a type, then types over the shown text and ends the typing with Return, Tab or a move
 * of the focus to the plain line edit beside it. A later setUnitValue with a value alone keeps the
 * record and type of the call before. Typing that cannot be read must leave the old value
 * standing, and a tooltip names the refused text.
 */
#include "Harness/EventPlayer.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <QAccessible>
#include <QApplication>
#include <QDeadlineTimer>
#include <QKeyEvent>
#include <QToolTip>
#include <QVBoxLayout>

#include <gtest/gtest.h>

#include <numbers>

namespace {

// Values are in units of which 72 make an inch, so 10 mm is about 28.35. Expected lengths are
// written as multiples of this.
constexpr double kMillimetre = 72 / 25.4;

struct UnitTextField : testing::Test
{
    UnitTextField()
    {
        // The default locale belongs to the whole process and some tests change it, so each test
        // starts by setting it again. The expected texts depend on it: here the decimal sign is a
        // point, and "1,5" is refused.
        QLocale::setDefault(QLocale(u"en_US"_qs));
        auto* const layout = new QVBoxLayout(&window);
        layout->addWidget(field);
        layout->addWidget(other);
        window.show();
        // A widget gets the keyboard only once its window is active, and activation may arrive as
        // an event. Without the processEvents after it, setFocus in a test might not take hold
        // yet.
        window.activateWindow();
        QCoreApplication::processEvents();
        units.SetScale(1);
    }

    // Selects the whole text first, so that the first key replaces it. The focus stays in the
    // field afterwards: the typing is not finished until the test sends Return or Tab or focuses
    // the other widget.
    void TypeOver(const QString& text)
    {
        field->setFocus();
        field->selectAll();
        EventPlayer(*field).Type(text).Run();
    }

    QWidget window;
    // The layout makes both widgets children of the window, which deletes them, so the fixture
    // must not.
    TGUnitTextField* field = new TGUnitTextField;
    QLineEdit* other = new QLineEdit;
    TGUnitRecord units{kMillimetres, 1};
};

} // namespace

TEST_F(UnitTextField, ReadsWhatIsTypedByItsType)
{
    // Only coordinates are measured from the zero point. A typed x of 5 is 10 + 5 = 15 mm; y runs
    // the other way, so -50 is 100 - (-50) = 150 mm. The length "2cm+5" ignores both settings and
    // is 20 + 5 = 25 mm.
    units.SetZeroPt({10 * kMillimetre, 100 * kMillimetre});
    units.SetYFlipped(true);
    const struct
    {
        TGUnitType type;
        const char* typed;
        double value;
    } cases[] = {
        {kIntegerUnit, "3*4", 12},
        {kRealUnit, "1.5x", 1.5},
        {kLengthUnit, "2cm+5", 25 * kMillimetre},
        {kAngleUnit, "90", std::numbers::pi / 2},
        {kDeltaAngle, "-45", -std::numbers::pi / 4},
        {kXCoordinateUnit, "5", 15 * kMillimetre},
        {kYCoordinateUnit, "-50", 150 * kMillimetre},
    };
    for (const auto& [type, typed, value] : cases) {
        field->setUnitValue(0.123456789, units, type);
        // Compared exactly on purpose: until someone types, the field must return the number it
        // was given, not what its rounded text would read as.
        EXPECT_EQ(field->unitValue(), 0.123456789) << "untouched, type " << type;
        TypeOver(QString::fromUtf8(typed));
        EXPECT_NEAR(field->unitValue(), value, 1e-9) << typed;
    }
    // The way back for the last type of the table, a y coordinate: 100 - 150 = -50.
    field->setUnitValue(150 * kMillimetre);
    EXPECT_TRUE(field->text().startsWith(u"-50")) << qPrintable(field->text());
}

TEST_F(UnitTextField, ADoubleClickTakesTheNumberWithItsUnit)
{
    field->setUnitValue(100, units, kLengthUnit);
    // Had the double click selected the digits alone, the unit would still stand behind the 12.
    EventPlayer(*field).DoubleClick(field->rect().center()).Type("12").Run();
    EXPECT_EQ(field->text(), u"12");
}

TEST_F(UnitTextField, RefusesATypingErrorAndKeepsItsValue)
{
    int returns = 0;
    QObject::connect(field, &QLineEdit::returnPressed, [&] { ++returns; });
    field->setUnitValue(100, units, kLengthUnit);
    const QString shown = field->text();

    // An operator without its second number cannot be read, so the value stays 100 while the text
    // stays as typed. Return is then held back, and no returnPressed reaches the listeners.
    TypeOver(u"12+"_qs);
    EXPECT_FALSE(field->isReadable());
    EXPECT_EQ(field->unitValue(), 100);
    EventPlayer(*field).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run();
    EXPECT_EQ(returns, 0);
    EXPECT_EQ(field->text(), u"12+"_qs) << "to be corrected";

    // Taking the focus away directly drops the refused text and shows the old value again, unlike
    // Return above, which leaves it for correction.
    TypeOver(u"1/0"_qs);
    other->setFocus();
    EXPECT_EQ(field->text(), shown);
    EXPECT_FALSE(field->isEdited());

    // The focus is not moved this time, so the shown text stands although it was wholly selected
    // when the letter was typed.
    TypeOver(u"L"_qs);
    EXPECT_EQ(field->text(), shown);
}

TEST_F(UnitTextField, TheShownDigitsTypedAgainMeanThemselvesAndASlipTakenBackNothing)
{
    // Coarse rounding makes the shown number differ from the exact one: 3.4 shows as 3, and 0.5
    // radians, which is 28.65 degrees, as 29.
    units.SetAccuracy(0);
    units.SetAngleAccuracy(1);
    units.SetShowUnits(false);
    const struct
    {
        TGUnitType type;
        double exact, shown;
    } cases[] = {
        {kIntegerUnit, 3.4, 3},
        {kRealUnit, 1.25, 1},
        {kLengthUnit, 1000.4 * kMillimetre, 1000 * kMillimetre},
        {kAngleUnit, 0.5, 29 * std::numbers::pi / 180},
    };
    for (const auto& [type, exact, shown] : cases) {
        field->setUnitValue(exact, units, type);
        const QString text = field->text();
        // The cursor goes to the end with nothing selected, so the 5 is appended and Backspace
        // removes just that. With the text back to what it was, the exact value must return too,
        // not the rounded one.
        field->setFocus();
        field->deselect();
        field->end(false);
        EventPlayer(*field).Type("5").KeyDown(Qt::Key_Backspace).KeyUp(Qt::Key_Backspace).Run();
        EXPECT_EQ(field->text(), text);
        EXPECT_EQ(field->unitValue(), exact) << "type " << type;
        EXPECT_FALSE(field->isEdited());

        // Typing the same digits over the whole text is a deliberate entry: 3.4 becomes 3 and
        // counts as an edit.
        TypeOver(text);
        EXPECT_TRUE(field->isEdited()) << "type " << type;
        EXPECT_NEAR(field->unitValue(), shown, 1e-9);
        field->setUnitValue(exact);
        EXPECT_FALSE(field->isEdited());

        // Now the value already equals what is shown, so the same typing changes nothing and is no
        // edit.
        field->setUnitValue(shown);
        TypeOver(text);
        EXPECT_FALSE(field->isEdited()) << "that is what it was";
    }
}

TEST_F(UnitTextField, TabLeavesARefusedTextToBeCorrected)
{
    field->setUnitValue(100, units, kLengthUnit);
    const auto tab = [&] { EventPlayer(*field).KeyDown(Qt::Key_Tab).KeyUp(Qt::Key_Tab).Run(); };
    // The last text is a phone number, which is longer than the circumference of the Earth.
    for (const QString& typed : {u"12+"_qs, u"5 ft"_qs, u"0049301234567890"_qs}) {
        TypeOver(typed);
        tab();
        EXPECT_TRUE(field->hasFocus()) << qPrintable(typed);
        EXPECT_EQ(field->text(), typed);
        EXPECT_EQ(field->unitValue(), 100) << qPrintable(typed);
        EXPECT_TRUE(QToolTip::text().contains(typed)) << qPrintable(QToolTip::text());
    }
    // The same Tab after a readable text takes the value and moves on, which shows that it was the
    // refusal that held the focus.
    TypeOver(u"12"_qs);
    tab();
    EXPECT_TRUE(other->hasFocus());
    EXPECT_NEAR(field->unitValue(), 12 * kMillimetre, 1e-9);
}

/// Until then, the value follows the pointer.
TEST_F(UnitTextField, TheFirstKeyReplacesTheValueAlsoWhenTheWindowGetsTheKeyboardLate)
{
    // A second window takes the activation away, so setFocus below merely marks the field as the
    // one to get the keyboard later, and hasFocus stays false.
    QWidget before;
    before.show();
    before.activateWindow();
    QCoreApplication::processEvents();
    field->setUnitValue(10 * kMillimetre, units, kLengthUnit);
    field->setFocus(Qt::TabFocusReason);
    field->selectAll();
    ASSERT_FALSE(field->hasFocus());
    // Changing the value rewrites the text after selectAll was called. The new text must be
    // selected again by the time the window is active, or the 4 would be added to the old digits
    // instead of replacing them.
    field->setUnitValue(10.6 * kMillimetre);
    window.activateWindow();
    QCoreApplication::processEvents();
    ASSERT_TRUE(field->hasFocus());
    EventPlayer(*field).Type("4").Run();
    EXPECT_EQ(field->text(), u"4"_qs);
}

TEST_F(UnitTextField, TellsScreenReadersOfAChangeOnlyWhileItHasTheKeyboard)
{
    bool tells = true;
    QObject::connect(field, &QLineEdit::textChanged, [&] {
        // The handler can be read only by replacing it, so it is taken out and put straight back.
        // One found in place during the change means that the field is catching the updates; none
        // means that they go on to screen readers.
        const auto handler = QAccessible::installUpdateHandler(nullptr);
        QAccessible::installUpdateHandler(handler);
        tells = !handler;
    });
    other->setFocus();
    field->setUnitValue(10 * kMillimetre, units, kLengthUnit);
    EXPECT_FALSE(tells);
    field->setFocus();
    field->setUnitValue(11 * kMillimetre);
    EXPECT_TRUE(tells);
}

TEST_F(UnitTextField, ReturnRefusesLettersWithoutANumber)
{
    int returns = 0;
    QObject::connect(field, &QLineEdit::returnPressed, [&] { ++returns; });
    const auto enter = [&] { EventPlayer(*field).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run(); };
    for (const TGUnitType type : {kIntegerUnit, kRealUnit, kLengthUnit, kAngleUnit}) {
        // The count restarts for each type, so the expected 1 and 2 below hold in every round.
        returns = 0;
        field->setUnitValue(1, units, type);
        TypeOver(u"foo"_qs);
        enter();
        EXPECT_EQ(returns, 0) << type;
        EXPECT_EQ(field->unitValue(), 1) << type;
        EXPECT_TRUE(QToolTip::text().contains(u"“foo”"_qs)) << qPrintable(QToolTip::text());

        // No selectAll here: that the text becomes "6" and not "foo6" shows that the refused
        // Return left the letters selected.
        EventPlayer(*field).Type("6").Run();
        enter();
        EXPECT_EQ(returns, 1) << type;
        EXPECT_EQ(field->text(), u"6") << type;

        TypeOver(u"foo"_qs);
        other->setFocus();
        field->setFocus();
        enter();
        EXPECT_EQ(returns, 2) << "the value stands, and the letters are forgotten";
    }
}

TEST_F(UnitTextField, ALengthKeepsItsLettersAndSaysWhatItCannotRead)
{
    field->setUnitValue(100, units, kLengthUnit);
    for (const QString& typed : {u"5 in"_qs, u"2 ft"_qs, u"1e3"_qs, u"3x4"_qs, u"1,5"_qs}) {
        TypeOver(typed);
        EXPECT_EQ(field->text(), typed);
        EventPlayer(*field).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run();
        EXPECT_EQ(field->unitValue(), 100) << qPrintable(typed);
        EXPECT_EQ(field->text(), typed);
        EXPECT_TRUE(QToolTip::text().contains(typed)) << qPrintable(QToolTip::text());
        // For an unknown unit or sign the tooltip lists the units, "mm" among them. For "1,5" the
        // trouble is the decimal sign, so it speaks of that instead.
        EXPECT_EQ(QToolTip::text().contains(u"mm"), typed != u"1,5") << "which units there are";
    }
    // Relies on "1,5" being the last text of the loop, as its tooltip is still the current one.
    EXPECT_TRUE(QToolTip::text().contains(u"“.”"_qs)) << "how decimals are written";

    // This is readable as a subtraction, 5 - 1/2 = 4 1/2, so it is accepted, but with a hint for
    // those who meant five and a half.
    TypeOver(u"5-1/2"_qs);
    other->setFocus();
    QCoreApplication::processEvents();
    EXPECT_EQ(QToolTip::text(), u"5-1/2 is 4 1/2. For 5 and 1/2 type 5 1/2"_qs);
    TypeOver(u"2..6"_qs);
    EXPECT_EQ(field->text(), u"2'6"_qs);
}

TEST_F(UnitTextField, SaysWhatItRefusedOnceTheButtonThatEndedTheTypingIsReleased)
{
    field->setUnitValue(100, units, kLengthUnit);
    TypeOver(u"1,5"_qs);
    // Clears any tooltip left from before, so that the visibility checks below speak of this
    // refusal alone.
    QToolTip::hideText();
    EventPlayer player(*other);
    // The press moves the focus and so ends the typing. Qt hides tooltips on mouse buttons, so a
    // message shown now would be gone at the release.
    player.Press({5, 5}).Run();
    field->hide(); // the press may deselect the object that the field shows
    EXPECT_FALSE(QToolTip::isVisible());
    player.Release({5, 5}).Run();
    // The message may come some time after the release, so events are run until it is there, for
    // two seconds at most.
    for (QDeadlineTimer late(2000); !QToolTip::isVisible() && !late.hasExpired();)
        QCoreApplication::processEvents();
    EXPECT_TRUE(QToolTip::text().contains(u"“1,5”"_qs)) << qPrintable(QToolTip::text());
}

TEST_F(UnitTextField, ReadsWhatItShowsInEveryLanguage)
{
    for (const QLocale& locale :
         QLocale::matchingLocales(QLocale::AnyLanguage, QLocale::AnyScript, QLocale::AnyCountry)) {
        QLocale::setDefault(locale);
        for (const auto& [type, value] : {std::pair(kRealUnit, -1.5), {kLengthUnit, -1.5 * kMillimetre}}) {
            field->setUnitValue(value, units, type);
            field->end(false);
            // An added 0 leaves the number the same but changes the text, so the value must now
            // come from reading the locale's own digits, minus and decimal sign, not from the
            // number that was set.
            QKeyEvent zero(QEvent::KeyPress, Qt::Key_0, {}, u"0"_qs);
            QApplication::sendEvent(field, &zero);
            EXPECT_TRUE(field->isEdited());
            EXPECT_NEAR(field->unitValue(), value, 1e-9) << qPrintable(locale.name() + u' ' + field->text());
        }
    }
    // Persian digits and decimal sign are read as 12.5, yet the length below shows a Latin 2.
    QLocale::setDefault(QLocale(QLocale::Persian));
    field->setUnitValue(1, units, kRealUnit);
    TypeOver(u"۱۲٫۵"_qs);
    EXPECT_EQ(field->unitValue(), 12.5);
    units.SetRemoveTrailingZeros(true);
    units.SetShowUnits(false);
    field->setUnitValue(2 * kMillimetre, units, kLengthUnit);
    EXPECT_EQ(field->text(), u"2"_qs);
}

TEST_F(UnitTextField, TheDecimalKeyOfTheNumberPadTypesTheSeparatorOfTheLocale)
{
    const auto type = [&](const char* keys, Qt::KeyboardModifiers modifiers) {
        field->selectAll();
        for (const char key : QByteArray(keys)) {
            // The character serves as the key code too, which works because Qt's codes for digits,
            // point and comma are their ASCII values.
            QKeyEvent press(QEvent::KeyPress, key, modifiers, QString(QLatin1Char(key)));
            QApplication::sendEvent(field, &press);
        }
        return field->text();
    };
    field->setUnitValue(100, units, kLengthUnit);
    for (const QLocale& locale : {QLocale(QLocale::Spanish), QLocale(QLocale::English)}) {
        QLocale::setDefault(locale);
        // Either key gives the locale's sign, "2,5" in Spanish and "2.5" in English. Pressed
        // twice, it gives the foot mark in both.
        const QString decimal = u"2"_qs + locale.decimalPoint() + u'5';
        for (const char* const keys : {"2.5", "2,5"})
            EXPECT_EQ(type(keys, Qt::KeypadModifier), decimal);
        for (const char* const keys : {"2..6", "2,,6"})
            EXPECT_EQ(type(keys, Qt::KeypadModifier), u"2'6");
    }
    EXPECT_EQ(type("1,,5", {}), u"1,,5") << "other keys type what they show";
}

TEST_F(UnitTextField, WaitsForAnInputMethodAndReadsItsSigns)
{
    const auto send = [&](const QString& composed, const QString& entered) {
        // The first text is still being composed and is not part of text(); the second is entered
        // for good.
        QInputMethodEvent event(composed, {});
        event.setCommitString(entered);
        QApplication::sendEvent(field, &event);
    };
    field->setUnitValue(100, units, kLengthUnit);
    field->setFocus();
    field->selectAll();
    // Composing has removed the selected text, so text() is empty. Writing the new value now would
    // disturb the composition, hence it must stay empty until the commit.
    send(u"２。５"_qs, {});
    field->setUnitValue(200); // the value follows the pointer
    EXPECT_EQ(field->text(), QString());
    send({}, u"２。５"_qs);
    EXPECT_EQ(field->text(), u"2.5");
    field->selectAll();
    // The ideographic comma groups thousands and the long vowel mark stands for a minus: 1000 - 5
    // = 995.
    send({}, u"１、０００ー５"_qs);
    EXPECT_NEAR(field->unitValue(), 995 * kMillimetre, 1e-9);
}

TEST_F(UnitTextField, PinsToItsBoundsBeforeItSaysThatItWasLeft)
{
    // The bounds are 1 and 10. While 15 is being typed the text stays, but unitValue already
    // reports 10.
    field->setUnitValue(5, 1, 10, units, kIntegerUnit);
    QString whenLeft;
    // Takes the text at the moment of the notification, since a look afterwards could not tell
    // whether the pinning came first.
    const auto observer = Platform::NotificationCenter::Default().Observe(
        VTFResignFirstResponderNotification, field, [&](const auto&) { whenLeft = field->text(); });
    TypeOver(u"15"_qs);
    EXPECT_EQ(field->unitValue(), 10);
    EXPECT_EQ(field->unclampedUnitValue(), 15);
    other->setFocus();
    EXPECT_EQ(whenLeft, u"10"_qs);
    EXPECT_TRUE(field->isEdited());
}
