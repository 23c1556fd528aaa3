#pragma once

#include "TessagramPro/Operations/ReplaceObjects.h"

class TGStrokeworks;

/// The changes that trimming or breaking would make. They are shown while the user points, and then placed.
/// Each object has at most one entry.
struct TrimObjList
{
    std::vector<Successors> trims;
    std::vector<TGPoint> inxPoly; ///< the intersections at which the changes are made
    int nbrSnips = 0;             ///< objects that became shorter
    int nbrExtends = 0;

    void DrawNewObjects(TGPtr<TGDB> db, TGStrokeworks* env) const;
    /// Plays the sound for what happened to most objects.
    void HandleSounds() const;
    /// Places the changes in one undo step, selects the objects, and plays the sound. Returns false if there
    /// is nothing to place.
    bool Place(TGPtr<TGDB> db) const;
};
