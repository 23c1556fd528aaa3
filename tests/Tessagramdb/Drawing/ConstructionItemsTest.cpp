/*
 * Draws construction items on small white pages and measures the pixels they change. Items are
 * drawn at several zooms, because their sizes are given in screen pixels while positions and
 * bounds are in drawing units. The last test needs no page and watches the list of custom drawers.
 */
#include "Tessagramdb/Drawing/ConstructionItems.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DrawingPage.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

const Platform::Color kBlue(0, 0, 1);

/// The pixels that an item changes, on a page of 40 × 40 pixels around `middle`.
QRect Inked(const TGConstructionItem& item, const TGPoint& middle, double zoom)
{
    // The rectangle is made from its middle and half its sides: at zoom 4 it reaches 5 units each
    // way, which is 40 pixels across.
    const TGRect page(middle, 20 / zoom, 20 / zoom);
    const QImage picture = DrawnOnPage(page, zoom, [&](TGStrokeworks* env) { item.Draw(env, zoom); });
    QRect inked;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (picture.pixelColor(x, y) != Qt::white)
                inked |= QRect(x, y, 1, 1);
    return inked;
}

} // namespace

TEST(ConstructionItems, KeepTheirSizeOnScreen)
{
    const TGPoint point(100, 50);
    const struct
    {
        std::shared_ptr<TGConstructionItem> item;
        int size; // including the line caps
    } cases[] = {{TGConstructionPoint(point).Copy(), 10},
                 {TGConstructionTick(point).Copy(), 12},
                 {TGConstructionTick(point, 8, 2, kBlue, 0.5).Copy(), 18},
                 {TGConstructionSnapMark(point).Copy(), 14},
                 {TGConstructionHandle(point, 6).Copy(), 6}};
    for (const auto& c : cases)
        for (const double zoom : {1.0, 4.0}) {
            const QRect inked = Inked(*c.item, point, zoom);
            EXPECT_EQ(inked.size(), QSize(c.size, c.size)) << zoom;
            // The sizes are even, so 10 pixels cover columns 15 to 24, whose rounded middle is 19.
            EXPECT_EQ(inked.center(), QPoint(19, 19)) << zoom;
            TGRect bounds = c.item->Bounds(zoom);
            bounds.Offset(-point);
            EXPECT_GE(bounds.Width() * zoom, c.size);
            EXPECT_EQ(bounds.MidPt(), TGPoint());
        }
}

TEST(ConstructionItems, LinesAreAsWideAsAskedOnScreen)
{
    const TGConstructionLine line({100, 50}, {110, 50}, 2, kBlue);
    // 2 pixels at zoom 4 are 0.5 units, added on every side.
    EXPECT_EQ(line.Bounds(4), TGRect(99.5, 49.5, 110.5, 50.5));
    // 10 units at zoom 2 are 20 pixels, and the caps add one at each end.
    EXPECT_EQ(Inked(line, {105, 50}, 2).size(), QSize(22, 2));
    EXPECT_EQ(TGConstructionLine(TGLine({100, 50}, {110, 50})).Color(), TGUserDefaults::GuidelineColor());
}

TEST(ConstructionItems, ObjectsAreShownUnselectedAndRed)
{
    TGObject line(TGObjectType::line);
    line.SetLinePts({95, 50}, {105, 50});
    line.SetLineWidth(2);
    line.Select();
    const auto colorAt = [&](const TGConstructionItem& item) {
        return DrawnOnPage({90, 45, 20, 10}, 1, [&](TGStrokeworks* env) { item.Draw(env, 1); })
            .pixelColor(10, 5);
    };
    // The pixel looked at lies on the middle of the line, at (100, 50).
    EXPECT_EQ(colorAt(TGConstructionTGObject(line)), Qt::red);
    EXPECT_EQ(colorAt(TGConstructionTGObject(line, true)), Qt::black);
    EXPECT_TRUE(line.Selected());
}

TEST(ConstructionItems, CustomDrawersAreListedWhileTheyLive)
{
    CustomDrawFO first;
    auto second = std::make_unique<CustomDrawFO>();
    CustomDrawFO third;
    EXPECT_THAT(GetCustomDrawList(), ElementsAre(&first, second.get(), &third));
    // Removing one from the middle must leave the order of the others.
    second.reset();
    EXPECT_THAT(GetCustomDrawList(), ElementsAre(&first, &third));
}
