#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

struct Crossing
{
    TGPoint point;
    double onCurve = 0; ///< on the Bezier of the two, if there is one: number of the segment and parameter
};

/// An object as the trim tools cross it: a line without ends, an arc as its whole ellipse, a curve that goes
/// on beyond its ends. Of a rectangle or polygon the side that was picked counts as such a line; one that was
/// picked at a corner, or inside, counts as its bare outline.
class Lengthened
{
public:
    Lengthened(TGPtr<TGDB> db, const TGObject& object, TGPoint pick);
    explicit Lengthened(const TGLine& line) : mForm(Form::line), mLine(line) {}

    /// The outline of which the side was picked.
    Lengthened Whole() const;
    bool IsStraight() const { return mForm == Form::line || mForm == Form::outline; }

    /// None for two curves, or a curve and an ellipse or outline.
    std::vector<Crossing> CrossingsWith(TGPtr<TGDB> db, const Lengthened& other) const;
    /// Of its crossings the first one on each side of the pick. Those between its ends come before those
    /// beyond them, and what ends at a crossing reaches no other one beyond.
    std::vector<Crossing> FirstFrom(TGPoint pick, const std::vector<Crossing>& crossings) const;
    /// Whether the crossing lies on the object itself.
    bool Holds(const Crossing& crossing) const;
    bool IsArc() const
    {
        return mShape.WhatObjInSet(TGObjectType::arc, TGObjectType::rtArc, TGObjectType::dimArc);
    }

private:
    enum class Form { nothing, line, outline, ellipse, curve };

    std::vector<TGPoint> Points(const Lengthened& other) const;
    /// 0 at the first end and 1 at the last; an arc goes on until it is back at the first. Always 0 where
    /// there are no ends.
    double Place(const Crossing& crossing) const;

    Form mForm = Form::nothing;
    TGLine mLine;
    TGObject mShape; ///< polygon, ellipse or Bezier
};

/// The legs of a polygon that lie under the point.
std::vector<int> PickedLegs(TGPtr<TGDB> db, const TGObject& polygon, TGPoint pick);
