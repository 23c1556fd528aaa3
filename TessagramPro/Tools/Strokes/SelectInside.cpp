/*
 * Finds the objects inside a shape, and decides from the modifier keys how a marquee press
 * selects. PressWithMarquee either passes the click and a mode to the caller's drawing function
 * or, with Option, goes to SelectByObject. That function picks a closed shape and selects what
 * ObjectsInside returns for it. ObjectsInside reduces the shape to a rectangle or polygon before
 * IsInside tests the candidates.
 */
#include "TessagramPro/Tools/Strokes/SelectInside.h"

#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

bool IsInside(const TGObject& shape, const TGObject& object)
{
    switch (object.ObjectType()) {
    case T::line:
    case T::dimLine: {
        const TGLine line = object.Line();
        return PtInThisObj(shape, line.p1) && PtInThisObj(shape, line.p2);
    }
    case T::rtRect:
        return RtRectThisObj(shape, object);
    case T::poly:
        return PolyInThisObj(shape, object);
    case T::point:
        return PtInThisObj(shape, object.Bounds().TopLeft());
    default:
        // Bounds are stricter than the outline itself: a circle of radius 8 centered in one of
        // radius 10 is left out, because the corners of its bounds are about 11.3 from the center.
        return RectInThisObj(shape, object.Bounds());
    }
}

bool Encloses(const TGObject& object)
{
    // Objects with a point list may be open, so they are asked. The other kinds listed are closed
    // by nature.
    return HasPointList(object) ? object.Closed()
                                : object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::oval, T::rOval);
}

bool SelectByObject(TGPtr<TGDB> db, TGPoint click)
{
    PickInfoRec pick(db);
    // The second pick has no filter. If it finds an object that encloses nothing, the press
    // returns false without calling MissedPick.
    if (!pick.PickAllObjDeep(click, Encloses))
        return !pick.PickAllObjDeep(click) && MissedPick(db, click);
    const TGObjectSpec shape = pick.TheObjS();
    PlayPickSound();
    db->UnselectAll();
    FernBuffer buffer(db);
    buffer.Show([&](TGStrokeworks* env) { DrawObj(db, env, *shape, kHiliteDraw); });
    DelayTillMouseUp();
    // The drawing may have gone during the wait for the mouse button.
    if (!db)
        return true;
    CaughtObjects inside = ObjectsInside(db, *shape);
    // The shape, or the outermost object that contains it, must not end up in its own selection.
    std::erase(inside, pick.Outermost());
    SelectCaught(db, inside, SelectBy::replacing);
    return true;
}

} // namespace

CaughtObjects ObjectsInside(TGPtr<TGDB> db, const TGObject& shape)
{
    const TGObject outline =
        shape.WhatObjInSet(T::rect, T::poly) ? shape.Copy() : ObjectToPoly(shape, kOutlineTolerance);
    // The bounds narrow down the candidates before the more exact test.
    return CatchObjects(db, outline.Bounds(), SelectableObjects, UnlockedRequestedLayers,
                        [&](const TGObjectSpec& object) { return IsInside(outline, *object); });
}

bool PressWithMarquee(TGPtr<TGDB> db, const std::function<bool(TGPoint, SelectBy)>& draw)
{
    const TGPoint click = db->UnsnappedPt();
    switch (GetModKeys()) {
    // Command makes no difference here: it replaces the selection, as a plain press does.
    case kNoModKeys:
    case kCommandOnly:
        return draw(click, SelectBy::replacing);
    case kShiftOnly:
        return draw(click, SelectBy::toggling);
    case kOptionOnly:
        return SelectByObject(db, click);
    default:
        return false;
    }
}

void SetMarqueeCursor()
{
    SetSelectingCursor(GetModKeys() == kOptionOnly ? Fernworks::pickleFork() : Fernworks::plusCsr());
}
