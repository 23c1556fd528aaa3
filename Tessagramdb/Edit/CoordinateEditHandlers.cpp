/*
 * Turns the pointer and typed values into the point that a drawing tool receives. Track() feeds
 * the pointer into the coordinate data, ToolFields() offers the values and locks of that data for
 * typing, and ApplyEditFilter() bends the pointer to the locked values. The classes share the
 * anchor and its coordinate data; they differ mainly in when the anchor moves, when typed values
 * are released, and what Enter does. An anchor has to be taken before lengths, angles and offsets
 * have a meaning.
 */
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"

#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

static const QString kHoldNowhere = u"No point has both these values, so the end follows the pointer"_qs;

void TGAnchoredEditHandler::TakeAnchor(TGPoint anchor)
{
    mCoordinates.SetAnchorPt(anchor);
    mAnchorSet = true;
}

void TGAnchoredEditHandler::AcquiredPointNotification()
{
    // Only the first point becomes the anchor. Later points leave it alone until mAnchorSet is
    // cleared.
    if (!mAnchorSet && !pts().empty())
        TakeAnchor(pts().front());
}

TGPoint TGAnchoredEditHandler::ApplyEditFilter(const TGPoint& point)
{
    // Once the values agree again, the remark is removed only if it is this one, so that other
    // remarks in the strip stay.
    if (!Coordinates().Agrees())
        SayInStrip(kHoldNowhere);
    else if (ToolRemark() == kHoldNowhere)
        SayInStrip({});
    TGPoint constrained = Coordinates().ConstrainPt(point, shouldConstrainTrackingPoint());
    if (!allowsPoint(constrained)) // the tool constrains the direction from another point
        constrained = Coordinates().ConstrainPt(point);
    Coordinates().SetEndPt(constrained); // the other fields show what is drawn, not the pointer
    return constrained;
}

bool TGAnchoredEditHandler::ReplacesConstraint()
{
    return Coordinates().EditedFieldCount() == 1 && Coordinates().Lock(kLockAngle);
}

/// Two values determine a point. When a new value completes its own pair, or the other pair is already
/// complete, the other pair is released.
void TGAnchoredEditHandler::SetLockSelf(unsigned long field)
{
    constexpr unsigned long kFieldsOfSegment = 4;
    // Only the list from SegmentFields() contains two competing pairs. Unlocking a field never
    // releases another one.
    if (!Locked(field) || field >= kFieldsOfSegment || ToolFields().size() != kFieldsOfSegment)
        return;
    // Fields 0 and 1 are length and angle, 2 and 3 the offsets. For field 3, own is 3 / 2 * 2 = 2
    // and other is 0.
    const unsigned long own = field / 2 * 2, other = 2 - own;
    const auto isWhole = [this](unsigned long pair) { return Locked(pair) && Locked(pair + 1); };
    // After a length, a typed ΔX completes neither pair, so both values stay and fix the point
    // together. If ΔY follows, the offsets are complete, and length and angle are released.
    if (isWhole(own) || isWhole(other)) {
        Release(other);
        Release(other + 1);
    }
}

auto TGAnchoredEditHandler::AnchorFields() -> std::vector<ToolField>
{
    // The fields point to the locks inside the current coordinate data. If a handler switches to
    // other data, it needs a new list.
    TGCoordinateData& data = Coordinates();
    return {{u"X:"_qs, kXCoordinateUnit, data.X(), &data.Lock(kLockX)},
            {u"Y:"_qs, kYCoordinateUnit, data.Y(), &data.Lock(kLockY)}};
}

auto TGAnchoredEditHandler::LengthAndAngleFields() -> std::vector<ToolField>
{
    TGCoordinateData& data = Coordinates();
    return {{u"Length:"_qs, kLengthUnit, data.Length(), &data.Lock(kLockLength)},
            {u"Angle:"_qs, kAngleUnit, data.Angle(), &data.Lock(kLockAngle), &data.SaysSide(kLockAngle)}};
}

auto TGAnchoredEditHandler::SegmentFields() -> std::vector<ToolField>
{
    TGCoordinateData& data = Coordinates();
    // The order matters: SetLockSelf() derives the pairs from these positions.
    std::vector<ToolField> fields = LengthAndAngleFields();
    fields.push_back({u"ΔX:"_qs, kXLengthUnit, data.DX(), &data.Lock(kLockDX), &data.SaysSide(kLockDX)});
    fields.push_back({u"ΔY:"_qs, kYLengthUnit, data.DY(), &data.Lock(kLockDY), &data.SaysSide(kLockDY)});
    return fields;
}

auto TGAnchoredEditHandler::WidthAndHeightFields() -> std::vector<ToolField>
{
    TGCoordinateData& data = Coordinates();
    return {{u"Width:"_qs, kLengthUnit, data.DX(), &data.Lock(kLockDX), &data.SaysSide(kLockDX)},
            {u"Height:"_qs, kYLengthUnit, data.DY(), &data.Lock(kLockDY), &data.SaysSide(kLockDY)}};
}

auto TGAnchoredEditHandler::RectangleMeasures() -> Measures
{
    // Offsets are negative when the corner lies to the other side, but the measures are not: -3
    // and 4 give an area of 12 and a perimeter of 14.
    const double width = std::abs(Coordinates().DX()), height = std::abs(Coordinates().DY());
    return {width * height, 2 * (width + height)};
}

/// If the pointer has not moved since the last point, it does not choose the side for typed values. With only
/// a typed angle, the line still ends beside the pointer. With only a length, it leads toward a click that
/// was away from its start.
TGPoint TGLineEditHandler::ApplyEditFilter(const TGPoint& point)
{
    const bool leadsToClick =
        mClickWasAway && mCoordinates.Lock(kLockLength) && mCoordinates.EditedFieldCount() == 1;
    // The index after the last set point is that of the pointer. While mClicked is still empty it
    // equals no position, so the pointer counts as moved. At rest, the anchor is passed on instead
    // of the pointer, so it favors no side.
    const bool rests = IsEditLocked() && !ReplacesConstraint() && !leadsToClick &&
                       mClicked == rawPointAtIndex(rawPts().size());
    return TGAnchoredEditHandler::ApplyEditFilter(rests ? mCoordinates.Anchor() : point);
}

void TGLineEditHandler::NotePointer()
{
    // While typed values are locked, the earlier position is kept; only a first call stores the
    // pointer regardless.
    if (!mClicked || !IsEditLocked())
        mClicked = rawPointAtIndex(rawPts().size());
}

void TGLineEditHandler::EditLockPos(TGPoint& first, TGPoint& second)
{
    // Two equal points have no direction to keep. From (0, 0) to (3, 4), a typed length of 10
    // moves the end to (6, 8).
    if (mCoordinates.Lock(kLockLength) && first != second)
        second = first + (second - first).Normalized() * std::abs(mCoordinates.Length());
}

void TGLineEditHandler::BeginAt(TGPoint start)
{
    TakeAnchor(start);
    // This must come before the next line, which reads mClicked: the call fills it if it was
    // empty. The zoom then turns the distance into one on the screen.
    NotePointer();
    mClickWasAway = LineLength(*mClicked, start) * mDB->Zoom() > TGUserDefaults::SmartClickTolerance();
}

void TGLineEditHandler::TakeDrawnLine(const TGLine& line)
{
    // The line may begin elsewhere, so its extent is applied to the anchor.
    mCoordinates.SetTrackPt(mCoordinates.Anchor() + line.Delta());
}

void TGLineEditHandler::TakeShape(const TGObject& shape)
{
    mShape = {ObjectArea(&shape), ObjectPerimeter(&shape)};
}

// Moving

void TGMoveEditHandler::AdoptAnchorPt(TGPoint anchor)
{
    TakeAnchor(anchor);
    // With the pointer on the anchor, the move starts at zero.
    mCoordinates.SetTrackPt(anchor);
}

void TGMoveEditHandler::AcquiredPointNotification()
{
    if (!mAnchorSet && !pts().empty())
        AdoptAnchorPt(trackPt());
}

/// Most moves follow an axis, so if only one offset is typed, the other is 0. A length is used in the
/// direction shown.
void TGMoveEditHandler::Enter()
{
    TGCoordinateData& way = mCoordinates;
    const bool isOne = way.EditedFieldCount() == 1;
    if (isOne && way.Lock(kLockLength)) {
        enterNewMousePt();
        return completeEditing();
    }
    // The 0 must be written before both locks are set. Afterwards the test for ΔX would succeed
    // even if ΔY was typed, and the typed value would be lost.
    if (isOne && (way.Lock(kLockDX) || way.Lock(kLockDY))) {
        (way.Lock(kLockDX) ? way.DY() : way.DX()) = 0;
        way.Lock(kLockDX) = way.Lock(kLockDY) = true;
    }
    TGLineEditHandler::Enter();
}

// Parallel lines

void TGParallelLineEditHandler::AcquiredPointNotification()
{
    TGLineEditHandler::AcquiredPointNotification();
    // The typed values are still locked here; Reset() releases them later.
    NotePointer();
}

void TGParallelLineEditHandler::Reset()
{
    ReleaseTypedValues();
    mAnchorSet = false;
    if (!pts().empty())
        mCoordinates.SetAnchorPt(pts().back());
}

// Positions

void TGPlaceEditHandler::Reset()
{
    TGParallelLineEditHandler::Reset();
    // Without a function, a point or a result, the last point remains the anchor from the call
    // above.
    if (const auto start = mStart && !pts().empty() ? mStart() : std::nullopt)
        mCoordinates.SetAnchorPt(*start);
}

TGPoint TGPlaceEditHandler::ApplyEditFilter(const TGPoint& point)
{
    const bool hasOnlyLength = mCoordinates.EditedFieldCount() == 1 && mCoordinates.Lock(kLockLength);
    const std::optional<TGPoint> direction = hasOnlyLength && mDirection ? mDirection() : std::nullopt;
    if (!direction)
        return TGParallelLineEditHandler::ApplyEditFilter(point);
    const TGPoint start = mCoordinates.Anchor();
    // The pointer only chooses the side. With the start at (0, 0), the direction (1, 0) and the
    // pointer at (-2, 7), the product is -2, so (-1, 0) is passed on.
    const bool isBehind = (point - start).Dot(*direction) < 0;
    return TGAnchoredEditHandler::ApplyEditFilter(isBehind ? start - *direction : start + *direction);
}

auto TGPlaceEditHandler::ToolFields() -> std::vector<ToolField>
{
    const bool picks = mStart && !pts().empty() && !mStart();
    return picks ? std::vector<ToolField>() : TGParallelLineEditHandler::ToolFields();
}

// Polygons

void TGPolyEditHandler::AcquireAnchorPoint(TGPoint anchor)
{
    const bool isNext = mAnchorSet && anchor != mCoordinates.Anchor();
    // NotePointer() checks for typed values, so it must run before they are released. The same
    // anchor taken again releases nothing.
    if (isNext || !mAnchorSet)
        NotePointer();
    if (isNext)
        ReleaseTypedValues();
    TakeAnchor(anchor);
}

void TGPolyEditHandler::TakeCorner(TGPoint from, TGPoint to, TGPoint before)
{
    TakeAnchor(FixesLengthOrAngle() ? before : from);
    mCoordinates.SetTrackPt(to);
    const TGPoint side = to - before;
    // SetTrackPt() has measured everything from the anchor, so the unlocked length and angle are
    // replaced afterwards. A corner moved from (10, 0) to (10, 5), with the previous one at (0,
    // 0), shows offsets 0 and 5 but a length of about 11.18.
    if (!mCoordinates.Lock(kLockLength))
        mCoordinates.Length() = side.Hypotenuse();
    if (!mCoordinates.Lock(kLockAngle))
        mCoordinates.Angle() = side.Angle();
}

// Arcs

auto TGLengthAngleEditHandler::ToolFields() -> std::vector<ToolField>
{
    return phase() == TGDrawingPhase::beforeEditing ? AnchorFields() : LengthAndAngleFields();
}

// Two corners

auto TGWidthHeightEditHandler::ToolFields() -> std::vector<ToolField>
{
    return phase() == TGDrawingPhase::beforeEditing ? AnchorFields() : WidthAndHeightFields();
}

TGPoint TGWidthHeightEditHandler::ApplyEditFilter(const TGPoint& point)
{
    const TGPoint constrained = TGAnchoredEditHandler::ApplyEditFilter(point);
    BreakIfOption();
    return constrained;
}

void TGWidthHeightEditHandler::Enter()
{
    if (phase() != TGDrawingPhase::beforeEditing)
        return TGAnchoredEditHandler::Enter();
    enterNewMousePt();
    // New data replaces the typed position, so that its locks do not affect the second corner.
    mCoordinates = TGCoordinateData(pts().empty() ? TGPoint() : pts().front(), trackPt());
}

// Rotated rectangles

void TGRotatedRectEditHandler::AcquiredPointNotification()
{
    TGAnchoredEditHandler::AcquiredPointNotification();
    if (pts().size() != 2)
        return;
    // From here on Coordinates() returns mSide, so the call to the base class has to come first.
    mOnSecondSide = true;
    ForgetKeptLocks();
    mAlong = DirectionOfAngle((pts()[1] - pts()[0]).Angle());
    mSide.SaysSide(kLockDX) = true;
    // The length of the base line is the width, if it was typed or follows from other typed values.
    mSide.Lock(kLockDX) = mCoordinates.Lock(kLockLength) || mCoordinates.FixesPoint();
    mSide.DX() = mCoordinates.Length();
}

/// Returns the distances of the point along the base line and perpendicular to it.
TGPoint TGRotatedRectEditHandler::WayTo(TGPoint point) const
{
    const TGPoint way = point - pts().front();
    // The second axis is the direction turned by a quarter. With mAlong (0, 1), a point at (2, 5)
    // from the start lies 5 along the line and -2 across it.
    return {way.Dot(mAlong), way.Dot({-mAlong.v, mAlong.h})};
}

void TGRotatedRectEditHandler::Track()
{
    if (!mOnSecondSide)
        return TGAnchoredEditHandler::Track();
    const TGPoint way = WayTo(trackPt());
    mSide.SetTrackPt({std::abs(way.h), std::abs(way.v)}); // sizes have no sign
}

TGPoint TGRotatedRectEditHandler::ApplyEditFilter(const TGPoint& point)
{
    if (!mOnSecondSide)
        return TGAnchoredEditHandler::ApplyEditFilter(point);
    if (mSide.EditedFieldCount() == 0)
        return point;
    const TGPoint way = mSide.ConstrainPt(WayTo(point), shouldConstrainTrackingPoint());
    // Reverses WayTo(): 5 along and -2 across lead back to (2, 5) from the start.
    return pts().front() + mAlong * way.h + TGPoint(-mAlong.v, mAlong.h) * way.v;
}

auto TGRotatedRectEditHandler::ToolFields() -> std::vector<ToolField>
{
    if (!mOnSecondSide)
        return SegmentFields();
    std::vector<ToolField> fields = WidthAndHeightFields();
    fields.front().saysSide = nullptr; // always true: a width follows the direction of the base line
    fields.back().type = kLengthUnit;  // perpendicular to that line, not up or down the sheet
    return fields;
}

auto TGRotatedRectEditHandler::StandardMeasures() -> std::optional<Measures>
{
    return mOnSecondSide ? std::optional(RectangleMeasures()) : std::nullopt;
}

void TGRotatedRectEditHandler::Enter()
{
    if (mOnSecondSide)
        TGAnchoredEditHandler::Enter();
    else
        EnterPointAndGoOn();
}

void TGRotatedRectEditHandler::Escape()
{
    if (mOnSecondSide)
        TGAnchoredEditHandler::Escape();
    else
        cancelEditing();
}
