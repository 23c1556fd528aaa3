#pragma once

#include "TessagramPro/Operations/ReplaceObjects.h"

class TGStrokeworks;

/// What trims or breaks would change, shown while the user points and then placed. An object has one entry at
/// most.
struct TrimObjList
{
    std::vector<Successors> trims;
    std::vector<TGPoint> inxPoly; ///< the crossings at which they were made
    int nbrSnips = 0;             ///< objects that became shorter
    int nbrExtends = 0;

    void DrawNewObjects(TGPtr<TGDB> db, TGStrokeworks* env) const;
    /// By what most of them became.
    void HandleSounds() const;
    /// In one undo step, selected; with the sound. False when there is nothing to place.
    bool Place(TGPtr<TGDB> db) const;
};
