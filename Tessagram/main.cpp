#include "QuorCommon/TGLog.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Application/TGApplication.h"

#include <QThread>

int main(int argc, char** argv)
{
    QThread::currentThread()->setObjectName("Tessagram10 main-thread");
    InitLogging(true, true, true);
    TGApplication application(argc, argv);
    StartTessagram();
    return application.exec();
}
