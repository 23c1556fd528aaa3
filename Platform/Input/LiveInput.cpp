/*
 * Asks the X server about keys, buttons, focus and key mappings over a connection of its own,
 * which is opened on first use and kept until the program ends. Each query sends a request and
 * waits for the reply, so it costs a round trip. Without a reply, the answer is that nothing is
 * held, the focus is elsewhere or the character is unknown.
 */
#include "Platform/Input/LiveInput.h"

#include <QGuiApplication>
#include <QWindow>

#include <xcb/xcb.h>

#include <cstdlib>
#include <memory>

namespace Platform {

namespace {

template <typename Reply>
using Owned = std::unique_ptr<Reply, decltype([](Reply* reply) { std::free(reply); })>;

} // namespace

LiveInput* LiveInput::Instance()
{
    if (QGuiApplication::platformName() != "xcb")
        return nullptr;
    // Tried only once: after a failure, later calls get null as well. xcb_connect returns an
    // object even then, which xcb_disconnect must free.
    static LiveInput* const input = [] {
        xcb_connection_t* const connection = xcb_connect(nullptr, nullptr);
        if (!xcb_connection_has_error(connection))
            return new LiveInput(connection);
        xcb_disconnect(connection);
        return static_cast<LiveInput*>(nullptr);
    }();
    return input;
}

std::bitset<256> LiveInput::KeysDown() const
{
    std::bitset<256> keys;
    const Owned<xcb_query_keymap_reply_t> reply(
        xcb_query_keymap_reply(mConnection, xcb_query_keymap(mConnection), nullptr));
    // The lowest bit of each byte comes first: scan code 38 is bit 6 of byte 4.
    for (size_t scanCode = 0; reply && scanCode < keys.size(); ++scanCode)
        keys[scanCode] = reply->keys[scanCode / 8] >> (scanCode % 8) & 1;
    return keys;
}

Qt::MouseButtons LiveInput::ButtonsDown() const
{
    const xcb_window_t root = xcb_setup_roots_iterator(xcb_get_setup(mConnection)).data->root;
    const Owned<xcb_query_pointer_reply_t> reply(
        xcb_query_pointer_reply(mConnection, xcb_query_pointer(mConnection, root), nullptr));
    Qt::MouseButtons buttons;
    if (reply) {
        buttons.setFlag(Qt::LeftButton, reply->mask & XCB_BUTTON_MASK_1);
        buttons.setFlag(Qt::MiddleButton, reply->mask & XCB_BUTTON_MASK_2);
        buttons.setFlag(Qt::RightButton, reply->mask & XCB_BUTTON_MASK_3);
    }
    return buttons;
}

bool LiveInput::KeyboardIsOurs() const
{
    const Owned<xcb_get_input_focus_reply_t> reply(
        xcb_get_input_focus_reply(mConnection, xcb_get_input_focus(mConnection), nullptr));
    if (!reply)
        return false;
    for (const QWindow* window : QGuiApplication::allWindows()) {
        // The handle is checked first because winId() would create a native window where there is
        // none yet.
        if (window->handle() && window->winId() == reply->focus)
            return true;
    }
    return false;
}

char32_t LiveInput::PlainCharacter(unsigned scanCode, unsigned layout) const
{
    // X key codes start at 8, and the cast below would cut larger numbers to 8 bits.
    if (scanCode < 8 || scanCode > 255)
        return 0;
    const Owned<xcb_get_keyboard_mapping_reply_t> reply(xcb_get_keyboard_mapping_reply(
        mConnection, xcb_get_keyboard_mapping(mConnection, static_cast<xcb_keycode_t>(scanCode), 1),
        nullptr));
    // Each layout has two columns: without and with Shift.
    if (!reply || 2 * layout >= reply->keysyms_per_keycode)
        return 0;
    const xcb_keysym_t symbol = xcb_get_keyboard_mapping_keysyms(reply.get())[2 * layout];
    // Latin-1 symbols equal their characters. Others hold a code point if their top byte is 1, as
    // 0x01000430 does for U+0430; the rest, such as dead keys, give 0.
    const bool isLatin = (symbol >= 0x20 && symbol < 0x7F) || (symbol >= 0xA0 && symbol <= 0xFF);
    if (isLatin)
        return symbol;
    return symbol >> 24 == 1 ? symbol & 0xFFFFFF : 0;
}

} // namespace Platform
