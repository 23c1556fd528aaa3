// Nothing in the program calls this.

#include "TessagramDoorsWindows/Symbols/ElectricalSettings.h"
#include "TessagramDoorsWindows/Symbols/SymbolParts.h"

namespace {

using enum ReceptacleKind;
using enum ReceptacleFacing;

constexpr double kRadius = 3.75;
/// The distance from the wall to the center of a circle that doesn't touch it.
constexpr double kStandOff = 6.25;
/// The distance from the foot of the symbol to the end of its slots.
constexpr double kSlotEnd = -10;

TGPoint CentreOf(ReceptacleFacing facing, TGPoint where, bool onWall)
{
    if (onWall && (facing == offWall || facing == longSlots))
        where.v -= kStandOff;
    else if (onWall && facing == againstWall)
        where.v -= kRadius;
    return where;
}

/// Distances along v, from the foot of the symbol.
struct Slot
{
    double from;
    double to;
};

/// `toCircle` tells how much shorter than the diameter a slot is that ends on the circle.
Slot SlotOf(const aReceptacleRec& set, bool onWall, double toCircle)
{
    const bool isLong = set.TheType == fourfold || set.FaceDir == longSlots || set.FaceDir == recessed;
    if (isLong)
        return onWall ? Slot{0, set.TheType == fourfold ? -12 : -2 * kStandOff} : Slot{2, kSlotEnd};
    return onWall && set.FaceDir == offWall ? Slot{0, kSlotEnd + toCircle} : Slot{-toCircle, kSlotEnd};
}

} // namespace

void aReceptacleRec::AppendRecessBox(TGPoint where, TGObjectList list) const
{
    const TGRect box(TGPoint(), TheType == fourfold ? 7 : 5, 7);
    SymbolParts(where, list).Box(TGObjectType::rect, box, SymbolParts::white);
}

void aReceptacleRec::AppendOurCircle(TGPoint where, bool onWall, TGObjectList list) const
{
    // The slots of a fourfold receptacle extend beyond the circle on all sides, so it can't touch the wall.
    const ReceptacleFacing facing = TheType == fourfold && FaceDir == againstWall ? offWall : FaceDir;
    SymbolParts(CentreOf(facing, where, onWall), list).Circle(kRadius, SymbolParts::asTool);
}

void aReceptacleRec::AppendReceptacleLines(TGPoint where, bool onWall, TGObjectList list) const
{
    const SymbolParts parts(where + TGPoint(0, onWall ? 0 : kRadius), list);
    const auto appendSlot = [&](double h, double toCircle) {
        const Slot slot = SlotOf(*this, onWall, toCircle);
        parts.Line({h, slot.from}, {h, slot.to});
    };
    for (const double side : {-1, 1})
        TheType == threeSlots ? appendSlot(2 * side, 0.6) : appendSlot(side, 0.2);

    if (TheType == threeSlots)
        appendSlot(0, 0);
    if (TheType == fourfold) {
        const double middle = onWall ? -kStandOff : -kRadius;
        for (const double side : {-1, 1})
            parts.Line({-6, middle + side}, {6, middle + side});
    }
}

void aReceptacleRec::AppendBlackBez(TGPoint where, bool onWall, TGObjectList list) const
{
    // clang-format off
    constexpr TGPoint kLeftOfSlots[] = {{-1, -3.6},
        {-2.6, -3},  {-3.8, -1.5}, {-3.8, 0},
        {-3.8, 1.5}, {-2.6, 3},    {-1, 3.6},
        {-1, 3.6},   {-1, -3.6},   {-1, -3.6}};
    // clang-format on
    SymbolParts(CentreOf(FaceDir, where, onWall), list)
        .Curve(kLeftOfSlots, SymbolParts::black, SymbolParts::finePen);
}

void aReceptacleRec::AppendBlackGFIBez(TGPoint where, bool onWall, TGObjectList list) const
{
    // clang-format off
    constexpr TGPoint kBetweenSlots[] = {{-1, -3.6},
        {-0.3, -3.8}, {0.3, -3.8}, {1, -3.6},
        {1, -3.6},    {1, 3.6},    {1, 3.6},
        {0.3, 3.8},   {-0.3, 3.8}, {-1, 3.6},
        {-1, 3.6},    {-1, -3.6},  {-1, -3.6}};
    // clang-format on
    SymbolParts(CentreOf(FaceDir, where, onWall), list)
        .Curve(kBetweenSlots, SymbolParts::black, SymbolParts::finePen);
}

void aReceptacleRec::AppendReceptacleText(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    SymbolParts(where, list).Label(TheStr, TGPoint(5, !onWall ? 8 : flipped ? -3 : -4));
}

void aReceptacleRec::ScaleTheObjects(TGPoint where, TGObjectList list) const
{
    ScaleSymbol(2 * kRadius, TheSize, where, list);
}
