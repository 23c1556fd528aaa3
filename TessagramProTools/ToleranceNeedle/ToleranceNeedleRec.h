#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

class TGDB;
class TGObject;

/// The unit, accuracy and tolerances that the needle carries from one dimension to others.
struct ToleranceNeedleRec : SettingsRecord<ToleranceNeedleRec>
{
    ToleranceNeedleRec();

    void Keys(SettingKeys& key)
    {
        measure.MeasureKeys(key);
        key("IsFilled", isFilled);
    }

    /// A new needle uses the drawing's units until it is filled.
    void FollowDrawing(TGPtr<TGDB> db);

    /// Returns the text of a dimension with these settings, this system of measurement and this real length.
    QString Description(bool english, double length) const;

    aDimLineRec measure;   ///< the needle only uses the parts named above
    bool isFilled = false; ///< from a dimension or by hand
};
extern ToleranceNeedleRec gToleranceNeedle;

/// Applies the settings to all linear, radius and diameter dimensions in the object, or to the object itself.
/// Each keeps its system of measurement and the user's own text. Returns false if there is none.
bool Inject(TGPtr<TGDB> db, const ToleranceNeedleRec& needle, TGObject& object);
/// Picks up the settings of a dimension, or of the frontmost member of a group. Returns false if that is no
/// dimension.
bool Adopt(TGPtr<TGDB> db, const TGObject& object, ToleranceNeedleRec& needle);
