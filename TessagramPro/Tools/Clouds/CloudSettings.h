#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

class TGStreamBase;

enum aCloudType : qint32 {
    kRegularCloud,   ///< along a polygon, one scallop to a side
    kRepeatingCloud, ///< along a polygon, in scallops of about the chosen size
    kFreehandCloud,
    kPenCloud,
};
enum aCloudSize : qint32 { kSmallCloud, kMediumCloud, kLargeCloud };

struct aCloudSetting : SettingsRecord<aCloudSetting>
{
    aCloudType CloudType = kRegularCloud;
    bool DoBeziers = true; ///< one path instead of a group of arcs
    aCloudSize CldSize = kMediumCloud;
    // The chord length of a scallop on paper, in points.
    double SmSize = 28;
    double MdSize = 56;
    double LgSize = 84;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;

    double& ChosenSize()
    {
        return CldSize == kSmallCloud ? SmSize : CldSize == kLargeCloud ? LgSize : MdSize;
    }
    bool UsesSize() const { return CloudType != kRegularCloud; }

    void Keys(SettingKeys& key);
    // The binary format of a named setup.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

    bool operator==(const aCloudSetting&) const = default;
};

extern aCloudSetting g2DCloudSetting;
extern aCloudSetting g3DCloudSetting;
