/*
 * Reads and flips switches directly in the standard defaults, so toggling a switch without a value
 * stores true.
 */
#include "Tessagramdb/Preferences/PreferenceKeys.h"

#include "Platform/Defaults.h"

bool PreferenceKeyBoolEnabled(const QString& key)
{
    return Platform::Defaults::Standard().Bool(key);
}

void TogglePreferenceKeyBool(const QString& key)
{
    Platform::Defaults::Standard().Set(key, !PreferenceKeyBoolEnabled(key));
}
