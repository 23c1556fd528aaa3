/*
 * Keeps the inputs and the session of one mouse gesture and offers the steps that derived handlers
 * share. The public functions with an underscore wrap the virtual ones; the session functions also
 * reset the shared state around them.
 */
#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/Event.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Edit/Gestures/DraggedSelection.h"
#include "Tessagramdb/Object/TGObject.h"

// Defined here because `mSelection` needs the complete type DraggedSelection, which the header
// only declares.
TGStretchHandlerBase::TGStretchHandlerBase() = default;
TGStretchHandlerBase::~TGStretchHandlerBase() = default;

void TGStretchHandlerBase::_SetDataPoints(TGPoint rawStart, TGPoint start, TGPoint rawCurrent,
                                          TGPoint current)
{
    mRawStart = rawStart;
    mStart = start;
    mRawCurrent = rawCurrent;
    mCurrent = current;
}

TGObject TGStretchHandlerBase::_ModifiedObject() const
{
    return CreateModifiedObject();
}

TGObject TGStretchHandlerBase::CreateModifiedObject() const
{
    return mTarget->Copy();
}

void TGStretchHandlerBase::_BeginSession()
{
    mSelection.reset();
    BeginSession();
}

void TGStretchHandlerBase::_EndSession()
{
    // Runs before the resets, so a derived handler can still use the target and the selection.
    EndSession();
    mSelection.reset();
    mTarget = TGObjectSpec(); // otherwise it keeps the objects of a closed drawing
}

bool TGStretchHandlerBase::Duplicating() const
{
    return mModifiers & Platform::Event::Alt;
}

bool TGStretchHandlerBase::Constraining() const
{
    return mModifiers & Platform::Event::Shift;
}

DraggedSelection& TGStretchHandlerBase::Selection()
{
    if (!mSelection)
        mSelection = std::make_unique<DraggedSelection>(mDB);
    return *mSelection;
}

TGRect TGStretchHandlerBase::FeedbackBounds(const TGObject& object) const
{
    return object.PixelBounds(mDB->Zoom());
}

void TGStretchHandlerBase::ReplaceTarget(const TGObject& object)
{
    if (!mTarget) {
        BMU::TGSysBeep();
        return;
    }
    // Copied before the target is overwritten, since FollowInPair compares the old object with the
    // new one.
    const TGObject before = *mTarget;
    mDB->SetObjectUndo(mTarget);
    // Invalidated before and after the change, because the old and the new object may cover
    // different areas.
    mDB->InvalObject(mTarget);
    mTarget = object;
    mTarget->SetChanged();
    mDB->InvalObject(mTarget);
    FollowInPair(mDB, mTarget.List(), before, object);
}
