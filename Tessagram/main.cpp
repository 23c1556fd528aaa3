#include "QuorCommon/TGLog.h"
#include "Tessagram/Application/CommandLine.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Application/TGApplication.h"

#include <QThread>

#include <cstdio>

int main(int argc, char** argv)
{
    if (AnswerCommandLine(argc, argv))
        return 0;
    QThread::currentThread()->setObjectName("Tessagram10 main-thread");
    InitLogging(true, true, true);
    TGApplication application(argc, argv);
    if (const CommandLine line; !line.problem.isEmpty()) {
        constexpr int kWrongUse = 2;
        std::fprintf(stderr, "%s Try --help.\n", qUtf8Printable(line.problem));
        return kWrongUse;
    }
    StartTessagram();
    EndWithTheSession();
    return application.exec();
}
