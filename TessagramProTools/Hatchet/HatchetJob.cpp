/*
 * Works out what a click does to one line, without changing the drawing. Places on the line are
 * fractions of its length, 0 at the start and 1 at the end, and the clicked point becomes such a
 * place too. Next picks the nearest crossings around it, and the pieces are then built from these
 * as changed copies of the line. Trimming and extending differ only in how the two crossings are
 * chosen.
 */
#include "TessagramProTools/Hatchet/HatchetJob.h"

#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Pieces.h"

using T = TGObjectType;

namespace {

constexpr double kSamePlace = 1e-4; ///< a length, not a place on the line
constexpr double kShortestPiece = 0.001;

using Crossing = HatchetEdges::Crossing;

/// Finds the first intersection on the way from one place to another.
std::optional<Crossing> Next(const std::vector<Crossing>& crossings, double from, double to, double tolerance)
{
    std::optional<Crossing> next;
    // The tolerance narrows the range only at the far end, so an edge at the very end of the line
    // is no place to cut. From 0.4 to 0 with a tolerance of 0.01, places from 0.01 to 0.4 qualify.
    const double low = std::min(from, to) + (from > to ? tolerance : 0);
    const double high = std::max(from, to) - (from < to ? tolerance : 0);
    for (const Crossing& each : crossings)
        if (each.place >= low && each.place <= high &&
            (!next || std::abs(each.place - from) < std::abs(next->place - from)))
            next = each;
    return next;
}

TGObject Piece(TGPtr<TGDB> db, const TGObject& line, TGPoint from, TGPoint to)
{
    TGObject piece = line.Copy();
    SetLineOrDimLinePts(db, from, to, piece);
    return piece;
}

} // namespace

bool GoodHatchetPick(const TGObject* object)
{
    return AllVisUnlockedNonRefObjs(object) && object->WhatObjInSet(T::line, T::dimLine);
}

HatchetResult BuildHatchetJob(TGPtr<TGDB> db, const HatchetEdges& edges, const TGObject& line, TGPoint where,
                              bool extends)
{
    const auto [start, end] = line.Line();
    const double length = LineLength(start, end);
    HatchetResult result;
    if (length == 0)
        return result;
    const std::vector<Crossing> crossings = edges.CrossingsWith(start, end);
    // Places are fractions, so the same distance is a smaller step on a longer line: at length 50
    // it is 0.0001 / 50 = 0.000002.
    const double tolerance = kSamePlace / length;
    // A click beside the line counts at its foot on the line: for a line from (0, 0) to (10, 0), a
    // click at (3, 1) gives 0.3.
    const double hit = std::clamp((where - start).Dot(end - start) / (length * length), 0.0, 1.0);
    const auto at = [start = start, end = end](double place) { return start + (end - start) * place; };

    std::optional<Crossing> before, after; // where one piece ends, and where another one starts
    if (extends) {
        std::vector<Crossing> inView;
        std::ranges::copy_if(crossings, std::back_inserter(inView),
                             [&](const Crossing& each) { return edges.View().Contains(at(each.place)); });
        // The end nearer to the click is extended. The search begins just beyond that end, so an
        // edge that it already touches is passed over.
        if (hit >= 0.5)
            before = Next(inView, 1 + tolerance, INFINITY, 0);
        else
            after = Next(inView, -tolerance, -INFINITY, 0);
    } else {
        // With crossings at 0.2 and 0.6 and a click at 0.5, the pieces are 0 to 0.2 and 0.6 to 1.
        // If only 0.2 exists, everything after it goes.
        before = Next(crossings, hit, 0, tolerance);
        // If the click hits an edge, this edge only counts for one side.
        const double beyond = before ? std::max(hit, before->place + tolerance) : hit;
        after = Next(crossings, beyond, 1, tolerance);
    }

    // Also serves extending: a crossing at 1.4 gives the single piece 0 to 1.4, one at -0.3 gives
    // -0.3 to 1. Pieces that are too short are dropped, so a chopped line may leave none.
    const auto add = [&](double from, double to) {
        if ((to - from) * length > kShortestPiece)
            result.pieces.push_back(Piece(db, line, at(from), at(to)));
    };
    if (before)
        add(0, before->place);
    if (after)
        add(after->place, 1);
    // Two pieces only arise when the middle is removed; extending sets just one of the two
    // crossings.
    if (result.pieces.size() == 2 && line.ObjectType() == T::line) // a dimension has heads at all its ends
        for (TGObject& piece : result.pieces)
            KeepOuterHeads(line, piece);

    for (const std::optional<Crossing>& crossing : {before, after}) {
        if (!crossing)
            continue;
        result.isChopped = true;
        result.chops.push_back(at(crossing->place));
        if (crossing->missing)
            result.missing.push_back(*crossing->missing);
    }
    if (!result.isChopped) // the ends that are on an edge show why
        for (const double end : {0.0, 1.0})
            if (std::ranges::any_of(
                    crossings, [&](const Crossing& each) { return std::abs(each.place - end) <= tolerance; }))
                result.chops.push_back(at(end));
    return result;
}
