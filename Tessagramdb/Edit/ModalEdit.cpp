/*
 * Routes the edit command to a suitable editor and makes the change undoable. With several
 * selected objects, ModalEdit edits the dimensions among them; otherwise it edits the given object
 * or, without one, works for the current dimension tool. Settings of dimensions travel through a
 * DimensionEdit, which is filled, passed to the dialog and written back. Texts are edited in place
 * within a TGGesture, which is discarded if their content stays the same. The drawing may be
 * closed while an editor or a question is open, so `db` is tested again after these calls.
 */
#include "Tessagramdb/Edit/ModalEdit.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Dimensions/DimensionKinds.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/EditAdvancedText.h"
#include "Tessagramdb/Text/TGText.h"

#include <optional>
#include <set>

using T = TGObjectType;

// Dimensions

namespace {

/// The data that a dimension dialog edits.
struct DimensionEdit
{
    DimDefaults settings;
    QString text;
    // Read only when several dimensions are edited together; ChangeDimension receives it with the
    // settings and the text.
    DimChanges changes;
};

// There are no dialogs for these commands, so the settings stay unchanged.

void ModalDimLine(DimensionEdit&)
{
    TGUnimplemented();
}

void ModalDimAngle(DimensionEdit&)
{
    TGUnimplemented();
}

void RunDialog(DimensionKind kind, DimensionEdit& edit)
{
    (kind == kAngularDimension ? ModalDimAngle : ModalDimLine)(edit);
}

// Starts from the defaults of the tool and returns the edited copy without storing it.
// EditToolDefaults stores the result as the new defaults, whereas EditSelectedDimensions applies
// it to the selection and leaves the defaults alone.
DimensionEdit EditedDefaults(TGPtr<TGDB> db, DimensionKind kind)
{
    const QString text = AssembleDimensionText(TGUserDefaults::IndexedDimString(kind),
                                               LocalizedText(u"DIM"_qs), {}, {}, kNoTolerance);
    DimensionEdit edit{db->ToolSettings().dimDefaults[kind], text, {}};
    RunDialog(kind, edit);
    return edit;
}

void EditToolDefaults(TGPtr<TGDB> db, DimensionKind kind)
{
    const DimensionEdit edit = EditedDefaults(db, kind);
    db->ToolSettings().dimDefaults[kind] = edit.settings;
    TGUserDefaults::SetIndexedDimString(kind, edit.text);
}

void EditDimension(TGPtr<TGDB> db, const TGObjectSpec& dimension, DimensionKind kind)
{
    db->SetObjectUndo(dimension);
    NoteArrowPlaces(dimension);
    // Fetched after SetObjectUndo, because the undo copy has its own members and data taken
    // earlier might belong to the other copy.
    const TGDimensionDataRef data = MeasuringPartOf(dimension)->DimData();
    DimensionEdit edit;
    GetDimSettings(data, edit.settings, edit.text, kind == kAngularDimension);
    RunDialog(kind, edit);

    // Invalidated before and after the rebuild, since the dimension may cover another area
    // afterwards.
    db->InvalObject(dimension);
    SetDimEditSettings(data, edit.settings, edit.text, kind == kAngularDimension);
    RebuildDimension(db, dimension, db->EffectiveScaleForList(dimension.List()));
    db->InvalObject(dimension);
}

/// Edits the selected dimensions that measure angles, or those that measure lengths, depending on `kind`.
void EditSelectedDimensions(TGPtr<TGDB> db, DimensionKind kind)
{
    const bool angular = kind == kAngularDimension;
    // Collected before the dialog runs and anything changes, so the changes cannot disturb the
    // iteration.
    std::vector<TGObjectSpec> dimensions;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        if (const auto found = KindOf(*selected.Object()); found && (found == kAngularDimension) == angular)
            dimensions.push_back(selected.Spec());
    if (dimensions.empty())
        return;

    const DimensionEdit edit = EditedDefaults(db, kind);
    db->InvalSelection();
    // Called once, ahead of the loop, so the dimensions share one undo step; SetUndoOne then saves
    // each of them before it changes.
    db->SetUndo();
    for (const TGObjectSpec& dimension : dimensions) {
        SetUndoOne(db, dimension);
        ChangeDimension(db, dimension, edit.settings, edit.text, edit.changes);
    }
    db->InvalSelection();
}

void EditSelection(TGPtr<TGDB> db)
{
    std::set<DimensionKind> kinds;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        if (const auto kind = KindOf(*selected.Object()))
            kinds.insert(*kind);
    // Does nothing if an angular dimension is selected. If the others are of one kind, the dialog
    // starts from the defaults of that kind; if they are mixed, from those of linear dimensions.
    if (!kinds.empty() && !kinds.contains(kAngularDimension))
        EditSelectedDimensions(db, kinds.size() == 1 ? *kinds.begin() : kLinearDimension);
}

void EditForCurrentTool(TGPtr<TGDB> db)
{
    const std::optional<DimensionKind> kind = KindOfCurrentTool();
    // An angular tool edits selected angular dimensions if anything is selected. Other dimension
    // tools go straight to their defaults. If the current tool has no kind, nothing happens.
    if (kind == kAngularDimension && db->CalcSelectNum() > 0)
        EditSelectedDimensions(db, kAngularDimension);
    else if (kind)
        EditToolDefaults(db, *kind);
}

} // namespace

// Texts

void EditText(TGPtr<TGDB> db, const TGObjectSpec& text, const TGObjectSpec& leader, long caret)
{
    // Noted before the editor opens, because the text may be changed or deleted by the time its
    // area is invalidated.
    const TGRect bounds = text->Bounds(db);
    const bool stays = text->ObjectType() == T::kAdvText && EditAdvancedText(db, text, caret, caret);
    if (!db)
        return; // closed while the editor was open
    if (leader.Valid())
        leader->SetChanged();
    if (stays) {
        text->SetChanged();
    } else {
        // The text is deleted before its leader is ungrouped, while the spec still refers to a
        // member of the group.
        text->VirtualDelete(db);
        if (leader.Valid())
            UngroupGroup(leader.Index(), leader.List());
        db->InvalSelectionInfo();
    }
    db->InvalDrawingRect(bounds);
    db->InvalSelection();
}

namespace {

/// Asks the user if the object is locked. It stays locked.
bool MayEdit(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    // `db` is tested after the question, since the drawing may be closed while the user answers.
    return !object->Locked() || (OKToUnlock() && db);
}

/// Call this after the undo copy has been made. `group` is invalid for a text that does not belong to a
/// group.
void EditInStep(TGPtr<TGDB> db, TGGesture& step, const TGObjectSpec& text, const TGObjectSpec& group,
                long caret)
{
    // This reference is held across the editor call, because the content is read again afterwards,
    // even if the text was deleted or the drawing closed.
    const TGTextDataRef data = text->TextData();
    const TGText* const content = data;
    const QByteArray before = content ? content->RTFData() : QByteArray();
    // A single text or a leader goes through EditText, which may delete or ungroup it. In other
    // groups the result of the editor is ignored, so a text left empty remains as a member.
    if (!group.Valid() || IsWholeDimension(group, TGGroupType::leaderDim)) {
        EditText(db, text, group, caret);
    } else if (EditAdvancedText(db, text, caret, caret); db) { // other groups need all their members
        group->SetChanged();
        db->InvalObject(group);
    }
    // The step is kept for an empty text even if nothing was typed, since EditText may have
    // deleted it and the user must be able to undo that.
    if (content && !content->Empty() && content->RTFData() == before)
        step.Discard();
}

long CaretAt(const TGText& text, const TGPoint& point)
{
    // Turns the point back around the center of the text, then makes it relative to the top left
    // corner. For a text from (100, 200) to (200, 220), turned by half a circle, a click at (190,
    // 215) is (40, 5) from the center, becomes (-40, -5), and ends as (10, 5).
    TGPoint unturned = point - text.Bounds().MidPt();
    unturned.Rotate(-text.Angle());
    return text.CharIndexAtPoint(unturned + text.Bounds().MidPt() - text.Bounds().TopLeft());
}

/// Has the signature of TextPicked.
template <typename Place>
using TextSearch = bool(TGPtr<TGDB> db, const Place& place, TGObjectSpec& text, TGObjectSpec& group);

template <typename Place>
void EditFound(TGPtr<TGDB> db, TextSearch<Place>* find, const Place& place, TGObjectSpec text,
               TGObjectSpec group, long caret)
{
    TGGesture step(db);
    // The search is repeated after this call, with the same place, so that `text` and `group`
    // refer to the members that are now in the drawing. The specs passed in serve only to choose
    // what to save.
    db->SetObjectUndo(group.Valid() ? group : text);
    if (!find(db, place, text, group)) // the undo copy has its own members
        return void(step.Discard());
    EditInStep(db, step, text, group, caret);
}

bool IsSameBox(const TGRect& one, const TGRect& other)
{
    // The largest distance between corresponding corners, so boxes that differ by rounding still
    // match.
    constexpr double kRounding = 0.01;
    return LineLength(one.TopLeft(), other.TopLeft()) < kRounding &&
           LineLength(one.BottomRight(), other.BottomRight()) < kRounding;
}

/// Returns the text with these bounds: the object itself, or one of its members.
TGObjectSpec TextIn(const TGRect& bounds, const TGObjectSpec& object)
{
    if (object->ObjectType() == T::kAdvText)
        return IsSameBox(object->TextData()->Bounds(), bounds) ? object : TGObjectSpec();
    // Searches nested groups as well, from the last member to the first, and skips members that
    // are not visible.
    if (object->WhatObjInSet(T::grp, T::xtnlGrp))
        for (TGListIterator members(object->GroupList(), false, &TGObject::VisibleObjectTest);
             members.Prev();)
            if (const TGObjectSpec text = TextIn(bounds, members.Spec()); text.Valid())
                return text;
    return {};
}

/// Finds a text even if other objects cover it.
bool TextWithBounds(TGPtr<TGDB> db, const TGRect& bounds, TGObjectSpec& text, TGObjectSpec& group)
{
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, RequestedLayers);
    for (objects.Within(TGRect(bounds.MidPt(), bounds.MidPt())); objects.Prev();) { // it may be rotated
        const TGObjectSpec& object = objects.Spec();
        text = TextIn(bounds, object);
        // If the object found is itself the text, there is no group, and the spec stays invalid.
        group = text == object ? TGObjectSpec() : object;
        if (text.Valid())
            return true;
    }
    return false;
}

/// Returns the text at the point, or else the first one.
TGObjectSpec MemberText(const TGObjectSpec& group, const std::optional<TGPoint>& point)
{
    // Looks only at direct members, unlike TextIn. A text at the point wins even if another text
    // comes before it; if none is there, the first text is used.
    TGObjectSpec first;
    for (TGListIterator members(group->GroupList(), false, &TGObject::VisibleObjectTest); members.Next();) {
        if (members.Object()->ObjectType() != T::kAdvText)
            continue;
        if (point && members.Object()->Bounds().Contains(*point))
            return members.Spec();
        if (!first)
            first = members.Spec();
    }
    return first;
}

} // namespace

void EditTextAt(TGPtr<TGDB> db, const TGPoint& point)
{
    // The lock of the group counts for a text inside it. The caret is computed before the undo
    // copy is made, from the text that was picked.
    if (TGObjectSpec text, group;
        TextPicked(db, point, text, group) && MayEdit(db, group.Valid() ? group : text))
        EditFound(db, TextPicked, point, text, group, CaretAt(*text->TextData(), point));
}

void EditTextOf(TGPtr<TGDB> db, const TGObjectSpec& object, const std::optional<TGPoint>& point)
{
    if (!MayEdit(db, object))
        return;
    TGGesture step(db);
    // Saved before the member is looked up, because the undo copy has its own members. If there is
    // no text, the step is discarded again.
    db->SetObjectUndo(object);
    const bool isAlone = object->ObjectType() == T::kAdvText;
    const TGObjectSpec text = isAlone ? object : MemberText(object, point);
    if (!text)
        return void(step.Discard());
    const long caret = point ? CaretAt(*text->TextData(), *point) : 0;
    EditInStep(db, step, text, isAlone ? TGObjectSpec() : object, caret);
}

void GoOnWithText(TGPtr<TGDB> db, const TGRect& bounds)
{
    if (TGObjectSpec text, group; TextWithBounds(db, bounds, text, group))
        EditFound(db, TextWithBounds, bounds, text, group, 0);
}

// The command

namespace {

void EditObject(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    // Dimensions are tested first, so only other objects reach the tests below.
    if (const std::optional<DimensionKind> kind = KindOf(object))
        return EditDimension(db, object, *kind);

    if (object->ObjectType() == T::kAdvText || IsWholeDimension(object, TGGroupType::leaderDim)) {
        EditTextOf(db, object);
    } else if (object->ObjectType() == T::oldText) {
        BMU::TGSysBeep(1);
    } else if (object->ObjectType() == T::xtnlGrp) {
        const ExternalProcedure edit(static_cast<TGObject*>(object), &TGMethodTable::ModalEdit);
        // A plug-in without an editor leaves no undo step, because this test comes before
        // SetObjectUndo.
        if (!edit)
            return;
        db->SetObjectUndo(object);
        db->InvalObject(object);
        edit(static_cast<TGObject*>(object));
        object->SetChanged();
        db->InvalObject(object);
    }
}

} // namespace

void ModalEdit(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    db->SetIDCursor(0);
    // Several selected objects take precedence over `object`, even if it is valid.
    if (db->CalcSelectNum() > 1)
        EditSelection(db);
    else if (object.Valid())
        EditObject(db, TGObjectSpec(object)); // the caller's may belong to the selection summary
    else
        EditForCurrentTool(db);
}
