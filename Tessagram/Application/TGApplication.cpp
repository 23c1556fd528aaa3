#include "Tessagram/Application/TGApplication.h"

#include <QIcon>

TGApplication::TGApplication(int& argc, char** argv) : QApplication(argc, argv)
{
    setApplicationName(kName);
    setApplicationVersion(kVersion);
    setDesktopFileName(u"tessagram"_qs);
    setWindowIcon(QIcon(u":/Tessagram/Tessagram.svg"_qs));
}
