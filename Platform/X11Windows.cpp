#include "Platform/X11Windows.h"

#include "Platform/ReplaceFile.h"

#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QFile>
#include <QFileInfo>
#include <QGuiApplication>
#include <QRandomGenerator>
#include <QSysInfo>
#include <QThread>
#include <QWidget>
#include <QWindow>

#include <xcb/xcb.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <initializer_list>
#include <iterator>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Platform {

namespace {

template <typename Reply>
using Owned = std::unique_ptr<Reply, decltype([](Reply* reply) { std::free(reply); })>;

bool IsOnX11()
{
    return QGuiApplication::platformName() == u"xcb";
}

xcb_connection_t* Connection()
{
    return qGuiApp->nativeInterface<QNativeInterface::QX11Application>()->connection();
}

xcb_window_t Root()
{
    return xcb_setup_roots_iterator(xcb_get_setup(Connection())).data->root;
}

/// Asks only once for each name, since a remote screen takes long for each answer.
xcb_atom_t Atom(const std::string& name)
{
    static std::map<std::string, xcb_atom_t> known;
    if (const auto found = known.find(name); found != known.end())
        return found->second;
    const auto request = xcb_intern_atom(Connection(), false, uint16_t(name.size()), name.data());
    const Owned<xcb_intern_atom_reply_t> reply(xcb_intern_atom_reply(Connection(), request, nullptr));
    return reply ? known[name] = reply->atom : xcb_atom_t(XCB_ATOM_NONE);
}

xcb_get_property_cookie_t AskFor(xcb_atom_t property, xcb_window_t window)
{
    constexpr uint32_t kMost = 16'384; // in units of four bytes
    return xcb_get_property(Connection(), false, window, property, XCB_GET_PROPERTY_TYPE_ANY, 0, kMost);
}

/// Returns nothing if the property is missing, too long, or has another format.
template <typename Item>
std::vector<Item> Answer(xcb_get_property_cookie_t request)
{
    const Owned<xcb_get_property_reply_t> reply(xcb_get_property_reply(Connection(), request, nullptr));
    if (!reply || reply->format != 8 * sizeof(Item) || reply->bytes_after != 0)
        return {};
    const auto* const items = static_cast<const Item*>(xcb_get_property_value(reply.get()));
    return {items, items + reply->value_len};
}

/// Whether a window manager is running. Only one program can select this event. The list of windows remains
/// when the window manager crashes.
bool HasWindowManager()
{
    const auto request = xcb_get_window_attributes(Connection(), Root());
    const Owned<xcb_get_window_attributes_reply_t> reply(
        xcb_get_window_attributes_reply(Connection(), request, nullptr));
    return reply && reply->all_event_masks & XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT;
}

constexpr uint32_t kByUser = 2; ///< window managers may refuse what a program asks for by itself

void AskWindowManager(const std::string& request, xcb_window_t window, std::initializer_list<uint32_t> values)
{
    xcb_client_message_event_t event = {};
    event.response_type = XCB_CLIENT_MESSAGE;
    event.format = 32;
    event.window = window;
    event.type = Atom(request);
    std::ranges::copy(values, event.data.data32);
    xcb_send_event(Connection(), false, Root(),
                   XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY | XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT,
                   reinterpret_cast<const char*>(&event));
    xcb_flush(Connection());
}

xcb_window_t WindowID(const QWidget& window)
{
    return xcb_window_t(window.windowHandle()->winId());
}

/// Returns nothing if the window manager doesn't know the window or has no workspaces.
std::optional<uint32_t> WorkspaceOf(xcb_window_t window)
{
    const auto workspace = Answer<uint32_t>(AskFor(Atom("_NET_WM_DESKTOP"), window));
    return workspace.size() == 1 ? std::optional(workspace.front()) : std::nullopt;
}

void BringToFront(xcb_window_t window)
{
    constexpr uint32_t kOnAllWorkspaces = 0xFFFFFFFF;
    // Some window managers only highlight a window on another workspace, so switch to that first.
    if (const auto workspace = WorkspaceOf(window); workspace && workspace != kOnAllWorkspaces)
        AskWindowManager("_NET_CURRENT_DESKTOP", Root(), {*workspace});
    AskWindowManager("_NET_ACTIVE_WINDOW", window, {kByUser});
}

/// The property of a window that describes its file: a FileState, whose hash is the same in every process,
/// and a FileName.
xcb_atom_t FileProperty()
{
    return Atom("_TESSAGRAM_FILE");
}

/// Programs of other computers may show windows on the same screen, but have other files at the same path.
QByteArray FileName(const QString& path)
{
    return QSysInfo::bootUniqueId() + QFile::encodeName(path);
}

/// Whether the property describes the file, and nobody else has written it since.
bool Describes(const std::vector<char>& property, const QString& path)
{
    FileState state;
    if (property.size() < sizeof state || QByteArrayView(property).sliced(sizeof state) != FileName(path))
        return false;
    std::memcpy(&state, property.data(), sizeof state);
    return state.Follow(path);
}

/// Returns the settings that Qt reads when the application is created, such as the scale of the screen.
QByteArray SettingsOf(xcb_connection_t* server)
{
    constexpr uint32_t kMost = 1'000; // in units of four bytes
    const xcb_window_t root = xcb_setup_roots_iterator(xcb_get_setup(server)).data->root;
    const auto request =
        xcb_get_property(server, false, root, XCB_ATOM_RESOURCE_MANAGER, XCB_ATOM_STRING, 0, kMost);
    const Owned<xcb_get_property_reply_t> reply(xcb_get_property_reply(server, request, nullptr));
    return reply ? QByteArray(static_cast<const char*>(xcb_get_property_value(reply.get())),
                              xcb_get_property_value_length(reply.get()))
                 : QByteArray();
}

} // namespace

void WaitForScaleOfScreen()
{
    // Other X servers may never be told a scale.
    if (!qgetenv("XDG_CURRENT_DESKTOP").contains("GNOME") || qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY"))
        return;
    constexpr int kStartOfServer = 20, kPause = 20, kNoMoreChanges = 300, kMost = 3'000; // in milliseconds
    QElapsedTimer time;
    time.start();
    const std::unique_ptr<xcb_connection_t, decltype(&xcb_disconnect)> server(xcb_connect(nullptr, nullptr),
                                                                              &xcb_disconnect);
    if (xcb_connection_has_error(server.get()))
        return;
    const bool isNewServer = time.hasExpired(kStartOfServer); // its first settings have the wrong scale
    QByteArray settings = SettingsOf(server.get());
    if (!settings.isEmpty() && !isNewServer)
        return;
    const QDeadlineTimer deadline(kMost);
    for (time.start(); !deadline.hasExpired() && (settings.isEmpty() || !time.hasExpired(kNoMoreChanges));) {
        QThread::msleep(kPause);
        if (const QByteArray now = SettingsOf(server.get()); now != settings) {
            settings = now;
            time.start();
        }
    }
}

bool KnowsPlacesOfWindows()
{
    return !QGuiApplication::platformName().startsWith(u"wayland");
}

void TellFileOfWindow(const QWidget& window, const QString& path, const FileState& state)
{
    if (!IsOnX11() || !window.windowHandle())
        return;
    const xcb_window_t id = WindowID(window);
    const QByteArray data = QByteArray(reinterpret_cast<const char*>(&state), sizeof state) + FileName(path);
    if (path.isEmpty())
        xcb_delete_property(Connection(), id, FileProperty());
    else
        xcb_change_property(Connection(), XCB_PROP_MODE_REPLACE, id, FileProperty(), XCB_ATOM_STRING, 8,
                            uint32_t(data.size()), data.data());
}

QStringList BringOpenFilesToFront(QStringList files)
{
    if (!IsOnX11() || files.isEmpty() || !HasWindowManager())
        return files;
    auto windows = Answer<xcb_window_t>(AskFor(Atom("_NET_CLIENT_LIST_STACKING"), Root()));
    std::ranges::reverse(windows); // from front to back
    // A remote screen takes long for each answer, so ask for all before reading the first.
    std::vector<xcb_get_property_cookie_t> requests;
    for (const xcb_atom_t property = FileProperty(); const xcb_window_t window : windows)
        requests.push_back(AskFor(property, window));
    std::vector<std::vector<char>> properties;
    std::ranges::transform(requests, std::back_inserter(properties), Answer<char>);

    files.removeIf([&](const QString& file) {
        const QString path = QFileInfo(file).canonicalFilePath();
        const auto shown = std::ranges::find_if(
            properties, [&](const std::vector<char>& property) { return Describes(property, path); });
        if (shown != properties.end())
            BringToFront(windows[size_t(shown - properties.begin())]);
        return shown != properties.end();
    });
    return files;
}

void BringToFrontForUser(const QWidget& window)
{
    if (IsOnX11() && window.windowHandle())
        BringToFront(WindowID(window));
}

void TellOwnerOfWindow(const QWidget& floating, const QWidget& owner)
{
    if (!IsOnX11() || !floating.windowHandle() || !owner.windowHandle())
        return;
    const xcb_window_t id = WindowID(owner);
    xcb_change_property(Connection(), XCB_PROP_MODE_REPLACE, WindowID(floating), XCB_ATOM_WM_TRANSIENT_FOR,
                        XCB_ATOM_WINDOW, 32, 1, &id);
    if (!floating.isVisible())
        return;
    if (const auto workspace = WorkspaceOf(id))
        AskWindowManager("_NET_WM_DESKTOP", WindowID(floating), {*workspace, kByUser});
}

void RestoreMinimized(const QWidget& window)
{
    if (!IsOnX11() || !window.windowHandle())
        return;
    constexpr uint32_t kIconicState = 3;
    const auto state = Answer<uint32_t>(AskFor(Atom("WM_STATE"), WindowID(window)));
    if (!state.empty() && state.front() == kIconicState)
        xcb_map_window(Connection(), WindowID(window));
    xcb_flush(Connection());
}

void HideFromTaskbar(const QWidget& window)
{
    if (!IsOnX11() || !window.windowHandle())
        return;
    const xcb_atom_t state = Atom("_NET_WM_STATE_SKIP_TASKBAR");
    xcb_change_property(Connection(), XCB_PROP_MODE_APPEND, WindowID(window), Atom("_NET_WM_STATE"),
                        XCB_ATOM_ATOM, 32, 1, &state);
}

void RefuseFocus(const QWidget& window)
{
    if (!IsOnX11() || !window.windowHandle() || !(window.windowFlags() & Qt::WindowDoesNotAcceptFocus))
        return;
    const xcb_atom_t property = Atom("WM_PROTOCOLS");
    auto protocols = Answer<xcb_atom_t>(AskFor(property, WindowID(window)));
    std::erase(protocols, Atom("WM_TAKE_FOCUS")); // Qt gives it to every window
    xcb_change_property(Connection(), XCB_PROP_MODE_REPLACE, WindowID(window), property, XCB_ATOM_ATOM, 32,
                        uint32_t(protocols.size()), protocols.data());
}

void SkipWindowIDs()
{
    constexpr int kMost = 10'000;
    if (!IsOnX11())
        return;
    for (int i = QRandomGenerator::global()->bounded(kMost); i > 0; --i)
        xcb_generate_id(Connection());
}

} // namespace Platform
