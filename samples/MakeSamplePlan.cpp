/*
 * Starts Qt and the drawing libraries, then saves the plan; a wrong argument count or a failed
 * save exits with 1.
 */
#include "SamplePlan.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"

#include <QApplication>

// Creates the sample drawing:  MakeSamplePlan plan.tx10
int main(int argc, char** argv)
{
    // Qt reads this when the application is constructed.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    InitStrokeworks();
    InitFileTranslators();
    return argc == 2 && SaveSamplePlan(application.arguments().last()) ? 0 : 1;
}
