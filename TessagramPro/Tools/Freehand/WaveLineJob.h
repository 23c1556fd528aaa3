#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Freehand/WaveSettings.h"

class TGDB;
class TGObject;

/// Converts a straight line to a repeating profile, such as a spring, a rack or corrugated sheet.
class WaveLineJob
{
public:
    WaveLineJob(TGPtr<TGDB> db, const aWaveSet& settings) : mDB(std::move(db)), mSet(settings) {}

    /// Returns the wave with the look of the line. Forms that stand on the line are on its left, or with
    /// `flip` on its right. Returns an empty object if the line or the wave has no length.
    TGObject ConvertLineToWave(const TGObject& line, bool flip) const;

private:
    /// Returns the size that is in use, as a length on paper.
    double OnPaper(double global, double onPaper) const;

    const TGPtr<TGDB> mDB;
    const aWaveSet mSet;
};

/// Returns false for the wave and the zigzag, which extend to both sides.
bool StandsOnLine(WaveForm form);
