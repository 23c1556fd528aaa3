// The smallest plug-in. Its tools are in separate files, which this file doesn't mention. It is not
// installed. To try it by hand, put it into a folder "PlugIns" beside the program.

#include "Platform/NotificationCenter.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "Tessagramdb/External/PlugIns.h"
#include "Tessagramdb/External/TGExternal.h"

namespace {

const QString kFileName = QStringLiteral("LinePlugIn.plist");

void TakeSettings(SettingKeys::Direction direction, QVariantMap& dictionary)
{
    SettingKeys key(direction, dictionary);
    gOurTools.Keys(key);
}

} // namespace

int XTNLVersion()
{
    return 1;
}

std::string XTNLIdentifier()
{
    return "7d0c1f52-3b1e-4c55-9a77-0e6f1b2c3d4e";
}

std::string XTNLVendorID()
{
    return kTessagramVendorID.UUIDString().toStdString();
}

long XTNLInitializeParam(TGExternal*)
{
    QVariantMap stored = ReadSettingsFile(kFileName);
    TakeSettings(SettingKeys::Reading, stored);
    auto& center = Platform::NotificationCenter::Default();
    static const auto saving = center.Observe(kSaveSettingsNotification, [](const auto&) {
        QVariantMap settings;
        TakeSettings(SettingKeys::Writing, settings);
        WriteSettingsFile(kFileName, settings);
    });
    gOurTools.Install();
    return 0;
}
