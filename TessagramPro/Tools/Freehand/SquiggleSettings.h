#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// How far the squiggle of a line extends past its ends. Except with `none`, a rectangle is four strokes.
enum class SquiggleEnds : qint32 { none, aLittle, far };

/// Settings for lines that look drawn by hand.
struct aSquiggleRec : SettingsRecord<aSquiggleRec>
{
    static constexpr double kLeastStep = 0.1;

    SquiggleEnds SqgExt = SquiggleEnds::aLittle;
    short Simplify = 3; ///< how often the result is simplified
    bool DoBlobs = false;
    double MulFact = 1; ///< how much the hand trembles
    double Step = 1.8;  ///< distance between two samples along the path

    void Keys(SettingKeys& key)
    {
        key("SqgExt", SqgExt, 0, int(SquiggleEnds::far));
        key("Simplify", Simplify, 0);
        key("DoBlobs", DoBlobs);
        key("MulFact", MulFact);
        key("Step", Step, kLeastStep);
    }
};

/// Shared by the command and the tool.
extern aSquiggleRec gSquiggleSet;
