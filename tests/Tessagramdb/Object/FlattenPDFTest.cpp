/*
 * Checks how PDF pages are read, placed and split into separate drawing objects. Pages come from
 * Qt's PDF writer, from the program's own drawing container or from handwritten PDF text that
 * tests patch with replace(). Some tests stop at ReadPdfContent and look at its outlines, captions
 * and pictures; others go on through CreatePDF and FlattenPDF and examine the resulting objects or
 * compare rendered pictures. PDF measures heights upwards from the bottom edge while the drawing
 * measures downwards, so on the usual 100-point page a height y becomes 100 - y.
 */
#include "Tessagramdb/DrawingPage.h"

#include "Harness/Pictures.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/PdfLayers.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/TGDrawingContainer.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Text/TGText.h"

#include <gmock/gmock.h>

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>

using Platform::PdfCaption;
using Platform::PdfOutline;
using testing::ElementsAre;

namespace {

QByteArray Page(const std::function<void(QPainter&)>& paint)
{
    // The inner block ends the painter and then the writer, which completes the document in the
    // buffer before its bytes are taken. At 72 dots per inch one painter unit is one point, so the
    // coordinates in tests are page points on a 200 by 100 page.
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    {
        QPdfWriter writer(&file);
        writer.setResolution(72);
        writer.setPageSize(QPageSize(QSizeF(200, 100), QPageSize::Point));
        writer.setPageMargins({});
        QPainter painter(&writer);
        paint(painter);
    }
    return file.data();
}

/// A handwritten page, since programs write pages in many ways.
QByteArray Page(const QByteArray& content)
{
    // Tests patch this text by exact wording, and replace() silently does nothing when the wording
    // is not found, so changing a phrase here can disable a test's setup. The space in "/Type
    // /Page " keeps such a patch away from "/Type /Pages". There is no cross-reference table, so
    // patches may move objects freely. Object 6 is a form that draws itself twice and leaves a q
    // open; it is drawn only when the content names /Self.
    return "%PDF-1.4\n1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj\n"
           "2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 100]>> endobj\n"
           "3 0 obj <</Type /Page /Parent 2 0 R /Contents 4 0 R /Resources "
           "<</Font <</F 5 0 R>> /XObject <</Self 6 0 R>> >> >> endobj\n"
           "4 0 obj <</Length " +
           QByteArray::number(content.size()) + ">> stream\n" + content +
           "\nendstream endobj\n"
           "5 0 obj <</Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding>> endobj\n"
           "6 0 obj <</Type /XObject /Subtype /Form /BBox [0 0 9 9] /Resources <</XObject <</Self 6 0 R>> >> "
           "/Length 19>> stream\n/Self Do /Self Do q\nendstream endobj\n"
           "trailer <</Root 1 0 R>>\n%%EOF\n";
}

std::vector<TGObjectType> Kinds(const TGObjectList& list)
{
    std::vector<TGObjectType> kinds;
    for (const TGObject& object : list)
        kinds.push_back(object.ObjectType());
    return kinds;
}

} // namespace

TEST(FlattenPDF, TheObjectsLookLikeThePage)
{
    const QByteArray pdf = Page([](QPainter& painter) {
        painter.setPen(QPen(Qt::blue, 3, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
        painter.drawLine(10, 10, 60, 30);
        painter.setBrush(QColor(255, 200, 0));
        painter.drawEllipse(70, 10, 40, 30);
        painter.setPen(Qt::NoPen);
        painter.setBrush(Qt::darkGreen);
        // The default odd-even rule turns the two inner rectangles into holes, which the flattened
        // outline must keep.
        QPainterPath frame;
        frame.addRect(10, 50, 50, 40);
        frame.addRect(20, 60, 10, 20);
        frame.addRect(40, 60, 10, 20);
        painter.drawPath(frame);
        QImage picture(2, 2, QImage::Format_RGB32);
        picture.fill(Qt::red);
        // A single black pixel makes the picture lopsided, so a mirrored or turned copy would not
        // match.
        picture.setPixel(1, 0, qRgb(0, 0, 0));
        painter.drawImage(QRectF(130, 10, 40, 20), picture);
        painter.setPen(Qt::black);
        painter.setFont(QFont("Liberation Sans", 14));
        painter.drawText(QPointF(70, 80), "Section A");
        QLinearGradient shade(140, 0, 190, 0);
        shade.setColorAt(0, Qt::yellow);
        shade.setColorAt(1, Qt::blue);
        painter.setBrush(shade);
        painter.drawRect(140, 40, 50, 15);
        QPainterPath window;
        window.addEllipse(140, 60, 50, 35);
        // The clip cuts through the fill, the picture and the line that follow, each of which
        // reaches beyond the ellipse.
        painter.setClipPath(window);
        painter.fillRect(0, 60, 200, 15, Qt::magenta);
        painter.drawImage(QRectF(160, 75, 40, 25), picture);
        painter.setPen(QPen(Qt::black, 2));
        painter.drawLine(0, 75, 200, 75);
    });
    for (const double angle : {0.0, 0.5}) {
        TGObject page;
        ASSERT_TRUE(CreatePDF(pdf, page));
        // The 200 by 100 page is placed at 300 by 150, a scale of 1.5, and the crop equals the
        // destination, so nothing is cut off. The second pass adds a rotation of 0.5 radians.
        page.SetDestRect({40, 40, 340, 190});
        page.SetCropRect({40, 40, 340, 190});
        page.SetRotationAngle(angle);
        TGDB db;
        TGObjectList objects = db.CurrentList();
        FlattenPDF(&page, objects);

        const QRectF area(0, 0, 380, 240);
        const QImage expected = DrawnOnPage(area, 1, [&](TGStrokeworks* env) { DrawItem(env, &page); });
        const QImage drawn = DrawnOnPage(area, 1, [&](TGStrokeworks* env) {
            for (const TGObject& object : objects)
                DrawItem(env, &object);
        });
        EXPECT_TRUE(SamePicture(drawn, expected, QString("FlattenPDF-%1").arg(angle), {96, 0.002}));
    }
}

TEST(FlattenPDF, LayersAndSharpShadowsOfOurOwnPagesLookTheSame)
{
    TGDrawingContainer own({0, 0, 200, 100}, 1, true, 0.1, TGDrawingContainer::Page::forOtherPrograms);
    own.BeginRecording();
    TGStrokeworks* const env = own.Strokeworks();
    env->SetFillColor(Platform::Colors::Red);
    env->SetAlpha(0.5);
    // The half alpha is set before the layer opens, so it applies to the rectangle and the photo
    // as a group. It goes back to 1 after the layer ends, or the shapes below would be half
    // transparent too.
    env->BeginTransparencyLayer();
    env->FillRect({10, 10, 60, 90});
    QImage photo(9, 9, QImage::Format_RGB32);
    photo.fill(Qt::green);
    env->DrawImage(photo, {63, 50, 75, 70});
    env->EndTransparencyLayer();
    env->SetAlpha(1);
    env->SetShadowWithColor({12, -8}, 0, Platform::Colors::Blue, 0.5);
    // The rectangle and the line are drawn as one so that they cast a single shadow.
    env->DrawAsOne({80, 0, 200, 100}, [&] {
        env->FillRect({90, 20, 150, 70});
        env->SetLineWidth(6);
        env->StrokeLine({90, 85}, {150, 85});
    });
    own.EndRecording();

    TGObject page;
    ASSERT_TRUE(CreatePDF(own.PDFData(), page));
    TGObjectList objects;
    FlattenPDF(&page, objects);
    const auto drawn = [](const TGObjectList& list) {
        return DrawnOnPage({0, 0, 200, 100}, 1, [&](TGStrokeworks* screen) {
            for (const TGObject& object : list)
                DrawItem(screen, &object);
        });
    };
    EXPECT_TRUE(
        SamePicture(drawn(objects), drawn(TGObjectList(nullptr, page)), "FlattenPDF-layers", {64, 0.005}));
}

TEST(PlacedPDF, LiesAsItsPageIsTurned)
{
    // A square in the lower left corner of the page.
    const std::pair<int, TGPoint> cases[] = {{0, {5, 95}}, {90, {5, 5}}, {180, {195, 5}}, {270, {95, 195}}};
    for (const auto& [turn, corner] : cases) {
        // Built anew for each case because replace() edits the bytes in place.
        QByteArray pdf = Page("0 0 10 10 re f");
        TGObject page;
        ASSERT_TRUE(CreatePDF(
            pdf.replace("/Type /Page ", "/Type /Page /Rotate " + QByteArray::number(turn) + ' '), page));
        const TGRect bounds = page.Bounds();
        EXPECT_NEAR(bounds.left, 0, 1e-9) << turn;
        EXPECT_NEAR(bounds.top, 0, 1e-9) << turn;
        const QImage drawn =
            DrawnOnPage({0, 0, 200, 200}, 1, [&](TGStrokeworks* env) { DrawItem(env, &page); });
        EXPECT_EQ(drawn.pixel(int(corner.h), int(corner.v)), qRgb(0, 0, 0)) << turn;
    }
}

TEST(FlattenPDF, StraightOutlinesBecomeLinesAndPolygons)
{
    TGObject page;
    // Three outlines, one for each kind: a stroked segment, a filled rectangle, and a closed path
    // with a curve, which must stay a Bézier. The line from (10, 10) to (60, 30) lands at (10, 90)
    // and (60, 70).
    ASSERT_TRUE(CreatePDF(Page("1 0 0 RG 2 w 10 10 m 60 30 l S 0 0 20 20 re f 0 0 m 9 0 9 9 0 9 c s"), page));
    TGObjectList objects;
    FlattenPDF(&page, objects);
    ASSERT_THAT(Kinds(objects), ElementsAre(TGObjectType::line, TGObjectType::poly, TGObjectType::bez));
    EXPECT_EQ(objects[0].Line(), TGLine(TGPoint(10, 90), TGPoint(60, 70)));
    EXPECT_EQ(objects[0].PenSize(), 2);
    EXPECT_EQ(objects[1].Bounds(), TGRect(0, 80, 20, 100));
    EXPECT_TRUE(objects[1].Closed());
    EXPECT_TRUE(objects[0].Selected());
}

TEST(FlattenPDF, WhatACropHidesStaysAway)
{
    TGObject page;
    // The crop box shows x from 30 to 100 and y from 10 to 60. The first square ends at x = 20 and
    // is dropped; the second and the line are partly inside and are kept.
    ASSERT_TRUE(CreatePDF(Page("0 0 20 20 re f 50 0 20 20 re f 0 30 m 200 30 l S")
                              .replace("/Type /Page ", "/Type /Page /CropBox [30 10 100 60] "),
                          page));
    TGObjectList objects;
    FlattenPDF(&page, objects);
    ASSERT_THAT(Kinds(objects), ElementsAre(TGObjectType::poly, TGObjectType::line));
    // Positions count from the crop's upper left corner: 50 - 30 = 20 across and 60 - 20 = 40
    // down. The bottom is at 60 although the crop is only 50 high, so a partly hidden object stays
    // whole.
    EXPECT_EQ(objects[0].Bounds(), TGRect(20, 40, 40, 60));
}

TEST(FlattenPDF, HiddenLayersStayAway)
{
    // One square for each case. Layer 7 is hidden, 8 is not, and the form does not end its hidden part.
    QByteArray pdf = Page("/OC /Off BDC 0 0 5 5 re f /Other BMC 1 0 5 5 re f EMC EMC EMC 10 0 5 5 re f "
                          "/OC /On BDC 20 0 5 5 re f EMC /OC /Both BDC 30 0 5 5 re f EMC "
                          "/OC /Any BDC 40 0 5 5 re f EMC /Open Do 50 0 5 5 re f /Hidden Do");
    pdf.replace("/Type /Catalog", "/Type /Catalog /OCProperties <</OCGs [7 0 R 8 0 R 9 0 R] /D "
                                  "<</BaseState /OFF /ON [8 0 R 9 0 R] /OFF [null]>> >>");
    pdf.replace("/Resources <</Font",
                "/Resources <</Properties <</Off 7 0 R /On 8 0 R /Both <</Type /OCMD /OCGs [7 0 R 8 0 R] "
                "/P /AllOn>> /Any <</Type /OCMD /OCGs [7 0 R 8 0 R]>> >> /Font");
    // Only the page's resources have three closing brackets after /Self, so form 6 is left alone.
    pdf.replace("/XObject <</Self 6 0 R>> >> >>", "/XObject <</Open 10 0 R /Hidden 11 0 R>> >> >>");
    // The new objects go in front of the trailer, and the word is put back at the end. Layer 9 is
    // listed in /ON but has a ViewState of OFF, and its square at 60 is not expected. The form's
    // own resources give /Off another meaning than the page's do.
    pdf.replace("trailer",
                "7 0 obj <</Type /OCG>> endobj 8 0 obj <</Type /OCG>> endobj\n"
                "9 0 obj <</Type /OCG /Usage <</View <</ViewState /OFF>> >> >> endobj\n"
                "10 0 obj <</Subtype /Form /Resources <</Properties <</Off 9 0 R>> >> /Length 30>> "
                "stream\n/OC /Off BDC 60 0 5 5 re f    \nendstream endobj\n"
                "11 0 obj <</Subtype /Form /OC 7 0 R /Length 15>> "
                "stream\n70 0 5 5 re f  \nendstream endobj\ntrailer");
    std::vector<double> shown;
    // The left edge identifies each square, and std::get throws if an element is anything but an
    // outline.
    for (const Platform::PdfElement& element : Platform::ReadPdfContent(pdf))
        shown.push_back(std::get<PdfOutline>(element).path.boundingRect().left());
    EXPECT_THAT(shown, ElementsAre(10, 20, 40, 50));
}

TEST(FlattenPDF, PiecesOfALineOfTextAreOneText)
{
    const std::vector<Platform::PdfElement> elements =
        Platform::ReadPdfContent(Page("BT /F 10 Tf 20 50 Td [(Ki) 20 (tch) -5 (en)] TJ ( 12) Tj ET "
                                      "BT /F 10 Tf 0 1 -1 0 150 20 Tm (Up) Tj 3 Tr (unseen) Tj ET "
                                      "BT 0 Tr 20 30 Td ( ) Tj (Next) Tj 0 -15 Td ( ) Tj (line) Tj ET"));
    ASSERT_EQ(elements.size(), 4u);
    EXPECT_EQ(std::get<PdfCaption>(elements[2]).text, "Next");
    const auto& first = std::get<PdfCaption>(elements[0]);
    EXPECT_EQ(first.text, "Kitchen 12");
    // Captions from the reader keep PDF coordinates, with heights counted from the bottom; the
    // angle below is in radians, a quarter turn.
    EXPECT_EQ(first.start, QPointF(20, 50));
    EXPECT_EQ(first.font.Size(), 10);
    EXPECT_NEAR(std::get<PdfCaption>(elements[1]).angle, 1.5708, 0.001);
}

TEST(FlattenPDF, LettersAreFoundInEachKindOfFont)
{
    const QByteArray wide = "/DescendantFonts [<</DW 500>>] ";
    // Each case gives the font entries, the codes shown in hex and the expected text. Letters come
    // from glyph names, where "a.alt" counts as "a", from two-byte codes that are Unicode
    // themselves, from a ToUnicode table (41 becomes 0160), or from the font program's own
    // encoding. In that last kind, Differences wins over the program: code 2 is zcaron, not A. A
    // table that cannot be unpacked leaves code 41 as "A".
    const std::tuple<QByteArray, QByteArray, QString> cases[] = {
        {"/Encoding <</Differences [1 /Zcaron /eogonek /lslash /five /uni0416 /quoteright /a.alt]>>",
         "01020304050607", u"Žęł5Ж’a"_qs},
        {wide + "/Encoding /Identity-H /ToUnicode /Identity-H", "0041010D", u"Ač"_qs},
        {wide + "/Encoding /UniGB-UTF16-H", "6BD44F8B", u"比例"_qs},
        {wide + "/Encoding 7 0 R /ToUnicode 8 0 R", "4142", u"Šk"_qs},
        {"/FontDescriptor <</FontFile 9 0 R>> /Encoding <</Differences [2 /zcaron]>>", "0102", u"Łž"_qs},
        {"/ToUnicode 10 0 R", "41", u"A"_qs}, // damaged
    };
    for (const auto& [font, codes, text] : cases) {
        QByteArray pdf = Page("BT /F 20 Tf 20 50 Td <" + codes + "> Tj ET");
        pdf.replace("/Encoding /WinAnsiEncoding", font);
        // All four extra objects are added for every case, and each font refers only to those it
        // needs.
        pdf.replace("trailer",
                    "7 0 obj <</Length 42>> stream\n1 begincodespacerange <00> <FF> endcodespacerange\n"
                    "endstream endobj\n8 0 obj <</Length 52>> stream\n"
                    "2 beginbfchar <41> <0160> <42> <006B> endbfchar     \nendstream endobj\n"
                    "9 0 obj <</Length 28>> stream\ndup 1/Lslash put dup 2/A put\nendstream endobj\n"
                    "10 0 obj <</Filter /FlateDecode /Length 4>> stream\nnone\nendstream endobj\ntrailer");
        const std::vector<Platform::PdfElement> elements = Platform::ReadPdfContent(pdf);
        ASSERT_EQ(elements.size(), 1u) << font.toStdString();
        EXPECT_EQ(std::get<PdfCaption>(elements[0]).text, text) << font.toStdString();
    }
}

TEST(FlattenPDF, AFaceCanFollowAComma)
{
    // The six letters and plus sign mark an embedded subset, and the part after the comma must
    // still give the bold trait.
    const auto elements = Platform::ReadPdfContent(
        Page("BT /F 20 Tf 20 50 Td (A) Tj ET").replace("/Helvetica", "/ABCDEF+Arial,Bold"));
    EXPECT_EQ(std::get<PdfCaption>(elements.at(0)).font.Traits(), Platform::Font::Bold);
}

TEST(FlattenPDF, TextsOfAFlippedPageStandUprightAtTheirPlace)
{
    TGObject page;
    ASSERT_TRUE(CreatePDF(Page("BT /F 10 Tf 20 50 Td (Kitchen) Tj 0 1 -1 0 150 20 Tm (2.40) Tj ET"), page));
    for (const TGPoint& axis : {TGPoint(0, 100), TGPoint(100, 0)}) {
        TGDB db, convertedFirst;
        TGObjectList pages = db.CurrentList(), expected = convertedFirst.CurrentList();
        // A copy is mirrored, so the unflipped page serves for the expected texts and for the
        // second axis.
        pages.Append(&db, page.Copy());
        MirrorObject(&db, 0, pages, {}, axis, false);
        TGObjectList texts;
        FlattenPDF(&pages[0], texts);
        // The reference takes the opposite order: the page is flattened first, and each text is
        // then mirrored by itself.
        FlattenPDF(&page, expected);
        ASSERT_EQ(texts.size(), 2u);
        for (unsigned long i = 0; i < 2; ++i) {
            MirrorObject(&convertedFirst, long(i), expected, {}, axis, false);
            EXPECT_LT(LineLength(texts[i].Bounds().MidPt(), expected[i].Bounds().MidPt()), 0.01);
            // The cosine is 1 for equal angles and also for angles a full turn apart, so either
            // form of the angle passes.
            EXPECT_NEAR(std::cos(texts[i].RotationAngle() - expected[i].RotationAngle()), 1, 1e-6);
        }
    }
}

TEST(FlattenPDF, LettersOfOurOwnFontsAreFoundAsTheyWereTyped)
{
    // Pairs the letters a font table gives with what a reader should see: the control character
    // becomes a space, the fi ligature two letters, and the radicals ordinary characters. The last
    // ligature stays as it is.
    const QString shown = u"m²\u0001½µﬁ⻄⽣ﻣﻻ"_qs, typed = u"m² ½µfi西生مﻻ"_qs;
    QByteArray codes, table = "begincmap\n1 beginbfrange <0000> <0009> [";
    for (int i = 0; i < shown.size(); ++i) {
        // The code is "000" plus one digit, which works for the ten letters here. An eleventh
        // would give five digits and would also need a wider range than <0000> to <0009>.
        codes += "000" + QByteArray::number(i);
        table += '<' + QByteArray::number(shown[i].unicode(), 16).rightJustified(4, '0') + "> ";
    }
    table += "] endbfrange";
    QByteArray pdf = Page("BT /F 10 Tf 20 50 Td <" + codes + "> Tj ET");
    pdf.replace("/Encoding /WinAnsiEncoding",
                "/DescendantFonts [<</DW 500>>] /Encoding /Identity-H /ToUnicode 7 0 R");
    pdf.replace("trailer", "7 0 obj <</Length " + QByteArray::number(table.size()) + ">> stream\n" + table +
                               "\nendstream endobj\ntrailer");
    const auto textOf = [](const QByteArray& file) {
        return std::get<PdfCaption>(Platform::ReadPdfContent(file).back()).text;
    };
    EXPECT_EQ(textOf(Platform::PdfLayers().AppliedTo(pdf)), typed);

    TGObject placed;
    ASSERT_TRUE(CreatePDF(pdf, placed));
    TGDrawingContainer own({0, 0, 200, 100}, 1, true, 0.1, TGDrawingContainer::Page::forOtherPrograms);
    own.BeginRecording();
    // Drawing a placed page into another document must not apply this clean-up to the page's
    // fonts.
    DrawItem(own.Strokeworks(), &placed);
    own.EndRecording();
    EXPECT_EQ(textOf(own.PDFData()), shown) << "the fonts of placed pages stay as they are";
}

TEST(FlattenPDF, LettersOfASubstituteFontStandOnTheirBaseline)
{
    QByteArray pdf = Page("BT /F 20 Tf 20 50 Td (A) Tj ET");
    // Code 41 now stands for an Arabic letter, although the font is named Helvetica.
    pdf.replace("/Encoding /WinAnsiEncoding", "/ToUnicode 7 0 R");
    pdf.replace("trailer",
                "7 0 obj <</Length 33>> stream\n1 beginbfchar <41> <0633> endbfchar\nendstream endobj\n"
                "trailer");
    TGObject page;
    ASSERT_TRUE(CreatePDF(pdf, page));
    TGObjectList objects;
    FlattenPDF(&page, objects);
    ASSERT_THAT(Kinds(objects), ElementsAre(TGObjectType::kAdvText));
    const TGText& text = *objects[0].TextData();
    EXPECT_EQ(text.GetText(), u"س"_qs);
    EXPECT_GT(text.ExtraAscent(), 0);
    // Whatever the substitute font's ascent is, the top plus the first line's baseline must give
    // the original baseline, 100 - 50 = 50.
    EXPECT_NEAR(text.Bounds().top + text.GetWorkingView().Lines().first().baseline, 50, 0.1);
}

TEST(FlattenPDF, SpotColorsInlinePicturesAndClippingLettersAreKept)
{
    QByteArray page = Page("/Spot cs 1 scn 0 0 9 9 re f /Ink cs 1 scn 0 0 9 9 re f "
                           "q 9 0 0 9 0 0 cm BI /W 2 /H 1 /CS /G /BPC 8 /F /AHx ID 00ff> EI Q "
                           "BT /F 20 Tf 7 Tr (Ignored) Tj 0 Tr ET 0 0 9 9 re f "
                           "BT 7 Tr 20 50 Td (Title) Tj ET 0 0 1 rg 0 0 200 99 re f");
    // The text ends with the bracket that closes each /Separation array opened below. At full
    // tint, 0.4 of 255 gives the 102 in the expected orange.
    const QByteArray tint = "/DeviceRGB <</FunctionType 2 /Domain [0 1] /C0 [1 1 1] /C1 [1 0.4 0] /N 1>>] ";
    page.replace("/Resources <<", "/Resources <</ColorSpace <</Spot [/Separation /Orange " + tint +
                                      "/Ink [/Separation /Black " + tint + ">> ");
    const std::vector<Platform::PdfElement> elements = Platform::ReadPdfContent(page);
    ASSERT_EQ(elements.size(), 5u);
    EXPECT_EQ(std::get<PdfOutline>(elements[0]).fill.ToQColor(), QColor(255, 102, 0));
    // Both inks share the same tint function, so black here can come only from the ink's name.
    EXPECT_EQ(std::get<PdfOutline>(elements[1]).fill, Platform::Colors::Black);
    EXPECT_EQ(std::get<Platform::PdfPicture>(elements[2]).image.size(), QSize(2, 1));
    EXPECT_TRUE(std::holds_alternative<PdfOutline>(elements[3]));
    // Letters used as a clip and then covered by a fill become a caption in the fill's colour.
    EXPECT_EQ(std::get<PdfCaption>(elements[4]).color, Platform::Colors::Blue);
}

TEST(FlattenPDF, WhatLetsThePageShowThroughCoversNothing)
{
    // Under a soft mask a plain fill gives no element, and B keeps only its stroke, so the first
    // outline has a null fill. /Clear ends the mask, and the Multiply fill becomes partly
    // transparent.
    QByteArray page =
        Page("/Masked gs 0 0 90 90 re f 0 0 90 90 re B /Clear gs /Marker gs 1 1 0 rg 0 0 9 9 re f");
    page.replace("/Resources <<", "/Resources <</ExtGState <</Masked <</SMask <</S /Alpha>> >> "
                                  "/Clear <</SMask /None>> /Marker <</BM /Multiply>> >> ");
    const std::vector<Platform::PdfElement> elements = Platform::ReadPdfContent(page);
    ASSERT_EQ(elements.size(), 2u);
    EXPECT_TRUE(std::get<PdfOutline>(elements[0]).fill.IsNull());
    EXPECT_LT(std::get<PdfOutline>(elements[1]).fill.Alpha(), 0.6);
}

TEST(FlattenPDF, HostilePagesEnd)
{
    // The form calls itself twice at each level, so without a limit the work would double with
    // every step down. The extra Q operators have no matching q.
    EXPECT_TRUE(Platform::ReadPdfContent(Page("/Self Do Q Q Q")).empty());
    EXPECT_TRUE(Platform::ReadPdfContent("no PDF").empty());
    const QByteArray picture = "BI /W 1 /H 1 /CS /G /BPC 8 ID 0 EI ";
    // Beyond some number of elements the reader returns nothing at all, not a partial page.
    EXPECT_TRUE(Platform::ReadPdfContent(Page(picture.repeated(6000))).empty());
    // A callback that returns true stops the reading, and the result is empty as well.
    EXPECT_TRUE(Platform::ReadPdfContent(Page("0 0 9 9 re f"), [] { return true; }).empty());
    // Operators without operands, a number too large for a double and an unclosed string. Only the
    // stroke and the rectangle could give elements, so up to two are accepted.
    const auto left = Platform::ReadPdfContent(Page("q q l 5 m 1e999 0 m 3 3 l S 0 0 1 1 re f ( ] >> BT"));
    EXPECT_LE(left.size(), 2u);
}
