/*
 * Carries out the placement that doors and windows share: it builds the objects, opens the undo
 * step, cuts the wall if asked, and then places the opening.
 */
#include "TessagramDoorsWindows/Walls/WallOpening.h"

#include "TessagramDoorsWindows/Walls/WallCutting.h"
#include "TessagramDoorsWindows/Walls/WallFace.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"

void WallOpening::ShowInfo(TGPoint pointer) const
{
    ShowLocationPt(mDB, pointer);
}

// Returns 0 if the wall can't be cut, so that no real width is within the limit. Lines of 80 and
// 100 give 80.
double WallOpening::WidestCut(TGPtr<TGDB> db, const WallFace& first, const WallFace& second)
{
    return CanBeCut(db, first, second) ? std::min(first.leg.Length(), second.leg.Length()) : 0;
}

TGPolygonRef WallOpening::Place(const WallFace& first, const WallFace& second) const
{
    const TGObjectList objects = Objects();
    // Has to precede both the cut and the placement, so that one undo reverts them together.
    mDB->SetUndo();
    const TGPolygonRef ends = CutsWall() ? CutTheWall(mDB, first.pick, second.pick, objects) : TGPolygonRef();
    PlaceOurDoorObjs(mDB, first.pick, TrimsWall(), mLayer, objects);
    return ends;
}
