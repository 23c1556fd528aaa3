/*
 * Prints small drawings into a PDF in a temporary folder, then reads the file back to check its
 * strokes, captions, images and page sizes. A fixture ties the tests together: it holds a drawing
 * set up for printing and a print job copied from it, and its helpers build on one another, from
 * printing to reading bytes to measuring strokes. The drawing and the job are separate state, so a
 * test must know which of them the code under test reads. Other tests skip the file and ask the
 * print view for its page count, or work the print dialogs and look at what reaches the job or the
 * drawing.
 */
#include "Harness/Controls.h"
#include "Harness/Pictures.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/PdfPage.h"
#include "Platform/PrintToFile.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/Printing/PrintDialogs.h"
#include "Tessagram/Documents/Printing/TGCanvasPrintView.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Clipboard/PasteboardImport.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "scenarios/Scenario.h"

#include <QBitmap>
#include <QBuffer>
#include <QComboBox>
#include <QDialog>
#include <QDialogButtonBox>
#include <QDoubleSpinBox>
#include <QFile>
#include <QLabel>
#include <QListWidget>
#include <QPrinter>
#include <QPushButton>
#include <QRandomGenerator>
#include <QScreen>
#include <QTemporaryDir>
#include <QTimer>

#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

// Points in a millimetre, as lengths in the drawing and on paper are in points of 1/72 inch: 100
// mm are about 283.46 points.
constexpr double kMillimetre = 72 / 25.4;

// Device number of the disk on which writes fail, or 0 for none. It acts on the whole process, so
// a test that sets it must set it back to 0 before anything else has to be written there.
dev_t gFullDisk = 0;

// If the path cannot be examined, the zeroed struct makes this return 0, which write() takes to
// mean that no disk is full.
dev_t DiskOf(const QString& path)
{
    struct stat status = {};
    stat(qPrintable(path), &status);
    return status.st_dev;
}

} // namespace

/// Replaces the system's function, so that a test can simulate a full disk.
extern "C" ssize_t write(int file, const void* bytes, size_t size)
{
    // Calls the kernel directly, because a call to write() would end up in this same function
    // again. A descriptor that fstat() cannot examine takes that way too, so the kernel reports
    // the error.
    struct stat status = {};
    if (gFullDisk == 0 || fstat(file, &status) != 0 || status.st_dev != gFullDisk)
        return syscall(SYS_write, file, bytes, size);
    // A caller learns why a write failed from errno alone, so it has to be set along with the
    // result of -1.
    errno = ENOSPC;
    return -1;
}

namespace {

/// Prints on paper of 600 × 400 points, with margins of 50 points.
struct PrintedDrawing : Scenario
{
    // Landscape turns the 400 × 600 paper on its side, and the margins leave 500 × 300 points of
    // it. The drawing of 1000 × 300 therefore fills exactly two pages side by side, which many of
    // the expected numbers below rest on.
    PrintedDrawing()
    {
        db->PrintInfo().format.paperSize = {400, 600};
        db->PrintInfo().format.orientation = Platform::PageFormat::Orientation::Landscape;
        db->SetUsePrinterMargins(false);
        db->SetPrintMargins({50, 50, 50, 50});
        db->SetDrawingSize({1000, 300});
        // The job is a copy, made once the paper and margins are set. Of later changes to the
        // drawing's print info, Print() carries over the format; margins have to be changed in
        // both places.
        job = db->PrintInfo();
        TGPrinting::SetUsePrinterMargins(job.dictionary, false);
        job.settings.outputFile = folder.filePath(u"printed.pdf"_qs);
    }

    void Draw(const TGPoint& from, const TGPoint& to)
    {
        // The line takes over the attributes of the line tool, rather than those that LineShape()
        // gives it.
        TGObject line = LineShape(from, to);
        line.SetAttributeRef(
            TGSharedResource<TGAttributeRec>(TGPickboard::GetToolByToolID(lineToolID)->Attributes()));
        Given({line});
    }

    // Prints the job to its output file and tells whether that worked. An empty list of sheets
    // prints the drawing as it stands.
    bool Print(const std::vector<TGSheet>& sheets = {})
    {
        QPrinter printer(QPrinter::HighResolution);
        // Overwrites the job's format with that of the drawing. A test that changes job.format by
        // itself must therefore ask a TGCanvasPrintView directly, as printing would undo the
        // change.
        job.format = db->PrintInfo().format;
        job.ApplyTo(printer);
        printer.setColorMode(colors);
        TGCanvasPrintView view(db, job);
        view.setSheetsToPrint(sheets);
        // Without layers the view has to print as pixels. Tests use that result as the picture
        // which the output made of lines must match.
        return Platform::PrintWhole(printer, [&](Platform::PdfLayers* layers) {
            return view.print(printer, keepsLayers ? layers : nullptr);
        });
    }
    // For prints that must succeed: a failure is reported here, but the test goes on with whatever
    // the file holds. Each call prints anew, with the settings of that moment.
    QByteArray Printed(const std::vector<TGSheet>& sheets = {})
    {
        EXPECT_TRUE(Print(sheets));
        return Content(job.settings.outputFile);
    }
    // A file that cannot be opened fails the test and yields no bytes.
    static QByteArray Content(const QString& path)
    {
        QFile file(path);
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        return file.readAll();
    }
    /// The first page that was printed last.
    QImage Shown() const
    {
        // One pixel stands for one point, so the image has the size of the fixture's paper.
        // Nothing is printed here; the file must be there from an earlier Printed().
        QImage image(600, 400, QImage::Format_RGB32);
        image.fill(Qt::white);
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Up);
        Platform::PdfPage::Read(Content(job.settings.outputFile)).at(0).Draw(context);
        return image;
    }
    /// The bounding boxes of all strokes on a page, measured from the top left corner of the paper.
    std::vector<QRectF> StrokesOn(quint32 page, const std::vector<TGSheet>& sheets = {})
    {
        // The page range stays in the job after this call. A later Printed() gives just this page,
        // so a test that needs the whole document prints it first or resets the range.
        job.settings.firstPage = job.settings.lastPage = page;
        std::vector<QRectF> strokes;
        for (const Platform::PdfElement& element : Platform::ReadPdfContent(Printed(sheets))) {
            // PDF measures upwards from the bottom, so y becomes 400 - y: a stroke at 320 in the
            // file lies 80 below the top edge. The 400 is fixed, and tests on paper of another
            // height have to allow for it.
            if (const auto* const outline = std::get_if<Platform::PdfOutline>(&element))
                strokes.push_back(QTransform(1, 0, 0, -1, 0, 400).mapRect(outline->path.boundingRect()));
        }
        return strokes;
    }

    QTemporaryDir folder;
    // What Print() uses, and what the dialogs under test are given to change.
    Platform::PrintInfo job;
    bool keepsLayers = true; ///< false to print them as pixels
    QPrinter::ColorMode colors = QPrinter::Color;
};

} // namespace

TEST_F(PrintedDrawing, ALineMeasuresWhatItDoesOnTheSheet)
{
    // The line is 100 mm long and starts at (20, 30). At a scale of 0.5 it is 141.73 points long
    // and starts at (60, 65), because the scale shrinks the drawing but not the margins of 50.
    Draw({20, 30}, {20 + 100 * kMillimetre, 30});
    for (const double scale : {1.0, 0.5}) {
        db->SetPrintScale(scale);
        const std::vector<QRectF> strokes = StrokesOn(1);
        ASSERT_EQ(strokes.size(), 1u);
        EXPECT_NEAR(strokes[0].width(), 100 * kMillimetre * scale, 0.001);
        EXPECT_NEAR(strokes[0].left(), 50 + 20 * scale, 0.001);
        EXPECT_NEAR(strokes[0].top(), 50 + 30 * scale, 0.001);
    }
}

TEST_F(PrintedDrawing, TranslucentHatchesGroupsAndSharpShadowsAreLinesInAFile)
{
    // A horizontal and a vertical line from the same corner; repeated as a hatch they form a grid.
    TGObject lines(TGObjectType::grp);
    for (const TGPoint& across : {TGPoint(20, 0), TGPoint(0, 20)})
        lines.GroupList().Append(nullptr, LineShape({}, across));
    TGObject hatched = BoxShape(TGObjectType::rect, {30, 20, 130, 120}), circle = CircleShape({200, 80}, 50);
    TGHatchRecord hatch(lines);
    hatch.SetHatchType(TGHatchType::hatch);
    hatched.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    hatched.SetFillAlpha(0.5);
    TGShadow sharp;
    // Without blur the shadow has a hard edge, which an outline can describe.
    sharp.SetBlur(0);
    sharp.SetOffset({9, -9});
    circle.SetShadow(TGSharedResource<TGShadow>(sharp));
    TGObject group(TGObjectType::grp);
    // The lines run from (300, 20) to (400, 120) and from (300, 120) to (400, 20), so they cross
    // at (350, 70). The crossing would come out darker if the group's opacity were applied to each
    // line instead of to the group.
    for (const TGPoint& end : {TGPoint(400, 120), TGPoint(400, 20)}) {
        TGObject line = LineShape({300, 140 - end.v}, end);
        line.SetLineWidth(12);
        group.GroupList().Append(db, line);
    }
    group.SetFillAlpha(0.5);
    Given({hatched, circle, group});

    // The print as pixels comes first, as the model for the one made of lines. The search for an
    // image in the file proves which of the two ways was taken.
    keepsLayers = false;
    EXPECT_TRUE(Printed().contains("/Subtype /Image"));
    const QImage asPictures = Shown();
    keepsLayers = true;
    EXPECT_FALSE(Printed().contains("/Subtype /Image"));
    EXPECT_TRUE(SamePicture(Shown(), asPictures, "printed", {.level = 60, .share = 0.01}));
    // In shades of gray the view falls back to an image, even though it is offered layers.
    colors = QPrinter::GrayScale;
    EXPECT_TRUE(Printed().contains("/Subtype /Image"));
    EXPECT_TRUE(SamePicture(Shown(), asPictures, "printed", {.level = 60, .share = 0.01}));
}

TEST_F(PrintedDrawing, APlacedPageIsCroppedAndRotatedAsOnTheScreen)
{
    // A small page of four slanting lines without symmetry, so that a wrong turn, flip or crop
    // shows in the comparison.
    TGDB plan;
    plan.SetDrawingSize({200, 100});
    for (const double v : {10, 30, 60, 90}) {
        TGObject line = LineShape({0, v}, {2 * v, 100 - v});
        line.SetLineWidth(6);
        plan.CurrentList().Append(&plan, line);
    }
    const QByteArray pdf = WritePDF(&plan);
    // The first round places the page as written. The second adds entries to its page dictionary
    // that turn it, enlarge its unit and give it a trim box of 9 × 5 points.
    for (const QByteArray& entries :
         {QByteArray(), QByteArray("/Rotate 90 /UserUnit 1.5 /TrimBox [90 40 99 45]")}) {
        TGObject page;
        // Works on a copy, since replace() changes the array in place and the second round needs
        // the original bytes.
        ASSERT_TRUE(CreatePDF(QByteArray(pdf).replace("/Type /Page ", "/Type /Page " + entries), page));
        // A /Rotate entry becomes the rotation of the placed object, so only the second page
        // starts out turned.
        EXPECT_EQ(page.RotationAngle() != 0, !entries.isEmpty());
        TGRect crop = page.CropRect();
        crop.Inset(15, 10);
        page.SetCropRect(crop);
        for (const double angle : {0.0, 0.4}) {
            TGObject turned = page;
            // The angle is added to the one that the page brought along; setting 0.4 alone would
            // drop the rotation from the file.
            turned.SetRotationAngle(page.RotationAngle() + angle);
            turned.Offset(db, {150, 100});
            turned.SetFillAlpha(0.6);
            // The drawing is shared by the rounds, and objects of an earlier one would be printed
            // as well.
            db->Clear();
            Given({turned});
            keepsLayers = false;
            EXPECT_TRUE(Printed().contains("/Subtype /Image"));
            const QImage asPicture = Shown();
            keepsLayers = true;
            EXPECT_FALSE(Printed().contains("/Subtype /Image"));
            EXPECT_TRUE(SamePicture(Shown(), asPicture, "page", {.level = 60, .share = 0.01}));
        }
    }
}

TEST_F(PrintedDrawing, PhotosAndPdfPagesAreInAFileAsTheyCameAndOnce)
{
    // Noise hardly compresses, which makes the photo large enough to dominate the size of the
    // file. That is what the size check further down relies on.
    QImage noise(300, 200, QImage::Format_RGB32);
    for (int y = 0; y < noise.height(); ++y)
        for (int x = 0; x < noise.width(); ++x)
            noise.setPixel(x, y, QRandomGenerator::global()->generate());
    QBuffer photo, narrow;
    noise.save(&photo, "jpeg");
    noise.copy(0, 0, 8, 200).save(&narrow, "jpeg"); // as wide as a placeholder
    TGDB plan;
    plan.SetDrawingSize({300, 200});
    TGObject label, page;
    CreateTextObject(u"Kitchen"_qs, 12, false, false, 0, {100, 100}, label);
    for (const TGObject& object : {label, CreateBitsFromImageData(photo.data())})
        plan.CurrentList().Append(&plan, object);
    ASSERT_TRUE(CreatePDF(WritePDF(&plan), page));
    page.SetFillAlpha(0.5);
    // Prints again on each call and counts the captions in the new file, so it follows changes to
    // the drawing and to the colors.
    const auto words = [this] {
        qsizetype count = 0;
        for (const Platform::PdfElement& element : Platform::ReadPdfContent(Printed()))
            count += std::holds_alternative<Platform::PdfCaption>(element);
        return count;
    };

    Given({page, CreateBitsFromImageData(narrow.data())});
    const QByteArray once = Printed();
    // The bytes of the JPEG are found unchanged, although the photo went through the PDF of the
    // plan and then through the print.
    EXPECT_TRUE(once.contains(photo.data()));
    EXPECT_EQ(words(), 1);
    db->SelectAll();
    PerformCommand(cmdDuplicate, document);
    EXPECT_EQ(words(), 2);
    // With the page there twice, its label counts twice, but the photo must be stored once: a
    // second copy would add the full size of the photo, well over the half allowed here.
    EXPECT_LT(Printed().size(), once.size() + photo.size() / 2);
    // Photos in color cannot be passed on as they are when the print is gray, and the label is no
    // longer a caption then.
    colors = QPrinter::GrayScale;
    EXPECT_FALSE(Printed().contains(photo.data()));
    EXPECT_EQ(words(), 0);
}

TEST_F(PrintedDrawing, ShadowsShrinkWithTheSheet)
{
    TGShadow shadow;
    shadow.SetBlur(4);
    shadow.SetOffset({40, -20});
    TGObject box = BoxShape(TGObjectType::rect, {100, 100, 140, 140}), text;
    box.SetShadow(TGSharedResource<TGShadow>(shadow));
    CreateTextObject("Hall", 12, false, false, 0, {100, 100}, text);
    text.TextData()->SetTextShadow(true);
    for (const TGObject& object : {box, text}) {
        db->Clear();
        Given({object});
        const auto inked = [this](double scale) {
            db->SetPrintScale(scale);
            // Makes up for the scale: 1.5 pixels for each point at full size and 3 at half size.
            // The box of 40 points covers 60 pixels either way, and its shadow is 60 pixels to the
            // side. A shadow that kept its offset would be 120 pixels away at half size.
            const double pixels = 1.5 / scale;
            QImage image((QSizeF(600, 400) * pixels).toSize(), QImage::Format_Grayscale8);
            image.fill(Qt::white);
            // Lets the page be drawn in points, whatever the number of pixels.
            image.setDevicePixelRatio(pixels);
            Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Up);
            Platform::PdfPage::Read(Printed()).at(0).Draw(context);
            // The mask leaves out the background, found from the corners of the image, so the
            // bounds are those of the object together with its shadow.
            return QRegion(QBitmap::fromImage(image.createHeuristicMask())).boundingRect().size();
        };
        const QSize whole = inked(1), half = inked(0.5);
        EXPECT_NEAR(half.width(), whole.width(), 4);
        EXPECT_NEAR(half.height(), whole.height(), 4);
    }
}

TEST_F(PrintedDrawing, ASmoothPolygonIsRoundFromCloseByToo)
{
    TGObject bird = PolyShape({{30, 30}, {38, 24}, {43, 33}, {36, 38}}, TGObjectType::smooth);
    // Without a fill the outline is the only element on the page, which the test counts on when it
    // takes the first.
    bird.SetFillPattern(kNonePat());
    Given({bird});
    // A much finer version of the same curve, whose points stand in for the true one.
    const TGPolygonRef curve = SPoly(bird.PolygonRef(), false, 1e-5);
    const std::vector<Platform::PdfElement> page = Platform::ReadPdfContent(Printed());
    ASSERT_EQ(page.size(), 1u);
    // Takes off the margins and turns y over, back to the coordinates of the drawing: (80, 320) in
    // the file is (30, 30) again.
    const QPainterPath printed =
        QTransform(1, 0, 0, -1, -50, 350).map(std::get<Platform::PdfOutline>(page[0]).path);
    for (int i = 1; i < printed.elementCount(); ++i) {
        // A straight side strays furthest from the curve near its middle, so that is the place to
        // measure. The search starts at 1 point, which fails by itself if no point of the curve is
        // nearer.
        const QPointF middle = (QPointF(printed.elementAt(i - 1)) + QPointF(printed.elementAt(i))) / 2;
        double off = 1;
        for (const TGPoint& point : curve.Points())
            off = std::min(off, std::hypot(point.h - middle.x(), point.v - middle.y()));
        EXPECT_LT(off, 0.03) << "points, beside the curve at side " << i;
    }
}

TEST_F(PrintedDrawing, TiledPagesFitTogether)
{
    // Page 2 begins at 500, so the line at 600 lies 100 points into it. The count of pages comes
    // before StrokesOn(), which narrows the range to one page.
    Draw({600, 100}, {700, 200});
    EXPECT_EQ(Platform::PdfPage::Read(Printed()).size(), 2u);
    EXPECT_TRUE(StrokesOn(1).empty());
    EXPECT_NEAR(StrokesOn(2).at(0).left(), 50 + 100, 0.001);

    // With an overlap of 20 pages begin every 480 points. The line is now 120 points into page 2,
    // and the last 40 points of the drawing need a third page.
    TGPrinting::SetPageOverlap(job.dictionary, 20);
    EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), 3);
    EXPECT_NEAR(StrokesOn(2).at(0).left(), 50 + 120, 0.001);

    // To fit 1000 points into 500 the drawing is halved, and the line, 100 points wide, with it.
    TGPrinting::SetSinglePage(job.dictionary, true);
    EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), 1);
    EXPECT_NEAR(StrokesOn(1).at(0).width(), 50, 0.001);
}

TEST_F(PrintedDrawing, PagesAreAsLargeAsTheirPaper)
{
    // Pairs the rounded size by which a paper is known with its exact one: A3 is 842 × 1191 in
    // whole points but 841.89 × 1190.55 in fact. The last pair is no standard paper and must stay
    // as it is.
    const struct
    {
        QSizeF known, exact;
    } papers[] = {
        {{842, 1191}, {297 * kMillimetre, 420 * kMillimetre}},
        {{595, 842}, {210 * kMillimetre, 297 * kMillimetre}},
        {{420, 595}, {148 * kMillimetre, 210 * kMillimetre}},
        {{612, 792}, {612, 792}},
        {{400.4, 600.6}, {400.4, 600.6}},
    };
    // Both need it, because the job got its own copy of the margins in the constructor.
    db->SetPrintMargins({0, 0, 0, 0});
    job.margins = {};
    for (const auto& [known, exact] : papers) {
        SCOPED_TRACE(known.width());
        db->Clear();
        db->PrintInfo().format.paperSize = known;
        // The paper lies on its side, so its height becomes the width of the page.
        const QSizeF page = exact.transposed();
        db->SetDrawingSize({2 * page.width(), page.height()});
        Draw({page.width() + 100, 50}, {page.width() + 200, 50});
        const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(Printed());
        ASSERT_EQ(pages.size(), 2u);
        for (const Platform::PdfPage& each : pages) {
            EXPECT_NEAR(each.MediaBox().width(), page.width(), 0.001);
            EXPECT_NEAR(each.MediaBox().height(), page.height(), 0.001);
        }
        const QRectF stroke = StrokesOn(2).at(0);
        EXPECT_NEAR(stroke.left(), 100, 0.001);
        // StrokesOn() measured from a height of 400, which is not that of this paper. Subtracting
        // from 400 gives back the y of the file, and the top edge of the media box less that y is
        // the true distance.
        EXPECT_NEAR(pages[1].MediaBox().bottom() - (400 - stroke.center().y()), 50, 0.001);
        // StrokesOn(2) has left the range at page 2.
        job.settings.firstPage = 1;
        job.settings.lastPage = Platform::PrintSettings::kLastPageOfAll;
        // Four rounded A3 widths are 4764 points, slightly more than four exact ones of 1190.55,
        // which make 4762.2. The difference must not spill onto a fifth page.
        db->SetDrawingSize({4 * known.height(), known.width()});
        EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), 4) << "laid out in whole points";
    }
}

TEST_F(PrintedDrawing, APageIsCutWhereTheNextOneBegins)
{
    TGPrinting::SetPageOverlap(job.dictionary, 20);
    TGPrinting::SetTGPrintSettingPrintPageBreaks(job.dictionary, true);
    // Pages begin every 500 - 20 = 480 points, and the frame ends there instead of at the full 500
    // that fit on the paper. For the last page 40 points remain.
    const double widths[] = {480, 480, 1000 - 2 * 480}; // the last page ends with the drawing
    for (int page = 1; page <= 3; ++page) {
        const QRectF frame = StrokesOn(page).at(0);
        EXPECT_NEAR(frame.width(), widths[page - 1], 0.001) << page;
        EXPECT_NEAR(frame.height(), 300, 0.001) << page;
    }
}

TEST_F(PrintedDrawing, AJobHasAScaleAndAPaperOfItsOwn)
{
    db->SetDrawingSize({420 * kMillimetre, 297 * kMillimetre});
    // Changes the drawing's scale only; the job still has the full scale from when it was copied.
    // At half size the sheet would fit on A4 within the margins too, so the four pages expected
    // below show that the job's scale counts.
    db->SetPrintScale(0.5);
    job.format.paperSize = {842, 1191};
    EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), 1);
    job.format.paperSize = {595, 842};
    EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), 4);
}

TEST_F(PrintedDrawing, APageWithMarginsLosesNothingInThoseOfAnotherPaper)
{
    db->SetMarginsOn__(true);
    db->SetDrawingSize({600, 400});
    EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), 1);
    // Lying on its side, this paper has 500 × 100 points between the margins. The drawing of 600 ×
    // 400 then takes two columns and four rows.
    job.format.paperSize = {200, 600};
    EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), 2 * 4);
}

TEST_F(PrintedDrawing, ASheetOfStandardSizeFillsItsPaper)
{
    const TGPoint a3(420 * kMillimetre, 297 * kMillimetre);
    db->SetDrawingSize(a3);
    Draw({5, 5}, {a3.h - 5, a3.v - 5});
    EXPECT_GT(TGCanvasPrintView(db, job).pageCount(), 1) << "on a paper that the person has chosen for it";

    // Opens the options anew each time, as the button depends on the job and the drawing at that
    // moment.
    const auto canMarkCorners = [this] {
        TGPrintSettings settings(db, job);
        settings.show();
        return settings.findChild<QWidget*>("cropMarksButton")->isEnabled();
    };
    EXPECT_TRUE(canMarkCorners());
    PrintOnOwnPaper(*db);
    // The options read the format from the job, which does not follow the drawing by itself.
    job.format = db->PrintInfo().format;
    EXPECT_FALSE(canMarkCorners());
    // The sheet must come out lying on its side whichever orientation is set, and at its true
    // place: the line starts at 5 points, with no margin added.
    for (const auto lies :
         {Platform::PageFormat::Orientation::Landscape, Platform::PageFormat::Orientation::Portrait}) {
        db->PrintInfo().format.orientation = lies;
        const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(Printed());
        ASSERT_EQ(pages.size(), 1u);
        EXPECT_NEAR(pages[0].MediaBox().width(), a3.h, 1);
        const QRectF stroke = StrokesOn(1).at(0);
        EXPECT_NEAR(stroke.left(), 5, 0.001);
        EXPECT_NEAR(stroke.width(), a3.h - 10, 0.001);
    }
}

TEST_F(PrintedDrawing, ADrawingAsLargeAsItsPaperIsOnePage)
{
    // Cases come in pairs close to the limit. A1 at 0.5 is 420.5 mm wide, and the extra half
    // millimetre is let through on A3; at 0.51 it is 428.9 mm and splits. Paper up to 5.6 mm
    // larger counts as borderless, while 7 mm more brings the margins back and with them four
    // pages.
    const struct
    {
        QSizeF drawing, paper; ///< in millimeters
        double scale = 1;
        int pages = 1;
    } cases[] = {
        {{2500, 800}, {800, 2500}},        {{2500, 800}, {2500, 800}}, // a roll
        {{800, 2500}, {800, 2500}},        {{2500, 800}, {800, 2400}, 1, 4},
        {{841, 594}, {297, 420}, 0.5},                                    // A1 on A3
        {{841, 594}, {297, 420}, 0.51, 4}, {{420, 297}, {210, 297}, 0.7}, // A3 on A4
        {{297, 420}, {210, 297}, 0.71},    {{420, 297}, {210, 297}, 1, 4},
        {{297, 210}, {215.6, 302}}, // borderless
        {{297, 210}, {217, 304}, 1, 4},
    };
    for (const auto& [drawing, paper, scale, pages] : cases) {
        SCOPED_TRACE(paper.width() * scale);
        const TGPoint size = TGPoint(drawing) * kMillimetre;
        db->Clear();
        db->SetDrawingSize(size);
        db->PrintInfo().format.paperSize = paper * kMillimetre;
        db->SetPrintScale(scale);
        // A short line through the middle of the drawing, so that its center shows whether the
        // drawing is centered on the page.
        Draw(size / 2 - TGPoint(50, 50), size / 2 + TGPoint(50, 50));
        // The page count is taken before anything is printed, so the job has to be given the new
        // format here.
        job.format = db->PrintInfo().format;
        EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), pages);
        // On several pages the middle of the drawing is not the middle of a page.
        if (pages > 1)
            continue;
        // The same flip a second time undoes the one in StrokesOn() and gives the coordinates of
        // the file, in which the media box is measured.
        const QPointF middle = QTransform(1, 0, 0, -1, 0, 400).map(StrokesOn(1).at(0).center());
        const QRectF page = Platform::PdfPage::Read(Content(job.settings.outputFile)).at(0).MediaBox();
        // The page turns to suit the drawing, though the format is set to landscape throughout.
        EXPECT_EQ(page.width() > page.height(), size.h > size.v);
        EXPECT_NEAR(middle.x(), page.center().x(), 0.01);
        EXPECT_NEAR(middle.y(), page.center().y(), 0.01);
    }
}

TEST_F(PrintedDrawing, AFileHoldsEveryCopy)
{
    // Two pages for the drawing, three times over.
    job.settings.copies = 3;
    EXPECT_EQ(Platform::PdfPage::Read(Printed()).size(), 6u);
}

TEST_F(PrintedDrawing, PageSetupShowsTheMarginsInForceAndWhatIsTypedActs)
{
    // The command returns only when its dialog is closed. The timer is therefore started first and
    // fires inside the dialog's event loop, where it does the work and accepts.
    const auto setUp = [&](const std::function<void(QDoubleSpinBox & top)>& work) {
        QTimer::singleShot(0, [&] {
            auto* const dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget());
            dialog->findChild<QComboBox*>(u"unitCombo"_qs)->setCurrentIndex(QPageLayout::Millimeter);
            // Qt sends this signal only when a user picks an entry, not for setCurrentIndex(), so
            // it is sent by hand.
            emit dialog->findChild<QComboBox*>(u"unitCombo"_qs)->activated(QPageLayout::Millimeter);
            work(*dialog->findChild<QDoubleSpinBox*>(u"topMargin"_qs));
            dialog->accept();
        });
        PerformCommand(cmdPageSetup, document);
    };
    db->SetUsePrinterMargins(true);
    // The field shows a rounded number of millimetres, hence the wide tolerance. Accepting without
    // typing must leave the printer's margins in use, while a typed value replaces them.
    setUp([&](QDoubleSpinBox& top) { EXPECT_NEAR(top.value() * kMillimetre, db->PrintMargins().top, 0.1); });
    EXPECT_TRUE(db->UsePrinterMargins());
    setUp([](QDoubleSpinBox& top) { top.setValue(10); });
    EXPECT_NEAR(db->PrintMargins().top, 10 * kMillimetre, 1e-9);
}

TEST_F(PrintedDrawing, ItsDialogsFitTheScreenWithLargeLetters)
{
    const QFont before = QApplication::font();
    QFont large = before;
    large.setPointSize(20);
    // The font applies to the whole application, so it is put back at the end for the tests that
    // follow.
    QApplication::setFont(large);
    for (const auto& [command, first] :
         {std::pair(cmdPageSetup, QStringList{"pageSizeCombo", "unitCombo"}), {cmdPrint, {"printers"}}}) {
        // Opens a modal dialog; the next step runs while it is still open, and closes it.
        player->Do([&] { PerformCommand(command, document); });
        player->Do([&] {
            auto& dialog = OpenDialog();
            QCoreApplication::processEvents(); // lets the layout settle
            const QRect buttons = Find<QDialogButtonBox>(dialog).geometry();
            EXPECT_TRUE(dialog.rect().contains(buttons));
            EXPECT_LT(dialog.height(), dialog.screen()->availableGeometry().height());
            // The keyboard must start in a field at the top of the dialog, not on a button.
            EXPECT_TRUE(first.contains(dialog.focusWidget()->objectName()));
            dialog.reject();
        });
        player->Run();
    }
    QApplication::setFont(before);
}

TEST_F(PrintedDrawing, APaperOfItsOwnSizeStaysAsItWasTyped)
{
    const auto setUp = [this](const std::function<void(QComboBox&, QDoubleSpinBox&, QDoubleSpinBox&)>& work) {
        player->Do([this] { PerformCommand(cmdPageSetup, document); });
        player->Do([&] {
            auto& dialog = *qobject_cast<QDialog*>(QApplication::activeModalWidget());
            auto& units = *dialog.findChild<QComboBox*>(u"unitCombo"_qs);
            units.setCurrentIndex(QPageLayout::Millimeter);
            emit units.activated(QPageLayout::Millimeter);
            work(*dialog.findChild<QComboBox*>(u"pageSizeCombo"_qs),
                 *dialog.findChild<QDoubleSpinBox*>(u"pageWidth"_qs),
                 *dialog.findChild<QDoubleSpinBox*>(u"pageHeight"_qs));
            dialog.accept();
        });
        player->Run();
    };
    const auto type = [](QDoubleSpinBox& box, const char* text) {
        box.setFocus();
        QCoreApplication::processEvents(); // moves the keyboard focus to the dialog
        box.selectAll();
        EventPlayer(box).Type(text).Run();
    };
    db->PrintInfo().format.paperSize = {595, 842};
    setUp([&](QComboBox& papers, QDoubleSpinBox& width, QDoubleSpinBox& height) {
        papers.setCurrentText(u"Custom"_qs);
        type(width, "495.6");
        type(height, "231.25");
    });
    // About 1404.85 × 655.51 points. The width stays the width although the format is landscape.
    const QSizeF typed = QSizeF(495.6, 231.25) * kMillimetre;
    EXPECT_NEAR(db->PaperSize().h, typed.width(), 1e-6);
    EXPECT_NEAR(db->PaperSize().v, typed.height(), 1e-6);

    // Opening the dialog again must show exactly the typed numbers, so nothing may be lost on the
    // way to points and back. Only the width is then changed, by 0.1 mm, and the height must not
    // move.
    setUp([&](QComboBox& papers, QDoubleSpinBox& width, QDoubleSpinBox& height) {
        EXPECT_EQ(papers.currentText(), u"Custom"_qs);
        EXPECT_TRUE(width.isEnabled());
        EXPECT_EQ(width.value(), 495.6);
        EXPECT_EQ(height.value(), 231.25);
        type(width, "495.5");
    });
    EXPECT_NEAR(db->PaperSize().h, 495.5 * kMillimetre, 1e-6);
    EXPECT_NEAR(db->PaperSize().v, typed.height(), 1e-6);
}

TEST_F(PrintedDrawing, APaperIsFoundByItsWholeName)
{
    const struct
    {
        const char* typed;
        QString found;
        double width;
    } cases[] = {
        {"A3", u"A3"_qs, 420 * kMillimetre}, // listed above "A3 Extra"
        {"Letter", u"Letter / ANSI A"_qs, 792},
    };
    db->SetDrawingSize({792, 612});
    for (const auto& [typed, found, width] : cases) {
        db->PrintInfo().format.paperSize = {595, 842}; // A4, listed below them
        player->Do([this] { PerformCommand(cmdPageSetup, document); });
        player->Do([&] {
            auto& dialog = *qobject_cast<QDialog*>(QApplication::activeModalWidget());
            auto& papers = *dialog.findChild<QComboBox*>(u"pageSizeCombo"_qs);
            papers.setFocus();
            QCoreApplication::processEvents(); // moves the keyboard focus to the dialog
            // Typing selects an entry in the list by its first letters, where several names can
            // begin alike.
            EventPlayer(papers).Type(typed).Run();
            EXPECT_EQ(papers.currentText(), found);
            dialog.accept();
        });
        player->Run();
        EXPECT_NEAR(db->PaperSize().h, width, 1e-6) << typed;
        // The drawing is 792 points wide, like Letter on its side, so only A3 should bring the
        // remark that the drawing keeps its size.
        const bool fills = width == db->DrawingSize().h;
        EXPECT_EQ(RemarkOfLastPress().startsWith(u"The drawing keeps its size"_qs), !fills) << typed;
    }
}

TEST_F(PrintedDrawing, TheSelectionAloneCanLieInTheMiddle)
{
    Draw({600, 100}, {700, 200});
    TGPrinting::SetPrintSource(job.dictionary, TGPrintSource::selection);
    TGPrinting::SetPrintPageLocation(job.dictionary, TGPrintDestination::centerOfPaper);
    // Nothing is selected yet, and an empty selection has no pages.
    EXPECT_EQ(TGCanvasPrintView(db, job).pageCount(), 0);
    db->SelectAll();
    // Drawn after SelectAll(), so it is not selected and must be missing from the print.
    Draw({600, 200}, {700, 100});
    const std::vector<QRectF> strokes = StrokesOn(1);
    ASSERT_EQ(strokes.size(), 1u);
    EXPECT_NEAR(strokes[0].center().x(), 300, 0.001);
    EXPECT_NEAR(strokes[0].center().y(), 200, 0.001);

    // Centered, the line of 100 points would start at 250, which is inside the new left margin; it
    // has to move to 350.
    job.margins = {350, 50, 50, 50};
    EXPECT_NEAR(StrokesOn(1).at(0).left(), 350, 1) << "the printer cannot print further left";
}

TEST_F(PrintedDrawing, TheSelectionHoldsNoReferenceThatIsNotSelected)
{
    TGDB plan;
    plan.CurrentList().Append(&plan, LineShape({20, 30}, {120, 60}));
    QFile file(folder.filePath(u"plan.tx10"_qs));
    ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(WriteTX10File(&plan)) > 0);
    // Closing writes out what QFile still holds in its buffer, before the reference reads the
    // file.
    file.close();
    ASSERT_TRUE(PlaceReference(db, file.fileName()));
    Draw({20, 100}, {120, 30});
    db->SelectAll();
    TGPrinting::SetPrintSource(job.dictionary, TGPrintSource::selection);
    EXPECT_EQ(StrokesOn(1).size(), 2u);
    // The reference was selected along with the line. Without it only the line's own stroke is
    // left.
    AllReferences(db).at(0)->Deselect();
    EXPECT_EQ(StrokesOn(1).size(), 1u);
}

TEST_F(PrintedDrawing, SheetsArePrintedInTurnAndLeaveTheDrawingAlone)
{
    Draw({20, 30}, {120, 30});
    const TGSheet shown = CreateSheet(db, u"Shown"_qs);
    // A copy whose first layer is hidden; the sheet it was copied from still shows it.
    TGSheet hidden = shown;
    hidden.AliasList()[0].SetVisible(false);
    // Drawing has marked the document as changed, which would hide a change made by printing.
    db->Impl()->changedSinceSave = false;

    // Each sheet takes two pages, so pages 1 and 2 belong to the hidden one and page 3 is the
    // first of the other.
    EXPECT_TRUE(StrokesOn(1, {hidden, shown}).empty());
    EXPECT_EQ(StrokesOn(3, {hidden, shown}).size(), 1u);
    EXPECT_TRUE(db->CurrentLayer()->Visible());
    EXPECT_FALSE(db->ChangedSinceSave());
}

TEST_F(PrintedDrawing, AFileThatCannotBeWrittenIsAFailure)
{
    const QByteArray before = Printed();
    // Points the job into a folder that does not exist and keeps the path of the good file for
    // later.
    const QString file = std::exchange(job.settings.outputFile, folder.filePath(u"missing/printed.pdf"_qs));
    EXPECT_FALSE(Print());
    EXPECT_FALSE(Printing());

    job.settings.outputFile = file;
    Draw({100, 100}, {200, 200});
    // From here on writes to the temporary folder's disk fail. The next expectation does not end
    // the test when it fails, so the reset after it is still reached.
    gFullDisk = DiskOf(folder.path());
    EXPECT_FALSE(Print());
    gFullDisk = 0;
    EXPECT_EQ(Content(file), before) << "the file of before is whole";
    // Hidden files are counted too, so that an unfinished temporary file would be noticed.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden).size(), 1);
}

TEST_F(PrintedDrawing, PagesBeyondTheLastAreAFailureAndNoBlankPaper)
{
    // The drawing has two pages, so the range selects none.
    job.settings.firstPage = job.settings.lastPage = 3;
    EXPECT_FALSE(Print());
    EXPECT_FALSE(QFile::exists(job.settings.outputFile));
}

TEST_F(PrintedDrawing, TextIsText)
{
    TGObject label;
    // A font with ligatures can draw the "fl" of "floor" as one glyph, but reading the file must
    // still give two letters.
    const Platform::Font withLigatures(u"DejaVu Sans"_qs, 12);
    CreateTextObject(u"Ground floor"_qs, withLigatures, 12, Platform::TextAlignment::Left, {100, 100}, 0,
                     label);
    Given({label});
    QString read;
    for (const Platform::PdfElement& element : Platform::ReadPdfContent(Printed())) {
        // The text may be split into several captions, so they are joined in the order of the
        // page.
        if (const auto* const caption = std::get_if<Platform::PdfCaption>(&element))
            read += caption->text;
    }
    EXPECT_EQ(read, u"Ground floor"_qs);
}

TEST_F(PrintedDrawing, TheScaleInTheOptionsIsThatOfThePrint)
{
    Draw({600, 100}, {700, 200});
    TGPrintSettings settings(db, job);
    settings.show();
    const auto& scale = *settings.findChild<QLineEdit*>("scaleField");
    auto& singlePage = *settings.findChild<QAbstractButton*>("singlePageButton");
    EXPECT_EQ(scale.text().toStdString(), "100.00");
    // Fitting 1000 points into 500 gives 50 percent, and a second click goes back to the full
    // scale.
    singlePage.click();
    EXPECT_EQ(scale.text().toStdString(), "50.00");
    singlePage.click();
    EXPECT_EQ(scale.text().toStdString(), "100.00");
}

TEST_F(PrintedDrawing, TheOptionsGoIntoTheJob)
{
    TGPrintSettings settings(db, job);
    settings.show();
    auto& overlap = *settings.findChild<QLineEdit*>("overlapTextField");
    overlap.selectAll();
    overlap.insert(u"1\""_qs);
    settings.findChild<QAbstractButton*>("singlePageButton")->click();
    // One inch is 72 points. The values are in the job at once, with no button to confirm them,
    // and the overlap is disabled because a single page has no neighbor.
    EXPECT_EQ(TGPrinting::PageOverlap(job.dictionary), 72);
    EXPECT_TRUE(TGPrinting::SinglePage(job.dictionary));
    EXPECT_FALSE(overlap.isEnabled());

    auto& scale = *settings.findChild<QLineEdit*>("scaleField");
    scale.selectAll();
    scale.insert(u"50"_qs);
    auto& cropMarks = *settings.findChild<QAbstractButton*>("cropMarksButton");
    cropMarks.click();
    EXPECT_EQ(job.format.scale, 0.5);
    // Print() takes the format from the drawing, so the scale has to be there as well or the print
    // would ignore it.
    db->SetPrintScale(job.format.scale);
    const std::vector<QRectF> marks = StrokesOn(1);
    ASSERT_FALSE(marks.empty());
    for (const QRectF& mark : marks) {
        // At half scale the drawing is 150 points high and ends 200 below the top of the paper.
        // The marks start 5 points from the left edge: 36 points long, with a gap of 9 before the
        // drawing.
        EXPECT_LT(mark.top(), 50 + 150) << "none at the right edge, which is on no page";
        EXPECT_NEAR(mark.left(), 50 - 9 - 36, 0.1) << "half an inch long at any scale";
    }
    // With this area the marks are not available, but the button keeps its tick.
    Pick(settings, u"printArea"_qs, u"Window"_qs);
    EXPECT_TRUE(!cropMarks.isEnabled() && cropMarks.isChecked());
}

TEST_F(PrintedDrawing, TheOptionsTellTheNumberOfPages)
{
    TGPrintSettings settings(db, job);
    settings.show();
    const auto& pages = *settings.findChild<QLabel*>("pageCount");
    EXPECT_EQ(pages.text(), u"2"_qs);
    // The label has to follow as soon as the overlap is entered, without the dialog being opened
    // again.
    Enter(settings, u"overlapTextField"_qs, u"20"_qs);
    EXPECT_EQ(pages.text(), u"3"_qs);
}

TEST_F(PrintedDrawing, AStampHasAFontInThePreviewToo)
{
    job.settings.jobName = u"Plan"_qs;
    TGPrintSettings settings(db, job);
    settings.show();
    Push(settings, u"printTimestampButton"_qs);
    // The drawing is empty, so the stamp is the only element; it begins with the name of the job.
    const std::vector<Platform::PdfElement> page = Platform::ReadPdfContent(Printed());
    ASSERT_EQ(page.size(), 1u);
    EXPECT_TRUE(std::get<Platform::PdfCaption>(page[0]).text.startsWith(u"Plan"));
}

TEST_F(PrintedDrawing, AtLeastOneSheetMustBeTicked)
{
    db->Sheets() = {CreateSheet(db, u"Walls"_qs), CreateSheet(db, u"Wiring"_qs)};
    TGPrintSheetsDialog dialog(db);
    const QPushButton& ok = *dialog.findChild<QDialogButtonBox*>()->button(QDialogButtonBox::Ok);
    EXPECT_FALSE(ok.isEnabled());
    // Ticks both sheets. Taking the tick off the first leaves "Wiring", which is enough to enable
    // the button.
    dialog.findChild<QAbstractButton*>("toggleAll")->click();
    dialog.findChild<QListWidget*>()->item(0)->setCheckState(Qt::Unchecked);
    ASSERT_EQ(dialog.tickedSheets().size(), 1u);
    EXPECT_EQ(dialog.tickedSheets()[0].SheetName(), u"Wiring"_qs);
    EXPECT_TRUE(ok.isEnabled());
}

TEST_F(PrintedDrawing, SheetsThatHideANewerLayerAreMarkedUnlessAnotherShowsIt)
{
    db->Sheets() = {CreateSheet(db, u"Walls"_qs)};
    // Builds a new dialog for each question, since the sheets change between them. The text is
    // copied out before the temporary dialog is destroyed.
    const auto row = [this] { return TGPrintSheetsDialog(db).findChild<QListWidget*>()->item(0)->text(); };
    const auto tellsTheWay = [this] {
        return TGPrintSheetsDialog(db).findChild<QLabel*>("newerLayersHint") != nullptr;
    };
    EXPECT_EQ(row(), u"Walls"_qs);
    EXPECT_FALSE(tellsTheWay());
    // The sheet "Walls" was made before this layer and does not show it, so its row names the
    // layer.
    db->AddLayer(u"Furniture"_qs);
    EXPECT_TRUE(row().contains(u"Furniture"_qs));
    EXPECT_TRUE(tellsTheWay());
    // This sheet is made after the layer and shows it, which clears the mark from "Walls" too.
    db->Sheets().push_back(CreateSheet(db, u"Furnished"_qs));
    EXPECT_EQ(row(), u"Walls"_qs);
    EXPECT_FALSE(tellsTheWay());
}
