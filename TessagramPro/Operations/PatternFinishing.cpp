/*
 * Cleans up a finished pattern in place. The conversion to a hatch and the Bezier repair reach
 * nested members through ForEachLeaf, while joining and point removal recurse by themselves and
 * leave alone any group whose members must keep their positions. Joining finds candidates with
 * LoosePieces, lines them up in ChainThrough and merges them in Joined. Entries that are used up
 * only become empty; Compact() removes them after the loop, so that indexes stay valid until then.
 */
#include "TessagramPro/Operations/PatternFinishing.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <deque>
#include <map>
#include <optional>

using T = TGObjectType;

namespace {

/// Calls the action for the object or, if it is a group, for all nested members that are not groups
/// themselves.
template <typename Action>
void ForEachLeaf(TGObject& object, aCursorInfo& progress, const Action& action)
{
    SpinBeachBall(progress);
    if (!HasMembers(object))
        return action(object);
    for (TGObject& member : object.GroupList())
        if (member.NotEmptyObject() && !member.Deleted())
            ForEachLeaf(member, progress, action);
    object.SetChanged();
}

/// External groups and dimensions identify their members by position, so none may be removed.
bool MayLoseMembers(const TGObject& object)
{
    // Also false for an object that is no group, which ends the recursion of AttachEndToEnd and
    // StripOutPts at the leaves.
    return object.ObjectType() == T::grp && !DimensionOrLeaderGrp(object);
}

/// Returns false if the object has no outline.
bool AppendLegs(const TGObject& object, std::vector<TGPoint>& pairs)
{
    if (object.ObjectType() == T::vector) {
        std::ranges::copy(object.VectorData().Points(), std::back_inserter(pairs));
        return true;
    }
    if (object.ObjectType() == T::kPath) {
        for (const TGObject& subpath : PlainObjectsOf(object))
            AppendLegs(subpath, pairs);
        return true;
    }
    const TGPolygonRef outline = BuildObjectPoly(&object, kOutlineTolerance);
    // Each leg becomes a pair of its own, so inner points are stored twice: the outline A, B, C
    // gives A B, B C.
    for (int leg = 0; leg < outline.LastIndex(); ++leg)
        pairs.insert(pairs.end(), {outline.GetPoint(leg), outline.GetPoint(leg + 1)});
    return outline.size() > 0;
}

TGLine EndsOf(const TGObject& piece)
{
    TGLine ends;
    GetFirstLastPts(piece, ends.p1, ends.p2);
    return ends;
}

bool EndsMeet(const TGPoint& a, const TGPoint& b)
{
    return !AboveMinimumJoinLength(a, b);
}

/// The members of a list that are not joined yet. They are found by their ends with a grid, since a pattern
/// has thousands of them.
class LoosePieces
{
public:
    explicit LoosePieces(const TGObjectList& list) : mList(list), mLoose(list.size())
    {
        for (unsigned long i = 0; i < list.size(); ++i) {
            const TGObject& piece = list[i];
            const bool isOpenRun =
                piece.WhatObjInSet(T::poly, T::bez) && !piece.Closed() && piece.PolygonRef().size() > 1;
            mLoose[i] = !piece.Deleted() && (piece.ObjectType() == T::line || isOpenRun);
            if (mLoose[i])
                for (const TGPoint& end : {EndsOf(piece).p1, EndsOf(piece).p2})
                    mByCell.emplace(CellOf(end), i);
        }
    }

    /// Marks the piece as joined. Returns whether it was not joined before.
    bool Claim(unsigned long index) { return std::exchange(mLoose[index], false); }

    /// Removes from the list the first piece that looks like the model and has an end at the point. Returns
    /// it reversed if necessary, so that it starts there.
    std::optional<TGObject> TakeStartingAt(const TGPoint& point, const TGObject& model)
    {
        const unsigned long index = FirstAt(point, model);
        if (index == mList.size())
            return {};
        // The grid keeps its entries for this piece, but Fits checks mLoose before it reads the
        // ends, so the emptied entry is not examined again.
        Claim(index);
        // ReverseObject changes points in place, and these may be shared, hence a Copy(). It has
        // to be made before the entry loses its type.
        TGObject piece = mList[index].Copy();
        mList[index].SetObjectType(T::empty);
        if (LineMagnitude(EndsOf(piece).p2, point) < LineMagnitude(EndsOf(piece).p1, point))
            ReverseObject(piece);
        return piece;
    }

private:
    using Cell = std::pair<long long, long long>;
    static Cell CellOf(const TGPoint& p) { return {std::llround(p.h), std::llround(p.v)}; }

    // Returns the lowest index that fits, or the size of the list if there is none. The cells are
    // not visited in list order, so all matches are compared.
    unsigned long FirstAt(const TGPoint& point, const TGObject& model) const
    {
        unsigned long first = mList.size();
        // Looks into the adjoining cells too, because ends that meet can be rounded apart: 10.49
        // belongs to cell 10, but 10.51 to cell 11.
        for (int neighbour = 0; neighbour < 9; ++neighbour) {
            const auto [from, to] =
                mByCell.equal_range(CellOf(point + TGPoint(neighbour % 3 - 1, neighbour / 3 - 1)));
            for (auto each = from; each != to; ++each)
                if (each->second < first && Fits(each->second, point, model))
                    first = each->second;
        }
        return first;
    }

    bool Fits(unsigned long index, const TGPoint& point, const TGObject& model) const
    {
        if (!mLoose[index] || mList[index].AttributeRef() != model.AttributeRef())
            return false;
        const TGLine ends = EndsOf(mList[index]);
        return EndsMeet(ends.p1, point) || EndsMeet(ends.p2, point);
    }

    TGObjectList mList;
    // Not a vector of bool, whose elements are proxies that std::exchange in Claim could not take
    // by reference.
    std::vector<char> mLoose;
    std::multimap<Cell, unsigned long> mByCell;
};

/// Returns all pieces that are connected to either end, in the direction of the first.
std::deque<TGObject> ChainThrough(const TGObject& first, LoosePieces& loose)
{
    // The first piece must already be claimed, or it could be found as its own neighbour. Each
    // piece that is taken gets claimed as well, so both loops end, even on a ring.
    std::deque<TGObject> chain{first};
    while (const std::optional<TGObject> next = loose.TakeStartingAt(EndsOf(chain.back()).p2, first))
        chain.push_back(*next);
    // The piece is returned starting at the joint but must end there. If the chain starts at (0,
    // 0), a piece from there to (0, 5) goes in front as (0, 5) to (0, 0).
    while (std::optional<TGObject> before = loose.TakeStartingAt(EndsOf(chain.front()).p1, first)) {
        ReverseObject(*before);
        chain.push_front(*before);
    }
    return chain;
}

// Builds a Bezier first, so that lines, polygons and curves can be appended alike. Without a curve
// among the pieces, the nodes alone describe the shape, and the result becomes a polygon.
TGObject Joined(const std::deque<TGObject>& chain)
{
    const TGPoint start = EndsOf(chain.front()).p1;
    TGObject path;
    StartBez(path, start, start);
    for (const TGObject& piece : chain) {
        TGObject curve;
        CurveToBezier(piece, curve);
        // Keeps a straight piece straight when its start moves to the joint.
        if (curve.PolyPoints(2) == curve.PolyPoints(1))
            curve.SetPolyPoints(2, path.PolygonRef().back());
        AppendBezSegments(curve, path);
    }
    FinishBez(path, EndsMeet(start, path.PolygonRef().back()));
    SetAttrLike(chain.front(), path);
    if (std::ranges::any_of(chain, [](const TGObject& piece) { return piece.ObjectType() == T::bez; }))
        return path;

    TGObject polygon = NewObjectLike(path, T::poly);
    for (long node = 0; node <= LastNodeIndex(path.PolygonRef()); ++node)
        polygon.PolygonRef().Append(BezNodePt(path.PolygonRef(), true, node));
    polygon.SetClosed(path.Closed());
    return polygon;
}

} // namespace

// Collects everything before it assigns to the group, since that replaces the list the members
// came from. Only leaves are collected, so nested groups are dissolved. If no member has an
// outline, the members stay as they are.
void ObjsToHatch(TGObject& group, aCursorInfo& progress)
{
    std::optional<TGObject> hatch;
    std::vector<TGPoint> pairs;
    std::vector<TGObject> others;
    // AppendLegs has to run for each member because it also fills the pairs. The first member that
    // succeeds supplies the attributes.
    ForEachLeaf(group, progress, [&](const TGObject& member) {
        if (!AppendLegs(member, pairs))
            others.push_back(member);
        else if (!hatch)
            hatch = NewObjectLike(member, T::vector);
    });
    if (!hatch)
        return;

    hatch->VectorData().Points() = std::move(pairs);
    group = others.empty() ? *hatch : TGObject(T::grp);
    if (others.empty())
        return;
    SelectAppendObj(*hatch, group.GroupList());
    for (const TGObject& other : others)
        SelectAppendObj(other, group.GroupList());
}

void RepairBeziers(TGObject& object, aCursorInfo& progress)
{
    ForEachLeaf(object, progress, [](TGObject& member) {
        if (member.ObjectType() == T::bez)
            MendOuterControls(member);
    });
}

void AttachEndToEnd(TGObject& group, aCursorInfo& progress)
{
    if (!MayLoseMembers(group))
        return;
    TGObjectList members = group.GroupList();
    LoosePieces loose(members);
    for (unsigned long i = 0; i < members.size(); ++i) {
        SpinBeachBall(progress);
        AttachEndToEnd(members[i], progress);
        if (!loose.Claim(i))
            continue;
        if (const std::deque<TGObject> chain = ChainThrough(members[i], loose); chain.size() > 1) {
            TGObjectSpec(i, members) = Joined(chain);
            members[i].Select();
        }
    }
    members.Compact();
    group.SetChanged();
}

void StripOutPts(TGObject& group, aCursorInfo& progress)
{
    if (!MayLoseMembers(group))
        return;
    for (TGObject& member : group.GroupList()) {
        SpinBeachBall(progress);
        // Emptied instead of removed, since removal would shift the entries under the running
        // loop.
        if (member.ObjectType() == T::point)
            member.SetObjectType(T::empty);
        else
            StripOutPts(member, progress);
    }
    group.GroupList().Compact();
    group.SetChanged();
}
