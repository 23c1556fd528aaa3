/*
 * Finds the circle, arc or rounded corner under a point and measures it. PickAt fills the pick,
 * `centre` and `radius` that AngleToward and Draw rely on, so they may be called only after it has
 * returned true.
 */
#include "TessagramPro/Tools/Dimensions/CirclePick.h"

#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Object/TGObject.h"

bool CirclePick::PickAt(TGPoint where)
{
    const auto isRound = [&](const TGObject& object) {
        return IsCircular(object) || RoundCornerAt(object, where).NotEmptyObject();
    };
    if (!pick.PickAllObjDeep(where, isRound))
        return false;
    // A rounded corner is just a part of the object that was picked, so it replaces that object in
    // the list. The center and radius then come from the corner's own rectangle.
    if (const TGObject corner = RoundCornerAt(*pick.TheObjS(), where); corner.NotEmptyObject()) {
        pick.NewTheList();
        pick.AppendToList(corner);
    }
    return IsCircle(pick.TheObjS()->UnRtRect(), centre, radius);
}

double CirclePick::AngleToward(TGPoint place, bool isDiameter) const
{
    return GetAngle(centre, PlaceOnArc(*pick.TheObjS(), place, isDiameter));
}

void CirclePick::Draw(TGPtr<TGDB> db, TGStrokeworks* env) const
{
    DrawObj(db, env, *pick.TheObjS(), kHiliteFillDraw);
    PaintHandlesFW(env, pick.TheObjS());
}

bool NoCircleAt(TGPtr<TGDB> db, TGPoint where)
{
    SayWhyNoCircle(db, where);
    // MissedPick runs only if this unfiltered pick finds nothing.
    return !PickInfoRec(db).PickAllObjDeep(where) && MissedPick(db, where);
}

void HighlightCircleUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env)
{
    CirclePick circle(db);
    if (circle.PickAt(db->UnsnappedPt()))
        DrawObj(db, env, *circle.pick.TheObjS(), kHiliteFillDraw);
}
