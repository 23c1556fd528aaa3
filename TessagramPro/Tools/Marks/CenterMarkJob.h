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

    /// Whether the pointer has a say: it turns the mark of a circle, and finds the corners of a round
    /// rectangle.
    bool FollowsPointer() const { return mIsCircle || mObject.ObjectType() == TGObjectType::rrect; }
    void SetPointer(TGPoint pointer);

private:
    std::vector<TGObject> Cross(TGPoint centre, double halfWidth, double halfHeight) const;
    TGObject Tick() const;

    TGPtr<TGDB> mDB;
    const TGObject mObject;
    TGRect mRect;
    bool mIsCircle = false;
    double mTurn = 0; ///< counter-clockwise
    TGPoint mPointer;
};
