#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

#include <optional>

class TGDB;
class TGObject;

/// What a dimension point shows, and how. Stored in the object's data as 264 bytes, with the texts in Mac
/// Roman. A separate mark is stored for CountsUpwards.
struct DimPointData
{
    bool LeaderRight = true;
    bool DualDimensioning = false;
    bool EnglishDimensionOnTop = true;
    bool ShowX = false;
    bool ShowY = false;
    bool ShowZ = true;
    bool UseXYBaselines = false; ///< x and y are written at lines of their own, not in the text
    bool NewLineForY = true;
    bool NewLineForZ = true;
    bool StretchBaselines = false;
    bool IsEnglishMeasure = true;
    bool ShowUnit = false;
    bool IsTopoPointObj = false;
    bool HideTextObj = false;
    bool CountsUpwards = false; ///< y is a height, in whichever direction the drawing counts

    EUnits EnglishUnits = kFeet;
    EUnits MetricUnits = kCentimetres;
    quint8 EnglishAccuracy = 0;
    quint8 MetricAccuracy = 0;

    QString Number, Description, XPrefix, YPrefix, ZPrefix;
};

void SetDimensionPtObjData(const DimPointData& data, TGObject& object);
/// Returns nothing if the object has no such data, or if it is damaged or of a newer version. Such objects
/// must stay unchanged.
std::optional<DimPointData> GetDimensionPtObjData(const TGObject& object);

/// The drawing's units, with the unit and the accuracy of a dimension point.
struct DimPointUnits
{
    DimPointUnits(TGPtr<TGDB> db, const DimPointData& data, double scale);

    TGUnitRecord main; ///< for a single value; the others are for dual values
    TGUnitRecord top, bottom;
};
