// A detail is on a layer at 1 : 10, and a plan on the current layer at 1 : 50. Changes to the detail must be
// measured at 1 : 10, and what a tool adds to the plan at 1 : 50. To test a new tool, add a row.

#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/DimensionScenario.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Corners/CornerSettings.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "TessagramPro/Tools/Offsets/OffsetSettings.h"
#include "TessagramPro/Tools/Patterns/LinePatSettings.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QStandardPaths>

namespace {

// Sets up two layers of different scale and plays tools on shapes of the one that is not current.
// A test puts a scene on the detail, and `Play` chooses a tool, runs the queued gesture, lets the
// test judge the result and takes it all back. Since the plan stays current throughout, a tool
// that reads the scale of the current layer gives lengths wrong by a factor of five. Dimension
// texts show this in some tests, the shapes themselves in others. Each pass of `Play` must leave
// both layers as it found them, because the next row builds on them.
class OtherScale : public DimensionScenario
{
protected:
    OtherScale() : mDetail(db->CurrentLayer())
    {
        // The scale is set on the layer itself here, but through `db` for the plan. That second
        // call must follow AddLayer, which makes the new layer current; before it, 50 would go to
        // the detail.
        mDetail->SetEffectiveScale(kDetail);
        db->AddLayer();
        db->SetEffectiveScale(50);
        mPlan = db->CurrentLayer();
    }

    /// A dimension that shows its length in inches. An inch on paper is 72 units.
    TGObject Dimension(const TGPoint& from, const TGPoint& to) const
    {
        TGObject dimension = LineShape(from, to, TGObjectType::dimLine);
        dimension.SetUnits(-kInches);
        dimension.SetDimFlag(TGDimensionDataRef::arrowsInside, true);
        // The text is worked out at 1 : 10, although the current layer is at 1 : 50. A line of 72
        // units is 1 inch on paper and reads 10.
        DimLine(db, dimension, kDetail);
        return dimension;
    }
    void GivenDetail(const Shapes& shapes)
    {
        // Opens an undo step for the scene, so that one Undo removes all its shapes. `Play` counts
        // on this for its second Undo.
        db->SetUndo();
        for (const TGObject& shape : shapes)
            mDetail->LayerList().Append(db, shape);
    }
    Shapes Detail() const { return LiveObjects(mDetail->LayerList()); }
    Shapes Plan() const { return LiveObjects(mPlan->LayerList()); }

    /// The texts of all shapes, sorted.
    static std::string Texts(const Shapes& shapes)
    {
        QStringList texts;
        for (const TGObject& shape : shapes)
            texts << TextOf(shape).remove(u'^');
        // Shapes without text, such as the edges used for trimming, would leave blanks in the
        // joined result. Sorting then makes it independent of the order in which a tool leaves the
        // pieces.
        texts.removeAll(QString());
        texts.sort();
        return texts.join(u' ').toStdString();
    }

    /// Plays the gesture on the detail, calls `judge` to check the result, and undoes it.
    void Play(const QString& tool, const Shapes& detail, const std::function<void()>& gesture,
              const std::function<void()>& judge)
    {
        SCOPED_TRACE(tool.toStdString());
        GivenDetail(detail);
        // Taken after the scene is in place. The first Undo below must come back to exactly this
        // point, so a gesture that records two undo steps, or none, fails.
        const quint64 before = UndoPlace();
        const std::string texts = Texts(Detail());
        ChooseNamed(tool);
        // This queues the mouse and key events, which are played by Run. Settings that a gesture
        // assigns directly take effect at once, before the first event.
        gesture();
        player->Run();
        judge();
        EXPECT_EQ(db->CurrentLayer(), mPlan);
        // Takes back the work of the tool. The texts of the detail must return and the plan must
        // be empty again, also where the tool had added a copy to it.
        Undo();
        EXPECT_EQ(UndoPlace(), before);
        EXPECT_EQ(Texts(Detail()), texts);
        EXPECT_TRUE(Plan().empty());
        // Takes back the scene from `GivenDetail`, so that the next row starts without it.
        Undo();
    }

private:
    static constexpr double kDetail = 10;
    // A member rather than a local variable, so that the preference holds from before the
    // constructor's body until the test is over.
    const Platform::TemporaryDefault mAllLayers{"TX10_AllLayers", true};
    std::shared_ptr<TGLayer> mDetail, mPlan;
};

TEST_F(OtherScale, ADimensionSaysWhatItMeasures)
{
    // The edges stand 72 units from either end of the dimension and cut it into 72, 144 and 72
    // units, which read 10, 20 and 10 at 1 : 10.
    const TGObject edge = LineShape({172, 100}, {172, 300}), end = LineShape({316, 100}, {316, 300});
    const TGObject ring = CircleShape({244, 200}, 72);
    // A dimension from (100, 200) to (388, 200) shows 40 in the detail and 200 in the plan.
    const struct
    {
        QString tool;
        Shapes others;
        std::function<void()> gesture;
        std::string detail, plan;
    } rows[] = {
        {"Trim, Drag",
         {edge},
         [&] {
             // The piece that is grabbed is the one that stays: from 100 to 172 are 72 units, thus
             // 10. The other side would read 30.
             Dragging({120, 200}, {172, 280});
         },
         "10"},
        {"Trim to Edge",
         {edge},
         [&] {
             // The click with Alt names the edge, and the plain click after it names the side of
             // the dimension to keep.
             player->KeyDown(Qt::Key_Alt), Clicking({172, 280}).KeyUp(Qt::Key_Alt);
             Clicking({120, 200});
         },
         "10"},
        {"Scissors",
         {},
         [&] {
             // Cuts out the stretch that is dragged over, from 172 to 316, and leaves an end of 72
             // units on both sides.
             Dragging({172, 200}, {316, 200});
         },
         "10 10"},
        {"Hatchet",
         {edge, end},
         [&] {
             Clicking({200, 200});
         },
         "10 10"},
        {"Nibble",
         {},
         [&] {
             // The bite takes 0.5906 inches off the 40. On paper that is a tenth, 0.05906 inches
             // or 1.5 mm; at 1 : 50 the same bite would have cost 2.95.
             Clicking({120, 200});
         },
         "39.4094"},
        {"Rubber Stamp",
         {},
         [&] {
             // The first click picks the original and the second places the copy. The copy lies on
             // the plan, where the same 4 inches of paper mean 200.
             Clicking({120, 200}), Clicking({120, 300});
         },
         "40",
         "200"},
        {"Freehand Knife",
         {ring},
         [&] {
             // The ring has its centre at 244 and a radius of 72, so it crosses the dimension at
             // 172 and 316. The click is on the ring itself, and all three pieces remain.
             Clicking({244, 128});
         },
         "10 10 20"},
        {"Camera",
         {},
         [&] {
             Dragging({50, 50}, {450, 300});
         },
         "40",
         "200"},
        {"Super Arrow",
         {},
         [&] {
             player->KeyDown(Qt::Key_Alt);
             Dragging({120, 200}, {120, 260}).KeyUp(Qt::Key_Alt);
         },
         "40",
         "200"},
        {"Tornado",
         {},
         [&] {
             // Here the dimension leaves the detail and arrives on the plan. Hence no text is
             // expected on the detail, and 200 on the plan.
             Clicking({120, 200});
         },
         {},
         "200"},
    };
    for (const auto& row : rows) {
        Shapes scene = row.others;
        scene.push_back(Dimension({100, 200}, {388, 200}));
        Play(row.tool, scene, row.gesture, [&] {
            EXPECT_EQ(Texts(Detail()), row.detail);
            EXPECT_EQ(Texts(Plan()), row.plan);
            // Compares two truth values, so the remark must appear for these two tools and must be
            // absent for the others, even for those that also put a 200 on the plan.
            EXPECT_EQ(ToolRemark() == kLengthsHaveChanged,
                      row.tool == "Rubber Stamp" || row.tool == "Tornado");
        });
    }
}

TEST_F(OtherScale, ATypedLengthIsOneOfTheDetail)
{
    // The gestures below write to these global settings. The rollbacks restore them when the test
    // ends, not between rows, so a value set in one row is still there in the next.
    const QScopedValueRollback fillet(gFillet2DSettings);
    const QScopedValueRollback filletMode(gFillet2DTMode);
    const QScopedValueRollback chamfer(gChamfer2DSettings);
    const QScopedValueRollback joggle(g2DJoggleSetting);
    const QScopedValueRollback offset(gParaOff2DSet);
    const QScopedValueRollback offsetMode(gParaOff2DTMode);
    const TGObject level = LineShape({100, 200}, {200, 200}), upright = LineShape({200, 200}, {200, 100});
    const TGObject shorter = LineShape({100, 200}, {180, 200}), lower = LineShape({200, 180}, {200, 100});
    const auto bothSides = [&] { Clicking({150, 200}), Clicking({200, 150}); };
    const TGObject parallel = LineShape({100, 180}, {200, 180});
    const auto typedOffset = [&] {
        // The value is typed while the button is held, so it replaces the 10 units dragged so far;
        // the drag still decides the side. 200 units are 7.056 cm in reality and 0.7056 cm on
        // paper, which is 20 units, and the copy lies at 180.
        Pressing({150, 200}).Move(At({150, 190}));
        Typing({"200 / 72 * 2.54"}), Releasing({150, 190});
    };
    const TGObject further = LineShape({120, 200}, {220, 200});
    const auto typedStep = [&] {
        // Selects the line on the detail while the plan is current. The drag then starts in an
        // empty place and covers 40 units, of which the typed length leaves 20.
        db->SelectAll();
        Pressing({150, 250}).Move(At({190, 250}));
        Typing({"200 / 72 * 2.54"}), Releasing({190, 250});
    };
    // The expected joggle as a single polygon: the start of the line, then the outlines of two
    // arcs. The first arc runs from (200, 200) to (220, 180) and the second from there to (240,
    // 160), so the points follow each other without a gap.
    std::vector<TGPoint> aside{{100, 200}};
    for (const TGObject& arc : {ArcShape({200, 180}, 20, 180, -90), ArcShape({240, 180}, 20, 270, 90)})
        std::ranges::copy(Outline(arc), std::back_inserter(aside));
    // Always 200 units in reality, which are 20 units on paper at the scale of the detail.
    const struct
    {
        QString tool;
        Shapes scene;
        std::function<void()> gesture;
        Shapes result;
    } rows[] = {
        {"Fillet and Trim",
         {level, upright},
         [&] { gFillet2DSettings.TheRadius = 200, bothSides(); },
         {shorter, lower, ArcShape({180, 180}, 20, 90, 90)}},
        {"Fillet and Trim",
         {level, upright},
         [&] {
             // In this mode the radius is typed after both sides have been clicked. The result
             // must equal that of the row above, where the same radius came from the settings.
             gFillet2DTMode.SetMode(1), bothSides(), player->Move(At({160, 195}));
             Typing({"200 / 72 * 2.54"});
         },
         {shorter, lower, ArcShape({180, 180}, 20, 90, 90)}},
        {"Chamfer and Trim",
         {level, upright},
         [&] { gChamfer2DSettings.Length1 = 200, bothSides(); },
         {shorter, lower, LineShape({180, 200}, {200, 180})}},
        {"Joggle",
         {level},
         [&] {
             g2DJoggleSetting.Radius1 = g2DJoggleSetting.Radius2 = 200;
             // Joins line and arcs into one shape. The next row turns this off and expects the
             // line unchanged, with two separate arcs after it.
             g2DJoggleSetting.AppendAsBez = true;
             Dragging({190, 200}, {300, 50});
         },
         {PolyShape(aside)}},
        {"Joggle",
         {level},
         [&] {
             g2DJoggleSetting.Radius1 = g2DJoggleSetting.Radius2 = 200;
             g2DJoggleSetting.AppendAsBez = false;
             Dragging({190, 200}, {300, 50});
         },
         {level, ArcShape({200, 180}, 20, 180, -90), ArcShape({240, 180}, 20, 270, 90)}},
        {"Offset Copies", {level}, typedOffset, {level, parallel}},
        {"Offset Copies",
         {level},
         [&] {
             // The distance now comes from the settings, so the drag of 10 units gives just the
             // direction.
             gParaOff2DTMode.SetMode(0), gParaOff2DSet.TheOffset = 200;
             Dragging({150, 200}, {150, 190});
         },
         {level, parallel}},
        {"Offset Line, Both Sides", {level}, typedOffset, {level, parallel}},
        {"Selection Tool",
         {level},
         [&] {
             Pressing({150, 200}).Move(At({190, 200}));
             Typing({"200 / 72 * 2.54"}), Releasing({190, 200});
         },
         {further}},
        {"Selection Tool",
         {PolyShape({{100, 200}, {200, 200}, {200, 100}})},
         [&] {
             db->SelectAll();
             // Ctrl+R lets the selected polygon be continued. The two typed values count from its
             // last node: 20 to the right of (200, 100) and 0 down make (220, 100), not the place
             // of the mouse.
             player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_R).KeyUp(Qt::Key_R).KeyUp(Qt::Key_Control);
             player->Move(At({240, 100}));
             Typing({"200 / 72 * 2.54", "0"}), Tapping(Qt::Key_Return);
         },
         {PolyShape({{100, 200}, {200, 200}, {200, 100}, {220, 100}})}},
        {"Linear Move", {level}, typedStep, {further}},
        {"Linear Duplicate", {level}, typedStep, {level, further}},
        {"Move Points in Area",
         {level},
         [&] {
             // The area encloses both ends of the line, so the whole line moves by the typed
             // length.
             Dragging({90, 190}, {210, 210});
             Typing({"200 / 72 * 2.54"});
         },
         {further}},
    };
    for (const auto& row : rows)
        Play(row.tool, row.scene, row.gesture, [&] { EXPECT_TRUE(SameShapes(Detail(), row.result)); });
}

TEST_F(OtherScale, CopiesAlongTheDetailMeasureAsItDoes)
{
    aLinePatRec copies;
    copies.PatMode = PatternSeed::clone;
    // With the original that makes three dimensions of 72 units, hence "10 10 10". A copy measured
    // at the scale of the plan would read 50.
    copies.NbrObjs = 2;
    copies.PlaceGroup = false;
    const QScopedValueRollback settings(g2DLinPatSetting, copies);
    const TGObject path = LineShape({100, 200}, {500, 200}), held = Dimension({100, 300}, {172, 300});
    GivenDetail({held});
    // The original must be on the layer before it can be picked up here. It was placed outside
    // `Play`, whose undo therefore leaves it alone.
    ASSERT_TRUE(AdoptCloneObject(db, {110, 300}));
    Play(
        "Linear Pattern", {path},
        [&] {
            Dragging({120, 200}, {160, 210});
        },
        [&] { EXPECT_EQ(Texts(Detail()), "10 10 10"); });
}

// Moves points of two layers with one typed length. If both layers have points in the area, 200
// units count at 1 : 50 and become 4, with a remark that says so. If only the detail has some,
// they count at 1 : 10 and become 20, without a remark.
TEST_F(OtherScale, ATypedMoveOfPointsOnBothLayersCountsAtTheCurrentOne)
{
    const TGObject level = LineShape({100, 200}, {200, 200}), below = LineShape({100, 210}, {200, 210});
    const TGObject sheet = BoxShape(TGObjectType::rect, {20, 20, 600, 400});
    const struct
    {
        TGObject ofPlan;
        double way;
        std::string remark;
    } rows[] = {{below, 4, "Measured at 1 : 50"}, {sheet, 20, ""}}; // has no points in the area
    for (const QString& tool : {u"Move Points in Area"_qs, u"Move Points"_qs}) {
        SCOPED_TRACE(tool.toStdString());
        for (const auto& row : rows) {
            GivenDetail({level});
            Given({row.ofPlan});
            ChooseNamed(tool);
            Dragging({90, 190}, {210, 220});
            Typing({"200 / 72 * 2.54", "0"}).Run();
            EXPECT_TRUE(SameShapes(Detail(), {LineShape({100 + row.way, 200}, {200 + row.way, 200})}));
            EXPECT_EQ(RemarkOfScale().toStdString(), row.remark);
            // One step for the move, one for the shape on the plan and one for that on the detail.
            for (int step = 0; step < 3; ++step)
                Undo();
        }
    }
}

TEST_F(OtherScale, WhatIsMadeOfTheDetailLiesWithItAndPreferredLengthsAreItsOwn)
{
    // Tool Settings show these lengths at the current scale: 200 units in reality.
    TGUserDefaults::SetFilletInteractive(false);
    // 4 units at 1 : 50 are 200 in reality, which makes 20 on the detail. A tool that used the
    // stored value as it is would give 4.
    TGUserDefaults::SetFilletRadius(4);
    TGUserDefaults::SetChamferDist1(4);
    TGUserDefaults::SetParOffsetAmt(4);
    TGUserDefaults::SetLineOffsetAmt(4);
    const TGObject level = LineShape({100, 200}, {200, 200}), upright = LineShape({200, 200}, {200, 100});
    const TGObject shorter = LineShape({100, 200}, {180, 200}), lower = LineShape({200, 180}, {200, 100});
    const TGObject a = BoxShape(TGObjectType::rect, {100, 100, 300, 300});
    const TGObject b = BoxShape(TGObjectType::rect, {200, 100, 400, 300});
    // The clicks hit the left side of `a` and the right side of `b`. The squares overlap from 200
    // to 300, so Clip leaves 300 to 400 of `b`, Combine spans 100 to 400, and Intersect keeps the
    // overlap.
    const std::vector<TGPoint> bothSides = {{150, 200}, {200, 150}}, aThenB = {{100, 150}, {400, 150}};
    const struct
    {
        QString tool;
        Shapes scene;
        std::vector<TGPoint> clicks;
        Shapes result;
    } rows[] = {
        {"Fillet", {level, upright}, bothSides, {shorter, lower, ArcShape({180, 180}, 20, 90, 90)}},
        {"Chanfer", {level, upright}, bothSides, {shorter, lower, LineShape({180, 200}, {200, 180})}},
        {"Parallel Offset", {level}, {{150, 200}, {150, 185}}, {level, LineShape({100, 180}, {200, 180})}},
        {"Offset Line", {level}, {{150, 200}, {150, 185}}, {level, LineShape({100, 180}, {200, 180})}},
        {"Clip", {a, b}, aThenB, {a, BoxShape(TGObjectType::rect, {300, 100, 400, 300})}},
        {"Combine", {a, b}, aThenB, {BoxShape(TGObjectType::rect, {100, 100, 400, 300})}},
        {"Intersect", {a, b}, aThenB, {BoxShape(TGObjectType::rect, {200, 100, 300, 300})}},
    };
    for (const auto& row : rows) {
        Play(
            row.tool, row.scene, [&] { Clicks(row.clicks); },
            [&] { EXPECT_TRUE(SameShapes(Detail(), row.result)); });
    }
}

/// Reads the stored preferences again, as when the program starts.
void ReadStoredPreferences()
{
    Platform::Defaults& defaults = Platform::Defaults::Standard();
    // A failed assertion leaves this function but not the test that called it, which goes on with
    // the values in memory.
    ASSERT_TRUE(defaults.Save());
    const QString folder = QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation);
    const Platform::Defaults stored(folder + u"/Preferences.plist"_qs);
    for (const QString& key : defaults.Keys()) {
        // Each value is dropped before the one from the file is set, so that what the test sees
        // next has been written and read once.
        defaults.Remove(key);
        defaults.Set(key, stored.Value(key));
    }
}

TEST_F(OtherScale, ATypedRadiusIsAsLongOnEveryLayerAndAfterTheNextStart)
{
    // 20 mm in units of 1/72 inch, about 56.69. That still fits lines of 100 units at 1 : 1.
    constexpr double kRadius = 20 * 72 / 25.4;
    TGUserDefaults::SetFilletInteractive(false);
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 1));
    Choose(filletToolID);
    auto* const field = window->findChild<TGUnitTextField*>("radiusField");
    ASSERT_TRUE(field);
    field->setFocus(Qt::TabFocusReason);
    Type("20");
    Key(Qt::Key_Return);
    for (const bool isLater : {false, true}) {
        if (isLater)
            ReadStoredPreferences();
        for (const double scale : {1, 10, 50}) {
            SCOPED_TRACE(scale);
            // A fresh layer for each scale keeps the arcs of earlier passes out of the count of
            // three objects below.
            db->AddLayer();
            db->SetEffectiveScale(scale);
            player->Run();
            EXPECT_EQ(field->text(), "20 mm");
            Given({LineShape({100, 200}, {200, 200}), LineShape({200, 200}, {200, 100})});
            Clicks({{150, 200}, {200, 150}});
            ASSERT_EQ(Objects().size(), 3u);
            // The arc's rectangle is that of its full circle, so half its width is the radius on
            // paper. At 1 : 50 this is about 1.134, and multiplied by the scale it is 56.69 again.
            EXPECT_NEAR(Objects().back().UnRtRect().Width() / 2 * scale, kRadius, 1e-6);
        }
    }
}

TEST_F(OtherScale, ATypedNodeLiesWhereItsNumbersSay)
{
    const std::vector<TGPoint> corners{{100, 200}, {200, 200}, {200, 100}};
    // Builds the shape twice, as it is before the edit and with the node (300, 50) added, so that
    // each tool is compared with its own kind of shape.
    const auto with = [&](const std::function<TGObject(const std::vector<TGPoint>&)>& shape) {
        std::vector<TGPoint> all = corners;
        all.push_back({300, 50});
        return std::pair(shape(corners), shape(all));
    };
    const auto path = [](const std::vector<TGPoint>& nodes) {
        std::vector<TGPoint> points;
        for (const TGPoint& node : nodes)
            points.insert(points.end(), 3, node);
        return PolyShape(points, TGObjectType::bez);
    };
    const auto spline = [](const std::vector<TGPoint>& nodes) {
        TGObject object;
        ConvertPolyToSpline(gSpline, PolyShape(nodes), object);
        return object;
    };
    const std::pair<QString, std::pair<TGObject, TGObject>> rows[] = {
        {"Polygon, Rounded", with([](const auto& nodes) { return PolyShape(nodes); })},
        {"Pen", with(path)},
        {"Spline", with(spline)},
    };
    for (const auto& [tool, shapes] : rows) {
        const auto editAndType = [&] {
            // The click with Alt on a node takes up the existing shape for editing instead of
            // beginning a new one.
            player->KeyDown(Qt::Key_Alt), Clicking(corners[1]).KeyUp(Qt::Key_Alt);
            player->Move(At({250, 150}));
            // Both numbers are coordinates, not distances from the last node: 3000 and 500 units
            // in reality are 300 and 50 on paper. The mouse waits at (250, 150), so a node placed
            // there would be noticed.
            Typing({"3000 / 72 * 2.54", "500 / 72 * 2.54"});
            Tapping(Qt::Key_Return);
        };
        Play(tool, {shapes.first}, editAndType,
             [&, after = shapes.second] { EXPECT_TRUE(SameShapes(Detail(), {after})); });
    }
}

TEST_F(OtherScale, APolygonsCornersAreRoundedByThePreferredRadius)
{
    TGUserDefaults::SetFilletRadius(4); // 20 on paper at the scale of the detail
    GivenDetail({PolyShape({{100, 200}, {200, 200}, {200, 100}})});
    db->SelectAll();
    PerformCommand(cmdFilletPoly);
    const std::vector<TGPoint> points = Detail()[0].PolygonRef().Points();
    // The rounding replaces the corner (200, 200). The first and last points are the ends of the
    // polygon, so the second and the last but one are where the curve meets the sides, 20 units
    // from the corner.
    EXPECT_LT(LineLength(points[1], {180, 200}), 1e-6);
    EXPECT_LT(LineLength(points[points.size() - 2], {200, 180}), 1e-6);
}

TEST_F(OtherScale, TheNeedleCarriesATolerance)
{
    TGObject model = Dimension({100, 200}, {388, 200});
    model.SetNumTolerances(kOneTolerance);
    // The number must arrive unchanged. Converting it between the two scales would make it 1.44 or
    // 36.
    model.SetTolerance1(7.2);
    const TGObject other = Dimension({100, 300}, {244, 300});
    Play(
        "Tolerance Needle", {model, other},
        [&] {
            player->KeyDown(Qt::Key_Alt);
            Clicking({120, 200}).KeyUp(Qt::Key_Alt);
            // Alt and click took the tolerance from the model; this click gives it to the other
            // dimension, which was appended last and is therefore at the back of the list.
            Clicking({120, 300});
        },
        [&] { EXPECT_NEAR(Detail().back().Tolerance1(), 7.2, 1e-9); });
}

} // namespace
