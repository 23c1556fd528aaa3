/*
 * Checks where the handles of selected objects are found and how they are drawn. Most tests select
 * objects through the fixture, probe points with FoundAt, and compare the handle number and the
 * object that the search stores in the fixture; the last three paint the handles and compare
 * pixels or pictures. Selected objects go on answering, so a test deletes or deselects those that
 * would disturb its next step. User defaults are shared between tests and are reset after use.
 */
#include "Harness/Pictures.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Lines.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QPainter>

#include <gtest/gtest.h>

#include <numbers>
#include <random>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;

// The angle is ignored for rect and oval, which take a plain data rectangle. A turned shape needs
// one of the other kinds.
TGObject Make(T type, const TGRect& rect, double angle = 0)
{
    TGObject object(type);
    if (type == T::rect || type == T::oval) {
        object.SetDataRect(rect);
    } else {
        object.SetUnRtRect(rect);
        object.SetRotationAngle(angle);
    }
    return object;
}

TGObject Caption(const TGPoint& place)
{
    TGObject text;
    CreateTextObject("Living room", 24, false, false, 0, place, text);
    return text;
}

TGObject Segment(T type, const TGPoint& from, const TGPoint& to)
{
    TGObject line(type);
    line.SetLine({from, to});
    return line;
}

// The order of the members matters, because the search reports a member by its index. Empty
// objects hold the places of parts that a dimension lacks.
TGObject Dimension(TGGroupType kind, const std::vector<TGObject>& members)
{
    TGObject group(T::grp);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    group.SetSpecialGroupKind(kind);
    return group;
}

class Handles : public testing::Test
{
protected:
    // Selects the object in the list, not the argument, which stays unselected. The returned spec
    // is what a test uses to deselect or delete it. Later calls put their objects in front of
    // earlier ones.
    TGObjectSpec Select(const TGObject& object)
    {
        db.CurrentList().Append(&db, object);
        const TGObjectSpec added = db.CurrentList().LastObject();
        added->Select();
        return added;
    }

    // Besides returning the number, each call passes the fixture's object to the search, so a test
    // must check that object before it probes the next point.
    long long FoundAt(const TGPoint& point)
    {
        long long handle = 0;
        SearchHndl(&db, handle, point, object);
        return handle;
    }

    TGDB db;
    TGObjectSpec object;
};

} // namespace

TEST_F(Handles, AreFoundByTheirNumbers)
{
    const TGRect wide(100, 100, 200, 150);
    TGObject round = Make(T::rrect, wide);
    // The handle for the radius is expected half of this value inside the corner: 100 + 40 / 2 =
    // 120 in both directions.
    round.SetOvalRad(40);
    TGObject reshapedLine = LineAt(0), reshapedOval = Make(T::oval, {0, 0, 200, 200});
    TGObject reshapedArc = Make(T::arc, {0, 0, 200, 200});
    reshapedArc.SetStartAngle(0);
    // Half a turn clockwise from the top: the arc starts at (100, 0), passes (200, 100) and ends
    // at (100, 200). These are the places of its handles 40, 42 and 41.
    reshapedArc.SetArcAngle(kPi);
    for (TGObject* reshaped : {&reshapedLine, &reshapedOval, &reshapedArc})
        reshaped->SetReshaping(true);
    TGObject angle = Make(T::dimArc, {0, 0, 200, 200});
    angle.SetStartAngle(0);
    // The handles surround only the quarter that is drawn, from (100, 0) to (200, 100), not the
    // full circle. Its bottom left corner is therefore the centre of the circle, (100, 100).
    angle.SetArcAngle(kPi / 2);
    TGObject marker(T::point);
    marker.SetDataPoint({100, 100});
    TGObject picture(T::bits);
    picture.SetCropRect(wide);
    TGObject reference(T::kRef);
    TGReferenceDataRef site;
    site.SetClipMask(TGPolygonRef(wide));
    reference.SetReferenceData(site);

    const TGObject caption = Caption({200, 100});
    const TGRect text = caption.TextRect();

    // The place on the circle halfway between top and right, about (170.7, 29.3).
    const double diagonal = 100 * std::sqrt(0.5);
    // Numbers stay with their corners when a shape turns. For the quarter turn, the top left
    // corner is (-50, -25) from the centre (150, 125); turned, it is (25, -50) from it, which
    // gives (175, 75) for handle 0. The probes just outside a handle fix its reach: 2 units beside
    // the corner of the box still hit, 3 miss.
    const struct
    {
        const char* what;
        TGObject object;
        std::vector<std::pair<TGPoint, long>> handles;
    } cases[] = {
        {"box",
         Make(T::rect, wide),
         {{{100, 100}, 0},
          {{200, 100}, 1},
          {{200, 150}, 2},
          {{100, 150}, 3},
          {{150, 100}, 4},
          {{150, 150}, 5},
          {{100, 125}, 6},
          {{200, 125}, 7},
          {{202, 98}, 1},
          {{203, 100}, -1},
          {{120, 100}, -1}}},
        {"quarter turn", Make(T::rtRect, wide, kPi / 2), {{{175, 75}, 0}, {{175, 125}, 4}, {{100, 100}, -1}}},
        {"text",
         caption,
         {{text.BottomRight() + TGPoint(3.4, 0), 2}, {text.MidRight() + TGPoint(3.4, 0), -1}}},
        {"round rectangle", round, {{{100, 100}, 0}, {{120, 120}, 34}}},
        {"bitmap", picture, {{{200, 150}, 2}}},
        {"line", Segment(T::line, {50, 0}, {0, 20}), {{{51, 1}, 31}, {{0, 20}, 32}, {{0, 0}, -1}}},
        {"line reshaped", reshapedLine, {{{-3, 0}, 31}, {{13, 0}, 32}, {{-3.1, 0}, -1}}},
        {"oval reshaped", reshapedOval, {{{100 + diagonal, 100 - diagonal}, 33}, {{0, 0}, -1}}},
        {"arc reshaped", reshapedArc, {{{100, 0}, 40}, {{100, 200}, 41}, {{200, 100}, 42}, {{0, 0}, -1}}},
        {"dimension arc", angle, {{{100, 100}, 3}, {{200, 0}, 1}}},
        {"point", marker, {{{100, 100}, -1}}},
        {"reference", reference, {{{100, 100}, -1}}},
    };
    for (const auto& each : cases) {
        const TGObjectSpec added = Select(each.object);
        for (const auto& [point, number] : each.handles)
            EXPECT_EQ(FoundAt(point), number) << each.what << " at " << point.h << ", " << point.v;
        // This is also expected of the point and the reference, whose only probe finds no handle.
        EXPECT_TRUE(object == added);
        // The cases overlap, so an object left in the drawing could answer for the next one.
        added.Delete();
    }
}

TEST_F(Handles, OfDimensionsBelongToTheirMembers)
{
    const TGObject empty, line = Segment(T::dimLine, {0, 0}, {100, 0});
    const TGObject first = Segment(T::line, {0, 50}, {0, 0}), second = Segment(T::line, {100, 50}, {100, 0});
    TGObject arc = Make(T::dimArc, {0, 0, 200, 200}), bend(T::poly);
    arc.SetStartAngle(0);
    arc.SetArcAngle(kPi / 2);
    // With this bend, the radius dimension has its handles at the second and third point. Without
    // it, the only handle found is at the end of the line, (100, 0).
    bend.SetPolygonRef(TGPolygonRef({{100, 0}, {150, 50}, {180, 50}}));
    const TGObject text = Caption({200, 50});
    const TGRect textRect = text.TextRect();

    struct Handle
    {
        TGPoint point;
        long number;
        // The index within the group, expected in gDimensionGroupIndex.
        long long member;
    };
    const struct
    {
        const char* what;
        TGObject object;
        std::vector<Handle> handles;
    } cases[] = {
        {"linear",
         Dimension(TGGroupType::linearDim, {line, first, second, empty, empty}),
         {{{0, 0}, 31, 0}, {{100, 0}, 32, 0}, {{0, 50}, 31, 1}, {{100, 50}, 31, 2}}},
        {"angular",
         Dimension(TGGroupType::angDim, {arc, first, empty, empty, empty}),
         {{{100, 0}, 31, 0}, {{200, 100}, 31, 0}, {{0, 50}, 31, 1}}},
        {"radius",
         Dimension(TGGroupType::radDim, {line, bend}),
         {{{150, 50}, 31, 0}, {{180, 50}, 32, 0}, {{100, 0}, -1, 0}}},
        {"radius without leader",
         Dimension(TGGroupType::radDim, {line, empty}),
         {{{100, 0}, 31, 0}, {{0, 0}, -1, 0}}},
        {"leader",
         Dimension(TGGroupType::leaderDim, {bend, text}),
         {{{150, 50}, 31, 0}, {textRect.TopLeft(), 0, 1}, {textRect.MidPt(), -1, 1}, {{100, 0}, -1, 0}}},
    };
    for (const auto& each : cases) {
        const TGObjectSpec added = Select(each.object);
        for (const Handle& handle : each.handles) {
            SCOPED_TRACE(testing::Message()
                         << each.what << " at " << handle.point.h << ", " << handle.point.v);
            // The search reports the member through this global, so an index left by the previous
            // probe must not pass for a result. A probe without a handle can change it too: the
            // middle of the leader's text gives -1 and member 1.
            gDimensionGroupIndex = 0;
            EXPECT_EQ(FoundAt(handle.point), handle.number);
            EXPECT_EQ(gDimensionGroupIndex, handle.member);
        }
        added.Delete();
    }
}

TEST_F(Handles, KeepTheirSizeOnTheScreen)
{
    Select(Make(T::rect, {100, 100, 200, 200}));
    // Distances count in pixels: at zoom 4, 0.5 units are 2 pixels and hit, while 0.6 units are
    // 2.4 pixels and miss. At zoom 0.5, 4 units are 2 pixels again.
    db.SetZoom(4);
    EXPECT_EQ(FoundAt({200.5, 200.5}), kBottomRightHandle);
    EXPECT_EQ(FoundAt({200.6, 200}), kNoHandle);
    db.SetZoom(0.5);
    EXPECT_EQ(FoundAt({204, 204}), kBottomRightHandle);
    // Quick handles leave out the one in the middle of the top edge, which is back after the
    // reset.
    TGUserDefaults::SetQuickHandles(true);
    EXPECT_EQ(FoundAt({150, 100}), kNoHandle);
    TGUserDefaults::ResetQuickHandles();
    EXPECT_EQ(FoundAt({150, 100}), kTopHandle);
}

TEST_F(Handles, OfSmallObjectsAreInNobodysWay)
{
    const TGObjectSpec large = Select(Make(T::rect, {0, 0, 100, 100}));
    // Both boxes share the corner (0, 0), and the small one is in front. At zoom 1 it is too small
    // to answer, so the large one behind it does. At zoom 2 it measures 22 by 10 pixels and has
    // handles of its own.
    const TGObjectSpec small = Select(Make(T::rect, {0, 0, 11, 5}));
    EXPECT_EQ(FoundAt({11, 5}), kNoHandle);
    EXPECT_EQ(FoundAt({0, 0}), kTopLeftHandle);
    EXPECT_TRUE(object == large);
    db.SetZoom(2);
    EXPECT_EQ(FoundAt({11, 5}), kBottomRightHandle);
    EXPECT_TRUE(object == small);
}

TEST_F(Handles, ThinBarsArePulledByTheirEnds)
{
    // From a bar without height up to 14, the middle of each short side must answer. The probe at
    // (250, 100) makes sure that the long side does not answer between its handles.
    for (const double height : {0., 2., 6., 10., 14.}) {
        const TGObjectSpec bar = Select(Make(T::rect, {100, 100, 300, 100 + height}));
        EXPECT_EQ(FoundAt({300, 100 + height / 2}), kRightHandle) << height;
        EXPECT_EQ(FoundAt({100, 100 + height / 2}), kLeftHandle) << height;
        EXPECT_EQ(FoundAt({250, 100}), kNoHandle) << height;
        bar->Deselect();
    }
    Select(Make(T::rect, {100, 100, 300, 106}));
    // One unit outside the corner (300, 106), the corner handle still wins over the one at the
    // end.
    EXPECT_EQ(FoundAt({301, 107}), kBottomRightHandle);
    object->Deselect();
    Select(Make(T::rtRect, {100, 100, 300, 110}, kPi / 2));
    // The bar turns around its centre (200, 105), so the middle of its right side moves from (300,
    // 105) to (200, 205).
    EXPECT_EQ(FoundAt({200, 205}), kRightHandle);
    object->Deselect();
    Select(Make(T::rect, {100, 100, 110, 300}));
    EXPECT_EQ(FoundAt({105, 100}), kTopHandle);
    object->Deselect();
    Select(Make(T::rect, {100, 100, 110, 130}));
    EXPECT_EQ(FoundAt({105, 100}), kNoHandle) << "hardly larger than its handles";
}

TEST_F(Handles, OfATurnedRoundShapeStandBeyondTheCurve)
{
    constexpr TGRect kFrame(0, 0, 200, 100);
    for (const T type : {T::rOval, T::rtArc, T::rrect}) {
        TGObject turned = Make(type, kFrame, kPi / 4);
        if (type == T::rrect) {
            // Rounding by the full height turns the short sides into half circles, which leaves
            // the corners of the frame far from the curve.
            turned.SetOvalRad(kFrame.Height());
        } else {
            turned.SetStartAngle(0);
            turned.SetArcAngle(1.9 * kPi);
        }
        const TGObjectSpec spec = Select(turned);
        TGPoint corner = kFrame.TopLeft();
        // The corner moves from (0, 0) to about (64.6, -56.1), above the top of the turned curve.
        corner.Rotate(kPi / 4, kFrame.MidPt());
        // The checks below prove something only if the corner is outside the bounds of the shape
        // itself.
        ASSERT_FALSE(turned.Bounds().Contains(corner));
        EXPECT_EQ(FoundAt(corner), kTopLeftHandle) << int(type);
        EXPECT_TRUE(object == spec);
        EXPECT_TRUE(db.SelectedPixelBounds().Contains(corner)) << "drawn again when it is deselected";
        EXPECT_TRUE(spec->PixelBounds(1).Contains(corner));
        // The area is 12 units wide with the corner in its middle, so at zoom 1 the corner is at
        // pixel (6, 6). The shape itself may lie outside this area, and its handle must be drawn
        // all the same.
        const QRectF around(corner.h - 6, corner.v - 6, 12, 12);
        const QImage part =
            DrawnOnPage(around, 1, [&](TGStrokeworks* env) { db.DrawDBHandles(env, around); });
        EXPECT_LT(part.pixelColor(6, 6).value(), 200) << "drawn when only its corner is";
        spec->Deselect();
    }
}

TEST_F(Handles, TheFrontmostSelectedObjectAnswers)
{
    const TGObjectSpec back = Select(Make(T::rect, {0, 0, 100, 100}));
    const TGObjectSpec front = Select(Make(T::rect, {0, 0, 50, 50}));
    EXPECT_EQ(FoundAt({0, 0}), kTopLeftHandle);
    EXPECT_TRUE(object == front);
    front->Deselect();
    EXPECT_EQ(FoundAt({0, 0}), kTopLeftHandle);
    EXPECT_TRUE(object == back);
    // Only the deselected front box has a corner here.
    EXPECT_EQ(FoundAt({50, 50}), kNoHandle);
}

TEST_F(Handles, EveryKindShowsThatItIsSelected)
{
    constexpr int kColumns = 7;
    constexpr double kCell = 130;
    std::vector<TGObject> samples = SampleObjects();
    std::erase_if(samples, [](const TGObject& sample) { return sample.ObjectType() == T::guideLine; });
    samples.push_back(Caption({}));
    // Reshaping changes the handles of these kinds, so each is shown a second time in that state.
    for (const T type : {T::line, T::oval, T::arc}) {
        const auto same = [type](const TGObject& sample) { return sample.ObjectType() == type; };
        samples.push_back(std::find_if(samples.begin(), samples.end(), same)->Copy());
        samples.back().SetReshaping(true);
    }
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const TGObjectSpec added = Select(samples[i]);
        const TGRect bounds = added->Bounds(&db);
        // The division of the index is an integer division: sample 9 is in column 2 and row 1,
        // with its middle at (325, 195).
        const TGPoint middle((i % kColumns + 0.5) * kCell, (i / kColumns + 0.5) * kCell);
        added->Offset(&db, middle - bounds.MidPt());
        // The fourth column shows how the handles of locked objects look.
        added->SetLocked(i % kColumns == 3);
    }
    // A last row that is only partly filled still needs its full height.
    const double rows = std::ceil(double(samples.size()) / kColumns);
    const QRectF area(0, 0, kColumns * kCell, rows * kCell);
    EXPECT_TRUE(MatchesPicture(DrawnOnPage(area, 1, [&](TGStrokeworks* env) { db.DrawDBHandles(env, area); }),
                               "Handles"));
}

TEST_F(Handles, AHighlightedSelectionIsOutlinedAndItsHandlesAreDarker)
{
    TGObject line = Segment(T::line, {20, 50}, {180, 50});
    line.SetLineWidth(4);
    Select(line);
    const QRectF area(0, 0, 200, 100);
    const auto paint = [&] {
        return DrawnOnPage(area, 1, [&](TGStrokeworks* env) { db.DrawDBHandles(env, area); });
    };
    const QImage plain = paint();
    TGUserDefaults::SetHiliteSelection(true);
    const QImage outlined = paint();
    TGUserDefaults::ResetHiliteSelection();
    // Only handles are painted here, not the line, so a place between its ends stays white until
    // the selection is outlined. (20, 50) is the handle at its start.
    EXPECT_EQ(plain.pixelColor(60, 50), Qt::white);
    EXPECT_NEAR(outlined.pixelColor(60, 50).value(), TGUserDefaults::HiliteColor().ToQColor().value(), 1);
    EXPECT_LT(outlined.pixelColor(20, 50).value(), plain.pixelColor(20, 50).value() - 20);
}

TEST_F(Handles, PaintedInPiecesTheyLookTheSame)
{
    // The fixed seed gives the same segments on each run.
    std::mt19937 random(1);
    std::uniform_real_distribution<double> place(0, 800), length(-30, 30);
    for (int i = 0; i < 1500; ++i) {
        const TGPoint from(place(random), place(random));
        // Full segments reach up to 30 units in each direction, or 7.5 pixels at the zoom below;
        // the small ones reach at most 0.75 pixels.
        const double size = i % 3 ? 0.1 : 1; // most are smaller than a handle
        Select(Segment(T::line, from, from + TGPoint(length(random), length(random)) * size))
            ->SetLocked(i % 10 == 0);
    }
    constexpr double kZoom = 0.25;
    // 800 units at zoom 0.25 are 200 pixels, which must equal kPieces * kSide for the pieces to
    // cover the whole.
    constexpr int kPieces = 4, kSide = 50; // pixels
    const auto paint = [&](const QRectF& area) {
        return DrawnOnPage(area, kZoom, [&](TGStrokeworks* env) { db.DrawDBHandles(env, area); });
    };
    const QImage whole = paint(QRectF(0, 0, 800, 800));
    QImage pieces = whole.copy();
    pieces.fill(Qt::white);
    QPainter painter(&pieces);
    for (int piece = 0; piece < kPieces * kPieces; ++piece) {
        // Piece 6 is in column 2 and row 1. Its pixels start at (100, 50), and its area on the
        // page starts at (400, 200) and is 200 units wide. Handles that cross such an edge have to
        // appear in both pieces.
        const QRect pixels(piece % kPieces * kSide, piece / kPieces * kSide, kSide, kSide);
        painter.drawImage(pixels.topLeft(),
                          paint(QRectF(QPointF(pixels.topLeft()) / kZoom, QSizeF(pixels.size()) / kZoom)));
    }
    // The painter must let go of the image before it is compared.
    painter.end();
    EXPECT_TRUE(SamePicture(pieces, whole, "Handles in pieces"));
}
