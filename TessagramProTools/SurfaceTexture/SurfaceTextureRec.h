#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

#include <array>

class TGUnitRecord;

enum class TextureForm : qint32 { triangles, basic, machined, notMachined };
enum class aTextureStyle : qint32 { none, oneValue, range };
enum class TextureLay : qint32 {
    none,
    parallel,
    perpendicular,
    crossed,
    multidirectional,
    particulate,
    circular,
    radial,
};
enum class TextureWaviness : qint32 { none, height, heightAndWidth };

/// The index of a roughness value in kTextureGrades, the standard series.
using aTextureUnit = qint32;
struct TextureGrade
{
    const char* micrometers;
    const char* microinches;
    bool isPreferred; ///< part of the short series
};
extern const std::array<TextureGrade, 30> kTextureGrades;

/// Everything that a symbol of surface texture tells. Lengths are in points.
struct SurfaceTextureRec : SettingsRecord<SurfaceTextureRec>
{
    TextureForm TheMode = TextureForm::basic;
    aTextureStyle mTheStyle = aTextureStyle::oneValue;
    bool IsMetric = false;
    aTextureUnit mTheUnit = 13;   ///< for a range, the finer grade
    aTextureUnit mOtherUnit = 13; ///< the coarser grade of a range
    qint32 TheTrgUnit = 2;        ///< 0 for four triangles, 3 for one
    TextureLay TheLay = TextureLay::none;
    TextureWaviness WaveHWChoice = TextureWaviness::none;
    bool OverbarChoice = false; ///< draws the bar even without text on it
    double WavinessHgt = 2.16;
    double WavinessWidth = 144;
    bool ShowWaveWidthCutoff = false;
    double WavinessWidthCutoff = 2.16;
    bool ShowRoughnessWidth = false;
    double RoughnessWidth = 36;
    bool ShowMachiningAllowance = false;
    double MachiningAllowance = 0.072;
    bool ShowAllAround = false;
    bool ShowNote = false;
    QString Note;
    bool ShowFullRuler = false; ///< offers all grades

    void Keys(SettingKeys& key);

    bool TriangleMode() const { return TheMode == TextureForm::triangles; }
    bool UseHeightText() const { return !TriangleMode() && mTheStyle != aTextureStyle::none; }

    void SetStyle(aTextureStyle style);
    /// In a range, this moves the closer of the two grades.
    void SetTheUnit(aTextureUnit grade);
    bool UnitSelected(aTextureUnit grade) const;
    void ShowAllGrades(bool all);

    TGUnitRecord TextureUnitRec(bool showUnits) const;
    QString GetUnitString(double length) const;
    QString UnitHeightStr(aTextureUnit grade) const;

private:
    void CheckToleranceSpread();
    void ResetUnit(aTextureUnit from, aTextureUnit to, aTextureUnit otherwise);
};
extern SurfaceTextureRec gSurfaceTextureSetting;
