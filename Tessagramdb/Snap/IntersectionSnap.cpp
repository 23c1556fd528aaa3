/*
 * Finds the crossing of outlines that is nearest to a point, either among all outlines around it
 * or between them and one given line. Gathering first takes groups, symbols and references apart
 * into pieces near the target. Pairs of pieces whose bounds meet then go to the routine for two
 * runs, two circles or one of each. The crossings are offered to a single SnapContest, which
 * writes the winner and its distance to the caller's variables, so a `best` that is still
 * kNothingFound means there was no crossing in reach.
 */
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapSearches.h"
#include "Tessagramdb/Snap/SnapShapes.h"

using T = TGObjectType;

// Collects the outlines near the point as circles and as runs of segments, and then intersects each one with
// every other.

namespace {

/// Segments are collected within this distance, in points on the screen.
constexpr double kGatherReach = 20;
/// An outline is included if it comes this close, in drawing units.
constexpr double kClose = 10;

/// A run of connected segments. If there are none, it is the circle in `bounds`.
struct Piece
{
    std::vector<TGLine> segments;
    TGRect bounds;

    bool IsCircle() const { return segments.empty(); }
};

/// Returns an empty polygon for kinds that have no intersections.
TGPolygonRef OutlineOf(const TGObject& object)
{
    // A dimension takes part only with the line between its two points.
    if (object.ObjectType() == T::dimLine)
        return TGPolygonRef(std::vector{object.Line().p1, object.Line().p2});
    if (object.ObjectType() == T::poly)
        return object.PolygonRef();
    return object.WhatObjInSet(T::kPath, T::publisher) ? TGPolygonRef()
                                                       : BuildObjectPoly(&object, kOutlineTolerance);
}

// Holds the pieces around one target. Two distances are at work: the area of mReach decides which
// objects and segments are looked at, while kClose decides whether an outline is kept.
class Gathering
{
public:
    Gathering(TGPtr<TGDB> db, const TGPoint& target)
        : mDB(db), mTarget(target), mReach(SnapReach(db, kGatherReach)), mArea(SquareAround(target, mReach))
    {
    }

    const TGRect& Area() const { return mArea; }
    const std::vector<Piece>& Pieces() const { return mPieces; }

    // Add calls this for the members of a group, and this calls Add for each of them, so nested
    // groups are taken apart to any depth.
    void AddItemsToSnapList(const TGSnapObjects& near)
    {
        for (const TGObject* object : near)
            Add(*object);
    }

    void Add(const TGObject& object)
    {
        if (object.WhatObjInSet(T::grp, T::xtnlGrp))
            AddItemsToSnapList(MembersNear(mDB, object, mArea));
        else if (object.ObjectType() == T::user)
            AddUserItemsToSnapList(object);
        else if (object.WhatObjInSet(T::arc, T::dimArc, T::oval) && SnapEllipse(object).IsCircle())
            AddCircle(SnapEllipse(object)); // the whole circle, even for an arc
        else
            for (const TGPolygonRef& outline : OutlinesNear(OutlineOf(object), mArea))
                BreakApartPoly(outline);
    }

private:
    // The parts of a symbol are stored in its own coordinates. The area is therefore mapped inward
    // to search for them, and ShownPart turns each one found into an object for Add.
    void AddUserItemsToSnapList(const TGObject& instance)
    {
        QTransform inward;
        // A symbol whose transformation cannot be inverted, such as one scaled to nothing, adds no
        // pieces.
        if (!TGSymbolTransformer(mDB, &instance).InverseCTM(inward))
            return;
        // For a rotated symbol, mapRect returns the rectangle around the turned area. It can let
        // in parts that are too far away, which the tests in Add then drop.
        for (const TGObject* part : ObjectsNear(mDB, instance.SymList(), inward.mapRect(QRectF(mArea))))
            if (!part->WhatObjInSet(T::kAdvText, T::bits, T::pict, T::pdf)) // frames have no intersections
                Add(ShownPart(mDB, instance, *part));
    }

    void AddCircle(const SnapEllipse& circle)
    {
        // The empty list of segments is what marks the piece as a circle.
        if (EqualTPt(circle.Toward(mTarget), mTarget, kClose))
            mPieces.push_back({{}, circle.rect});
    }

    /// Adds the runs of segments that pass near the target, if any segment comes close.
    void BreakApartPoly(const TGPolygonRef& outline)
    {
        // Whether the outline comes close is known only after its last segment. Runs are added at
        // once and taken back from here if none did.
        const std::size_t before = mPieces.size();
        bool close = false;
        bool running = false;
        for (int i = 0; i < outline.LastIndex(); ++i) {
            const TGLine segment = outline.GetEdge(i);
            close |= segment.HitTest(mTarget, kClose);
            const bool passes = segment.HitTest(mTarget, mReach);
            // A segment out of reach ends the run. If segments 0, 1 and 3 pass but 2 does not, the
            // pieces are 0 to 1 and 3 alone. OfferSelfCrossings relies on neighbours in a run
            // being connected.
            if (passes && !running)
                mPieces.push_back({{}, segment.Bounds()});
            if (passes) {
                mPieces.back().segments.push_back(segment);
                // The start of a later segment is the end of the one before, so including p2 keeps
                // the whole run inside the bounds.
                mPieces.back().bounds.Include(segment.p2);
            }
            running = passes;
        }
        if (!close)
            mPieces.resize(before);
    }

    TGPtr<TGDB> mDB;
    TGPoint mTarget;
    double mReach;
    TGRect mArea;
    std::vector<Piece> mPieces;
};

void OfferCrossing(const TGLine& a, const TGLine& b, const SnapContest& contest)
{
    if (TGPoint crossing; LineSegsIntersect(a.p1, a.p2, b.p1, b.p2, crossing))
        contest.Offer(crossing, TGSnapType::intersection);
}

/// The point where a closed outline ends at its own start is not an intersection.
void OfferSelfCrossings(const std::vector<TGLine>& run, const SnapContest& contest)
{
    // Neighbours share a vertex, so partners start at i + 2. In a closed run the first and last
    // segments are neighbours too: a square of four segments leaves only the pairs 0 with 2 and 1
    // with 3. The run must not be empty.
    const bool closed = SamePoint(run.front().p1, run.back().p2);
    for (std::size_t i = 0; i < run.size(); ++i)
        for (std::size_t j = i + 2; j < run.size() - (closed && i == 0); ++j)
            OfferCrossing(run[i], run[j], contest);
}

void SnapPolyPolyIntersect(const Piece& a, const Piece& b, const SnapContest& contest)
{
    for (const TGLine& first : a.segments)
        for (const TGLine& second : b.segments)
            OfferCrossing(first, second, contest);
    OfferSelfCrossings(a.segments, contest);
    OfferSelfCrossings(b.segments, contest);
}

// Reads only the segments of the run, so a piece made up on the spot for a single line can do
// without bounds.
void SnapPolyCircleIntersect(const TGRect& circle, const Piece& run, const SnapContest& contest)
{
    for (const TGLine& segment : run.segments) {
        TGPoint crossings[2];
        const std::uint64_t count =
            LineXCircle(circle, segment.p1, segment.p2, crossings[0], crossings[1], true);
        for (std::uint64_t i = 0; i < count; ++i)
            contest.Offer(crossings[i], TGSnapType::intersection);
    }
}

void SnapCircleCircleIntersect(const TGRect& a, const TGRect& b, const SnapContest& contest)
{
    // CircleXCircle returns points even for circles that miss each other or are concentric.
    const double apart = LineLength(a.MidPt(), b.MidPt());
    const double radiusA = a.Height() / 2, radiusB = b.Height() / 2;
    // Radii of 5 and 3 cross only at distances from 2 to 8. Concentric circles must leave here as
    // well, since `apart` is a divisor below.
    if (apart < kCoincidence || apart > radiusA + radiusB + kCoincidence ||
        apart < std::abs(radiusA - radiusB) - kCoincidence)
        return;
    // Where circles touch, rounding would move the intersections far along the circles.
    constexpr double kRounding = 1e-9;
    // Leads from the center of `a` toward that of `b`, as long as the radius of `a`. With radii 5
    // and 3 at a distance of 8, the touching point lies at plus `radius`. If `a` lies inside `b`,
    // with radii 3 and 5 at a distance of 2, it lies at minus `radius`.
    const TGPoint radius = (b.MidPt() - a.MidPt()) * (radiusA / apart);
    for (const TGPoint& touch : {a.MidPt() + radius, a.MidPt() - radius})
        if (std::abs(LineLength(touch, b.MidPt()) - radiusB) < kRounding)
            return contest.Offer(touch, TGSnapType::intersection);
    TGPoint crossings[2];
    std::uint64_t count;
    CircleXCircle(a, b, count, crossings[0], crossings[1]);
    for (std::uint64_t i = 0; i < count; ++i)
        contest.Offer(crossings[i], TGSnapType::intersection);
}

void OfferCrossings(const Piece& a, const Piece& b, const SnapContest& contest)
{
    // Widening one of the two bounds is enough to bridge the gap between them.
    TGRect reach = a.bounds;
    reach.Outset(kCoincidence); // a line that ends on another may fall short of it by rounding
    if (!NaiveSectTRect(reach, b.bounds))
        return;
    if (a.IsCircle() && b.IsCircle())
        SnapCircleCircleIntersect(a.bounds, b.bounds, contest);
    else if (a.IsCircle())
        SnapPolyCircleIntersect(a.bounds, b, contest);
    else if (b.IsCircle())
        SnapPolyCircleIntersect(b.bounds, a, contest);
    else
        SnapPolyPolyIntersect(a, b, contest);
}

} // namespace

// Intersects the given line with the pieces around the target, but not the pieces with one
// another.
void OfferCrossings(const TGPtr<TGDB>& db, const TGLine& line, const TGSnapObjects& objects,
                    const SnapContest& contest)
{
    Gathering near(db, contest.target);
    near.AddItemsToSnapList(objects);
    const TGRect reach = ReachOfVertices(db, contest.target);
    for (const Piece& piece : near.Pieces())
        if (!piece.IsCircle())
            for (const TGLine& segment : piece.segments)
                OfferCrossing(line, segment, contest);
        else if (!reach.Contains(piece.bounds.MidPt())) // otherwise, the center is meant
            SnapPolyCircleIntersect(piece.bounds, {{line}, {}}, contest);
}

// Changes the point only on success. If the context gives up, the crossings found so far are
// dropped.
bool IntersectionSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    Gathering near(db, point);
    for (const TGObject* object : SnapObjectsNear(db, near.Area(), context)) {
        if (GivesUp(context))
            return false;
        near.Add(*object);
    }
    std::shared_ptr<TGLayer> layer;
    for (TGLayerIterator layers(db, false, SnappableLayers); layers.Next(layer);)
        for (const TGObjectList& referenced : GetRefListsForLayer(db, layer))
            near.AddItemsToSnapList(ObjectsNear(db, referenced, near.Area()));

    TGPoint out;
    double best = kNothingFound;
    // Objects are gathered by kGatherReach, but a crossing counts only within the user's snap
    // aperture.
    const SnapContest contest{kMeasureBoth, point, out, best,
                              SquareAround(point, SnapReach(db, TGUserDefaults::SnapAperture()))};
    const std::vector<Piece>& pieces = near.Pieces();
    // Starting at i + 1 takes each pair once and no piece with itself.
    for (std::size_t i = 0; i < pieces.size(); ++i)
        for (std::size_t j = i + 1; j < pieces.size(); ++j) {
            if (GivesUp(context))
                return false;
            OfferCrossings(pieces[i], pieces[j], contest);
        }
    if (best == kNothingFound)
        return false;
    point = out;
    return true;
}
