/*
 * Computes the line that cuts off a corner of two lines and, on commit, fits the two lines to it.
 * Both chamfer ends are found first, from two distances or from a distance and an angle. If one
 * can't be found, the function returns before it changes anything. Each line is then extended if
 * it is too short, or else treated as the trim preference says.
 */
#include "Tessagramdb/Operations/Chamfer.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Corner.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Operations/Fillet.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Operations/TrimExtend.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// Values of the preference ChamferTrimOption.
constexpr int kSeparate = 1;
// Larger values trim too. Values below kSeparate leave the line unchanged.
constexpr int kTrim = 2;

// Empty if the angle gives no usable point on the second line.
std::optional<TGPoint> SecondEnd(TGPtr<TGDB> db, const Corner& corner, const TGPoint& firstEnd)
{
    if (!TGUserDefaults::ChamferAngNDim())
        return corner.PointOn(corner.second, PREFERRED_LENGTH(ChamferDist2).On(db));

    // The chamfer starts in the direction of the vertex and turns toward the second line.
    const TGPoint toSecond = corner.second.keptEnd - corner.vertex;
    TGPoint direction = corner.vertex - corner.first.keptEnd;
    // The cross product supplies the sign, so the turn goes toward the second line on whichever
    // side it lies. With the first line from (-10,0) to the vertex (0,0), the second to (0,10), a
    // distance of 5 and 45 degrees, the chamfer runs from (-5,0) to (0,5).
    direction.Rotate(std::copysign(1.0, direction.Cross(toSecond)) * TGUserDefaults::ChamferAng());
    TGPoint end;
    // If the angle is too steep, the chamfer meets the second line only beyond the vertex, and cuts off
    // nothing.
    if (!LineXLine({firstEnd, firstEnd + direction}, corner.second.line, end) ||
        (end - corner.vertex).Dot(toSecond.Normalized()) < -kCoincidence)
        return {};
    return end;
}

} // namespace

TGObject CreateChamferObject(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second,
                             bool commit)
{
    const std::optional<Corner> corner = Corner::At(pick, first->Line(), second->Line());
    if (!corner) {
        // Beeps if the lines have an intersection but the pick is not in a corner. Lines without
        // one give an empty object silently.
        if (TGPoint vertex; commit && LineXLine(first->Line(), second->Line(), vertex))
            BMU::TGSysBeep(1);
        return {};
    }
    const TGPoint firstEnd = corner->PointOn(corner->first, PREFERRED_LENGTH(ChamferDist1).On(db));
    const std::optional<TGPoint> secondEnd = SecondEnd(db, *corner, firstEnd);
    if (!secondEnd)
        return {};

    TGObject chamfer(TGObjectType::line);
    chamfer.SetLinePts(firstEnd, *secondEnd);
    // Read before the commit below, which may replace the first line.
    chamfer.SetAttributeRef(first->AttributeRef());
    RemoveArrows(chamfer);
    if (commit) {
        ChamferObjsToDataBase(db, first, true, firstEnd, corner->first.keptEnd);
        ChamferObjsToDataBase(db, second, true, *secondEnd, corner->second.keptEnd);
    }
    // If both distances are 0, the lines meet in a sharp corner, and there is no chamfer to draw.
    return SamePoint(firstEnd, *secondEnd) ? TGObject() : chamfer;
}

void ChamferObjsToDataBase(TGPtr<TGDB> db, TGObjectSpec line, bool extend, TGPoint chamferEnd,
                           TGPoint keptEnd)
{
    // An extended line is finished, and the trim preference doesn't apply to it.
    if (extend && ExtendLineWithUndo(db, line, chamferEnd))
        return RemoveArrowAt(*line, chamferEnd);
    const int option = TGUserDefaults::ChamferTrimOption();
    if (option == kSeparate) {
        SeparateLine(db, line, chamferEnd);
    } else if (option >= kTrim) {
        // Moves the end that isn't kept, without swapping the ends. The line (0,0) to (10,0) with
        // kept end (0,0) and chamfer end (7,0) becomes (0,0) to (7,0).
        TGLine rest = line->Line();
        (rest.p2 == keptEnd ? rest.p1 : rest.p2) = chamferEnd;
        Pieces pieces(line);
        pieces.AddLine(rest.p1, rest.p2);
        std::vector<TGObject> kept = pieces.Take();
        for (TGObject& piece : kept)
            RemoveArrowAt(piece, chamferEnd);
        ReplaceKeepingSelection(db, line, std::move(kept));
    }
}
