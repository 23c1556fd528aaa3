#pragma once

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Edit/TGCoordinateData.h"
#include "Tessagramdb/Edit/TGToolFieldsEditHandler.h"

#include <functional>

// Edit handlers that place a point relative to an anchor. The constructors take a title, the drawing, and the
// tool or its delegate. Typed values stay locked from one point to the next, unless a class says otherwise.
// Length and angle are one pair, and the two offsets the other: once a pair is complete, typing a value of
// the other pair releases it.

/// The common base class. The anchor is the first point of the entry.
class TGAnchoredEditHandler : public TGToolFieldsEditHandler
{
public:
    using TGToolFieldsEditHandler::TGToolFieldsEditHandler;

    void AcquiredPointNotification() override;
    void Track() override { Coordinates().SetTrackPt(trackPt()); }
    TGPoint ApplyEditFilter(const TGPoint& point) override;
    bool ReplacesConstraint() override;
    bool EditFull() override { return Coordinates().FixesPoint(); }
    void SetLockSelf(unsigned long field) override;

protected:
    virtual TGCoordinateData& Coordinates() { return mCoordinates; }
    void TakeAnchor(TGPoint anchor);

    std::vector<ToolField> AnchorFields();
    std::vector<ToolField> LengthAndAngleFields();
    /// Length, angle and both offsets.
    std::vector<ToolField> SegmentFields();
    std::vector<ToolField> WidthAndHeightFields();
    Measures RectangleMeasures();

    bool mAnchorSet = false;
    TGCoordinateData mCoordinates;
};

class TGLineEditHandler : public TGAnchoredEditHandler
{
public:
    using TGAnchoredEditHandler::TGAnchoredEditHandler;

    TGPoint ApplyEditFilter(const TGPoint& point) override;
    bool IsEditLocked() override { return mCoordinates.EditedFieldCount() > 0; }
    /// Whether more than an angle was typed.
    bool FixesDistance() const { return mCoordinates.EditedFieldCount() > mCoordinates.Lock(kLockAngle); }
    /// For a line whose start has moved since it was tracked. Keeps the direction to its end, and a typed
    /// length.
    void EditLockPos(TGPoint& first, TGPoint& second) override;
    /// For a line that does not begin at the first click. Until the pointer moves, it does not choose the
    /// side for typed values, except for a length that is typed alone.
    void BeginAt(TGPoint start);
    /// Shows the values of this line, instead of those from the anchor to the pointer.
    void TakeDrawnLine(const TGLine& line);
    /// Shows the area and the perimeter of the object that is moved or reshaped, instead of the length of the
    /// move. An empty object has none.
    void TakeShape(const TGObject& shape);

protected:
    std::vector<ToolField> ToolFields() override { return SegmentFields(); }
    std::optional<Measures> StandardMeasures() override
    {
        return mShape.value_or(Measures{0, mCoordinates.Length()});
    }
    /// For chains of lines. Call this when a point has been set, while its typed values are still present.
    void NotePointer();

private:
    std::optional<Measures> mShape;
    /// The position of the pointer when it last set a point without typed values.
    std::optional<TGPoint> mClicked;
    bool mClickWasAway = false; ///< from where the line begins
};

/// The move is measured from the position of the pointer at its start.
class TGMoveEditHandler : public TGLineEditHandler
{
public:
    using TGLineEditHandler::TGLineEditHandler;

    void AdoptAnchorPt(TGPoint anchor);
    void AcquiredPointNotification() override;
    TGPoint ApplyEditFilter(const TGPoint&) override { return TGLineEditHandler::ApplyEditFilter(trackPt()); }
    void Enter() override;
};

/// Each segment is measured from the last point, and starts without the values typed for that point.
class TGParallelLineEditHandler : public TGLineEditHandler
{
public:
    using TGLineEditHandler::Reset;
    using TGLineEditHandler::TGLineEditHandler;

    void AcquiredPointNotification() override;
    void Reset() override;
};

/// For tools whose clicks set one position after the other. Return sets the typed position, and the tool
/// continues.
class TGPlaceEditHandler : public TGParallelLineEditHandler
{
public:
    /// Returns the point from which the next position is measured; nothing while the next click picks
    /// something instead. Without this function, each position is measured from the last one.
    using Start = std::function<std::optional<TGPoint>()>;
    /// Returns the direction of length 1 in which a click only sets a distance. A length that is typed alone
    /// is this distance.
    using Direction = std::function<std::optional<TGPoint>()>;

    TGPlaceEditHandler(const QString& title, TGPtr<TGDB> db, TGToolLink link, Start start = {},
                       Direction direction = {})
        : TGParallelLineEditHandler(title, db, link), mStart(std::move(start)),
          mDirection(std::move(direction))
    {
    }

    using TGParallelLineEditHandler::Reset;
    void Reset() override;
    TGPoint ApplyEditFilter(const TGPoint& point) override;
    void Enter() override { EnterPointAndGoOn(); }

protected:
    std::vector<ToolField> ToolFields() override;

private:
    const Start mStart;
    const Direction mDirection;
};

/// The tool sets the anchor. Typed values apply to one side only.
class TGPolyEditHandler : public TGLineEditHandler
{
public:
    using TGLineEditHandler::ReleaseTypedValues;
    using TGLineEditHandler::TakeAnchor; ///< keeps typed values
    using TGLineEditHandler::TGLineEditHandler;

    void AcquireAnchorPoint(TGPoint anchor);
    /// For a corner that is reshaped. The offsets are those of its movement; length and angle are those of
    /// the side that leads to it.
    void TakeCorner(TGPoint from, TGPoint to, TGPoint before);
    bool FixesLengthOrAngle() const
    {
        return mCoordinates.Lock(kLockLength) || mCoordinates.Lock(kLockAngle);
    }
    void AcquiredPointNotification() override {}
};

/// For arcs by radius or diameter.
class TGLengthAngleEditHandler : public TGAnchoredEditHandler
{
public:
    using TGAnchoredEditHandler::TGAnchoredEditHandler;

    void Enter() override { EnterPointAndGoOn(); }
    void Escape() override { cancelEditing(); }

protected:
    std::vector<ToolField> ToolFields() override;
};

enum class TGWidthHeightToolMode : int { plain = 0 };

/// For shapes that are drawn with two corners.
class TGWidthHeightEditHandler : public TGAnchoredEditHandler
{
public:
    TGWidthHeightEditHandler(const QString& title, TGPtr<TGDB> db, TGToolLink link,
                             TGWidthHeightToolMode = TGWidthHeightToolMode::plain)
        : TGAnchoredEditHandler(title, db, link)
    {
    }

    TGPoint ApplyEditFilter(const TGPoint& point) override;
    void Enter() override;
    void Escape() override { cancelEditing(); }

protected:
    std::vector<ToolField> ToolFields() override;
    std::optional<Measures> StandardMeasures() override { return RectangleMeasures(); }
};

/// For shapes that are drawn from the center while Alt is held. The pointer then covers half of the distance
/// that the fields show.
template <typename Handler>
class TGFromMiddle : public Handler
{
public:
    using Handler::Handler;

    void Track() override { this->Coordinates().SetTrackPt(Whole(this->trackPt())); }
    TGPoint ApplyEditFilter(const TGPoint& point) override
    {
        const TGPoint whole = Whole(point), constrained = Handler::ApplyEditFilter(whole);
        if (constrained == whole)
            return point; // exactly the same point
        return AltIsDown() ? MidPt(this->Coordinates().Anchor(), constrained) : constrained;
    }

private:
    static bool AltIsDown() { return BMU::KeyIsDown(BMU::kOptionKey); }
    TGPoint Whole(const TGPoint& point)
    {
        return AltIsDown() ? point + (point - this->Coordinates().Anchor()) : point;
    }
};

/// First the base line, then width and height: the distances along that line from its start, and
/// perpendicular to it.
class TGRotatedRectEditHandler : public TGAnchoredEditHandler
{
public:
    using TGAnchoredEditHandler::TGAnchoredEditHandler;

    void AcquiredPointNotification() override;
    void Track() override;
    TGPoint ApplyEditFilter(const TGPoint& point) override;
    void Enter() override;
    void Escape() override;
    /// The height if the width was typed for the base line.
    unsigned long PreferredField() override { return mOnSecondSide && mSide.Lock(kLockDX) ? 1 : 0; }

protected:
    TGCoordinateData& Coordinates() override { return mOnSecondSide ? mSide : mCoordinates; }
    std::vector<ToolField> ToolFields() override;
    std::optional<Measures> StandardMeasures() override;

private:
    TGPoint WayTo(TGPoint point) const;

    bool mOnSecondSide = false;
    TGPoint mAlong;         ///< direction of the base line
    TGCoordinateData mSide; ///< from its start, along it and perpendicular to it
};
