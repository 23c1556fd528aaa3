#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QStringList>

#include <vector>

class TGDB;
class TGStreamBase;
class QWidget;

/// Returns the frame to store for PlaceWindow(). For a maximized window, that is its whole screen.
QRect PlaceOfWindow(const QWidget& window);
/// Moves the window to this frame, adjusted to the available screens. If the frame fills a screen, maximizes
/// the window, so that it can be restored to a smaller size and leaves room for the palette.
void PlaceWindow(QWidget& window, const QRectF& frame);

/// The window positions of a drawing, one for each user who has saved it.
class WindowPositionData_
{
public:
    const QStringList& Names() const { return mNames; }
    const std::vector<TGRect>& Rects() const { return mRects; }

    /// Stores the position of the drawing's window for the current user. Does nothing if there is no window.
    void StoreWindowPosition(TGPtr<TGDB> db);
    /// Restores the position if the user's preferences allow it. The window is kept on the available screens.
    void RestoreWindowPosition(TGPtr<TGDB> db) const;

    /// Stores the current position first.
    void Put(TGStreamBase& stream, TGPtr<TGDB> db);
    /// Appends the positions in the stream.
    void Get(TGStreamBase& stream);

private:
    QStringList mNames; ///< account names
    std::vector<TGRect> mRects;
};
