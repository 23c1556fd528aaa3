#include "Tessagramdb/Operations/Attach.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <array>
#include <functional>
#include <optional>
#include <queue>
#include <tuple>
#include <unordered_map>

namespace {

constexpr int kPointsOfNode = 3;

TGPoint FirstNode(const TGPolygonRef& curve)
{
    return curve.GetPoint(1);
}

TGPoint LastNode(const TGPolygonRef& curve)
{
    return curve.GetPoint(curve.LastIndex() - 1);
}

/// Closes a curve that ends where it begins.
void Close(TGPolygonRef ring)
{
    ring.SetClosed(true);
    ring.SetPoint(0, FirstNode(ring));
    ring.SetPoint(ring.LastIndex(), LastNode(ring));
}

TGPolygonRef ClosedByLine(const TGPolygonRef& curve)
{
    const TGPoint start = FirstNode(curve);
    const TGPolygonRef ring;
    AddBezEnds(curve, TGPolygonRef({start, start, start}), ring, false);
    Close(ring);
    return ring;
}

struct Curve
{
    TGPolygonRef points;
    TGSharedResource<TGAttributeRec> attributes;
    std::vector<TGObject*> sources; ///< a single one unless the curve is new
    std::optional<TGUUID> group;    ///< the group that is being edited, if the curve belongs to it
    /// Length that runs in the direction it was drawn in, minus the rest.
    double ahead = PolyLength(points);
    bool joined = false;

    /// Returns a copy, since Undo needs the unchanged source.
    Curve Reversed() const
    {
        Curve reversed = *this;
        reversed.points = points.Copy();
        ReversePoly(reversed.points);
        reversed.ahead = -ahead;
        return reversed;
    }
};

Curve InSeries(const Curve& first, const Curve& second)
{
    Curve joined;
    AddBezEnds(first.points, second.points, joined.points,
               SamePoint(LastNode(first.points), FirstNode(second.points)));
    if (SamePoint(FirstNode(joined.points), LastNode(joined.points)))
        Close(joined.points);
    joined.sources = first.sources;
    joined.sources.insert(joined.sources.end(), second.sources.begin(), second.sources.end());
    joined.ahead = first.ahead + second.ahead;
    return joined;
}

/// Whether two ends are to be joined.
using Meeting = std::function<bool(const TGPoint&, const TGPoint&)>;

bool Meet(const TGPolygonRef& a, const TGPolygonRef& b, const Meeting& meet)
{
    for (const TGPoint& end : {FirstNode(a), LastNode(a)})
        if (meet(end, FirstNode(b)) || meet(end, LastNode(b)))
            return true;
    return false;
}

/// Joins two curves that meet.
Curve Joined(const Curve& a, const Curve& b, const Meeting& meet)
{
    if (meet(FirstNode(a.points), LastNode(b.points)))
        return InSeries(b, a);
    if (meet(LastNode(a.points), FirstNode(b.points)))
        return InSeries(a, b);
    if (meet(FirstNode(a.points), FirstNode(b.points)))
        return InSeries(a.Reversed(), b);
    return InSeries(a, b.Reversed());
}

/// The selected open curves of a list in their order, followed by the joined curves. Of curves that were
/// joined in several steps, only the final result is stored in the list.
class Curves
{
public:
    Curves(const TGObjectList& list, double reach) : mReach(reach), mEnds(reach)
    {
        for (TGListIterator selected(list, false, &TGObject::OpenBezierTest); selected.Next();) {
            TGObject* object = selected.Object();
            if (object->PolygonRef().size() >= kPointsOfNode)
                Add({object->PolygonRef(), object->AttributeRef(), {object}, OpenGroupOf(*object)});
        }
    }

    /// Joins coinciding ends first, even if a third end is near.
    void JoinAll()
    {
        JoinWhere(SamePoint);
        const Bridges bridges = BridgesOverGaps();
        const auto isBridged = [&](const TGPoint& a, const TGPoint& b) {
            const auto bridge = bridges.find(a);
            return bridge != bridges.end() && bridge->second == b;
        };
        JoinWhere(isBridged);
        for (Curve& curve : mCurves)
            if (IsOpen(curve) && isBridged(FirstNode(curve.points), LastNode(curve.points)))
                curve.points = ClosedByLine(curve.points);
    }

    void Store(const TGPtr<TGDB>& db, TGObjectList& list) const
    {
        for (const Curve& curve : mCurves) {
            const bool isNew = curve.sources.size() > 1;
            if (!isNew && curve.joined)
                curve.sources.front()->VirtualDelete(db);
            if (!isNew || curve.joined)
                continue;
            const bool runsBackwards = curve.sources.size() > 2 && curve.ahead < -kCoincidence;
            TGObject object(TGObjectType::bez);
            object.SetAttributeRef(curve.attributes);
            object.SetPolygonRef(runsBackwards ? curve.Reversed().points : curve.points);
            TakeOuterHeads({curve.sources.begin(), curve.sources.end()}, object);
            TGObject* const stored = list.Append(db, object);
            stored->Select();
            SetOpenGroup(*stored, curve.group);
        }
    }

private:
    /// Maps each end of a bridge to the other end.
    using Bridges = std::unordered_map<TGPoint, TGPoint, EndPointIndex::Hash>;

    static bool IsOpen(const Curve& curve) { return !curve.joined && !curve.points.Closed(); }

    /// One pass is enough: a join creates no new ends, so a curve without a partner never gets one.
    void JoinWhere(const Meeting& meet)
    {
        for (std::size_t a = 0; a < mCurves.size() && !Aborted(); ++a) {
            if (!IsOpen(mCurves[a]))
                continue;
            const TGPolygonRef points = mCurves[a].points;
            const auto partner = mEnds.First({FirstNode(points), LastNode(points)}, [&](std::size_t b) {
                return b != a && Meet(points, mCurves[b].points, meet);
            });
            if (!partner)
                continue;
            Curve joined = Joined(mCurves[a], mCurves[*partner], meet);
            joined.attributes = mCurves[a].attributes;
            joined.group = mCurves[a].group ? mCurves[a].group : mCurves[*partner].group;
            Retire(a);
            Retire(*partner);
            Add(joined);
        }
    }

    struct Gap
    {
        double length;
        std::size_t curve; ///< the curve where the gap begins
        TGPoint from, to;

        bool operator>(const Gap& other) const
        {
            return std::tie(length, curve) > std::tie(other.length, other.curve);
        }
    };

    /// Finds the gap between an end of a curve and the nearest end of another curve that has no bridge yet.
    std::optional<Gap> NarrowestGap(std::size_t curve, const TGPoint& end, const Bridges& bridges) const
    {
        std::optional<Gap> narrowest;
        mEnds.VisitNear(end, [&](std::size_t other) {
            for (const TGPoint& to : EndsOf(mCurves[other]))
                if (const double length = LineLength(end, to); other != curve && EqualTPt(end, to, mReach) &&
                                                               !bridges.contains(to) &&
                                                               (!narrowest || length < narrowest->length))
                    narrowest = Gap{length, curve, end, to};
        });
        return narrowest;
    }

    /// Bridges the narrowest gaps first. Each end has at most one bridge.
    Bridges BridgesOverGaps() const
    {
        Bridges bridges;
        std::priority_queue<Gap, std::vector<Gap>, std::greater<>> gaps;
        const auto look = [&](std::size_t curve, const TGPoint& end) {
            if (const auto gap = NarrowestGap(curve, end, bridges))
                gaps.push(*gap);
        };
        for (std::size_t number = 0; number < mCurves.size(); ++number)
            if (IsOpen(mCurves[number]))
                for (const TGPoint& end : EndsOf(mCurves[number]))
                    look(number, end);
        while (!gaps.empty() && !Aborted()) {
            const Gap gap = gaps.top();
            gaps.pop();
            if (bridges.contains(gap.from))
                continue;
            if (bridges.contains(gap.to)) {
                look(gap.curve, gap.from);
                continue;
            }
            bridges[gap.from] = gap.to;
            bridges[gap.to] = gap.from;
        }
        return bridges;
    }

    static std::array<TGPoint, 2> EndsOf(const Curve& curve)
    {
        return {FirstNode(curve.points), LastNode(curve.points)};
    }

    void Add(const Curve& curve)
    {
        if (IsOpen(curve))
            for (const TGPoint& end : EndsOf(curve))
                mEnds.Add(end, mCurves.size());
        mCurves.push_back(curve);
    }

    void Retire(std::size_t number)
    {
        Curve& curve = mCurves[number];
        for (const TGPoint& end : EndsOf(curve))
            mEnds.Remove(end, number);
        curve.points = TGPolygonRef();
        curve.joined = true;
    }

    double mReach;
    EndPointIndex mEnds;
    std::vector<Curve> mCurves;
};

} // namespace

void AddBezEnds(const TGPolygonRef& first, const TGPolygonRef& second, TGPolygonRef out, bool merge)
{
    if (first.size() < kPointsOfNode || second.size() < kPointsOfNode)
        return;
    out.Append(std::vector(first.Points().begin(), first.Points().end() - 1));
    if (!merge)
        out.Append({LastNode(first), FirstNode(second), FirstNode(second)});
    out.Append(std::vector(second.Points().begin() + 2, second.Points().end()));
}

void AttachBeziers(TGPtr<TGDB> db, TGObjectList list)
{
    Curves curves(list, TGUserDefaults::AttachDist());
    curves.JoinAll();
    curves.Store(db, list);
}
