#pragma once

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/Event.h"

// The current state of the keyboard. Option is Alt, and Command is Ctrl.

/// The combination of Shift, Option and Command that is held.
enum ModKeys : qint32 {
    kNoModKeys = 0,
    kOptionOnly = 1,
    kShiftOnly = 2,
    kCommandOnly = 3,
    kOptionCommand = 4,
    kShiftCommand = 5,
    kShiftOption = 6,
    kShiftOptionCommand = 7,
};

ModKeys GetModKeys();
inline void GetModKeys(ModKeys& keys)
{
    keys = GetModKeys();
}
inline void KeyMapToModKeys(ModKeys& keys)
{
    keys = GetModKeys();
}
ModKeys GetNSModKeys(const Platform::Event& event);

bool OptionKeyIsDown();
bool ShiftKeyIsDown();
bool CommandKeyIsDown();
bool NSOptionKeyIsDown(const Platform::Event& event);
bool NSShiftKeyIsDown(const Platform::Event& event);
inline bool GetOptionKeyOnly(bool& option)
{
    return option = OptionKeyIsDown();
}

/// Counts modifier keys, but not Caps Lock.
short NumberKeysDown();
bool HasKeyDown();
/// Returns the lowest code of the held keys. Also returns 0 if no key is held.
quint16 TheKeyDown();
/// 0x100 Command, 0x200 Shift, 0x800 Option.
quint16 GetModifiers();

inline bool FWEqualKeyMaps(const BMU::KeyState& a, const BMU::KeyState& b)
{
    return a == b;
}
inline void AddShiftKeyToKeyMap(BMU::KeyState& keys)
{
    keys.set(BMU::kShiftKey);
}

bool FWTestTangentSnap();
bool FWTestPerpSnap();
bool FWTestCenterSnap();
