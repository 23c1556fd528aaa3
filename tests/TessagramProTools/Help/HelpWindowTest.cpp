/*
 * Draws the help pictures of nine tools onto one sheet and compares it with a stored picture, then
 * checks that a partial repaint of such a view matches the same part of a full one.
 */
#include "Harness/Pictures.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/StartUp.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QPainter>

namespace {

struct HelpOfTools : testing::Test
{
    static void SetUpTestSuite() { Fernworks_Initialize(); }

    TGDB db;
};

TEST_F(HelpOfTools, ThatTransformAndRepeatHasAPicture)
{
    constexpr TGToolID kTools[] = {linearMoveToolID,      linearDuplicateToolID,  linearDistributeToolID,
                                   linearRepeatToolID,    kRotateToolID,          radialRepeatToolID,
                                   radialDuplicateToolID, radialDistributeToolID, balloonTextToolID};
    const QSize size = HelpPicture::kSize;
    // Two columns, with the number of rows rounded up: nine tools give (9 + 1) / 2 = 5 rows, and
    // the last cell stays white.
    QImage sheet(2 * size.width(), (std::ssize(kTools) + 1) / 2 * size.height(), QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    for (int number = 0; number < std::ssize(kTools); ++number) {
        const HelpWindow window(&db, {}, FindToolCard(kTools[number])->help);
        QWidget* const view = window.findChild<QWidget*>("sample");
        ASSERT_TRUE(view);
        view->setFixedSize(size);
        // Number 5, for example, goes to column 1 of row 2.
        painter.drawPixmap(number % 2 * size.width(), number / 2 * size.height(), view->grab());
    }
    // Painting has to be finished before the image is read for the comparison.
    painter.end();
    EXPECT_TRUE(MatchesPicture(sheet, "HelpPictures", kEveryStroke));
}

TEST_F(HelpOfTools, RepaintsAPartOfItsPictureInItsPlace)
{
    BaseHelpView view(FindToolCard(kRotateToolID)->help.picture);
    view.setDb(&db);
    view.resize(HelpPicture::kSize * 1.5);
    // The right half is used because its origin is not that of the view: a picture placed by the
    // repainted area instead of the whole view would come out shifted.
    const QRect half(view.width() / 2, 0, view.width() / 2, view.height());
    EXPECT_TRUE(SamePicture(view.grab(half).toImage(), view.grab().toImage().copy(half), "Half"));
}

} // namespace
