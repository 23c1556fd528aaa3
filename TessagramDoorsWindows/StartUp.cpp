#include "TessagramDoorsWindows/StartUp.h"

#include "TessagramDoorsWindows/DoorWindDRec.h"
#include "TessagramDoorsWindows/Doors/CTGDoorToolDelegate.h"
#include "TessagramDoorsWindows/People/PeopleTool.h"
#include "TessagramDoorsWindows/Windows/CTGWindowToolDelegate.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/BindTools.h"

#include <QCoreApplication>

std::shared_ptr<TGPickboardItem> gPeopleToolNum;
std::shared_ptr<TGPickboardItem> gDoorToolNum;
std::shared_ptr<TGPickboardItem> gWindowToolNum;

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

    // People
    gPeople = stored.People;
    gPeopleToolNum = BindTool(kPeopleToolID, kPeopleTool);

    // Doors
    gDoorSet = stored.DoorSet;
    gDoorOptions = stored.DoorOpts;
    gDoorToolNum =
        BindTool(kDoorToolID, std::make_unique<CTGDoorToolDelegate>(), WallToolDelegate::kCapabilities);

    // Windows
    gWindSet = stored.WindSet;
    gWindOptions = stored.WindOpts;
    gWindowToolNum =
        BindTool(kWindowToolID, std::make_unique<CTGWindowToolDelegate>(), WallToolDelegate::kCapabilities);
}

void DoorsWindows_SaveSettings()
{
    DoorWindDRec& stored = Stored();

    // People
    stored.People = gPeople;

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
