/*
 * Turns each copy by its number times the angle, so copy 3 of a 20 degree sweep turns by 60, and
 * describes the same move as a transform for the preview.
 */
#include "TessagramProTools/Rotate/RotateJob.h"

#include "TessagramPro/Operations/ObjectTransforms.h"

void RotateJob::Change(TGObject& object, long number) const
{
    if (mRotateItems)
        RotateTheObj(mDB, &object, mAngle * number, mCentre);
    else
        SpinObj(object, mAngle * number, mCentre);
}

QTransform RotateJob::Placement(long number) const
{
    // Qt applies the last call to a point first: the center goes to the origin, then comes the
    // rotation, then the way back.
    return QTransform::fromTranslate(mCentre.h, mCentre.v)
        .rotate(mAngle * number)
        .translate(-mCentre.h, -mCentre.v);
}

SelectionGhosts::Fits RotateJob::PlacementFits() const
{
    // The transform also turns shapes, so for objects that keep their orientation it is right only
    // for the centers.
    return mRotateItems ? SelectionGhosts::Fits::shapes : SelectionGhosts::Fits::centres;
}
