/*
 * Works out how a line, a side or a dimension changes where it passes another line or curve.
 * PickLineBreak finds what is passed, and LineBreakJob::Break then chooses between CutLine,
 * CutSide and CoverCrossing by the type of the target. The first two locate the intersection with
 * CrossingOn and share Cut, which calls Keep for the parts that stay; CoverCrossing sets a white
 * spot instead. The changes are collected in a LineBreaks, which can draw them as feedback or
 * place them. A job keeps a reference to its LineBreakPick, so the pick must outlive it.
 */
#include "TessagramProTools/LineBreak/LineBreakJob.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramProTools/Scissors/ScissorsOutline.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

using T = TGObjectType;

namespace {

/// Parts that are no longer than this are removed.
constexpr double kNothingLeft = 0.001;

// Adds a filter to the hit test of the base class. The span doesn't own the objects, so the
// caller's list must outlive the pick.
class PickBesides : public PickInfoRec
{
public:
    PickBesides(TGPtr<TGDB> db, std::span<const TGObjectSpec> broken) : PickInfoRec(db), mBroken(broken) {}

    bool PickOneObject(TGPoint where, TGObjectSpec object) const override
    {
        return PickInfoRec::PickOneObject(where, object) && !std::ranges::count(mBroken, object);
    }

private:
    std::span<const TGObjectSpec> mBroken;
};

bool IsCoveredDimension(const TGObject& object)
{
    // A group is judged by its own kind alone. One of another kind is refused, even if it has a
    // dimension among its members.
    if (object.ObjectType() == T::grp) {
        const TGGroupType kind = object.SpecialGroupKind();
        return kind == TGGroupType::linearDim || kind == TGGroupType::radDim || kind == TGGroupType::diamDim;
    }
    return object.ObjectType() == T::dimLine ||
           (object.ObjectType() == T::xtnlGrp &&
            object.XTNLObjectUUID() == XTNLObjectUUID::VantoDimensionObjID);
}

/// Finds the line of a dimension at this point, or the side of its leader.
std::optional<TGLine> DimensionLineAt(TGPtr<TGDB> db, TGPoint where, const TGObject& dimension)
{
    if (TGLine side;
        dimension.ObjectType() == T::poly && PickRectOrPolyLinePts(db, dimension, where, side.p1, side.p2))
        return side;
    if (dimension.WhatObjInSet(T::line, T::dimLine))
        return PickInfoBase(db).PickOneObject(where, &dimension) ? std::optional(dimension.Line())
                                                                 : std::nullopt;
    // Searches nested groups to any depth. The first member with a line at the point wins.
    if (HasMembers(dimension)) {
        for (const TGObject& member : dimension.GroupList())
            if (const std::optional<TGLine> line = DimensionLineAt(db, where, member))
                return line;
    }
    return {};
}

/// The point must be on the infinite line.
bool IsBetweenEnds(TGPoint point, const TGLine& line)
{
    return PtinLine(line.p1, line.p2, point) && !AlmostEqualPt(point, line.p1) &&
           !AlmostEqualPt(point, line.p2);
}

} // namespace

bool HasStraightSides(const TGObject& object)
{
    return object.WhatObjInSet(T::poly, T::rect, T::rtRect);
}

bool AcceptableLineBreakPick(TGPtr<TGDB> db, TGPoint where, const TGObjectSpec& object)
{
    TGLine side;
    // A line needs no further test, but a polygon or rectangle counts only if one of its sides
    // lies at the point.
    const bool isCut =
        object->ObjectType() == T::line ||
        (HasStraightSides(*object) && PickRectOrPolyLinePts(db, *object, where, side.p1, side.p2));
    return (isCut || IsCoveredDimension(*object)) && ToolMayChange(*object);
}

std::optional<LineBreakPick> PickLineBreak(TGPtr<TGDB> db, TGPoint where,
                                           std::span<const TGObjectSpec> broken)
{
    PickBesides pick(db, broken);
    LineBreakPick found{.pick = where};
    // Straight lines and guides come first; the search for other objects runs only if there are
    // none at the point.
    const bool isStraight = pick.PickAllLinePtsDeepOrGuide(where, found.line.p1, found.line.p2);
    if (!isStraight && !pick.PickAllObjDeep(where))
        return {};
    if (!isStraight) {
        // CrossingOn can intersect only lines and elliptic curves, so other curves end the pick
        // here.
        if (!IsElliptic(*pick.TheObjS()))
            return {};
        found.curve = *pick.TheObjS();
    }
    found.object = pick.Outermost();
    return found;
}

// A line with distances from its first point, and with the intersection on it

class LineBreakJob::Way
{
public:
    // The line must have a length, since the direction is divided by it; CutLine and CutSide turn
    // away lines that are too short. The initializers build on each other, so the members must
    // stay declared in this order.
    Way(const TGLine& line, TGPoint crossing)
        : mLine(line), mLength(line.Length()), mDirection(line.Delta() / mLength), mCrossing(Along(crossing))
    {
    }

    double Length() const { return mLength; }
    // The result is negative before the first point and greater than mLength beyond the second. A
    // point beside the line counts as its perpendicular foot.
    double Along(TGPoint point) const { return (point - mLine.p1).Dot(mDirection); }
    double Crossing() const { return mCrossing; }
    TGPoint At(double along) const { return mLine.p1 + mDirection * along; }
    /// Returns a point at a distance perpendicular to the line.
    TGPoint Beside(double along, double distance) const
    {
        return At(along) + TGPoint(-mDirection.v, mDirection.h) * distance;
    }

    /// Returns the part on one side of the intersection (1 or −1) that begins or ends at `cut`. A line that
    /// doesn't reach the intersection is extended.
    std::optional<TGLine> Part(int side, double cut) const
    {
        const double end = side > 0 ? mLength : 0;
        // Take a length of 100 and an intersection at 40: side 1 with a cut at 52 returns 52 to
        // 100. With the intersection at 120, side −1 and a cut at 108 return 0 to 108, an extended
        // line. Side 1 returns nothing there, even if an overshoot puts the cut at 90, because the
        // line has no end beyond the intersection.
        if ((end - cut) * side <= kNothingLeft || (end - mCrossing) * side <= kNothingLeft)
            return {};
        return side > 0 ? TGLine{At(cut), mLine.p2} : TGLine{mLine.p1, At(cut)};
    }

private:
    TGLine mLine;
    double mLength;
    TGPoint mDirection;
    double mCrossing;
};

LineBreakJob::LineBreakJob(TGPtr<TGDB> db, const aLineBreakRec& settings, const LineBreakPick& crossing)
    : mDB(db), mSet(settings), mCrossing(crossing)
{
}

void LineBreakJob::Break(const TGObjectSpec& target, TGPoint click, LineBreaks& results)
{
    // Must come before mGap is computed, which has to be at the scale of the target's layer. The
    // gap is computed anew for each target, since one job can break objects on several layers.
    const StLayerOfList layer(mDB, target.List());
    mGap = mSet.ToScale ? ScaleToLocal(mDB, mSet.TrimAmt) : mSet.OnPTrimAmt;
    if (target->ObjectType() == T::line)
        CutLine(target, click, results);
    else if (HasStraightSides(*target))
        CutSide(target, click, results);
    else
        CoverCrossing(target, click, results);
}

std::optional<TGPoint> LineBreakJob::CrossingOn(const TGLine& line, TGPoint click) const
{
    if (mCrossing.curve.EmptyObject()) {
        TGPoint crossing;
        // Both lines count as infinite here, so that CutLine can extend a line that stops short.
        // CutSide and CoverCrossing check afterwards that the point is within the ends.
        const bool crosses = Intersection(line.p1, line.p2, mCrossing.line.p1, mCrossing.line.p2, crossing);
        return crosses ? std::optional(crossing) : std::nullopt;
    }
    TGPolygonRef found;
    IntLineNOval(line.p1, line.p2, mCrossing.curve, found);
    std::vector<TGPoint> points = found.Points();
    // The intersections are those with the whole ellipse, so points outside the arc have to go.
    std::erase_if(points, [this](TGPoint point) { return !IsOnArc(point, mCrossing.curve); });
    if (points.empty())
        return {};
    // Since false sorts before true, a point between the ends beats one beyond them, and distance
    // from the click decides only among equals. With points at 30 and 70 on a line of 100 and a
    // click at 60, 70 wins; if the line ended at 65, it would be 30.
    return std::ranges::min(points, {}, [&](TGPoint point) {
        return std::pair(!IsBetweenEnds(point, line), LineLength(point, click));
    });
}

double LineBreakJob::Reach(const TGLine& line) const
{
    // JumpArc uses the same half gap for its arc, so the arc meets the ends of the cut line.
    if (mSet.IsJump())
        return mGap / 2;
    if (!mCrossing.curve.EmptyObject())
        return mGap;
    // The gap is measured perpendicular to the other line, and the corners of triangles stay out of it.
    const double lengths = line.Length() * mCrossing.line.Length();
    // A gap of 9 at a right angle gives 9 / 1 = 9. At 30°, it gives 9 / 0.5 = 18, and with
    // triangles of 11.25 it gives (9 + 5.625 × 0.866) / 0.5, about 27.7.
    const double sine = std::abs(line.Cross(mCrossing.line)) / lengths;
    const double cosine = std::abs(line.Dot(mCrossing.line)) / lengths;
    return (mGap + (mSet.HasTriangles() ? mSet.TriagSize / 2 * cosine : 0)) / sine;
}

void LineBreakJob::CutLine(const TGObjectSpec& target, TGPoint click, LineBreaks& results) const
{
    const TGLine line = target->Line();
    const std::optional<TGPoint> crossing =
        line.Length() > kNothingLeft ? CrossingOn(line, line.PerpendicularPt(click)) : std::nullopt;
    if (!crossing)
        return;
    Successors broken = Cut(target, line, *crossing, click, results);
    // A single piece equal to the line would replace it with itself, as when an undershoot already
    // ends at the gap. That isn't recorded as a change, and neither is a cut that leaves no
    // pieces.
    const bool staysWhole = broken.pieces.size() == 1 && broken.pieces[0].ObjectType() == T::line &&
                            broken.pieces[0].Line() == line;
    if (!broken.pieces.empty() && !staysWhole)
        results.trims.push_back(std::move(broken));
}

/// Cuts a side like a line, but never extends it. The other sides stay unchanged.
void LineBreakJob::CutSide(const TGObjectSpec& target, TGPoint click, LineBreaks& results) const
{
    TGLine side;
    if (!PickRectOrPolyLinePts(mDB, *target, click, side.p1, side.p2) || side.Length() <= kNothingLeft)
        return;
    const std::optional<TGPoint> crossing = CrossingOn(side, side.PerpendicularPt(click));
    if (!crossing || !PtinLine(side.p1, side.p2, *crossing))
        return;

    Successors broken = Cut(target, side, *crossing, click, results);
    // The gap starts as the whole side, and each part that stays shortens it. On a side from 0 to
    // 100, the parts 0 to 41 and 59 to 100 leave a gap from 41 to 59; the first part alone leaves
    // 41 to 100.
    TGLine gap = side;
    const size_t parts = std::erase_if(broken.pieces, [&](const TGObject& piece) {
        if (piece.ObjectType() != T::line)
            return false;
        const TGLine part = piece.Line();
        // Way::Part returns the line's own first point unchanged for the part before the
        // intersection, so an exact comparison tells the two parts apart.
        part.p1 == side.p1 ? gap.p1 = part.p2 : gap.p2 = part.p1;
        return true;
    });
    if (parts == 0)
        return;
    // The shape goes below the marks, since its fill would hide half of them.
    std::vector<TGObject> pieces = ScissorsOutline(mDB, *target, side.MidPt()).Without(gap);
    std::ranges::move(broken.pieces, std::back_inserter(pieces));
    broken.pieces = std::move(pieces);
    results.trims.push_back(std::move(broken));
}

Successors LineBreakJob::Cut(const TGObjectSpec& target, const TGLine& line, TGPoint crossing, TGPoint click,
                             LineBreaks& results) const
{
    const Way way(line, crossing);
    const double reach = Reach(line);
    // With the intersection at 50, a click at 80 and a reach of 9, undershoot keeps 59 to 100 and
    // overshoot keeps 41 to 100. A gap on both sides keeps 0 to 41 and 59 to 100, wherever the
    // click was.
    const int clicked = way.Along(click) < way.Crossing() ? -1 : 1;
    Successors broken{target, {}};
    switch (mSet.TheMode) {
    case LineBreakMode::undershoot:
        Keep(way, clicked, way.Crossing() + clicked * reach, broken, results);
        break;
    case LineBreakMode::overshoot:
        Keep(way, clicked, way.Crossing() - clicked * reach, broken, results);
        break;
    case LineBreakMode::bothSides:
    case LineBreakMode::jump:
        Keep(way, -1, way.Crossing() - reach, broken, results);
        Keep(way, 1, way.Crossing() + reach, broken, results);
        break;
    }
    if (mSet.IsJump())
        broken.pieces.push_back(JumpArc(*target, line, crossing));
    return broken;
}

void LineBreakJob::Keep(const Way& way, int side, double base, Successors& broken, LineBreaks& results) const
{
    // The height of an equilateral triangle, about 9.74 for a side of 11.25. The line is shortened
    // by this much more, so that it ends at the tip while the triangle's base lies at the edge of
    // the gap.
    const double height = mSet.HasTriangles() ? mSet.TriagSize * std::numbers::sqrt3 / 2 : 0;
    const double cut = base + side * height;
    const std::optional<TGLine> part = way.Part(side, cut);
    if (!part)
        return;
    const TGObject& target = *broken.object;
    TGObject piece = NewObjectLike(target, T::line);
    TransferZElevation(&target, &piece);
    piece.SetLine(*part);
    const bool isCut = 0 < cut && cut < way.Length(); // otherwise the line's own end has moved there
    // An arrowhead at the cut end would point into the gap. An end that was only moved keeps its
    // arrowhead, unless a triangle or an arc takes its place.
    if (isCut || mSet.HasTriangles() || mSet.IsJump())
        side > 0 ? piece.SetArrowAtStart(false) : piece.SetArrowAtEnd(false);
    broken.pieces.push_back(piece);
    results.inxPoly.push_back(way.At(base));
    ++(part->Length() > way.Length() ? results.nbrExtends : results.nbrSnips);
    if (!mSet.HasTriangles())
        return;

    const double half = mSet.TriagSize / 2;
    TGObject triangle = ClosedPolygon({way.At(cut), way.Beside(base, half), way.Beside(base, -half)});
    // The attributes are copied first, because the fill, the arrows and the dash set below would
    // otherwise be overwritten.
    SetAttrLike(NewEdgeLike(target, T::poly), triangle);
    FillWithPen(triangle);
    RemoveArrows(triangle);
    triangle.SetDash({});
    broken.pieces.push_back(triangle);
}

TGObject LineBreakJob::JumpArc(const TGObject& target, const TGLine& line, TGPoint crossing) const
{
    // A pointer on the intersection itself chooses no side. The arc then points up.
    constexpr double kPixels = 3;
    const double angle = GetAngle(line.p1, line.p2);
    const TGPoint right(-line.Delta().v, line.Delta().h);
    const TGPoint toward = mJumpDirection.value_or(mCrossing.pick - crossing);
    // The signed distance from the line, as `right` is perpendicular to it and just as long. Its
    // sign chooses the side of the arc.
    double side = toward.Dot(right) / line.Length();
    // The threshold is 3 pixels at the current zoom. The sign makes the choice independent of the
    // direction of the line: a horizontal line to the right has right = (0, 100) and gets −100,
    // which is up, and a vertical one gets its arc on the left both ways.
    if (!mJumpDirection && std::abs(side) < kPixels / mDB->Zoom())
        side = right.v == 0 ? -right.h : -right.v;

    TGObject arc = NewEdgeLike(target, T::arc);
    const double sweep = (side > 0) != mFlipsJump ? 180 : -180;
    SetArcSangArcAngRectR(90 - angle, sweep, SetSquareRect(crossing, mGap / 2), arc);
    RemoveArrows(arc);
    return arc;
}

void LineBreakJob::CoverCrossing(const TGObjectSpec& dimension, TGPoint click, LineBreaks& results) const
{
    const std::optional<TGLine> line = DimensionLineAt(mDB, click, *dimension);
    TGPoint crossing;
    // A spot is set only for a straight line, and only if the intersection lies within the
    // dimension line itself.
    if (!line || !mCrossing.curve.EmptyObject() ||
        !Intersection(line->p1, line->p2, mCrossing.line.p1, mCrossing.line.p2, crossing) ||
        !PtinLine(line->p1, line->p2, crossing))
        return;

    TGObject spot(T::oval);
    GetNormalStyle(&spot);
    spot.SetPenPattern(kNonePat());
    spot.SetFillPattern(kWhitePat());
    spot.SetDataRect(SetSquareRect(crossing, mGap));
    // Whichever is above the other stays complete.
    unsigned long layer = 0, crossingLayer = 0;
    // On a higher layer than the other line, the dimension gets the spot directly below it. On the
    // same layer, with the other line at index 4 and the dimension at 7, the spot goes directly
    // above the other line. Otherwise, also if a layer isn't found, it goes above the dimension
    // and covers that.
    const bool areLayers = mDB->FindMatchingLayer(dimension.List(), layer) &&
                           mDB->FindMatchingLayer(mCrossing.object.List(), crossingLayer);
    if (areLayers && crossingLayer < layer)
        results.spot = {dimension, false, spot};
    else if (areLayers && crossingLayer == layer && mCrossing.object.Index() < dimension.Index())
        results.spot = {mCrossing.object, true, spot};
    else
        results.spot = {dimension, true, spot};
    results.inxPoly.push_back(crossing);
}

// The result

void LineBreaks::Draw(TGPtr<TGDB> db, TGStrokeworks* env) const
{
    // A spot replaces the trims: as soon as one is set, neither Draw nor Place looks at them.
    if (!spot)
        return DrawNewObjects(db, env);
    DrawObj(db, env, spot->oval, kStrongDraw);
    ExplodePts(env, inxPoly);
}

bool LineBreaks::Place(TGPtr<TGDB> db) const
{
    if (!spot)
        return TrimObjList::Place(db);
    db->UnselectAll();
    db->SetUndo();
    const auto& [neighbor, isOver, oval] = *spot;
    // The bool adds 0 or 1. Beside a neighbor at index 4, the spot is inserted at 4 to lie below
    // it, or at 5 to lie above it.
    InsertBeside(*neighbor, oval, db, neighbor.List(), (unsigned long)neighbor.Index() + isOver);
    PlayIsOkaySnd();
    return true;
}
