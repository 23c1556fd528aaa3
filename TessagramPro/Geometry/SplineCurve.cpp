/*
 * Turns the nodes of a path into a smooth Bezier curve, segment by segment. A segment runs from a
 * to d, with b and c as its control points, prevPt as the node before and n as the node after.
 * CalcSpline() measures the corner at d, then one of three methods picks the tangents and handle
 * lengths. Finish() hands the tangent, turn and sharpness found at d on to the next segment, for
 * which StepForward() makes d the new a. So segments must be computed in path order, with n set
 * after each step.
 */
#include "TessagramPro/Geometry/SplineCurve.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"

namespace {

/// Length of a quarter circle's handle, relative to its chord and to its radius.
constexpr double kOfChord = 0.390524;
constexpr double kOfRadius = 0.552285;

/// Turns of less than a degree count as straight.
constexpr double kLeastTurn = 1;
/// In degrees. Recognizes right angles and reversals anywhere in the drawing, despite rounding.
constexpr double kRounding = 1e-6;

double ArcHandle(double chord, double chordAngle, double tangent)
{
    const double inclination = IncludedAngle(tangent, chordAngle);
    // 45 degrees is the inclination of a quarter circle: with radius 100, its chord is 141.4 and
    // its handle 55.2. Steeper tangents get no longer handle than this.
    return inclination >= 45 ? kOfChord * chord : BezArcHandle(chord, inclination);
}

// Takes at most half the distance between the neighbors as radius: a chord of 100 and a neighbour
// of 60 give 30 * 0.552285 = 16.6.
double SqueezedHandle(double chord, double neighbour)
{
    return std::min(chord, neighbour / 2) * kOfRadius;
}

/// Whether a corner is acute. Both directions lead into the corner.
bool IsAcute(double before, double after)
{
    return IncludedAngle(before, after) < 90 - kRounding;
}

// Both directions start at a, so a next node on the far side of a from d differs by 180 and is a
// reversal.
aSplineDir TurnBetween(double angAD, double angAN)
{
    const double turn = GetDeltaAngle(angAD, angAN);
    if (std::abs(turn) < kLeastTurn)
        return kStraight;
    if (std::abs(turn) > 180 - kRounding)
        return kReverse;
    return turn < 0 ? kTurnRight : kTurnLeft;
}

/// Returns the direction of a path around a center, at the point that lies in the direction `outward` from
/// the center.
double Around(double outward, aSplineDir turn)
{
    return Zeroto360(turn == kTurnRight ? outward - 90 : outward + 90);
}

/// Finds the tangent at `point` to the circle through p, q and r.
bool CircleTangent(const TGPoint& p, const TGPoint& q, const TGPoint& r, const TGPoint& point,
                   aSplineDir turn, double& tangent)
{
    TGPoint centre;
    if (!Pt3CircleCtrRPt(p, q, r, centre))
        return false;
    // Not reached without a circle: tangent then keeps the fallback that the caller has put there.
    tangent = Around(GetAngle(centre, point), turn);
    return true;
}

} // namespace

void SplineBezPts(const aSplineRec& settings, TGPolygonRef path, bool closed)
{
    const long last = LastNodeIndex(path);
    if (last < 2 || settings.SplineType < kSkewSpline || settings.SplineType > kSimpSpline)
        return;
    const auto node = [&](long index) { return BezNodePt(path, true, index); };

    // For a closed spline, the last segment is computed first, only to find how the curve passes its first
    // node.
    aSpline spline(settings, closed);
    spline.SetNextLastPt(node(last - 2));
    spline.SetA(node(closed ? last - 1 : 0));
    spline.SetD(node(closed ? last : 1));
    spline.SetN(node(closed ? 1 : 2));
    spline.SetAA(path.GetPoint(0));
    spline.CalcSpline(kFirstSeg);

    const auto store = [&](long segment) {
        SetBezSegment(path, segment, spline.B(), spline.C(), spline.D());
    };
    SetStartBezPts(path, closed ? spline.D() : spline.AA(), closed ? spline.D() : spline.A());
    if (!closed)
        store(0);
    // With last = 4, an open path stores segment 0 above, 1 and 2 here, and 3 below. A closed one
    // stores 0 to 2 here, and its final segment takes node 1 as the next node.
    for (long next = closed ? 2 : 3; next <= last; ++next) {
        spline.StepForward();
        spline.SetN(node(next));
        spline.CalcSpline(kMidSeg);
        store(next - 2);
    }
    spline.StepForward();
    spline.SetN(node(1));
    spline.SetDD(path.GetPoint(path.LastIndex()));
    spline.CalcSpline(closed ? kMidSeg : kLastSeg);
    store(last - 1);
    SetEndBezPt(path, spline.DD());
    path.InvalBounds();
}

void aSpline::StepForward()
{
    prevPt = a;
    a = d;
    d = n;
}

void aSpline::CalcSpline(aPhase phase)
{
    const Corner corner = CornerAtD(phase);
    // A starting value for the cases that leave the tangent unchanged, such as a reversal in the
    // standard spline.
    if (phase == kFirstSeg)
        angD = corner.angAD;
    if (rec.SplineType == kSkewSpline)
        CalcSkewedSpline(phase, corner);
    else if (rec.SplineType == kStdSpline)
        CalcStdSpline(phase, corner);
    else if (rec.SplineType == kSimpSpline)
        CalcSimpSpline(phase, corner);
}

double aSpline::Corner::HalfWay() const
{
    // Both angles lead into d, so their bisector points out of the corner. Going right (0) and
    // then down, angND is 90, the bisector 45 and the tangent of this right turn 315.
    return Around(BisectAngle(angAD, angND), dir);
}

aSpline::Corner aSpline::CornerAtD(aPhase phase) const
{
    Corner corner{GetAngle(a, d), LineLength(a, d), 0, 0, 0, dir, false};
    // No node follows, so the curve is taken to go on turning as before, and the corner not to be
    // acute.
    if (phase == kLastSeg)
        return corner;
    corner.angAN = GetAngle(a, n);
    corner.lenAN = LineLength(a, n);
    corner.angND = GetAngle(n, d);
    corner.dir = TurnBetween(corner.angAD, corner.angAN);
    corner.acute = IsAcute(corner.angND, corner.angAD);
    return corner;
}

void aSpline::BeginAt(const Corner& corner)
{
    // Stands in for the Finish() of a segment before. An open spline has no node before a, so its
    // start is not sharp.
    sharp = closed && IsAcute(GetAngle(prevPt, a), GetAngle(d, a));
    dir = corner.dir;
}

void aSpline::CalcSplineB(aPhase phase, double handle)
{
    b = RadialPt(a, phase == kFirstSeg && rec.End1Changed ? GetAngle(aa, a) : angA, handle);
}

void aSpline::CalcSplineC(aPhase phase, double handle)
{
    // c lies behind d, hence the half turn. A placed dd puts c on the opposite side of d, in line
    // with both.
    c = RadialPt(d, phase == kLastSeg && rec.End2Changed ? GetAngle(dd, d) : angD + 180, handle);
}

void aSpline::Finish(aPhase phase, const Corner& corner)
{
    const auto finishEnd = [](qint32 effect, bool placed, const TGPoint& node, TGPoint& inner,
                              TGPoint& outer) {
        // Needs the final b or c, because a mirrored outer point is made from the inner one. A
        // placed outer point survives only with kMirrorEnd.
        if (effect == kCornerEnd)
            inner = node;
        if (effect != kMirrorEnd)
            outer = node;
        else if (!placed)
            MirrorPt(inner, node, outer);
    };
    if (phase == kFirstSeg)
        finishEnd(rec.EndEffect1, rec.End1Changed, a, b, aa);
    else if (phase == kLastSeg)
        finishEnd(rec.EndEffect2, rec.End2Changed, d, c, dd);
    else
        dd = d;

    // Must come last: until here, sharp, dir and angA still describe a.
    sharp = corner.acute;
    dir = corner.dir;
    angA = angD;
}

// The simple spline: its tangents bisect the corners.

void aSpline::CalcSimpSpline(aPhase phase, const Corner& corner)
{
    if (phase != kLastSeg)
        angD = CalcSimpTangent(corner);
    if (phase == kFirstSeg) {
        angA = BisectAngle(corner.angAD, corner.angND);
        BeginAt(corner);
    }
    const double h1 = CalcSimpSplineH1(corner);
    CalcSplineB(phase, h1);
    // The end has no corner of its own, so the curve arrives along the line from b, which must be
    // set by now.
    if (phase == kLastSeg)
        angD = GetAngle(b, d);
    CalcSplineC(phase, CalcSimpSplineH2(corner));
    // The start likewise aims at c, but keeps the length found with the provisional angA.
    if (phase == kFirstSeg && !rec.End1Changed)
        b = RadialPt(a, GetAngle(a, c), h1);
    Finish(phase, corner);
}

double aSpline::CalcSimpTangent(const Corner& corner) const
{
    if (corner.dir == kStraight)
        return corner.angAN;
    if (corner.Turns())
        return corner.HalfWay();
    // A reversal has no side of its own, so the tangent stands square to the segment, and the turn
    // at a picks the side.
    if (dir == kTurnLeft)
        return corner.angAD - 90;
    return dir == kTurnRight ? corner.angAD + 90 : angD;
}

double aSpline::CalcSimpSplineH1(const Corner& corner) const
{
    if (dir == kStraight)
        return corner.lenAD / 3;
    // The distance from prevPt to d was lenAN in the segment before, so both handles at a node get
    // the same limit.
    if (rec.SqzCnrs && sharp)
        return SqueezedHandle(corner.lenAD, LineLength(prevPt, d));
    return ArcHandle(corner.lenAD, corner.angAD, angA);
}

double aSpline::CalcSimpSplineH2(const Corner& corner) const
{
    if (corner.dir == kStraight)
        return corner.lenAD / 3;
    if (rec.SqzCnrs && corner.acute)
        return SqueezedHandle(corner.lenAD, corner.lenAN);
    return ArcHandle(corner.lenAD, corner.angAD, angD);
}

// The standard spline: its tangents are those of circles through three nodes, but bisect acute corners.

void aSpline::CalcStdSpline(aPhase phase, const Corner& corner)
{
    bool onCircle = false;
    if (phase != kLastSeg && corner.Turns() && corner.acute)
        angD = corner.HalfWay();
    else if (phase != kLastSeg && !corner.acute) {
        // Remains the tangent on a straight run, or if no circle is found.
        angD = corner.angAN;
        onCircle = corner.Turns() && CircleTangent(a, d, n, d, corner.dir, angD);
    }

    if (phase == kFirstSeg) {
        angA = corner.acute ? BisectAngle(corner.angAD, corner.angND) : angD;
        if (onCircle)
            CircleTangent(a, d, n, a, corner.dir, angA);
        BeginAt(corner);
    }
    const double h1 = CalcStdSplineH1(onCircle, corner);
    CalcSplineB(phase, h1);
    // Must follow CalcSplineB(), as the tangent after a sharp node may be taken from b.
    const bool endsOnCircle = phase == kLastSeg && CalcStdTangentAtLastNode(corner);
    CalcSplineC(phase, CalcStdSplineH2(endsOnCircle, corner));
    if (phase == kFirstSeg && corner.acute && !rec.End1Changed && !rec.SqzCnrs) {
        angA = GetAngle(a, c);
        b = RadialPt(a, angA, h1);
    }
    Finish(phase, corner);
}

bool aSpline::CalcStdTangentAtLastNode(const Corner& corner)
{
    if (sharp) {
        angD = rec.SqzCnrs ? GetAngle(a, CDMidPt(prevPt, d)) : GetAngle(b, d);
        return false;
    }
    angD = corner.angAD;
    return corner.Turns() && CircleTangent(prevPt, a, d, d, corner.dir, angD);
}

double aSpline::CalcStdSplineH1(bool onCircle, const Corner& corner) const
{
    return onCircle ? CalcSimpSplineH1(corner) : corner.lenAD / 3;
}

double aSpline::CalcStdSplineH2(bool onCircle, const Corner& corner) const
{
    return onCircle || (rec.SqzCnrs && corner.acute) ? CalcSimpSplineH2(corner) : corner.lenAD / 3;
}

// The skewed spline: its tangents are parallel to the chord between the neighboring nodes.

void aSpline::CalcSkewedSpline(aPhase phase, const Corner& corner)
{
    if (phase != kLastSeg)
        angD = corner.angAN;
    if (phase == kFirstSeg) {
        BeginAt(corner);
        // Without an acute turn, mirrors the tangent at d in the chord, for an even bow: with the
        // chord at 0 and angD at 30, angA is 330.
        angA = corner.acute && corner.Turns() ? BisectAngle(corner.angND, corner.angAD)
                                              : Zeroto360(2 * corner.angAD - angD);
    }
    const double h1 = CalcSkewedSplineH1(phase, corner);
    CalcSplineB(phase, h1);

    TGPoint cut;
    // CalcSkewedSplineH2() reads cut only under this same condition.
    if (sharp && GoesOnTurning(corner)) {
        cut = RadialPt(a, angA, LineLength(prevPt, d) / 2);
        if (phase == kLastSeg)
            angD = GetAngle(cut, d);
    } else if (phase == kLastSeg && !sharp) {
        angD = Zeroto360(2 * corner.angAD - angA);
    }
    // Kept for the next segment, where a sharp node gives both its handles the same length.
    savedHandle = CalcSkewedSplineH2(h1, corner, cut);
    CalcSplineC(phase, savedHandle);
    Finish(phase, corner);
}

double aSpline::CalcSkewedSplineH1(aPhase phase, const Corner& corner) const
{
    if (sharp && phase != kFirstSeg)
        return savedHandle;
    // Measures from a to the point that lies half of lenAN back from d along the tangent.
    if (!sharp && rec.SqzCnrs && corner.acute && GoesOnTurning(corner))
        return LineLength(a, RadialPt(d, angD + 180, corner.lenAN / 2)) * kOfRadius;
    return corner.dir == kStraight ? corner.lenAD / 3 : ArcHandle(corner.lenAD, corner.angAD, angA);
}

double aSpline::CalcSkewedSplineH2(double h1, const Corner& corner, const TGPoint& cut) const
{
    if (rec.SqzCnrs && corner.acute)
        return corner.lenAN / 2 * kOfRadius;
    if (rec.SqzCnrs && sharp && GoesOnTurning(corner))
        return LineLength(cut, d) * kOfRadius;
    return h1;
}
