#pragma once

#include "TessagramProTools/Hatchet/HatchetEdges.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

/// What the hatchet makes of a line or dimension line that it hits at a point: it goes up to the edges on
/// both sides, or is lengthened to the next edge.
struct HatchetResult
{
    bool isChopped = false;
    std::vector<TGObject> pieces; ///< in the line's own direction
    std::vector<TGPoint> chops;   ///< or, of a line that stays, the ends that lie on an edge
    std::vector<TGLine> missing;  ///< of edges that do not reach the line
};
HatchetResult BuildHatchetJob(TGPtr<TGDB> db, const HatchetEdges& edges, const TGObject& line, TGPoint where,
                              bool extends);

bool GoodHatchetPick(const TGObject* object);
