#pragma once

#include "TessagramPro/Tools/Corners/CornerPieces.h"
#include "TessagramPro/Tools/Corners/CornerSettings.h"

/// Whether a corner of the object, or between it and another, can be chamfered.
bool CanChamfer(const TGObject& object);

/// Cuts off the corner between two picked lines, or between two sides of one shape.
class ChamferJob
{
public:
    ChamferJob(TGPtr<TGDB> db, const ChamferRec& settings, const CornerPick& first, const CornerPick& second);

    /// Returns the new edge, or an empty object if the lengths in the settings don't fit.
    TGObject Edge() const;
    /// Opens the undo step. Beeps and returns false if the edge is empty.
    bool Place() const;

private:
    void ChamferLineLine();
    void ChamferPoly();
    /// Each side runs from the corner to the end that is kept.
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
