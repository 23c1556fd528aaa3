#include "Tessagramdb/Operations/Attach.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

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

/// A copy: undo must find the source as it was.
TGPolygonRef Reversed(const TGPolygonRef& curve)
{
    const TGPolygonRef copy = curve.Copy();
    ReversePoly(copy);
    return copy;
}

TGPolygonRef InSeries(const TGPolygonRef& first, const TGPolygonRef& second)
{
    TGPolygonRef joined;
    AddBezEnds(first, second, joined, SamePoint(LastNode(first), FirstNode(second)));
    if (SamePoint(FirstNode(joined), LastNode(joined))) {
        joined.SetClosed(true);
        joined.SetPoint(0, FirstNode(joined));
        joined.SetPoint(joined.LastIndex(), LastNode(joined));
    }
    return joined;
}

bool Meet(const TGPolygonRef& a, const TGPolygonRef& b, double reach)
{
    for (const TGPoint& end : {FirstNode(a), LastNode(a)})
        if (EqualTPt(end, FirstNode(b), reach) || EqualTPt(end, LastNode(b), reach))
            return true;
    return false;
}

/// For curves that meet.
TGPolygonRef Joined(const TGPolygonRef& a, const TGPolygonRef& b, double reach)
{
    if (EqualTPt(FirstNode(a), LastNode(b), reach))
        return InSeries(b, a);
    if (EqualTPt(LastNode(a), FirstNode(b), reach))
        return InSeries(a, b);
    if (EqualTPt(FirstNode(a), FirstNode(b), reach))
        return InSeries(Reversed(a), b);
    return InSeries(a, Reversed(b));
}

/// The selected curves of a list in its order, then those that joins have made. Only the last stage of a row
/// of joins comes into the list.
class Curves
{
public:
    Curves(const TGObjectList& list, double reach) : mReach(reach), mEnds(reach)
    {
        for (TGListIterator selected(list, false, &TGObject::SelectedObjectTest); selected.Next();) {
            TGObject* object = selected.Object();
            if (object->ObjectType() == TGObjectType::bez && object->PolygonRef().size() >= kPointsOfNode)
                Add({object->PolygonRef(), object->AttributeRef(), object});
        }
    }

    /// One walk is enough: a join makes no new end, so a curve without a partner never gets one.
    void JoinAll()
    {
        for (std::size_t a = 0; a < mCurves.size() && !Aborted(); ++a) {
            if (mCurves[a].joined)
                continue;
            const TGPolygonRef points = mCurves[a].points;
            const auto partner = mEnds.First({FirstNode(points), LastNode(points)}, [&](std::size_t b) {
                return b != a && Meet(points, mCurves[b].points, mReach);
            });
            if (!partner)
                continue;
            Add({Joined(points, mCurves[*partner].points, mReach), mCurves[a].attributes});
            Retire(a);
            Retire(*partner);
        }
    }

    void Store(const TGPtr<TGDB>& db, TGObjectList& list) const
    {
        for (const Curve& curve : mCurves) {
            if (curve.source && curve.joined)
                curve.source->VirtualDelete(db);
            if (curve.source || curve.joined)
                continue;
            TGObject object(TGObjectType::bez);
            object.SetAttributeRef(curve.attributes);
            object.SetPolygonRef(curve.points);
            list.Append(db, object)->Select();
        }
    }

private:
    struct Curve
    {
        TGPolygonRef points;
        TGSharedResource<TGAttributeRec> attributes;
        TGObject* source = nullptr; ///< null for a new curve
        bool joined = false;
    };

    void Add(const Curve& curve)
    {
        mEnds.Add(FirstNode(curve.points), mCurves.size());
        mEnds.Add(LastNode(curve.points), mCurves.size());
        mCurves.push_back(curve);
    }

    void Retire(std::size_t number)
    {
        Curve& curve = mCurves[number];
        mEnds.Remove(FirstNode(curve.points), number);
        mEnds.Remove(LastNode(curve.points), number);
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
