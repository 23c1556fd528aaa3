#include "Tessagramdb/Geometry/ArcSpan.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kFullTurn = 2 * std::numbers::pi;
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
    return turn - length < kFullTurn - turn ? length : 0;
}
