/*
 * Decides which points and objects a stretch takes, for an area built from regions that add or
 * remove. Candidates finds changeable objects near the area, HasPointsToStretch collects their
 * points through CheckObject, and BuildStretchList keeps the objects that pass ObjectIsIn. Both
 * tests look up extension lines in mWitnesses, which Candidates() fills, and ObjectIsIn also
 * consults mShapes, so the gathering has to come first. The remaining methods report what the
 * stretch would cut or leave behind, such as locked objects, bricks and running numbers.
 */
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Tools/TransformPoints/StretchRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Selection/CutByFrame.h"

#include <QHash>

#include <algorithm>
#include <unordered_set>

using T = TGObjectType;

namespace {

/// Keeps only the first of all points with the same key.
template <typename Key>
void KeepOneOfEach(std::vector<TGPoint>& points, Key keyOf)
{
    const auto hash = [](const TGPoint& point) { return qHashMulti(0, point.h, point.v); };
    std::unordered_set<TGPoint, decltype(hash)> seen(points.size(), hash);
    // insert reports false for a key that is already there, and that point is erased. The key
    // decides what counts as the same: the point itself in PurgePointList, or its cell in
    // DrawPtList.
    std::erase_if(points, [&](const TGPoint& point) { return !seen.insert(keyOf(point)).second; });
}

/// Also includes dimensions that the view hides, since they must follow the points, too.
bool CanFollow(const TGObject* object)
{
    return object->VisibleObjectTest() && !IsReferenceObjS(object);
}

bool LockedObjs(const TGObject* object)
{
    return CanFollow(object) && object->Locked();
}

bool SelectedLockedObjs(const TGObject* object)
{
    return object->Selected() && LockedObjs(object);
}

bool UnlockedObjs(const TGObject* object)
{
    return CanFollow(object) && ToolMayChange(*object);
}

bool SelectedUnlockedObjs(const TGObject* object)
{
    return object->Selected() && UnlockedObjs(object);
}

TGObjectTestFunction Changeable(bool selectedOnly)
{
    return selectedOnly ? SelectedUnlockedObjs : UnlockedObjs;
}

std::vector<TGPoint> Corners(const TGRect& rect)
{
    return {rect.GetPt(0), rect.GetPt(1), rect.GetPt(2), rect.GetPt(3)};
}

/// Returns the points by which the object is stretched. Empty if its members are stretched, or only the whole
/// object.
std::vector<TGPoint> PointsToStretch(const TGObject& object)
{
    switch (TGPoint start, end; object.ObjectType()) {
    case T::line:
        return {object.Line().p1, object.Line().p2};
    case T::dimLine: // a running dimension, since CheckObject handles all others itself
        return {object.Line().p2};
    case T::rtArc:
    case T::arc:
        // An arc counts by its two ends alone, so an area that holds just its middle doesn't take
        // it.
        GetArcPtsR(object, start, end);
        return {start, end};
    case T::point:
        return {object.DataPoint()};
    case T::rect:
        return Corners(object.DataRect());
    case T::rtRect:
    case T::rrect:
        // These count by the points of their outline as a polygon. A rounded rectangle therefore
        // has no point at the sharp corner of its frame, and ObjectIsIn tests those corners
        // separately.
        return BuildObjectPoly(&object, kOutlineTolerance).Points();
    case T::poly:
    case T::smooth:
        return object.PolygonRef().Points();
    case T::bez: {
        std::vector<TGPoint> nodes;
        for (long node = 0; node <= LastNodeIndex(object.PolygonRef()); ++node)
            nodes.push_back(BezNodePt(object.PolygonRef(), true, node));
        return nodes;
    }
    case T::vector:
        return object.VectorData().Points();
    default:
        // An empty result here sends CheckObject on to its cases for groups and whole objects.
        return OwnPoints(object);
    }
}

} // namespace

bool IsLinearDimensionGroup(const TGObject& object)
{
    return object.ObjectType() == T::grp && object.SpecialGroupKind() == TGGroupType::linearDim &&
           object.GroupList().size() >= 3 && object.GroupList()[0].ObjectType() == T::dimLine;
}

bool IsLooseGroup(const TGObject& object)
{
    using enum TGGroupType;
    if (object.ObjectType() != T::grp)
        return false;
    const TGGroupType kind = object.SpecialGroupKind();
    return kind == plain || kind == leaderDim || kind == attach;
}

aStretchRec::aStretchRec(TGPtr<TGDB> db, const TGObject& area, bool selectedOnly)
    : mDrawing(db), mSelectedOnly(selectedOnly)
{
    AppendSelectionObj(false, area);
}

// The area

void aStretchRec::AppendSelectionObj(bool remove, const TGObject& region)
{
    mRegions.push_back({region.Copy(), !remove});
    // The rectangle also covers removed regions, so it can be larger than the area. It serves to
    // narrow the search, and PtInOurObj then decides for each point.
    mEnclosingRect.SetNull();
    for (const Region& each : mRegions)
        mEnclosingRect |= each.shape.Bounds();
}

bool aStretchRec::PtInOurObj(TGPoint point) const
{
    // The region appended last wins. If a region is removed from a large one, and a smaller one is
    // then added inside that gap, a point in the smallest is in, and a point in the rest of the
    // gap is out.
    for (auto region = mRegions.rbegin(); region != mRegions.rend(); ++region) {
        if (PtInThisObj(region->shape, point))
            return region->includes;
    }
    return false;
}

bool aStretchRec::BoxInOurObj(const TGRect& box) const
{
    return std::ranges::all_of(std::array{0, 1, 2, 3}, [&](int k) { return PtInOurObj(box.GetPt(k)); });
}

bool aStretchRec::PolyInOurObj(const TGObject& polygon) const
{
    return std::ranges::all_of(polygon.PolygonRef().Points(), [this](TGPoint p) { return PtInOurObj(p); });
}

bool aStretchRec::RtRectInOurObj(const TGObject& object) const
{
    return PolyInOurObj(ObjectToPoly(object, kOutlineTolerance));
}

std::array<bool, 4> aStretchRec::GetNbrInRect(const TGObject& object) const
{
    const TGPolygonRef corners(object.UnRtRect(), object.RotationAngle());
    return {PtInOurObj(corners.GetPoint(0)), PtInOurObj(corners.GetPoint(1)), PtInOurObj(corners.GetPoint(2)),
            PtInOurObj(corners.GetPoint(3))};
}

// The points

std::vector<aStretchObject> aStretchRec::Candidates()
{
    const TGObjectTestFunction which = Changeable(mSelectedOnly);
    // Clearing mWitnesses makes the first search cover mEnclosingRect alone. Its result supplies
    // the extension lines, which can reach farther out, so a second search takes in their area,
    // too. They have to be known before mStayingEnds is noted, because ObjectIsIn looks them up
    // for each dimension group.
    mWitnesses = {};
    const std::vector<aStretchObject> near = Candidates(which);
    for (const aStretchObject& candidate : near)
        mWitnesses.Add(candidate.object);
    std::unordered_set<const TGObject*> changeable;
    for (const aStretchObject& each : near)
        changeable.insert(&*each.object);
    mStayingEnds.Note(mDrawing, mEnclosingRect, [&](const TGObjectSpec& object, const TGObject& part) {
        return changeable.contains(&*object) && ObjectIsIn(part);
    });
    return mWitnesses.Area().Null() ? near : Candidates(which);
}

std::vector<aStretchObject> aStretchRec::Candidates(TGObjectTestFunction which) const
{
    return Candidates(which, mEnclosingRect | mWitnesses.Area());
}

std::vector<aStretchObject> aStretchRec::Candidates(TGObjectTestFunction which, TGRect near) const
{
    // A WitShort of 5 widens the search by 6, and a negative one counts as 0, which still leaves
    // 1.
    near.Outset(1 + std::max(mDrawing->DimensionSetup().WitShort(), 0.0)); // extension lines start next to it
    std::vector<aStretchObject> candidates;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(mDrawing, false, RequestedLayers); layers.Next(list);) {
        const double scale = layers.Layer()->EffectiveScale();
        TGListIterator objects(list, false, which);
        for (objects.Within(near); objects.Next();)
            candidates.push_back({objects.Spec(), scale});
    }
    return candidates;
}

bool aStretchRec::HasPointsToStretch()
{
    mPoints.clear();
    for (const aStretchObject& candidate : Candidates())
        CheckObject(candidate.object, mPoints);
    return !mPoints.empty();
}

void aStretchRec::CheckObject(const TGObject& object, std::vector<TGPoint>& points) const
{
    // Dimensions come before the bounds test, because an extension line that holds them may begin
    // in the area while their own box lies beside it.
    if (IsLinearDimensionGroup(object))
        return CheckDimensionGroup(object, points);
    if (IsBaselineDimension(object)) {
        if (WitnessIsIn(object))
            points.push_back(object.Line().p1);
        if (PtInOurObj(object.Line().p2))
            points.push_back(object.Line().p2);
        return;
    }
    if (object.ObjectType() == T::dimLine && !IsRunningDimension(object)) {
        for (const TGPoint& end : {object.Line().p1, object.Line().p2})
            if (EndIsIn(end))
                points.push_back(end);
        return;
    }
    const TGRect bounds = object.Bounds(mDrawing);
    if (!NaiveSectCDRect(bounds, mEnclosingRect))
        return;
    if (const TGObject* const leading = LeadingPart(object))
        return CheckObject(*leading, points);

    // An object with points of its own is settled here, even if none of them is in. The later
    // cases are for objects without such points.
    if (const std::vector<TGPoint> own = PointsToStretch(object); !own.empty()) {
        std::ranges::copy_if(own, std::back_inserter(points),
                             [this](const TGPoint& point) { return PtInOurObj(point); });
    } else if (StaysAsBrickwork(object)) {
        return;
    } else if (IsLooseGroup(object) && object.SpecialGroupKind() != TGGroupType::attach) {
        for (const TGObject& member : object.GroupList())
            CheckObject(member, points);
    } else if (!bounds.Null() && BoxInOurObj(bounds)) {
        // What is left is taken whole or not at all, and the corners of its box stand for it.
        std::ranges::copy(Corners(bounds), std::back_inserter(points));
    }
}

/// If an extension line holds an end of the dimension line, that end follows it, and counts only together
/// with the other end.
void aStretchRec::CheckDimensionGroup(const TGObject& group, std::vector<TGPoint>& points) const
{
    const TGObjectList members = group.GroupList();
    const TGPoint ends[] = {members[0].Line().p1, members[0].Line().p2};
    bool held[2];
    int originsIn = 0;
    for (int side = 0; side < 2; ++side) {
        const auto part = DimensionPart(kFirstWitnessPart + side);
        const TGObject extension = mWitnesses.HolderOf(group, part).witness;
        held[side] = extension.ObjectType() == T::line;
        if (held[side] && WitnessIsIn(extension)) {
            points.push_back(extension.Line().p1);
            ++originsIn;
        }
    }
    const auto endIsIn = [&](int side) { return held[side] ? PtInOurObj(ends[side]) : EndIsIn(ends[side]); };
    // If both ends are held and exactly one extension line starts inside, the dimension line
    // doesn't count, even with both ends in. With none or both of the starts inside, it does. An
    // end that isn't held counts on its own below.
    const bool lineMoves = endIsIn(0) && endIsIn(1) && !(held[0] && held[1] && originsIn == 1);
    for (int side = 0; side < 2; ++side) {
        if (lineMoves || (!held[side] && endIsIn(side)))
            points.push_back(ends[side]);
    }
}

void aStretchRec::PurgePointList()
{
    // Two lines that meet at (5, 5) both report that point, and one of them remains.
    KeepOneOfEach(mPoints, std::identity());
    mPointsBox = PointBounds<double>(mPoints);
}

void aStretchRec::DrawPtList(TGStrokeworks* env) const
{
    constexpr size_t kMostMarks = 1500;
    const TGRect view = mDrawing->ViewRect();
    std::vector<TGPoint> marks;
    std::ranges::copy_if(mPoints, std::back_inserter(marks), [&](TGPoint p) { return view.Contains(p); });

    // Draw one mark in each cell. A cell is one pixel, or larger if there are too many marks.
    double cell = 1 / mDrawing->Zoom();
    // With 6000 marks in a box of 300 by 200, the cell becomes the square root of 60000 / 1500,
    // about 6.3 units, unless a pixel is larger. That divides the box into about 1500 cells with
    // one mark each at most.
    if (marks.size() > kMostMarks) {
        const TGRect box = PointBounds<double>(marks);
        cell = std::max(cell, std::sqrt(box.Width() * box.Height() / kMostMarks));
    }
    KeepOneOfEach(marks,
                  [cell](TGPoint p) { return TGPoint(std::floor(p.h / cell), std::floor(p.v / cell)); });
    ExplodePts(env, marks);
}

// The objects

bool aStretchRec::ObjectIsIn(const TGObject& object) const
{
    // A dimension on a shape counts if something that it measures is in, even if the dimension
    // itself lies outside the area.
    if (MeasuredShapes::Measure(object) && MeasuredShareIn(object) != MeasuredShapes::Share::none)
        return true;
    const bool mayBeginBesideIt = IsLinearDimensionGroup(object) || IsBaselineDimension(object);
    if (!mayBeginBesideIt && !NaiveSectCDRect(object.Bounds(mDrawing), mEnclosingRect))
        return false;
    if (StaysAsBrickwork(object))
        return false;
    if (IsLooseGroup(object) && OwnPoints(object).empty())
        return std::ranges::any_of(object.GroupList(), [this](const TGObject& m) { return ObjectIsIn(m); });
    // An area over just a rounded corner may hold the corner of the frame but no point of the
    // outline, so the frame is tested as well.
    if (object.ObjectType() == T::rrect && std::ranges::count(GetNbrInRect(object), true) > 0 &&
        object.RotationAngle() == 0)
        return true;
    std::vector<TGPoint> points;
    CheckObject(object, points);
    return !points.empty();
}

/// Whether this is brickwork that the area only partly contains. It stays, since stretching would give some
/// bricks a size that doesn't exist.
bool aStretchRec::StaysAsBrickwork(const TGObject& object) const
{
    return IsBrickwork(object) && !std::ranges::all_of(object.GroupList(), [this](const TGObject& brick) {
               return BoxInOurObj(brick.Bounds());
           });
}

bool aStretchRec::LeavesBricksIn(const TGObject& object) const
{
    // For brickwork that stays, one brick in the area is enough. Other loose groups are searched
    // for such brickwork among their members.
    return IsLooseGroup(object) &&
           std::ranges::any_of(object.GroupList(),
                               [this, stays = StaysAsBrickwork(object)](const TGObject& member) {
                                   return stays ? ObjectIsIn(member) : LeavesBricksIn(member);
                               });
}

void aStretchRec::BuildStretchList()
{
    // mShapes is emptied first, so that the filter below doesn't use shapes noted for an earlier
    // list.
    mShapes = {};
    mStretchList = Candidates();
    std::erase_if(mStretchList, [this](const aStretchObject& entry) { return !ObjectIsIn(entry.object); });
    AddWhatIsMeasuredOnThem();
}

/// Adds angle, radius and diameter dimensions, which may be anywhere near the shapes that they measure.
void aStretchRec::AddWhatIsMeasuredOnThem()
{
    TGRect area = mEnclosingRect;
    std::unordered_set<const TGObject*> listed;
    for (const aStretchObject& entry : mStretchList) {
        // The search grows by the bounds of the listed objects, so that it also finds dimensions
        // next to a shape that reaches out of the area.
        area |= entry.object->Bounds(mDrawing);
        listed.insert(&*entry.object);
    }
    std::vector<aStretchObject> near = Candidates(Changeable(mSelectedOnly), area);
    for (const aStretchObject& each : near)
        mShapes.Note(mDrawing, *each.object,
                     [&listed](const TGObjectSpec& shape) { return listed.contains(&*shape); });
    if (mShapes.AreNone())
        return;
    // Now that mShapes is filled, ObjectIsIn also accepts the dimensions that measure these
    // shapes. The new list replaces the old one instead of being added to it, since the wider
    // search finds the earlier objects again, and they would be listed twice.
    std::erase_if(near, [this](const aStretchObject& each) { return !ObjectIsIn(each.object); });
    mStretchList = std::move(near);
}

size_t aStretchRec::LockedObjects() const
{
    // This search uses the extension lines from the last call of Candidates() and doesn't gather
    // them anew.
    const std::vector<aStretchObject> locked = Candidates(mSelectedOnly ? SelectedLockedObjs : LockedObjs);
    return std::ranges::count_if(locked,
                                 [this](const aStretchObject& each) { return ObjectIsIn(each.object); });
}

bool aStretchRec::LeavesRunningNumbers() const
{
    // An empty list settles the answer at once, since a stretch that changes nothing leaves no
    // numbers behind.
    return !mStretchList.empty() && MeasuresRunning(mDrawing, mEnclosingRect, [this](const TGPoint& point) {
        return PtInOurObj(point);
    });
}

bool aStretchRec::LeavesBricks()
{
    return std::ranges::any_of(Candidates(),
                               [this](const aStretchObject& each) { return LeavesBricksIn(each.object); });
}

QString aStretchRec::WhatIsCut()
{
    FramedArea area{.outlines = {},
                    .holds = [this](const TGPoint& point) { return PtInOurObj(point); },
                    .takes = [this](const TGObject& object) { return ObjectIsIn(object); }};
    // Removed regions give no outline, but holds still leaves out the points in them.
    for (const Region& region : mRegions)
        if (region.includes)
            area.outlines.push_back(BuildObjectPoly(&region.shape, kOutlineTolerance));
    std::vector<TGObjectSpec> objects;
    // Candidates() also renews mWitnesses, on which takes depends, so it has to run before
    // WhatTheFrameCuts.
    std::ranges::transform(Candidates(), std::back_inserter(objects), &aStretchObject::object);
    return WhatTheFrameCuts(objects, area);
}

QString aStretchRec::LayersThatStay() const
{
    return mSelectedOnly ? QString()
                         : ::LayersThatStay(mDrawing, mEnclosingRect, [this](const TGObject& each) {
                               // CanFollow doesn't ask whether the object may be changed, so
                               // locked objects are tested here, too.
                               return CanFollow(&each) && ObjectIsIn(each);
                           });
}
