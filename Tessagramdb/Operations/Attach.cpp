#include "Tessagramdb/Operations/Attach.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <deque>

using T = TGObjectType;

namespace {

/// Points that grow at either end and turn round at no cost.
class Chain
{
public:
    explicit Chain(const TGPolygonRef& points) : mPoints(points.Points().begin(), points.Points().end()) {}

    TGPoint First() const { return mReversed ? mPoints.back() : mPoints.front(); }
    TGPoint Last() const { return mReversed ? mPoints.front() : mPoints.back(); }
    bool Meets(const TGPolygonRef& piece) const { return Reaches(Last(), piece) || Reaches(First(), piece); }

    /// The chain turns round when only its first point meets the piece.
    void Join(const TGPolygonRef& piece)
    {
        if (!Reaches(Last(), piece))
            mReversed = !mReversed;
        std::vector<TGPoint> points = piece.Points();
        if (!Near(Last(), points.front()))
            std::ranges::reverse(points);
        for (std::size_t i = points.front() == Last() ? 1 : 0; i < points.size(); ++i)
            mReversed ? mPoints.push_front(points[i]) : mPoints.push_back(points[i]);
    }

    std::vector<TGPoint> Points() const
    {
        return mReversed ? std::vector(mPoints.rbegin(), mPoints.rend())
                         : std::vector(mPoints.begin(), mPoints.end());
    }

private:
    static bool Near(const TGPoint& a, const TGPoint& b)
    {
        return (a - b).LengthSquared() < kChainDistance * kChainDistance;
    }
    static bool Reaches(const TGPoint& end, const TGPolygonRef& piece)
    {
        return Near(end, piece.front()) || Near(end, piece.back());
    }

    std::deque<TGPoint> mPoints;
    bool mReversed = false;
};

/// An arc has to lose its fill first: it would end in its centre.
TGObject BarePolygon(TGObject object)
{
    object.SetFillPattern(kNonePat());
    return ObjectToPoly(object, kOutlineTolerance);
}

struct Piece
{
    TGObject* object;
    TGPolygonRef points;
    bool taken = false;
};

std::vector<Piece> PiecesOf(const TGObjectList& list)
{
    std::vector<Piece> pieces;
    for (TGListIterator objects(list, false, &TGObject::LinesArcOpenPolyOpenSmooth); objects.Next();)
        if (const TGPolygonRef points = BarePolygon(*objects.Object()).PolygonRef(); points.size() > 0)
            pieces.push_back({objects.Object(), points});
    return pieces;
}

void TakePen(TGObject& object, const TGObject& model, double width)
{
    object.SetLineWidth(width);
    object.SetPenColor(model.PenColor());
    object.SetPenPattern(model.PenPattern());
    object.SetDash(model.Dash());
}

TGObject Attached(const TGPtr<TGDB>& db, const Chain& chain, const std::vector<TGObject*>& parts)
{
    const TGObject& first = *parts.front();
    const double width = std::ranges::max(parts, {}, &TGObject::PenSize)->PenSize();
    TGObject polygon = BarePolygon(first);
    polygon.SetPolygonRef(TGPolygonRef(chain.Points()));
    polygon.Select();
    if (std::ranges::find(parts, T::arc, &TGObject::ObjectType) == parts.end()) {
        TakePen(polygon, first, width);
        return polygon;
    }

    TGObject group(T::grp);
    group.SetSpecialGroupKind(TGGroupType::attach);
    group.Select();
    polygon.SetPenPattern(kNonePat());
    TGObjectList members = group.GroupList();
    members.Append(db, polygon);
    for (const TGObject* part : parts)
        TakePen(*members.Append(db, part->Copy()), first, width);
    return group;
}

} // namespace

void AttachObjsInList(TGPtr<TGDB> db, TGObjectList list)
{
    std::vector<Piece> pieces = PiecesOf(list);
    EndPointIndex ends(kChainDistance);
    for (std::size_t number = 0; number < pieces.size(); ++number) {
        ends.Add(pieces[number].points.front(), number);
        ends.Add(pieces[number].points.back(), number);
    }
    const auto take = [&](std::size_t number) {
        Piece& piece = pieces[number];
        piece.taken = true;
        ends.Remove(piece.points.front(), number);
        ends.Remove(piece.points.back(), number);
        return piece.object;
    };

    for (std::size_t start = 0; start < pieces.size(); ++start) {
        if (pieces[start].taken)
            continue;
        std::vector<TGObject*> parts{take(start)};
        Chain chain(pieces[start].points);
        const auto meets = [&](std::size_t number) { return chain.Meets(pieces[number].points); };
        while (const auto next = ends.First({chain.First(), chain.Last()}, meets)) {
            chain.Join(pieces[*next].points);
            parts.push_back(take(*next));
        }
        if (parts.size() < 2)
            continue;
        list.Append(db, Attached(db, chain, parts));
        for (TGObject* part : parts)
            part->VirtualDelete(db);
    }
}

void AttachSelected(TGPtr<TGDB> db, bool withUndo)
{
    if (withUndo)
        db->SetSelectUndo();
    db->InvalSelection();
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        if (list.Count(&TGObject::OpenBezierTest) > 1)
            AttachBeziers(db, list);
        AttachObjsInList(db, list);
    }
    db->InvalSelectionInfo();
    db->InvalSelection();
}
