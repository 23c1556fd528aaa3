/*
 * Defines the single shared instance of each point tool's options, which start with all points
 * used, not only selected ones.
 */
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"

aScalePtsSet gScalePtsSet;
aShearPtsSet gShearPtsSet;
aDistortPtsSet gDistortPtsSet;
bool g2DMovePtsSelObjs = false;
bool g3DMovePtsSelObjs = false;
bool gPerspMovePtsSelObjs = false;
bool gRotPtsSelObjs = false;
bool gMirPtsSelObjs = false;
ToolModeRec gMovePtsToolMode;
ToolModeRec gPerspMovePtsToolMode;
