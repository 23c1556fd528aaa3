/*
 * Keeps locks from contradicting each other, and makes the points of a new object obey them.
 * CanEditField refuses fields that a locked one already decides, and SetLockSelf releases the
 * rivals of a field that was just locked. While an object is drawn, EditLockPos picks a function
 * by record; it takes locked values from the record and the rest from the drawn points, then
 * stores the result in the record again. For most kinds the caller's points are changed too, so
 * drawing and fields agree.
 */
#include "Tessagramdb/Edit/ObjectsFromPoints.h"
#include "Tessagramdb/Edit/TGCoordinateData.h"
#include "Tessagramdb/Edit/TGEditHandler.h"

#include <algorithm>
#include <numbers>

// Which locks exclude each other, and how they change the points of a new object. CanEditField, SetLockSelf
// and EditFull count fields from 1, EditLockPos from 0.

using K = TGEditKind;

namespace {

bool Within(unsigned long field, unsigned long first, unsigned long last)
{
    return field >= first && field <= last;
}

/// Kinds whose size is given by a corner, or by width and height.
bool IsBox(K kind)
{
    const TGEditRecord record = InfoOf(kind).record;
    // Text is left out because its height follows from its lines, and kinds that show their middle
    // because they have no corner fields.
    if (record == TGEditRecord::rect)
        return !IsOneOf(kind, K::text, K::textBox) && !ShowsMiddle(kind);
    return record == TGEditRecord::symbol || (record == TGEditRecord::group && kind != K::reference);
}

} // namespace

bool TGEditHandler::CanEditField(unsigned long field)
{
    const auto allClear = [this](auto... locks) { return (!Locked(locks) && ...); };
    // The base class can refuse a field for any kind; the rules below only restrict further.
    if (mEditKind == K::none || !EditHandler::CanEditField(field))
        return false;
    if (IsBox(mEditKind) && mEditKind != K::bitmap)
        return Within(field, 5, 6) ? allClear(3, 4) : !Within(field, 3, 4) || allClear(4, 5);
    // Counted from 1, these are the bottom side and the height.
    if (IsOneOf(mEditKind, K::text, K::textBox))
        return field != 4 && field != 6;
    // This kind shows its centre first, so the height is field 4 here.
    if (mEditKind == K::rotatedText)
        return field != 4;
    if (Record() == TGEditRecord::circle)
        return field == 4 ? allClear(mEditKind == K::circleByDiameter ? 5 : 3) : field != 3 || allClear(4);
    if (Record() != TGEditRecord::line)
        return true;
    if (Within(field, 1, 2))
        return mEditKind != K::drawnLine;
    // Fields 3 and 4 give the second end, 5 and 6 its distance from the first, 7 and 8 length and
    // direction. Each pair is enough to place that end, so a lock in one closes the other two.
    if (Within(field, 3, 4))
        return allClear(5, 6, 7, 8);
    if (Within(field, 5, 6))
        return allClear(3, 4, 7, 8);
    return !Within(field, 7, 8) || allClear(3, 4, 5, 6);
}

void TGEditHandler::SetLockSelf(unsigned long field)
{
    // Releasing a lock has no effect on the others.
    if (!Locked(field))
        return;
    // Locking a field of the first range releases those of the second.
    const auto excludes = [&](unsigned long from, unsigned long to, unsigned long first, unsigned long last) {
        // The first range is tested in the loop condition, so nothing is released when the field
        // lies outside it.
        for (unsigned long lock = first; Within(field, from, to) && lock <= last; ++lock)
            Unlock(lock);
    };
    if (IsOneOf(mEditKind, K::drawnLine, K::circleByDiameter))
        excludes(1, 2, 1, 2);
    if (IsBox(mEditKind)) {
        excludes(5, 6, 3, 4);
        excludes(3, 4, 5, 6);
    } else if (IsOneOf(mEditKind, K::text, K::textBox)) {
        excludes(0, kLockCount, 1, 10);
    } else if (Record() == TGEditRecord::circle) {
        // Radius and diameter are one value in the record, so only one of them can stay locked.
        excludes(3, 3, 4, 4);
        excludes(4, 4, 3, 3);
    } else if (Record() == TGEditRecord::line) {
        // Partners within a pair do not release each other. Locking the length, field 7, releases
        // 3 to 6 but leaves a locked direction in field 8, and both then apply together.
        excludes(3, 4, 5, 10);
        excludes(5, 6, 3, 4);
        excludes(5, 6, 7, 8);
        excludes(7, 8, 3, 6);
    }
    UpdateLocks();
}

bool TGEditHandler::EditFull()
{
    // Both fields of a pair are needed: a locked width alone still leaves the height to be drawn.
    const auto pairLocked = [this](unsigned long first) { return Locked(first) && Locked(first + 1); };
    switch (Record()) {
    case TGEditRecord::rect:
        return !ShowsMiddle(mEditKind) && (pairLocked(3) || pairLocked(5));
    case TGEditRecord::line:
        return pairLocked(3) || pairLocked(5) || pairLocked(7);
    case TGEditRecord::circle:
        return IsOneOf(mEditKind, K::circleByDiameter, K::circularDimArc) && pairLocked(1) &&
               (Locked(3) || Locked(4));
    case TGEditRecord::point:
    case TGEditRecord::symbol:
    case TGEditRecord::group:
        return mEditKind != K::reference && pairLocked(1);
    default:
        return false;
    }
}

unsigned long TGEditHandler::PreferredField()
{
    const int preferred = InfoOf(mEditKind).preferredField;
    // A negative entry means that the kind has no preference of its own.
    if (preferred < 0)
        return EditHandler::PreferredField();
    return Condensed() ? 0 : preferred;
}

// The points of a new object

void RestrictLineLen(const TGPoint& first, TGPoint& second, double length)
{
    // Two equal points have no direction, so the line then runs along the positive horizontal
    // axis. From (0, 0) towards (3, 4), a length of 10 gives (6, 8).
    second = first + (second == first ? TGPoint(1, 0) : (second - first).Normalized()) * length;
}

void RestrictLineAng(const TGPoint& first, TGPoint& second, double angle)
{
    // The distance is taken from the old second point before it is replaced. If both points are
    // equal, they stay so.
    second = first + DirectionOfAngle(angle) * LineLength(first, second);
}

void TGEditHandler::EditLockPos(TGPoint& first, TGPoint& second)
{
    // Such an object has one place, which follows the second point. Point and record end up equal,
    // with locked coordinates from the record and free ones from the drawing.
    const auto lockPlace = [&](TGPoint& place) {
        LockPoint(0, 1, place, second);
        place = second;
    };
    switch (Record()) {
    case TGEditRecord::rect:
        return LockRect(first, second);
    case TGEditRecord::line:
        return LockLine(first, second);
    case TGEditRecord::circle:
        return LockCircle(first, second);
    case TGEditRecord::ellipse:
        return IsOneOf(mEditKind, K::ellipse, K::rotatedEllipse) ? LockOval(first, second)
                                                                 : LockEllipticalArc(first, second);
    case TGEditRecord::point:
        return lockPlace(mRecords.point);
    case TGEditRecord::symbol:
        return lockPlace(mRecords.symbol.centre);
    case TGEditRecord::group:
        if (!IsOneOf(mEditKind, K::reference, K::path))
            lockPlace(mRecords.group.centre);
        return;
    default:
        return;
    }
}

void TGEditHandler::LockPoint(unsigned long xField, unsigned long yField, TGPoint locked,
                              TGPoint& point) const
{
    // Each coordinate is decided by itself, so a point can slide along one axis while the other is
    // held.
    point = {Locked(xField) ? locked.h : point.h, Locked(yField) ? locked.v : point.v};
}

void TGEditHandler::LockRect(TGPoint& first, TGPoint& second)
{
    RectEditRec& rect = mRecords.rect;
    LockPoint(0, 1, rect.topLeft, first);
    LockPoint(2, 3, rect.bottomRight, second);
    // Must follow the lock of the first corner, since the size is counted from there. With the
    // left side locked at 10 and a width of 30, the right side is at 40 wherever the user points.
    LockPoint(4, 5, first + TGPoint(rect.width, rect.height), second);
    rect.topLeft = first;
    rect.bottomRight = second;
    CalcRectFields();
}

void TGEditHandler::LockLine(TGPoint& first, TGPoint& second)
{
    LineEditRec& line = mRecords.line;
    LockPoint(0, 1, line.first, first);
    LockPoint(2, 3, line.second, second);
    LockPoint(4, 5, first + TGPoint(line.dx, line.dy), second);
    // With both locked, the drawn second point no longer matters; with one locked, the other value
    // still comes from it.
    if (Locked(6) && Locked(7))
        second = first + DirectionOfAngle(line.angle) * line.length;
    else if (Locked(6))
        RestrictLineLen(first, second, line.length);
    else if (Locked(7))
        RestrictLineAng(first, second, line.angle);
    line.first = first;
    line.second = second;
    CalcLineFields();
}

void TGEditHandler::LockCircle(TGPoint& first, TGPoint& second)
{
    CircleEditRec& circle = mRecords.circle;
    const bool byDiameter = mEditKind == K::circleByDiameter;
    // Drawn by diameter, the points are the two ends of it and thus two radii apart: a radius of 5
    // puts them 10 apart.
    const double radii = byDiameter ? 2 : 1;
    if (!byDiameter)
        LockPoint(0, 1, circle.centre, first);
    if (Locked(2) || Locked(3))
        RestrictLineLen(first, second, radii * circle.radius);
    else
        circle.radius = LineLength(first, second) / radii;
    // Set last, because a locked radius may just have moved the second point.
    circle.centre = byDiameter ? MidPt(first, second) : first;
}

void TGEditHandler::LockOval(TGPoint& first, TGPoint& second)
{
    EllipseEditRec& ellipse = mRecords.ellipse;
    TGPoint centre = MidPt(first, second), half = (second - first) / 2;
    LockPoint(0, 2, ellipse.centre, centre);
    // The stored radii have no sign, so they take that of the drawn direction. A locked horizontal
    // radius of 5 turns a drawn half of (-7, 4) into (-5, 4), which keeps the oval on the side
    // where it is drawn.
    LockPoint(2, 3, {std::copysign(ellipse.radiusX, half.h), std::copysign(ellipse.radiusY, half.v)}, half);
    first = centre - half;
    second = centre + half;
    ellipse.centre = centre;
    ellipse.radiusX = std::abs(half.h);
    ellipse.radiusY = std::abs(half.v);
}

// Takes the points by value: locks on an arc affect the record only, not the points of the caller.
void TGEditHandler::LockEllipticalArc(TGPoint first, TGPoint second)
{
    TGRect rect;
    double start;
    ArcRect(rect, first, second, start);
    const auto follow = [this](unsigned long field, double& value, double drawn) {
        if (!Locked(field))
            value = drawn;
    };
    EllipseEditRec& ellipse = mRecords.ellipse;
    follow(0, ellipse.centre.h, rect.MidPt().h);
    follow(mEditKind == K::rotatedArc ? 1 : 2, ellipse.centre.v, rect.MidPt().v);
    follow(2, ellipse.radiusX, rect.Width() / 2);
    follow(3, ellipse.radiusY, rect.Height() / 2);
    follow(4, ellipse.start, start);
    // A new arc covers a quarter turn unless its sweep is locked.
    follow(5, ellipse.arc, std::numbers::pi / 2);
}
