#include "Tessagramdb/Geometry/WallHeal.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double kSamePlace = 0.001;
constexpr double kSameDirection = kPi / 54000;

bool EqualLinePt(const TGPoint& a, const TGPoint& b)
{
    return EqualTPt(a, b, kSamePlace);
}

bool IsParallel(const TGLine& a, const TGLine& b)
{
    return std::abs(a.Delta().Normalized().Cross(b.Delta().Normalized())) < kSameDirection;
}

/// Returns the line from the first end of either line to the last end of the other.
TGLine Spanning(const TGLine& a, const TGLine& b)
{
    return std::max({a, b, TGLine(a.p1, b.p2), TGLine(b.p1, a.p2)},
                    [](const TGLine& x, const TGLine& y) { return x.Length() < y.Length(); });
}

bool CoLinear(const TGLine& a, const TGLine& b)
{
    const TGLine forth(a.p1, b.p2), back(b.p1, a.p2);
    return SameSlope(a, b) && SameSlope(a, forth.Length() > back.Length() ? forth : back);
}

bool HasEndOn(const TGLine& line, const TGLine& other)
{
    const auto liesOn = [&](const TGPoint& end) { return EqualLinePt(other.NearestPt(end), end); };
    return liesOn(line.p1) || liesOn(line.p2);
}

bool TrimDone(const TGLine& a, const TGLine& b)
{
    return HasEndOn(a, b) && HasEndOn(b, a);
}

TGPoint Crossing(const TGLine& a, const TGLine& b)
{
    TGPoint crossing = a.p1;
    InterSectionReal(a.p1, a.p2, b.p1, b.p2, crossing);
    return crossing;
}

bool Cross(const TGLine& a, const TGLine& b)
{
    TGPoint crossing;
    return LineSegsIntersect(a.p1, a.p2, b.p1, b.p2, crossing);
}

/// A line of the joint. Its ends change during the cleanup.
struct LineData : TGLine
{
    HealedLine* healed;

    void Become(std::vector<TGLine> pieces) const
    {
        std::erase_if(pieces, [](const TGLine& piece) { return EqualLinePt(piece.p1, piece.p2); });
        *healed = std::move(pieces);
    }
    void Replace() const { Become({*this}); }
    void Remove() const { Become({}); }
};

class Joint
{
public:
    Joint(std::vector<LineData> lines, const TGRect& marquee) : mLines(std::move(lines)), mMarquee(marquee)
    {
        RectifyPts();
    }

    void CleanUp()
    {
        const auto reaching =
            size_t(std::ranges::count_if(mLines, [this](const TGLine& line) { return ReachesIn(line); }));
        if (mLines.size() == 2)
            CleanUpTwo(reaching);
        else if (mLines.size() == 3 && SortForParallel())
            CleanUpThree(reaching);
        else if (mLines.size() == 4 && SortIntoPairs())
            CleanUpFour(reaching);
        else if (mLines.size() == 5 && reaching == 4)
            FixWall();
        else if (mLines.size() == 6 && reaching == 6)
            CloseOpening();
        else if (mLines.size() == 8 && reaching == 8 && !CloseOpening())
            PatchX();
    }

private:
    bool Inside(const TGPoint& end) const { return mMarquee.Contains(end); }
    bool ReachesIn(const TGLine& line) const { return Inside(line.p1) || Inside(line.p2); }

    /// Orders the ends of lines: from left to right, downward for vertical lines, and the same for all
    /// parallel lines.
    void RectifyPts()
    {
        for (auto line = mLines.begin(); line != mLines.end(); ++line) {
            const auto model = std::find_if(mLines.begin(), line,
                                            [&](const TGLine& other) { return SameSlope(*line, other); });
            const TGPoint way = line->Delta();
            const double forwards = model != line                  ? way.Dot(model->Delta())
                                    : std::abs(way.h) < kSamePlace ? way.v
                                                                   : way.h;
            if (forwards < 0)
                std::swap(line->p1, line->p2);
        }
    }

    /// Moves the two parallel sides of a wall to the front of three lines.
    bool SortForParallel()
    {
        if (IsParallel(mLines[0], mLines[2]))
            std::swap(mLines[1], mLines[2]);
        else if (IsParallel(mLines[1], mLines[2]))
            std::swap(mLines[0], mLines[2]);
        return IsParallel(mLines[0], mLines[1]);
    }

    /// Sorts four lines so that the first two are parallel, and the last two.
    bool SortIntoPairs()
    {
        if (IsParallel(mLines[0], mLines[2]) && IsParallel(mLines[1], mLines[3]))
            std::swap(mLines[1], mLines[2]);
        else if (IsParallel(mLines[0], mLines[3]) && IsParallel(mLines[1], mLines[2]))
            std::swap(mLines[1], mLines[3]);
        return IsParallel(mLines[0], mLines[1]) && IsParallel(mLines[2], mLines[3]);
    }

    // Recognizing the joint

    void CleanUpTwo(size_t reaching)
    {
        if (CoLinear(mLines[0], mLines[1]))
            JoinLines(mLines[0], mLines[1]);
        else if (reaching > 0 && IsParallel(mLines[0], mLines[1]))
            EndCapLines(mLines[0], mLines[1]);
        else if (reaching > 0 && !TrimDone(mLines[0], mLines[1]))
            TrimLines(mLines[0], mLines[1]);
    }

    void CleanUpThree(size_t reaching)
    {
        if (reaching == 2)
            TrimT(mLines[0], mLines[1], mLines[2]);
        else if (reaching == 0 && !IsParallel(mLines[0], mLines[2]))
            BreakLine(mLines[2], mLines[0], mLines[1]);
    }

    void CleanUpFour(size_t reaching)
    {
        if (reaching == 4)
            TrimOrPatchorJoin();
        else if (reaching == 2)
            TrimT4();
        else if (reaching == 0)
            TrimX();
    }

    /// Joins the first four lines to the two sides of one wall. Returns false if they never were.
    bool JoinSides() const
    {
        for (const auto& [a, b, c, d] :
             {std::array{0, 1, 2, 3}, std::array{0, 2, 1, 3}, std::array{0, 3, 1, 2}}) {
            if (CoLinear(mLines[a], mLines[b]) && CoLinear(mLines[c], mLines[d])) {
                JoinLines(mLines[a], mLines[b]);
                JoinLines(mLines[c], mLines[d]);
                return true;
            }
        }
        return false;
    }

    void TrimOrPatchorJoin()
    {
        if (JoinSides())
            return;
        const bool isSquare = TrimDone(mLines[0], mLines[2]) && TrimDone(mLines[0], mLines[3]) &&
                              TrimDone(mLines[1], mLines[2]) && TrimDone(mLines[1], mLines[3]);
        if (isSquare || IsParallel(mLines[0], mLines[2]))
            return;
        if (CoLinear(mLines[0], mLines[1]))
            PatchT(mLines[0], mLines[1], mLines[2], mLines[3]);
        else if (CoLinear(mLines[2], mLines[3]))
            PatchT(mLines[2], mLines[3], mLines[0], mLines[1]);
        else
            TrimL();
    }

    // Cleaning up each kind of joint

    /// Returns the end with which a wall meets the joint. Of a wall that is completely inside, that is the
    /// end nearer to the joint. Returns null if neither end has both sides inside.
    TGPoint TGLine::*MovedEnd(const TGLine& a, const TGLine& b, const TGPoint& joint) const
    {
        const bool startIsInside = Inside(a.p1) && Inside(b.p1), endIsInside = Inside(a.p2) && Inside(b.p2);
        if (!startIsInside && !endIsInside)
            return nullptr;
        const bool isShort = startIsInside && endIsInside;
        const bool startIsNearer = LineLength(a.p1, joint) < LineLength(a.p2, joint);
        return (isShort ? startIsNearer : startIsInside) ? &TGLine::p1 : &TGLine::p2;
    }

    /// The first piece is extended and keeps its look. The other one is removed.
    static void JoinLines(const LineData& a, const LineData& b)
    {
        const TGLine whole = Spanning(a, b);
        (whole.p1 == a.p1 ? a : b).Become({whole});
        (whole.p1 == a.p1 ? b : a).Remove();
    }

    void TrimLines(LineData& a, LineData& b) const
    {
        if (IsParallel(a, b))
            return;
        const TGPoint corner = Crossing(a, b);
        const bool neitherReachesIn = !ReachesIn(a) && !ReachesIn(b);
        for (LineData* line : {&a, &b}) {
            if (neitherReachesIn)
                (LineLength(line->p1, corner) <= LineLength(line->p2, corner) ? line->p1 : line->p2) = corner;
            else if (Inside(line->p1) != Inside(line->p2))
                (Inside(line->p1) ? line->p1 : line->p2) = corner;
            line->Replace();
        }
    }

    /// Closes the end of a wall at a right angle. If both sides end inside, the longer one keeps its length.
    void EndCapLines(LineData& a, LineData& b) const
    {
        std::vector<TGLine> pieces;
        for (const auto end : {&TGLine::p1, &TGLine::p2}) {
            if (!Inside(a.*end) && !Inside(b.*end))
                continue;
            const bool aIsLonger = (a.*end - b.*end).Dot(a.*end - a.MidPt()) >= 0;
            if (Inside(a.*end) && (aIsLonger || !Inside(b.*end)))
                b.*end = b.PerpendicularPt(a.*end);
            else
                a.*end = a.PerpendicularPt(b.*end);
            pieces.emplace_back(a.*end, b.*end);
        }
        pieces.insert(pieces.begin(), a);
        a.Become(pieces);
        b.Replace();
    }

    /// Whether the line runs from one side of a wall to the other.
    bool RunsAcross(const TGLine& line, const std::vector<TGLine>& lines) const
    {
        const auto liesOnSide = [&](const TGPoint& end) {
            return Inside(end) && std::ranges::any_of(lines, [&](const TGLine& side) {
                       return !(Inside(side.p1) && Inside(side.p2)) && EqualLinePt(side.NearestPt(end), end);
                   });
        };
        return liesOnSide(line.p1) && liesOnSide(line.p2);
    }

    /// Closes the opening left by a deleted door: a gap with a line at each end and, if it had a frame,
    /// another line behind each of them.
    bool CloseOpening()
    {
        constexpr size_t kSides = 4;
        const std::vector<TGLine> lines(mLines.begin(), mLines.end());
        const auto acrossWall = std::ranges::stable_partition(
            mLines, [&](const TGLine& line) { return !RunsAcross(line, lines); });
        if (mLines.size() - acrossWall.size() != kSides || !JoinSides())
            return false;
        std::ranges::for_each(acrossWall, &LineData::Remove);
        return true;
    }

    /// Opens the line between the two sides of a wall.
    static void BreakLine(const LineData& line, const TGLine& side, const TGLine& otherSide)
    {
        TGPoint first = Crossing(side, line), second = Crossing(otherSide, line);
        if (LineLength(second, line.p1) < LineLength(first, line.p1))
            std::swap(first, second);
        line.Become({{line.p1, first}, {second, line.p2}});
    }

    /// A wall ends at a line.
    void TrimT(LineData& a, LineData& b, const LineData& crossed) const
    {
        if (!ReachesIn(a) || !ReachesIn(b))
            return;
        if (CoLinear(a, b))
            return JoinLines(a, b);
        if (IsParallel(a, crossed))
            return;
        const auto moved = MovedEnd(a, b, Crossing(a, crossed));
        if (!moved)
            return;
        for (LineData* side : {&a, &b}) {
            side->*moved = Crossing(*side, crossed);
            side->Replace();
        }
        BreakLine(crossed, a, b);
    }

    /// A wall ends at another, whose far side stays whole.
    void TrimT4()
    {
        if (CoLinear(mLines[0], mLines[1]))
            return JoinLines(mLines[0], mLines[1]);
        if (CoLinear(mLines[2], mLines[3]))
            return JoinLines(mLines[2], mLines[3]);
        if (!ReachesIn(mLines[0]) || !ReachesIn(mLines[1]))
            std::rotate(mLines.begin(), mLines.begin() + 2, mLines.end());
        const auto moved = MovedEnd(mLines[0], mLines[1], Crossing(mLines[0], mLines[2]));
        if (!moved)
            return;
        const TGPoint farEnd = moved == &TGLine::p1 ? mLines[0].p2 : mLines[0].p1;
        const auto distanceTo = [&](const TGLine& side) {
            return LineLength(farEnd, Crossing(mLines[0], side));
        };
        TrimT(mLines[0], mLines[1], distanceTo(mLines[3]) < distanceTo(mLines[2]) ? mLines[3] : mLines[2]);
    }

    /// A side of a wall in two pieces, with another wall at the gap. Closes the gap if it is already trimmed,
    /// and trims it otherwise.
    void PatchT(LineData& piece, LineData& otherPiece, LineData& side, LineData& otherSide) const
    {
        const auto across = [&](const TGLine& line) { return Crossing(line, piece); };
        const bool inOrder = (piece.MidPt() - otherPiece.MidPt()).Dot(across(side) - across(otherSide)) > 0;
        LineData& mate = inOrder ? side : otherSide;
        LineData& otherMate = inOrder ? otherSide : side;
        if (TrimDone(piece, mate) && TrimDone(otherPiece, otherMate))
            return JoinLines(piece, otherPiece);
        TrimLines(piece, mate);
        TrimLines(otherPiece, otherMate);
    }

    /// Two walls make a corner: outer side meets outer side, whichever those are.
    void TrimL()
    {
        const TGPoint joint = Crossing(mLines[0], mLines[2]);
        const auto first = MovedEnd(mLines[0], mLines[1], joint);
        const auto second = MovedEnd(mLines[2], mLines[3], joint);
        if (!first || !second || std::ranges::all_of(mLines, [this](const TGLine& line) {
                return Inside(line.p1) && Inside(line.p2);
            }))
            return;
        const std::vector<LineData> before = mLines;
        for (const auto& [mate, otherMate] : {std::pair(2, 3), std::pair(3, 2)}) {
            mLines[0].*first = mLines[mate].*second = Crossing(before[0], before[mate]);
            mLines[1].*first = mLines[otherMate].*second = Crossing(before[1], before[otherMate]);
            if (!Cross(mLines[0], mLines[otherMate]) && !Cross(mLines[1], mLines[mate]))
                break;
        }
        std::ranges::for_each(mLines, &LineData::Replace);
    }

    void TrimX() const
    {
        if (IsParallel(mLines[0], mLines[2]) || CoLinear(mLines[0], mLines[1]) ||
            CoLinear(mLines[2], mLines[3]))
            return;
        for (const size_t side : {0, 1}) {
            BreakLine(mLines[side], mLines[2], mLines[3]);
            BreakLine(mLines[side + 2], mLines[0], mLines[1]);
        }
    }

    /// Three lines are parallel. Each of the two others forms a corner with the one that ends on it.
    void FixWall()
    {
        const auto parallelsOf = [this](const TGLine& line) {
            return std::ranges::count_if(mLines, [&](const TGLine& other) { return SameSlope(line, other); });
        };
        const auto model = std::ranges::find(mLines, 3, parallelsOf);
        if (model == mLines.end())
            return;
        std::ranges::stable_partition(
            mLines, [line = TGLine(*model)](const TGLine& other) { return SameSlope(line, other); });
        for (LineData* other : {&mLines[3], &mLines[4]}) {
            const auto ending = std::find_if(mLines.begin(), mLines.begin() + 3,
                                             [&](const TGLine& line) { return HasEndOn(line, *other); });
            if (ending != mLines.begin() + 3)
                TrimLines(*other, *ending);
        }
    }

    /// Closes an opened crossing again.
    void PatchX()
    {
        for (auto piece = mLines.begin(); piece != mLines.end(); piece += 2) {
            const auto other = std::find_if(piece + 1, mLines.end(),
                                            [&](const TGLine& line) { return CoLinear(*piece, line); });
            if (other == mLines.end())
                return;
            std::iter_swap(piece + 1, other);
        }
        for (size_t piece = 0; piece < mLines.size(); piece += 2)
            JoinLines(mLines[piece], mLines[piece + 1]);
    }

    std::vector<LineData> mLines;
    const TGRect mMarquee;
};

} // namespace

bool ClosesWall(const TGLine& line, const std::vector<TGLine>& lines,
                const std::function<bool(const TGPoint&)>& isInside)
{
    if (!isInside(line.p1) || !isInside(line.p2))
        return false;
    const auto endsSide = [&](const TGPoint& corner) {
        return std::ranges::any_of(lines, [&](const TGLine& side) {
            return (EqualLinePt(side.p1, corner) && !isInside(side.p2)) ||
                   (EqualLinePt(side.p2, corner) && !isInside(side.p1));
        });
    };
    return endsSide(line.p1) && endsSide(line.p2);
}

bool InOrAcross(const TGLine& line, const TGRect& marquee)
{
    // A line that passes through a rectangle crosses one of its diagonals.
    return marquee.Contains(line.p1) || marquee.Contains(line.p2) ||
           Cross(line, {marquee.TopLeft(), marquee.BottomRight()}) ||
           Cross(line, {marquee.TopRight(), marquee.BottomLeft()});
}

std::vector<HealedLine> CleanUpWalls(const std::vector<TGLine>& lines, const TGRect& marquee)
{
    std::vector<HealedLine> healed(lines.size());
    std::vector<LineData> joint;
    for (size_t index = 0; index < lines.size(); ++index)
        joint.push_back({lines[index], &healed[index]});
    Joint(std::move(joint), marquee).CleanUp();

    // Keep the original directions, so that arrows point the same way as before.
    for (size_t index = 0; index < lines.size(); ++index) {
        if (!healed[index])
            continue;
        for (TGLine& piece : *healed[index]) {
            if (piece.Dot(lines[index]) < 0)
                std::swap(piece.p1, piece.p2);
        }
    }
    return healed;
}
