/*
 * Builds the S-shaped end of a broken shaft as a group of curves, and keeps the two tube diameters
 * of the settings consistent. LineToSBrkObj reduces a line to a radius, a side and a bore, and
 * BrokenEnd assembles the lobe, the bore, the single edge and the hatch around the origin. The
 * curves are given as fractions of a radius, so the same numbers serve each size. The finished
 * group is then turned and moved onto the line.
 */
#include "TessagramProTools/Breaks/ShaftBreakJob.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

// Settings

void aSBreakRec::Keys(SettingKeys& key)
{
    key("Interactive", Interactive);
    key("BrkType", BrkType, 0, 1);
    key("DoubleBreak", DoubleBreak);
    key("TheFill", TheFill, 0, 2);
    key.AboveZero("RodBrkSize", RodBrkSize);
    // The two diameters go through locals and are set together, so a pair that leaves no wall or
    // no bore is dropped as a whole and the earlier pair stays.
    double outside = TubeBrkSize, inside = TubeBrkID;
    key("TubeBrkSize", outside);
    key("TubeBrkID", inside);
    SetTube(outside, inside);
    key("TubeDisplay", Display, 0, 2);
}

bool aSBreakRec::SetTube(double outside, double inside)
{
    if (inside <= 0 || outside <= inside)
        return false;
    TubeBrkSize = outside;
    TubeBrkID = inside;
    return true;
}

bool aSBreakRec::SetOutside(double diameter)
{
    // Wall() is evaluated before SetTube stores anything. With 54 and 36 the wall is 9, so a new
    // outside of 60 gives an inside of 42, while 18 is refused because the inside would be 0.
    return SetTube(diameter, Display == TubeDisplay::bothDiameters ? TubeBrkID : diameter - 2 * Wall());
}

bool aSBreakRec::SetInside(double diameter)
{
    return SetTube(Display == TubeDisplay::bothDiameters ? TubeBrkSize : diameter + 2 * Wall(), diameter);
}

bool aSBreakRec::SetWall(double wall)
{
    return Display == TubeDisplay::insideAndWall ? SetTube(TubeBrkID + 2 * wall, TubeBrkID)
                                                 : SetTube(TubeBrkSize, TubeBrkSize - 2 * wall);
}

// The symbol is built for a line that runs down the page, relative to its midpoint: h runs along the shaft,
// and v across it.

namespace {

void GiveToolPen(TGObject& part)
{
    ApplyToolAttributesToObject(part);
    RemoveArrows(part);
}

/// A closed shape of two segments, from the middle of the shaft to its edge and back.
TGObject TwoSegments(TGPoint start1, TGPoint end1, TGPoint edge, TGPoint start2, TGPoint end2)
{
    TGObject shape;
    // The curve starts and ends at the origin, so the first call takes the control point that ends
    // the second segment, and EndBez takes the one that starts the first.
    StartBez(shape, end2, {});
    BezSegment(shape, start1, end1, edge);
    BezSegment(shape, start2, end2, {});
    EndBez(shape, start1);
    shape.SetClosed(true);
    GiveToolPen(shape);
    return shape;
}

/// Returns the first two intersections of the outline with the infinite line through the point at 45°.
std::optional<TGLine> ChordAt45(const TGObject& outline, TGPoint through)
{
    TGPolygonRef points;
    // The offset of 100 only sets the direction; the line is not limited to that length.
    GetLinePolyInx(through, through + TGPoint(-100, 100), outline, false, points);
    if (points.size() < 2)
        return {};
    return TGLine{points.GetPoint(0), points.GetPoint(1)};
}

TGObject Flattened(const TGObject& shape)
{
    TGObject polygon;
    ObjToPoly(&shape, polygon, kOutlineTolerance);
    return polygon;
}

} // namespace

TGObject ShaftBreakJob::LineToSBrkObj(const TGObject& line, bool lobeAtStart, ShaftKind kind,
                                      double boreRadius) const
{
    constexpr double kNoSize = 0.001;
    const auto [from, to] = line.Line();
    double radius = LineLength(from, to) / 2;
    double bore = kind == ShaftKind::tube ? boreRadius : 0;
    if (radius < kNoSize)
        return {};
    // Both tests must come before the swap: a bore equal to the radius would leave no wall, so it
    // becomes a rod.
    if (bore < kNoSize || std::abs(bore - radius) < kNoSize)
        bore = 0;
    // The larger measure is the shaft, whichever was drawn first. A line of radius 40 with a bore
    // of 55 gives a shaft of 55 and a bore of 40.
    if (bore > radius)
        std::swap(bore, radius);

    TGObject end = BrokenEnd(radius, lobeAtStart ? -1 : 1, bore);
    // The group is still centered on the origin, so it is turned first and moved afterwards. A
    // line at 270° needs no turn.
    RotateTheObj(mDB, &end, 270 - GetAngle(from, to), {});
    end.Offset(nullptr, CDMidPt(from, to));
    return end;
}

TGObject ShaftBreakJob::BrokenEnd(double radius, int side, double bore) const
{
    const TGObject lobe = Lobe(radius, side);
    const TGObject hole = bore > 0 ? Bore(bore, side) : TGObject();

    // The side multiplies both coordinates, so -1 turns the curve half round. Flipping v alone
    // would mirror the S.
    const double size = radius * side;
    TGObject half;
    StartBez(half, {}, {});
    BezSegment(half, TGPoint(0.4583, -0.4583) * size, TGPoint(0.3889, -1) * size, {0, -size});
    EndBez(half, {0, -size});
    GiveToolPen(half);
    half.SetFillPattern(kNonePat());

    TGObject end(T::grp);
    // The order matters for a solid fill: the white hole has to come after the gray lobe to cover
    // it.
    for (const TGObject& part : {lobe, hole, half, Hatch(lobe, radius, side, hole)})
        if (part.NotEmptyObject())
            SelectAppendObj(part, end.GroupList());
    return end;
}

TGObject ShaftBreakJob::Lobe(double radius, int side) const
{
    const double size = radius * side;
    TGObject lobe = TwoSegments(TGPoint(0.4583, 0.4583) * size, TGPoint(0.3889, 1) * size, {0, size},
                                TGPoint(-0.3889, 1) * size, TGPoint(-0.4583, 0.4583) * size);
    lobe.SetFillPattern(mFill == ShaftFill::solid ? kBlackPat() : kNonePat());
    if (mFill == ShaftFill::solid)
        lobe.SetFillColor(kGrayColor());
    return lobe;
}

TGObject ShaftBreakJob::Bore(double radius, int side) const
{
    const auto at = [=](double along, double across) { return TGPoint(along, across * side) * radius; };
    TGObject bore =
        TwoSegments(at(-0.3974, 0.4936), at(-0.3727, 1), at(0, 1), at(0.3727, 1), at(0.3974, 0.4936));
    bore.SetFillPattern(mFill == ShaftFill::solid ? kWhitePat() : kNonePat());
    return bore;
}

TGObject ShaftBreakJob::Hatch(const TGObject& lobe, double radius, int side, const TGObject& bore) const
{
    constexpr double kApart = 6.8;
    constexpr int kMostLines = 12;
    const double reach = 1.1334 * radius;
    // A radius of 40 gives a reach of 45.336, 6 lines and a step of 7, so the lines cross the
    // middle axis from 38.336 down to 3.336. A radius of 5 gives no lines, and one of 100 is held
    // to 12.
    const int count = std::min(int(reach / kApart), kMostLines);
    if (mFill != ShaftFill::hatched || count == 0)
        return {};

    const TGObject outline = Flattened(lobe);
    const TGObject hole = bore.NotEmptyObject() ? Flattened(bore) : TGObject();
    const double step = std::trunc(reach / count);
    TGObject hatch(T::vector);
    const auto append = [&hatch](TGPoint from, TGPoint to) {
        if (from == to)
            return;
        AppendHatchPt(from, hatch);
        AppendHatchPt(to, hatch);
    };
    for (int line = 1; line <= count; ++line) {
        const TGPoint through(0, side * (reach - line * step));
        const std::optional<TGLine> chord = ChordAt45(outline, through);
        if (!chord)
            continue;
        const std::optional<TGLine> gap =
            hole.NotEmptyObject() ? ChordAt45(hole, through) : std::optional<TGLine>();
        if (gap) {
            // Each end of the chord is joined to the nearer end of the gap, so the order in which
            // the intersections were found doesn't matter.
            append(chord->p1, NearestPt(chord->p1, gap->p1, gap->p2));
            append(chord->p2, NearestPt(chord->p2, gap->p1, gap->p2));
        } else {
            append(chord->p1, chord->p2);
        }
    }
    GetHairlineStyle(&hatch);
    hatch.SetFillPattern(kNonePat());
    // Without any line the result is an empty object, which BrokenEnd leaves out of the group.
    return LastVectorIndex(hatch) < 0 ? TGObject() : hatch;
}
