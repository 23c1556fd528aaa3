#pragma once

#include "Platform/Input/Event.h"

#include <bitset>
#include <functional>

class QWidget;

/// What the user's hands do right now. Keys are named by virtual key codes, which stand for places on the
/// keyboard: 55 Ctrl, 56 Shift, 58 Alt, 53 Escape, 47 period. Code 59 asks for Ctrl as well; the set of held
/// keys reports it as 55 only. Meta is held as Alt.
namespace Platform::InputState {

using KeySet = std::bitset<128>;

KeySet HeldKeys();
bool KeyIsDown(int keyCode);

/// After a release: the keyboard holds the key all the same, because the release belongs to a repeat.
bool KeyIsStillDown(int keyCode);

/// A loop that waits for a change of the buttons must wait with NextEvent.
Qt::MouseButtons HeldButtons();

/// On the desktop, in logical pixels, y downwards.
QPointF MousePoint();

/// The event that was delivered last.
const Event& CurrentEvent();

/// How many events were delivered so far.
quint64 EventCount();

/// The widget that got the last event of the mouse. Null once that is gone, as the button of a dialog is.
const QWidget* PointedWidget();

/// The user holds Escape or Ctrl+period, and the program has not seen that key yet, because it is busy.
bool CancelIsWaiting();

/// The user did something that the program has not seen yet. Delivers nothing.
bool InputIsWaiting();

/// Replaces the live keyboard for tests; an empty function puts the real one back.
void SetLiveKeys(std::function<KeySet()> keys);

} // namespace Platform::InputState
