#pragma once

#include "TessagramProTools/Rotate/BaseRotationJob.h"

/// Moves the objects around a center. They rotate with it if `rotateItems` is set.
class RotateJob : public BaseRotationJob
{
public:
    RotateJob(TGPtr<TGDB> db, double angle, bool rotateItems, TGPoint centre)
        : BaseRotationJob(db, angle), mRotateItems(rotateItems), mCentre(centre)
    {
    }

protected:
    void Change(TGObject& object, long number) const override;
    QTransform Placement(long number) const override;
    SelectionGhosts::Fits PlacementFits() const override;

private:
    bool mRotateItems;
    TGPoint mCentre;
};
