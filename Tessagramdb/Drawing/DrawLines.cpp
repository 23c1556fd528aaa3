/*
 * Supplies the drawing procedures for lines, dimensions, guide lines and points, which are entered
 * into the method tables by the constants at the end and reached from there through DrawProc().
 * Each procedure sets its own pen before it strokes, and none of them tests the dirty rectangle,
 * which is left to the caller. Lines and points can be drawn by several threads at once, each with
 * its own env, so their procedures must not change shared data.
 */
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/DashedLines.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawDimText.h"
#include "Tessagramdb/Drawing/DrawShapes.h"
#include "Tessagramdb/Drawing/EndMarks.h"
#include "Tessagramdb/Drawing/Restyled.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>

using T = TGObjectType;

// Lines, dimensions and points.

namespace {

/// Draws a line with end marks and dashes. The caller must have set the pen.
void DrawStdLine(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes, TGPoint start,
                 TGPoint end)
{
    if (attributes->ArrowAtStart() || attributes->ArrowAtEnd())
        EndMarksOnLine(env, start, end, T::line, attributes);
    // The dash is dereferenced here, so DashIsVisible() must be false for attributes without one.
    if (DashIsVisible(*attributes))
        DashLine(env, *attributes, start, end, *attributes->Dash());
    else
        env->StrokeLine(start, end);
}

void DrawLine(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    // Without a pen the end marks are left out as well.
    if (!object->PenPattern())
        return;
    SetStrokeAttributes(env, object->AttributeRef());
    const TGLine line = object->Line();
    DrawStdLine(env, object->AttributeRef(), line.p1, line.p2);
}

/// Draws the arrows outside the measured length, which point at its ends.
void DrawStubs(TGStrokeworks* env, const TGObject& dimension)
{
    const double length = gDimSettings.OSLen();
    const TGLine line = dimension.Line();
    TGAttributeRec attributes = dimension.Attributes();
    // Each stub runs towards the measured end and has its only arrow there, whatever the object's
    // own settings are. For a line from 0 to 10 and a length of 4, the stubs run from -4 to 0 and
    // from 14 to 10.
    attributes.SetArrowAtStart(false);
    attributes.SetArrowAtEnd(true);
    const TGSharedResource<TGAttributeRec> stub(attributes);
    DrawStdLine(env, stub, line.CalcPtFromEnd(-length, true), line.p1);
    DrawStdLine(env, stub, line.CalcPtFromEnd(-length, false), line.p2);
}

void DrawDimLine(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    constexpr double kLeastReadableSize = 3;
    // DrawLine() sets the pen itself, but DrawStubs() and the box below rely on this call.
    SetStrokeAttributes(env, object->AttributeRef());
    if (object->DimFlag(TGDimensionDataRef::arrowsInside))
        DrawLine(env, object, dirty);
    else if (object->PenPattern())
        DrawStubs(env, *object);

    const double angle = GetDimTextAngle(object->DimFlags(), object->Line());
    // On screen, text of size 2 becomes a rotated box, while text of size 3 is drawn. Elsewhere
    // the text is always drawn.
    if (object->TextSize() >= kLeastReadableSize || !DrawsOnScreen(env))
        DrawDimText(env, object, angle);
    else if (object->PenAlpha() > 0)
        StrokeRotBox(env, object->TextRect(), angle);
}

void DrawDimArc(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    TGAttributeRec attributes = object->Attributes();
    // DrawArc() would also paint the fill, so it gets a copy without one. The text is drawn from
    // the original object.
    attributes.SetFillPattern(kNonePat());
    const TGObject arc = Restyled(*object, attributes);
    DrawArc(env, &arc, dirty);
    const bool turned = object->DimFlag(TGDimensionDataRef::rotatedText);
    DrawDimText(env, object, turned ? FindDATextAngle(*object) : 0);
}

void DrawGuideLine(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    env->SetStrokeColor(TGUserDefaults::GuidelineColor());
    // One pixel at any zoom: at zoom 4 the width is 0.25 units. The object's own attributes are
    // not used.
    env->SetLineWidth(1 / env->Zoom());
    env->SetLineCap(Platform::PenCap::Round);
    env->StrokeLine(object->Line().p1, object->Line().p2);
}

// The numbers run from 1 to 7 and are compared directly with PointStyle(), so the order must not
// change.
enum PointStyle : TGPointStyle {
    kPlus = 1,
    kCross,
    kSquare,
    kCircle,
    kDiamond,
    kPlusAndCircle,
    kCrossAndCircle ///< also used for all other numbers
};

QPainterPath PointMarker(TGPointStyle style, const TGRect& square, const TGRect& innerSquare)
{
    QPainterPath path;
    const auto line = [&](const TGPoint& from, const TGPoint& to) {
        // Starting a new subpath keeps the two strokes of a plus or cross from being joined.
        path.moveTo(from);
        path.lineTo(to);
    };
    switch (style) {
    case kSquare:
        path.addRect(square);
        return path;
    case kCircle:
        path.addEllipse(square);
        return path;
    case kDiamond:
        path.addPolygon(
            QPolygonF({square.TopMid(), square.MidLeft(), square.BottomMid(), square.MidRight()}));
        // addPolygon() leaves the outline open, so the side from the right corner to the top would
        // be missing.
        path.closeSubpath();
        return path;
    case kPlus:
    case kPlusAndCircle:
        line(square.TopMid(), square.BottomMid());
        line(square.MidLeft(), square.MidRight());
        break;
    // Handles kCross, kCrossAndCircle and unknown numbers such as 0. Of these, only kCross gets no
    // circle below.
    default:
        line(square.TopRight(), square.BottomLeft());
        line(square.TopLeft(), square.BottomRight());
    }
    if (style != kPlus && style != kCross)
        path.addEllipse(innerSquare);
    return path;
}

void DrawPoint(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    if (!object->PenPattern() || (Printing() && !PrintingPoints()))
        return;
    const double closeness = std::max(env->Zoom(), 1.0);
    SetStrokeAttributes(env, object->AttributeRef());
    // Must follow SetStrokeAttributes(), whose line width it replaces. At zoom 4 the width is 0.25
    // units, or one pixel; below zoom 1 it stays at 1 unit, so markers get thinner on screen.
    env->SetLineWidth(1 / closeness);

    const double unit = TGUserDefaults::ScalePoints() ? 1 : 1 / closeness;
    const auto square = [&](double size) {
        // Size 10 at zoom 4 without scaling gives half = 10 / 2 * 0.25 = 1.25, and 1 for the inner
        // square of size 8. A point of size 1 has an inner size of -1, which becomes 0.
        const double half = std::max(size, 0.0) / 2 * unit;
        return TGRect(object->DataPoint(), half, half);
    };
    const double size = double(object->PointSize());
    env->BeginPath();
    env->DrawPath(PointMarker(object->PointStyle(), square(size), square(size - 2)),
                  Platform::PathMode::Stroke);
}

template <TGMethodTable::DrawProcedure procedure>
void DrawnBy(TGMethodTable& table)
{
    // Only this entry is set, and the rest of the table is left alone.
    table.Draw = procedure;
}

// Nothing here refers to these constants again. Constructing them registers the procedures, so
// they must stay even though they look unused.
const TGMethods lines({T::line}, DrawnBy<DrawLine>);
const TGMethods dimLines({T::dimLine}, DrawnBy<DrawDimLine>);
const TGMethods dimArcs({T::dimArc}, DrawnBy<DrawDimArc>);
const TGMethods guideLines({T::guideLine}, DrawnBy<DrawGuideLine>);
const TGMethods points({T::point}, DrawnBy<DrawPoint>);

} // namespace
