#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGObject;

enum class aLdrCurve : qint32 { curve, sCurve, newCurve };

struct aLdrLineRec : SettingsRecord<aLdrLineRec>
{
    aLdrCurve CurveType = aLdrCurve::curve;
    qint32 Randomize = 0; ///< up to 3: how much leaders differ from each other

    void Keys(SettingKeys& key)
    {
        key("CurveType", CurveType, 0, 2);
        key("Randomize", Randomize, 0, 3);
    }
};

/// The curve of a leader, in shares of the way from its start to its end. Chance is asked once, so it keeps
/// its shape while it is drawn.
class LeaderShape
{
public:
    explicit LeaderShape(const aLdrLineRec& settings);

    /// A Bezier with default attributes.
    TGObject Path(TGPoint start, TGPoint end) const;

private:
    void SetCurve(int level);
    void SetSCurve(int level);
    void SetNewCurve(int level);

    bool mHasTwoBends;
    // From a node to its controls, and from the middle to the two nodes there.
    TGPoint mAtStart, mAtEnd, mToMiddle, mBetween, mAtMiddle;
};
