/*
 * Tells which keys are held, either from the keyboard's current state or from the modifiers
 * recorded in an event. Both ways end in Combination, so callers can compare the results alike.
 * Nothing is stored: two calls in a row can differ if a key changes between them.
 */
#include "TessagramPro/Runtime/ModKeys.h"

#include "TessagramPro/Runtime/ClickRules.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

using Platform::Event;

constexpr size_t kCapsLockKey = 57;
// TheKeyDown scans the codes 0 to 126, and CountedKeys clears bit 127.
constexpr size_t kKeyCodeCount = 127;

ModKeys Combination(bool shift, bool option, bool command)
{
    // The index has its own bit order, which differs from the values of ModKeys. Shift with
    // Command gives 1 + 4 = 5, which is kShiftCommand.
    constexpr ModKeys kByBits[] = {kNoModKeys,   kShiftOnly,    kOptionOnly,    kShiftOption,
                                   kCommandOnly, kShiftCommand, kOptionCommand, kShiftOptionCommand};
    return kByBits[shift + 2 * option + 4 * command];
}

BMU::KeyState CountedKeys()
{
    BMU::KeyState keys = BMU::GetKeys();
    return keys.reset(kCapsLockKey).reset(kKeyCodeCount);
}

} // namespace

ModKeys GetModKeys()
{
    return Combination(ShiftKeyIsDown(), OptionKeyIsDown(), CommandKeyIsDown());
}

ModKeys GetNSModKeys(const Event& event)
{
    return Combination(NSShiftKeyIsDown(event), NSOptionKeyIsDown(event), event.modifiers & Event::Ctrl);
}

bool OptionKeyIsDown()
{
    return BMU::KeyIsDown(BMU::kOptionKey);
}

bool ShiftKeyIsDown()
{
    // Shift counts as released while a drag is beginning. GetModKeys and GetModifiers inherit
    // this; the functions that take an event or count keys do not.
    return BMU::KeyIsDown(BMU::kShiftKey) && !DragIsBeginning();
}

bool CommandKeyIsDown()
{
    return BMU::KeyIsDown(BMU::kCommandKey);
}

bool NSOptionKeyIsDown(const Event& event)
{
    return event.PointerModifiers() & Event::Alt;
}

bool NSShiftKeyIsDown(const Event& event)
{
    return event.modifiers & Event::Shift;
}

short NumberKeysDown()
{
    return static_cast<short>(CountedKeys().count());
}

bool HasKeyDown()
{
    return CountedKeys().any();
}

quint16 TheKeyDown()
{
    // Takes the unfiltered keys, so Caps Lock can be returned here as 57, although HasKeyDown
    // ignores it.
    const BMU::KeyState keys = BMU::GetKeys();
    for (quint16 key = 0; key < kKeyCodeCount; ++key) {
        if (keys[key])
            return key;
    }
    return 0;
}

quint16 GetModifiers()
{
    // The bits add up: Shift with Option gives 0xA00.
    return (CommandKeyIsDown() ? 0x100 : 0) | (ShiftKeyIsDown() ? 0x200 : 0) |
           (OptionKeyIsDown() ? 0x800 : 0);
}

bool FWTestTangentSnap()
{
    return TestSnap(TGSnapType::tangent);
}

bool FWTestPerpSnap()
{
    return TestSnap(TGSnapType::perpendicular);
}

bool FWTestCenterSnap()
{
    return TestSnap(TGSnapType::center);
}
