#include "Tessagramdb/Drawing/ObjectLabels.h"

#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

void DrawLiveArea(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds)
{
    const TGSharedResource<TGLiveArea>& label = object->LiveArea();
    if (!label)
        return;
    const auto supports = object->CanChangeAttrProc();
    if (!supports || !supports(object, FourCharCode("AREA")))
        return;

    const TGPtr<TGDB> db = ActiveDrawingWindow();
    TGUnitRecord units = db ? db->EffectiveUnits() : TGUnitRecord();
    units.SetAreaUnits(label->AreaUnits());
    units.SetAreaAccuracy(label->AreaAccuracy());

    const StGraphicsState state(env);
    if (label->Color())
        env->SetTextColor(label->Color()->CurrentModeTGDBColor(), object->PenAlpha());
    env->SetTextFont(label->TextFont());
    env->SetTextSize(label->TextSize());
    const TGPoint middle = object->Bounds().MidPt();
    const auto line = [&](const QString& text, double below) {
        const TGPoint start = middle + TGPoint(-0.5 * env->StringWidth(text), below * label->TextSize());
        const DrawnTextMetrics drawn =
            draw ? env->DrawStringAtPoint(text, start) : DrawnTextMetrics(start, text, env->GetFont());
        return drawn.GlyphBounds();
    };
    TGRect area;
    if (label->ShowArea())
        area = line(AreaToString(units, ObjectArea(object)), -0.2);
    if (label->ShowPerim()) {
        if (bounds && !label->ShowArea())
            area = *bounds;
        area |= line(PerimeterToString(units, ObjectPerimeter(object)), 0.8);
    }
    if (bounds && !area.Null())
        *bounds = area;
}

void DrawTextOnPath(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds)
{
    constexpr double kTolerance = 0.07;
    const TGSharedResource<TGTextOnPath>& text = object->TextOnPath();
    if (!text || (!draw && !bounds))
        return;
    const TGObject outline = ObjectToPoly(*object, kTolerance);
    if (outline.ObjectType() != TGObjectType::poly)
        return;
    if (draw)
        text->GetText().DrawOnPath(env, outline.PolygonRef());
    if (bounds)
        *bounds |= text->GetText().BoundsOnPath(outline.PolygonRef());
}
