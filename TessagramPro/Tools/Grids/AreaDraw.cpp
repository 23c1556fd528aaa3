#include "TessagramPro/Tools/Grids/AreaDraw.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

using T = TGObjectType;

namespace {

bool CanBeFilled(const TGObject& object)
{
    return object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::oval, T::rOval, T::poly, T::smooth, T::bez);
}

TGObject ClosedOutline(const TGObject& shape)
{
    TGObject outline = shape.ObjectType() == T::poly ? shape.Copy() : ObjectToPoly(shape, kOutlineTolerance);
    if (!outline.Closed()) {
        outline.PolygonRef().Append(outline.PolygonRef().front());
        outline.SetClosed(true);
    }
    return outline;
}

} // namespace

bool AreaDraw::ToolDraw(TGPoint click)
{
    if (!ChooseArea(click))
        return !mWorking;
    mOrigin = click;
    if (!Begin()) {
        BMU::TGSysBeep();
        mWorking = false;
        return true;
    }

    mDB->UnselectAll();
    SetPattern();
    FernEdit edit(mDB);
    edit.SetUpPoint();
    const Ending ending = TrackTwoPhases(click, click, mOrigin, [&](Phase) {
        mLoop.Scroll();
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawObj(mDB, env, mArea, kHiliteDraw);
            DrawPattern(env);
        });
        Platform::SetCursor(Fernworks::smallPlusCsr());
        ShowPointInfo(edit, mOrigin);
        NextOrigin();
        const Typing typing =
            mLoop.Escaped() ? Typing::none : TypeOnTab([&] { return edit.EditPoint(mOrigin); });
        SetPattern();
        return typing;
    });
    if (ending == Ending::pointed || ending == Ending::typed)
        Place();
    return !mWorking;
}

bool AreaDraw::ChooseArea(TGPoint click)
{
    const TGPoint where = UnsnappedClick(mDB, click);
    if (PickInfoRec pick(mDB); pick.PickAllObjDeep(where)) {
        mWorking = CanBeFilled(*pick.TheObjS());
        if (mWorking)
            mArea = ClosedOutline(*pick.TheObjS());
        else
            BMU::TGSysBeep();
        return mWorking;
    }
    mWorking = !MissedPick(mDB, where);
    return mWorking && PressPauses(click) && CanFloodRegion(mDB, where, mArea);
}

void AreaDraw::Place()
{
    mDB->SetUndo();
    const std::vector<TGObject> pattern = Pattern();
    if (pattern.empty())
        return;
    for (const TGObject& object : pattern)
        SetTheObject(mDB, object);
    mWorking = false;
}

void ShowArea(TGPtr<TGDB> db, TGStrokeworks* env)
{
    PickInfoRec pick(db);
    if (pick.PickAllObjDeep(db->UnsnappedPt()) && CanBeFilled(*pick.TheObjS()))
        DrawObj(db, env, *pick.TheObjS(), kHiliteFillDraw);
}
