/*
 * Treats two dimensions in the same place as one dual dimension that shows its value in two ways,
 * usually with the lines of one half hidden. No link between the halves is stored: a partner is
 * found by comparing kind, ends, pen and units, so both must keep the same ends to remain a pair.
 * Selection functions extend a selection to the other halves. FollowInPair and AddOthersOfPairs
 * carry a change of shape over to the other half, which they must look up by the old shape, before
 * it has moved.
 */
#include "Tessagramdb/Dimensions/DualDimensions.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Edit/Gestures/DragHandlers.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Selection/TGHandles.h"

#include <algorithm>
#include <cstdlib>

using T = TGObjectType;

namespace {

/// Whether the object can be half of a dual dimension: a plain dimension line, one with witness lines, or a
/// radius or diameter.
bool CanBeOfPair(const TGObject& object)
{
    // The helpers below dereference DimensionLineOf without a check, so an object has to pass this
    // test before it is compared or reshaped as a half.
    return object.ObjectType() == T::dimLine || IsWholeDimension(object, TGGroupType::linearDim) ||
           IsWholeCircleDimension(object);
}

/// Returns the parts, beginning with the dimension line.
std::vector<TGObject> PartsOf(const TGObject& dimension)
{
    if (dimension.ObjectType() == T::dimLine)
        return {dimension};
    const TGObjectList members = dimension.GroupList();
    // The measuring part has index 0 in a group, so a plain dimension line, as the single element,
    // can be handled with the same index.
    return {members.begin(), members.end()};
}

bool HasPen(const TGObject& dimension)
{
    // Empty parts are ignored because they can still store a pen pattern, as the leader part of a
    // radius without a leader does.
    return std::ranges::any_of(
        PartsOf(dimension), [](const TGObject& part) { return part.NotEmptyObject() && part.PenPattern(); });
}

bool IsInInches(const TGObject& dimension)
{
    TGUnitRecord units;
    // The sign of the stored unit is dropped, since just its magnitude selects the unit.
    units.SetUnits(EUnits(std::abs(DimensionLineOf(dimension)->Units())));
    return units.IsInches();
}

/// In some drawings both halves have a pen, but different units.
bool CompleteEachOther(const TGObject& a, const TGObject& b)
{
    // This tells a partner from a mere duplicate: two drawn copies in millimeters do not form a
    // pair. It also keeps a dimension from being found as its own other half.
    return HasPen(a) != HasPen(b) || IsInInches(a) != IsInInches(b);
}

bool HaveSameEnds(const TGLine& a, const TGLine& b)
{
    // The order of the ends counts. A line drawn from the opposite end does not match.
    return SamePoint(a.p1, b.p1) && SamePoint(a.p2, b.p2);
}

bool AreHalves(const TGObject& a, const TGObject& b)
{
    return a.SpecialGroupKind() == b.SpecialGroupKind() &&
           HaveSameEnds(DimensionLineOf(a)->Line(), DimensionLineOf(b)->Line()) && CompleteEachOther(a, b);
}

bool HasSameShape(const TGObject& a, const TGObject& b)
{
    if (a.ObjectType() != b.ObjectType())
        return false;
    // Text positions are not compared, so moving just the text does not count as a change of
    // shape.
    return a.ObjectType() == T::poly ? a.PolygonRef().Points() == b.PolygonRef().Points()
                                     : a.Line() == b.Line();
}

bool IsReshaped(const TGObject& before, const TGObject& now)
{
    return CanBeOfPair(before) && CanBeOfPair(now) && now.ObjectType() == before.ObjectType() &&
           !std::ranges::equal(PartsOf(before), PartsOf(now), HasSameShape);
}

/// Returns a copy of the other half, with its lines moved to those of the reshaped half. Its text keeps its
/// position relative to the other text.
TGObject StraightFollower(const TGPtr<TGDB>& db, const TGObject& other, const TGObject& before,
                          const TGObject& now)
{
    TGObject follower = other.Copy();
    const auto part = [&follower](std::size_t index) -> TGObject& {
        return follower.ObjectType() == T::dimLine ? follower : follower.GroupList()[index];
    };
    const std::vector<TGObject> models = PartsOf(now);
    // Parts of different types are skipped, for example if one half has a witness line where the
    // other has an empty part.
    for (std::size_t index = 0; index < models.size(); ++index)
        if (part(index).ObjectType() == models[index].ObjectType())
            part(index).SetLine(models[index].Line());

    TGObject& line = part(kMeasuringPart);
    const TGObject& lineBefore = *DimensionLineOf(before);
    // Shifts the text by as much as the model's text has moved: from a middle of (50, 10) to (70,
    // 10) is a shift of (20, 0).
    line.SetTextRect(line.TextRect() + models[kMeasuringPart].TextRect().MidPt() -
                     lineBefore.TextRect().MidPt());
    FollowDimLine(db, line, lineBefore.Line());
    follower.SetChanged();
    return follower;
}

/// Returns a copy of the other half, with its leader dragged to that of the reshaped half. The leader may
/// appear or disappear.
TGObject CircleFollower(const TGPtr<TGDB>& db, const TGObject& other, const TGObject& now)
{
    constexpr int kKnee = 1, kEnd = 2;
    const TGObjectList models = now.GroupList();
    const TGObject &line = models[kMeasuringPart], &leader = models[kCircleLeaderPart];
    const double scale = db->EffectiveUnits().Scale();
    TGObject follower = other.Copy();
    follower.GroupList()[kMeasuringPart].SetLine(line.Line());
    if (leader.EmptyObject()) {
        // Dragging the knee back to the end of the line on the circle stands for having no leader.
        SetCirLeader(db, follower, kFirstEndHandle, line.Line().p2, scale);
    } else {
        SetCirLeader(db, follower, kFirstEndHandle, leader.PolyPoints(kKnee), scale);
        SetCirLeader(db, follower, kSecondEndHandle, leader.PolyPoints(kEnd), scale);
    }
    // Asks the original half, so the result does not depend on what the drags did to the pens of
    // the copy.
    if (!HasPen(other))
        HideLines(follower);
    return follower;
}

bool HasLeader(const TGObject& circleDimension)
{
    return circleDimension.GroupList()[kCircleLeaderPart].NotEmptyObject();
}

/// If the two values overlap, moves them apart vertically. The value of the half without a pen is the lower
/// one.
void PartValues(const TGPtr<TGDB>& db, const DimensionPair& pair)
{
    constexpr double kTouch = 1;
    constexpr double kRoomForLine = 3; // the distance in new dual dimensions
    // Both rectangles are copied before the loop, because it moves the first text before it places
    // the second.
    const TGRect first = MeasuringPart(pair[0]).TextRect(), second = MeasuringPart(pair[1]).TextRect();
    const bool areLevel = std::ranges::none_of(
        pair, [](TGObject& half) { return MeasuringPart(half).DimFlag(TGDimensionDataRef::rotatedText); });
    TGRect overlap;
    if (!areLevel || !SectTRect(first, second, overlap) ||
        std::min(overlap.Width(), overlap.Height()) < kTouch)
        return;
    // Keeps the present distance between the texts, from 0 up to kRoomForLine. With heights of 10
    // and middles 12 apart, `apart` is 2 and each text moves (10 + 2) / 2 = 6 from the common
    // middle. With middles 6 apart, the difference of -4 counts as 0, and the texts just touch.
    const double apart = std::min(LineLength(first.MidPt(), second.MidPt()) - first.Height(), kRoomForLine);
    for (TGObject& half : pair) {
        TGObject& line = MeasuringPart(half);
        const double down = (line.TextRect().Height() + std::max(apart, 0.0)) / 2;
        db->InvalObject(&half);
        line.SetTextCenterPt((first.MidPt() + second.MidPt()) / 2 + TGPoint(0, HasPen(half) ? -down : down));
        half.SetChanged();
        db->InvalObject(&half);
    }
}

/// For a radius or diameter that has lost its leader.
void PutValuesOnBothSides(const TGPtr<TGDB>& db, const DimensionPair& pair)
{
    for (TGObject& half : pair) {
        TGObject& line = MeasuringPart(half);
        // Replaces the position by the user that AddCircleLeader had set, and must come before
        // InitDimLineTextLoc, which places the text accordingly.
        line.SetTextJustification(HasPen(half) ? kTextAbove : kTextBelow);
        InitDimLineTextLoc(db, line);
        half.SetChanged();
        db->InvalObject(&half);
    }
}

TGObject Follower(const TGPtr<TGDB>& db, const TGObject& other, const TGObject& before, const TGObject& now)
{
    return IsWholeCircleDimension(other) ? CircleFollower(db, other, now)
                                         : StraightFollower(db, other, before, now);
}

} // namespace

// Scans the list and returns the first match, or an empty spec. The stored kinds and boxes rule
// out most objects cheaply before the parts of a candidate are compared. The box is widened by the
// tolerance so that ends that differ slightly still touch.
TGObjectSpec OtherOfPair(const TGObjectList& list, const TGObject& dimension)
{
    if (!CanBeOfPair(dimension))
        return {};
    const TGLine ends = DimensionLineOf(dimension)->Line();
    const TGObjectSequence& sequence = *list.Sequence();
    const auto box = TGObjectSequence::Box::Around(TGRect(ends.p1, ends.p2), kCoincidence);
    for (const unsigned long place : TGObjectSequence::LivePlaces(&sequence)) {
        if (sequence.Kinds()[place] != std::uint16_t(dimension.ObjectType()) ||
            !sequence.Boxes()[place].Touches(box))
            continue;
        const TGObject& other = list[place];
        if (CanBeOfPair(other) && AreHalves(other, dimension))
            return {place, list};
    }
    return {};
}

std::vector<TGObjectSpec> WithOtherHalves(std::vector<TGObjectSpec> objects)
{
    // Collected first, because inserting into `objects` during the loop would invalidate its
    // iterators.
    std::vector<TGObjectSpec> missing;
    for (const TGObjectSpec& object : objects)
        if (const TGObjectSpec other = OtherOfPair(object.List(), object);
            other && std::ranges::find(objects, other) == objects.end())
            missing.push_back(other);
    for (const TGObjectSpec& half : missing) {
        const auto isBeside = [&half](const TGObjectSpec& each) { return each.List() == half.List(); };
        const auto first = std::ranges::find_if(objects, isBeside);
        const auto last = std::find_if_not(first, objects.end(), isBeside);
        // Expects the objects of one list to be adjacent and sorted by index, and keeps them so:
        // adding 6 to 2, 5, 9 gives 2, 5, 6, 9.
        objects.insert(std::upper_bound(first, last, half,
                                        [](const TGObjectSpec& a, const TGObjectSpec& b) {
                                            return a.Index() < b.Index();
                                        }),
                       half);
    }
    return objects;
}

bool HasHiddenLines(const TGObjectSpec& half)
{
    // A dimension without a pen but also without a partner does not count. The search through the
    // list comes last because it costs the most.
    return CanBeOfPair(half) && !HasPen(half) && OtherOfPair(half.List(), half);
}

TGObjectSpec HalfSeenAt(const TGPoint& point, const TGObjectSpec& half)
{
    // The lines seen at this place belong to the other half, so a hit on the hidden half counts
    // for it only within its text.
    return HasHiddenLines(half) && !InDimensionText(half, point) ? OtherOfPair(half.List(), half) : half;
}

void HideLines(TGObject& half)
{
    if (half.ObjectType() == T::dimLine)
        return half.SetPenPattern(kNonePat());
    // Changes the pen of the parts but not their text, so the value stays visible. Empty parts
    // keep their stored pattern.
    for (TGObject& part : half.GroupList())
        if (part.NotEmptyObject())
            part.SetPenPattern(kNonePat());
}

namespace {

/// Returns the indexes of the selected dimensions, and of all dimensions near enough to be their other
/// halves.
std::vector<std::size_t> DimensionsAtSelection(const TGObjectList& list)
{
    const TGObjectSequence& sequence = *list.Sequence();
    const auto isDimension = [&](std::size_t place) {
        const auto kind = T(sequence.Kinds()[place]);
        return (kind == T::dimLine || kind == T::grp) && list[place].VisibleObjectTest() &&
               CanBeOfPair(list[place]);
    };
    // The first loop must finish before the second can use `reach`. It is one box around all
    // selected dimensions, so dimensions that merely lie between them are included too. PairsOf
    // does the exact comparison.
    auto reach = TGObjectSequence::Box::Nothing();
    for (const std::size_t place : TGObjectSequence::LivePlaces(&sequence))
        if (sequence.Flags()[place] & TGObject::kSelected && isDimension(place))
            reach |= sequence.Boxes()[place];
    std::vector<std::size_t> places;
    for (const std::size_t place : TGObjectSequence::LivePlaces(&sequence))
        if (sequence.Boxes()[place].Touches(reach) && isDimension(place))
            places.push_back(place);
    return places;
}

/// Each dimension belongs to only one pair, even if several copies are in the same place.
std::vector<DimensionPair> PairsOf(const TGObjectList& list, const std::vector<std::size_t>& dimensions)
{
    std::vector<DimensionPair> pairs;
    EndPointIndex single(kCoincidence); // by their centers, since many can start at the same point
    const auto middle = [&list](std::size_t place) { return DimensionLineOf(list[place])->Line().MidPt(); };
    for (const std::size_t place : dimensions) {
        // `single` holds the dimensions that have no partner yet. If two identical dual dimensions
        // lie in the same place as drawn, hidden, drawn, hidden, the second joins the first and
        // both leave the index, so the fourth can join just the third.
        const auto other = single.First(
            {middle(place)}, [&](std::size_t candidate) { return AreHalves(list[candidate], list[place]); });
        if (other) {
            single.Remove(middle(*other), *other);
            pairs.push_back({TGObjectSpec(*other, list), TGObjectSpec(place, list)});
        } else {
            single.Add(middle(place), place);
        }
    }
    return pairs;
}

} // namespace

std::vector<DimensionPair> SelectedPairs(TGPtr<TGDB> db)
{
    std::vector<DimensionPair> selected;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);)
        std::ranges::copy_if(
            PairsOf(list, DimensionsAtSelection(list)), std::back_inserter(selected),
            [](const DimensionPair& pair) { return pair[0]->Selected() || pair[1]->Selected(); });
    return selected;
}

void ToggleSelected(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    const std::vector<TGObjectSpec> halves = WithOtherHalves({object});
    // If one half is already selected, both are deselected, so the halves end up in the same
    // state.
    const bool selects = std::ranges::none_of(halves, [](const TGObject& half) { return half.Selected(); });
    for (const TGObjectSpec& half : halves) {
        half->SetSelected(selects);
        db->InvalSelectionBuffer(static_cast<TGObject*>(half));
    }
    db->InvalSelectionInfo();
}

std::vector<TGObjectSpec> OtherHalvesOfSelection(TGPtr<TGDB> db)
{
    std::vector<TGObjectSpec> others;
    for (const DimensionPair& pair : SelectedPairs(db))
        std::ranges::copy_if(pair, std::back_inserter(others),
                             [](const TGObject& half) { return !half.Selected(); });
    return others;
}

void SelectOtherHalves(TGPtr<TGDB> db)
{
    // Determined before the selection changes, because the pairs depend on it.
    const std::vector<TGObjectSpec> others = OtherHalvesOfSelection(db);
    for (const TGObjectSpec& other : others) {
        other->Select();
        db->InvalObject(other);
    }
    if (!others.empty())
        db->InvalSelectionInfo();
}

void PartSelectedValues(TGPtr<TGDB> db)
{
    for (const DimensionPair& pair : SelectedPairs(db))
        PartValues(db, pair);
}

StWholeDimensions::StWholeDimensions(TGPtr<TGDB> db) : mDB(db)
{
    for (const DimensionPair& pair : SelectedPairs(db)) {
        if (HasPen(pair[0]) != HasPen(pair[1]))
            mWithoutPen.push_back(pair[HasPen(pair[0])]);
        for (const TGObjectSpec& half : pair) {
            if (half->Selected())
                continue;
            db->InvalObject(half);
            half->Select();
            mAdded.push_back(half);
        }
    }
}

// Hides the lines again in case an operation during the lifetime of this object gave them a pen.
// Just the halves that the constructor added are deselected, so the user's own selection remains.
StWholeDimensions::~StWholeDimensions()
{
    std::ranges::for_each(mWithoutPen, HideLines);
    for (const TGObjectSpec& half : mAdded) {
        half->Deselect();
        mDB->InvalObject(half);
    }
}

void FollowInPair(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& before, const TGObject& now)
{
    if (!IsReshaped(before, now))
        return;
    // Searches with the old shape, because the other half still has the old ends.
    const TGObjectSpec other = OtherOfPair(list, before);
    if (!other)
        return;
    // The old state must be saved before the assignment below replaces it. An object created in
    // the current undo step does not need it.
    if (other->CreateNum() != db->UndoRec().current)
        SetUndoOne(db, other);
    const StLayerOfList layer(db, list);
    db->InvalObject(other);
    other = Follower(db, other, before, now);
    db->InvalObject(other);
    // Runs if the leader has appeared or disappeared, which changes where the texts go.
    // OtherOfPair now finds the reshaped dimension by its new ends, so the list must already
    // contain it.
    if (IsWholeCircleDimension(now) && HasLeader(now) != HasLeader(before))
        (HasLeader(now) ? PartValues : PutValuesOnBothSides)(db, {other, OtherOfPair(list, other)});
}

void AddOthersOfPairs(TGPtr<TGDB> db, const TGObjectList& list, std::vector<Replacement>& replacements)
{
    const StLayerOfList layer(db, list);
    std::vector<Replacement> others;
    for (auto& [index, pieces] : replacements) {
        const TGObject& whole = list[index];
        if (!CanBeOfPair(whole))
            continue;
        const auto isReshaped = [&whole](const TGObject& piece) { return IsReshaped(whole, piece); };
        // No pieces means that the dimension is deleted, and its other half with it. This must be
        // decided before the lines are erased below, or a dimension cut into nothing but lines
        // would look deleted.
        const bool concernsOther = pieces.empty() || std::ranges::any_of(pieces, isReshaped);
        if (!HasPen(whole)) // the lines that it is cut into would be invisible
            std::erase_if(pieces, [](const TGObject& piece) { return piece.ObjectType() == T::line; });
        if (!concernsOther)
            continue;
        const TGObjectSpec other = OtherOfPair(list, whole);
        // A half that has its own replacement keeps it, so that its index does not occur twice.
        if (!other || std::ranges::count(replacements, (unsigned long)other.Index(), &Replacement::index))
            continue;
        // Gathered in a separate vector, since growing `replacements` would invalidate the loop.
        // Without pieces the entry deletes the other half. Otherwise it gets one piece for each
        // piece that is a dimension, and a plain copy where the shape is unchanged.
        Replacement& added = others.emplace_back((unsigned long)other.Index());
        for (const TGObject& piece : pieces)
            if (CanBeOfPair(piece))
                added.pieces.push_back(isReshaped(piece) ? Follower(db, other, whole, piece) : other->Copy());
    }
    if (others.empty())
        return;
    std::ranges::move(others, std::back_inserter(replacements));
    // The added entries were appended at the end, so the order by index has to be restored.
    std::ranges::sort(replacements, {}, &Replacement::index);
}
