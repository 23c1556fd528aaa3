#pragma once

#include "TessagramProTools/Hatchet/HatchetEdges.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

/// What the hatchet does to a line or dimension line that is hit at a point: removes the part between the
/// nearest edges, or extends the line to the next edge.
struct HatchetResult
{
    bool isChopped = false;
    std::vector<TGObject> pieces; ///< in the same direction as the line
    std::vector<TGPoint> chops;   ///< where the line is cut; if nothing is cut, its ends that are on an edge
    std::vector<TGLine> missing;  ///< missing parts of edges that don't reach the line
};
HatchetResult BuildHatchetJob(TGPtr<TGDB> db, const HatchetEdges& edges, const TGObject& line, TGPoint where,
                              bool extends);

bool GoodHatchetPick(const TGObject* object);
