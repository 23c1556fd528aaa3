#pragma once

#include "Harness/Controls.h"
#include "TessagramPro/Dialogs/FWDialog.h"

#include <QApplication>
#include <QTimer>

/// What a person does in the next dialog.
inline void Answer(std::function<void(FWDialog&)> answer)
{
    QTimer::singleShot(0, [answer] { answer(OpenDialog<FWDialog>()); });
}
