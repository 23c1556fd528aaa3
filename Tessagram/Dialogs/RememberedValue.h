#pragma once

#include "Platform/Defaults.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

/// For the controls of a dialog: a copy of what is stored under the key, which OK stores there again.
template <typename T>
T& Remembered(BMDialogBase& dialog, const QString& key)
{
    return dialog.Copy([key] { return Platform::Defaults::Standard().Value(key).value<T>(); },
                       [key](T value) { Platform::Defaults::Standard().Set(key, value); });
}
