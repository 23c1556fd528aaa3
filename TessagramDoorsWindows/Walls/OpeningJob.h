#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

/// Shared by the builders of doors and windows: the scale, and the wall. Everything is built in the opening's
/// own coordinates (OpeningParts.h), beginning with the left end, and then placed on the wall. Lengths are on
/// paper.
class OpeningJob
{
public:
    /// The lines that close the ends of the wall get the pen of this object.
    void SetWall(double thickness, const TGObject& wall);
    /// The opening covers a wall that can't be cut.
    void SetCanBeCut(bool canBeCut) { mCanBeCut = canBeCut; }

    double Inch() const { return mInch; }
    /// Returns the centers of the wall's two faces.
    void GetC1C2(TGPoint& first, TGPoint& second) const;

protected:
    /// Converts real-world lengths to lengths on paper.
    void Scale(double scale, std::initializer_list<double*> lengths);
    void SetSampleWall(double thickness);
    /// Draws both faces of a sample's wall, this far to each side.
    void DrawWallLines(double reach, TGObjectList& list) const;

    TGPtr<TGDB> mDB;
    double mInch = 0;
    double mWallThickness = 0;
    bool mCanBeCut = true;
    TGObject mWall;
};
