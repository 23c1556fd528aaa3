/*
 * Stretches dimensions so that they go on measuring their points when just a part of them lies in
 * the area. For a linear dimension group, StretchDimensionGroup describes both ends as Side
 * records, picks one rule from what is held and what is inside, lets it move the sides, and
 * rebuilds the group from them. Angle, radius and diameter dimensions follow the shapes that they
 * measure, through mShapes, and LosesMeasures tries this on copies. The choices depend on
 * mWitnesses and mShapes, which have to be gathered before.
 */
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Tools/Dimensions/DimInfoRec.h"
#include "TessagramPro/Tools/TransformPoints/StretchRec.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

#include <functional>

using T = TGObjectType;

namespace {

/// One end of a dimension line, with the extension line that may hold it.
struct Side
{
    // endIsIn is computed from end and isHeld, so these three members have to stay declared in
    // this order. Without an extension line, origin and measured keep their defaults, so the rules
    // check isHeld or originIsIn before using them.
    Side(const aStretchRec& area, TGPoint dimensionEnd, const SharedWitnesses::Holder& holder)
        : end(dimensionEnd), isHeld(holder.witness.ObjectType() == T::line),
          endIsIn(isHeld ? area.PtInOurObj(end) : area.EndIsIn(end))
    {
        if (!isHeld)
            return;
        old = holder.witness.Line();
        origin = old.p1;
        measured = MeasuredPoint(holder.witness);
        originIsIn = area.WitnessIsIn(holder.witness);
        lineGoesAlong = originIsIn && area.PtInOurObj(holder.line.p1) && area.PtInOurObj(holder.line.p2);
        overshoot = LineLength(end, old.p2);
    }

    /// Moves the end along the extension line until it is opposite the point.
    void SlideTo(TGPoint point)
    {
        end = FernPerpendicularPt(point, old.p1, old.p2);
        hasMoved = true;
    }
    /// Moves the end along the dimension line to measure the point. The extension line keeps its distance
    /// from the point.
    void Measure(TGPoint point, const TGLine& dimension)
    {
        end = FernPerpendicularPt(point, dimension.p1, dimension.p2);
        const TGPoint toEnd = end - point;
        origin = point + toEnd.Normalized() * std::min(LineLength(measured, old.p1), toEnd.Length());
        hasMoved = true;
    }
    void MoveTo(TGPoint to, TGPoint fromThereToEnd)
    {
        origin = to;
        end = to + fromThereToEnd;
        hasMoved = true;
    }
    /// Returns the changed extension line, or an empty object if it has no length left.
    TGObject Extension(const TGObject& before, bool dropsStub, double zoom) const
    {
        TGObject line = before.Copy();
        if (!hasMoved || before.EmptyObject())
            return line;
        if (dropsStub && SimilarPt(nullptr, origin, end))
            return {};
        // If origin and end coincide, they give no direction, so the old one is used. The line
        // then runs past the end by the old overshoot: with the origin at (0, 0), the end at (0,
        // 10) and an overshoot of 2, it reaches (0, 12).
        const TGPoint along = AlmostEqualPt(origin, end) ? old.p2 - old.p1 : end - origin;
        line.SetLinePts(origin, RadialPt(end, GetAngle({}, along), overshoot));
        return EmptyObject(line, zoom) ? TGObject() : line;
    }

    TGPoint end;
    bool isHeld;
    bool endIsIn;
    TGLine old;
    TGPoint origin;
    TGPoint measured;
    bool originIsIn = false;
    bool lineGoesAlong = false; ///< whether the dimension line moves that owns the extension line
    double overshoot = 0;
    bool hasMoved = false;
};

using PointMap = std::function<TGPoint(TGPoint)>;

/// The dimension line slides along its extension lines.
void StretchLineOnly(Side& leading, Side& held, const PointMap& map)
{
    // With vertical extension lines at 0 and 10, and a leading end that moves from (0, 5) to (3,
    // 9), the held end slides to (10, 9), and the leading end then goes back to (0, 9). Each foot
    // is taken from the end set just before, so the order matters.
    leading.end = map(leading.end);
    held.SlideTo(leading.end);
    if (leading.isHeld)
        leading.SlideTo(held.end);
}

/// The dimension line keeps its distance from the points, and the extension lines keep their gap.
void TurnWithPoints(Side& first, Side& second, double gap, const PointMap& map)
{
    // Going back from the origins by the gap yields the measured points, and those are mapped.
    // Mapping the origins instead would stretch the gap, too. Both sides get the same offsets from
    // their points, which keeps the dimension line parallel to the line through them.
    const TGPoint away = (first.end - first.origin).Normalized() * gap;
    const TGLine before(first.origin - away, second.origin - away);
    const TGLine now(first.originIsIn ? map(before.p1) : before.p1,
                     second.originIsIn ? map(before.p2) : before.p2);
    const TGPoint toLine = TurnedWithPoints({first.end, second.end}, before, now).p1 - now.p1;
    const TGPoint toOrigin = toLine.Normalized() * gap;
    first.MoveTo(now.p1 + toOrigin, toLine - toOrigin);
    second.MoveTo(now.p2 + toOrigin, toLine - toOrigin);
}

/// If the dimension line is inside, it moves, too, so that a chain of dimensions stays in one line.
void StretchTwoExts(Side& first, Side& second, const PointMap& map)
{
    const bool lineIsIn = (first.endIsIn && second.endIsIn) || first.lineGoesAlong || second.lineGoesAlong;
    const TGPoint leading = first.originIsIn ? first.end : second.end;
    const TGPoint shift = lineIsIn ? map(leading) - leading : TGPoint();
    const TGLine dimension(first.end + shift, second.end + shift);
    // If the line stays at height 5 and just the second point moves from (10, 0) to (14, 3), that
    // side ends at (14, 5), and the first is left alone. If the line moves, both sides need new
    // ends.
    for (Side* side : {&first, &second}) {
        if (lineIsIn || side->originIsIn)
            side->Measure(side->originIsIn ? map(side->measured) : side->measured, dimension);
    }
}

void StretchOneExt(Side& free, Side& held, const PointMap& map)
{
    // The free end goes first, because the held end is then projected onto the line through both
    // ends.
    if (free.endIsIn) {
        free.end = map(free.end);
        held.SlideTo(free.end);
    }
    if (held.originIsIn)
        held.Measure(map(held.measured), {held.end, free.end});
}

void StretchOnlyLine(Side& first, Side& second, const PointMap& map)
{
    for (Side* side : {&first, &second}) {
        if (side->endIsIn)
            side->end = map(side->end);
    }
}

} // namespace

TGObject aStretchRec::RebuiltDimLine(const TGObject& old, const TGLine& line, double scale) const
{
    TGObject model = NewObjectLike(old, T::dimLine);
    model.SetLine(line);
    aDimInfoRec info(mDrawing, old, scale);
    info.CheckArrowsIn(model);
    TGObject rebuilt;
    info.LineToDimLine(model, rebuilt);
    return rebuilt;
}

/// Whether an extension line, which may be shared, or an end without one, holds the dimension in place.
bool aStretchRec::IsHeld(const TGObject& dimensionGroup) const
{
    const TGLine line = dimensionGroup.GroupList()[kMeasuringPart].Line();
    const auto isHeld = [&](DimensionPart part, const TGPoint& end) {
        const TGObject extension = mWitnesses.HolderOf(dimensionGroup, part).witness;
        return !(extension.ObjectType() == T::line ? WitnessIsIn(extension) : EndIsIn(end));
    };
    return isHeld(kFirstWitnessPart, line.p1) || isHeld(kSecondWitnessPart, line.p2);
}

void aStretchRec::StretchDimensionGroup(TGObject& group, double scale) const
{
    const TGObjectList members = group.GroupList();
    const TGLine before = members[kMeasuringPart].Line();
    const SharedWitnesses::Holder firstHolder = mWitnesses.HolderOf(group, kFirstWitnessPart);
    const SharedWitnesses::Holder secondHolder = mWitnesses.HolderOf(group, kSecondWitnessPart);
    Side first(*this, before.p1, firstHolder), second(*this, before.p2, secondHolder);
    const bool lineIsIn = first.endIsIn && second.endIsIn;
    // The group can change as one piece if both ends are in and so is the start of each extension
    // line that exists. An end without one passes, since both of its flags are false. If
    // TransformDimLineObj asks for a rebuild, the rules below take over.
    if (lineIsIn && first.isHeld == first.originIsIn && second.isHeld == second.originIsIn) {
        bool rebuild = false;
        TransformDimLineObj(group, rebuild);
        if (!rebuild)
            return;
    }

    const PointMap map = [this](TGPoint point) { return Transformed(point); };
    const bool slides = lineIsIn && !first.originIsIn && !second.originIsIn;
    // If either end has an extension line, held is one that does. So if held.isHeld is false,
    // neither end has one.
    Side& held = second.isHeld ? second : first;
    Side& other = second.isHeld ? first : second;
    // The order counts: sliding has to be ruled out before the rules that move origins, and
    // turning before StretchTwoExts, which keeps the slope of the dimension line.
    if (!held.isHeld)
        StretchOnlyLine(first, second, map);
    else if (slides)
        StretchLineOnly(other, held, map);
    else if (other.isHeld && RunsAlongPoints({first.end, second.end}, {first.origin, second.origin}))
        TurnWithPoints(first, second, std::max(mDrawing->DimensionSetup().WitShort(), 0.0), map);
    else if (other.isHeld)
        StretchTwoExts(first, second, map);
    else
        StretchOneExt(other, held, map);

    // A shared extension line stays with the other dimension, unless this one rotates away from it.
    const bool turns = !SameSlope({first.end, second.end}, before);
    const auto own = [&](DimensionPart part, const TGObject& extension) {
        return turns ? extension : members[part];
    };
    const bool dropsStub = !slides && !other.isHeld;
    // If the arrows are outside, the dimension line has no pen, and only the arrows are visible.
    const bool hasArrowParts = PartsShowArrowsOutside(group);
    const double zoom = mDrawing->Zoom();
    const TGObject parts[] = {
        RebuiltDimLine(members[0], {first.end, second.end}, scale),
        first.Extension(own(kFirstWitnessPart, firstHolder.witness), dropsStub, zoom),
        second.Extension(own(kSecondWitnessPart, secondHolder.witness), dropsStub, zoom),
        hasArrowParts ? members[kFirstOutsideArrowPart] : TGObject(),
        hasArrowParts ? members[kSecondOutsideArrowPart] : TGObject()};
    // With nothing left but the dimension line, that single object takes the place of the group.
    if (!hasArrowParts && parts[1].EmptyObject() && parts[2].EmptyObject())
        return Become(group, parts[0]);
    TGObject rebuilt(T::grp);
    rebuilt.SetSpecialGroupKind(TGGroupType::linearDim);
    // IsLinearDimensionGroup expects the dimension line as the first member, so it has to be
    // appended first.
    for (const TGObject& part : parts)
        SelectAppendObj(part, rebuilt.GroupList());
    if (hasArrowParts)
        InitDimLineArrowsOutside(rebuilt);
    Become(group, rebuilt);
}

// Angles, radii and diameters

MeasuredShapes::Share aStretchRec::MeasuredShareIn(const TGObject& dimension) const
{
    return mShapes.ShareOf(mDrawing, dimension, [this](const TGPoint& point) { return PtInOurObj(point); });
}

MeasuredShapes::Outcome aStretchRec::FollowShapes(TGObject& dimension, double scale, bool final) const
{
    const auto changeShape = [&](TGObject& shape) {
        // Shapes outside the area stay as they are, so a dimension can follow one shape that moves
        // and another that doesn't.
        if (ObjectIsIn(shape))
            StretchObject(shape, scale, final);
    };
    const auto changePoint = [this](const TGPoint& point) {
        return PtInOurObj(point) ? Transformed(point) : point;
    };
    return mShapes.Follow(mDrawing, dimension, {changeShape, changePoint}, scale);
}

void aStretchRec::StretchWithShapes(TGObject& dimension, double scale, bool final) const
{
    // A dimension whose shapes are all in, or all out, is transformed whole if its box is inside.
    // Otherwise it follows its shapes, and if that fails, it is transformed whole only when all of
    // them are in. With none of them in and the box not fully inside, it stays.
    const MeasuredShapes::Share share = MeasuredShareIn(dimension);
    if (share != MeasuredShapes::Share::some && BoxInOurObj(dimension.Bounds(mDrawing)))
        return TransformWholeObj(dimension);
    if (share != MeasuredShapes::Share::none &&
        FollowShapes(dimension, scale, final) != MeasuredShapes::Outcome::follows &&
        share == MeasuredShapes::Share::all)
        TransformWholeObj(dimension);
}

bool aStretchRec::LosesMeasure(const TGObject& object, double scale) const
{
    if (MeasuredShapes::Measure(object)) {
        TGObject dimension = object.Copy();
        return FollowShapes(dimension, scale, false) == MeasuredShapes::Outcome::isLost;
    }
    return IsLooseGroup(object) && std::ranges::any_of(object.GroupList(), [&](const TGObject& member) {
               return LosesMeasure(member, scale);
           });
}

bool aStretchRec::LosesMeasures() const
{
    return std::ranges::any_of(mStretchList, [this](const aStretchObject& entry) {
        return LosesMeasure(entry.object, entry.scale);
    });
}
