#pragma once

#include "Platform/Input/Event.h"
#include "Platform/Input/InputState.h"

#include <bitset>

class QKeyEvent;

/// Converts Qt's key codes and keyboard scan codes to virtual key codes and modifiers. Internal to this
/// library.
namespace Platform::KeyTable {

constexpr quint16 kPeriod = 47;
constexpr quint16 kEscape = 53;
constexpr quint16 kCtrl = 55;
constexpr quint16 kShift = 56;
constexpr quint16 kAlt = 58;
constexpr quint16 kControl = 59;

quint16 KeyCode(const QKeyEvent& event);
bool IsModifierKey(int qtKey);

/// The modifier that the key stands for; none for other keys.
Event::Modifiers ModifierOf(int qtKey);
Event::Modifiers ModifiersFrom(Qt::KeyboardModifiers modifiers);

/// What the key types without modifiers.
QString PlainText(const QKeyEvent& event);

InputState::KeySet KeysFrom(const std::bitset<256>& scanCodes, Qt::KeyboardModifiers modifiers);

} // namespace Platform::KeyTable
