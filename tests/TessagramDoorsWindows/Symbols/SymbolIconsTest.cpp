/*
 * Draws the symbol icons and the tool buttons off screen and compares them with stored pictures,
 * or measures where their ink falls. Icons are reached by number through DWIcon, buttons through
 * the segments of their faces. The button pictures depend on the application's palette, which is
 * changed for the drawing and put back afterwards.
 */
#include "../../TessagramPro/Icons/IconGrid.h"
#include "Harness/Pictures.h"
#include "TessagramDoorsWindows/Symbols/DWIcon.h"
#include "TessagramDoorsWindows/Symbols/SymbolButtons.h"

#include <QGuiApplication>
#include <QPalette>
#include <QScopeGuard>
#include <QTemporaryDir>

namespace {

TEST(SymbolIcons, LookRight)
{
    const QImage grid = IconGrid(int(DWIconType::count), [](int number, auto* context, const auto& rect) {
        DWIcon(DWIconType(number), context, rect);
    });
    EXPECT_TRUE(MatchesPicture(grid, "Symbols", kEveryStroke));
}

TEST(SymbolIcons, WallsEndWithTheIconAndUnknownTypesDrawNothing)
{
    // The icon takes x from 40 to 80 on a sheet 120 wide, so lines running over on either side
    // would show up in the ink.
    Sheet sheet({120, 40});
    for (const int unknown : {-1, 37})
        DWIcon(DWIconType(unknown), &sheet.context, {40, 0, 80, 40});
    // This has to come before the door icon is drawn on the same sheet.
    EXPECT_TRUE(sheet.Ink().isNull());
    DrawDoorTlIcon(&sheet.context, {40, 0, 80, 40});
    EXPECT_EQ(sheet.Ink().left(), 40);
    EXPECT_EQ(sheet.Ink().width(), 40);
}

TEST(SymbolIcons, AreWrittenWhereTheCallerSays)
{
    const QTemporaryDir folder;
    Sheet sheet({40, 40});
    DWIcon icon(DWIconType::door, &sheet.context, {0, 0, 40, 40});
    // The folder "missing" does not exist, and the failure is reported by the return value. The
    // icon's own type does not limit the output, which has 37 pages.
    EXPECT_FALSE(icon.WriteOutAllIcons(folder.filePath("missing/Icons.pdf")));
    ASSERT_TRUE(icon.WriteOutAllIcons(folder.filePath("Icons.pdf")));
    EXPECT_EQ(PagesOf(folder.filePath("Icons.pdf")).size(), 37u);
}

QImage AllButtons(QColor window)
{
    // The old palette is captured when the guard is created, so this must stand before setPalette.
    const auto restore =
        qScopeGuard([before = QGuiApplication::palette()] { QGuiApplication::setPalette(before); });
    QGuiApplication::setPalette(QPalette(window));
    Sheet sheet({1440, 48}, window);
    // The buttons are laid out 24 high and drawn at twice that size, which fills the sheet's 48
    // pixels.
    sheet.context.Concat(QTransform::fromScale(2, 2));
    double left = 0;
    for (const ButtonFace& face : {ShingleBtn(), LumberBtn(), ReceptacleBtn(), ReceptacleDirectionBtn(),
                                   ReceptacleSizeBtn(), LightFixtureBtn()}) {
        for (const ButtonSegment& segment : face.segments) {
            sheet.env.DrawPicture(segment.Icon(), {left, 0, face.segmentWidth, 24});
            left += face.segmentWidth;
        }
    }
    return sheet.image.copy();
}

TEST(SymbolButtons, LookRightInLightAndDark)
{
    EXPECT_TRUE(MatchesPicture(AllButtons({236, 236, 236}), "ButtonsLight", kEveryStroke));
    EXPECT_TRUE(MatchesPicture(AllButtons({50, 50, 50}), "ButtonsDark", kEveryStroke));
}

} // namespace
