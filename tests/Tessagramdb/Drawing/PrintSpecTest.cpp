/*
 * Covers the print specification, the guards of its session, the crop marks and the typed reading
 * of dialog settings. Printing needs a fixed nesting: a session is opened, a print context is made
 * in it, and pages are begun and ended. The two guards then close in reverse order before the file
 * is read.
 */
#include "Tessagramdb/Drawing/LTGPrintSpec.h"

#include "Platform/Pdf/PdfPage.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/PrintDialogSettings.h"
#include "Tessagramdb/DrawingPage.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QTemporaryDir>

using Orientation = Platform::PageFormat::Orientation;

TEST(PrintSpec, CopiesAndStoredFormsKeepPaperAndSettings)
{
    LTGPrintSpec spec;
    EXPECT_FALSE(spec.IsInSession());
    EXPECT_EQ(spec.Scale(), 1);
    EXPECT_EQ(spec.Orientation(), Orientation::Landscape);
    EXPECT_GT(spec.PageRectTG().Width(), spec.PageRectTG().Height());
    EXPECT_EQ(spec.PaperRect().Width(), 2 * spec.PaperRectTG().Width());
    spec.SetCropMarks(true);
    EXPECT_EQ(spec.Margin(), TGPoint(72, 72));
    spec.SetScale(0.5);
    spec.SetPrintJobParams(2, 5, 3);

    const LTGPrintSpec copy = spec;
    LPrintSpec stored;
    stored.SetFlatPageFormat(spec.GetFlatPageFormat());
    stored.SetFlatPrintSettings(spec.GetFlatPrintSettings());
    // Changes the original after copying, so a copy or stored form that shared its data would show
    // the new values.
    spec.SetScale(2);
    spec.SetPrintJobParams(1, 1, 1);
    EXPECT_EQ(copy.Scale(), 0.5);
    EXPECT_EQ(stored.GetPageRect(), copy.GetPageRect());
    quint32 first = 0, last = 0, copies = 0;
    stored.GetPrintJobParams(first, last, copies);
    EXPECT_EQ(std::tuple(first, last, copies), std::tuple(2, 5, 3));

    // Bytes that cannot be read clear the page format instead of leaving the earlier one.
    stored.SetFlatPageFormat("noise");
    EXPECT_FALSE(stored.GetPageFormat());
    EXPECT_TRUE(stored.GetFlatPageFormat().isNull());
}

TEST(PrintSpec, AGuardEndsOnlyTheSessionThatItBegan)
{
    LTGPrintSpec spec;
    {
        const StPrintSessionIfNotInSession outer(spec);
        const PM::PMPrintSession session = spec.GetPrintSession();
        ASSERT_TRUE(session);
        {
            const StPrintSessionIfNotInSession inner(spec);
        }
        // The inner guard found a session and so left it open on its way out.
        EXPECT_EQ(spec.GetPrintSession(), session);
    }
    EXPECT_FALSE(spec.IsInSession());
}

TEST(PrintSpec, PrintsPages)
{
    const QTemporaryDir folder;
    LTGPrintSpec spec;
    spec.GetPrintSettings()->outputFile = folder.filePath("plan.pdf");
    {
        const StPrintSession session(spec);
        StPrintContext document(spec);
        for (int page = 0; page < 2; ++page) {
            document.BeginPage();
            ASSERT_TRUE(document.Context());
            document.Context()->StrokeLine({0, 0}, {100, 100});
            document.EndPage();
        }
        EXPECT_EQ(spec.GetError(), PM::kNoError);
    }
    EXPECT_FALSE(spec.IsInSession());
    QFile file(folder.filePath("plan.pdf"));
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    EXPECT_EQ(Platform::PdfPage::Read(file.readAll()).size(), 2);
}

TEST(PrintSpec, CropMarksStandOffTheCorners)
{
    TGDB db;
    db.SetDrawingSize({100, 80});
    const QImage page = DrawnOnPage({-50, -50, 200, 180}, 1, [&](TGStrokeworks* env) {
        // Without smoothing, a thin line is dark enough for the threshold of 128.
        env->SetAntialias(false);
        PrintCropMarks(env, &db);
    });
    // Looks one pixel to either side both ways, as a line may fall on the neighbouring pixel.
    // Adding 50 turns drawing coordinates into pixels, since the page starts at -50.
    const auto isMarked = [&](int h, int v) {
        for (int i = -1; i <= 1; ++i) {
            if (qGray(page.pixel(h + 50 + i, v + 50)) < 128 || qGray(page.pixel(h + 50, v + 50 + i)) < 128)
                return true;
        }
        return false;
    };
    // The drawing is 100 by 80, so (100, 100) is 20 below its lower right corner. Marks are there,
    // but not 5 away from a corner or along the edges.
    for (const QPoint at : {QPoint(-20, 0), QPoint(0, -20), QPoint(120, 0), QPoint(100, 100), QPoint(0, 100)})
        EXPECT_TRUE(isMarked(at.x(), at.y())) << at.x() << ' ' << at.y();
    for (const QPoint at : {QPoint(0, 0), QPoint(-5, 0), QPoint(50, 0), QPoint(100, 40)})
        EXPECT_FALSE(isMarked(at.x(), at.y())) << at.x() << ' ' << at.y();
}

TEST(PrintDialogSettings, TakeOnlyValuesOfTheirType)
{
    Platform::PrintInfo info;
    const QString ticket = "Tessagram.print.printsettingticket.";
    // Text in place of a bool or a number counts as unset: "yes" gives false and "2" gives 0.
    info.dictionary = {
        {ticket + "FitToPage", true}, {ticket + "PrintPoints", "yes"}, {ticket + "PrintDest", "2"}};
    EXPECT_TRUE(GetPDEFitToPage(info));
    EXPECT_FALSE(GetPDEPrintPoints(info));
    EXPECT_EQ(GetPDEPrintDest(info), 0);
    EXPECT_FALSE(GetPDEPrintPartialPages(info));
    info.dictionary.insert(ticket + "PrintSource", 1);
    EXPECT_TRUE(GetPDEPrintPartialPages(info));
}
