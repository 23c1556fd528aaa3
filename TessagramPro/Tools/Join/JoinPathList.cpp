/*
 * Builds the chains at both ends of the picked object. The constructor indexes the ends of all
 * candidates once, starts a chain with each object found at an end, and lets Extend follow it from
 * open point to open point. All chains share the `isUsed` marks in the index, which keep an object
 * out of a second chain, so the order of these steps decides which chain gets it.
 */
#include "TessagramPro/Tools/Join/JoinPathList.h"

#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "Tessagramdb/DB/TGDB.h"

#include <algorithm>
#include <cmath>

namespace {

/// Finds the ends of joinable objects by their position. Without it, a chain of a thousand objects would
/// search the whole drawing a thousand times.
class EndIndex
{
public:
    EndIndex(TGPtr<TGDB> db, const TGObjectSpec& picked)
    {
        for (TGObjectIterator objects(db, false, AllJoinableObjs, RequestedLayers); objects.Prev();) {
            TGLine ends;
            GetFirstLastPts(*objects.Object(), ends.p1, ends.p2);
            // An object whose own ends practically coincide has no far end at which a chain could
            // continue.
            if (!CanJoinTwo(picked, objects.Spec()) || !AboveMinimumJoinLength(ends.p1, ends.p2))
                continue;
            // Both ends refer to the place that the candidate takes just below, so they must be
            // added before it.
            for (const TGPoint& end : {ends.p1, ends.p2})
                mEnds.push_back({CellOf(end), mCandidates.size()});
            mCandidates.push_back({objects.Spec(), ends});
        }
        // At relies on this order for its binary search. Nothing is added afterwards, so the
        // pointers that At returns stay valid as long as the index.
        std::ranges::sort(mEnds);
    }

    struct Candidate
    {
        TGObjectSpec spec;
        TGLine ends;
        bool isUsed = false;

        bool BeginsAt(TGPoint point) const { return !AboveMinimumJoinLength(ends.p1, point); }
        PathObj From(TGPoint point) const
        {
            return {spec, ends.p1, ends.p2, BeginsAt(point) ? ends.p2 : ends.p1};
        }
    };
    /// Returns the objects with an end at the point that aren't in a chain yet, from front to back.
    std::vector<Candidate*> At(TGPoint point)
    {
        std::vector<size_t> found;
        const auto [h, v] = CellOf(point);
        // Ends that touch can lie in neighbouring cells: 4.9 falls in cell 9 and 5.1 in cell 10.
        // The search therefore covers three by three cells and then checks the real distance.
        for (qint64 column = h - 1; column <= h + 1; ++column) {
            // Ends are sorted by column, then row, so the three rows of a column follow each other
            // and need only one search. Index 0 makes this the lowest possible entry of its cell.
            const auto first = std::ranges::lower_bound(mEnds, End{{column, v - 1}, 0});
            for (auto end = first; end != mEnds.end() && end->first <= Cell(column, v + 1); ++end) {
                const Candidate& candidate = mCandidates[end->second];
                if (!candidate.isUsed &&
                    (candidate.BeginsAt(point) || !AboveMinimumJoinLength(candidate.ends.p2, point)))
                    found.push_back(end->second);
            }
        }
        // An object with both ends in these cells is found twice, and Extend would mistake that
        // for a branch. Sorting also restores the order in which the candidates were collected.
        std::ranges::sort(found);
        const auto repeated = std::ranges::unique(found);
        found.erase(repeated.begin(), repeated.end());
        std::vector<Candidate*> candidates;
        for (const size_t index : found)
            candidates.push_back(&mCandidates[index]);
        return candidates;
    }

private:
    using Cell = std::pair<qint64, qint64>;
    using End = std::pair<Cell, size_t>;

    /// Cells are as wide as the gap that ends may have.
    static Cell CellOf(TGPoint point)
    {
        // `kSize` must not become smaller than the permitted gap, as only adjacent cells are
        // searched. The limit keeps huge coordinates within the range of qint64, even after adding
        // 1 to a cell.
        constexpr double kSize = 0.5, kFarthest = 1e15;
        const auto place = [=](double coordinate) {
            return qint64(std::floor(std::clamp(coordinate / kSize, -kFarthest, kFarthest)));
        };
        return {place(point.h), place(point.v)};
    }

    std::vector<Candidate> mCandidates;
    std::vector<End> mEnds;
};

// Stops at a loose end, where nothing is found, and at a branch, where several objects are. The
// path must already hold an object. A ring can't keep this going, since each round uses up a
// candidate.
void Extend(EndIndex& index, JoinPath& path)
{
    for (;;) {
        // This must be a copy, since AddToPath may move the objects in memory.
        const TGPoint open = path.Objects().back().openPt;
        const std::vector<EndIndex::Candidate*> next = index.At(open);
        if (next.size() != 1)
            return;
        // The next open point is this object's own far end, where the search would find it again
        // without the mark.
        next.front()->isUsed = true;
        path.AddToPath(next.front()->From(open));
    }
}

} // namespace

JoinPathList::JoinPathList(TGPtr<TGDB> db, const TGObjectSpec& picked, TGPoint click)
{
    EndIndex index(db, picked);
    TGPoint first, last;
    GetFirstLastPts(*picked, first, last);
    const bool startIsNear = NearestPt(click, first, last) == first;
    // The nearer end goes first, so an object that touches both ends belongs to a chain there.
    for (const bool atStart : {startIsNear, !startIsNear}) {
        const TGPoint& end = atStart ? first : last;
        const size_t begun = mPaths.size();
        // All objects at this end are marked before a chain is extended. Otherwise, the first
        // chain could run into an object that should start its own.
        for (EndIndex::Candidate* const candidate : index.At(end)) {
            JoinPath path(atStart ? JoinDir::fromStart : JoinDir::fromEnd);
            path.AddToPath({picked, first, last, end});
            path.AddToPath(candidate->From(end));
            candidate->isUsed = true;
            mPaths.push_back(std::move(path));
        }
        // Chains before `begun` belong to the other end and are already complete.
        for (size_t i = begun; i < mPaths.size(); ++i)
            Extend(index, mPaths[i]);
    }
}
