/*
 * Draws the hatch inside an object's outline, either as families of parallel lines or as a pattern
 * that repeats in both directions. DisplayHatches draws into a graphics context: lines are clipped
 * to the outline and thinned out when they are too dense, while a pattern becomes a tile paint.
 * HatchObjectQD draws each line or repetition as an object of its own, without a clip. Both turn
 * the outline into a polygon first and take the pattern from Elements, which adapts colors and
 * pens on a copy.
 */
#include "Tessagramdb/Drawing/DrawHatch.h"

#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/WholeNumbers.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/DrawShapes.h"
#include "Tessagramdb/Geometry/FillScan.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>

using T = TGObjectType;

namespace {

constexpr double kSmallestElement = 0.25; // on screen

bool ImageHatches()
{
    return !IsHiddenHere(TGUserDefaults::HideHatches());
}

TGPolygonRef OutlineToHatch(const TGStrokeworks* env, const TGObject& object)
{
    return BuildObjectPoly(&object, 2 * CurveTolerance(env));
}

/// Changes all elements of a pattern, including those in groups.
template <typename Change>
void ChangeElements(const TGObject& group, const Change& change)
{
    // Elements are changed in place, so callers pass a copy to leave the hatch record's pattern as
    // it was. Groups themselves are not changed, only what they contain.
    for (TGObject& element : group.GroupList()) {
        if (element.WhatObjInSet(T::grp, T::xtnlGrp))
            ChangeElements(element, change);
        else
            change(element);
    }
}

/// Returns the elements of the hatch with its own color and line weight. `growth` is the factor by which the
/// pens will be scaled when they are drawn.
TGObject Elements(const TGHatchRecord& hatch, double growth)
{
    TGObject elements = hatch.HatchObject();
    // HatchObject passes the hatch's own pen scale as growth, which makes this 1. HatchObjectQD
    // passes 1, so a pen of 0.5 with a pen scale of 3 becomes 1.5 in the copy.
    const double penScale = hatch.PenScale() / growth;
    const bool changesPens = hatch.HatchHasLineWeight() || penScale != 1;
    if (elements.ObjectType() != T::grp || !(hatch.HatchHasColor() || changesPens))
        return elements;
    elements = elements.Copy();
    ChangeElements(elements, [&](TGObject& element) {
        if (hatch.HatchHasColor())
            element.SetPenColor(hatch.HatchColor());
        if (changesPens)
            element.SetLineWidth(hatch.HatchHasLineWeight() ? hatch.HatchLineWeight() / growth
                                                            : element.PenSize() * penScale);
    });
    return elements;
}

/// Some print settings use a single color for the whole hatch.
bool PrintsInOneColor(const TGStrokeworks* env)
{
    // Without an active drawing, or when drawing to the screen, the hatch keeps its colors.
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    const short handling = db ? db->PrintColorHandling() : 0;
    return (handling == 2 || handling == 3) && env->Context() && !env->Context()->DrawsToScreen();
}

TGObject InOneColor(const TGObject& elements, const TGSharedResource<TGColor>& color)
{
    if (elements.ObjectType() != T::grp)
        return elements;
    TGObject colored = elements.Copy();
    ChangeElements(colored, [&color](TGObject& element) {
        element.SetPenColor(color);
        element.SetFillColor(color);
    });
    return colored;
}

// Lines. Each line of the group represents a family of parallel lines with its direction. Their distance is
// its length.

/// Increases the spacing if the lines are too close to be distinguished. Fewer lines make the area equally
/// dark.
double SpacingToDraw(double spacing, double unitOnScreen)
{
    constexpr double kClosest = 1.0 / 64; // on screen
    // The factor is a whole number of at least 1. A spacing of 1 that measures 0.005 on screen
    // gives 0.0156 / 0.005 = 3.125, so the factor is 4 and the drawn spacing is 4.
    return spacing * std::max(1.0, std::ceil(kClosest / (spacing * unitOnScreen)));
}

// If `visible` is null, the lines are drawn at their exact spacing over the whole outline.
// Otherwise they are limited to the visible area and may be thinned out.
void DrawHatches(TGStrokeworks* env, const TGPolygonRef& outline, const TGHatchRecord& hatch,
                 const TGObject& elements, const TGRect* dirty, const TGRect* visible)
{
    if (elements.ObjectType() != T::grp)
        return;
    TGObject drawn(T::line);
    for (const TGObject& element : elements.GroupList()) {
        const TGLine line = element.Line();
        // The outline is turned until the lines of this family are horizontal, so that a scan by
        // rows finds the parts inside it. Each part is turned back before it is drawn.
        const TGMatrix3x3 toLevel = TGMatrix3x3().Rotate(-line.Angle());
        const TGMatrix3x3 back = TGMatrix3x3().Rotate(line.Angle());
        TGPolygonRef leveled = outline.Copy();
        leveled.Transform(toLevel);
        TGRect seen = visible ? *visible : TGRect();
        seen.Transform(toLevel);
        // A line just outside the visible area can still reach into it with its pen width.
        seen.Outset(element.PenSize() * env->PenScale());

        const double scale = hatch.AbsoluteScale(), spacing = line.Length() * scale;
        drawn.SetAttributeRef(element.AttributeRef());
        for (TGLine part :
             CalcScrnFillLines(leveled, visible ? SpacingToDraw(spacing, UnitOnScreen(env)) : spacing,
                               line.p1.h * scale, visible ? &seen : nullptr)) {
            part.p1.Transform(back);
            part.p2.Transform(back);
            drawn.SetLine(part);
            DrawItem(env, &drawn, dirty);
        }
    }
}

// Patterns

/// Returns one of nine points of a rectangle, counted row by row. Other codes mean the origin of the drawing.
TGPoint Anchor(const TGRect& bounds, long long code)
{
    if (code < 1 || code > 9)
        return {};
    // Code 5 gives (1, 1) in halves, the center, and code 6 gives (2, 1), the middle of the right
    // side.
    const TGPoint inHalves(double((code - 1) % 3), double((code - 1) / 3));
    return bounds.TopLeft() + bounds.Size() * inHalves / 2;
}

/// Returns a symbol instance whose transformation places the pattern on the object.
TGObject PlaceOfPattern(const TGObject& object, const TGHatchRecord& hatch)
{
    // The same anchor is taken in the pattern and in the object, so code 5 puts center on center.
    // With the drawing's origin as the anchor, neighboring objects with the same hatch continue
    // each other's pattern.
    TGSymbolDataRef pattern;
    pattern.SetOrigin(Anchor(hatch.HatchObject().Bounds(), object.HatchOrigin()));
    TGUserDataRef place;
    place.SetSymbolData(pattern);
    place.SetLocation(Anchor(object.Bounds(), object.HatchOrigin()));
    place.SetHScale(hatch.AbsoluteScale());
    place.SetVScale(hatch.AbsoluteScale());
    place.SetAngle(hatch.HatchAngle());
    TGObject instance(T::user);
    instance.SetUserData(place);
    return instance;
}

/// Returns false for patterns that can't be repeated: those without width or height, such as a single
/// horizontal line, and those without a scale.
bool CanRepeat(const TGHatchRecord& hatch)
{
    constexpr double kMostSize = 1e9;
    const TGPoint cell = hatch.HatchObject().Bounds().Size() * hatch.AbsoluteScale();
    // The cell size is a divisor in DrawPatternObjects, so a zero must not pass.
    return std::min(cell.h, cell.v) > 0 && std::max(cell.h, cell.v) < kMostSize &&
           std::isfinite(hatch.HatchAngle());
}

void FillWithPattern(TGStrokeworks* env, const TGObject& object, const TGPolygonRef& outline,
                     const TGHatchRecord& hatch, const TGObject& elements)
{
    Platform::GraphicsContext* const context = env->Context();
    if (!context || !CanRepeat(hatch))
        return;
    // In a symbol, the pattern is scaled with the symbol, but the pens that draw it are not.
    const QTransform& symbol = env->GeometryTransform();
    // The root of the determinant is the mean scale of the symbol: 2 by 8 gives 4. The negated
    // test below also stops on NaN, before anything is divided by growth.
    const double growth = std::sqrt(std::abs(symbol.determinant()));
    if (!(growth > 0))
        return;
    // Captures values instead of env, so that the paint can call it without depending on env's
    // lifetime.
    const auto drawTile = [elements, growth, scale = hatch.AbsoluteScale(), pens = env->PenScale(),
                           thin = env->SimulateThinLines(), black = env->BlackBackGround(),
                           screen = DrawsOnScreen(env),
                           penColor = env->PenColorOverideColor()](Platform::GraphicsContext& tile) {
        tile.SetDrawsToScreen(screen);
        const auto tileEnv = TGStrokeworks::Create(&tile, scale, true, 0.1);
        tileEnv->SetSimulateThinLines(thin);
        tileEnv->SetBlackBackGround(black);
        tileEnv->SetPenColorOverideColor(penColor);
        // Tile and cell are enlarged by growth and toBase shrinks them again, so the pattern keeps
        // its size. The pens are not enlarged here, so for them the shrinking by 1/4 cancels a
        // symbol's growth of 4.
        tileEnv->ConcatGeometryTransform(QTransform::fromScale(growth, growth));
        tileEnv->ScalePens(pens);
        const QScopedValueRollback renderingHatch(TGObject::kRenderingHatch, true);
        DrawItem(tileEnv.get(), &elements);
    };
    const QTransform toDrawing = TGSymbolTransformer::LocalTransform(PlaceOfPattern(object, hatch));
    // QTransform applies the left factor first: undo the growth, place the pattern on the object,
    // then apply the symbol and the context.
    const QTransform toBase =
        QTransform::fromScale(1 / growth, 1 / growth) * toDrawing * symbol * context->CTM();
    const TGRect cell = hatch.HatchObject().Bounds() * growth;
    context->SetFillPaint(Platform::Paint::Tile(cell, toBase, drawTile));
    env->BeginPath();
    env->FillPath(CreateAreaPath(outline));
}

void ScaleDash(TGObject& element, double scale)
{
    if (!element.Dash())
        return;
    // The dash may be shared with other elements, so a copy is scaled.
    TGDashedLine dash = *element.Dash();
    element.SetDash(TGSharedResource<TGDashedLine>(dash *= scale));
}

/// Draws each repetition of the pattern that intersects the outline's bounds, as separate objects.
void DrawPatternObjects(TGStrokeworks* env, const TGObject& object, const TGPolygonRef& outline,
                        const TGHatchRecord& hatch, TGObject elements)
{
    constexpr double kMostRepetitions = 100'000;
    if (!CanRepeat(hatch))
        return;
    const TGObject place = PlaceOfPattern(object, hatch);
    const TGRect cell = hatch.HatchObject().Bounds();
    // In pattern coordinates the cells are upright. If they are 10 wide from 0 and the outline
    // covers 25 to 48, first is 2.5 and last is 4.8, so columns 2 to 4 are drawn. For a rotated
    // pattern this rectangle is a bounding box, and some repetitions may miss the outline.
    const TGRect covered = TGSymbolTransformer::LocalTransform(place).inverted().mapRect(outline.Bounds());
    const TGPoint first = (covered.TopLeft() - cell.TopLeft()) / cell.Size();
    const TGPoint last = (covered.BottomRight() - cell.TopLeft()) / cell.Size();
    // The negated comparison also stops on NaN, before the loops use these bounds.
    if (!((last.h - first.h + 1) * (last.v - first.v + 1) <= kMostRepetitions)) {
        TGLogError("A hatch pattern is too small for its object");
        return;
    }
    elements = elements.Copy();
    ChangeElements(elements, [&](TGObject& element) { ScaleDash(element, hatch.AbsoluteScale()); });
    const TGPoint toPlace = CalcUserOffsetAmnt(nullptr, place);
    for (const qint64 row : WholeNumbers(std::floor(first.v), last.v))
        for (const qint64 column : WholeNumbers(std::floor(first.h), last.h)) {
            TGObject repetition = elements.Copy();
            // The offset is in unscaled pattern units: column 2, row 1 of a 10 by 5 cell adds (20,
            // 5). Each repetition needs its own copy, since transforming changes it.
            TransformUserItem(nullptr, place, repetition,
                              toPlace + cell.Size() * TGPoint(double(column), double(row)));
            DrawItem(env, &repetition);
        }
}

/// Returns the area that the context shows, in drawing coordinates.
TGRect VisibleArea(const TGStrokeworks* env)
{
    return env->GeometryTransform().inverted().mapRect(env->Context()->ClipBounds());
}

void HatchObject(TGStrokeworks* env, const TGObject& object, const TGRect* dirty)
{
    constexpr double kMostZoom = 64;
    const TGPolygonRef outline = OutlineToHatch(env, object);
    // Beyond the zoom limit no hatch appears. Fewer than three points enclose no area.
    if (!env->Context() || env->Zoom() > kMostZoom || outline.size() < 3)
        return;
    const TGHatchRecord& hatch = *object.Hatch();
    TGObject elements = Elements(hatch, hatch.PenScale());
    if (PrintsInOneColor(env))
        elements = InOneColor(elements, hatch.HatchColor());

    const StGraphicsState state(env);
    const QScopedValueRollback smallest(TGObject::kMinDrawSize, kSmallestElement);
    switch (hatch.HatchType()) {
    case TGHatchType::hatch: {
        // The clip has to be set before VisibleArea reads the clip bounds, so that lines away from
        // the outline are left out.
        env->AddPath(CreateAreaPath(outline));
        env->EOClip();
        const TGRect visible = VisibleArea(env);
        return DrawHatches(env, outline, hatch, elements, dirty, &visible);
    }
    case TGHatchType::vector:
        return FillWithPattern(env, object, outline, hatch, elements);
    default:
        TGLogError("Unknown hatchType: %d", int(hatch.HatchType()));
    }
}

/// Draws hatches that were converted to objects.
void DrawVectors(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    // Converted hatches follow the same preference as live ones.
    if (!ImageHatches() || !object->PenPattern())
        return;
    SetStrokeAttributes(env, object->AttributeRef());
    env->StrokeLineSegments(object->VectorData().Points());
}

const TGMethods vectors({T::vector}, [](TGMethodTable& table) { table.Draw = DrawVectors; });

} // namespace

void DisplayHatches(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    if (!object->Hatch() || !ImageHatches())
        return;
    if (object->FillAlpha() >= 1 || IsHiddenHere(TGUserDefaults::HideTransparency()))
        return HatchObject(env, *object, dirty);
    // A transparency layer keeps lines from being darker where they intersect.
    const StGraphicsState state(env);
    // Set before the layer begins, so that the alpha applies once to the finished hatch.
    env->SetAlpha(object->FillAlpha());
    env->BeginTransparencyLayer(object->PixelBounds(env));
    HatchObject(env, *object, dirty);
    env->EndTransparencyLayer();
}

// Does not check the preferences for hatches and transparency or the zoom limit, which
// DisplayHatches observes. The tolerance of the outline depends on env, so env is checked first.
void HatchObjectQD(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    if (!env) {
        TGLogError("NULL_PTR_CHECK ptr == nullptr");
        return;
    }
    const TGPolygonRef outline = OutlineToHatch(env, *object);
    if (!object->Hatch() || outline.size() < 3)
        return;
    const TGHatchRecord& hatch = *object->Hatch();
    const QScopedValueRollback smallest(TGObject::kMinDrawSize, kSmallestElement);
    switch (hatch.HatchType()) {
    case TGHatchType::hatch:
        return DrawHatches(env, outline, hatch, Elements(hatch, 1), dirty, nullptr);
    case TGHatchType::vector:
        return DrawPatternObjects(env, *object, outline, hatch, Elements(hatch, 1));
    default:
        TGLog("hatch.HatchType() unknown");
    }
}
