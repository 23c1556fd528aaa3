/*
 * Draws objects in the looks that tools use for feedback. DrawObj prepares the graphics state
 * where there is a Strokeworks environment, and DrawInFlavor then picks the drawing routine for
 * the flavor. The highlight flavors differ just in the values of a Highlight, which HiliteObj
 * applies by object type, passing it on unchanged to the members of composite objects. The
 * overloads with a database, environment or buffer wrap their arguments and lead to the same
 * routines.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Feedback/ObjectOutlines.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Text/TextLooks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGHandles.h"

using Platform::Color;
using T = TGObjectType;

namespace {

constexpr double kFaintOpacity = 0.38;
constexpr double kYellowBandWidth = 8;

TGSharedResource<TGColor> Shared(const Color& color)
{
    return TGSharedResource<TGColor>(TGColor(color));
}

/// How to draw an object in another color.
struct Highlight
{
    Color color;
    // Multiplies the object's own pen width. With 0, leastScreenWidth alone decides the width.
    double penFactor = 1;
    // Lower limit for the pen, measured on screen, so that a band stays visible when zoomed out.
    double leastScreenWidth = 0;
    bool weakFill = false;
    bool subdued = false; ///< keeps the pen's pattern, and leaves out pictures, hatches and dimensions of
                          ///< angles
    bool textAsBox = false;
};

void FrameInHighlight(const FeedbackTarget& target, TGObject object, const Highlight& look)
{
    // The fill comes before the outline, so that it cannot cover the inner half of the pen.
    if (look.weakFill)
        WeaklyFill(target, object);
    object.SetPenColor(Shared(look.color));
    // The wider of the two pens wins. For the yellow highlight, a pen of 1 is compared, as 4, with
    // the width that 8 has on screen.
    object.SetLineWidth(
        std::max(object.PenSize() * look.penFactor, target.PenSizeFor(look.leastScreenWidth)));
    if (!look.subdued)
        object.SetPenPattern(kBlackPat());
    target.Frame(object);
}

void HiliteText(const FeedbackTarget& target, const TGObject& text, const Highlight& look)
{
    if (look.textAsBox) {
        TGRect bounds = text.Bounds();
        // Grows the box by half a band, 4 on screen. At zoom 2 that is 2 units in the drawing.
        bounds.Outset(kYellowBandWidth / 2 / target.Zoom());
        QPainterPath box;
        box.addRect(bounds);
        return target.Paint(box, FeedbackPaint::Fill(look.color));
    }
    TGObject colored = text.Copy();
    SetTextObjColor(look.color, colored);
    target.Draw(colored);
}

void HiliteObj(const FeedbackTarget& target, const TGObject& object, const Highlight& look)
{
    switch (object.ObjectType()) {
    case T::dimArc:
    case T::vector:
        // Subdued drawing skips these two types. In the other looks they are framed like lines and
        // shapes.
        if (look.subdued)
            return;
        [[fallthrough]];
    case T::line:
    case T::dimLine:
    case T::rect:
    case T::rtRect:
    case T::rrect:
    case T::rtArc:
    case T::arc:
    case T::oval:
    case T::rOval:
    case T::poly:
    case T::smooth:
    case T::bez:
        return FrameInHighlight(target, object, look);
    case T::bits:
        // The picture itself goes below its highlight. Subdued drawing shows the highlight alone.
        if (!look.subdued)
            target.Draw(object);
        return HiliteBits(target, look.color, object);
    case T::point:
        return DrawColorPoint(target, look.color, object);
    case T::guideLine:
        return DrawColorGuideLine(target, look.color, object);
    case T::kAdvText:
    case T::toolText:
        return HiliteText(target, object, look);
    default:
        // Types without a case of their own are taken apart, and each member is highlighted by its
        // own type. Nested groups are resolved by the recursion.
        ForEachMember(object, [&](const TGObject& member) { HiliteObj(target, member, look); });
    }
}

/// For a parallel object, draws the center line along its first member.
void StrokeItem(const FeedbackTarget& target, const TGObject& object, bool weakFill)
{
    if (weakFill)
        WeaklyFill(target, object);
    FernlyFrame(target, object);
    if (!IsParallelObject(&object))
        StrokeCenterLine(target, object);
    else if (const TGObjectList members = object.GroupList(); members.size() > 0)
        StrokeItem(target, *members.begin(), weakFill);
}

void DrawInFlavor(const FeedbackTarget& target, const TGObject& object, aDrawFlavor flavor)
{
    // There is no default case, so a value outside the enumeration draws nothing.
    switch (flavor) {
    case kNormalDraw:
        return target.Draw(object);
    case kStrongDraw:
        return StrongDrawObj(target, object);
    case kFrameDraw:
        return target.Frame(object);
    case kStrongFrameDraw:
        // The center line is added only on a target without a Strokeworks environment.
        return target.Strokeworks() ? target.Frame(object) : StrokeItem(target, object, false);
    case kStrokeDraw:
    case kStrokeFrameDraw:
        return StrokeItem(target, object, flavor == kStrokeDraw);
    case kWeakFillFrameDraw:
        WeaklyFill(target, object);
        return FernlyFrame(target, object);
    case kHiliteDraw:
    case kHiliteFillDraw:
        return HiliteObj(target, object,
                         {.color = TGUserDefaults::HiliteColor(), .weakFill = flavor == kHiliteFillDraw});
    case kBoldRedDraw:
        return HiliteObj(target, object, {.color = Platform::Colors::Red, .penFactor = 3, .weakFill = true});
    case kUnHiliteDraw:
        return HiliteObj(target, object, {.color = TGUserDefaults::GuidelineColor(), .subdued = true});
    case kYellowHiliteDraw:
        return HiliteObj(target, object,
                         {.color = Platform::Colors::Yellow,
                          .penFactor = 4,
                          .leastScreenWidth = kYellowBandWidth,
                          .textAsBox = true});
    case kGuidelineDraw:
        return FrameAsGuideline(target, object);
    case kSnapColorDraw:
        // Without a Strokeworks environment, the object is drawn first, and the snap color is laid
        // over it.
        if (!target.Strokeworks())
            target.Draw(object);
        return DrawColorOutline(target, TGUserDefaults::SnapIndicatorColor(), object);
    case kFaintGuidelineDraw:
        return FrameAsGuideline(target, object, kFaintOpacity);
    }
}

} // namespace

void DrawObj(const FeedbackTarget& target, const TGObject& object, aDrawFlavor flavor)
{
    TGStrokeworks* const env = target.Strokeworks();
    // Normal and frame drawing keep the line settings of the environment. The other flavors get a
    // minimum line width below.
    if (!env || flavor == kNormalDraw || flavor == kFrameDraw)
        return DrawInFlavor(target, object, flavor);
    // Must be created before the two settings, so that it holds the state from before they were
    // changed.
    const StGraphicsState state(env);
    env->SetSimulateThinLines(false);
    env->SetMinimumThinLine(kThinnestFeedbackLine);
    DrawInFlavor(target, object, flavor);
}

void DrawObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, aDrawFlavor flavor)
{
    DrawObj({db, env}, object, flavor);
}

void DrawObj(TGPtr<TGDB> db, FernBuffer& buffer, const TGObject& object, aDrawFlavor flavor)
{
    buffer.Show([&](TGStrokeworks* env) { DrawObj(db, env, object, flavor); });
}

void DrawTheList(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectList& list, aDrawFlavor flavor)
{
    // Draws in list order, so later objects lie on top. Deleted objects are drawn too, unlike in
    // DrawVisibleObjects.
    for (const TGObject& object : list)
        DrawObj(db, env, object, flavor);
}

void DrawVisibleObjects(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectList& list, aDrawFlavor flavor)
{
    for (const TGObject& object : list)
        if (!object.Deleted())
            DrawObj(db, env, object, flavor);
}

void StrongDrawObj(const FeedbackTarget& target, const TGObject& object)
{
    // Dimension lines are caught first. Other objects are searched member by member, so that
    // dimensions inside groups get their color as well. An object is drawn as it is when
    // ForEachMember returns false.
    if (object.ObjectType() == T::dimLine)
        StrongDrawDimLineObj(target, object, kNoDimBox);
    else if (!ForEachMember(object, [&](const TGObject& member) { StrongDrawObj(target, member); }))
        target.Draw(object);
}

void StrongDrawObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object)
{
    StrongDrawObj({db, env}, object);
}

void StrongDrawDimLineObj(const FeedbackTarget& target, const TGObject& dimension, aDimLineBox box)
{
    constexpr int kLastEnglishUnit = 6;
    constexpr double kYellowMargin = 2, kThinFrame = 2, kBoldFrame = 8;
    // The sign of the unit does not matter: -8 and 8 both count as metric, and 6 is the last
    // English one.
    const Color measure =
        std::abs(dimension.Units()) > kLastEnglishUnit ? NSMetricMeasureColor() : NSEnglishMeasureColor();
    // The character ^ stands for the measured value. A text without it was typed by hand, and is
    // marked in yellow.
    const bool onYellow = !dimension.DimText().contains(u'^');

    TGRect text = dimension.TextRect();
    if (onYellow)
        text.Outset(kYellowMargin / target.Zoom());
    // Turned to the angle of the text. The yellow fill and the frame share this outline, so they
    // line up.
    const QPainterPath outline =
        CreatePolyPath(TGPolygonRef(text, GetDimTextAngle(dimension.DimFlags(), dimension.Line())));

    TGObject strong = dimension;
    strong.SetPenColor(Shared(measure));
    if (onYellow) {
        target.Paint(outline, FeedbackPaint::Fill(Platform::Colors::Yellow));
        // The dimension is drawn last, over the painted outline, so its own fill is made solid
        // yellow as well.
        strong.SetFillColor(kYellowColor());
        strong.SetFillPattern(kBlackPat());
    }
    if (box != kNoDimBox)
        target.Paint(outline,
                     FeedbackPaint::Pen(measure, onYellow || box == kBoldDimBox ? kBoldFrame : kThinFrame));
    target.Draw(strong);
}

void StrongDrawDimLineObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& dimension, aDimLineBox box)
{
    StrongDrawDimLineObj({db, env}, dimension, box);
}

void DrawYellowHighlight(TGPtr<TGDB> db, TGStrokeworks* env, double width, const TGObject& object)
{
    if (object.WhatObjInSet(T::line, T::rtArc, T::arc, T::poly, T::smooth, T::bez))
        FrameInHighlight(env, object,
                         {.color = Platform::Colors::Yellow, .penFactor = 0, .leastScreenWidth = width});
    else
        ForEachMember(object, [&](const TGObject& member) { DrawYellowHighlight(db, env, width, member); });
}

void FrameItem(TGStrokeworks* env, const TGObject& object)
{
    FeedbackTarget(env).Frame(object);
}

void FrameItem(TGStrokeworks* env, const TGObjectSpec& object)
{
    FeedbackTarget(env).Frame(object);
}

void PaintHandlesFW(TGStrokeworks* env, const TGObjectSpec& object)
{
    // PaintHandlesNoState leaves saving to its caller, so the fill color is guarded here.
    const StGraphicsState state(env);
    env->SetFillColor(TGUserDefaults::HiliteColor());
    env->BeginDrawHandles();
    PaintHandlesNoState(env, object);
}
