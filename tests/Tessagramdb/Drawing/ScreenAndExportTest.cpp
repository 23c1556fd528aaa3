/*
 * Compares what a drawing shows on screen with what goes into pictures, PDF pages, previews and
 * bitmaps. Small drawings are sent through OnScreen or an export function, and the results are
 * compared as pixels or as elements parsed from the PDF. View settings, thickened thin lines and
 * dark mode may change the screen but not the files. Further tests pin down how large a saved page
 * is and where the drawing lies on it. Settings, palette and print information are shared by the
 * process, so guards put them back at the end of their scope.
 */
#include "Harness/Pictures.h"
#include "Platform/Defaults.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/PdfPage.h"
#include "Platform/PrintInfo.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/DB/TGPrinting.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Files/DrawingPreview.h"
#include "Tessagramdb/Operations/ObjectToBitmap.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <QGuiApplication>
#include <QLineF>
#include <QPalette>
#include <QRegularExpression>
#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

constexpr QRectF kPage(0, 0, 100, 100);

/// The number of pixels that differ clearly from the one in the corner.
int Ink(const QImage& image)
{
    int count = 0;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            count += std::abs(qGray(image.pixel(x, y)) - qGray(image.pixel(0, 0))) > 100;
    return count;
}

// Paints the sheet itself, so that a caller can put the drawing on white or on black.
QImage OnScreen(TGDB& db, const Platform::Color& sheet)
{
    return DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) {
        env->SetFillColor(sheet);
        env->FillRect(kPage);
        db.DrawDB(env);
    });
}

// The centre of the darkness: a white pixel weighs 0 and a black one 255. The image needs some
// ink, since the sum is divided by the total weight.
QPointF MiddleOfInk(const QImage& image)
{
    QPointF sum;
    double ink = 0;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x) {
            const int dark = 255 - qGray(image.pixel(x, y));
            sum += QPointF(x, y) * dark;
            ink += dark;
        }
    }
    return sum / ink;
}

/// A text object, a dimension, an area label and a text on a path, without any lines.
std::vector<TGObject> Texts()
{
    std::vector<TGObject> texts{TGObject(), LineShape({10, 80}, {90, 80}, T::dimLine),
                                BoxShape(T::rect, {10, 10, 90, 90}), CircleShape({50, 50}, 20)};
    CreateTextObject("Hall", 20, false, false, 0, {20, 50}, texts[0]);
    texts[1].SetTextRect({10, 10, 90, 60});
    texts[1].SetDimText("100");
    TGLiveArea label;
    label.SetShowArea(true);
    texts[2].SetLiveArea(TGSharedResource<TGLiveArea>(label));
    TGAttributeRec attributes = texts[3].Attributes();
    attributes.SetTextOnPath(TGSharedResource<TGTextOnPath>(TGTextOnPath(*texts[0].TextData())));
    texts[3].SetAttributes(attributes);
    for (TGObject& text : texts) {
        // Without pen and fill patterns the shapes leave no lines, so that the texts alone decide
        // where the middle of the ink lies.
        text.SetPenPattern(kNonePat());
        text.SetFillPattern(kNonePat());
    }
    return texts;
}

TGObject HatchedBox(const TGRect& rect)
{
    TGObject lines(T::grp), box = BoxShape(T::rect, rect);
    lines.GroupList().Append(nullptr, LineShape({0, 0}, {5, 5}))->SetLineWidth(2);
    TGHatchRecord hatch(lines);
    hatch.SetHatchType(TGHatchType::hatch);
    box.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    return box;
}

TGObject BoxWithShadow(const TGRect& rect)
{
    TGShadow shadow;
    shadow.SetOffset({8, -12});
    shadow.SetBlur(2);
    TGObject box = BoxShape(T::rect, rect);
    box.SetShadow(TGSharedResource<TGShadow>(shadow));
    return box;
}

} // namespace

TEST(ScreenAndExport, SmallObjectsAreLeftOutOnScreenOnly)
{
    TGDB db;
    db.SetDrawingSize({100, 100});
    // Each piece is 0.3 long, too small for the screen at full size. At 4 pixels a unit it is 1.2
    // pixels long and must show.
    for (int piece = 0; piece < 60; ++piece)
        db.CurrentList().Append(&db, LineShape({20.0 + piece, 20.0 + piece}, {20.3 + piece, 20.0 + piece}));
    EXPECT_EQ(Ink(OnScreen(db, Platform::Colors::White)), 0);
    EXPECT_GT(Ink(DrawingPicture(&db, 4)), 500);

    const auto pages =
        Platform::PdfPage::Read(ObjectsToPDFData(&db, &TGObject::VisibleObjectTest, AllLayers));
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_GT(Ink(DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) { pages[0].Draw(*env->Context()); })), 50);
}

TEST(ScreenAndExport, ALineThroughItsMiddleStandsForASmallShape)
{
    const struct
    {
        TGRect shape;
        QPoint alongIt, besideIt;
    } cases[] = {{{20, 19.8, 21.4, 21.2}, {21, 20}, {20, 21}}, {{20.2, 20, 20.8, 21.4}, {20, 21}, {21, 20}}};
    // The first shape is 1.4 high around 20.5, so its line runs along row 20 and covers 0.4 of
    // pixel 21; in black that is a gray near 153, under the limit of 180. The second is 0.6 wide
    // around 20.5 and stands in column 20 the same way.
    for (const auto& [shape, alongIt, besideIt] : cases) {
        TGDB db;
        db.SetDrawingSize({100, 100});
        db.CurrentList().Append(&db, BoxShape(T::rect, shape));
        const QImage seen = OnScreen(db, Platform::Colors::White);
        EXPECT_LT(qGray(seen.pixel(20, 20)), 20);
        EXPECT_LT(qGray(seen.pixel(alongIt)), 180);
        EXPECT_GT(qGray(seen.pixel(besideIt)), 240);
        EXPECT_GT(qGray(seen.pixel(21, 21)), 240);
    }
}

TEST(ScreenAndExport, PagesForOtherProgramsShowTextsAsTheSheetDoes)
{
    for (const TGObject& text : Texts()) {
        TGDB db;
        db.SetDrawingSize({100, 100});
        db.CurrentList().Append(&db, text);
        const QImage sheet = DrawnOnPage(kPage, 4, [&](TGStrokeworks* env) { db.DrawDB(env); });
        // The second file starts at the extents of the objects, not at the corner of the sheet, so
        // its page has to be moved there.
        const TGRect extents = db.ObjectExtents();
        const std::pair<QByteArray, TGPoint> files[] = {
            {WritePDF(&db), {0, 0}},
            {ObjectsToPDFData(&db, &TGObject::AllObjectTest, AllLayers), extents.TopLeft()}};
        for (const auto& [file, corner] : files) {
            const Platform::PdfPage page = Platform::PdfPage::Read(file).at(0);
            const QImage exported = DrawnOnPage(kPage, 4, [&](TGStrokeworks* env) {
                const double height = page.MediaBox().height();
                // PDF counts upwards from the bottom, so a height y on the page goes to corner.v +
                // height - y.
                env->Context()->Concat(QTransform(1, 0, 0, -1, corner.h, corner.v + height));
                page.Draw(*env->Context());
            });
            // If a text was upside down, it would hang from its baseline.
            EXPECT_LT(QLineF(MiddleOfInk(exported), MiddleOfInk(sheet)).length(), 3)
                << qPrintable(text.ObjectName());
        }
    }
}

TEST(ScreenAndExport, PicturesOfObjectsLookAsTheyDo)
{
    const TGObject hatched = HatchedBox({10, 50, 40, 80}), shaded = BoxWithShadow({50, 50, 80, 80});
    TGObject patterned = BoxShape(T::rect, {8.5, 8.5, 80, 40}); // starts where the pattern starts
    patterned.SetFillPattern(TGSharedResource<TGPattern>(TGPattern(Pattern{255, 255, 255, 255})));
    constexpr double kPixels = 4;
    constexpr PictureTolerance kEdges{.level = 140, .share = 0.015};
    // Runs an export while the hatches are hidden on the screen; the setting ends when make has
    // returned its result. The export must show the hatches all the same.
    const auto withHatchesHidden = [](const auto& make) {
        const Platform::TemporaryDefault hidden(u"TX10_HideHatches"_qs, true);
        return make();
    };

    TGDB db;
    db.SetDrawingSize({100, 100});
    for (const TGObject& object : {hatched, shaded})
        db.CurrentList().Append(&db, object)->Select();
    const TGPoint corner = db.ObjectExtents().TopLeft();
    const QImage sheet = DrawingPicture(&db, kPixels);
    const Platform::PdfPage page = withHatchesHidden([&] {
        return Platform::PdfPage::Read(ObjectsToPDFData(&db, &TGObject::VisibleObjectTest, AllLayers)).at(0);
    });
    const QImage exported = DrawnOnPage(kPage, kPixels, [&](TGStrokeworks* env) {
        env->Context()->Concat(QTransform(1, 0, 0, -1, corner.h, corner.v + page.MediaBox().height()));
        page.Draw(*env->Context());
    });
    EXPECT_TRUE(SamePicture(exported, sheet, "page", kEdges));

    // This box is selected, the next one is not: it lies across the others and must stay an object
    // of its own.
    db.CurrentList().Append(&db, patterned)->Select();
    db.CurrentList().Append(&db, BoxShape(T::rect, {20, 30, 70, 60}))->Deselect();
    const QImage before = DrawingPicture(&db, kPixels);
    withHatchesHidden([&] { ObjectToBitmap(&db); });
    // The three selected objects have become one, which leaves it and the box that was not
    // selected.
    EXPECT_EQ(db.NumberOfObjects(&TGObject::VisibleObjectTest, AllLayers), 2u);
    EXPECT_TRUE(SamePicture(DrawingPicture(&db, kPixels), before, "bitmap", kEdges));
}

TEST(ScreenAndExport, WhatTheViewMenuHidesIsInEveryFile)
{
    TGObject translucent = BoxShape(T::rect, {10, 10, 40, 40});
    translucent.SetFillPattern(kBlackPat());
    translucent.SetFillAlpha(0.5);
    TGDB db;
    db.SetDrawingSize({100, 100});
    for (const TGObject& object : {translucent, HatchedBox({10, 50, 40, 80}), BoxWithShadow({50, 50, 80, 80}),
                                   LineShape({50, 20}, {90, 20}, T::dimLine)})
        db.CurrentList().Append(&db, object);
    // One picture for each way out, in a fixed order, so that two runs can be compared as lists.
    const auto files = [&db] {
        std::vector pictures{QImage::fromData(WritePicture(&db, "PNG"))};
        for (const QByteArray& pdf : {WritePDF(&db), DrawingPreview(&db),
                                      ObjectsToPDFData(&db, &TGObject::VisibleObjectTest, AllLayers)})
            pictures.push_back(DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) {
                Platform::PdfPage::Read(pdf).at(0).Draw(*env->Context());
            }));
        return pictures;
    };
    const QImage onScreen = OnScreen(db, Platform::Colors::White);
    const std::vector<QImage> whole = files();
    for (const QString& setting : {u"TX10_HideDimensions"_qs, u"TX10_HideHatches"_qs, u"TX10_HideShadows"_qs,
                                   u"TX10_HideTransparency"_qs}) {
        const Platform::TemporaryDefault hides(setting, true);
        // Proves that the setting has an effect here; without this, the next check could pass for
        // nothing.
        EXPECT_NE(OnScreen(db, Platform::Colors::White), onScreen) << qPrintable(setting);
        EXPECT_EQ(files(), whole) << qPrintable(setting);
    }
}

TEST(ScreenAndExport, FilesForOthersHoldWhatIsPrinted)
{
    TGDB db;
    db.SetDrawingSize({100, 100});
    db.CurrentList().Append(&db, LineShape({10, 10}, {90, 90}));
    const auto elements = [&db] { return Platform::ReadPdfContent(WritePDF(&db)).size(); };
    const auto ink = [&db] { return Ink(QImage::fromData(WritePicture(&db, "PNG"))); };
    EXPECT_EQ(elements(), 1u);
    EXPECT_GT(ink(), 100);
    TGObject point(TGObjectType::point);
    point.SetDataPoint({50, 20});
    db.CurrentList().Append(&db, point);
    // A point object adds nothing to the file, so the line is still the one element.
    EXPECT_EQ(elements(), 1u);
    db.CurrentLayer()->SetPrintable(false);
    EXPECT_EQ(elements(), 0u);
    EXPECT_EQ(ink(), 0);
    // Writing files must not leave the printing state switched on.
    EXPECT_FALSE(Printing());
}

TEST(ScreenAndExport, APageHasOnlyResourcesThatWordProcessorsCopy)
{
    TGDB db;
    db.SetDrawingSize({100, 100});
    db.CurrentList().Append(&db, LineShape({10, 10}, {90, 90}));
    // Matches a page whose resource dictionary has nothing in it but XObject entries, each a
    // reference such as "12 0 R" to an object of its own. A font or graphics state listed there as
    // well would not match.
    static const QRegularExpression separateObjects(
        QStringLiteral("/Resources << /XObject << (/\\w+ \\d+ 0 R )+>> >> [^<]*/Type /Page "));
    for (const QByteArray& pdf : {WritePDF(&db), ObjectsToPDFData(&db, &TGObject::AllObjectTest, AllLayers)})
        EXPECT_TRUE(QString::fromLatin1(pdf).contains(separateObjects));
}

TEST(ScreenAndExport, AThinLineIsThickenedOnTheScreenOnly)
{
    TGDB db;
    db.SetDrawingSize({100, 100});
    // The least width is 1, four times the pen of 0.25, so a file that took over the thickening
    // would be plainly off.
    db.SetMinimumThinLine(1);
    TGObject line = LineShape({10, 10}, {90, 90});
    TGAttributeRec thin = line.Attributes();
    thin.SetPenSize(0.25);
    line.SetAttributeRef(TGSharedResource<TGAttributeRec>(thin));
    db.CurrentList().Append(&db, line);
    for (const QByteArray& pdf :
         {WritePDF(&db), ObjectsToPDFData(&db, &TGObject::AllObjectTest, AllLayers)}) {
        const auto elements = Platform::ReadPdfContent(pdf);
        EXPECT_NEAR(std::get<Platform::PdfOutline>(elements.at(0)).lineWidth, 0.25, 0.001);
    }
}

TEST(ScreenAndExport, CirclesAreRoundOnPaper)
{
    constexpr double kRadius = 425; // 150 mm
    constexpr TGPoint kMiddle(500, 500);
    TGObject corners = BoxShape(T::rrect, TGRect(kMiddle, kRadius, kRadius));
    // With corners as wide as the whole box, the rounded rectangle is a circle of the same radius.
    corners.SetOvalRad(2 * kRadius);
    for (const TGObject& object :
         {CircleShape(kMiddle, kRadius), ArcShape(kMiddle, kRadius, 10, 200), corners}) {
        TGDB db;
        // The middle of the shape is the middle of the page, so the upward y axis of the PDF
        // leaves it in place.
        db.SetDrawingSize(kMiddle * 2);
        db.CurrentList().Append(&db, object);
        const auto outline = std::get<Platform::PdfOutline>(Platform::ReadPdfContent(WritePDF(&db)).at(0));
        double furthest = 0;
        // Samples about a thousand points along the path. The usual four cubic curves stray from a
        // circle by some 0.02 percent, nearly 0.1 at this radius, so they would miss the limit of
        // 0.003.
        for (double share = 0; share < 1; share += 0.001) {
            const QLineF ray(kMiddle, outline.path.pointAtPercent(share));
            furthest = std::max(furthest, std::abs(ray.length() - kRadius));
        }
        EXPECT_LT(furthest, 0.003) << object.ObjectName().toStdString();
    }
}

TEST(ScreenAndExport, ADrawingOfWholePagesIsSavedOnItsPaperWhateverIsTicked)
{
    const QScopedValueRollback asBefore(Platform::PrintInfo::Shared());
    TGDB db;
    const QSizeF paper(db.PaperSize().h, db.PaperSize().v);
    const TGPoint page = db.PrintableSize();
    // What the margins take from the paper. A drawing of whole pages gets them once around the
    // whole, not once per page.
    const QSizeF margins = paper - QSizeF(page.h, page.v);
    const struct
    {
        TGPoint size;
        QSizeF saved;
        double overlap = 0;
    } cases[] = {
        {page, paper},
        {page + TGPoint(0.4, -0.4), paper + QSizeF(0.4, -0.4)},
        {{2 * page.h, 3 * page.v}, QSizeF(2 * page.h, 3 * page.v) + margins},
        {{2 * page.h, 3 * page.v}, QSizeF(2 * page.h, 3 * page.v) + margins, 40},
        {{2 * page.h - 40, page.v}, QSizeF(2 * page.h - 40, page.v) + margins, 40},
        {{1.5 * page.h, page.v}, {1.5 * page.h, page.v}},
        {page / 2, {page.h / 2, page.v / 2}},
        {{paper.width(), paper.height()}, paper},
    };
    // Whole pages, even when off by 0.4, get the margins added; 1.5 pages or half a page keep
    // their own size. With an overlap of 40, two pages side by side cover 2 * page.h - 40, so that
    // width counts as whole too. A drawing as large as the paper is saved at that size.
    for (const auto& [size, saved, overlap] : cases) {
        TGPrinting::SetPageOverlap(db.PrintInfo().dictionary, overlap);
        db.SetDrawingSize(size);
        const QSizeF read = Platform::PdfPage::Read(WritePDF(&db)).at(0).MediaBox().size();
        EXPECT_NEAR(read.width(), saved.width(), 1) << size.h;
        EXPECT_NEAR(read.height(), saved.height(), 1) << size.h;
    }
}

TEST(ScreenAndExport, TheSavedPageDoesNotDependOnTheLastPrint)
{
    Platform::PrintInfo& printing = Platform::PrintInfo::Shared();
    const QScopedValueRollback asBefore(printing);
    TGDB db;
    const TGPoint size = db.DrawingSize(), paper = db.PaperSize();
    const std::function<void(Platform::PageFormat&)> prints[] = {
        [](auto& format) { format.scale = 0.5; },
        [](auto& format) {
            format.paperSize = {298, 420};
        },
        [](auto& format) { format.orientation = Platform::PageFormat::Orientation::Landscape; },
        [](auto& format) {
            format.printerMargins = {12, 9, 12, 36};
        }, // the margins of a printer
    };
    const Platform::PageFormat plain = printing.format;
    for (size_t print = 0; print < std::size(prints); ++print) {
        // Starts from the plain format again, so that each change is tried alone.
        printing.format = plain;
        prints[print](printing.format);
        for (const double pages : {1, 3}) {
            db.SetDrawingSize(size * pages);
            const QRectF page = Platform::PdfPage::Read(WritePDF(&db)).at(0).MediaBox();
            // One page gives the paper itself. Three pages each way add 2 * size to it, as the
            // margins come only once.
            EXPECT_NEAR(page.width(), paper.h + (pages - 1) * size.h, 1) << print;
            EXPECT_NEAR(page.height(), paper.v + (pages - 1) * size.v, 1) << print;
        }
    }
}

TEST(ScreenAndExport, ADrawingMeasuredInPagesIsSavedOnItsPaper)
{
    TGDB db;
    db.SetDrawingSize({200, 100});
    db.SetUsePrinterMargins(false);
    db.SetPrintMargins({10, 20, 30, 40});
    db.SetUsePrinterPages(true);
    db.CurrentList().Append(&db, LineShape({0, 50}, {300, 50}));
    const QByteArray pdf = WritePDF(&db);
    // The margins are top 10, left 20, bottom 30 and right 40: 200 + 20 + 40 = 260 wide and 100 +
    // 10 + 30 = 140 high.
    EXPECT_EQ(Platform::PdfPage::Read(pdf).at(0).MediaBox().size(), QSizeF(260, 140));
    const auto line = std::get<Platform::PdfOutline>(Platform::ReadPdfContent(pdf).at(0)).path.boundingRect();
    EXPECT_NEAR(line.left(), 20, 0.1);
    EXPECT_NEAR(line.right(), 220, 0.1) << "what lies outside the drawing stays out";
    // The line lies 10 + 50 = 60 below the top of the page, which is 80 up from the bottom.
    EXPECT_NEAR(line.top(), 80, 0.1);
}

// Sets a dark palette for its lifetime. Its end puts the palette back and also resets the
// preference for a dark background, which the tests change themselves.
struct InDarkMode
{
    InDarkMode() { QGuiApplication::setPalette(QPalette(Qt::black)); }
    ~InDarkMode()
    {
        QGuiApplication::setPalette(mBefore);
        TGUserDefaults::ResetInDarkModeUseDarkBackground();
    }

    // Initialised before the body of the constructor runs, so it holds the palette from before the
    // change.
    const QPalette mBefore = QGuiApplication::palette();
};

TEST(ScreenAndExport, TextsOnADarkSheetFollowTheirEditor)
{
    const InDarkMode dark;
    TGUserDefaults::SetInDarkModeUseDarkBackground(true);
    const auto seen = [](const TGText& text) {
        return DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) { text.Draw(env); });
    };
    TGText edited({10, 10, 90, 90}, false), other({10, 10, 90, 90}, false);
    edited.SetText("Hall");
    // Draws once before the edit, so that anything kept from drawing "Hall" would show up below.
    seen(edited);
    // The H becomes "Ba", which gives "Baall". The test does not flush the edit, so drawing itself
    // has to take it in.
    edited.GetWorkingView().Replace({0, 1}, "Ba");
    other.SetText("Baall");
    EXPECT_TRUE(seen(edited) == seen(other)); // exact, since light text on white differs only slightly
}

TEST(ScreenAndExport, TextsAreLightOnADarkSheetAndNothingIsInAnExport)
{
    const InDarkMode dark;
    std::vector<TGObject> objects = Texts();
    objects.push_back(CircleShape({50, 50}, 30));
    for (const TGObject& object : objects) {
        TGDB db;
        db.SetDrawingSize({100, 100});
        db.CurrentList().Append(&db, object);
        // The reference is made with the dark background off and compared with an export made with
        // it on; the palette is dark both times.
        TGUserDefaults::SetInDarkModeUseDarkBackground(false);
        const QImage exported = DrawingPicture(&db, 1);
        TGUserDefaults::SetInDarkModeUseDarkBackground(true);
        // Ink counts pixels that differ from the corner by more than 100, so on black only light
        // ones count.
        EXPECT_GT(Ink(OnScreen(db, Platform::Colors::Black)), 20) << qPrintable(object.ObjectName());
        EXPECT_TRUE(DrawingPicture(&db, 1) == exported) << qPrintable(object.ObjectName());
    }
}
