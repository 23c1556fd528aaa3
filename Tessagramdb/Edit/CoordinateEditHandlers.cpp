#include "Tessagramdb/Edit/CoordinateEditHandlers.h"

void TGAnchoredEditHandler::TakeAnchor(TGPoint anchor)
{
    mCoordinates.SetAnchorPt(anchor);
    mAnchorSet = true;
}

void TGAnchoredEditHandler::AcquiredPointNotification()
{
    if (!mAnchorSet && !pts().empty())
        TakeAnchor(pts().front());
}

TGPoint TGAnchoredEditHandler::ApplyEditFilter(const TGPoint& point)
{
    const TGPoint constrained = Coordinates().ConstrainPt(point);
    Coordinates().SetTrackPt(constrained); // the other fields tell of what is drawn, not of the pointer
    return constrained;
}

auto TGAnchoredEditHandler::AnchorFields() -> std::vector<ToolField>
{
    TGCoordinateData& data = Coordinates();
    return {{u"X:"_qs, kXCoordinateUnit, data.X(), &data.Lock(kLockX)},
            {u"Y:"_qs, kYCoordinateUnit, data.Y(), &data.Lock(kLockY)}};
}

auto TGAnchoredEditHandler::LengthAndAngleFields() -> std::vector<ToolField>
{
    TGCoordinateData& data = Coordinates();
    return {{u"Length:"_qs, kLengthUnit, data.Length(), &data.Lock(kLockLength)},
            {u"Angle:"_qs, kAngleUnit, data.Angle(), &data.Lock(kLockAngle)}};
}

auto TGAnchoredEditHandler::SegmentFields() -> std::vector<ToolField>
{
    TGCoordinateData& data = Coordinates();
    std::vector<ToolField> fields = LengthAndAngleFields();
    fields.push_back({u"ΔX:"_qs, kLengthUnit, data.DX(), &data.Lock(kLockDX)});
    fields.push_back({u"ΔY:"_qs, kLengthUnit, data.DY(), &data.Lock(kLockDY)});
    return fields;
}

auto TGAnchoredEditHandler::WidthAndHeightFields() -> std::vector<ToolField>
{
    TGCoordinateData& data = Coordinates();
    return {{u"Width:"_qs, kLengthUnit, data.DX(), &data.Lock(kLockDX)},
            {u"Height:"_qs, kLengthUnit, data.DY(), &data.Lock(kLockDY)}};
}

auto TGAnchoredEditHandler::RectangleMeasures() -> Measures
{
    const double width = std::abs(Coordinates().DX()), height = std::abs(Coordinates().DY());
    return {width * height, 2 * (width + height)};
}

// Moving

void TGMoveEditHandler::AdoptAnchorPt(TGPoint anchor)
{
    TakeAnchor(anchor);
    mCoordinates.SetTrackPt(anchor);
}

void TGMoveEditHandler::AcquiredPointNotification()
{
    if (!mAnchorSet && !pts().empty())
        AdoptAnchorPt(trackPt());
}

// Parallel lines

void TGParallelLineEditHandler::Reset()
{
    mAnchorSet = false;
    mCoordinates.Reset();
    if (!pts().empty())
        mCoordinates.SetAnchorPt(pts().back());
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
    mCoordinates = TGCoordinateData(pts().empty() ? TGPoint() : pts().front(), trackPt());
}

// Rotated rectangles

void TGRotatedRectEditHandler::AcquiredPointNotification()
{
    TGAnchoredEditHandler::AcquiredPointNotification();
    if (pts().size() < 2)
        return;
    mOnSecondSide = true;
    mSide.SetAnchorPt(pts().back());
}

auto TGRotatedRectEditHandler::ToolFields() -> std::vector<ToolField>
{
    return mOnSecondSide ? WidthAndHeightFields() : SegmentFields();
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
    if (!mOnSecondSide)
        cancelEditing();
}
