#include "Tessagramdb/Operations/RotateSelection.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

template <typename Action>
void ForEachSelected(const TGPtr<TGDB>& db, Action action)
{
    TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
    for (TGObjectSpec object; selected.Next(object);) {
        const StLayerOfList layer(db, object.List());
        action(object);
    }
}

/// Beeps without a drawing.
bool HasDrawing(const TGPtr<TGDB>& db)
{
    if (!db)
        BMU::TGSysBeep(1);
    return bool(db);
}

bool HasSelection(const TGPtr<TGDB>& db)
{
    if (!HasDrawing(db))
        return false;
    if (db->CountSelected() > 0)
        return true;
    BMU::TGSysBeep(1);
    return false;
}

TGRect BoundsWithoutValues(const TGObject& object)
{
    switch (object.ObjectType()) {
    case T::dimLine:
        return object.Line().Bounds();
    case T::dimArc:
        return CalcArcBBox(object.UnRtRect(), object.StartAngle(), object.ArcAngle(), true);
    case T::grp: {
        TGRect bounds;
        for (const TGObject& member : object.GroupList())
            if (member.NotEmptyObject() && !member.Deleted())
                bounds |= BoundsWithoutValues(member);
        return bounds;
    }
    case T::xtnlGrp:
        // Such a kind labels a point.
        if (ExternalProcedure(&object, &TGMethodTable::Remeasure))
            return {ObjCenterPt(&object), ObjCenterPt(&object)};
        return object.Bounds();
    default:
        return object.Bounds();
    }
}

} // namespace

TGPoint MiddleOfSelection(TGPtr<TGDB> db)
{
    TGRect bounds;
    ForEachSelected(db, [&bounds](const TGObjectSpec& object) { bounds |= BoundsWithoutValues(object); });
    return bounds.MidPt();
}

void RotateLeft(TGPtr<TGDB> db)
{
    Rotate(db, -std::numbers::pi / 2);
}

void RotateRight(TGPtr<TGDB> db)
{
    Rotate(db, std::numbers::pi / 2);
}

void Rotate180(TGPtr<TGDB> db)
{
    Rotate(db, std::numbers::pi);
}

void Rotate(TGPtr<TGDB> db, double angle)
{
    if (!HasSelection(db))
        return;
    const TGPoint middle = MiddleOfSelection(db);
    db->SetSelectUndo();
    db->InvalSelection();
    RotateSelectedAboutPt(db, middle, angle);
    db->InvalSelection();
}

void RotateToZero(TGPtr<TGDB> db)
{
    if (!HasSelection(db))
        return;
    const TGRect before = db->SelectedPixelBounds();
    db->SetSelectUndo();
    bool turned = false;
    ForEachSelected(db, [&](const TGObjectSpec& object) {
        if (!object->WhatObjInSet(T::oldText, T::rtRect, T::rrect, T::rtArc, T::rOval, T::bits, T::pict,
                                  T::kAdvText))
            return;
        const double angle = object->RotationAngle();
        if (angle == 0)
            return;
        RotateObj(db, object, -angle, ObjCenterPt(object));
        turned = true;
    });
    if (turned) {
        db->InvalDrawingRect(before);
        db->InvalSelection();
    }
}

void RotateSelectedAboutPt(TGPtr<TGDB> db, TGPoint about, double angle)
{
    if (!HasDrawing(db))
        return;
    const StWholeDimensions both(db);
    ForEachSelected(db, [&](const TGObjectSpec& object) { RotateObj(db, object, angle, about); });
    PartSelectedValues(db);
}

void RotateSelected(TGPtr<TGDB> db, double angle, bool, TGPoint about, bool useOneCentre,
                    const std::vector<TGPoint>& centres)
{
    std::size_t turned = 0;
    ForEachSelected(db, [&](const TGObjectSpec& object) {
        if (useOneCentre)
            RotateObj(db, object, angle, about);
        else if (turned < centres.size())
            RotateObj(db, object, angle, centres[turned]);
        ++turned;
    });
}

void GetObjCenterPt(TGPtr<TGDB> db, std::vector<TGPoint>& centres)
{
    if (HasDrawing(db))
        ForEachSelected(db, [&](const TGObjectSpec& object) { centres.push_back(ObjCenterPt(object)); });
}

void RotateSelectedHatch(TGPtr<TGDB> db, double angle)
{
    MakeAnglePositive(angle);
    ForEachSelected(db, [angle](const TGObjectSpec& object) {
        if (!object->Hatch())
            return;
        TGHatchRecord hatch = *object->Hatch();
        hatch.SetHatchAngle(hatch.HatchAngle() + angle);
        object->SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    });
}

void BBoxSelected(TGPtr<TGDB> db)
{
    if (HasDrawing(db))
        ForEachSelected(db, BBoxOne);
}
