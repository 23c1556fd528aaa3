#include "Tessagram/Application/LaterStarts.h"

#include "Platform/Clock.h"
#include "Platform/Input/InputState.h"
#include "Platform/MainWindow.h"
#include "Platform/TemporaryFolder.h"
#include "Platform/X11Windows.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Documents/Files/CloseDocuments.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagramdb/DB/ApplicationState.h"

#include <QApplication>
#include <QCryptographicHash>
#include <QDataStream>
#include <QDateTime>
#include <QDir>
#include <QLocalServer>
#include <QLocalSocket>
#include <QPointer>
#include <QTimer>

namespace {

constexpr char kGreeting = 'g', kOpened = 'o', kRefused = 'r';

/// The folder with a socket for each running program that can open files for this start. Programs on other
/// screens have another folder, and so do those that started before an update. Empty if there is none.
QString FindSocketFolder()
{
    QByteArray same;
    QDataStream stream(&same, QDataStream::WriteOnly);
    stream << QGuiApplication::platformName() << qgetenv("DISPLAY") << qgetenv("WAYLAND_DISPLAY");
    for (const QString& folder : {u"lib"_qs, u"PlugIns"_qs}) {
        const QFileInfo libraries(QCoreApplication::applicationDirPath() + u"/../"_qs + folder);
        stream << libraries.canonicalFilePath() << libraries.lastModified().toMSecsSinceEpoch();
    }
    const QString parent = Platform::TemporaryFolder(u"Tessagram"_qs);
    const QString folder =
        parent + u'/' + QString::fromLatin1(QCryptographicHash::hash(same, QCryptographicHash::Md5).toHex());
    return !parent.isEmpty() && QDir().mkpath(folder) ? folder : QString();
}

const QString& SocketFolder()
{
    static const QString folder = FindSocketFolder();
    return folder;
}

/// Begins with the uptime, so that the names are in the order of the starts, even if the clock is set.
const QString& OwnSocket()
{
    static const QString name = u"%1-%2"_qs.arg(qint64(Platform::SystemUptime() * 1000), 12, 10, QChar(u'0'))
                                    .arg(QCoreApplication::applicationPid());
    return name;
}

bool CanOpenFiles()
{
    return !AppIsModal() && !QApplication::activePopupWidget() && !IsQuitting();
}

/// Waits while a button is held. File managers open a file as soon as a double-click begins its second press.
void AnswerStart(QPointer<QLocalSocket> start)
{
    if (!start)
        return; // it has ended meanwhile
    if (Platform::InputState::HeldButtons() != Qt::NoButton) {
        constexpr std::chrono::milliseconds kLookAgain(20);
        QTimer::singleShot(kLookAgain, qApp, [start] { AnswerStart(start); });
        return;
    }
    QDataStream stream(start);
    QStringList files;
    stream.startTransaction();
    stream >> files;
    if (!stream.commitTransaction())
        return; // the rest follows
    const bool canOpen = CanOpenFiles();
    if (canOpen)
        OpenForStart(files);
    if (!start)
        return;
    start->putChar(canOpen ? kOpened : kRefused);
    start->disconnectFromServer();
}

/// Returns false if the program is busy, hangs, refuses or crashes.
bool HasOpened(QLocalSocket& program, const QStringList& files)
{
    constexpr int kLongestWaitForGreeting = 10'000, kNoLimit = -1; // in milliseconds
    if (!program.waitForReadyRead(kLongestWaitForGreeting))
        return false;
    program.readAll();
    QDataStream stream(&program);
    stream << files;
    // However long it takes: if this start opened the files as well, each would be open twice.
    return program.waitForReadyRead(kNoLimit) && program.read(1) == QByteArray(1, kOpened);
}

} // namespace

void ListenToLaterStarts()
{
    if (SocketFolder().isEmpty())
        return;
    auto* const server = new QLocalServer(qApp);
    server->setSocketOptions(QLocalServer::UserAccessOption);
    QObject::connect(server, &QLocalServer::newConnection, server, [server] {
        while (QLocalSocket* const start = server->nextPendingConnection()) {
            // Queued, since the socket can be deleted while a question about a file is open.
            QObject::connect(
                start, &QLocalSocket::readyRead, server, [start = QPointer(start)] { AnswerStart(start); },
                Qt::QueuedConnection);
            QObject::connect(start, &QLocalSocket::disconnected, start, &QObject::deleteLater);
            start->putChar(kGreeting);
        }
    });
    const QString name = SocketFolder() + u'/' + OwnSocket();
    QLocalServer::removeServer(name); // of a program that crashed and had the same number
    if (!server->listen(name))
        TGLogError("Later starts will not find this program: %s", qUtf8Printable(server->errorString()));
}

bool OpenInRunningProgram(const QStringList& files)
{
    QStringList paths;
    for (const QString& file : files)
        paths.append(QFileInfo(file).absoluteFilePath());
    if (SocketFolder().isEmpty())
        return false;
    for (const QFileInfo& socket :
         QDir(SocketFolder()).entryInfoList(QDir::System, QDir::Name)) { // oldest first
        if (socket.fileName() == OwnSocket())
            break; // the others have started later, and ask this program
        QLocalSocket program;
        program.connectToServer(socket.filePath());
        if (program.waitForConnected() && HasOpened(program, paths))
            return true;
        if (program.error() == QLocalSocket::ConnectionRefusedError) // the program has crashed
            QFile::remove(socket.filePath());
    }
    return false;
}

void OpenForStart(const QStringList& files)
{
    // If a file can't be opened, the user must see why.
    QTimer::singleShot(0, qApp, [] {
        if (const QWidget* const alert = QApplication::activeModalWidget())
            Platform::BringToFrontForUser(*alert);
    });
    const TGDocument* shown = OpenDocuments(files);
    if (!shown && (files.isEmpty() || !FindDocument([](const TGDocument&) { return true; }))) {
        TGDrawingDocument* const empty = NewDocument();
        empty->setProperty(kIsOfStart, true);
        shown = empty;
    }
    if (!shown)
        return;
    // Only if the desktop doesn't do so itself, and the user has not gone on to another drawing meanwhile.
    // Where one click opens files, many people double-click, which brings the file manager back to the front.
    constexpr int kDesktopIsDone = 100; // in milliseconds
    for (const int delay : {kDesktopIsDone, QApplication::doubleClickInterval()})
        QTimer::singleShot(delay, shown->Window(), [window = shown->Window()] {
            if (window == Platform::MainWindow::Current() && !window->isActiveWindow())
                Platform::BringToFrontForUser(*window);
        });
}
