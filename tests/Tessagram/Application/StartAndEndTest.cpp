/*
 * Takes the program through one whole life in a single test: start it, close a drawing, quit with
 * Ctrl+Q and look at what is left on disk. The steps build on each other, because the files
 * checked after exec() come from the closing and quitting before it.
 */
#include "Tessagram/Application/StartAndEnd.h"

#include "BMUtilities/ApplicationFiles.h"
#include "Harness/EventPlayer.h"
#include "Platform/Defaults.h"
#include "Platform/MainWindow.h"
#include "Platform/TemporaryFolder.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QDir>
#include <QMainWindow>
#include <QMenuBar>
#include <QPointer>
#include <QStandardPaths>
#include <QTimer>

#include <clocale>

TEST(StartAndEnd, ThePersonGetsAWindowAndQuitsWithTheirPreferencesSaved)
{
    std::setlocale(LC_NUMERIC, "C.UTF-8"); // stands for any locale of the user
    StartTessagram();
    // Under a locale with decimal commas, strtod() and its like would misread "1.5", so starting
    // has to put the numeric locale back to "C".
    EXPECT_STREQ(std::setlocale(LC_NUMERIC, nullptr), "C");
    const QPointer<QMainWindow> window = qobject_cast<QMainWindow*>(Platform::MainWindow::Current());
    ASSERT_TRUE(window);
    EXPECT_TRUE(window->isVisible());
    EXPECT_EQ(window->menuBar()->actions().first()->text(), "&File");
    EXPECT_TRUE(QDir(Platform::TemporaryFolder("Tessagram")).exists("GeneratedImages"));

    // A closed drawing saves the settings of all, since a crash may end the program weeks later.
    const QString tables = FindPrefsFile("Default Tables.plist").toLocalFile();
    NewDocument()->Window()->close();
    QCoreApplication::processEvents();
    // Removing the file proves that the close wrote it, and makes the last check of this test
    // prove that quitting wrote it again.
    EXPECT_TRUE(QFile::remove(tables));

    Platform::Defaults::Standard().Set("Greeting", "hello");
    // The timer holds the keys back until exec() runs its loop. `window` is a QPointer, so it
    // reads as null once quitting has destroyed the window.
    QTimer::singleShot(0, [&] {
        EventPlayer player(*window);
        player.KeyDown(Qt::Key_Control).KeyDown(Qt::Key_Q).Run();
    });
    EXPECT_EQ(QApplication::exec(), 0);

    EXPECT_FALSE(window);
    EXPECT_EQ(Platform::MainWindow::Current(), nullptr);
    const QDir folder(QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation));
    ASSERT_EQ(folder.entryList(QDir::Files).size(), 1);
    QFile preferences(folder.filePath(folder.entryList(QDir::Files).first()));
    ASSERT_TRUE(preferences.open(QFile::ReadOnly));
    EXPECT_TRUE(preferences.readAll().contains("<string>hello</string>"));
    EXPECT_TRUE(QFile::exists(tables));
}
