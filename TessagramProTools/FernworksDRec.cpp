/*
 * Moves the tools' settings between their global variables and a property list. Keys names each
 * setting once, and the mode of the SettingKeys decides whether values are read or written, which
 * keeps both directions in step. Read keeps the dictionary it was given, and Write starts from
 * that copy.
 */
#include "TessagramProTools/FernworksDRec.h"

#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/OptionalTools.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "TessagramProTools/CoreSettings.h"

namespace {

const QString kFileName = QStringLiteral("TessagramPro.plist");

/// Stores a switch that is accessed through two functions.
void Switch(SettingKeys& key, const QString& name, bool (*get)(), void (*set)(bool))
{
    // The value passes through a local variable. If the key is missing while reading, set gets
    // back what get returned.
    bool value = get();
    key(name, value);
    set(value);
}

/// The settings that belong to no single tool. Those of the tools are declared beside their cards.
void Keys(SettingKeys& key)
{
    key("ShowAnalyzeTopoCmd", gShowAnalyzeTopoCmd);
    key("UseOpenClip", gUseOpenClip);
    Switch(key, "MuteSounds", GetMuteSounds, SetMuteSounds);
    Switch(key, "QuickFallOut", QuickFallOut, SetQuickFallOut);
    key("PrimaryTools", gPrimaryTools);
    key("OptionalTools", gOptionalTools);
    key("OptionalCommands", gOptionalCmds);
    key("SupArrowSetting", gSupArrowSetting);
    key("DateStampSet", gDateStampSet);
    key("EnglishMeasureRGB", gEnglishMeasureRGB);
    key("MetricMeasureRGB", gMetricMeasureRGB);

    LibraryTools().Keys(key);
    gOurTools.Keys(key);
}

} // namespace

void FernworksDRec::Read(const QVariantMap& dictionary)
{
    mStored = dictionary;
    SettingKeys key(SettingKeys::Reading, mStored);
    Keys(key);
}

void FernworksDRec::Write(QVariantMap& dictionary) const
{
    // The stored entries go in first: keys that Keys doesn't name survive, and the others are
    // overwritten with current values.
    dictionary.insert(mStored);
    SettingKeys key(SettingKeys::Writing, dictionary);
    Keys(key);
}

void FernworksDRec::ReadIn()
{
    // Must come before Read, since a file without this key leaves the value alone.
    SetMuteSounds(true); // unless the file turns them on
    Read(ReadSettingsFile(kFileName));
    // Built by Write, as in WriteOut, so it also holds the values of settings that the file lacks.
    QVariantMap dictionary;
    Write(dictionary);
    NoteUnchangedSettings(kFileName, dictionary);
}

void FernworksDRec::WriteOut() const
{
    QVariantMap dictionary;
    Write(dictionary);
    WriteSettingsFile(kFileName, dictionary);
}
