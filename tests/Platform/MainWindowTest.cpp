/*
 * Follows which registered window counts as the main one while windows are shown, activated,
 * closed and destroyed, and which widgets take on the common cursor. The steps of the window test
 * build on each other: each expects the state that the one before has left. Two observers record
 * who gains and who loses the role.
 */
#include "Platform/MainWindow.h"

#include "Platform/Input/Cursor.h"
#include "Platform/NotificationCenter.h"

#include <gmock/gmock.h>

#include <QApplication>
#include <QWidget>

#include <memory>

using testing::ElementsAre;
using testing::IsEmpty;
namespace MainWindow = Platform::MainWindow;

TEST(MainWindow, IsTheDrawingWindowThatWasActiveLast)
{
    auto plan = std::make_unique<QWidget>(), detail = std::make_unique<QWidget>();
    QWidget palette;
    std::vector<std::pair<std::string, const void*>> heard;
    const auto note = [&](const char* what) {
        return [&heard, what](const Platform::Notification& event) { heard.push_back({what, event.sender}); };
    };
    // The handles must be kept, since an observer ends with its handle.
    const auto gained =
        Platform::NotificationCenter::Default().Observe(MainWindow::kDidBecomeMainNotification, note("main"));
    const auto lost =
        Platform::NotificationCenter::Default().Observe(MainWindow::kDidResignMainNotification, note("not"));

    MainWindow::Register(*plan);
    MainWindow::Register(*detail);
    // Registering is not enough: a window that has not been shown cannot be the main one.
    EXPECT_EQ(MainWindow::Current(), nullptr);
    plan->show();
    detail->show();
    EXPECT_THAT(MainWindow::FrontToBack(), ElementsAre(detail.get(), plan.get()));

    plan->activateWindow();
    palette.show();
    // The palette is active but not registered, so plan keeps the role.
    palette.activateWindow();
    QApplication::processEvents();
    EXPECT_TRUE(palette.isActiveWindow());
    EXPECT_EQ(MainWindow::Current(), plan.get());

    heard.clear();
    plan->close();
    // The old window resigns before the next one takes over.
    EXPECT_THAT(heard, ElementsAre(std::pair("not", plan.get()), std::pair("main", detail.get())));
    // An activation that arrives after closing must not bring the window back.
    QEvent late(QEvent::WindowActivate);
    QApplication::sendEvent(plan.get(), &late);
    EXPECT_EQ(MainWindow::Current(), detail.get());
    detail.reset();
    EXPECT_THAT(MainWindow::FrontToBack(), IsEmpty());
}

TEST(Cursor, ShowsOnCanvasesOnly)
{
    QWidget canvas, button;
    Platform::AddCanvasForCursor(canvas);
    Platform::SetCursor(Qt::CrossCursor);
    EXPECT_EQ(Platform::CurrentCursor().shape(), Qt::CrossCursor);
    EXPECT_EQ(canvas.cursor().shape(), Qt::CrossCursor);
    EXPECT_EQ(button.cursor().shape(), Qt::ArrowCursor);
    {
        QWidget closed;
        Platform::AddCanvasForCursor(closed);
        EXPECT_EQ(closed.cursor().shape(), Qt::CrossCursor);
    }
    // By now the canvas called closed is destroyed, and setting the cursor must pass over it.
    Platform::SetCursor(Qt::ArrowCursor);
    EXPECT_EQ(canvas.cursor().shape(), Qt::ArrowCursor);
}
