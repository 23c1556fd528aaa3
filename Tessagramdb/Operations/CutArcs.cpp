/*
 * Cuts arcs and ovals at the angles of two points. The angles are sorted, so an arc can get its
 * points in either order, and Pieces collects the stretches between them. CutArc() and
 * CutEllipse() hand the pieces to ReplaceIfCut(), where an empty vector leaves the object as it
 * is.
 */
#include "Tessagramdb/Operations/CutArcs.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

namespace {

constexpr double kOneCutWithin = DegToRad(1);

void ReplaceIfCut(TGPtr<TGDB> db, const TGObjectSpec& object, std::vector<TGObject> pieces)
{
    for (TGObject& piece : pieces)
        KeepOuterHeads(object, piece);
    if (!pieces.empty())
        ReplaceKeepingSelection(db, object, std::move(pieces));
}

} // namespace

void GetCutArcAngles(const TGObject& arc, TGPoint p1, TGPoint p2, double angles[4])
{
    const ArcSpan span(arc);
    // Turns from the low end can be sorted even where the angles pass zero. An arc from 350° over
    // 40° with cuts at 20° and 5° has turns of 30° and 15°, which gives 350°, 365°, 380° and 390°.
    const auto [first, second] =
        std::minmax({TurnBetween(span.low, ArcAngleOf(arc, p1)), TurnBetween(span.low, ArcAngleOf(arc, p2))});
    angles[0] = span.low;
    angles[1] = span.low + first;
    angles[2] = span.low + second;
    angles[3] = span.low + span.length;
}

std::vector<TGObject> CutArcPieces(const TGObject& arc, TGPoint p1, TGPoint p2, bool keepLonger)
{
    const ArcSpan span(arc);
    const auto [first, second] =
        std::minmax({span.Position(ArcAngleOf(arc, p1)), span.Position(ArcAngleOf(arc, p2))});
    Pieces pieces(arc);
    pieces.AddStretchOfArc(0, first);
    const std::size_t middle = pieces.size();
    pieces.AddStretchOfArc(first, second);
    const bool hasMiddle = pieces.size() > middle;
    pieces.AddStretchOfArc(second, span.length);
    if (pieces.size() < 2)
        return {};

    std::vector<TGObject> arcs = pieces.Take();
    if (!keepLonger)
        return arcs;
    // There are at least two pieces, so one is left after this. It is then both front and back.
    if (hasMiddle)
        arcs.erase(arcs.begin() + long(middle));
    return {ArcPerimeter(&arcs.front()) >= ArcPerimeter(&arcs.back()) ? arcs.front() : arcs.back()};
}

std::vector<TGObject> CutEllipsePieces(const TGObject& oval, TGPoint p1, TGPoint p2)
{
    const double a1 = ArcAngleOf(oval, p1), a2 = ArcAngleOf(oval, p2);
    const double apart = std::abs(a1 - a2);
    Pieces pieces(oval);
    if (std::min(apart, kFullTurn - apart) >= kOneCutWithin) {
        pieces.AddArc(std::min(a1, a2), apart);
        // The negative length runs the other way round: cuts at 30° and 100° give 70° and -290°
        // from 30°.
        pieces.AddArc(std::min(a1, a2), apart - kFullTurn);
    } else if (std::isfinite(a1)) {
        // A comparison with NaN is false, so an undefined `a1` gets here too and adds nothing.
        pieces.AddArc(a1, kFullTurn);
    }
    return pieces.Take();
}

void CutArc(TGPtr<TGDB> db, TGObjectSpec arc, TGPoint p1, TGPoint p2, bool keepLonger)
{
    ReplaceIfCut(db, arc, CutArcPieces(arc, p1, p2, keepLonger));
}

void CutEllipse(TGPtr<TGDB> db, TGObjectSpec oval, TGPoint p1, TGPoint p2)
{
    ReplaceIfCut(db, oval, CutEllipsePieces(oval, p1, p2));
}
