#pragma once

#include "QuorCommon/TGLine.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGStrokeworks;

/// With more objects, handles and stars would hide the objects, and take longer to draw.
inline constexpr size_t kMostMarked = 100;

struct aTrimObjRec
{
    TGObjectSpec object;
    TGPoint crossPt; ///< counts as the point where the object was picked
};

/// The lines, arcs, polygons and curves that a stroke crosses at exactly one point each, on the layers that
/// commands affect. Tests only objects near the stroke.
struct TrimInfoRec
{
    TrimInfoRec() = default;
    TrimInfoRec(TGPtr<TGDB> db, const TGLine& stroke, TGObjectTestFunction which = AllVisUnlockedNonRefObjs);

    /// Adds the guide lines that the stroke crosses, if guide lines are visible.
    void AddGuideLines(TGPtr<TGDB> db);
    void HiliteTrimInfoList(TGPtr<TGDB> db, TGStrokeworks* env) const;
    /// Returns the shortest part of the stroke that contains all intersections.
    TGLine CrossLine() const;

    TGLine stroke;
    std::vector<aTrimObjRec> objects;
};
