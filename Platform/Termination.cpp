#include "Platform/Termination.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QGuiApplication>
#include <QSocketNotifier>

#include <csignal>
#include <fcntl.h>
#include <unistd.h>
#include <utility>

namespace Platform {

namespace {

int gEnds[2]; ///< both ends of a pipe, since hardly anything else is allowed in a signal handler

void Note(int)
{
    [[maybe_unused]] const ssize_t written = write(gEnds[1], "", 1);
}

} // namespace

void OnTermination(std::function<void()> action)
{
    if (pipe2(gEnds, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    auto* const notifier = new QSocketNotifier(gEnds[0], QSocketNotifier::Read, qApp);
    QObject::connect(notifier, &QSocketNotifier::activated, qApp, [action = std::move(action)] {
        char byte;
        while (read(gEnds[0], &byte, 1) == 1) {
        }
        action();
    });
    for (const int signal : {SIGTERM, SIGHUP, SIGINT}) {
        if (std::signal(signal, Note) == SIG_IGN) // stays ignored, as nohup requires
            std::signal(signal, SIG_IGN);
    }
    std::signal(SIGPIPE, SIG_IGN); // raised when the reader of a piped log has ended
}

bool IsOnGNOME()
{
    return qgetenv("XDG_CURRENT_DESKTOP").contains("GNOME");
}

void SetReasonAgainstLogout(const QString& reason)
{
    static bool isSet = false;
    const bool wasSet = std::exchange(isSet, !reason.isEmpty());
    if (isSet == wasSet || !IsOnGNOME())
        return;
    const QString name = u"reason against logout"_qs;
    if (!isSet)
        return QDBusConnection::disconnectFromBus(name); // GNOME then forgets all that it was told there
    const QDBusConnection connection = QDBusConnection::connectToBus(QDBusConnection::SessionBus, name);
    const auto tell = [&connection](const QString& method, const QVariantList& arguments) {
        const QString manager = u"org.gnome.SessionManager"_qs;
        auto message =
            QDBusMessage::createMethodCall(manager, u"/org/gnome/SessionManager"_qs, manager, method);
        message.setArguments(arguments);
        connection.send(message);
    };
    constexpr uint kNoWindow = 0, kLogout = 1;
    tell(u"Inhibit"_qs, {QGuiApplication::desktopFileName(), kNoWindow, reason, kLogout});
    // GNOME's dialog opens once all clients have answered, and then stays even if one of them cancels. This
    // client never answers, so the program has a second for that.
    tell(u"RegisterClient"_qs, {QString(), QString()});
}

} // namespace Platform
