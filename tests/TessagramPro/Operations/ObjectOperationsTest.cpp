/*
 * Checks operations that turn, scale, shear, mirror, cut, join or convert objects. Many tests
 * apply an operation to an object and the matching function to its points, and expect the same
 * shape from both; others compare with shapes or measures worked out by hand. Tests with a Scene
 * run on a database, some of them in each of kPoses, and several also check that undo restores the
 * drawing. Objects that serve as the measure are copied before an operation changes them.
 */
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/Figures.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/Operations/LineCut.h"
#include "TessagramPro/Operations/MatrixSet.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/PatternFinishing.h"
#include "TessagramPro/Operations/SymObjs.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <QBuffer>

using T = TGObjectType;

namespace {

TGObject GroupOf(const std::vector<TGObject>& members)
{
    TGObject group(T::grp);
    for (const TGObject& member : members)
        SelectAppendObj(member, group.GroupList());
    return group;
}

TGObject BitmapWithARedPixel()
{
    // Each pixel covers 10 by 10 units of the rectangle below, so the red one lies from (10, 0) to
    // (20, 10).
    QImage image(4, 2, QImage::Format_ARGB32);
    image.fill(Qt::white);
    image.setPixelColor(1, 0, Qt::red);
    TGObject bitmap(T::bits);
    bitmap.SetImage(image);
    bitmap.SetDestRect({0, 0, 40, 20});
    bitmap.SetCropRect(bitmap.DestRect());
    return bitmap;
}

TGObject PathShape()
{
    // Has a straight and a curved part and stays open, so an operation must handle both kinds of
    // segment.
    TGPath path;
    path.MoveTo({3, 4});
    path.LineTo({60, 10});
    path.CurveTo({90, 20}, {70, 80}, {20, 50});
    TGObject object(T::kPath);
    object.SetPath(path);
    return object;
}

/// `change` must have the same effect on every figure as `map` on its points.
template <typename Change, typename Map>
void ExpectAllFollow(const Change& change, const Map& map)
{
    std::vector<TGObject> figures = Figures();
    figures.push_back(PathShape());
    for (const TGObject& figure : figures) {
        // The change works on a copy, because the untouched figure is what the image is compared
        // with.
        TGObject image = figure.Copy();
        change(image);
        EXPECT_TRUE(IsImageOf(image, figure, map));
    }
}

} // namespace

TEST(BezierShapes, KeepTheShapeAndTheWay)
{
    for (const TGObject& figure : Figures()) {
        TGObject path = figure;
        // Source and result are the same variable, which the function must allow. Figures that it
        // can't convert are skipped.
        if (!CurveToBezier(path, path))
            continue;
        EXPECT_EQ(path.ObjectType(), T::bez);
        EXPECT_TRUE(SameShapes({path}, {figure}));
        // A figure without free ends must give a closed path, and one with free ends an open path.
        EXPECT_EQ(path.Closed(), !CanJoin(figure));
        TGLine before, after;
        GetFirstLastPts(figure, before.p1, before.p2);
        GetFirstLastPts(path, after.p1, after.p2);
        // The ends are compared in order, so an open path must also run the same way as before. A
        // closed one may start elsewhere.
        EXPECT_TRUE(path.Closed() || (Near(after.p1, before.p1) && Near(after.p2, before.p2)));
    }
}

TEST(BezierShapes, AnArcHasTheSegmentsThatAreAskedFor)
{
    // With a count of 0 the function chooses: one segment for each quarter turn, where a sweep a
    // hair above 90 must not cost a second one, and more if finer is set. A count is otherwise
    // followed, as 5 for a mere 30 degrees, but 1 is too few for a full circle and gives 4.
    const struct
    {
        double sweep;
        bool finer;
        long count, segments;
    } cases[] = {{90.00000000000001, false, 0, 1},
                 {-180, false, 0, 2},
                 {100, true, 0, 4},
                 {360, false, 1, 4},
                 {360, false, 2, 2},
                 {30, false, 5, 5}};
    for (const auto& each : cases) {
        TGObject path;
        ArcToBezier(ArcShape({}, 20, 10, each.sweep), path, each.finer, each.count);
        // The index starts at 0, hence the 1 that is added.
        EXPECT_EQ(LastSegmentIndex(path.PolygonRef()) + 1, each.segments);
        EXPECT_EQ(path.Closed(), each.sweep == 360);
    }
}

TEST(BezierShapes, WhereOneLeavesARoundShapeNobodyCanMeasureIt)
{
    constexpr double kRadius = 5000;
    TGObject round = BoxShape(T::rrect, TGRect(TGPoint(), kRadius, kRadius));
    // With corners as large as the box the rounded rectangle is a full circle, so each of the
    // three shapes keeps a distance of 5000 from the origin.
    round.SetOvalRad(2 * kRadius);
    for (const TGObject& shape : {round, CircleShape({}, kRadius), ArcShape({}, kRadius, 20, 80)}) {
        TGObject path;
        ASSERT_TRUE(CurveToBezier(shape, path));
        // The usual single curve for a quarter circle strays by about 0.03 percent, here more than
        // 1 unit. The bound of 0.0015 therefore needs shorter segments for large shapes.
        for (long segment = 0; segment <= LastSegmentIndex(path.PolygonRef()); ++segment)
            for (double t = 0; t <= 1; t += 0.05)
                EXPECT_NEAR(GetBezSegment(path.PolygonRef(), segment).TPt(t).Length(), kRadius, 0.0015);
    }
}

TEST(BezierShapes, TwoShapesMakeARing)
{
    TGObject outer, inner;
    RoundRectToBezier({0, 0, 100, 60}, 10, outer);
    // Four corners and four sides make 8 segments, and the last is the top side. A straight
    // segment has its control points on its ends.
    EXPECT_EQ(GetBezSegment(outer.PolygonRef(), 7), TGBezier({10, 0}, {10, 0}, {90, 0}, {90, 0}));
    RectangleToBezier({20, 20, 40, 40}, inner);
    // The area is taken first, because the ring replaces the outer shape. The hole of 20 by 20
    // takes 400 from it.
    const double area = ObjectArea(&outer);
    CombineClosedCWBezierShapes(outer, inner, outer);
    EXPECT_NEAR(ObjectArea(&outer), area - 400, 1);
}

TEST(ObjectTransforms, TurnAgainstTheSenseOfPoints)
{
    ExpectAllFollow(
        [](TGObject& object) {
            // The two functions count angles in opposite senses, so 40 for an object is -40 for
            // its points.
            RotateTheObj(nullptr, &object, 40, {5, 9});
        },
        [](TGPoint& p) {
            RotatePtAbout(p, -40, {5, 9});
        });
}

TEST(ObjectTransforms, ScaleTurnedEllipsesTruly)
{
    for (const TGObject& figure : Figures()) {
        if (figure.WhatObjInSet(T::rtRect, T::rrect))
            continue; // there is no kind for a parallelogram
        // The negative factor mirrors as well as shrinks. Both differ from 0.7, so a turned
        // ellipse gets axes in new directions and not just new lengths.
        for (const double sh : {2.0, -0.5}) {
            TGObject group = GroupOf({figure.Copy()});
            ScaleTheObj(group, false, sh, 0.7, {5, 9});
            EXPECT_TRUE(IsImageOf(group.GroupList()[0], figure, [sh](TGPoint& p) {
                ScalePtAbout(p, sh, 0.7, {5, 9});
            }));
        }
    }
}

TEST(ObjectTransforms, LayACopyAlongALine)
{
    const TGObjectList list;
    // The first point goes to (10, 10) and the first side points towards (10, -50), without being
    // stretched to that length. Turning alone would bring the last point to (15, -10). It is
    // expected at (5, -10), so the shape is also flipped over the line.
    AppendAndPosition({10, 10}, {10, -50}, true, PolyShape({{0, 0}, {20, 0}, {20, 5}}), list);
    EXPECT_TRUE(SameShape(list[0], PolyShape({{10, 10}, {10, -10}, {5, -10}})));
}

TEST(MatrixSet, ShearsObjectsAsItsPointsAndBack)
{
    aMatrixSet set;
    set.SetAboutPt({5, 9});
    // Both functions use this one setup, so objects and points are sheared by the same angles
    // about the same point.
    set.SetUp(true, 1, true, false, 0, 0, 30, -15);
    ExpectAllFollow([&](TGObject& object) { set.ShearObj(nullptr, object); },
                    [&](TGPoint& p) { set.ShearPt(p); });
    TGPoint p(40, 17);
    set.ShearPt(p);
    set.UnShearPt(p);
    EXPECT_TRUE(Near(p, {40, 17}));
}

TEST(MatrixSet, ADimensionSaysWhatItMeasuresNow)
{
    TGDB db;
    // A length of 72 is one inch, the unit set below.
    TGObject dimension = LineShape({0, 0}, {72, 0}, T::dimLine);
    dimension.SetUnits(-kInches);
    dimension.SetAccuracy(3);
    DimLine(&db, dimension, 1);
    EXPECT_EQ(dimension.DimText(), "^1^");
    aMatrixSet set;
    // The shear moves the far end by 72 across the line, so the length becomes 72 * √2, which is
    // 1.414 inches. The text must be made anew to show it.
    set.SetUp(false, 1, true, false, 0, 0, 0, 45);
    set.ShearObj(&db, dimension);
    EXPECT_EQ(dimension.DimText(), "^1.414^");

    TGObject angle(T::dimArc); // from vertical to horizontal; the shear slants the latter
    angle.SetUnRtRect({-50, -50, 50, 50});
    angle.SetArcAngle(std::numbers::pi / 2);
    angle.SetAccuracy(1);
    set.ShearObj(&db, angle);
    EXPECT_EQ(angle.DimText(), "^45°^");
}

TEST(MatrixSet, ABitmapSpansItsShearedCorners)
{
    aMatrixSet set;
    // At 45 degrees the lower edge moves by the height of 20 to the left, so the corners span -20
    // to 40, while the height stays.
    set.SetUp(false, 1, true, false, 0, 0, 45, 0);
    TGObject bitmap = BitmapWithARedPixel();
    set.ShearObj(nullptr, bitmap);
    EXPECT_TRUE(Near(bitmap.Bounds().TopLeft(), {-20, 0}) && Near(bitmap.Bounds().BottomRight(), {40, 20}));
}

TEST(FernMirror, ReflectsEveryShape)
{
    const TGPoint a(5, 9);
    // The axes are a vertical, a horizontal and a slanted one.
    for (const TGPoint& b : {TGPoint(5, 50), TGPoint(80, 9), TGPoint(40, -11)})
        ExpectAllFollow([&](TGObject& object) { MirrorTheObj(object, a, b); },
                        [&](TGPoint& p) { MirrorThePt(p, a, b); });
}

TEST(FernMirror, APixelOfACroppedBitmapLandsOnItsMirrorImage)
{
    TGObject bitmap = BitmapWithARedPixel();
    // The crop's middle (25, 7.5) isn't that of the whole image (20, 10). As the bitmap turns
    // about the former, mixing them up would shift the result.
    bitmap.SetCropRect({10, 0, 40, 15});
    SetRotAngle(20, bitmap);
    // Tells where a point of the unturned image appears in the drawing. It reads the bitmap at
    // each call, so after mirroring it uses the new rectangles and angle.
    const auto seen = [&](const TGPoint& inImage) {
        TGPoint p = bitmap.DestRect().TopLeft() + inImage;
        RotatePtAbout(p, -GetRotAngle(bitmap), bitmap.CropRect().MidPt());
        return p;
    };
    // This is the middle of the red pixel. Flipped in a row of four, pixel 1 becomes pixel 2,
    // whose middle is at (25, 5).
    const TGPoint before = seen({15, 5});
    MirrorTheObj(bitmap, {5, 9}, {40, -11});
    EXPECT_EQ(bitmap.Image().pixelColor(2, 0), Qt::red);
    EXPECT_TRUE(Near(seen({25, 5}), MirrorPtAboutLine(before, {5, 9}, {40, -11})));

    QBuffer photo;
    bitmap.Image().save(&photo, "jpeg");
    // From here the bitmap carries JPEG data, which begins with the bytes ff d8. Mirroring must
    // give encoded data of the same kind.
    bitmap.ImageData().SetEncoded(photo.data());
    MirrorTheObj(bitmap, {5, 9}, {40, -11});
    EXPECT_TRUE(bitmap.ImageData().Encoded().startsWith("\xff\xd8")) << "a photo stays one";
}

TEST(FernMirror, APageIsFlippedAsByTheFlipCommands)
{
    TGDB db;
    db.CurrentList().Append(&db, LineShape({0, 0}, {60, 25}));
    for (const TGPoint& end : {TGPoint(5, 40), TGPoint(40, 9), TGPoint(40, -11)}) {
        TGObject page;
        ASSERT_TRUE(CreatePDF(ObjectsToPDFData(&db, &TGObject::AllObjectTest, AllLayers), page));
        SetRotAngle(20, page);
        // Holds a copy, so that each of the two ways of mirroring starts from the same page.
        const TGObjectList expected(&db, page.Copy());
        MirrorObject(&db, 0, expected, {5, 9}, end, false);
        MirrorTheObj(page, {5, 9}, end);
        EXPECT_TRUE(Near(page.CropRect().MidPt(), expected[0].CropRect().MidPt()));
        // The remainder makes angles equal that differ by full turns, such as -170 and 190.
        EXPECT_NEAR(std::remainder(GetRotAngle(page) - GetRotAngle(expected[0]), 360), 0, 1e-6);
        EXPECT_EQ(page.PDFData().PDFData().size(), expected[0].PDFData().PDFData().size());
    }
}

TEST(FernMirror, AGradientIsFlippedAsByTheFlipCommands)
{
    TGGradientData slanted;
    slanted.SetAngle(0.4);
    TGObject box = BoxShape(T::rect, {10, 20, 60, 50}), linked = NewLinkedOffsets(box);
    // In the linked offsets the gradient belongs to the first member of the group, so it is set
    // there, and the lambda below reads it from there.
    for (TGObject* shape : {&box, &linked.GroupList()[0]})
        shape->SetGradient(TGSharedResource<TGGradient>(TGGradient(slanted)));
    const auto angle = [](const TGObject& object) {
        const TGObject& shape = object.ObjectType() == T::xtnlGrp ? object.GroupList()[0] : object;
        return shape.Gradient()->GetGradientData().Angle();
    };
    TGDB db;
    // Mirroring takes the gradient's angle from twice that of the axis: 2 * 90 degrees for the
    // vertical one, 0 for the horizontal and 2 * 45 for the one that rises to (40, -26).
    for (const auto& [end, expected] : {std::pair(TGPoint(5, 40), std::numbers::pi - 0.4),
                                        {TGPoint(40, 9), -0.4},
                                        {TGPoint(40, -26), std::numbers::pi / 2 - 0.4}})
        for (const TGObject& object : {box, linked}) {
            TGObject image = object.Copy();
            MirrorTheObj(image, {5, 9}, end);
            // The cosine is 1 for equal angles and also for those a full turn apart, so either way
            // of writing an angle passes.
            EXPECT_NEAR(std::cos(angle(image) - expected), 1, 1e-9);
            const TGObjectList flipped(&db, object.Copy());
            MirrorObject(&db, 0, flipped, {5, 9}, end, false);
            EXPECT_NEAR(std::cos(angle(flipped[0]) - expected), 1, 1e-9);
        }
}

TEST(FernMirror, ATextLiesAlongItsMirrorImageAndStaysReadable)
{
    const TGPoint a(5, 9);
    // This is a vector of length 1 along the text in its reading direction. The sign is turned
    // because object angles and point angles run in opposite senses.
    const auto baseline = [](const TGObject& text) { return RadialPt({}, -GetRotAngle(text), 1); };
    for (const double rotation : {0, 30, -70}) {
        for (const double axis : {0, 90, 20, 125}) {
            SCOPED_TRACE(testing::Message() << rotation << " across " << axis);
            TGObject text;
            CreateTextObject("Entrance hall", 12, false, false, 0, {70, 40}, text);
            RotateTheObj(nullptr, &text, rotation, {});
            const TGPoint b = RadialPt(a, axis, 50), middle = text.Bounds().MidPt();
            // The middle and a point one unit further along the text are mirrored before the text
            // itself changes. They give the place and slope that the text must then have.
            const TGLine image(MirrorPtAboutLine(middle, a, b),
                               MirrorPtAboutLine(middle + baseline(text), a, b));
            MirrorTheObj(text, a, b);
            EXPECT_TRUE(Near(text.Bounds().MidPt(), image.p1));
            // A cross product of 0 allows both directions along the line, since a text may have to
            // be turned by 180 degrees to be readable. The next check demands the one that runs to
            // the right.
            EXPECT_NEAR(baseline(text).Cross(image.p2 - image.p1), 0, 1e-9);
            EXPECT_GT(baseline(text).h, 0);
        }
    }
}

TEST(FernMirror, TheImagesBecomeTheSelection)
{
    TGObject line = LineShape({10, 0}, {20, 5});
    line.Select();
    Scene scene({}, {line, CircleShape({}, 5)});
    FernMirrorSelection(&scene.db, {0, 0}, {0, 1});
    EXPECT_TRUE(scene.Shows({line, LineShape({-10, 0}, {-20, 5}), CircleShape({}, 5)}));
    // Of the three objects only the image lies wholly to the left of the axis. The original was
    // selected and must no longer be, and the circle must not become so.
    for (const TGObject& object : scene.Objects())
        EXPECT_EQ(object.Selected(), object.Bounds().right < 0);
    EXPECT_TRUE(scene.UndoRestores());
}

TEST(LineCut, ClosesThePiecesOfClosedShapesAndKeepsTheirElevation)
{
    for (const Pose& pose : kPoses) {
        TGObject circle = CircleShape({0, 0}, 20);
        StoreZElevation(12.5, &circle);
        // The blade runs down h = 0 and ends at 65. It crosses the circle and the box twice each
        // and the open line once, which makes 5 cut points and two pieces of each shape.
        Scene scene(pose,
                    {circle, BoxShape(T::rect, {-10, 30, 30, 50}), PolyShape({{-9, 60}, {9, 60}, {9, 70}})});
        LineCut knife(&scene.db, pose(TGPoint(0, -40)), pose(TGPoint(0, 65)), false, true);
        ASSERT_TRUE(knife.DoCut());
        EXPECT_EQ(knife.CutPoints().size(), 5);
        const std::vector<TGObject> pieces = scene.Objects();
        ASSERT_EQ(pieces.size(), 6u) << pose;
        for (std::size_t i = 0; i < pieces.size(); ++i) {
            // Starts at 0 for the pieces that have no elevation. Only the first two come from the
            // circle.
            double elevation = 0;
            HasZElevation(&pieces[i], elevation);
            EXPECT_EQ(elevation, i < 2 ? 12.5 : 0);
            // The halves of the circle and the box are closed along the cut, while those of the
            // open line stay open.
            EXPECT_EQ(pieces[i].Closed(), i < 4);
            EXPECT_TRUE(pieces[i].Selected());
        }
        // Half a circle of radius 20 has an area of 200 * π. The halves of the box add up to its
        // 40 * 20.
        EXPECT_NEAR(ObjectArea(&pieces[0]), std::numbers::pi * 200, 3);
        EXPECT_NEAR(ObjectArea(&pieces[2]) + ObjectArea(&pieces[3]), 800, 0.01);
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(LineCut, ClosesTheTruePartsOfAShapeThatItCrossesOftener)
{
    const auto box = [](double left, double top, double right, double bottom) {
        return PolyShape({{left, top}, {right, top}, {right, bottom}, {left, bottom}, {left, top}});
    };
    // Has two legs from 0 to 60 that stand on a base from 60 to 80, so a level cut through the
    // legs meets four sides.
    const TGObject u =
        PolyShape({{0, 0}, {20, 0}, {20, 60}, {40, 60}, {40, 0}, {60, 0}, {60, 80}, {0, 80}, {0, 0}});
    const TGObject below =
        PolyShape({{0, 30}, {20, 30}, {20, 60}, {40, 60}, {40, 30}, {60, 30}, {60, 80}, {0, 80}, {0, 30}});
    const TGObject lowerRight =
        PolyShape({{0, 0}, {20, 0}, {20, 60}, {40, 60}, {40, 30}, {60, 30}, {60, 80}, {0, 80}, {0, 0}});
    // A part comes off only where the blade goes right through it. From (10, 30) to (70, 30) it
    // starts within the left leg, so just the top of the right leg is cut off, and if it also ends
    // within the right leg the shape stays whole. The slanted cut starts in the base and crosses
    // the right leg from (40, 30) to (50, 0), so a triangle comes off.
    const struct
    {
        TGLine cut;
        std::vector<TGObject> parts;
    } cuts[] = {
        {{{-9, 30}, {70, 30}}, {box(0, 0, 20, 30), box(40, 0, 60, 30), below}},
        {{{-9, 60}, {70, 60}}, {box(0, 0, 20, 60), box(40, 0, 60, 60), box(0, 60, 60, 80)}}, // along a side
        {{{10, 30}, {70, 30}}, {box(40, 0, 60, 30), lowerRight}},                            // starts inside
        {{{10, 30}, {50, 30}}, {u}},
        {{{26, 72}, {54, -12}},
         {PolyShape({{40, 0}, {50, 0}, {40, 30}, {40, 0}}),
          PolyShape(
              {{0, 0}, {20, 0}, {20, 60}, {40, 60}, {40, 30}, {50, 0}, {60, 0}, {60, 80}, {0, 80}, {0, 0}})}},
    };
    for (const Pose& pose : kPoses) {
        for (const auto& [cut, parts] : cuts) {
            Scene scene(pose, {u});
            // The blade is moved in the same way as the shape, so the expected parts hold for each
            // pose.
            const TGLine blade = pose(cut);
            LineCut(&scene.db, blade.p1, blade.p2, false, true).DoCut();
            EXPECT_TRUE(scene.Shows(parts, 1e-4)) << cut.p1.h << " " << cut.p1.v;
        }
    }
}

TEST(LineCut, ABitmapIsCutOnlyRightThrough)
{
    Scene scene({}, {BitmapWithARedPixel()});
    // This blade ends halfway down the bitmap, so nothing may change.
    EXPECT_FALSE(LineCut(&scene.db, {20, -5}, {20, 10}, false, false).DoCut());
    EXPECT_TRUE(LineCut(&scene.db, {20, -5}, {20, 25}, false, false).DoCut());
    // Enters the left half at (0, 5) and leaves it at (15, 20). The right half isn't touched, so
    // there are three pieces and the last keeps its bounds.
    EXPECT_TRUE(LineCut(&scene.db, {-5, 0}, {18, 23}, false, false).DoCut());
    ASSERT_EQ(scene.Objects().size(), 3u);
    EXPECT_EQ(scene.Objects().back().Bounds(), TGRect(20, 0, 40, 20));
}

TEST(LineCut, TheColoursOfAGradientMeetAtTheCuts)
{
    TGGradientData ramp;
    // Red grows from 0 to 0.9 over a width of 90, so at any place it is h / 100. A cut at 30 must
    // give both pieces a stop of 0.3 there, or the colours would jump at the cut.
    ramp.Colors() = {{0, 0, 0, 1, 0}, {0.9, 0, 0, 1, 1}};
    TGObject bar = BoxShape(T::rect, {0, 0, 90, 20});
    bar.SetFillPattern(kBlackPat());
    bar.SetGradient(TGSharedResource<TGGradient>(TGGradient(ramp)));
    Scene scene({}, {bar});
    for (const double h : {30, 60})
        LineCut(&scene.db, {h, -5}, {h, 25}, false, true).DoCut();
    ASSERT_EQ(scene.Objects().size(), 3u);
    for (const TGObject& piece : scene.Objects()) {
        const std::vector<TGGradientColor>& stops = piece.Gradient()->GetGradientData().Colors();
        EXPECT_NEAR(stops.front().Red(), piece.Bounds().left / 100, 1e-4);
        EXPECT_NEAR(stops.back().Red(), piece.Bounds().right / 100, 1e-4);
    }
}

TEST(RoundedCorners, LinesAndArcsFollowEachOtherWithoutGapOrStub)
{
    const double pi = std::numbers::pi;
    const std::vector<TGPoint> square{{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}};
    // A radius of 10 leaves sides of 80 and four quarter circles, so 320 + 20 * π. With 60 the
    // arcs would overlap, so the radius is held at 50 and the sides vanish, while 49.5 still
    // leaves sides of 1. In the open shape only the first corner is rounded, since the line goes
    // straight on at (50, 50). A line that doubles back gets no arc.
    const struct
    {
        std::vector<TGPoint> points;
        double radius;
        std::size_t pieces;
        double length;
    } cases[] = {{square, 10, 8, 320 + 20 * pi},
                 {square, 60, 4, 100 * pi},
                 {square, 49.5, 8, 4 + 99 * pi},
                 {square, 0, 4, 400},
                 {{{0, 0}, {50, 0}, {50, 50}, {50, 90}}, 10, 4, 120 + 5 * pi},
                 {{{0, 0}, {50, 0}, {10, 0}}, 10, 2, 90}};
    for (const Pose& pose : kPoses) {
        for (const auto& each : cases) {
            aAuxPolySet settings;
            settings.mOnPaperRad = each.radius;
            const TGObject polygon = pose(PolyShape(each.points));
            TGObject group, path;
            settings.FilletThePoly(nullptr, polygon, group);
            // The same settings now give one path instead of a group of lines and arcs. Its length
            // and closing can then be checked as a whole.
            settings.mDoBeziers = true;
            settings.FilletThePoly(nullptr, polygon, path);

            const std::vector<TGObject> pieces = LiveObjects(group.GroupList());
            ASSERT_EQ(pieces.size(), each.pieces) << pose;
            // Each piece must begin where the one before it ends, which also fixes their order and
            // direction.
            for (std::size_t i = 1; i < pieces.size(); ++i) {
                TGLine before, after;
                GetFirstLastPts(pieces[i - 1], before.p1, before.p2);
                GetFirstLastPts(pieces[i], after.p1, after.p2);
                EXPECT_TRUE(Near(before.p2, after.p1));
            }
            EXPECT_NEAR(ObjectPerimeter(&path), each.length, 0.3);
            EXPECT_EQ(path.Closed(), polygon.Closed());
        }
    }
}

TEST(PatternFinishing, JoinsWhatMeetsAndLooksAlike)
{
    TGObject bold = LineShape({150, 10}, {200, 10});
    bold.SetLineWidth(7);
    TGObject wave = Wave();
    // Only lines that look alike are joined, so the wave takes the attributes of a plain line. The
    // bold line keeps its width of 7 and stays by itself.
    SetAttrLike(TGObject(T::line), wave);
    // Three of the lines form a triangle, though they are not in order, one has to be reversed and
    // its end misses the corner by 0.2. Another continues the wave.
    TGObject group =
        GroupOf({LineShape({300, 0}, {340, 0}), wave, bold, LineShape({300, 30}, {340, 0.2}),
                 LineShape({0, 0}, {-20, 5}), LineShape({300, 30}, {300, 0}), TGObject(T::point)});
    aCursorInfo progress{};
    AttachEndToEnd(group, progress);
    StripOutPts(group, progress);
    const TGObjectList members = group.GroupList();
    // The seven members become the triangle, the wave with its extra line, and the bold line. The
    // point is stripped out.
    ASSERT_EQ(members.size(), 3u);
    EXPECT_TRUE(members[0].Closed());
    EXPECT_EQ(members[0].PolygonRef().Points(),
              (std::vector<TGPoint>{{300, 0}, {340, 0}, {300, 30}, {300, 0}}));
    // The line is joined to the start of the wave, so the path now begins at the line's far end.
    EXPECT_EQ(BezNodePt(members[1].PolygonRef(), true, 0), TGPoint(-20, 5));
    EXPECT_EQ(LastSegmentIndex(members[1].PolygonRef()), 2);
    EXPECT_EQ(members[2].PenSize(), 7);
}

TEST(PatternFinishing, AHatchLosesNoMember)
{
    TGObject group =
        GroupOf({BoxShape(T::rect, {0, 0, 9, 9}), GroupOf({LineShape({}, {5, 5}), TGObject(T::point)})});
    aCursorInfo progress{};
    ObjsToHatch(group, progress);
    ASSERT_EQ(group.GroupList().size(), 2u);
    // Four sides of the box and the line from the inner group make 5 strokes with two ends each.
    // The point can't be a stroke, so it stays as a member.
    EXPECT_EQ(group.GroupList()[0].HatchPointsSize(), 10u);
    EXPECT_EQ(group.GroupList()[1].ObjectType(), T::point);
}

TEST(SymObjs, ASymbolIsCopiedOutAtItsScaleAboutItsLastPoint)
{
    TGDB library;
    TGObject object = Wave();
    TGPoint reference;
    GetSymObjR(&library, false, object, reference);
    // A library without symbols must empty the object, not leave the wave from before in it.
    EXPECT_TRUE(object.EmptyObject());

    TGObject point(T::point), symbol(T::user), label;
    point.SetDataPoint({10, 0});
    CreateTextObject("D1", 12, false, false, 0, {10, 0}, label);
    // At scale 2 about the point (10, 0) the line's end goes from 30 to 10 + 2 * 20 = 50, and the
    // text grows from 12 to 24.
    symbol.SymbolData().SetScale(2);
    symbol.SymbolData().SetList(
        GroupOf({LineShape({10, 0}, {30, 0}), TGObject(T::user), label, point}).GroupList());
    library.SymbolList().Append(&library, symbol);
    GetSymObjR(&library, false, object, reference);
    EXPECT_EQ(reference, TGPoint(10, 0));
    // Of the four members the nested symbol is left out, so the label moves up to index 1.
    ASSERT_EQ(object.GroupList().size(), 3u);
    EXPECT_TRUE(SameShape(object.GroupList()[0], LineShape({10, 0}, {50, 0})));
    EXPECT_EQ(object.GroupList()[1].TextData()->TextSize(), 24);
    // The scaling must be done on copies, as the symbol in the library is still needed at its own
    // size.
    EXPECT_EQ(symbol.SymList()[0].Line().p2, TGPoint(30, 0));
}

TEST(BadSizes, LetEveryOperationEnd)
{
    // Squared, the first becomes 0 and the second infinite, and comparisons with NaN are false, so
    // a loop that waits for a distance to shrink might never end. The test therefore asks little
    // of the results and mainly that each call returns.
    for (const double size : {1e-300, 1e300, double(NAN)}) {
        for (const TGObject& shape :
             {CircleShape({}, size), ArcShape({}, 20, size, size), ArcShape({}, size, 10, 100),
              PolyShape({{0, 0}, {size, 9}, {9, -size}, {-5, 5}}, T::smooth),
              PolyShape({{0, 0}, {size, 9}, {9, -size}, {0, 0}})}) {
            SCOPED_TRACE(testing::Message() << size << ", kind " << int(shape.ObjectType()));
            TGObject changed = shape.Copy();
            MirrorTheObj(changed, {0, 0}, {size, 1});
            aMatrixSet shear;
            shear.SetUp(true, 1, true, false, 0, 0, size, 30);
            shear.ShearObj(nullptr, changed);
            // Even with such sizes these kinds must be converted and not refused.
            EXPECT_TRUE(CurveToBezier(shape, changed));
            aAuxPolySet corners;
            corners.mOnPaperRad = size;
            corners.FilletThePoly(nullptr, shape, changed);
            Scene scene({}, {shape});
            scene.db.SetViewRect({-99, -99, 99, 99});
            FindClosedArea(&scene.db, {1, 1});
            // This blade also has an end at the extreme size. The next one is ordinary, so that
            // only the shape is extreme.
            LineCut(&scene.db, {-50, 3}, {size, 4}, false, true).DoCut();
            LineCut(&scene.db, {-50, 3}, {50, 4}, false, true).DoCut();
            changed = GroupOf({shape.Copy(), shape.Copy()});
            aCursorInfo progress{};
            AttachEndToEnd(changed, progress);
            ObjsToHatch(changed, progress);
            // With no member left over, the group itself becomes the hatch.
            EXPECT_EQ(changed.ObjectType(), T::vector);
        }
    }
}
