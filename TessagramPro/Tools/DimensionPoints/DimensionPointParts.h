#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <optional>
#include <vector>

class TGDB;
class TGObject;

// A dimension point is an external group of a marker, a text, and baselines, which show a coordinate at one
// end.

/// Returns the measured point.
TGPoint GetDimensionPointPt(const TGObject& object);
std::optional<double> GetDimPtZ(const TGObject& object);

/// The indexes of the baselines among the members. The first of two has the upper one of dual values.
struct BaselineInfo
{
    explicit BaselineInfo(const TGObjectList& members);

    std::vector<unsigned long> x; ///< vertical
    std::vector<unsigned long> y; ///< horizontal
};

bool IsDimensionPtText(const TGObject& member);

/// Updates the coordinates after the object has moved, or its scale has changed. Text that the user added
/// around a value stays.
void UpdateDimensionPtBaseLinesAndText(TGPtr<TGDB> db, TGObject& object, double scale);
