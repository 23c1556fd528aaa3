#include "Tessagram/Inspectors/TGSettingsViewWindow.h"

#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Forms/WindowPlace.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QCloseEvent>
#include <QScreen>
#include <QTimer>

TGSettingsViewWindow::TGSettingsViewWindow(const InspectorKind& kind,
                                           std::unique_ptr<TGObjectInspectorView> controller)
    : mKind(kind), mController(controller.release()),
      mClickMonitor(Platform::MaskOf(Platform::Event::Type::LeftMouseUp), [this](const Platform::Event&) {
          QTimer::singleShot(0, this, &TGSettingsViewWindow::giveKeyboardBack);
          return false;
      })
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_AlwaysShowToolTips);
    setWindowTitle(kind.name());
    NewTightLayout(QBoxLayout::TopToBottom, this)->addWidget(mController->view());
    setFocus(); // otherwise, any click would focus its first field
    restoreFrame();
}

QString TGSettingsViewWindow::uuid() const
{
    return mKind.uuidString;
}

void TGSettingsViewWindow::restoreFrame()
{
    const QRectF saved = TGUserDefaults::GetWindowRect(uuid());
    if (saved.isValid())
        resize(saved.size().boundedTo(screen()->availableSize()).toSize());
    PlaceWindow(*this, uuid());
}

void TGSettingsViewWindow::giveKeyboardBack()
{
    if (QApplication::focusWidget() == this && !QApplication::activePopupWidget() &&
        !QApplication::activeModalWidget())
        ReturnKeyboardToCanvas();
}

bool TGSettingsViewWindow::event(QEvent* event)
{
    // The focused field has stored its value. The next click decides what gets the focus.
    if (event->type() == QEvent::WindowDeactivate)
        QTimer::singleShot(0, this, qOverload<>(&QWidget::setFocus));
    // Dragging the title bar causes no mouse events.
    if (event->type() == QEvent::Move && event->spontaneous())
        giveKeyboardBack();
    return TGFloatWindow::event(event);
}

/// Docks the inspector only if the user closes the window. If it is closed because the program quits, the
/// inspector floats again at the next start.
void TGSettingsViewWindow::closeEvent(QCloseEvent* event)
{
    if (event->spontaneous())
        TGFloatingInspectorManager::sharedManager().putBackInspectorWithUUID(uuid());
}
