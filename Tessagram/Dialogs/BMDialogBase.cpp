/*
 * Runs a modal dialog and controls when values move between it and its controls. runModal fills
 * the controls, places the window and waits; okAction validates and reads the controls back, while
 * cancelAction closes without reading them. A flag records whether the controls hold the values,
 * so overrides have to call the base functions that set and clear it.
 */
#include "Tessagram/Dialogs/BMDialogBase.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/MainWindow.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QWindow>

BMDialogBase::BMDialogBase(const QString& windowName) : mName(windowName)
{
    setModal(true);
}

int BMDialogBase::runModal(QWidget* control)
{
    if (!mValuesAreInDialog)
        valuesToDialog();
    if (control)
        control->setFocus();
    // Over the drawing, but not owned by its window, which may close meanwhile.
    winId();
    if (const QWidget* const main = Platform::MainWindow::Current()) {
        windowHandle()->setTransientParent(main->windowHandle());
        adjustSize();
        move(main->geometry().center() - rect().center());
    }
    // A remembered place replaces the centered one. Only its corner is used, not its size.
    if (const TGRect frame = TGUserDefaults::GetWindowRect(mName); !frame.Null())
        move(QPointF(frame.left, frame.top).toPoint());
    const int response = exec();
    TGUserDefaults::SetWindowRect(mName, TGRect(QRectF(geometry())));
    return response;
}

void BMDialogBase::okAction()
{
    if (!ValidateValues())
        return BMU::TGSysBeep();
    if (mValuesAreInDialog)
        valuesFromDialog();
    done(kAccepted);
}

void BMDialogBase::cancelAction()
{
    done(kCancelled);
}
