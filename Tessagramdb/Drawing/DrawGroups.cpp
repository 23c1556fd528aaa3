#include "BMUtilities/SystemExtensions.h"
#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/NumbersInSymbols.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/TextsInSymbols.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/PenScale.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using T = TGObjectType;

// Objects that contain other objects or pictures. If they are translucent, their contents are combined first
// and then drawn as a whole, so that overlapping parts do not show through.

namespace {

void DrawTogether(TGStrokeworks* env, const TGObject& object, const std::function<void()>& contents)
{
    const StGraphicsState state(env);
    if (object.FillAlpha() < 1 && !IsHiddenHere(TGUserDefaults::HideTransparency()))
        env->SetAlpha(object.FillAlpha());
    env->DrawAsOne(object.PixelBounds(env), contents);
}

// Groups

/// Draws a cover, which hides what is below it. It is always white, whatever attributes the group was given.
/// Other threads also draw covers, which must have been measured before.
void DrawCover(TGStrokeworks* env, const TGObject& cover, const TGRect* dirty)
{
    static const TGSharedResource<TGAttributeRec> kWhite = [] {
        TGAttributeRec look;
        look.SetPenPattern(kNonePat());
        look.SetFillPattern(kWhitePat());
        return TGSharedResource<TGAttributeRec>(look);
    }();
    if (!IsShown(cover) || !cover.DrawProc()) // a damaged drawing may mark objects of any kind
        return;
    TGObject white(cover);
    white.SetAttributeRef(kWhite);
    white.DrawProc()(env, &white, dirty);
}

/// Draws the members of a group. The number of a dimension covers the lines that run through it.
void DrawMembers(TGStrokeworks* env, const TGObject& group, const TGRect* dirty)
{
    const TGObjectList members = group.GroupList();
    if (!members.empty() && IsCover(members[0])) { // the cover is below all other members
        for (const TGObject& member : members)
            IsCover(member) ? DrawCover(env, member, dirty) : DrawItem(env, &member, dirty);
        return;
    }
    if (!IsWholeDimension(group, TGGroupType::linearDim) && !IsWholeDimension(group, TGGroupType::angDim))
        return DrawList(env, members, dirty);
    const TGObject& measuring = members[kMeasuringPart];
    const auto drawLines = [&](bool covered) {
        for (unsigned long part = kMeasuringPart + 1; part < members.size(); ++part)
            if (RunsThroughNumber(members[part], measuring) == covered)
                DrawItem(env, &members[part], dirty);
    };
    drawLines(true);
    DrawItem(env, &measuring, dirty);
    drawLines(false);
}

void DrawGroup(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    if (object->FillAlpha() >= 1)
        return DrawMembers(env, *object, dirty);
    DrawTogether(env, *object, [&] { DrawMembers(env, *object, dirty); });
}

void FrameMembers(TGStrokeworks* env, const TGObjectList& members, const TGRect* dirty)
{
    for (const TGObject& member : members) {
        if (!IsCover(member))
            FrameItem(env, &member, dirty);
        if (Aborted())
            return;
    }
}

void MFrameGroup(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    FrameMembers(env, object->GroupList(), dirty);
}

template <TGMethodTable::DrawProcedure TGMethodTable::*slot, TGMethodTable::DrawProcedure asGroup>
void DrawXTNL(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    if (const ExternalProcedure draw(object, slot); draw)
        draw(env, object, dirty);
    else
        asGroup(env, object, dirty);
}

// Symbols. Their objects are drawn at their position in the definition, and a transformation moves them to
// that of the instance. A dirty rectangle can't be used, since it is in the coordinates of the drawing.

void DrawUserObj(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGSymbolTransformer symbol(nullptr, object);
    const StGraphicsState state(env);
    env->ConcatGeometryTransform(symbol.CTM());
    env->ScalePens(PenScale(*object));
    const StDrawnSymbol readable(*object);
    DrawList(env, PartsAsMeasured(*object), nullptr);
}

void FrameUserObj(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGSymbolTransformer symbol(nullptr, object);
    const StGraphicsState state(env);
    env->ConcatGeometryTransform(symbol.CTM());
    env->ScalePens(PenScale(*object));
    const StDrawnSymbol readable(*object);
    FrameMembers(env, PartsAsMeasured(*object), nullptr);
}

// Bitmaps and PDF pages

constexpr double kNearlyActualSize = 0.99; // allows for rounding, since smoothing would blur all pixels

/// On screen, moves the edges of a bitmap to whole pixels, unless they are slanted. Two bitmaps side by side
/// would otherwise both be translucent where they meet, and a light line would show between them.
TGRect OnWholePixels(const TGStrokeworks* env, const TGObject& object, const TGRect& rect)
{
    if (object.ObjectType() != T::bits || !DrawsOnScreen(env))
        return rect;
    const QTransform toPixels = env->GeometryTransform() * env->Context()->ToPixels();
    // Many edges are at half a pixel. The offset makes sure that both bitmaps round them the same way.
    const QRectF edges = toPixels.mapRect(QRectF(rect)).translated(0.001, 0.001);
    const QRectF whole(QPointF(std::round(edges.left()), std::round(edges.top())),
                       QPointF(std::round(edges.right()), std::round(edges.bottom())));
    const bool isSlanted = !qFuzzyIsNull(toPixels.m11() * toPixels.m12());
    return isSlanted ? rect : TGRect(toPixels.inverted().mapRect(whole));
}

/// Draws the content over its background, clipped to the crop rectangle and rotated around its center. `draw`
/// is called with the rectangle of the whole content.
template <typename Content>
void DrawPlaced(TGStrokeworks* env, const TGObject& object, Content draw)
{
    DrawTogether(env, object, [&] {
        TurnAbout(env, object.CropRect().MidPt(), object.RotationAngle());
        const TGRect place = OnWholePixels(env, object, object.DestRect());
        env->ClipToIntersection(OnWholePixels(env, object, object.CropRect()));
        if (object.FillPattern()) {
            TGAttributeRec background = object.Attributes();
            background.SetFillAlpha(1);
            SetFillAttributes(env, TGSharedResource<TGAttributeRec>(background));
            env->FillRect(place);
        }
        draw(place);
    });
}

void DrawBitsObj(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    DrawPlaced(env, *object, [&](const TGRect& place) {
        const Platform::Picture picture = object->ImageData().Picture();
        Platform::GraphicsContext* const context = env->Context();
        if (!context || picture.Size().isEmpty())
            return;
        // Enlarged pixels stay sharp. In a reduced picture, thin lines would disappear.
        if (!Printing()) {
            const StGeometryCTM geometry(env); // a symbol may be scaled
            context->SetInterpolation(context->VisibleShare(picture, place) < kNearlyActualSize);
        }
        // Images would be upside down, since v increases downward.
        env->ConcatGeometryTransform(TGMatrix3x3().Scale(1, -1, place.MidPt()));
        env->DrawImage(picture, place);
    });
}

void DrawPDF(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    DrawPlaced(env, *object, [&](const TGRect& place) {
        if (const Platform::PdfPage* page = FirstPage(object->PDFData().PDFData()))
            env->DrawPDFPage(*page, place, object->CropRect(), 0);
    });
}

template <TGMethodTable::DrawProcedure draw, TGMethodTable::DrawProcedure frame>
void DrawnBy(TGMethodTable& table)
{
    table.Draw = draw;
    table.Frame = frame;
}

const TGMethods groups({T::grp}, DrawnBy<DrawGroup, MFrameGroup>);
const TGMethods externalGroups(
    {T::xtnlGrp},
    DrawnBy<DrawXTNL<&TGMethodTable::Draw, DrawGroup>, DrawXTNL<&TGMethodTable::Frame, MFrameGroup>>);
const TGMethods symbols({T::user}, DrawnBy<DrawUserObj, FrameUserObj>);
const TGMethods bitmaps({T::bits}, DrawnBy<DrawBitsObj, nullptr>);
const TGMethods pages({T::pdf}, DrawnBy<DrawPDF, DrawPDF>);

} // namespace
