/*
 * Creates tables in texts, fills them by typing and pasting, and checks the cells and the number
 * of tables. In plain text each cell ends in a newline, so the tests split at newlines and write
 * the expected cells as words separated by blanks; two blanks in a row stand for an empty cell.
 * `trimmed` drops the empty cells and newlines at either end before the comparison. Most checks
 * are queued as steps, because the table exists only while the player runs.
 */
#include "Harness/Controls.h"
#include "Platform/Text/RtfReader.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Text/TextTables.h"
#include "scenarios/WritingScenario.h"

#include <QClipboard>
#include <QMimeData>

namespace {

using Writing = WritingScenario;

TEST_F(Writing, ATableIsInsertedFilledAndKept)
{
    Choose(advancedTextToolID);
    player->Move(At({100, 100})).Press(At({100, 100})).Move(At({300, 200})).Release(At({300, 200}));
    player->Type("Areas");
    // One step asks for the table panel and the next one accepts it, so that the dialog is there
    // when it is looked up.
    Tap(Qt::Key_Return).Do([] { PerformCommand(cmdFontShowTablePanel); }).Do([] {
        OpenDialog<BMDialogBase>().okAction();
    });
    player->Type("Hall");
    Tap(Qt::Key_Tab).Type("12");
    With(Qt::Key_Control, Qt::Key_Return).Run();
    EXPECT_EQ(Only().CountTables(), 1);
    EXPECT_TRUE(Only().GetText().startsWith(u"Areas\n"_qs)) << qPrintable(Only().GetText());
    EXPECT_TRUE(Only().GetText().contains(u"Hall\n12\n"_qs));
    const QByteArray rtf = Only().RTFData();
    // Reading the RTF back shows that the table is kept as a table and not just as lines.
    EXPECT_EQ(Platform::ReadRtf(rtf).CountTables(), 1);
    EXPECT_TRUE(Platform::ReadRtf(rtf).PlainText().startsWith(u"Areas\n"_qs));
}

TEST_F(Writing, ATableGrowsWithWhatIsTypedOrPastedIntoItsCells)
{
    const auto paste = [this](const char* values) {
        player->Do([values] {
            QGuiApplication::clipboard()->setText(QString::fromUtf8(values));
            PerformCommand(cmdPaste);
        });
    };
    const auto expect = [this](const QString& words) {
        player->Do([words] {
            EXPECT_EQ(Typed().trimmed().split(u'\n'), words.split(u' '));
            EXPECT_EQ(EditTextWindow::runningController()->text().Text().CountTables(), 1);
        });
    };
    Open({100, 100}).Do([] { EditTextWindow::runningController()->text().Insert(EmptyTable(1, 2, {})); });
    // Position 0 is the newline in front of the table, so 1 is in the first cell.
    player->Do([] { EditTextWindow::runningController()->text().Select(1, 1); }).Type("a");
    Tap(Qt::Key_Tab).Type("b");
    // Tab in the last cell adds a row, and c goes into it.
    Tap(Qt::Key_Tab).Type("c");
    expect(u"a b c"_qs);
    paste("1\t2\n3\t4\n");
    // Values with tabs fill cells: 1 replaces c, 2 goes beside it, and a new row takes 3 and 4.
    expect(u"a b 1 2 3 4"_qs);
    player->Type("!");
    expect(u"a b 1 2 3 4!"_qs);
    With(Qt::Key_Control, Qt::Key_Z);
    // The first undo takes back the "!", the second the whole paste with its added row.
    With(Qt::Key_Control, Qt::Key_Z);
    expect(u"a b c"_qs);
    // Without tab or newline the words join the cell's text instead of replacing it.
    paste(" two words");
    player->Do([] { EXPECT_TRUE(Typed().contains(u"c two words"_qs)); });
    // Two steps back lead from c to a, and the third must stay there. The 1 then lands before a,
    // and Tab puts the 2 before b.
    for (int cellsBefore = 2; cellsBefore >= 0; --cellsBefore) // once more than necessary
        With(Qt::Key_Shift, Qt::Key_Backtab);
    player->Type("1");
    Tap(Qt::Key_Tab).Type("2");
    player->Do([] { EXPECT_TRUE(Typed().contains(u"1a\n2b\nc two words"_qs)) << qPrintable(Typed()); });
    Play();
}

TEST_F(Writing, ADragFromCellToCellMarksTheBlockBetweenThem)
{
    const auto edited = []() -> EditedText& { return EditTextWindow::runningController()->text(); };
    const auto middleOf = [&](int cell) {
        return At(edited().Bounds().TopLeft() + TGPoint(edited().Text().CharacterRect(cell).center()));
    };
    const auto expect = [&](const QString& words) {
        player->Do([=] {
            EXPECT_EQ(Typed().trimmed().split(u'\n'), words.split(u' ')) << qPrintable(Typed());
            EXPECT_EQ(edited().Text().CountTables(), 1);
        });
    };
    // The mouse steps are queued from inside this step, because the places of the letters are
    // known only after the table has been filled.
    Open({100, 100}).Do([&] {
        edited().Insert(EmptyTable(3, 3, {}));
        edited().Select(1, 1);
        QGuiApplication::clipboard()->setText("a\tb\tc\nd\te\tf\ng\th\ti");
        PerformCommand(cmdPaste);
        // With a newline in front and one after each letter, a is at 1, b at 3 and h at 15. The
        // drag from b to h thus marks the middle column.
        const QPointF b = middleOf(3), h = middleOf(15);
        player->Move(b).Press(b).Move((b + h) / 2).Move(h).Release(h);
        player->Do([&] { EXPECT_EQ(edited().SelectedWords(), "b\ne\nh"); });
        With(Qt::Key_Control, Qt::Key_X);
        expect(u"a  c d  f g  i"_qs);
        // The cut leaves the caret in the emptied cell of b; Tab moves on to c, where the column
        // is pasted over c, f and i.
        Tap(Qt::Key_Tab);
        With(Qt::Key_Control, Qt::Key_V);
        expect(u"a  b d  e g  h"_qs);
        // `Play` would run the player again from within its own step, so the closing click is
        // queued here by itself.
        player->Click({600, 400});
    });
    player->Run();
}

TEST_F(Writing, RowsAreInsertedAndDeletedAndMarkedOnesGoTogether)
{
    const auto edited = []() -> EditedText& { return EditTextWindow::runningController()->text(); };
    const auto expect = [&](const QString& words) {
        player->Do([=] {
            EXPECT_EQ(Typed().trimmed().split(u'\n'), words.split(u' ')) << qPrintable(Typed());
            EXPECT_EQ(edited().Text().CountTables(), 1);
        });
    };
    const auto markFrom = [&](const char* first, const char* last) {
        // The range ends before the letter of `last`, yet the cell of that letter belongs to the
        // marked block too.
        player->Do([=] { edited().Select(int(Typed().indexOf(first)), int(Typed().indexOf(last))); });
    };
    Open({100, 100}).Do([&] {
        EXPECT_FALSE(StateOfCommand(kInsertRow).isEnabled || StateOfCommand(kDeleteRow).isEnabled);
        edited().Insert(EmptyTable(1, 2, {}));
        edited().Select(1, 1);
        QGuiApplication::clipboard()->setText("a\tb\nc\td\ne\tf\ng\th");
        PerformCommand(cmdPaste);
    });
    markFrom("c", "f");
    // The first Delete empties c, d, e and f; the second removes the two rows, which are empty by
    // then. The caret ends up before g.
    Tap(Qt::Key_Delete);
    expect(u"a b     g h"_qs);
    Tap(Qt::Key_Delete);
    expect(u"a b g h"_qs);
    player->Type("1");
    expect(u"a b 1g h"_qs);
    markFrom("b", "b");
    player->Do([] { PerformCommand(kInsertRow); }).Type("x");
    expect(u"a b x  1g h"_qs);
    // Deleting the row of x puts the caret at the start of the next row, so 2 comes before "1g".
    player->Do([] { PerformCommand(kDeleteRow); }).Type("2");
    expect(u"a b 21g h"_qs);
    // From b to h the block is the second column, so "21g" is outside it and keeps its letters.
    markFrom("b", "h");
    Tap(Qt::Key_Delete), Tap(Qt::Key_Delete); // keeps the rows, since not all of their cells are selected
    expect(u"a  21g "_qs.trimmed());
    Play();
}

TEST_F(Writing, PastedValuesGetTheColumnsThatTheyNeed)
{
    Open({100, 100}).Do([] {
        EditedText& text = EditTextWindow::runningController()->text();
        text.Insert(EmptyTable(2, 2, {}));
        // Position 2 is in the second cell, behind the newline before the table and the empty
        // first cell. `trimmed` hides that empty cell in the comparison.
        text.Select(2, 2);
        QGuiApplication::clipboard()->setText("a\tb\tc");
        PerformCommand(cmdPaste);
        EXPECT_EQ(Typed().trimmed(), "a\nb\nc");
        EXPECT_EQ(text.Text().CountTables(), 1);
    });
    Play();
}

TEST_F(Writing, ALineBreakIsPastedOnlyIfThePlainTextHasIt)
{
    Open({100, 100}).Do([] {
        EditedText& text = EditTextWindow::runningController()->text();
        for (const auto& [plain, result] : {std::pair("12.5", "Hall 12.5 m"), {"12.5\n", "Hall 12.5\n m"}}) {
            text.Select(0, text.Text().Length());
            text.Type("Hall  m");
            // Between the two blanks of "Hall  m", so that a pasted line break would show before
            // the m.
            text.Select(5, 5);
            auto* const cell = new QMimeData;
            // The RTF ends in a paragraph mark both times; the plain text beside it differs and
            // decides.
            cell->setData("text/rtf", "{\\rtf1 12.5\\par\\pard\\plain}");
            cell->setText(plain);
            // The clipboard takes ownership of `cell`, so it is not deleted here.
            QGuiApplication::clipboard()->setMimeData(cell);
            PerformCommand(cmdPaste);
            EXPECT_EQ(Typed(), result);
        }
    });
    Play();
}

TEST_F(Writing, AnEmptyRowIsTakenAwayAndTheLastOneWithItsTable)
{
    const auto expect = [this](const QString& words, int tables) {
        player->Do([=] {
            EXPECT_EQ(Typed(), words);
            EXPECT_EQ(EditTextWindow::runningController()->text().Text().CountTables(), tables);
        });
    };
    Open({100, 100}).Type("x");
    Tap(Qt::Key_Return).Type("y").Do([] {
        EditedText& text = EditTextWindow::runningController()->text();
        text.Select(1, 1);
        text.Insert(EmptyTable(1, 2, {}));
        // The table was put in between x and the newline before y, so its first cell is looked up
        // rather than counted.
        const int cell = *FirstCellFrom(text.Text(), 0);
        text.Select(cell, cell);
    });
    player->Type("a");
    Tap(Qt::Key_Tab).Type("b");
    Tap(Qt::Key_Tab);
    expect(u"x\na\nb\n\n\n\ny"_qs, 1);
    // Backspace and Delete both remove an empty row whole. The caret then stands behind b, which
    // is why c joins it.
    Tap(Qt::Key_Backspace);
    expect(u"x\na\nb\n\ny"_qs, 1);
    With(Qt::Key_Control, Qt::Key_Z);
    expect(u"x\na\nb\n\n\n\ny"_qs, 1);
    Tap(Qt::Key_Delete).Type("c");
    expect(u"x\na\nbc\n\ny"_qs, 1);
    // Removes c and b, steps left into the cell of a and removes a. One empty row is left, and the
    // next Backspace takes the table with it.
    for (const Qt::Key key : {Qt::Key_Backspace, Qt::Key_Backspace, Qt::Key_Left, Qt::Key_Backspace})
        Tap(key);
    expect(u"x\n\n\n\ny"_qs, 1);
    Tap(Qt::Key_Backspace).Type("z");
    expect(u"xz\ny"_qs, 0);
    Play();
}

TEST_F(Writing, ATableInACaptionIsAsWideAsItsWords)
{
    setFontSize(*document, 24);
    Open({100, 100}).Do([] { PerformCommand(cmdFontShowTablePanel); }).Do([] {
        OpenDialog<BMDialogBase>().okAction();
    });
    double empty = 0;
    // Measured as a step before the heading is typed, since the table widens with its words.
    player->Do([&] { empty = EditTextWindow::runningController()->text().Bounds().Width(); });
    player->Type("A very long heading of the first column");
    Tap(Qt::Key_Tab).Type("12");
    With(Qt::Key_Control, Qt::Key_Return).Run();
    EXPECT_NEAR(empty, 3 * 10 * 12, 120) << "three columns of ten letters";
    EXPECT_EQ(Only().Size(5), 24);
    const QList<Platform::TextLine> lines = Only().GetWorkingView().Lines();
    // A wrapped cell would give more lines than there are newlines.
    EXPECT_EQ(std::ranges::count(Only().GetText(), u'\n') + 1, lines.size()) << "nothing wraps";
    EXPECT_LT(Only().Bounds().Width(), 900);
    EXPECT_GT(Only().Bounds().Width(), 400);
}

} // namespace
