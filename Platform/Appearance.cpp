#include "Platform/Appearance.h"

#include <QApplication>
#include <QEvent>
#include <QPalette>
#include <QThread>

#include <atomic>
#include <cmath>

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

namespace {

void MakeHintsReadable()
{
    constexpr double kLeastContrast = 0.2;
    QPalette shown = QApplication::palette();
    const QColor hint = shown.color(QPalette::PlaceholderText), ground = shown.color(QPalette::Base);
    if (std::abs(hint.lightnessF() - ground.lightnessF()) * hint.alphaF() >= kLeastContrast)
        return;
    QColor readable = shown.color(QPalette::Text);
    readable.setAlphaF(0.5);
    shown.setColor(QPalette::PlaceholderText, readable); // the other colors still follow the desktop
    QApplication::setPalette(shown);
}

class HintKeeper : public QObject
{
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (event->type() == QEvent::ApplicationPaletteChange && watched == parent())
            MakeHintsReadable();
        return false;
    }
};

} // namespace

void KeepHintsReadable()
{
    qApp->installEventFilter(new HintKeeper(qApp));
    MakeHintsReadable();
}

} // namespace Platform
