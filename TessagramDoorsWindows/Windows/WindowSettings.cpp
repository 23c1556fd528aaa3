/*
 * Holds the window tool's global settings and stores them in two ways: by key in the settings
 * file, and as a plain sequence of values in a stream for named setups. Both ways use
 * aWindSet::Keys for its ranges, the stream by passing its values through Keys after reading.
 */
#include "TessagramDoorsWindows/Windows/WindowSettings.h"

#include "BMUtilities/TGStreamBase.h"
#include "TessagramPro/Settings/FirstValues.h"

aWindSet gWindSet;
aSmartLayer gWindOptions{false, u"Windows"_qs};
bool gRememberWindows = true;

namespace {

// The objects in this file are constructed from top to bottom. This one must stay above the
// registrations that refer to it, and below the settings they bind.
ToolSet gRemembered;
const StoredSetting kSettings(
    [](SettingKeys& key) {
        key("WindSet", gWindSet);
        key("WindOpts", gWindOptions);
    },
    gRemembered);
// Covers the same six lengths that WindowJob scales.
FirstValues gFirst("WindSet",
                   {InUnits(gWindSet.WindWide, 900), InUnits(gWindSet.Depth, 100),
                    InUnits(gWindSet.Setback, 25), InUnits(gWindSet.FrameWide, 50),
                    InUnits(gWindSet.FromWall, 50), InUnits(gWindSet.Overhang, 50)},
                   gRemembered);

/// If the settings are not saved, the file keeps the previous ones.
const StoredSetting kWindows([](SettingKeys& key) {
    // Reading ignores gRememberWindows; the switch just decides about writing.
    if (key.IsReading() || gRememberWindows)
        gRemembered.Keys(key);
});

} // namespace

void aWindSet::Keys(SettingKeys& key)
{
    key("Intrctive", Intrctive);
    key("NbrPanes", NbrPanes, 1, kMostPanes);
    // The enums are limited by their first and last values. A new type at the end needs a new
    // limit here, and SillProjects depends on the order of the sill types.
    key("PaneType", PaneType, kSinglePane, kDoublePane);
    key.AboveZero("WindWide", WindWide);
    key("DoSetback", DoSetback);
    key("DoDepth", DoDepth);
    key.AboveZero("Depth", Depth);
    key.AboveZero("Setback", Setback);
    key("FrameWide", FrameWide, 0);
    key("FromWall", FromWall, 0);
    key("SillType", SillType, kNoWindowSill, kProjectedBothSides);
    key("Overhang", Overhang, 0);
    key("TrimWall", TrimWall);
}

void aWindSet::Put(TGStreamBase& stream) const
{
    // The values have no names in the stream, so Get must read them in the same order and sizes. A
    // field inserted in the middle would shift those after it in existing setups.
    stream.PutBool(Intrctive);
    stream.PutSInt16(NbrPanes);
    stream.PutSInt8(qint8(PaneType));
    stream.PutDouble(WindWide);
    stream.PutBool(DoSetback);
    stream.PutBool(DoDepth);
    stream.PutDouble(Depth);
    stream.PutDouble(Setback);
    stream.PutDouble(FrameWide);
    stream.PutDouble(FromWall);
    stream.PutSInt8(qint8(SillType));
    stream.PutDouble(Overhang);
    stream.PutBool(TrimWall);
}

void aWindSet::Get(TGStreamBase& stream)
{
    // Reads into a temporary because the casts below can give enum values that don't exist, and
    // the numbers are still unchecked.
    aWindSet read;
    read.Intrctive = stream.GetBool();
    read.NbrPanes = stream.GetSInt16();
    read.PaneType = aPaneType(stream.GetSInt8());
    read.WindWide = stream.GetDouble();
    read.DoSetback = stream.GetBool();
    read.DoDepth = stream.GetBool();
    read.Depth = stream.GetDouble();
    read.Setback = stream.GetDouble();
    read.FrameWide = stream.GetDouble();
    read.FromWall = stream.GetDouble();
    read.SillType = aSillType(stream.GetSInt8());
    read.Overhang = stream.GetDouble();
    read.TrimWall = stream.GetBool();
    Setting::From(Setting::To(read), *this); // Keys rejects invalid values
}
