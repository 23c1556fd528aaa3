/*
 * Runs a press that fills an area, from the choice of the area to the stored pattern. ToolDraw()
 * finds the area, lets the derived class prepare its pattern in Begin(), and then repeats drawing,
 * moving and typing until the user places the pattern or gives up. mWorking carries the outcome
 * between the steps: it becomes false once the press is dealt with, whether by storing objects or
 * by a refusal.
 */
#include "TessagramPro/Tools/Grids/AreaDraw.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Clock.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/AreaPicking.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

using T = TGObjectType;

namespace {

bool CanBeFilled(const TGObject& object)
{
    // Tests the type alone. An open polygon or curve is accepted too, since ClosedOutline() closes
    // it.
    return object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::oval, T::rOval, T::poly, T::smooth, T::bez);
}

TGObject ClosedOutline(const TGObject& shape)
{
    // Works on a copy or a conversion, so the shape in the drawing keeps its own points.
    TGObject outline = shape.ObjectType() == T::poly ? shape.Copy() : ObjectToPoly(shape, kOutlineTolerance);
    outline.SetPolygonRef(ClosedOutlineOf(shape));
    outline.SetClosed(true);
    return outline;
}

} // namespace

bool AreaDraw::ToolDraw(TGPoint click)
{
    // ChooseArea() clears mWorking if it has already answered the press, for example with a beep.
    // If it is still set, no area was found and the result is false.
    if (!ChooseArea(click))
        return !mWorking;
    // Set before Begin() and SetPattern(), so that both can use the origin.
    mOrigin = click;
    if (!Begin()) {
        SayUntilNextPress(u"Too many: increase the spacing"_qs);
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
        // Comes after both the pointer and the typing, as either may have moved the origin. The
        // next round then draws the current pattern.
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
    if (const PickedArea picked = PickArea(mDB, where, CanBeFilled)) {
        // The shape that was picked is tested again, because the pick can return one that can't be
        // filled.
        mWorking = CanBeFilled(*picked.shape);
        if (!mWorking) {
            SayIfPictureIsInTheWay(*picked.shape);
            BMU::TGSysBeep();
            return false;
        }
        mArea = ClosedOutline(*picked.shape);
        FillOn(picked.LayerList(), picked.outermost);
        return true;
    }
    mWorking = !MissedPick(mDB, where);
    // The search for a closed region starts only if the button is held, so a quick click on empty
    // paper doesn't set it off.
    if (!mWorking || !PressLasts())
        return false;
    const std::optional<FloodRegion> region = FindClosedArea(mDB, where);
    if (region) {
        mArea = region->outline;
        FillOn(region->layerList, region->singleObject);
    }
    return region.has_value();
}

/// Uses the scale of the layer that bounds the area.
void AreaDraw::FillOn(const TGObjectList& layerList, const TGObjectSpec& outline)
{
    mOutline = outline;
    mResultList = ListForResult(mDB, mDB->CurrentList(), layerList);
    WorkOn(mResultList);
}

/// The pointer may move meanwhile, since the user can drag the pattern into place at once.
bool AreaDraw::PressLasts()
{
    const double pressed = mPressTime;
    double now = pressed;
    TGPoint pointer;
    do {
        mLoop.NewTGMouseQuick(pointer);
        now = Platform::Time();
    } while (!mLoop.MouseUp() && !mLoop.Escaped() && QuickClick(pressed, now));
    // The release has been used, so the pattern follows the pointer to the next click.
    if (mLoop.MouseUp())
        mLoop.BeginWithTypedClick();
    // After a release, the time of the event counts and not the time at which the loop noticed it.
    // Otherwise a slow round could turn a click into a long press.
    return !mLoop.Escaped() && !QuickToolClick(pressed, mLoop.MouseUp() ? mLoop.LastEventTime() : now);
}

void AreaDraw::Place()
{
    // The undo step is opened first, because Pattern() may itself change the drawing.
    mDB->SetUndo();
    const std::vector<TGObject> pattern = Pattern();
    // mWorking stays set here, so ToolDraw() returns false.
    if (pattern.empty())
        return;
    SetObjectsInOutline(pattern, mDB, mResultList, EndsAtOutline() ? mOutline : TGObjectSpec());
    mWorking = false;
}

void ShowArea(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // Looks for a closed shape only. Regions enclosed by several objects aren't searched for while
    // the pointer merely moves.
    const PickedArea area = PickArea(db, db->UnsnappedPt(), CanBeFilled);
    if (area && CanBeFilled(*area.shape))
        DrawObj(db, env, *area.shape, kHiliteFillDraw);
}
