/*
 * Cuts objects along a segment. ObjectsOfCut() masks bitmaps into two halves and sends other kinds
 * to PiecesOfCut(), where CutByKind() divides the outline. CutFilled() does so too, but then looks
 * for closed parts that also divide the fill, and takes the pieces of the outline if there are
 * none. An empty result means that the object is not cut. CutObjects() collects the pieces for one
 * list at a time and replaces the objects, and the two forms of CutWithLine() differ in who opens
 * the undo step.
 */
#include "Tessagramdb/Operations/CutWithLine.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/CutOutline.h"
#include "Tessagramdb/Geometry/CutParts.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/FencedPieces.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Operations/CutArcs.h"
#include "Tessagramdb/Operations/ObjectIntersections.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <algorithm>
#include <optional>

using T = TGObjectType;

namespace {

TGRect Reach(const TGLine& cut)
{
    TGRect reach = cut.Bounds();
    reach.Outset(kCoincidence);
    return reach;
}

CutPieces CutStraight(const TGObject& object, const TGLine& cut)
{
    const TGLine line = object.Line();
    TGPoint crossing;
    if (!line.SegmentsIntersect(cut, crossing))
        return {};
    Pieces pieces(object);
    pieces.AddLine(line.p1, crossing);
    pieces.AddLine(crossing, line.p2);
    // A crossing at an end of the line leaves one stretch without length, which is no cut.
    return pieces.size() == 2 ? CutPieces{pieces.Take(), {crossing}} : CutPieces();
}

CutPieces CutRound(const TGObject& object, const TGLine& cut)
{
    std::uint64_t count;
    std::vector<TGPoint> points(2);
    LineXObjects(object, cut, count, points[0], points[1]);
    points.resize(count);
    // LineXObjects() has a tolerance for snapping, but a cut needs real intersections.
    std::erase_if(points, [&cut](const TGPoint& point) {
        return !(cut.Distance(point) < kCoincidence && Reach(cut).Contains(point));
    });
    if (points.empty())
        return {};
    // A single crossing is both front and back. An oval then becomes one arc of a full turn that
    // starts there, and an arc is cut in two.
    std::vector<TGObject> pieces = object.WhatObjInSet(T::oval, T::rOval)
                                       ? CutEllipsePieces(object, points.front(), points.back())
                                       : CutArcPieces(object, points.front(), points.back(), false);
    return pieces.empty() ? CutPieces() : CutPieces{std::move(pieces), std::move(points)};
}

/// A rectangle on one side of the line, larger than the area in every direction. It covers the area's top
/// left corner or, if `isFar` is set, the other side.
TGPolygonRef SideOfLine(const TGLine& line, const TGRect& area, bool isFar)
{
    // The diagonal of the area is the measure. For 30 by 40 it is 50, so the rectangle reaches 50
    // from the foot in both directions along the line and 50 across. If the line passes through
    // the area, no corner is farther from the foot: at most 25 to the center and 25 from there.
    const TGPoint foot = line.PerpendicularPt(area.MidPt());
    const TGPoint along = line.Delta().Normalized() * area.Size().Length();
    TGPoint across(-along.v, along.h);
    // `across` must point to the side of the top left corner unless `isFar` is set. If that corner
    // is on the line, the two values still give opposite sides.
    if ((across.Dot(area.TopLeft() - foot) > 0) == isFar)
        across = -across;
    return TGPolygonRef({foot - along, foot + along, foot + along + across, foot - along + across});
}

/// Cuts a region into closed parts that keep their holes. Returns nothing if the segment ends inside the
/// region.
std::optional<CutPieces> CutRegion(const TGObject& region, const TGLine& cut)
{
    const TGRect bounds = region.Bounds();
    const TGPoint beyond = cut.Delta().Normalized() * (cut.Length() + 2 * bounds.Size().Length());
    const TGLine endless(cut.p1 - beyond, cut.p2 + beyond);
    std::vector<TGPoint> points;
    for (const TGPolygonRef& outline : OutlinesWithoutCuts(region.PolygonRef())) {
        std::vector<TGPoint> crossings;
        IntersectLineAndPoly(endless, outline, crossings);
        points.insert(points.end(), crossings.begin(), crossings.end());
    }
    const auto isMet = [&](const TGPoint& point) { return Reach(cut).Contains(point); };
    if (std::ranges::none_of(points, isMet))
        return CutPieces(); // the segment passes between the parts
    // Some crossings are beyond the segment, so it would divide the region only in part. No value
    // lets CutByKind() go on to CutOutlines(), while an empty CutPieces, as above and below, is
    // final.
    if (!std::ranges::all_of(points, isMet))
        return {};

    const T_clip_polygon area = AreaWithoutCuts(region.PolygonRef());
    std::vector<TGObject> parts;
    for (const bool isFar : {false, true}) {
        const T_clip_polygon side =
            area.Clip(T_clip_polygon(SideOfLine(cut, bounds, isFar)), TPolyOp::Intersection);
        if (side.NumContours() == 0)
            return CutPieces();
        const T_clip_polygon joined = PartsWithTheirHoles(side);
        for (const T_contour& contour : joined.Contours()) {
            TGObject& part = parts.emplace_back(region.Copy());
            part.SetPolygonRef(contour.ConvertToFPoly());
            part.SetClosed(true);
            part.Select();
        }
    }
    return CutPieces{parts, points};
}

CutPieces CutOutlines(const TGObject& object, const TGLine& cut)
{
    Pieces pieces(object);
    std::vector<TGPoint> points;
    std::vector<TGPath> untouched;
    for (const TGPath& outline : OutlinesOf(object)) {
        const std::vector<TGPath> paths = CutOutline(outline, cut, points);
        for (const TGPath& path : paths)
            pieces.AddPath(path);
        if (paths.empty())
            untouched.push_back(outline);
    }
    if (points.empty())
        return {};
    // Outlines that the cut misses belong to the object too and would vanish when the pieces
    // replace it.
    pieces.AddUntouched(untouched);
    return {pieces.Take(), points};
}

TGPolygonRef Frame(const TGObject& bitmap)
{
    return TGPolygonRef(bitmap.CropRect(), bitmap.RotationAngle());
}

bool PassesThrough(const TGLine& line, const TGPolygonRef& frame)
{
    const auto hasCornerOn = [&](int side) {
        return std::ranges::any_of(frame.Points(), [&](const TGPoint& corner) {
            // Corners on the line count for neither side, so a cut along an edge of the frame
            // doesn't pass through.
            return line.HalfSpace(corner) == side && line.Distance(corner) >= kCoincidence;
        });
    };
    return hasCornerOn(1) && hasCornerOn(-1);
}

/// A segment that reaches into a bitmap cuts it all the way through.
bool ReachesInto(const TGObject& bitmap, const TGLine& cut)
{
    std::vector<TGPoint> crossings;
    IntersectLineAndPoly(cut, Frame(bitmap), crossings);
    // Without a crossing the segment is wholly inside or wholly outside, so one end tells which.
    return (!crossings.empty() || Frame(bitmap).Contains(cut.p1)) && PassesThrough(cut, Frame(bitmap));
}

/// Ignores the pixels that the line passes through, since both halves show them.
bool ShowsNothing(const TGObject& half, const TGLine& cut)
{
    const QImage image = half.Image();
    const TGPoint pixel = half.DestRect().Size() / TGPoint(image.width(), image.height());
    const TGPoint along = cut.Delta().Normalized();
    // About half the extent of a pixel across the line. With a horizontal cut and pixels of 1 by 1
    // it is 0.499: a pixel whose center is 0.3 away is ignored, but one that borders on the line,
    // 0.5 away, counts. That is why the factor is just below a half.
    const double reach = (std::abs(along.v) * pixel.h + std::abs(along.h) * pixel.v) * 0.499;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (qAlpha(image.pixel(x, y)) != 0 &&
                cut.Distance(half.DestRect().TopLeft() + TGPoint(x + 0.5, y + 0.5) * pixel) > reach)
                return false;
    return true;
}

std::vector<TGObject> CutBitmap(const TGObject& bitmap, const TGLine& cut)
{
    std::vector<TGObject> halves(2);
    // The geometric test comes first, since both masks have to be painted. If one half shows
    // nothing, the cut would only add an invisible object.
    if (!ReachesInto(bitmap, cut) || !MakeBitsHalfSpaceMasked(bitmap, cut, false, halves[0]) ||
        !MakeBitsHalfSpaceMasked(bitmap, cut, true, halves[1]) || ShowsNothing(halves[0], cut) ||
        ShowsNothing(halves[1], cut))
        return {};
    for (TGObject& half : halves)
        half.Select();
    return halves;
}

bool IsElliptic(const TGObject& object)
{
    return object.WhatObjInSet(T::arc, T::rtArc, T::oval, T::rOval);
}

CutPieces CutByKind(const TGObject& object, const TGLine& cut)
{
    if (object.WhatObjInSet(T::line, T::dimLine))
        return CutStraight(object, cut);
    if (IsElliptic(object))
        return CutRound(object, cut);
    if (object.ObjectType() == T::poly && HasCuts(object.PolygonRef()))
        if (const std::optional<CutPieces> parts = CutRegion(object, cut))
            return *parts;
    if (object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::poly, T::smooth, T::bez, T::kPath))
        return CutOutlines(object, cut);
    return {};
}

CutPieces CutFilled(const TGObject& object, const TGLine& cut)
{
    CutPieces outline = CutByKind(object, cut);
    // A cut through both radii of a sector misses its outline. Any other cut that divides a fill meets it.
    if (outline.pieces.empty() && !object.WhatObjInSet(T::arc, T::rtArc))
        return {};
    // An arc is hatched only up to its chord, like a part of a circle, but filled as a sector.
    if (object.WhatObjInSet(T::oval, T::rOval) && !object.FillPattern())
        return outline;
    // Sectors meet at the center, so a cut through it leaves sectors that are divided just along
    // the line. After any other cut they would be divided along two radii instead, so AsFilled()
    // makes a closed outline first.
    const bool givesSectors = object.FillPattern() && cut.Distance(object.UnRtRect().MidPt()) < kCoincidence;
    const bool keepsItsKind = IsElliptic(object) ? givesSectors : IsClosedShape(object);
    const TGObject shape = keepsItsKind ? object : AsFilled(object);
    if (!shape.Filled() || !IsClosedShape(shape))
        return outline;
    CutPieces parts = keepsItsKind ? outline : CutByKind(shape, cut);
    parts.pieces = JoinedParts(shape, cut, std::move(parts.pieces));
    // One part or none means that the cut doesn't divide the fill, for example because it ends
    // inside.
    if (parts.pieces.size() > 1) {
        for (TGObject& part : parts.pieces)
            KeepOpening(object, part);
        return parts;
    }
    if (outline.pieces.size() > 1 && !CanFillAlone(object, outline.pieces))
        KeepGround(object, outline.pieces);
    return outline;
}

} // namespace

CutPieces PiecesOfCut(const TGObject& object, const TGLine& cut, bool fillCounts)
{
    // A cut without length has no direction, which the steps below need.
    if (cut.p1 == cut.p2 || !NaiveSectTRect(Reach(cut), object.Bounds()))
        return {};
    CutPieces result = fillCounts ? CutFilled(object, cut) : CutByKind(object, cut);
    for (TGObject& piece : result.pieces)
        KeepOuterHeads(object, piece);
    return result;
}

TGObject AsFilled(const TGObject& object)
{
    if (!IsColored(object))
        return object;
    if (object.WhatObjInSet(T::poly, T::smooth, T::bez) && !object.Closed())
        return ClosedStraight(object, {object});
    if (!IsElliptic(object))
        return object;
    TGPath outline = PenLine(object);
    TGLine ends;
    if (object.WhatObjInSet(T::arc, T::rtArc))
        object.GetArcPoints(ends.p1, ends.p2);
    const TGPoint center = object.UnRtRect().MidPt();
    // A fill pattern covers a sector, so the outline goes through the center, while a hatch ends
    // at the chord. The chord of a half circle already contains the center. For an oval, `ends` is
    // not set, so this relies on equal default points.
    if (object.FillPattern() && !SamePoint(ends.p1, ends.p2) && !ends.HitTest(center, kCoincidence))
        outline.LineTo(center);
    outline.ClosePath();
    Pieces curve(object);
    curve.AddPath(outline);
    return curve.size() > 0 ? curve.Take().front() : object;
}

// `clearFarSide` tells which side is erased, so false keeps the side away from the top left
// corner. `out` is not written if the result is false.
bool MakeBitsHalfSpaceMasked(const TGObject& bitmap, const TGLine& line, bool clearFarSide, TGObject& out)
{
    const TGPolygonRef frame = Frame(bitmap);
    if (!PassesThrough(line, frame))
        return false;

    const QPainterPath side = SideOfLine(line, frame.Bounds(), clearFarSide).CreateOutline();

    // Photos are large, so paint only the half that remains.
    constexpr double kSoftEdge = 2; // pixels
    const TGPoint pixel = bitmap.DestRect().Size() / bitmap.SrcRect().Size();
    // What remains after `side` is erased, with a margin of two image pixels. At 200 pixels over
    // 100 units a pixel measures 0.5, so the margin is 1 unit.
    TGRect half(frame.CreateOutline().subtracted(side).boundingRect());
    half.Outset(std::max(pixel.h, pixel.v) * kSoftEdge);
    const std::unique_ptr<TGBitmapContext> picture = CreateContextFromBitsObj(bitmap, &half);
    if (!picture)
        return false;
    picture->Context()->SetAntialias(true);
    picture->Context()->AddPath(side);
    picture->Context()->ClearPath();
    CreateBitsObjFromContext(*picture, out);
    out.SetPenPattern(bitmap.PenPattern());
    out.SetPenColor(bitmap.PenColor());
    out.SetFillAlpha(bitmap.FillAlpha());
    return true;
}

std::vector<TGObject> ObjectsOfCut(const TGObject& object, const TGLine& cut, bool fillCounts)
{
    return object.ObjectType() == T::bits ? CutBitmap(object, cut)
                                          : PiecesOfCut(object, cut, fillCounts).pieces;
}

namespace {

bool CutObjects(const TGPtr<TGDB>& db, const TGLine& cut, bool picturesStay)
{
    bool hasCut = false;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);) {
        std::vector<Replacement> replacements;
        TGListIterator objects(list, false, &TGObject::VisibleUnlockedObjectTest);
        for (objects.Within(Reach(cut)); objects.Next();) {
            const TGObject& object = *objects.Object();
            if (picturesStay && object.ObjectType() == T::bits) {
                if (ReachesInto(object, cut))
                    SayUntilNextPress(u"Pictures are cut by at most six lines at once"_qs);
                continue;
            }
            std::vector<TGObject> pieces = ObjectsOfCut(object, cut);
            // Stored until the iteration is over, since the indices refer to the unchanged list.
            if (!pieces.empty())
                replacements.push_back({(unsigned long)objects.Spec().Index(), std::move(pieces)});
        }
        hasCut |= !replacements.empty();
        ReplaceWithPieces(db, list, std::move(replacements));
    }
    return hasCut;
}

} // namespace

// Opens no undo step, so the caller has to.
bool CutWithLine(TGPtr<TGDB> db, TGLine cut)
{
    return CutObjects(db, cut, false);
}

void CutWithLine(TGPtr<TGDB> db)
{
    constexpr std::size_t kMostCutsOfPictures = 6; // each piece needs as much memory as the whole picture
    std::vector<TGLine> cuts;
    // Copies the lines before the first cut, because CutObjects() may replace the selected lines
    // themselves if they cross one another.
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        if (selected.Object()->WhatObjInSet(T::line, T::dimLine, T::guideLine))
            cuts.push_back(selected.Object()->Line());
    if (cuts.empty())
        return;
    // One step for all cuts, and none if no line is selected.
    db->SetUndo();
    // Later cuts also divide the pieces of the earlier ones, so six lines can make up to 1 + 6 +
    // 15 = 22 pieces of a picture. With a seventh line, bitmaps stay whole.
    for (const TGLine& cut : cuts)
        CutObjects(db, cut, cuts.size() > kMostCutsOfPictures);
}
