/*
 * Applies a shear matrix to objects. ShearObject() chooses the function for the kind and is called
 * again by ShearGroup() for each member. Objects made of points get their points transformed, and
 * rectangles become polygons first. Ovals and arcs stay elliptic: Sheared() calculates the new
 * half axes and their rotation. Kinds that ShearObject() doesn't list stay unchanged.
 */
#include "Tessagramdb/Operations/ShearObject.h"

#include "QuorCommon/Turns.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <optional>

using T = TGObjectType;

namespace {

/// Ovals and arcs that were not rotated stay so if the result is rotated by less than this.
constexpr double kSmallTilt = DegToRad(0.5);

/// An ellipse about the origin. `rotation` is the direction of the half axis `a`.
struct Ellipse
{
    double a;
    double b;
    double rotation;
};

/// Empty if the ellipse is flat before or after the shear.
std::optional<Ellipse> Sheared(const Ellipse& ellipse, const TGMatrix3x3& matrix)
{
    // The determinant is the factor by which areas change, so the product of the new half axes is
    // known in advance. The negated test also rejects NaN.
    const double product = std::abs(matrix.Determinant() * ellipse.a * ellipse.b);
    if (!(product > 0) || !std::isfinite(product))
        return {};

    // The transformed half axes define the new ellipse as p·h² + q·h·v + r·v² = product².
    TGPoint first(ellipse.a, 0), second(0, ellipse.b);
    for (TGPoint* axis : {&first, &second}) {
        axis->Rotate(ellipse.rotation);
        axis->DTransform(matrix);
    }
    // If the half axes of a unit circle become (1, 0) and (1, 1), then p = 1, q = -2 and r = 2.
    // This gives a rotation of atan(2) / 2, about 31.7 degrees, t = -2.236 and the half axes 1.618
    // and 0.618.
    const double p = first.v * first.v + second.v * second.v;
    const double q = -2 * (first.h * first.v + second.h * second.v);
    const double r = first.h * first.h + second.h * second.h;

    // If p equals r, the quotient would divide by zero: the axes are then at 45 degrees, or the
    // ellipse is a circle, for which any rotation is right.
    const double rotation = p != r ? std::atan(q / (p - r)) / 2 : q != 0 ? -kPi / 4 : -kPi / 6;
    const double t = (p - r) * std::cos(2 * rotation) + q * std::sin(2 * rotation);
    // Calculates the shorter half axis from the area, since a difference would be inexact for thin ellipses.
    const double longer = std::sqrt((p + r + std::abs(t)) / 2), shorter = product / longer;
    // A positive t means that the ellipse is narrower in the direction of `rotation`, so the
    // shorter half axis becomes `a`.
    return t > 0 ? Ellipse{shorter, longer, rotation} : Ellipse{longer, shorter, rotation};
}

TGMatrix3x3 PreferredShear()
{
    // Moves angles within 0.001 degrees of the given value to 45.0002 with the same sign. With
    // exactly -45 and 45 the matrix would only rotate and scale, and a circle would stay a circle,
    // without a definite direction of its axes.
    const auto offDiagonal = [](double angle, double degrees) {
        return NearlyEqual(RadToDeg(angle), degrees, 0.001) ? DegToRad(std::copysign(45.0002, degrees))
                                                            : angle;
    };
    const double x = offDiagonal(TGUserDefaults::ShearX(), -45),
                 y = offDiagonal(TGUserDefaults::ShearY(), 45);
    // With IsoShear the values for each axis form a unit vector, so lengths along the axes don't
    // change. Otherwise the diagonal stays 1, and an axis gets longer the more it tilts.
    if (TGUserDefaults::IsoShear())
        return {std::cos(y), -std::sin(y), -std::sin(x), std::cos(x), 0, 0};
    return {1, -std::tan(y), -std::tan(x), 1, 0, 0};
}

/// Changes the object to the rotated kind, unless it was not rotated before and still almost isn't.
void ShearElliptic(TGObject* object, const TGMatrix3x3& matrix, T turnedKind)
{
    const TGRect before = object->UnRtRect();
    std::optional<Ellipse> ellipse =
        Sheared({before.Width() / 2, before.Height() / 2, object->RotationAngle()}, matrix);
    if (!ellipse)
        return;
    // The end points must be read before the kind, the rotation and the rectangle change, since
    // they depend on these.
    TGPoint start, end;
    object->GetArcPoints(start, end);

    // An oval that would be tilted by 0.3 degrees stays a plain oval, and the tilt is dropped.
    if (object->ObjectType() == turnedKind || std::abs(ellipse->rotation) >= kSmallTilt) {
        object->SetObjectType(turnedKind);
        object->SetRotationAngle(ellipse->rotation);
    }
    // The ellipse was calculated about the origin, so the center is transformed separately.
    object->SetUnRtRect(TGRect(ShearTmpPoint(before.MidPt(), matrix), ellipse->a, ellipse->b));
    // ShearArc() passes rtArc even if the arc keeps its plain kind, so every arc continues here
    // and ovals are finished.
    if (turnedKind != T::rtArc)
        return;

    double startAngle;
    // Measures the transformed start point on the new ellipse, so the rectangle and the rotation
    // must already be set.
    GetArcAngle(ShearTmpPoint(start, matrix), object->UnRtRect(), object->RotationAngle(), startAngle);
    object->SetStartAngle(startAngle);
    // Arc angles are measured on the circle that is transformed to the ellipse, so the sweep doesn't change.
    if (matrix.Determinant() < 0)
        object->SetArcAngle(-object->ArcAngle());
}

void ShearGroup(TGObject* object, const TGMatrix3x3& matrix)
{
    if (object->ObjectType() == T::grp)
        object->SetSpecialGroupKind(TGGroupType::plain);
    for (TGObject& member : object->GroupList())
        ShearObject(&member, matrix);
    object->SetChanged();
}

} // namespace

TGPoint ShearTmpPoint(TGPoint point, const TGMatrix3x3& matrix)
{
    point.Transform(matrix);
    return point;
}

// Uses the shear from the preferences instead of a caller's matrix. If the ellipse is flat before
// or after the shear, the half axes stay as they are.
void ShearEllipse(double& a, double& b, double& tilt)
{
    const Ellipse before{a, b, -tilt};
    const Ellipse after = Sheared(before, PreferredShear()).value_or(before);
    a = after.a;
    b = after.b;
    tilt = after.rotation;
}

void ShearLine(TGObject* object, const TGMatrix3x3& matrix)
{
    constexpr int kPlacedByHand = 0;
    TGLine line = object->Line();
    line.Transform(matrix);
    object->SetLine(line);
    // The text moves with the line, and the new justification marks its position as set by hand.
    if (object->ObjectType() == T::dimLine) {
        object->SetTextCenterPt(ShearTmpPoint(object->TextRect().MidPt(), matrix));
        object->SetTextJustification(kPlacedByHand);
    }
}

void ShearRect(TGObject* object, const TGMatrix3x3& matrix)
{
    // A sheared rectangle is generally a parallelogram, which this kind can't represent. The
    // corners must be built while the object is still a rectangle.
    const TGPolygonRef corners = BuildObjectPoly(object, TGUserDefaults::PolyError());
    object->SetObjectType(T::poly);
    object->SetPolygonRef(corners);
    object->SetClosed(true);
    ShearPoly(object, matrix);
}

void ShearPoly(TGObject* object, const TGMatrix3x3& matrix)
{
    object->PolygonRef().Transform(matrix);
    // The points were changed in place and not through a setter, so the object has to be marked
    // explicitly.
    object->SetChanged();
}

void ShearPoint(TGObject* object, const TGMatrix3x3& matrix)
{
    object->SetDataPoint(ShearTmpPoint(object->DataPoint(), matrix));
}

void ShearVectors(TGObject* object, const TGMatrix3x3& matrix)
{
    for (TGPoint& point : object->VectorData().Points())
        point.Transform(matrix);
    object->SetChanged();
}

void ShearArc(TGObject* object, const TGMatrix3x3& matrix)
{
    ShearElliptic(object, matrix, T::rtArc);
}

void ShearOval(TGObject* object, const TGMatrix3x3& matrix)
{
    ShearElliptic(object, matrix, T::rOval);
}

void ShearRtOval(TGObject* object, const TGMatrix3x3& matrix)
{
    // Passing the object's own kind keeps it and stores the new rotation however small it is.
    ShearElliptic(object, matrix, object->ObjectType());
}

void ShearObject(TGObject* object, const TGMatrix3x3& matrix)
{
    switch (object->ObjectType()) {
    case T::line:
    case T::dimLine:
    case T::guideLine:
        return ShearLine(object, matrix);
    case T::rect:
        return ShearRect(object, matrix);
    case T::rtArc:
    case T::rOval:
        return ShearRtOval(object, matrix);
    case T::arc:
        return ShearArc(object, matrix);
    case T::oval:
        return ShearOval(object, matrix);
    case T::poly:
    case T::smooth:
    case T::bez:
        return ShearPoly(object, matrix);
    case T::grp:
    case T::xtnlGrp:
        return ShearGroup(object, matrix);
    case T::point:
        return ShearPoint(object, matrix);
    case T::vector:
        return ShearVectors(object, matrix);
    default:
        return;
    }
}
