/*
 * Defines the cloud settings and stores them in two forms. Keys ties each field to a name and its
 * limits, while Put and Get use a compact binary layout without names. Get leaves the checking to
 * Keys.
 */
#include "TessagramPro/Tools/Clouds/CloudSettings.h"

#include "BMUtilities/TGStreamBase.h"

aCloudSetting g2DCloudSetting;
aCloudSetting g3DCloudSetting;

void aCloudSetting::Keys(SettingKeys& key)
{
    key("CloudType", CloudType, kRegularCloud, kPenCloud);
    key("DoBeziers", DoBeziers);
    key("CldSize", CldSize, kSmallCloud, kLargeCloud);
    key.AboveZero("SmSize", SmSize);
    key.AboveZero("MdSize", MdSize);
    key.AboveZero("LgSize", LgSize);
    key("SizeUnit", SizeUnit);
}

void aCloudSetting::Put(TGStreamBase& stream) const
{
    // Get must read the same fields in the same order and widths, or every later value shifts.
    stream.PutSInt8(qint8(CloudType));
    stream.PutBool(DoBeziers);
    stream.PutSInt8(qint8(CldSize));
    for (const double size : {SmSize, MdSize, LgSize})
        stream.PutDouble(size);
    stream.PutSInt16(qint16(SizeUnit));
}

void aCloudSetting::Get(TGStreamBase& stream)
{
    aCloudSetting read;
    read.CloudType = aCloudType(stream.GetSInt8());
    read.DoBeziers = stream.GetBool();
    read.CldSize = aCloudSize(stream.GetSInt8());
    for (double* size : {&read.SmSize, &read.MdSize, &read.LgSize})
        *size = stream.GetDouble();
    read.SizeUnit = aFWSizeUnit(stream.GetSInt16());
    Setting::From(Setting::To(read), *this); // reading through the keys rejects invalid values
}
