/*
 * Defines the current door settings and says how they are stored. kSettings lists both globals as
 * keys of gRemembered, and kDoors passes that set on to the settings file, for writing only while
 * gRememberDoors is true. A named setup takes another path: Put writes the fields to a stream
 * without keys, and Get reads them back and sends them through Keys, so both paths share the same
 * limits.
 */
#include "TessagramDoorsWindows/Doors/DoorSettings.h"

#include "BMUtilities/TGStreamBase.h"
#include "TessagramPro/Settings/FirstValues.h"

aDoorSet gDoorSet;
aSmartLayer gDoorOptions{false, u"Doors"_qs};
bool gRememberDoors = true;

namespace {

// Has to stay above kSettings and gFirst, which take it when they are constructed: globals in one
// file are initialized in the order of their definitions.
ToolSet gRemembered;
const StoredSetting kSettings(
    [](SettingKeys& key) {
        key("DoorSet", gDoorSet);
        key("DoorOpts", gDoorOptions);
    },
    gRemembered);
// In metric drawings, starts with the closest standard widths and thicknesses.
FirstValues gFirst("DoorSet",
                   {InUnits(gDoorSet.DoorWide, 926), InUnits(gDoorSet.DoorThick, 44),
                    InUnits(gDoorSet.FromWall, 50), InUnits(gDoorSet.FrameWide, 50),
                    InUnits(gDoorSet.Depth, 145), InUnits(gDoorSet.Setback, 55)},
                   gRemembered);

/// If the settings are not saved, the file keeps the previous ones.
const StoredSetting kDoors([](SettingKeys& key) {
    if (key.IsReading() || gRememberDoors)
        gRemembered.Keys(key);
});

} // namespace

double aDoorSet::OpenDegrees() const
{
    // In the order of aDoorAngle, so kOpen45, which is 1, gives 45. The limits in Keys keep the
    // index within the table.
    constexpr double kDegrees[] = {30, 45, 90, 180};
    return kDegrees[DoorAngle];
}

void aDoorSet::Keys(SettingKeys& key)
{
    key("DoorType", DoorType, kHingedDoor, kNoDoor);
    key("NbrDoors", NbrDoors, 1, 3);
    key.AboveZero("DoorWide", DoorWide);
    // Unlike the width, the thickness may be 0, which stands for a leaf drawn as one line.
    key("DoorThick", DoorThick, 0);
    key("FromWall", FromWall, 0);
    key("Frame", Frame, kPlainJamb, kWrapFrame);
    key("HasStop", HasStop);
    key.AboveZero("FrameWide", FrameWide);
    key("DoDepth", DoDepth);
    key.AboveZero("Depth", Depth);
    key("Setback", Setback, 0);
    key("TrimWall", TrimWall);
    key("Existing", Existing);
    key("UseMetric", UseMetric);
    key("Detail", Detail, kNoSill, kFlushSills);
    key("LineStyle", LineStyle, kToolDoorLines, kHiddenDoorLines);
    key("DoorAngle", DoorAngle, kOpen30, kOpen180);
}

void aDoorSet::Put(TGStreamBase& stream) const
{
    // The stream holds bare values, so Get must read the same types in the same order. Enums are
    // written in 8 bits.
    stream.PutSInt8(qint8(DoorType));
    stream.PutSInt16(NbrDoors);
    stream.PutDouble(DoorWide);
    stream.PutDouble(DoorThick);
    stream.PutDouble(FromWall);
    stream.PutSInt8(qint8(Frame));
    stream.PutBool(HasStop);
    stream.PutDouble(FrameWide);
    stream.PutBool(DoDepth);
    stream.PutDouble(Depth);
    stream.PutDouble(Setback);
    stream.PutBool(TrimWall);
    stream.PutSInt8(qint8(Detail));
    stream.PutSInt8(qint8(LineStyle));
    stream.PutSInt8(qint8(DoorAngle));
}

void aDoorSet::Get(TGStreamBase& stream)
{
    // Starting from the current settings keeps Existing and UseMetric, which the stream lacks.
    aDoorSet read = *this;
    read.DoorType = aDoorType(stream.GetSInt8());
    read.NbrDoors = stream.GetSInt16();
    read.DoorWide = stream.GetDouble();
    read.DoorThick = stream.GetDouble();
    read.FromWall = stream.GetDouble();
    read.Frame = aDoorFrame(stream.GetSInt8());
    read.HasStop = stream.GetBool();
    read.FrameWide = stream.GetDouble();
    read.DoDepth = stream.GetBool();
    read.Depth = stream.GetDouble();
    read.Setback = stream.GetDouble();
    read.TrimWall = stream.GetBool();
    read.Detail = aDoorDetail(stream.GetSInt8());
    read.LineStyle = aDoorLineStyle(stream.GetSInt8());
    read.DoorAngle = aDoorAngle(stream.GetSInt8());
    Setting::From(Setting::To(read), *this); // Keys rejects invalid values
}
