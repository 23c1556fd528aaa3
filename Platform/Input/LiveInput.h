#pragma once

#include <Qt>

#include <bitset>

struct xcb_connection_t;

namespace Platform {

/// The current state of keyboard and mouse on the X server. Qt only updates its own state when it processes
/// events, so this uses a separate connection. Internal to this library.
class LiveInput
{
public:
    /// Null if the program does not run on X11.
    static LiveInput* Instance();

    /// One bit for each scan code.
    std::bitset<256> KeysDown() const;
    Qt::MouseButtons ButtonsDown() const;

    /// Whether one of this program's windows has the keyboard focus.
    bool KeyboardIsOurs() const;

    /// What the key types without modifiers in the given keyboard layout. Returns 0 if unknown.
    char32_t PlainCharacter(unsigned scanCode, unsigned layout) const;

private:
    explicit LiveInput(xcb_connection_t* connection) : mConnection(connection) {}

    xcb_connection_t* const mConnection;
};

} // namespace Platform
