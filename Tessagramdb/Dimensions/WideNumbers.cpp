/*
 * Keeps the numbers of dimensions readable where dimensions cross. KeepNumberClear() moves one
 * number until it can be read beside the others, and CoverOwnLines() gives it a white background
 * against its own lines. InDrawingOrder() treats a whole list: it fills crossed numbers and,
 * unless dimensions cross in a cycle, puts each one after those that run through its number. The
 * tests turn points by the negative text angle, so that the text box can be treated as upright.
 */
#include "Tessagramdb/Dimensions/WideNumbers.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Geometry/WallHeal.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

#include <algorithm>
#include <cmath>

using T = TGObjectType;

namespace {

/// The margins of a text's box around its letters.
constexpr TGPoint kMargin(3, 2);

double TextAngle(const TGObject& measuring)
{
    if (measuring.ObjectType() == T::dimLine)
        return GetDimTextAngle(measuring.DimFlags(), measuring.Line());
    return measuring.DimFlag(TGDimensionDataRef::rotatedText) ? FindDATextAngle(measuring) : 0;
}

bool RunsThroughNumberOf(const TGObject& dimension, const TGObject& other)
{
    const TGObject* const number = DimensionLineOf(other);
    const auto runsThrough = [number](const TGObject& part) { return RunsThroughNumber(part, *number); };
    if (!number || dimension.ObjectType() != T::grp)
        return number && runsThrough(dimension);
    return std::ranges::any_of(dimension.GroupList(), runsThrough);
}

/// Whether the background of one number would cover letters of the other. Both must have the same direction.
bool NumbersOverlap(const TGObject& a, const TGObject& b)
{
    const TGRect first = a.TextRect(), second = b.TextRect();
    TGPoint apart = second.MidPt() - first.MidPt();
    apart.Rotate(-TextAngle(a));
    // Half of both sizes, less one margin, is the distance at which the background of one number
    // meets the letters of the other. Two boxes of 30 by 12 points overlap if their centers are
    // less than 27 apart along the text and less than 10 across it.
    const TGPoint reach = (first.Size() + second.Size()) / 2 - kMargin;
    return std::abs(apart.h) < reach.h && std::abs(apart.v) < reach.v;
}

/// Whether both can be read. If each one runs through the other's number, only one of them can be in front.
bool CanBeReadBeside(const TGObject& dimension, const TGObject& other)
{
    return !DimensionLineOf(other) ||
           (!NumbersOverlap(*DimensionLineOf(dimension), *DimensionLineOf(other)) &&
            !(RunsThroughNumberOf(dimension, other) && RunsThroughNumberOf(other, dimension)));
}

/// Returns the perpendicular direction toward the side where text below the line is placed.
TGPoint Down(const TGLine& line)
{
    const TGPoint along = line.Delta().Normalized(), down(-along.v, along.h);
    // Neither side of a vertical line is lower, so the one with positive h is chosen, whichever
    // way the line runs.
    return down.v < 0 || (down.v == 0 && down.h < 0) ? -down : down;
}

/// Returns the height of the text, measured perpendicular to the line.
double RowHeight(const TGObject& measuring)
{
    TGPoint across = Down(measuring.Line());
    // For horizontal text that is 30 wide and 12 high, the row is 12 at a horizontal line and 30
    // at a vertical one.
    across.Rotate(-TextAngle(measuring));
    const TGPoint size = measuring.TextRect().Size();
    return std::abs(across.h) * size.h + std::abs(across.v) * size.v;
}

} // namespace

bool RunsThroughNumber(const TGObject& line, const TGObject& measuring)
{
    if (!line.WhatObjInSet(T::line, T::dimLine, T::dimArc) || !line.PenPattern())
        return false;
    TGRect letters = measuring.TextRect();
    letters.Inset(kMargin);
    const double angle = -TextAngle(measuring);
    const auto touchesLetters = [&](const TGPoint& from, const TGPoint& to) {
        TGLine way(from, to);
        way.Rotate(angle, letters.MidPt());
        return InOrAcross(way, letters);
    };
    if (line.ObjectType() != T::dimArc)
        return touchesLetters(line.Line().p1, line.Line().p2);
    const TGPolygonRef arc = BuildObjectPoly(&line, kOutlineTolerance);
    // The predicate gets each pair of neighboring points, so this finds the first segment of the
    // arc that touches the letters.
    return std::ranges::adjacent_find(arc.Points(), touchesLetters) != arc.Points().end();
}

void CoverOwnLines(TGObject& dimension)
{
    if (RunsThroughNumberOf(dimension, dimension) && !MeasuringPart(dimension).FillPattern())
        MeasuringPart(dimension).SetFillPattern(kWhitePat());
}

void KeepNumberClear(TGPtr<TGDB> db, TGObject& dimension, const std::vector<TGObject>& others)
{
    // The others must not include the dimension itself, since its number would overlap itself at
    // each place.
    const auto isClear = [&] {
        return std::ranges::all_of(
            others, [&dimension](const TGObject& other) { return CanBeReadBeside(dimension, other); });
    };
    if (!DimensionLineOf(dimension) || isClear())
        return;

    constexpr int kMostRows = 3; // farther away, it would be unclear to what the number belongs
    TGObject& measuring = MeasuringPart(dimension);
    const int placement = measuring.TextJustification();
    const TGPoint place = measuring.TextRect().MidPt();
    const TGPoint row = Down(measuring.Line()) * RowHeight(measuring);
    const bool isBeside = measuring.DimFlag(TGDimensionDataRef::rotatedText) &&
                          (placement == kTextAbove || placement == kTextBelow);
    if (isBeside) {
        measuring.SetTextJustification(placement == kTextAbove ? kTextBelow : kTextAbove);
        InitDimLineTextLoc(db, measuring);
        if (isClear())
            return CoverOwnLines(dimension);
    }
    const TGPoint otherSide = measuring.TextRect().MidPt();
    // Points from the line toward the number's original side. If the text was not switched, both
    // places are the same and the direction is simply down.
    const TGPoint away = (place - otherSide).Dot(row) < 0 ? -row : row;
    measuring.SetTextJustification(kTextByUser);
    const auto fitsAt = [&](const TGPoint& center) {
        measuring.SetTextCenterPt(center);
        return isClear();
    };
    // Alternates between the sides, the original one first. With rows of 12 and places 8 above and
    // below the line, the centers tried are 20 above, 20 below, 32 above and so on up to 44.
    for (int rows = 1; rows <= kMostRows; ++rows)
        if (fitsAt(place + away * rows) || fitsAt(otherSide - away * rows))
            return CoverOwnLines(dimension);
    // Nothing was clear, so the number returns to its place; the attempts have changed both
    // settings.
    measuring.SetTextJustification(placement);
    measuring.SetTextCenterPt(place);
}

std::vector<TGObject> InDrawingOrder(std::vector<TGObject> dimensions)
{
    const auto isCrossed = [&dimensions](const TGObject& dimension, auto from) {
        return std::any_of(from, dimensions.end(), [&dimension](const TGObject& other) {
            return &other != &dimension && IsWholeDimension(other, TGGroupType::linearDim) &&
                   RunsThroughNumberOf(other, dimension);
        });
    };
    // A crossed dimension has a number, so the pointer used after isCrossed() is not null.
    for (TGObject& dimension : dimensions)
        if (isCrossed(dimension, dimensions.begin()) && !DimensionLineOf(dimension)->FillPattern()) {
            dimension = dimension.Copy(); // a copy, since it may be drawn differently in the next step
            MeasuringPart(dimension).SetFillPattern(kWhitePat());
        }
    for (auto next = dimensions.begin(); next != dimensions.end(); ++next) {
        // Takes the first dimension whose number is not crossed by the others still waiting; the
        // rotation keeps the order of the rest. In a cycle there is none, and the next one stays
        // where it is.
        const auto found = std::find_if(
            next, dimensions.end(), [&](const TGObject& dimension) { return !isCrossed(dimension, next); });
        if (found != dimensions.end())
            std::rotate(next, found, found + 1);
    }
    return dimensions;
}
