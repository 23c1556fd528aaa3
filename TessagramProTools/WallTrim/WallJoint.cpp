/*
 * Works out how lines in a fence must be shortened, extended, cut or joined to form a tidy wall
 * joint, and returns the result as data. TrimWalls passes up to three lines straight to a
 * WallTrimmer; for more, TrimClosedWalls first sets closed wall ends aside and translates the
 * indexes back afterwards. The trimmer notes which ends of a line are inside the fence, and the
 * number of lines together with these flags selects a handler. Handlers look for geometry with
 * Meet and Joined and record changes with MoveEnd, Split and Join, which also feed the counters
 * behind the outcome.
 */
#include "TessagramProTools/WallTrim/WallJoint.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Geometry/WallHeal.h"

#include <algorithm>

namespace {

/// A point on the border is inside.
bool Holds(const TGPolygonRef& fence, const TGPoint& point)
{
    constexpr double kRounding = 1e-6;
    if (fence.Contains(point))
        return true;
    for (int side = 0; side < fence.LastIndex(); ++side)
        if (fence.GetEdge(side).HitTest(point, kRounding))
            return true;
    return false;
}

// Inside and Outside tell the ends apart only if Ends is true. For a line entirely within the
// fence, Inside gives p1 and Outside p2; for one that crosses, it is the other way round.
struct Line : TGLine
{
    bool startIsIn, endIsIn;
    bool isDone = false;

    bool Crosses() const { return !startIsIn && !endIsIn; }
    bool IsWithin() const { return startIsIn && endIsIn; }
    bool Ends() const { return startIsIn != endIsIn; }
    TGPoint Inside() const { return startIsIn ? p1 : p2; }
    TGPoint Outside() const { return startIsIn ? p2 : p1; }
    // Measured from outside to inside, so it doesn't matter from which end the line was drawn.
    double InwardAngle() const { return GetAngle(Outside(), Inside()); }
};

// Turns one set of lines into one joint. Trim can be called once, since it moves the result out. A
// place is an index that means the same line in mLines and in mJoint.lines.
class WallTrimmer
{
public:
    WallTrimmer(const std::vector<TGLine>& lines, const TGPolygonRef& fence, double radius)
        : mFence(fence), mRadius(radius)
    {
        for (const TGLine& line : lines)
            mLines.push_back({line, Holds(fence, line.p1), Holds(fence, line.p2)});
        mJoint.lines.resize(lines.size());
    }

    WallJoint Trim()
    {
        switch (mLines.size()) {
        case 0:
        case 1:
            break;
        case 2:
            HandleTwoLines();
            break;
        case 3:
            HandleThreeLines();
            break;
        case 4:
            HandleFourLines();
            break;
        default:
            HandleMultiLines();
        }
        // Closing outranks the counts. A tie counts as trimmed: if one line of a corner is
        // shortened and the other extended, 1 < 1 is false.
        if (mCloses)
            mJoint.outcome = WallJoint::Outcome::closed;
        else if (mSnips + mExtends > 0)
            mJoint.outcome = mSnips < mExtends ? WallJoint::Outcome::extended : WallJoint::Outcome::trimmed;
        return std::move(mJoint);
    }

private:
    using Places = std::vector<size_t>;

    // Functions that examine the lines

    template <typename Test>
    Places Those(Test test) const
    {
        Places places;
        for (size_t place = 0; place < mLines.size(); ++place)
            if (std::invoke(test, mLines[place]))
                places.push_back(place);
        return places;
    }

    /// Returns the intersection of the infinite lines, if it is inside the fence.
    std::optional<TGPoint> Meet(size_t a, size_t b) const
    {
        TGPoint crossing;
        // The crossing may be beyond the ends of the lines, which is how short lines get extended.
        // The fence limits how far.
        const bool good = Intersection(mLines[a].p1, mLines[a].p2, mLines[b].p1, mLines[b].p2, crossing) &&
                          Holds(mFence, crossing);
        return good ? std::optional(crossing) : std::nullopt;
    }

    std::optional<TGLine> Joined(size_t a, size_t b) const
    {
        TGLine whole;
        const bool canJoin =
            CanJoinLine(mLines[a].p1, mLines[a].p2, mLines[b].p1, mLines[b].p2, whole.p1, whole.p2);
        return canJoin ? std::optional(whole) : std::nullopt;
    }

    static bool OnSameSide(const TGPoint& from, const TGPoint& to, const TGPoint& a, const TGPoint& b)
    {
        return GetDirection(from, to, a) == GetDirection(from, to, b);
    }

    // Functions that change the lines

    void Mark(const TGPoint& point) { mJoint.marks.push_back(point); }

    // Records the result of a line. Pieces without length are dropped, so a line cut right at its
    // end keeps one piece, and a line with no pieces left is deleted. The coordinates in mLines
    // don't change here, so later steps still see the original line.
    void Become(size_t place, std::vector<TGLine> pieces)
    {
        std::erase_if(pieces, [](const TGLine& piece) { return AlmostEqualPt(piece.p1, piece.p2); });
        mJoint.lines[place].pieces = std::move(pieces);
        mLines[place].isDone = true;
    }

    // For a line from 0 to 10, a new end at 8 is a snip and one at 12 an extension.
    void CountCut(size_t place, const TGPoint& end)
    {
        ++(PtinLine(mLines[place].p1, mLines[place].p2, end) ? mSnips : mExtends);
    }

    // Moves the end that is in the fence and keeps the direction of the line. If both ends are
    // inside, p1 moves.
    void MoveEnd(size_t place, const TGPoint& to)
    {
        Line& line = mLines[place];
        // Done even if the end is already in place. The pieces then stay without a value, so the
        // line isn't replaced by its own copy.
        line.isDone = true;
        if (AlmostEqualPt(line.Inside(), to))
            return;
        CountCut(place, to);
        Become(place, {line.startIsIn ? TGLine(to, line.p2) : TGLine(line.p1, to)});
    }

    void MoveEndAndMark(size_t place, const TGPoint& to)
    {
        MoveEnd(place, to);
        Mark(to);
    }

    /// Removes the part between the two cuts.
    void Split(size_t place, const TGPoint& a, const TGPoint& b)
    {
        // The cuts may come in either order: a line from 0 to 10 cut at 6 and 4 leaves 0 to 4 and
        // 6 to 10. Equal cuts break the line without a gap and count as one snip.
        const TGLine line = mLines[place];
        mSnips += a == b ? 1 : 2;
        Become(place, {{line.p1, NearestPt(line.p1, a, b)}, {NearestPt(line.p2, a, b), line.p2}});
    }

    // The whole goes to `place`; `other` is deleted and listed in `joined`, so that its layer and
    // arrows can still be looked up.
    void Join(size_t place, size_t other, const TGLine& whole)
    {
        const TGPoint a = mLines[place].Inside(), b = mLines[other].Inside();
        // After a first join, Inside gives an outer end of the whole, where nothing was changed,
        // so it is marked only once.
        if (mJoint.lines[place].joined.empty())
            Mark(a);
        if (!SimilarPt(nullptr, a, b))
            Mark(b);
        Become(other, {});
        Become(place, {whole});
        mJoint.lines[place].joined.push_back(other);
        // The next line is then joined to the whole.
        mLines[place].p1 = whole.p1;
        mLines[place].p2 = whole.p2;
        mCloses = true;
    }

    // The line at `place` goes on growing in the inner loop: three pieces of one face become one
    // line with two entries in `joined`.
    void JoinAllOnOneLine()
    {
        for (size_t place = 0; place < mLines.size(); ++place) {
            if (mLines[place].isDone)
                continue;
            // Taken before the inner loop, because Join changes p1 and p2 of this line. The cross
            // product with a unit vector is the distance from the line, so lines that start more
            // than 1 unit beside it are skipped without trying Joined.
            const TGPoint start = mLines[place].p1, along = mLines[place].Delta().Normalized();
            for (size_t other = 0; other < mLines.size(); ++other) {
                if (other == place || mLines[other].isDone ||
                    std::abs(along.Cross(mLines[other].p1 - start)) > 1)
                    continue;
                if (const auto whole = Joined(place, other))
                    Join(place, other, *whole);
            }
        }
    }

    struct Tangents
    {
        TGPoint first, second;
    };

    /// Places an arc in the corner between the lines to both ends.
    std::optional<Tangents> RoundCorner(const TGPoint& end, const TGPoint& corner, const TGPoint& otherEnd,
                                        size_t model)
    {
        // The first tangent point is on the line toward `end`, the second on the one toward
        // `otherEnd`. If no arc is found, none is recorded and the callers keep the square corner.
        aAuxPolySet rounding;
        rounding.mOnPaperRad = mRadius;
        Tangents tangents;
        TGPoint centre;
        double start = 0, middle = 0, last = 0, radius = 0;
        if (!rounding.GetArcAngles(nullptr, end, corner, otherEnd, centre, tangents.first, tangents.second,
                                   start, middle, last, radius))
            return {};
        // The model is an index among the trimmer's own lines, which AmongAll translates later.
        mJoint.arcs.push_back({model, centre, radius, start, GetDeltaAngle(start, last)});
        return tangents;
    }

    /// Ends one side of a wall on a face, with an arc toward this end of the face. Returns where the face is
    /// to be cut.
    TGPoint EndWithArc(size_t side, const TGPoint& faceEnd, const TGPoint& corner, size_t model)
    {
        const auto tangents = RoundCorner(faceEnd, corner, mLines[side].Outside(), model);
        if (tangents)
            Mark(tangents->first);
        MoveEndAndMark(side, tangents ? tangents->second : corner);
        return tangents ? tangents->first : corner;
    }

    /// Ends a wall on a face, which is opened between the wall's sides.
    void EndWallOnFace(size_t face, size_t side, size_t otherSide, bool arcsLikeFace)
    {
        // Meet is used without a check here, so callers must already have found both intersections
        // in the fence.
        const TGPoint corner = *Meet(face, side), otherCorner = *Meet(face, otherSide);
        if (mRadius <= 0) {
            MoveEndAndMark(side, corner);
            MoveEndAndMark(otherSide, otherCorner);
            return Split(face, corner, otherCorner);
        }
        TGPoint end = mLines[face].p1, otherEnd = mLines[face].p2;
        // Each arc must turn away from the other side of the wall. If `end` is on the same side as
        // the other corner, it is the wrong end of the face. For a face from 0 to 100, square
        // sides at 40 and 60 and arcs of radius 5, the cuts are 35 and 65, which leaves 0 to 35
        // and 65 to 100.
        if (OnSameSide(mLines[side].Outside(), corner, end, otherCorner))
            std::swap(end, otherEnd);
        const TGPoint cut = EndWithArc(side, end, corner, arcsLikeFace ? face : side);
        const TGPoint otherCut =
            EndWithArc(otherSide, otherEnd, otherCorner, arcsLikeFace ? face : otherSide);
        Split(face, cut, otherCut);
    }

    // The edge itself stays as it is, and so do lines that don't meet it inside the fence.
    void TrimAllTo(size_t edge, bool alsoWithin)
    {
        for (size_t place = 0; place < mLines.size(); ++place) {
            if (place == edge || (!alsoWithin && mLines[place].IsWithin()))
                continue;
            if (const auto crossing = Meet(place, edge))
                MoveEndAndMark(place, *crossing);
        }
    }

    // Two lines

    void HandleTwoLines()
    {
        // A line that ends in the fence goes to the crossing. A line that passes through is cut
        // only if the other one does too, so the through line of a T stays whole.
        if (const auto crossing = Meet(0, 1)) {
            for (const size_t place : {0, 1}) {
                if (mLines[place].Ends())
                    MoveEnd(place, *crossing);
                else if (mLines[0].Crosses() && mLines[1].Crosses())
                    Split(place, *crossing, *crossing);
            }
            Mark(*crossing);
        } else if (mLines[0].Ends() && mLines[1].Ends()) {
            // Lines that don't meet are either two parts of one line, or are treated as the sides
            // of a wall that needs a cap.
            if (const auto whole = Joined(0, 1))
                Join(0, 1, *whole);
            else
                AddEndCap();
        }
    }

    /// Perpendicular to the wall, at the end of its longer side.
    void AddEndCap()
    {
        const Line &a = mLines[0], &b = mLines[1];
        TGLine cap(a.Inside(), b.Inside());
        // Lines that aren't parallel, or that come from opposite directions, get a cap straight
        // from end to end.
        if (Parallel(a.Outside(), a.Inside(), b.Outside(), b.Inside()) &&
            OnSameSide(a.Inside(), b.Inside(), a.Outside(), b.Outside())) {
            // If `a` ends at 10 and `b` at 12, the foot of a's end is on `b`, so `b` is longer and
            // `a` is extended to 12. If the foot misses `b`, then `b` is extended to it.
            const TGPoint foot = b.PerpendicularPt(a.Inside());
            if (PtinLine(b.p1, b.p2, foot))
                cap.p1 = a.PerpendicularPt(b.Inside());
            else
                cap.p2 = foot;
        }
        MoveEndAndMark(0, cap.p1);
        MoveEndAndMark(1, cap.p2);
        std::vector<TGLine> pieces = mJoint.lines[0].pieces.value_or(std::vector<TGLine>{a});
        pieces.push_back(cap);
        Become(0, pieces);
        mCloses = true;
    }

    // Three lines

    void HandleThreeLines()
    {
        // The last two cases leave exactly two lines that end in the fence, which their handlers
        // rely on. Other mixes change nothing.
        const Places crossing = Those(&Line::Crosses), within = Those(&Line::IsWithin);
        if (crossing.size() == 3)
            OpenLineInWall();
        else if (crossing.size() == 1 && within.empty())
            EndWallOnLine(crossing[0]);
        else if (crossing.empty() && within.size() == 1)
            ChangeEndCap();
    }

    /// Calls `act` for the first of three lines that intersects both others.
    template <typename Act>
    void ForTheOneThatMeetsBoth(Act act)
    {
        // The first index is the line that is tried, the others are its partners. If no line meets
        // both others, `act` isn't called and nothing is marked.
        constexpr size_t kOrders[][3] = {{0, 1, 2}, {1, 0, 2}, {2, 0, 1}};
        for (const auto& [place, a, b] : kOrders) {
            const auto first = Meet(place, a), second = Meet(place, b);
            if (!first || !second)
                continue;
            act(place, a, b, TGLine(*first, *second));
            Mark(*first);
            Mark(*second);
            return;
        }
    }

    void OpenLineInWall()
    {
        // Parallel faces don't meet each other, so the line that meets both others runs across the
        // wall. Its part between the faces is removed.
        ForTheOneThatMeetsBoth(
            [this](size_t line, size_t, size_t, const TGLine& gap) { Split(line, gap.p1, gap.p2); });
    }

    void EndWallOnLine(size_t line)
    {
        // These are two places, as one line crosses and none is within. If they are parts of one
        // line, they are joined across the crossing line, which stays whole.
        const Places sides = Those(&Line::Ends);
        if (const auto whole = Joined(sides[0], sides[1]))
            return Join(sides[0], sides[1], *whole);
        const auto corner = Meet(line, sides[0]), otherCorner = Meet(line, sides[1]);
        // The line is opened only if both sides come from the same direction. Otherwise each side
        // that meets it is trimmed by itself and the line stays closed.
        if (corner && otherCorner &&
            OnSameSide(mLines[line].p1, mLines[line].p2, mLines[sides[0]].Outside(),
                       mLines[sides[1]].Outside()))
            return EndWallOnFace(line, sides[0], sides[1], false);
        if (corner)
            MoveEndAndMark(sides[0], *corner);
        if (otherCorner)
            MoveEndAndMark(sides[1], *otherCorner);
    }

    /// Removes the line that closes a wall if it fits, and otherwise makes it fit.
    void ChangeEndCap()
    {
        ForTheOneThatMeetsBoth([this](size_t cap, size_t a, size_t b, const TGLine& place) {
            if (ClosesWall(mLines[cap], {mLines[a], mLines[b]},
                           [this](const TGPoint& point) { return Holds(mFence, point); })) {
                // The sides don't change here, so without this count the outcome would stay at
                // none.
                ++mSnips;
                return Become(cap, {});
            }
            // The ends of the cap count along with those of the sides. A cap that is too long at
            // both ends, with sides that are too short, makes 2 snips and 2 extensions, which is
            // reported as trimmed.
            CountCut(cap, place.p1);
            CountCut(cap, place.p2);
            Become(cap, {place});
            MoveEnd(a, place.p1);
            MoveEnd(b, place.p2);
        });
    }

    // Four lines

    void HandleFourLines()
    {
        // With one line through, lines entirely within stay as they are. If all four lines end in
        // the fence, the attempts run until one succeeds. JoinWalls must come first, because
        // CloseOrOpenFace would take one of its pairs for a broken face.
        const Places crossing = Those(&Line::Crosses), within = Those(&Line::IsWithin);
        if (crossing.size() == 1)
            TrimAllTo(crossing[0], false);
        else if (crossing.size() == 4)
            OpenCrossing();
        else if (crossing.size() == 2 && within.empty())
            EndWallOnWall(crossing, Those(&Line::Ends));
        else if (crossing.empty() && within.empty() && !JoinWalls() && !CloseOrOpenFace())
            TrimCorner();
    }

    bool JoinWalls()
    {
        // The three ways to divide four lines into two pairs. Both pairs must fit before either is
        // joined.
        constexpr size_t kPairs[][4] = {{0, 1, 2, 3}, {0, 2, 1, 3}, {1, 2, 0, 3}};
        for (const auto& [a, b, c, d] : kPairs) {
            const auto first = Joined(a, b), second = Joined(c, d);
            if (!first || !second)
                continue;
            Join(a, b, *first);
            Join(c, d, *second);
            return true;
        }
        return false;
    }

    /// The face of a wall, in two pieces, and the sides of another wall.
    struct OpenFace
    {
        size_t piece, otherPiece, side, otherSide;
    };

    bool CloseOrOpenFace()
    {
        // The six choices of two lines as the pieces of the face. The first two that can be joined
        // decide.
        constexpr OpenFace kFaces[] = {{0, 1, 2, 3}, {0, 2, 1, 3}, {0, 3, 1, 2},
                                       {1, 2, 0, 3}, {1, 3, 0, 2}, {2, 3, 0, 1}};
        for (const OpenFace& face : kFaces) {
            const auto whole = Joined(face.piece, face.otherPiece);
            if (!whole)
                continue;
            // A clean opening is closed and the sides of the other wall stay. Anything else is
            // trimmed into an opening.
            if (IsCleanlyOpen(face))
                Join(face.piece, face.otherPiece, *whole);
            else
                CutFaceAtWall(face);
            return true;
        }
        return false;
    }

    // `face` is a copy, so its sides can be swapped to put each with the nearer piece. The opening
    // is clean if sides and pieces end at common corners and the pieces don't overlap: measured
    // from the outer end of `piece`, inner ends at 40 and 60 pass, 60 and 40 don't.
    bool IsCleanlyOpen(OpenFace face) const
    {
        const Line &piece = mLines[face.piece], &otherPiece = mLines[face.otherPiece];
        if (LineLength(piece.Inside(), mLines[face.side].Inside()) >
            LineLength(piece.Inside(), mLines[face.otherSide].Inside()))
            std::swap(face.side, face.otherSide);
        const auto meetsWithEnds = [this](size_t a, size_t b) {
            const auto corner = Meet(a, b);
            return corner && AlmostEqualPt(mLines[a].Inside(), *corner) &&
                   AlmostEqualPt(mLines[b].Inside(), *corner);
        };
        return meetsWithEnds(face.piece, face.side) && meetsWithEnds(face.otherPiece, face.otherSide) &&
               LineLength(piece.Outside(), piece.Inside()) < LineLength(piece.Outside(), otherPiece.Inside());
    }

    void CutFaceAtWall(const OpenFace& face)
    {
        auto corner = Meet(face.piece, face.side), otherCorner = Meet(face.otherPiece, face.otherSide);
        const TGPoint outside = mLines[face.piece].Outside();
        // The sides may be paired with the wrong pieces. If, seen from the outer end of `piece`,
        // its corner is at 60 and the other at 40, the pieces trade corners: `piece` ends at 40
        // and the other one at 60. The sides keep theirs.
        const bool isCrosswise =
            corner && otherCorner && LineLength(outside, *corner) > LineLength(outside, *otherCorner);
        if (corner) {
            MoveEnd(isCrosswise ? face.otherPiece : face.piece, *corner);
            MoveEndAndMark(face.side, *corner);
        }
        if (otherCorner) {
            MoveEnd(isCrosswise ? face.piece : face.otherPiece, *otherCorner);
            MoveEndAndMark(face.otherSide, *otherCorner);
        }
    }

    /// Whether both lines enter the fence in the same direction, as the sides of a wall do.
    bool AreOneWall(size_t a, size_t b) const
    {
        constexpr double kDegrees = 2;
        return std::abs(GetDeltaAngle(mLines[a].InwardAngle(), mLines[b].InwardAngle())) < kDegrees;
    }

    void TrimCorner()
    {
        // The first pairing in which both pairs run alike is used. If there is none, nothing
        // changes.
        constexpr size_t kPairs[][4] = {{0, 1, 2, 3}, {0, 3, 1, 2}, {0, 2, 1, 3}};
        for (const auto& [a, b, c, d] : kPairs) {
            if (AreOneWall(a, b) && AreOneWall(c, d))
                return TrimCorner(a, b, c, d);
        }
    }

    void TrimCorner(size_t a, size_t b, size_t c, size_t d)
    {
        // All four intersections must be in the fence, as it isn't known yet which two are the
        // corners.
        const auto ac = Meet(a, c), ad = Meet(a, d), bc = Meet(b, c), bd = Meet(b, d);
        if (!ac || !ad || !bc || !bd)
            return;
        const TGPoint outA = mLines[a].Outside(), outC = mLines[c].Outside();
        // A face is an outer one if its partner lies toward the outer end of the other wall. Outer
        // meets outer, inner meets inner. Let `a` be at y = 0 and `b` at y = 10, coming from x =
        // 0, and `c` at x = 50 and `d` at x = 60, coming from y = 100. Then `a` is outer but `c`
        // is inner, the flag is false, and the corners are (60, 0) for `a` and `d` and (50, 10)
        // for `b` and `c`.
        const bool isOuter = OnSameSide(outA, *ac, *bc, outC) == OnSameSide(outC, *ac, outA, *ad);
        // Two lines share each corner, so it is marked only with `a` and `b`.
        MoveEndAndMark(a, isOuter ? *ac : *ad);
        MoveEndAndMark(b, isOuter ? *bd : *bc);
        MoveEnd(c, isOuter ? *ac : *bc);
        MoveEnd(d, isOuter ? *bd : *ad);
    }

    /// The far face of the wall stays complete.
    void EndWallOnWall(const Places& faces, const Places& sides)
    {
        // Two parts of one line are joined across the wall, and both faces stay whole.
        if (const auto whole = Joined(sides[0], sides[1]))
            return Join(sides[0], sides[1], *whole);
        int firstIsNearer = 0;
        for (const size_t side : sides) {
            const auto first = Meet(side, faces[0]), second = Meet(side, faces[1]);
            if (!first || !second)
                return;
            const TGPoint outside = mLines[side].Outside();
            firstIsNearer += LineLength(outside, *first) < LineLength(outside, *second);
        }
        // With 2, both sides reach faces[0] first, so that one is opened; with 0 it is faces[1].
        // With 1, the sides come from opposite directions and nothing changes.
        if (firstIsNearer != 1)
            EndWallOnFace(faces[firstIsNearer == 2 ? 0 : 1], sides[0], sides[1], true);
    }

    // Two walls that cross

    /// One of the two intersections of a line with the other wall. The one closer to the line's start comes
    /// first.
    struct Cut
    {
        size_t other;
        TGPoint point;
    };
    using Cuts = std::array<Cut, 2>;

    std::optional<Cuts> CutsOf(size_t place) const
    {
        constexpr size_t kWalls[4][3][2] = {{{1, 2}, {2, 3}, {1, 3}},
                                            {{0, 2}, {0, 3}, {2, 3}},
                                            {{0, 1}, {0, 3}, {1, 3}},
                                            {{0, 1}, {0, 2}, {1, 2}}};
        for (const auto& [a, b] : kWalls[place]) {
            const auto first = Meet(place, a), second = Meet(place, b);
            if (!first || !second)
                continue;
            Cuts cuts{{{a, *first}, {b, *second}}};
            // RoundCrossing relies on this order: p1 is beyond the first cut and p2 beyond the
            // second.
            if (LineLength(mLines[place].p1, *first) > LineLength(mLines[place].p1, *second))
                std::swap(cuts[0], cuts[1]);
            return cuts;
        }
        return {};
    }

    void OpenCrossing()
    {
        std::array<std::optional<Cuts>, 4> cuts;
        for (size_t place = 0; place < 4; ++place)
            cuts[place] = CutsOf(place);
        // Rounding moves the cuts from the corners to the tangent points, so it must come before
        // the splits. At square corners with arcs of radius 5, cuts at 40 and 60 become 35 and 65.
        if (mRadius > 0 && std::ranges::all_of(cuts, [](const auto& each) { return each.has_value(); }))
            RoundCrossing(cuts);
        for (size_t place = 0; place < 4; ++place) {
            if (!cuts[place])
                continue;
            const auto& [first, second] = *cuts[place];
            Split(place, first.point, second.point);
            Mark(first.point);
            Mark(second.point);
        }
    }

    /// Only if all four lines agree on which lines form a wall.
    void RoundCrossing(std::array<std::optional<Cuts>, 4>& cuts)
    {
        struct Corner
        {
            size_t line, cut, otherLine, otherCut;
        };
        // Collected in full before the first arc is made, so that lines that disagree leave cuts
        // and arcs untouched.
        std::vector<Corner> corners;
        for (size_t line = 0; line < 4; ++line)
            for (const size_t cut : {0, 1}) {
                const size_t other = (*cuts[line])[cut].other;
                const Cuts& back = *cuts[other];
                if (back[0].other != line && back[1].other != line)
                    return;
                // Both lines of a corner report it. Keeping the report of the lower index leaves
                // four corners out of eight.
                if (line < other)
                    corners.push_back({line, cut, other, back[0].other == line ? size_t(0) : 1});
            }
        const auto endBeyond = [this](size_t line, size_t cut) {
            return cut == 0 ? mLines[line].p1 : mLines[line].p2;
        };
        for (const auto& [line, cut, otherLine, otherCut] : corners) {
            // These refer into `cuts`, so the tangent points become the new cuts. Each cut belongs
            // to one corner, and without an arc it stays there.
            TGPoint &first = (*cuts[line])[cut].point, &second = (*cuts[otherLine])[otherCut].point;
            if (const auto tangents =
                    RoundCorner(endBeyond(line, cut), first, endBeyond(otherLine, otherCut), 0)) {
                first = tangents->first;
                second = tangents->second;
            }
        }
    }

    // More lines

    void HandleMultiLines()
    {
        const Places crossing = Those(&Line::Crosses);
        const bool areFive = mLines.size() == 5;
        // Several lines through the fence give no single edge to trim to. Five lines need exactly
        // one.
        if (crossing.size() > 1 || (areFive && crossing.empty()))
            return;
        // The edge to trim to must not be joined to another line.
        if (!crossing.empty())
            mLines[crossing[0]].isDone = true;
        // Five lines are joined where possible, and trimmed to the edge only if nothing was
        // joined. More than five are trimmed if there is an edge and joined if there is none.
        if (areFive || crossing.empty())
            JoinAllOnOneLine();
        if (!crossing.empty() && !mCloses)
            TrimAllTo(crossing[0], areFive);
    }

    std::vector<Line> mLines;
    const TGPolygonRef mFence;
    const double mRadius;
    WallJoint mJoint;
    int mSnips = 0, mExtends = 0;
    bool mCloses = false; ///< lines were joined, or a wall's end was closed
};

/// Converts the joint of some lines to a joint of all lines. `places` contains the indexes of the former.
WallJoint AmongAll(WallJoint joint, const std::vector<size_t>& places, size_t count)
{
    // Lines that aren't in `places` keep an empty entry, which means unchanged. With places {0, 1,
    // 3, 4}, index 2 becomes 3.
    std::vector<WallLine> lines(count);
    for (size_t index = 0; index < places.size(); ++index) {
        for (size_t& other : joint.lines[index].joined)
            other = places[other];
        lines[places[index]] = std::move(joint.lines[index]);
    }
    joint.lines = std::move(lines);
    for (WallArc& arc : joint.arcs)
        arc.model = places[arc.model];
    return joint;
}

/// Whether the joint opens this end of a wall: a side of the wall has changed, or a corner of the joint is on
/// the end. Otherwise the wall only happens to be inside the fence.
bool IsOpened(const TGLine& end, const std::vector<TGLine>& lines, const WallJoint& joint)
{
    const auto liesOnEnd = [&](const TGPoint& point) { return NearlyEqualPt(end.NearestPt(point), point); };
    for (size_t place = 0; place < lines.size(); ++place)
        if (joint.lines[place].pieces && (liesOnEnd(lines[place].p1) || liesOnEnd(lines[place].p2)))
            return true;
    return std::ranges::any_of(joint.marks, liesOnEnd);
}

/// Joins walls with closed ends as if these were open.
WallJoint TrimClosedWalls(const std::vector<TGLine>& lines, const TGPolygonRef& fence, double radius)
{
    // The trimmer chooses by the number of lines, so it gets the sides alone: a T with one closed
    // end has five lines and is handled as four.
    std::vector<TGLine> sides;
    std::vector<size_t> places, ends;
    for (size_t place = 0; place < lines.size(); ++place) {
        const bool isEnd =
            ClosesWall(lines[place], lines, [&](const TGPoint& point) { return Holds(fence, point); });
        (isEnd ? ends : places).push_back(place);
        if (!isEnd)
            sides.push_back(lines[place]);
    }
    WallJoint joint = AmongAll(WallTrimmer(sides, fence, radius).Trim(), places, lines.size());
    // All ends are judged before the first is deleted. A deleted end has a value in `pieces` too,
    // so IsOpened would take it for a changed side of another end that touches it.
    std::erase_if(ends, [&](size_t end) { return !IsOpened(lines[end], lines, joint); });
    for (const size_t end : ends)
        if (joint.outcome != WallJoint::Outcome::none)
            joint.lines[end].pieces.emplace();
    return joint;
}

} // namespace

bool ReachesInto(const TGPolygonRef& fence, const TGLine& line)
{
    if (Holds(fence, line.p1) || Holds(fence, line.p2))
        return true;
    // With both ends outside, the line can only reach in by crossing an edge.
    for (int side = 0; side < fence.LastIndex(); ++side) {
        const auto [from, to] = fence.GetEdge(side);
        if (LineCrossesLine(line.p1, line.p2, from, to))
            return true;
    }
    return false;
}

WallJoint TrimWalls(const std::vector<TGLine>& lines, const TGPolygonRef& fence, double radius)
{
    if (lines.size() > kMostWallLines) {
        WallJoint none;
        // Callers look up lines by index, so even an untouched joint needs an entry for each.
        none.lines.resize(lines.size());
        return none;
    }
    // One of three lines may be the end of a wall that is to be adjusted or removed.
    return lines.size() > 3 ? TrimClosedWalls(lines, fence, radius)
                            : WallTrimmer(lines, fence, radius).Trim();
}
