#pragma once

#include "QuorCommon/TGLine.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

class TGStrokeworks;

/// In a larger crowd handles and stars would hide the objects, and cost more than these.
inline constexpr size_t kMostMarked = 100;

struct aTrimObjRec
{
    TGObjectSpec object;
    TGPoint crossPt; ///< stands for a pick of the object
};

/// The lines, arcs, polygons and curves that a stroke meets in just one point each, on the layers that
/// commands reach. Only what lies near the stroke is looked at.
struct TrimInfoRec
{
    TrimInfoRec() = default;
    TrimInfoRec(TGPtr<TGDB> db, const TGLine& stroke, TGObjectTestFunction which = AllVisUnlockedNonRefObjs);

    /// Also the guide lines that it crosses, while they are shown.
    void AddGuideLines(TGPtr<TGDB> db);
    void HiliteTrimInfoList(TGPtr<TGDB> db, TGStrokeworks* env) const;
    /// The shortest part of the stroke that holds all crossings.
    TGLine CrossLine() const;

    TGLine stroke;
    std::vector<aTrimObjRec> objects;
};
