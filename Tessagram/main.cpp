#include "QuorCommon/TGLog.h"
#include "Tessagram/StartAndEnd.h"
#include "Tessagram/TGApplication.h"

#include <QThread>

int main(int argc, char** argv)
{
    QThread::currentThread()->setObjectName("Tessagram10 main-thread");
    InitLogging(true, true, true);
    TGApplication application(argc, argv);
    StartTessagram();
    return application.exec();
}
