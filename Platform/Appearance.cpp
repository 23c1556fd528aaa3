#include "Platform/Appearance.h"

#include <QGuiApplication>
#include <QPalette>
#include <QThread>

#include <atomic>

namespace Platform {

bool IsDarkMode()
{
    static std::atomic<bool> lastAnswer = false;
    const QCoreApplication* const application = QCoreApplication::instance();
    if (qobject_cast<const QGuiApplication*>(application) &&
        QThread::currentThread() == application->thread())
        lastAnswer = QGuiApplication::palette().color(QPalette::Window).lightnessF() < 0.5;
    return lastAnswer;
}

} // namespace Platform
