#pragma once

#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// The center lines of an object: a cross on a shape, rotated with it, or a tick at the midpoint of a line.
class CenterMarkJob
{
public:
    CenterMarkJob(TGPtr<TGDB> db, const TGObject& object);

    /// Returns nothing for kinds of objects without a center.
    std::vector<TGObject> Marks() const;

    /// The pointer rotates the mark of a circle, and chooses a corner or the center of a rounded rectangle.
    void SetPointer(TGPoint pointer);

private:
    std::vector<TGObject> Cross(TGPoint centre, double halfWidth, double halfHeight) const;
    TGObject Tick() const;

    TGPtr<TGDB> mDB;
    TGObject mObject;
    TGRect mRect;
    bool mIsCircle = false;
    double mTurn = 0; ///< counterclockwise
    TGPoint mPointer;
};
