#include "Tessagramdb/Dimensions/PlaceArea.h"

#include "Platform/Text/TextAttributes.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Geometry/PlaceInside.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <algorithm>

using T = TGObjectType;

namespace {

struct Measures
{
    double area;
    double perimeter;
    TGRect bounds;
    const TGObject* only; ///< null for the sums of several
};

constexpr double kHalfLinePitch = 0.6, kHalfDigit = 0.36; // in font sizes, from the point to the baseline

bool IsMeasured(const TGObject& object)
{
    return !object.WhatObjInSet(T::oldText, T::dimLine, T::user, T::point, T::dimArc, T::kAdvText) &&
           !DimensionOrLeaderGrp(object);
}

bool AnyTextIsWanted()
{
    return TGUserDefaults::PlaceAreaOptionsArea() || TGUserDefaults::PlaceAreaOptionsPerimeter();
}

/// Those in a group are measured as if they were not grouped; attached pieces are one outline already.
void AddShapes(const TGPtr<TGDB>& db, const TGObject& object, TGObjectList& shapes)
{
    if (object.Deleted() || !IsMeasured(object))
        return;
    if (object.ObjectType() != T::grp || object.SpecialGroupKind() == TGGroupType::attach) {
        shapes.Append(db, object.Copy())->Select();
        return;
    }
    for (const TGObject& member : object.GroupList())
        AddShapes(db, member, shapes);
}

/// Copies, in a list that is no part of the drawing.
TGObjectList JoinedSelection(const TGPtr<TGDB>& db, const TGObjectList& list)
{
    TGObjectList copies;
    for (TGListIterator selected(list, false, &TGObject::SelectedObjectTest); selected.Next();)
        AddShapes(db, *selected.Object(), copies);
    if (copies.Count(&TGObject::OpenBezierTest) > 1)
        AttachBeziers(db, copies);
    AttachObjsInList(db, copies);
    return copies;
}

/// One entry for each object, or one for all.
std::vector<Measures> SumAreas(const TGPtr<TGDB>& db, const TGObjectList& objects)
{
    std::vector<Measures> sums;
    for (const TGObject& object : objects) {
        if (object.Deleted() || object.EmptyObject())
            continue;
        if (sums.empty() || !TGUserDefaults::Cumulative())
            sums.push_back({});
        sums.back().area += ObjectArea(&object);
        sums.back().perimeter += ObjectPerimeter(&object);
        const bool isFirst = sums.back().bounds.Null();
        sums.back().bounds |= object.Bounds(db);
        sums.back().only = isFirst ? &object : nullptr;
    }
    return sums;
}

bool AreBothWanted()
{
    return TGUserDefaults::PlaceAreaOptionsArea() && TGUserDefaults::PlaceAreaOptionsPerimeter();
}

TGTextStyleRecord AreaTextStyle()
{
    const TGPickboardItemRef tool = TGPickboard::GetToolByToolID(dimensionLineToolID);
    return tool ? tool->ToolAttributes().GetTextStyle() : TGTextStyleRecord();
}

/// As far as the texts reach from their point, to all sides.
TGPoint SizeOfTexts(const QString& area, const QString& perimeter)
{
    const TGTextStyleRecord style = AreaTextStyle();
    const auto width = [&](const QString& text, bool isWanted) {
        return isWanted ? DrawnTextMetrics({}, text, style.Font()).Size().width() : 0;
    };
    return {std::max(width(area, TGUserDefaults::PlaceAreaOptionsArea()),
                     width(perimeter, TGUserDefaults::PlaceAreaOptionsPerimeter())),
            2 * (AreBothWanted() ? kHalfLinePitch + 2 * kHalfDigit : kHalfDigit) * style.FontSize()};
}

void GetAreaPrimeter(const TGPtr<TGDB>& db)
{
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        TGUnitRecord units = db->DefaultUnits();
        units.SetScale(db->EffectiveScaleForList(list));
        const TGObjectList shapes = JoinedSelection(db, list);
        for (const Measures& sum : SumAreas(db, shapes)) {
            const QString area = AreaToString(units, sum.area);
            const QString perimeter = PerimeterToString(units, sum.perimeter);
            const auto placeIn = TGUserDefaults::PlaceAreaOptionsArea() ? PlaceInside : PlaceOfLength;
            const TGPoint place =
                sum.only ? placeIn(*sum.only, SizeOfTexts(area, perimeter)) : sum.bounds.MidPt();
            PlaceAreaText(db, list, place, area, perimeter);
        }
    }
}

} // namespace

bool GetsAreaText(const TGObject* object)
{
    return AnyTextIsWanted() && IsMeasured(*object);
}

void CalcSelectedAreas(TGPtr<TGDB> db)
{
    const auto anySelected = [&db] {
        return db->NumberOfObjects(&TGObject::SelectedObjectTest, RequestedLayers) > 0;
    };
    if (!anySelected())
        return;
    ResetOffsets();
    db->InvalSelection();
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        selected.Object()->SetSelected(IsMeasured(*selected.Object()));
    if (anySelected() && AnyTextIsWanted()) {
        db->SetUndo();
        GetAreaPrimeter(db);
    }
    db->InvalSelectionInfo();
    db->InvalSelection();
}

void PlaceAreaText(TGPtr<TGDB> db, TGObjectList list, TGPoint point, const QString& area,
                   const QString& perimeter)
{
    const bool areBoth = AreBothWanted();
    const TGTextStyleRecord style = AreaTextStyle();
    const auto place = [&](const QString& text, double below) {
        TGObject object;
        CreateTextObject(text, style.Font(), style.FontSize(), Platform::TextAlignment::Natural,
                         point + TGPoint(0, below * style.FontSize()), 0, object);
        SetObject(db, list, object);
    };
    if (TGUserDefaults::PlaceAreaOptionsArea())
        place(area, areBoth ? -kHalfLinePitch : kHalfDigit);
    if (TGUserDefaults::PlaceAreaOptionsPerimeter())
        place(perimeter, areBoth ? kHalfLinePitch : kHalfDigit);
}
