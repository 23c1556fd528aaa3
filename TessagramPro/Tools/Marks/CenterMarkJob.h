#pragma once

#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// The centre lines of one object: across a shape and turned with it, or a tick across the middle of a line.
class CenterMarkJob
{
public:
    CenterMarkJob(TGPtr<TGDB> db, const TGObject& object);

    /// None for a kind without a centre.
    std::vector<TGObject> Marks() const;

    /// It turns the mark of a circle, and chooses a corner of a round rectangle, or its middle.
    void SetPointer(TGPoint pointer);

private:
    std::vector<TGObject> Cross(TGPoint centre, double halfWidth, double halfHeight) const;
    TGObject Tick() const;

    TGPtr<TGDB> mDB;
    TGObject mObject;
    TGRect mRect;
    bool mIsCircle = false;
    double mTurn = 0; ///< counter-clockwise
    TGPoint mPointer;
};
