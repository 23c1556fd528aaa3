#include "Platform/Appearance.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QPalette>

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
