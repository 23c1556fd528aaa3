/*
 * Puts TGText through its paces: short captions and wrapping paragraphs are built from RTF with
 * one font run, changed, and compared with reference pictures, with freshly built texts or with
 * measured positions. A recurring theme is the split between the stored RTF and the working view,
 * an editable layout whose changes reach the RTF only through FlushWorkToData. Another is
 * placement: bounds are kept unrotated and turn about their middle, so a text that changes size
 * has to be moved to keep a visible point still. Later parts replace the editor with a fake one
 * and count the ruled lines of a drawn table.
 */
#include "Tessagramdb/Text/TGText.h"

#include "Harness/Pictures.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Text/RtfWriter.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Files/OldTexts.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Geometry/BezierNodes.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Text/EditAdvancedText.h"
#include "Tessagramdb/Text/TGTextIterator.h"
#include "Tessagramdb/Text/TextTables.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <QImage>
#include <QPainter>

#include <cmath>
#include <functional>
#include <numbers>

using Platform::Font;
using Platform::TextAlignment;
using testing::ElementsAre;
using I = TGTextIterator;

namespace {

// Its size of 12 is what later expectations start from, such as the 24 after doubling and the 14
// after adding a range length of 2.
const Font kSans("LiberationSans", 12);

Platform::RichText Rich(const QString& text, const Font& font = kSans)
{
    return Platform::RichText(text, {{I::kFont, QVariant::fromValue(font)}});
}

// The frame starts with no size at the given point, which becomes its top left corner, and grows
// to the right and downwards when the RTF is set and measured.
TGText Caption(const QString& text, const TGPoint& at = {}, const Font& font = kSans)
{
    TGText caption(TGRect(at, at), true);
    caption.SetRTFData(Platform::WriteRtf(Rich(text, font)), true);
    return caption;
}

// Unlike in a caption, the width of the bounds is a limit here, so longer words wrap and only the
// height follows the text.
TGText Paragraph(const QString& text, const TGRect& bounds = {0, 0, 100, 10})
{
    TGText paragraph(bounds, false);
    paragraph.SetRTFData(Platform::WriteRtf(Rich(text)), true);
    return paragraph;
}

// Bounds don't include the angle, so this gives the place where a corner is really seen. With
// bounds (0, 0, 100, 10) and an angle of pi, the corner (0, 0) turns about (50, 5) and lands on
// (100, 10). Growing the bounds shifts that middle, and with it each visible corner of a turned
// text.
TGPoint OnSheet(const TGText& text, TGPoint corner)
{
    corner.Rotate(text.Angle(), text.Bounds().MidPt());
    return corner;
}

TEST(Text, IsDrawnAlikeAtEveryZoom)
{
    // The frame is stroked with the same bounds and angle as the text, so the picture also shows
    // whether letters and bounds agree.
    const auto draw = [](TGStrokeworks* env, const TGText& text) {
        env->SetRGBPenColor({0xC000, 0xC000, 0xFFFF});
        env->SetLineWidth(0.5);
        env->StrokePoly(TGPolygonRef(text.Bounds(), text.Angle()));
        text.Draw(env);
    };
    const auto drawn = [&](double zoom) {
        // The image grows with the zoom while coordinates stay the same: 260 by 170 at zoom 1 and
        // 520 by 340 at zoom 2. The zoom goes to the context as a scale and to the drawing
        // environment as a number, and both have to match.
        QImage image(QSize(260, 170) * zoom, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::white);
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        context.Concat(QTransform::fromScale(zoom, zoom));
        const auto env = TGStrokeworks::Create(&context, zoom, true, 0.01);

        draw(env.get(), Caption("Kitchen 12.4 m²", {10, 10}));
        TGText right = Caption("right\naligned caption", {150, 10});
        right.SetAlignment(TextAlignment::Right);
        draw(env.get(), right);
        TGText paragraph =
            Paragraph("Walls are of brick, 240 mm, and plastered on both sides.", {10, 45, 100, 50});
        paragraph.SetTextItalic(true);
        draw(env.get(), paragraph);
        // The same paragraph is drawn again after being moved and turned, so this second copy
        // inherits the italics set above.
        paragraph.Offset({130, 15});
        paragraph.SetAngle(std::numbers::pi / 6);
        draw(env.get(), paragraph);
        TGText flipped = Caption("Flipped", {20, 120}, kSans.WithSize(20));
        // Left and right are swapped in the target, so x becomes 100 - x and the caption is
        // mirrored.
        flipped.Map({0, 0, 100, 100}, {100, 0, 0, 100});
        draw(env.get(), flipped);
        Caption("along the path", {}, kSans.WithSize(14))
            .DrawOnPath(env.get(), TGPolygonRef({{130, 160}, {180, 140}, {230, 160}}));
        return image;
    };
    EXPECT_TRUE(MatchesPicture(drawn(1), "Text"));
    EXPECT_TRUE(MatchesPicture(drawn(2), "Text2"));
}

TEST(Text, TravelsInStreams)
{
    TGText text = Caption("Ø 25 ± 0.1", {3, 4});
    text.SetAngle(0.5);
    text.SetLinePadding(2);
    // Line padding doesn't survive a version 73 stream and comes back as 0, while version 94
    // returns the 2 that was set.
    for (const auto& [version, padding] : {std::pair(73, 0.0), std::pair(94, 2.0)}) {
        TGSimpleStream out(TGStreamBase::kNoHeader);
        out.SetStreamVersion(version);
        text.Put(out);
        // This extra byte follows the text so that reading it back proves that Get consumed
        // exactly as many bytes as Put wrote. One byte too many or too few would yield something
        // other than 77.
        out.PutUInt8(77);
        TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
        in.SetStreamVersion(version);
        TGText copy;
        copy.Get(in);
        EXPECT_EQ(in.GetUInt8(), 77);
        EXPECT_EQ(copy.GetText(), "Ø 25 ± 0.1");
        EXPECT_EQ(copy.Bounds(), text.Bounds());
        EXPECT_EQ(copy.Angle(), 0.5);
        EXPECT_TRUE(copy.IsCaption());
        EXPECT_EQ(copy.LinePadding(), padding);
        // The checksums agree even for version 73, where the padding differs (0 against 2), so
        // padding must not count in the CRC.
        EXPECT_EQ(copy.CRC(), text.CRC());
    }
    const QVariantMap dictionary = text;
    const TGText copy(dictionary);
    EXPECT_EQ(copy.GetText(), text.GetText());
    EXPECT_EQ(QVariantMap(copy), dictionary);

    // The explicit length keeps all bytes of the literal: four leading ones, six of RTF and the
    // closing null, 11 in total. Reading must mark the stream as failed and leave the text that
    // was there before.
    TGSimpleStream broken(QByteArray("\xFF\xFF\xFF\xF0{\\rtf1", 11), TGStreamBase::kNoHeader);
    TGText left = text;
    left.Get(broken);
    EXPECT_FALSE(broken.Good());
    EXPECT_EQ(left.GetText(), text.GetText());
}

// Reading is the step under test: a frame that was measured elsewhere is accepted or corrected
// inside Get, so the result may differ in size from the argument.
TGText ReadAgain(const TGText& text)
{
    TGSimpleStream out(TGStreamBase::kNoHeader);
    text.Put(out);
    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    TGText read;
    read.Get(in);
    return read;
}

TEST(Text, FromAnotherComputerIsMeasuredWhereThatMatters)
{
    const Font missing("NoSuchFont", 12);
    // What happens to the stored frame on reading: it stays as written, grows to the larger of the
    // stored and the measured size in each direction, or fits what is measured here.
    enum class Frame { stays, grows, fits };
    const struct
    {
        Font font;
        TextAlignment alignment;
        bool isCaption;
        Frame frame;
        double place; ///< what keeps its position, from 0 (left) to 1 (right)
    } cases[] = {
        {kSans, TextAlignment::Left, false, Frame::stays, 0},
        {kSans, TextAlignment::Right, false, Frame::stays, 0},
        {kSans, TextAlignment::Left, true, Frame::stays, 0},
        {missing, TextAlignment::Left, false, Frame::grows, 0},
        {missing, TextAlignment::Right, false, Frame::grows, 0},
        {missing, TextAlignment::Left, true, Frame::grows, 0},
        {kSans, TextAlignment::Center, true, Frame::fits, 0.5},
        {kSans, TextAlignment::Right, true, Frame::fits, 1},
        {missing, TextAlignment::Right, true, Frame::fits, 1},
    };
    for (const double angle : {0.0, 0.7}) {
        // Differences between the two computers: one frame is larger than measured here, the other
        // smaller. Both are needed, because a frame that only grows looks the same as one that
        // stays when the stored size is the larger.
        for (const TGPoint& other : {TGPoint(9, 20), TGPoint(-9, -10)}) {
            for (const auto& [font, alignment, isCaption, frame, place] : cases) {
                TGText text = isCaption
                                  ? Caption("Ground floor", {30, 40}, font)
                                  : Paragraph("Walls are of brick, 240 mm, and plastered on both sides.");
                // Paragraph takes no font and starts with kSans, so the font of the case has to be
                // set before the size is measured below.
                text.SetTextFont(font);
                text.SetAlignment(alignment);
                text.SetAngle(angle);
                const TGPoint here = text.Bounds().Size();
                // Only a caption gets another width, since the width of a paragraph is chosen by
                // the user of the text and not measured.
                const TGPoint there = here + TGPoint(isCaption ? other.h : 0, other.v);
                // Passing false keeps the frame as given instead of measuring it again, so the
                // stream carries the size from the other computer.
                text.SetBounds({text.Bounds().TopLeft(), text.Bounds().TopLeft() + there}, false);
                const auto kept = [place](const TGText& text) {
                    const TGRect& bounds = text.Bounds();
                    return OnSheet(text, {bounds.left + place * bounds.Width(), bounds.top});
                };

                const TGText read = ReadAgain(text);
                // Taken separately for width and height. If a paragraph measures 100 by 40 here
                // and was stored as 100 by 30, growing gives 100 by 40 and staying gives 100 by
                // 30; stored as 100 by 60, both give 100 by 60.
                const TGPoint larger(std::max(here.h, there.h), std::max(here.v, there.v));
                const TGPoint expected = frame == Frame::fits ? here : frame == Frame::grows ? larger : there;
                SCOPED_TRACE(testing::Message()
                             << font.Name().toStdString() << ' ' << int(alignment) << isCaption);
                EXPECT_LT((read.Bounds().Size() - expected).Length(), 1e-6);
                // The kept point is compared as seen on the sheet, because at an angle of 0.7 a
                // change in size moves the middle about which the text turns.
                EXPECT_LT((kept(read) - kept(text)).Length(), 1e-6);
            }
        }
    }
}

TEST(Text, ALabelFromAnotherComputerKeepsItsLines)
{
    for (const char* const words : {"Area 28.75 m²", "Living room\nArea 28.75 m²"}) {
        TGText label = Caption(words, {30, 40}, Font("NoSuchFont", 12));
        label.SetAlignment(TextAlignment::Center);
        label.SetIsCaption(false);
        TGRect narrow = label.Bounds();
        // A negative outset takes 10 from the left and 10 from the right, so the middle stays
        // while the words no longer fit on their lines. Reading has to widen the label about that
        // same middle until the wrapping is gone.
        narrow.Outset(-10, 0);
        label.SetBounds(narrow, false);
        ASSERT_TRUE(label.WrapsLines());
        const TGText read = ReadAgain(label);
        EXPECT_FALSE(read.WrapsLines());
        EXPECT_NEAR(read.Bounds().MidPt().h, narrow.MidPt().h, 1e-6);
    }
}

TEST(Text, BoundsFollowTheText)
{
    TGText empty;
    EXPECT_TRUE(empty.Empty());
    EXPECT_EQ(empty.TextSize(), 12);
    EXPECT_EQ(empty.Leading(), 1);

    TGText caption = Caption("a long caption that never wraps", {5, 7});
    // A caption is one unit wider than its letters.
    EXPECT_NEAR(caption.Bounds().Width(), kSans.Width(caption.GetText()) + 1, 0.05);
    EXPECT_NEAR(caption.Bounds().Height(), kSans.LineHeight(), 0.05);
    caption.Offset({10, 10});
    EXPECT_TRUE(caption.IsCaption());
    TGRect narrow = caption.Bounds();
    narrow.right = narrow.left + 60;
    // Giving a caption a size of its own turns it into a wrapping paragraph, whereas Offset above
    // leaves it a caption. The width of 60 is then kept and the height is measured anew.
    caption.SetBounds(narrow);
    EXPECT_FALSE(caption.IsCaption());
    EXPECT_EQ(caption.Bounds().Width(), 60);
    EXPECT_GT(caption.Bounds().Height(), 2 * kSans.LineHeight());

    caption.SetBounds({0, 0, NAN, 10}); // an invalid size must not crash
    EXPECT_EQ(caption.GetWorkingView().Width(), 0);
}

TEST(Text, CopiesShareTheLayoutUntilOneIsEdited)
{
    TGText text = Caption("north");
    const TGRect bounds = text.Bounds();
    // Called for its effect: it creates the layout, so that the clone has one to share.
    text.GetWorkingView();
    const std::unique_ptr<TGText> moved = text.Clone();
    moved->Offset({10, 10});
    moved->RecalcBounds();
    // Equal revisions show that both still use one layout. Moving and measuring again must not
    // separate them; only a change of the text does.
    EXPECT_EQ(moved->GetWorkingView().Revision(), text.GetWorkingView().Revision());
    moved->SetText("north-west");
    EXPECT_GT(moved->Bounds().Width(), bounds.Width() * 1.5);
    EXPECT_EQ(text.GetText(), "north");

    // This edit lives in the working view alone. A clone is made from the stored data, so it still
    // says "north" until the flush below.
    text.GetWorkingView().Replace({0, 5}, "south");
    EXPECT_EQ(text.Clone()->GetText(), "north") << "what is not written back yet is nobody else's";
    text.FlushWorkToData();
    EXPECT_EQ(text.Clone()->GetText(), "south");
}

TEST(Text, IsDrawnAsItIsNowHoweverOftenItWasDrawnBefore)
{
    const auto drawn = [](const TGText& text) {
        QImage image(100, 60, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::white);
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        text.Draw(TGStrokeworks::Create(&context, 1, true, 0.01).get());
        return image;
    };
    TGText text = Caption("north");
    // The references are drawn from fresh objects, which have no earlier drawing that could be
    // reused by mistake.
    const QImage north = drawn(text), south = drawn(Caption("south")), lines = drawn(Caption("one\ntwo"));
    ASSERT_NE(north, south);
    text.GetWorkingView().Replace({0, 5}, "south");
    EXPECT_EQ(drawn(text), south) << "not written back yet";
    text.FlushWorkToData();
    EXPECT_EQ(drawn(text), south);
    EXPECT_EQ(drawn(*text.Clone()), south);
    text.SetText("one\ntwo");
    EXPECT_EQ(drawn(text), lines);
    // Drawn twice on purpose, as the second drawing can use what the first one left behind.
    EXPECT_EQ(drawn(text), lines);
    text.SetRTFData(Caption("north").RTFData(), true);
    EXPECT_EQ(drawn(text), north);
    // Two lines had made the frame higher; setting the RTF with true measures it again, back to
    // the size of one line.
    EXPECT_EQ(text.Bounds(), Caption("north").Bounds());
}

TEST(Text, DrawnIntoAPictureLeavesNoLayoutBehind)
{
    TGText source = Caption("north");
    source.SetTextUnderline(1); // an underline needs a layout
    for (const bool onScreen : {false, true}) {
        TGText text = Caption({});
        // With false nothing is measured, so no layout exists before Draw.
        text.SetRTFData(source.RTFData(), false);
        QImage image(100, 60, QImage::Format_ARGB32_Premultiplied);
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        context.SetDrawsToScreen(onScreen);
        text.Draw(TGStrokeworks::Create(&context, 1, true, 0.01).get());
        const TGText one = text, other = text; // share the layout if there is one
        // Copies of a text with a layout share it and report one revision, while copies without
        // one each create their own, with different revisions. So the comparison tells whether
        // Draw kept its layout, which it should do only for the screen.
        EXPECT_EQ(one.GetWorkingView().Revision() == other.GetWorkingView().Revision(), onScreen);
    }
}

TEST(Text, SettersChangeOnlyWhatTheyName)
{
    TGText text = Paragraph("one\ntwo");
    text.SetAlignment(TextAlignment::Center);
    text.SetLeading(4);
    text.SetLineHeightMultiple(1.5);
    EXPECT_EQ(text.TextAlignmet(), TextAlignment::Center);
    EXPECT_EQ(text.Leading(), 4);
    text.SetAlignment(TextAlignment::Right);
    // The alignment is also checked after a trip through the dictionary, so it must be stored
    // there and not just in the object.
    EXPECT_EQ(TGText(QVariantMap(text)).TextAlignmet(), TextAlignment::Right) << "read from a file";
    EXPECT_EQ(text.Leading(), 4);
    EXPECT_EQ(text.LineHeightMultiple(), 1.5);

    text.SetTextSize(12.3456);
    // Sizes are cut to thousandths, not rounded, which would give 12.346. A size such as 8.2,
    // which has no exact binary form, must still come back unchanged and not as 8.199.
    EXPECT_EQ(text.TextSize(), 12.345);
    text.SetTextSize(8.2);
    EXPECT_EQ(text.TextSize(), 8.2);

    EXPECT_EQ(text.TextFace(), 0u);
    text.SetTextPlain();
    EXPECT_EQ(text.TextFont(), kSans.WithSize(8.2));
    text.SetTextFace(Font::Bold);
    // A face of 0 adds nothing and removes nothing, so the bold from the line above remains.
    text.SetTextFace(0);
    EXPECT_EQ(text.TextFace(), Font::Bold);
    text.SetTextFontName("Liberation Serif");
    EXPECT_EQ(text.TextFont().FamilyName(), "Liberation Serif");
    EXPECT_TRUE(text.TextBold());
}

TEST(Text, AStyleGivesOnlyThePartsThatAreAskedFor)
{
    const TGTextStyleRecord style(Font("LiberationSerif-Bold", 30), kRedColor(), TextAlignment::Left, 1);
    // The parts are bits, and the loop tries each combination. With kStyleFont and kStyleSize
    // alone, the result is Liberation Serif at 30 that is still italic and keeps its colour; with
    // 0 nothing changes.
    for (short parts = 0; parts <= TGText::kWholeStyle; ++parts) {
        SCOPED_TRACE(parts);
        TGText text = Caption("Hall", {}, Font("LiberationSans-Italic", 10));
        text.SetTextStyle(style, parts);
        const Font font = text.TextFont();
        EXPECT_EQ(font.FamilyName(), parts & TGText::kStyleFont ? "Liberation Serif" : "Liberation Sans");
        EXPECT_EQ(font.Traits(), parts & TGText::kStyleFace ? Font::Bold : Font::Italic);
        EXPECT_EQ(font.Size(), parts & TGText::kStyleSize ? 30 : 10);
        EXPECT_EQ(text.TextColor() == kRedColor(), bool(parts & TGText::kStyleColor));
    }
    const Font condensed("LiberationSerif", 30, Font::Condensed);
    TGText text = Caption("Hall");
    text.SetTextStyle({condensed, kRedColor(), TextAlignment::Left, 1}, TGText::kWholeStyle);
    EXPECT_EQ(text.TextFont(), condensed) << "though the family has no such face";
}

TEST(Text, CommandsToggleAndStep)
{
    TGText text = Paragraph("the Long road");
    const auto give = [&text](long long command) { text.SetTextAttrsCommand(nullptr, command); };
    give(cmdOutline);
    // Outline toggles between 0 and 3, and underline below between 0 and 1.
    EXPECT_EQ(text.TextOutline(), 3);
    give(cmdOutline);
    EXPECT_EQ(text.TextOutline(), 0);
    give(cmdUnderline);
    EXPECT_EQ(text.TextUnderline(), 1);
    give(cmdShadow);
    EXPECT_TRUE(text.TextShadow());
    give(cmdPlain);
    EXPECT_FALSE(text.TextShadow());
    EXPECT_EQ(text.TextUnderline(), 0);
    give(cmdTextLeadingIncrease);
    give(cmdTextLeadingIncrease);
    EXPECT_EQ(text.Leading(), 2);
    give(cmdRightJustify);
    EXPECT_EQ(text.TextAlignmet(), TextAlignment::Right);

    TGText caption = Caption("caption");
    caption.SetTextAttrsCommand(nullptr, cmdRightJustify);
    // The command leaves a caption's alignment alone, though SetAlignment can still set it
    // directly.
    EXPECT_NE(caption.TextAlignmet(), TextAlignment::Right);

    // Makes "Lo" bold, which splits the 13 characters into runs of 4, 2 and 7. The border lies
    // within a word, so changing case run by run would give "LoNg" instead of "Long". The runs
    // must also outlast both changes of case.
    I runs(text.GetWorkingView(), I::kFontBold, {{4, 2}});
    ASSERT_TRUE(runs.Next());
    runs.SetAttribute(true);
    give(cmdTitleCase);
    EXPECT_EQ(text.GetText(), "The Long Road");
    give(cmdUpperCase);
    EXPECT_EQ(text.GetText(), "THE LONG ROAD");
    std::vector<int> lengths;
    for (I bold(&text, I::kFontBold); bold.Next();)
        lengths.push_back(bold.Range().length);
    EXPECT_THAT(lengths, ElementsAre(4, 2, 7));

    // The default locale is shared by the whole process, so it is remembered here and put back at
    // the end.
    const QLocale before;
    const std::pair<const char*, QString> cases[] = {{"en_US", u"KAPI MERDIVEN"_qs},
                                                     {"tr_TR", u"KAPI MERDİVEN"_qs}};
    for (const auto& [locale, upper] : cases) {
        QLocale::setDefault(QLocale(locale));
        text.SetText(u"kapı merdiven"_qs);
        give(cmdUpperCase);
        EXPECT_EQ(text.GetText(), upper);
    }
    // Runs while the Turkish locale is still the default, as only there do the dotted and dotless
    // capitals turn back into their own small letters.
    give(cmdLowerCase);
    EXPECT_EQ(text.GetText(), u"kapı merdiven"_qs);
    QLocale::setDefault(before);
}

TEST(Text, IteratorWalksEachRangeByItself)
{
    Platform::RichText text = Rich("abcdefgh");
    // All eight letters share one size, yet each range is visited separately and the empty one at
    // 3 is skipped. Adding the lengths gives 12 + 2 = 14 for "ab" and 12 + 3 = 15 for "efg", with
    // 12 left for "cd" and "h".
    I sizes(text, I::kFontSize, {{0, 2}, {3, 0}, {4, 3}});
    std::vector<int> starts;
    while (sizes.Next()) {
        starts.push_back(sizes.Range().start);
        sizes.SetAttribute(sizes.Attribute().toDouble() + sizes.Range().length);
    }
    EXPECT_THAT(starts, ElementsAre(0, 4));
    std::vector<double> found;
    for (I all(text, I::kFontSize, {text.All()}); all.Next();)
        found.push_back(all.Attribute().toDouble());
    EXPECT_THAT(found, ElementsAre(14, 12, 15, 12));

    I stopped(text, I::kFontSize, {text.All()});
    stopped.Stop();
    EXPECT_FALSE(stopped.Next());
}

TEST(Text, MappingScalesLettersOnRequest)
{
    const TGRect from(0, 0, 100, 100), doubled(0, 0, 100, 200), upsideDown(0, 100, 100, 0);
    TGText text = Caption("text", {10, 10});
    text.Map(from, doubled);
    // Without a scaling switch only the position follows the mapping: the top goes from 10 to 20
    // and the letters keep their size.
    EXPECT_EQ(text.TextSize(), 12);
    EXPECT_EQ(text.Bounds().top, 20);
    // Holds as long as the object lives, so the mappings from here to the end of the test do scale
    // letters.
    const StScaleSwitches scaling(false, true);
    text.Map(from, doubled);
    EXPECT_EQ(text.TextSize(), 24);
    text.Map(from, upsideDown);
    EXPECT_EQ(text.TextSize(), 24);
    EXPECT_TRUE(QVariantMap(text)["flipV"].toBool());
    EXPECT_FALSE(QVariantMap(text)["flipH"].toBool());
    text.SetTrueFlip(false);
    text.Map(from, upsideDown);
    // With true flip off, a second mirroring doesn't cancel the first, and the flag stays set.
    EXPECT_TRUE(QVariantMap(text)["flipV"].toBool());
}

TEST(Text, WhatStandsOnOneLineStaysThereWhenItIsScaledWithOtherThings)
{
    const TGRect from(0, 0, 100, 100);
    for (const double factor : {0.4, 0.9, 3.0}) {
        for (const bool isCaption : {true, false}) {
            TGText text = Caption("Living room", {10, 10});
            // The frame was measured for a caption, so as a paragraph it has no room to spare and
            // would wrap at once if scaled to 0.4 with letters still at 12.
            text.SetIsCaption(isCaption);
            const TGRect before = text.Bounds();
            // The share names the point that must follow the mapping: top left, middle, or top
            // right. For left alignment at factor 0.4, (10, 10) has to arrive at (4, 4).
            for (const auto& [alignment, share] : {std::pair(TextAlignment::Left, TGPoint(0, 0)),
                                                   {TextAlignment::Center, TGPoint(0.5, 0.5)},
                                                   {TextAlignment::Right, TGPoint(1, 0)}}) {
                TGText scaled = text;
                scaled.SetAlignment(alignment);
                scaled.Map(from, from * factor);
                EXPECT_EQ(scaled.IsCaption(), isCaption);
                EXPECT_EQ(scaled.GetWorkingView().Lines().size(), 1);
                EXPECT_EQ(scaled.TextSize(), 12);
                const auto anchor = [&](const TGRect& rect) { return rect.TopLeft() + rect.Size() * share; };
                const bool isLabel = alignment != TextAlignment::Left;
                EXPECT_EQ(scaled.GrowsWithLetters(), isCaption || isLabel);
                // Leaves out just the left-aligned paragraph at factor 3.
                if (isCaption || isLabel || factor < 1)
                    EXPECT_NEAR(LineLength(anchor(scaled.Bounds()), anchor(before) * factor), 0, 0.01);
            }
        }
    }
    TGText framed = Caption("Living room");
    framed.SetAngle(std::numbers::pi / 2);
    // Copied before the mapping, since its bounds are taken from the unscaled text.
    TGText asDragged = framed;
    asDragged.SetBounds(framed.Bounds() * 0.6, false);
    // Under this switch the caption may wrap when it is narrowed. The second line adds height and
    // so shifts the middle, which at a quarter turn would move the start of the text unless it is
    // corrected.
    const StScaleSwitches ownHandles(false, false, true);
    framed.Map(from, from * 0.6);
    EXPECT_EQ(framed.GetWorkingView().Lines().size(), 2);
    const auto start = [](const TGText& text) { return OnSheet(text, text.Bounds().TopLeft()); };
    EXPECT_NEAR(LineLength(start(framed), start(asDragged)), 0, 1e-6) << "a second line moves nothing";
}

TEST(Text, ALabelThatGrowsKeepsTheSideThatItsAlignmentNames)
{
    for (const double angle : {0.0, 0.5, std::numbers::pi / 2}) {
        for (const auto& [alignment, share, isCaption] : {std::tuple(TextAlignment::Left, 0.0, true),
                                                          {TextAlignment::Center, 0.5, true},
                                                          {TextAlignment::Right, 1.0, true},
                                                          {TextAlignment::Center, 0.5, false},
                                                          {TextAlignment::Right, 1.0, false}}) {
            TGText text = Caption("Living room", {10, 10});
            text.SetAlignment(alignment);
            text.SetIsCaption(isCaption);
            text.SetAngle(angle);
            // Captures the text by reference, so the same function measures before and after the
            // change.
            const auto anchor = [&] {
                return OnSheet(text, text.Bounds().TopLeft() + TGPoint(text.Bounds().Width() * share, 0));
            };
            const TGPoint before = anchor();
            text.ChangeInPlace([](TGText& changed) { changed.SetTextSize(30); });
            EXPECT_EQ(text.TextSize(), 30);
            EXPECT_EQ(text.GetWorkingView().Lines().size(), 1);
            EXPECT_NEAR(LineLength(anchor(), before), 0, 1e-6) << angle << ' ' << share;
        }
    }
}

TEST(Text, LettersHaveOutlines)
{
    const TGText letter = Caption("O", {50, 50}, kSans.WithSize(100));
    const auto curves = letter.GetOutlines(0);
    // An O has two curves, its outer and its inner edge.
    ASSERT_EQ(curves.size(), 2u);
    for (const std::vector<TGPoint>& curve : curves) {
        ASSERT_EQ(curve.size() % 3, 0u);
        EXPECT_TRUE(std::equal(curve.begin(), curve.begin() + 3, curve.end() - 3)); // closed and smooth
    }
    const QRectF ink = kSans.WithSize(100).InkBounds("O");
    const auto lines = letter.GetOutlines(1);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].front(), lines[0].back());
    // Joins both curves, so it doesn't matter which of them comes first.
    const TGRect outer = PointBounds<double>(lines[0]) | PointBounds<double>(lines[1]);
    EXPECT_NEAR(outer.Width(), ink.width(), 0.3);
    EXPECT_NEAR(outer.left, 50 + ink.left(), 0.3);
    // The ink is measured upwards from the baseline while the sheet runs downwards. The baseline
    // lies at 50 plus the ascent, and the top of the ink rectangle, its smallest value, is
    // therefore the lowest point of the letter.
    EXPECT_NEAR(outer.bottom, 50 + kSans.WithSize(100).Ascent() - ink.top(), 0.5);
}

/// Adds a line to the text, and keeps or discards the change.
class FakeEditor : public TGTextEditor
{
public:
    // Static because the registry creates the editor, so a test never holds the instance that will
    // run.
    static inline bool sKeep = true;

    bool RunEditor(TGPtr<TGDB>, const Text& text) override
    {
        mText = TGText(text.bounds, text.isCaption);
        mText.SetRTFData(text.rtf, false);
        Platform::RichText& view = mText.GetWorkingView();
        view.Replace({view.Length(), 0}, "\nand a much longer second line");
        // RTFData reads the stored data, which would lack the new line without this flush.
        mText.FlushWorkToData();
        return sKeep;
    }
    QByteArray RTFData() const override { return mText.RTFData(); }
    QSizeF FinalTextSize() const override { return {mText.Bounds().Width(), mText.Bounds().Height()}; }

private:
    TGText mText;
};

TEST(Text, StaysInPlaceWhenEdited)
{
    // The registry outlives the test, so the fake is removed again at the end.
    TGTextEditor::Registry().Register(TGTextEditor::kName, [] { return std::make_unique<FakeEditor>(); });

    TGText right = Caption("right", {100, 0});
    right.SetAlignment(TextAlignment::Right);
    const TGRect before = right.Bounds();
    EXPECT_TRUE(EditAdvancedText(nullptr, &right, 0, 0));
    EXPECT_NEAR(right.Bounds().right, before.right, 1e-9);
    EXPECT_LT(right.Bounds().left, before.left - 50);

    TGText turned = Caption("turned", {10, 10});
    turned.SetAngle(1);
    const TGPoint corner = OnSheet(turned, turned.Bounds().TopLeft());
    turned.Edit(nullptr, 0, 0);
    EXPECT_NEAR(LineLength(OnSheet(turned, turned.Bounds().TopLeft()), corner), 0, 1e-9);

    FakeEditor::sKeep = false;
    TGText dropped = Caption("dropped");
    // True is returned for a discarded change as well, so the result doesn't tell whether the text
    // changed.
    EXPECT_TRUE(EditAdvancedText(nullptr, &dropped, 0, 0));
    EXPECT_EQ(dropped.GetText(), "dropped");
    TGTextEditor::Registry().Remove(TGTextEditor::kName);
}

TEST(Text, OldTextsKeepTheirStyles)
{
    OldStyledText old;
    // Split in two because a hexadecimal escape takes in all hex digits that follow, and the "e"
    // would become part of it. Each character is one byte, so the runs of 5 and 2 cover all seven.
    old.characters = "Gr\x9A\xA7"
                     "e 5"; // Mac OS Roman
    old.viewRect = {10, 20, 110, 40};
    old.runs = {{.start = 0, .length = 5, .face = 1, .size = 18}, {.start = 5, .length = 2, .size = 9}};
    const std::unique_ptr<TGText> text = CreateAdvancedTextFromWEHandle(old, 0.25);
    EXPECT_EQ(text->GetText(), "Größe 5");
    EXPECT_EQ(text->Angle(), 0.25);
    EXPECT_TRUE(text->TextBold());
    std::vector<double> sizes;
    for (I runs(text.get(), I::kFontSize); runs.Next();)
        sizes.push_back(runs.Attribute().toDouble());
    EXPECT_THAT(sizes, ElementsAre(18, 9));
}

TEST(Text, EveryCellOfATableHasItsLines)
{
    constexpr int kColumns = 2, kRows = 3;
    Platform::RichText text;
    text.SetWidth(80);
    text.Insert(0, EmptyTable(1, kColumns, {{I::kFont, QVariant::fromValue(kSans)}}));
    // One row exists already, so only two are added.
    InsertRows(text, *FirstCellFrom(text, 0), kRows - 1);

    constexpr double kZoom = 4;
    QImage image(int(100 * kZoom), int((text.Height() + 10) * kZoom), QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.scale(kZoom, kZoom);
    text.Draw(painter, {5, 5});
    // Walks from a point one pixel at a time until it leaves the image, and counts changes from
    // light to dark. A line several pixels thick thus counts once.
    const auto lines = [&image](QPointF from, QPointF step) {
        int count = 0;
        for (bool wasInk = false; image.rect().contains((from * kZoom).toPoint()); from += step / kZoom) {
            const bool isInk = qGray(image.pixel((from * kZoom).toPoint())) < 200;
            count += isInk && !wasInk;
            wasInk = isInk;
        }
        return count;
    };
    // The table starts at 5 and its columns are 80 / 2 = 40 wide, so x is 25 and 65, the middle of
    // each column. Three rows are bounded by four lines.
    for (int column = 0; column < kColumns; ++column)
        EXPECT_EQ(lines({25.0 + 40 * column, 0}, {0, 1}), kRows + 1) << column;
    const QList<Platform::TextLine> cells = text.Lines();
    // Indexes 1, 3 and 5 pick one line of text in each row; its middle, moved by the drawing
    // offset of 5, gives a level that crosses the three upright lines.
    for (int row = 0; row < kRows; ++row)
        EXPECT_EQ(lines({0, 5 + cells[1 + row * kColumns].rect.center().y()}, {1, 0}), kColumns + 1) << row;
}

} // namespace
