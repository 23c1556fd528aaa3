/*
 * Moves the points that lie inside a polygon by an offset, while points outside stay, and lets
 * dimensions follow what they measure. MovingShapes first finds out, over all requested unlocked
 * layers, which points go along. One PointMove for each layer then decides which objects are
 * concerned and changes them through Apply. The feedback applies the move to copies, the commit to
 * the objects themselves after saving them for undo; the remaining queries test the effects of a
 * move without changing the drawing.
 */
#include "Tessagramdb/Edit/MovePoints.h"

#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/MeasuredShapes.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Dimensions/SharedWitnesses.h"
#include "Tessagramdb/Dimensions/StayingEnds.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/MarkedPoints.h"

#include <algorithm>

using T = TGObjectType;

namespace {

using PointTest = std::function<bool(const TGPoint&)>;

/// Whether the polygon includes all corners of its bounds.
bool IsMarquee(const TGPolygonRef& polygon)
{
    // The corners are compared exactly. The polygon (0, 0), (10, 0), (10, 5), (0, 5) passes, while
    // a triangle without (10, 5) does not. Extra points do no harm. The answer matters for
    // rectangles: a marquee moves them as a whole, any other polygon moves single corners.
    const auto& points = polygon.Points();
    return std::ranges::all_of(std::array{0, 1, 2, 3}, [&](int corner) {
        return std::ranges::find(points, polygon.Bounds().GetPt(corner)) != points.end();
    });
}

/// The point that one end of a linear dimension measures. A witness line starts at a small distance from it;
/// without a witness line, it is the end itself.
struct MeasuredEnd
{
    MeasuredEnd(const TGObject& witness, const TGPoint& lineEnd)
        : hasWitness(witness.NotEmptyObject()), point(hasWitness ? MeasuredPoint(witness) : lineEnd)
    {
    }

    // Must be declared before `point`: members are initialized in the order of their declaration,
    // and the initializer of `point` reads this one.
    bool hasWitness;
    TGPoint point;
};

/// Whether the text of a dimension line moves by itself: it lies inside, at a position set by the user.
bool MovesTextOf(const TGObject& dimensionLine, const TGPolygonRef& polygon)
{
    return dimensionLine.TextJustification() == kTextByUser &&
           IsRectIncluded(dimensionLine.TextRect(), polygon);
}

/// The same for the text of an angle, a radius or a diameter, which must not have a leader.
bool MovesItsText(const TGObject& dimension, const TGPolygonRef& polygon)
{
    const TGObjectList parts = dimension.GroupList();
    const TGObject& measuring = parts[kMeasuringPart];
    // The part for the leader is read only for a whole circle dimension, since the members of an
    // angle need not include it.
    const bool hasLeader = IsWholeCircleDimension(dimension) && parts[kCircleLeaderPart].NotEmptyObject();
    return !hasLeader && MovesTextOf(measuring, polygon);
}

/// The witness lines of a linear dimension, and which of its parts move. An end of its line only follows its
/// witness line.
struct LinearDimensionMove
{
    LinearDimensionMove(const TGObject& dimension, const SharedWitnesses& witnesses,
                        const TGPolygonRef& polygon, const PointTest& goesAlong)
        : holders{witnesses.HolderOf(dimension, kFirstWitnessPart),
                  witnesses.HolderOf(dimension, kSecondWitnessPart)}
    {
        // An end with a witness line moves if that line goes along, whichever dimension holds it.
        // Without one, the end of the dimension line is itself the measured point.
        const auto moves = [&goesAlong](const TGObject& witness, const TGPoint& lineEnd) {
            return witness.NotEmptyObject() ? WitnessGoesAlong(witness, goesAlong) : goesAlong(lineEnd);
        };
        const TGLine line = dimension.GroupList()[kMeasuringPart].Line();
        firstIsIn = moves(holders[0].witness, line.p1);
        secondIsIn = moves(holders[1].witness, line.p2);
        // Tests the polygon alone. The line may lie inside while both measured points are outside;
        // then the line moves and the measured points stay.
        lineIsIn = polygon.Contains(line.p1) && polygon.Contains(line.p2);
    }
    bool Any() const { return firstIsIn || secondIsIn || lineIsIn; }

    // MoveLinearDimension unpacks the fields of this struct by position, so their order must match
    // the names there.
    std::array<SharedWitnesses::Holder, 2> holders;
    bool firstIsIn, secondIsIn, lineIsIn;
};

bool HoldsNode(const TGPolygonRef& bezier, const TGPolygonRef& polygon)
{
    // The points come in triples of a control point, a node and a control point. With six points,
    // the last index is 5 and the nodes are 1 and 4. MoveNodes uses the same layout.
    for (int node = 1; node < bezier.LastIndex(); node += 3)
        if (polygon.Contains(bezier.GetPoint(node)))
            return true;
    return false;
}

/// Whether a smooth curve lies inside. It moves as a whole, even if some of its control points are outside.
bool IsCurveSeenInside(const TGObject& object, const TGPolygonRef& polygon)
{
    return object.ObjectType() == T::smooth && object.IsContainedInPoly(polygon, true);
}

/// Whether any part of the object moves. `witnesses` are the witness lines that several dimensions share.
bool Moves(const TGObject& object, const TGPolygonRef& polygon, const SharedWitnesses& witnesses,
           const PointTest& goesAlong)
{
    // The tests below run from special to general, and the order matters: dimensions and objects
    // with a leading part are also groups, and would otherwise be judged by their members.
    // MoveGroup and MoveEnds must distinguish the same cases, or an object would be reported as
    // moving and then stay, or the reverse.
    if (!MeetsPolygon(object, polygon))
        return false;
    if (const TGObject* const leading = LeadingPart(object))
        return Moves(*leading, polygon, witnesses, goesAlong);
    if (MeasuredShapes::Measure(object))
        return MovesItsText(object, polygon) || IsRectIncluded(object.Bounds(), polygon);
    if (IsWholeDimension(object, TGGroupType::linearDim))
        return MovesTextOf(object.GroupList()[kMeasuringPart], polygon) ||
               LinearDimensionMove(object, witnesses, polygon, goesAlong).Any();
    // The polygon already meets the group here, so a group with points of its own counts as moving
    // without a test of each point.
    if (object.WhatObjInSet(T::grp, T::xtnlGrp)) {
        const TGObjectList members = object.GroupList();
        return !OwnPoints(object).empty() ||
               std::any_of(members.begin(), members.end(), [&](const TGObject& member) {
                   return Moves(member, polygon, witnesses, goesAlong);
               });
    }
    if (object.ObjectType() == T::dimLine && MovesTextOf(object, polygon))
        return true;
    // Only the second end and the text can move a running dimension; its first point is not
    // considered. This test must come before the one for other dimension lines.
    if (IsRunningDimension(object))
        return polygon.Contains(object.Line().p2);
    if (object.ObjectType() == T::dimLine)
        return goesAlong(object.Line().p1) || goesAlong(object.Line().p2);
    // A control point inside does not move the curve if its node is outside.
    if (object.ObjectType() == T::bez)
        return HoldsNode(object.PolygonRef(), polygon);
    if (object.WhatObjInSet(T::line, T::rect, T::rtRect, T::rrect, T::poly, T::smooth))
        return !HighlightedPoints(object, polygon).empty() || IsCurveSeenInside(object, polygon);
    // Other objects move as a whole when the polygon meets them, but not when it is merely drawn
    // within them. A polygon of 10 by 10 in the middle of an object of 100 by 100 leaves it alone;
    // one that crosses its edge takes it along.
    return !object.Bounds().Contains(polygon.Bounds()) || object.IsContainedInPoly(polygon, false);
}

/// Whether the object is part of the move. A locked object without a part inside is not, since the user was
/// not asked about it.
bool TakesPart(const TGObjectSpec& object, const TGPolygonRef& polygon)
{
    // Set by LockedObjIncluded. A locked object takes part only if this becomes true; an unlocked
    // one takes part as soon as the polygon meets it.
    bool wasAskedAbout = false;
    if (object->Locked())
        LockedObjIncluded(object, polygon, wasAskedAbout);
    return wasAskedAbout || (!object->Locked() && MeetsPolygon(object, polygon));
}

/// The shapes whose points move, on all layers together, since a dimension may lie on another layer.
class MovingShapes
{
public:
    MovingShapes(const TGPtr<TGDB>& db, const TGPolygonRef& polygon) : mPolygon(polygon)
    {
        const TGRect bounds = polygon.Bounds();
        const bool isMarquee = IsMarquee(polygon);
        mArea = bounds;
        TGObjectList list(nullptr);
        for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);) {
            mLayers.push_back(list);
            TGListIterator near(list, false, &TGObject::VisibleObjectTest);
            for (near.Within(bounds); near.Next();) {
                // An object that encloses the whole polygon is added only if it really moves;
                // otherwise a large frame around the selection would widen the search for no use.
                // For bounds from 10 to 20, a shape from 15 to 40 widens the area to 10 to 40. The
                // costly test runs last.
                const TGRect reach = near.Object()->Bounds();
                if (!mArea.Contains(reach) &&
                    (!reach.Contains(bounds) || MovesWithPoints(*near.Object(), polygon)))
                    mArea |= reach;
                // Without a marquee, rectangles lose their shape corner by corner, so there are
                // none that move as a whole.
                if (isMarquee && TakesPart(near.Spec(), polygon))
                    AddWholeRectangles(*near.Object());
            }
        }
        // Comes after the loop, because MayMove looks up the layers that the loop collects.
        mStayingEnds.Note(db, bounds, [this](const TGObjectSpec& object, const TGObject& part) {
            return MayMove(object) && MovesWithPoints(part, mPolygon);
        });
    }

    /// Contains everything that is measured on these shapes.
    TGRect Area() const { return mArea; }
    bool MayMove(const TGObjectSpec& object) const
    {
        return std::ranges::find(mLayers, object.List()) != mLayers.end() && TakesPart(object, mPolygon);
    }
    TGRect WholeRectangles() const { return mWholeArea; }
    /// Whether the point moves, including its dimensions: by itself, or as the corner of a rectangle that
    /// moves as a whole.
    bool PointGoesAlong(const TGPoint& point) const
    {
        // An end that stays holds its point back, even inside the polygon. This test has to come
        // first, or dimensions would leave the shape that remains there.
        if (mStayingEnds.Hold(point))
            return false;
        // A corner outside the polygon also goes along if its rectangle moves as a whole. The
        // index supplies the number of a rectangle, and SamePoint confirms that one of its corners
        // is really there.
        return mPolygon.Contains(point) || mCorners.First({point}, [&](std::size_t rectangle) {
            return std::ranges::any_of(mRectangles[rectangle],
                                       [&](const TGPoint& corner) { return SamePoint(corner, point); });
        });
    }

private:
    void AddWholeRectangles(const TGObject& object);

    TGPolygonRef mPolygon;
    std::vector<TGObjectList> mLayers;
    TGRect mArea;
    std::vector<std::vector<TGPoint>> mRectangles; ///< corners of rectangles that move as a whole
    // Stores positions in `mRectangles`, so entries of that vector must not be removed or
    // reordered.
    EndPointIndex mCorners{kCoincidence};
    TGRect mWholeArea;
    StayingEnds mStayingEnds;
};

void MovingShapes::AddWholeRectangles(const TGObject& object)
{
    if (!MovesWithPoints(object, mPolygon))
        return;
    // Descends in the same way as the move: into a leading part, or into the members of a group
    // without points of its own. Groups with their own points are placed by these and add no
    // rectangles.
    if (const TGObject* const leading = LeadingPart(object))
        return AddWholeRectangles(*leading);
    if (object.WhatObjInSet(T::grp, T::xtnlGrp) && OwnPoints(object).empty())
        for (const TGObject& member : object.GroupList())
            AddWholeRectangles(member);
    if (!object.WhatObjInSet(T::rect, T::rtRect, T::rrect))
        return;
    mWholeArea |= object.Bounds();
    // Built from the rectangle before rotation and its angle, so the corners are the visible ones
    // and not those of the bounds.
    mRectangles.push_back(TGPolygonRef(object.UnRtRect(), object.RotationAngle()).Points());
    for (const TGPoint& corner : mRectangles.back())
        mCorners.Add(corner, mRectangles.size() - 1);
}

/// One move, for the objects of one layer. Both the feedback and the commit use it, so they cannot differ.
class PointMove
{
public:
    PointMove(TGPtr<TGDB> db, const TGObjectList& layer, const TGPoint& offset, const TGPolygonRef& polygon,
              const MovingShapes& shapes)
        : mDB(db), mLayer(layer), mOffset(offset), mPolygon(polygon), mMoving(shapes),
          mNearby(polygon.Bounds() | shapes.WholeRectangles())
    {
        // A witness line starts at some distance from the point that it measures, so the area
        // grows by this distance to reach dimensions that begin just outside. For a distance of 5,
        // bounds from 10 to 20 become 5 to 25. A negative setting must not shrink the area.
        mNearby.Outset(std::max(db->DimensionSetup().WitShort(), 0.0));
        TGListIterator objects(layer, false, &TGObject::NotDeletedObjectTest);
        for (objects.Within(mNearby); objects.Next();) {
            const TGObjectSpec object = objects.Spec();
            if (object->WhatObjInSet(T::grp, T::xtnlGrp) &&
                (TakesPart(object, polygon) || (!object->Locked() && MeasuresInside(object))))
                mWitnesses.Add(object);
        }
        NoteMeasuredShapes();
    }

    /// Contains everything that may change.
    TGRect Reach() const { return mNearby | mWitnesses.Area(); }
    bool Concerns(const TGObjectSpec& object) const
    {
        // A locked object can change only by taking part, that is, if the user was asked about it.
        // It does not follow when the points that it measures move.
        return (TakesPart(object, mPolygon) && Moves(object)) || (!object->Locked() && Follows(object));
    }
    bool LosesMeasure(const TGObject& object) const;
    void AppendCopies(const TGObject& object, MovePointsCopies copies, TGObjectList& result) const;
    /// The object must not share its records with objects that stay unchanged.
    void Apply(TGObject& object) const;

private:
    bool PointGoesAlong(const TGPoint& point) const { return mMoving.PointGoesAlong(point); }
    bool Moves(const TGObject& object) const
    {
        // The qualifier is needed: without it, the name would find this member, which takes one
        // argument.
        return ::Moves(object, mPolygon, mWitnesses, [this](const TGPoint& p) { return PointGoesAlong(p); });
    }
    /// An outside dimension follows the point that it measures, and a witness line that it shares.
    bool Follows(const TGObject& object) const
    {
        return object.VisibleObjectTest() &&
               (MeasuresInside(object) || mWitnesses.AnySharedBy(object, [this](const TGObject& witness) {
                   return GoesAlong(witness);
               }));
    }
    void NoteMeasuredShapes();
    // Changes `dimension` if it can follow. Callers that only want the outcome must pass a copy.
    // The callbacks move a shape or a point just as this move does, so the dimension is measured
    // on the shapes as they will be.
    MeasuredShapes::Outcome FollowShapes(TGObject& dimension) const
    {
        return mShapes.Follow(mDB, dimension,
                              {[this](TGObject& shape) { Apply(shape); },
                               [this](const TGPoint& point) { return Moved(point); }},
                              mDB->EffectiveScaleForList(mLayer));
    }
    bool GoesAlong(const TGObject& witness) const
    {
        return WitnessGoesAlong(witness, [this](const TGPoint& point) { return PointGoesAlong(point); });
    }
    bool MeasuresInside(const TGObject& object) const;
    // Looks at the polygon alone, without the ends that stay and the corners of whole rectangles
    // that PointGoesAlong considers.
    TGPoint Moved(const TGPoint& point) const { return mPolygon.Contains(point) ? point + mOffset : point; }
    void MoveGroup(TGObject& group) const;
    void MoveCircleOrAngle(TGObject& dimension) const;
    void MoveEnds(TGObject& line) const;
    void MoveText(TGObject& dimensionLine) const;
    void MoveBaseline(TGObject& dimension) const;
    void MoveLinearDimension(TGObject& dimension) const;
    void MoveOwnPoints(TGObject& object, std::vector<TGPoint> points) const;
    void MoveCorners(TGObject& rectangle) const;
    void MoveNodes(TGPolygonRef bezier) const;

    TGPtr<TGDB> mDB;
    TGObjectList mLayer;
    TGPoint mOffset;
    TGPolygonRef mPolygon;
    // Held by reference, so the shapes must outlive the move.
    const MovingShapes& mMoving;
    TGRect mNearby; ///< dimensions of moving points start in this area
    SharedWitnesses mWitnesses;
    MeasuredShapes mShapes;
};

void PointMove::NoteMeasuredShapes()
{
    TGRect area = mMoving.Area();
    area.Outset(std::max(mDB->DimensionSetup().WitShort(), 0.0));
    // The shapes may lie on other layers, so the area covers what moves there too. Reach and
    // MeasuresInside use the enlarged area from here on.
    mNearby |= area;
    TGListIterator objects(mLayer, false, &TGObject::VisibleObjectTest);
    for (objects.Within(area); objects.Next();)
        mShapes.Note(mDB, *objects.Object(),
                     [this](const TGObjectSpec& shape) { return mMoving.MayMove(shape); });
}

bool PointMove::MeasuresInside(const TGObject& object) const
{
    // A baseline dimension is a single object and not a group, so it needs its own way past the
    // test for groups.
    const bool isBaseline = IsBaselineDimension(object);
    if (!(isBaseline || object.WhatObjInSet(T::grp, T::xtnlGrp)) || !object.VisibleObjectTest() ||
        !NaiveSectTRect(object.Bounds(), mNearby))
        return false;
    if (isBaseline)
        return GoesAlong(object);
    if (IsDimensionPoint(object))
        return std::ranges::any_of(OwnPoints(object), [this](const TGPoint& p) { return PointGoesAlong(p); });
    if (MeasuredShapes::Measure(object)) {
        // FollowShapes changes its argument, and this is only a question.
        TGObject dimension = object.Copy();
        return FollowShapes(dimension) == MeasuredShapes::Outcome::follows;
    }
    const TGObjectList members = object.GroupList();
    // In other groups, one member that measures a moving point is enough, at any depth.
    if (!IsWholeDimension(object, TGGroupType::linearDim))
        return std::any_of(members.begin(), members.end(),
                           [this](const TGObject& member) { return MeasuresInside(member); });
    // A missing witness line is skipped. An end without one is handled as an end of the dimension
    // line, in LinearDimensionMove.
    return std::ranges::any_of(std::array{kFirstWitnessPart, kSecondWitnessPart}, [&](DimensionPart part) {
        return members[part].NotEmptyObject() && GoesAlong(members[part]);
    });
}

bool PointMove::LosesMeasure(const TGObject& object) const
{
    if (MeasuredShapes::Measure(object)) {
        TGObject dimension = object.Copy();
        return FollowShapes(dimension) == MeasuredShapes::Outcome::isLost;
    }
    // Searches nested groups, so a dimension inside a group is found too.
    return object.ObjectType() == T::grp &&
           std::ranges::any_of(object.GroupList(), [this](const TGObject& m) { return LosesMeasure(m); });
}

void PointMove::AppendCopies(const TGObject& object, MovePointsCopies copies, TGObjectList& result) const
{
    if (!object.VisibleObjectTest() || (IsBrickwork(object) && !MeetsPolygon(object, mPolygon)))
        return;
    const bool isDimension =
        IsWholeDimension(object, TGGroupType::linearDim) || MeasuredShapes::Measure(object);
    // Ordinary groups are taken apart, so the result lists their members directly. Dimensions,
    // groups with a leading part and groups with points of their own stay in one piece, since
    // their parts are placed together.
    if (!isDimension && object.WhatObjInSet(T::grp, T::xtnlGrp) && !LeadingPart(object) &&
        OwnPoints(object).empty()) {
        for (const TGObject& member : object.GroupList())
            AppendCopies(member, copies, result);
        return;
    }
    // With `all`, dimensions, lines and rectangles are listed even if nothing about them changes.
    // Other objects still have to meet the polygon or follow.
    const bool isListedAnyway =
        copies == MovePointsCopies::all &&
        (isDimension || object.WhatObjInSet(T::line, T::dimLine, T::rect, T::rtRect, T::rrect));
    if (!isListedAnyway && !MeetsPolygon(object, mPolygon) && !Follows(object))
        return;
    TGObject copy = object.Copy();
    // Leaves the copy unchanged if the object does not move, so a listed object may look just like
    // the original.
    Apply(copy);
    result.Append(mDB, copy);
}

void PointMove::Apply(TGObject& object) const
{
    // Tested again here because MoveGroup passes every member of an ordinary group, including
    // those that stay. They return without being marked as changed.
    if (!Moves(object) && !Follows(object))
        return;
    switch (object.ObjectType()) {
    case T::line:
    case T::dimLine:
        MoveEnds(object);
        break;
    case T::rect:
    case T::rtRect:
    case T::rrect:
        MoveCorners(object);
        break;
    case T::smooth:
        if (IsCurveSeenInside(object, mPolygon)) {
            object.Offset(mDB, mOffset);
            break;
        }
        // A smooth curve that is only partly inside moves point by point, like a polygon.
        [[fallthrough]];
    case T::poly:
        MovePolyPointsContainedInLasso(object.PolygonRef(), mPolygon, mOffset);
        break;
    case T::bez:
        MoveNodes(object.PolygonRef());
        break;
    case T::grp:
    case T::xtnlGrp:
        MoveGroup(object);
        break;
    default:
        object.Offset(mDB, mOffset);
    }
    object.SetChanged();
}

void PointMove::MoveGroup(TGObject& group) const
{
    if (IsWholeDimension(group, TGGroupType::linearDim))
        return MoveLinearDimension(group);
    if (MeasuredShapes::Measure(group))
        return MoveCircleOrAngle(group);
    // The leading part moves first; the rest of the group is then arranged by its new position.
    if (TGObject* const leading = LeadingPart(group)) {
        Apply(*leading);
        return FollowLeadingPart(group);
    }
    if (const std::vector<TGPoint> own = OwnPoints(group); !own.empty())
        return MoveOwnPoints(group, own);
    for (TGObject& member : group.GroupList())
        Apply(member);
}

void PointMove::MoveCircleOrAngle(TGObject& dimension) const
{
    // Following the shapes comes first. Only if that fails is the dimension moved as a whole, when
    // it lies entirely inside, or else just its text.
    if (FollowShapes(dimension) == MeasuredShapes::Outcome::follows)
        return;
    if (IsRectIncluded(dimension.Bounds(), mPolygon))
        dimension.Offset(mDB, mOffset);
    else if (MovesItsText(dimension, mPolygon))
        MoveText(dimension.GroupList()[kMeasuringPart]);
}

void PointMove::MoveEnds(TGObject& line) const
{
    const auto [start, end] = line.Line();
    const bool isDimension = line.ObjectType() == T::dimLine;
    // The ends of a dimension line go along with the points that they measure, which may be
    // corners outside the polygon. The ends of a plain line must lie inside it.
    const bool startIsIn = isDimension ? PointGoesAlong(start) : mPolygon.Contains(start),
               endIsIn = isDimension ? PointGoesAlong(end) : mPolygon.Contains(end);
    // The bounds are checked as well as the ends, since something else that belongs to the line,
    // such as a text, may reach outside and then has to stay.
    if (startIsIn && endIsIn && IsRectIncluded(line.Bounds(), mPolygon))
        return line.Offset(mDB, mOffset);
    // Baseline and running dimensions must be handled before the ends are set one by one, because
    // their ends do not move independently like those of a plain line.
    if (IsBaselineDimension(line))
        return MoveBaseline(line);
    if (IsRunningDimension(line))
        return mPolygon.Contains(end) ? line.Offset(mDB, mOffset) : MoveText(line);
    // If only the second end of a line from (0, 0) to (10, 0) is inside, an offset of (0, 5) gives
    // a line from (0, 0) to (10, 5).
    line.SetLinePts(startIsIn ? start + mOffset : start, endIsIn ? end + mOffset : end);
    if (!isDimension)
        return;
    MoveText(line);
    // Comes last, when the ends and the text have their new positions.
    DimLine(mDB, mLayer, line);
}

void PointMove::MoveText(TGObject& line) const
{
    if (MovesTextOf(line, mPolygon))
        line.SetTextRect(line.TextRect() + mOffset);
}

void PointMove::MoveBaseline(TGObject& dimension) const
{
    const bool pointIsIn = GoesAlong(dimension), endIsIn = mPolygon.Contains(dimension.Line().p2);
    if (!pointIsIn && !endIsIn)
        return MoveText(dimension);
    // The measured point and the end move separately; a null offset keeps one of them in place.
    MoveBaselineDimension(mDB, dimension, pointIsIn ? mOffset : TGPoint(), endIsIn ? mOffset : TGPoint(),
                          mDB->EffectiveScaleForList(mLayer));
}

/// The measured points determine the move. If the parts moved separately, they would not fit together.
void PointMove::MoveLinearDimension(TGObject& dimension) const
{
    const TGObjectList parts = dimension.GroupList();
    const TGLine line = parts[kMeasuringPart].Line();
    const LinearDimensionMove move(dimension, mWitnesses, mPolygon,
                                   [this](const TGPoint& point) { return PointGoesAlong(point); });
    const auto& [holders, firstIsIn, secondIsIn, lineIsIn] = move;
    const MeasuredEnd first(holders[0].witness, line.p1), second(holders[1].witness, line.p2);
    const auto isIn = [this](const TGLine& each) {
        return mPolygon.Contains(each.p1) && mPolygon.Contains(each.p2);
    };
    // If everything goes along, the whole group is shifted and nothing has to be computed anew.
    if (firstIsIn && secondIsIn && lineIsIn)
        return dimension.Offset(mDB, mOffset);
    // The text is tested at its old position, so this comes before the line is placed again. It
    // may also be the only part that moves.
    MoveText(parts[kMeasuringPart]);
    if (!move.Any())
        return;

    // Measured points before and after the move. If only the second of (0, 0) and (10, 0) goes
    // along, an offset of (5, 0) gives (0, 0) and (15, 0).
    const TGLine before(first.point, second.point);
    const TGLine now(firstIsIn ? before.p1 + mOffset : before.p1,
                     secondIsIn ? before.p2 + mOffset : before.p2);
    TGLine moved = now;
    // A line that runs along its measured points turns with them when one or both move. This
    // requires both witness lines.
    if (first.hasWitness && second.hasWitness && (firstIsIn || secondIsIn) && RunsAlongPoints(line, before)) {
        moved = TurnedWithPoints(line, before, now);
        // With a new slope, the dimension can no longer use the witness lines of its neighbors, so
        // it gets copies of its own. The subtraction turns the part into the index 0 or 1 of its
        // holder.
        if (!SameSlope(moved, line)) // it leaves the witness lines that it shares
            for (const DimensionPart part : {kFirstWitnessPart, kSecondWitnessPart})
                TGObjectSpec(part, parts) = holders[part - kFirstWitnessPart].witness.Copy();
    } else if (first.hasWitness || second.hasWitness) {
        // The line passes through a measured point that is its own end, and stays aligned with the dimension
        // that it is joined to.
        const bool goesAlong =
            lineIsIn || (firstIsIn && isIn(holders[0].line)) || (secondIsIn && isIn(holders[1].line));
        // If the line does not go along, an end without a witness line sets the shift. Take a line
        // from (0, 20) to (50, 20) without a first witness line, whose second point is (50, 0). If
        // the first end moves by (3, 5), the line is shifted to the height 25. With two witness
        // lines, it stays where it is and only its ends slide.
        const TGPoint shift = goesAlong            ? mOffset
                              : !first.hasWitness  ? now.p1 - before.p1
                              : !second.hasWitness ? now.p2 - before.p2
                                                   : TGPoint();
        const TGLine through = line + shift;
        // Each end is the foot of the perpendicular from its measured point. In the same example,
        // these are (3, 25) and (50, 25).
        moved = {through.PerpendicularPt(now.p1), through.PerpendicularPt(now.p2)};
    }
    SetLinearDimension(mDB, dimension, moved, now, mDB->EffectiveScaleForList(mLayer));
}

void PointMove::MoveOwnPoints(TGObject& object, std::vector<TGPoint> points) const
{
    // A dimension point moves as a whole even if its own points are outside, since it may be
    // following a point that it measures.
    if (IsDimensionPoint(object) ||
        std::ranges::all_of(points, [this](const TGPoint& point) { return mPolygon.Contains(point); }))
        return object.Offset(mDB, mOffset);
    for (TGPoint& point : points)
        point = Moved(point);
    PlaceOwnPoints(mDB, object, points);
}

void PointMove::MoveCorners(TGObject& rectangle) const
{
    if (IsMarquee(mPolygon))
        return rectangle.Offset(mDB, mOffset);
    // With some corners moved, the figure is no longer a rectangle, so it is replaced by a
    // polygon. Rounded corners are approximated within the tolerance that the user has set.
    TGObject figure = ObjectToPoly(rectangle, TGUserDefaults::PolyError());
    MovePolyPointsContainedInLasso(figure.PolygonRef(), mPolygon, mOffset);
    // The polygon takes over the flags, numbers and data of the rectangle, so that it takes its
    // place in the drawing instead of appearing as a new object.
    figure.SetFlags(rectangle.Flags());
    figure.SetNumbers(rectangle.CreateNum(), rectangle.DeleteNum());
    figure.SetObjectData(rectangle.ObjectData());
    rectangle = figure;
}

void PointMove::MoveNodes(TGPolygonRef bezier) const
{
    // Both control points travel with their node, even from outside the polygon, so the curve
    // keeps its shape at the node. Control points whose node is outside stay.
    for (int node = 1; node < bezier.LastIndex(); node += 3)
        if (mPolygon.Contains(bezier.GetPoint(node)))
            for (const int index : {node - 1, node, node + 1})
                bezier.SetPoint(index, bezier.GetPoint(index) + mOffset);
}

} // namespace

bool MovesWithPoints(const TGObject& object, const TGPolygonRef& polygon)
{
    // No shared witness lines and no staying ends are considered here. MovingShapes relies on
    // this, since it calls the function while it is still collecting them.
    static const SharedWitnesses kNone{};
    return Moves(object, polygon, kNone,
                 [&polygon](const TGPoint& point) { return polygon.Contains(point); });
}

bool LeavesBricks(const TGObject& object, const TGPolygonRef& polygon)
{
    if (object.ObjectType() != T::grp)
        return false;
    // Brickwork that the polygon does not meet stays as a whole. The answer is true if one of its
    // members would move on its own; in other groups, the search goes deeper.
    const bool stays = IsBrickwork(object) && !MeetsPolygon(object, polygon);
    const TGObjectList members = object.GroupList();
    return std::any_of(members.begin(), members.end(), [&](const TGObject& member) {
        return stays ? MovesWithPoints(member, polygon) : LeavesBricks(member, polygon);
    });
}

bool AnyPointMoves(TGPtr<TGDB> db, TGPolygonRef polygon)
{
    const MovingShapes shapes(db, polygon);
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);) {
        // A null offset is enough, since nothing is moved here. The search ends at the first
        // object that is concerned.
        const PointMove move(db, list, {}, polygon, shapes);
        TGListIterator objects(list, false, &TGObject::NotDeletedObjectTest);
        for (objects.Within(move.Reach()); objects.Next();)
            if (move.Concerns(objects.Spec()))
                return true;
    }
    return false;
}

bool LeavesRunningNumbers(TGPtr<TGDB> db, TGPolygonRef polygon)
{
    const MovingShapes shapes(db, polygon);
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);) {
        const PointMove move(db, list, {}, polygon, shapes);
        if (MeasuresRunning(db, move.Reach(), [&](const TGPoint& p) { return shapes.PointGoesAlong(p); }))
            return true;
    }
    return false;
}

bool LosesMeasures(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon)
{
    const MovingShapes shapes(db, polygon);
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);) {
        // Uses the real offset, because whether a dimension can still be measured depends on where
        // its shapes end up.
        const PointMove move(db, list, offset, polygon, shapes);
        TGListIterator objects(list, false, &TGObject::VisibleObjectTest);
        for (objects.Within(move.Reach()); objects.Next();)
            if (!objects.Object()->Locked() && move.LosesMeasure(*objects.Object()))
                return true;
    }
    return false;
}

TGObjectList MovePointsObjects(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon, MovePointsCopies copies)
{
    const MovingShapes shapes(db, polygon);
    TGObjectList result, list(nullptr);
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);) {
        const PointMove move(db, list, offset, polygon, shapes);
        // Must be a named local, so that it lasts while the objects of this layer are copied.
        const StLayerOfList layer(db, list);
        TGListIterator objects(list, false, &TGObject::NotDeletedObjectTest);
        // With `all`, the iteration is not limited to the area, since objects far away are listed
        // too.
        if (copies == MovePointsCopies::affected)
            objects.Within(move.Reach());
        while (objects.Next())
            if (!objects.Object()->Locked() || TakesPart(objects.Spec(), polygon))
                move.AppendCopies(*objects.Object(), copies, result);
    }
    return result;
}

void PerformMovePoints(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon)
{
    // Check all layers before anything moves, since they depend on each other.
    const MovingShapes shapes(db, polygon);
    std::vector<std::pair<TGObjectList, PointMove>> moves;
    TGObjectList layerList(nullptr);
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(layerList);)
        moves.emplace_back(layerList, PointMove(db, layerList, offset, polygon, shapes));
    for (auto& [list, move] : moves) {
        // The objects are collected before the first one changes, because the answer of Concerns
        // depends on the positions before the move.
        std::vector<TGObjectSpec> affected;
        std::vector<unsigned long> places;
        TGListIterator objects(list, false, &TGObject::NotDeletedObjectTest);
        for (objects.Within(move.Reach()); objects.Next();)
            if (move.Concerns(objects.Spec())) {
                affected.push_back(objects.Spec());
                places.push_back((unsigned long)objects.Spec().Index());
            }
        // The undo copies must exist before Apply changes the objects. `places` holds the indexes
        // of the same objects as `affected`.
        list.MakeUndoCopies(db, places);

        const StLayerOfList layer(db, list);
        for (const TGObjectSpec& object : affected) {
            db->InvalObject(object);
            move.Apply(object);
            // A locked object gets here only if the user was asked about it, and it is unlocked by
            // the move.
            object->SetLocked(false);
            object->Select();
            db->InvalObject(object);
        }
    }
    db->InvalSelectionInfo();
}

TGObjectList ListForTypedMove(const TGPtr<TGDB>& db, const std::vector<TGObjectList>& lists)
{
    const auto scaleOf = [&db](const TGObjectList& list) { return db->EffectiveScaleForList(list); };
    // Looks for two neighboring lists with different scales. With the scales 48, 48 and 96, the
    // last two differ, so the user is told which scale counts and the current list is used. With
    // equal scales, any list would do and the first is returned; without lists, the current one.
    if (std::ranges::adjacent_find(lists, std::ranges::not_equal_to(), scaleOf) == lists.end()) {
        EndRemarkOfScale();
        return lists.empty() ? db->CurrentList() : lists.front();
    }
    SayWhichScaleCounts(*db, scaleOf(db->CurrentList()));
    return db->CurrentList();
}

void MovePolyPointsContainedInLasso(TGPolygonRef figure, TGPolygonRef lasso, TGPoint offset)
{
    // Each point is tested once, at its old position, so a point that the offset carries to
    // another place in the lasso does not move twice. The polygon is passed as a reference object,
    // and the changes reach the caller's figure.
    for (int index = 0; index < figure.size(); ++index)
        if (const TGPoint point = figure.GetPoint(index); lasso.Contains(point))
            figure.SetPoint(index, point + offset);
}

bool IsRectIncluded(TGRect rect, TGPolygonRef polygon)
{
    return polygon.Contains(rect, true);
}
