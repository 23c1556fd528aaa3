/*
 * Handles the stretching of groups, with a second path for dimensions and leaders. BeginSession
 * decides which path the gesture takes; plain groups pass through to the base class. For the
 * rebuilt kinds, Tracking builds a changed copy in `mWorkingCopy`, and Draw, CalcInvalidRect and
 * Commit work from that copy, so Tracking must run before them at each step.
 */
#include "Tessagramdb/Edit/Gestures/TGStretchGroupHandler.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Edit/ShowInfo.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Selection/TGHandles.h"

using K = TGGroupType;

void TGStretchGroupHandler::BeginSession()
{
    TGTrace();
    TGStretchHandler::BeginSession();
    // If the structure is not valid, the kind is plain, because the rebuilding code reads members
    // at fixed positions.
    mKind = GroupStructureValid(mTarget) ? mTarget->SpecialGroupKind() : K::plain;
    mMember = (unsigned long)gDimensionGroupIndex;
}

void TGStretchGroupHandler::EndSession()
{
    TGTrace();
    mWorkingCopy = {};
}

bool TGStretchGroupHandler::IsRebuilt() const
{
    // Relies on the order of the enumerators from linearDim to attach.
    return mKind >= K::linearDim && mKind <= K::attach;
}

void TGStretchGroupHandler::Tracking()
{
    if (!IsRebuilt())
        return TGStretchHandler::Tracking();
    mWorkingCopy = CreateModifiedObject();
    ShowMeasure();
}

void TGStretchGroupHandler::Commit()
{
    // An empty working copy, as after a simple click, leaves the drawing untouched and makes no
    // undo step.
    if (!IsRebuilt())
        TGStretchHandler::Commit();
    else if (mWorkingCopy.NotEmptyObject())
        ReplaceTarget(mWorkingCopy);
}

TGRect TGStretchGroupHandler::CalcInvalidRect()
{
    return IsRebuilt() ? FeedbackBounds(mWorkingCopy) : TGStretchHandler::CalcInvalidRect();
}

void TGStretchGroupHandler::Draw(TGStrokeworks* env, TGRect dirty)
{
    if (IsRebuilt())
        mWorkingCopy.Draw(env);
    else
        TGStretchHandler::Draw(env, dirty);
}

TGObject TGStretchGroupHandler::CreateModifiedObject() const
{
    // Attached objects count as rebuilt, so they end here with an empty copy instead of being
    // stretched like plain groups.
    if (mKind == K::attach || !Moved())
        return {};
    if (mHandle != kFirstEndHandle && mHandle != kSecondEndHandle)
        return WithTextStretched();
    // The position of the text of a radius or diameter only affects the look, so it does not snap.
    const TGPoint point = mKind == K::radDim || mKind == K::diamDim ? mRawCurrent : mCurrent;
    return ReshapedDimension(mDB, mTarget, long(mHandle), mMember, point,
                             mDB->EffectiveScaleForList(mTarget.List()));
}

TGObject TGStretchGroupHandler::WithTextStretched() const
{
    TGObject leader = mTarget->Copy();
    TGObject& text = leader.GroupList()[kLeaderTextPart];
    const TGStretch stretch = StretchOfObject(text, mHandle, Offset(), Proportions());
    if (stretch.ChangesNothing())
        return {};
    // Must be a named local: a temporary would be destroyed before Map runs.
    const StScaleSwitches wrapping(ScaleLine(), ScaleText(), true);
    text.Map(mDB, stretch.from, stretch.to);
    leader.SetChanged();
    return leader;
}

void TGStretchGroupHandler::ShowMeasure() const
{
    if (!DimensionGrp(mWorkingCopy))
        return;
    // Not initialized; it is read only if FindMatchingLayer returns true.
    unsigned long layer;
    ShowInfo(mDB, mWorkingCopy.GroupList()[kMeasuringPart],
             mDB->FindMatchingLayer(mTarget.List(), layer) ? mDB->GetLayer(layer) : nullptr);
}
