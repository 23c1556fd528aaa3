#pragma once

#include "Platform/Defaults.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Preferences/PreferredLength.h"

/// For a control of a dialog: a copy of the value stored under the key. OK stores it again.
template <typename T>
T& Remembered(BMDialogBase& dialog, const QString& key)
{
    return dialog.Copy([key] { return Platform::Defaults::Standard().Value(key).value<T>(); },
                       [key](T value) { Platform::Defaults::Standard().Set(key, value); });
}

/// The same for a length, which keeps its real-world length on layers with another scale. Shows `first` until
/// a length has been stored.
inline double& RememberedLength(BMDialogBase& dialog, const QString& key, double first = 0)
{
    auto& stored = Platform::Defaults::Standard();
    const QString scale = key + u"Scale"_qs;
    return dialog.Copy(
        [=, &dialog, &stored] {
            const double last = stored.Real(key);
            return last == 0 ? first : LengthTypedAt(stored.Real(scale), last, dialog.db());
        },
        [=, &dialog, &stored](double length) {
            stored.Set(key, length);
            stored.Set(scale, dialog.db()->EffectiveScale());
        });
}
