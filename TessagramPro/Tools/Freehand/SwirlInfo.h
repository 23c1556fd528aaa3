#pragma once

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QTransform>

enum class SwirlMode : qint32 { byAngle, byNumber, touching };

/// Settings for copies along a spiral.
struct aSwirlRec : SettingsRecord<aSwirlRec>
{
    SwirlMode TheMode = SwirlMode::byNumber;
    double RepeatAngle = 10;
    double DistSpacing = 1; ///< in widths of the object
    short NbrDistributes = 30;
    double NbrWinds = 2; ///< until the pointer changes the number
    double TrueInnerRadius = 0;
    bool IsLogthic = true;
    bool RotateItems = true;
    bool ScaleItems = true;
    bool ScalePenSize = true;
    bool BlendColors = false;
    RGBColor TheBlendColor = kWhiteRGB;
    bool BringForward = true;
    bool Helical = false; ///< not used, only stored

    void Keys(SettingKeys& key);
};

/// The positions of the copies: from the outer point around the center and inward.
class SwirlInfo
{
public:
    /// The size of `seed` sets the distance of touching copies.
    SwirlInfo(TGPtr<TGDB> db, const aSwirlRec& settings, TGPoint outer, TGPoint centre, double total,
              const TGObject& seed);

    long Count() const { return mCount; }
    /// Moves, rotates and scales the object to make it copy `number`, counted from 1.
    void SwirlAnObj(TGPtr<TGDB> db, TGObject& object, long number) const;
    /// Returns the transform for an object that rotates and scales with its position.
    QTransform Placement(long number) const;

private:
    void CalcDuplicateSpacing(const TGObject& seed);
    double Share(long number) const { return double(number) / mWhole; }
    double Rotation(long number) const { return -mTotal * Share(number); }
    double Scale(long number) const;
    /// All members of a group rotate and scale around its middle.
    void SwirlObj(TGPtr<TGDB> db, TGObject& object, long number, TGPoint middle) const;
    void ScaleObjectColor(double scale, TGObject& object) const;

    const aSwirlRec mSet;
    const TGPoint mOuter, mCentre;
    const double mTotal;
    double mRadius;
    double mEndRadius;
    double mWhole = 0; ///< number of steps from the outer end to the inner one
    long mCount = 0;
};
