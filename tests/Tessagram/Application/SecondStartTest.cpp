#include "Platform/X11Windows.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QDateTime>
#include <QDeadlineTimer>
#include <QFile>
#include <QProcess>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QWindow>

// The test needs a screen with a window manager, so it runs itself again on a virtual one. There, it shows
// the drawings, and the program is started a second time.

namespace {

constexpr int kPatience = 120'000; // in milliseconds, for slow and busy machines

void RunOnVirtualScreen()
{
    for (const QString program : {"Xvfb", "openbox"}) {
        if (QStandardPaths::findExecutable(program).isEmpty())
            GTEST_SKIP() << program.toStdString() << " is not installed, so there is no virtual screen.";
    }
    QProcess screen, windowManager, test;
    screen.start("Xvfb", {"-displayfd", "1", "-screen", "0", "1280x1024x24"});
    ASSERT_TRUE(screen.waitForReadyRead(kPatience)) << screen.readAllStandardError().toStdString();
    qputenv("DISPLAY", ':' + screen.readLine().trimmed());
    windowManager.start("openbox", QStringList());
    test.setProcessChannelMode(QProcess::MergedChannels);
    test.start(QCoreApplication::applicationFilePath(), {"-platform", "xcb"});
    EXPECT_TRUE(test.waitForFinished(-1) && test.exitCode() == 0) << test.readAll().toStdString();
    for (QProcess* each : {&windowManager, &screen}) {
        each->kill();
        each->waitForFinished();
    }
}

/// Whether the program ends by itself. Meanwhile, this process doesn't answer it.
bool EndsWhenStartedWith(const QString& file)
{
    qputenv("QT_QPA_PLATFORM", "xcb");
    QProcess program;
    program.start(QCoreApplication::applicationDirPath() + "/../bin/Tessagram", {file});
    const bool ends = program.waitForFinished(kPatience);
    program.kill();
    return ends && program.exitStatus() == QProcess::NormalExit && program.exitCode() == 0;
}

bool Becomes(const std::function<bool()>& condition)
{
    for (const QDeadlineTimer deadline(kPatience); !condition(); QCoreApplication::processEvents()) {
        if (deadline.hasExpired())
            return false;
    }
    return true;
}

} // namespace

TEST(SecondStart, BringsTheWindowThatShowsTheFileToTheFront)
{
    if (QGuiApplication::platformName() != u"xcb")
        return RunOnVirtualScreen();
    const QTemporaryDir folder;
    const QString plan = folder.filePath("plan.tx10"), link = folder.filePath("link.tx10"),
                  detail = folder.filePath("detail.tx10");
    StartTessagram();
    TGDocument* const saved = NewDocument();
    saved->setFile(plan, TessagramTranslator());
    ASSERT_TRUE(SaveDocument(*saved));
    ASSERT_TRUE(QFile::link(plan, link) && QFile::copy(plan, detail));
    ASSERT_TRUE(OpenDocument(detail));
    ASSERT_TRUE(Becomes([&] { return Platform::BringOpenFilesToFront({plan, detail}).isEmpty(); }));

    const QWindow& window = *saved->Window()->windowHandle();
    saved->Window()->showMinimized();
    ASSERT_TRUE(Becomes([&] { return !window.isExposed(); }));
    QFile file(plan);
    ASSERT_TRUE(file.open(QFile::Append) &&
                file.setFileTime(QDateTime::fromSecsSinceEpoch(0), QFile::FileModificationTime));
    EXPECT_TRUE(EndsWhenStartedWith(link));
    EXPECT_TRUE(Becomes([&] { return window.isActive() && window.isExposed(); }));

    ASSERT_GT(file.write("by somebody else"), 0);
    file.close();
    EXPECT_EQ(Platform::BringOpenFilesToFront({plan, detail}).join(' ').toStdString(), plan.toStdString());
}
