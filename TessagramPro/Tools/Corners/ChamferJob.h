#pragma once

#include "TessagramPro/Tools/Corners/CornerPieces.h"
#include "TessagramPro/Tools/Corners/CornerSettings.h"

/// What a chamfer can begin and end on.
bool CanChamfer(const TGObject& object);

/// The corner that is cut off between two picked lines, or between two sides of one shape.
class ChamferJob
{
public:
    ChamferJob(TGPtr<TGDB> db, const ChamferRec& settings, const CornerPick& first, const CornerPick& second);

    /// The new edge; an empty object where the settings do not fit.
    TGObject Edge() const;
    /// False, with a beep, for an empty edge. Opens the undo step.
    bool Place() const;

private:
    void ChamferLineLine();
    void ChamferPoly();
    /// Each side leads from the corner to its kept end.
    void SetCut(const TGLine& firstSide, const TGLine& secondSide);
    TGObject BuildNewPoly() const;

    TGPtr<TGDB> mDB;
    const ChamferRec mSet;
    const CornerPick& mFirst;
    const CornerPick& mSecond;

    bool mFits = false;
    TGLine mCut;
    TGObject mFirstPiece; ///< what the first object becomes
    TGObject mSecondPiece;
    std::optional<ClickedCorner> mCorner;
};
