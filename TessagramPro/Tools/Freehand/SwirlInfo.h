#pragma once

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QTransform>

enum class SwirlMode : qint32 { byAngle, byNumber, touching };

/// How copies run into a spiral.
struct aSwirlRec : SettingsRecord<aSwirlRec>
{
    SwirlMode TheMode = SwirlMode::byNumber;
    double RepeatAngle = 10;
    double DistSpacing = 1; ///< in widths of the object
    short NbrDistributes = 30;
    double NbrWinds = 2; ///< before the pointer has turned
    double TrueInnerRadius = 0;
    bool IsLogthic = true;
    bool RotateItems = true;
    bool ScaleItems = true;
    bool ScalePenSize = true;
    bool BlendColors = false;
    RGBColor TheBlendColor = kWhiteRGB;
    bool BringForward = true;
    bool Helical = false; ///< only kept

    void Keys(SettingKeys& key);
};

/// The places of the copies: from the outer point round the centre and inwards.
class SwirlInfo
{
public:
    /// `seed` is what touching copies are spaced by.
    SwirlInfo(TGPtr<TGDB> db, const aSwirlRec& settings, TGPoint outer, TGPoint centre, double total,
              const TGObject& seed);

    long Count() const { return mCount; }
    /// Makes the object the copy of that number, counted from 1. Each member of a group is carried round by
    /// itself.
    void SwirlAnObj(TGPtr<TGDB> db, TGObject& object, long number) const;
    /// For what turns and shrinks with its place.
    QTransform Placement(long number) const;

private:
    void CalcDuplicateSpacing(const TGObject& seed);
    double Share(long number) const { return double(number) / mWhole; }
    double Rotation(long number) const { return -mTotal * Share(number); }
    double Scale(long number) const;
    void SwirlObj(TGPtr<TGDB> db, TGObject& object, long number) const;
    void ScaleObjectColor(double scale, TGObject& object) const;

    const aSwirlRec mSet;
    const TGPoint mOuter, mCentre;
    const double mTotal;
    double mRadius;
    double mEndRadius;
    double mWhole = 0; ///< steps from the outer end to the inner one
    long mCount = 0;
};
