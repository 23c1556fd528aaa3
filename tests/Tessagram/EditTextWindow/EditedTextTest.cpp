/*
 * Checks the editing of styled text: typing, undo steps, sizes and styles, replacing, pasting,
 * tables and spelling. Most tests drive one EditedText by selecting a range, calling a function
 * that acts on the selection, and reading the result from Text(). Positions are character indexes,
 * and the tests on tables compute them from the lengths of the words in the cells. The spelling
 * tests with their own dictionaries point an environment variable to a temporary folder and put it
 * back afterwards. Two short tests at the end cover the zoom steps and the reading of font sizes.
 */
#include "Tessagram/EditTextWindow/EditedText.h"

#include "Platform/Text/RtfReader.h"
#include "Platform/Text/SpellChecker.h"
#include "Tessagram/EditTextWindow/FontMenus.h"
#include "Tessagram/EditTextWindow/ScalingScrollView.h"
#include "Tessagram/EditTextWindow/Spelling.h"
#include "Tessagram/EditTextWindow/TextAttributeFunctions.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Text/TextCase.h"
#include "Tessagramdb/Text/TextLists.h"
#include "Tessagramdb/Text/TextTables.h"

#include <QDir>
#include <QFile>
#include <QMenu>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

class Editing : public testing::Test
{
protected:
    // Leaves the character at position selected. A test that goes on editing has to select its own
    // range again, but undo steps are not affected.
    double SizeAt(int position)
    {
        text.Select(position, position + 1);
        return FirstTextSize(text);
    }

    // Fills the cells row by row. The number of words must be a multiple of columns, since the
    // division drops a remainder: 4 words in 2 columns make 2 rows. An empty word leaves its cell
    // empty.
    void fillTable(const QStringList& words, int columns = 2)
    {
        text.Insert(EmptyTable(int(words.size()) / columns, columns, {}));
        for (int cell = *FirstCellFrom(text.Text(), 0); const QString& word : words) {
            text.Select(cell, cell);
            text.Type(word);
            cell = *NextCell(text.Text(), cell);
        }
    }

    // The third argument is the flag for captions, which the test of pasted pictures passes as
    // isCaption.
    EditedText text{{}, {}, true, {}};
};

TEST_F(Editing, AnEmptySelectionChangesOnlyWhatIsTypedNext)
{
    SetTextSize(text, 9);
    text.Type("a");
    SetTextSize(text, 12);
    text.Type("b");
    text.Select(0, 2);
    // The change is relative, so mixed sizes stay mixed: 9 and 12 become 8 and 11, and one undo
    // brings both back.
    AdjustTextSize(text, -1);
    EXPECT_EQ(SizeAt(0), 8);
    EXPECT_EQ(SizeAt(1), 11);
    text.Undo();
    EXPECT_EQ(SizeAt(0), 9);
    text.Redo();
    EXPECT_EQ(SizeAt(0), 8);
}

TEST_F(Editing, ANumberIsOneWord)
{
    text.Type(u"is 2.977, not 1,250.5mm."_qs);
    const auto wordAt = [this](int place) {
        const Platform::TextRange word = text.UnitAt(place, QTextCursor::WordUnderCursor);
        return text.Text().PlainText().mid(word.start, word.length);
    };
    // The number fills places 3 to 7. The comma at 8 ends the word, while the point inside the
    // number does not.
    for (int place = 3; place < 8; ++place)
        EXPECT_EQ(wordAt(place), "2.977") << place;
    // Places 14 to 22 hold the number with its unit; the full stop at 23 is left out.
    for (int place = 14; place < 23; ++place)
        EXPECT_EQ(wordAt(place), "1,250.5mm") << place;
    EXPECT_EQ(wordAt(11), "not");
}

TEST_F(Editing, WhatIsTypedInAnotherStyleIsUndoneByItself)
{
    // Letters typed one after another join into one undo step until the style changes, so the
    // first undo takes " room" and the second "Living".
    for (const QChar letter : u"Living"_qs)
        text.Type(letter);
    SetTextBold(text, true);
    for (const QChar letter : u" room"_qs)
        text.Type(letter);
    text.Undo();
    EXPECT_EQ(text.Text().PlainText(), "Living");
    EXPECT_TRUE(GetTextBold(text)) << "still chosen";
    text.Undo();
    EXPECT_EQ(text.Text().PlainText(), "");
    EXPECT_FALSE(GetTextBold(text));
}

TEST_F(Editing, SizesStayWithinLimits)
{
    text.Type("a");
    SetTextSize(text, 1, TextReach::wholeText);
    // One less than 1 would be 0, which must not be reached. Nothing is selected here, so
    // wholeText is what makes the change reach the letter.
    AdjustTextSize(text, -1, TextReach::wholeText);
    EXPECT_GT(SizeAt(0), 0);
    // SizeAt has just selected the letter, so the huge size is applied to it and has to be cut
    // down.
    SetTextSize(text, 1e300);
    EXPECT_LT(SizeAt(0), 20'000);
}

TEST_F(Editing, PlainTakesEveryStyleAwayInOneStep)
{
    text.Type("a");
    text.Select(0, 1);
    SetTextBold(text, true);
    SetTextUnderline(text, 1);
    SetTextShadow(text, true);
    SetTextStrike(text, 1);
    SetTextOutline(text, 3);
    SetTextKern(text, -0.125);
    // Counts the styles that are on. The outline is compared with 0 because it is a width, here 3,
    // and would otherwise count as more than one. All five together give 5.
    const auto styles = [&] {
        return GetTextBold(text) + GetTextUnderline(text) + GetTextShadow(text) + GetTextStrike(text) +
               (GetTextOutline(text) > 0);
    };
    SetTextPlain(text);
    EXPECT_EQ(styles(), 0);
    // Kerning is not a style that plain text loses. The value set was -0.125, and it is kept with
    // two decimals.
    EXPECT_EQ(GetTextKern(text), -0.13);
    text.Undo();
    EXPECT_EQ(styles(), 5);
}

TEST_F(Editing, LeadingReachesAllParagraphsWithoutASelection)
{
    text.Type("a\nb");
    SetLeading(text, 2, false);
    // With true the value is added to the leading and not put in its place, hence 2 + 1 = 3. The
    // caret stands in the second paragraph, so finding 3 in the first shows that both changes
    // reached beyond it.
    SetLeading(text, 1, true);
    const QVariant first = text.Text().Attribute(Platform::TextAttribute::kParagraph, 0);
    EXPECT_EQ(first.value<Platform::ParagraphStyle>().lineSpacing, 3);
}

TEST_F(Editing, AWholeTextTypedAnewKeepsItsTabStops)
{
    text.Type("Door\t1\nWindow\t2");
    Platform::ParagraphStyle columns;
    columns.tabStops = {{90}};
    text.Change([&] {
        // The range {0, 1} touches just the first line, so the tab stops found after the retyping
        // come from there.
        text.Text().SetAttribute(Platform::TextAttribute::kParagraph, QVariant::fromValue(columns),
                                 text.Text().ParagraphsAt({0, 1}));
    });
    text.Select(0, text.Text().Length());
    for (const QChar letter : u"Gate\t3\nWall"_qs)
        text.Type(letter);
    // The two ends stand for the two new paragraphs: the break typed after "3" must hand the tab
    // stops on.
    for (const int position : {0, text.Text().Length()}) {
        const QVariant style = text.Text().Attribute(Platform::TextAttribute::kParagraph, position);
        EXPECT_EQ(style.value<Platform::ParagraphStyle>().tabStops, columns.tabStops);
    }
}

TEST_F(Editing, ReplacingAllLeavesEachItsLook)
{
    SetTextSize(text, 12);
    text.Type("Oak, ");
    SetTextSize(text, 36);
    text.Type("Oak ");
    // The size chosen for typing is now 20, and the replacements must not take it. The search
    // ignores case, and each new word takes the size of the one it replaces; the second starts at
    // 7, after "Larch, ".
    SetTextSize(text, 20);
    EXPECT_TRUE(text.ReplaceAll(u"oak"_qs, u"Larch"_qs));
    EXPECT_EQ(text.Text().PlainText(), "Larch, Larch ");
    EXPECT_EQ(SizeAt(0), 12);
    EXPECT_EQ(SizeAt(7), 36);
}

TEST_F(Editing, ReplacingAllTakesEachLetterOnce)
{
    text.Type("a    b");
    // Four spaces hold two separate pairs. Matches that overlapped would be three, and removing
    // them would touch letters twice.
    EXPECT_TRUE(text.ReplaceAll(u"  "_qs, {}));
    EXPECT_EQ(text.Text().PlainText(), "ab");
}

TEST_F(Editing, APastedHangingLineBeginsWhereTheNextOnesDo)
{
    // The first line starts at 18 - 18 = 0 and the following ones at 18. A tab stop at 18 makes
    // the text after the marker's tab line up with them.
    Platform::ParagraphStyle hanging{.leftIndent = 18, .firstLineIndent = -18};
    const auto pasted = [](const Platform::ParagraphStyle& style) {
        const Platform::RichText text(u"1.\tOak"_qs,
                                      {{Platform::TextAttribute::kParagraph, QVariant::fromValue(style)}});
        const QVariant found = WithHangingLines(text).Attribute(Platform::TextAttribute::kParagraph, 0);
        return found.value<Platform::ParagraphStyle>().tabStops;
    };
    EXPECT_EQ(pasted(hanging), QList<Platform::TabStop>{{18}});
    // Without a negative first line nothing hangs, so no stop is added.
    EXPECT_TRUE(pasted({.leftIndent = 18}).isEmpty());
    hanging.tabStops = {{30}};
    EXPECT_EQ(pasted(hanging), hanging.tabStops);
    // The stop at 30 was kept as the only one, but a right-aligned stop at 200 gets the stop at 18
    // put in front of it.
    hanging.tabStops = {{200, Platform::TabStop::Right}};
    EXPECT_EQ(pasted(hanging), QList<Platform::TabStop>({{18}, {200, Platform::TabStop::Right}}));
}

TEST_F(Editing, PastedMarkersAreThoseOfListsHere)
{
    // Each pair holds a marker as written in RTF and the character expected for it. The font
    // matters: "o" in Courier New is a hollow bullet, but in the serif font it stays a letter. RTF
    // writes codes above 32767 as negative numbers, so -3913 means 65536 - 3913 = 61623, or F0B7
    // in hexadecimal. After \f0 the first space ends the control word and a second one belongs to
    // the text, from which it is dropped.
    const std::pair<const char*, const char16_t*> markers[] = {
        {"\\f3\\'b7", u"•"},  {"\\f3\\u-3913?", u"•"}, {"\\f1 o", u"◦"},
        {"\\f10\\'a7", u"▪"}, {"\\f10\\'fc", u"✓"},    {"\\f0 o", u"o"},
        {"\\f0 1.", u"1."},   {"\\f0  1.", u"1."},     {"\\f0  \\u-3913?", u"•"}};
    for (const auto& [written, marker] : markers) {
        const Platform::RichText item = WithHangingLines(Platform::ReadRtf(
            "{\\rtf1\\ansi{\\fonttbl{\\f0 Liberation Serif;}{\\f1 Courier New;}{\\f3\\fcharset2 Symbol;}"
            "{\\f10\\fcharset2 Wingdings;}}{\\listtext" +
            QByteArray(written) + "\\tab}\\pard\\fi-360\\li720\\f0 Oak}"));
        EXPECT_EQ(item.PlainText().toStdString(), (QString::fromUtf16(marker) + "\tOak").toStdString());
    }
}

TEST_F(Editing, PastedLettersWithoutASizeAreVisible)
{
    const auto sizeOf = [](const QByteArray& rtf) {
        const Platform::RichText text = WithHangingLines(Platform::ReadRtf(rtf));
        return text.Attribute(Platform::TextAttribute::kFont, 0).value<Platform::Font>().Size();
    };
    // RTF gives sizes in half points, so 1 means 0.5. A size of 0 would hide the letters and is
    // replaced by 12.
    EXPECT_EQ(sizeOf("{\\rtf1\\fs0 a}"), 12);
    EXPECT_EQ(sizeOf("{\\rtf1\\fs1 a}"), 0.5);
}

TEST_F(Editing, PastedLinesBringTheirStyleToAnEmptyOne)
{
    const auto styled = [](const QString& words) {
        const Platform::ParagraphStyle style{.leftIndent = 18, .tabStops = {{200, Platform::TabStop::Right}}};
        return Platform::RichText(words, {{Platform::TextAttribute::kParagraph, QVariant::fromValue(style)}});
    };
    const auto indentAt = [this](int position) {
        const QVariant style = text.Text().Attribute(Platform::TextAttribute::kParagraph, position);
        return style.value<Platform::ParagraphStyle>().leftIndent;
    };
    // The caret is now at 6, in an empty second paragraph, and the first paragraph must keep its
    // indent of 0 throughout.
    text.Type("Trees\n");
    // The paragraph style comes along if the pasted words contain a tab or a line break. A plain
    // word takes the style of the line that it lands in.
    for (const auto& [words, isStyled] : {std::pair("Oak\t12", true), {"Oak\nElm", true}, {"Oak", false}}) {
        text.Insert(styled(words));
        EXPECT_EQ(indentAt(6) > 0, isStyled) << words;
        EXPECT_EQ(indentAt(0), 0);
        text.Undo();
    }
    // At the end of "Trees" the line is not empty, so even words with a tab leave its style alone.
    text.Select(5, 5);
    text.Insert(styled(":\t3"));
    EXPECT_EQ(indentAt(0), 0);
}

TEST(PastedPictures, AreNoWiderThanTheirFrameOrCell)
{
    const Platform::TextPicture wide =
        Platform::TextPicture::FromImage(QImage(400, 100, QImage::Format_RGB32));
    Platform::RichText photo;
    photo.Insert(0, wide);
    for (const bool isCaption : {false, true}) {
        // The frame is 200 wide. The picture of 400 by 100 is halved to 200 by 50 in ordinary
        // text, while a caption leaves it at 400.
        EditedText text({}, {0, 0, 200, 20}, isCaption, {});
        text.Insert(photo);
        const double before = text.Text().CharacterRect(0).width();
        EXPECT_NEAR(before, isCaption ? 400 : 200, 0.1);
        if (isCaption)
            continue;
        EXPECT_NEAR(text.Text().CharacterRect(0).height(), 50, 1);
        text.Insert(EmptyTable(1, 2, {}));
        const int cell = *FirstCellFrom(text.Text(), 0);
        text.Select(cell, cell);
        text.Insert(photo);
        // Two columns share the width of 200, so a cell has about 100, less its margins. The wide
        // limits allow for these.
        EXPECT_LT(text.Text().CharacterRect(cell).width(), 150);
        EXPECT_GT(text.Text().CharacterRect(cell).width(), 50);
    }
}

TEST_F(Editing, CellsAreSelectedWholeAndKeepTheirBorders)
{
    fillTable({"ash", "elm", "oak", "fir"});
    // A word of three letters and the end of its cell take four positions, so the cells start 4
    // apart.
    const int ash = *FirstCellFrom(text.Text(), 0), elm = ash + 4, oak = ash + 8, fir = ash + 12;
    const auto words = [this] { return text.Text().PlainText().trimmed(); };

    text.Select(elm, elm + 2);
    EXPECT_EQ(text.SelectedText().PlainText(), "el");
    EXPECT_EQ(text.SelectedWords(), "el");
    // The caret is at the start of a cell. Deleting backwards there must not join it with the cell
    // before.
    text.Select(elm, elm);
    text.Delete(QTextCursor::PreviousCharacter);
    EXPECT_EQ(words(), "ash\nelm\noak\nfir");

    // In the order of the text, elm lies between ash and oak, but the selection is the column of
    // these two cells, whichever end it was dragged from.
    for (const auto& [anchor, caret] : {std::pair(ash + 1, oak + 1), std::pair(oak + 1, ash + 1)}) {
        text.Select(anchor, caret);
        EXPECT_EQ(text.SelectedWords(), "ash\noak");
        SetTextSize(text, 30);
        SetTextAlignment(text, Platform::TextAlignment::Right);
        for (const int cell : {ash, elm, oak, fir}) {
            const bool isSelected = cell == ash || cell == oak;
            EXPECT_EQ(SizeAt(cell) == 30, isSelected);
            const QVariant style = text.Text().Attribute(Platform::TextAttribute::kParagraph, cell);
            EXPECT_EQ(style.value<Platform::ParagraphStyle>().alignment == Platform::TextAlignment::Right,
                      isSelected);
        }
        // SizeAt has moved the selection, so it is made again. Typing puts the word into the first
        // selected cell and empties the other one.
        text.Select(anchor, caret);
        text.Type("yew");
        EXPECT_EQ(words(), "yew\nelm\n\nfir");
        EXPECT_EQ(text.Caret(), ash + 3);
        // Three steps are taken back, the typing, the alignment and the size, so the second round
        // starts from the same table.
        text.Undo();
        text.Undo();
        text.Undo();
    }
}

TEST_F(Editing, AnyTwoOppositeCornersMarkABlockOfCells)
{
    fillTable({"ash", "elm", "oak", "", "yew", "box"}, 3);
    // An empty cell still takes one position for its end, so yew follows it at 13 and box is at
    // 17.
    const int ash = *FirstCellFrom(text.Text(), 0), oak = ash + 8, empty = ash + 12, yew = ash + 13;
    // Each pair marks columns 2 and 3 of both rows, also when the end lies to the left of the
    // start. In the words, a tab parts cells and a line break parts rows.
    for (const auto& [anchor, caret] :
         {std::pair(oak, yew), std::pair(yew, oak), std::pair(ash + 4, yew + 4)}) {
        text.Select(anchor, caret);
        EXPECT_EQ(text.SelectedWords(), "elm\toak\nyew\tbox");
        EXPECT_EQ(text.SelectedText().CountTables(), 1);
    }
    text.Select(ash, yew);
    SetTextSize(text, 30);
    // The block is not one run of text, since oak lies between elm and the empty cell. The case is
    // therefore changed part by part.
    text.ChangeParts([](Platform::RichText& all, Platform::TextRange part) {
        return ChangeTextCase(all, part, cmdUpperCase);
    });
    EXPECT_EQ(text.SelectedWords(), "ASH\tELM\n\tYEW");
    // SizeAt would select past the end of the empty cell, so the size for typing is read with an
    // empty selection.
    text.Select(empty, empty);
    EXPECT_EQ(FirstTextSize(text), 30) << "what is typed in it";
    EXPECT_NE(SizeAt(oak), 30);
}

TEST_F(Editing, ASelectionLeavesATableOnlyForALineOfWords)
{
    text.Type("trees\n");
    fillTable({"ash", "elm", "oak", "fir"});
    const int ash = *FirstCellFrom(text.Text(), 0), elm = ash + 4, oak = ash + 8;
    const QRectF all(0, 0, text.Bounds().Width(), text.Bounds().Height());
    const auto middleOf = [this](int cell) { return text.Text().CharacterRect(cell).center().y(); };
    // Selects from a fixed start to the place that EndOfSelection finds for the pointer, as in a
    // drag.
    const auto selected = [&](int from, const QPointF& pointer) {
        text.Select(from, EndOfSelection(text.Text(), from, pointer));
        return text.SelectedWords();
    };
    EXPECT_EQ(selected(ash, {all.right() + 1, middleOf(ash)}), "ash\telm");
    EXPECT_EQ(selected(elm + 3, {-1, middleOf(elm)}), "ash\telm");
    // Beside or below the table the selection stays in it and takes the nearest column and row.
    // Below on the right that is fir, so the whole table is marked; below on the left it is oak,
    // where the selection began.
    EXPECT_EQ(selected(ash, {all.right() + 1, all.bottom() + 50}), "ash\telm\noak\tfir");
    EXPECT_EQ(selected(oak + 3, {-1, all.bottom() + 1}), "oak");
    // The pointer is now level with "trees", a line of words outside the table, so the selection
    // leaves the table and reaches back to 0.
    text.Select(ash, EndOfSelection(text.Text(), ash, {0, middleOf(0)}));
    EXPECT_EQ(text.Selection().start, 0);
}

TEST_F(Editing, SpellingGoesRoundAndPassesOverMeasuresAndPartNumbers)
{
    if (!Platform::SpellChecker::HasDictionary())
        GTEST_SKIP() << "No dictionary is installed.";
    text.Type("M8x20 DN-50, Ø 60, 3,2 µm, 5 kN in the kitchan wall");
    // The caret is at the end after typing, so the search has to go round to the beginning. It
    // passes over the part numbers and measures before it stops at the misspelled word.
    checkSpelling(text);
    EXPECT_EQ(text.SelectedText().PlainText(), "kitchan");
    EXPECT_TRUE(Platform::SpellChecker::Guesses("kitchan").contains("kitchen"));

    QMenu menu;
    AddSpellingItems(menu, text, text.Caret());
    // If the menu had no such item, nothing would be learned and the next check would fail.
    for (QAction* item : menu.actions()) {
        if (item->text() == "Learn")
            item->trigger();
    }
    EXPECT_TRUE(Platform::SpellChecker::MisspelledWords("kitchan").isEmpty());
    // What was learned would outlast this test, so it is taken back.
    Platform::SpellChecker::Forget("kitchan");
}

/// Replaces the machine's dictionaries during a test.
struct Dictionaries : testing::Test
{
    // The members are initialized before this body runs, so foldersBefore already holds the old
    // value when the variable is changed.
    Dictionaries() { qputenv("XDG_DATA_DIRS", folder.path().toUtf8()); }
    // The variable belongs to the whole process and would reach later tests. It is restored before
    // the language is set.
    ~Dictionaries() override
    {
        qputenv("XDG_DATA_DIRS", foldersBefore);
        Platform::SpellChecker::SetLanguage(languageBefore);
    }

    // Writes the pair of files that Hunspell needs for a language. The .dic file starts with a
    // word count, followed by one word per line. A failed assertion here ends just this function,
    // not the test that called it.
    void Install(const QString& language, const char* words = "1\nwall\n") const
    {
        ASSERT_TRUE(QDir(folder.path()).mkpath("hunspell"));
        for (const auto& [suffix, content] : {std::pair(".aff", "SET UTF-8\n"), {".dic", words}}) {
            QFile file(folder.filePath("hunspell/" + language + suffix));
            ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(content) > 0);
        }
    }

    const QTemporaryDir folder;
    const QByteArray foldersBefore = qgetenv("XDG_DATA_DIRS");
    const QString languageBefore = Platform::SpellChecker::Language();
};

TEST_F(Dictionaries, KnowsWholeWordsAndAbbreviations)
{
    Platform::SpellChecker::SetLanguage("eo");
    EXPECT_FALSE(Platform::SpellChecker::HasDictionary());
    // The language was chosen before its files existed and is not set again, so a dictionary added
    // later has to be found.
    Install("eo", "9\nca.\nwall\nKnow-how\ndell'"
                  "acqua\nनमस्ते\nഅവന്‍\ninstal·lació\nממ\"ד\n");
    // Each text is followed by the words expected to be reported. "ca." is known just with its
    // full stop, so the second "ca" is wrong. "Know-how" is known as a whole, whereas "wall-how"
    // is judged by its parts and fails at "how". The curly apostrophe matches the straight one in
    // the dictionary. Emoji do not belong to a word, and words with digits are passed over, which
    // leaves the last "wal" in the last case.
    const std::pair<const char16_t*, QStringList> cases[] = {
        {u"ca. 20, ca 20", {"ca"}},
        {u"Know-how, Know wall-how", {"Know", "how"}},
        {u"dell'acqua dell’acqua dell’aqua", {u"dell’aqua"_qs}},
        {u"नमस्ते നമ അവന്‍ നमस्त", {u"നമ"_qs, u"നमस्त"_qs}},
        {u"instal·lació instal·lacio ממ\"ד", {u"instal·lacio"_qs}},
        {u"👷🏽‍♀️ ⚠️wal ⚠️", {"wal"}},
        {u"wal2 2-wal M8xwal wal.", {"wal"}},
    };
    for (const auto& [text, wrong] : cases) {
        const QString words = QString::fromUtf16(text);
        QStringList found;
        for (const Platform::TextRange word : Platform::SpellChecker::MisspelledWords(words))
            found << words.mid(word.start, word.length);
        EXPECT_EQ(found, wrong) << qPrintable(words);
    }
}

TEST_F(Dictionaries, TakesTheDictionaryOfAnotherCountry)
{
    for (const char* const language : {"en_US", "sr_RS", "sr_Latn_RS", "de_AT", "de_DE"})
        Install(language);
    const auto languageFor = [](const char* user) {
        return Platform::SpellChecker::LanguageFor(QLocale(QString(user)));
    };
    EXPECT_EQ(languageFor("de_AT"), "de_AT");
    // Both de_AT and de_DE are there, and a country without its own dictionary gets de_DE.
    EXPECT_EQ(languageFor("de_IT"), "de_DE");
    // en_US alone does not serve Ireland: the language asked for comes back unchanged until en_GB
    // is installed.
    EXPECT_EQ(languageFor("en_IE"), "en_IE") << "has no dictionary";
    EXPECT_EQ(languageFor("sr_Latn_RS"), "sr_Latn_RS");
    Install("en_GB");
    EXPECT_EQ(languageFor("en_IE"), "en_GB");
    EXPECT_EQ(languageFor("en_US"), "en_US");
}

TEST(ScalingScrollViewTest, TakesTheNextZoomThatItOffers)
{
    ScalingScrollView view;
    // 20 is brought down to 16, the tiny excess of 1.005 is dropped, and 1.1 goes up to 1.25
    // although 1 is nearer.
    for (const auto& [asked, taken] : {std::pair(20.0, 16.0), {1.005, 1}, {1.1, 1.25}}) {
        view.setScaleFactor(asked, true);
        EXPECT_EQ(view.scaleFactor(), taken);
    }
}

TEST(FontSizes, AreNumbersAboveZeroAndNothingElse)
{
    EXPECT_EQ(ParseFontSize(" 14\n", QLocale::c()), 14);
    EXPECT_EQ(ParseFontSize("10,5", QLocale(QLocale::German)), 10.5);
    // "inf" and "nan" are listed because common number parsers accept them. The empty text must be
    // refused too.
    for (const char* const typed : {"14pt", "0", "-3", "", "inf", "nan"})
        EXPECT_FALSE(ParseFontSize(typed, QLocale::c())) << typed;
}

} // namespace
