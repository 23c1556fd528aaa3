#pragma once

#include "Harness/Controls.h"
#include "TessagramPro/Dialogs/FWDialog.h"

#include <QApplication>
#include <QTimer>

/// Calls `answer` with the next dialog that opens.
inline void Answer(std::function<void(FWDialog&)> answer)
{
    QTimer::singleShot(0, [answer] { answer(OpenDialog<FWDialog>()); });
}
