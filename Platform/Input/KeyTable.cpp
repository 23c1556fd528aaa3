/*
 * Translates between scan codes, Qt's keys and virtual key codes, with one constant table that
 * ties the three together and a second one for modifiers. Except for modifiers, a key code comes
 * from the position first, which does not depend on the keyboard layout. The text of a key starts
 * from its character instead and turns to the position for non-Latin layouts. LiveInput tells what
 * a key types in the current layout; without it, two strings with the signs of a US keyboard step
 * in.
 */
#include "Platform/Input/KeyTable.h"

#include "Platform/Input/LiveInput.h"

#include <QKeyEvent>

#include <string_view>

namespace Platform::KeyTable {

namespace {

// Marks keypad keys in Row::key, as Qt gives both 1 keys the same code: Key_1 alone finds key code
// 18, with this bit 83.
constexpr int kPad = Qt::KeypadModifier;

struct Row
{
    quint16 keyCode;
    quint8 scanCode; // position on the keyboard, as numbered by X11 and Wayland
    int key;         // Qt::Key on a US keyboard
    char16_t text;   // for keys that type no character of their own
};

// Key codes must stay below 128, or KeySet::set throws. Where a scan code or a key occurs twice,
// both rows have the same key code, so lookups can stop at the first match. Tab needs two rows
// because Qt reports Shift+Tab as Key_Backtab.
constexpr Row kKeys[] = {
    {0, 38, Qt::Key_A, 0},
    {1, 39, Qt::Key_S, 0},
    {2, 40, Qt::Key_D, 0},
    {3, 41, Qt::Key_F, 0},
    {4, 43, Qt::Key_H, 0},
    {5, 42, Qt::Key_G, 0},
    {6, 52, Qt::Key_Z, 0},
    {7, 53, Qt::Key_X, 0},
    {8, 54, Qt::Key_C, 0},
    {9, 55, Qt::Key_V, 0},
    {11, 56, Qt::Key_B, 0},
    {12, 24, Qt::Key_Q, 0},
    {13, 25, Qt::Key_W, 0},
    {14, 26, Qt::Key_E, 0},
    {15, 27, Qt::Key_R, 0},
    {16, 29, Qt::Key_Y, 0},
    {17, 28, Qt::Key_T, 0},
    {18, 10, Qt::Key_1, 0},
    {19, 11, Qt::Key_2, 0},
    {20, 12, Qt::Key_3, 0},
    {21, 13, Qt::Key_4, 0},
    {22, 15, Qt::Key_6, 0},
    {23, 14, Qt::Key_5, 0},
    {24, 21, Qt::Key_Equal, 0},
    {25, 18, Qt::Key_9, 0},
    {26, 16, Qt::Key_7, 0},
    {27, 20, Qt::Key_Minus, 0},
    {28, 17, Qt::Key_8, 0},
    {29, 19, Qt::Key_0, 0},
    {30, 35, Qt::Key_BracketRight, 0},
    {31, 32, Qt::Key_O, 0},
    {32, 30, Qt::Key_U, 0},
    {33, 34, Qt::Key_BracketLeft, 0},
    {34, 31, Qt::Key_I, 0},
    {35, 33, Qt::Key_P, 0},
    {36, 36, Qt::Key_Return, 13},
    {37, 46, Qt::Key_L, 0},
    {38, 44, Qt::Key_J, 0},
    {39, 48, Qt::Key_Apostrophe, 0},
    {40, 45, Qt::Key_K, 0},
    {41, 47, Qt::Key_Semicolon, 0},
    {42, 51, Qt::Key_Backslash, 0},
    {43, 59, Qt::Key_Comma, 0},
    {44, 61, Qt::Key_Slash, 0},
    {45, 57, Qt::Key_N, 0},
    {46, 58, Qt::Key_M, 0},
    {kPeriod, 60, Qt::Key_Period, 0},
    {48, 23, Qt::Key_Tab, 9},
    {48, 23, Qt::Key_Backtab, 9},
    {49, 65, Qt::Key_Space, 0},
    {50, 49, Qt::Key_QuoteLeft, 0},
    {51, 22, Qt::Key_Backspace, 127},
    {kEscape, 9, Qt::Key_Escape, 27},
    {kCtrl, 37, Qt::Key_Control, 0},
    {kCtrl, 105, Qt::Key_Control, 0},
    {kShift, 50, Qt::Key_Shift, 0},
    {kShift, 62, Qt::Key_Shift, 0},
    {kAlt, 64, Qt::Key_Alt, 0},
    {65, 91, kPad | Qt::Key_Period, 0},
    {67, 63, kPad | Qt::Key_Asterisk, 0},
    {69, 86, kPad | Qt::Key_Plus, 0},
    {75, 106, kPad | Qt::Key_Slash, 0},
    {76, 104, kPad | Qt::Key_Enter, 3},
    {78, 82, kPad | Qt::Key_Minus, 0},
    {81, 125, kPad | Qt::Key_Equal, 0},
    {82, 90, kPad | Qt::Key_0, 0},
    {83, 87, kPad | Qt::Key_1, 0},
    {84, 88, kPad | Qt::Key_2, 0},
    {85, 89, kPad | Qt::Key_3, 0},
    {86, 83, kPad | Qt::Key_4, 0},
    {87, 84, kPad | Qt::Key_5, 0},
    {88, 85, kPad | Qt::Key_6, 0},
    {89, 79, kPad | Qt::Key_7, 0},
    {91, 80, kPad | Qt::Key_8, 0},
    {92, 81, kPad | Qt::Key_9, 0},
    {96, 71, Qt::Key_F5, 0xF708},
    {97, 72, Qt::Key_F6, 0xF709},
    {98, 73, Qt::Key_F7, 0xF70A},
    {99, 69, Qt::Key_F3, 0xF706},
    {100, 74, Qt::Key_F8, 0xF70B},
    {101, 75, Qt::Key_F9, 0xF70C},
    {103, 95, Qt::Key_F11, 0xF70E},
    {109, 76, Qt::Key_F10, 0xF70D},
    {111, 96, Qt::Key_F12, 0xF70F},
    {114, 118, Qt::Key_Insert, 0xF727},
    {115, 110, Qt::Key_Home, 0xF729},
    {116, 112, Qt::Key_PageUp, 0xF72C},
    {117, 119, Qt::Key_Delete, 0xF728},
    {118, 70, Qt::Key_F4, 0xF707},
    {119, 115, Qt::Key_End, 0xF72B},
    {120, 68, Qt::Key_F2, 0xF705},
    {121, 117, Qt::Key_PageDown, 0xF72D},
    {122, 67, Qt::Key_F1, 0xF704},
    {123, 113, Qt::Key_Left, 0xF702},
    {124, 114, Qt::Key_Right, 0xF703},
    {125, 116, Qt::Key_Down, 0xF701},
    {126, 111, Qt::Key_Up, 0xF700},
};

// Characters of a US keyboard with and without Shift, for when the keyboard layout is unknown.
constexpr std::u16string_view kShifted = u"~!@#$%^&*()_+{}|:\"<>?";
// Must stay parallel to kShifted: Unshifted takes the character at the same index, such as * at 8,
// which gives 8.
constexpr std::u16string_view kUnshifted = u"`1234567890-=[]\\;',./";

struct ModifierRow
{
    Event::Modifier modifier;
    Qt::KeyboardModifier held;
    int key;
};

constexpr ModifierRow kModifiers[] = {
    {Event::Shift, Qt::ShiftModifier, Qt::Key_Shift}, {Event::Meta, Qt::MetaModifier, Qt::Key_Meta},
    {Event::Alt, Qt::AltModifier, Qt::Key_Alt},       {Event::Ctrl, Qt::ControlModifier, Qt::Key_Control},
    {Event::Keypad, Qt::KeypadModifier, 0},
};

const Row* RowOfKey(int key)
{
    for (const Row& row : kKeys) {
        if (row.key == key)
            return &row;
    }
    return nullptr;
}

const Row* RowAt(quint32 scanCode)
{
    for (const Row& row : kKeys) {
        if (row.scanCode == scanCode)
            return &row;
    }
    return nullptr;
}

char32_t Unshifted(char32_t key)
{
    // Without the bound, the cast to 16 bits would turn Key_Control, 0x01000021, into an
    // exclamation mark.
    const size_t position =
        key < 0x80 ? kShifted.find(static_cast<char16_t>(key)) : std::u16string_view::npos;
    return position == std::u16string_view::npos ? key : kUnshifted[position];
}

const Row* RowOf(const QKeyEvent& event)
{
    const int pad = event.modifiers() & Qt::KeypadModifier ? kPad : 0;
    const Row* const row = RowOfKey(event.key() | pad);
    // The second try drops the keypad bit and Shift: ! finds the row of 1, and an arrow key that
    // Qt marks as keypad finds its only row.
    return row ? row : RowOfKey(static_cast<int>(Unshifted(event.key())));
}

unsigned LayoutOf(const QKeyEvent& event)
{
    // Bits 13 and 14 hold the layout's number, so 0x2001, layout 1 with Shift, gives 1.
    return event.nativeModifiers() >> 13 & 3;
}

char32_t LayoutCharacter(const QKeyEvent& event)
{
    const LiveInput* const live = LiveInput::Instance();
    return live ? live->PlainCharacter(event.nativeScanCode(), LayoutOf(event)) : 0;
}

/// Whether this is the position of a letter, in a keyboard layout without Latin letters. The X server only
/// reports the characters of the first two layouts.
bool IsPositionOfLetter(const QKeyEvent& event, const Row& there)
{
    const LiveInput* const live = LiveInput::Instance();
    const unsigned layout = LayoutOf(event);
    // The key at A stands for the whole layout. A character that PlainCharacter does not know
    // comes back as 0, whose script is Common, so it counts as not Latin too.
    return there.key >= Qt::Key_A && there.key <= Qt::Key_Z && live && layout < 2 &&
           QChar::script(live->PlainCharacter(RowOfKey(Qt::Key_A)->scanCode, layout)) != QChar::Script_Latin;
}

} // namespace

quint16 KeyCode(const QKeyEvent& event)
{
    // Meta has no row in kKeys, so it must be caught before the lookups.
    if (event.key() == Qt::Key_Meta)
        return kAlt;
    // Modifiers go by what they do, not by where they are: a Caps Lock key remapped to Ctrl gives
    // 55.
    if (const Row* const row = ModifierOf(event.key()) ? RowOfKey(event.key()) : nullptr)
        return row->keyCode;
    // Other keys go by position, or by Qt's key if the scan code is not in the table. Key code 0
    // is the A key, so a failure needs kNoKey.
    const Row* const there = RowAt(event.nativeScanCode());
    const Row* const row = there ? there : RowOf(event);
    return row ? row->keyCode : Event::kNoKey;
}

bool IsModifierKey(int qtKey)
{
    return ModifierOf(qtKey) || qtKey == Qt::Key_CapsLock || qtKey == Qt::Key_AltGr;
}

Event::Modifiers ModifierOf(int qtKey)
{
    for (const ModifierRow& row : kModifiers) {
        if (row.key == qtKey)
            return row.modifier;
    }
    return {};
}

Event::Modifiers ModifiersFrom(Qt::KeyboardModifiers modifiers)
{
    Event::Modifiers result;
    for (const ModifierRow& row : kModifiers)
        result.setFlag(row.modifier, modifiers & row.held);
    return result;
}

QString PlainText(const QKeyEvent& event)
{
    const Row* const row = RowOf(event);
    if (row && row->text)
        return QChar(row->text);
    // From Key_Escape on, Qt's values are not characters. Such keys type nothing unless the table
    // gave them a text above.
    if (event.key() >= Qt::Key_Escape)
        return {};

    const char32_t key = event.key();
    // Qt reports letters in upper case with or without Shift, so lowering is enough for them. A
    // sign stays unchanged here, and with Shift held it must be turned back: ! becomes 1 on a US
    // keyboard.
    char32_t plain = QChar::toLower(key);
    // With AltGr, the sign that it gives counts: many keyboards have no other brackets.
    if (plain == key && event.modifiers() & Qt::ShiftModifier) {
        const char32_t inLayout = LayoutCharacter(event);
        plain = inLayout ? inLayout : Unshifted(key);
    }
    // Key commands use Latin letters. On other keyboards, the same positions count, even if they have
    // punctuation marks there.
    const QChar::Script script = QChar::script(plain);
    const Row* const there = script != QChar::Script_Latin ? RowAt(event.nativeScanCode()) : nullptr;
    // Scripts after Latin in Qt's enumeration belong to other alphabets; digits and signs are
    // Common, which comes before it. A Cyrillic letter at the A position gives a, and a slash at
    // the Q position of a Hebrew layout gives q.
    if (there && (script > QChar::Script_Latin || IsPositionOfLetter(event, *there)))
        plain = QChar::toLower(char32_t(there->key));
    return QString::fromUcs4(&plain, 1);
}

InputState::KeySet KeysFrom(const std::bitset<256>& scanCodes, Qt::KeyboardModifiers modifiers)
{
    InputState::KeySet keys;
    for (const Row& row : kKeys) {
        if (scanCodes[row.scanCode])
            keys.set(row.keyCode);
    }
    // The system knows which keys act as modifiers: keys may be remapped or sticky.
    keys[kCtrl] = modifiers & Qt::ControlModifier;
    // These assignments also clear bits that the loop has set. If the caller passes no modifiers,
    // all three read as up, whatever the scan codes say.
    keys[kShift] = modifiers & Qt::ShiftModifier;
    keys[kAlt] = modifiers & (Qt::AltModifier | Qt::MetaModifier);
    return keys;
}

} // namespace Platform::KeyTable
