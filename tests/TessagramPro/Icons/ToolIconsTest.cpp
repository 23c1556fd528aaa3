/*
 * Compares the icons of tools and dimensions with stored pictures, and checks what a picture can't
 * show, such as the choice of size, the pen, the colours and the written files. PaintTool and
 * PaintDimension turn a number into an icon type, which lets IconGrid run through an enum from 0
 * to its count. Some tests change global settings that the icons read, and a QScopedValueRollback
 * puts these back so that the order of the tests doesn't matter.
 */
#include "../../Tessagramdb/DrawingPage.h"
#include "BMUtilities/TemporaryFiles.h"
#include "Harness/Pictures.h"
#include "IconGrid.h"
#include "TessagramPro/Icons/DimIcon.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

#include <QScopedValueRollback>

namespace {

void PaintTool(int number, Platform::GraphicsContext* context, const TGTRect<short>& rect)
{
    // The icon is a temporary that ends with this statement, so its whole drawing is done by then.
    ToolIcon(ToolIconType(number), context, rect);
}

void PaintDimension(int number, Platform::GraphicsContext* context, const TGTRect<short>& rect)
{
    DimIcon(DimIconType(number), context, rect);
}

TEST(ToolIcons, LookRight)
{
    EXPECT_TRUE(MatchesPicture(IconGrid(int(ToolIconType::count), PaintTool), "Tools", kEveryStroke));
    EXPECT_TRUE(
        MatchesPicture(IconGrid(int(DimIconType::count), PaintDimension), "Dimensions", kEveryStroke));
}

TEST(ToolIcons, ShapesAndMotifsForPlugInsLookRight)
{
    using Icon = BaseToolIcon;
    // Each inner list is one motif, whose outlines are stroked on top of each other with the same
    // transform.
    const std::vector<std::vector<QPainterPath (*)(const QTransform&)>> designs = {
        {Icon::CreateHexPolyPath},
        {Icon::CreateScissorsBladePath, Icon::CreateScissorsHandlePath, Icon::CreateScissorsHandleHole},
        {Icon::CreateHatchetHandle, Icon::CreateHatchetBlade},
        {Icon::CreateSquiggleIconInsidePath},
        {Icon::CreateRotatePtsPath},
        {Icon::CreateRubberStampHandlePath},
        {Icon::CreateTopSBreakPath, Icon::CreateBotSBreakPath},
        {Icon::CreateFingerPath},
    };
    std::vector<std::function<void(Icon&)>> motifs = {
        &Icon::DrawBasicPen,
        &Icon::DrawBasicNibble,
        &Icon::DrawBasicDelete,
        [](Icon& icon) { icon.DrawBasicOffsetLine(true); },
        [](Icon& icon) { icon.DrawBasicOffsetRepeat(false); },
        [](Icon& icon) { icon.DrawBasicMeasureIcon(true); },
        [](Icon& icon) { icon.Stroke(icon.CreateBasicSuperArrowPath()); },
    };
    // Adds the 8 designs to the 7 motifs above, which makes 15 cells and so a second row in the
    // grid.
    for (const auto& design : designs)
        motifs.push_back([design](Icon& icon) {
            for (const auto create : design)
                icon.Stroke(create(icon.Scaled({10, 15})));
        });
    const QImage grid = IconGrid(int(motifs.size()), [&](int number, auto* context, const auto& rect) {
        Icon icon(context, rect);
        motifs[size_t(number)](icon);
    });
    EXPECT_TRUE(MatchesPicture(grid, "Motifs", kEveryStroke));
}

TEST(ToolIcons, TheValueFollowsTheSettingsOfDimensions)
{
    // The painter overwrites this global for each cell, and the rollback restores it at the end of
    // the test.
    const QScopedValueRollback before(gDimLineSet);
    const QImage grid = IconGrid(28, [](int number, auto* context, const auto& rect) {
        // The cycles of different length mix the settings. Cell 20, for example, has 6 decimals,
        // feet and inches, style 0, metric first, no unit and a single value, and as it is above
        // 13 it shows a chain.
        gDimLineSet.ENbrDecs = gDimLineSet.MNbrDecs = short(number % 7);
        gDimLineSet.NbrFracs = 1;
        gDimLineSet.EngChoice = number % 7 == 6 ? kEngFeetAndInches : kEngFeet;
        gDimLineSet.DimStyle = short(number % 4);
        gDimLineSet.IsEngMeas = gDimLineSet.EngOnTop = number % 2;
        gDimLineSet.ShowUnit = number % 3 == 1;
        gDimLineSet.DualDims = number % 14 >= 7;
        DimIcon(number < 14 ? DimIconType::line : DimIconType::chain, context, rect);
    });
    EXPECT_TRUE(MatchesPicture(grid, "DimensionValues", kEveryStroke));
}

TEST(ToolIcons, AreLargeFromAWidthOf35)
{
    Sheet sheet({8, 8});
    // The first argument is the size for small icons and the second that for large ones. With one
    // argument the large size is derived from it, here 8 from 5. The heights of 90 and 20 show
    // that the width alone decides.
    EXPECT_EQ(BaseToolIcon(&sheet.context, {0, 0, 34, 90}).Set(7, 11), 7);
    EXPECT_EQ(BaseToolIcon(&sheet.context, {0, 0, 35, 20}).Set(5), 8);
}

TEST(ToolIcons, AnUnknownTypeDrawsNothingAndLeavesTheStandardPen)
{
    // The casts in both functions let any number through, so the constructors themselves must cope
    // with 70.
    for (const auto paint : {PaintTool, PaintDimension}) {
        Sheet sheet({40, 40});
        paint(70, &sheet.context, {0, 0, 40, 40});
        EXPECT_TRUE(sheet.Ink().isNull());
        EXPECT_EQ(sheet.context.LineWidth(), 1);
    }
}

TEST(ToolIcons, AnExportedFunctionDrawsItsOwnIcon)
{
    const TGTRect<short> rect(0, 0, 40, 40);
    // The number 53 must stay that of the knife in ToolIconType, or this compares two different
    // icons.
    EXPECT_EQ(DrawnOnPage(rect, 1, [&](auto* env) { DrawKnifeToolIcon(nullptr, env, rect); }),
              DrawnOnPage(rect, 1, [&](auto* env) { PaintTool(53, env->Context(), rect); }));
}

TEST(ToolIcons, WithoutSaturationAllAreGrey)
{
    const QScopedValueRollback gray(gIconColorSaturation, 0.0);
    EXPECT_TRUE(IconGrid(int(ToolIconType::count), PaintTool).allGray());
    EXPECT_TRUE(IconGrid(int(DimIconType::count), PaintDimension).allGray());

    Sheet sheet({8, 8});
    // An image takes another way than strokes and fills, so it needs its own check. A blank sheet
    // would be grey too, hence the test for ink.
    BaseToolIcon(&sheet.context).DrawImageInRect(Sheet::Blank({2, 2}, Qt::red), {0, 0, 8, 8});
    EXPECT_TRUE(sheet.image.allGray());
    EXPECT_FALSE(sheet.Ink().isNull());
}

TEST(ToolIcons, AreWrittenAsThePagesOfAFile)
{
    Sheet sheet({8, 8});
    // This lies outside the sheet of 8 by 8, and the pages must not depend on that.
    const TGTRect<short> rect(100, 200, 140, 240);
    const QString folder = TemporaryImageDirectory().toLocalFile();
    ASSERT_TRUE(DimIcon(DimIconType::line, &sheet.context, rect).WriteOutAllIcons());
    EXPECT_EQ(PagesOf(folder + "/DimToolIcons.pdf").size(), 14u);

    ToolIcon icon(ToolIconType::line, &sheet.context, rect);
    ASSERT_TRUE(icon.WriteOutAllIcons());
    // After writing its files the icon must be back on the context it was made with.
    EXPECT_EQ(icon.Context(), &sheet.context);
    const auto pages = PagesOf(folder + "/ToolsIcons.pdf");
    // Stops here on a wrong number, because the grid below takes every fourth page up to 13 * 4 =
    // 52. A new icon changes this count.
    ASSERT_EQ(pages.size(), 63u);
    const QImage grid = IconGrid(14, [&](int number, auto* context, const auto& cell) {
        FernQuartzEnv(context).MyDrawPDFPageInRect(pages[size_t(number) * 4], FernQuartzEnv::PdfBox::Media,
                                                   cell, 0, true);
    });
    EXPECT_TRUE(MatchesPicture(grid, "Pages", kEveryStroke));
}

} // namespace
