#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/DB/TGKeyStep.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Attach.h"

#include <algorithm>
#include <ranges>

namespace {

const QString kLayerStateNotification = QStringLiteral("TGDBLayerStateChangedNotification");

void SayWhatIsHidden(const QStringList& newerLayers)
{
    const QString remark =
        u"This sheet hides newer layers: %1. Show them, and choose Sheets ▸ Update Sheet in the Layers tab"_qs;
    SayUntilNextPress(newerLayers.isEmpty() ? QString() : remark.arg(newerLayers.join(u", "_qs)));
}

} // namespace

// Sheets

std::vector<TGSheet>& TGDB::Sheets()
{
    static std::vector<TGSheet> none;
    if (ValidScribble())
        return mImpl->sheets;
    none.clear();
    return none;
}

TGUUID TGDB::CurrentSheet() const
{
    return ValidScribble() ? mImpl->currentSheet : TGUUID();
}

void TGDB::SetCurrentSheet(const TGUUID& sheet)
{
    if (!ValidScribble())
        return;
    mImpl->currentSheet = sheet;
    PostStateChangeNotification(kLayerStateNotification);
}

void TGDB::SelectSheet(unsigned long index)
{
    if (!ValidScribble() || index >= mImpl->sheets.size())
        return;
    if (!mImpl->gesture) // it would be part of what is being drawn, and be undone with it
        ExitGroupEditing();
    const TGSheet sheet = mImpl->sheets[index];
    mImpl->currentSheet = sheet.SheetID();
    ChooseSheet(this, sheet); // redo stays available: no object changes
    if (TGKeyStep::HasModifierOfMouse(BMU::kOptionKey))
        LayersOffToBottom(this);
    PostStateChangeNotification(kLayerStateNotification);
    InvalWindow();
    SayWhatIsHidden(LayersForgottenBy(sheet, this));
}

// Group editing. The members are placed among the objects of the layer, so that every tool and command works
// on them as on any object. Each one knows the closed group that it belongs to.

namespace {

using GroupEdits = std::vector<TGDB::impl::GroupEdit>;

/// Tells each list its open groups. Objects that are added to the list join them.
void TellLayers(const GroupEdits& edits)
{
    for (const auto& edit : edits)
        edit.layer.Sequence()->openGroups.clear();
    for (const auto& edit : edits) {
        if (edit.isOpen)
            edit.layer.Sequence()->openGroups.push_back(edit.closed->UUID());
    }
}

/// A dimension finds its parts by index, so empty members fill the places of missing ones. Returns false if
/// the dimension has other parts than before.
bool KeepsItsPlaces(const TGObject& closed, TGObjectList members)
{
    if (!DimensionGrp(closed))
        return true;
    std::vector<unsigned long> emptyPlaces;
    unsigned long next = 0;
    for (const TGObject& part : closed.GroupList()) {
        if (part.EmptyObject())
            emptyPlaces.push_back(next + emptyPlaces.size());
        else if (next >= members.size() || members[next++].ObjectType() != part.ObjectType())
            return false;
    }
    if (next != members.size())
        return false;
    for (const unsigned long place : emptyPlaces)
        members.Insert(nullptr, place, TGObject());
    return true;
}

/// In front of attached pieces lies an outline without a pen, only for their fill. While the group is open,
/// it is present only if it is filled; if it is missing, it is created again. Returns false if the pieces do
/// not meet.
bool KeepsItsOutline(const TGObject& closed, TGPtr<TGDB> db, TGObjectList members)
{
    if (closed.SpecialGroupKind() != TGGroupType::attach || !members[0].PenPattern())
        return true;
    TGObjectList pieces;
    for (const TGObject& member : members)
        pieces.Append(db, member.Copy())->Select();
    AttachObjsInList(db, pieces);
    const TGObject& attached = pieces[pieces.size() - 1];
    if (attached.SpecialGroupKind() != TGGroupType::attach ||
        attached.GroupList().size() != members.size() + 1)
        return false;
    members.Insert(db, 0, attached.GroupList()[0])->Deselect();
    return true;
}

/// Returns a copy of the closed group with these objects as its members.
TGObject Regrouped(const TGObject& closed, TGPtr<TGDB> db, const std::vector<TGObject*>& objects)
{
    TGGroupDataRef data;
    data.SetData(closed.GroupData().Data());
    data.SetExternalKind(closed.GroupData().ExternalKind());
    TGObjectList members = data.List();
    members.InsertCopies(db, std::vector<unsigned long>(objects.size(), 0), objects);
    for (TGObject& member : members) {
        member.Deselect();
        SetOpenGroup(member, std::nullopt);
    }

    TGObject group(closed);
    group.AssignNewUUID();
    group.SetGroupData(data);
    if (!KeepsItsPlaces(closed, members) || !KeepsItsOutline(closed, db, members) ||
        !GroupStructureValid(group))
        group.SetSpecialGroupKind(TGGroupType::plain);
    return group;
}

} // namespace

bool TGDB::EnterGroupEdit(TGObjectSpec group)
{
    if (!ValidScribble())
        return false;
    TGObjectList list(nullptr);
    TGLayerIterator requested(this, false, RequestedLayers);
    while (requested.Next(list) && !(list == group.List())) {
    }
    if (!requested.Layer() || !group || group->ObjectType() != TGObjectType::grp || group->Deleted()) {
        BMU::TGSysBeep();
        return false;
    }

    SetUndo();
    UnselectAll(false);
    TGObject& original = group;
    const TGObject closed = original;
    const auto first = (unsigned long)group.Index();
    UngroupGroup(first, list);
    for (unsigned long index = first; &list[index] != &original; ++index)
        SetOpenGroup(list[index], closed.UUID());
    std::erase_if(mImpl->groupEdits, // an earlier opening, which was undone
                  [&](const impl::GroupEdit& edit) { return edit.closed->UUID() == closed.UUID(); });
    mImpl->groupEdits.push_back({TGObjectSpec(0, TGObjectList(this, closed)), closed.Locked(), list});
    TellLayers(mImpl->groupEdits);
    ShowNewSelection(this);
    PostStateChangeNotification(kLayerStateNotification);
    return true;
}

void TGDB::ExitGroupEdit()
{
    if (!GroupEditingActive())
        return;
    impl::GroupEdit& edit =
        *std::ranges::find(mImpl->groupEdits | std::views::reverse, true, &impl::GroupEdit::isOpen);
    const TGObjectSpec closed = edit.closed;
    TGObjectList list = edit.layer;
    edit.isOpen = false;
    TellLayers(mImpl->groupEdits);

    std::vector<TGObject*> members;
    for (TGObject& object : list)
        if (object.NotEmptyObject() && !object.Deleted() && OpenGroupOf(object) == closed->UUID())
            members.push_back(&object);
    if (!members.empty()) {
        SetUndo(); // removes entries that can't be undone or redone any more
        UnselectAll(false);
        // The group takes the place of the original, or of its frontmost member if all are behind that. What
        // has come in front of the members since the group was opened stays in front of it.
        unsigned long place = 0, index = 0;
        for (; &list[index] != members.back() && list[index].UUID() != closed->UUID(); ++index)
            if (list[index].CreateNum() <= closed->CreateNum())
                place = index + 1;
        if (&list[index] == members.back())
            place = index + 1;
        TGObject* group = list.Insert(this, place, Regrouped(closed, this, members));
        SetOpenGroup(*group, OpenGroupOf(closed)); // Insert() takes that of the next object
        for (TGObject* member : members)
            member->VirtualDelete(this);
        group->SetLocked(edit.wasLocked);
        edit.regrouped = group->UUID();
        group->Select();
    }
    ShowNewSelection(this);
    PostStateChangeNotification(kLayerStateNotification);
}

void TGDB::ExitGroupEditing()
{
    while (GroupEditingActive())
        ExitGroupEdit();
}

bool TGDB::GroupEditingActive() const
{
    return ValidScribble() && std::ranges::any_of(mImpl->groupEdits, &impl::GroupEdit::isOpen);
}

void FollowOpenGroups(TGPtr<TGDB> db, long step)
{
    GroupEdits& edits = db->Impl()->groupEdits;
    bool changed = false;
    for (auto& edit : edits) {
        const bool wasOpen = edit.isOpen;
        for (const unsigned long place : edit.layer.Sequence()->TouchedIn(step)) {
            const TGObject& object = edit.layer[place];
            if (object.Deleted())
                continue;
            if (object.UUID() == edit.closed->UUID() || object.UUID() == edit.regrouped)
                edit.isOpen = false;
            else if (OpenGroupOf(object) == edit.closed->UUID())
                edit.isOpen = true;
        }
        changed |= edit.isOpen != wasOpen;
    }
    if (!changed)
        return;
    TellLayers(edits);
    db->PostStateChangeNotification(kLayerStateNotification);
}
