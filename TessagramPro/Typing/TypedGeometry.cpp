/*
 * Turns points into the lengths, angles and deltas that the edit bar shows, and what comes back
 * into points again. The edit functions remember the offered value and compare it exactly with the
 * returned one: if they are equal, the original point is kept, so that no rounding creeps in
 * through sine, cosine or division. EditLine builds on EditTwoPoints, EditHeight on EditWay, and
 * the rectangle functions on EditRectPts. WayAsSize carries the sign of a distance past fields
 * that show a plain size.
 */
#include "TessagramPro/Typing/TypedGeometry.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGToolWindow.h"

bool EditLengthPts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result)
{
    double length = LineLength(a, b);
    const bool accepted = edit.EditLength(length);
    // Unless the length changed, b is passed on as it is; recomputing it from an angle could move
    // it by a rounding error.
    result = length == LineLength(a, b) ? b : RadialPt(a, edit.DirectionOf(a, b), length);
    return accepted;
}

void ConstrainTypedLength(const FernEdit& edit, TGPoint start, TGPoint& end)
{
    if (!edit.LeavesRestToShift(FernValue::length))
        return;
    // Measured before Restrict, which may move the end. The typed length is then laid out again
    // along the constrained angle.
    const double length = LineLength(start, end);
    edit.DB()->Restrict(start, end);
    end = RadialPt(start, GetAngle(start, end), length);
}

bool EditAnglePts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result)
{
    constexpr double kAnyLength = 100;
    const double offered = edit.DirectionOf(a, b);
    double angle = offered;
    const bool accepted = edit.EditAngle(angle);
    const bool isAsOffered = !accepted || (angle == offered && a != b);
    // If a and b coincide there is no distance to keep, so an accepted angle places the result 100
    // from a, even when the angle is the offered one. Without acceptance the result is b.
    result = isAsOffered ? b : RadialPt(a, angle, a == b ? kAnyLength : LineLength(a, b));
    return accepted;
}

bool EditTwoPoints(FernEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result,
                   std::optional<TGPoint> pointer)
{
    edit.LetPointerChoose(pointer.value_or(b) - a);
    // The fields show the whole line, while a and b span half of it. With b 30 from the center, 60
    // is offered, and a typed 80 puts the result 40 from a.
    const double halves = fromMiddle ? 2 : 1;
    const std::pair offered(LineLength(a, b) * halves, edit.DirectionOf(a, b));
    auto [length, angle] = offered;
    const bool accepted = edit.EditLengthAngle(length, angle);
    result = std::pair(length, angle) == offered ? b : RadialPt(a, angle, length / halves);
    return accepted;
}

bool EditTwoLinePoints(FernTwoPtEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result,
                       std::optional<TGPoint> pointer)
{
    edit.LetPointerChoose(pointer.value_or(b) - a);
    const double halves = fromMiddle ? 2 : 1;
    const TGPoint offered = (b - a) * halves;
    TGPoint whole;
    // The edit starts from the origin, so `whole` is itself the delta. From the middle, b − a =
    // (10, 5) is offered as (20, 10); a typed horizontal delta of 30 gives a + (15, 5).
    const bool accepted = edit.EditTwoPtsDXDY({}, offered, whole);
    result = whole == offered ? b : a + whole / halves;
    return accepted;
}

bool EditLine(FernEdit& edit, bool centred, const TGObject& line, TGPoint pointer, TGObject& result)
{
    TGPoint a, b, end;
    line.GetLinePts(a, b);
    const TGPoint fixed = centred ? CDMidPt(a, b) : a;
    const bool accepted = EditTwoPoints(edit, fixed, b, centred, end, pointer);
    result = line.Copy();
    // An unchanged end leaves the copy's points untouched. When centred, the start mirrors the
    // end: with the center at 5 and the end at 12, it moves to −2.
    if (end != b)
        result.SetLinePts(centred ? fixed * 2 - end : a, end);
    return accepted;
}

namespace {

/// A distance along an axis, with a sign, that a field shows as a size. A typed size leads in the direction
/// of `typedWay`.
class WayAsSize
{
public:
    // Keeps a reference to `edit`, so it must not outlive it. Only the sign of `typedWay` counts.
    WayAsSize(const FernEdit& edit, FernValue field, double way, double typedWay, bool isHalf = false)
        : mEdit(edit), mField(field), mTypedSide(std::copysign(1.0, typedWay))
    {
        constexpr double kAtRest = 1e-6; // the pointer has not left the start, and so does not determine the
                                         // side
        const TGToolWindow* const window = TGToolWindow::Of(edit.DB());
        // In an entry that began typed, the size keeps its own sign relative to the typed side, so
        // it can be negative. Otherwise the pointer's side is factored out.
        const bool runsAsTyped = !isHalf && window && window->entryBeganTyped();
        mSide = runsAsTyped || std::abs(way) < kAtRest ? mTypedSide : std::copysign(1.0, way);
        size = 0 + way * mSide; // never −0
    }
    // For a way of −30 with typedWay 1, the size is 30. Typing 50 gives −50, on the pointer's
    // side, but 50 typed with a sign gives +50. An untouched size multiplies back to exactly the
    // offered way, which the callers' comparisons rely on.
    double Way() const { return size * (mEdit.WasTypedWithSide(mField) ? mTypedSide : mSide); }

    double size;

private:
    const FernEdit& mEdit;
    const FernValue mField;
    const double mTypedSide;
    double mSide;
};

} // namespace

bool EditWay(FernEdit& edit, TGPoint start, TGPoint direction, TGPoint& point)
{
    const double offered = direction.Dot(point - start);
    WayAsSize way(edit, FernValue::length, offered, 1);
    const bool accepted = edit.EditLength(way.size);
    // Moves the point by the difference, so its offset across the direction survives: from (0, 0)
    // along (1, 0), the point (30, 7) with a typed 50 becomes (50, 7).
    if (way.Way() != offered)
        point += direction * (way.Way() - offered);
    return accepted;
}

bool EditHeight(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& point)
{
    const TGPoint along = (b - a).Normalized();
    // A quarter turn of the unit vector: (1, 0) becomes (0, 1).
    return EditWay(edit, a, {-along.v, along.h}, point);
}

bool EditRectPts(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGPoint& first,
                 TGPoint& second, TGPoint typedWay)
{
    const double halves = fromCentre ? 2 : 1;
    const TGPoint offered = (corner - anchor) * halves;
    // A zero `typedWay` means that the caller gave none.
    if (typedWay == TGPoint())
        typedWay = {1, GetDY(edit.DB(), {}, {0, 1})};
    WayAsSize width(edit, FernValue::length, offered.h, typedWay.h, fromCentre);
    WayAsSize height(edit, FernValue::otherLength, offered.v, typedWay.v, fromCentre);
    const bool accepted = edit.EditTwoLengths(width.size, height.size);
    // Has to follow the edit and precede Way(). In a rectangle of 100 by 60, a typed width of 80
    // makes the height 80 too. The absolute value keeps a minus sign on one side from turning the
    // other over.
    if (edit.LeavesRestToShift(FernValue::length))
        height.size = std::abs(width.size);
    else if (edit.LeavesRestToShift(FernValue::otherLength))
        width.size = std::abs(height.size);
    // The axes are tested separately, so changing the width leaves the corner's vertical
    // coordinate exactly as it was.
    if (width.Way() != offered.h)
        corner.h = anchor.h + width.Way() / halves;
    if (height.Way() != offered.v)
        corner.v = anchor.v + height.Way() / halves;
    first = fromCentre ? anchor * 2 - corner : anchor;
    second = corner;
    return accepted;
}

bool EditRectInfo(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGRect& result)
{
    TGPoint a, b;
    const bool accepted = EditRectPts(edit, anchor, corner, fromCentre, a, b);
    result = TGRect(a, b);
    return accepted;
}

bool EditRectInfoPlusAreaPerimeter(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre,
                                   TGRect& result)
{
    // These values describe the rectangle before the edit. A corner at (30, 20) from the center
    // means 60 by 40, so an area of 2400 and a perimeter of 200.
    const TGPoint size = (corner - anchor) * (fromCentre ? 2 : 1);
    edit.ShowAreaPerimeter(std::abs(size.h * size.v), 2 * (std::abs(size.h) + std::abs(size.v)));
    return EditRectInfo(edit, anchor, corner, fromCentre, result);
}
