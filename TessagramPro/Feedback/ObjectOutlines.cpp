/*
 * Turns objects into outlines, faint fills and center lines, and paints them through a
 * FeedbackTarget. WeaklyFill and FernlyFrame open groups and references recursively until they
 * reach single objects, while DrawColorOutline opens groups only. OutlinePath supplies the
 * geometry for fills, center lines and colored outlines; its empty result for unsuitable kinds is
 * harmless because Paint ignores empty paths.
 */
#include "TessagramPro/Feedback/ObjectOutlines.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/PathShapes.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGReferences.h"

using Platform::Color;
using T = TGObjectType;

namespace {

constexpr double kWeakFillOpacity = 0.076;
constexpr double kWeakPictureOpacity = 0.5;
constexpr double kWidestNarrowPen = 5;

void ForEachVisible(const TGObjectList& list, const std::function<void(const TGObject&)>& visit)
{
    for (const TGObject& object : list)
        if (object.VisibleObjectTest())
            visit(object);
}

/// Calls `show` for the contents of groups and references. Returns false for all other kinds.
bool ShowContent(const FeedbackTarget& target, const TGObject& object,
                 void (*show)(const FeedbackTarget&, const TGObject&))
{
    const auto visit = [&](const TGObject& member) { show(target, member); };
    if (object.ObjectType() != T::kRef)
        return ForEachMember(object, visit);
    // The target's drawing takes part in deciding what a reference shows.
    for (const TGObjectList& list : ShownContent(target.DB(), object))
        ForEachVisible(list, visit);
    // True even if nothing was visible, so that the caller does not go on to treat the reference
    // as a single object.
    return true;
}

Color ContrastTo(const RGBColor& color)
{
    // Compares the mean of the channels with half of the 16-bit range. For (60000, 30000, 9000)
    // the sum is 20000 + 10000 + 3000 = 33000, so the color is light and gets black.
    const bool light = color.red / 3 + color.green / 3 + color.blue / 3 >= 32768;
    return light ? Platform::Colors::Black : Platform::Colors::White;
}

} // namespace

QPainterPath OutlinePath(const TGObject& object, double zoom)
{
    if (object.WhatObjInSet(T::line, T::dimLine)) {
        QPainterPath line(object.Line().p1);
        line.lineTo(object.Line().p2);
        return line;
    }
    if (!IsShape(object))
        return {};
    if (object.ObjectType() == T::bez)
        return CreateBezierPath(object.PolygonRef(), object.Closed());
    // Without a fill, an arc is built as the curve alone, without its two radii. The change is
    // made to a copy.
    TGObject bare = object;
    bare.SetFillPattern(kNonePat());
    // Dividing by the zoom keeps the deviation on screen constant: at zoom 4, a quarter of the
    // tolerance is allowed in the drawing.
    const TGPolygonRef outline = BuildObjectPoly(&bare, kOutlineTolerance / zoom);
    QPainterPath path;
    appendBezierPathWithCFPolygonRef(path, outline);
    // The listed kinds can be open and are closed only on request; the outlines of the others
    // always are.
    if (!object.WhatObjInSet(T::arc, T::rtArc, T::poly, T::smooth, T::bez) || object.Closed())
        path.closeSubpath();
    return path;
}

bool ForEachMember(const TGObject& object, const std::function<void(const TGObject&)>& visit)
{
    if (!HasMembers(object))
        return false;
    // Hidden members are skipped, but a group with nothing visible still counts as handled.
    ForEachVisible(object.GroupList(), visit);
    return true;
}

void WeaklyFill(const FeedbackTarget& target, const TGObject& object)
{
    if (ShowContent(target, object, WeaklyFill))
        return;
    if (IsPicture(object)) {
        TGObject faint = object;
        faint.SetFillAlpha(kWeakPictureOpacity);
        return target.Draw(faint);
    }
    if (!IsShape(object) || !object.FillPattern())
        return;
    QPainterPath area = OutlinePath(object, target.Zoom());
    // The outline of an arc lacks the radii. This adds one to the center, and filling closes the
    // path along the other, which gives a wedge.
    if (object.WhatObjInSet(T::arc, T::rtArc))
        area.lineTo(object.UnRtRect().MidPt());
    // The white pattern paints white whatever the fill color is.
    const Color color =
        object.FillPattern() == kWhitePat() ? Platform::Colors::White : object.FillColor()->Color();
    target.Paint(area, FeedbackPaint::Fill(color.WithAlpha(kWeakFillOpacity)));
}

void FernlyFrame(const FeedbackTarget& target, const TGObject& object)
{
    if (IsPicture(object) || ShowContent(target, object, FernlyFrame))
        return;
    // Text and dimensions are drawn whole. An object without a pen would leave no trace if it were
    // framed, so it gets a guide line.
    if (object.WhatObjInSet(T::dimLine, T::kAdvText, T::toolText))
        target.Draw(object);
    else if (!object.PenPattern() && (object.ObjectType() == T::line || IsShape(object)))
        FrameAsGuideline(target, object);
    else
        target.Frame(object);
}

void StrokeCenterLine(const FeedbackTarget& target, const TGObject& object)
{
    // With 3 screen units per unit of pen size, a pen of size 2 is 6 wide and gets a line, but one
    // of size 1 does not.
    if (target.ScreenWidthOf(object.PenSize()) <= kWidestNarrowPen)
        return;
    const Color contrast = ContrastTo(*object.PenColor());
    target.Paint(OutlinePath(object, target.Zoom()), FeedbackPaint::Pen(contrast.WithAlpha(0.5), 1));
}

void DrawColorOutline(const FeedbackTarget& target, const Color& color, const TGObject& object,
                      double opacity)
{
    if (ForEachMember(object,
                      [&](const TGObject& member) { DrawColorOutline(target, color, member, opacity); }))
        return;
    // A point has no outline path, so it is shown as a tick.
    if (object.ObjectType() == T::point)
        DrawColorPoint(target, color, object, opacity);
    else
        target.Paint(OutlinePath(object, target.Zoom()), FeedbackPaint::Pen(color.WithAlpha(opacity), 1));
}

void FrameAsGuideline(const FeedbackTarget& target, const TGObject& object, double opacity)
{
    DrawColorOutline(target, TGUserDefaults::GuidelineColor(), object, opacity);
}

void DrawColorPoint(const FeedbackTarget& target, const Color& color, const TGObject& point, double opacity)
{
    target.Add(TGConstructionTick(point.DataPoint(), 2, 1, color, opacity));
}

void HiliteBits(const FeedbackTarget& target, const Color& color, const TGObject& bitmap)
{
    // The crop rectangle is turned by the bitmap's angle, so the frame follows a rotated bitmap.
    if (bitmap.ObjectType() == T::bits)
        target.Paint(CreatePolyPath(TGPolygonRef(bitmap.CropRect(), bitmap.RotationAngle())),
                     FeedbackPaint::Pen(color.WithAlpha(1), 1));
}
