#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Feedback/ToolColors.h"

class TGDB;
class TGUnitRecord;

// Settings that all tools share. The plug-ins set them from their stored settings at startup.

extern bool gUseOpenClip;
extern bool gUseMouseShaker;
extern bool gShowAnalyzeTopoCmd;
extern bool gDialogHidesOnDeactivate;
extern bool gLocateToolDialogAtMouse;
/// The side of a square, in pixels. Pictures with more pixels than this square count as large.
extern long gUpperCoreImagePixelLimit;
/// The speed of the wheel's last step, from 1 (slow) to 3 (fast), or 0 if it was too fast.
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
/// For a hover procedure that is called without a drawing: plays a sound, and writes a line to the log.
void ReportBadTickleProcWindow(const QString& procedure);

// The color of a value shows its system of measurement.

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

// Colors as they appear in icons.

/// 1 for full colors, 0 for grays.
extern double gIconColorSaturation;

FernColor ForIcons(FernColor color);
FernColor KFernEngishMeasureForIcons();
FernColor KFernMetricMeasureForIcons();
RGBColor IconHiliteColor();
RGBColor IconGuidelineColor();
RGBColor IconSnapIndicatorColor();
