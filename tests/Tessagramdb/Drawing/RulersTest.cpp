/*
 * Draws rulers and grid for a range of units, zooms, scales and zero points and compares them with
 * a stored picture. Canvas puts one window together from three separate pages: the ruler across,
 * the ruler down and the grid between them. Other tests check that the grid does not depend on the
 * palette and that new drawings take their units from the default locale. Palette and locale
 * belong to the whole process, so they are put back after use.
 */
#include "Harness/Pictures.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/DrawingPage.h"

#include <QApplication>
#include <QPainter>
#include <QPalette>

#include <gtest/gtest.h>

namespace {

struct Row
{
    EUnits units;
    EAccuracy accuracy;
    double zoom;
    double scale;
    TGPoint zero;
    bool axisFlipped;
};

constexpr Row kRows[] = {
    {kFractionalInches, 4, 1, 1, {0, 0}, false},
    {kFeetAndInches, 4, 0.4, 48, {30, 20}, false},
    {kCentimetres, 2, 0.5, 1, {0, 0}, false},
    {kMillimetres, 0, 4, 1, {10, 10}, true},
    {kInches, 3, 1, 1, {0, 0}, false},
    {kMetres, 2, 1, 50, {100, 60}, true},
    {kMillimetres, 3, 1, 1 / 3.0, {0, 0}, false},
    {kFractionalInches, 4, 1, 0.1, {0, 0}, false},
};

/// A canvas with its rulers, scrolled a little.
QImage Canvas(const Row& row)
{
    TGDB db;
    TGUnitRecord units(row.units, row.accuracy);
    db.SetDefaultUnits(units);
    db.SetDefaultDrawingScale(row.scale);
    db.SetZoom(row.zoom);
    db.SetVerticalAxisFlipped(row.axisFlipped);
    db.SetDrawingSize({2000, 2000});
    RulerRec& ruler = *db.GetRuler();
    ruler.SetZeroPt(row.zero);

    // In view pixels. The pages measure 283 and 163 along the rulers, which leaves 17 of the 300
    // by 180 canvas for each ruler.
    const TGPoint scrolled(-20, -15);
    const TGRect across(scrolled.h, 0, scrolled.h + 283, RulerHeight());
    const TGRect down(0, scrolled.v, RulerWidth(), scrolled.v + 163);
    const auto onGray = [](TGStrokeworks* env, const TGRect& bounds) {
        env->SetFillColor(Platform::Color::Gray(0.9375));
        env->FillRect(bounds);
    };
    QImage canvas(300, 180, QImage::Format_ARGB32_Premultiplied);
    canvas.fill(Qt::white);
    QPainter painter(&canvas);
    painter.drawImage(int(RulerWidth()), 0, DrawnOnPage(across, 1, [&](TGStrokeworks* env) {
                          onGray(env, across);
                          ruler.DrawHRuler(env, across);
                      }));
    painter.drawImage(0, int(RulerHeight()), DrawnOnPage(down, 1, [&](TGStrokeworks* env) {
                          onGray(env, down);
                          ruler.DrawVRuler(env, down);
                      }));
    // The grid is drawn in drawing units, so view pixels are divided by the zoom: at 0.4 the left
    // edge is -20 / 0.4 = -50, and the page comes out 283 pixels wide again.
    const TGRect area(scrolled.h / row.zoom, scrolled.v / row.zoom, (scrolled.h + 283) / row.zoom,
                      (scrolled.v + 163) / row.zoom);
    painter.drawImage(int(RulerWidth()), int(RulerHeight()),
                      DrawnOnPage(area, row.zoom, [&](TGStrokeworks* env) { db.DrawGrid(env, area); }));
    return canvas;
}

} // namespace

TEST(Rulers, FollowUnitsZoomAndZeroPoint)
{
    // Two columns and four rows of canvases cover the image completely, so it needs no fill. Index
    // 5 goes to (300, 360).
    QImage all(600, 720, QImage::Format_ARGB32_Premultiplied);
    QPainter painter(&all);
    for (int i = 0; i < int(std::size(kRows)); ++i)
        painter.drawImage(i % 2 * 300, i / 2 * 180, Canvas(kRows[i]));
    painter.end();
    EXPECT_TRUE(MatchesPicture(all, "Rulers"));
}

TEST(Rulers, TheGridIsAsPaleOnAWhiteSheetInDarkWindows)
{
    TGDB db;
    const TGRect area(0, 0, 100, 100);
    const auto grid = [&] {
        return DrawnOnPage(area, 1, [&](TGStrokeworks* env) { db.DrawGrid(env, area); });
    };
    const QPalette light = QApplication::palette();
    const QImage inLightWindow = grid();
    QApplication::setPalette(QPalette(Qt::black));
    const QImage inDarkWindow = grid();
    QApplication::setPalette(light);
    EXPECT_TRUE(SamePicture(inDarkWindow, inLightWindow, "grid"));
}

TEST(Rulers, NewDrawingsCountAsTheCountryDoes)
{
    const QLocale before;
    for (const auto& [country, units] :
         {std::pair{"de_DE", kCentimetres}, {"en_GB", kCentimetres}, {"en_US", kFeetAndInches}}) {
        // A drawing picks its units while it is made, so the locale has to be set first.
        QLocale::setDefault(QLocale(country));
        EXPECT_EQ(TGDB().DefaultUnits().Units(), units) << country;
    }
    QLocale::setDefault(before);
}
