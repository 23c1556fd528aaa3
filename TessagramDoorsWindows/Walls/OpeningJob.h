#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

/// What the builders of doors and windows both know: the scale, and the wall. All is built in the opening's
/// own frame (OpeningParts.h), the left end first, and then laid on the wall. Lengths are those on paper.
class OpeningJob
{
public:
    /// What closes the wall's ends takes the pen of the wall's object.
    void SetWall(double thickness, const TGObject& wall);
    /// A wall that can't be cut is covered.
    void SetCanBeCut(bool canBeCut) { mCanBeCut = canBeCut; }

    double Inch() const { return mInch; }
    /// The middles of the wall's two faces.
    void GetC1C2(TGPoint& first, TGPoint& second) const;

protected:
    /// Brings lengths of the building onto paper.
    void Scale(double scale, std::initializer_list<double*> lengths);
    void SetSampleWall(double thickness);
    /// Both faces of a sample's wall, so far to either side.
    void DrawWallLines(double reach, TGObjectList& list) const;

    TGPtr<TGDB> mDB;
    double mInch = 0;
    double mWallThickness = 0;
    bool mCanBeCut = true;
    TGObject mWall;
};
