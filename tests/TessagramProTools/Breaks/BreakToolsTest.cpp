/*
 * Operates the break line and shaft break tools as a user would, by dragging, clicking and typing,
 * and measures what ends up in the document. The fixture fixes the settings of both tools first; a
 * test then overrides single entries, chooses a tool and queues its input, which Run() plays. Most
 * expectations look at the parts of the topmost object. Typed lengths are inches and the document
 * counts in points, so 0.5 means 36.
 */
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramProTools/SettingScenario.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

namespace {

using T = TGObjectType;

class BreakTools : public SettingScenario
{
protected:
    BreakTools()
    {
        // Each test starts from the same settings: a double break line, and a shaft whose size
        // comes from the drag.
        Set("BreakLnSet", QVariantMap{{"LnType", 0}, {"DoubleBreak", true}, {"BrkSize", 1}});
        Set("SBreakSet",
            QVariantMap{{"Interactive", true}, {"BrkType", 0}, {"DoubleBreak", false}, {"TheFill", 0}});
    }

    std::vector<TGObject> Parts() const
    {
        // Only the topmost object counts, which is the one drawn last. An empty document gives an
        // empty list, so a size check fails cleanly instead of reading a missing object.
        const Shapes objects = Objects();
        return objects.empty() ? Shapes() : LiveObjects(objects.back().GroupList());
    }
    /// The height of all parts together.
    static double HeightOf(const std::vector<TGObject>& parts)
    {
        // at() throws if there are no parts, where an index would read past the end.
        TGRect box = parts.at(0).Bounds();
        for (const TGObject& part : parts)
            box |= part.Bounds();
        return box.Height();
    }
};

TEST_F(BreakTools, ASecondBreakIsPushedSidewaysOrTyped)
{
    Choose(fwBreakLineToolID);
    Dragging({100, 200}, {300, 200});
    // The drag draws the first break and the click places the second. Part 0 is the mask, so part
    // 2 is the second break.
    Clicking({200, 260}).Run();
    ASSERT_EQ(Parts().size(), 3u);
    EXPECT_NEAR(Parts()[2].Bounds().MidPt().v, 260, 0.01);

    // A typed distance counts, even if the pointer is still on the line.
    Dragging({100, 300}, {300, 300});
    Typing({"0.5"}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    // The pointer hasn't left the line and therefore names no side, so only the distance of 36 is
    // checked.
    EXPECT_NEAR(std::abs(Parts()[2].Bounds().MidPt().v - 300), 36, 0.01);

    // A negative distance is on the side opposite to the pointer.
    Dragging({100, 400}, {300, 400}).Move(At({200, 420}));
    Typing({"-0.5"}).Run();
    ASSERT_EQ(Objects().size(), 3u);
    ASSERT_EQ(Parts().size(), 3u);
    EXPECT_NEAR(Parts()[2].Bounds().MidPt().v, 364, 0.01);
}

TEST_F(BreakTools, ALineThatHasNoRoomForItsSymbolSaysSo)
{
    Choose(fwBreakLineToolID);
    Clicking({100, 200}).Move(At({300, 200}));
    // This makes a line of 7.2 points, which is less than the symbol needs.
    Typing({"0.1"}).Run();
    EXPECT_TRUE(Objects().empty());
    EXPECT_TRUE(RemarkOfLastPress().startsWith(u"Too short"));
}

TEST_F(BreakTools, ATypedSideOfTheSecondBreakIsMeantAsItStands)
{
    // Gives the place of the second break, or 0 if there is none, and empties the document so that
    // the next round isn't measured on old objects.
    const auto secondBreak = [&] {
        const double place = Parts().size() == 3 ? Parts()[2].Bounds().MidPt().v : 0;
        db->Clear();
        ShowNewSelection(db);
        return place;
    };
    Choose(fwBreakLineToolID);
    Dragging({100, 300}, {300, 300}).Move(At({200, 280}));
    // The written plus sign overrules the pointer, which is above the line: the break goes down to
    // 300 + 36 = 336.
    Typing({"+0.5"}).Run();
    EXPECT_NEAR(secondBreak(), 336, 0.01);

    for (const double side : {0.5, -0.5}) {
        // When the line itself is typed, the side counts as typed even without a plus sign. The
        // line is at v = 4 * 72 = 288, and the second break at 324 or 252, although the pointer is
        // above in both rounds.
        Typing({"2", "4"}).Do([] {}).Do([] {});
        Typing({"3", "0"}).Move(At({200, 200}));
        Typing({QString::number(side)}).Run();
        EXPECT_NEAR(secondBreak(), (4 + side) * 72, 0.01);
    }
}

TEST_F(BreakTools, TheFirstMetricTubeIsMeasuredInWholeMillimetres)
{
    Set("SBreakSet", QVariantMap{{"TubeBrkSize", 54}, {"TubeBrkID", 36}});
    // The sizes must count as untouched, since only then are they fitted to the units of the
    // drawing. In millimetres, 54 and 36 points are 19.05 and 12.7.
    Set("SBreakSetIsChanged", false);
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 1));
    Choose(fwSBreakToolID);
    const QVariantMap tube = Setting("SBreakSet").toMap();
    for (const char* const size : {"TubeBrkSize", "TubeBrkID"}) {
        const double millimetres = tube.value(size).toDouble() / Millimeters2Points(1);
        // Both sizes must be even numbers of millimetres, because the wall is half their
        // difference: 20 and 13 would make it 3.5.
        EXPECT_NEAR(millimetres, std::round(millimetres / 2) * 2, 1e-9) << size; // the wall is whole, too
    }
}

TEST_F(BreakTools, EscapeGivesUpBothBreaks)
{
    const quint64 place = UndoPlace();
    Choose(fwBreakLineToolID);
    // The first break is drawn and the second follows the pointer. Escape at this stage drops the
    // first one as well and records no undo step.
    Dragging({100, 200}, {300, 200}).Move(At({200, 260}));
    Tapping(Qt::Key_Escape).Run();
    Choose(fwSBreakToolID);
    Set("SBreakSet", QVariantMap{{"BrkType", 1}});
    Dragging({100, 200}, {100, 300});
    Tapping(Qt::Key_Escape).Run();
    EXPECT_TRUE(Objects().empty());
    EXPECT_EQ(UndoPlace(), place);

    Choose(fwBreakLineToolID);
    Dragging({100, 200}, {300, 200}).Move(At({200, 260}));
    // Return does the opposite of Escape: it accepts the second break where the pointer is.
    Tapping(Qt::Key_Return).Run();
    EXPECT_EQ(Parts().size(), 3u);
}

TEST_F(BreakTools, ABreakStandsSquareToTheEdgeWhereItBegins)
{
    Set("BreakLnSet", QVariantMap{{"DoubleBreak", false}});
    const TGObject edge = LineShape({50, 200}, {400, 200});
    Given({edge});
    Choose(fwBreakLineToolID);
    // The drag starts on the edge and ends at h = 180. The break stands upright there, so both its
    // ends have the h of the release and not of the press.
    Dragging({100, 200}, {180, 300}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_NEAR(Objects()[1].PolygonRef().GetPoint(0).h, 180, 0.01);
    EXPECT_NEAR(Objects()[1].PolygonRef().back().h, 180, 0.01);
    // A break along the edge is on the edge.
    Dragging({100, 200}, {300, 200}).Run();
    ASSERT_EQ(Objects().size(), 3u);
    EXPECT_NEAR(Last().Bounds().MidPt().v, 200, 0.01);
}

TEST_F(BreakTools, BesideTheGridABreakFitsFromEdgeToEdge)
{
    // The edges are parallel but slightly inclined, and their middle points are off the grid of
    // 18, so snapping to the grid would spoil both the angle and the ends.
    const TGLine top({60, 105}, {210, 110}), bottom({60, 170}, {210, 175});
    SnapToGridOf(18);
    Set("BreakLnSet", QVariantMap{{"DoubleBreak", false}});
    for (const double zoom : {0.5, 4.0}) {
        window->showView({50, 80}, zoom);
        db->Clear();
        Given({LineShape(top.p1, top.p2), LineShape(bottom.p1, bottom.p2)});
        Choose(fwBreakLineToolID);
        Clicking(top.MidPt()), Clicking(bottom.MidPt()).Run();
        ASSERT_EQ(Objects().size(), 3u);
        const TGLine across(Last().PolygonRef().front(), Last().PolygonRef().back());
        // A dot product of zero means that the break is square to the edge.
        EXPECT_NEAR(across.Delta().Dot(top.Delta()), 0, 1e-6);
        EXPECT_NEAR(top.Distance(across.p1), bottom.Distance(across.p2), 1e-6) << "it juts out equally";
        // The offset is in screen pixels: four of them are 8 points at zoom 0.5 but only 1 point
        // at zoom 4. The break must land on the edge either way.
        for (const double pixels : {0, 4}) {
            Dragging(top.TPt(0.1), top.TPt(0.9) + TGPoint(0, pixels / zoom)).Run();
            EXPECT_NEAR(top.Distance(Last().PolygonRef().front()), 0, 1e-6);
            EXPECT_NEAR(top.Distance(Last().PolygonRef().back()), 0, 1e-6);
        }
    }
    Choose(fwSBreakToolID);
    Clicking(top.MidPt()), Clicking(top.MidPt()).Run();
    // The last round of the loop left two edges and three breaks.
    EXPECT_EQ(Objects().size(), 5u) << "two clicks at one point draw nothing";
}

TEST_F(BreakTools, OneBreakOfASetSizeAsksForItsAngleAlone)
{
    Set("SBreakSet", QVariantMap{{"Interactive", false}, {"RodBrkSize", 72.0}});
    Choose(fwSBreakToolID);
    Pressing({200, 200}).Move(At({300, 200}));
    // The pointer is to the right, but the typed 90 degrees turn the shaft upright, so its break
    // is wider than high.
    Typing({"90"}).Run();
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_GT(Last().Bounds().Width(), 1.5 * Last().Bounds().Height());
}

TEST_F(BreakTools, TheEdgeUnderThePointerShowsWithCtrlHeldToo)
{
    Given({LineShape({50, 200}, {400, 200})});
    Choose(fwBreakLineToolID);
    Move({200, 100});
    const QImage beside = Seen();
    Move({200, 200});
    const QImage onEdge = Seen();
    EXPECT_NE(onEdge, beside);
    // The pointer stays on the edge, one point further along, and the picture must not change.
    With({Qt::Key_Control}, [&] { player->Move(At({201, 200})).Do([&] { EXPECT_EQ(Seen(), onEdge); }); });
}

TEST_F(BreakTools, LinesBecomeBreaksUnlessTheyAreLocked)
{
    Given({LineShape({100, 200}, {300, 200}), LineShape({100, 300}, {300, 300})});
    db->CurrentList()[1].SetLocked(true);
    for (const TGToolID& tool : {fwBreakLineToolID, fwSBreakToolID}) {
        Choose(tool);
        // The locked line is clicked last, so the remark checked below is about that one.
        for (const double v : {200, 300})
            With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking({150, v}); });
        EXPECT_EQ(Objects()[0].ObjectType(), tool == fwBreakLineToolID ? T::poly : T::grp);
        EXPECT_EQ(Objects()[1].ObjectType(), T::line);
        EXPECT_TRUE(RemarkOfLastPress().contains("locked"));
        // This brings the line back for the second tool.
        Undo();
    }
}

TEST_F(BreakTools, ATubeHasTheWallThatIsClickedOrTheSetOne)
{
    Set("SBreakSet", QVariantMap{{"BrkType", 1}});
    Choose(fwSBreakToolID);
    Dragging({100, 200}, {100, 300});
    // The click is 20 inside the end of a shaft of 100. From the centre, 50 - 20 = 30 remain for
    // the bore, and its lobe has that height.
    Clicking({100, 280}).Run();
    ASSERT_EQ(Parts().size(), 3u);
    EXPECT_NEAR(Parts()[1].Bounds().Height(), 30, 0.01);
    // A typed wall is always inside the shaft, whatever its sign.
    for (const char* const wall : {"0.25", "-0.25"}) {
        Dragging({200, 200}, {200, 300});
        // A wall of 0.25 is 18 points, which leaves 50 - 18 = 32 with either sign.
        Typing({wall}).Run();
        EXPECT_NEAR(Parts()[1].Bounds().Height(), 32, 0.01) << wall;
    }
    db->Clear();

    // With fixed sizes, the drag runs along the shaft, and the sizes depend on the drawing's scale.
    SetScale(50);
    // At a scale of 50, the outside is 5000 / 50 = 100 and the bore 4000 / 50 = 80, whose lobe is
    // half of that, 40.
    Set("SBreakSet",
        QVariantMap{
            {"Interactive", false}, {"DoubleBreak", true}, {"TubeBrkSize", 5000.0}, {"TubeBrkID", 4000.0}});
    Dragging({200, 200}, {300, 200}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_NEAR(HeightOf(Parts()), 100, 0.01);
    EXPECT_NEAR(Parts()[1].Bounds().Height(), 40, 0.01);
}

} // namespace
