/*
 * Starts the program a second time, with a file, while this process shows drawings, and checks
 * which of the two ends up with the file. If the file is open here and unchanged, its window comes
 * to the front, even while this process is blocked. Otherwise the running program opens it once it
 * listens, or the second start does so itself while a modal dialog is open. Becomes runs the event
 * loop until a window or process has reached the expected state, and Start holds the second
 * process.
 */
#include "Platform/X11Windows.h"
#include "Tessagram/Application/LaterStarts.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Pickboard/TGPickboardWindow.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QDateTime>
#include <QDeadlineTimer>
#include <QDialog>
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
    // Skipping ends just this function, so the test returns right after calling it.
    for (const QString program : {"Xvfb", "openbox"}) {
        if (QStandardPaths::findExecutable(program).isEmpty())
            GTEST_SKIP() << program.toStdString() << " is not installed, so there is no virtual screen.";
    }
    QProcess screen, windowManager, test;
    // Xvfb picks a free display and writes its number to standard output, which is read below.
    // DISPLAY has to be set before the window manager and the inner test start, as they inherit
    // it.
    screen.start("Xvfb", {"-displayfd", "1", "-screen", "0", "1280x1024x24"});
    ASSERT_TRUE(screen.waitForReadyRead(kPatience)) << screen.readAllStandardError().toStdString();
    qputenv("DISPLAY", ':' + screen.readLine().trimmed());
    // Without a session bus, D-Bus tries to start one, and leaks memory if it can't.
    if (!qEnvironmentVariableIsSet("DBUS_SESSION_BUS_ADDRESS"))
        qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nonexistent");
    windowManager.start("openbox", {"--startup", "echo ready"}); // ignores windows that open before
    ASSERT_TRUE(windowManager.waitForReadyRead(kPatience))
        << windowManager.readAllStandardError().toStdString();
    test.setProcessChannelMode(QProcess::MergedChannels);
    // The platform given here makes the inner run pass the check at the start of the test, so it
    // doesn't start a screen of its own.
    test.start(QCoreApplication::applicationFilePath(), {"-platform", "xcb"});
    EXPECT_TRUE(test.waitForFinished(-1) && test.exitCode() == 0) << test.readAll().toStdString();
    for (QProcess* each : {&windowManager, &screen}) {
        each->kill();
        each->waitForFinished();
    }
}

bool Becomes(const std::function<bool()>& condition)
{
    // The condition is tested before the deadline, so it gets at least one try. Events are handled
    // between tries, as windows here can't change without them.
    for (const QDeadlineTimer deadline(kPatience); !condition(); QCoreApplication::processEvents()) {
        if (deadline.hasExpired())
            return false;
    }
    return true;
}

/// A second start of the program.
class Start : public QProcess
{
public:
    explicit Start(const QString& file)
    {
        // Set in this process and inherited by the new one.
        qputenv("QT_QPA_PLATFORM", "xcb");
        start(QCoreApplication::applicationDirPath() + "/../bin/Tessagram", {file});
    }
    ~Start() override
    {
        // A test that fails early must not leave the program running, and a QProcess has to be
        // finished before it is destroyed.
        kill();
        waitForFinished();
    }

    bool hasSucceeded() const
    {
        return state() == NotRunning && exitStatus() == NormalExit && exitCode() == 0;
    }
};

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
    // The link is a second name for the same file, while the copy is a file of its own.
    ASSERT_TRUE(QFile::link(plan, link) && QFile::copy(plan, detail));
    const TGDocument* const other = OpenDocument(detail);
    ASSERT_TRUE(other);
    // The result lists the files that no window shows, so it is empty as soon as both drawings are
    // found.
    ASSERT_TRUE(Becomes([&] { return Platform::BringOpenFilesToFront({plan, detail}).isEmpty(); }));

    const QWindow& window = *saved->Window()->windowHandle();
    saved->Window()->showMinimized();
    ASSERT_TRUE(Becomes([&] { return !window.isExposed(); }));
    QFile file(plan);
    // Just the modification time changes here. With the same content, the window still counts as
    // showing the file.
    ASSERT_TRUE(file.open(QFile::Append) &&
                file.setFileTime(QDateTime::fromSecsSinceEpoch(0), QFile::FileModificationTime));
    {
        Start start(link);
        // Waiting in this way handles no events, so the second start has to raise the window
        // without help from here.
        EXPECT_TRUE(start.waitForFinished(kPatience) && start.hasSucceeded()); // this process doesn't answer
    }
    EXPECT_TRUE(Becomes([&] { return window.isActive() && window.isExposed(); }));

    // The palette was minimized with the drawing, and other drawings need it.
    const QWidget& palette = *TGPickboardWindow::All().front();
    saved->Window()->showMinimized();
    ASSERT_TRUE(Becomes([&] { return !palette.windowHandle()->isExposed(); }));
    Platform::BringToFrontForUser(*other->Window());
    EXPECT_TRUE(Becomes([&] { return palette.windowHandle()->isExposed(); }));

    ASSERT_GT(file.write("by somebody else"), 0);
    // Closing writes out the buffered text. Now the content differs from what the window shows,
    // and the plan is returned as not open.
    file.close();
    EXPECT_EQ(Platform::BringOpenFilesToFront({plan, detail}).join(' ').toStdString(), plan.toStdString());

    // Other files are opened here.
    ListenToLaterStarts();
    QCoreApplication::processEvents();
    const QString section = folder.filePath("section.tx10");
    ASSERT_TRUE(QFile::copy(detail, section));
    // The second start inherits the new time zone, which must not keep the two from finding each
    // other.
    qputenv("TZ", "Asia/Tokyo"); // the user has traveled
    {
        const Start start(section);
        // Events have to be handled during this wait, because this process opens the file.
        ASSERT_TRUE(Becomes([&] { return start.hasSucceeded(); }));
    }
    const TGDocument* const opened =
        FindDocument([&](const TGDocument& document) { return document.filePath() == section; });
    ASSERT_TRUE(opened);
    EXPECT_TRUE(Becomes([&] { return opened->Window()->isActiveWindow(); }));

    // While a question is open, the second start opens the file itself.
    const QString facade = folder.filePath("facade.tx10");
    ASSERT_TRUE(QFile::copy(detail, facade));
    QDialog question;
    question.setModal(true);
    question.show();
    const Start start(facade);
    // The drawing is found in a window, yet it is missing from this process's own open files, so
    // it belongs to the second start.
    EXPECT_TRUE(Becomes([&] { return Platform::BringOpenFilesToFront({facade}).isEmpty(); }));
    EXPECT_EQ(OpenFiles().count(facade), 0);
}
