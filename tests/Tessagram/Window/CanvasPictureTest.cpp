/*
 * Checks a picture of a canvas that is painted in pieces against a formula for its pixels. Show
 * tells the picture which view and size are wanted, Refresh has stale parts painted until a
 * deadline, and Shown draws the result into an image that IsUpToDate compares with Ink pixel by
 * pixel. Painting and comparison read the same view and edition, so after a change old pixels
 * count as wrong until they are painted again. Show has to follow a change of view or size and
 * come before Refresh.
 */
#include "Tessagram/Window/CanvasPicture.h"

#include <gtest/gtest.h>

#include <QPainter>

#include <random>

namespace {

/// A drawing in which the color of each pixel depends on its position, the zoom and the edition.
class CanvasPictureTest : public testing::Test
{
protected:
    static QRgb Ink(const QPoint& place, double scale, int edition)
    {
        // The opaque alpha matches what QImage::pixel returns for an RGB32 image, and the mask
        // keeps negative positions within 24 bits.
        return 0xFF000000 |
               ((place.x() * 7 + place.y() * 131 + int(scale * 1000) * 17 + edition * 4099) & 0xFFFFFF);
    }

    /// Sets `painted` to the area that was painted.
    void Refresh(QDeadlineTimer deadline = QDeadlineTimer::Forever)
    {
        painted = {};
        picture.Refresh(
            [this](QImage& piece, const QPoint& corner) {
                for (int y = 0; y < piece.height(); ++y) {
                    auto* const row = reinterpret_cast<QRgb*>(piece.scanLine(y));
                    for (int x = 0; x < piece.width(); ++x)
                        row[x] = Ink(corner + QPoint(x, y), view.Scale(), edition);
                }
                painted += QRect(corner, piece.size());
            },
            deadline);
    }

    void Show() { picture.Show(view, size); }

    QImage Shown() const
    {
        QImage screen(size, QImage::Format_RGB32);
        // Red gives away pixels that Draw leaves untouched.
        screen.fill(Qt::red);
        QPainter painter(&screen);
        painter.translate(-view.Origin());
        picture.Draw(painter, {view.Origin(), size});
        return screen;
    }

    bool IsUpToDate() const
    {
        const QImage shown = Shown();
        for (int y = 0; y < shown.height(); ++y) {
            for (int x = 0; x < shown.width(); ++x) {
                if (shown.pixel(x, y) != Ink(view.Origin() + QPoint(x, y), view.Scale(), edition))
                    return false;
            }
        }
        return true;
    }

    static int Area(const QRegion& region)
    {
        int area = 0;
        // The rectangles of a QRegion do not overlap, so no pixel is counted twice.
        for (const QRect& rect : region)
            area += rect.width() * rect.height();
        return area;
    }

    CanvasPicture picture{Qt::white};
    CanvasView view;
    QSize size{300, 200};
    int edition = 0;
    QRegion painted;
};

} // namespace

TEST_F(CanvasPictureTest, ShowsTheWholeViewAfterAnyChange)
{
    std::mt19937 random(5);
    const auto number = [&](double least, double most) {
        return std::uniform_real_distribution<double>(least, most)(random);
    };
    // As 5 and 3 have no common factor, each kind of change is followed once in 15 steps by a
    // refresh that is cut short, and otherwise by a full one.
    for (int step = 0; step < 300; ++step) {
        switch (step % 5) {
        case 0:
            // Dividing by the zoom keeps the shift within 90 points on the screen, so old and new
            // views often overlap.
            view.topLeft += TGPoint(number(-90, 90), number(-90, 90)) / view.zoom;
            break;
        case 1:
            view.zoom *= number(0.7, 1.4);
            break;
        case 2:
            size = {int(number(1, 400)), int(number(1, 400))};
            break;
        case 3:
            view.pixelRatio = std::array{1.0, 1.25, 1.5, 2.0}[random() % 4];
            break;
        case 4:
            ++edition;
            // The picture cannot notice a new edition by itself, unlike a new view or size passed
            // to Show.
            picture.InvalidateAll();
            break;
        }
        Show();
        if (step % 3 == 0) {
            Refresh(QDeadlineTimer(0)); // the next change comes before everything is painted
            continue;
        }
        Refresh();
        ASSERT_TRUE(IsUpToDate()) << "step " << step;
    }
}

TEST_F(CanvasPictureTest, PaintsOnlyWhatChangedAndWhatCameIntoView)
{
    constexpr int kCell = 32;
    Show();
    Refresh();
    Show();
    Refresh();
    EXPECT_TRUE(painted.isEmpty());

    view.topLeft.v += 50;
    Show();
    Refresh();
    EXPECT_GT(Area(painted), 0);
    // The limit is (300 + 64) * (50 + 32) = 29848 pixels, about half of the view's 60000, so
    // painting everything again would fail.
    EXPECT_LE(Area(painted), (size.width() + 2 * kCell) * (50 + kCell));
    EXPECT_TRUE(IsUpToDate());

    picture.Invalidate(TGRect(10, 60, 12, 62), view);
    picture.Invalidate(TGRect(250, 200, 252, 202), view);
    Refresh();
    EXPECT_TRUE(painted.contains(QPoint(11, 61)));
    EXPECT_TRUE(painted.contains(QPoint(251, 201)));
    // Each small rectangle may touch four cells at a corner. Painting the area that spans both,
    // about 240 by 140, would exceed these 8192 pixels.
    EXPECT_LE(Area(painted), 2 * 4 * kCell * kCell);

    // These coordinates do not fit an int, so they have to be limited to the view before they
    // become pixels.
    picture.Invalidate(TGRect(-1e308, -1e308, 1e308, 1e308), view);
    Refresh();
    EXPECT_TRUE(painted.contains(QRect(view.Origin(), size)));
    picture.Invalidate(TGRect(1e9, 0, 2e9, 1e9), view);
    EXPECT_TRUE(picture.Stale().isEmpty());
}

TEST_F(CanvasPictureTest, IsPaintedInAsFewPiecesAsTheTimeAllows)
{
    size = {400, 2000};
    Show();
    int pieces = 0;
    picture.Refresh([&pieces](QImage&, const QPoint&) { ++pieces; }, QDeadlineTimer(60'000));
    EXPECT_EQ(pieces, 2) << "one shows the pace";
}

TEST_F(CanvasPictureTest, ShowsWhatWasThereBeforeWhilePaintingTakesLong)
{
    size = {400, 2000};
    picture.Show(view, size);
    picture.Refresh(
        [](QImage& piece, const QPoint& corner) {
            piece.fill(Qt::blue);
            // The green ends at row 1000 of the canvas, wherever the piece begins.
            QPainter(&piece).fillRect(0, 0, piece.width(), 1000 - corner.y(), Qt::green);
        },
        QDeadlineTimer::Forever);
    view.zoom = 0.5;
    picture.Show(view, size);
    EXPECT_TRUE(picture.IsBetterPutOff(std::chrono::nanoseconds(1)));
    Refresh(QDeadlineTimer(0));

    EXPECT_FALSE(picture.IsBetterPutOff(std::chrono::nanoseconds(1))) << "only the first picture may wait";
    EXPECT_FALSE(painted.isEmpty());
    EXPECT_FALSE(picture.Stale().isEmpty());
    const QImage shown = Shown();
    // At half the zoom the old picture is 200 pixels wide and its green ends at row 500.
    EXPECT_EQ(shown.pixelColor(100, 400), Qt::green);
    EXPECT_EQ(shown.pixelColor(100, 600), Qt::blue);
    EXPECT_EQ(shown.pixelColor(300, 600), Qt::white); // was not visible before

    // Even with an expired deadline a refresh has to make some progress, or this would run out of
    // frames.
    for (int frame = 0; frame < 100 && !picture.Stale().isEmpty(); ++frame)
        Refresh(QDeadlineTimer(0));
    EXPECT_TRUE(IsUpToDate());
}

TEST_F(CanvasPictureTest, KeepsWhatWasPaintedWhileTheUserZoomsOut)
{
    size = {400, 2000};
    const auto zoomTo = [this](double zoom) {
        view.zoom = zoom;
        Show();
    };
    zoomTo(1);
    Refresh();
    zoomTo(0.5);
    Refresh(QDeadlineTimer(0)); // the first rows
    // Column 150 at zoom 0.25 is column 600 at zoom 1, beyond the first picture's 400, so its
    // color can come only from the rows painted at 0.5.
    for (const auto& [zoom, place] : {std::pair(0.25, QPoint(150, 4)), {0.5, {300, 8}}}) {
        zoomTo(zoom);
        picture.FillMissing();
        EXPECT_NE(Shown().pixelColor(place), Qt::white) << zoom;
        EXPECT_EQ(Shown().pixelColor(place.x(), 1900), Qt::white) << zoom;
    }

    zoomTo(1);
    Refresh();
    for (const double zoom : {2.0, 1.8}) { // the picture of the whole fills the view
        zoomTo(zoom);
        picture.FillMissing();
    }
    // Row 1900 at zoom 1.8 is row 1055 at zoom 1. The view at zoom 2 ended at row 1000, so its
    // enlarged copy is not enough.
    EXPECT_NE(Shown().pixelColor(100, 1900), Qt::white);
}

TEST_F(CanvasPictureTest, WhatIsNotPaintedYetLooksLikeTheEmptySheetOnItsDesk)
{
    picture.SetBlank(Qt::white, {0, 0, 100, 100}, Qt::darkGray);
    // The sheet's edge moves with the zoom: at 2 it lies at column 200, between the samples at 180
    // and 220.
    for (const double zoom : {1, 2}) {
        view.zoom = zoom;
        Show();
        picture.FillMissing();
        EXPECT_EQ(Shown().pixelColor(QPointF(90 * zoom, 50).toPoint()), Qt::white);
        EXPECT_EQ(Shown().pixelColor(QPointF(110 * zoom, 50).toPoint()), Qt::darkGray);
    }
}
