/*
 * Rotates selected objects about a common center or about their own ones; in each case RotateObj()
 * does the work for a single object. The commands go through ChangeSelected(), while the functions
 * for callers with their own undo step mostly iterate directly. To rotate objects about their own
 * points, a caller first collects these with GetObjCenterPt() and passes them to RotateSelected(),
 * without changing the selection in between.
 */
#include "Tessagramdb/Operations/RotateSelection.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"

using T = TGObjectType;

namespace {

// GetObjCenterPt() and RotateSelected() both iterate with this, which is why their orders agree.
TGObjectIterator Selection(const TGPtr<TGDB>& db)
{
    return {db, false, &TGObject::SelectedObjectTest, RequestedLayers};
}

/// Returns false and beeps if there is no drawing.
bool HasDrawing(const TGPtr<TGDB>& db)
{
    if (!db)
        BMU::TGSysBeep(1);
    return bool(db);
}

// For dimensions this measures just the line or the arc. It calls itself for the members of
// groups, so that dimensions inside them are also measured without their values.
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
        // Counts only as its center, a rectangle without size.
        if (IsDimensionPoint(object))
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
    for (TGObjectIterator selected = Selection(db); selected.Next();)
        bounds |= BoundsWithoutValues(*selected.Object());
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
    // Calculated once before the first object is rotated, because the rotation changes the bounds
    // it depends on.
    const TGPoint middle = MiddleOfSelection(db);
    ChangeSelected(db, [&](const TGObjectSpec& object) { RotateObj(db, object, angle, middle); });
}

void RotateToZero(TGPtr<TGDB> db)
{
    // An object at 30 degrees is rotated by -30 degrees, and its center stays where it is. Kinds
    // not listed here, and objects already at 0, are not touched.
    ChangeSelected(db, [&](const TGObjectSpec& object) {
        if (!object->WhatObjInSet(T::oldText, T::rtRect, T::rrect, T::rtArc, T::rOval, T::bits, T::pict,
                                  T::kAdvText))
            return;
        if (const double angle = object->RotationAngle(); angle != 0)
            RotateObj(db, object, -angle, ObjCenterPt(object));
    });
}

void RotateSelectedAboutPt(TGPtr<TGDB> db, TGPoint about, double angle)
{
    if (HasDrawing(db))
        ChangeSelectedInStep(db, [&](const TGObjectSpec& object) { RotateObj(db, object, angle, about); });
}

void RotateSelected(TGPtr<TGDB> db, double angle, bool, TGPoint about, bool useOneCentre,
                    const std::vector<TGPoint>& centres)
{
    // In this case `centres` is ignored and can be empty.
    if (useOneCentre)
        return RotateSelectedAboutPt(db, about, angle);
    std::size_t turned = 0;
    // The k-th selected object is rotated about the k-th point. If there are fewer points than
    // objects, the remaining objects are not rotated.
    for (TGObjectIterator selected = Selection(db); selected.Next() && turned < centres.size(); ++turned)
        RotateObj(db, selected.Spec(), angle, centres[turned]);
}

void GetObjCenterPt(TGPtr<TGDB> db, std::vector<TGPoint>& centres)
{
    if (!HasDrawing(db))
        return;
    // The points are appended, so `centres` should be empty before the call; otherwise
    // RotateSelected() would pair old points with the first objects.
    for (TGObjectIterator selected = Selection(db); selected.Next();)
        centres.push_back(ObjCenterPt(selected.Spec()));
}

void RotateSelectedHatch(TGPtr<TGDB> db, double angle)
{
    MakeAnglePositive(angle);
    // Adds to the angle that each hatch has, so different hatches keep their difference.
    ChangeHatches(db, [angle](TGHatchRecord& hatch) { hatch.SetHatchAngle(hatch.HatchAngle() + angle); });
}

void BBoxSelected(TGPtr<TGDB> db)
{
    if (!HasDrawing(db))
        return;
    for (TGObjectIterator selected = Selection(db); selected.Next();)
        BBoxOne(selected.Spec());
}
