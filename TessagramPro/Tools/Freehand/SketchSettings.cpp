/*
 * Defines the brush settings, their default brushes, and how both are exchanged with stored
 * settings. The table of presets fixes the number of brushes, and the other functions keep the
 * list at that length, so that a brush index within the table stays valid.
 */
#include "TessagramPro/Tools/Freehand/SketchSettings.h"

// Its constructor reads kPresets, which is defined further down. That works because a constexpr
// table is initialized at compile time.
aSketchRec gSketch;

namespace {

struct Preset
{
    aBrushType type;
    bool variable;
    double size, least, angle;
};

// The position in the table is the brush's index, so a new order would change what a stored
// CurrBrushID selects. The default of 7 is the round brush of size 9.
constexpr Preset kPresets[] = {
    {kLineBrush, false, 1, 1, 0},
    {kSquiggleBrush, false, 1, 1, 0},
    {kCalligraphicBrush, false, 12, 2, 120},
    {kCalligraphicBrush, true, 18, 3, 60},
    {kCalligraphicBrush, true, 24, 4, 120},
    {kRoundBrush, false, 3, 1, 0},
    {kRoundBrush, false, 5, 2, 0},
    {kRoundBrush, false, 9, 3, 0},
    {kRoundBrush, false, 13, 4, 0},
    {kRoundBrush, false, 19, 5, 0},
    {kRoundBrush, true, 5, 2, 0},
    {kRoundBrush, true, 9, 3, 0},
    {kRoundBrush, true, 13, 4, 0},
    {kRoundBrush, true, 17, 5, 0},
    {kRoundBrush, true, 21, 6, 0},
    {kQuillBrush, false, 3, 1, 0},
    {kQuillBrush, false, 5, 2, 0},
    {kQuillBrush, false, 9, 3, 0},
    {kQuillBrush, false, 13, 4, 0},
    {kQuillBrush, false, 19, 5, 0},
    {kQuillBrush, true, 5, 2, 0},
    {kQuillBrush, true, 9, 3, 0},
    {kQuillBrush, true, 13, 4, 0},
    {kQuillBrush, true, 17, 5, 0},
    {kQuillBrush, true, 21, 6, 0},
};

} // namespace

void aBrush::Keys(SettingKeys& key)
{
    key("BrushType", BrushType, kLineBrush, kQuillBrush);
    key("Locked", Locked);
    key("VariablePen", VariablePen);
    key("PenSize", PenSize, kLeastSize, kLargestSize);
    key("PenSizeUnit", PenSizeUnit);
    key("MinVariablePen", MinVariablePen, 0, kLargestSize);
    key("PenAngle", PenAngle, -360, 360);
}

void aSketchRec::Keys(SettingKeys& key)
{
    // CurrentBrush doesn't check the index, so the upper bound is the last preset, 24.
    key("CurrBrushID", CurrBrushID, 0, double(std::size(kPresets) - 1));
    // Works on a copy, so that a stored list of another length can't resize BrushList. Surplus
    // entries are ignored.
    std::vector<aBrush> stored = BrushList;
    key("BrushList", stored);
    // A shorter list only changes the brushes that it contains.
    std::copy_n(stored.begin(), std::min(stored.size(), BrushList.size()), BrushList.begin());
    key("ShakeyLine", ShakeyLine);
    key("ConvertToBez", ConvertToBez);
    key("BezSmooth", BezSmooth, 0, 3);
}

void aSketchRec::ResetBrushes()
{
    // Starts from new brushes, so that members without a preset, such as the unit, are reset too.
    // The selected index stays.
    BrushList.assign(std::size(kPresets), aBrush());
    for (size_t i = 0; i < BrushList.size(); ++i) {
        const Preset& preset = kPresets[i];
        aBrush& brush = BrushList[i];
        brush.BrushType = preset.type;
        brush.VariablePen = preset.variable;
        brush.PenSize = preset.size;
        brush.MinVariablePen = preset.least;
        brush.PenAngle = preset.angle;
    }
}

double CurveErrorOf(int freedom)
{
    // The values are squares: the default freedom of 2 gives 16, which is 4 pixels. The index
    // isn't checked.
    constexpr double kErrors[] = {4, 8, 16, 20};
    return kErrors[freedom];
}
