/*
 * Draws and measures the area, perimeter and path texts of objects, and adapts area labels when
 * units change. DrawLiveArea() opens a StLabelScale, which notes the layer's list in a
 * thread-local pointer, and LabelUnits() finds the scale of the layer through that pointer. Lists
 * are walked recursively through groups, so that nested labels are reached as well.
 */
#include "Tessagramdb/Drawing/ObjectLabels.h"

#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/NumbersInSymbols.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/TextsInSymbols.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// The list, owned by a drawing, whose labels are currently drawn or measured.
thread_local const TGObjectSequence* gHome = nullptr;

} // namespace

TGPtr<TGDB> LabelDrawing()
{
    return gHome ? gHome->owner.drawing : ActiveDrawingWindow();
}

TGUnitRecord LabelUnits()
{
    const TGPtr<TGDB> db = LabelDrawing();
    if (!db)
        return {};
    TGUnitRecord units = db->EffectiveUnits();
    // If the noted list is not that of a layer, the drawing's own scale remains.
    for (const std::shared_ptr<TGLayer>& layer : *db->Layers())
        if (layer->LayerList().Sequence() == gHome)
            units.SetScale(layer->EffectiveScale());
    return units;
}

StLabelScale::StLabelScale(const TGObject& object) : StLabelScale(TGObjectSequence::Holding(object)) {}

StLabelScale::StLabelScale(const TGObjectList& list) : StLabelScale(list.Sequence()) {}

StLabelScale::StLabelScale(const TGObjectSequence* sequence) : mBefore(gHome)
{
    // Only the first guard whose list belongs to a drawing sets the pointer, so nested guards do
    // not replace the outer layer. Each guard restores what it found, which requires that guards
    // end in reverse order, as they do in nested blocks.
    if (!gHome && sequence && sequence->owner.drawing)
        gHome = sequence;
}

StLabelScale::~StLabelScale()
{
    gHome = mBefore;
}

bool RemeasureLabels(const TGObjectList& list)
{
    bool found = false;
    for (TGObject& object : list) {
        const bool isGroup = object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp);
        const bool isSymbol = object.ObjectType() == TGObjectType::user;
        // A group counts as labeled if a member is, so the change is passed up through all
        // enclosing groups. The loop does not stop at the first label, since each one must be
        // marked. For a symbol, only the instance is marked here.
        if (isGroup    ? RemeasureLabels(object.GroupList())
            : isSymbol ? HoldsNumbers(object.SymList())
                       : object.LiveArea() != nullptr) {
            object.SetChanged();
            found = true;
        }
    }
    return found;
}

void LabelsFollowUnits(const TGObjectList& list, const TGUnitRecord& before, const TGUnitRecord& now)
{
    // The scale is not compared, so a change of scale alone ends here and needs RemeasureLabels().
    const auto form = [](const auto& record) { return std::pair(record.AreaUnits(), record.AreaAccuracy()); };
    if (form(before) == form(now))
        return;
    for (TGObject& object : list) {
        if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
            LabelsFollowUnits(object.GroupList(), before, now);
        if (!object.LiveArea() || form(*object.LiveArea()) != form(before))
            continue;
        // The change is made to a copy, which the object then receives as a new resource.
        TGLiveArea label = *object.LiveArea();
        label.SetAreaUnits(now.AreaUnits());
        label.SetAreaAccuracy(now.AreaAccuracy());
        object.SetLiveArea(TGSharedResource<TGLiveArea>(label));
    }
}

void DrawLiveArea(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds)
{
    const TGSharedResource<TGLiveArea>& label = object->LiveArea();
    if (!label || !TakesArea(object))
        return;

    // Must precede LabelUnits(), which reads the pointer set here. The label's own units and
    // accuracy then replace those of the drawing, while the scale of the layer is kept.
    const StLabelScale scale(*object);
    TGUnitRecord units = LabelUnits();
    units.SetAreaUnits(label->AreaUnits());
    units.SetAreaAccuracy(label->AreaAccuracy());

    const StGraphicsState state(env);
    env->SetTextColor(SheetColor(env, label->Color() ? *label->Color() : *object->PenColor()),
                      object->PenAlpha() * TextOpacity());
    env->SetTextFont(label->TextFont());
    env->SetTextSize(label->TextSize());
    const TGPoint middle = object->Bounds().MidPt();
    if (draw)
        TurnOver(env, middle, 0);
    // Centers a line of text horizontally, with its baseline `below` text sizes under the middle.
    // At size 10, the area has its baseline 2 above the middle and the perimeter 8 below it.
    // Measuring uses the same start and font as drawing.
    const auto line = [&](const QString& text, double below) {
        const TGPoint start = middle + TGPoint(-0.5 * env->StringWidth(text), below * label->TextSize());
        const DrawnTextMetrics drawn =
            draw ? env->DrawStringAtPoint(text, start) : DrawnTextMetrics(start, text, env->GetFont());
        return drawn.GlyphBounds();
    };
    TGRect area;
    if (label->ShowArea())
        area = line(AreaToString(units, ShownArea(*object)), -0.2);
    if (label->ShowPerim()) {
        if (bounds && !label->ShowArea())
            area = *bounds;
        area |= line(PerimeterToString(units, ShownPerimeter(*object)), 0.8);
    }
    if (bounds && !area.Null())
        *bounds = area;
}

void DrawTextOnPath(TGStrokeworks* env, const TGObject* object, bool draw, TGRect* bounds)
{
    const TGSharedResource<TGTextOnPath>& text = object->TextOnPath();
    if (!text || (!draw && !bounds))
        return;
    const TGObject outline = PenPath(*object);
    if (outline.ObjectType() != TGObjectType::poly)
        return;
    // Only the first of the outlines carries the text, in drawing as in measuring, so that the
    // bounds match what is drawn.
    const TGPolygonRef seen = OutlinesWithoutCuts(outline.PolygonRef()).front();
    if (draw)
        text->GetText().DrawOnPath(env, seen);
    if (bounds)
        *bounds |= text->GetText().BoundsOnPath(seen);
}
