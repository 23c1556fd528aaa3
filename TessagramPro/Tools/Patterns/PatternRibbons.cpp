// Stretches the copies of a linear pattern to fill the path, and bends them to follow it.

#include "TessagramPro/Tools/Patterns/BaseLinearPattern.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

// ChangePoints treats the kinds here that have neither a point list nor hatch points as two-point
// lines, so a kind added here may need a branch there too.
bool IsMadeOfPoints(const TGObject& object)
{
    return HasPointList(object) || object.WhatObjInSet(T::line, T::dimLine, T::vector);
}

/// Calls `lay` for the seed or its members, if they are of a kind that ribbons support.
void ForEachPart(const TGObject& seed, const std::function<void(const TGObject&)>& lay)
{
    // Groups are opened at any depth. A member of an unsupported kind is passed over silently, so
    // the ribbon lacks it.
    if (HasMembers(seed)) {
        for (const TGObject& member : seed.GroupList())
            if (!member.Deleted())
                ForEachPart(member, lay);
    } else if (IsMadeOfPoints(seed) || IsRectangle(seed) || IsElliptic(seed) ||
               seed.WhatObjInSet(T::bits, T::user, T::point, T::dimArc, T::kAdvText, T::toolText)) {
        lay(seed);
    }
}

/// Changes the points of a point object, or of an object made of points.
void ChangePoints(TGObject& object, const std::function<void(TGPoint&)>& change)
{
    const auto changed = [&](TGPoint point) { return change(point), point; };
    if (object.ObjectType() == T::point) {
        object.SetDataPoint(changed(object.DataPoint()));
    } else if (object.ObjectType() == T::vector) {
        for (long index = 0; index <= LastVectorIndex(object); ++index)
            SetHatchPt(changed(object.GetHatchPt(index)), index, object);
    } else if (HasPointList(object)) {
        // The points are changed directly, so the polygon's bounds must be invalidated by hand.
        std::ranges::for_each(object.PolygonRef().Points(), change);
        object.PolygonRef().InvalBounds();
    } else {
        object.SetLinePts(changed(object.Line().p1), changed(object.Line().p2));
    }
    object.SetChanged();
}

TGObject Flattened(const TGObject& object)
{
    TGObject polygon;
    ObjToPoly(&object, polygon, kOutlineTolerance);
    return polygon;
}

} // namespace

// On a line, where nothing bends

void BaseLinearPattern::RibbonOnLine(const TGObject& seed, TGPoint from, TGPoint to) const
{
    TGPoint first, step;
    double angle = 0;
    // One start, angle and step serve all parts, so the parts of a copy keep their places relative
    // to each other.
    CalcLinearPatDXDY(from, to, first, angle, step);
    ForEachPart(seed, [&](const TGObject& part) { RibbonObjOnLine(part, first, angle, step); });
}

void BaseLinearPattern::RibbonObjOnLine(const TGObject& part, TGPoint first, double angle, TGPoint step) const
{
    // Copies on a line differ only in position, so the model is stretched just once, before the
    // loop.
    TGObject model = part.Copy();
    StretchRibbonObj(model);
    for (int index = 0; index < mCount; ++index)
        RibbonAction(CopyAt(model, first + step * index, angle));
}

// On an arc

void BaseLinearPattern::RibbonOnArc(const TGObject& seed) const
{
    ForEachPart(seed, [this](const TGObject& part) {
        if (!LeftOutOfCurves(part))
            CanBend(part) ? RibbonObjOnArc(part) : StretchAndPatOnArc(part);
    });
}

void BaseLinearPattern::RibbonObjOnArc(const TGObject& part) const
{
    double first = 0, step = 0;
    GetArcPatAngles(first, step);
    BendCopies(part, [&](TGObject& copy, int index, TGPoint jiggle) {
        // The angle of the copy's origin, in degrees: with first 10 and step 15, the copy with
        // index 2 is at 40.
        const double angle = first + step * index;
        ChangePoints(copy, [&](TGPoint& point) { CalcArcRibbonPt(point, angle, jiggle.h, jiggle.v); });
    });
}

void BaseLinearPattern::StretchAndPatOnArc(const TGObject& part) const
{
    double first = 0, step = 0, middle = 0;
    GetArcPatAngles(first, step);
    const TGObject model = RigidForm(part, middle);
    for (int index = 0; index < mCount; ++index) {
        const double angle = first + step * index;
        // The rigid copy is placed and turned at its own middle instead of its origin. With angle
        // 40, middle 6 and 0.5 degrees per length, that is at 43. AngleAction still gets 40, the
        // angle of the origin.
        const double atMiddle = angle + middle * mDegreesPerLength;
        AngleAction(angle, CopyAt(model, RadialPt(mCentre, atMiddle, mRadius), DirectionOnArc(atMiddle)));
    }
}

/// Points above the seed's origin are placed on the left of the arc's direction, as on every path.
void BaseLinearPattern::CalcArcRibbonPt(TGPoint& point, double angle, double dh, double dv) const
{
    // The shift dv comes before the stretch, so it is mirrored along with the point; dh is added
    // after the stretch and keeps its length.
    point.v += dv;
    StretchPt(point);
    // With a negative mDegreesPerLength the arc runs the other way, so its left is towards the
    // center. At radius 50, v = 3 then gives 47 instead of 53.
    const double outward = mDegreesPerLength > 0 ? point.v : -point.v;
    point = RadialPt(mCentre, angle + (point.h + dh) * mDegreesPerLength, mRadius + outward);
}

// On a polygon

void BaseLinearPattern::RibbonOnPoly(const TGObject& seed) const
{
    ForEachPart(seed, [this](const TGObject& part) {
        if (!LeftOutOfCurves(part))
            CanBend(part) ? RibbonObjOnPoly(part) : StretchAndPatOnPoly(part);
    });
}

void BaseLinearPattern::RibbonObjOnPoly(const TGObject& part) const
{
    BendCopies(part, [this](TGObject& copy, int index, TGPoint jiggle) {
        const double length = mStart + mStep * index;
        if (copy.ObjectType() != T::bez)
            return ChangePoints(copy,
                                [&](TGPoint& point) { CalcPolyRibbonPt(point, length, jiggle.h, jiggle.v); });
        // A Bezier is bent by threes, as a node's two controls must turn with the node. Placed on
        // the path by their own h, they would lose their fixed offset from it.
        std::vector<TGPoint>& points = copy.PolygonRef().Points();
        for (size_t in = 0; in + 2 < points.size(); in += 3)
            CalcBezRibbonPt(points[in], points[in + 1], points[in + 2], length, jiggle.h, jiggle.v);
        copy.PolygonRef().InvalBounds();
        copy.SetChanged();
    });
}

void BaseLinearPattern::StretchAndPatOnPoly(const TGObject& part) const
{
    double middle = 0;
    const TGObject model = RigidForm(part, middle);
    for (int index = 0; index < mCount; ++index) {
        const double length = mStart + mStep * index;
        double angle = 0;
        TGPoint place;
        // RigidForm measures the middle after stretching, so it is already a distance along the
        // path and can be added to the length as it is.
        LengthToPoints(length + middle, angle, place);
        LengthAction(length, CopyAt(model, place, angle));
    }
}

void BaseLinearPattern::CalcPolyRibbonPt(TGPoint& point, double length, double dh, double dv) const
{
    // A plain point is bent as a node whose controls coincide with it; the bent controls are
    // thrown away.
    TGPoint in = point, out = point;
    CalcBezRibbonPt(in, point, out, length, dh, dv);
}

void BaseLinearPattern::CalcBezRibbonPt(TGPoint& in, TGPoint& node, TGPoint& out, double length, double dh,
                                        double dv) const
{
    // Must be read before the loop, which stretches the node itself.
    const double along = node.h * mStretch;
    double angle = 0;
    TGPoint onPath;
    LengthToPoints(length + along + dh, angle, onPath);
    for (TGPoint* point : {&in, &node, &out}) {
        point->v += dv;
        StretchPt(*point);
        // Puts the node at h = 0 and leaves each control at its offset from the node, ready to
        // rotate. With stretch 1.5, a node at h = 10 and a control at h = 8, `along` is 15 and the
        // control ends up at -3.
        point->h -= along;
        RotatePtAbout(*point, angle, {});
        *point += onPath;
    }
}

// How a part changes on an arc or a polygon

bool BaseLinearPattern::LeftOutOfCurves(const TGObject& part) const
{
    return part.ObjectType() == T::bits || (part.ObjectType() == T::point && mSpec.mOmitPoints);
}

bool BaseLinearPattern::CanBend(const TGObject& part) const
{
    // Bending a point just places it, so points don't depend on mFanDistort. Other parts that fail
    // this test are placed whole, through RigidForm.
    return part.ObjectType() == T::point ||
           (mSpec.mFanDistort && (IsMadeOfPoints(part) || IsRectangle(part)));
}

TGObject BaseLinearPattern::BendableForm(const TGObject& part) const
{
    // A rectangle becomes a polygon so that its corners can move separately. The next test sees
    // that polygon, so with mCurvedLine it becomes a Bezier as well.
    TGObject form = part.WhatObjInSet(T::rect, T::rtRect) ? Flattened(part) : part;
    if (form.ObjectType() == T::rrect || (mSpec.mCurvedLine && form.WhatObjInSet(T::line, T::poly))) {
        CurveToBezier(form, form);
        BezToBendBez(form);
    }
    return form;
}

/// Returns the stretched part, moved so that its center is at h = 0. Sets `middle` to the previous h.
TGObject BaseLinearPattern::RigidForm(const TGObject& part, double& middle) const
{
    TGObject form = part.ObjectType() == T::rrect ? Flattened(part) : part.Copy();
    StretchRibbonObj(form);
    middle = form.Bounds().MidPt().h;
    form.Offset(nullptr, {-middle, 0});
    return form;
}

void BaseLinearPattern::BendCopies(const TGObject& part, const Bend& bend) const
{
    const TGObject model = BendableForm(part);
    for (int index = 0; index < mCount; ++index) {
        TGPoint jiggle;
        // The jiggle is fetched anew for each copy of each part, so the parts of a group don't
        // share one. Points keep a jiggle of zero.
        if (model.ObjectType() != T::point)
            GetJiggleDelta(model.Bounds(), true, jiggle);
        TGObject copy = model.Copy();
        bend(copy, index, jiggle);
        RibbonAction(copy);
    }
}

void BaseLinearPattern::BezToBendBez(TGObject& path) const
{
    if (!mSpec.mCurvedLine)
        return;
    const TGPolygonRef points = path.PolygonRef();
    for (long segment = 0; segment <= LastSegmentIndex(points); ++segment) {
        TGPoint start, control1, control2, end;
        GetBezPts(points, segment, start, control1, control2, end);
        // Controls that lie on the ends make a segment straight, and bending would keep them
        // there. Moved to the thirds, such as 3 and 6 on a segment from 0 to 9, they turn with the
        // path, and the segment curves.
        if (control1 == start && control2 == end)
            SetBezSegment(points, segment, TPt(start, end, 1.0 / 3), TPt(start, end, 2.0 / 3), end);
    }
    MendOuterControls(path);
}

// Stretching

void BaseLinearPattern::StretchPt(TGPoint& point) const
{
    point.Scale(mStretch, mMirror ? -1 : 1);
}

void BaseLinearPattern::StretchRibbonObj(TGObject& object) const
{
    if (IsMadeOfPoints(object))
        return ChangePoints(object, [this](TGPoint& point) { StretchPt(point); });
    if (mStretch != 1) {
        // The center of an arc or a symbol isn't the center of its bounds.
        const TGPoint middle = object.Bounds().MidPt();
        ScaleTheObj(object, false, mStretch, 1, middle);
        // Scaling about the middle leaves the middle in place, but the stretch must count from h =
        // 0, as in StretchPt. With the middle at 10 and stretch 1.5, the offset is 5 and the
        // middle lands at 15.
        object.Offset(nullptr, {(mStretch - 1) * middle.h, 0});
    }
    object = Mirrored(object);
}
