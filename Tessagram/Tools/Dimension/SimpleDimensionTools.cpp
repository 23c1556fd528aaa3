// Dimensions that are defined by a few clicks: of a drawn line, of a face, from the zero point, and angles.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Tools/Dimension/MeasuringTool.h"
#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Edit/ObjectsFromPoints.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

using Entry = TGSimpleObjectToolDelegate;

/// The points are the vertex, one on each side of the angle, and where the arc goes.
TGObject AngleByPoints(Entry& entry)
{
    const TGPoint vertex = entry.point(0), first = entry.point(1), second = entry.point(2),
                  place = entry.point(3);
    entry.showTicks({vertex, first, second, place});
    entry.showLine(vertex, first);
    entry.showLine(vertex, second);
    if (entry.placed() < 3)
        return {};
    return MakeDimensionObject(entry.db(), first, place, first, vertex, vertex, second);
}

/// The last click defines where the dimension goes. It can be on the measured points, but only if the user
/// clicks there.
class PlacedDimensionDelegate : public TGSimpleObjectToolDelegate
{
public:
    explicit PlacedDimensionDelegate(size_t points)
        : TGSimpleObjectToolDelegate({.points = points}), mPoints(points)
    {
    }

    bool toolHandlesMultipleClicks() override { return awaitsPlace(); }

protected:
    bool endsWithoutPlace() const { return awaitsPlace() && EndsWithoutPlace(*tool()); }

private:
    bool awaitsPlace() const { return placed() + 1 == mPoints; }

    const size_t mPoints;
};

class WitnessLinesDelegate : public MeasuringTool<PlacedDimensionDelegate>
{
public:
    WitnessLinesDelegate() : MeasuringTool(3) {}

    bool setsPlaces() const override { return true; }
    std::optional<TGPoint> distanceDirection() const override
    {
        return placed() == 2 ? DirectionFrom({point(0), point(1)}) : std::nullopt;
    }

    /// While the dimension is being placed, Shift aligns it with the points, and does not constrain where it
    /// goes.
    bool shouldConstrainTrackingPoint() override
    {
        return placed() < 2 && TGSimpleObjectToolDelegate::shouldConstrainTrackingPoint();
    }

private:
    TGObject createObject() override
    {
        SayWhichScaleCounts(*db());
        if (endsWithoutPlace())
            return {};
        if (placed() >= 2)
            return MakeDimensionObject(db(), TGLine(point(0), point(1)), point(2));
        showLine(point(0), point(1));
        return {};
    }
};

class BaseLineDelegate : public MeasuringTool<TGSimpleObjectToolDelegate>
{
public:
    BaseLineDelegate() : MeasuringTool(SimpleTool{.points = 2}) {}

    bool setsPlaces() const override { return true; }

    /// Nearly all dimensions are horizontal or vertical, so these are constrained by default, and Shift frees
    /// the angle.
    bool shouldConstrainTrackingPoint() override { return !TGDB::ConstrainRequested(); }

    /// The movement of the pointer defines the angle. If the point was snapped automatically, for example to
    /// the end of the next dimension, it only defines the distance.
    TGPoint constrainPoint(TGPoint place) override
    {
        const TGPoint first = point(0), hand = tool()->rawTrackPt() - tool()->rawPointAtIndex(0);
        if (tool()->standsOnTypedPt() || RequestedSnapTypeFromKeys() != TGSnapType::none || hand.Null())
            return MeasuringTool::constrainPoint(place);
        const TGPoint along = db()->RestrictedPt(first, first + hand) - first, way = place - first;
        return first + along * (std::abs(along.h) >= std::abs(along.v) ? way.h / along.h : way.v / along.v);
    }

private:
    TGObject createObject() override
    {
        TGPoint first = point(0);
        TGPoint second = point(1);
        if (first == second)
            return {};
        SayWhichScaleCounts(*db());
        TGObject dimension(TGObjectType::dimLine);
        SetBaseDimLineObj(db(), tool()->toolID(), first, second, dimension);
        return dimension;
    }
};

/// Each click but the last picks a straight edge, and the last one places the dimension. A click that hits no
/// edge ends the entry.
class FacesDelegate : public PlacedDimensionDelegate
{
public:
    explicit FacesDelegate(size_t faces) : PlacedDimensionDelegate(faces + 1), mWanted(faces) {}

    bool setsPlaces() const override { return true; }
    std::optional<TGPoint> placeIsMeasuredFrom() const override
    {
        return placed() < mWanted ? std::nullopt : PlacedDimensionDelegate::placeIsMeasuredFrom();
    }

    void toolBeginEditing() override { mFaces.clear(); }
    void cursorUpdate() override { db()->SetIDCursor(kTargetCursor); }

protected:
    virtual TGObject dimensionOf(const std::vector<TGLine>& faces) = 0;

private:
    void showFace(const std::optional<TGLine>& face) const
    {
        if (!face)
            return;
        TGObject line(TGObjectType::line);
        line.SetLine(*face);
        tool()->addConstructionObject(line);
    }

    void showPreEdit() override { showFace(faceAt(0)); }

    TGObject createObject() override
    {
        while (mFaces.size() < std::min(placed(), mWanted)) {
            const std::optional<TGLine> face = faceAt(mFaces.size());
            if (!face) {
                tool()->cancelEditing();
                return {};
            }
            mFaces.push_back(*face);
        }
        for (const TGLine& face : mFaces)
            showFace(face);
        if (mFaces.size() == mWanted)
            return endsWithoutPlace() ? TGObject() : dimensionOf(mFaces);
        showFace(faceAt(mFaces.size()));
        return {};
    }

    const size_t mWanted;
    std::vector<TGLine> mFaces;
};

class FaceDimensionDelegate : public MeasuringTool<FacesDelegate>
{
public:
    FaceDimensionDelegate() : MeasuringTool(1) {}

    std::optional<TGPoint> distanceDirection() const override
    {
        return DirectionFrom(faceAt(0).value_or(TGLine()));
    }

    /// Shift aligns the dimension with the edge, and does not constrain where it goes.
    bool shouldConstrainTrackingPoint() override { return false; }

private:
    TGObject dimensionOf(const std::vector<TGLine>& faces) override
    {
        SayWhichScaleCounts(*db());
        return MakeDimensionObject(db(), faces[0], point(1), DimensionWay::ofSide, point(0));
    }
};

class AngleOfLinesDelegate : public FacesDelegate
{
public:
    AngleOfLinesDelegate() : FacesDelegate(2) {}

private:
    TGObject dimensionOf(const std::vector<TGLine>& faces) override
    {
        const TGLine &a = faces[0], &b = faces[1];
        if (TGPoint vertex; LineXLine(a, b, vertex))
            return MakeDimensionObject(db(), besideArc(a, b, vertex), point(2), a.p1, a.p2, b.p1, b.p2);
        tool()->cancelEditing();
        return {};
    }

    /// Two lines form four angles. The dimension measures the one that contains the arc: its first side is
    /// the half of the first line on the arc's side of the second line.
    TGPoint besideArc(const TGLine& a, const TGLine& b, const TGPoint& vertex) const
    {
        const double side = b.Cross(TGLine(vertex, point(2))) * b.Cross(a);
        return side == 0 ? point(0) : vertex + (side > 0 ? a.Delta() : -a.Delta());
    }
};

const BuiltInTool kTools[] = {
    {extensionLineToolID, kDimensionAttributes, TGToolWith<WitnessLinesDelegate>::tool},
    {dimensionFaceToolID, kDimensionAttributes, TGToolWith<FaceDimensionDelegate>::tool},
    {baseLineToolID, kDimensionAttributes, TGToolWith<BaseLineDelegate>::tool},
    {angularDimension2LineToolID, kDimensionAttributes, TGToolWith<AngleOfLinesDelegate>::tool},
    {angularDimension4PtToolID, kDimensionAttributes,
     SimpleTool{4, AngleByPoints, TypedAs<TGPlaceEditHandler>("Edit - Dimension"),
                ShiftKind::angleFromFirst}},
};

} // namespace
