/*
 * Lets the number of a running dimension follow when its tip is moved. Note() must run before the
 * move: it stores the tip, text and scale of a dimension with the exact distances to drawing
 * points that could be its base. Move() and SomeStay() both ask After(), which finds the stored
 * entry by tip and text and lays out the text for the new length. If no entry fits, or the result
 * is ambiguous, the number stays as it is.
 */
#include "Tessagramdb/Dimensions/RunningNumbers.h"

#include "Kitextras/Strings.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/SharedWitnesses.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"

#include <algorithm>
#include <cmath>

using T = TGObjectType;

namespace {

/// From the tip of the arrow.
TGPoint TowardBase(const TGObject& dimension)
{
    // The tip is p2, so this unit vector points back to p1. A move of the tip along it makes the
    // dimension shorter.
    return (dimension.Line().p1 - dimension.Line().p2).Normalized();
}

/// Where its number stands, which may have brackets or words around it, and the length that it tells.
struct ToldLength
{
    // The number starts at the first digit or decimal separator. From there, ever shorter pieces
    // are tried until one can be parsed, which drops the words behind it. Without a digit the loop
    // does not run and `length` stays empty.
    ToldLength(const TGPtr<TGDB>& db, const TGObject& dimension, double scale) : text(dimension.DimText())
    {
        TGUnitRecord units = db->EffectiveUnits();
        units.SetScale(scale);
        // The sign of the stored units tells whether they are shown, so it is removed to get the
        // unit itself.
        units.SetUnits(EUnits(std::abs(dimension.DimData().Units())));
        const auto mayBegin = [](QChar letter) { return letter.isDigit() || letter == DecimalSeparator(); };
        first = std::ranges::find_if(text, mayBegin) - text.begin();
        for (count = text.size() - first; count > 0 && !length; --count)
            length = ParseUnits(text.mid(first, count), units);
        // The loop subtracts one more after the piece that was parsed. In "(12.5)", `first` is 1;
        // if "12.5" is the piece that parses, the loop leaves 3 and this restores 4.
        ++count;
    }

    QString text;
    qsizetype first = 0, count = 0;
    std::optional<double> length;
};

/// As the dimension would be if it told this length, in its own words; but its line is another one.
TGObject Telling(const TGPtr<TGDB>& db, const TGObject& dimension, double length, double scale)
{
    // Works on a copy. The callers use its text and the size of its text box, but not its
    // position.
    const ToldLength told(db, dimension, scale);
    TGObject model = dimension.Copy();
    QString text = told.text;
    // The markers enclose the old number, so that the words around it are kept. The rear one is
    // inserted first, because the front one would shift its position.
    model.SetDimText(
        text.insert(told.first + told.count, dimensionMarker).insert(told.first, dimensionMarker));
    model.SetLine({{}, {length, 0}});
    DimLine(db, model, scale);
    // Makes the text plain again, so that it can be compared with the text of a running dimension.
    model.SetDimText(StringWithDimensionSymbolsRemoved(model.DimText()));
    return model;
}

/// Extension lines are lines of their own. Without one it measures its tip.
bool PointMoves(const TGPtr<TGDB>& db, const TGObject& dimension, const RunningNumbers::PointTest& moves)
{
    // The product of two unit vectors is the cosine of their angle. At 0.5, a line must be at
    // least 60 degrees off the dimension's direction to count as its extension line.
    constexpr double kRunsAcross = 0.5; // at most so much of it along the dimension
    const TGPoint tip = dimension.Line().p2, along = TowardBase(dimension);
    bool hasExtension = false;
    TGObjectIterator lines(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (lines.Within(TGRect(tip, kCoincidence, kCoincidence)); lines.Next();) {
        const TGObject& line = *lines.Object();
        if (line.ObjectType() != T::line || !line.Line().HitTest(tip, kCoincidence) ||
            std::abs(line.Line().Delta().Normalized().Dot(along)) > kRunsAcross)
            continue;
        // One extension line that goes along is enough. If there are some and all of them stay,
        // the result is false even if the tip itself moves.
        if (WitnessGoesAlong(line, moves))
            return true;
        hasExtension = true;
    }
    return !hasExtension && moves(tip);
}

// Calls the action for the points that could be a base: the corners of outlines and the centers of
// round shapes. Groups are searched to any depth, and dimensions and leaders in them are passed
// over.
template <typename Action>
void ForPointsOf(const TGObject& object, const Action& action)
{
    if (object.ObjectType() == T::dimLine || DimensionOrLeaderGrp(object))
        return;
    if (object.WhatObjInSet(T::grp, T::xtnlGrp)) {
        for (const TGObject& member : object.GroupList())
            ForPointsOf(member, action);
        return;
    }
    if (object.WhatObjInSet(T::oval, T::rOval, T::arc, T::rtArc))
        return action(object.UnRtRect().MidPt());
    const TGPolygonRef outline = BuildObjectPoly(&object, kOutlineTolerance);
    for (const TGPoint& point : outline.Points())
        action(point);
}

/// To the points that lie as far away as the dimension says. None where one of them might move.
std::vector<double> LengthsToBase(const TGPtr<TGDB>& db, const TGObject& dimension, double scale,
                                  const TGRect& moving)
{
    constexpr std::size_t kMostLengths = 100;
    const std::optional<double> told = ToldLength(db, dimension, scale).length;
    // Written this way, the test also rejects a length that is not a number.
    if (!told || !(*told > 0))
        return {};
    const TGPoint tip = dimension.Line().p2, along = TowardBase(dimension);
    // The told length may be rounded, so points are searched some way around it. For 200 the
    // margin is 3, which covers 197 to 203.
    const double rounding = *told * 0.01 + 1;
    double nearest = INFINITY, farthest = -INFINITY;
    for (int corner = 0; corner < 4; ++corner) {
        const double distance = (moving.GetPt(corner) - tip).Dot(along);
        nearest = std::min(nearest, distance);
        farthest = std::max(farthest, distance);
    }
    // The area's corners are projected onto the dimension's direction. If that range overlaps the
    // one searched, the base could be among the moving points, and its distance would not change
    // as expected. With 197 to 203 searched, an area from -10 to 150 is no obstacle, but one that
    // reaches 198 is.
    if (*told + rounding > nearest && *told - rounding < farthest)
        return {};

    // Whatever has a point there reaches across this line.
    const TGPoint foot = tip + along * *told, across = TGPoint(-along.v, along.h) * kMaxCoordinate;
    // For a slanted dimension these bounds are much larger than the strip itself. They just
    // preselect objects; the test of `length` below decides.
    TGRect strip = TGLine(foot - across, foot + across).Bounds();
    strip.Outset(rounding);
    std::vector<double> lengths;
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (objects.Within(strip); objects.Next();)
        ForPointsOf(*objects.Object(), [&](const TGPoint& point) {
            const double length = (point - tip).Dot(along);
            // Several points at the same distance count once, which also keeps the number of
            // layouts below small.
            const auto isSame = [&](double known) { return std::abs(known - length) < 1e-6; };
            if (std::abs(length - *told) < rounding && std::ranges::none_of(lengths, isSame))
                lengths.push_back(length);
        });
    if (lengths.size() > kMostLengths)
        return {};
    // Keeps the lengths that would give exactly the present text. If whole units are shown, 200.3
    // can stand behind "200", but 201.2 cannot.
    std::erase_if(lengths, [&](double length) {
        return Telling(db, dimension, length, scale).DimText() != dimension.DimText();
    });
    return lengths;
}

/// From the middle of the text to its edge in that direction.
double ReachOfText(const TGObject& dimension, const TGPoint& along)
{
    // Rotated text runs along the dimension, so half its width counts. Otherwise the half box is
    // projected: with 20 by 5 and the direction (0.6, 0.8), the reach is 12 + 4 = 16.
    const TGPoint half = dimension.TextRect().Size() / 2;
    return dimension.DimFlag(TGDimensionDataRef::rotatedText)
               ? half.h
               : std::abs(along.h) * half.h + std::abs(along.v) * half.v;
}

} // namespace

void RunningNumbers::Note(const TGPtr<TGDB>& db, const PointTest& moves, const TGRect& area)
{
    TGObjectIterator all(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (all.Within(area); all.Next();) {
        const TGObject& dimension = *all.Object();
        // The number can follow only if both the tip and the measured point move. The quick test
        // of the tip comes first, as PointMoves() searches the drawing.
        if (!IsRunningDimension(dimension) || !moves(dimension.Line().p2) ||
            !PointMoves(db, dimension, moves))
            continue;
        const double scale = db->EffectiveScaleForList(all.Spec().List());
        std::vector<double> lengths = LengthsToBase(db, dimension, scale, area);
        // A dimension without a possible base gets no entry, and After() then leaves its number
        // alone.
        if (!lengths.empty())
            mNumbers.push_back({dimension.Line().p2, dimension.DimText(), scale, std::move(lengths)});
    }
}

std::optional<TGObject> RunningNumbers::After(const TGPtr<TGDB>& db, const TGObject& dimension,
                                              const TGPoint& by) const
{
    // The tip is compared with its position at the time of Note(), so this must be asked before
    // the dimension is offset.
    const auto number = std::ranges::find_if(mNumbers, [&](const Number& each) {
        return each.tip == dimension.Line().p2 && each.text == dimension.DimText();
    });
    if (number == mNumbers.end())
        return {};
    std::optional<TGObject> telling;
    for (const double before : number->lengths) {
        // If the base is to the left and the tip moves right by 10, the product is -10 and a
        // length of 100 becomes 110. A move across the dimension changes nothing.
        const double length = before - by.Dot(TowardBase(dimension));
        // The tip would be on the base or beyond it, where the dimension would have to turn
        // around.
        if (length <= 0)
            return {};
        const TGObject now = Telling(db, dimension, length, number->scale);
        // Lengths that gave the same text before can differ after the move. In whole units, 199.6
        // and 200.4 both read "200", but 0.2 more makes them "200" and "201". The right one is
        // unknown, so the number stays.
        if (telling && telling->DimText() != now.DimText())
            return {};
        telling = now;
    }
    return telling;
}

void RunningNumbers::Move(const TGPtr<TGDB>& db, TGObject& dimension, const TGPoint& by) const
{
    // Must come before Offset(), because the entry is found by the old tip.
    const std::optional<TGObject> telling = After(db, dimension, by);
    dimension.Offset(db, by);
    if (!telling || telling->DimText() == dimension.DimText())
        return;
    const TGPoint along = TowardBase(dimension), middle = dimension.TextRect().MidPt();
    // Must be measured before the new text box is set.
    const double reach = ReachOfText(dimension, along);
    const TGPoint half = telling->TextRect().Size() / 2;
    dimension.SetDimText(telling->DimText());
    dimension.SetTextRect(TGRect(middle, half.h, half.v));
    // Keeps the edge that faces the tip in place, so that a longer number grows toward the base.
    // If the reach increases from 10 to 13, the center moves by 3.
    dimension.SetTextCenterPt(middle + along * (ReachOfText(dimension, along) - reach));
    dimension.SetChanged();
}

bool RunningNumbers::SomeStay(const TGPtr<TGDB>& db, const PointTest& moves, TGRect area,
                              const TGPoint& by) const
{
    // Collects the tips of running dimensions in the whole drawing whose number would not follow,
    // including those that Note() did not store.
    std::vector<TGPoint> tips;
    TGObjectIterator all(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    while (all.Next())
        if (IsRunningDimension(*all.Object()) && !After(db, *all.Object(), by))
            tips.push_back(all.Object()->Line().p2);
    // Answers two cases: false if there are no such dimensions, true if the tip of one of them is
    // among the moving points.
    if (tips.empty() || std::ranges::any_of(tips, moves))
        return !tips.empty();

    // Their extension lines are lines of their own.
    area.Outset(std::max(db->DimensionSetup().WitShort(), 0.0));
    // An extension line can start at this distance from the point that it measures, so one that
    // belongs to a point at the edge of the area could lie outside it. A negative setting must not
    // shrink the area.
    TGObjectIterator lines(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (lines.Within(area); lines.Next();) {
        const TGObject& line = *lines.Object();
        if (line.ObjectType() == T::line && WitnessGoesAlong(line, moves) &&
            std::ranges::any_of(tips,
                                [&](const TGPoint& tip) { return line.Line().HitTest(tip, kCoincidence); }))
            return true;
    }
    return false;
}
