#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

struct Crossing
{
    TGPoint point;
    /// The position on the Bezier curve, if one of the two is a curve: the number of the segment plus the
    /// parameter.
    double onCurve = 0;
};

/// An object as the trim tools intersect it: a line is infinite, an arc is its whole ellipse, and a curve
/// continues beyond its ends. A rectangle or polygon is the infinite line through the picked side or, if it
/// was picked at a corner or inside, its outline.
class Lengthened
{
public:
    Lengthened(TGPtr<TGDB> db, const TGObject& object, TGPoint pick);
    explicit Lengthened(const TGLine& line) : mForm(Form::line), mLine(line) {}

    /// Returns the whole outline of which a side was picked.
    Lengthened Whole() const;
    bool IsStraight() const { return mForm == Form::line || mForm == Form::outline; }

    /// Returns nothing for two curves, or for a curve and an ellipse or outline.
    std::vector<Crossing> CrossingsWith(TGPtr<TGDB> db, const Lengthened& other) const;
    /// Returns the first intersection on each side of the pick. Intersections between the ends of the object
    /// come first, then those at its ends, and only if there are none, those beyond.
    std::vector<Crossing> FirstFrom(TGPoint pick, const std::vector<Crossing>& crossings) const;
    /// Whether the intersection is on the object itself, not beyond its ends.
    bool Holds(const Crossing& crossing) const;
    bool IsArc() const
    {
        return mShape.WhatObjInSet(TGObjectType::arc, TGObjectType::rtArc, TGObjectType::dimArc);
    }

private:
    enum class Form { nothing, line, outline, ellipse, curve };

    /// Returns the outlines of a region with holes, without the cuts between them; otherwise only this
    /// object.
    std::vector<Lengthened> WithoutCuts() const;
    std::vector<Crossing> CrossingsOfOutlines(TGPtr<TGDB> db, const Lengthened& other) const;
    std::vector<TGPoint> Points(const Lengthened& other) const;
    /// Returns the position on the object: 0 at the first end and 1 at the last. On an arc it continues until
    /// it is back at the first end. Always 0 if there are no ends.
    double Place(const Crossing& crossing) const;

    Form mForm = Form::nothing;
    TGLine mLine;
    TGObject mShape; ///< polygon, ellipse or Bezier curve
};

/// Returns the indexes of the polygon's segments at this point.
std::vector<int> PickedLegs(TGPtr<TGDB> db, const TGObject& polygon, TGPoint pick);
