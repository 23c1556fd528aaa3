#include "TessagramProTools/Help/HelpWindow.h"

#include "Harness/Pictures.h"
#include "TessagramProTools/Help/HelpPages.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QPainter>

namespace {

TEST(HelpWindow, EveryPageHasItsPicture)
{
    TGDB db;
    const QSize size = HelpPicture::kSize;
    QImage sheet(2 * size.width(), (kNumberOfHelpPages + 1) / 2 * size.height(), QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    for (int page = 0; page < kNumberOfHelpPages; ++page) {
        const HelpWindow window(&db, HelpPage(page));
        QWidget* const view = window.findChild<QWidget*>("sample");
        ASSERT_TRUE(view);
        view->setFixedSize(size);
        painter.drawPixmap(page % 2 * size.width(), page / 2 * size.height(), view->grab());
    }
    painter.end();
    EXPECT_TRUE(MatchesPicture(sheet, "HelpPictures", kEveryStroke));
}

TEST(HelpWindow, APartOfAPictureIsRepaintedInItsPlace)
{
    TGDB db;
    BaseHelpView view(ContentOf(RotateToolHelp).picture);
    view.setDb(&db);
    view.resize(HelpPicture::kSize * 1.5);
    const QRect half(view.width() / 2, 0, view.width() / 2, view.height());
    EXPECT_TRUE(SamePicture(view.grab(half).toImage(), view.grab().toImage().copy(half), "Half"));
}

} // namespace
