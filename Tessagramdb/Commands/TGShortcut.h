#pragma once

#include "Platform/Input/Event.h"

#include <QString>
#include <QVariantMap>

/// Character codes for keys that type no character.
enum TGKeyCharacter : char16_t {
    kNoCharacter = 0, // modifiers only
    kEnterCharacter = 3,
    kOldBackspaceCharacter = 8,
    kTabCharacter = 9,
    kReturnCharacter = 13,
    kEscapeCharacter = 27,
    kBackspaceCharacter = 127,
    kUpCharacter = 0xF700,
    kDownCharacter = 0xF701,
    kLeftCharacter = 0xF702,
    kRightCharacter = 0xF703,
    kF1Character = 0xF704,
    kF35Character = 0xF726,
    kDeleteCharacter = 0xF728,
    kClearCharacter = 0xF739,
};

// Additional modifier bits that files may contain, besides those of Platform::Event.
inline constexpr quint64 kCapsLockModifier = 1 << 16;
inline constexpr quint64 kHelpModifier = 1 << 22;
inline constexpr quint64 kFunctionModifier = 1 << 23;

/// A key with its modifiers. The key is identified by the character that it types without Shift.
class TGShortcut
{
public:
    constexpr TGShortcut() = default;
    constexpr TGShortcut(quint64 modifiers, char16_t character) : mCharacter(character), mModifiers(modifiers)
    {
    }
    explicit TGShortcut(const QVariantMap& dictionary);
    operator QVariantMap() const;

    bool operator==(const TGShortcut&) const = default;
    bool Null() const { return *this == TGShortcut(); }

    quint64 Modifiers() const { return mModifiers; }
    quint64& Modifiers() { return mModifiers; }
    char16_t Character() const { return mCharacter; }
    char16_t& Character() { return mCharacter; }

    /// The text for the user: "Ctrl+Shift+S".
    QString Text() const;

private:
    char16_t mCharacter = kNoCharacter;
    quint64 mModifiers = 0;
};

/// The modifiers that are significant in a shortcut.
quint64 AvailableKeyModifiers();

/// Events that are not key events return only their modifiers.
TGShortcut ShortcutFromEvent(const Platform::Event& event);
char16_t GetCommandKey(const Platform::Event& event, char16_t& character, quint64& modifiers);

/// For example "Ctrl+Shift+".
QString ModifiersString(quint64 modifiers);
/// For example "S", "Tab", "F5".
QString CharCodeString(char16_t character);
