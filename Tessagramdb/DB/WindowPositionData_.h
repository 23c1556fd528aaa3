#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QStringList>

#include <vector>

class TGDB;
class TGStreamBase;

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
