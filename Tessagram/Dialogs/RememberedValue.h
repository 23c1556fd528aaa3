#pragma once

#include "Platform/Defaults.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Preferences/PreferredLength.h"

/// For the controls of a dialog: a copy of what is stored under the key, which OK stores there again.
template <typename T>
T& Remembered(BMDialogBase& dialog, const QString& key)
{
    return dialog.Copy([key] { return Platform::Defaults::Standard().Value(key).value<T>(); },
                       [key](T value) { Platform::Defaults::Standard().Set(key, value); });
}

/// The same of a length, which is as long in the real world on the next layer. Until somebody types one, the
/// dialog shows the first.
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
