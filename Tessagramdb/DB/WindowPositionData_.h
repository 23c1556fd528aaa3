#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QStringList>

#include <vector>

class TGDB;
class TGStreamBase;
class QWidget;

/// What PlaceWindow takes: all of its screen for a maximised one.
QRect PlaceOfWindow(const QWidget& window);
/// On the screens that are there. One that fills its screen is maximised, so that it can be made smaller again
/// and leaves the palette its room.
void PlaceWindow(QWidget& window, const QRectF& frame);

/// Where each user who saved a drawing had its window on the screen.
class WindowPositionData_
{
public:
    const QStringList& Names() const { return mNames; }
    const std::vector<TGRect>& Rects() const { return mRects; }

    /// Of the drawing's window and the present user. Without a window nothing changes.
    void StoreWindowPosition(TGPtr<TGDB> db);
    /// As far as the user wants it; the window stays on the screens that are there.
    void RestoreWindowPosition(TGPtr<TGDB> db) const;

    /// Stores the present position first.
    void Put(TGStreamBase& stream, TGPtr<TGDB> db);
    /// Appends what the stream holds.
    void Get(TGStreamBase& stream);

private:
    QStringList mNames; ///< by account
    std::vector<TGRect> mRects;
};
