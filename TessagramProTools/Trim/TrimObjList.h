#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

class TGStrokeworks;

struct aTrimObj
{
    TGObjectSpec object;
    TGObject newObj; ///< takes its place; an empty one only deletes it
};

/// What trims would change, shown while the user points and then placed. An object has one entry at most.
struct TrimObjList
{
    std::vector<aTrimObj> trims;
    std::vector<TGPoint> inxPoly; ///< the crossings at which they were made
    int nbrSnips = 0;             ///< objects that became shorter
    int nbrExtends = 0;

    void DrawNewObjects(TGPtr<TGDB> db, TGStrokeworks* env) const;
    /// By what most of them became.
    void HandleSounds() const;
    /// In one undo step, selected; with the sound. False when there is nothing to place.
    bool Place(TGPtr<TGDB> db) const;
};
