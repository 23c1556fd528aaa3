/*
 * Recomputes the preview from the untouched target while tracking, draws it, and commits it after
 * one last update.
 */
#include "TessagramPro/Operations/StretchByCopy.h"

#include "Tessagramdb/Drawing/DrawItem.h"

void CopyStretchHandler::Tracking()
{
    // Once a preview exists, it is updated even without movement, so that dragging back to the
    // start does not leave the former shape.
    if (mTarget && (Moved() || mShown.NotEmptyObject()))
        mShown = Stretched(mTarget);
}

void CopyStretchHandler::Draw(TGStrokeworks* env, TGRect)
{
    if (mShown.NotEmptyObject())
        DrawItem(env, &mShown);
}

void CopyStretchHandler::Commit()
{
    Tracking();
    if (mTarget && Moved() && IsChange(mTarget, mShown))
        ReplaceTarget(mShown);
}
