/*
 * Stretches or crops one object along its own sides, and changes the corner radius of round
 * rectangles. Stretch turns the offset of the pointer into a change of the frame, and
 * CreateModifiedObject applies it to a copy. Feedback and Commit both use that copy, so they
 * agree, and the target is replaced only in Commit.
 */
#include "Tessagramdb/Edit/Gestures/StretchCropHandlers.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGHandles.h"

void TGStretchCroppedObjectHandler::BeginSession()
{
    TGStretchHandler::BeginSession();
    mCropping = BMU::KeyIsDown(BMU::kCommandKey) && TargetIsAlone();
}

TGStretch TGStretchCroppedObjectHandler::Stretch() const
{
    TGRect frame, rect, destination;
    GetStretchCropParameters(mTarget, frame, rect, destination);
    // The handles after kBottomLeftHandle are not corners. With kept proportions,
    // ConstrainProportional would cancel their crop.
    const bool cropsOneSide = mCropping && mHandle > kBottomLeftHandle;
    const bool isKept = Constraining() != mCropping && !cropsOneSide;
    return StretchOfFrame(frame, mTarget->RotationAngle(), mHandle, Offset(),
                          isKept ? TGProportions::kept : TGProportions::free);
}

TGObject TGStretchCroppedObjectHandler::CreateModifiedObject() const
{
    TGObject copy = mTarget->Copy();
    TGRect frame, oldRect, destination;
    GetStretchCropParameters(copy, frame, oldRect, destination);

    TGRect newRect = Stretch().to;
    if (frame != oldRect) {
        // The handles of a rotated arc are on the box of its visible part, but its rectangle is
        // that of the whole ellipse. If the box of a half arc grows from 50 to 100 high, an
        // ellipse 100 high becomes 200 high.
        newRect = oldRect;
        newRect.Map(frame, Stretch().to);
    }
    RestrictStretchCropParamters(copy, newRect, oldRect, destination, mCropping);
    // Needs the restricted rectangle, because the shift depends on its final center.
    KeepTurnedSides(oldRect, copy.RotationAngle(), newRect);
    SetStretchCropParameters(copy, oldRect, destination, newRect, mCropping);
    return copy;
}

void TGStretchCroppedObjectHandler::Commit()
{
    if (!Stretch().ChangesNothing())
        ReplaceTarget(CreateModifiedObject());
}

TGRect TGStretchCroppedObjectHandler::CalcInvalidRect()
{
    return FeedbackBounds(CreateModifiedObject());
}

void TGStretchCroppedObjectHandler::Draw(TGStrokeworks* env, TGRect)
{
    DrawStretchCrop(env, CreateModifiedObject());
}

// Round rectangles

bool TGStretchRoundRectHandler::ChangesRadius() const
{
    return mHandle == kCornerRadiusHandle;
}

TGObject TGStretchRoundRectHandler::CreateModifiedObject() const
{
    if (!ChangesRadius())
        return TGStretchRotatedObjectHandler::CreateModifiedObject();
    TGObject copy = mTarget->Copy();
    if (!Moved())
        return copy;
    const TGRect rect = copy.UnRtRect();
    TGPoint point = mRawCurrent;
    point.Rotate(-copy.RotationAngle(), rect.MidPt());
    const double radius = std::max({point.h - rect.left, point.v - rect.top, 0.0});
    // The value is a diameter. In a rectangle of 100 by 40, a point 30 from the left and 10 from
    // the top gives a radius of 30, and the diameter of 60 is limited to 40.
    copy.SetOvalRad(std::min({2 * radius, rect.Width(), rect.Height()}));
    return copy;
}

void TGStretchRoundRectHandler::Commit()
{
    if (!ChangesRadius())
        TGStretchRotatedObjectHandler::Commit();
    else if (Moved())
        ReplaceTarget(CreateModifiedObject());
}

void TGStretchRoundRectHandler::Draw(TGStrokeworks* env, TGRect dirty)
{
    if (!ChangesRadius())
        return TGStretchRotatedObjectHandler::Draw(env, dirty);
    const TGObject copy = CreateModifiedObject();
    copy.Draw(env);
    const StPaintHandleState state(env);
    DrawRadiusHndl(env, copy.UnRtRect(), copy.OvalRad(), copy.RotationAngle());
}
