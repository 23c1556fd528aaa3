/*
 * Control runs from the layer to its list to the single object. DrawLayer() and
 * DrawListWithLayerSettings() set up color, opacity and clipping, and DrawList() then offers the
 * list to DrawOnAllCores() and, if that declines, passes the candidates to DrawObjects(). That
 * function draws plain shapes itself and hands all other objects back to DrawItem(), which tests
 * visibility before it calls the object's own procedure. Layer settings reach the objects through
 * env and through static flags of TGObject, so they must be in place before the list is drawn.
 */
#include "Tessagramdb/Drawing/DrawItem.h"

#include "Platform/Defaults.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Drawing/DrawObjects.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"
#include "Tessagramdb/Drawing/Restyled.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Operations/HardenHatches.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

// Atomic because the shape drawers in DrawObjects.cpp add their counts from several threads. An
// object that DrawItem() finds hidden or captured raises only the first counter.
std::atomic<std::uint64_t> gLastPreviewDrawItemIterations = 0;
std::atomic<std::uint64_t> gLastPreviewOutsideDirtyRect = 0;
std::atomic<std::uint64_t> gLastPreviewTooSmallUpdateCount = 0;
std::atomic<std::uint64_t> gLastPreviewUpdateCount = 0;

namespace {

bool HasEnvironment(const TGStrokeworks* env)
{
    if (!env)
        TGLogError("NULL_PTR_CHECK ptr == nullptr");
    return env;
}

/// Whether the object is drawn with several strokes and fills, which must cast a single shadow.
bool HasSeveralParts(const TGObject& object)
{
    // Marks at both ends count as one part. A line with a pen and two arrows has 1 + 1 = 2 parts
    // and needs a combined shadow, while a line without arrows has 1 and does not.
    const bool marks = object.ArrowAtStart() || object.ArrowAtEnd();
    return (object.PenPattern() != nullptr) + (object.FillPattern() != nullptr) +
               (object.Hatch() != nullptr) + marks >
           1;
}

void DrawWithGradient(TGStrokeworks* env, TGMethodTable::DrawProcedure draw, const TGObject* object,
                      const TGRect* dirty)
{
    if (object->Gradient() && object->FillPattern())
        DrawGradientObject(env, draw, object, dirty);
    else
        draw(env, object, dirty);
}

void DrawWithShadow(TGStrokeworks* env, TGMethodTable::DrawProcedure draw, const TGObject* object,
                    const TGSharedResource<TGShadow>& shadow, const TGRect* dirty)
{
    const StGraphicsState state(env);
    SetShadowAttributes(env, shadow);
    // A gradient is painted with a clip, which would also clip its shadow.
    const bool asOne = HasSeveralParts(*object) || object->Gradient();
    // Drawing the parts as one gives the shadow of the combined shape. Otherwise the shadow of the
    // outline would fall on the fill.
    if (asOne)
        env->DrawAsOne(object->PixelBounds(env), [&] { DrawWithGradient(env, draw, object, dirty); });
    else
        DrawWithGradient(env, draw, object, dirty);
}

/// Returns the objects of a list that may need to be drawn. DrawItem() makes the final decision.
TGListIterator Candidates(TGStrokeworks* env, const TGObjectList& list, TGObjectTest filter,
                          const TGRect* dirty)
{
    TGListIterator objects(list, false, filter ? filter : &TGObject::VisibleObjectTest);
    if (dirty) {
        TGRect area = *dirty;
        area.Rectify();
        // The radius is in pixels and the area in drawing units, so a radius of 4 at zoom 2 widens
        // the area by 2 units. DrawItem() still compares with the original rectangle.
        area.Outset(TGUserDefaults::SelectionHandleRadius() / env->Zoom());
        objects.Within(area);
    }
    return objects;
}

TGRect PixelBounds(TGStrokeworks* env, const TGObjectList& list, TGObjectTest filter, const TGRect* dirty)
{
    TGRect bounds;
    // A caller's filter replaces the visibility test in Candidates(), so it is repeated here.
    // Hidden objects would otherwise enlarge the bounds.
    for (TGListIterator objects = Candidates(env, list, filter, dirty); objects.Next();)
        if (objects.Object()->VisibleObjectTest())
            bounds |= objects.Object()->PixelBounds(env);
    return bounds;
}

/// Draws the contents of a reference, clipped to its mask.
void DrawRefObjs(TGStrokeworks* env, const TGObjectList& list, const TGPolygonRef& mask,
                 const std::shared_ptr<TGLayer>& layer, const TGRect* dirty)
{
    const StKeptNumbers ofItsFile;
    const StClipState state(env);
    env->AddPath(CreatePolyPath(mask));
    env->Clip();
    // No filter is passed on, so only visibility decides which contents are drawn. DrawLayer() has
    // already given its filter to GetRefInfoForLayer().
    DrawListWithLayerSettings(env, list, layer, nullptr, dirty);
}

} // namespace

bool IsShown(const TGObject& object)
{
    return object.VisibleObjectTest() &&
           (!IsDimensionOrLeader(object) || !IsHiddenHere(TGUserDefaults::HideDimensions()));
}

void DrawItem(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    if (!HasEnvironment(env) || !object)
        return;
    ++gLastPreviewDrawItemIterations;
    // CaptureHatches() comes first, so it also sees objects that are hidden. If it returns true,
    // the object is not drawn.
    if (CaptureHatches(object) || !IsShown(*object))
        return;
    const TGMethodTable::DrawProcedure draw = object->DrawProc();
    // An object without a drawing procedure is counted as outside, too.
    if (!draw || (dirty && !NaiveSectTRect(object->PixelBounds(env), *dirty))) {
        ++gLastPreviewOutsideDirtyRect;
        return;
    }
    // Size matters only on screen. Printed output keeps even the smallest objects.
    if (DrawsOnScreen(env) && !object->CanSeeObj(env)) {
        ++gLastPreviewTooSmallUpdateCount;
        return;
    }
    ++gLastPreviewUpdateCount;

    const StLabelScale labels(*object);
    const TGSharedResource<TGShadow> shadow =
        IsHiddenHere(TGUserDefaults::HideShadows()) ? nullptr : object->Shadow();
    const bool translucentPen =
        object->PenPattern() && object->PenAlpha() < 1 && !IsHiddenHere(TGUserDefaults::HideTransparency());
    // This case comes before the shadow, since DrawArrowsAlpha() receives the shadow itself. Drawn
    // separately, a translucent line and its arrow would look darker where they overlap.
    if (translucentPen && (object->ArrowAtStart() || object->ArrowAtEnd()))
        DrawArrowsAlpha(env, draw, object, shadow);
    else if (shadow)
        DrawWithShadow(env, draw, object, shadow, dirty);
    else
        DrawWithGradient(env, draw, object, dirty);
    // These come last, so that they lie on top of the object, and after the state guard of
    // DrawWithShadow() has ended.
    DrawLiveArea(env, object, true, nullptr);
    DrawTextOnPath(env, object, true, nullptr);
}

void FrameItem(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    if (!HasEnvironment(env) || !object || !IsShown(*object) ||
        object->WhatObjInSet(TGObjectType::oldText, TGObjectType::kAdvText))
        return;
    // Works on a copy of the attributes, so the object itself keeps its fill and pen color.
    TGAttributeRec attributes = object->Attributes();
    if (gPaintingHandles)
        attributes.SetPenColor(TGSharedResource<TGColor>(TGColor(TGUserDefaults::HiliteColor())));
    attributes.SetFillPattern(kNonePat());
    const StLabelScale labels(*object);
    const TGObject outline = Restyled(*object, attributes);
    // A frame procedure is called directly, without the size and dirty tests, shadow and
    // statistics of DrawItem(). Kinds without one take the normal path with the restyled copy.
    if (const auto frame = outline.FrameProc())
        frame(env, &outline, dirty);
    else
        DrawItem(env, &outline, dirty);
}

void DrawList(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty)
{
    DrawList(env, list, nullptr, dirty);
}

void DrawList(TGStrokeworks* env, const TGObjectList& list, TGObjectTest filter, const TGRect* dirty)
{
    if (!HasEnvironment(env))
        return;
    // Pictures are read before any drawing starts, because ReadPictures() can spread that work
    // over all cores.
    ReadPictures(env, list, dirty);
    // DrawOnAllCores() takes no filter, so a filtered list must use the path below. It returns
    // false before drawing anything, so no object is drawn twice.
    if (!filter && DrawOnAllCores(env, list, dirty))
        return;
    std::vector<const TGObject*> objects;
    for (TGListIterator each = Candidates(env, list, filter, dirty); each.Next();)
        objects.push_back(each.Object());
    DrawObjects(env, objects, dirty);
}

void DrawListWithLayerSettings(TGStrokeworks* env, const TGObjectList& list,
                               const std::shared_ptr<TGLayer>& layer, TGObjectTest filter,
                               const TGRect* dirty)
{
    if (!HasEnvironment(env) || !layer->Visible())
        return;
    // Uses the layer's own list even when `list` holds the contents of a reference.
    const StLabelScale labels(layer->LayerList());
    const StGraphicsState state(env);
    if (layer->LayerHasCustomColor())
        env->SetPenColorOverideColor(SheetColor(env, *layer->Color()));

    if (layer->Alpha() >= 1)
        return DrawList(env, list, filter, dirty);
    // On paper, gray can replace real transparency. The flag is restored on return, so the next
    // layer is not affected.
    if (TGObject::gEnableLayerGrayPatForTrans && Printing()) {
        const QScopedValueRollback gray(TGObject::gLayerForceGrayPat, true);
        return DrawList(env, list, filter, dirty);
    }
    const TGRect bounds = PixelBounds(env, list, filter, dirty);
    if (bounds.Null())
        return;
    // The opacity applies to the finished group. At 0.5, two overlapping black objects stay at 0.5
    // everywhere, whereas separate drawing would give 1 - 0.5 * 0.5 = 0.75 in the overlap. All
    // early returns come before the group begins, so begin and end stay paired.
    env->SetAlpha(layer->Alpha());
    env->BeginTransparencyLayer(bounds);
    DrawList(env, list, filter, dirty);
    env->EndTransparencyLayer();
}

void DrawLayer(TGPtr<TGDB> db, TGStrokeworks* env, const std::shared_ptr<TGLayer>& layer, TGObjectTest filter,
               const TGRect* dirty)
{
    if (!HasEnvironment(env))
        return;
    std::vector<TGObjectList> lists;
    std::vector<TGReferenceDataRef> references;
    GetRefInfoForLayer(db, layer, lists, references, filter);
    DrawListWithLayerSettings(env, layer->LayerList(), layer, filter, dirty);
    // Entry i of both vectors belongs to the same reference, so they must have equal length and
    // order.
    for (std::size_t i = 0; i < lists.size(); ++i)
        DrawRefObjs(env, lists[i], references[i].ClipMask(), layer, dirty);
}

void SetLayerDrawingAttr(bool gray, bool)
{
    TGObject::gLGray = gray;
}

void GetLayerDrawingAttr(bool& gray, bool& transparent)
{
    gray = TGObject::gLGray;
    transparent = false;
}

void SyncEnableLayerGrayPatForTrans()
{
    // DrawListWithLayerSettings() reads only this stored flag, so call this again after the
    // preference changes.
    TGObject::gEnableLayerGrayPatForTrans =
        Platform::Defaults::Standard().Bool(QStringLiteral("PrintUsingGrayForLayersTransparency"));
}

double SetMinDrawSize(double size)
{
    // The size applies to all drawing, and the returned value lets a caller restore it. Threads
    // that draw shapes read it too, so change it only between drawings.
    return std::exchange(TGObject::kMinDrawSize, size);
}
