/*
 * Reads the stored settings, installs the line styles and tools, and adds two commands to the
 * layers menu. One settings record is shared by the start, which fills it, and by the save
 * notification, which writes it out.
 */
#include "TessagramDoorsWindows/StartUp.h"

#include "Platform/NotificationCenter.h"
#include "TessagramDoorsWindows/DoorWindDRec.h"
#include "TessagramDoorsWindows/Doors/DoorOptions.h"
#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramDoorsWindows/Windows/WindowOptions.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "Tessagramdb/Commands/TGMenuHandler.h"
#include "Tessagramdb/External/PlugIns.h"

namespace {

/// Holds the settings that no tool uses yet, so that they are saved again.
DoorWindDRec& Stored()
{
    static DoorWindDRec stored;
    return stored;
}

} // namespace

void DoorsWindows_Initialize()
{
    InstallLineStyles();
    Stored().ReadIn();
    // Observing begins after ReadIn, so a notification can't write a record that hasn't been read.
    // The static keeps the result of Observe until the program ends.
    static const auto saving = Platform::NotificationCenter::Default().Observe(
        kSaveSettingsNotification, [](const auto&) { DoorsWindows_SaveSettings(); });

    gOurTools.Install();

    const auto add = [](const QString& title, auto run) {
        TGMenuHandler::Add(GetLocalizedNSString(title), run, TGMenuHandler::Place::layers);
    };
    add(u"Doors…"_qs, [](TGPtr<TGDB>) { DoorOptionsDialog().DoRunDoorOptionsDialog(); });
    add(u"Windows…"_qs, [](TGPtr<TGDB>) { WindowOptionsDialog().DoRunWindowOptionsDialog(); });
}

void DoorsWindows_SaveSettings()
{
    Stored().WriteOut();
}
