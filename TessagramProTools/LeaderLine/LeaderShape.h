#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGObject;

enum class aLdrCurve : qint32 { curve, sCurve, newCurve };

struct aLdrLineRec : SettingsRecord<aLdrLineRec>
{
    aLdrCurve CurveType = aLdrCurve::curve;
    qint32 Randomize = 0; ///< from 0 to 3: how much leaders differ from each other

    void Keys(SettingKeys& key)
    {
        key("CurveType", CurveType, 0, 2);
        key("Randomize", Randomize, 0, 3);
    }
};

/// The curve of a leader, relative to the vector from its start to its end. Random numbers are drawn once, so
/// that the curve keeps its shape while it is drawn.
class LeaderShape
{
public:
    explicit LeaderShape(const aLdrLineRec& settings);

    /// Returns a Bezier curve with default attributes.
    TGObject Path(TGPoint start, TGPoint end) const;

private:
    void SetCurve(int level);
    void SetSCurve(int level);
    void SetNewCurve(int level);

    bool mHasTwoBends;
    // mAtStart, mAtEnd and mAtMiddle lead from a node to its control points, mToMiddle leads from the start
    // to the midpoint, and mBetween from there to the two nodes around it.
    TGPoint mAtStart, mAtEnd, mToMiddle, mBetween, mAtMiddle;
};
