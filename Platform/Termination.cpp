#include "Platform/Termination.h"

#include <QCoreApplication>
#include <QSocketNotifier>

#include <csignal>
#include <fcntl.h>
#include <unistd.h>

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

} // namespace Platform
