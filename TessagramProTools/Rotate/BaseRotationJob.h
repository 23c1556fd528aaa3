#pragma once

#include "TessagramPro/Feedback/SelectionGhosts.h"

/// What one sweep does to the selection, for its ghosts and for good. It lives for one frame, or for the
/// placing. The angle is in degrees, clockwise.
class BaseRotationJob
{
public:
    BaseRotationJob(TGPtr<TGDB> db, double angle) : mDB(db), mAngle(angle) {}
    virtual ~BaseRotationJob() = default;

    void DrawGhosts(TGStrokeworks* env, SelectionGhosts& ghosts) const;
    /// Changes the drawing in one undo step; false when it has not. The base changes the objects themselves,
    /// unless the angle is 0.
    virtual bool Transform(TGObjectTestFunction which) const;

protected:
    /// Makes an object into the result; or into the copy of that number, counted from 1.
    virtual void Change(TGObject& object, long number) const = 0;
    /// Where that takes it, at least roughly.
    virtual QTransform Placement(long number) const = 0;
    virtual SelectionGhosts::Fits PlacementFits() const { return SelectionGhosts::Fits::shapes; }
    /// Of each object.
    virtual long NumberOfGhosts() const { return 1; }

    CopyChange Changing() const;

    TGPtr<TGDB> mDB;
    double mAngle;
};
