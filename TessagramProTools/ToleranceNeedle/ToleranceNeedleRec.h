#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

class TGDB;
class TGObject;

/// Unit, accuracy and tolerances, as the needle carries them from dimension to dimension.
struct ToleranceNeedleRec : SettingsRecord<ToleranceNeedleRec>
{
    ToleranceNeedleRec();

    void Keys(SettingKeys& key)
    {
        measure.MeasureKeys(key);
        key("IsFilled", isFilled);
    }

    /// A new needle measures in the drawing's units, until it is filled.
    void FollowDrawing(TGPtr<TGDB> db);

    /// In words, as a dimension gets it that measures in that system, at that real length.
    QString Description(bool english, double length) const;

    aDimLineRec measure;   ///< of which the needle keeps those parts alone
    bool isFilled = false; ///< from a dimension, or by hand
};
extern ToleranceNeedleRec gToleranceNeedle;

/// Writes the settings into all linear, radius and diameter dimensions that the object is or holds. Each
/// keeps its system of measure and the user's own words. False when there is none.
bool Inject(TGPtr<TGDB> db, const ToleranceNeedleRec& needle, TGObject& object);
/// Takes the settings of a dimension, or of the frontmost one of a group. False when there is none.
bool Adopt(TGPtr<TGDB> db, const TGObject& object, ToleranceNeedleRec& needle);
