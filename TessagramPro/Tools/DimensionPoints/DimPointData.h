#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

#include <optional>

class TGDB;
class TGObject;

/// What a dimension point shows, and how. The object carries it, as 264 bytes with its texts in Mac Roman;
/// one that counts upwards has a mark beside them.
struct DimPointData
{
    bool LeaderRight = true;
    bool DualDimensioning = false;
    bool EnglishDimensionOnTop = true;
    bool ShowX = false;
    bool ShowY = false;
    bool ShowZ = true;
    bool UseXYBaselines = false; ///< x and y stand at lines of their own, not in the text
    bool NewLineForY = true;
    bool NewLineForZ = true;
    bool StretchBaselines = false;
    bool IsEnglishMeasure = true;
    bool ShowUnit = false;
    bool IsTopoPointObj = false;
    bool HideTextObj = false;
    bool CountsUpwards = false; ///< y is a height, whichever way the drawing counts

    EUnits EnglishUnits = kFeet;
    EUnits MetricUnits = kCentimetres;
    quint8 EnglishAccuracy = 0;
    quint8 MetricAccuracy = 0;

    QString Number, Description, XPrefix, YPrefix, ZPrefix;
};

void SetDimensionPtObjData(const DimPointData& data, TGObject& object);
/// Nothing for an object without a record, and for one that is damaged or newer: that is left as it is.
std::optional<DimPointData> GetDimensionPtObjData(const TGObject& object);

/// The drawing's own units with what the record says of unit and accuracy.
struct DimPointUnits
{
    DimPointUnits(TGPtr<TGDB> db, const DimPointData& data, double scale);

    TGUnitRecord main; ///< of a single value
    TGUnitRecord top, bottom;
};
