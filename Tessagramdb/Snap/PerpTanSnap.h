#pragma once

#include "Tessagramdb/Object/TGObject.h"

/// The object to which the first point of a tool was perpendicular or tangent, until the editing session
/// ends. The points that follow are placed so that both conditions hold.
class CPerpTanSnap
{
public:
    virtual ~CPerpTanSnap() = default;

    void ClearSnaps();
    /// Picks the object at the point for the held snap key. If both are requested, perpendicular comes first.
    void InitSnaps(TGPtr<TGDB> db, const TGPoint& point, bool perpendicular, bool tangent);

    /// Whether InitSnaps found an object.
    bool PerpendicularSnap() const { return mPerpendicularFound; }
    bool TangentSnap() const { return mTangentFound; }
    /// Empty if there is none.
    const TGObject& PerpObj() const { return mPerpendicular; }
    const TGObject& TanObj() const { return mTangent; }
    void SetPerpObj(const TGObject& object) { mPerpendicular = object; }
    /// Swaps the two objects. PerpendicularSnap() and TangentSnap() do not change.
    void SwapSnaps();

private:
    TGObject mPerpendicular;
    TGObject mTangent;
    bool mPerpendicularFound = false;
    bool mTangentFound = false;
};

/// Shared by all tools.
extern CPerpTanSnap gPerpTanSnap;

/// Where perpendiculars and tangents start outside an editing session, if gTGAction says so.
extern TGPoint gPerpTanSnapDeltaPt;
void SetPerpTanAnchorPt(TGPtr<TGDB> db, const TGPoint& point);
