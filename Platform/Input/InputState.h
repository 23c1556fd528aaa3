#pragma once

#include "Platform/Input/Event.h"

#include <bitset>
#include <functional>

class QWidget;

/// The current state of keyboard and mouse. Keys are identified by virtual key codes, which stand for
/// positions on the keyboard: 55 Ctrl, 56 Shift, 58 Alt, 53 Escape, 47 period. Code 59 also asks for Ctrl,
/// but the set of held keys only contains 55. Meta counts as Alt.
namespace Platform::InputState {

using KeySet = std::bitset<128>;

KeySet HeldKeys();
/// While a mouse event is handled, returns for a modifier key whether it was held at the moment of the event.
bool KeyIsDown(int keyCode);

/// For use when a release is reported. Returns true if the key is still held, which means that the release
/// belongs to a key repeat.
bool KeyIsStillDown(int keyCode);

/// To wait for a change of the buttons, use NextEvent instead of polling this in a loop.
Qt::MouseButtons HeldButtons();

/// On the desktop, in logical pixels, y downward.
QPointF MousePoint();

/// The last event that was delivered.
const Event& CurrentEvent();

/// The number of events delivered since the program started.
quint64 EventCount();

/// The widget that received the last mouse event. Null if it has been destroyed, such as the button of a
/// closed dialog.
const QWidget* PointedWidget();

/// Whether the user holds Escape or Ctrl+period, but the program has been too busy to process that key event.
bool CancelIsWaiting();

/// Whether there is input that the program has not processed yet. Does not process events.
bool InputIsWaiting();

/// Replaces the state of the keyboard, for tests. An empty function restores the real one.
void SetLiveKeys(std::function<KeySet()> keys);

} // namespace Platform::InputState
