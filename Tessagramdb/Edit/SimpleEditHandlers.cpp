/*
 * Edit handlers that trade the values of a point, a circle or a regular polygon with the edit bar.
 * For the point and the circle, ToolFields() ties each value to a lock flag: Track() follows the
 * pointer while values are open, and ApplyEditFilter() moves points to the locked ones. The
 * polygon passes no flag and returns points unchanged.
 */
#include "Tessagramdb/Edit/SimpleEditHandlers.h"

#include "BMUtilities/SystemExtensions.h"

#include <numbers>

// A point

auto TGPtEditHandler::ToolFields() -> std::vector<ToolField>
{
    return {{u"X:"_qs, kXCoordinateUnit, mPoint.h, &mXLocked},
            {u"Y:"_qs, kYCoordinateUnit, mPoint.v, &mYLocked}};
}

void TGPtEditHandler::AcquiredPointNotification()
{
    if (!pts().empty())
        mPoint = ApplyEditFilter(pts().front());
}

TGPoint TGPtEditHandler::ApplyEditFilter(const TGPoint& point)
{
    return {mXLocked ? mPoint.h : point.h, mYLocked ? mPoint.v : point.v};
}

// A circle

auto TGRadiusEditHandler::ToolFields() -> std::vector<ToolField>
{
    mShownDiameter = 2 * mRadius;
    return {{u"Radius:"_qs, kLengthUnit, mRadius, &mRadiusLocked},
            {u"Diameter:"_qs, kLengthUnit, mShownDiameter, &mDiameterLocked}};
}

auto TGRadiusEditHandler::StandardMeasures() -> std::optional<Measures>
{
    using std::numbers::pi;
    return Measures{pi * mRadius * mRadius, 2 * pi * mRadius};
}

void TGRadiusEditHandler::ControlTextDidChange(unsigned long field)
{
    TGUnitTextField* radius = Field(0);
    TGUnitTextField* diameter = Field(1);
    if (!radius || !diameter)
        return;
    if (field == 0)
        diameter->setUnitValue(radius->unitValue() * 2);
    else
        radius->setUnitValue(diameter->unitValue() / 2);
}

double TGRadiusEditHandler::RadiiTracked() const
{
    const bool other = mAltTakesOther && BMU::KeyIsDown(BMU::kOptionKey);
    // The inequality works as an exclusive or, so Option turns 2 into 1 and 1 into 2. With the
    // pointer 10 away, Track() sets the radius to 5 or 10.
    return (mMode == TGCircleToolMode::diameter) != other ? 2 : 1;
}

void TGRadiusEditHandler::Track()
{
    if (!EditFull())
        mRadius = Hypotenuse(LastPoint(), trackPt()) / RadiiTracked();
}

TGPoint TGRadiusEditHandler::ApplyEditFilter(const TGPoint& point)
{
    const TGPoint last = LastPoint();
    // A point on the last one has no direction to normalize.
    if (!EditFull() || point == last)
        return point;
    // Reverses Track(): a radius of 5 in diameter mode puts the point 10 away.
    return last + (point - last).Normalized() * (mRadius * RadiiTracked());
}

// A regular polygon

TGPoint TGRegularPolygonEditHandler::ApplyEditFilter(const TGPoint& point)
{
    BreakIfOption();
    return point;
}

void TGRegularPolygonEditHandler::Enter()
{
    if (phase() != TGDrawingPhase::beforeEditing)
        return TGToolFieldsEditHandler::Enter();
    enterNewMousePt();
    mPointAcquired = false;
}
