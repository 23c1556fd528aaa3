#include "Tessagramdb/Dimensions/DualDimensions.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <algorithm>
#include <cstdlib>

using T = TGObjectType;

namespace {

/// Plain, or with extension lines.
bool CanBeOfPair(const TGObject& object)
{
    return object.ObjectType() == T::dimLine || IsWholeDimension(object, TGGroupType::linearDim);
}

/// The dimension line first.
std::vector<TGObject> PartsOf(const TGObject& dimension)
{
    if (dimension.ObjectType() == T::dimLine)
        return {dimension};
    const TGObjectList members = dimension.GroupList();
    return {members.begin(), members.end()};
}

bool HasPen(const TGObject& dimension)
{
    return std::ranges::any_of(
        PartsOf(dimension), [](const TGObject& part) { return part.NotEmptyObject() && part.PenPattern(); });
}

bool IsInInches(const TGObject& dimension)
{
    TGUnitRecord units;
    units.SetUnits(EUnits(std::abs(DimensionLineOf(dimension)->Units())));
    return units.IsInches();
}

/// A line style, or the selection's pen, may have given both of them one.
bool CompleteEachOther(const TGObject& a, const TGObject& b)
{
    return HasPen(a) != HasPen(b) || IsInInches(a) != IsInInches(b);
}

bool HaveSameEnds(const TGLine& a, const TGLine& b)
{
    return SamePoint(a.p1, b.p1) && SamePoint(a.p2, b.p2);
}

bool IsReshaped(const TGObject& before, const TGObject& now)
{
    return CanBeOfPair(before) && CanBeOfPair(now) && now.ObjectType() == before.ObjectType() &&
           !std::ranges::equal(PartsOf(before), PartsOf(now), {}, &TGObject::Line, &TGObject::Line);
}

/// Its lines go where those of the reshaped one are, and its text keeps its place beside the other's.
TGObject Follower(const TGPtr<TGDB>& db, const TGObject& other, const TGObject& before, const TGObject& now)
{
    TGObject follower = other.Copy();
    const auto part = [&follower](std::size_t index) -> TGObject& {
        return follower.ObjectType() == T::dimLine ? follower : follower.GroupList()[index];
    };
    const std::vector<TGObject> models = PartsOf(now);
    for (std::size_t index = 0; index < models.size(); ++index)
        if (part(index).ObjectType() == models[index].ObjectType())
            part(index).SetLine(models[index].Line());

    TGObject& line = part(kMeasuringPart);
    const TGObject& lineBefore = *DimensionLineOf(before);
    line.SetTextRect(line.TextRect() + models[kMeasuringPart].TextRect().MidPt() -
                     lineBefore.TextRect().MidPt());
    FollowDimLine(db, line, lineBefore.Line());
    follower.SetChanged();
    return follower;
}

} // namespace

TGObjectSpec OtherOfPair(const TGObjectList& list, const TGObject& dimension)
{
    if (!CanBeOfPair(dimension))
        return {};
    const TGLine ends = DimensionLineOf(dimension)->Line();
    const TGObjectSequence& sequence = *list.Sequence();
    const auto box = TGObjectSequence::Box::Around(TGRect(ends.p1, ends.p2), kCoincidence);
    for (unsigned long place = 0; place < list.size(); ++place) {
        if (sequence.Kinds()[place] != std::uint16_t(dimension.ObjectType()) ||
            !sequence.Boxes()[place].Touches(box))
            continue;
        const TGObject& other = list[place];
        if (!other.Deleted() && CanBeOfPair(other) && HaveSameEnds(DimensionLineOf(other)->Line(), ends) &&
            CompleteEachOther(other, dimension))
            return {place, list};
    }
    return {};
}

namespace {

TGObjectSpec OtherHalfOfSelection(const TGPtr<TGDB>& db)
{
    TGObjectSpec alone;
    return db->CountSelected() == 1 && db->FirstSelectedObj(alone) ? OtherOfPair(alone.List(), *alone)
                                                                   : TGObjectSpec();
}

} // namespace

void SelectOtherHalf(TGPtr<TGDB> db)
{
    const TGObjectSpec other = OtherHalfOfSelection(db);
    if (!other)
        return;
    other->Select();
    db->InvalObject(other);
    db->InvalSelectionInfo();
}

StOtherHalfSelected::StOtherHalfSelected(TGPtr<TGDB> db) : mDB(db), mOther(OtherHalfOfSelection(db))
{
    if (!mOther)
        return;
    if (mOther->CreateNum() != db->UndoRec().current)
        SetUndoOne(db, mOther);
    db->InvalObject(mOther);
    mOther->Select();
}

StOtherHalfSelected::~StOtherHalfSelected()
{
    if (!mOther)
        return;
    mOther->Deselect();
    mDB->InvalObject(mOther);
}

void FollowInPair(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& before, const TGObject& now)
{
    if (!IsReshaped(before, now))
        return;
    const TGObjectSpec other = OtherOfPair(list, before);
    if (!other)
        return;
    if (other->CreateNum() != db->UndoRec().current)
        SetUndoOne(db, other);
    const StLayerOfList layer(db, list);
    db->InvalObject(other);
    other = Follower(db, other, before, now);
    db->InvalObject(other);
}

void AddOthersOfPairs(TGPtr<TGDB> db, const TGObjectList& list, std::vector<Replacement>& replacements)
{
    const StLayerOfList layer(db, list);
    std::vector<Replacement> others;
    for (const auto& [index, pieces] : replacements) {
        const TGObject& whole = list[index];
        const auto isOfWhole = [&whole](const TGObject& piece) { return IsReshaped(whole, piece); };
        if (!CanBeOfPair(whole) || !std::ranges::all_of(pieces, isOfWhole))
            continue;
        const TGObjectSpec other = OtherOfPair(list, whole);
        if (!other || std::ranges::count(replacements, (unsigned long)other.Index(), &Replacement::index))
            continue;
        Replacement& added = others.emplace_back((unsigned long)other.Index());
        for (const TGObject& piece : pieces)
            added.pieces.push_back(Follower(db, other, whole, piece));
    }
    if (others.empty())
        return;
    std::ranges::move(others, std::back_inserter(replacements));
    std::ranges::sort(replacements, {}, &Replacement::index);
}
