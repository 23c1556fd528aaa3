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
    setFocus(); // or its first field would take the keyboard at any click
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
    // The field that had the keyboard has stored its value; the next click decides anew.
    if (event->type() == QEvent::WindowDeactivate)
        QTimer::singleShot(0, this, qOverload<>(&QWidget::setFocus));
    // Dragged by its title, where no click is heard of.
    if (event->type() == QEvent::Move && event->spontaneous())
        giveKeyboardBack();
    return TGFloatWindow::event(event);
}

/// When the program quits it closes its windows too; then the inspector floats again at the next start.
void TGSettingsViewWindow::closeEvent(QCloseEvent* event)
{
    if (event->spontaneous())
        TGFloatingInspectorManager::sharedManager().putBackInspectorWithUUID(uuid());
}
