#include "Tessagramdb/Dimensions/DualDimensions.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"

#include <algorithm>

using T = TGObjectType;

namespace {

/// Plain, or with extension lines. Circles are measured by one dimension each.
bool CanBeOfPair(const TGObject& object)
{
    return object.ObjectType() == T::dimLine || IsWholeDimension(object, TGGroupType::linearDim);
}

bool HasPen(const TGObject& dimension)
{
    if (dimension.ObjectType() == T::dimLine)
        return bool(dimension.PenPattern());
    return std::ranges::any_of(dimension.GroupList(), [](const TGObject& part) {
        return part.NotEmptyObject() && part.PenPattern();
    });
}

bool HaveSameEnds(const TGLine& a, const TGLine& b)
{
    return SamePoint(a.p1, b.p1) && SamePoint(a.p2, b.p2);
}

/// Its lines go where the model's are. Each keeps its own looks.
void TakeLines(const TGObject& model, TGObject& dimension)
{
    if (dimension.ObjectType() == T::dimLine)
        return dimension.SetLine(model.Line());
    for (unsigned long index = 0; index < dimension.GroupList().size(); ++index) {
        TGObject& part = dimension.GroupList()[index];
        if (const TGObject& modelPart = model.GroupList()[index]; modelPart.ObjectType() == part.ObjectType())
            part.SetLine(modelPart.Line());
    }
}

/// A text that the user placed, or one of two beside a line, keeps its place beside the other's.
void Follow(const TGPtr<TGDB>& db, const TGObject& before, const TGObject& now, TGObject& dimension)
{
    const TGObject &otherBefore = *DimensionLineOf(before), &otherNow = *DimensionLineOf(now);
    TakeLines(now, dimension);
    TGObject& measuring =
        dimension.ObjectType() == T::grp ? dimension.GroupList()[kMeasuringPart] : dimension;
    measuring.SetTextRect(measuring.TextRect() + otherNow.TextRect().MidPt() -
                          otherBefore.TextRect().MidPt());
    FollowDimLine(db, measuring, otherBefore.Line());
    dimension.SetChanged();
}

} // namespace

TGObjectSpec OtherOfPair(const TGObjectList& list, const TGObject& dimension)
{
    if (!CanBeOfPair(dimension))
        return {};
    const TGLine ends = DimensionLineOf(dimension)->Line();
    const std::vector<std::uint16_t>& kinds = list.Sequence()->Kinds();
    for (unsigned long place = 0; place < list.size(); ++place) {
        if (kinds[place] != std::uint16_t(dimension.ObjectType()))
            continue;
        const TGObject& other = list[place];
        if (!other.Deleted() && CanBeOfPair(other) && HaveSameEnds(DimensionLineOf(other)->Line(), ends) &&
            HasPen(other) != HasPen(dimension))
            return {place, list};
    }
    return {};
}

void FollowInPair(TGPtr<TGDB> db, const TGObjectList& list, const TGObject& before,
                  const std::vector<TGObject>& pieces)
{
    const TGObjectSpec other = OtherOfPair(list, before);
    if (!other || std::ranges::any_of(pieces, [&](const TGObject& piece) {
            return piece.ObjectType() != other->ObjectType() || !CanBeOfPair(piece);
        }))
        return;
    db->InvalObject(other);
    if (pieces.empty())
        return other->VirtualDelete(db);

    if (other->CreateNum() != db->UndoRec().current)
        SetUndoOne(db, other);
    const StLayerOfList layer(db, list);
    const TGObject whole = other->Copy();
    for (const TGObject& piece : pieces) {
        const bool isFirst = &piece == &pieces.front();
        TGObject& follower = isFirst ? *other : *TGObjectList(list).Append(db, whole);
        Follow(db, before, piece, follower);
        db->InvalObject(&follower);
    }
}
