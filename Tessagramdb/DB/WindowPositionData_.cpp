/*
 * Keeps the window frame of each user with the drawing and puts the window back there. Names and
 * frames are parallel lists, so whatever adds a name must add a frame at the same index. Put()
 * records the current window before it writes, Get() appends what it reads, and restoring looks up
 * the current user. Frames are fitted to a screen before they are applied.
 */
#include "Tessagramdb/DB/WindowPositionData_.h"

#include "BMUtilities/TGStreamBase.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QDir>
#include <QGuiApplication>
#include <QScreen>
#include <QWidget>

#include <algorithm>
#include <stdexcept>

namespace {

constexpr qint64 kFirstVersionWithExactRects = 82;

QString UserName()
{
    // The name of the home directory stands in if the variable is not set.
    return qEnvironmentVariable("USER", QDir::home().dirName());
}

/// Returns -1 if the user has no position.
qsizetype FindUser(const QStringList& names)
{
    // Names that differ only in case share an entry, and the first match counts.
    const QString user = UserName();
    const auto found = std::ranges::find_if(
        names, [&](const QString& name) { return name.compare(user, Qt::CaseInsensitive) == 0; });
    return found == names.end() ? -1 : found - names.begin();
}

QRectF RoomOnScreen(const QRectF& frame)
{
    // The primary screen is used if the frame's centre lies on no screen, for example because a
    // monitor is gone.
    const QScreen* screen = QGuiApplication::primaryScreen();
    for (const QScreen* other : QGuiApplication::screens()) {
        if (QRectF(other->availableGeometry()).contains(frame.center()))
            screen = other;
    }
    return screen->availableGeometry();
}

/// Returns the frame, moved and shrunk to fit on a screen, since the file may come from another computer.
QRect OnScreen(const QRectF& frame)
{
    constexpr double kTitleBar = 20; // at least this much of the window can be used to move it
    const QRectF room = RoomOnScreen(frame).adjusted(0, kTitleBar, 0, 0);
    // The size is limited first, since std::clamp needs a lower bound that does not exceed the
    // upper one.
    const QSizeF size = frame.size().boundedTo(room.size());
    // In a room from (0, 20) to (1920, 1040), a frame of 800 x 600 at (1800, 900) moves to (1120,
    // 440).
    return QRectF(std::clamp(frame.x(), room.left(), room.right() - size.width()),
                  std::clamp(frame.y(), room.top(), room.bottom() - size.height()), size.width(),
                  size.height())
        .toRect();
}

/// Whether the window covers the screen, apart from the frame that the desktop draws around it.
bool FillsScreen(const QRectF& frame)
{
    constexpr double kTitleBar = 40, kBorder = 4;
    // The frame is enlarged before the test, so one that starts 30 below the top of the room can
    // still fill it, but one that starts 50 below cannot.
    return frame.adjusted(-kBorder, -kTitleBar, kBorder, kBorder).contains(RoomOnScreen(frame));
}

} // namespace

QRect PlaceOfWindow(const QWidget& window)
{
    // A panel of the desktop may prevent a maximized window from filling what Qt considers available.
    return window.isMaximized() ? window.screen()->availableGeometry() : window.geometry();
}

void PlaceWindow(QWidget& window, const QRectF& frame)
{
    const QRect place = OnScreen(frame);
    // Tested after fitting, so a frame from a larger screen that was shrunk to this one also
    // counts as filling it.
    const bool fills = FillsScreen(place);
    // Also clears the flag, so that a maximized window returns to its normal state before it gets
    // its geometry.
    window.setWindowState(window.windowState().setFlag(Qt::WindowMaximized, fills));
    if (!fills)
        window.setGeometry(place);
}

void WindowPositionData_::StoreWindowPosition(TGPtr<TGDB> db)
{
    const QWidget* window = db ? db->Window() : nullptr;
    if (!window)
        return;
    const TGRect frame(QRectF(PlaceOfWindow(*window)));
    const qsizetype user = FindUser(mNames);
    if (user >= 0) {
        mRects[user] = frame;
    } else {
        mNames.append(UserName());
        mRects.push_back(frame);
    }
}

void WindowPositionData_::RestoreWindowPosition(TGPtr<TGDB> db) const
{
    // A disabled preference gives the same -1 as an unknown user, so one test covers both.
    const qsizetype user = TGUserDefaults::SaveWindowPos() ? FindUser(mNames) : -1;
    QWidget* window = user >= 0 && db ? db->Window() : nullptr;
    if (window && !mRects[user].Empty())
        PlaceWindow(*window, mRects[user]);
}

void WindowPositionData_::Put(TGStreamBase& stream, TGPtr<TGDB> db)
{
    StoreWindowPosition(db);
    // One count serves both runs that follow, first all names, then all rectangles.
    stream.PutSInt32(qint32(mNames.size()));
    for (const QString& name : mNames) {
        // The length counts UTF-16 units, so a character outside the basic plane counts twice.
        stream.PutSInt32(qint32(name.size()));
        for (const QChar unit : name)
            stream.PutUInt16(unit.unicode());
    }
    for (const TGRect& rect : mRects) {
        if (stream.streamVersion >= kFirstVersionWithExactRects)
            stream.PutTGRect(rect);
        else
            stream.PutSRect(rect);
    }
}

void WindowPositionData_::Get(TGStreamBase& stream)
{
    constexpr qint64 kSmallestEntry = 12;
    const qint32 count = stream.GetSInt32();
    if (count < 1)
        return;
    // The count is checked before the loop relies on it.
    if (!stream.CheckCount(count, kSmallestEntry))
        throw std::runtime_error("corrupt window positions");
    for (qint32 i = 0; i < count; ++i) {
        const qint32 length = stream.GetSInt32();
        // A length of zero or less skips the check and gives an empty name.
        if (length > 0 && !stream.CheckCount(length, sizeof(char16_t)))
            throw std::runtime_error("corrupt window positions");
        QString name;
        for (qint32 unit = 0; unit < length; ++unit)
            name.append(QChar(stream.GetUInt16()));
        mNames.append(name);
    }
    // Reads one rectangle for each name just added: with two old entries and three new names, it
    // runs three times.
    while (mRects.size() < size_t(mNames.size()))
        mRects.push_back(stream.streamVersion >= kFirstVersionWithExactRects ? stream.GetTGRect()
                                                                             : stream.GetSRect());
}

void TGDB::RestoreWindowPosition()
{
    if (ValidScribble() && mImpl->windowPositionData)
        mImpl->windowPositionData->RestoreWindowPosition(this);
}
