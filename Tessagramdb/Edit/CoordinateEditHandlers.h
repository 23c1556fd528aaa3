#pragma once

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Edit/TGCoordinateData.h"
#include "Tessagramdb/Edit/TGToolFieldsEditHandler.h"

#include <functional>

// Edit handlers that place a point relative to an anchor. Each is made with a title, the drawing, and the
// tool or its delegate. Typed values stay locked from one point to the next, unless a class says otherwise;
// the first of length and angle, or of the two offsets, releases the other pair once that is whole.

/// What they share. The anchor is the first point of the entry.
class TGAnchoredEditHandler : public TGToolFieldsEditHandler
{
public:
    using TGToolFieldsEditHandler::TGToolFieldsEditHandler;

    void AcquiredPointNotification() override;
    void Track() override { Coordinates().SetTrackPt(trackPt()); }
    TGPoint ApplyEditFilter(const TGPoint& point) override;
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
    /// For a line whose start has moved since it was tracked: its end keeps the way to it, and the length.
    void EditLockPos(TGPoint& first, TGPoint& second) override;
    /// The fields tell of this line, and not of the way from the anchor to the pointer.
    void TakeDrawnLine(const TGLine& line);
    /// Area and perimeter are those of what is moved or reshaped, and not the way that it goes. An empty
    /// object has none.
    void TakeShape(const TGObject& shape);

protected:
    std::vector<ToolField> ToolFields() override { return SegmentFields(); }
    std::optional<Measures> StandardMeasures() override
    {
        return mShape.value_or(Measures{0, mCoordinates.Length()});
    }
    /// For chains of lines, whenever a point has been set and its typed values are still there.
    void NotePointer();

private:
    std::optional<Measures> mShape;
    /// Where the pointer was when it last set a point by itself.
    std::optional<TGPoint> mClicked;
};

/// Measures from where the pointer is when the move begins.
class TGMoveEditHandler : public TGLineEditHandler
{
public:
    using TGLineEditHandler::TGLineEditHandler;

    void AdoptAnchorPt(TGPoint anchor);
    void AcquiredPointNotification() override;
    TGPoint ApplyEditFilter(const TGPoint&) override { return TGLineEditHandler::ApplyEditFilter(trackPt()); }
    void Enter() override;
};

/// Each segment is measured from the last point, and starts without what was typed for that.
class TGParallelLineEditHandler : public TGLineEditHandler
{
public:
    using TGLineEditHandler::Reset;
    using TGLineEditHandler::TGLineEditHandler;

    void AcquiredPointNotification() override;
    void Reset() override;
};

/// For tools whose clicks set places one after the other. Return sets the typed one, and the tool goes on.
class TGPlaceEditHandler : public TGParallelLineEditHandler
{
public:
    /// Where the next place is measured from; none while the next click picks something instead. By itself
    /// each is measured from the last one.
    using Start = std::function<std::optional<TGPoint>()>;

    TGPlaceEditHandler(const QString& title, TGPtr<TGDB> db, TGToolLink link, Start start = {})
        : TGParallelLineEditHandler(title, db, link), mStart(std::move(start))
    {
    }

    using TGParallelLineEditHandler::Reset;
    void Reset() override;
    void Enter() override { EnterPointAndGoOn(); }

protected:
    std::vector<ToolField> ToolFields() override;

private:
    const Start mStart;
};

/// The tool says what to measure from. What was typed holds for one side.
class TGPolyEditHandler : public TGLineEditHandler
{
public:
    using TGLineEditHandler::ReleaseTypedValues;
    using TGLineEditHandler::TakeAnchor; ///< what was typed goes on
    using TGLineEditHandler::TGLineEditHandler;

    void AcquireAnchorPoint(TGPoint anchor);
    /// For a corner that is reshaped. The offsets are those of its way, length and angle those of the side
    /// that leads to it.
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

/// For shapes drawn by two corners.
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

/// For shapes that Alt draws from their middle: the pointer then goes half of the way that the fields tell
/// of.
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
            return point; // to the last digit
        return AltIsDown() ? MidPt(this->Coordinates().Anchor(), constrained) : constrained;
    }

private:
    static bool AltIsDown() { return BMU::KeyIsDown(BMU::kOptionKey); }
    TGPoint Whole(const TGPoint& point)
    {
        return AltIsDown() ? point + (point - this->Coordinates().Anchor()) : point;
    }
};

/// A base line, then width and height: the way along that line from its start, and the way off it.
class TGRotatedRectEditHandler : public TGAnchoredEditHandler
{
public:
    using TGAnchoredEditHandler::TGAnchoredEditHandler;

    void AcquiredPointNotification() override;
    void Track() override;
    TGPoint ApplyEditFilter(const TGPoint& point) override;
    void Enter() override;
    void Escape() override;
    /// The height, where the width was typed for the base line.
    unsigned long PreferredField() override { return mOnSecondSide && mSide.Lock(kLockDX) ? 1 : 0; }

protected:
    TGCoordinateData& Coordinates() override { return mOnSecondSide ? mSide : mCoordinates; }
    std::vector<ToolField> ToolFields() override;
    std::optional<Measures> StandardMeasures() override;

private:
    TGPoint WayTo(TGPoint point) const;

    bool mOnSecondSide = false;
    TGPoint mAlong;         ///< the direction of the base line
    TGCoordinateData mSide; ///< from its start, along it and off it
};
