/*
 * Draws the marks at the ends of lines and arcs, and adjusts the ends so that the stroke meets
 * them. A mark is placed at the tip and turned along the segment, then the tip moves to where the
 * stroke starts. Arcs use the same code with a chord as the segment, and convert the moved tip
 * back to an angle. Marks have to be drawn before the stroke, since the stroke uses the adjusted
 * ends.
 */
#include "Tessagramdb/Drawing/EndMarks.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawShapes.h"
#include "Tessagramdb/Object/TGObject.h"

using Mark = TGSharedResource<TGLineEndType>;

namespace {

// Returns null both if the mark is switched off and if it has no line end type, so callers need a
// single test.
Mark MarkAtStart(const TGAttributeRec& attributes)
{
    return attributes.ArrowAtStart() ? attributes.Arrow1() : nullptr;
}

Mark MarkAtEnd(const TGAttributeRec& attributes)
{
    return attributes.ArrowAtEnd() ? attributes.Arrow2() : nullptr;
}

bool IsSlash(const Mark& mark)
{
    // A missing mark counts as a slash, since neither needs room along the line.
    return !mark || mark->EndType() == TGArrowType::slash;
}

/// Returns the length of the mark along the line.
double Extent(const Mark& mark)
{
    return mark ? mark->Location().h : 0;
}

// The mark must not be null. The size limit applies to the screen only; other output shows even
// tiny marks.
bool LargeEnough(const TGStrokeworks* env, const Mark& mark)
{
    return !DrawsOnScreen(env) || mark->Location().Length() * UnitOnScreen(env) > TGObject::kMinDrawSize;
}

/// Draws the mark at `tip`, for a line that runs from there toward `other`. Moves `tip` to where the stroke
/// must start.
void DrawMark(TGStrokeworks* env, TGPoint& tip, const TGPoint& other, const TGLineEndType& mark,
              double penSize)
{
    const double angle = ArcTan(other, tip);
    const bool stroked = mark.EndType() == TGArrowType::slash || !mark.IsFilled();
    // A thick mark adds 1 to the pen width, so 2 becomes 3.
    if (stroked)
        env->SetLineWidth(penSize + mark.IsThick());
    // QTransform applies the last operation first: the mark turns about its own origin, then moves
    // to the tip.
    const QTransform place = QTransform::fromTranslate(tip.h, tip.v).rotateRadians(angle);
    env->BeginPath();
    env->DrawPath(place.map(mark.GetPath()), stroked ? Platform::PathMode::Stroke : Platform::PathMode::Fill);

    TGPoint moved;
    if (mark.EndType() == TGArrowType::arrow && mark.IsFilled())
        moved = mark.FillAnchorPt();
    else if (mark.EndType() == TGArrowType::slash)
        moved.h = -std::max(gDimSettings.ExLen(), 0.0);
    moved.Rotate(angle);
    tip += moved;
}

} // namespace

bool ShowsEndMarks(const TGObject& object)
{
    return !object.Closed() && (object.ArrowAtStart() || object.ArrowAtEnd());
}

bool HasRoomForEndMarks(const TGAttributeRec& attributes, double length)
{
    const Mark atStart = MarkAtStart(attributes), atEnd = MarkAtEnd(attributes);
    // Two slashes fit on a line of any length. Otherwise the line must be longer than both marks:
    // with extents of 6 and 4, a length of 10 is too short and 10.5 is enough.
    return (IsSlash(atStart) && IsSlash(atEnd)) || length > Extent(atStart) + Extent(atEnd);
}

void EndMarksOnLine(TGStrokeworks* env, TGPoint& start, TGPoint& end, TGObjectType type,
                    const TGSharedResource<TGAttributeRec>& attributes)
{
    const Mark atStart = MarkAtStart(*attributes), atEnd = MarkAtEnd(*attributes);
    // The start mark, if there is one, decides for both ends. On an early return the ends are
    // unchanged, so the caller strokes the full segment.
    if ((!atStart && !atEnd) || !LargeEnough(env, atStart ? atStart : atEnd))
        return;
    if (type == TGObjectType::line && !HasRoomForEndMarks(*attributes, LineLength(start, end)))
        return;

    const StGraphicsState state(env);
    SetFillAsStroke(env, attributes);
    const double penSize = PenSizeToDraw(env, *attributes);
    // DrawMark() moves `start`, but the end mark must still point along the original segment.
    const TGPoint from = start, to = end;
    if (atStart)
        DrawMark(env, start, to, *atStart, penSize);
    if (atEnd)
        DrawMark(env, end, from, *atEnd, penSize);
}

// Arcs. Angles are those of arcs: 0 at the top, growing clockwise.

namespace {

TGPoint PointAt(const TGRect& ellipse, double angle)
{
    // GetArcPt() gets the angle a quarter turn less, so that 0 is at the top.
    return GetArcPt(ellipse, angle - kPi / 2, 0);
}

/// Returns the clockwise direction of the tangent.
double TangentAngle(const TGRect& ellipse, double angle)
{
    // At angle 0 this returns 0, to the right; at a quarter turn it returns kPi / 2, downward.
    return std::atan2(ellipse.Height() * std::sin(angle), ellipse.Width() * std::cos(angle));
}

TGSharedResource<TGAttributeRec> WithMarks(const TGAttributeRec& attributes, bool atStart, bool atEnd)
{
    TGAttributeRec changed = attributes;
    changed.SetArrowAtStart(atStart);
    changed.SetArrowAtEnd(atEnd);
    return TGSharedResource<TGAttributeRec>(changed);
}

} // namespace

double FindArrowLength(const TGAttributeRec& attributes)
{
    // One mark is measured, the start mark first. Without a mark, half the pen size remains.
    double length = 0;
    if (attributes.ArrowAtStart() && attributes.Arrow1())
        length = attributes.Arrow1()->Location().Length();
    else if (attributes.ArrowAtEnd() && attributes.Arrow2())
        length = attributes.Arrow2()->Location().Length();
    return length + attributes.HalfPenSize();
}

void DrawArcArrow(TGStrokeworks* env, const TGAttributeRec& attributes, const TGRect& ellipse, double angle,
                  bool reversed, double& sweep)
{
    MakeAnglePositive(angle);
    const double direction = TangentAngle(ellipse, angle) + (reversed ? kPi : 0);
    TGPoint tip = PointAt(ellipse, angle);
    // The mark is on a chord of the arc, so that it follows the curve.
    const TGPoint along =
        tip + TGPoint(std::cos(direction), std::sin(direction)) * FindArrowLength(attributes);
    // `along` lies on the tangent, beside the curve. Its angle brings it back onto the ellipse.
    TGPoint other = PointAt(ellipse, FPtToFAngle(ellipse, along));

    // EndMarksOnLine() expects the start mark at its first point and the end mark at its second,
    // so the order of the points depends on the mark.
    if (attributes.ArrowAtStart())
        EndMarksOnLine(env, tip, other, TGObjectType::arc, WithMarks(attributes, true, false));
    else
        EndMarksOnLine(env, other, tip, TGObjectType::arc, WithMarks(attributes, false, true));
    // The result is signed and takes the short way around: from 0.1 to 6.2 the difference of 6.1
    // becomes about -0.18.
    sweep = ReducePeriod(FPtToFAngle(ellipse, tip) - angle, -kPi, kPi);
}

void ArrowsOnArc(TGStrokeworks* env, const TGObject& arc)
{
    const TGAttributeRec& attributes = arc.Attributes();
    const TGRect ellipse = arc.UnRtRect();
    const double whole = arc.ArcAngle();
    double start = arc.StartAngle(), sweep = whole;
    // An ellipse without height or an arc without sweep has no usable direction, so it gets no
    // marks.
    if (ellipse.Height() * whole != 0) {
        double covered = 0;
        if (attributes.ArrowAtStart() && attributes.Arrow1()) {
            DrawArcArrow(env, *WithMarks(attributes, true, false), ellipse, start, whole < 0, covered);
            start += covered;
            sweep -= covered;
        }
        // With start 1 and sweep 2, a start mark covering 0.2 gives start 1.2 and sweep 1.8. The
        // end mark looks back into the arc, so it returns -0.2 and the sweep becomes 1.6.
        if (attributes.ArrowAtEnd() && attributes.Arrow2()) {
            DrawArcArrow(env, *WithMarks(attributes, false, true), ellipse, start + sweep, whole >= 0,
                         covered);
            sweep += covered;
        }
    }
    // The sweep changes its sign if the marks overlap: 0.3 less 0.2 at both ends is -0.1, and no
    // stroke is drawn.
    const bool marksCoverAll = sweep * whole < 0;
    if (!marksCoverAll)
        DrawArcFrame(env, ellipse, start, sweep);
}
