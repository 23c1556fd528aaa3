#include "TessagramPro/Tools/Dimensions/CirclePick.h"

#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

bool CirclePick::PickAt(TGPoint where, bool& missed)
{
    missed = !pick.PickAllObjDeep(where);
    return !missed && IsElliptic(*pick.TheObjS()) && IsCircle(pick.TheObjS()->UnRtRect(), centre, radius);
}

void CirclePick::Draw(TGPtr<TGDB> db, TGStrokeworks* env) const
{
    DrawObj(db, env, *pick.TheObjS(), kHiliteFillDraw);
    PaintHandlesFW(env, pick.TheObjS());
}

bool NoCircleAt(TGPtr<TGDB> db, TGPoint where, bool missed)
{
    SayIfCurve(db, where);
    return missed && MissedPick(db, where);
}

void HighlightCircleUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env)
{
    CirclePick circle(db);
    if (bool missed = false; circle.PickAt(db->UnsnappedPt(), missed))
        DrawObj(db, env, *circle.pick.TheObjS(), kHiliteFillDraw);
}
