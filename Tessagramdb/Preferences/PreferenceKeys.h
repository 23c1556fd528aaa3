// Nothing in the program calls this.

#pragma once

class QString;

// Switches that are identified only by their full key. A switch without a value is off.

bool PreferenceKeyBoolEnabled(const QString& key);
void TogglePreferenceKeyBool(const QString& key);
