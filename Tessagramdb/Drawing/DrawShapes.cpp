/*
 * Draws closed shapes and curves, and assigns a draw procedure to each of their object types
 * through the constants at the end of the unnamed namespace. A procedure passes a fill and a
 * stroke action to a shared routine, which sets the attributes, applies the rotation and keeps the
 * order of fill, hatch and pen. Paths and old pictures are first turned into temporary objects,
 * which then pass through the same routine as Bézier curves or rectangles.
 */
#include "Tessagramdb/Drawing/DrawShapes.h"

#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Drawing/DashedLines.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawHatch.h"
#include "Tessagramdb/Drawing/EndMarks.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

using T = TGObjectType;

namespace {

/// Rotates everything that is drawn during the lifetime of this object.
class StTurned
{
public:
    // The transform is saved even if the angle is 0, because the destructor restores it in either
    // case.
    StTurned(TGStrokeworks* env, const TGPoint& center, double angle)
        : mEnv(env), mSaved(env->GeometryTransform())
    {
        if (angle != 0)
            TurnAbout(env, center, angle);
    }
    ~StTurned() { mEnv->SetGeometryTransform(mSaved); }
    // A copy would restore the saved transform a second time, possibly in the middle of other
    // drawing.
    StTurned(const StTurned&) = delete;
    StTurned& operator=(const StTurned&) = delete;

private:
    TGStrokeworks* mEnv;
    QTransform mSaved;
};

/// Draws what all shapes have in common. `fill` and `stroke` must draw the outline with the current
/// attributes; they are rotated with the object. `stroke` is not called for dashed outlines.
template <typename Fill, typename Stroke>
void DrawShape(TGStrokeworks* env, const TGObject* object, Fill fill, Stroke stroke)
{
    // Fill and pen turn about the same point, the center of the unrotated rectangle, so they stay
    // aligned.
    const TGPoint center = object->UnRtRect().MidPt();
    const double angle = object->RotationAngle();
    if (object->FillPattern()) {
        SetFillAttributes(env, object->AttributeRef());
        // The rotation ends with this block. DisplayHatches() below receives the object itself and
        // is called with the original transform.
        const StTurned turned(env, center, angle);
        fill();
    }
    if (object->Hatch())
        DisplayHatches(env, object, nullptr);
    if (!object->PenPattern())
        return;
    SetStrokeAttributes(env, object->AttributeRef());
    // Dashes are handled before the pen is rotated: FrameDashedObj() also gets the whole object
    // and the original transform.
    if (DashIsVisible(object->Attributes()))
        return FrameDashedObj(env, *object);
    const StTurned turned(env, center, angle);
    stroke();
}

/// Draws the outline with its end marks. This changes the outline.
void StrokeWithMarks(TGStrokeworks* env, const TGObject* object, const TGPolygonRef& outline)
{
    // The marks must come first, since the stroke uses the points that ArrowsOnPoly() has changed.
    // Pass a copy or a calculated outline here, not the polygon of the object.
    ArrowsOnPoly(env, *object, outline);
    env->StrokePoly(outline);
}

void DrawRRect(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGRect rect = object->UnRtRect();
    DrawShape(
        env, object, [&] { env->FillRoundRect(rect, object->OvalRad()); },
        [&] { env->StrokeRoundRect(rect, object->OvalRad()); });
}

void DrawOval(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGRect rect = object->UnRtRect();
    DrawShape(
        env, object, [&] { env->FillOval(rect); }, [&] { env->StrokeOval(rect); });
}

void DrawSmooth(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGPolygonRef outline = SPoly(object->PolygonRef(), object->Closed(), CurveTolerance(env));
    // A single point has no line to draw, so fill, hatch and pen are all skipped.
    if (outline.size() < 2)
        return;
    // The stroke may change `outline`. The fill is not affected, because DrawShape() calls it
    // first.
    DrawShape(
        env, object, [&] { env->FillPoly(outline); },
        [&] { ShowsEndMarks(*object) ? StrokeWithMarks(env, object, outline) : env->StrokePoly(outline); });
}

/// Draws only the frame of an old picture, since its content can't be displayed.
void DrawOldPicture(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    // The temporary rectangle takes over all attributes, so a fill pattern or hatch of the picture
    // appears as well as the pen.
    TGObject frame(T::rect);
    frame.SetDataRect(object->Bounds());
    frame.SetAttributeRef(object->AttributeRef());
    DrawRect(env, &frame, dirty);
}

/// Returns an empty object if the path has too few nodes.
TGObject AsCurve(const TGPath& path, const TGAttributeRec& attributes)
{
    // If PathToObj() fails, the attributes are not set either. Callers test NotEmptyObject()
    // before they draw.
    TGObject curve;
    if (PathToObj(path, curve))
        curve.SetAttributes(attributes);
    return curve;
}

void FillCurves(TGStrokeworks* env, const std::vector<TGPolygonRef>& curves)
{
    // All curves are collected in one path and filled together. If they were filled one after
    // another, an inner contour would be painted over instead of leaving a hole.
    QPainterPath area;
    for (const TGPolygonRef& curve : curves)
        area.addPath(CreateBezierPath(curve, true));
    env->BeginPath();
    env->FillPath(area);
}

/// Returns a path of the outlines, which must not contain cuts.
QPainterPath PathOf(const std::vector<TGPolygonRef>& outlines)
{
    QPainterPath path;
    for (const TGPolygonRef& outline : outlines)
        path.addPath(CreatePolyPath(outline));
    return path;
}

/// Fills the path as a single curve, so that its holes remain open.
void FillPathObject(TGStrokeworks* env, const TGObject* object)
{
    // Without a pen pattern, DrawShape() returns after the fill and the hatch, so the empty stroke
    // action below is never called.
    TGAttributeRec inside = object->Attributes();
    inside.SetPenPattern(kNonePat());
    if (const TGObject whole = AsCurve(object->Path(), inside); whole.NotEmptyObject())
        DrawShape(
            env, &whole, [&] { FillCurves(env, CurvesWithoutCuts(whole.PolygonRef())); }, [] {});
}

/// Draws a path. Each contour is stroked separately.
void DrawPath(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    // Fill and hatch need all contours at once, but the pen needs them one by one. Therefore the
    // object is drawn in two passes, with the pen on top.
    if (object->FillPattern() || object->Hatch())
        FillPathObject(env, object);

    // The contours must not be filled or hatched again, as this would cover the holes that the
    // first pass left open.
    TGAttributeRec outline = object->Attributes();
    outline.SetFillPattern(kNonePat());
    outline.SetHatch(nullptr);
    const std::vector<TGPath> contours = Subpaths(object->Path());
    for (const TGPath& contour : contours) {
        // The addresses identify the first and last contour. Of three contours, the first can get
        // the start mark, the last the end mark and the middle one none; a single contour can get
        // both.
        outline.SetArrowAtStart(object->ArrowAtStart() && &contour == &contours.front());
        outline.SetArrowAtEnd(object->ArrowAtEnd() && &contour == &contours.back());
        if (const TGObject curve = AsCurve(contour, outline); curve.NotEmptyObject())
            DrawBez(env, &curve, dirty);
    }
}

// The procedure is a template argument, so that each instance is a plain function that takes just
// the table, as the constants below need it.
template <TGMethodTable::DrawProcedure procedure>
void DrawnBy(TGMethodTable& table)
{
    table.Draw = procedure;
}

const TGMethods rects({T::rect, T::rtRect}, DrawnBy<DrawRect>);
const TGMethods oldPictures({T::pict}, DrawnBy<DrawOldPicture>);
const TGMethods roundRects({T::rrect}, DrawnBy<DrawRRect>);
const TGMethods arcs({T::arc, T::rtArc}, DrawnBy<DrawArc>);
const TGMethods ovals({T::oval, T::rOval}, DrawnBy<DrawOval>);
const TGMethods polygons({T::poly}, DrawnBy<DrawPoly>);
const TGMethods smooths({T::smooth}, DrawnBy<DrawSmooth>);
const TGMethods beziers({T::bez}, DrawnBy<DrawBez>);
const TGMethods paths({T::kPath}, DrawnBy<DrawPath>);
// References set the Frame entry instead of Draw, again with DrawRect(), which has a special case
// for them.
const TGMethods references({T::kRef}, [](TGMethodTable& table) { table.Frame = DrawRect; });

} // namespace

void DrawRect(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    // References use their bounds, the other types their rectangle before rotation, which
    // DrawShape() then turns.
    const TGRect rect = object->ObjectType() == T::kRef ? object->Bounds() : object->UnRtRect();
    DrawShape(
        env, object, [&] { env->FillRect(rect); }, [&] { env->StrokeRect(rect); });
}

void DrawArc(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGRect ellipse = object->UnRtRect();
    const double start = object->StartAngle(), sweep = object->ArcAngle();
    // The fill is a pie slice: the arc, a line to the center and the closing line back to the
    // start. The pen draws just the arc, without the two radii.
    const auto fillSlice = [&] {
        QPainterPath slice = TGStrokeworks::CreateArcPath(ellipse, start, sweep);
        slice.lineTo(ellipse.MidPt());
        slice.closeSubpath();
        env->BeginPath();
        env->FillPath(slice);
    };
    DrawShape(env, object, fillSlice, [&] {
        // ArrowsOnArc() also strokes the arc, shortened for its marks, so the plain frame is drawn
        // only without marks.
        if (ShowsEndMarks(*object))
            ArrowsOnArc(env, *object);
        else
            DrawArcFrame(env, ellipse, start, sweep);
    });
}

void DrawPoly(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGPolygonRef polygon = object->PolygonRef();
    if (!polygon || polygon.size() == 0)
        return;
    // The outlines are calculated once and used by both fill and stroke, so a cut to a hole shows
    // in neither.
    const std::vector<TGPolygonRef> outlines = OutlinesWithoutCuts(polygon);
    const auto fill = [&] {
        env->BeginPath();
        env->FillPath(PathOf(outlines));
    };
    DrawShape(env, object, fill, [&] {
        // Marks need at least one segment for their direction. They also move points, so they work
        // on a copy and leave the object unchanged.
        if (ShowsEndMarks(*object) && polygon.size() > 1)
            return StrokeWithMarks(env, object, polygon.Copy());
        for (const TGPolygonRef& outline : outlines)
            env->StrokePoly(outline);
    });
}

void DrawBez(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGPolygonRef polygon = object->PolygonRef();
    const std::vector<TGPolygonRef> curves = CurvesWithoutCuts(polygon);
    DrawShape(
        env, object, [&] { FillCurves(env, curves); },
        [&] {
            // End marks are placed on polygon points, so the curve is converted to short lines
            // first. The tolerance is at most 0.15: a value of 0.5 becomes 0.15, while 0.05 is
            // kept.
            if (ShowsEndMarks(*object))
                StrokeWithMarks(env, object, BPoly(polygon, std::min(0.15, CurveTolerance(env))));
            else
                for (const TGPolygonRef& curve : curves)
                    env->StrokeBezier(curve);
        });
}

QPainterPath CreateAreaPath(const TGPolygonRef& outline)
{
    return PathOf(OutlinesWithoutCuts(outline));
}

// Sets neither pen nor rotation. In DrawArc(), DrawShape() has done both before the stroke begins.
void DrawArcFrame(TGStrokeworks* env, const TGRect& ellipse, double start, double sweep)
{
    env->StrokeArc(ellipse, start, sweep);
}
