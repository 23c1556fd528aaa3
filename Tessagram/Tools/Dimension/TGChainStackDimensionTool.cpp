// Two points and a click that places the dimension make the first one. Each further click adds a dimension:
// end to end in a chain, or all from the first point in a stack.

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Dimension/MeasuringTool.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/Edit/ObjectsFromPoints.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

constexpr size_t kFirstFurtherPoint = 3;

class TGChainStackDimensionToolDelegate : public MeasuringTool<TGBuiltInToolDelegate>
{
public:
    bool isDone() override { return placed() >= 2 && point(0) == point(1); }
    bool hasFinishedWork() override { return placed() >= kFirstFurtherPoint; }
    bool setsPlaces() const override { return true; }
    /// The third point only defines where the dimension line goes.
    std::optional<TGPoint> placeIsMeasuredFrom() const override
    {
        return placed() == kFirstFurtherPoint ? point(1) : MeasuringTool::placeIsMeasuredFrom();
    }
    std::optional<TGPoint> distanceDirection() const override
    {
        return placed() == 2 ? DirectionFrom({point(0), point(1)}) : std::nullopt;
    }
    /// The first dimension may be placed on the measured points.
    bool toolHandlesMultipleClicks() override { return placed() == 2; }

    /// While the first dimension is being placed, Shift aligns it with the points, and does not constrain
    /// where it goes.
    bool shouldConstrainTrackingPoint() override
    {
        return placed() != 2 && TGBuiltInToolDelegate::shouldConstrainTrackingPoint();
    }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion)
            return {};
        SayWhichScaleCounts(*db());
        if (placed() < 2)
            return listOf({MakeDimensionLine()});
        if (placed() == 2 && EndsWithoutPlace(*tool()))
            return {};
        const TGLine measured(point(0), point(1));
        // Shift only affects the first dimension while it is being placed.
        if (placed() < kFirstFurtherPoint || !mFirstIsPlaced)
            mLine = PlaceDimensionLine(db(), measured, point(2),
                                       db()->ConstrainRequested() ? DimensionWay::alongPoints
                                                                  : DimensionWay::ofPoints);
        mFirstIsPlaced = placed() >= kFirstFurtherPoint;

        TGObjectList dimensions = listOf({MakeDimensionAlong(db(), mLine, measured)});
        if (!dimensions[0].NotEmptyObject())
            return dimensions;
        const size_t end = placed() + (phase == TGDrawingPhase::tracking ? 1 : 0);
        tool()->toolID() == chainDimensionToolID ? addChain(dimensions, mLine, end)
                                                 : addStack(dimensions, mLine, end);
        TGObjectList ordered = listOf({});
        for (const TGObject& dimension : InDrawingOrder({dimensions.begin(), dimensions.end()}))
            ordered.Append(db(), dimension);
        return ordered;
    }

private:
    TGObject MakeDimensionLine() const
    {
        TGPoint first = point(0);
        TGPoint second = point(1);
        TGObject dimension(TGObjectType::dimLine);
        SetDimLineObj(db(), tool()->toolID(), first, second, dimension);
        ApplyToolAttributesToObject(dimension);
        return dimension;
    }

    void addChain(TGObjectList& dimensions, const TGLine& line, size_t end) const
    {
        TGPoint from = line.p2;
        for (size_t index = kFirstFurtherPoint; index < end; ++index) {
            const TGPoint to = line.PerpendicularPt(point(index));
            TGObject link = MakeDimensionAlong(db(), {from, to}, {from, point(index)});
            KeepNumberClear(db(), link, {dimensions.begin(), dimensions.end()});
            dimensions.Append(db(), link);
            from = to;
        }
    }

    void addStack(TGObjectList& dimensions, TGLine line, size_t end) const
    {
        const TGPoint step = awayFromMeasured(line) * gDimSettings.StackHt();
        for (size_t index = kFirstFurtherPoint; index < end; ++index) {
            line = TGLine(line.p1 + step, line.p2 + step);
            const TGLine level(line.p1, line.PerpendicularPt(point(index)));
            dimensions.Append(db(), MakeDimensionAlong(db(), level, {point(0), point(index)}));
        }
    }

    /// A vector of length 1. If the dimension line goes through the measured points, it points to the left of
    /// the line.
    TGPoint awayFromMeasured(const TGLine& line) const
    {
        for (const TGLine& witness : {TGLine(point(1), line.p2), TGLine(point(0), line.p1)}) {
            if (!SamePoint(witness.p1, witness.p2))
                return (witness.p2 - witness.p1) / witness.Length();
        }
        const TGPoint along = (line.p2 - line.p1) / line.Length();
        return {along.v, -along.h};
    }

    TGLine mLine; ///< the dimension line of the first dimension
    bool mFirstIsPlaced = false;
};

using TGChainStackDimensionTool = TGToolWith<TGChainStackDimensionToolDelegate>;

const BuiltInTool kChain(chainDimensionToolID, kDimensionAttributes, TGChainStackDimensionTool::tool);
const BuiltInTool kStack(stackDimensionToolID, kDimensionAttributes, TGChainStackDimensionTool::tool);

} // namespace
