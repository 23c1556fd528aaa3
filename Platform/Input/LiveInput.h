#pragma once

#include <Qt>

#include <bitset>

struct xcb_connection_t;

namespace Platform {

/// What the X server knows of keyboard and mouse at this moment. Qt learns of it only when it processes
/// events, so this asks on a connection of its own. Internal to this library.
class LiveInput
{
public:
    /// Null where the program does not run on X11.
    static LiveInput* Instance();

    /// By the keyboard's own scan code.
    std::bitset<256> KeysDown() const;
    Qt::MouseButtons ButtonsDown() const;

    /// One of this program's windows has the keyboard.
    bool KeyboardIsOurs() const;

    /// What the key types without modifiers in the keyboard layout in use; 0 when that is not known.
    char32_t PlainCharacter(unsigned scanCode, unsigned layout) const;

private:
    explicit LiveInput(xcb_connection_t* connection) : mConnection(connection) {}

    xcb_connection_t* const mConnection;
};

} // namespace Platform
