/*
 * Brings up the tools in a fixed sequence: random seed, line styles, stored settings, then
 * commands, tools and menu items. The settings are read before the tools are installed, so that
 * these start with the user's values.
 */
#include "TessagramProTools/StartUp.h"

#include "Platform/NotificationCenter.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/Zoomer.h"
#include "TessagramProTools/FernworksDRec.h"
#include "TessagramProTools/MenuCommand.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/Commands/XTNLMiscCommands.h"
#include "Tessagramdb/External/PlugIns.h"

#include <ctime>

void Fernworks_Initialize()
{
    std::srand(unsigned(std::time(nullptr)));

    InstallLineStyles();

    // Static, because the observer below writes this record long after the function has returned.
    // The observer itself is static too, to keep the subscription alive.
    static FernworksDRec store;
    store.ReadIn();
    store.WriteOut();
    static const auto saving = Platform::NotificationCenter::Default().Observe(
        kSaveSettingsNotification, [](const auto&) { store.WriteOut(); });

    AddXTNLMiscCmmd(GetLocalizedNSString(u"Zoom In by Frame"_qs), kFernZoomInCommand, FernZoomIn);
    AddXTNLMiscCmmd(GetLocalizedNSString(u"Normal Size by Frame"_qs), kFernNormalSizeCommand, FernNormalSize);
    AddXTNLMiscCmmd(GetLocalizedNSString(u"Zoomer"_qs), kZoomerCommand, DoZoomerCommand);
    LibraryTools().Install();
    gOurTools.Install();
    ShowOfferedTools();
    InstallMenuCommands();
}
