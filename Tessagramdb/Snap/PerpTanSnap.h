#pragma once

#include "Tessagramdb/Object/TGObject.h"

/// What the first point of a tool was perpendicular or tangent to, from there to the end of the editing
/// session. The points that follow are placed so that both conditions hold.
class CPerpTanSnap
{
public:
    virtual ~CPerpTanSnap() = default;

    void ClearSnaps();
    /// Looks under the point for what the held snap key asks for; a perpendicular comes first.
    void InitSnaps(TGPtr<TGDB> db, const TGPoint& point, bool perpendicular, bool tangent);

    /// Whether InitSnaps found one.
    bool PerpendicularSnap() const { return mPerpendicularFound; }
    bool TangentSnap() const { return mTangentFound; }
    /// Empty when there is none.
    const TGObject& PerpObj() const { return mPerpendicular; }
    const TGObject& TanObj() const { return mTangent; }
    void SetPerpObj(const TGObject& object) { mPerpendicular = object; }
    /// Exchanges the objects; what was found stays.
    void SwapSnaps();

private:
    TGObject mPerpendicular;
    TGObject mTangent;
    bool mPerpendicularFound = false;
    bool mTangentFound = false;
};

/// Shared by all tools.
extern CPerpTanSnap gPerpTanSnap;

/// Where perpendiculars and tangents begin outside an editing session, while gTGAction asks for it.
extern TGPoint gPerpTanSnapDeltaPt;
void SetPerpTanAnchorPt(TGPtr<TGDB> db, const TGPoint& point);
