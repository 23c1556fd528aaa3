#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "Platform/Memory.h"
#include "Platform/UndoManager.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/ObjectWeight.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/StringTable.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <ranges>

// A drawing does not record commands. Every object stores the number of the step that created it and of the
// step that deleted it. Deleting an object only hides it. To change an object, a step makes a copy, which is
// changed, and deletes the original. Undo hides what the step created, and shows what it deleted.

namespace {

/// Objects that were deleted before this step can no longer be restored.
long OldestStep(const TGDB::impl& drawing)
{
    return std::max(drawing.undo.top - TGUserDefaults::MaxUndos(), drawing.lastForgotten + 1);
}

/// Neither this step nor the ones before it can be undone.
long LastForgottenStep(const TGDB& db)
{
    const TGDB::impl& drawing = *db.Impl();
    return std::max(drawing.undo.top - long(TGUserDefaults::MaxUndos()), drawing.lastForgotten);
}

/// Removes steps that can no longer be undone or redone from the object's history.
void ForgetHistory(TGObject& object, const TGDB::impl& drawing)
{
    const TGUndoRecord& undo = drawing.undo;
    const long created = object.CreateNum();
    const long deleted = object.DeleteNum();
    const long oldest = OldestStep(drawing);

    if (TGUserDefaults::MaxUndos() == 0) {
        if (created > deleted)
            object.SetNumbers(-1, 0);
    } else if (undo.current < created || (object.Deleted() && deleted < oldest)) {
        object = TGObject(); // Compact() removes it
    } else if (created < oldest && created >= deleted) {
        object.SetNumbers(0, -1);
    } else if (deleted > undo.current) {
        object.SetDeleteNum(0); // its deletion was undone, and can no longer be redone
    }
}

double WeightOfStep(const TGDB& db, long step)
{
    double weight = 0;
    for (const TGObjectList& list : ListsWithUndo(db))
        for (const unsigned long index : list.Sequence()->TouchedIn(step))
            weight += list[index].Deleted() ? double(ObjectWeight(list[index])) : 0;
    return weight;
}

/// Discards the oldest steps if the undo history exceeds its memory limit. Called after the current step,
/// which can always be undone, however large it is.
void NoteStepsBeyondMemory(TGDB& db)
{
    TGDB::impl& drawing = *db.Impl();
    const long present = drawing.undo.current;
    std::map<long, double>& weights = drawing.stepWeights;
    weights.erase(weights.lower_bound(present), weights.end());
    if (const double weight = WeightOfStep(db, present); weight > 0)
        weights[present] = weight;

    double kept = 0;
    for (const auto& [step, weight] : weights | std::views::reverse) {
        kept += weight;
        if (kept > MostUndoWeight() && step < present) {
            drawing.lastForgotten = step;
            weights.erase(weights.begin(), weights.upper_bound(step));
            return;
        }
    }
}

/// Whether the object is a reference to another drawing, in either of its two forms.
bool IsReference(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::kRef ||
           (object.ObjectType() == TGObjectType::xtnlGrp &&
            object.XTNLObjectUUID() == XTNLObjectUUID::masterRefID);
}

} // namespace

// Steps

TGUndoRecord& TGDB::UndoRec()
{
    static TGUndoRecord none;
    return ValidScribble() ? mImpl->undo : none = TGUndoRecord();
}

double& MostUndoWeight()
{
    constexpr double kShare = 0.25;
    constexpr double kBytesOfALine = 300;
    static double most = kShare * Platform::MemorySize() / kBytesOfALine;
    return most;
}

bool StepTouchedAny(const TGDB& db, long step)
{
    return std::ranges::any_of(
        ListsWithUndo(db), [step](const TGObjectList& list) { return list.Sequence()->TouchedAnyIn(step); });
}

long StepToUndo(const TGDB& db)
{
    const long first = db.FindFirstUndo() + 1;
    long step = std::min(db.Impl()->undo.current, db.FindLastUndo());
    while (step > first && !StepTouchedAny(db, step))
        --step;
    return step;
}

long StepToRedo(const TGDB& db)
{
    const long last = db.FindLastUndo();
    long step = db.Impl()->undo.current + 1;
    while (step < last && !StepTouchedAny(db, step))
        ++step;
    return step;
}

bool StepIsWithinReach(const TGDB& db, long step)
{
    const auto isWithin = [](const TGRect& bounds) {
        return std::ranges::all_of(
            std::initializer_list<double>{bounds.left, bounds.top, bounds.right, bounds.bottom},
            [](double side) { return std::abs(side) <= kMaxCoordinate; });
    };
    return std::ranges::all_of(ListsWithUndo(db), [&](const TGObjectList& list) {
        return std::ranges::all_of(list.Sequence()->TouchedIn(step), [&](unsigned long place) {
            return list[place].Deleted() || isWithin(list[place].Bounds());
        });
    });
}

void RegisterUndoStep(TGPtr<TGDB> db)
{
    const auto undo = [document = db->Document(), db] {
        if (document)
            document->UndoTGDBOperation(db);
    };
    // The step after an empty one reuses its number. It is undone first, so the number is then above the
    // current step.
    const auto isEmpty = [db, step = db->UndoRec().current] {
        return !db || step > db->UndoRec().current || step <= LastForgottenStep(*db) ||
               !StepTouchedAny(*db, step);
    };
    ++db->Impl()->stepsOpened;
    if (Platform::UndoManager* manager = db->UndoManager())
        manager->RegisterUnlessEmpty(undo, isEmpty);
    db->InvalSelectionInfo();
}

void RegisterOtherStep(TGPtr<TGDB> db, const QString& title, std::function<void()> undo)
{
    Platform::UndoManager* const manager = db->UndoManager();
    if (!manager)
        return;
    if (!manager->IsUndoing() && !manager->IsRedoing())
        db->Commit(); // the next step that changes objects gets the current number or a higher one
    manager->RegisterUnlessEmpty(std::move(undo), [db, next = db->UndoRec().current] {
        return !db || next <= LastForgottenStep(*db);
    });
    manager->SetTitle(title);
}

void TGDB::SetUndo()
{
    if (!ValidScribble())
        return;
    if (mImpl->gesture)
        return InvalSelectionInfo();
    Commit();
    RegisterUndoStep(this);
}

void TGDB::ClearUndo()
{
    Commit();
}

void TGDB::Commit()
{
    if (!ValidScribble() || mImpl->gesture)
        return;
    if (mImpl->resetUndosAtCommit)
        ResetAllUndos();
    else
        ClearOldUndos();
    Compact();
    SetNextUndo();
    InvalSelectionInfo();
}

void TGDB::SetNextUndo()
{
    if (!ValidScribble())
        return;
    if (FindLastUndo() >= kLastUndoStep)
        ResetAllUndos();
    TGUndoRecord& undo = mImpl->undo;
    // FindLastUndo() does not find the numbers of discarded steps.
    undo.current = std::max(FindLastUndo(), mImpl->lastForgotten) + 1;
    // Ensure that the new step can be undone, even if more steps were undone before it than are kept now.
    undo.top = std::max(std::min(undo.top, undo.current - 1 + TGUserDefaults::MaxUndos()), undo.current);
    std::set<long>& stopped = mImpl->stepsOffGoneLayers;
    stopped.erase(stopped.lower_bound(undo.current), stopped.end());
    InvalSelectionInfo();
}

void TGDB::ClearOldUndos()
{
    if (!ValidScribble())
        return;
    NoteStepsBeyondMemory(*this);
    const long oldest = OldestStep(*mImpl);
    for (const TGObjectList& list : ListsWithUndo(*this))
        for (const unsigned long index : list.Sequence()->TouchedOutside(oldest, mImpl->undo.current))
            ForgetHistory(list[index], *mImpl);
    InvalSelectionInfo();
}

void TGDB::ClearOldObj(TGObject* object)
{
    if (!ValidScribble() || !object)
        return;
    InvalSelectionInfo();
    ForgetHistory(*object, *mImpl);
}

void TGDB::ResetAllUndos()
{
    if (!ValidScribble())
        return;
    std::vector<TGObjectList> lists = ListsWithUndo(*this);
    lists.push_back(SymbolList());
    for (const TGObjectList& list : lists)
        for (unsigned long index = 0; index < list.size(); ++index)
            ResetUndos(TGObjectSpec(index, list));
    mImpl->undo = {0, TGUserDefaults::MaxUndos()};
    mImpl->stepWeights.clear();
    mImpl->lastForgotten = -1;
    mImpl->stepsOffGoneLayers.clear();
    mImpl->resetUndosAtCommit = false;
    mImpl->endOfEntry.step = 0; // it can no longer be undone
    InvalSelectionInfo();
}

void TGDB::Compact()
{
    if (!ValidScribble())
        return;
    std::shared_ptr<TGLayer> layer;
    for (TGLayerIterator layers(this, false, RequestedLayers); layers.Next(layer);)
        layer->Compact();
    mImpl->guideLines.Compact();
}

long TGDB::FindLastUndo() const
{
    constexpr long none = std::numeric_limits<long>::min();
    if (!ValidScribble())
        return none;
    long last = none;
    for (const TGObjectList& list : ListsWithUndo(*this))
        if (const auto range = list.Sequence()->NumberRange())
            last = std::max(last, range->second);
    return last == none ? mImpl->undo.current : last;
}

long TGDB::FindFirstUndo() const
{
    constexpr long none = std::numeric_limits<long>::max();
    if (!ValidScribble())
        return none;
    long first = none;
    for (const TGObjectList& list : ListsWithUndo(*this))
        if (const auto range = list.Sequence()->NumberRange())
            first = std::min(first, range->first - 1); // the state before the first object was created
    return std::max(first == none ? mImpl->undo.current : first, LastForgottenStep(*this));
}

// Undo and redo

bool TGDB::UndoAvailable() const
{
    if (!ValidScribble())
        return false;
    const TGUndoRecord& undo = mImpl->undo;
    return std::max(undo.top - long(TGUserDefaults::MaxUndos()), 0L) < undo.current &&
           FindFirstUndo() < undo.current && !StepNeedsGoneLayer(*this, undo.current) &&
           UndoVisible(const_cast<TGDB*>(this), undo.current);
}

bool TGDB::RedoAvailable() const
{
    if (!ValidScribble())
        return false;
    const TGUndoRecord& undo = mImpl->undo;
    return undo.current < undo.top && undo.current < FindLastUndo() &&
           UndoVisible(const_cast<TGDB*>(this), StepToRedo(*this));
}

void TGDB::Undo()
{
    if (!ValidScribble())
        return;
    DiscardOpenGesture(this);
    TGUndoRecord& undo = mImpl->undo;
    undo.current = StepToUndo(*this);
    if (!UndoAvailable()) {
        BMU::TGSysBeep();
        return;
    }
    DoListChange(this, undo.current, UndoListChange);
    FollowOpenGroups(this, undo.current);
    --undo.current;
    InvalSelectionInfo();
    FindAndSetEditObj(this);
}

void TGDB::Redo()
{
    if (!ValidScribble())
        return;
    DiscardOpenGesture(this);
    if (!RedoAvailable()) {
        BMU::TGSysBeep();
        return;
    }
    mImpl->undo.current = StepToRedo(*this);
    DoListChange(this, mImpl->undo.current, RedoListChange);
    FollowOpenGroups(this, mImpl->undo.current);
    InvalSelectionInfo();
    FindAndSetEditObj(this);
}

// Preparing undo, before something is changed

void TGDB::SetObjectUndo(const TGObjectSpec& object)
{
    if (!ValidScribble())
        return;
    SetUndo();
    SetUndoOne(this, object);
}

void TGDB::SetFilteredUndo(TGObjectTest objects, TGLayerFilter layers)
{
    if (!ValidScribble())
        return;
    SetUndo();
    TGObjectList list(nullptr);
    for (TGLayerIterator accepted(this, false, layers); accepted.Next(list);)
        DuplicateUndoUsingFilter(this, list, objects);
}

void TGDB::SetSelectUndo()
{
    SetFilteredUndo(&TGObject::SelectedObjectTest, RequestedLayers);
}

void TGDB::DeleteUndoSelected()
{
    if (!ValidScribble())
        return;
    TGObjectIterator selected(this, false, &TGObject::SelectedObjectTest, RequestedLayers);
    while (selected.Next()) {
        TGObject* object = selected.Object();
        if (IsReference(*object)) {
            const bool isMeant = Confirm(ReferenceText(u"Delete the selected reference?"_qs));
            InvalSelection(); // it was repainted while the alert was open
            if (!isMeant)
                continue;
        }
        object->VirtualDelete(mImpl->undo.current);
    }
}

/// Does nothing, since undo steps have no names.
void TGDB::SetUndoActionName(const QString&) {}

void TGDB::InvalSelectionInfo()
{
    if (!ValidScribble())
        return;
    mImpl->selectionInfoValid = false;
    PostStateChangeNotification(QStringLiteral("TGDBSelectionInfoInvalidNotification"));
}

// Counts

namespace {

unsigned long Sum(const TGDB& db, unsigned long (*count)(const TGObjectList&))
{
    unsigned long sum = count(db.SymbolList());
    for (const TGObjectList& list : ListsWithUndo(db))
        sum += count(list);
    return sum;
}

} // namespace

unsigned long TGDB::CountWindow() const
{
    return ValidScribble() ? Sum(*this, CountList) : 0;
}

unsigned long TGDB::CountDeleted() const
{
    return ValidScribble() ? Sum(*this, CountListDeleted) : 0;
}

void TGDB::printCount(const QString& where) const
{
    TGLog("TGDB::%s, CountWindow(): %lu", qUtf8Printable(where), CountWindow());
}
