/*
 * Joins selected lines, arcs and open polygons into chains and replaces each chain of two or more
 * pieces with one new object. AttachSelected() goes through the layers one at a time, so objects
 * on different layers are never joined. In each list, AttachLinesInList() sets aside objects
 * without a pen, has Beziers joined first and then calls AttachObjsInList(). That function looks
 * up free ends in an index, lets a Chain grow piece by piece, and has Attached() build the result
 * before the pieces are deleted.
 */
#include "Tessagramdb/Operations/Attach.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"

#include <deque>

using T = TGObjectType;

namespace {

struct Piece
{
    TGObject* object;
    // The outline of the object as a polygon without a fill. Its first and last points are the
    // ends that can be joined.
    TGPolygonRef points;
    bool taken = false;
};

/// A chain of pieces and their points. It can grow at both ends, and is reversed without copying.
class Chain
{
public:
    explicit Chain(const Piece& first)
        : mLegs{{first.object, false}}, mPoints(first.points.Points().begin(), first.points.Points().end()),
          mAhead(PolyLength(first.points))
    {
    }

    // First() and Last() follow the current reading direction, while the two deques keep their
    // stored order. Turning the chain therefore only flips a flag.
    TGPoint First() const { return mReversed ? mPoints.back() : mPoints.front(); }
    TGPoint Last() const { return mReversed ? mPoints.front() : mPoints.back(); }
    bool Meets(const TGPolygonRef& piece, double reach) const
    {
        return Reaches(Last(), piece, reach) || Reaches(First(), piece, reach);
    }

    /// Adds a piece. Reverses the chain if only its first point meets the piece.
    void Join(const Piece& piece, double reach)
    {
        // The piece must meet one end of the chain. After this, it meets Last(), so only that end
        // has to be extended.
        if (!Reaches(Last(), piece.points, reach))
            Turn();
        std::vector<TGPoint> points = piece.points.Points();
        const bool runsOn = Near(Last(), points.front(), reach);
        mAhead += runsOn ? PolyLength(piece.points) : -PolyLength(piece.points);
        // In a reversed chain, the stored order is opposite to the reading order. The piece then
        // goes to the front, and one that runs on in the reading order runs backwards in the
        // stored order.
        mReversed ? mLegs.push_front({piece.object, runsOn}) : mLegs.push_back({piece.object, !runsOn});
        if (!runsOn)
            std::ranges::reverse(points);
        // A first point that coincides with the end of the chain is left out. Otherwise both
        // points stay, and a straight segment bridges the gap.
        for (std::size_t i = SamePoint(points.front(), Last()) ? 1 : 0; i < points.size(); ++i)
            mReversed ? mPoints.push_front(points[i]) : mPoints.push_back(points[i]);
    }

    /// Reverses the chain if most of its length runs against the direction in which it was drawn.
    void TurnAhead()
    {
        // If a piece of length 4 runs ahead and pieces of 10 and 3 run backwards, the balance is
        // -9 and the chain is turned. The tolerance keeps rounding errors from turning a balanced
        // chain.
        if (mAhead < -kCoincidence)
            Turn();
    }

    std::vector<TGPoint> Points() const
    {
        return mReversed ? std::vector(mPoints.rbegin(), mPoints.rend())
                         : std::vector(mPoints.begin(), mPoints.end());
    }

    /// The chain as a Bezier, with the exact curves of the pieces.
    TGPolygonRef Curve() const
    {
        TGPath path;
        TGPolygonRef curve;
        bool closed = false;
        for (const Leg& leg : mLegs) {
            TGPath outline;
            // Starts from the object itself, since the polygon in the piece only approximates its
            // curves.
            ObjToPath(*leg.object, outline);
            PathToTGBezier(outline, curve, closed);
            if (leg.runsBackwards)
                ReversePoly(curve);
            FPolyBezToPath(curve, false, path);
        }
        PathToTGBezier(path, curve, closed);
        // The legs were added in stored order, so a reversed chain has to be turned as a whole at
        // the end.
        if (mReversed)
            ReversePoly(curve);
        return curve;
    }

private:
    struct Leg
    {
        const TGObject* object;
        bool runsBackwards;
    };

    static bool Near(const TGPoint& a, const TGPoint& b, double reach) { return LineLength(a, b) < reach; }
    static bool Reaches(const TGPoint& end, const TGPolygonRef& piece, double reach)
    {
        return Near(end, piece.front(), reach) || Near(end, piece.back(), reach);
    }
    void Turn()
    {
        mReversed = !mReversed;
        mAhead = -mAhead;
    }

    std::deque<Leg> mLegs;
    std::deque<TGPoint> mPoints;
    bool mReversed = false;
    double mAhead; ///< length that runs in the direction it was drawn in, minus the rest
};

/// Removes the fill first, since the polygon of a filled arc ends at its center.
TGObject BarePolygon(TGObject object)
{
    object.SetFillPattern(kNonePat());
    return ObjectToPoly(object, kOutlineTolerance);
}

std::vector<Piece> PiecesOf(const TGObjectList& list)
{
    std::vector<Piece> pieces;
    // The pieces keep the order of the list, and objects that yield no points are left out.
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
    // The first part is the one that comes first in the list, not the one at an end of the chain,
    // because AttachObjsInList() starts its chains in list order.
    const TGObject& first = *parts.front();
    const double width = std::ranges::max(parts, {}, &TGObject::PenSize)->PenSize();
    const auto anyIs = [&](T kind) {
        return std::ranges::find(parts, kind, &TGObject::ObjectType) != parts.end();
    };
    TGObject polygon = BarePolygon(first);
    polygon.SetPolygonRef(TGPolygonRef(chain.Points()));
    polygon.Select();
    if (!first.PenPattern())
        polygon.SetFillPattern(first.FillPattern()); // otherwise, nobody would see it
    TakeOuterHeads({parts.begin(), parts.end()}, polygon);
    // An arc takes precedence over a smooth polygon: if both are present, the result is a group
    // and its polygon keeps the plain points of the chain.
    if (!anyIs(T::arc)) {
        if (anyIs(T::smooth)) {
            polygon.SetObjectType(T::bez);
            polygon.SetPolygonRef(chain.Curve());
        }
        TakePen(polygon, first, width);
        return polygon;
    }

    TGObject group(T::grp);
    group.SetSpecialGroupKind(TGGroupType::attach);
    group.Select();
    // The copies of the parts draw the lines, so a pen here would draw them a second time.
    polygon.SetPenPattern(kNonePat());
    TGObjectList members = group.GroupList();
    members.Append(db, polygon);
    for (const TGObject* part : parts)
        TakePen(*members.Append(db, part->Copy()), first, width);
    return group;
}

/// Returns the group that is being edited, if any part belongs to it.
std::optional<TGUUID> GroupOfAny(const std::vector<TGObject*>& parts)
{
    for (const TGObject* part : parts)
        if (const std::optional<TGUUID> group = OpenGroupOf(*part))
            return group;
    return std::nullopt;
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
    // Takes a piece out of the index, so that neither this chain nor a later one can find it
    // again. The points must be the same as those that were added.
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
        Chain chain(pieces[start]);
        // Adds one piece at either end of the chain and returns whether there was one. The index
        // is built for the larger distance, so `meets` checks the actual reach. The loop below
        // tries coinciding ends again after each bridged gap.
        const auto joinWithin = [&](double reach) {
            const auto meets = [&](std::size_t number) { return chain.Meets(pieces[number].points, reach); };
            const auto next = ends.First({chain.First(), chain.Last()}, meets);
            if (next) {
                chain.Join(pieces[*next], reach);
                parts.push_back(take(*next));
            }
            return next.has_value();
        };
        // Join coinciding ends first, even if a third end is near.
        while (joinWithin(kCoincidence) || joinWithin(kChainDistance)) {
        }
        // A piece that stays alone is left unchanged. No later chain could need it, since any free
        // end near it would have been found now.
        if (parts.size() < 2)
            continue;
        if (parts.size() > 2)
            chain.TurnAhead();
        // The parts must still be intact here, since their pens, their shapes and their group are
        // read. The result isn't in `pieces`, so it isn't joined again.
        SetOpenGroup(*list.Append(db, Attached(db, chain, parts)), GroupOfAny(parts));
        for (TGObject* part : parts)
            part->VirtualDelete(db);
    }
}

void AttachLinesInList(TGPtr<TGDB> db, TGObjectList list)
{
    // The floor of a colored room with several openings has no pen. It would take the walls along its edge.
    std::vector<TGObject*> walls, floors;
    for (TGListIterator selected(list, false, &TGObject::SelectedObjectTest); selected.Next();)
        if (TGObject* object = selected.Object();
            object->LinesArcOpenPolyOpenSmooth() || object->OpenBezierTest())
            (object->PenPattern() ? walls : floors).push_back(object);
    // With no walls, the objects without a pen keep their selection and are attached to each
    // other.
    if (walls.empty())
        floors.clear();
    for (TGObject* floor : floors)
        floor->Deselect();
    // Comes before the other pieces, because AttachObjsInList() can itself create selected
    // Beziers, which would otherwise be joined here as well.
    if (list.Count(&TGObject::OpenBezierTest) > 1)
        AttachBeziers(db, list);
    AttachObjsInList(db, list);
    for (TGObject* floor : floors)
        floor->Select();
}

void AttachSelected(TGPtr<TGDB> db, bool withUndo)
{
    // The undo step has to be opened before the first object is changed.
    if (withUndo)
        db->SetSelectUndo();
    db->InvalSelection();
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);)
        AttachLinesInList(db, list);
    db->InvalSelectionInfo();
    db->InvalSelection();
}
