/*
 * Places surface texture symbols on edges, on leaders and on their own, and looks at the points of
 * the resulting mark. The fixture chooses the tool before each of its tests, and MarkOf digs the
 * mark out of the placed group. In the checks, point 1 of the mark is its foot and point 2 the end
 * of its last leg. The later tests turn to the settings record and its dialog: how a range of two
 * grades is kept in order and how lengths are written.
 */
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/FernworksDRec.h"
#include "TessagramProTools/SurfaceTexture/SurfaceTextureRec.h"

#include <QTimer>

using T = TGObjectType;

namespace {

const TGToolID kTool = TGUUID::Literal("51f0b1f9-6ad3-4fd4-b0ac-3b2a0d7d4c11");

class SurfaceTextureTool : public ProceduralScenario
{
protected:
    SurfaceTextureTool() { Choose(kTool); }
    ~SurfaceTextureTool() override
    {
        // Leaves the tool first, so that it is no longer the current one when its settings are
        // reset.
        Choose(selectionToolID);
        gSurfaceTextureSetting = {};
        FernworksDRec().Read({{"SurfaceTextureSettingIsChanged", false}});
    }

    /// The corners of the mark, without the other parts of the placed object.
    static std::vector<TGPoint> MarkOf(const TGObject& placed)
    {
        std::vector<TGPoint> mark;
        // A lambda cannot name itself, so it is handed in as self to walk nested groups. Polygons
        // with an arrow at the start are passed over, which keeps the leader out. If several
        // others exist the last one wins; if there is none the result is empty, so check the size
        // before indexing.
        const auto look = [&](const auto& self, const TGObject& object) -> void {
            if (object.ObjectType() == T::poly && !object.ArrowAtStart())
                mark = object.PolygonRef().Points();
            else if (object.ObjectType() == T::grp)
                for (const TGObject& member : object.GroupList())
                    self(self, member);
        };
        look(look, placed);
        return mark;
    }
    std::vector<TGPoint> PlacedMark() const { return MarkOf(Objects().back()); }
};

} // namespace

TEST_F(SurfaceTextureTool, StandsOnAnEdgeHowEverItWasDrawn)
{
    for (const bool reversed : {false, true}) {
        db->Clear();
        const TGPoint a(100, 300), b(500, 300);
        Given({reversed ? LineShape(b, a) : LineShape(a, b)});
        const quint64 before = UndoPlace();
        Drag({300, 300}, {350, 295});
        const std::vector<TGPoint> onEdge = PlacedMark();
        ASSERT_EQ(onEdge.size(), 3);
        // The pointer was let go at (350, 295), 5 points above the edge, and the foot drops onto
        // the edge at 300.
        EXPECT_EQ(onEdge[1], TGPoint(350, 300));
        EXPECT_LT(onEdge[2].v, 300);
        EXPECT_GT(onEdge[2].h, 350);

        Drag({300, 300}, {350, 320});
        EXPECT_GT(PlacedMark()[2].v, 300) << "below an edge it stands on its head";

        // Let go 100 points away from the edge, the symbol no longer stands on it but at the end
        // of a leader.
        Drag({300, 300}, {400, 200});
        const std::vector<TGPoint> onLeader = PlacedMark();
        EXPECT_NEAR(onLeader[1].v, 200, 1e-6) << "on the leader's landing";
        EXPECT_GT(onLeader[1].h, 400);
        EXPECT_LT(onLeader[2].v, 200);
        // One undo for each of the three drags must lead back to the start, so a symbol with its
        // leader is a single step.
        for (int step = 0; step < 3; ++step)
            Undo();
        EXPECT_EQ(UndoPlace(), before);
    }
}

TEST_F(SurfaceTextureTool, StandsTheSameOnAnUprightEdgeDrawnDownwards)
{
    // The pointer ends on the edge, to the right of it and to the left of it. In each case the
    // direction in which the edge was drawn must make no difference.
    for (const TGPoint to : {TGPoint(300, 250), {400, 250}, {200, 350}}) {
        Shapes placed;
        for (const bool reversed : {false, true}) {
            db->Clear();
            const TGPoint top(300, 100), bottom(300, 450);
            Given({reversed ? LineShape(bottom, top) : LineShape(top, bottom)});
            Drag({300, 300}, to);
            placed.push_back(Objects().back());
        }
        EXPECT_TRUE(SameShape(placed[0], placed[1])) << to.h;
    }
}

TEST_F(SurfaceTextureTool, StandsOnTheMiddleOfASlantedEdge)
{
    constexpr double kMillimetre = 72 / 25.4;
    for (int step = 1; step < 12; ++step) {
        // The edges run 47 mm down and from 6 mm (step 1) to 66 mm (step 11) across, from steep to
        // flat.
        const TGPoint start = TGPoint(20, 50) * kMillimetre, end = TGPoint(20 + 6 * step, 97) * kMillimetre;
        db->Clear();
        Given({LineShape(start, end)});
        Drag(start + (end - start) * 0.3, MidPt(start, end));
        const std::vector<TGPoint> mark = PlacedMark();
        ASSERT_EQ(mark.size(), 3);
        // The sign of the cross product tells on which side of the edge the last leg lies. It has
        // to be the same at each slant, even though the pointer is let go on the edge itself.
        EXPECT_LT((end - start).Cross(mark[2] - mark[1]), 0) << step;
    }
}

TEST_F(SurfaceTextureTool, TakesTheEdgeUnderThePointerAlsoWhereTheCornerSnaps)
{
    Given({BoxShape(T::rect, {100, 100, 300, 200})});
    // The press is only 5 points from the corner at (100, 100), yet it has to take hold of the top
    // edge.
    Drag({105, 100}, {165, 30});
    EXPECT_EQ(Objects().back().GroupList()[0].ObjectType(), T::poly) << "a leader from the edge";
}

TEST_F(SurfaceTextureTool, PlacesASymbolByItselfAndNothingAfterEscape)
{
    Click({300, 300});
    EXPECT_EQ(PlacedMark()[1], TGPoint(300, 300));
    const quint64 before = UndoPlace();
    Pressing({400, 300}).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Release(At({400, 300})).Run();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Objects().size(), 1);

    gSurfaceTextureSetting.TheMode = TextureForm::triangles;
    Click({300, 400});
    // In this form the placed object is the polygon itself and not a group, which MarkOf handles
    // in its first branch.
    EXPECT_EQ(Objects().back().ObjectType(), T::poly);
    EXPECT_EQ(PlacedMark().size(), 6);
}

TEST_F(SurfaceTextureTool, BeginsInTheUnitsOfTheDrawing)
{
    gSurfaceTextureSetting.RoughnessWidth = 20; // a typed length stays, but not its unit
    for (const EUnits units : {kMillimetres, kInches}) {
        db->SetEffectiveUnits__(TGUnitRecord(units, 2));
        // The tool takes over the drawing's units when it is chosen, so it has to be left and
        // chosen again after the change.
        Choose(selectionToolID);
        Choose(kTool);
        EXPECT_EQ(gSurfaceTextureSetting.IsMetric, units == kMillimetres);
    }
}

TEST_F(SurfaceTextureTool, ARangeGoesFromTheFinerToTheCoarserOfTheOfferedGrades)
{
    FWDialog dialog(db, "Surface Texture");
    FindToolCard(kTool)->options(dialog);
    // RunDialog blocks until the dialog is closed. The zero timer is set before it and fires once
    // its event loop runs, so the picks happen in the open dialog and OKPressed ends the wait.
    QTimer::singleShot(0, &dialog, [&] {
        const auto shown = [&](const char* name) { return Find<QComboBox>(dialog, name).currentText(); };
        Pick(dialog, "mTextStyleBtn", "Range");
        EXPECT_EQ(shown("mUnit"), "0.80");
        EXPECT_EQ(shown("mOtherUnit"), "1.6");
        // 6.3 lies above the upper end 1.6, so it becomes the new upper end although it was picked
        // in the field for the lower one, and 1.6 moves down.
        Pick(dialog, "mUnit", "6.3");
        EXPECT_EQ(shown("mUnit"), "1.6");
        EXPECT_EQ(shown("mOtherUnit"), "6.3");
        dialog.OKPressed();
    });
    EXPECT_TRUE(dialog.RunDialog());
}

TEST(SurfaceTextureRec, ARangeKeepsTwoGrades)
{
    SurfaceTextureRec set;
    // Writes both grades directly and leaves it to SetStyle to make a proper range of them.
    const auto range = [&](aTextureUnit from, aTextureUnit to) {
        set.mTheUnit = from;
        set.mOtherUnit = to;
        set.SetStyle(aTextureStyle::range);
    };
    const auto is = [&](aTextureUnit from, aTextureUnit to) {
        return set.mTheUnit == from && set.mOtherUnit == to;
    };
    // Two equal grades are spread to different ones: 26 and 26 become 25 and 28, while 10 and 10
    // become 10 and 11.
    range(26, 26);
    EXPECT_TRUE(is(25, 28));
    range(10, 10);
    EXPECT_TRUE(is(10, 11));
    const struct
    {
        // The chosen grade replaces the nearer end. In 10 to 19, 14 is 4 from the lower end and 5
        // from the upper, so it becomes the lower; 15 becomes the upper. In 10 to 20, 15 is
        // equally far from both and replaces the lower. Outside the range it pushes out the end on
        // its side.
        aTextureUnit to, chosen, from, until;
    } kChoices[] = {{19, 14, 14, 19}, {19, 15, 10, 15}, {19, 22, 10, 22}, {19, 8, 8, 19}, {20, 15, 15, 20}};
    for (const auto& each : kChoices) {
        range(10, each.to);
        set.SetTheUnit(each.chosen);
        EXPECT_TRUE(is(each.from, each.until)) << each.chosen;
    }
    // Going back to the short list moves both ends to offered grades and keeps them apart: 27 and
    // 29 become 25 and 28, 0 and 1 become 1 and 2.
    range(27, 29);
    set.ShowAllGrades(false);
    EXPECT_TRUE(is(25, 28));
    range(0, 1);
    set.ShowAllGrades(false);
    EXPECT_TRUE(is(1, 2));

    set = {};
    set.ShowAllGrades(true);
    set.ShowAllGrades(false);
    set.SetStyle(aTextureStyle::range);
    EXPECT_TRUE(is(13, 14)) << "one grade stays where it is";
}

TEST(SurfaceTextureRec, LengthsAreWrittenAsTyped)
{
    SurfaceTextureRec set;
    EXPECT_EQ(set.GetUnitString(set.WavinessHgt), "0.03");
    set.IsMetric = true;
    // Lengths are held in points, so 0.8 mm is about 2.268. Writing it back must show neither
    // rounding noise nor added zeros.
    for (const char* typed : {"0.8", "0.125", "0.025", "0.002", "12.5"})
        EXPECT_EQ(set.GetUnitString(Millimeters2Points(QString(typed).toDouble())), typed);
}
