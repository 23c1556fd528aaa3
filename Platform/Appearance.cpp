/*
 * Adapts the application to the theme and the screen scale of the desktop. The palette decides
 * whether windows count as dark and whether placeholder text is replaced, and an event filter
 * repeats the latter check when the application palette changes. Signals of the screens lead to a
 * refit of the top-level windows there. Both setup functions attach to the application, so it must
 * exist first.
 */
#include "Platform/Appearance.h"

#include <QApplication>
#include <QBackingStore>
#include <QDialog>
#include <QLayout>
#include <QPalette>
#include <QResizeEvent>
#include <QScreen>
#include <QThread>
#include <QWidget>
#include <QWindow>

#include <algorithm>
#include <atomic>
#include <cmath>

namespace Platform {

bool IsDarkMode()
{
    static std::atomic<bool> lastAnswer = false;
    const QCoreApplication* const application = QCoreApplication::instance();
    // The palette is read only on the application's thread. The atomic carries the result to other
    // threads.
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
    // Black at half opacity on a ground of lightness 0.1 gives 0.1 × 0.5 = 0.05 and is replaced.
    // On white it gives 0.5 and stays.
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
        // A filter on the application also sees the events of other objects, hence the second
        // test.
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

namespace {

/// After the scale has changed, a window has another size in logical pixels, but Qt does not tell its widget.
void FitToScale(QWidget& window)
{
    QWindow& onScreen = *window.windowHandle();
    QMoveEvent moved(onScreen.position(), window.pos());
    QResizeEvent resized(onScreen.size(), window.size());
    QCoreApplication::sendEvent(&onScreen, &moved);
    QCoreApplication::sendEvent(&onScreen, &resized);
    // The layout must take in fresh size hints before the resize below, which relies on the
    // minimum size.
    if (qobject_cast<QDialog*>(&window) && window.layout()) {
        for (QWidget* const part : window.findChildren<QWidget*>())
            part->updateGeometry(); // some scroll if they are higher than the screen
        window.layout()->activate();
    }
    if (!window.isMaximized() && !window.isFullScreen()) {
        window.resize(window.size()); // at least its minimum size
        onScreen.resize(window.size());
    }
    if (QBackingStore* const picture = window.backingStore())
        picture->resize(window.size());
    window.update();
}

} // namespace

void FollowScaleOfScreen()
{
    const auto follow = [](const QScreen* screen) {
        // The connection ends with the screen, so the captured pointer is not used after the
        // screen is gone.
        QObject::connect(screen, &QScreen::geometryChanged, qApp, [screen] {
            for (QWidget* const window : QApplication::topLevelWidgets())
                if (window->windowHandle() && window->screen() == screen)
                    FitToScale(*window);
        });
    };
    std::ranges::for_each(QGuiApplication::screens(), follow);
    QObject::connect(qGuiApp, &QGuiApplication::screenAdded, qApp, follow);
}

} // namespace Platform
