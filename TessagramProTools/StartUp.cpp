#include "TessagramProTools/StartUp.h"

#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/FernworksDRec.h"
#include "TessagramProTools/MenuCommand.h"

#include <QCoreApplication>

#include <ctime>

void Fernworks_Initialize()
{
    std::srand(unsigned(std::time(nullptr)));

    InstallLineStyles();

    static FernworksDRec store;
    store.ReadIn();
    store.WriteOut();
    QObject::connect(qApp, &QCoreApplication::aboutToQuit, qApp, [] { store.WriteOut(); });

    LibraryTools().Install();
    gOurTools.Install();
    InstallMenuCommands();
}
