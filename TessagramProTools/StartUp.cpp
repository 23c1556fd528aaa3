#include "TessagramProTools/StartUp.h"

#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/BindTools.h"
#include "TessagramPro/Tools/Clouds/CloudTool.h"
#include "TessagramPro/Tools/Flood/FloodTool.h"
#include "TessagramPro/Tools/TransformPoints/PointsTools.h"
#include "TessagramProTools/Balloons/TGBalloonTextDelegate.h"
#include "TessagramProTools/Cloud/TGCloudToolDelegate.h"
#include "TessagramProTools/FernworksDRec.h"
#include "TessagramProTools/Flood/TGFloodToolDelegate.h"
#include "TessagramProTools/LinearDuplicate/LinearDuplicateTools.h"
#include "TessagramProTools/LinearRepeat/LinearRepeatTool.h"
#include "TessagramProTools/Move/MoveTool.h"
#include "TessagramProTools/Radial/RadialTools.h"
#include "TessagramProTools/Rotate/RotateTool.h"
#include "TessagramProTools/Rotate/SpinTool.h"
#include "TessagramProTools/Scale/ScaleTool.h"
#include "TessagramProTools/Stretch/StretchTool.h"

#include <QCoreApplication>

#include <ctime>

namespace {

void InstallCloudTool()
{
    g2DCloudTNum = BindTool(fwCloudToolID, std::make_unique<TGCloudToolDelegate>(), kControlsOfAShape);
}

void InstallTransformationTools()
{
    BindTool(linearMoveToolID, kMoveTool);
    BindTool(linearRepeatToolID, kLinearRepeatTool);
    BindTool(linearDuplicateToolID, kLinearDuplicateTool);
    BindTool(linearDistributeToolID, kLinearDistributeTool);
}

void InstallRadialTransformTools()
{
    BindTool(kRotateToolID, kRotateTool);
    BindTool(fwSpinToolID, kSpinTool);
    BindTool(kScaleToolID, kScaleTool);
    BindTool(fwStretchToolID, kStretchTool);
    BindTool(radialRepeatToolID, kRadialRepeatTool);
    BindTool(radialDuplicateToolID, kRadialDuplicateTool);
    BindTool(radialDistributeToolID, kRadialDistributeTool);
}

void InstallTransformPointsTools()
{
    BindTool(fwMovePointsToolID, kMovePtsTool);
    BindTool(fwRotatePointsToolID, kRotatePtsTool);
    BindTool(fwScalePointsToolID, kScalePtsTool);
    BindTool(fwMirrorPointsToolID, kMirrorPtsTool);
    BindTool(fwShearPointsToolID, kShearPtsTool);
    BindTool(fwDistortPointsToolID, kDistortPtsTool);
}

void InstallFloodTool()
{
    gFloodToolNum = BindTool(fwFloodToolID, std::make_unique<TGFloodToolDelegate>(), kControlsOfAShape);
}

} // namespace

void Fernworks_Initialize()
{
    std::srand(unsigned(std::time(nullptr)));

    InstallLineStyles();

    static FernworksDRec store;
    store.ReadIn();
    store.WriteOut();
    QObject::connect(qApp, &QCoreApplication::aboutToQuit, qApp, [] { store.WriteOut(); });

    InstallCloudTool();
    InstallTransformationTools();
    InstallRadialTransformTools();
    InstallTransformPointsTools();
    InstallBalloonTextTool();
    InstallFloodTool();
}
