/*
 * Gives new objects the attributes of the current tool and stores finished ones in a list of the
 * drawing. NewToolObject and its variants build an object, SayIfFlat can turn it down, and
 * SetObject appends it, has ShowItem select and repaint it, tells the user why it may be
 * invisible, and last changes preferences that would hide it. The selection has to come before the
 * explanation, which counts the selected objects.
 */
#include "Tessagramdb/Operations/StoreObjects.h"

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/SupportsAttribute.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/EditRecordsToObject.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

void ApplyToolAttributesToObject(TGObject& object)
{
    if (const TGPickboardItemRef tool = CurrentTool())
        object.SetAttributes(tool->Attributes());
    // The resets below have to follow SetAttributes, which could otherwise set both values again.
    if (object.ObjectType() != TGObjectType::grp)
        return;
    object.SetFillAlpha(1); // the alpha of a group would also apply to its lines and numbers
    object.SetShadow({});   // its members have their own, so there would be two
}

TGObject NewToolObject(TGObjectType kind)
{
    TGObject object(kind);
    ApplyToolAttributesToObject(object);
    if (kind == TGObjectType::point) {
        // Style and size of a point come from the preferences and not from the tool. The cast
        // drops a fraction, so 2.5 would become 2.
        object.SetPointStyle(TGUserDefaults::PointStyle());
        object.SetPointSize(long(TGUserDefaults::PointSize()));
    }
    return object;
}

TGObject NewToolLine(TGPoint from, TGPoint to)
{
    TGObject line = NewToolObject(TGObjectType::line);
    line.SetLinePts(from, to);
    return line;
}

TGObject NewObjectWithoutArrows(TGObjectType kind)
{
    TGObject object = NewToolObject(kind);
    // Has to follow NewToolObject, since the attributes of the tool can bring arrows.
    RemoveArrows(object);
    return object;
}

bool SayIfFlat(const TGObject& shape, const QString& explanation)
{
    using T = TGObjectType;
    if (!shape.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::oval, T::rOval))
        return false;
    const TGRect frame = shape.UnRtRect();
    // True only if exactly one side is flat: a frame 0 wide and 5 high is reported, one of 0 by 0
    // is not.
    const bool isFlat = IsFlat(frame.Width()) != IsFlat(frame.Height());
    if (isFlat)
        SayUntilNextPress(explanation);
    return isFlat;
}

namespace {

/// Users draw at true size before they set the scale, and see only a part of the object.
bool IsLargerThanSheet(const TGDB& db, const TGObjectList& list, const TGObject& object)
{
    const TGPoint size = object.Bounds().Size(), sheet = db.DrawingSize();
    return db.EffectiveScaleForList(list) == 1 && !IsPicture(object) &&
           (size.h > sheet.h || size.v > sheet.v);
}

/// Tells users why they don't see what they have drawn, or they would draw it again and again. If a tool adds
/// several objects, some of them may be small or outside.
void SayWhyUnseen(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& object)
{
    if (db != ActiveDrawingWindow()) // a text is stored after the user has gone to another drawing
        return;
    const TGRect bounds = object.Bounds();
    const bool isShape = ObjectSupportsAttribute(&object, FourCharCode("AREA"));
    // Walks back through the selected objects: if the first Prev succeeds and the second fails,
    // the new object is the only one selected. SetObject has selected it before.
    TGListIterator added(list, false, &TGObject::SelectedObjectTest);
    const bool isFirst = added.Prev() && !added.Prev();
    if (isFirst && (isShape || object.ObjectType() == TGObjectType::line)) {
        if (object.PenPattern() || object.Filled() || object.Gradient())
            SayIfUnseen(db, std::max(bounds.Width(), bounds.Height()));
        else
            SayUntilNextPress(
                u"It can't be seen, since its pen is None. Undo, and choose another pen pattern"_qs);
    }
    SayUntilNextPress(u"It is outside the drawing, where nothing is shown. Undo, or move it"_qs,
                      isFirst && !NaiveSectTRect(bounds, db->CanvasRect()));
    if (IsLargerThanSheet(*db, list, object))
        SayUntilNextPress(
            u"It is larger than the sheet. Undo, and set the unit or scale in Drawing ▸ Drawing Setup ▸ Units"_qs);
}

bool HoldsText(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::kAdvText ||
           std::ranges::any_of(object.GroupList(), HoldsText);
}

} // namespace

void SetObject(TGPtr<TGDB> db, TGObjectList list, const TGObject& object)
{
    // Append comes first in the condition, so the object is stored even without a drawing. If it
    // fails, LastObject would not be this object and must not be selected.
    if (!list.Append(db, object) || !db)
        return;
    ShowItem(db, list.LastObject());
    db->InvalSelectionInfo();
    if (list != db->GuideLineList())
        SayWhyUnseen(db, list, object);
    else if (!db->GuidelinesVisible())
        db->SetGuidelinesVisible(true);
    if (IsDimensionOrLeader(object))
        TGUserDefaults::SetHideDimensions(false);
    if (TGUserDefaults::HideText() && HoldsText(object))
        TGUserDefaults::SetHideText(false);
}

void SetObject(TGPtr<TGDB> db, const TGObject& object)
{
    if (db)
        SetObject(db, db->CurrentList(), object);
}

void ShowItem(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    object->Select();
    if (db)
        db->InvalObject(object);
}

void AddObjectAdoptingAttributesOfSpec(TGObject object, TGObjectSpec model, bool after)
{
    object.Select();
    if (after)
        model.AppendAboptingAttributes(object);
    else
        model.InsertAboptingAttributes(object);
}
