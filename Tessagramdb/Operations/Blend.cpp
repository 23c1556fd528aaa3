/*
 * Builds the objects between two others and puts them into the current list. BlendObjects sorts
 * the pair by list index and hands it to Blender, which reduces both objects to a list of points
 * with attributes. The two lists are then turned the same way and padded to equal length, so that
 * point i of one belongs to point i of the other. Points and attributes are interpolated for every
 * step. The drawing is written to after Blender has returned objects, so a pair that can't be
 * blended leaves no undo step, though the selection is already gone.
 */
#include "Tessagramdb/Operations/Blend.h"

#include "Kitextras/RGBColor.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <cmath>

namespace {

using T = TGObjectType;
using Points = std::vector<TGPoint>;
using ColorRef = TGSharedResource<TGColor>;
using PatternRef = TGSharedResource<TGPattern>;

/// The points and attributes of one of the two objects.
struct End
{
    Points points;
    TGAttributeRec look;
};

/// One of `count` steps, starting at 1.
struct Step
{
    int number;
    int count;

    // With a count of 4, the steps 1, 2 and 3 give 0.25, 0.5 and 0.75. The cast prevents an
    // integer division, which would give 0.
    double Share() const { return double(number) / count; }
};

/// Between Beziers with the same number of nodes there are Beziers, since their control points correspond.
T KindBetween(const TGObject& a, const TGObject& b)
{
    if (a.ObjectType() == T::bez && b.ObjectType() == T::bez && a.Closed() == b.Closed() &&
        a.PolygonRef().size() == b.PolygonRef().size())
        return T::bez;
    // Two Beziers that differ in node count, or of which one is closed, end up here and are
    // blended as polygons.
    return a.ObjectType() == T::smooth || b.ObjectType() == T::smooth ? T::smooth : T::poly;
}

/// The corners or control points. Empty if the object can't be blended.
TGPolygonRef OutlineOf(const TGObject& object, T between)
{
    // The midpoint gives a line three points, so that DistPolyPts has more than the two ends to
    // repeat when the other outline has more points.
    if (object.ObjectType() == T::line)
        return TGPolygonRef(Points{object.Line().p1, object.Line().MidPt(), object.Line().p2});
    // For `between` to be a Bezier, both objects must be Beziers, and their control points are
    // used as they are. Otherwise a Bezier is turned into a polygon below.
    if (object.WhatObjInSet(T::poly, T::smooth) || between == T::bez)
        return object.PolygonRef();
    if (!object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::rtArc, T::arc, T::oval, T::rOval, T::bez,
                             T::kPath))
        return {};
    const TGObject polygon = ObjectToPoly(object, TGUserDefaults::PolyError());
    return polygon.ObjectType() == T::poly ? polygon.PolygonRef() : TGPolygonRef();
}

/// Repeats points, evenly distributed, until there are `count`.
Points DistPolyPts(const Points& source, size_t count)
{
    // The source must not be empty, since its size minus 1 would wrap around. Past this line
    // `count` is then at least 2, so the division by `count - 1` is defined. Three points spread
    // to five take the indexes 0, 1, 1, 2, 2.
    if (source.size() >= count)
        return source;
    Points points;
    for (size_t i = 0; i < count; ++i)
        points.push_back(
            source[size_t(std::lround(double(i) / double(count - 1) * double(source.size() - 1)))]);
    return points;
}

/// Positive if the ring runs clockwise on the screen.
double TwiceTheArea(const Points& ring)
{
    // Sums the cross products of neighboring corners. The square (0,0), (1,0), (1,1), (0,1) gives
    // 2. A repeated closing point adds 0, so it does no harm here.
    double area = 0;
    for (size_t i = 0; i < ring.size(); ++i) {
        const TGPoint &a = ring[i], &b = ring[(i + 1) % ring.size()];
        area += a.h * b.v - b.h * a.v;
    }
    return area;
}

/// Gives a ring the same direction as the other, and the same side to start at.
void Align(Points& ring, const Points& other)
{
    // Both outlines must repeat their first point at the end. An outline that doesn't is left
    // alone, because the steps below drop and restore that point.
    if (ring.size() < 2 || ring.front() != ring.back() || other.front() != other.back())
        return;
    // The product is negative if the signs differ, that is, if the rings run in opposite
    // directions. A ring without area keeps its direction.
    if (TwiceTheArea(ring) * TwiceTheArea(other) < 0)
        std::ranges::reverse(ring);
    const auto middleOf = [](const Points& points) { return TGPolygonRef(points).Bounds().MidPt(); };
    const TGPoint middle = middleOf(ring);
    const double side = (other.front() - middleOf(other)).Angle();
    // The cosine is greatest where both directions agree, and unlike a plain difference of angles
    // it isn't disturbed by the jump at a full turn.
    const auto nearness = [&](const TGPoint& point) { return std::cos((point - middle).Angle() - side); };
    ring.pop_back(); // repeats the first point
    // With the repeated point still in place, two equal points would end up in the middle of the
    // ring. A ring A B C D A that is to start at C becomes C D A B C.
    std::ranges::rotate(ring, std::ranges::max_element(ring, {}, nearness));
    ring.push_back(ring.front());
}

/// Whether the lines between their starts and between their ends cross, as for outlines that were drawn in
/// opposite directions.
bool RunOppositely(const Points& a, const Points& b)
{
    const TGLine first(a.front(), b.front()), last(a.back(), b.back());
    const auto parts = [](const TGLine& way, const TGLine& ends) {
        // Negative if the two ends lie on different sides of the way. Two segments cross if each
        // parts the ends of the other, hence the two calls below. Ends that just touch give 0 and
        // don't count as crossing.
        return way.Delta().Cross(ends.p1 - way.p1) * way.Delta().Cross(ends.p2 - way.p1) < 0;
    };
    return parts(first, last) && parts(last, first);
}

// Changes one outline so that corresponding points lie near each other. Of two rings the one with
// more points is turned, as it offers more places to start at; if they have equally many, it is
// `b`.
void Untwist(Points& a, Points& b, bool areClosed)
{
    if (areClosed)
        a.size() > b.size() ? Align(a, b) : Align(b, a);
    else if (RunOppositely(a, b))
        std::ranges::reverse(b);
}

/// Adds the points and the fill that one object needs to be blended with the other.
void Match(End& end, const End& other)
{
    // Never shortens a list, so calling this both ways leaves both objects with the larger of the
    // two counts.
    end.points = DistPolyPts(end.points, other.points.size());
    if (!end.look.FillPattern() && other.look.FillPattern())
        end.look.SetFillPattern(kWhitePat());
}

ColorRef Mixed(const ColorRef& from, const ColorRef& to, Step step)
{
    // A missing color counts as black.
    const RGBColor a = from ? RGBColor(*from) : kBlackRGB, b = to ? RGBColor(*to) : kBlackRGB;
    const auto channel = [&](quint16 RGBColor::*part) {
        // The difference may be negative, and is divided as a double to keep the fraction. From
        // 1000 to 200 in 4 steps, the first step gives 800.
        return quint16(a.*part + double(b.*part - a.*part) / step.count * step.number);
    };
    return ColorRef(
        TGColor(RGBColor{channel(&RGBColor::red), channel(&RGBColor::green), channel(&RGBColor::blue)}));
}

/// Blends patterns by their positions in the pattern table, by the same whole number at each step.
PatternRef Mixed(const PatternRef& from, const PatternRef& to, Step step)
{
    constexpr long kNotInTable = 1;
    constexpr long kFirstShown = 2;
    const auto table = GPatternTable();
    const long a = long(table->FindIndex(from, kNotInTable, kFirstShown));
    const long b = long(table->FindIndex(to, kNotInTable, kFirstShown));
    if (a == kNotInTable && b == kNotInTable)
        return kNonePat();
    // If just one pattern is missing from the table, it counts as the first shown position. From
    // position 2 to 9 in 3 steps, the whole number is 7 / 3 = 2, which gives positions 4 and 6. If
    // the positions differ by less than the count, it is 0, and all steps keep the first pattern.
    const long first = std::max(a, kFirstShown), last = std::max(b, kFirstShown);
    return table->GetItem(size_t(first + (last - first) / step.count * step.number));
}

// Shadow and arrows have no values in between, so they are taken whole from `a`, the lower object.
void SetBlendAttr(TGObject& object, const TGAttributeRec& a, const TGAttributeRec& b, Step step)
{
    object.SetLineWidth(std::lerp(a.PenSize(), b.PenSize(), step.Share()));
    object.SetPenColor(Mixed(a.PenColor(), b.PenColor(), step));
    object.SetFillColor(Mixed(a.FillColor(), b.FillColor(), step));
    object.SetPenAlpha(std::lerp(a.PenAlpha(), b.PenAlpha(), step.Share()));
    object.SetFillAlpha(std::lerp(a.FillAlpha(), b.FillAlpha(), step.Share()));
    object.SetPenPattern(Mixed(a.PenPattern(), b.PenPattern(), step));
    object.SetFillPattern(Mixed(a.FillPattern(), b.FillPattern(), step));
    object.SetShadow(a.Shadow());
    object.SetArrowAtStart(a.ArrowAtStart());
    object.SetArrow1(a.Arrow1());
    object.SetArrowAtEnd(a.ArrowAtEnd());
    object.SetArrow2(a.Arrow2());
}

std::vector<TGObject> Blender(const TGObject& lower, const TGObject& upper)
{
    const T kind = KindBetween(lower, upper);
    const TGPolygonRef from = OutlineOf(lower, kind), to = OutlineOf(upper, kind);
    End a{from.Points(), lower.Attributes()}, b{to.Points(), upper.Attributes()};
    // Must come before Untwist and Match, which read the first point and subtract 1 from the size.
    if (a.points.empty() || b.points.empty())
        return {};
    const bool areClosed = from.Closed() && to.Closed();
    // Align could start a closed Bezier at a control point instead of a node. Reversing an open
    // one is possible, since each node stays in the middle of its three points.
    if (!areClosed || kind != T::bez)
        Untwist(a.points, b.points, areClosed);
    Match(a, b);
    Match(b, a);

    std::vector<TGObject> objects;
    // Stops before the last step, which would equal the upper object. A count of 1 or less gives
    // no objects.
    for (Step step{1, TGUserDefaults::BlendNumberOfSteps()}; step.number < step.count; ++step.number) {
        Points points;
        for (size_t i = 0; i < a.points.size(); ++i)
            points.push_back(TPt(a.points[i], b.points[i], step.Share()));
        TGObject& object = objects.emplace_back(kind);
        object.SetPolygonRef(TGPolygonRef(points));
        object.SetClosed(areClosed);
        SetBlendAttr(object, a.look, b.look, step);
    }
    return objects;
}

} // namespace

bool BlendObjects(TGPtr<TGDB> db, const TGObjectSpec& first, const TGObjectSpec& second)
{
    db->UnselectAll();
    TGObjectList list = db->CurrentList();
    if (!first || !second || first.List() != list || second.List() != list)
        return false;
    const bool isFirstLower = first.Index() < second.Index();
    const TGObjectSpec& upper = isFirstLower ? second : first;
    const std::vector<TGObject> steps = Blender(isFirstLower ? first : second, upper);
    if (steps.empty())
        return false;

    db->SetUndo();
    // The first step takes the index of the upper object, and the others follow in order: with the
    // upper object at 4, three steps go to 4, 5 and 6.
    for (auto place = (unsigned long)upper.Index(); const TGObject& step : steps)
        db->InvalObject(list.Insert(db, place++, step));
    db->InvalSelectionInfo();
    return true;
}
