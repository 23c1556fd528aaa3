/*
 * Draws single objects onto small pages and judges the result by its pixels: whether there is ink,
 * how far it reaches, how long its dashes are, or whether two ways of drawing agree. A few tests
 * ask the object instead, for its bounds, its flags or the change of an arc, and one reads back a
 * PDF. Printing, the smallest drawn size, dimension settings and some preferences are global.
 * Tests that change them set them before drawing and put them back at the end, so that later tests
 * start from the usual state.
 */
#include "Tessagramdb/Drawing/DrawItem.h"

#include "Harness/Pictures.h"
#include "Platform/Pdf/PdfContent.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/EndMarks.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <gmock/gmock.h>

#include <QBuffer>
#include <QPdfWriter>
#include <QScopedValueRollback>

using testing::Pointwise;
using T = TGObjectType;

namespace {

constexpr QRectF kPage(0, 0, 100, 100);

// The upper left corner stays at (20, 20) for any side. The fill is solid red, so tests can tell
// it from the pen and from the white page.
TGObject Square(double side)
{
    TGObject square(T::rect);
    square.SetDataRect(TGRect(20, 20, 20 + side, 20 + side));
    square.SetFillPattern(kBlackPat());
    square.SetFillColor(kRedColor());
    return square;
}

// Compares with an empty page of the same zoom, so a single changed pixel is enough. White ink on
// the white page would count as not drawn.
bool IsDrawn(const TGObject& object, double zoom = 1, const TGRect* dirty = nullptr)
{
    const QImage empty = DrawnOnPage(kPage, zoom, [](TGStrokeworks*) {});
    return DrawnOnPage(kPage, zoom, [&](TGStrokeworks* env) { DrawItem(env, &object, dirty); }) != empty;
}

/// The lengths of dashes and gaps, in turn, on a horizontal line. With corners, the line is a polygon.
std::vector<double> DashesOf(double length, const std::vector<double>& pattern,
                             const std::vector<double>& corners = {})
{
    constexpr double kZoom = 10;
    TGObject line(corners.empty() ? T::line : T::poly);
    if (corners.empty()) {
        line.SetLinePts({0, 50}, {length, 50});
    } else {
        std::vector<TGPoint> points{{0, 50}};
        for (const double corner : corners)
            points.emplace_back(corner, 50);
        points.emplace_back(length, 50);
        line.SetPolygonRef(TGPolygonRef(points));
        line.SetFillPattern(kNonePat());
    }
    line.SetEndCaps(TGLineCap::butt);
    line.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, pattern)));
    // The strip reaches from y = 49 to 51, so at zoom 10 it is 20 pixels high and row 10 lies in
    // the middle of the line. Butt caps keep the ink from growing into the gaps.
    const QImage image =
        DrawnOnPage(QRectF(0, 49, length, 2), kZoom, [&](TGStrokeworks* env) { DrawItem(env, &line); });
    std::vector<double> lengths;
    bool inked = false;
    for (int x = 0; x < image.width(); ++x) {
        const bool ink = qGray(image.pixel(x, int(kZoom))) < 128;
        // The first pixel opens a length whatever its color, so the list starts with a gap if the
        // line does. After that each change between ink and paper opens another, and each pixel
        // adds 0.1.
        if (lengths.empty() || ink != inked)
            lengths.push_back(0);
        inked = ink;
        lengths.back() += 1 / kZoom;
    }
    return lengths;
}

// The result is in pixels of the image, not in units of the page, and stays null without dark
// pixels. Faint or translucent ink may be lighter than the limit of 128 and isn't counted.
TGRect InkOf(const QImage& image)
{
    TGRect ink;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (qGray(image.pixel(x, y)) < 128)
                ink |= TGRect(x, y, x + 1, y + 1);
    return ink;
}

/// The area that a horizontal line from the origin covers with these arrows.
TGRect Covered(double length, const TGSharedResource<TGLineEndType>& start,
               const TGSharedResource<TGLineEndType>& end)
{
    constexpr double kZoom = 10;
    TGObject line(T::line);
    line.SetLinePts({0, 0}, {length, 0});
    line.SetEndCaps(TGLineCap::butt);
    line.SetArrow1(start);
    line.SetArrow2(end);
    line.SetArrowAtStart(start != nullptr);
    line.SetArrowAtEnd(end != nullptr);
    const QImage image =
        DrawnOnPage(QRectF(-50, -10, 150, 20), kZoom, [&](TGStrokeworks* env) { DrawItem(env, &line); });
    // Back to the units of the line: the page starts at (-50, -10), so pixel (500, 100) is (50,
    // 10) after the division and the origin after the shift.
    return InkOf(image) / kZoom - TGPoint(50, 10);
}

} // namespace

TEST(DrawItem, RedrawsTextsWholeIfTheirLettersAreWiderThanTheirFrame)
{
    TGObject text;
    CreateTextObject("Hall", 24, false, false, 0, {30, 10}, text);
    // The frame is 6 wide, far too narrow for the word at size 24. The pixel bounds have to hold
    // all letters nevertheless, or a redraw of that area would leave parts of them behind.
    text.TextData()->SetBounds({30, 10, 36, 20});
    text.SetRotationAngle(0.5);
    const QImage page = DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) { DrawItem(env, &text); });
    EXPECT_TRUE(text.PixelBounds(1).Contains(InkOf(page)));
}

TEST(DrawItem, LeavesOutWhatIsHiddenOutsideOrTooSmall)
{
    const TGObject square = Square(20);
    EXPECT_TRUE(IsDrawn(square));

    TGObject hidden = square, deleted = square;
    hidden.SetHidden(true);
    deleted.SetDeleted(true);
    EXPECT_FALSE(IsDrawn(hidden));
    EXPECT_FALSE(IsDrawn(deleted));

    const TGRect reach = square.PixelBounds(1);
    // An area that just touches the pixel bounds still gets the object; one that ends 0.1 before
    // them doesn't.
    const TGRect touching(0, 0, reach.left, 100), outside(0, 0, reach.left - 0.1, 100);
    EXPECT_TRUE(IsDrawn(square, 1, &touching));
    EXPECT_FALSE(IsDrawn(square, 1, &outside));

    EXPECT_TRUE(IsDrawn(Square(0.6))) << "its pen can be seen";
    // The limit is about the size on the screen: a side of 0.4 is left out at zoom 1, but drawn at
    // zoom 2. On paper the same speck is drawn at zoom 1.
    const TGObject speck = Square(0.4);
    EXPECT_FALSE(IsDrawn(speck));
    EXPECT_TRUE(IsDrawn(speck, 2));
    SetPrinting(true);
    EXPECT_TRUE(IsDrawn(speck));
    SetPrinting(false);
}

// The shadow comes first and is a picture, even without blur. All that follows has to be outlines,
// which stay sharp at any resolution; the arrow checks this for end marks too.
TEST(DrawItem, OnlyTheShadowIsAPictureOnPaper)
{
    TGObject arrow(T::poly);
    arrow.SetPolygonRef(TGPolygonRef({{10, 10}, {80, 20}, {50, 70}}));
    arrow.SetFillPattern(kBlackPat());
    arrow.SetArrow2(TGSharedResource<TGLineEndType>(TGLineEndType({12, 4}, TGArrowType::arrow, 1)));
    arrow.SetArrowAtEnd(true);
    for (TGObject object : {Square(40), arrow})
        for (const double blur : {0, 3}) {
            object.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, {4, -4}, blur, kBlackColor())));
            QByteArray pdf;
            QBuffer buffer(&pdf);
            buffer.open(QIODevice::WriteOnly);
            {
                // The writer finishes the PDF when it is destroyed, so this block has to end
                // before the content is read. The context is declared after the writer it draws to
                // and goes first.
                QPdfWriter writer(&buffer);
                writer.setPageSize(QPageSize(kPage.size(), QPageSize::Point));
                writer.setPageMargins({});
                Platform::GraphicsContext context(&writer, Platform::GraphicsContext::Axis::Down);
                DrawItem(TGStrokeworks::Create(&context, 1, true, 0.1).get(), &object);
            }
            const std::vector<Platform::PdfElement> content = Platform::ReadPdfContent(pdf);
            // Stops the test if there is too little content, since the next line reads the first
            // element.
            ASSERT_GT(content.size(), 1u);
            EXPECT_TRUE(std::holds_alternative<Platform::PdfPicture>(content[0]));
            for (std::size_t i = 1; i < content.size(); ++i)
                EXPECT_TRUE(std::holds_alternative<Platform::PdfOutline>(content[i])) << i;
        }
}

TEST(DrawItem, DrawsWhatOnlyThrowsItsShadowThere)
{
    TGObject square = Square(20);
    // The square covers 20 to 40 in both directions, and its shadow 50 to 70: a negative second
    // value moves it down. The tested area from 65 to 68 thus lies in the shadow and well away
    // from the square.
    square.SetShadow(TGSharedResource<TGShadow>(TGShadow(1, {30, -30}, 0, kBlackColor())));
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, square);
    const TGRect inShadow(65, 65, 68, 68);
    // The group has no shadow of its own, so its bounds have to take in that of its member. If
    // they didn't, the iterator would pass over it when just the shadow needs drawing.
    for (const TGObject& object : {square, group}) {
        const TGObjectList list(nullptr, object);
        list[0].Extents();
        EXPECT_TRUE(list[0].PixelBounds(1).Contains(inShadow));
        TGListIterator found(list, false);
        EXPECT_TRUE(found.Within(inShadow).Next());
    }
}

TEST(DrawItem, ExtentsHoldAllInk)
{
    constexpr QRectF kAround(-120, -120, 400, 400);
    const TGSharedResource<TGLineEndType> arrow(TGLineEndType({24, 8}, TGArrowType::arrow, 1));
    std::vector<TGObject> samples = SampleObjects();
    // Shapes that end at a side of their bounds, and run along that side there.
    TGPath path;
    // The last side runs down along x = 100, the right side of the bounds. The arrow at its end
    // spreads to both sides, so half of it lies outside the points of the path.
    path.MoveTo({0, 0});
    path.LineTo({100, 0});
    path.LineTo({100, 100});
    samples.emplace_back(T::kPath).SetPath(path);
    // The reference stays valid because nothing is appended to the vector after this.
    TGObject& angle = samples.emplace_back(T::dimArc);
    angle.SetUnRtRect({-150, 0, 150, 300});
    angle.SetArcAngle(1);

    for (TGObject& object : samples) {
        object.SetArrow1(arrow);
        object.SetArrow2(arrow);
        object.SetArrowAtStart(true);
        object.SetArrowAtEnd(true);
        const TGRect ink =
            InkOf(DrawnOnPage(kAround, 1, [&](TGStrokeworks* env) { DrawItem(env, &object); }));
        // The page starts at (-120, -120), so the shift turns units into pixels at zoom 1. One
        // more pixel on each side allows for ink that covers a pixel in part.
        TGRect extents = object.Extents() - TGPoint(kAround.topLeft());
        extents.Outset(1);
        // The sample's text is longer than its rectangle.
        if (!ink.Null() && object.ObjectType() != T::dimLine) {
            EXPECT_TRUE(extents.Contains(ink)) << qPrintable(object.ObjectName());
        }
    }
}

// First a point is drawn, moved and drawn again. Bounds, extents and picking have to follow it to
// (70, 70), so nothing kept from the first drawing may be used. Then a square is framed, which
// must leave its attributes and flags alone.
TEST(DrawItem, LeavesTheObjectAsItWas)
{
    TGObject point(T::point);
    point.SetPointSize(8);
    point.SetDataPoint({20, 20});
    EXPECT_TRUE(IsDrawn(point));
    point.SetDataPoint({70, 70});
    EXPECT_TRUE(IsDrawn(point));
    EXPECT_TRUE(point.Bounds().Contains(TGPoint(70, 70)));
    EXPECT_TRUE(point.Extents().Contains(TGPoint(70, 70)));
    EXPECT_TRUE(point.PickProc()(nullptr, {70, 70}, &point));
    EXPECT_FALSE(point.PickProc()(nullptr, {20, 20}, &point));

    const TGObject square = Square(20);
    // Done before the flags are read, so that a flag set by working out the extents isn't taken
    // for a change by FrameItem.
    square.Extents();
    const std::uint32_t flags = square.Flags();
    const auto attributes = square.AttributeRef();
    const QImage framed = DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) { FrameItem(env, &square); });
    // The middle stays white although the square has a red fill: a frame is the outline alone.
    EXPECT_EQ(framed.pixelColor(30, 30), QColor(Qt::white));
    EXPECT_LT(qGray(framed.pixel(30, 20)), 255);
    EXPECT_EQ(square.AttributeRef(), attributes);
    EXPECT_EQ(square.Flags(), flags);
}

TEST(DrawItem, PaintsInTheHighlightColourWhileHandlesArePainted)
{
    TGUserDefaults::SetHiliteColor(Platform::Colors::Green);
    TGObject square = Square(20);
    // The pen covers y = 18 to 22, so the tested pixel lies wholly inside it and has the pure
    // color, without a blend at the edge.
    square.SetLineWidth(4);
    const QScopedValueRollback painting(gPaintingHandles, true);
    const QImage framed = DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) { FrameItem(env, &square); });
    EXPECT_EQ(framed.pixelColor(30, 20), QColor(0, 255, 0));
    TGUserDefaults::ResetHiliteColor();
}

// The pattern is stretched or shrunk so that a line starts and ends with a whole dash. On 100
// units, 5 dashes of 10 and 4 gaps of 5 take 70, so all grow by 100/70, to 14.3 and 7.1. On 14
// units, 2 dashes and a gap take 25 and shrink by 14/25. A line of 9 is one dash.
TEST(DrawItem, FitsDashesToTheLine)
{
    const auto expectLengths = [](const std::vector<double>& lengths, const std::vector<double>& expected) {
        // A little more than one pixel, as DashesOf measures in steps of 0.1.
        EXPECT_THAT(lengths, Pointwise(testing::DoubleNear(0.11), expected));
    };
    expectLengths(DashesOf(100, {10, 5}), {14.3, 7.1, 14.3, 7.1, 14.3, 7.1, 14.3, 7.1, 14.3});
    expectLengths(DashesOf(14, {10, 5}), {5.6, 2.8, 5.6});
    expectLengths(DashesOf(9, {10, 5}), {9});
    expectLengths(DashesOf(20, {0.5, 0.5}), {20}); // too fine to be visible
    // The sides of 9 are shorter than a dash and a gap, so the dashes run on across the corners:
    // 99/70 makes them 14.1 and 7.1.
    expectLengths(DashesOf(99, {10, 5}, {9, 18, 27, 36, 45, 54, 63, 72, 81, 90}),
                  {14.1, 7.1, 14.1, 7.1, 14.1, 7.1, 14.1, 7.1, 14.1});
    // The sides of 50 are fitted on their own: 3 dashes and 2 gaps take 40 and grow by 50/40, to
    // 12.5 and 6.25. The side of 9 between them is solid and joins the dashes next to it, 12.5 + 9
    // + 12.5 = 34.
    expectLengths(DashesOf(109, {10, 5}, {50, 59}), {12.5, 6.2, 12.5, 6.2, 34, 6.2, 12.5, 6.2, 12.5});
    // The pattern is 24 long and the sides are 20, so here too the corners make no difference.
    expectLengths(DashesOf(80, {12, 4, 4, 4}, {20, 40, 60}), DashesOf(80, {12, 4, 4, 4}));
}

// With dashes and gaps of 1, this line would have 10 billion dashes, too many to make one by one.
// The other patterns are huge, negative or not a number, and must not keep the line from being
// drawn.
TEST(DrawItem, DrawsLongLinesWithFineDashesAtOnce)
{
    TGObject line(T::line);
    line.SetLinePts({-1e10, 50}, {1e10, 50});
    for (const std::vector<double>& pattern :
         {std::vector<double>{1, 1}, {1e300, 1e300}, {-5, 10}, {std::nan(""), 10}}) {
        line.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, pattern)));
        EXPECT_TRUE(IsDrawn(line));
    }
}

TEST(DrawItem, DrawsEndMarksWhereThereIsRoom)
{
    const auto mark = [](TGArrowType type, double h, double v) {
        return TGSharedResource<TGLineEndType>(TGLineEndType({h, v}, type, 1));
    };
    const auto arrow = mark(TGArrowType::arrow, 12, 4), slash = mark(TGArrowType::slash, 2, 2);
    const auto saved = gDimSettings;
    gDimSettings.SetExLen(10);
    struct Case
    {
        double length;
        TGSharedResource<TGLineEndType> start, end;
        bool printing;
        TGRect covered;
        double minDrawSize = 1.5;
    };
    for (const Case& c : {
             // Two arrows of 12 need 24 units, so they fit on a line of 40 but are left out on one
             // of 20, where just the pen is seen. A smallest size of 200 removes the arrow on the
             // screen, not in print. Slashes stay even on 3 units and lengthen the line by 10 on
             // both sides, from -10 to 13.
             Case{40, arrow, arrow, false, {0, -4, 40, 4}},
             {40, arrow, nullptr, false, {0, -4, 40, 4}},
             {20, arrow, arrow, false, {0, -0.5, 20, 0.5}},
             {40, arrow, nullptr, false, {0, -0.5, 40, 0.5}, 200},
             {40, arrow, nullptr, true, {0, -4, 40, 4}, 200},
             {3, slash, slash, false, {-10, -2.4, 13, 2.4}},
         }) {
        SetPrinting(c.printing);
        SetMinDrawSize(c.minDrawSize);
        const TGRect covered = Covered(c.length, c.start, c.end);
        const TGRect difference = covered - c.covered;
        // Each side may be off by about two pixels, as Covered draws at zoom 10.
        for (const double side : {difference.left, difference.top, difference.right, difference.bottom})
            EXPECT_NEAR(side, 0, 0.21) << c.length << qPrintable(covered.Description());
    }
    SetPrinting(false);
    SetMinDrawSize(1.5);
    gDimSettings = saved;
}

// The changes are lengths divided by the radius of 50: a slash adds 5/50 = 0.1, and an arrow of 12
// takes away 12/50 = 0.24. The sign turns with the direction of the arc.
TEST(DrawItem, ArcsGrowBySlashesAndShrinkByArrows)
{
    const auto saved = gDimSettings;
    gDimSettings.SetExLen(5);
    const TGRect circle(0, 0, 100, 100);
    for (const auto& [type, atStart, reversed, change] : {std::tuple(TGArrowType::slash, true, false, -0.1),
                                                          {TGArrowType::slash, true, true, 0.1},
                                                          {TGArrowType::arrow, true, false, 0.24},
                                                          {TGArrowType::arrow, false, true, -0.24}}) {
        TGAttributeRec attributes = *GetDefaultAttributes();
        attributes.SetArrow1(TGSharedResource<TGLineEndType>(TGLineEndType({12, 4}, type, 1)));
        attributes.SetArrow2(attributes.Arrow1());
        attributes.SetArrowAtStart(atStart);
        attributes.SetArrowAtEnd(!atStart);
        // From 6.2, a step of 0.24 passes the full turn at 6.28. The change must stay small there
        // and not jump by a turn.
        for (const double angle : {0.0, 2.0, 6.2}) {
            double sweep = 0;
            DrawnOnPage(kPage, 1, [&](TGStrokeworks* env) {
                DrawArcArrow(env, attributes, circle, angle, reversed, sweep);
            });
            EXPECT_NEAR(sweep, change, 0.01) << int(type) << " " << angle;
        }
    }
    gDimSettings = saved;
}

TEST(DrawItem, HiddenDimensionsAreNotDrawn)
{
    TGObject dimension(T::dimLine), angle(T::dimArc), leader(T::grp);
    dimension.SetLinePts({20, 50}, {80, 50});
    angle.SetUnRtRect({20, 20, 80, 80});
    angle.SetArcAngle(1);
    leader.GroupList().Append(nullptr, Square(20));
    // The kind of the group is what makes it a dimension; the plain square inside is drawn
    // whatever the preference says.
    leader.SetSpecialGroupKind(TGGroupType::leaderDim);
    // The order matters: false comes last, so dimensions are shown again after the test.
    for (const bool hidden : {true, false}) {
        TGUserDefaults::SetHideDimensions(hidden);
        for (const TGObject& object : {dimension, angle, leader})
            EXPECT_EQ(IsDrawn(object), !hidden) << qPrintable(object.ObjectName());
        EXPECT_TRUE(IsDrawn(Square(20)));
    }
}

TEST(DrawItem, ATranslucentDimensionHasItsTextOnce)
{
    TGObject dimension(T::dimLine);
    dimension.SetLinePts({10, 80}, {90, 80});
    dimension.SetTextRect({10, 10, 90, 60});
    dimension.SetTextSize(40);
    dimension.SetDimText("H");
    dimension.SetPenAlpha(0.3);
    const auto text = [&] {
        // The page ends at y = 70, above the dimension line at 80 and its arrow, so the pictures
        // hold the text alone. Text drawn twice at an alpha of 0.3 would cover 1 - 0.7 * 0.7 =
        // 0.51 and look darker.
        return DrawnOnPage({0, 0, 100, 70}, 1, [&](TGStrokeworks* env) { DrawItem(env, &dimension); });
    };
    const QImage withoutArrows = text();
    dimension.SetArrow2(TGSharedResource<TGLineEndType>(TGLineEndType({12, 4}, TGArrowType::arrow, 1)));
    dimension.SetArrowAtEnd(true);
    EXPECT_TRUE(SamePicture(text(), withoutArrows, "translucent text"));
}

// The three squares drawn one after another show what is expected: a red one, then two white ones
// for the holes, all with their own outline. A line from one contour of the path to the next would
// show up as a difference.
TEST(DrawItem, APathWithHolesIsStrokedContourByContour)
{
    TGPath path;
    std::vector<TGObject> squares;
    for (const TGRect& rect : {TGRect(10, 10, 90, 90), TGRect(60, 20, 80, 40), TGRect(20, 60, 40, 80)}) {
        // All contours run the same way round, so the holes stay open only if the fill counts
        // crossings as even or odd, not by direction.
        path.MoveTo(rect.GetPt(0));
        for (int corner = 1; corner < 4; ++corner)
            path.LineTo(rect.GetPt(corner));
        path.ClosePath();
        TGObject& square = squares.emplace_back(Square(1));
        square.SetDataRect(rect);
        square.SetFillColor(squares.size() == 1 ? kRedColor() : kWhiteColor());
    }
    TGObject plate(T::kPath);
    plate.SetPath(path);
    plate.SetAttributeRef(squares[0].AttributeRef());
    const QImage expected = DrawnOnPage(kPage, 2, [&](TGStrokeworks* env) {
        for (const TGObject& square : squares)
            DrawItem(env, &square);
    });
    EXPECT_TRUE(SamePicture(DrawnOnPage(kPage, 2, [&](TGStrokeworks* env) { DrawItem(env, &plate); }),
                            expected, "holes"));
}

// The page is divided at (97, 137) into four parts, drawn one by one. Ink that reached a pixel
// twice would be darker because of the alpha, and a line placed differently in a part would show a
// step. The first line passes x = 97 near y = 80 and y = 137 near x = 181, so it runs through
// three parts.
TEST(DrawItem, AThinTranslucentLineWithArrowsIsTheSameInParts)
{
    TGObject line(T::line);
    line.SetPenAlpha(0.5);
    line.SetArrow2(TGSharedResource<TGLineEndType>(TGLineEndType({12, 4}, TGArrowType::arrow, 1)));
    line.SetArrowAtEnd(true);
    const TGRect page(0, 0, 300, 300);
    for (const double width : {0.25, 1.0})
        for (const TGPoint& end : {TGPoint(290.3, 211.7), TGPoint(171.1, 280.9)}) {
            line.SetLineWidth(width);
            line.SetLinePts({10.2, 20.6}, end);
            const QImage whole = DrawnOnPage(page, 1, [&](TGStrokeworks* env) { DrawItem(env, &line); });
            const QImage parts = DrawnOnPage(page, 1, [&](TGStrokeworks* env) {
                for (int corner = 0; corner < 4; ++corner) {
                    const TGRect part(TGPoint(97, 137), page.GetPt(corner));
                    // Restores the clip after each part. Without it the next part would be cut
                    // with the last one, and nothing would be left to draw in.
                    const StClipState clip(env);
                    env->ClipToIntersection(part);
                    DrawItem(env, &line, &part);
                }
            });
            EXPECT_TRUE(SamePicture(parts, whole, "thin line", {4, 0})) << width;
        }
}
