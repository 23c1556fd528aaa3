/*
 * Checks how palettes and windows are corrected after the desktop changes them. The palette test
 * sets application palettes and lets the event loop run before it reads them back. The window
 * tests emit the screen's geometryChanged signal by hand to stand for a change of scale, then
 * compare the sizes that result.
 */
#include "Platform/Appearance.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QBackingStore>
#include <QDialog>
#include <QPalette>
#include <QScreen>
#include <QVBoxLayout>
#include <QWidget>
#include <QWindow>

TEST(Appearance, HintsCanBeReadWhereTheDesktopForgetsThem)
{
    Platform::KeepHintsReadable();
    QPalette dark(QColor(60, 60, 60), QColor(48, 48, 48));
    dark.setColor(QPalette::Base, QColor(30, 30, 30));
    dark.setColor(QPalette::Text, Qt::white);
    // Half-transparent black can hardly be seen on the dark base, so the text colour is expected
    // in its place.
    dark.setColor(QPalette::PlaceholderText, QColor(0, 0, 0, 128));
    QApplication::setPalette(dark);
    QCoreApplication::processEvents();
    // rgb() leaves out the alpha, so the hint may still be translucent.
    EXPECT_EQ(QApplication::palette().color(QPalette::PlaceholderText).rgb(), QColor(Qt::white).rgb());
    EXPECT_EQ(QApplication::palette().color(QPalette::Base), QColor(30, 30, 30));

    // A hint colour that is readable on the base must be kept.
    dark.setColor(QPalette::PlaceholderText, Qt::yellow);
    QApplication::setPalette(dark);
    QCoreApplication::processEvents();
    EXPECT_EQ(QApplication::palette().color(QPalette::PlaceholderText), QColor(Qt::yellow));
}

TEST(Appearance, WindowsFollowTheScaleOfTheirScreen)
{
    // Swallows resize events on their way to the window, so that the widget keeps its old size
    // while the window has the new one.
    struct : QObject
    {
        bool eventFilter(QObject*, QEvent* event) override { return event->type() == QEvent::Resize; }
    } silence; // as when the desktop changes the scale

    Platform::FollowScaleOfScreen();
    QWidget window;
    window.setMinimumSize(100, 100);
    window.resize(400, 300);
    window.show();
    QCoreApplication::processEvents();
    QWindow& onScreen = *window.windowHandle();
    // The second size is below the minimum of 100 by 100, so widget, window and backing store must
    // all grow to that minimum.
    for (const auto& [size, expected] :
         {std::pair(QSize(200, 150), QSize(200, 150)), {{50, 75}, {100, 100}}}) {
        onScreen.installEventFilter(&silence);
        onScreen.resize(size);
        QCoreApplication::processEvents();
        onScreen.removeEventFilter(&silence);
        emit window.screen()->geometryChanged({}); // Qt 6.4 and 6.8 both send it
        QCoreApplication::processEvents();
        EXPECT_EQ(window.size(), expected);
        EXPECT_EQ(onScreen.size(), expected);
        EXPECT_EQ(window.backingStore()->size(), expected);
    }
}

TEST(Appearance, DialogsFitTheScreenAfterItsScaleHasChanged)
{
    struct Page : QWidget
    {
        int height = 600; // scrolls on lower screens
        QSize minimumSizeHint() const override { return {100, height}; }
    };
    Platform::FollowScaleOfScreen();
    QDialog dialog;
    auto* const page = new Page;
    (new QVBoxLayout(&dialog))->addWidget(page);
    dialog.show();
    dialog.resize(200, 300); // in the pixels of the new scale
    // The page asks for 600, so the requested height of 300 cannot be reached yet.
    EXPECT_GE(dialog.height(), 600);
    page->height = 250;
    // Nothing calls updateGeometry() for the lower hint, so the signal is what has to make 300
    // possible.
    emit dialog.screen()->geometryChanged({});
    dialog.resize(200, 300);
    EXPECT_EQ(dialog.height(), 300);
}
