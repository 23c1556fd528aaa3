// Nothing in the program calls this.

#pragma once

class QString;

// Switches that are known by their whole key only. One without a value is off.

bool PreferenceKeyBoolEnabled(const QString& key);
void TogglePreferenceKeyBool(const QString& key);
