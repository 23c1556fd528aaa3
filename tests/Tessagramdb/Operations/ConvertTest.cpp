/*
 * Checks the operations that turn selected shapes into polygons, Beziers, lines or separate
 * objects, that smooth polygons, and that make or resolve hatches. A test fills a Scene, selects
 * shapes, calls an operation and examines the kinds, outlines or lengths of what is left. Where
 * the look counts, Painted draws the scene before and after, and SamePicture compares the images.
 * Replies to questions come from an AlertAnswers object, which has to exist before the call. Tests
 * with the Convert fixture run with a fixed polygon error; those for HardenHatches and
 * HatchMultiple don't set it.
 */
#include "Tessagramdb/Operations/Convert.h"

#include "Harness/AlertAnswers.h"
#include "Harness/Pictures.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/HardenHatches.h"
#include "Tessagramdb/Operations/HatchMultiple.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/ToolsInHand.h"

#include <gmock/gmock.h>

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>

using T = TGObjectType;
using testing::ElementsAre;

namespace {

// The repeated first point closes the outline. A polygon made from it is still expected to say
// that it isn't Closed().
const std::vector<TGPoint> kSquare{{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}};

// The shapes are selected already, so tests that use them need no SelectAll. Two arcs run in
// opposite directions, by 250 and -90 degrees, and the width of 3 is something a result has to
// carry over.
std::vector<TGObject> Shapes()
{
    TGObject round = BoxShape(T::rrect, {0, 0, 80, 50});
    round.SetOvalRad(20);
    std::vector<TGObject> shapes{BoxShape(T::rect, {0, 0, 80, 50}), round,
                                 BoxShape(T::oval, {0, 0, 80, 50}), CircleShape({5, 5}, 30),
                                 ArcShape({0, 0, 80, 50}, 20, 250), ArcShape({5, 5}, 30, 0, -90),
                                 PolyShape(kSquare, T::smooth)};
    for (TGObject& shape : shapes) {
        shape.SetLineWidth(3);
        shape.Select();
    }
    return shapes;
}

// Keeps the order of the list, so an expectation on the result checks the place of each object
// along with its kind.
std::vector<T> Kinds(Scene& scene)
{
    std::vector<T> kinds;
    for (const TGObject& object : scene.Objects())
        kinds.push_back(object.ObjectType());
    return kinds;
}

TGObject Group(const std::vector<TGObject>& members)
{
    TGObject group(T::grp);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}

TGHatchRecord Hatch(TGHatchType type, const std::vector<TGObject>& elements)
{
    TGHatchRecord hatch(Group(elements));
    hatch.SetHatchType(type);
    return hatch;
}

// A single line of length 10 is the whole pattern. On a square with sides of 100 it yields about
// ten level lines, which a test below uses for its expected length.
TGSharedResource<TGHatchRecord> LevelLines()
{
    return TGSharedResource<TGHatchRecord>(Hatch(TGHatchType::hatch, {LineShape({3, 0}, {13, 0})}));
}

QImage Painted(Scene& scene)
{
    // The area is the same for each picture, so two of them can be compared directly. Anything
    // more than 150 from the origin on either axis isn't seen by the comparison.
    const TGRect area(-150, -150, 150, 150);
    return DrawnOnPage(area, 2, [&](TGStrokeworks* env) {
        for (const TGObject& object : scene.Objects())
            DrawItem(env, &object);
    });
}

// The error is a default that outlives the test object, so the destructor resets it for the tests
// that follow. The limits on outlines and lengths below depend on it.
class Convert : public testing::Test
{
protected:
    Convert() { TGUserDefaults::SetPolyError(0.02); }
    ~Convert() override { TGUserDefaults::ResetPolyError(); }
};

} // namespace

TEST_F(Convert, EveryShapeKeepsItsOutlineAndLookAsAPolygonAndAsABezier)
{
    for (const Pose& pose : kPoses)
        for (const TGObject& shape : Shapes())
            for (const T kind : {T::poly, T::bez}) {
                Scene scene(pose, {shape});
                // ConvertToPolys returns nothing, and then both branches of the conditional have
                // to be void, hence the cast.
                kind == T::poly ? ConvertToPolys(&scene.db, true) : void(ConvertToBezier(&scene.db, true));
                const TGObject result = scene.Objects().front();
                EXPECT_EQ(result.ObjectType(), kind);
                EXPECT_TRUE(scene.Shows({shape}, 0.1));
                // An arc has two ends and must stay open, while the other shapes enclose an area.
                EXPECT_EQ(result.Closed(), shape.ObjectType() != T::arc);
                EXPECT_EQ(result.PenSize(), 3);
                EXPECT_TRUE(result.Selected());
                EXPECT_TRUE(scene.UndoRestores());
            }
}

TEST_F(Convert, TheLinesAreAsLongAsTheOutline)
{
    for (const Pose& pose : kPoses) {
        Scene scene(pose, Shapes());
        ConvertToLines(&scene.db);
        EXPECT_THAT(Kinds(scene), testing::Each(T::line));
        // Chords are a little shorter than the curve they replace, so the totals can't be equal.
        // For a length of 1000 the limit of 0.002 allows a difference of 2.
        EXPECT_NEAR(TotalLength(scene.Objects()) / TotalLength(scene.Before()), 1, 0.002);
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST_F(Convert, TheCutsOfARegionBecomeNoLines)
{
    // The small square becomes a hole in the large one. A single list of points holds both
    // outlines, so it passes between them along a cut, which isn't an edge of the region.
    TGPolygonRef region;
    for (const TGRect& outline : {TGRect(0, 0, 90, 90), TGRect(30, 30, 60, 60)})
        CombinePolys(region, TGPolygonRef(outline));
    Scene scene({}, {PolyShape(region.Points())});
    scene.db.SelectAll();
    ConvertToLines(&scene.db);
    // Four outer and four inner sides. A cut that became a line would raise this number and the
    // length of 360 + 120 = 480.
    EXPECT_EQ(scene.Objects().size(), 8u);
    EXPECT_NEAR(TotalLength(scene.Objects()), 4 * 90 + 4 * 30, 1e-6);
}

TEST_F(Convert, OnlyTheFirstAndTheLastLineKeepAnArrow)
{
    for (const double sweep : {90, -90}) {
        TGObject arc = ArcShape({5, 5}, 30, 0, sweep);
        arc.SetArrowAtStart(true);
        arc.SetArrowAtEnd(true);
        arc.Select();
        Scene scene({}, {arc});
        ConvertToLines(&scene.db);
        TGPoint start, end;
        arc.GetArcPoints(start, end);
        // Comparing both flags on every line also demands that the inner lines have no arrows.
        // With the negative sweep the lines must still run from the start of the arc to its end.
        for (const TGObject& line : scene.Objects()) {
            EXPECT_EQ(line.ArrowAtStart(), LineLength(line.Line().p1, start) < 1e-6);
            EXPECT_EQ(line.ArrowAtEnd(), LineLength(line.Line().p2, end) < 1e-6);
        }
    }
}

TEST_F(Convert, WhoMakesLinesThatCannotBeSeenIsTold)
{
    const TGObject outlined = PolyShape(kSquare);
    TGObject floor = outlined.Copy();
    floor.SetFillPattern(kBlackPat());
    floor.SetPenPattern(kNonePat());
    // Lines have no area to fill, so a shape that is seen by its fill alone turns into lines
    // without a pen. The remark tells whether this applies to all the shapes, to some or to none.
    const std::pair<std::vector<TGObject>, QString> cases[] = {
        {{floor}, u"The lines can't be seen"_qs},
        {{floor, outlined}, u"Some lines can't be seen"_qs},
        {{outlined}, {}},
    };
    for (const auto& [shapes, remark] : cases) {
        Scene scene({}, shapes);
        scene.db.SelectAll();
        ConvertToLines(&scene.db);
        // Takes the part before the first comma, so the rest of the remark isn't fixed here.
        EXPECT_EQ(RemarkOfLastPress().section(',', 0, 0), remark);
    }
}

TEST_F(Convert, AHatchAloneIsStillSeenInABezier)
{
    TGObject area = PolyShape(kSquare);
    area.SetPenPattern(kNonePat());
    area.SetFillPattern(kNonePat());
    area.SetHatch(LevelLines());
    Scene scene({}, {area});
    // With neither pen nor fill the hatch is all there is in the picture, so losing it would leave
    // nothing to see.
    const QImage before = Painted(scene);
    scene.db.SelectAll();
    ConvertToBezier(&scene.db, true);
    EXPECT_TRUE(SamePicture(Painted(scene), before, u"HatchedBezier"_qs));
}

TEST_F(Convert, ResultsStandInTheirSourcesPlaceAndOtherKindsStay)
{
    // The polygon has (9, 0) twice. The edge between the two has no length and must not become a
    // line, so three edges give two lines.
    Scene scene({}, {CircleShape({}, 5), PolyShape({{0, 0}, {9, 0}, {9, 0}, {9, 9}}), TGObject(T::point),
                     Group({CircleShape({}, 5)})});
    scene.db.SelectAll();
    // The circle stays because it isn't selected. The point and the group are selected and stay
    // because of their kind.
    scene[0]->Deselect();
    ConvertToLines(&scene.db);
    EXPECT_THAT(Kinds(scene), ElementsAre(T::oval, T::line, T::line, T::point, T::grp));
    EXPECT_TRUE(Runs(scene.Objects()[1].Line(), {9, 0}, {9, 9}));
}

TEST_F(Convert, ATranslucentGroupStaysSo)
{
    TGObject circle = CircleShape({0, 0}, 60);
    circle.SetFillPattern(kBlackPat());
    TGObject plain = Group({circle});
    // The line and the arc enclose half a disk. As an arc is among the pieces they are attached as
    // a group, whose first member is the outline that gets the fill below.
    Scene attached({}, {LineShape({-60, 0}, {60, 0}), ArcShape({0, 0}, 60, 90, 180)});
    attached.db.SelectAll();
    AttachSelected(&attached.db, true);
    TGObject half = attached.Objects()[0];
    half.GroupList()[0].SetFillPattern(kBlackPat());
    for (TGObject* group : {&plain, &half}) {
        // The alphas are set on the group. If its parts were drawn half transparent one by one,
        // places where pen and fill overlap could come out darker than before.
        group->SetPenAlpha(0.5);
        group->SetFillAlpha(0.5);
        Scene scene({}, {*group});
        const QImage before = Painted(scene);
        scene.db.SelectAll();
        ConvertToPolys(&scene.db, true);
        EXPECT_TRUE(SamePicture(Painted(scene), before, u"TranslucentGroup"_qs, {.share = 0.01}));
    }
}

TEST_F(Convert, AGroupKeepsItsTexts)
{
    TGObject text;
    CreateTextObject(u"Hall"_qs, 12, false, false, 0, {}, text);
    Scene scene({}, {Group({text, CircleShape({}, 5)})});
    scene.db.SelectAll();
    ConvertToPolys(&scene.db, true);
    // The text has to keep both its kind and its place in the group, although the circle beside it
    // is converted.
    const TGObjectList members = scene.Objects().front().GroupList();
    EXPECT_EQ(members[0].ObjectType(), T::kAdvText);
    EXPECT_EQ(members[1].ObjectType(), T::poly);
}

TEST_F(Convert, ADimensionKeepsItsNumber)
{
    TGObject angle = Group({BoxShape(T::dimArc, {0, 0, 40, 40})});
    angle.SetSpecialGroupKind(TGGroupType::angDim);
    // The same dimension is tested by itself and within a group, since the conversion goes into
    // groups and has to stop at a dimension there too. The circle shows that the outer group was
    // indeed converted.
    Scene scene({}, {angle, Group({angle, CircleShape({}, 5)})});
    scene.db.SelectAll();
    ConvertToPolys(&scene.db, true);
    const TGObjectList members = scene.Objects()[1].GroupList();
    EXPECT_EQ(members[1].ObjectType(), T::poly);
    for (const TGObject& kept : {scene.Objects()[0], members[0]}) {
        EXPECT_EQ(kept.SpecialGroupKind(), TGGroupType::angDim);
        EXPECT_EQ(kept.GroupList()[0].ObjectType(), T::dimArc);
    }
}

TEST_F(Convert, AFittedSquareIsRoundAtEveryCorner)
{
    for (const Pose& pose : kPoses) {
        Scene scene(pose, {PolyShape(kSquare)});
        scene.db.SelectAll();
        OptSmoothSelected(&scene.db);
        const TGPolygonRef curve = scene.Objects().front().PolygonRef();
        // Four corners and the repeated first one are five nodes, each with two control points.
        // The nodes are at 1, 4, 7, 10 and 13.
        ASSERT_EQ(curve.size(), 15);
        EXPECT_TRUE(curve.Closed());
        for (int node = 1; node < 15; node += 3) {
            const TGPoint out = curve.GetPoint(node + 1) - curve.GetPoint(node);
            EXPECT_NEAR(out.Length(), 39.5, 1e-6);
            // A dot product of zero means that the curve leaves the node at a right angle to the
            // line from the centre of the square, as a circle does. The centre goes through pose
            // because the shape did too.
            EXPECT_NEAR(out.Dot(curve.GetPoint(node) - pose(TGPoint(50, 50))), 0, 1e-4);
            // The control point before the node mirrors the one after it, so the curve passes the
            // corner without a kink.
            EXPECT_TRUE(LiesAt(curve.GetPoint(node - 1), curve.GetPoint(node) - out));
        }
        UnsmoothSelected(&scene.db);
        EXPECT_TRUE(scene.Unchanged());
        EXPECT_FALSE(scene.Objects().front().Closed());
    }
}

TEST_F(Convert, SmoothingKeepsThePoints)
{
    Scene scene({}, {PolyShape(kSquare), CircleShape({}, 5)});
    scene.db.SelectAll();
    SmoothSelected(&scene.db);
    EXPECT_THAT(Kinds(scene), ElementsAre(T::smooth, T::oval));
    UnsmoothSelected(&scene.db);
    EXPECT_TRUE(scene.Unchanged());
    // Takes back the unsmoothing alone, so the polygon is smooth again. UndoRestores then has to
    // lead from there to the first state.
    scene.db.Undo();
    EXPECT_THAT(Kinds(scene), ElementsAre(T::smooth, T::oval));
    EXPECT_TRUE(scene.UndoRestores());
}

TEST_F(Convert, PathsAndPagesAreTakenApart)
{
    TGPath two;
    // The rounded box and the stroke from 50 to 90 are separate parts of one path, so they come
    // out as two objects, a Bezier and a line.
    two.RRect({0, 0, 40, 40}, 10);
    two.MoveTo({50, 0});
    two.LineTo({90, 0});
    TGObject path(T::kPath), page;
    path.SetPath(two);
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    {
        QPdfWriter writer(&file);
        // The temporary painter is destroyed at the end of this statement, which ends the
        // painting, and the block then destroys the writer. The bytes are read after that, when
        // the document is complete.
        QPainter(&writer).drawRect(100, 100, 900, 500);
    }
    ASSERT_TRUE(CreatePDF(file.data(), page));

    Scene scene({}, {page, path});
    scene.db.SelectAll();
    const AlertAnswers answers({"OK"});
    ConvertToObjects(&scene.db);
    EXPECT_THAT(Kinds(scene), ElementsAre(T::poly, T::bez, T::line)); // each at its previous place
    EXPECT_TRUE(scene.UndoRestores());
}

TEST_F(Convert, PartsOfASymbolLookAsTheyDidInIt)
{
    TGObject hatched = PolyShape(kSquare), hidden = CircleShape({0, 0}, 30);
    hatched.SetHatch(LevelLines());
    hidden.SetHidden(true);
    TGSymbolDataRef symbol;
    // The origin differs from the location set below, so the parts have to be shifted as well as
    // scaled and turned to land where the symbol showed them.
    symbol.SetOrigin({50, 50});
    for (const TGObject& part :
         {hatched, hidden, Group({CircleShape({60, 40}, 20)}), LineShape({0, 0}, {9, 70})})
        symbol.List().Append(nullptr, part);
    for (const auto& [scale, angle] : {std::pair(1.0, 0.0), {1.5, 0.0}, {0.8, 0.4}}) {
        TGUserDataRef place;
        place.SetSymbolData(symbol);
        place.SetLocation({10, 20});
        place.SetHScale(scale);
        place.SetVScale(scale);
        place.SetAngle(angle);
        TGObject instance(T::user);
        instance.SetUserData(place);
        Scene scene({}, {instance});
        const QImage before = Painted(scene);
        scene.db.SelectAll();
        ConvertToObjects(&scene.db);
        // Four parts give three objects, as the hidden circle is dropped. The group inside the
        // symbol stays a group.
        EXPECT_THAT(Kinds(scene), ElementsAre(T::poly, T::grp, T::line));
        EXPECT_TRUE(SamePicture(Painted(scene), before, u"SymbolParts"_qs)) << scale << ", " << angle;
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST_F(Convert, AMirroredSymbolKeepsItsGradientsPicturesAndSlantedTexts)
{
    TGGradientData gradient;
    gradient.SetAngle(0.4);
    gradient.Colors() = {{0, 0, 0, 1, 0}, {1, 1, 1, 1, 1}};
    TGObject shaded = BoxShape(T::rect, {20, 0, 90, 50});
    shaded.SetGradient(TGSharedResource<TGGradient>(TGGradient(gradient)));
    // One black corner among white pixels looks different after each kind of mirroring, so a flip
    // that was left out would show. A plain image would look the same.
    QImage halves(2, 2, QImage::Format_RGB32);
    halves.fill(Qt::white);
    halves.setPixelColor(0, 0, Qt::black);
    TGObject photo(T::bits);
    photo.SetImage(halves);
    photo.SetDestRect({20, 60, 80, 100});
    photo.SetCropRect({20, 60, 80, 100});
    photo.SetRotationAngle(0.2);
    TGObject label;
    CreateTextObject(u"Hall"_qs, 12, false, false, 0.5, {10, -50}, label);
    // Mirrored across, up and down, and both ways. The last equals half a turn, so it changes
    // directions but not handedness.
    for (const TGPoint& scale : {TGPoint(-1, 1), TGPoint(1, -1), TGPoint(-1, -1)}) {
        TGObject instance(T::user);
        instance.UserData().SymbolData().List().Append(nullptr, Group({shaded, photo, label}));
        instance.SetSymHScale(scale.h);
        instance.SetSymVScale(scale.v);
        instance.SetSymbolAngle(0.3);
        Scene scene({}, {instance});
        const QImage before = Painted(scene);
        scene.db.SelectAll();
        ConvertToObjects(&scene.db);
        EXPECT_TRUE(SamePicture(Painted(scene), before, u"MirroredSymbol"_qs)) << scale.h << ", " << scale.v;
    }
}

TEST_F(Convert, AHatchBecomesLinesWhenTheUserAgrees)
{
    for (const Pose& pose : kPoses) {
        TGHatchRecord hatch = *LevelLines();
        // The hatch has a line weight of its own, and the resulting lines must have that instead
        // of the pen size of the square.
        hatch.SetHatchHasLineWeight(true);
        hatch.SetHatchLineWeight(0.25);
        TGObject square = PolyShape(kSquare);
        square.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
        Scene scene(pose, {square});
        scene.db.SelectAll();
        // The replies are taken in order: the first call is cancelled and must change nothing, the
        // second is confirmed.
        const AlertAnswers answers({"Cancel", "OK"});
        ConvertToObjects(&scene.db);
        EXPECT_TRUE(scene.Unchanged());

        ConvertToObjects(&scene.db);
        ASSERT_THAT(Kinds(scene), ElementsAre(T::poly, T::vector));
        EXPECT_FALSE(scene.Objects()[0].Hatch());
        const TGObject lines = scene.Objects()[1];
        EXPECT_EQ(lines.PenSize(), 0.25);
        double length = 0;
        // The points come in pairs, the start and end of a line, hence the step of two.
        for (unsigned long i = 0; i < lines.HatchPointsSize(); i += 2) {
            length += LineLength(lines.GetHatchPt(i), lines.GetHatchPt(i + 1));
            EXPECT_LT(DistanceTo(Outline(pose(square)), lines.GetHatchPt(i)), 1e-6);
        }
        // Ten lines across a width of 100 make 1000, and the limit lets one line be missing or
        // extra.
        EXPECT_NEAR(length, 1000, 100.001) << pose; // lines on an edge may or may not count
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST_F(Convert, TheLinesOfAHatchLieWhereItLayWithTheirDashes)
{
    TGObject line = LineShape({3, 0}, {13, 0});
    line.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {12, 6, 0, 6})));
    // This box has no pen, so it draws nothing itself. It sets the tile that is repeated, 20 by
    // 20, and begins above the line so that the dashes aren't cut by its edge.
    TGObject cell = BoxShape(T::rect, {0, -5, 20, 15});
    cell.SetPenPattern(kNonePat());
    TGHatchRecord pattern = Hatch(TGHatchType::vector, {cell, line});
    pattern.SetAbsoluteScale(2);
    // The white box covers part of the circle, so the lines of the circle have to stay beneath it.
    // That works if each set of lines is placed directly after its own shape.
    TGObject circle = CircleShape({50, 50}, 45), cover = BoxShape(T::rect, {50, -20, 90, 60});
    circle.SetHatch(TGSharedResource<TGHatchRecord>(Hatch(TGHatchType::hatch, {line})));
    cover.SetHatch(TGSharedResource<TGHatchRecord>(pattern));
    cover.SetFillPattern(kWhitePat());
    Scene scene({}, {circle, cover});
    scene.db.SelectAll();
    const QImage before = Painted(scene);
    // Another layer is current during the conversion, but the lines must go to the layer of their
    // shapes. The index is set back afterwards so that the checks look there.
    scene.db.AddLayer();
    scene.db.SetCurrentLayerIndex(1);
    const AlertAnswers answers({"OK"});
    ConvertToObjects(&scene.db);
    scene.db.SetCurrentLayerIndex(0);
    EXPECT_THAT(Kinds(scene), ElementsAre(T::oval, T::vector, T::rect, T::vector));
    EXPECT_TRUE(SamePicture(Painted(scene), before, u"HatchToObjects"_qs, {.share = 0.0004}));
    EXPECT_TRUE(scene.UndoRestores());
}

TEST(HardenHatches, PatternsAreCutAtTheOutlineAndWhatHasNoPenIsLeftOut)
{
    TGObject cell = BoxShape(T::rect, {0, 0, 20, 20});
    cell.SetPenPattern(kNonePat());
    TGObject square = BoxShape(T::rect, {10, 10, 110, 110}), circle = CircleShape({10, 10}, 5);
    circle.SetLineWidth(0.25);
    circle.SetPenColor(kRedColor());
    square.SetHatch(TGSharedResource<TGHatchRecord>(Hatch(TGHatchType::vector, {cell, circle})));
    const TGObject lines = HardenHatches(nullptr, &square);
    // Width and colour come from the circle in the pattern, not from the square that is hatched.
    EXPECT_EQ(lines.PenSize(), 0.25);
    EXPECT_EQ(lines.PenColor(), kRedColor());
    double length = 0;
    for (unsigned long i = 0; i < lines.HatchPointsSize(); i += 2)
        length += LineLength(lines.GetHatchPt(i), lines.GetHatchPt(i + 1));
    // The circles are 20 apart with centres from 10 to 110, so the edges of the square run through
    // the outer ones. 16 are whole, 16 are halves and 4 are quarters: 16 + 8 + 1 = 25, with a
    // length of about 785 in all.
    EXPECT_NEAR(length, 25 * DegToRad(360) * 5, 8);
    EXPECT_NEAR(lines.Bounds().Width(), 100, 1e-6);
    EXPECT_FALSE(CaptureHatches(&square));
}

TEST(HatchMultiple, LooseLinesEncloseARegionAndAShapeInsideIsAHole)
{
    for (const Pose& pose : kPoses) {
        // Three lines and a half circle enclose the region, though nothing joins them beforehand.
        // The line at 200 encloses nothing and must not matter. With the region, the six shapes
        // become seven objects.
        Scene scene(pose, {LineShape({0, 0}, {100, 0}), LineShape({0, 100}, {100, 100}),
                           LineShape({0, 0}, {0, 100}), ArcShape({100, 50}, 50, 0, 180),
                           BoxShape(T::rect, {10, 10, 30, 30}), LineShape({200, 0}, {300, 70})});
        scene.db.SelectAll();
        HatchMultiple(&scene.db, LevelLines());
        ASSERT_EQ(scene.Objects().size(), 7u);
        const TGObject region = scene.Objects().back();
        EXPECT_TRUE(region.Hatch() && region.Selected() && !region.PenPattern() && !region.FillPattern());
        // The samples are at 2.7, 12.7 and so on in one direction and at 2.9, 12.9 in the other.
        // They stay clear of the straight edges, which are at multiples of 10 and where rounding
        // would decide.
        for (double h = -7.3; h < 300; h += 10)
            for (double v = -7.1; v < 110; v += 10) {
                const bool inside = (TGRect(0, 0, 100, 100).Contains(TGPoint(h, v)) ||
                                     LineLength(TGPoint(h, v), {100, 50}) < 50) &&
                                    !TGRect(10, 10, 30, 30).Contains(TGPoint(h, v));
                EXPECT_EQ(region.PolygonRef().Contains(pose(TGPoint(h, v))), inside) << h << " " << v;
            }
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(HatchMultiple, TheRegionIsMeasuredAtTheScaleOfItsShapes)
{
    Scene scene({}, {BoxShape(T::rect, {0, 0, 50, 50})});
    // Taken before the layer is added, so it stands for the list with the square. The region must
    // turn up there, which makes two live objects, even though the other layer has ten times the
    // scale.
    const TGObjectList plan = scene.db.CurrentList();
    scene.db.SelectAll();
    scene.db.AddLayer()->SetEffectiveScale(10 * scene.db.EffectiveScale());
    HatchMultiple(&scene.db, LevelLines());
    EXPECT_EQ(LiveObjects(plan).size(), 2u);
}

TEST(HatchMultiple, SaysThatGroupsAreLeftOut)
{
    const TGObject square = BoxShape(T::rect, {0, 0, 50, 50});
    TGObject group(T::grp), spot(T::point);
    group.GroupList().Append(nullptr, BoxShape(T::rect, {80, 0, 90, 50}));
    // A group is left out with a hint to ungroup it, even if no region results at all. A point
    // adds no region either, but mustn't cause that hint.
    const struct
    {
        std::vector<TGObject> shapes;
        std::size_t regions;
        bool leavesOut;
    } cases[] = {{{square, group}, 1, true}, {{group}, 0, true}, {{square, spot}, 1, false}};
    for (const auto& [shapes, regions, leavesOut] : cases) {
        Scene scene({}, shapes);
        scene.db.SelectAll();
        HatchMultiple(&scene.db, LevelLines());
        EXPECT_EQ(scene.Objects().size(), shapes.size() + regions);
        EXPECT_EQ(ToolRemark().contains("ungroup"), leavesOut);
    }
}

TEST(HatchMultiple, AnOpenPolygonAsksAndIsClosed)
{
    Scene scene({}, {PolyShape({{0, 0}, {50, 0}, {50, 50}}), BoxShape(T::rect, {100, 100, 200, 200})});
    scene.db.SelectAll();
    // Cancel leaves the first scene as it was, OK closes and hatches the polygon, and the last
    // Cancel is for the scene with the curve.
    const AlertAnswers answers({"Cancel", "OK", "Cancel"});
    HatchMultiple(&scene.db, LevelLines());
    EXPECT_TRUE(scene.Unchanged());
    HatchMultiple(&scene.db, LevelLines());
    // The bounds reach from the triangle to the far corner of the box, so a single region covers
    // both shapes.
    EXPECT_EQ(scene.Objects().back().Bounds(), TGRect(0, 0, 200, 200));

    Scene curve({}, {PolyShape({{0, 0}, {50, 0}, {50, 50}}, T::smooth), LineShape({50, 50}, {90, 90})});
    curve.db.SelectAll();
    HatchMultiple(&curve.db, LevelLines());
    EXPECT_TRUE(curve.Unchanged());

    // A point encloses nothing, so there is no region to add and the scene must stay as it is.
    Scene point({}, {TGObject(T::point)});
    point.db.SelectAll();
    HatchMultiple(&point.db, LevelLines());
    EXPECT_TRUE(point.Unchanged());
}
