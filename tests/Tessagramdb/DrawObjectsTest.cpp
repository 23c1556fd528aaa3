/*
 * Draws two sheets of sample objects and compares them with stored pictures. Scenes() builds the
 * sheets from small factories, whose objects With() copies and changes, and Picture() draws a
 * sheet on a page just large enough for it. Positions follow from the order in which objects are
 * added, so inserting one in the middle moves those after it and changes the pictures.
 */
#include "DrawingPage.h"
#include "Harness/Pictures.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gmock/gmock.h>

#include <numbers>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;

TGSharedResource<TGColor> Color(double red, double green, double blue)
{
    return TGSharedResource<TGColor>(TGColor(Platform::Color(red, green, blue)));
}

const TGSharedResource<TGLineEndType> kFilledArrow(TGLineEndType({12, 4}, TGArrowType::arrow, 1));
const TGSharedResource<TGLineEndType> kOpenArrow(TGLineEndType({10, 4}, TGArrowType::arrow, 0));
const TGSharedResource<TGLineEndType> kCurvedArrow(TGLineEndType({12, 5}, TGArrowType::arrow, 5));
const TGSharedResource<TGLineEndType> kBall(TGLineEndType({3, 0}, TGArrowType::ball, 1));
const TGSharedResource<TGLineEndType> kSlash(TGLineEndType({4, 4}, TGArrowType::slash, 2));
const TGSharedResource<TGDashedLine> kDash(TGDashedLine(0, 0, {10, 5}));
// The third entry is a dash of length 0, which shows only through the caps of the line. The line
// that uses it therefore does not ask for butt caps.
const TGSharedResource<TGDashedLine> kDotDash(TGDashedLine(0, 0, {16, 4, 0, 4}));

TGObject Line(TGPoint from, TGPoint to)
{
    TGObject line(T::line);
    line.SetLinePts(from, to);
    return line;
}

// The rectangle is the one before rotation, and angles are in radians. The fill is removed, so a
// caller that wants one has to set its pattern again.
TGObject Shape(T type, const TGRect& rect, double angle = 0)
{
    TGObject shape(type);
    shape.SetUnRtRect(rect);
    if (angle != 0)
        shape.SetRotationAngle(angle);
    shape.SetFillPattern(kNonePat());
    return shape;
}

// A negative sweep runs the other way: 4.5 with -4 covers the same curve as 0.5 with 4, but starts
// at its other end.
TGObject Arc(const TGRect& ellipse, double start, double sweep)
{
    TGObject arc = Shape(T::arc, ellipse);
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
    return arc;
}

// Closing is a flag of its own: the closed triangle below repeats its first point and sets the
// flag as well.
TGObject Poly(T type, const std::vector<TGPoint>& points, bool closed = false)
{
    TGObject polygon(type);
    polygon.SetPolygonRef(TGPolygonRef(points));
    polygon.SetClosed(closed);
    polygon.SetFillPattern(kNonePat());
    return polygon;
}

// Changes a copy, so that one object can serve as the base of several samples. In nested calls the
// inner change is applied first.
template <typename Change>
TGObject With(const TGObject& object, Change change)
{
    TGObject changed = object.Copy();
    change(changed);
    return changed;
}

// Can be passed to With() as a change. A null end type also clears the flag for that end, so the
// line has no arrow there.
struct Arrows
{
    TGSharedResource<TGLineEndType> start, end;
    void operator()(TGObject& object) const
    {
        object.SetArrow1(start);
        object.SetArrow2(end);
        object.SetArrowAtStart(start != nullptr);
        object.SetArrowAtEnd(end != nullptr);
    }
};

struct Scene
{
    const char* name;
    std::vector<TGObject> objects;
};

std::vector<Scene> Scenes()
{
    std::vector<Scene> scenes;
    {
        Scene lines{"lines", {}};
        double v = 10;
        // Takes the line by value and moves it down to its own row. Rows are 14 apart, and the
        // line itself drops by 6 from left to right.
        const auto add = [&](TGObject line) {
            line.Offset(nullptr, {0, v});
            lines.objects.push_back(line);
            v += 14;
        };
        const TGObject line = Line({10, 0}, {110, 6});
        add(line);
        add(With(line, [](TGObject& o) { o.SetLineWidth(3); }));
        add(With(With(line, Arrows{kFilledArrow, kOpenArrow}), [](TGObject& o) { o.SetLineWidth(2); }));
        add(With(line, Arrows{kCurvedArrow, kBall}));
        add(With(line, Arrows{kSlash, kSlash}));
        add(With(line, [](TGObject& o) { o.SetDash(kDash); }));
        add(With(With(line, Arrows{kFilledArrow, nullptr}), [](TGObject& o) {
            o.SetDash(kDash);
            o.SetLineWidth(2);
            // Other caps would reach into the gaps between the dashes, by 1 unit on each side at
            // this width.
            o.SetEndCaps(TGLineCap::butt);
        }));
        add(With(line, [](TGObject& o) {
            o.SetDash(kDotDash);
            o.SetLineWidth(2);
        }));
        add(With(With(line, Arrows{kFilledArrow, kFilledArrow}), [](TGObject& o) {
            o.SetLineWidth(4);
            o.SetPenColor(Color(0, 0.3, 0.8));
            // At half opacity, any overlap between the shaft and an arrowhead that are painted
            // separately would show as a darker spot.
            o.SetPenAlpha(0.5);
        }));
        scenes.push_back(lines);
    }
    {
        Scene shapes{"shapes", {}};
        int place = 0;
        const auto add = [&](TGObject object) {
            // Fills rows of four cells, 50 wide and 40 high. The sixth object has place 5 and so
            // moves by (50, 40), to the second cell of the second row.
            object.Offset(nullptr, TGPoint(place % 4 * 50, place / 4 * 40));
            shapes.objects.push_back(object);
            ++place;
        };
        const auto look = [](TGObject& o) {
            o.SetLineWidth(2);
            // The factories leave objects without a fill pattern, and the color would not show
            // without one.
            o.SetFillPattern(kBlackPat());
            o.SetFillColor(Color(0.7, 0.85, 1));
        };
        const auto dashed = [](TGObject& o) {
            o.SetLineWidth(2);
            o.SetDash(kDash);
            o.SetEndCaps(TGLineCap::butt);
        };
        // Leaves a margin of 8 on all sides of a cell, except below zero-based rows of 40, where
        // it is 8 as well.
        const TGRect box(8, 8, 42, 32);
        add(With(Shape(T::rect, box), look));
        add(With(Shape(T::rtRect, box, 0.4), look));
        TGObject round = Shape(T::rrect, box, 0.4);
        round.SetOvalRad(12);
        add(With(round, look));
        add(With(Shape(T::oval, box), look));
        add(With(Shape(T::rOval, box, 0.4), look));
        add(With(Arc(box, 0.5, 4), look));
        TGObject turnedArc = Shape(T::rtArc, box, 0.4);
        turnedArc.SetStartAngle(0.5);
        turnedArc.SetArcAngle(4);
        add(With(turnedArc, look));
        const std::vector<TGPoint> zigzag{{8, 30}, {18, 8}, {28, 30}, {42, 10}};
        add(With(Poly(T::poly, zigzag), look));
        add(With(Poly(T::smooth, zigzag), look));
        add(With(Poly(T::smooth, zigzag, true), look));
        // Both ends are given twice. The two points between them lie far above and below the box
        // and bend the curve into an S.
        const std::vector<TGPoint> curve{{8, 30}, {8, 30}, {10, -10}, {40, 50}, {42, 10}, {42, 10}};
        add(With(Poly(T::bez, curve), look));
        add(With(Poly(T::poly, {{8, 8}, {42, 12}, {30, 32}, {8, 8}}, true), look));
        add(With(Shape(T::rect, box), dashed));
        add(With(Shape(T::rtRect, box, 0.4), dashed));
        add(With(Shape(T::oval, box), dashed));
        add(With(round, dashed));
        add(With(Arc(box, 0.5, 4), dashed));
        add(With(Poly(T::poly, zigzag), dashed));
        add(With(Poly(T::poly, {{8, 8}, {42, 12}, {30, 32}, {8, 8}}, true), dashed));
        add(With(Poly(T::bez, curve), dashed));
        add(With(Arc(box, 0.5, 4), Arrows{kFilledArrow, kFilledArrow}));
        // Runs against the arc before it, so the start and end arrows change places and have to
        // point along the reversed direction.
        add(With(Arc(box, 4.5, -4), Arrows{kOpenArrow, kFilledArrow}));
        add(With(Poly(T::bez, curve), Arrows{kFilledArrow, kFilledArrow}));
        add(With(Poly(T::smooth, zigzag), Arrows{kOpenArrow, kFilledArrow}));
        add(With(turnedArc, Arrows{kFilledArrow, kFilledArrow}));
        // Combines arrows with dashes on a turned arc, where the dashes have to fit the part of
        // the curve that the arrows leave.
        add(With(With(turnedArc, Arrows{kFilledArrow, kFilledArrow}), dashed));
        add(With(Poly(T::poly, zigzag), Arrows{kFilledArrow, kFilledArrow}));
        add(With(With(Poly(T::poly, zigzag), Arrows{kFilledArrow, kFilledArrow}), dashed));
        scenes.push_back(shapes);
    }
    return scenes;
}

QImage Picture(const Scene& scene, double zoom)
{
    TGRect area;
    for (const TGObject& object : scene.objects)
        area |= object.Extents();
    // Adds a margin and then rounds outwards to whole units, so that the page has a whole number
    // of pixels at zoom 1 and 3.
    area.Outset(4);
    area.FloorCeil();
    return DrawnOnPage(area, zoom, [&](TGStrokeworks* env) {
        // Draws in list order, so later objects cover earlier ones where they overlap.
        for (const TGObject& object : scene.objects)
            DrawItem(env, &object);
    });
}

} // namespace

TEST(DrawObjects, EveryKindLooksRight)
{
    // Each sheet is compared at both zooms under its own name, such as DrawObjects-lines-3. A
    // mismatch does not stop the loop, so one run reports all pictures that differ.
    for (const Scene& scene : Scenes())
        for (const int zoom : {1, 3})
            EXPECT_TRUE(MatchesPicture(Picture(scene, zoom),
                                       QStringLiteral("DrawObjects-%1-%2").arg(scene.name).arg(zoom)));
}
