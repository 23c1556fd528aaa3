#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Feedback/ToolColors.h"

class TGDB;
class TGUnitRecord;

// What all tools share. The plug-ins set these from their settings when they start.

extern bool gUseOpenClip;
extern bool gUseMouseShaker;
extern bool gShowAnalyzeTopoCmd;
extern bool gDialogHidesOnDeactivate;
extern bool gLocateToolDialogAtMouse;
/// The most pixels along a side of a picture that is cut.
extern long gUpperCoreImagePixelLimit;
/// The class of speed of the wheel's last step.
extern short gZoomSpeed;

bool UseTextBorder();
void SetUseTextBorder(bool use);
double GetMinBallDia();
void SetMinBallDia(double diameter);

constexpr bool UseButtonDocks()
{
    return true;
}
bool WindowIsNULL(TGPtr<TGDB> db);
/// For a hover procedure that finds no drawing: a tap, and a line in the log.
void ReportBadTickleProcWindow(const QString& procedure);

// A value's colour tells its system of measure.

extern RGBColor gEnglishMeasureRGB;
extern RGBColor gMetricMeasureRGB;

void ResetEnglishMeasureColor();
void ResetMetricMeasureColor();
FernColor KFernEngishMeasure();
FernColor KFernMetricMeasure();
Platform::Color NSEnglishMeasureColor();
Platform::Color NSMetricMeasureColor();
FernColor CurrentUnitColor(const TGUnitRecord& units);
FernColor CurrentUnitColor(TGPtr<TGDB> db);
FernColor CurrentOppositeUnitColor(const TGUnitRecord& units);
FernColor CurrentOppositeUnitColor(TGPtr<TGDB> db);

// Colours as icons show them.

/// 1 for full colours, 0 for greys.
extern double gIconColorSaturation;

FernColor ForIcons(FernColor color);
FernColor KFernEngishMeasureForIcons();
FernColor KFernMetricMeasureForIcons();
RGBColor IconHiliteColor();
RGBColor IconGuidelineColor();
RGBColor IconSnapIndicatorColor();
