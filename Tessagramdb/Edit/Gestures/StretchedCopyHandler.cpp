/*
 * Keeps a changed copy up to date while the pointer moves, draws it as feedback, and puts it in
 * place of the target at the end.
 */
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"

#include "Tessagramdb/Drawing/DrawItem.h"

void StretchedCopyHandler::Tracking()
{
    // Once shown, the copy is also updated when the pointer returns to its start, so that it
    // returns too.
    if (mTarget && (Moved() || mShown.NotEmptyObject()))
        mShown = StretchedCopy();
}

void StretchedCopyHandler::Commit()
{
    Tracking();
    if (mTarget && Moved() && Differs(mShown))
        ReplaceTarget(mShown);
}

TGObject StretchedCopyHandler::CreateModifiedObject() const
{
    return Moved() ? StretchedCopy() : TGStretchHandlerBase::CreateModifiedObject();
}

TGRect StretchedCopyHandler::CalcInvalidRect()
{
    return mShown.EmptyObject() ? TGRect() : FeedbackBounds(mShown);
}

void StretchedCopyHandler::Draw(TGStrokeworks* env, TGRect)
{
    if (mShown.EmptyObject())
        return;
    TGObject shown = mShown;
    if (HidesFill()) {
        shown.SetFillPattern(nullptr);
        shown.SetHatch(nullptr);
    }
    DrawItem(env, &shown);
}
