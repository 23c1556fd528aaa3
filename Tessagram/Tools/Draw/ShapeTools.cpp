// Rectangles, regular polygons, circles and ovals.

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagram/Tools/Draw/ShapeOptions.h"
#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Edit/ObjectsFromPoints.h"
#include "Tessagramdb/Edit/SimpleEditHandlers.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"

namespace {

using Entry = TGSimpleObjectToolDelegate;

/// Makes an object from two points, which `set` may move, and shows the line between them.
template <typename Setter>
TGObject Spanned(Entry& entry, TGObjectType kind, Setter set)
{
    // These are copies that `set` receives by reference. The line must be shown after `set`, so
    // that it joins the points as moved.
    TGPoint first = entry.point(0);
    TGPoint second = entry.point(1);
    TGObject object(kind);
    set(first, second, object);
    if (entry.tool()->toolID() != ovalToolID)
        entry.showLine(first, second);
    return object;
}

TGObject Rectangle(Entry& entry)
{
    return Spanned(entry, TGObjectType::rect, [&](TGPoint& first, TGPoint& second, TGObject& object) {
        SetRectObj(entry.db(), first, second, object, entry.optionDown());
    });
}

TGObject RoundRectangle(Entry& entry)
{
    return Spanned(entry, TGObjectType::rrect, [&](TGPoint& first, TGPoint& second, TGObject& object) {
        SetRRectObj(entry.db(), first, second, object, entry.optionDown());
    });
}

TGObject RegularPolygon(Entry& entry)
{
    // Must come before the polygon is built. The limits in the form apply to typed values, but
    // this tool can be used without the form ever being opened.
    KeepNumberOfSidesInRange();
    return Spanned(entry, TGObjectType::poly, [&](TGPoint& centre, TGPoint& vertex, TGObject& object) {
        SetRegPolyObj(entry.db(), centre, vertex, object);
    });
}

// Serves the plain oval tool as well as the circles by radius and by diameter; SetOvalObj() gets
// the tool's ID to tell them apart. The snaps are swapped before Spanned() reads the points.
TGObject Ellipse(Entry& entry)
{
    // If the radius or the diameter is perpendicular to an object, the circle is tangent to it.
    if (gPerpTanSnap.TanObj().NotEmptyObject())
        gPerpTanSnap.SwapSnaps();
    return Spanned(entry, TGObjectType::oval, [&](TGPoint& first, TGPoint& second, TGObject& object) {
        SetOvalObj(entry.db(), entry.tool()->toolID(), first, second, object, entry.optionDown());
    });
}

TGObject ThreePointCircle(Entry& entry)
{
    const TGPoint a = entry.point(0), b = entry.point(1), c = entry.point(2);
    entry.showTicks({a, b, c});
    entry.showLine(a, b);
    entry.showLine(b, c);
    TGRect box;
    // Fills `box` with the bounds of the circle, which are all that an unrotated oval needs as its
    // data.
    Pt3Circle(a, b, c, box);
    TGObject circle(TGObjectType::oval);
    circle.SetDataRect(box);
    return circle;
}

/// The points are a corner, one in the direction of the first side, and the opposite corner.
template <TGObjectType kKind>
TGObject Rotated(Entry& entry)
{
    // Example in x and y: corner (0, 0), along (1, 0) and opposite (4, 2) give the foot (4, 0),
    // the centre (2, 1) and half sizes 2 and 1, so the unrotated rectangle runs from (0, 0) to (4,
    // 2). How far away the second point lies doesn't matter, only its direction.
    const TGPoint corner = entry.point(0), along = entry.point(1), opposite = entry.point(2);
    // Two equal points give no direction for the first side, so neither the foot nor the angle
    // could be found. The result is then an empty object.
    if (corner == along)
        return {};
    const TGPoint foot = PerpendicularPt(corner, along, opposite);
    const TGPoint middle = MidPt(corner, foot);
    entry.showLine(corner, foot);
    // Starts in the middle of the first side and runs parallel to the second side, over its full
    // length.
    entry.showLine(middle, middle + (opposite - foot));

    const TGPoint centre = MidPt(corner, opposite);
    // Lengths are measured along the tilted sides, so they hold for the rectangle before rotation.
    // The tilt is stored separately as the angle.
    const TGPoint half(LineLength(corner, foot) / 2, LineLength(foot, opposite) / 2);
    TGObject object(kKind);
    object.SetRotationAngle(ArcTan(along, corner));
    object.SetUnRtRect(TGRect(centre - half, centre + half));
    return object;
}

// Shared by the rectangle, round rectangle and oval entries. It must stay above kTools, since
// objects in one file are initialized in the order of their definition.
const auto kWidthAndHeight = TypedAs<TGFromMiddle<TGWidthHeightEditHandler>>("Edit - Rectangle");

SimpleTool::EditHandlerMaker Circle(TGCircleToolMode mode)
{
    constexpr bool kAltTakesOther = true;
    return TypedAs<TGRadiusEditHandler>("Edit - Circle", mode, kAltTakesOther);
}

// The number that opens each SimpleTool is its count of points and must cover the highest index
// its function reads: Rotated() and ThreePointCircle() read point(2), so they need 3.
const BuiltInTool kTools[] = {
    {rectangleToolID, kAllButArrows, SimpleTool{2, Rectangle, kWidthAndHeight, ShiftKind::square}},
    {roundRectangleToolID, kAllButArrows,
     SimpleTool{2, RoundRectangle, kWidthAndHeight, ShiftKind::square,
                TGRoundRectangleToolOptionsController}},
    {rotatedRectangleToolID, kAllButArrows,
     SimpleTool{3, Rotated<TGObjectType::rtRect>,
                TypedAs<TGRotatedRectEditHandler>("Edit - Rotated Rectangle"), ShiftKind::square}},
    {regularPolygonToolID, kAllButArrows,
     SimpleTool{2, RegularPolygon,
                TypedAs<TGRadiusEditHandler>("Edit - Regular Polygon", TGCircleToolMode::radius),
                ShiftKind::angle, TGRegularPolygonToolOptionsController}},
    {ovalToolID, kAllButArrows, SimpleTool{2, Ellipse, kWidthAndHeight, ShiftKind::square}},
    {rotatedOvalToolID, kAllButArrows,
     SimpleTool{3, Rotated<TGObjectType::rOval>, TypedAs<TGRotatedRectEditHandler>("Edit - Rotated Oval"),
                ShiftKind::square}},
    {ovalByRadiusToolID, kAllButArrows, SimpleTool{2, Ellipse, Circle(TGCircleToolMode::radius)}},
    {ovalByDiameterToolID, kAllButArrows, SimpleTool{2, Ellipse, Circle(TGCircleToolMode::diameter)}},
    {oval3PtToolID, kAllButArrows,
     SimpleTool{3, ThreePointCircle, TypedAs<TGPtEditHandler>("Edit - Circle, 3 Point")}},
};

} // namespace
