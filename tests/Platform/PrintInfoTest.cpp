/*
 * Checks that paper, margins and print settings survive the way from a PrintInfo to a QPrinter, to
 * a print job and to a dictionary. The simplest tests compare computed sizes. Others declare a
 * TestPrinter with chosen papers, margins and largest custom size, let FitTo adapt the format to
 * it, and then pass the result on with ApplyTo. Where a job is really sent, the TestPrinter
 * collects its options and data, which the test then compares. FitTo comes before ApplyTo, because
 * the QPrinter takes its page from the format as FitTo leaves it.
 */
#include "Platform/PrintInfo.h"

#include "Harness/TestPrinter.h"
#include "Platform/PrintToFile.h"

#include <QFile>
#include <QPageLayout>
#include <QPainter>
#include <QPrintEngine>
#include <QPrinter>
#include <QProcess>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <algorithm>
#include <clocale>
#include <limits>

using Platform::PageFormat;
using Platform::PrintInfo;
using Orientation = PageFormat::Orientation;

namespace {

// Four different margins, so that a mix-up of two sides shows in any comparison.
PrintInfo Letter()
{
    PrintInfo info;
    info.format.paperName = u"Letter"_qs;
    info.format.paperSize = {612, 792};
    info.format.printerMargins = {10, 20, 30, 40}; // left, top, right, bottom
    return info;
}

// The limits hold for both likely defaults: Letter is 612 x 792 points and A4 595 x 842, so either
// is wider than 500 and leaves more than 700 of height within ordinary margins.
TEST(PrintInfo, HasPaperWithoutAnyPrinter)
{
    const PrintInfo info;
    EXPECT_GT(info.PaperSize().width(), 500);
    EXPECT_GT(info.ImageablePageBounds().height(), 700);
}

// Builds a locale of its own, since a system need not have one installed whose paper is Letter.
// The definition goes to localedef through its standard input, and --no-archive puts the result
// into the temporary folder instead of the system's archive.
TEST(PrintInfo, HasThePaperOfTheLocale)
{
    const QTemporaryDir folder;
    QFile characters(folder.filePath("characters")); // a bare system has no list of them
    ASSERT_TRUE(characters.open(QFile::WriteOnly));
    characters.write("CHARMAP\nEND CHARMAP\n");
    characters.close();
    QProcess localedef;
    localedef.start("localedef",
                    {"--no-archive", "-c", "-f", characters.fileName(), folder.filePath("letter")});
    // In millimetres: 216 x 279 is Letter.
    localedef.write("LC_PAPER\nheight 279\nwidth 216\nEND LC_PAPER\n");
    // Without the end of input, localedef would wait for more and the unlimited wait below would
    // never return.
    localedef.closeWriteChannel();
    ASSERT_TRUE(localedef.waitForFinished(-1));
    // Must be set before setlocale, which looks up "letter" in this folder.
    qputenv("LOCPATH", folder.path().toUtf8());
    for (const auto& [locale, paper] : {std::pair("letter", "Letter"), std::pair("C", "A4")}) {
        ASSERT_TRUE(std::setlocale(LC_PAPER, locale));
        EXPECT_EQ(PageFormat().paperName, paper);
    }
}

// The printer's margins belong to the sheet, so turning the page moves them to other sides. In
// landscape the sheet's top margin of 20 lies at the left and its left margin of 10 at the bottom,
// hence an origin of (20, 10). The width is then 792 - 20 - 40 = 732 and the height 612 - 10 - 30
// = 572.
TEST(PrintInfo, TheMarginsOfThePrinterTurnWithThePaper)
{
    struct Case
    {
        Orientation orientation;
        QSizeF paper;
        QRectF imageable; // measured from the bottom left
    };
    const Case table[] = {
        {Orientation::Portrait, {612, 792}, {10, 40, 572, 732}},
        {Orientation::Landscape, {792, 612}, {20, 10, 732, 572}},
        {Orientation::ReversePortrait, {612, 792}, {30, 20, 572, 732}},
        {Orientation::ReverseLandscape, {792, 612}, {40, 30, 732, 572}},
    };
    for (const Case& row : table) {
        PrintInfo info = Letter();
        info.format.orientation = row.orientation;
        EXPECT_EQ(info.PaperSize(), row.paper);
        EXPECT_EQ(info.ImageablePageBounds(), row.imageable);
    }
}

TEST(PrintInfo, GoesToThePrinterAndBack)
{
    // No value here is left at what a new PrintInfo has by chance: the margins differ from side to
    // side, and pages, copies and output file are all set, so a field lost or swapped on the way
    // makes the comparison fail.
    PrintInfo info = Letter();
    info.format.orientation = Orientation::Landscape;
    info.margins = {36, 37, 38, 39};
    info.settings.firstPage = 2;
    info.settings.lastPage = 5;
    info.settings.copies = 3;
    info.settings.outputFile = u"/tmp/never-written.pdf"_qs;

    QPrinter printer;
    info.ApplyTo(printer);
    // The printer reports the turned page, although paperSize itself stays upright at 612 x 792.
    EXPECT_EQ(printer.pageLayout().fullRectPoints().size(), QSize(792, 612));
    PrintInfo back = Letter();
    back.ReadFrom(printer);
    EXPECT_EQ(back, info);
}

// Each case asks for A3 in landscape without margins and lists what one printer offers. Paper that
// the printer has, or that fits into its largest custom size, is kept; otherwise A4 is expected. A
// largest size of 612 x 1008 is too small for A3 with its 842 x 1191, and in the last case a limit
// of 100,000 is not believed of a printer whose only paper is A4.
TEST(PrintInfo, APageBecomesWhatThePrinterCanMakeOfIt)
{
    constexpr QMargins kNarrow(9, 9, 9, 9), kWideBelow(9, 9, 9, 36);
    constexpr QSize kA3(842, 1191), kA4(595, 842);
    const struct
    {
        const char* printer;
        std::vector<QPageSize::PageSizeId> papers;
        QMargins margins;
        QSize largest; ///< the largest custom size
        QSize paper;
        // The printer margins that the format ends up with. Sides of 9 are expected to become 18,
        // and the 36 below also appears above.
        QMarginsF kept;
    } cases[] = {
        {"has the paper", {QPageSize::A4, QPageSize::A3}, kNarrow, {}, kA3, {18, 18, 18, 18}},
        {"needs a margin", {QPageSize::A4, QPageSize::A3}, kWideBelow, {}, kA3, {18, 36, 18, 36}},
        {"lacks the paper", {QPageSize::A4, QPageSize::A5}, kNarrow, {}, kA4, {18, 18, 18, 18}},
        {"takes any size", {QPageSize::A4}, kNarrow, {900, 5000}, kA3, {18, 18, 18, 18}},
        {"takes any small size", {QPageSize::A4}, kNarrow, {612, 1008}, kA4, {18, 18, 18, 18}},
        {"claims to take any size", {QPageSize::A4}, kNarrow, {100'000, 100'000}, kA4, {18, 18, 18, 18}},
    };
    for (const auto& [name, papers, margins, largest, paper, kept] : cases) {
        SCOPED_TRACE(name);
        const TestPrinter known(papers, margins, largest);
        PrintInfo info;
        info.format.paperSize = kA3;
        info.format.orientation = Orientation::Landscape;
        info.margins = {};
        QPrinter printer;
        info.format.FitTo(printer);
        EXPECT_EQ(info.format.paperSize, QSizeF(paper));
        EXPECT_EQ(info.format.printerMargins, kept);
        info.ApplyTo(printer);
        // Transposed because the orientation is landscape, whereas the format keeps its paper
        // upright.
        EXPECT_EQ(printer.pageLayout().fullRectPoints().size(), paper.transposed());
        EXPECT_EQ(printer.pageLayout().margins(), QMarginsF());
    }
}

// A sheet 7000 wide would not pass across a roll of 2592, but its 2200 does. The job therefore
// names the paper as 2200 x 7000 and turns the content with the landscape option.
TEST(PrintInfo, ALongSheetIsSentUprightToTheRoll)
{
    for (const QSize& largest : {QSize(2592, 43'000), QSize(100'000, 100'000)}) {
        TestPrinter known({QPageSize::A1}, {9, 9, 9, 9}, largest);
        PrintInfo info;
        info.format.paperSize = {7000, 2200};
        QPrinter printer;
        info.format.FitTo(printer);
        info.ApplyTo(printer);
        // The painter is a temporary, so it ends the job as soon as the callback returns.
        EXPECT_TRUE(
            Platform::PrintWhole(printer, [&](Platform::PdfLayers*) { return QPainter().begin(&printer); }));
        EXPECT_TRUE(known.options.contains("media=Custom.2200x7000"));
        EXPECT_TRUE(known.options.contains("landscape=true"));
    }
}

// Prints the same page twice, first through Qt alone and then through PrintWhole, and takes the
// options of the first job as the pattern for the second. The lists are compared whole, so order
// counts, too.
TEST(PrintInfo, AJobHasTheOptionsThatTheToolkitWouldSendAndIsNotScaled)
{
    TestPrinter known({QPageSize::A4, QPageSize::A3}, {9, 9, 9, 9});
    // Qt sets this property in its print dialog, and only names it in a private header.
    constexpr auto kOptionsOfDialog = QPrintEngine::PrintEnginePropertyKey(0xfe00);
    for (const auto lies : {QPageLayout::Portrait, QPageLayout::Landscape})
        for (const int copies : {1, 3}) {
            QPrinter printer;
            printer.setPageSize(QPageSize(QPageSize::A3));
            printer.setPageOrientation(lies);
            printer.setCopyCount(copies);
            printer.printEngine()->setProperty(kOptionsOfDialog, QStringList{"number-up", "2"});
            const auto print = [&](Platform::PdfLayers*) { return QPainter().begin(&printer); };
            ASSERT_TRUE(print(nullptr));
            // Empties the record, so that the second job's options are not appended to those of
            // the first.
            QByteArrayList sent = std::exchange(known.options, {});
            EXPECT_TRUE(sent.contains("number-up=2"));
            // The two intended differences from Qt's own job: scaling is switched off right after
            // the first option, and landscape gets an explicit value.
            sent.insert(1, "print-scaling=none");
            std::ranges::replace(sent, "landscape=", "landscape=true"); // no value counts as no
            EXPECT_TRUE(Platform::PrintWhole(printer, print));
            EXPECT_EQ(known.options, sent);
            EXPECT_TRUE(known.printed.startsWith("%PDF"));
        }
}

TEST(PrintInfo, KeepsItsValuesInADictionary)
{
    PrintInfo info;
    info.format.scale = 0.5;
    info.margins = {1, 2, 3, 4};
    info.settings.lastPage = 9;
    info.settings.copies = 2;
    info.dictionary = {{u"TGPrintSinglePage"_qs, true}};
    EXPECT_EQ(PrintInfo::FromDictionary(info.ToDictionary()), info);

    // Values of the right key but of no use, such as a scale of zero, a margin that is no number,
    // negative copies or a list in place of a page number, each give way to the default, so the
    // result equals a new PrintInfo.
    const PrintInfo damaged =
        PrintInfo::FromDictionary({{u"ScalingFactor"_qs, 0.0},
                                   {u"LeftMargin"_qs, std::numeric_limits<double>::quiet_NaN()},
                                   {u"Copies"_qs, -1},
                                   {u"LastPage"_qs, QVariantList()}});
    EXPECT_EQ(damaged, PrintInfo());
}

} // namespace
