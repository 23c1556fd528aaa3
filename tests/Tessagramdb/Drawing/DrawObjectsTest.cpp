/*
 * Draws sample objects, through DrawItem or as part of a whole TGDB, and checks the pixels against
 * reference pictures or against a second drawing of the same content. Scenes() is the common
 * source: one test paints its scenes directly, others put the same objects on the layers of a
 * drawing. Small builders make plain objects, and With() derives the variants. A scene's name ends
 * up in picture names and layer names, so renaming one reaches further than Scenes(). The palette,
 * the dark mode preference and gManyObjects are global, so tests that change them restore them
 * through scope guards.
 */
#include "Tessagramdb/Drawing/DrawObjects.h"

#include "Harness/Pictures.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Files/DrawingPreview.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/SampleObjects.h"

#include <gmock/gmock.h>

#include <QBuffer>
#include <QGuiApplication>
#include <QPalette>
#include <QScopeGuard>
#include <QScopedValueRollback>

#include <numbers>
#include <random>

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
// The third length is 0. Such a dash has no extent of its own and shows as a dot only where the
// line caps reach past its ends, so butt caps would make it vanish.
const TGSharedResource<TGDashedLine> kDotDash(TGDashedLine(0, 0, {16, 4, 0, 4}));

TGObject Line(TGPoint from, TGPoint to)
{
    TGObject line(T::line);
    line.SetLinePts(from, to);
    return line;
}

// Gives an outline only, because the fill pattern is set to none; callers that want a fill set a
// pattern afterwards. An angle of 0 skips SetRotationAngle altogether, so the unrotated kinds
// never get that call.
TGObject Shape(T type, const TGRect& rect, double angle = 0)
{
    TGObject shape(type);
    shape.SetUnRtRect(rect);
    if (angle != 0)
        shape.SetRotationAngle(angle);
    shape.SetFillPattern(kNonePat());
    return shape;
}

// Angles are in radians, and the sweep is relative to the start: 0.5 with a sweep of 4 ends at
// 4.5. A negative sweep runs the other way.
TGObject Arc(const TGRect& ellipse, double start, double sweep)
{
    TGObject arc = Shape(T::arc, ellipse);
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
    return arc;
}

// The closed flag is independent of the points: repeating the first point at the end does not set
// it, and setting it adds no point here.
TGObject Poly(T type, const std::vector<TGPoint>& points, bool closed = false)
{
    TGObject polygon(type);
    polygon.SetPolygonRef(TGPolygonRef(points));
    polygon.SetClosed(closed);
    polygon.SetFillPattern(kNonePat());
    return polygon;
}

// Applies a change to a copy and returns that, so the object passed in can be the base of further
// variants. The change is anything callable with a TGObject&, such as a lambda, an Arrows value or
// a plain function; nested calls apply the innermost change first.
template <typename Change>
TGObject With(const TGObject& object, Change change)
{
    TGObject changed = object.Copy();
    change(changed);
    return changed;
}

// A change for With() that sets both line ends at once. A null end type means no arrowhead at that
// end, so Arrows{kFilledArrow, nullptr} has one at the start only.
struct Arrows
{
    TGSharedResource<TGLineEndType> start, end;
    void operator()(TGObject& object) const
    {
        object.SetArrow1(start);
        object.SetArrow2(end);
        // The flags are derived from the pointers, so an end type and its flag cannot disagree,
        // and arrowheads from an earlier change are switched off too.
        object.SetArrowAtStart(start != nullptr);
        object.SetArrowAtEnd(end != nullptr);
    }
};

struct Scene
{
    // Part of the reference picture's name, and the name of the layer that FillDrawing creates for
    // the scene.
    const char* name;
    std::vector<TGObject> objects;
};

// Builds new objects on each call, so callers may move them or put them into a drawing without
// affecting each other. The place of an object follows from the order of the add() calls:
// inserting one in the middle shifts those after it and alters the reference pictures, while
// appending leaves the others where they were.
std::vector<Scene> Scenes()
{
    std::vector<Scene> scenes;
    {
        Scene lines{"lines", {}};
        double v = 10;
        // Stacks the lines downwards, 14 apart: the first is moved by 10, the second by 24, the
        // ninth by 122.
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
            o.SetEndCaps(TGLineCap::butt);
        }));
        add(With(line, [](TGObject& o) {
            o.SetDash(kDotDash);
            o.SetLineWidth(2);
        }));
        // Thick and half transparent, so that a shaft and an arrowhead painted one over the other
        // would show as a darker patch where they overlap.
        add(With(With(line, Arrows{kFilledArrow, kFilledArrow}), [](TGObject& o) {
            o.SetLineWidth(4);
            o.SetPenColor(Color(0, 0.3, 0.8));
            o.SetPenAlpha(0.5);
        }));
        scenes.push_back(lines);
    }
    {
        Scene shapes{"shapes", {}};
        int place = 0;
        // Fills a grid of four columns with cells 50 wide and 40 high. The sixth object has place
        // 5 and so moves by (5 % 4 * 50, 5 / 4 * 40) = (50, 40); the integer division is intended.
        const auto add = [&](TGObject object) {
            object.Offset(nullptr, TGPoint(place % 4 * 50, place / 4 * 40));
            shapes.objects.push_back(object);
            ++place;
        };
        const auto look = [](TGObject& o) {
            o.SetLineWidth(2);
            o.SetFillPattern(kBlackPat());
            o.SetFillColor(Color(0.7, 0.85, 1));
        };
        // Butt caps keep the gaps at their full 5. Caps that project by half the line width would
        // add 1 at both ends of each dash and leave only 3.
        const auto dashed = [](TGObject& o) {
            o.SetLineWidth(2);
            o.SetDash(kDash);
            o.SetEndCaps(TGLineCap::butt);
        };
        // 34 wide and 24 high, which leaves a margin of 8 in a 50 by 40 cell for thick lines,
        // arrowheads and rotated corners.
        const TGRect box(8, 8, 42, 32);
        add(With(Shape(T::rect, box), look));
        add(With(Shape(T::rtRect, box, 0.4), look));
        TGObject round = Shape(T::rrect, box, 0.4);
        round.SetOvalRad(12);
        add(With(round, look));
        add(With(Shape(T::oval, box), look));
        add(With(Shape(T::rOval, box, 0.4), look));
        add(With(Arc(box, 0.5, 4), look));
        // Arc() only makes the unrotated kind, so the rotated one is put together here with the
        // same start and sweep, to be comparable.
        TGObject turnedArc = Shape(T::rtArc, box, 0.4);
        turnedArc.SetStartAngle(0.5);
        turnedArc.SetArcAngle(4);
        add(With(turnedArc, look));
        const std::vector<TGPoint> zigzag{{8, 30}, {18, 8}, {28, 30}, {42, 10}};
        add(With(Poly(T::poly, zigzag), look));
        add(With(Poly(T::smooth, zigzag), look));
        add(With(Poly(T::smooth, zigzag, true), look));
        // Six points for a single curve: each end point stands twice, and the two points in
        // between pull the curve up and down, beyond the top and bottom of the box.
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
        // The same arc as in the line above but traced backwards, from 4.5 to 0.5, so the heads
        // have to turn round and the start and end types change places.
        add(With(Arc(box, 4.5, -4), Arrows{kOpenArrow, kFilledArrow}));
        add(With(Poly(T::bez, curve), Arrows{kFilledArrow, kFilledArrow}));
        add(With(Poly(T::smooth, zigzag), Arrows{kOpenArrow, kFilledArrow}));
        add(With(turnedArc, Arrows{kFilledArrow, kFilledArrow}));
        add(With(With(turnedArc, Arrows{kFilledArrow, kFilledArrow}), dashed));
        add(With(Poly(T::poly, zigzag), Arrows{kFilledArrow, kFilledArrow}));
        add(With(With(Poly(T::poly, zigzag), Arrows{kFilledArrow, kFilledArrow}), dashed));
        scenes.push_back(shapes);
    }
    {
        Scene effects{"effects", {}};
        int place = 0;
        // Moves a copy, since some objects are added and then used again as a base. Without the
        // copy, the offset of translucentArrow could carry over into its shadowed variant.
        const auto add = [&](const TGObject& object) {
            TGObject placed = object.Copy();
            placed.Offset(nullptr, TGPoint(place % 4 * 50, place / 4 * 40));
            effects.objects.push_back(placed);
            ++place;
        };
        const auto filled = [](TGObject& o) {
            o.SetFillPattern(kBlackPat());
            o.SetFillColor(Color(1, 0.85, 0.4));
        };
        const TGRect box(8, 8, 42, 32);
        const TGObject rect = With(Shape(T::rect, box), filled);
        // Returns a change for With(). The blur is captured by value because the parameter is gone
        // by the time the returned function runs; the same holds for the gradient data below.
        const auto shadow = [](double blur) {
            return [blur](TGObject& o) {
                o.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.6, {4, -4}, blur, kBlackColor())));
            };
        };
        // With a pen alpha of 0.5, shaft and heads must look like one shape, alone and with a
        // shadow.
        const TGObject translucentArrow =
            With(With(Line({8, 30}, {42, 10}), Arrows{kFilledArrow, kFilledArrow}), [](TGObject& o) {
                o.SetLineWidth(4);
                o.SetPenAlpha(0.5);
            });
        const auto gradient = [](KGradientType type, double angle) {
            TGGradientData data;
            data.SetType(type);
            data.SetAngle(angle);
            data.SetEnd({0.5, 0.5});
            // The colours sit at 0.2 and 0.8 instead of 0 and 1, so the picture also shows how the
            // stretches before the first and after the last one are filled.
            data.Colors() = {{1, 0, 0, 1, 0.2}, {0, 0, 1, 1, 0.8}};
            return [data](TGObject& o) { o.SetGradient(TGSharedResource<TGGradient>(TGGradient(data))); };
        };
        add(With(rect, shadow(0)));
        add(With(rect, shadow(3)));
        add(With(Line({8, 30}, {42, 10}), shadow(0)));
        add(With(With(Line({8, 30}, {42, 10}), Arrows{kFilledArrow, kFilledArrow}), shadow(0)));
        add(translucentArrow);
        add(With(translucentArrow, shadow(3)));
        add(With(With(Poly(T::poly, {{8, 30}, {18, 8}, {28, 30}, {42, 10}}), filled), [](TGObject& o) {
            o.SetLineWidth(4);
            o.SetFillAlpha(0.3);
            o.SetPenAlpha(0.6);
            Arrows{nullptr, kOpenArrow}(o);
        }));
        add(With(With(Shape(T::oval, box), filled), [](TGObject& o) {
            o.SetLineWidth(6);
            o.SetFillAlpha(0.5);
            o.SetPenAlpha(0.5);
        }));
        add(With(rect, gradient(kLinearGradient, 0)));
        add(With(rect, gradient(kLinearGradient, kPi / 4)));
        add(With(With(Shape(T::oval, box), filled), gradient(kRadialGradient, 0)));
        // Only 8 by 8, against 34 by 24 for the other gradients, to cover a gradient on a very
        // small object.
        add(With(With(Shape(T::rect, TGRect(20, 15, 28, 23)), filled), gradient(kLinearGradient, 0)));
        add(With(Shape(T::rect, box), [](TGObject& o) {
            o.SetFillPattern(TGSharedResource<TGPattern>(TGPattern(TGPageBreakPattern())));
            o.SetFillColor(Color(0, 0.5, 0));
            o.SetPenPattern(kGrayPat());
            o.SetLineWidth(4);
        }));
        scenes.push_back(effects);
    }
    {
        Scene measures{"measures", {}};
        // Adds a dimension line with fixed text. The text box grows with the font size: size 10
        // passes 12 and 6 to TGRect, size 2 passes 2.4 and 1.2.
        const auto dimension = [&](TGPoint from, TGPoint to, TGPoint text, bool inside, bool aligned,
                                   double size) {
            TGObject line = With(TGObject(T::dimLine), Arrows{kFilledArrow, kFilledArrow});
            line.SetLine({from, to});
            line.SetTextFont(Platform::Font("LiberationSans", size));
            line.SetTextSize(size);
            line.SetTextRect(TGRect(text, size * 1.2, size * 0.6));
            line.SetDimText(QStringLiteral("123"));
            line.SetDimFlag(TGDimensionDataRef::arrowsInside, inside);
            line.SetDimFlag(TGDimensionDataRef::rotatedText, aligned);
            line.SetFillPattern(kNonePat());
            measures.objects.push_back(line);
        };
        dimension({10, 20}, {110, 20}, {60, 12}, true, false, 10);
        dimension({110, 90}, {50, 30}, {85, 52}, true, true, 10);
        // The ends are only 20 apart, which leaves little room between them, so this one has its
        // arrows outside.
        dimension({50, 100}, {70, 100}, {60, 92}, false, false, 10);
        dimension({10, 40}, {40, 70}, {32, 50}, true, true, 2);

        TGObject arc = With(TGObject(T::dimArc), Arrows{kFilledArrow, kFilledArrow});
        arc.SetUnRtRect(TGRect(130, 20, 190, 80));
        arc.SetStartAngle(-0.8);
        // Runs from -0.8 to 0.8. A sweep of 1.6 radians is 91.7 degrees, which is why the text
        // says 92°; it is set by hand and does not follow the angle.
        arc.SetArcAngle(1.6);
        arc.SetTextFont(Platform::Font("LiberationSans", 10));
        arc.SetTextSize(10);
        arc.SetTextRect(TGRect(TGPoint(160, 12), 12, 6));
        arc.SetDimText(QStringLiteral("92°"));
        measures.objects.push_back(arc);

        for (int style = 0; style < 8; ++style) {
            TGObject point(T::point);
            // Two rows of four styles, 20 apart: style 5 lands at (130 + 1 * 20, 70 + 1 * 20) =
            // (150, 90).
            point.SetDataPoint(TGPoint(130 + style % 4 * 20, 70 + style / 4 * 20));
            point.SetPointStyle(style);
            point.SetPointSize(12);
            measures.objects.push_back(point);
        }
        scenes.push_back(measures);
    }
    return scenes;
}

// Paints the objects straight through DrawItem, without a drawing or layers. The picture's size
// comes from the united extents, so a change in what Extents() returns alters the picture even if
// the painting stays the same.
QImage Picture(const Scene& scene, double zoom)
{
    TGRect area;
    for (const TGObject& object : scene.objects)
        area |= object.Extents();
    // The margin keeps paint at the very edge of the extents visible. Rounding to whole units
    // afterwards puts the borders on whole pixels at the integer zooms used here.
    area.Outset(4);
    area.FloorCeil();
    return DrawnOnPage(area, zoom, [&](TGStrokeworks* env) {
        for (const TGObject& object : scene.objects)
            DrawItem(env, &object);
    });
}

} // namespace

// Four scenes at two zooms make eight reference pictures, with names such as DrawObjects-lines-3.
TEST(DrawObjects, EveryKindLooksRight)
{
    for (const Scene& scene : Scenes())
        for (const int zoom : {1, 3})
            EXPECT_TRUE(MatchesPicture(Picture(scene, zoom),
                                       QStringLiteral("DrawObjects-%1-%2").arg(scene.name).arg(zoom)));
}

namespace {

TGObject Group(const std::vector<TGObject>& members)
{
    TGObject group(T::grp);
    group.GroupData().SetList(TGObjectList(nullptr, members));
    return group;
}

// The instance is rotated and also mirrored, because the horizontal scale is negative: its parts
// come out 1.2 times as wide and flipped. Nested symbols combine these transformations.
TGObject Symbol(const std::vector<TGObject>& parts)
{
    TGSymbolDataRef definition;
    definition.SetList(TGObjectList(nullptr, parts));
    TGObject instance(T::user);
    instance.UserData().SetSymbolData(definition);
    instance.SetSymbolAngle(0.3);
    instance.SetSymHScale(-1.2);
    return instance;
}

/// Nested groups and symbols, with plain shapes and with other objects.
std::vector<TGObject> Assemblies()
{
    const TGObject bed = With(Shape(T::rect, TGRect(0, 0, 40, 30)), [](TGObject& rect) {
        rect.SetFillPattern(kBlackPat());
        rect.SetFillColor(Color(0.6, 0.8, 0.5));
    });
    const TGObject tree = Symbol({Shape(T::oval, TGRect(0, 0, 20, 20)), Line({0, 10}, {20, 10})});
    // Contains the tree directly and again inside a group, so symbols occur within a symbol at two
    // different depths.
    const TGObject garden = Symbol({bed, tree, Group({tree, Line({40, 0}, {0, 30})})});
    const TGObject hidden = With(SampleObjects().back(), [](TGObject& text) { text.SetHidden(true); });
    const TGObject door = Group({With(bed, SetCover), Line({0, 0}, {40, 30})});
    return {tree,
            garden,
            door,
            Group({garden, Group({bed, hidden})}),
            With(Group({bed, tree}), [](TGObject& group) { group.SetFillAlpha(0.5); }),
            Group({tree, SampleObjects().back()})};
}

/// Places all objects many times, overlapping each other, on layers with all display settings.
void FillCrowdedDrawing(TGDB& db, const TGRect& page)
{
    std::vector<TGObject> samples = SampleObjects();
    const auto add = [&](const std::vector<TGObject>& more) {
        samples.insert(samples.end(), more.begin(), more.end());
    };
    add(Assemblies());
    for (const Scene& scene : Scenes())
        add(scene.objects);
    QImage chequered(6, 6, QImage::Format_ARGB32_Premultiplied);
    // One green pixel off the centre of a yellow tile makes it visible in the pixels if the tiles
    // start at a different place.
    chequered.fill(Qt::yellow);
    chequered.setPixelColor(2, 2, Qt::darkGreen);
    TGPattern pattern;
    pattern.SetPatternType(TGPattern::kImage);
    pattern.SetImage(chequered);
    samples.push_back(With(Shape(T::oval, TGRect(0, 0, 70, 50)), [&](TGObject& object) {
        object.SetFillPattern(TGSharedResource<TGPattern>(pattern));
    }));

    samples.push_back(With(Line({0, 0}, {100, 9}), [](TGObject& line) {
        line.SetLineWidth(3);
        line.SetEndCaps(TGLineCap::butt);
    }));

    const std::shared_ptr<TGLayer> opaque = db.AddLayer("opaque"), pale = db.AddLayer("pale"),
                                   gray = db.AddLayer("gray"), red = db.AddLayer("red");
    pale->SetAlpha(0.5);
    gray->SetGray(true);
    red->SetColor(Color(0.8, 0, 0));
    // The fixed seed repeats the same layout in each run with a given standard library. The test
    // compares two drawings of one TGDB, so it does not depend on the exact positions.
    std::mt19937 random(1);
    // Starting at -100 lets objects stick out over the left and top edges too, so some of them are
    // cut by the page.
    std::uniform_real_distribution<double> column(-100, page.right), row(-100, page.bottom);
    // The opaque layer is listed three times and so gets 12 rounds of samples, the other layers 4
    // each.
    for (const std::shared_ptr<TGLayer>& layer : {opaque, opaque, opaque, pale, gray, red})
        for (int round = 0; round < 4; ++round)
            for (const TGObject& sample : samples) {
                TGObject copy = sample.Copy();
                // Values in braces are evaluated from left to right, so the column is drawn before
                // the row; as plain function arguments their order would be open.
                copy.Offset(&db, {column(random), row(random)});
                // Undo keeps deleted objects, in groups, too.
                layer->LayerList().Append(&db, copy)->SetDeleted(round == 1);
                // Here the group itself stays and only its first member is marked, unlike in round
                // 1, where whole objects are.
                if (round == 2 && copy.ObjectType() == T::grp)
                    copy.GroupList()[0].SetDeleted(true);
            }
}

} // namespace

// Sets arrowheads on closed shapes and expects exactly the picture of the same shape without them,
// for three kinds, solid and dashed.
TEST(DrawObjects, WhatIsClosedHasNoArrowheads)
{
    const auto picture = [](const TGObject& object) {
        return DrawnOnPage({0, 0, 60, 60}, 2, [&](TGStrokeworks* env) { DrawItem(env, &object); });
    };
    const std::vector<TGPoint> corners{{10, 10}, {50, 15}, {30, 50}, {10, 10}};
    for (const T kind : {T::poly, T::smooth, T::bez})
        for (const bool dashed : {false, true}) {
            // The Bézier form of a closed outline: it starts and ends at (10, 10), and both ends
            // are doubled as in the open curve of Scenes().
            const std::vector<TGPoint> curve{{10, 10}, {10, 10}, {60, 0}, {60, 60}, {10, 10}, {10, 10}};
            TGObject shape = Poly(kind, kind == T::bez ? curve : corners, true);
            if (dashed)
                shape.SetDash(kDash);
            const TGObject withArrows = With(shape, Arrows{kFilledArrow, kFilledArrow});
            EXPECT_EQ(picture(withArrows), picture(shape)) << int(kind) << dashed;
        }
}

// Draws the same crowded TGDB twice, with gManyObjects at 1 and at a million, and expects matching
// pixels, first as on screen and then as an exported picture.
TEST(DrawObjects, AllCoresPaintTheSamePixelsAsOne)
{
    const TGRect page(0, 0, 1500, 750);
    TGDB db;
    FillCrowdedDrawing(db, page);
    const QPalette light = QGuiApplication::palette();
    // Runs on leaving the test by whatever way, so later tests do not inherit a dark palette or
    // the changed preference.
    const auto restore = qScopeGuard([&] {
        QGuiApplication::setPalette(light);
        TGUserDefaults::ResetInDarkModeUseDarkBackground();
    });
    TGUserDefaults::SetInDarkModeUseDarkBackground(true);

    struct Screen
    {
        double zoom, pixelRatio;
        bool isDark, isMasked; ///< like references
    };
    // The product of zoom and pixel ratio names the picture, here 0.06, 0.4, 1.25, 2 and 2.3. A
    // new entry needs a product of its own: zoom 2 at ratio 1 would clash with zoom 1 at ratio 2.
    for (const auto& [zoom, pixelRatio, isDark, isMasked] :
         {Screen{0.06, 1, false, false}, Screen{0.4, 1, false, true}, Screen{1, 1.25, true, false},
          Screen{1, 2, false, true}, Screen{2.3, 1, false, false}}) {
        QGuiApplication::setPalette(isDark ? QPalette(Qt::black) : light);
        const auto picture = [&](std::size_t many) {
            // Holds the value only while this picture is drawn, then puts back the previous one,
            // so the two calls do not influence each other.
            const QScopedValueRollback onAllCores(gManyObjects, many);
            const auto draw = [&](TGStrokeworks* env) {
                env->ClipToIntersection(page); // as windows do
                if (isMasked) {
                    // An ellipse as clip, since a clip that is not a rectangle has to be respected
                    // by each part of the drawing, however the work is divided.
                    env->AddEllipseInRect(page);
                    env->Clip();
                }
                db.DrawDB(env, &page);
            };
            return DrawnOnPage(page, zoom, draw, pixelRatio);
        };
        constexpr PictureTolerance kRounding{.level = 2, .share = 0}; // for antialiased curves
        EXPECT_TRUE(SamePicture(picture(1), picture(1'000'000),
                                QStringLiteral("DrawObjects-cores-%1").arg(zoom * pixelRatio), kRounding))
            << "at zoom " << zoom << ", " << pixelRatio << " pixels for one";
    }

    // The last screen was a light one, so the exports below run with the light palette. They get
    // no tolerance at all.
    db.SetDrawingSize(page.Size());
    for (const double pixelsPerPoint : {0.3, 1.7}) {
        const auto exported = [&](std::size_t many) {
            const QScopedValueRollback onAllCores(gManyObjects, many);
            return DrawingPicture(&db, pixelsPerPoint);
        };
        EXPECT_TRUE(SamePicture(exported(1), exported(1'000'000),
                                QStringLiteral("DrawObjects-exported-%1").arg(pixelsPerPoint), {0, 0}));
    }
}

namespace {

/// Adds every scene on a separate layer. The layers have different display settings.
void FillDrawing(TGDB& db)
{
    db.SetDefaultUnits(TGUnitRecord(kCentimetres, 2)); // used for the grid
    db.SetUndo();
    for (const Scene& scene : Scenes()) {
        const std::shared_ptr<TGLayer> layer = db.AddLayer(scene.name);
        for (const TGObject& object : scene.objects)
            layer->LayerList().Append(&db, object);
    }
    // These names must match those in Scenes(). The effects layer keeps its defaults, as a plain
    // case beside the pale, the coloured and the gray one.
    db.FindLayer("shapes")->SetAlpha(0.5);
    db.FindLayer("lines")->SetColor(Color(0.8, 0, 0));
    db.FindLayer("measures")->SetGray(true);
    db.GuideLineList().Append(&db, With(TGObject(T::guideLine), [](TGObject& line) {
        line.SetLine({{0, 150}, {250, 90}});
    }));
}

void DrawPart(TGDB& db, TGStrokeworks* env, const TGRect& part)
{
    // Restores the clip on return. Without it, the next part would be intersected with this one,
    // and parts that only touch would leave nothing to draw on.
    const StClipState clip(env);
    env->ClipToIntersection(part);
    db.PreObjectDraw(env, part);
    db.DrawDB(env, &part);
    db.PostObjectDraw(env, part);
}

} // namespace

TEST(DrawObjects, OnlyPicturesInSightAreRead)
{
    QImage image(40, 30, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    QBuffer file;
    image.save(&file, "png");
    TGDB db;
    std::vector<Platform::Picture> pictures;
    for (const double left : {10, 300}) {
        TGObject bitmap(T::bits);
        TGImageDataRef record;
        // The digits after the end of the PNG data make the two files differ in their bytes, so
        // they cannot pass for the same picture; a PNG reader stops before them.
        record.SetEncoded(file.data() + QByteArray::number(left));
        record.SetDestRect({left, 10, left + 40, 40});
        record.SetCropRect(record.DestRect());
        bitmap.SetImageData(record);
        pictures.push_back(record.Picture());
        db.CurrentList().Append(&db, bitmap);
    }
    const TGRect seen(0, 0, 100, 100);
    // The first picture spans 10 to 50 and lies within the 100 by 100 area, the second starts at
    // 300 and lies outside. Only the drawing matters here, so the image is dropped.
    DrawnOnPage(seen, 1, [&](TGStrokeworks* env) { db.DrawDB(env, &seen); });
    EXPECT_TRUE(pictures[0].HasRead(1));
    EXPECT_FALSE(pictures[1].HasRead(1));
}

// Checks two things: that four separately clipped parts add up to the picture drawn in one go, and
// that drawing leaves the flags and attributes of the objects as they were.
TEST(DrawObjects, PartsDrawnOneByOneGiveTheWhole)
{
    TGDB db;
    FillDrawing(db);
    const TGRect page(0, 0, 240, 240);
    const TGPoint cut(97, 37); // through a shadow, beside the object that casts it
    std::vector<std::pair<std::uint32_t, TGSharedResource<TGAttributeRec>>> before, after;
    const auto note = [&](auto& states) {
        for (TGObjectIterator all(&db, false, &TGObject::AllObjectTest, AllLayers); all.Next();)
            states.emplace_back(all.Object()->Flags(), all.Object()->AttributeRef());
    };
    for (const double zoom : {1, 2}) {
        const QImage whole = DrawnOnPage(page, zoom, [&](TGStrokeworks* env) { DrawPart(db, env, page); });
        // Noted after the first complete drawing, so the comparison at the end covers what the
        // later drawings do to the objects.
        if (before.empty())
            note(before);
        const QImage parts = DrawnOnPage(page, zoom, [&](TGStrokeworks* env) {
            // The rectangles from the cut to the four corners, such as 97 by 37 at the top left
            // and 143 by 203 at the bottom right, cover the page without overlapping. An overlap
            // would paint the half transparent layer twice.
            for (int corner = 0; corner < 4; ++corner)
                DrawPart(db, env, TGRect(cut, page.GetPt(corner)));
        });
        EXPECT_TRUE(MatchesPicture(whole, QStringLiteral("DrawObjects-layers-%1").arg(zoom)));
        // If the clip cuts a line, the painter rounds the line's edges slightly differently.
        EXPECT_TRUE(SamePicture(parts, whole, QStringLiteral("DrawObjects-parts-%1").arg(zoom), {2, 0}));
    }
    note(after);
    EXPECT_EQ(before, after);
}
