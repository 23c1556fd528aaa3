/*
 * Decides which picked objects can serve as an edge, be trimmed, or have an end moved, and
 * highlights what a tool would accept. Each test is stricter than the one before and builds on it.
 * They read the picked object, so a pick must have succeeded first.
 */
#include "TessagramProTools/Trim/TrimPicks.h"

#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

bool IsTrimEdge(const PickInfoRec& pick)
{
    return pick.TheObjS()->WhatObjInSet(T::line, T::dimLine, T::rect, T::rtRect, T::rrect, T::rtArc, T::arc,
                                        T::oval, T::rOval, T::poly, T::smooth, T::bez, T::dimArc,
                                        T::guideLine);
}

bool AcceptableTrimToolPick(const PickInfoRec& pick)
{
    const TGObjectSpec object = pick.TheObjS();
    return !pick.InGroup() && object->ObjectType() != T::guideLine && IsTrimEdge(pick) &&
           AllVisUnlockedNonRefObjs(&*object);
}

bool CanExtend(const PickInfoRec& pick)
{
    // Closed polygons and curves have no ends, although they can be an edge.
    const TGObject& object = pick.TheObjS();
    const bool hasEnds = object.WhatObjInSet(T::line, T::dimLine, T::rtArc, T::arc) ||
                         (object.WhatObjInSet(T::poly, T::smooth, T::bez) && !object.Closed());
    return hasEnds && AcceptableTrimToolPick(pick);
}

void HiliteAtPointer(TGPtr<TGDB> db, TGStrokeworks* env, bool (*accepts)(const PickInfoRec&))
{
    PickInfoRec pick(db);
    // The order matters, since the test needs a picked object.
    if (pick.PickAllObjOrGuideDeepNoBits(db->UnsnappedPt()) && accepts(pick))
        ShowCaught(db, env, {pick.TheObjS()});
}
