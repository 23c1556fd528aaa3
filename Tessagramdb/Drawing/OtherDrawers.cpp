/*
 * Draws objects by other routes than their usual one: as polygons, with fill and pen apart, member
 * by member, or as a pale box in place of text. Where a different shape or look is needed, a
 * temporary object is made and passed on to DrawItem() or DrawPoly(), so the object in the drawing
 * stays as it is.
 */
#include "Tessagramdb/Drawing/OtherDrawers.h"

#include "BMUtilities/SystemExtensions.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/DrawShapes.h"
#include "Tessagramdb/Drawing/Restyled.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Text/TextObjects.h"

namespace {

TGObject PolygonOnScreen(const TGStrokeworks* env, const TGObject& object)
{
    constexpr double kHalfAPixel = 0.5;
    // The tolerance shrinks as the zoom grows, from 0.5 at zoom 1 to 0.125 at zoom 4, so it
    // remains half a pixel on screen.
    return ObjectToPoly(object, kHalfAPixel / env->Zoom());
}

} // namespace

void DrawObjAsPoly(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    if (const TGObject polygon = PolygonOnScreen(env, *object); polygon.ObjectType() == TGObjectType::poly)
        DrawPoly(env, &polygon, dirty);
}

void DrawAsSmashedPoly(TGStrokeworks* env, const TGObject* object, bool withFill)
{
    const TGObject polygon = PolygonOnScreen(env, *object);
    const auto draw = [&](const TGAttributeRec& look) {
        const TGObject restyled = Restyled(polygon, look);
        DrawItem(env, &restyled, nullptr);
    };
    TGAttributeRec look = object->Attributes();
    look.SetShadow(nullptr);
    look.SetLiveArea(nullptr);
    if (!withFill) {
        look.SetArrowAtStart(false);
        look.SetArrowAtEnd(false);
        return draw(look);
    }
    // The fill is drawn first, since it would otherwise cover the inner half of the outline.
    // Hatching belongs to the fill pass, and each pass is skipped if the object lacks that
    // pattern.
    TGAttributeRec fill = look;
    fill.SetPenPattern(kNonePat());
    look.SetFillPattern(kNonePat());
    look.SetHatch(nullptr);
    if (object->FillPattern())
        draw(fill);
    if (object->PenPattern())
        draw(look);
}

void DrawGroupWallFlood(TGStrokeworks* env, const TGObject* group, const TGRect* dirty)
{
    if (DimensionOrLeaderGrp(*group))
        return;
    // The abort test comes before each member, so a large group can be interrupted.
    for (TGListIterator members(group->GroupList(), false, &TGObject::SelectedObjectTest);
         members.Next() && !Aborted();)
        DrawItem(env, members.Object(), dirty);
}

void DrawUserObj_(TGStrokeworks* env, const TGObject* instance, const TGRect* dirty)
{
    const TGPoint offset = CalcUserOffsetAmnt(nullptr, *instance);
    const bool isMirrored = instance->UserData().HScale() < 0 || instance->UserData().VScale() < 0;
    for (TGListIterator members(instance->SymList(), false, &TGObject::VisibleObjectTest); members.Next();) {
        // Each member is transformed as a copy in a list of its own, because the definition is
        // shared by the instances of the symbol.
        TGObjectList scratch;
        scratch.Append(nullptr, members.Object()->Copy());
        std::vector<TGObjectSpec> texts;
        std::vector<bool> leftToRight;
        std::vector<double> angles;
        // The reading direction must be recorded before the transformation, which changes the
        // texts. It is restored afterwards if either scale is negative.
        InitTextReadingDirection(TGObjectSpec(0, scratch), texts, leftToRight, angles);
        TransformUserItem(nullptr, *instance, scratch[0], offset);
        if (isMirrored)
            PreserveTextReadingDirection(texts, leftToRight, angles);
        DrawItem(env, &scratch[0], dirty);
    }
}

void GreekTextBlock(TGStrokeworks* env, const Platform::Color& color, const TGRect& rect, double angle)
{
    constexpr double kPale = 0.15;
    const StGraphicsState state(env);
    // Turns the surface and not the rectangle, which can then be filled as it is. The guard undoes
    // the turn and the color.
    TurnAbout(env, rect.MidPt(), angle);
    env->SetFillColor(color, kPale);
    env->FillRect(rect);
}

void DrawTextItem(TGStrokeworks* env, const TGObject& text)
{
    // Calls the object's own procedure directly, bypassing DrawItem(). Objects of other types are
    // ignored.
    if (text.ObjectType() == TGObjectType::kAdvText)
        text.DrawProc()(env, &text, nullptr);
}
