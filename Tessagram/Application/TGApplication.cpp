#include "Tessagram/Application/TGApplication.h"

TGApplication::TGApplication(int& argc, char** argv) : QApplication(argc, argv)
{
    setApplicationName("Tessagram");
    setApplicationVersion("10.0");
}
