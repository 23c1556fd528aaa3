// The commands that arrange, group, lock, hide and move the selected objects.

#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Inspectors/InspectorCatalogue.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Edit/ModalEdit.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Operations/RotateSelection.h"

#include <QLineEdit>

namespace {

using Document = TGDrawingDocument;
using Type = TGCommandType;

/// If a single selected object is locked, the others are aligned to it, and nobody is asked to unlock it.
template <TGMenuCommand side>
void AlignSides(Document& document)
{
    // Exactly one locked object serves as the fixed reference. With none, or with two or more, the
    // choice falls to Modify, which deals with locks in the usual way.
    const bool oneLeads =
        document.DB()->NumberOfObjects(&TGObject::SelectedLockedObjectTest, RequestedLayers) == 1;
    oneLeads ? InOneStep<&TGDB::AlignObjectSidesCommand, side>(document)
             : Modify<&TGDB::AlignObjectSidesCommand, side>(document);
}

// The command number doubles as the argument that names the side, so one template covers all six
// alignments. A single object has nothing to be aligned to, hence the minimum of two.
template <TGMenuCommand side>
constexpr Command kAlign{side, AlignSides<side>, [](Document& d) { return d.DB()->CountSelected() > 1; }};

/// The selected object; invalid if several are selected.
TGObjectSpec TheSelectedObject(const TGDB& db)
{
    // Filled in by FirstSelectedObj, and returned only if that succeeds. Callers get an empty spec
    // for no selection as well as for several objects.
    TGObjectSpec object;
    return db.CountSelected() == 1 && db.FirstSelectedObj(object) ? object : TGObjectSpec();
}

bool HasEditor(const TGObject* object)
{
    // One match in the selection is enough to enable Edit, so Edit itself still has to handle
    // several selected objects.
    return object->WhatObjInSet(TGObjectType::kAdvText, TGObjectType::xtnlGrp) || MeasuringPartOf(*object) ||
           IsWholeDimension(*object, TGGroupType::leaderDim);
}

bool IsDimension(const TGObject* object)
{
    // Narrower than HasEditor: text, for instance, passes there but not here, and Edit sends it to
    // ModalEdit instead of the pane.
    return MeasuringPartOf(*object);
}

/// Each change in the pane applies to the selection at once. They are all one undo step, which Cancel
/// discards.
void EditDimensions(TGPtr<TGDB> db)
{
    // Opened before the pane exists, so that even the first change made in it belongs to this
    // step.
    TGGesture step(db);
    BMDialogBase dialog(u"EditDimension"_qs, u"Edit Dimension"_qs);
    dialog.setDb(db);
    auto* const settings =
        FindInspectorKind(TGAssignedUUID::dimensionSettingsID)->controllerWithDB(db).release();
    dialog.custom("settings", settings->view());
    // Makes Return in a field of the pane accept the dialog. The search includes nested widgets,
    // but fields added to the pane later would not be connected.
    for (const QLineEdit* const field : settings->view()->findChildren<QLineEdit*>())
        QObject::connect(field, &QLineEdit::returnPressed, &dialog, &BMDialogBase::okAction);
    const bool isAccepted = dialog.runModal() == BMDialogBase::kAccepted;
    // The drawing can be closed while the dialog runs. The pointer is then null, and neither the
    // pane nor the selection may be touched.
    if (!db)
        return;
    auto& fields = dynamic_cast<Form&>(*settings); // the dialog only ends edits in its own fields
    // Comes before the step is kept or discarded. A value still being typed is thus applied within
    // the step on OK, and dropped on Cancel before the objects are restored. The casts to void
    // give both branches the same type.
    isAccepted ? void(fields.EndEdits()) : void(fields.DiscardEdits());
    // Marks the area of the objects as they look now; after Discard they may cover a different
    // one.
    db->InvalSelection();
    isAccepted ? step.Keep() : step.Discard();
    if (!isAccepted)
        SayUntilNextPress({}); // it was about a value that is discarded
    ShowNewSelection(db);
}

void Edit(Document& document)
{
    // Dimensions are tested first because their pane works on the whole selection, so several at
    // once are fine. One dimension among other objects is enough to take this branch.
    if (AnySelected<IsDimension>(document))
        EditDimensions(document.DB());
    else if (document.DB()->CalcSelectNum() > 1)
        SayUntilNextPress(u"Only one object can be edited at a time"_qs);
    else
        ModalEdit(document.DB(), TheSelectedObject(*document.DB()));
}

bool IsUnlocked(const TGObject* object)
{
    return !object->Locked();
}

bool AlignsToGrid(const TGObject* object)
{
    // Used just to enable the command, which then works on the whole selection. A selection made
    // up of groups alone leaves it disabled.
    return object->AlignObjProc() && object->ObjectType() != TGObjectType::grp;
}

/// The new symbol becomes the current one, for the symbol tool. If a list of symbols is visible, it starts
/// editing the name.
void CreateSymbol(Document& document)
{
    const TGPtr<TGDB> db = document.DB();
    // Also the index of the new symbol, which is expected at the end of the list: with 4 symbols
    // before, the new one has index 4.
    const std::size_t before = db->SymbolList().size();
    InOneStep<&TGDB::CreateSymbolFromSelection>(document);
    // An unchanged size means that no symbol was made, so the current symbol stays as it is and no
    // notification is sent.
    if (!db || db->SymbolList().size() == before)
        return;
    db->SetSelectedSymbolIndex(before);
    SetCurrentSymbol(db, db->SymbolList()[before]);
    Platform::NotificationCenter::Default().Post(kSymbolWasCreatedNotification, db->DBValue());
}

// Each entry gives the number, the action and the condition for running it. Lock and Unlock go
// through InOneStep, not Modify, because asking to unlock objects would make no sense there.
// Showing all objects and inverting the hidden ones have no condition, as neither depends on a
// selection.
const Commands kCommands{
    {cmdEdit, Edit, AnySelected<HasEditor>},
    {cmdReshape, Send<&Document::reshape>, [](Document& d) { return d.canReshape(); }},

    {cmdBringToFront, Modify<&TGDB::BringToFront>, HasSelection},
    {cmdBringForward, Modify<&TGDB::BringForward>, HasSelection},
    {cmdSendBackward, Modify<&TGDB::SendBackward>, HasSelection},
    {cmdSendToBack, Modify<&TGDB::SendToBack>, HasSelection},
    {cmdGroup, Modify<&TGDB::GroupSelected>, HasSelection},
    {cmdUngroup, Modify<&TGDB::UngroupSelected>,
     AnySelected<IsOfKind<TGObjectType::grp, TGObjectType::xtnlGrp>>},
    {cmdEnterGroupEdit, [](Document& d) { d.DB()->EnterGroupEdit(TheSelectedObject(*d.DB())); },
     OneSelected<IsOfKind<TGObjectType::grp>>},
    {cmdExitGroupEdit, OnDrawing<&TGDB::ExitGroupEdit>, OnDrawing<&TGDB::GroupEditingActive>},
    {cmdExitAllGroupEdit, OnDrawing<&TGDB::ExitGroupEditing>, OnDrawing<&TGDB::GroupEditingActive>},
    {cmdCreateSymbol, CreateSymbol, HasSelection},

    {cmdLock, InOneStep<&TGDB::LockSelected>, AnySelected<IsUnlocked>},
    {cmdUnlock, InOneStep<&TGDB::UnlockSelected, true>,
     [](Document& d) { return SelectedObjLocked(d.DB()); }},
    {cmdHideSelection, InOneStep<&TGDB::HideSelected>, HasSelection},
    {cmdShowAllObjects, InOneStep<&TGDB::ShowAllObjects>},
    {cmdInvertHide, InOneStep<&TGDB::InvertHidden>},

    kAlign<cmdAlignLeft>,
    kAlign<cmdAlignCenter>,
    kAlign<cmdAlignRight>,
    kAlign<cmdAlignTop>,
    kAlign<cmdAlignMiddle>,
    kAlign<cmdAlignBottom>,
    {cmdAlignToGrid, Modify<&TGDB::AlignToGridCommand>,
     [](Document& d) { return d.DB()->GridSnap() && AnySelected<AlignsToGrid>(d); }},

    {cmdNudgeUp, Send<&Document::nudgeCommand, Type::nudgeUp>, HasSelection},
    {cmdNudgeDown, Send<&Document::nudgeCommand, Type::nudgeDn>, HasSelection},
    {cmdNudgeLeft, Send<&Document::nudgeCommand, Type::nudgeLt>, HasSelection},
    {cmdNudgeRight, Send<&Document::nudgeCommand, Type::nudgeRt>, HasSelection},

    {cmdRotateLeft, Modify<RotateLeft>, HasSelection},
    {cmdRotateRight, Modify<RotateRight>, HasSelection},
    {cmdRotate180, Modify<Rotate180>, HasSelection},
    {cmdRotateToZero, Modify<RotateToZero>, HasSelection},
    {cmdFlipHorizontal, InOneStep<&TGDB::FlipHorizontalCommand>, HasSelection},
    {cmdFlipVertical, InOneStep<&TGDB::FlipVerticalCommand>, HasSelection},
};

} // namespace
