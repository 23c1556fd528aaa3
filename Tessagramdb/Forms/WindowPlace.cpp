#include "Tessagramdb/Forms/WindowPlace.h"

#include "Platform/MainWindow.h"
#include "Tessagramdb/Forms/ScrollingPage.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QLayout>
#include <QWidget>
#include <QWindow>

namespace {

/// Makes the window as large as its content. adjustSize() stops at two thirds of the screen, which is not
/// enough for large fonts.
void FitToContent(QWidget& window)
{
    window.adjustSize();
    const QLayout* const layout = window.layout();
    if (!layout)
        return;
    QSize whole = layout->totalSizeHint().expandedTo(window.size());
    if (layout->hasHeightForWidth())
        whole.setHeight(std::max(window.height(), layout->totalHeightForWidth(whole.width())));
    window.resize(whole.boundedTo(RoomForWindow(window)));
}

} // namespace

void CenterWindow(QWidget& window)
{
    window.winId();
    if (!window.testAttribute(Qt::WA_Resized))
        FitToContent(window);
    // A dialog that was opened by another one must stay above it.
    const QWidget* const modal = QApplication::activeModalWidget();
    if (const QWidget* const below = modal && modal != &window ? modal : Platform::MainWindow::Current()) {
        window.windowHandle()->setTransientParent(below->windowHandle());
        window.move(below->geometry().center() - window.rect().center());
    }
}

void PlaceWindow(QWidget& window, const QString& name)
{
    CenterWindow(window);
    constexpr double kFarthest = 1e6;
    const TGRect frame = TGUserDefaults::GetWindowRect(name);
    if (frame.Null() || !(std::abs(frame.left) < kFarthest && std::abs(frame.top) < kFarthest))
        return;
    const QPoint corner = QPointF(frame.left, frame.top).toPoint();
    if (QGuiApplication::screenAt(corner + QPoint(window.width() / 2, 0)))
        window.setGeometry(QRect(corner, window.size()));
    else if (!Platform::MainWindow::Current())
        window.move(window.screen()->availableGeometry().center() - window.rect().center());
}

/// Stores the geometry without the window frame, whose size is still unknown when the window is placed again.
void RememberWindowPlace(const QWidget& window, const QString& name)
{
    TGUserDefaults::SetWindowRect(name, TGRect(QRectF(window.geometry())));
}
