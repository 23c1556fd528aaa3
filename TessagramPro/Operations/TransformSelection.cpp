/*
 * Changes or copies many objects in one undo step. The objects are gathered as ascending indexes
 * for each list, the step is opened, and they are gathered again before undo copies are put in.
 * Both undo copies and new copies shift what follows, so the code corrects indexes by the number
 * of insertions so far, which only works in ascending order. Finally the affected areas are
 * redrawn.
 */
#include "TessagramPro/Operations/TransformSelection.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/ObjectWeight.h"
#include "Tessagramdb/Object/TGObject.h"

#include <utility>

namespace {

/// About a gigabyte of lines.
constexpr double kMostCopied = 4e6;

struct Chosen
{
    TGObjectList list;
    std::vector<unsigned long> places;
};

std::vector<Chosen> Choose(TGPtr<TGDB> db, TGObjectTestFunction which)
{
    std::vector<Chosen> chosen;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        std::vector<unsigned long> places;
        for (TGListIterator objects(list, false, which); objects.Next();)
            places.push_back(objects.Spec().Index());
        // Lists without a match are left out, so an empty result means that there is nothing to
        // do.
        if (!places.empty())
            chosen.push_back({list, std::move(places)});
    }
    return chosen;
}

double WeightOf(std::vector<Chosen>& chosen)
{
    double weight = 0;
    for (auto& [list, places] : chosen) {
        for (const unsigned long place : places)
            weight += ObjectWeight(list[place]);
    }
    return weight;
}

void Finish(TGObject& changed)
{
    // A change may have moved the members, so the bounds of the whole are brought up to date.
    if (HasMembers(changed))
        CheckObjectBounds(changed);
    changed.SetChanged();
}

void ShowResult(TGPtr<TGDB> db)
{
    db->InvalSelectionInfo();
    db->InvalSelection();
}

/// Opening the undo step removes undone changes from the lists, so any indexes from before are invalid.
void BeginStep(TGPtr<TGDB> db)
{
    db->SetUndo();
    db->InvalSelection();
}

// Takes a function instead of the objects, because it has to ask twice: first only whether there
// are any, then for the indexes that are valid within the step.
bool Change(TGPtr<TGDB> db, const std::function<std::vector<Chosen>()>& choose,
            const std::function<void(TGObject&)>& change)
{
    if (choose().empty())
        return false;
    BeginStep(db);
    for (auto& [list, places] : choose()) {
        list.MakeUndoCopies(db, places);
        const StLayerOfList layer(db, list);
        for (size_t k = 0; k < places.size(); ++k) {
            // Each earlier object has gained an undo copy behind it, so the k-th has moved by k.
            // Places 3 and 5 are now at 3 and 6, with their undo copies at 4 and 7.
            TGObject& object = list[places[k] + k];
            change(object);
            Finish(object);
        }
    }
    ShowResult(db);
    return true;
}

} // namespace

bool ChangeObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects,
                   const std::function<void(TGObject&, size_t)>& change)
{
    const auto choose = [&objects] {
        std::vector<Chosen> chosen;
        for (const TGObjectSpec& object : objects) {
            // Compares only with the latest group, which is why the objects must be sorted by
            // list. In the order A, B, A, list A would be handled twice, and the indexes of its
            // second group would miss the shift from the first.
            if (chosen.empty() || chosen.back().list != object.List())
                chosen.push_back({object.List(), {}});
            chosen.back().places.push_back(object.Index());
        }
        return chosen;
    };
    // Keeps dimensions as they were before the change, since FollowInPair needs both states
    // afterwards.
    std::vector<std::pair<TGObjectSpec, TGObject>> dimensions;
    for (const TGObjectSpec& object : objects)
        if (DimensionLineOf(object))
            dimensions.emplace_back(object, object->Copy());
    const double zoom = db->Zoom();
    TGRect touched;
    size_t number = 0;
    const bool changed = Change(db, choose, [&](TGObject& object) {
        // Collects the area before and after the change. The objects need not be selected, so
        // redrawing the selection would not cover them.
        touched |= CalcInvalRectOne(object, zoom);
        change(object, number++);
        object.SetChanged();
        touched |= CalcInvalRectOne(object, zoom);
    });
    if (changed)
        db->InvalDrawingRect(touched);
    for (const auto& [dimension, before] : dimensions)
        FollowInPair(db, dimension.List(), before, dimension);
    return changed;
}

void SayWhichReferencesStay(TGPtr<TGDB> db, TGObjectTestFunction which)
{
    size_t count = 0;
    for (TGObjectIterator each(db, false, SelectedUnlockedObjects, RequestedLayers); each.Next();)
        count += IsReferenceObjS(each.Object()) && !which(each.Object());
    if (count > 0)
        SayUntilNextPress(HowManyStay(count, u"reference"_qs));
}

bool CopySelection(TGPtr<TGDB> db, TGObjectTestFunction which, long count, const CopyChange& change,
                   CopyOrder order)
{
    // Comes before choosing, since the test may depend on the selection.
    SelectOtherHalves(db);
    std::vector<Chosen> chosen = Choose(db, which);
    if (chosen.empty() || count < 1)
        return false;
    // Checked before the undo step is opened, so a refusal leaves none behind. A weight of 50,000
    // copied 100 times is 5,000,000, which is above the limit of 4,000,000.
    if (WeightOf(chosen) * count > kMostCopied) {
        BMU::TGSysBeep();
        return false;
    }
    BeginStep(db);
    chosen = Choose(db, which);
    const unsigned long behind = order == CopyOrder::before ? 0 : 2; // after the original and its undo copy
    for (auto& [list, places] : chosen) {
        // The undo step includes the originals, since undo selects what it restores.
        list.MakeUndoCopies(db, places);
        // From here on, places are the positions of the originals among their undo copies.
        for (size_t k = 0; k < places.size(); ++k)
            places[k] += k;
        std::vector<unsigned long> targets;
        std::vector<TGObject*> originals;
        for (const unsigned long place : places) {
            // Each original gets `count` equal targets, given as positions before the insertion.
            // With originals at 3 and 6 and two copies behind each, the targets are 5, 5, 8 and 8.
            targets.insert(targets.end(), count, place + behind);
            originals.insert(originals.end(), count, &list[place]);
        }
        list.InsertCopies(db, targets, originals);
        const StLayerOfList layer(db, list);
        for (size_t k = 0; k < targets.size(); ++k) {
            // Each copy inserted earlier moves this one by one place, so the targets 5, 5, 8 and 8
            // are found at 5, 6, 10 and 11.
            TGObject& copy = list[targets[k] + k];
            // k % count restarts for each original: three copies are numbered 1, 2, 3, or 3, 2, 1
            // if the last comes first.
            change(copy, order == CopyOrder::behindLastFirst ? count - k % count : 1 + k % count);
            Finish(copy);
            originals[k]->Deselect();
            originals[k]->SetOnlyCopied(true);
        }
    }
    PartSelectedValues(db);
    ShowResult(db);
    return true;
}
