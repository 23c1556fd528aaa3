/*
 * Turns key events and stored dictionaries into a character with modifier bits, and such pairs
 * into text for the user. Events are masked to the significant modifiers, but dictionaries keep
 * all their bits, so the name table also covers Caps Lock and Fn. Text() joins the results of
 * ModifiersString() and CharCodeString().
 */
#include "Tessagramdb/Commands/TGShortcut.h"

#include "Platform/Values.h"
#include "Tessagramdb/StringTable.h"

namespace {

using Event = Platform::Event;

constexpr QLatin1String kCharacterKey{"character"};
constexpr QLatin1String kModifiersKey{"modifiers"};

// The order of the entries is the order in the text: Shift with Ctrl always gives "Ctrl+Shift+".
constexpr std::pair<quint64, const char*> kModifierNames[] = {
    {Event::Meta, "Meta"},
    {Event::Ctrl, "Ctrl"},
    {Event::Alt, "Alt"},
    {Event::Shift, "Shift"},
    {kCapsLockModifier, "Caps Lock"},
    {Event::Keypad, "Num"},
    {kHelpModifier, "Help"},
    {kFunctionModifier, "Fn"},
};

// Searched from the top by CharCodeString(). Several codes may share a name, as 8 and 127 do for
// Backspace.
constexpr std::pair<char16_t, const char*> kKeyNames[] = {
    {kEnterCharacter, "Enter"},
    {kOldBackspaceCharacter, "Backspace"},
    {kTabCharacter, "Tab"},
    {kReturnCharacter, "Return"},
    {kEscapeCharacter, "Esc"},
    {u' ', "Space"},
    {kBackspaceCharacter, "Backspace"},
    {kUpCharacter, "Up"},
    {kDownCharacter, "Down"},
    {kLeftCharacter, "Left"},
    {kRightCharacter, "Right"},
    {0xF727, "Insert"},
    {kDeleteCharacter, "Delete"},
    {0xF729, "Home"},
    {0xF72A, "Begin"},
    {0xF72B, "End"},
    {0xF72C, "Page Up"},
    {0xF72D, "Page Down"},
    {0xF738, "Print"},
    {kClearCharacter, "Clear"},
    {0xF73A, "Clear"},
    {0xF743, "Undo"},
    {0xF744, "Redo"},
    {0xF746, "Help"},
};

constexpr char16_t kLastFunctionCharacter = 0xF747;

} // namespace

TGShortcut::TGShortcut(const QVariantMap& dictionary)
    : mCharacter(char16_t(Platform::ToInteger(dictionary.value(kCharacterKey)))),
      mModifiers(quint64(Platform::ToInteger(dictionary.value(kModifiersKey))))
{
}

TGShortcut::operator QVariantMap() const
{
    return {{kCharacterKey, qlonglong(mCharacter)}, {kModifiersKey, qulonglong(mModifiers)}};
}

QString TGShortcut::Text() const
{
    // ModifiersString() ends with a plus sign, so the last section is empty and is cut off:
    // "Ctrl+Shift+" becomes "Ctrl+Shift".
    if (mCharacter == kNoCharacter)
        return ModifiersString(mModifiers).section(u'+', 0, -2);
    // All arrow keys have the keypad modifier, and Enter is only on the number pad, so it is not shown for
    // them.
    const bool padGoesWithoutSaying =
        mCharacter == kEnterCharacter || (mCharacter >= kUpCharacter && mCharacter <= kRightCharacter);
    // Ctrl, Keypad and Up give "Ctrl+Up", whereas Keypad with the character 5 gives "Num+5".
    return ModifiersString(padGoesWithoutSaying ? mModifiers & ~quint64(Event::Keypad) : mModifiers) +
           CharCodeString(mCharacter);
}

quint64 AvailableKeyModifiers()
{
    return (Event::Shift | Event::Meta | Event::Alt | Event::Ctrl | Event::Keypad).toInt() | kHelpModifier;
}

TGShortcut ShortcutFromEvent(const Event& event)
{
    // Equality compares the modifiers exactly, so a bit outside the mask would keep the event from
    // matching a shortcut.
    const quint64 modifiers = event.modifiers.toInt() & AvailableKeyModifiers();
    if (!event.IsKey())
        return {modifiers, kNoCharacter};
    // A key without a character must not match a shortcut that consists of modifiers only.
    return event.plainText.isEmpty() ? TGShortcut()
                                     : TGShortcut(modifiers, event.plainText.front().unicode());
}

// Sets both references, and returns the character as well. It is kNoCharacter for other events and
// for keys without text.
char16_t GetCommandKey(const Event& event, char16_t& character, quint64& modifiers)
{
    const TGShortcut shortcut = ShortcutFromEvent(event);
    modifiers = shortcut.Modifiers();
    return character = shortcut.Character();
}

QString ModifiersString(quint64 modifiers)
{
    QString text;
    for (const auto& [bit, name] : kModifierNames) {
        if (modifiers & bit)
            text += KeyCommandText(name) + u'+';
    }
    return text;
}

QString CharCodeString(char16_t character)
{
    if (character == kNoCharacter)
        return {};
    for (const auto& [key, name] : kKeyNames) {
        if (key == character)
            return KeyCommandText(name);
    }
    // F5 is 0xF708, and 0xF708 - 0xF704 + 1 = 5.
    if (character >= kF1Character && character <= kF35Character)
        return u"F%1"_qs.arg(character - kF1Character + 1);
    if (character >= kUpCharacter && character <= kLastFunctionCharacter)
        return u"??"_qs;
    return QChar(character).toUpper();
}
