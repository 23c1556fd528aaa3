#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// How far the squiggle of a line runs past its ends. All but `none` draw a rectangle as four strokes.
enum class SquiggleEnds : qint32 { none, aLittle, far };

/// How lines are made to look drawn by hand.
struct aSquiggleRec : SettingsRecord<aSquiggleRec>
{
    static constexpr double kLeastStep = 0.1;

    SquiggleEnds SqgExt = SquiggleEnds::aLittle;
    short Simplify = 3; ///< passes that thin the result out
    bool DoBlobs = false;
    double MulFact = 1; ///< how much the hand trembles
    double Step = 1.8;  ///< between two samples along the path

    void Keys(SettingKeys& key)
    {
        key("SqgExt", SqgExt, 0, int(SquiggleEnds::far));
        key("Simplify", Simplify, 0);
        key("DoBlobs", DoBlobs);
        key("MulFact", MulFact);
        key("Step", Step, kLeastStep);
    }
};

/// Those of the command and of the tool.
extern aSquiggleRec gSquiggleSet;
