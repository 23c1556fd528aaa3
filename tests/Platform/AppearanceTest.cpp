#include "Platform/Appearance.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QBackingStore>
#include <QPalette>
#include <QScreen>
#include <QWidget>
#include <QWindow>

TEST(Appearance, HintsCanBeReadWhereTheDesktopForgetsThem)
{
    Platform::KeepHintsReadable();
    QPalette dark(QColor(60, 60, 60), QColor(48, 48, 48));
    dark.setColor(QPalette::Base, QColor(30, 30, 30));
    dark.setColor(QPalette::Text, Qt::white);
    dark.setColor(QPalette::PlaceholderText, QColor(0, 0, 0, 128));
    QApplication::setPalette(dark);
    QCoreApplication::processEvents();
    EXPECT_EQ(QApplication::palette().color(QPalette::PlaceholderText).rgb(), QColor(Qt::white).rgb());
    EXPECT_EQ(QApplication::palette().color(QPalette::Base), QColor(30, 30, 30));

    dark.setColor(QPalette::PlaceholderText, Qt::yellow);
    QApplication::setPalette(dark);
    QCoreApplication::processEvents();
    EXPECT_EQ(QApplication::palette().color(QPalette::PlaceholderText), QColor(Qt::yellow));
}

TEST(Appearance, WindowsFollowTheScaleOfTheirScreen)
{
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
    for (const auto& [size, expected] :
         {std::pair(QSize(200, 150), QSize(200, 150)), {{50, 75}, {100, 100}}}) {
        onScreen.installEventFilter(&silence);
        onScreen.resize(size);
        QCoreApplication::processEvents();
        onScreen.removeEventFilter(&silence);
        emit window.screen()->logicalDotsPerInchChanged(96);
        QCoreApplication::processEvents();
        EXPECT_EQ(window.size(), expected);
        EXPECT_EQ(onScreen.size(), expected);
        EXPECT_EQ(window.backingStore()->size(), expected);
    }
}
