/*
 * Builds and adjusts single objects in memory, before they are stored in a drawing. The functions
 * that start a new object replace whatever the passed object held, while the others change it in
 * place. A drawing is needed only for the center line, which reads its dimension settings. The
 * face is a group whose members go through SelectAppendObj one by one, so their order in the code
 * is their order from back to front.
 */
#include "TessagramPro/Operations/BuildObjects.h"

#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

void InitXTNLObj(const TGUUID& kind, TGObject& object)
{
    object = TGObject(T::xtnlGrp, kind);
}

void GetCircleObj(TGPoint centre, double radius, TGObject& object)
{
    object = TGObject(T::oval);
    object.SetDataRect(TGRect(centre, radius, radius));
    ApplyToolAttributesToObject(object);
}

TGObject BoxOf(const TGObject& object)
{
    TGObject box(T::rect);
    box.SetFillPattern(kNonePat());
    box.SetDataRect(object.Bounds());
    return box;
}

void GetUnHappyFace(TGObject& object)
{
    object = TGObject(T::grp);
    // The feelers come first, so that the white head covers their inner ends. At h = 10 the head's
    // edge lies at about v = -9.5, just beyond the start at -9.
    for (const double side : {1, -1}) {
        TGObject feeler(T::line);
        feeler.SetLinePts({10 * side, -9}, {15 * side, -15});
        SelectAppendObj(feeler, object.GroupList());
    }

    const auto addOval = [&](const TGRect& rect, const TGSharedResource<TGPattern>& fill) {
        TGObject oval(T::oval);
        oval.SetDataRect(rect);
        oval.SetFillPattern(fill);
        SelectAppendObj(oval, object.GroupList());
    };
    // The head must precede the eyes and the mouth, or its white fill would hide them.
    addOval({-20, -11, 20, 11}, kWhitePat());
    addOval({-9, -3, -7, -1}, kBlackPat());
    addOval({7, -3, 9, -1}, kBlackPat());

    TGObject mouth = ClosedPolygon({{6, 3}, {10, 5}, {6, 7}, {-6, 7}, {-10, 5}, {-6, 3}});
    mouth.SetFillPattern(kBlackPat());
    SelectAppendObj(mouth, object.GroupList());
}

void SelectAppendObj(TGObject object, TGObjectList list)
{
    object.SetChanged();
    object.Select();
    AppendObj(object, list);
}

void Pts2DataRect(TGPoint a, TGPoint b, TGObject& object)
{
    if (object.ObjectType() == T::rrect)
        object.SetUnRtRect({a, b});
    else
        object.SetDataRect({a, b});
}

void SetCtrLine(const TGPtr<TGDB>& db, TGPoint a, TGPoint b, TGObject& line)
{
    // The drawing is used only for a dashed line. With a = (0, 0), b = (10, 0) and an extension of
    // 2, the line runs from (-2, 0) to (12, 0).
    const double overhang = line.Dashed() ? db->DimensionSetup().WitnessExtend() : 0;
    const TGPoint beyond = (b - a).Normalized() * overhang;
    line.SetLinePts(a - beyond, b + beyond);
}

void MakeTurnedKind(TGObject& object)
{
    if (!object.WhatObjInSet(T::rect, T::oval, T::arc))
        return;
    // The frame is read while the object still has its old kind, and written back once it has the
    // new one.
    const TGRect rect = object.UnRtRect();
    const T kind = object.ObjectType();
    // Must come before the changes, so that objects which share the record keep their kind.
    object.UnshareRecord();
    object.SetObjectType(kind == T::rect ? T::rtRect : kind == T::oval ? T::rOval : T::rtArc);
    object.SetUnRtRect(rect);
    object.SetRotationAngle(0);
}

long LastVectorIndex(const TGObject& hatch)
{
    // The size becomes signed before the subtraction, so a hatch without points gives -1. Three
    // lines have six points and give 5.
    return long(hatch.HatchPointsSize()) - 1;
}

void GetHatchPt(const TGObject& hatch, long index, TGPoint& point)
{
    point = hatch.GetHatchPt(index);
}

void SetHatchPt(TGPoint point, long index, TGObject& hatch)
{
    hatch.SetHatchPt(index, point);
}

void AppendHatchPt(TGPoint point, TGObject& hatch)
{
    // This writes to the points directly, so the object must be marked as changed here. A new line
    // takes two calls, one for each end.
    hatch.VectorData().Points().push_back(point);
    hatch.SetChanged();
}

void AdoptCenterPointH(const TGObject& model, TGObject& dimension)
{
    // The dimension's own v is passed back. With the model's text at (40, 10) and the dimension's
    // at (25, 30), the latter moves to (40, 30).
    dimension.SetTextCenterPt({model.TextRect().MidPt().h, dimension.TextRect().MidPt().v});
}

void AdoptCenterPointV(const TGObject& model, TGObject& dimension)
{
    dimension.SetTextCenterPt({dimension.TextRect().MidPt().h, model.TextRect().MidPt().v});
}
