/*
 * Cuts shapes at one fixed rectangular fence and checks which pieces remain on either side. CutAll
 * puts a shape into a new scene, cuts it and returns what is left, so a test can ask for the
 * inside and the outside of the same shape in separate runs. The expected values are piece counts,
 * areas, lengths and bounds worked out from the fence's coordinates. Fill matters throughout:
 * pieces of filled shapes are closed along the fence, those of empty ones stay open.
 */
#include "Tessagramdb/Operations/CutAtFence.h"

#include "../Scenes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Operations/CutWithLine.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using T = TGObjectType;

namespace {

// Left, top, right, bottom: 200 wide and 100 high. The numbers in the tests below depend on it.
const TGRect kFence(100, 100, 300, 200);

// Works on its own copy, so the shape in the table keeps its pattern.
TGObject Filled(TGObject shape)
{
    shape.SetFillPattern(kBlackPat());
    return shape;
}

// With the default mode the pieces of both sides stay, which the tests that add up areas and
// lengths rely on.
std::vector<TGObject> CutAll(const TGObject& shape, FenceCutMode mode = FenceCutMode::cutOnly)
{
    Scene scene({}, {shape});
    CutAtFence(&scene.db, kFence, mode, false);
    return scene.Objects();
}

} // namespace

TEST(CutAtFence, PiecesOfAFilledShapeGoOnAlongTheFence)
{
    // The inside areas follow from the overlap with the fence. A circle of radius 40 centred on a
    // corner leaves a quarter, 1600π / 4. The band over a corner lies between x + y = 220 and 280,
    // so it is a triangle of legs 80 less one of legs 20: 3200 - 200 = 3000.
    const struct
    {
        const char* name;
        TGObject shape;
        double areaInside;
        size_t inside, outside;
    } cases[] = {
        {"one side", BoxShape(T::rect, {150, 50, 250, 150}), 100 * 50, 1, 1},
        {"a corner", BoxShape(T::rect, {50, 50, 150, 140}), 50 * 40, 1, 1},
        {"two corners", BoxShape(T::rect, {50, 50, 150, 250}), 50 * 100, 1, 1},
        {"a circle round a corner", CircleShape({100, 100}, 40), 400 * std::numbers::pi, 1, 1},
        {"a circle on a side", CircleShape({200, 100}, 40), 800 * std::numbers::pi, 1, 1},
        {"a circle whose middle lies outside", CircleShape({200, 80}, 40),
         1600 * std::acos(0.5) - 20 * std::sqrt(1200), 1, 1},
        {"a band through the fence", BoxShape(T::rect, {50, 120, 350, 150}), 200 * 30, 1, 2},
        {"a band over a corner", PolyShape({{40, 180}, {180, 40}, {210, 70}, {70, 210}, {40, 180}}), 3000, 1,
         2},
        {"an edge on a side", BoxShape(T::rect, {150, 100, 350, 250}), 150 * 100, 1, 1},
        {"a corner on a corner", PolyShape({{250, 125}, {425, 125}, {300, 200}, {250, 325}, {250, 125}}),
         50 * 75, 1, 2},
        {"a room whose corner the fence begins at",
         PolyShape({{100, 100}, {500, 100}, {500, 300}, {400, 300}, {400, 400}, {100, 400}, {100, 100}}),
         200 * 100, 1, 1},
    };
    for (const auto& [name, shape, areaInside, inside, outside] : cases) {
        SCOPED_TRACE(name);
        const std::vector<TGObject> kept = CutAll(Filled(shape), FenceCutMode::deleteOutside);
        const std::vector<TGObject> rest = CutAll(Filled(shape), FenceCutMode::deleteInside);
        // Stops before kept[0] is read, which would not exist if the cut had left nothing.
        ASSERT_EQ(kept.size(), inside);
        ASSERT_EQ(rest.size(), outside);
        EXPECT_TRUE(kept[0].Closed());
        EXPECT_NEAR(ObjectArea(&kept[0]), areaInside, 2);
        double area = ObjectArea(&kept[0]);
        for (const TGObject& piece : rest)
            area += ObjectArea(&piece);
        // Both sides together must give the whole shape again, so nothing is lost or counted
        // twice.
        EXPECT_NEAR(area, ObjectArea(&shape), 2);
    }
}

TEST(CutAtFence, APieceOfATurnedOvalStaysOnItsSide)
{
    // Its middle is (200, 85), above the fence's top at 100, though its lower part reaches in.
    // Judging a piece by the middle of the whole oval would put it on the wrong side.
    TGObject oval = Filled(BoxShape(T::rOval, {160, 40, 240, 130}));
    oval.SetRotationAngle(0.3);
    for (const FenceCutMode mode : {FenceCutMode::deleteOutside, FenceCutMode::deleteInside})
        EXPECT_EQ(CutAll(oval, mode).size(), 1u) << "its middle lies outside";
}

TEST(CutAtFence, ASmoothPolygonStaysRound)
{
    const TGObject island = PolyShape({{50, 150}, {200, 20}, {350, 150}, {200, 280}, {50, 150}}, T::smooth);
    double area = 0;
    for (const TGObject& piece : CutAll(Filled(island)))
        area += ObjectArea(&piece);
    // Pieces with straight edges in place of the curve would change the sum by far more than this
    // tolerance.
    EXPECT_NEAR(area, ObjectArea(&island), 1e-3);

    // An open curve has no area to compare, so its length has to be preserved instead.
    const TGObject depthLine = PolyShape({{50, 150}, {200, 20}, {350, 150}}, T::smooth);
    const std::vector<TGObject> pieces = CutAll(depthLine);
    EXPECT_GT(pieces.size(), 1u);
    EXPECT_NEAR(TotalLength(pieces), TotalLength({depthLine}), 1e-3);
}

TEST(CutAtFence, ASplineIsCutAsItsCurve)
{
    TGObject spline(T::xtnlGrp);
    spline.SetXTNLObjectUUID(XTNLObjectUUID::StdSplineObjID);
    spline.GroupList().Append(
        nullptr, PolyShape({{50, 150}, {50, 150}, {80, 110}, {170, 190}, {200, 150}, {200, 150}}, T::bez));
    const std::vector<TGObject> kept = CutAll(spline, FenceCutMode::deleteOutside);
    ASSERT_EQ(kept.size(), 1u);
    // The curve enters across the fence's left side and ends inside at x = 200, so only the left
    // bound comes from the cut.
    EXPECT_NEAR(kept[0].Bounds().left, kFence.left, 1e-3);
    EXPECT_NEAR(kept[0].Bounds().right, 200, 1e-3);
}

TEST(CutAtFence, APictureOrPageIsCroppedAtTheFence)
{
    QImage image(60, 40, QImage::Format_RGB32);
    image.fill(Qt::darkGreen);
    // Turned by 90 degrees about (125, 100), the picture of 150 by 100 covers 75 to 175 and 25 to
    // 175, of which 100 to 175 lies inside both ways. The rest is L-shaped and takes two
    // rectangular crops.
    const struct
    {
        double degrees;
        TGRect inside;
        size_t outside;
    } cases[] = {{0, {100, 100, 200, 150}, 2}, {180, {100, 100, 200, 150}, 2}, {90, {100, 100, 175, 175}, 2}};
    for (const T kind : {T::bits, T::pdf}) {
        TGObject picture(kind);
        if (kind == T::bits)
            picture.SetImage(image);
        picture.SetDestRect({50, 50, 200, 150});
        picture.SetCropRect({50, 50, 200, 150});
        for (const auto& each : cases) {
            picture.SetRotationAngle(DegToRad(each.degrees));
            const std::vector<TGObject> kept = CutAll(picture, FenceCutMode::deleteOutside);
            ASSERT_EQ(kept.size(), 1u);
            EXPECT_LT((kept[0].Bounds().TopLeft() - each.inside.TopLeft()).Length(), 1e-6);
            EXPECT_LT((kept[0].Bounds().BottomRight() - each.inside.BottomRight()).Length(), 1e-6);
            // The way from the middle of the crop to the middle of the whole, turned with the
            // picture. Added to the crop's middle it must lead back to (125, 100), or the visible
            // part would have shifted.
            TGPoint middle = kept[0].DestRect().MidPt() - kept[0].CropRect().MidPt();
            middle.Rotate(kept[0].RotationAngle());
            EXPECT_LT((kept[0].CropRect().MidPt() + middle - TGPoint(125, 100)).Length(), 1e-6)
                << "the whole stays in place";
            EXPECT_EQ(CutAll(picture, FenceCutMode::deleteInside).size(), each.outside);
        }
        // Now 125 to 275 by 100 to 200, which touches the fence at top and bottom but doesn't
        // cross it. The angle is left over from the last round and has to be reset first.
        picture.Offset(nullptr, {75, 50});
        picture.SetRotationAngle(0);
        EXPECT_EQ(CutAll(picture, FenceCutMode::deleteOutside)[0].DestRect(), picture.DestRect()) << "within";
    }
}

TEST(CutAtFence, OtherPiecesStayOpen)
{
    TGObject empty = BoxShape(T::rect, {50, 50, 150, 140});
    empty.SetFillPattern(kNonePat());
    const std::vector<TGObject> pieces = CutAll(empty);
    ASSERT_EQ(pieces.size(), 2u);
    EXPECT_FALSE(pieces[0].Closed() || pieces[1].Closed());
    TGObject ring = CircleShape({200, 100}, 40);
    ring.SetFillPattern(kNonePat());
    for (const TGObject& piece : CutAll(ring))
        EXPECT_EQ(piece.ObjectType(), T::arc);
}

// Covers shapes around, within and beside the fence that share sides or corners with it. In the
// last one the side from (0, 200) to (200, 0) runs through (100, 100).
TEST(CutAtFence, AShapeThatOnlyTouchesTheFenceStaysWhole)
{
    const TGObject shapes[] = {
        BoxShape(T::rect, {50, 50, 350, 250}),
        BoxShape(T::rect, {100, 100, 200, 150}),
        BoxShape(T::rect, {300, 120, 400, 180}),
        PolyShape({{50, 50}, {350, 50}, {350, 100}, {100, 100}, {100, 250}, {50, 250}, {50, 50}}),
        PolyShape({{0, 200}, {200, 0}, {1000, 600}, {0, 200}}), // a corner of the fence lies on its side
    };
    for (TGObject shape : shapes)
        for (const auto& fill : {kBlackPat(), kNonePat()}) {
            shape.SetFillPattern(fill);
            EXPECT_TRUE(SameShapes(CutAll(shape), {shape}));
        }
}

TEST(CutAtFence, ARegionKeepsTheHolesBesideTheFence)
{
    const TGRect band(50, 110, 350, 190);
    for (const double left : {80, 100, 150}) { // beside the fence, on its edge, and inside
        TGPolygonRef region;
        for (const TGRect& outline : {band, TGRect(200, 120, 220, 140), TGRect(left, 150, left + 20, 170)})
            CombinePolys(region, TGPolygonRef(outline));
        const std::vector<TGObject> kept =
            CutAll(Filled(PolyShape(region.Points())), FenceCutMode::deleteOutside);
        ASSERT_EQ(kept.size(), 1u) << left;
        // The band inside is 200 by 80, less 400 for the fixed hole. The second hole counts only
        // from 100 on: 15600 for the one beside the fence, 15200 for the others.
        EXPECT_NEAR(ObjectArea(&kept[0]), 200 * 80 - 400 - (left < 100 ? 0 : 400), 1e-6) << left;
    }
}

TEST(CutAtFence, DimensionsThatAreHiddenStayWhole)
{
    const TGObject dimension = LineShape({50, 150}, {250, 150}, T::dimLine);
    // This setting outlives the test unless it is reset below; the checks in between don't stop
    // the test, so the reset is reached even if they fail.
    TGUserDefaults::SetHideDimensions(true);
    for (const FenceCutMode mode : {FenceCutMode::deleteInside, FenceCutMode::deleteOutside})
        EXPECT_TRUE(SameShapes(CutAll(dimension, mode), {dimension}));
    Scene scene({}, {dimension});
    CutWithLine(&scene.db, {{150, 100}, {150, 200}});
    EXPECT_TRUE(scene.Unchanged());
    TGUserDefaults::ResetHideDimensions();
    // Shows that it was the hiding that kept the dimension whole: visible, it is cut at x = 100.
    EXPECT_EQ(CutAll(dimension).size(), 2u);
}
