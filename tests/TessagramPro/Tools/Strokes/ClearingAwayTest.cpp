/*
 * Checks tools that act on what a click, a stroke or an outline meets: deleting it, cutting it,
 * bringing it to another layer or counting it. The scenes are mostly three upright lines, so a
 * horizontal stroke at v = 150 crosses them all. Locks are set directly while the gestures wait in
 * the player's queue, so a lock holds before the first click is played. The layer and counting
 * tools prepare their scenes in constructors, and their tests build on that state and on the undo
 * steps after it.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

class ClearingAway : public ProceduralScenario
{
protected:
    static TGObject Upright(double h) { return LineShape({h, 100}, {h, 200}); }

    void ExpectOf(const TGToolID& tool, const Shapes& scene, const std::function<void()>& gesture,
                  const Shapes& result)
    {
        Expect(
            scene, tool, [&] { gesture(), player->Run(); }, result);
    }
    // Needs the scene to be in the drawing already, so the tests using `ExpectOf` call it from
    // within the gesture.
    void Lock(size_t index) { db->CurrentList()[index].SetLocked(true); }
    // Only queues the events; the caller still has to run the player.
    void UntilAltIsUp(const std::function<void()>& gesture)
    {
        player->KeyDown(Qt::Key_Alt), gesture(), player->KeyUp(Qt::Key_Alt);
    }

    const Shapes three = {Upright(200), Upright(240), Upright(280)};
};

using DeleteTool = ClearingAway;

TEST_F(DeleteTool, TakesWhatIsClickedCrossedOrEnclosedButNothingLocked)
{
    ExpectOf(fwDeleteToolID, three, [&] { Clicking({240, 150}); }, {three[0], three[2]});
    ExpectOf(fwDeleteToolID, three, [&] { Lock(1), Dragging({150, 150}, {320, 150}); }, {three[1]});
    ExpectOf(
        fwDeleteToolID, three,
        [&] {
            Lock(1), Clicking({240, 150});
        },
        three);
    // With Alt held, the drag and the clicks make an outline instead of a stroke. It encloses h
    // from 150 to 260, so the lines at 200 and 240 go and the one at 280 stays.
    ExpectOf(fwDeleteToolID, three,
             [&] {
                 UntilAltIsUp([&] {
                     Dragging({150, 50}, {260, 50});
                     for (const TGPoint corner : {TGPoint(260, 250), TGPoint(150, 250), TGPoint(150, 50)})
                         Clicking(corner);
                 });
             },
             {three[2]});
    // Escape comes before the release, so the stroke is dropped although it has crossed the three
    // lines.
    ExpectOf(
        fwDeleteToolID, three,
        [&] {
            Pressing({150, 150}).Move(At({320, 150})), Tapping(Qt::Key_Escape), Releasing({320, 150});
        },
        three);
}

TEST_F(DeleteTool, TheStripWarnsWhenTheNextClickDeletes)
{
    for (const bool drags : {true, false}) {
        QString remark;
        const auto listen = [&] { remark = ToolRemark(); };
        ExpectOf(fwDeleteToolID, three,
                 [&] {
                     // A move of one pixel does not make a drag yet. If the button is released
                     // now, the stroke follows the free pointer and waits for a second click.
                     Pressing({150, 150}).After(0.3).Move(At({151, 150})); // trembles
                     (drags ? *player : Releasing({150, 150})).Move(At({250, 150}));
                     player->Move(At({260, 150})).Do(listen);
                     drags ? Releasing({260, 150}) : Clicking({260, 150});
                 },
                 {three[2]});
        // The remark was read at the end of the stroke but before it was finished. The warning
        // belongs only to the way with two clicks, where the next click deletes, and it must be
        // gone afterwards.
        EXPECT_EQ(remark.startsWith("Click to delete"), !drags);
        EXPECT_EQ(ToolRemark(), QString());
    }
}

TEST_F(DeleteTool, ClicksBesideObjectsBeginNoFrame)
{
    for (const double tremble : {0, 3}) {
        // The button is down for 0.22 seconds, and the pointer may slip by 3 pixels. If the first
        // click began a stroke, the second would end it across the lines and delete some.
        const auto click = [&](const TGPoint& point) {
            const QPointF end = At(point) + QPointF(tremble, 0);
            Pressing(point).After(0.12).Move(end).After(0.1).Release(end);
        };
        ExpectOf(
            fwDeleteToolID, three,
            [&] {
                click({150, 50}), click({320, 250});
            },
            three);
    }
}

TEST_F(DeleteTool, LeavesLockedLayersAlone)
{
    // Locks the layer and not its objects, so this is a separate check from the one with `Lock`.
    const auto lock = [&] { db->GetLayer(0)->SetLocked(true); };
    ExpectOf(
        fwDeleteToolID, three,
        [&] {
            lock(), Clicking({240, 150});
        },
        three);
    ExpectOf(
        fwDeleteToolID, three,
        [&] {
            lock(), Dragging({150, 150}, {320, 150});
        },
        three);
}

TEST_F(ClearingAway, StrokesPassOverDimensionsThatAreHidden)
{
    const TGObject dimension = LineShape({240, 100}, {240, 200}, T::dimLine);
    const Shapes halves{LineShape({200, 100}, {200, 150}), LineShape({200, 150}, {200, 200})};
    const auto stroke = [&] { Dragging({150, 150}, {320, 150}); };
    TGUserDefaults::SetHideDimensions(true);
    // The hidden dimension lies in the path of the stroke but survives. The knife likewise cuts
    // only the line, at v = 150, into two halves.
    ExpectOf(fwDeleteToolID, {three[0], dimension}, stroke, {dimension});
    ExpectOf(fwKnifeToolID, {three[0], dimension}, stroke, {halves[0], halves[1], dimension});
    // Once dimensions are shown again, the same stroke takes both objects.
    TGUserDefaults::ResetHideDimensions();
    ExpectOf(fwDeleteToolID, {three[0], dimension}, stroke, {});
}

TEST_F(DeleteTool, TakesOneGuideLineOrAllOfThem)
{
    db->SetGuidelinesVisible(true);
    // Deleted guide lines are not counted, so the number shows what each gesture took.
    const auto guides = [&] { return LiveObjects(db->GuideLineList()).size(); };
    db->SetUndo();
    for (const double v : {100, 200, 300})
        db->GuideLineList().Append(db, LineShape({0, v}, {700, v}, T::guideLine));
    Choose(fwDeleteToolID);
    Click({300, 200});
    EXPECT_EQ(guides(), 2);
    Undo();
    Drag({300, 150}, {300, 250});
    EXPECT_EQ(guides(), 2);
    Undo();
    // With Alt, a click on one guide line takes the others too. One undo brings the three back.
    UntilAltIsUp([&] { Clicking({300, 200}); }), player->Run();
    EXPECT_EQ(guides(), 0);
    Undo();
    EXPECT_EQ(guides(), 3);
}

class TornadoTool : public ClearingAway
{
protected:
    TornadoTool()
    {
        const auto add = [&](const QString& name) {
            db->AddLayer();
            db->GetLayer(db->LayerCount() - 1)->SetName(name);
            return db->GetLayer(db->LayerCount() - 1);
        };
        strays = add("Strays");
        walls = add("Walls");
        // The new layers get their objects directly, while layer 0 is current and receives what
        // the tool brings.
        db->SetCurrentLayerIndex(0);
        Given({Upright(400)});
        strays->LayerList().Append(db, BoxShape(T::rect, {200, 100, 260, 160}));
        strays->LayerList().Append(db, BoxShape(T::oval, {210, 110, 250, 150}));
        walls->LayerList().Append(db, Upright(280));
        // Begins a new undo step after the scene is made, so that an undo in a test takes back the
        // tool's work and not the scene.
        db->SetUndo();
        Choose(fwTornadoToolID);
    }
    static std::vector<T> KindsOn(const TGObjectList& list)
    {
        std::vector<T> kinds;
        for (const TGObject& object : LiveObjects(list))
            kinds.push_back(object.ObjectType());
        return kinds;
    }

    std::shared_ptr<TGLayer> strays, walls;
};

TEST_F(TornadoTool, GathersInTheOldOrderWhatIsNotLocked)
{
    walls->SetLocked(true);
    Drag({150, 50}, {320, 250});
    // The rectangle was below the oval on its old layer and stays below it here, after the line
    // that was there before. The locked wall does not come along.
    EXPECT_EQ(KindsOn(db->CurrentList()), (std::vector{T::line, T::rect, T::oval}));
    EXPECT_TRUE(KindsOn(strays->LayerList()).empty());
    EXPECT_EQ(KindsOn(walls->LayerList()).size(), 1);
    // The objects that were brought are selected, the old line is not.
    EXPECT_EQ(db->CalcSelectNum(), 2);
    Undo();
    EXPECT_EQ(KindsOn(strays->LayerList()).size(), 2);
    EXPECT_EQ(KindsOn(db->CurrentList()).size(), 1);
}

TEST_F(TornadoTool, AClickBringsOneObjectInTheColourOfItsNewLayer)
{
    db->GetLayer(0)->SetColor(kRedColor());
    Click({280, 150});
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_EQ(Objects()[1].PenColor(), kRedColor());
    // The second click hits an object that is already on the target layer, so it must not leave an
    // empty undo step.
    const quint64 place = UndoPlace();
    Click({280, 150});
    EXPECT_EQ(UndoPlace(), place) << "it is there already";
}

TEST_F(TornadoTool, SaysWhenItsLayerIsMissing)
{
    db->GetLayer(0)->SetEffectiveScale(50);
    // Names a layer that does not exist. The object is brought to the current layer all the same,
    // and the remark reports this together with the difference in scale.
    ChangeOptions(-15, [&](QDialog& dialog) {
        Push(dialog, "mLayerBtns1");
        Enter(dialog, "mLayerNameText", "Doors");
    });
    Click({280, 150});
    EXPECT_EQ(Objects().size(), 2);
    EXPECT_EQ(RemarkOfLastPress(),
              "The scales differ, so lengths have changed. There is no layer “Doors”, so the "
              "result is on the current layer");
}

TEST_F(TornadoTool, BringsBothValuesOfADualDimension)
{
    const QScopedValueRollback dimensions(gDimLineSet);
    gDimLineSet.DualDims = true;
    // The dimension is drawn on another layer, so the tool has something to bring.
    db->ChangeCurrentLayer(strays);
    ChooseNamed("Dual Dimension, Line");
    Clicking({300, 300}), Clicking({444, 300}).Run();
    db->SetCurrentLayerIndex(0);
    Choose(fwTornadoToolID);
    Click({320, 300});
    // Only one value is clicked, but the old line and both values are now here. The pair must also
    // still be found as one in its new list.
    ASSERT_EQ(Objects().size(), 3);
    EXPECT_TRUE(OtherOfPair(db->CurrentList(), Objects()[1]));
}

class Counting : public ClearingAway
{
protected:
    static constexpr TGToolID kCount{TGUUID::Literal("0c6c8a0e-43a4-4b0b-a1d6-0d2f5c1c7e42")};

    Counting()
    {
        Given(three);
        Choose(kCount);
    }
    /// Returns the number in the tool's dialog, then types a new one there if `typed` is not empty.
    int Count(const QString& typed = {})
    {
        // Stays -1 if the dialog does not open, which no expected count matches.
        int count = -1;
        ChangeOptions(-15, [&](QDialog& dialog) {
            count = Find<QLineEdit>(dialog).text().toInt();
            if (!typed.isEmpty())
                Enter(dialog, {}, typed);
        });
        return count;
    }
};

TEST_F(Counting, GoesUpAndDownByClicksAndStrokesAndChangesNothing)
{
    // A locked line is still counted, because counting changes nothing: two clicks give 2, and a
    // stroke across three lines gives 5.
    Lock(1);
    const quint64 place = UndoPlace();
    Count("0");
    Click({200, 150}), Click({240, 150});
    EXPECT_EQ(Count(), 2);
    Drag({150, 150}, {320, 150});
    EXPECT_EQ(Count(), 5);
    UntilAltIsUp([&] { Clicking({200, 150}); }), player->Run();
    // `Count` returns the old number before it types the new one, so this checks that the click
    // with Alt went from 5 to 4 and then starts again near the upper limit.
    EXPECT_EQ(Count("32765"), 4);
    Drag({150, 150}, {320, 150});
    // Three more than 32765 stops at 32766. In the same way, a stroke with Alt takes three from 1
    // and stops at 0.
    EXPECT_EQ(Count("1"), 32766);
    UntilAltIsUp([&] { Dragging({150, 150}, {320, 150}); }), player->Run();
    EXPECT_EQ(Count(), 0);
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(Counting, LeavesLockedLayersOut)
{
    db->AddLayer();
    Given({Upright(220), Upright(260)});
    db->GetLayer(0)->SetLocked(true);
    Count("0");
    Click({240, 150});
    EXPECT_EQ(RemarkOfLastPress(), "The layer is locked. Unlock it first");
    EXPECT_EQ(Count(), 0);
    Drag({150, 150}, {320, 150});
    // The stroke crosses five lines, but the three on the locked layer do not count.
    EXPECT_EQ(Count(), 2);
}

} // namespace
