/*
 * Holds the settings that the tools share and derives the colors of measurements and icons from
 * them. The globals start with the values given here and can be assigned from anywhere; two
 * settings are reached through functions instead. The color functions read the globals at each
 * call, so a changed setting shows the next time something is drawn with them. Icon colors pass
 * through ForIcons, which applies the common saturation.
 */
#include "TessagramPro/Runtime/LibraryVariables.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// The initial colors are constants of their own, so that the reset functions can restore them
// after the globals have been changed.
constexpr RGBColor kEnglishMeasureRGB = FernColor(0, 128, 0).RGB();
constexpr RGBColor kMetricMeasureRGB = FernColor(164, 29, 30).RGB();

bool gUseTextBdr = false;
// Kept in points, which is also the unit that SetMinBallDia expects.
double gMinBallDia = Millimeters2Points(10);

} // namespace

bool gUseOpenClip = true;
bool gUseMouseShaker = true;
bool gShowAnalyzeTopoCmd = true;
bool gDialogHidesOnDeactivate = true;
bool gLocateToolDialogAtMouse = false;
// A limit of 5000 stands for 5000 x 5000, or 25 million pixels.
long gUpperCoreImagePixelLimit = 5000;
short gZoomSpeed = 0;
RGBColor gEnglishMeasureRGB = kEnglishMeasureRGB;
RGBColor gMetricMeasureRGB = kMetricMeasureRGB;
double gIconColorSaturation = 1;

bool UseTextBorder()
{
    return gUseTextBdr;
}

void SetUseTextBorder(bool use)
{
    gUseTextBdr = use;
}

double GetMinBallDia()
{
    return gMinBallDia;
}

void SetMinBallDia(double diameter)
{
    gMinBallDia = diameter;
}

bool WindowIsNULL(TGPtr<TGDB> db)
{
    return !db;
}

// Reports and returns; the caller must still leave its procedure by itself.
void ReportBadTickleProcWindow(const QString& procedure)
{
    PlayTapSnd();
    TGLog("NULL Window: %s", qUtf8Printable(procedure));
}

void ResetEnglishMeasureColor()
{
    gEnglishMeasureRGB = kEnglishMeasureRGB;
}

void ResetMetricMeasureColor()
{
    gMetricMeasureRGB = kMetricMeasureRGB;
}

FernColor KFernEngishMeasure()
{
    return gEnglishMeasureRGB;
}

FernColor KFernMetricMeasure()
{
    return gMetricMeasureRGB;
}

Platform::Color NSEnglishMeasureColor()
{
    return KFernEngishMeasure().GetNSColor();
}

Platform::Color NSMetricMeasureColor()
{
    return KFernMetricMeasure().GetNSColor();
}

// Inches are the one case tested for, so units of any other kind get the metric color.
FernColor CurrentUnitColor(const TGUnitRecord& units)
{
    return units.IsInches() ? gEnglishMeasureRGB : gMetricMeasureRGB;
}

FernColor CurrentUnitColor(TGPtr<TGDB> db)
{
    return CurrentUnitColor(GetUnitsSafe(db));
}

// Must stay the mirror image of CurrentUnitColor, so that a value shown in both systems gets two
// different settings.
FernColor CurrentOppositeUnitColor(const TGUnitRecord& units)
{
    return units.IsInches() ? gMetricMeasureRGB : gEnglishMeasureRGB;
}

FernColor CurrentOppositeUnitColor(TGPtr<TGDB> db)
{
    return CurrentOppositeUnitColor(GetUnitsSafe(db));
}

// The color is passed by value: DeSaturate changes the copy, and the caller's color stays as it
// was.
FernColor ForIcons(FernColor color)
{
    color.DeSaturate(gIconColorSaturation);
    return color;
}

FernColor KFernEngishMeasureForIcons()
{
    return ForIcons(gEnglishMeasureRGB);
}

FernColor KFernMetricMeasureForIcons()
{
    return ForIcons(gMetricMeasureRGB);
}

RGBColor IconHiliteColor()
{
    return ForIcons(KFernHilite()).RGB();
}

RGBColor IconGuidelineColor()
{
    return ForIcons(KFernGuideline()).RGB();
}

// Unlike the measurement colors, this one is fetched from the user defaults at each call.
RGBColor IconSnapIndicatorColor()
{
    return ForIcons(TGUserDefaults::SnapIndicatorColor()).RGB();
}
