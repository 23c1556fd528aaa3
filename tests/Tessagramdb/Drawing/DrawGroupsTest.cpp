/*
 * Draws groups, symbols, bitmaps, PDF pages and plug-in objects through DrawItem and examines the
 * pixels. Small builders make the objects, and Scene arranges sixteen of them in a grid for the
 * stored pictures. The other tests count pixels or compare two drawings that have to look alike,
 * such as a symbol and its bare content. Nothing here belongs to a database, so the builders pass
 * null where one is expected.
 */
#include "Harness/Pictures.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QBuffer>
#include <QPageSize>
#include <QPainter>
#include <QPdfWriter>

#include <gmock/gmock.h>

#include <numbers>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;

TGSharedResource<TGColor> Color(double red, double green, double blue)
{
    return TGSharedResource<TGColor>(TGColor(Platform::Color(red, green, blue)));
}

TGObject Box(const TGRect& rect, const TGSharedResource<TGColor>& color)
{
    TGObject box(T::rect);
    box.SetDataRect(rect);
    box.SetFillPattern(kBlackPat());
    box.SetFillColor(color);
    return box;
}

TGObject Group(const std::vector<TGObject>& members)
{
    TGObject group(T::grp);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}

/// A flag with its pole on the left, which shows whether it is rotated or mirrored.
std::vector<TGObject> Flag()
{
    TGObject pole(T::line);
    pole.SetLinePts({0, 0}, {0, 20});
    pole.SetLineWidth(2);
    TGObject cloth(T::poly);
    cloth.SetPolygonRef(TGPolygonRef({{0, 0}, {16, 5}, {0, 10}, {0, 0}}));
    cloth.SetClosed(true);
    cloth.SetFillPattern(kBlackPat());
    cloth.SetFillColor(kRedColor());
    // Tests pick these by index: 0 is the pole, 1 the cloth.
    return {pole, cloth};
}

TGObject Symbol(const TGPoint& place, double angle, double hScale, double vScale)
{
    TGSymbolDataRef flag;
    // The foot of the pole is the origin, so it lands on `place`, and the symbol turns and is
    // scaled around it.
    flag.SetOrigin({0, 20});
    flag.SetList(TGObjectList(nullptr, Flag()));
    TGUserDataRef data;
    data.SetSymbolData(flag);
    data.SetLocation(place);
    data.SetAngle(angle);
    data.SetHScale(hScale);
    data.SetVScale(vScale);
    TGObject symbol(T::user);
    symbol.SetUserData(data);
    return symbol;
}

/// Green, with a red top left and a blue top right.
template <typename Device>
void PaintCorners(Device& device, double unit)
{
    // The painter ends when the function returns, so the device can be read afterwards. `unit` is
    // the side of one square of the 4 × 3 picture.
    QPainter painter(&device);
    painter.scale(unit, unit);
    painter.fillRect(0, 0, 4, 3, Qt::green);
    painter.fillRect(0, 0, 1, 1, Qt::red);
    painter.fillRect(3, 0, 1, 1, Qt::blue);
}

TGObject Bitmap(const TGRect& place, const TGRect& crop)
{
    QImage image(4, 3, QImage::Format_ARGB32_Premultiplied);
    PaintCorners(image, 1);
    // A hole, through which a fill behind the bitmap can show.
    image.setPixelColor(1, 1, Qt::transparent);
    TGObject bitmap(T::bits);
    bitmap.SetImage(image);
    bitmap.SetDestRect(place);
    bitmap.SetCropRect(crop);
    bitmap.SetFillPattern(kNonePat());
    return bitmap;
}

TGObject Page(const TGRect& place, const TGRect& crop)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    {
        // At 72 dots per inch a unit of the painter is a point, so squares of 10 fill the 40 × 30
        // page, and without margins they begin at its corner. The block ends the writer before the
        // bytes are read.
        QPdfWriter writer(&buffer);
        writer.setResolution(72);
        writer.setPageSize(QPageSize(QSizeF(40, 30), QPageSize::Point));
        writer.setPageMargins({});
        PaintCorners(writer, 10);
    }
    TGObject page;
    EXPECT_TRUE(CreatePDF(bytes, page));
    page.SetDestRect(place);
    page.SetCropRect(crop);
    page.SetFillPattern(kNonePat());
    return page;
}

std::vector<TGObject> Scene()
{
    std::vector<TGObject> objects;
    const auto add = [&](TGObject object) {
        // Cells are 50 × 40 units, four to a row: the object at place 5 moves by (50, 40). Sixteen
        // objects fill the 160 units of height that the test draws.
        const std::size_t place = objects.size();
        object.Offset(nullptr, TGPoint(double(place % 4) * 50, double(place / 4) * 40));
        objects.push_back(object);
    };
    const auto with = [](TGObject object, auto change) {
        change(object);
        return object;
    };
    const auto translucent = [](TGObject& object) { object.SetFillAlpha(0.5); };
    const auto shadowed = [](TGObject& object) {
        object.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, {3, -3}, 2, kBlackColor())));
    };

    const std::vector<TGObject> boxes{Box({4, 4, 30, 22}, Color(0.2, 0.5, 1)),
                                      Box({16, 12, 44, 34}, Color(1, 0.8, 0))};
    add(Group(boxes));
    add(with(Group(boxes), translucent));
    add(with(Group({with(boxes[0], shadowed), boxes[1]}), translucent));
    add(Group({Group(boxes), Symbol({24, 30}, 0, 1, 1)}));

    add(Symbol({10, 32}, 0, 1, 1));
    // A negative scale mirrors: the cloth of 16 units goes left from the pole and is 24 units
    // long.
    add(Symbol({40, 32}, 0, -1.5, 1));
    add(Symbol({20, 30}, kPi / 3, 1, 1));
    add(with(Symbol({20, 4}, 0, 1, -1), shadowed));

    // `place` gives each of the 4 × 3 squares 10 units. Cropping to `place` itself cuts nothing
    // off, while `crop` takes 8 units from the right and from the bottom.
    const TGRect place(4, 4, 44, 34), crop(4, 4, 36, 26);
    add(Bitmap(place, place));
    add(with(Bitmap(place, crop), [](TGObject& object) { object.SetRotationAngle(kPi / 6); }));
    // The crop rectangle is larger than the bitmap here, by 4 units at the left and top, 20 at the
    // right and 14 below.
    add(with(Bitmap({8, 8, 24, 20}, place), [&](TGObject& object) {
        translucent(object);
        object.SetFillPattern(kBlackPat());
        object.SetFillColor(Color(1, 0, 1));
    }));
    add(with(Bitmap(place, crop), shadowed));

    add(Page(place, place));
    add(with(Page(place, crop), [](TGObject& object) { object.SetRotationAngle(kPi / 6); }));
    add(with(Page(place, crop), translucent));
    TGPath path;
    path.MoveTo({6, 6});
    path.CurveTo({20, -6}, {20, 30}, {40, 8});
    path.LineTo({40, 30});
    path.ClosePath();
    TGObject curve(T::kPath);
    curve.SetPath(path);
    curve.SetFillPattern(kBlackPat());
    curve.SetFillColor(Color(0.7, 1, 0.7));
    add(curve);
    return objects;
}

} // namespace

TEST(DrawGroups, EveryKindLooksRight)
{
    for (const int zoom : {1, 3}) {
        const QImage picture = DrawnOnPage({0, 0, 204, 160}, zoom, [](TGStrokeworks* env) {
            for (const TGObject& object : Scene())
                DrawItem(env, &object);
        });
        EXPECT_TRUE(MatchesPicture(picture, QStringLiteral("DrawGroups-%1").arg(zoom)));
    }
}

namespace {

/// The size of the result is always the same: the content of the definition is scaled by the inverse of the
/// symbol's scale.
TGObject SymbolOf(TGObject (*content)(double), double scale)
{
    TGSymbolDataRef definition;
    // For a scale of 30, a point at 45 is stored at 1.5 and ends at 45 again.
    definition.SetList(TGObjectList(nullptr, content(1 / scale)));
    TGUserDataRef data;
    data.SetSymbolData(definition);
    data.SetHScale(scale);
    data.SetVScale(scale);
    TGObject symbol(T::user);
    symbol.SetUserData(data);
    return symbol;
}

TGObject Curve(double size)
{
    TGObject curve(T::smooth);
    curve.SetPolygonRef(TGPolygonRef({TGPoint(10, 40) * size, TGPoint(5, 5) * size, TGPoint(45, 5) * size,
                                      TGPoint(40, 40) * size, TGPoint(10, 40) * size}));
    curve.SetFillPattern(kBlackPat());
    curve.SetFillColor(Color(0.2, 0.5, 1));
    return curve;
}

TGObject CurveWithGradient(double size)
{
    TGObject curve = Curve(size);
    TGGradientData gradient;
    gradient.Colors() = {{1, 0.9, 0.3, 1, 0}, {0.8, 0.1, 0.3, 1, 1}};
    curve.SetGradient(TGSharedResource<TGGradient>(TGGradient(gradient)));
    curve.SetPenPattern(kNonePat());
    return curve;
}

TGObject ThickFrameWithShadow(double size)
{
    TGObject frame = Box(TGRect(10, 10, 40, 35) * size, Color(1, 0.8, 0));
    // Line width and shadow offset are not multiplied by `size`, unlike the rectangle: they must
    // come out the same whatever the scale of the symbol.
    frame.SetLineWidth(6);
    frame.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, {4, -4}, 0, kBlackColor())));
    return frame;
}

TGObject Bricks(double size)
{
    const auto line = [size](const TGPoint& from, const TGPoint& to) {
        TGObject object(T::line);
        object.SetLinePts(from * size, to * size);
        return object;
    };
    // The tile is 12 × 12 units, with joints at 0 in the first course and at 6 in the second. Its
    // lines do take `size`, so the hatch has to grow and shrink with the symbol.
    TGHatchRecord hatch(
        Group({line({0, 0}, {12, 0}), line({0, 6}, {12, 6}), line({0, 0}, {0, 6}), line({6, 6}, {6, 12})}));
    hatch.SetHatchType(TGHatchType::vector);
    TGObject wall = Box(TGRect(10, 10, 40, 40) * size, Color(1, 0.8, 0));
    wall.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    return wall;
}

} // namespace

TEST(DrawGroups, SymbolsLookAsGoodAtAnyScale)
{
    const auto picture = [](const TGObject& object) {
        return DrawnOnPage({0, 0, 50, 50}, 2, [&](TGStrokeworks* env) { DrawItem(env, &object); });
    };
    const struct
    {
        const char* name;
        TGObject (*content)(double size);
    } cases[] = {{"curve", Curve},
                 {"gradient", CurveWithGradient},
                 {"frame", ThickFrameWithShadow},
                 {"bricks", Bricks}};
    // The content is ten times too large or thirty times too small. Scaling its finished pixels
    // instead of its shapes would show as blur or steps.
    for (const auto& [name, content] : cases)
        for (const double scale : {0.1, 30.0})
            EXPECT_TRUE(SamePicture(picture(SymbolOf(content, scale)), picture(content(1)),
                                    QStringLiteral("DrawGroups-%1-%2").arg(name).arg(scale), {48, 0}));
}

TEST(DrawGroups, AReducedPlanKeepsItsThinLines)
{
    QImage plan(200, 100, QImage::Format_Mono);
    plan.fill(1);
    // Index 1 is white and 0 black. The lines are at 5, 16 and so on to 192, which makes the 18
    // that are expected at each scale.
    for (int x = 5; x < plan.width(); x += 11)
        for (int y = 0; y < plan.height(); ++y)
            plan.setPixel(x, y, 0);
    TGObject bitmap(T::bits);
    bitmap.SetImage(plan);
    bitmap.SetFillPattern(kNonePat());
    for (const double scale : {0.25, 0.4, 0.6, 1.0, 3.0}) {
        const TGRect place(0, 0, plan.width() * scale, plan.height() * scale);
        bitmap.SetDestRect(place);
        bitmap.SetCropRect(place);
        const QImage drawn = DrawnOnPage(place, 1, [&](TGStrokeworks* env) { DrawItem(env, &bitmap); });
        int lines = 0, grays = 0;
        for (int x = 1; x < drawn.width(); ++x) {
            // Row 20 exists even at a scale of 0.25, where the plan is 25 rows high. A line begins
            // where pure white is followed by something darker, so lines that run together would
            // count once.
            const int before = qGray(drawn.pixel(x - 1, 20)), gray = qGray(drawn.pixel(x, 20));
            lines += before == 255 && gray < 255;
            grays += gray > 0 && gray < 255;
        }
        EXPECT_EQ(lines, 18) << scale;
        // Reduced lines are blended to gray; at full size or enlarged they stay black.
        EXPECT_EQ(grays > 0, scale < 1) << scale;
    }
}

TEST(DrawGroups, BitmapsSideBySideLeaveNoGap)
{
    QImage photo(50, 50, QImage::Format_RGB32);
    photo.fill(Qt::black);
    // With this side the edges fall inside pixels, at zoom 1 at 20.7 and 41.4. If both neighbours
    // covered such a pixel only in part, the white page would show through.
    constexpr double kSide = 20.7;
    for (const double angle : {0.0, kPi / 2})
        for (const double zoom : {0.5, 0.7, 1.0, 1.3, 3.0}) {
            const QImage drawn = DrawnOnPage({0, 0, 3 * kSide, kSide}, zoom, [&](TGStrokeworks* env) {
                for (const int number : {0, 1, 2}) {
                    const TGRect place(number * kSide, 0, (number + 1) * kSide, kSide);
                    TGObject bitmap = Bitmap(place, place);
                    bitmap.SetImage(photo);
                    bitmap.SetRotationAngle(angle);
                    DrawItem(env, &bitmap);
                }
            });
            // The last column is left out, because no neighbour covers the rest of it.
            for (int x = 0; x < drawn.width() - 1; ++x)
                EXPECT_LE(qGray(drawn.pixel(x, 5)), 1) << angle << " " << zoom << " " << x;
        }
}

TEST(DrawGroups, PensInSymbolsGrowWithThemWhenLineWeightsAreScaled)
{
    const auto symbolOf = [](const TGObject& content) {
        TGObject symbol = Symbol({}, 0, 1, 1);
        // With origin and place at zero, the content keeps its own coordinates and can be compared
        // with the bare box.
        symbol.SymbolData().SetOrigin({});
        symbol.SetSymbolPt({});
        symbol.SymbolData().SetList(TGObjectList(nullptr, content));
        return symbol;
    };
    const auto scaled = [](const TGObject& source, bool withLines) {
        // The switches hold while this object lives, so it must be created before Map is called.
        const StScaleSwitches switches(withLines, true);
        TGObject object = source.Copy();
        // Enlarges by 2.5, so a pen of 2 becomes 5 if lines are scaled. Working on a copy keeps
        // `source` for the second round.
        object.Map(nullptr, {0, 0, 10, 10}, {0, 0, 25, 25});
        TGObject reopened;
        // Goes through the stored form, so that the enlarged pens have to survive saving.
        reopened.Unflatten(object.Flatten());
        return reopened;
    };
    const auto picture = [](const TGObject& object) {
        return DrawnOnPage({0, 0, 60, 60}, 2, [&](TGStrokeworks* env) { DrawItem(env, &object); });
    };
    TGObject stop = Box({6, 6, 18, 18}, Color(1, 0.8, 0));
    stop.SetLineWidth(2);
    const TGObject symbols[] = {symbolOf(stop), Group({symbolOf(stop)}), symbolOf(Group({symbolOf(stop)}))};
    for (const bool withLines : {true, false})
        for (const TGObject& symbol : symbols) {
            const TGObject shape = scaled(stop, withLines), shown = scaled(symbol, withLines);
            EXPECT_EQ(shape.PenSize(), withLines ? 5 : 2);
            EXPECT_TRUE(SamePicture(picture(shown), picture(shape), "DrawGroups-pens"));
            EXPECT_EQ(shown.Extents(), shape.Extents());
        }
}

TEST(DrawGroups, SymbolsAreRedrawnWhole)
{
    TGObject arrow(T::line);
    arrow.SetLinePts({10, 10}, {30, 10});
    arrow.SetArrow2(TGSharedResource<TGLineEndType>(TGLineEndType({8, 3}, TGArrowType::arrow, 1)));
    arrow.SetArrowAtEnd(true);
    TGObject point(T::point);
    point.SetDataPoint({10, 10});
    point.SetPointSize(8);
    for (const TGObject& content : {arrow, Group({arrow}), point}) {
        // With the origin at (0, 20) and a scale of 4, the point (10, 10) lands on (40, -40), so
        // the page has to begin above zero.
        TGObject symbol = Symbol({}, 0, 4, 4);
        symbol.SymbolData().SetList(TGObjectList(nullptr, content));
        const QImage whole =
            DrawnOnPage({0, -100, 200, 200}, 1, [&](TGStrokeworks* env) { DrawItem(env, &symbol); });
        TGRect inked;
        for (int y = 0; y < whole.height(); ++y)
            for (int x = 0; x < whole.width(); ++x)
                if (whole.pixelColor(x, y) != Qt::white)
                    inked |= TGRect(x, y - 100, x + 1, y - 99);
        // An empty rectangle would lie in any bounds and prove nothing.
        EXPECT_FALSE(inked.Null());
        // Arrowheads and point marks reach beyond the data points. Ink outside the bounds would be
        // missed when only the bounds are redrawn.
        EXPECT_TRUE(symbol.PixelBounds(1).Contains(inked)) << qPrintable(content.ObjectName());
    }
}

TEST(DrawGroups, FramesAreThePartsWithoutFill)
{
    const auto picture = [](const TGObject& object, auto draw) {
        // A function passed as an argument loses its default parameters, so null is given for the
        // third.
        return DrawnOnPage({0, 0, 50, 50}, 2, [&](TGStrokeworks* env) { draw(env, &object, nullptr); });
    };
    TGObject filled = Group({Group(Flag()), Symbol({30, 30}, 1, 1, 1)});
    TGObject empty = filled.Copy();
    // The group's list still refers to the members of `empty`, but the symbol's definition is
    // copied and put back with SetList, so that the change does not reach `filled`.
    TGObjectList flags[] = {empty.GroupList()[0].GroupList(), empty.GroupList()[1].SymList().Copy()};
    for (const TGObjectList& flag : flags)
        flag[1].SetFillPattern(kNonePat());
    empty.GroupList()[1].SymbolData().SetList(flags[1]);
    // If the fill made no difference, the next comparison would prove nothing.
    ASSERT_NE(picture(filled, DrawItem), picture(empty, DrawItem));
    EXPECT_EQ(picture(filled, FrameItem), picture(empty, DrawItem));
}

TEST(DrawGroups, WhatCoversAWallStaysWhiteInAnyLook)
{
    const TGObject wall = Box({5, 5, 45, 25}, kBlackColor());
    TGObject cover = Box({10, 0, 30, 30}, kWhiteColor());
    cover.SetPenPattern(kNonePat());
    const auto picture = [&](const TGObject& door) {
        return DrawnOnPage({0, 0, 50, 50}, 2, [&](TGStrokeworks* env) {
            DrawItem(env, &wall);
            DrawItem(env, &door);
        });
    };
    const QImage open = picture(Group({cover, Flag()[0]}));
    // Pen, colour, opacity and shadow all change here. As an ordinary shape the box now looks
    // different, but as a cover it must look like the plain white one.
    cover.SetPenPattern(kBlackPat());
    cover.SetLineWidth(4);
    cover.SetFillColor(kRedColor());
    cover.SetFillAlpha(0.3);
    cover.SetShadow(TGSharedResource<TGShadow>(TGShadow()));
    EXPECT_NE(picture(Group({cover, Flag()[0]})), open);
    SetCover(cover);
    EXPECT_EQ(picture(Group({cover, Flag()[0]})), open);

    // A cover made from an object with nothing set must draw nothing and leave the rest of the
    // group alone.
    TGObject damaged;
    SetCover(damaged);
    EXPECT_EQ(picture(Group({damaged, Flag()[0]})), picture(Group({Flag()[0]})));
}

// Set by the draw method below, which captures nothing and so needs a place outside the test.
static std::shared_ptr<TGExternal> gRunning;

TEST(DrawGroups, APlugInDrawsItsOwnKinds)
{
    const TGUUID drawn, undrawn;
    const auto plugIn =
        std::make_shared<TGExternal>(Platform::Bundle(":"), TGUUID(), TGUUID(), QString(), QString());
    TGExternal::Add(plugIn);
    TGMethodTable* const methods = CreateMethodTable();
    // Draws nothing itself, so a missing square shows that the method took the place of the
    // members.
    methods->Draw = [](TGStrokeworks*, const TGObject*, const TGRect*) {
        gRunning = TGExternal::currentExternal();
    };
    AddXTNLObject(drawn, plugIn, methods);
    // This kind has no draw method set, so its members are drawn as in a plain group.
    AddXTNLObject(undrawn, plugIn, CreateMethodTable());

    const auto showsMembers = [](const TGUUID& kind) {
        TGObject group(T::xtnlGrp, kind);
        group.GroupList().Append(nullptr, Box({10, 10, 40, 40}, kRedColor()));
        const QImage picture =
            DrawnOnPage({0, 0, 50, 50}, 1, [&](TGStrokeworks* env) { DrawItem(env, &group); });
        return picture.pixelColor(25, 25) == Qt::red;
    };
    EXPECT_FALSE(showsMembers(drawn));
    EXPECT_EQ(gRunning, plugIn);
    EXPECT_TRUE(showsMembers(undrawn));
}
