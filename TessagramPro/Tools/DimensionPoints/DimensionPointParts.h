#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <optional>
#include <vector>

class TGDB;
class TGObject;

// A dimension point is an external group: its marker, its text, and the lines at whose ends the coordinates
// stand.

/// The point that it measures.
TGPoint GetDimensionPointPt(const TGObject& object);
std::optional<double> GetDimPtZ(const TGObject& object);

/// By their places among the members. Of two, the first is the upper one of a dual value.
struct BaselineInfo
{
    explicit BaselineInfo(const TGObjectList& members);

    std::vector<unsigned long> x; ///< upright
    std::vector<unsigned long> y; ///< level
};

bool IsBaseline(const TGObject& member);
bool IsDimensionPtText(const TGObject& member);

/// Writes anew what it says of its place, after it has moved or come to another scale. What the user has
/// written around a value stays.
void UpdateDimensionPtBaseLinesAndText(TGPtr<TGDB> db, TGObject& object, double scale);
