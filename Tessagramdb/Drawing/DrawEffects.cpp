/*
 * Draws gradients, shadows and translucent strokes around an object's own draw procedure, and
 * measures how far shadows reach. The drawing functions paint or set up their effect and then call
 * the procedure with a restyled copy of the object, so that no part is painted twice. Measuring
 * walks the object and its members for shadows and uses the same offset and blur as drawing, so
 * that both agree at a given zoom.
 */
#include "Tessagramdb/Drawing/DrawEffects.h"

#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/Gradient.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawShapes.h"
#include "Tessagramdb/Drawing/Restyled.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>

namespace {

/// Returns the offset on screen, where positive v is up.
TGPoint ShadowOffset(const TGShadow& shadow, double zoom)
{
    return shadow.Offset() * (zoom + 0.005);
}

/// Returns the blur radius. Shadows of large objects are not blurred, since that would be slow and hardly
/// visible.
double ShadowBlur(const TGShadow& shadow, double zoom)
{
    // The blur is not multiplied by the zoom, unlike the offset, so WithShadows has to divide it
    // to get drawing units.
    constexpr double kLeastZoomWithoutBlur = 16;
    return zoom >= kLeastZoomWithoutBlur ? 0 : shadow.Blur();
}

/// Calls the action for the shadow of the object and those of its members.
template <typename Action>
void ForShadows(const TGObject& object, const Action& action, int deepest = 16)
{
    using T = TGObjectType;
    if (object.Shadow())
        action(*object.Shadow());
    if (deepest == 0 || !object.WhatObjInSet(T::grp, T::xtnlGrp, T::user))
        return;
    const TGObjectList members = object.ObjectType() == T::user ? object.SymList() : object.GroupList();
    if (!members)
        return;
    // An object with a shadow has an infinite box in the list.
    const std::vector<TGObjectSequence::Box>& boxes = members.Sequence()->Boxes();
    // Members with any other box are passed over, so a list without shadows costs one comparison
    // per member.
    for (unsigned long place = 0; place < boxes.size(); ++place)
        if (boxes[place] == TGObjectSequence::Box::Everything())
            ForShadows(members[place], action, deepest - 1);
}

RGBColor MiddleColor(const std::vector<TGGradientColor>& colors)
{
    // Only the first and last colors count. The sums are formed as int, so 65535 and 1 give 32768
    // without overflowing 16 bits.
    if (colors.empty())
        return {};
    const RGBColor first = colors.front().ColorRGB(), last = colors.back().ColorRGB();
    const auto middle = [](int a, int b) { return quint16((a + b) / 2); };
    return {middle(first.red, last.red), middle(first.green, last.green), middle(first.blue, last.blue)};
}

/// Makes the gradient extend from one side of the outline to the other, in its own direction.
void SpanLinear(TGGradientData& gradient, const TGPolygonRef& outline)
{
    // Turning the outline makes the gradient's direction horizontal, so the bounds give its
    // extent. The two ends are then turned back around the same center. For a 4 by 2 rectangle and
    // a quarter turn, the line is 2 long. The caller still fills the outline, so a copy is turned.
    const TGPoint center = outline.Bounds().MidPt();
    TGPolygonRef turned = outline.Copy();
    turned.Rotate(gradient.Angle(), center);
    const TGRect extent = turned.Bounds();
    TGPoint start = extent.MidLeft(), end = extent.MidRight();
    start.Rotate(-gradient.Angle(), center);
    end.Rotate(-gradient.Angle(), center);
    gradient.SetStart(start);
    gradient.SetEnd(end);
}

/// Makes the gradient extend to the farthest corner.
void SpanRadial(TGGradientData& gradient, const TGRect& bounds)
{
    // Start and end are stored as fractions of the bounds. With bounds of 8 by 6 and an end at
    // (0.5, 0.5), every corner is 5 away, which becomes the end radius.
    const auto inBounds = [&](const TGPoint& place) { return bounds.TopLeft() + place * bounds.Size(); };
    const TGPoint end = inBounds(gradient.End());
    double farthest = 0;
    for (int corner = 0; corner < 4; ++corner)
        farthest = std::max(farthest, LineLength(end, bounds.GetPt(corner)));
    gradient.SetStart(inBounds(gradient.Start()));
    gradient.SetEnd(end);
    gradient.SetStartRadius(0);
    gradient.SetEndRadius(farthest);
}

void FillWithGradient(TGStrokeworks* env, const TGObject& object)
{
    const TGPolygonRef outline = BuildObjectPoly(&object, std::min(kOutlineTolerance, CurveTolerance(env)));
    TGGradientData gradient = object.Gradient()->GetGradientData();
    std::vector<TGGradientColor>& colors = gradient.Colors();
    if (outline.size() < 2 || colors.empty())
        return;
    // The stops are made to reach from 0 to 1: 0.2 and 0.7 become 0, 0.2, 0.7 and 1, with the
    // outer colors repeated.
    if (colors.front().Percent() > 0) {
        colors.insert(colors.begin(), colors.front());
        colors.front().SetPercent(0);
    }
    if (colors.back().Percent() < 1) {
        colors.push_back(colors.back());
        colors.back().SetPercent(1);
    }
    if (gradient.Type() == kLinearGradient)
        SpanLinear(gradient, outline);
    else
        SpanRadial(gradient, outline.Bounds());

    // The guard keeps the fill alpha from applying to the stroke, which the draw procedure adds
    // afterwards.
    const StGraphicsState state(env);
    if (object.FillAlpha() < 1)
        env->SetAlpha(object.FillAlpha());
    env->DrawGradient(CreateAreaPath(outline), gradient);
}

} // namespace

// The shadow must not be null. The settings stay in force until the graphics state is restored, so
// it has to be saved before this call.
void SetShadowAttributes(TGStrokeworks* env, const TGSharedResource<TGShadow>& shadow)
{
    const double zoom = env->Zoom();
    env->SetShadowWithColor(ShadowOffset(*shadow, zoom), ShadowBlur(*shadow, zoom), shadow->Color()->Color(),
                            shadow->Alpha());
}

void DrawGradientObject(TGStrokeworks* env, TGMethodTable::DrawProcedure draw, const TGObject* object,
                        const TGRect* dirty)
{
    TGAttributeRec attributes = object->Attributes();
    const TGRect bounds = object->Bounds();
    // The larger side decides, in drawing units and regardless of the zoom, so a long thin object
    // keeps its gradient.
    if (std::max(bounds.Width(), bounds.Height()) <= TGUserDefaults::GradientMinSize()) {
        attributes.SetFillPattern(kBlackPat());
        attributes.SetFillColor(
            TGSharedResource<TGColor>(TGColor(MiddleColor(object->Gradient()->GetGradientData().Colors()))));
    } else {
        FillWithGradient(env, *object);
        attributes.SetFillPattern(kNonePat());
    }
    const TGObject restyled = Restyled(*object, attributes);
    draw(env, &restyled, dirty);
}

void DrawArrowsAlpha(TGStrokeworks* env, TGMethodTable::DrawProcedure draw, const TGObject* object,
                     const TGSharedResource<TGShadow>& shadow)
{
    const bool opaque = IsHiddenHere(TGUserDefaults::HideTransparency());
    const TGRect area = object->PixelBounds(env);

    TGAttributeRec fill = object->Attributes();
    // The environment applies the alpha to each part, so the copies are opaque. Otherwise an alpha
    // of 0.5 would count twice and give 0.25.
    fill.SetPenAlpha(1);
    fill.SetFillAlpha(1);
    TGAttributeRec pen = fill;
    fill.SetPenPattern(kNonePat());
    // Otherwise a dimension would draw its text twice, since it also does so without a pen.
    fill.SetPenAlpha(0);
    // The hatch stays with the fill copy, so that it is drawn once.
    pen.SetFillPattern(kNonePat());
    pen.SetHatch(nullptr);

    const auto drawParts = [&] {
        env->SetAlpha(opaque ? 1 : object->FillAlpha());
        const TGObject filled = Restyled(*object, fill);
        if (filled.Gradient() && filled.FillPattern())
            DrawGradientObject(env, draw, &filled, nullptr);
        else
            draw(env, &filled, nullptr);

        // Stroke and end marks are drawn opaque into a layer, and the alpha set before it applies
        // to the layer as a whole.
        env->SetAlpha(opaque ? 1 : object->PenAlpha());
        env->BeginTransparencyLayer(area);
        const TGObject stroked = Restyled(*object, pen);
        draw(env, &stroked, nullptr);
        env->EndTransparencyLayer();
    };
    const StGraphicsState state(env);
    if (!shadow)
        return drawParts();
    // Fill and stroke cast one shadow together instead of one each.
    SetShadowAttributes(env, shadow);
    env->DrawAsOne(area, drawParts);
}

bool CastsShadow(const TGObject& object)
{
    bool casts = false;
    ForShadows(object, [&](const TGShadow&) { casts = true; });
    return casts;
}

TGRect WithShadows(const TGRect& area, const TGObject& object, double zoom)
{
    constexpr double kBlurReach = 1.5;
    TGRect all = area;
    ForShadows(object, [&](const TGShadow& shadow) {
        TGRect cast = area;
        // The offset has v up and the drawing has v down, hence the change of sign. Dividing by
        // the zoom gives drawing units: at zoom 2, a blur of 6 widens the area by 6 * 1.5 / 2 =
        // 4.5. Even a member's shadow starts from the whole area, so the result may be larger than
        // needed.
        cast.Offset(ShadowOffset(shadow, zoom) * TGPoint(1, -1) / zoom);
        cast.Outset(ShadowBlur(shadow, zoom) * kBlurReach / zoom);
        all |= cast;
    });
    return all;
}

TGRect InkedArea(TGPtr<TGDB> db, TGObjectTest objects, TGLayerFilter layers)
{
    TGRect area;
    for (TGObjectIterator each(db, false, objects, layers); each.Next();)
        if (const TGRect extents = each.Object()->Extents(); !extents.Null())
            area |= WithShadows(extents, *each.Object(), 1);
    return area;
}
