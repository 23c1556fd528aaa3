// Texts and leaders, typed and changed on the canvas.

#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Platform/Clock.h"
#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/Files/CloseDocuments.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagram/EditTextWindow/FontMenus.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Operations/RotateSelection.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/EditAdvancedText.h"
#include "scenarios/WritingScenario.h"

#include <QFileDialog>
#include <QFontDialog>
#include <QInputMethodEvent>
#include <QLineEdit>
#include <QMenuBar>
#include <QPushButton>
#include <QTemporaryDir>

namespace {

using Writing = WritingScenario;

TEST_F(Writing, WhatIsTypedOnADarkSheetIsLight)
{
    const QPalette usual = QApplication::palette();
    QApplication::setPalette(QPalette(Qt::black, Qt::black));
    // Both the black palette and this preference are set before the text is opened. They outlast
    // the test's own objects, so both are put back at the end.
    TGUserDefaults::SetInDarkModeUseDarkBackground(true);
    Open({100, 100});
    player->Type(u"HHHH"_qs).Do([this] {
        // Grabbed while the text is still open, from a strip of 60 by 30 pixels around the
        // baseline. The lightest pixel is compared, since most of the strip is dark sheet.
        const QImage letters = canvas->grab(QRect(At({90, 85}).toPoint(), QSize(60, 30))).toImage();
        int lightest = 0;
        for (int y = 0; y < letters.height(); ++y)
            for (int x = 0; x < letters.width(); ++x)
                lightest = std::max(lightest, qGray(letters.pixel(x, y)));
        EXPECT_GT(lightest, 200);
    });
    Play();
    TGUserDefaults::SetInDarkModeUseDarkBackground(false);
    QApplication::setPalette(usual);
}

TEST_F(Writing, AClickMakesACaptionOnItsBaselineInOneStep)
{
    const quint64 before = UndoPlace();
    Open({100, 100}).Type("first room 12");
    Tap(Qt::Key_Backspace);
    Tap(Qt::Key_Return).Type("n");
    Play();
    EXPECT_EQ(Only().GetText(), "first room 1\nn");
    EXPECT_TRUE(Only().IsCaption());
    EXPECT_NEAR(Only().Bounds().left, 100, 1e-6);
    // The place of the first line's baseline is the top of the box plus the baseline's distance
    // from it. That sum, and not the box, has to meet the clicked height.
    EXPECT_NEAR(Only().Bounds().top + Only().GetWorkingView().Lines().first().baseline, 100, 0.1);
    EXPECT_EQ(canvas->window()->focusWidget(), canvas);
    // Typing, Backspace and the second line form a single step of the drawing, so one Undo removes
    // the text and returns to the earlier place in the history.
    Undo();
    EXPECT_TRUE(Objects().empty());
    EXPECT_EQ(UndoPlace(), before);

    // The default font lacks these letters, and the substitute font is higher.
    const auto baseline = [](const TGRect& bounds, const Platform::RichText& text) {
        return bounds.top + text.Lines().first().baseline;
    };
    Open({100, 100}).Type(u"سلام"_qs).Do([&] {
        // Checked once in the open text and again in the stored one, since the letters could jump
        // when the edit ends.
        const EditedText& edited = EditTextWindow::runningController()->text();
        EXPECT_NEAR(baseline(edited.Bounds(), edited.Text()), 100, 0.1);
    });
    Play();
    const TGText& stored = Only();
    EXPECT_NEAR(baseline(stored.Bounds(), stored.GetWorkingView()), 100, 0.1);
}

TEST_F(Writing, ASessionThatEndsMeanwhileLosesNoText)
{
    const AlertAnswers answers({"Cancel"});
    // The edit is not ended by a click beside it. `PrepareToQuit` meets an open text, and the
    // words must nevertheless be in the drawing afterwards.
    Open({100, 100}).Type("note").Do([] { EXPECT_FALSE(PrepareToQuit()); }).Run();
    // The question comes up through the event loop after `PrepareToQuit` has returned false, so
    // events are processed until it has been recorded; the deadline is looked at between the
    // rounds.
    for (const QDeadlineTimer patience(5000); answers.Texts().isEmpty() && !patience.hasExpired();)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    EXPECT_EQ(answers.Texts().size(), 1);
    EXPECT_EQ(Only().GetText(), "note");
}

TEST_F(Writing, ADragMakesAParagraphOfThatWidth)
{
    Choose(advancedTextToolID);
    // The drag is 60 wide, from 100 to 160, and that becomes the fixed width at which words wrap.
    // A plain click would have made a caption instead.
    player->Move(At({100, 100})).Press(At({100, 100})).Move(At({160, 120})).Release(At({160, 120}));
    player->Type("many words that need more than a line");
    With(Qt::Key_Control, Qt::Key_Return).Run();
    EXPECT_FALSE(Only().IsCaption());
    EXPECT_NEAR(Only().Bounds().Width(), 60, 1e-6);
    EXPECT_GT(Only().GetWorkingView().Lines().size(), 2);
}

TEST_F(Writing, EscapeOrNoChangeLeavesNoTrace)
{
    GivenText("Hall");
    const quint64 before = UndoPlace();
    // Four edits that must leave nothing: an old text changed and then escaped, a new one escaped,
    // an old one opened and left alone, and a new one left without a letter.
    Open({110, 95}).Type("x");
    Tap(Qt::Key_Escape).Run();
    Open({300, 300}).Type("x");
    Tap(Qt::Key_Escape).Run();
    Open({110, 95});
    Play();
    Open({300, 300});
    Play();
    EXPECT_EQ(Objects().size(), 1u);
    EXPECT_EQ(Only().GetText(), "Hall");
    // An old text is hidden in the drawing while it is edited, so it has to be shown again after
    // each of these ends.
    EXPECT_FALSE(Objects().front().Hidden());
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(Writing, WhatIsTypedGoesOnWhenAMenuIsClosed)
{
    const QMenuBar& menus = *window->menuBar();
    QAction* const menu = menus.actions().front();
    // The player works in canvas coordinates, so the middle of the menu's title is mapped from the
    // menu bar through the screen to the canvas.
    const QPointF title = canvas->mapFromGlobal(menus.mapToGlobal(menus.actionGeometry(menu).center()));
    const auto clickTitle = [&] { player->Click(title); };
    const auto pressLetter = [&] { With(Qt::Key_Alt, Qt::Key_F); };
    const auto escape = [&] { Tap(Qt::Key_Escape); };
    // Each pair opens the menu one way and closes it one way. The keyboard has to return to the
    // open text after each of them.
    const std::pair<std::function<void()>, std::function<void()>> ways[] = {
        {clickTitle, escape},
        {pressLetter, escape},
        {clickTitle, clickTitle},
        {pressLetter, clickTitle},
    };
    for (const auto& [openMenu, closeMenu] : ways) {
        Open({300, 300}).Type("mnop");
        openMenu();
        player->Do([&] { EXPECT_TRUE(menu->menu()->isVisible()); });
        closeMenu();
        player->Do([&] { EXPECT_FALSE(menu->menu()->isVisible()); }).Type("Qrs");
        Play();
        EXPECT_EQ(Only().GetText(), "mnopQrs");
        Undo();

        // The same once more without an open text: then the canvas itself has to get the keyboard
        // back.
        openMenu();
        closeMenu();
        player->Run();
        EXPECT_TRUE(canvas->hasFocus());
    }
}

TEST_F(Writing, WhatIsTypedGoesOnWhenAPaneHasGivenTheKeyboardBack)
{
    // The step hands the keyboard back between the two halves, so "1213" shows that the edit was
    // neither ended nor begun anew.
    Open({300, 300}).Type("12").Do(ReturnKeyboardToCanvas).Type("13");
    Play();
    EXPECT_EQ(Only().GetText(), "1213");
    EXPECT_EQ(QApplication::focusWidget(), canvas);
}

TEST_F(Writing, RedoBringsBackWhatEscapeDropped)
{
    const auto strip = [this] { return window->findChild<QLabel*>("toolPrompt")->text(); };
    const auto written = [this] {
        QStringList texts;
        // A leader that has lost its text is a plain polyline, so whatever is not a text is listed
        // as "line".
        for (const TGObject& object : Objects())
            texts << (object.ObjectType() == TGObjectType::kAdvText ? TextOf(object).GetText() : u"line"_qs);
        return texts;
    };
    Open({300, 300}).Type("two");
    Tap(Qt::Key_Return).Type("lines");
    Tap(Qt::Key_Escape).Run();
    EXPECT_EQ(written(), QStringList());
    EXPECT_EQ(strip(), "The text was discarded. To restore it, choose Redo");
    // Escape adds no step that Undo would take back, but what was typed waits as a step for Redo.
    Redo();
    EXPECT_EQ(written(), QStringList("two\nlines"));

    Open({302, 295});
    // Home goes to the start of the clicked first line, so the words come before "two".
    Tap(Qt::Key_Home).Type("more than ");
    Tap(Qt::Key_Escape).Run();
    EXPECT_EQ(written(), QStringList("two\nlines"));
    EXPECT_EQ(strip(), "The changes were discarded. To restore them, choose Redo");
    Redo();
    EXPECT_EQ(written(), QStringList("more than two\nlines"));
    // One takes back the changes, the other the text itself, so that the leaders below begin in an
    // empty drawing.
    Undo(), Undo();

    // Three clicks place the leader. Escape then drops its words but keeps its line, whether or
    // not something was typed.
    for (const char* const typed : {"", "oak"}) {
        Choose(leaderTextToolID);
        for (const TGPoint& point : {TGPoint(100, 200), {150, 150}, {200, 150}})
            ClickAt(point);
        player->Type(typed);
        Tap(Qt::Key_Escape).Run();
        EXPECT_EQ(written(), QStringList("line"));
        EXPECT_EQ(Objects()[0].ObjectType(), TGObjectType::poly);
        if (*typed == '\0')
            Undo();
    }
    Redo();
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_EQ(TextOf(Objects()[0].GroupList()[kLeaderTextPart]).GetText(), "oak");
    // The first takes the text off the leader again, the second removes the line.
    Undo(), Undo();
    EXPECT_TRUE(Objects().empty());
}

TEST_F(Writing, HowATextEndsIsSaidAlsoWhereItBeganAtTypedCoordinates)
{
    Choose(advancedTextToolID);
    // The two values are typed as coordinates and Return starts the text there, so no click of the
    // mouse begins this edit.
    for (const char* const value : {"3", "4"})
        Tap(Qt::Key_Tab).Type(value);
    Tap(Qt::Key_Return).Do([] {}).Do([] {}).Type("x").Do([this] {
        EXPECT_TRUE(window->findChild<QLabel*>("toolPrompt")->text().endsWith("Escape discards it"));
    });
    Play();
    EXPECT_EQ(Only().GetText(), "x");
}

TEST_F(Writing, ADoubleClickEditsWithAnUndoHistoryOfItsOwn)
{
    GivenText("Hall");
    // The double click at the left of the H puts the caret before it, hence "Big Hall".
    player->Move(At({102, 95})).DoubleClick(At({102, 95})).Type("Big ");
    Tap(Qt::Key_End).Type("way");
    // Undo within the edit goes back by what was typed last: "way" goes and "Big " stays.
    With(Qt::Key_Control, Qt::Key_Z).Do([] {
        EXPECT_EQ(Typed(), "Big Hall");
        EXPECT_FALSE(StateOfCommand(cmdDuplicate).isEnabled);
        EXPECT_FALSE(StateOfCommand(cmdPrintSheets).isEnabled) << "there are none";
    });
    // After the undo the caret is at the end, so Shift+Home marks all of "Big Hall". Cut once and
    // pasted twice, it gives the doubled text.
    With(Qt::Key_Shift, Qt::Key_Home);
    With(Qt::Key_Control, Qt::Key_X);
    With(Qt::Key_Control, Qt::Key_V);
    With(Qt::Key_Control, Qt::Key_V);
    // Enter on the keypad ends the edit, whereas Return would begin a new line.
    Tap(Qt::Key_Enter).Run();
    EXPECT_EQ(Only().GetText(), "Big HallBig Hall");
    // "Big Hall" has 8 characters, so 12 is in the second copy: pasted letters keep their size.
    EXPECT_EQ(Only().Size(12), 24);
    EXPECT_EQ(Chosen(), selectionToolID);
    EXPECT_EQ(db->CountSelected(), 1);
    // In the drawing the whole edit is one step, however many steps it had of its own.
    Undo();
    EXPECT_EQ(Only().GetText(), "Hall");
}

TEST_F(Writing, AfterADoubleClickADragSelectsWholeWordsAndCtrlUUnderlinesThem)
{
    GivenText("Hall and kitchen");
    const TGRect box = Only().Bounds();
    Open(box.MidPt());
    // The press at 0.4 of the width hits "and". Dragged to 0.8 it reaches into "kitchen", and
    // dragged back to 0.1 into "Hall"; in both directions the word where it began stays selected
    // whole.
    for (const auto& [to, words] : {std::pair(0.8, "and kitchen"), {0.1, "Hall and"}}) {
        constexpr double kQuick = 0.05;
        const QPointF from = At({box.left + 0.4 * box.Width(), box.MidPt().v});
        const QPointF end = At({box.left + to * box.Width(), box.MidPt().v});
        // The pauses are short enough for two presses to count as a double click, and the second
        // press is held for the drag.
        player->Press(from).After(kQuick).Release(from).After(kQuick).Press(from).Move(end).Release(end);
        // The pointer to the words is copied, because the step runs in `Play`, when the list of
        // pairs no longer exists.
        player->Do([words = words] {
            EXPECT_EQ(EditTextWindow::runningController()->text().SelectedWords(), words);
        });
    }
    With(Qt::Key_Control, Qt::Key_U).Do([this] { EXPECT_TRUE(BarButton("Underline")->isChecked()); });
    Play();
}

/// A double click slightly below the letters still selects the text, so it must also open it.

TEST_F(Writing, ADoubleClickOpensTheTextThatItSelects)
{
    GivenText("Hall");
    const TGRect box = Only().Bounds();
    // Although the click is at the left, the letter lands behind "Hall": below the letters, the
    // caret goes to the end of the text.
    for (const double below : {1.0, 3.0, 5.0}) {
        SCOPED_TRACE(below);
        const QPointF place = At({box.left + 2, box.bottom + below});
        player->Move(place).DoubleClick(place).Type("A");
        Tap(Qt::Key_Enter).Run();
        EXPECT_EQ(Objects().size(), 1u);
        EXPECT_EQ(Only().GetText(), "HallA");
        Undo();
        EXPECT_EQ(Only().GetText(), "Hall");
    }

    // The line runs exactly through a place that opened the text above. Now the line is selected
    // there and no text may open.
    const TGPoint onLine(box.left + 2, box.bottom + 3);
    Given({LineShape(onLine - TGPoint(80, 0), onLine + TGPoint(80, 0))});
    db->UnselectAll(); // otherwise, the double click would press a handle
    player->Move(At(onLine)).DoubleClick(At(onLine)).Do([] { EXPECT_FALSE(EditTextActive()); }).Run();
    TGObjectSpec selected;
    ASSERT_TRUE(db->FirstSelectedObj(selected));
    EXPECT_EQ(selected->ObjectType(), TGObjectType::line);
    EXPECT_EQ(Chosen(), selectionToolID);
}

TEST_F(Writing, ADoubleClickOpensTheTextOfALeader)
{
    Choose(leaderTextToolID);
    Clicks({{100, 300}, {150, 250}});
    ClickAt({260, 250}).Type("oak");
    Play();
    const TGRect box = TextOf(Objects().at(0).GroupList()[kLeaderTextPart]).Bounds();
    Choose(selectionToolID);
    // Opens the text inside the group; the leader stays one object, and only its text part gets
    // the new letter.
    player->Move(At(box.MidPt())).DoubleClick(At(box.MidPt()));
    Tap(Qt::Key_End).Type("s");
    Tap(Qt::Key_Enter).Run();
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_EQ(TextOf(Objects()[0].GroupList()[kLeaderTextPart]).GetText(), "oaks");
    EXPECT_EQ(Chosen(), selectionToolID);
    Undo();
    EXPECT_EQ(TextOf(Objects()[0].GroupList()[kLeaderTextPart]).GetText(), "oak");
}

TEST_F(Writing, LettersCoverTheSamePixelsBeforeDuringAndAfter)
{
    GivenText("Kitchen\n12 m²");
    for (const double zoom : {1.0, 1.37, 4.0}) {
        SCOPED_TRACE(zoom);
        window->showView({50, 50}, zoom);
        db->UnselectAll();
        Choose(advancedTextToolID);
        const QList<QPoint> before = Ink();
        // Guards the comparisons below, which would also hold between two empty pictures.
        ASSERT_GT(before.size(), 50);
        Open({110, 95});
        // The letter is typed and removed again, so the text has been laid out anew by the editor
        // before its pixels are compared.
        With(Qt::Key_Control, Qt::Key_End).Type("x");
        Tap(Qt::Key_Backspace).Do([&] { EXPECT_TRUE(Ink() == before); });
        Tap(Qt::Key_Enter).Run();
        // Selection, pointer and crosshair are taken away, so that nothing but the letters can
        // make a difference.
        db->UnselectAll();
        player->Move({600, 400}).Run();
        canvas->snapView().setCrosshairVisible(false);
        EXPECT_TRUE(Ink() == before);
    }
}

TEST_F(Writing, BarAndMenusActInMidEditAndOnSelectedTexts)
{
    Open({100, 100}).Type("ab").Do([&] { BarButton("Bold")->click(); }).Type("cd");
    // Selects the d. Size and capitals apply to that letter, while the alignment applies to its
    // paragraph.
    With(Qt::Key_Shift, Qt::Key_Left).Do([&] {
        QMenu* const sizes = BarButton("sizeControl")->menu();
        // The menu is not opened here, so the signal that precedes its showing is sent by hand
        // before the first entry, size 6, is chosen.
        emit sizes->aboutToShow();
        sizes->actions().first()->trigger();
        PerformCommand(cmdUpperCase);
        PerformCommand(cmdRightJustify);
    });
    player->Do([&] {
        EXPECT_EQ(BarButton("sizeControl")->text(), "6");
        EXPECT_TRUE(BarButton("Bold")->isChecked());
        EXPECT_TRUE(BarButton("AlignRight")->isChecked());
    });
    Play();
    EXPECT_EQ(Only().GetText(), "abcD");
    // The letters a and b were typed before Bold, so the text as a whole does not count as bold,
    // although c at position 2 is.
    EXPECT_FALSE(Only().TextBold());
    EXPECT_TRUE(Only().Attrs(2).value("Font").value<Platform::Font>().Traits() & Platform::Font::Bold);
    EXPECT_EQ(Only().Size(3), 6);
    // Aligned to the right, the text ends at the clicked point instead of beginning there.
    EXPECT_NEAR(Only().Bounds().right, 100, 1e-6);

    BarButton("Italic")->click();
    EXPECT_TRUE(Only().TextItalic());
    Undo();
    EXPECT_FALSE(Only().TextItalic());
}

TEST_F(Writing, OfSeveralTextsAllGetAStyleThatSomeHave)
{
    GivenText(u"Heading"_qs);
    db->SelectAll();
    PerformCommand(cmdBold);
    GivenText(u"Note"_qs);
    db->SelectAll();
    const auto bold = [&] {
        std::vector<bool> each;
        for (const TGObject& text : Objects())
            each.push_back(TextOf(text).TextBold());
        return each;
    };
    // One text is bold and one is not. The first command makes both bold, and not until they agree
    // does the second turn both off.
    for (const bool isOn : {true, false}) {
        PerformCommand(cmdBold);
        EXPECT_EQ(bold(), std::vector(2, isOn));
    }
}

TEST_F(Writing, OnlyWhatIsChosenInTheFontDialogChanges)
{
    TGObject heading, note;
    CreateTextObject(u"Heading"_qs, 24.5, true, false, 0, {100, 100}, heading);
    CreateTextObject(u"Note"_qs, 8, false, false, 0, {100, 200}, note);
    note.TextData()->SetTextColor(kRedColor());
    // Size, style and color differ between the objects, so a property that was carried from one to
    // another would show. The dimension stands for objects whose text is only a part of them.
    Given({heading, note, MakeDimensionObject(db, TGLine({100, 300}, {300, 300}), {200, 260})});
    const auto fonts = [this] {
        const std::vector<TGObject> now = Objects();
        const TGObject& dimension = *MeasuringPartOf(now[2]);
        // A dimension gives its text size separately from its font, so the two are joined for the
        // comparison.
        return std::vector{TextOf(now[0]).TextFont(), TextOf(now[1]).TextFont(),
                           dimension.TextFont().WithSize(dimension.TextSize())};
    };
    const std::vector<Platform::Font> before = fonts();
    // The first function of a pair changes the dialog's font and the second tells what should
    // become of each old font. Setting just the family, for example, must leave 24.5 and 8 as the
    // sizes.
    const std::pair<void (*)(QFont&), Platform::Font (*)(const Platform::Font&)> cases[] = {
        {[](QFont& font) { font.setFamily(u"Liberation Serif"_qs); },
         [](const Platform::Font& font) {
             return Platform::Font(u"Liberation Serif"_qs, font.Size(), font.Traits());
         }},
        {[](QFont& font) { font.setPointSize(12); },
         [](const Platform::Font& font) { return font.WithSize(12); }},
        {[](QFont& font) { font.setStyleName(u"Bold Italic"_qs); },
         [](const Platform::Font& font) {
             return font.WithTraits(Platform::Font::Bold | Platform::Font::Italic);
         }},
        {[](QFont& font) {
             font.setFamily(u"DejaVu Sans"_qs);
             font.setStyleName(u"ExtraLight"_qs);
         },
         [](const Platform::Font& font) {
             return Platform::Font(u"DejaVuSans-ExtraLight"_qs, font.Size());
         }}};
    for (const auto& [choose, changed] : cases) {
        db->SelectAll();
        player->Do([] { PerformCommand(cmdShowFontPanel); }).Do([&] {
            auto& dialog = OpenDialog<QFontDialog>();
            // Starts from what the dialog shows. Whatever `choose` leaves as it was counts as not
            // chosen and must not reach the objects.
            QFont font = dialog.currentFont();
            choose(font);
            dialog.setCurrentFont(font);
            dialog.accept();
        });
        player->Run();
        for (size_t i = 0; i < before.size(); ++i)
            EXPECT_EQ(fonts()[i], changed(before[i])) << i;
        EXPECT_EQ(TextOf(Objects()[1]).TextColor(), kRedColor());
        // One Undo restores all three objects, so each case starts from the same fonts.
        Undo();
        EXPECT_EQ(fonts(), before);
    }
}

TEST_F(Writing, NewLettersHaveThePensColor)
{
    const auto colorAt = [this](int place) {
        return Only()
            .Attrs(place)
            .value(Platform::TextAttribute::kColor)
            .value<Platform::Color>()
            .ToQColor()
            .rgb();
    };
    const auto table = GColorTable();
    const Platform::Color first = (*table)[4]->Color(), second = (*table)[7]->Color();
    ASSERT_NE(first, second);
    Choose(advancedTextToolID);
    // No text is open yet, so the color goes to the tool. The command's number is the base plus
    // the index in the table.
    doPenColorMenu(db, cmdPenColor + 4);
    EXPECT_EQ(extractCommonAttributes(*document).color, first) << "the bar shows it";
    // In mid-edit the color holds for the letters that follow: a and b keep the first, and c gets
    // the second.
    Open({100, 100}).Type("ab").Do([&] { doPenColorMenu(db, cmdPenColor + 7); }).Type("c");
    Play();
    EXPECT_EQ(colorAt(0), first.ToQColor().rgb());
    EXPECT_EQ(colorAt(2), second.ToQColor().rgb());
    // The color chosen in mid-edit belongs to that text; the tool keeps its own for the next one.
    EXPECT_EQ(CurrentTool()->PenColor()->Color(), first);

    db->UnselectAll();
    // With nothing selected, the font color is the pen color of the tool.
    setFontColor(*document, Platform::Colors::Black);
    EXPECT_EQ(CurrentTool()->PenColor()->Color(), Platform::Colors::Black);
}

TEST_F(Writing, ACenteredTextTypedAnewKeepsItsMiddle)
{
    TGObject text;
    CreateTextObject(u"Living"_qs, 24, false, false, 0, {100.3, 100.4}, text);
    text.TextData()->SetAlignment(Platform::TextAlignment::Center);
    Given({text});
    const double middle = Only().Bounds().MidPt().h;
    Open({110, 95}).Do([] { PerformCommand(cmdSelectAll); }).Type("a much longer name");
    // Checked in the open text as well as afterwards: the box has to grow to both sides while
    // typing, not first when the edit ends.
    player->Do(
        [&] { EXPECT_NEAR(EditTextWindow::runningController()->text().Bounds().MidPt().h, middle, 1); });
    Play();
    EXPECT_NEAR(Only().Bounds().MidPt().h, middle, 1);
    EXPECT_GT(Only().Bounds().Width(), 100);
}

TEST_F(Writing, ACenteredTextThatBeginsWithAClickIsCenteredThere)
{
    Choose(advancedTextToolID);
    // Chosen before the click, so the clicked point is the middle of the line and not its left
    // end.
    PerformCommand(cmdCenterJustify);
    ClickAt({300, 100}).Type("a long name");
    Play();
    EXPECT_NEAR(Only().Bounds().MidPt().h, 300, 1);
    EXPECT_GT(Only().Bounds().Width(), 50);
}

TEST_F(Writing, TheKeysOfPasteOptionsPasteAStyleToATextAtHand)
{
    GivenText("Hall");
    db->SelectAll();
    PerformCommand(cmdTextCopyStyle);
    // Makes the text differ from the copied style, so that the return to 24 can come only from the
    // paste.
    setFontSize(*document, 36);
    player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_Alt);
    Tap(Qt::Key_V).KeyUp(Qt::Key_Alt).KeyUp(Qt::Key_Control).Run();
    EXPECT_EQ(Only().TextSize(), 24);
}

TEST_F(Writing, WhatIsFoundCanBeReplacedAndWhatIsNotIsSaid)
{
    const AlertAnswers answers({"OK"});
    const auto seek = [](const QString& sought) {
        auto& dialog = OpenDialog<BMDialogBase>();
        auto* const field = dialog.findChild<QLineEdit*>("findField");
        field->setText(sought);
        // `setText` does not send `textEdited`, so the signal is sent by hand, as if the user had
        // typed.
        emit field->textEdited(field->text());
        dialog.okAction();
    };
    Open({100, 100}).Type("Hall").Do([] { PerformCommand(cmdFind); }).Do([=] { seek(u"Kitchen"_qs); });
    player->Do([] {}).Do([] {}); // while the alert opens and closes
    player->Do([=] {
        // Written with a small h, yet it finds "Hall": the search does not tell capitals from
        // small letters.
        seek(u"hall"_qs);
        auto& dialog = OpenDialog<BMDialogBase>();
        auto* const field = dialog.findChild<QLineEdit*>("replaceField");
        field->setText(u"Bath"_qs);
        emit field->textEdited(field->text());
        dialog.findChild<QPushButton*>("replaceAllButton")->click();
        dialog.cancelAction();
    });
    Play();
    EXPECT_EQ(answers.Texts(), QStringList{u"“Kitchen” is not in this text."_qs});
    EXPECT_EQ(Only().GetText(), "Bath");
}

TEST_F(Writing, WhatIsFoundIsScrolledIntoView)
{
    Open({100, 100}).Do([this] {
        EditedText& text = EditTextWindow::runningController()->text();
        // A hundred newlines put "Bath" far below the window, while the caret goes back to the
        // start.
        text.Type(u"Hall"_qs + QString(100, u'\n') + u"Bath"_qs);
        text.Select(0, 0);
        const double before = canvas->toDrawing({0, 0}).v;
        PerformCommand(cmdFind);
        // The drawing's height at the upper left corner of the canvas grows when the view moves
        // down.
        EXPECT_GT(canvas->toDrawing({0, 0}).v, before);
    });
    player->Do([] {
        auto& dialog = OpenDialog<BMDialogBase>();
        auto* const field = dialog.findChild<QLineEdit*>("findField");
        field->setText(u"Bath"_qs);
        emit field->textEdited(field->text());
        dialog.okAction();
        dialog.cancelAction();
    });
    Play();
}

TEST_F(Writing, ATextThatIsOpenedOutOfSightIsScrolledIntoView)
{
    GivenText("Hall");
    db->SelectAll();
    // Moves the view far from the text, which stays selected, so the edit key has to bring it back
    // into the canvas.
    window->showView({900, 900}, 1);
    With(Qt::Key_Control, Qt::Key_E).Do([this] {
        EXPECT_TRUE(QRectF(canvas->rect()).contains(At({110, 95})));
    });
    Play();
}

TEST_F(Writing, TabStopsMayBeTypedWithBlanksBetweenThem)
{
    GivenText("Hall");
    db->SelectAll();
    const AlertAnswers answers({"OK"});
    // The first is read as 1, 4 1/2 and 6, and the second as 10, 45 and 60 millimeters, so the
    // second stop is 4.5 times the first in both. The third is refused and leaves the stops of the
    // second, so the same checks hold.
    for (const QString& typed : {u"1 4 1/2 6"_qs, u"10 mm, 45 mm, 60 mm"_qs, u"2 wide"_qs}) {
        player->Do([] { PerformCommand(kTextRuler); }).Do([&] {
            auto& dialog = OpenDialog<BMDialogBase>();
            auto* const field = dialog.findChild<QLineEdit*>("tabStopsField");
            field->setText(typed);
            emit field->textEdited(typed);
            dialog.okAction();
        });
        player->Run();
        const QList<Platform::TabStop> stops = CurrentParagraph(*document).tabStops;
        ASSERT_EQ(stops.size(), 3);
        EXPECT_NEAR(stops[1].position / stops[0].position, 4.5, 1e-3);
    }
    EXPECT_EQ(answers.Texts().size(), 1) << "the last was refused";
}

TEST_F(Writing, ATypedIndentLeavesTheOtherIndentsAndTabStops)
{
    TGObject list;
    CreateTextObject(u"Hall\nKitchen"_qs, 12, false, false, 0, {100, 100}, list);
    // Two paragraphs with different indents. Setting the right indent must not level the others,
    // nor drop the tab stops.
    Platform::ParagraphStyle item{.leftIndent = 18, .firstLineIndent = -18, .tabStops = {{18}, {200}}};
    Platform::RichText& words = list.TextData()->GetWorkingView();
    // "Hall" and its newline take 5 characters, so "Kitchen" is the 7 from there on.
    words.SetAttribute(Platform::TextAttribute::kParagraph, QVariant::fromValue(item), {5, 7});
    // The style was set in the working view and has to be written to the text's data before the
    // text goes into the drawing.
    list.TextData()->FlushWorkToData();
    Given({list});
    db->SelectAll();
    player->Do([] { PerformCommand(kTextRuler); }).Do([&] {
        auto& dialog = OpenDialog<BMDialogBase>();
        // One inch is 72 units, as the comparison below expects.
        Enter(dialog, "rightField", u"1\""_qs);
        dialog.okAction();
    });
    player->Run();
    item.rightIndent = 72;
    EXPECT_EQ(Only().Attrs(6)[Platform::TextAttribute::kParagraph].value<Platform::ParagraphStyle>(), item);
    EXPECT_EQ(CurrentParagraph(*document).rightIndent, 72);
}

TEST_F(Writing, TheBarFollowsTheSelection)
{
    GivenText("Hall");
    const auto shownSize = [&] {
        // The bar catches up through the event loop, so pending events run before it is read.
        QCoreApplication::processEvents();
        return BarButton("sizeControl")->text();
    };
    // Nothing is selected, so the bar shows the size for new texts; once the text is selected it
    // shows 24.
    EXPECT_EQ(shownSize(), "12");
    db->SelectAll();
    EXPECT_EQ(shownSize(), "24");
    QMenu& sizes = *BarButton("sizeControl")->menu();
    sizes.popup({});
    ASSERT_TRUE(sizes.activeAction());
    // The menu opens with the size of the selection as its active entry.
    EXPECT_EQ(sizes.activeAction()->text(), "24");
    EventPlayer(sizes).Type("36").KeyDown(Qt::Key_Return).Run();
    EXPECT_EQ(shownSize(), "36");
    for (const char* const unlisted : {"13", "3"}) { // 10 begins with 1, and 36 with 3
        sizes.popup({});
        // Neither number is an entry, so Return must not choose one that merely begins with the
        // same digit.
        EventPlayer(sizes).Type(unlisted).KeyDown(Qt::Key_Return).KeyDown(Qt::Key_Return).Run();
        EXPECT_EQ(shownSize(), "36");
        sizes.close();
    }
    db->UnselectAll();
    EXPECT_EQ(shownSize(), "12");
    const QPointF letter = At(Only().Bounds().MidPt());
    // The second press is not released yet. It must already open the text and make the bar show
    // that size.
    player->Press(letter).After(0.05).Release(letter).After(0.05).Press(letter).Run();
    EXPECT_EQ(shownSize(), "36") << "before the double-click ends";
    player->Release(letter);
    Play();
}

TEST_F(Writing, ATurnedTextIsOpenedAtTheClickedLetterAndKeepsItsPlace)
{
    TGObject text;
    CreateTextObject("Hall", 24, false, false, std::numbers::pi / 2, {100, 100}, text);
    Given({text});
    // The box is that of the unturned text, so its upper left corner is turned around the middle
    // to find where the first line begins.
    const auto start = [&] { // of the first line, in the drawing
        TGPoint corner = Only().Bounds().TopLeft() - Only().Bounds().MidPt();
        corner.Rotate(Only().Angle());
        return corner + Only().Bounds().MidPt();
    };
    const TGPoint before = start();
    // A tenth of the way from that corner to the middle lies in the first letter, near its start,
    // so the new word comes before "Hall".
    Open(before + (Only().Bounds().MidPt() - before) / 10).Type("Great ");
    Play();
    EXPECT_EQ(Only().GetText(), "Great Hall");
    EXPECT_NEAR(LineLength(start(), before), 0, 1e-6);
}

TEST_F(Writing, AfterAClickBesideTheStripSaysHowTheNextTextBegins)
{
    Open({100, 100}).Type("one");
    Play();
    // A click beside the text ends the edit but starts no new text, and the strip says so. After
    // Ctrl+Return no such click was swallowed, so it stays empty.
    EXPECT_EQ(ToolRemark(), "Click again to start the next text");
    Open({100, 200}).Type("two").Do([] { EXPECT_TRUE(ToolRemark().startsWith("Ctrl+Return")); });
    With(Qt::Key_Control, Qt::Key_Return).Run();
    EXPECT_EQ(ToolRemark(), QString());
}

TEST_F(Writing, AClickOnAnotherTextGoesOnWithThatOne)
{
    std::vector<TGObject> rooms(2);
    CreateTextObject("Hall", 24, false, false, 0, {100, 100}, rooms[0]);
    CreateTextObject("Bath", 24, false, false, 0, {300, 100}, rooms[1]);
    Given(rooms);
    const auto names = [&] {
        const std::vector<TGObject> texts = Objects();
        return QStringList{TextOf(texts.at(0)).GetText(), TextOf(texts.at(1)).GetText()};
    };
    Open({101, 95}).Type("Great ");
    // This one click ends the edit of "Hall" and opens "Bath".
    ClickAt({301, 95}).Type("Red ");
    Play();
    EXPECT_EQ(names(), QStringList({"Great Hall", "Red Bath"}));
    EXPECT_EQ(db->CountSelected(), 1);
    // The two edits are separate steps, so the first one remains.
    Undo();
    EXPECT_EQ(names(), QStringList({"Great Hall", "Bath"}));
}

TEST_F(Writing, ATextInAGroupIsHiddenWhileItIsEditedInOneStep)
{
    TGObject group(TGObjectType::grp), text;
    CreateTextObject("Hall", 24, false, false, 0, {100, 100}, text);
    // The line comes first, so the text is the part with index 1.
    group.GroupList().Append(db, LineShape({100, 200}, {300, 200}));
    group.GroupList().Append(db, text);
    group.SetChanged();
    Given({group});
    const auto label = [&] { return Objects().at(0).GroupList()[1]; };
    const qsizetype withLetters = Ink().size();
    Open({110, 95});
    With(Qt::Key_Control, Qt::Key_A);
    // With the letters deleted in the editor there must be less ink than before. If the stored
    // text still showed through, its letters would still count.
    Tap(Qt::Key_Delete).Do([&] { EXPECT_LT(Ink().size(), withLetters); }).Type("varies");
    Play();
    EXPECT_EQ(TextOf(label()).GetText(), "varies");
    Undo();
    EXPECT_EQ(TextOf(label()).GetText(), "Hall");
}

TEST_F(Writing, TheEditCommandOpensASelectedText)
{
    GivenText("Hall");
    db->SelectAll();
    With(Qt::Key_Control, Qt::Key_E).Type("A ");
    Play();
    EXPECT_EQ(Only().GetText(), "A Hall");
    Undo();
    EXPECT_EQ(Only().GetText(), "Hall");

    GivenText("Bath");
    db->SelectAll();
    // With two texts selected, the command opens neither and says why.
    With(Qt::Key_Control, Qt::Key_E).Run();
    EXPECT_TRUE(RemarkOfLastPress().contains(u"at a time"));
}

TEST_F(Writing, AnInputMethodComposesInPlace)
{
    const auto send = [&](const QString& composed, const QString& committed) {
        // The event goes straight to the widget with the keyboard. The first string is still being
        // composed, the second is inserted for good.
        player->Do([=, this] {
            QInputMethodEvent event(composed, {});
            event.setCommitString(committed);
            QApplication::sendEvent(window->focusWidget(), &event);
        });
    };
    Open({100, 100}).Type("caf");
    send("´", {});
    // The accent shows in the text while it is composed, and the committed letter then replaces
    // it.
    player->Do([] { EXPECT_EQ(Typed(), "caf´"); });
    send({}, "é");
    send("s", {});
    player->Do([this] {
        const auto around = [this] {
            return window->focusWidget()->inputMethodQuery(Qt::ImSurroundingText).toString();
        };
        // The s is still being composed, and such letters are not part of the surrounding text.
        EXPECT_EQ(around(), "café");
        QMouseEvent press(QEvent::MouseButtonPress, {}, QPointF(), Qt::LeftButton, Qt::LeftButton, {});
        QApplication::sendEvent(BarButton("Bold"), &press);
        EXPECT_EQ(around(), "cafés") << "any press ends composing";
    });
    // The press has already put the s into the text, so the same letter must not be added a second
    // time.
    send({}, "s"); // some input methods insert it again
    player->Do([] { EXPECT_EQ(Typed(), "cafés"); });
    // Composed and committed in the usual way, an s is added, so the rule above holds for one
    // commit and not for good.
    send("s", {});
    send({}, "s");
    Play();
    EXPECT_EQ(Only().GetText(), "caféss");
}

TEST_F(Writing, AnotherToolKeepsTheTextAndStaysChosen)
{
    // Choosing a tool ends the edit by itself, without a click beside the text, and must not
    // switch to the selection tool afterwards.
    Open({100, 100}).Type("kept").Do([] { Choose(lineToolID); }).Run();
    EXPECT_EQ(Only().GetText(), "kept");
    EXPECT_EQ(Chosen(), lineToolID);
}

TEST_F(Writing, TheReminderToSaveWaitsForTheEndOfAnEdit)
{
    GivenText("Hall");
    const auto lookAfter = [this](double seconds) {
        // The time is fixed once, when the function is called, so the clock stands still until the
        // next call.
        Platform::SetClock([later = Platform::Time() + seconds] { return later; });
        QTimer* const timer = document->findChild<QTimer*>("reminder");
        // A timer of 0 fires as soon as events are processed, which spares the test the real
        // interval. It is stopped again so that it does not repeat.
        timer->start(0);
        QCoreApplication::processEvents();
        timer->stop();
    };
    const AlertAnswers answers({"Not Now"});
    Open({110, 95}).Type("x").Do([&] {
        lookAfter(0);
        lookAfter(TGUserDefaults::SaveDelay() + 1);
        EXPECT_TRUE(answers.Texts().isEmpty());
    });
    Tap(Qt::Key_Enter).Run();
    lookAfter(TGUserDefaults::SaveDelay() + 1);
    EXPECT_EQ(answers.Texts().size(), 1);
    // Gives back the usual clock, which the tests after this one share.
    Platform::SetClock({});
}

TEST_F(Writing, ALockedTextIsEditedOnlyWithLeave)
{
    GivenText("Hall");
    db->CurrentList()[0].SetLocked(true);
    // The answers are used in this order: the first click is refused and opens nothing, the second
    // opens the text.
    const AlertAnswers answers({"Cancel", "OK"});
    Open({110, 95}).Do([] { EXPECT_FALSE(EditTextActive()); });
    Tap(Qt::Key_Escape).Run();
    Open({102, 95}).Do([] {}).Type("x"); // the empty step is for the question
    Play();
    EXPECT_EQ(Only().GetText(), "xHall");
    // The leave is for this edit; the text remains locked.
    EXPECT_TRUE(Objects().front().Locked());
}

TEST_F(Writing, OverATextOnALockedLayerANewOneIsWritten)
{
    GivenText("Hall");
    const auto plan = db->CurrentLayer();
    db->AddLayer();
    SetLayerLocked(db, plan, true);
    // No answer is prepared, because a text on a locked layer is passed over without a question.
    const AlertAnswers none;
    Open({110, 95}).Type("mine");
    Play();
    EXPECT_EQ(Only().GetText(), "mine");
    // The old text is read through its own layer, since `Only` looks at the new current one.
    EXPECT_EQ(plan->LayerList()[0].TextData()->GetText(), "Hall");
}

TEST_F(Writing, TheDrawingMayGoInMidEdit)
{
    GivenText("Hall");
    // The document is destroyed by a step while the text is open. The edit has to end with it, and
    // `db` becomes null by itself.
    Open({110, 95}).Type("x").Do([&] { delete document; }).Run();
    EXPECT_FALSE(EditTextActive());
    EXPECT_FALSE(db);
}

TEST_F(Writing, ALeaderTakesItsTextOnEitherSide)
{
    for (const double side : {1.0, -1.0}) {
        SCOPED_TRACE(side);
        const quint64 before = UndoPlace();
        Choose(leaderTextToolID);
        Clicks({{300, 300}, {300 + side * 40, 250}});
        ClickAt({300 + side * 90, 240}).Type("oak");
        Play();
        ASSERT_EQ(Objects().size(), 1u);
        ASSERT_TRUE(IsWholeDimension(Objects().front(), TGGroupType::leaderDim));
        const auto part = [&](int index) { return Objects().front().GroupList()[index]; };
        // The second click was at height 250, but the bend moves to 240, the height of the text,
        // so that the last piece of the line is level.
        EXPECT_EQ(part(kLeaderLinePart).PolyPoints(1), TGPoint(300 + side * 40, 240));
        const TGRect bounds = TextOf(part(kLeaderTextPart)).Bounds();
        const double gap = db->DimensionSetup().LeaderTextOffset();
        // The text begins a gap beyond the third click: its left edge is at 390 plus the gap on
        // the right side, its right edge at 210 minus the gap on the left.
        EXPECT_NEAR(side > 0 ? bounds.left : bounds.right, 300 + side * (90 + gap), 1e-6);

        Open(bounds.MidPt());
        Tap(Qt::Key_End).Type("en");
        Play();
        EXPECT_EQ(TextOf(part(kLeaderTextPart)).GetText(), "oaken");
        // The change of the words is one step and the whole leader another, so two Undos lead back
        // to the start.
        Undo();
        EXPECT_EQ(TextOf(part(kLeaderTextPart)).GetText(), "oak");
        Undo();
        EXPECT_EQ(UndoPlace(), before);
    }
}

TEST_F(Writing, TheTextOfAFlippedLeaderGrowsAwayFromItsLine)
{
    const auto gap = [this] {
        const TGObjectList parts = Objects().at(0).GroupList();
        const TGObject& text = parts[kLeaderTextPart];
        TGPoint way = parts[kLeaderLinePart].PolyPoints(2) - text.TextRect().MidPt();
        way.Rotate(-text.RotationAngle());
        // Turned into the text's own direction, the way from its middle to the end of the line,
        // less half its width, is the space between line and words.
        return std::abs(way.h) - text.TextRect().Width() / 2;
    };
    for (const bool isTurned : {false, true})
        for (const auto flip : {&TGDB::FlipHorizontalCommand, &TGDB::FlipVerticalCommand}) {
            db->Clear();
            Choose(leaderTextToolID);
            Clicks({{300, 300}, {340, 250}});
            ClickAt({390, 250}).Type("oak");
            Play();
            db->SelectAll();
            if (isTurned)
                RotateLeft(db);
            (*db.*flip)();
            const double before = gap();
            Open(Objects().at(0).GroupList()[kLeaderTextPart].TextRect().MidPt());
            Tap(Qt::Key_End).Type(" from here");
            Play();
            // The edge next to the line has to stay, so the added words may widen the text on the
            // far side only.
            EXPECT_NEAR(gap(), before, 1) << isTurned;
        }
}

TEST_F(Writing, ALeaderThatWasSavedWithoutLettersIsStillOne)
{
    const QTemporaryDir folder;
    // With a file already set, saving in mid-edit needs no dialog for a name.
    document->setFile(folder.filePath(u"plan.tx10"_qs), TessagramTranslator());
    Choose(leaderTextToolID);
    for (const TGPoint& point : {TGPoint(100, 200), {150, 150}, {200, 150}})
        ClickAt(point);
    player->Type("oak");
    Play();
    Open(Objects().at(0).GroupList()[kLeaderTextPart].Bounds().MidPt());
    With(Qt::Key_Control, Qt::Key_A);
    Tap(Qt::Key_Backspace);
    // Saved while its text has no letters, the group must not turn into a bare line, since typing
    // goes on in it.
    With(Qt::Key_Control, Qt::Key_S).Type("elm");
    Play();
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_EQ(Objects()[0].SpecialGroupKind(), TGGroupType::leaderDim);
    EXPECT_EQ(TextOf(Objects()[0].GroupList()[kLeaderTextPart]).GetText(), "elm");
}

TEST_F(Writing, ALeaderWithoutTextIsItsLineAndShiftKeepsItsSlope)
{
    Choose(leaderTextToolID);
    Click({100, 300});
    Hold(Qt::Key_Shift);
    Click({150, 252});
    LetGo(Qt::Key_Shift);
    ClickAt({260, 220});
    Play();
    ASSERT_EQ(Objects().size(), 1u);
    // The first piece runs from (100, 300) to the level of the last click at 220. Held to 45
    // degrees it goes 80 up and 80 across, which gives (180, 220).
    EXPECT_NEAR(LineLength(Objects().front().PolyPoints(1), {180, 220}), 0, 1e-6);

    Undo();
    Clicks({{100, 300}, {150, 252}});
    // Shift is now held for the third click instead of the second, with the same bend as the
    // result.
    Hold(Qt::Key_Shift);
    ClickAt({260, 220});
    Play();
    // Let go after `Play`, because the third click waits in the queue until then.
    LetGo(Qt::Key_Shift);
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_NEAR(LineLength(Objects().front().PolyPoints(1), {180, 220}), 0, 1e-6);

    Choose(leaderTextToolID);
    Click({300, 300});
    // A double click ends the leader at its second point, so no text and no level piece follow.
    DoubleClick({340, 250});
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects().back().PolyPoints(1), TGPoint(340, 250));
}

TEST_F(Writing, RaisedAndLoweredLettersAndLigaturesAreSwitched)
{
    Open({100, 100}).Type("m");
    player->Do([] { PerformCommand(cmdBaselineSuperscript); }).Type("2");
    // The same command a second time turns the raising off, so x is back on the line.
    player->Do([] { PerformCommand(cmdBaselineSuperscript); }).Type("x");
    Play();
    const auto level = [this](int place) {
        return Only().GetWorkingView().Attributes(place).value(Platform::TextAttribute::kSuperscript).toInt();
    };
    EXPECT_EQ(level(0), 0);
    EXPECT_EQ(level(1), 1);
    EXPECT_EQ(level(2), 0);

    db->SelectAll();
    PerformCommand(cmdBaselineSubscript);
    EXPECT_EQ(level(0), -1);
    EXPECT_TRUE(StateOfCommand(cmdBaselineSubscript).isOn);
    // Raising moves the letters but leaves their level, so -1 is still expected after the refused
    // command below.
    PerformCommand(cmdBaselineRaise);
    db->CurrentList()[0].SetLocked(true);
    {
        // The first command is refused and changes nothing; the second unlocks the text and goes
        // through.
        const AlertAnswers answers({"Cancel", "Unlock and Proceed"});
        PerformCommand(cmdBaselineDefault);
        EXPECT_EQ(answers.Texts().size(), 1);
        EXPECT_EQ(level(0), -1);
        PerformCommand(cmdBaselineDefault);
        EXPECT_EQ(answers.Texts().size(), 2);
    }
    EXPECT_EQ(level(0), 0);
    // These take back the default level, the raising and the subscript, in that order, so the 2 is
    // a superscript again.
    Undo();
    Undo();
    Undo();
    EXPECT_EQ(level(1), 1);
}

TEST_F(Writing, SmallOrAllTextsAreGrayBlocksOnScreen)
{
    GivenText("Hall");
    ASSERT_FALSE(Ink().isEmpty());
    PerformCommand(cmdShowHideText, document);
    // The blocks are gray, and `Ink` counts nearly black pixels, so no ink means that no letter is
    // drawn.
    EXPECT_TRUE(Ink().isEmpty());
    PerformCommand(cmdShowHideText, document);
    EXPECT_FALSE(Ink().isEmpty());
}

TEST_F(Writing, TheFontThatIsChosenForAToolIsSavedWithTheDrawing)
{
    Choose(advancedTextToolID);
    MarkSaved(*db);
    ASSERT_FALSE(document->isEdited());
    // No text is selected, so this changes the tool. Since the tool's font is saved with the
    // drawing, the document counts as changed.
    setFontSize(*document, 36);
    EXPECT_TRUE(document->isEdited());
}

TEST_F(Writing, WithoutATextTheKeysOfRareStylesOnlyTurnThemOff)
{
    for (const auto& [key, command] :
         {std::pair(Qt::Key_C, cmdCondense), {Qt::Key_E, cmdExtend}, {Qt::Key_O, cmdOutline}}) {
        const auto isOnAfterKeys = [&] {
            Keys({Qt::Key_Control, Qt::Key_Shift, key});
            return extractCommonAttributes(*document).commandsOn.contains(command);
        };
        // The style is off at first and the keys must leave it off. Then it is turned on directly
        // in the tool's record, and the same keys must clear it.
        EXPECT_FALSE(isOnAfterKeys()) << command;
        TGTextStyleRecord style = GetToolTextAttributes(db, CurrentTool());
        style.DoStyleCommand(command);
        SetToolTextAttributes(db, CurrentTool(), style);
        EXPECT_FALSE(isOnAfterKeys()) << command;
    }
}

TEST_F(Writing, TheUnnamedStylesOfANewDrawingGoByTheirFont)
{
    const std::vector<TGTextStyleRecord>& styles = db->GetStyleTable();
    ASSERT_FALSE(styles.empty());
    EXPECT_EQ(ShownStyleName(styles[0]), u"Arial 12"_qs);
}

TEST_F(Writing, ANamedStyleIsMadeChangedAndCopied)
{
    GivenText("Hall");
    db->SelectAll();
    TGTextStyleRecord title = CurrentTextStyle(*document);
    title.SetStyleName(u"Title"_qs);
    title.SetFontSize(36);
    db->GetStyleTable() = {title};
    // The key command names no style, so the first in the table is applied.
    EXPECT_TRUE(PerformMenuKeyCommand(TGKeyCommand(cmdSetTextStyle)));
    EXPECT_EQ(Only().TextSize(), 36);
    // Copies size 36, which the last line needs after Undo has taken the text back to 24.
    PerformCommand(cmdTextCopyStyle);
    Undo();
    EXPECT_EQ(Only().TextSize(), 24);
    EXPECT_TRUE(PerformMenuKeyCommand(TGKeyCommand(cmdEditTextStyle)));
    // This command works the other way round: the style takes over the look of the selected text
    // but keeps its name.
    EXPECT_EQ(db->GetStyleTable()[0].FontSize(), 24);
    EXPECT_EQ(db->GetStyleTable()[0].GetStyleName(), u"Title"_qs);
    PerformCommand(cmdTextPasteStyle);
    EXPECT_EQ(Only().TextSize(), 36);
}

TEST_F(Writing, ANamedStyleGivesItsWholeFaceToAnOpenText)
{
    GivenText("Hall");
    TGTextStyleRecord narrow = CurrentTextStyle(*document);
    narrow.SetFont(narrow.Font().WithTraits(Platform::Font::Condensed));
    db->GetStyleTable() = {narrow};
    Open({110, 95}).Do([] {
        // The style goes to the letters selected in the open text, and its condensed face has to
        // arrive as well as family and size.
        PerformCommand(cmdSelectAll);
        PerformMenuKeyCommand(TGKeyCommand(cmdSetTextStyle));
    });
    Play();
    EXPECT_EQ(Only().TextFont().Traits(), Platform::Font::Condensed);
}

TEST_F(Writing, ATextStaysOpenWhileItIsSaved)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"plan.tx10"_qs);
    document->setFile(path, TessagramTranslator());
    // Once level and once turned, because the place where a text is opened again depends on its
    // angle.
    for (const double angle : {0.0, std::numbers::pi / 2}) {
        SCOPED_TRACE(angle);
        TGObject text;
        CreateTextObject("Hall", 24, false, false, angle, {300, 300}, text);
        Given({text});
        const auto written = [this] { return TextOf(Objects().back()).GetText(); };
        Open(Objects().back().Bounds().MidPt());
        Tap(Qt::Key_End).Type("way to the garden ");
        // The caret stands before the last blank when the file is saved. The s that follows shows
        // that saving did not move it.
        Tap(Qt::Key_Left);
        With(Qt::Key_Control, Qt::Key_S).Do([&] {
            EXPECT_FALSE(document->isEdited());
            EXPECT_EQ(TextsIn(path), QStringList(u"Hallway to the garden "_qs));
        });
        player->Type("s").Do([] { EXPECT_EQ(Typed(), "Hallway to the gardens "); });
        Tap(Qt::Key_Escape).Run();
        // Escape now goes back to the state that was saved, not to "Hall", so the document still
        // matches its file.
        EXPECT_EQ(written(), "Hallway to the garden ");
        EXPECT_FALSE(document->isEdited());
        // Removes the text, since the next round expects a single one in the file.
        db->DeleteUndoSelected();
    }
    Open({100, 100});
    With(Qt::Key_Control, Qt::Key_S).Type("also before its first letter");
    Play();
    EXPECT_EQ(Only().GetText(), "also before its first letter");

    TGObject label;
    CreateTextObject("A13", 24, false, false, 0, {}, label);
    // Puts another text over the middle of the first. The edit must go on with the text it began
    // with, not with the one on top.
    label.TextData()->Offset(Only().Bounds().MidPt() - label.TextData()->Bounds().MidPt());
    Given({label});
    Open({102, 95});
    With(Qt::Key_Control, Qt::Key_S).Type("and ");
    Play();
    EXPECT_EQ(Only().GetText(), "and also before its first letter") << "whatever lies over it";
}

TEST_F(Writing, ATextThatWasSavedGoesOnWithItsStepsAndInItsCell)
{
    const QTemporaryDir folder;
    document->setFile(folder.filePath(u"plan.tx10"_qs), TessagramTranslator());
    const auto save = [this] { With(Qt::Key_Control, Qt::Key_S); };
    const auto undo = [this] { With(Qt::Key_Control, Qt::Key_Z); };
    GivenText("Hall");
    Open({102, 95}).Type("Great ");
    save();
    // The edit's own history reaches back beyond the save.
    undo();
    player->Do([] { EXPECT_EQ(Typed(), "Hall"); });
    Play();
    EXPECT_EQ(Only().GetText(), "Hall") << "as it was, but not as it was saved";
    // The file holds "Great Hall" and the drawing "Hall" again, so there is something to save.
    EXPECT_TRUE(document->isEdited());
    db->DeleteUndoSelected();

    Open({100, 100}).Type("Areas");
    Tap(Qt::Key_Return);
    Tap(Qt::Key_Return).Do([] { PerformCommand(cmdFontShowTablePanel); }).Do([] {
        OpenDialog<BMDialogBase>().okAction();
    });
    player->Type("12");
    save();
    player->Type("3");
    // Saving from inside a cell must leave the caret in it, so 12 and 3 end up in the same cell.
    save();
    Play();
    EXPECT_TRUE(Only().GetText().startsWith(u"Areas\n\n123\n"_qs)) << qPrintable(Only().GetText());
}

TEST_F(Writing, ATextThatWasSavedWithoutLettersIsStillThatText)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"plan.tx10"_qs);
    document->setFile(path, TessagramTranslator());
    const auto empty = [this] {
        Open({102, 95});
        With(Qt::Key_Control, Qt::Key_A);
        Tap(Qt::Key_Backspace);
        // The second save finds a text that is already stored without letters, which must not
        // count as no text.
        for (int time = 0; time < 2; ++time)
            With(Qt::Key_Control, Qt::Key_S).Do([] { EXPECT_EQ(Typed(), ""); });
    };
    for (const bool isInGroup : {false, true}) {
        SCOPED_TRACE(isInGroup);
        GivenText("Hall");
        // The line gives the group a second member and stays in the drawing when the text goes.
        Given({LineShape({300, 300}, {400, 300})});
        if (isInGroup) {
            db->SelectAll();
            PerformCommand(cmdGroup);
        }
        const std::size_t count = Objects().size();
        const auto written = [&]() -> QString {
            const TGObject object = Objects().front();
            return TextOf(isInGroup ? object.GroupList()[0] : object).GetText();
        };
        empty();
        player->Type("Porch");
        Play();
        EXPECT_EQ(Objects().size(), count);
        EXPECT_EQ(written(), "Porch");
        // Emptying, saving and the new word count as one step, so one Undo brings "Hall" back.
        Undo();
        EXPECT_EQ(written(), "Hall");

        empty();
        player->Type("Porch");
        Tap(Qt::Key_Escape).Run();
        // Escape returns to the saved state, in which the text had no letters. By itself such a
        // text disappears, while a group stays one object.
        EXPECT_EQ(Objects().size(), isInGroup ? count : count - 1);
        EXPECT_FALSE(document->isEdited());
        Undo();
        EXPECT_EQ(written(), "Hall");

        empty();
        With(Qt::Key_Control, Qt::Key_Z);
        Play();
        EXPECT_EQ(written(), "Hall");
        // The file was saved without letters, so the text that Undo restored differs from it.
        EXPECT_TRUE(document->isEdited());
        db->SelectAll();
        db->DeleteUndoSelected();
    }
}

TEST_F(Writing, ATextStaysOpenWhenItsDrawingIsNotClosedAfterAll)
{
    const AlertAnswers answers({"Cancel", "Cancel"});
    const auto question = [] {}; // an empty step while the program asks
    Open({100, 100}).Type("one ").Do([] { PerformCommand(cmdClose); }).Do(question);
    // Closing is tried once by the command and once by the window. Each asks, is canceled, and
    // must leave the text open for the next word.
    player->Type("two ").Do([this] { window->close(); }).Do(question).Type("three");
    Play();
    EXPECT_EQ(answers.Texts().size(), 2);
    EXPECT_EQ(Only().GetText(), "one two three");
}

TEST_F(Writing, ATextThatIsOpenIsInCopiesAndExports)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"copy.tx10"_qs);
    GivenText("Hall");
    for (const qint64 command : {qint64(cmdSaveCopy), qint64(cmdTranslator)}) {
        SCOPED_TRACE(command);
        // The second round writes to the same path, so the copy of the first is removed
        // beforehand.
        QFile::remove(path);
        Open({102, 95}).Type("Great ").Do([&] { PerformMenuKeyCommand(TGKeyCommand(command)); });
        player->Do([&] {
            auto& panel = OpenDialog<QFileDialog>();
            panel.findChild<QLineEdit*>()->setText(path);
            // `accept` is protected in the file dialog but public in its base, and the virtual
            // call still reaches the file dialog's own.
            static_cast<QDialog&>(panel).accept();
        });
        player->Type("old ");
        // Read before the steps run, so it is "Hall" in the first round and "Great old Hall" in
        // the second.
        const QString before = Only().GetText();
        Play();
        // The file has what was typed before the command, and the drawing also has the "old " that
        // came after it.
        EXPECT_EQ(TextsIn(path), QStringList(u"Great "_qs + before));
        EXPECT_EQ(Only().GetText(), u"Great old "_qs + before);
    }
}

TEST_F(Writing, AFavoriteFontStandsFirstInTheMenu)
{
    GivenText("Hall");
    db->SelectAll();
    setFontFamily(*document, Platform::Font(u"DejaVu Serif"_qs, 0));
    const auto first = [this] {
        QMenu menu;
        FillFamilyMenu(*document, menu);
        return menu.actions().front()->text();
    };
    const QString before = first();
    EXPECT_TRUE(PerformMenuKeyCommand(TGKeyCommand(cmdSetFont, u"Favorite Font"_qs)));
    EXPECT_EQ(first(), u"DejaVu Serif"_qs);
    // The same command takes the font out of the favorites again.
    EXPECT_TRUE(PerformMenuKeyCommand(TGKeyCommand(cmdSetFont, u"Favorite Font"_qs)));
    EXPECT_EQ(first(), before);
    EXPECT_TRUE(PerformMenuKeyCommand(TGKeyCommand(cmdSetFont, u"Condensed Bold"_qs))); // in a submenu

    Platform::Defaults::Standard().Set(u"FontFavorites"_qs, QStringList(u"DejaVu Sans Condensed"_qs));
    EXPECT_EQ(first(), u"DejaVu Sans Condensed"_qs); // although the menu itself only lists "DejaVu Sans"
    // The list of favorites is a stored preference, so it is removed for the tests that follow.
    Platform::Defaults::Standard().Remove(u"FontFavorites"_qs);
}

TEST_F(Writing, LettersWithoutLigaturesStandApart)
{
    // The word has an f, f, i sequence, which this font can draw as one joined sign.
    GivenText("office");
    db->SelectAll();
    setFontFamily(*document, Platform::Font(u"DejaVu Sans"_qs, 0));
    // Both pictures are taken without a selection, so its marks cannot make the difference.
    db->UnselectAll();
    const QList<QPoint> joined = Ink();
    db->SelectAll();
    PerformCommand(cmdLigatureNone);
    db->UnselectAll();
    EXPECT_NE(Ink(), joined);
}

TEST_F(Writing, SmallTextsAreBlocksAsSoonAsTheUserWantsThem)
{
    GivenText(u"Kitchen"_qs);
    const double size = TGUserDefaults::GreekSize();
    // The text has size 24, so with a limit of 40 it counts as small.
    TGUserDefaults::SetGreekSize(40, false);
    const QImage written = Seen();
    TGUserDefaults::SetGreeking(true);
    // The preference itself has to cause the repaint; nothing else touches the canvas in between.
    EXPECT_NE(Seen(), written);
    TGUserDefaults::ResetGreeking();
    EXPECT_EQ(Seen(), written);
    // The limit was read at the start, so that the user's value can be put back.
    TGUserDefaults::SetGreekSize(size, false);
}

} // namespace
