/*
 * Does the angle arithmetic for arcs: a span is kept from its low end, and both of its queries
 * measure the turn from there, so the drawing direction does not matter to them.
 */
#include "Tessagramdb/Geometry/ArcSpan.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kRounding = 1e-9;

} // namespace

double TurnBetween(double from, double to)
{
    const double turn = ReducePeriod(to - from, 0, kFullTurn);
    return turn < 0 || turn > kFullTurn - kRounding ? 0 : turn;
}

double ArcAngleOf(const TGObject& arc, const TGPoint& point)
{
    const bool turned = arc.WhatObjInSet(TGObjectType::rtArc, TGObjectType::rOval);
    double angle;
    GetRArcAngle(point, arc.UnRtRect(), turned ? arc.RotationAngle() : 0, angle);
    return angle;
}

void CalcArcAngle(double previous, double& angle)
{
    // With a previous sweep of 3.0 and a new one of -3.2, the difference is -6.2, so a full turn
    // is added, which gives about 3.08.
    if (std::abs(angle - previous) > kFullTurn / 2)
        angle -= std::copysign(kFullTurn, angle - previous);
    PinAngleToPeriod(angle, kFullTurn);
}

void CalcEndPt(double angle, TGPoint start, TGPoint& end)
{
    constexpr double kInch = 72;
    if (LineLength(start, end) < kInch)
        end = start + TGPoint(std::cos(angle), std::sin(angle)) * kInch;
}

ArcSpan::ArcSpan(const TGObject& arc)
    : low(arc.StartAngle() + std::min(arc.ArcAngle(), 0.0)), length(std::abs(arc.ArcAngle()))
{
    MakeAnglePositive(low);
}

bool ArcSpan::Holds(double angle) const
{
    return TurnBetween(low, angle) <= length + kRounding;
}

double ArcSpan::Position(double angle) const
{
    const double turn = TurnBetween(low, angle);
    if (turn <= length)
        return turn;
    // With a length of 1 and a turn of 5, the high end is 4 away and the low end about 1.28, so
    // the position is 0.
    return turn - length < kFullTurn - turn ? length : 0;
}
