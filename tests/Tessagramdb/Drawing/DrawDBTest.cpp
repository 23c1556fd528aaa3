/*
 * Draws databases, selections and page breaks on white pages and reads the pixels back. Squares
 * without outlines make edges easy to find, and RedIn turns a row of pixels into the range that is
 * red. Tests that change global state, such as the printing flag or the dimension settings, hold a
 * guard that puts it back for the tests that follow.
 */
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGPrinting.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/DrawSelection.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <gmock/gmock.h>

#include <QScopeGuard>
#include <QScopedValueRollback>

using testing::ElementsAre;

namespace {

constexpr QRectF kPage(0, 0, 100, 100);

// Adds a square of 20 units without outline, from 20 to 40 vertically. The pointer leads to the
// object in the list, so changes made through it appear in the next drawing.
TGObject* AddSquare(TGDB& db, double left, const TGSharedResource<TGColor>& color)
{
    TGObject square(TGObjectType::rect);
    square.SetDataRect(TGRect(left, 20, left + 20, 40));
    square.SetFillPattern(kBlackPat());
    square.SetFillColor(color);
    square.SetPenPattern(kNonePat());
    return db.CurrentList().Append(&db, square);
}

QImage Drawn(TGDB& db)
{
    return DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) { db.DrawDB(env); });
}

/// Where red starts and ends in this row.
std::pair<int, int> RedIn(const QImage& image, int row)
{
    // The end is exclusive, so a square from 10 to 30 gives {10, 30}. Without red the result is
    // {-1, 0}. Only pure red counts, not a blended edge.
    int first = -1, last = -1;
    for (int x = 0; x < image.width(); ++x)
        if (image.pixelColor(x, row) == QColor(Qt::red))
            last = x, first = first < 0 ? x : first;
    return {first, last + 1};
}

} // namespace

TEST(DrawDB, TranslucentLayersPrintGreyWhereTheUserWantsThat)
{
    TGDB db;
    db.SetUndo();
    AddSquare(db, 10, kRedColor());
    AddSquare(db, 20, kRedColor())->SetPenPattern(kBlackPat());
    db.CurrentLayer()->SetAlpha(0.5);
    EXPECT_EQ(Drawn(db).pixelColor(15, 30), QColor(255, 128, 128));
    // Column 25 is in both squares. Blending them one after the other would leave 64 of green and
    // blue instead of 128.
    EXPECT_EQ(Drawn(db).pixelColor(25, 30), QColor(255, 128, 128)); // not darker where they overlap

    SetPrinting(true);
    const auto printed = qScopeGuard([] { SetPrinting(false); });
    const QScopedValueRollback gray(TGObject::gEnableLayerGrayPatForTrans, true);
    const QImage print = Drawn(db);
    // In print the fill is left out, but the outline of the second square, whose top edge is at
    // row 20, remains.
    EXPECT_EQ(print.pixelColor(15, 30), QColor(Qt::white));
    EXPECT_LT(qGray(print.pixel(30, 20)), 255);

    db.CurrentLayer()->SetPrintable(false);
    EXPECT_EQ(Drawn(db), DrawnOnPage(kPage, 1, [](TGStrokeworks*) {}));
}

TEST(DrawDB, OnAGreyLayerTextsAndNumbersAreAsPaleAsLines)
{
    std::vector<TGObject> inked;
    TGObject& text = inked.emplace_back();
    CreateTextObject(u"MM"_qs, 40, true, false, 0, {10, 20}, text);
    TGObject& dimension = inked.emplace_back(TGObjectType::dimLine);
    dimension.SetLine({{0, 50}, {100, 50}});
    dimension.SetTextFont(Platform::Font::User(40).WithTraits(Platform::Font::Bold));
    dimension.SetTextSize(40);
    DimLine(nullptr, dimension, TGUnitRecord(kMillimetres, 0));
    dimension.SetTextRect({10, 60, 90, 100}); // beside the line
    TGObject& labeled = inked.emplace_back(TGObjectType::rect);
    // The outline lies far outside the page, but the middle is at (50, 50), so only the area label
    // can darken a pixel.
    labeled.SetDataRect({-500, -500, 600, 600});
    labeled.SetFillPattern(kNonePat());
    TGLiveArea label(kSquareMillimetres, 0);
    label.SetTextFont(Platform::Font::User(40).WithTraits(Platform::Font::Bold));
    label.SetTextSize(40);
    label.SetShowArea(true);
    labeled.SetLiveArea(TGSharedResource<TGLiveArea>(label));
    for (const TGObject& object : inked) {
        SCOPED_TRACE(qPrintable(object.ObjectName()));
        TGDB db;
        db.CurrentList().Append(&db, object);
        // Large bold letters cover some pixels completely, so the darkest one shows the ink itself
        // and not a smoothed edge: 0 for black, about 128 on a grey layer.
        const auto darkest = [&db] {
            const QImage page = Drawn(db);
            int value = 255;
            for (int y = 0; y < page.height(); ++y)
                for (int x = 0; x < page.width(); ++x)
                    value = std::min(value, qGray(page.pixel(x, y)));
            return value;
        };
        EXPECT_EQ(darkest(), 0);
        db.CurrentLayer()->SetGray(true);
        EXPECT_NEAR(darkest(), 128, 2);
    }
}

TEST(DrawDB, DimensionsReadAsTheirOwnDrawingSaysWhicheverIsInFront)
{
    TGDB db;
    TGObject upright(TGObjectType::dimLine);
    upright.SetLinePts({50, 10}, {50, 90});
    upright.SetDimFlag(TGDimensionDataRef::rotatedText, true);
    upright.SetDimText("7");
    upright.SetTextRect({40, 40, 60, 60});
    db.CurrentList().Append(&db, upright);
    const QScopedValueRollback inFront(gDimSettings);
    std::vector<QImage> seen;
    for (const short reading : {1, 2}) {
        // These settings stand for another drawing in front. The picture must come from the
        // database's own, so both values have to give the same one.
        gDimSettings.SetVertTxtJust(reading);
        seen.push_back(Drawn(db));
    }
    EXPECT_EQ(seen[0], seen[1]);
}

TEST(DrawDB, FeedbackShowsTheSelectionWhereItWouldLand)
{
    TGDB db;
    db.SetUndo();
    AddSquare(db, 10, kRedColor())->Select();
    AddSquare(db, 60, kRedColor());
    const auto shown = [&](auto draw) { return RedIn(DrawnOnPage(kPage, 1, draw), 30); };
    EXPECT_EQ(shown([&](TGStrokeworks* env) { DrawSelection(env, &db); }), std::pair(10, 30));
    EXPECT_EQ(shown([&](TGStrokeworks* env) { DrawOffsetSelection(env, &db, {10, 0}); }), std::pair(20, 40));
    // 50 units are stretched to 100 horizontally, so 10 to 30 becomes 20 to 60; the height stays,
    // and row 30 still crosses the square.
    EXPECT_EQ(shown([&](TGStrokeworks* env) {
                  DrawMappedSelection(env, &db, TGRect(0, 0, 50, 50), TGRect(0, 0, 100, 50));
              }),
              std::pair(20, 60));
    // Offset and mapped drawing must not have moved the objects themselves.
    EXPECT_EQ(shown([&](TGStrokeworks* env) { DrawSelection(env, &db); }), std::pair(10, 30));
    db.CurrentLayer()->SetLocked(true);
    EXPECT_EQ(shown([&](TGStrokeworks* env) { DrawSelection(env, &db); }).first, -1);
}

TEST(DrawDB, PageBreaksLieWherePrintedPagesBegin)
{
    constexpr double kZoom = 0.1;
    TGDB db;
    const TGPoint page = db.PrintableSize();
    db.SetDrawingSize(page * TGPoint(2.5, 1));
    const TGRect drawing = db.DrawingRect();
    // The row at half height crosses only the vertical breaks. A break must colour a single
    // column, or it would be found twice.
    const auto breaks = [&] {
        const QImage image =
            DrawnOnPage(QRectF(-50, -50, drawing.Width() + 100, drawing.Height() + 100), kZoom,
                        [&](TGStrokeworks* env) { db.DrawPageBreaks(env, TGRect(-50, -50, 1e5, 1e5)); });
        std::vector<int> found;
        for (int x = 0; x < image.width(); ++x)
            if (image.pixelColor(x, image.height() / 2) != QColor(Qt::white))
                found.push_back(x);
        return found;
    };
    const auto at = [&](double pages) {
        return testing::AllOf(testing::Ge((50 + pages * page.h) * kZoom - 1.5),
                              testing::Le((50 + pages * page.h) * kZoom + 1.5));
    };
    EXPECT_THAT(breaks(), ElementsAre(at(0), at(1), at(2), at(2.5)));

    QVariantMap& options = db.PrintInfo().dictionary;
    const QScopedValueRollback before(options);
    // An overlap of 0.3 lets each page advance by 0.7. The one that begins at 1.4 ends at 2.4,
    // short of 2.5, so another begins at 2.1.
    TGPrinting::SetPageOverlap(options, 0.3 * page.h);
    EXPECT_THAT(breaks(), ElementsAre(at(0), at(0.7), at(1.4), at(2.1), at(2.5)));
    TGPrinting::SetSinglePage(options, true);
    EXPECT_THAT(breaks(), ElementsAre(at(0), at(2.5)));
}
