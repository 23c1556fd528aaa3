#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Freehand/WaveSettings.h"

class TGDB;
class TGObject;

/// Makes a repeating profile of a straight line: a spring, a rack, corrugated sheet.
class WaveLineJob
{
public:
    WaveLineJob(TGPtr<TGDB> db, const aWaveSet& settings) : mDB(std::move(db)), mSet(settings) {}

    /// With the look of the line. The forms that stand on the line do so on its left, or with `flip` on its
    /// right. Empty when the line or the wave has no length.
    TGObject ConvertLineToWave(const TGObject& line, bool flip) const;

private:
    /// The one of the two sizes that counts, on paper.
    double OnPaper(double global, double onPaper) const;

    const TGPtr<TGDB> mDB;
    const aWaveSet mSet;
};

/// False for the wave and the zigzag, which swing to both sides.
bool StandsOnLine(WaveForm form);
