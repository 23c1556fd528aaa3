/*
 * Carries out a press of the flood tool, with the modifier keys deciding between filling and
 * adopting attributes. DoFlood first looks for an object at the point and, if it may be refilled,
 * hands it back in clicked with refill set. Otherwise it searches for a closed area and returns
 * the fill in flood, either as a copy of the one shape around it or as the traced outline.
 * AdoptFlood works the other way round and gives the attributes of a shape in the drawing to the
 * tool.
 */
#include "TessagramPro/Tools/Flood/FloodTool.h"

#include "QuorCommon/TGLog.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

TGPickboardItemRef gFloodToolNum;

namespace {

/// Returns null for a member of a group.
std::shared_ptr<TGLayer> LayerOf(const TGPtr<TGDB>& db, const TGObjectSpec& object)
{
    unsigned long index = 0;
    return db->FindMatchingLayer(object.List(), index) ? db->GetLayer(index) : nullptr;
}

bool CanRefill(const TGObjectSpec& object)
{
    return IsShape(object) && ToolMayChange(object);
}

/// Whether the area is the whole inside of one shape, not only a loop, a hole, or one side of a diagonal.
/// Needs small tolerances, since walls are thin on paper.
bool IsWholeShape(const FloodRegion& region)
{
    if (!region.singleObject.Valid() || !IsShape(region.singleObject))
        return false;
    const TGPolygonRef outline = BuildObjectPoly(&*region.singleObject, kOutlineTolerance);
    const TGRect shape = outline.Bounds(), area = region.outline.Bounds();
    // Allows for an outline that is off by the tolerance along its sides. For a shape of 200 by
    // 100, that is 300 times the tolerance.
    const double slack = kOutlineTolerance * (shape.Width() + shape.Height());
    // Equal bounds alone would accept half of a rectangle cut by its diagonal. For 200 by 100,
    // that half has an area of 10000 instead of 20000, so the last test refuses it.
    return EqualTPt(shape.TopLeft(), area.TopLeft(), kOutlineTolerance) &&
           EqualTPt(shape.BottomRight(), area.BottomRight(), kOutlineTolerance) &&
           PolyArea(region.outline.PolygonRef()) > PolyArea(outline) - slack;
}

/// Returns a filled copy of the shape. It keeps the curves, which the traced outline only approximates.
TGObject FilledCopy(const TGPtr<TGDB>& db, const TGObjectSpec& shape)
{
    TGLog("Changing attributes on an object");
    if (LayerOf(db, shape)) {
        PlayNeedleSnd();
    } else {
        TGLog("Changing attributes on an object inside group");
        PlayDropSnd();
    }
    TGObject copy = shape->Copy();
    // The shape may be locked, since only the copy changes, and the fill doesn't take over the
    // lock.
    copy.SetLocked(false);
    ApplyToolAttributesToObject(copy);
    return copy;
}

bool DoFlood(const TGPtr<TGDB>& db, const TGPoint& point, TGObject& flood, bool& refill,
             TGObjectSpec& clicked)
{
    // An object at the point ends the press, even if it can't be refilled: the result is still
    // true, with refill false and flood untouched.
    if (TGObjectSpec picked; PickOneObjS(db, point, picked)) {
        refill = CanRefill(picked);
        if (refill) {
            clicked = picked;
            PlayNeedleSnd();
        } else if (picked->ObjectType() != TGObjectType::grp) {
            PlayMissedPickSnd();
            SayIfPictureIsInTheWay(*picked);
        }
        return true;
    }

    Platform::SetCursor(Fernworks::watchCsr());
    const std::optional<FloodRegion> region = FindClosedArea(db, point);
    // Comes before the test of the result, so that the watch also goes away when no area was
    // found.
    SetFloodToolCursor();
    if (!region) {
        PlayMissedPickSnd();
        return false;
    }
    // Here clicked carries the list of the layer, whereas for a refill it is the picked object.
    clicked = TGObjectSpec(0, region->layerList);
    if (IsWholeShape(*region)) {
        flood = FilledCopy(db, region->singleObject);
    } else {
        PlayDropSnd();
        flood = region->outline;
        const TGObjectList layer = region->layerList;
        if (RemarkOfLastPress().isEmpty() && ListForResult(db, db->CurrentList(), layer) == layer)
            SayUntilNextPress(u"To put the fill behind the lines, choose Object ▸ Arrange ▸ Send to Back"_qs);
    }
    return true;
}

} // namespace

bool DrawFloodTool(TGPtr<TGDB> db, const TGPoint& point, TGObject& flood, bool& refill, TGObjectSpec& clicked)
{
    // DoFlood sets this only when it picks an object. A result of true doesn't mean that flood
    // holds a new fill, since a pick or an adoption leaves it as it was.
    refill = false;
    switch (GetModKeys()) {
    case kNoModKeys:
    case kCommandOnly:
        return DoFlood(db, point, flood, refill, clicked);
    case kOptionOnly:
        return AdoptFlood(db, point);
    default:
        return false;
    }
}

bool AdoptFlood(TGPtr<TGDB> db, TGPoint point)
{
    PickInfoRec pick(db);
    if (!pick.PickAllObjDeep(point, IsShape)) {
        // The second pick, without the filter, only chooses the sound: one for an object that is
        // no shape, another for an empty place.
        pick.PickAllObjDeep(point) ? PlayMissedPickSnd() : BMU::TGSysBeep();
    } else {
        if (gFloodToolNum) {
            // Works on a copy, so that the labels are kept from the tool but stay on the shape in
            // the drawing.
            TGObject look = pick.TheObjS()->Copy();
            RemoveLabels(look);
            gFloodToolNum->SetAttributes(look.Attributes());
            SetCurrentAttributesForTool(db, gFloodToolNum);
        }
        DoCursorsAndSipSound();
    }
    return true;
}

void SetFloodToolCursor()
{
    // Keep these cases in step with DrawFloodTool. The combinations with Shift listed here do
    // nothing there, so they get the fall-out cursor.
    switch (GetModKeys()) {
    case kNoModKeys:
    case kCommandOnly:
        return Platform::SetCursor(Fernworks::paintBucket());
    case kOptionOnly:
        return Platform::SetCursor(Fernworks::eyedropper());
    case kShiftOnly:
    case kShiftCommand:
    case kShiftOption:
        return SetFallOutCursor(Fernworks::paintBucket());
    default:
        return;
    }
}
