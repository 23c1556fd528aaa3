#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

enum class WaveForm : qint32 { wave, zigZag, rack, frieze, oWave, tile, scallop };

/// Sizes along the line and across it, each in the real world and on paper.
struct aWaveSet : SettingsRecord<aWaveSet>
{
    WaveForm TheWave = WaveForm::wave;
    double WaveLgt = 144;
    double WaveAmp = 36;
    double TopLength = 100; ///< the flat ends of a rack's teeth
    double BotLength = 24;  ///< between the teeth
    double OnPWaveL = 144;
    double OnPWaveA = 36;
    double OnPTopL = 100;
    double OnPBotL = 24;
    /// Whether the sizes in the real world are used, or else those on paper.
    bool ToScale = true;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    /// Stretches the waves, so that a whole number of them fits the line.
    bool Accordian = true;

    void Keys(SettingKeys& key)
    {
        key("TheWave", TheWave, 0, int(WaveForm::scallop));
        key("WaveLgt", WaveLgt, 0);
        key("WaveAmp", WaveAmp, 0);
        key("TopLength", TopLength, 0);
        key("BotLength", BotLength, 0);
        key("OnPWaveL", OnPWaveL, 0);
        key("OnPWaveA", OnPWaveA, 0);
        key("OnPTopL", OnPTopL, 0);
        key("OnPBotL", OnPBotL, 0);
        key("ToScale", ToScale);
        key("SizeUnit", SizeUnit);
        key("Accordian", Accordian);
    }
};

extern aWaveSet g2DWaveSet;
