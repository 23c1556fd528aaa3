/*
 * Keeps related values of an edit bar consistent, such as an arc's angle and its length. Each
 * set-up gives SetUp its fields and, where values are coupled, a function that gets all values and
 * the one just typed, and recalculates the others. The Show methods fill in current values, and
 * the Edit methods bind variables to them and turn the outcome into a point or an angle. Some
 * values, such as a diameter, have no field and serve only these calculations. A set-up has to
 * come before showing or editing.
 */
#include "TessagramPro/Typing/CoupledEdits.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Typing/TypedGeometry.h"

using Value = FernValue;

namespace {

// Limits both a typed number and the calculated copies. It fits into a short, which the cast in
// AngleToCompleteCircleDups relies on.
constexpr double kMostInACircle = 1501;

/// Converts the user's delta y to the drawing's v, and back.
double Upright(TGPtr<TGDB> db, double delta)
{
    return GetDY(db, {}, {0, delta});
}

/// Sets the sweep that results in this length along a circle. The direction does not change.
void SweepFromLength(FernValues& values, double diameter)
{
    // Without a diameter no sweep can be derived, so the old one stays. For a diameter of 10 and a
    // length of 15.708, an angle of -90 becomes -180.
    if (diameter != 0)
        values[Value::angle] =
            std::copysign(ChordLengthToAngle(diameter, values[Value::otherLength]), values[Value::angle]);
}

double AtMostATurn(double sweep)
{
    // Limits instead of wrapping, so 400 becomes 360, not 40, and the sign survives.
    return std::clamp(sweep, -360., 360.);
}

} // namespace

// Two points

void FernTwoPtEdit::SetUpTwoPtsDXDY(const QString& title, aTwoPtDeltaType deltas)
{
    // Only the labels depend on `deltas`. Value::deltaX is the horizontal distance even when its
    // field says ΔZ.
    const std::vector rows{Labelled(Value::length, "Length:"), Labelled(Value::angle, "Angle:"),
                           Labelled(Value::deltaX, deltas == kDeltaXY ? "ΔX:" : "ΔZ:"),
                           Labelled(Value::deltaY, deltas == kDeltaZX ? "ΔX:" : "ΔY:")};
    // The drawing is captured by copy because the function runs later, when a field has changed.
    SetUp(title, rows, [db = DB()](FernValues& values, Value typed) {
        if (typed == Value::length || typed == Value::angle) {
            const TGPoint vector = RadialPt({}, values[Value::angle], values[Value::length]);
            values[Value::deltaX] = vector.h;
            values[Value::deltaY] = Upright(db, vector.v);
        } else {
            // The typed delta y must become the drawing's v first, since GetAngle works on drawing
            // coordinates. Deltas of 3 and 4 give a length of 5.
            const TGPoint vector(values[Value::deltaX], Upright(db, values[Value::deltaY]));
            values[Value::length] = LineLength(TGPoint(), vector);
            values[Value::angle] = GetAngle({}, vector);
        }
    });
}

void FernTwoPtEdit::ShowTwoPtsDXDY(const TGPoint& start, const TGPoint& end)
{
    Show({{Value::length, LineLength(start, end)},
          {Value::angle, DirectionOf(start, end)},
          {Value::deltaX, GetDX(start, end)},
          {Value::deltaY, GetDY(DB(), start, end)}});
}

bool FernTwoPtEdit::EditTwoPtsDXDY(TGPoint start, TGPoint end, TGPoint& result)
{
    // Edit below binds only the deltas, so length and angle must get their starting values here.
    ShowTwoPtsDXDY(start, end);
    const TGPoint offered(GetDX(start, end), GetDY(DB(), start, end));
    TGPoint deltas = offered;
    return Edit({{Value::deltaX, &deltas.h}, {Value::deltaY, &deltas.v}}, [&] {
        // Unchanged deltas return `end` itself, as adding them to `start` again could round
        // differently.
        result = deltas == offered ? end : start + TGPoint(deltas.h, Upright(DB(), deltas.v));
    });
}

// Arcs

/// The diameter is a value without a field.
void FernArcEdit::SetUpArc(const QString& title)
{
    // Value::length holds the diameter here, but the radius in SetUpRadArcAngCLgth, which
    // therefore doubles it.
    SetUp(title,
          {Labelled(Value::angle, "Arc Ang:", FernAngle::opening), Labelled(Value::otherLength, "Cir Lgth:")},
          [](FernValues& values, Value typed) {
              if (typed == Value::angle)
                  values[Value::otherLength] = CalcChordLength(values[Value::length], values[Value::angle]);
              else
                  SweepFromLength(values, values[Value::length]);
          });
}

void FernArcEdit::ShowArc(double angle, double length)
{
    Show({{Value::angle, angle}, {Value::otherLength, length}});
}

bool FernArcEdit::EditArc(const TGObject& arc, double& angle)
{
    // A plain minus would turn a sweep of 0 into -0, and copysign below would then make a typed 45
    // negative.
    const double offered = angle = 0 - GetArcAngle(arc); // never −0
    double diameter = arc.UnRtRect().Width();
    double length = CalcChordLength(diameter, angle);
    const bool accepted =
        Edit({{Value::angle, &angle}, {Value::otherLength, &length}, {Value::length, &diameter}});
    // A typed angle without a side keeps the arc's direction: if -90 was offered, 45 becomes -45.
    if (!WasTypedWithSide(Value::angle))
        angle = std::copysign(angle, offered);
    angle = AtMostATurn(angle);
    return accepted;
}

void FernExtArcEdit::SetUpRadArcAngCLgth(const QString& title)
{
    SetUp(title,
          {Labelled(Value::length, "Radius:"), Labelled(Value::angle, "Arc Ang:", FernAngle::opening),
           Labelled(Value::otherLength, "Cir Lgth:")},
          [](FernValues& values, Value typed) {
              // A new radius keeps the angle and changes the length. At 90 degrees, going from
              // radius 10 to 20 changes the length from 15.708 to 31.416.
              const double diameter = 2 * values[Value::length];
              if (typed == Value::otherLength)
                  SweepFromLength(values, diameter);
              else
                  values[Value::otherLength] = CalcChordLength(diameter, values[Value::angle]);
          });
}

void FernExtArcEdit::ShowRadArcAngCLgth(double radius, double sweep, double length)
{
    Show({{Value::length, radius}, {Value::angle, sweep}, {Value::otherLength, length}});
}

bool FernExtArcEdit::EditRadArcAngCLgth(double& radius, double& sweep, double& length)
{
    const bool accepted =
        Edit({{Value::length, &radius}, {Value::angle, &sweep}, {Value::otherLength, &length}});
    sweep = AtMostATurn(sweep);
    return accepted;
}

void FernArcChordEdit::SetUpArcChord(const QString& title)
{
    SetUp(title, {Labelled(Value::length, "Height:")});
}

bool FernArcChordEdit::EditArcChord(const TGObject&, const TGPoint& chordStart, const TGPoint& chordEnd,
                                    TGPoint& through)
{
    TGPoint typed = through;
    const bool accepted = EditHeight(*this, chordStart, chordEnd, typed);
    // Shifts the typed point along the chord and keeps its height. For a chord from (0, 0) to (10,
    // 0), the point (2, 3) has its foot at (2, 0) and the middle is (5, 0), so the result is (5,
    // 3).
    if (typed != through)
        through = typed + (CDMidPt(chordStart, chordEnd) - FernPerpendicularPt(typed, chordStart, chordEnd));
    return accepted;
}

// Scaling

/// The distance of the reference point is stored as the other length, which has no field.
void FernEditScale::SetUpFields(const QString& title, size_t count)
{
    std::vector rows{Labelled(Value::real, "Scale:"), Labelled(Value::length, "Length:"),
                     Labelled(Value::angle, "Angle:")};
    // Cuts the rows after `count`, which must be 1 to 3. Values that lose their field still take
    // part in the calculation.
    rows.resize(count);
    SetUp(title, std::move(rows), [](FernValues& values, Value typed) {
        // With a reference of 200, a scale of 150 gives the length 300, and a length of 50 gives
        // the scale 25. With a reference of 0 there is no ratio, and neither value follows the
        // other.
        const double reference = values[Value::otherLength];
        if (reference != 0 && typed == Value::real)
            values[Value::length] = reference * values[Value::real] / 100;
        else if (reference != 0 && typed == Value::length)
            values[Value::real] = 100 * values[Value::length] / reference;
    });
}

void FernEditScale::ShowScale(const TGPoint& base, const TGPoint& reference, const TGPoint& current)
{
    const double whole = LineLength(base, reference);
    const double length = LineLength(base, current);
    // Shows 100 percent if the reference lies on the base. If the current point lies there, it has
    // no direction, so the angle to the reference is shown.
    Show({{Value::real, whole != 0 ? 100 * length / whole : 100},
          {Value::length, length},
          {Value::otherLength, whole},
          {Value::angle, GetAngle(base, current != base ? current : reference)}});
}

bool FernEditScale::EditScale(const TGPoint& base, const TGPoint& reference, TGPoint& current)
{
    ShowScale(base, reference, current);
    // Uses the same fallback angle as ShowScale, so a length typed while the current point is on
    // the base leads towards the reference.
    const std::pair offered(LineLength(base, current), GetAngle(base, current != base ? current : reference));
    auto [length, angle] = offered;
    const bool accepted = EditLengthAngle(length, angle);
    // Leaves `current` exactly as it was if nothing changed, without a rounding trip through
    // length and angle.
    if (std::pair(length, angle) != offered)
        current = RadialPt(base, angle, length);
    return accepted;
}

// A complete circle

void AngleToCompleteCircleDups(double angle, short& copies)
{
    // The 0.006 accepts angles rounded to a few digits: 360 / 51.43 is 6.9998, which counts as 7
    // and gives 6 copies. An angle of 0 gives infinity, which fails the comparison below before
    // any cast to short.
    const double count = std::trunc(360 / std::abs(angle) + 0.006) - 1;
    copies = count <= kMostInACircle ? short(count) : 0;
}

void RoundOffCompleteCircleAngle(double& angle)
{
    // Zero would otherwise end up as a tiny angle through the upper limit below.
    if (angle == 0 || !std::isfinite(angle))
        return;
    // An angle of 50 fits 7.2 times, so it becomes 360 / 7, about 51.43. Angles beyond a full turn
    // give 0 steps, which the clamp raises to 1, so they become 360.
    const double steps = std::trunc(360 / std::abs(angle) + 1e-6); // an angle that already fits does not
                                                                   // change
    angle = std::copysign(360 / std::clamp(steps, 1.0, double(std::numeric_limits<short>::max())), angle);
}

namespace {

double NumberInCircle(double angle)
{
    // Works on its own copy of the angle and adds the original to the copies, so 50 gives 7. If
    // there are too many copies, the result is 1.
    short copies = 0;
    RoundOffCompleteCircleAngle(angle);
    AngleToCompleteCircleDups(angle, copies);
    return copies + 1;
}

} // namespace

void FernCompleteCircleEdit::SetUpAngleInt(const QString& title)
{
    SetUp(title, {Labelled(Value::angle, "Angle:", FernAngle::turn), Labelled(Value::whole, "Number:")},
          [](FernValues& values, Value typed) {
              // A number above the limit is not used; the other branch replaces it with the one
              // that fits the current angle. A number of 8 gives 45, or -45 if the angle was
              // negative.
              if (typed == Value::whole && values[Value::whole] <= kMostInACircle)
                  values[Value::angle] = std::copysign(360 / values[Value::whole], values[Value::angle]);
              else
                  values[Value::whole] = NumberInCircle(values[Value::angle]);
          });
}

void FernCompleteCircleEdit::ShowAngleInt(double angle, short number)
{
    Show({{Value::angle, angle}, {Value::whole, number}});
}

bool FernCompleteCircleEdit::EditAngleInt(double& angle)
{
    // Only feeds the field. A typed number reaches the caller through the angle that the coupling
    // derives from it.
    double number = NumberInCircle(angle);
    const bool accepted = Edit({{Value::angle, &angle}, {Value::whole, &number}});
    // A cancelled edit must return the original angle, even one that does not divide the circle
    // evenly.
    if (accepted)
        RoundOffCompleteCircleAngle(angle);
    return accepted;
}
