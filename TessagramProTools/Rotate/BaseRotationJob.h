#pragma once

#include "TessagramPro/Feedback/SelectionGhosts.h"

/// What a sweep does to the selection, for the preview and for the result. Create one for each frame, and one
/// for placing. The angle is in degrees, clockwise.
class BaseRotationJob
{
public:
    BaseRotationJob(TGPtr<TGDB> db, double angle) : mDB(db), mAngle(angle) {}
    virtual ~BaseRotationJob() = default;

    void DrawGhosts(TGStrokeworks* env, SelectionGhosts& ghosts) const;
    /// Changes the drawing in one undo step. Returns false if nothing changed. This implementation changes
    /// the objects themselves, unless the angle is 0.
    virtual bool Transform(TGObjectTestFunction which) const;

protected:
    /// Changes an object to the result, or to the copy with this number, counted from 1.
    virtual void Change(TGObject& object, long number) const = 0;
    /// Returns the transform to the result, at least roughly.
    virtual QTransform Placement(long number) const = 0;
    virtual SelectionGhosts::Fits PlacementFits() const { return SelectionGhosts::Fits::shapes; }
    /// For each object.
    virtual long NumberOfGhosts() const { return 1; }

    CopyChange Changing() const;

    TGPtr<TGDB> mDB;
    double mAngle;
};
