#include "TessagramDoorsWindows/StartUp.h"

#include "TessagramDoorsWindows/DoorWindDRec.h"
#include "TessagramDoorsWindows/Doors/DoorOptions.h"
#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramDoorsWindows/Windows/WindowOptions.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "Tessagramdb/Commands/TGMenuHandler.h"

#include <QCoreApplication>

namespace {

/// As they were read, until they are saved.
DoorWindDRec& Stored()
{
    static DoorWindDRec stored;
    return stored;
}

} // namespace

void DoorsWindows_Initialize()
{
    InstallLineStyles();
    DoorWindDRec& stored = Stored();
    stored.ReadIn();
    QObject::connect(qApp, &QCoreApplication::aboutToQuit, qApp, DoorsWindows_SaveSettings);

    // Doors
    gDoorSet = stored.DoorSet;
    gDoorOptions = stored.DoorOpts;

    // Windows
    gWindSet = stored.WindSet;
    gWindOptions = stored.WindOpts;

    gOurTools.Install();

    const auto add = [](const QString& title, auto run) {
        TGMenuHandler::Add(GetLocalizedNSString(title), run, TGMenuHandler::Place::layers);
    };
    add(u"Doors…"_qs, [](TGPtr<TGDB>) { DoorOptionsDialog().DoRunDoorOptionsDialog(); });
    add(u"Windows…"_qs, [](TGPtr<TGDB>) { WindowOptionsDialog().DoRunWindowOptionsDialog(); });
}

void DoorsWindows_SaveSettings()
{
    DoorWindDRec& stored = Stored();

    // Doors
    if (gRememberDoors) {
        stored.DoorSet = gDoorSet;
        stored.DoorOpts = gDoorOptions;
    }

    // Windows
    if (gRememberWindows) {
        stored.WindSet = gWindSet;
        stored.WindOpts = gWindOptions;
    }

    stored.WriteOut();
}
