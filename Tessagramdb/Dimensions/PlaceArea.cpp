/*
 * Measures the selected objects layer by layer and places texts with the results.
 * CalcSelectedAreas first narrows the selection to what can be measured, then sets undo and visits
 * the requested layers. On each layer, the selection is copied, lines that meet are joined, and
 * the copies are summed, so joining never touches the drawing. The preferences act twice: when the
 * sums are formed, and when the texts are placed.
 */
#include "Tessagramdb/Dimensions/PlaceArea.h"

#include "Platform/Text/TextAttributes.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"

using T = TGObjectType;

namespace {

struct Measures
{
    double area;
    double perimeter;
    TGRect bounds;
};

bool IsMeasured(const TGObject& object)
{
    return !object.WhatObjInSet(T::oldText, T::user, T::point, T::kAdvText) && !IsDimensionOrLeader(object) &&
           (object.ObjectType() != T::xtnlGrp || ObjectPerimeter(&object) > 0); // no levels and markers
}

bool AnyTextIsWanted()
{
    return TGUserDefaults::PlaceAreaOptionsArea() || TGUserDefaults::PlaceAreaOptionsPerimeter();
}

/// Whether the object is filled or closed, apart from a doorway. Other outlines only have an area because
/// measuring closes them.
bool IsShape(const TGObject& object)
{
    // With a perimeter of 400, a gap of 90 still counts as a doorway. A gap of 100 does not, since
    // the comparison is strict.
    constexpr double kLargestGap = 0.25; // of the outline's length
    // The first member stands for a group's outline when its ends and fill are tested, while area
    // and perimeter are taken from the whole group.
    const TGObject outline = object.ObjectType() == T::grp ? object.GroupList()[0] : object;
    const TGPolygonRef path = PenPath(outline).PolygonRef();
    return !object.Deleted() && ObjectArea(&object) > 0 &&
           (outline.Filled() || LineLength(path.GetPoint(0), path.GetPoint(path.LastIndex())) <
                                    kLargestGap * ObjectPerimeter(&object));
}

/// Adds the shapes in a group separately, as if they were not grouped, but no lines beside them, such as the
/// faces of a wall. Attached objects already form one outline.
void AddShapes(const TGPtr<TGDB>& db, const TGObject& object, TGObjectList& shapes)
{
    if (object.Deleted() || !IsMeasured(object))
        return;
    if (object.ObjectType() != T::grp || object.SpecialGroupKind() == TGGroupType::attach) {
        shapes.Append(db, object.Copy())->Select();
        return;
    }
    TGObjectList members;
    for (const TGObject& member : object.GroupList())
        AddShapes(db, member, members);
    // Joining is tried in a second list, so that the separate members remain for the case that no
    // shape results.
    const TGObjectList joined(db, {members.begin(), members.end()});
    AttachLinesInList(db, joined);
    // A group of a closed outline and a loose line yields only the outline. A group of loose lines
    // alone yields them all, so that they can still join with other selected objects.
    const bool hasShape = std::ranges::any_of(joined, IsShape);
    for (const TGObject& each : hasShape ? joined : members)
        if (!hasShape || IsShape(each))
            shapes.Append(db, each.Copy())->Select();
}

/// Returns copies of the selected shapes, joined to outlines, in a list that does not belong to the drawing.
TGObjectList JoinedSelection(const TGPtr<TGDB>& db, const TGObjectList& list)
{
    TGObjectList copies;
    for (TGListIterator selected(list, false, &TGObject::SelectedObjectTest); selected.Next();)
        AddShapes(db, *selected.Object(), copies);
    // This joins across objects and groups, so it has to wait until all copies are in the list.
    AttachLinesInList(db, copies);
    return copies;
}

/// Returns one entry for each object, or a single sum.
std::vector<Measures> SumAreas(const TGPtr<TGDB>& db, const TGObjectList& objects)
{
    std::vector<Measures> sums;
    for (const TGObject& object : objects) {
        if (object.Deleted() || object.EmptyObject())
            continue;
        // Areas of 10, 20 and 30 give one entry of 60 if Cumulative is set, otherwise three
        // entries. Skipped objects never open an entry, so they cause no text with zeros.
        if (sums.empty() || !TGUserDefaults::Cumulative())
            sums.push_back({0, 0, {}});
        sums.back().area += ObjectArea(&object);
        sums.back().perimeter += ObjectPerimeter(&object);
        sums.back().bounds |= object.Bounds(db);
    }
    return sums;
}

void GetAreaPrimeter(const TGPtr<TGDB>& db)
{
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        // Each layer starts from fresh default units, because its scale may differ from that of
        // the previous layer.
        TGUnitRecord units = db->DefaultUnits();
        units.SetScale(db->EffectiveScaleForList(list));
        for (const Measures& sum : SumAreas(db, JoinedSelection(db, list)))
            PlaceAreaText(db, list, sum.bounds.MidPt(), AreaToString(units, sum.area),
                          PerimeterToString(units, sum.perimeter));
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
    // The selection has just changed, so it is counted again. Without a text to add, no undo step
    // is made.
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
    // At font size 10, the two texts are centred 6 above and 6 below the point.
    constexpr double kHalfLinePitch = 0.6;
    const TGPickboardItemRef tool = TGPickboard::GetToolByToolID(dimensionLineToolID);
    const TGTextStyleRecord style = tool ? tool->ToolAttributes().GetTextStyle() : TGTextStyleRecord();
    const auto place = [&](const QString& text, double side) {
        TGObject object;
        CreateTextObject(text, style.Font(), style.FontSize(), Platform::TextAlignment::Natural,
                         point + TGPoint(0, side * kHalfLinePitch * style.FontSize()), 0, object);
        SetObject(db, list, object);
    };
    if (TGUserDefaults::PlaceAreaOptionsArea())
        place(area, -1);
    if (TGUserDefaults::PlaceAreaOptionsPerimeter())
        place(perimeter, 1);
}
