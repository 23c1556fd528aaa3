/*
 * Types lists into a text on the canvas and compares its plain text, where markers and their tabs
 * are ordinary characters. Most steps are queued on the player and run in `Play`, so a check
 * between two keys must be queued as well. One test also calls `ChangeLists` on a `RichText` of
 * its own, without canvas or keys. Where letters cannot tell an item from a plain paragraph, the
 * tests read the paragraph attribute.
 */
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/Text/TextLists.h"
#include "scenarios/WritingScenario.h"

namespace {

using Writing = WritingScenario;

TEST_F(Writing, AListBegunOnAnEmptyLineTakesWhatIsTypedAndEndsInAPlainParagraph)
{
    Open({100, 100}).Type("Trees");
    Tap(Qt::Key_Return).Do([] { PerformCommand(cmdListBulleted); });
    player->Type("Oak");
    Tap(Qt::Key_Return);
    // This Return meets an item without words, so it takes the marker away instead of adding a
    // line. Hence a single newline stands between "Oak" and "end".
    Tap(Qt::Key_Return).Type("end");
    Play();
    EXPECT_EQ(Only().GetText(), "Trees\n•\tOak\nend");
    const auto styleAt = [this](int position) {
        return Only().GetWorkingView().Attribute(Platform::TextAttribute::kParagraph, position);
    };
    // Position 0 is in "Trees", 8 is the O of "Oak" behind bullet and tab, and 13 is the n of
    // "end".
    EXPECT_EQ(styleAt(13), styleAt(0));
    EXPECT_NE(styleAt(8), styleAt(0));
}

TEST_F(Writing, AListBegunOnAnEmptyLineLeavesTheNextEmptyOne)
{
    Open({100, 100}).Type("Trees");
    Tap(Qt::Key_Return);
    Tap(Qt::Key_Return);
    // Up leads from the third paragraph to the empty second one. The third must stay without a
    // marker, which the bare newline at the end of the result shows.
    Tap(Qt::Key_Up).Do([] { PerformCommand(cmdListBulleted); }).Type("Oak");
    Play();
    EXPECT_EQ(Only().GetText(), "Trees\n•\tOak\n");
}

TEST_F(Writing, EachLevelOfAListCountsByItself)
{
    const auto perform = [this](qint64 command) { player->Do([command] { PerformCommand(command); }); };
    Open({100, 100});
    perform(cmdListNumbered);
    player->Type("One");
    Tap(Qt::Key_Return);
    perform(cmdListIncreaseLevel);
    player->Type("x");
    Tap(Qt::Key_Return).Type("y");
    Tap(Qt::Key_Return);
    perform(cmdListDecreaseLevel);
    player->Type("Two");
    Tap(Qt::Key_Return).Type("Three");
    Play();
    EXPECT_EQ(Only().GetText(), "1.\tOne\n1.\tx\n2.\ty\n2.\tTwo\n3.\tThree");

    Platform::RichText list(u"a\nb\nc\nd"_qs);
    ChangeLists(list, list.All(), cmdListNumbered);
    // Numbering gives four items of five characters each, newline included, so 6 lies in b and 11
    // in c. Item c becomes "a." first; when b joins that level before it, c counts on to "b." and
    // d falls back from 4 to 2.
    for (const int item : {11, 6}) { // from the bottom up
        ChangeLists(list, {item, 0}, cmdListIncreaseLevel);
        ChangeLists(list, {item, 0}, cmdListMarkerLowercaseLatin);
    }
    EXPECT_EQ(list.PlainText(), "1.\ta\na.\tb\nb.\tc\n2.\td");
}

TEST_F(Writing, WhatSomebodyWroteBeforeTheItemsOfAListStays)
{
    // Each ">" indents an item by one more level.
    const auto writeList = [](const QStringList& items) {
        constexpr double kLevel = 18;
        EditedText& text = EditTextWindow::runningController()->text();
        text.Select(0, text.Text().Length());
        text.Type(items.join(u'\n').remove(u'>'), EditedText::Step::single);
        int place = 0;
        for (const QString& item : items) {
            const qsizetype deeper = item.count(u'>');
            // The negative first line lets the marker hang to the left of the words: one ">" gives
            // a left indent of 36 and a first line that starts at 18.
            const Platform::ParagraphStyle style{.leftIndent = double(deeper + 1) * kLevel,
                                                 .firstLineIndent = -kLevel};
            text.Text().SetAttribute(Platform::TextAttribute::kParagraph, QVariant::fromValue(style),
                                     {place, 1});
            // The ">" signs never reach the text, so they are not counted; the 1 is for the
            // newline.
            place += int(item.size() - deeper) + 1;
        }
        // Leaves the caret at the end of the first item. Its full size is right only because no
        // first item here has a ">".
        text.Select(int(items.front().size()), int(items.front().size()));
    };
    // A marker moves on only if it was the direct successor of the one before it on its level. So
    // 2 and 3 become 3 and 4, while 20 after 10, and BM after AT, stay as written.
    const std::pair<QStringList, QStringList> cases[] = {
        {{"1.\ta", "2.\tb", "3.\tc"}, {"1.\ta", "2.\tnew", "3.\tb", "4.\tc"}},
        {{"10.\ta", ">a.\tx", "20.\tb", "30.\tc"}, {"10.\ta", "11.\tnew", "a.\tx", "20.\tb", "30.\tc"}},
        {{"1.\ta", ">1.1.\tx", ">1.2.\ty", "2.\tb"}, {"1.\ta", "2.\tnew", "1.1.\tx", "1.2.\ty", "3.\tb"}},
        {{"AT.\ta", ">i.\tx", "BM.\tb", "UF.\tc"}, {"AT.\ta", "AU.\tnew", "i.\tx", "BM.\tb", "UF.\tc"}},
    };
    Open({100, 100});
    for (const auto& [before, after] : cases) {
        // The steps run in `Play` at the end and refer to these lists, so `cases` and `three` must
        // live until then.
        player->Do([&] { writeList(before); });
        Tap(Qt::Key_Return).Type("new").Do([&] { EXPECT_EQ(Typed(), after.join(u'\n')); });
    }
    const QStringList three{"1.\ta", "2.\tb", "3.\tc"};
    const auto expect = [this](const char* list) { player->Do([list] { EXPECT_EQ(Typed(), list); }); };
    player->Do([&] { writeList(three); });
    Tap(Qt::Key_Return);
    Tap(Qt::Key_Return);
    // The first Return had made b and c 3 and 4. When the empty item turns plain they go back to 2
    // and 3, counting on across the gap.
    expect("1.\ta\n\n2.\tb\n3.\tc");
    player->Type("Note");
    Tap(Qt::Key_Return);
    expect("1.\ta\nNote\n\n2.\tb\n3.\tc");
    player->Do([&] { writeList(three); });
    Tap(Qt::Key_Return);
    // Backspace first removes just the marker, and the second one joins the empty paragraph to the
    // item above.
    Tap(Qt::Key_Backspace);
    expect("1.\ta\n\n2.\tb\n3.\tc");
    Tap(Qt::Key_Backspace);
    expect("1.\ta\n2.\tb\n3.\tc");
    With(Qt::Key_Shift, Qt::Key_Down);
    Tap(Qt::Key_Delete);
    expect("1.\ta\n2.\tc");
    player->Do([&] { writeList(three); });
    Tap(Qt::Key_Delete);
    expect("1.\tab\n2.\tc");
    player->Do([&] {
        writeList(three);
        // One more than the item's length takes its newline too, so the whole paragraph goes and b
        // becomes 1.
        EditTextWindow::runningController()->text().Select(0, int(three[0].size()) + 1);
    });
    Tap(Qt::Key_Delete);
    expect("1.\tb\n2.\tc");
    player->Do([&] { writeList({"1.\ta", "2.\tb", "10.\tc", "Trees", "11.\td"}); });
    Tap(Qt::Key_Return);
    Tap(Qt::Key_Return);
    expect("1.\ta\n\n2.\tb\n10.\tc\nTrees\n11.\td");

    player->Do([&] { writeList({"1.\ta", "2.\tb"}); });
    Tap(Qt::Key_Home);
    // Home stops behind the marker, so Return splits the item there and leaves an empty first one.
    Tap(Qt::Key_Return).Type("new ").Do([] { EXPECT_EQ(Typed(), "1.\t\n2.\tnew a\n3.\tb"); });
    player->Do([&] {
        writeList({"1.\ta", ">1.1.\tx", "2.\tb", "3.\tc"});
        const int b = int(Typed().indexOf(u"2."_qs));
        EditTextWindow::runningController()->text().Select(b, b);
        PerformCommand(cmdListIncreaseLevel);
        EXPECT_EQ(Typed(), "1.\ta\n1.1.\tx\n2.\tb\n2.\tc") << "only what had counted on does so";
    });
    Play();
}

TEST_F(Writing, AListEndsInAPlainParagraphFromAnyLevel)
{
    Open({100, 100}).Do([] { PerformCommand(cmdListNumbered); }).Type("One");
    Tap(Qt::Key_Return).Do([] {
        PerformCommand(cmdListIncreaseLevel);
        PerformCommand(cmdListIncreaseLevel);
    });
    // One Return is enough to leave a list from two levels further in; it does not climb level by
    // level.
    Tap(Qt::Key_Return).Type("end");
    Play();
    EXPECT_EQ(Only().GetText(), "1.\tOne\nend");
    const QVariant style = Only().GetWorkingView().Attribute(Platform::TextAttribute::kParagraph, 8);
    EXPECT_EQ(style.value<Platform::ParagraphStyle>().leftIndent, 0);
}

TEST_F(Writing, AListGoesOnWithReturnAndCanBeNumberedAnew)
{
    GivenText("Oak\nAsh");
    db->SelectAll();
    PerformCommand(cmdListNumbered);
    EXPECT_EQ(Only().GetText(), "1.\tOak\n2.\tAsh");
    PerformCommand(cmdListBulleted);
    EXPECT_EQ(Only().GetText(), "•\tOak\n•\tAsh");
    PerformCommand(cmdListMarkerLowercaseLatin);
    db->UnselectAll();
    Open({130, 95});
    // The click may land anywhere in the text, so the caret is sent to its end first.
    With(Qt::Key_Control, Qt::Key_End);
    Tap(Qt::Key_Return).Type("Elm");
    Tap(Qt::Key_Return);
    Tap(Qt::Key_Return).Type("end");
    Play();
    EXPECT_EQ(Only().GetText(), "a.\tOak\nb.\tAsh\nc.\tElm\nend");
    db->SelectAll();
    PerformCommand(cmdListMarkerNone);
    EXPECT_EQ(Only().GetText(), "Oak\nAsh\nElm\nend");
    EXPECT_EQ(Only()
                  .GetWorkingView()
                  .Attribute(Platform::TextAttribute::kParagraph, 0)
                  .value<Platform::ParagraphStyle>()
                  .leftIndent,
              0);
}

} // namespace
