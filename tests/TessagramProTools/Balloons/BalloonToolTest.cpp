/*
 * Tests the balloon tool from drawing a balloon to editing, undoing, saving and opening it again.
 * Settings come from the global gBalloon, whose numbers between carets count on with each balloon
 * placed. Some tests play events into the window; others call Built(), EditBalloon() or
 * ChangeXTNLAttr() directly and compare the geometry. In the groups examined here, member 0 is the
 * leader, 1 the ring, 2 the number and 3 the note; without a leader they move up by one. Leader
 * points run from the tip to the balloon.
 */
#include "BalloonScenario.h"
#include "Harness/Pictures.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Sheet.h"
#include "TessagramProTools/Balloons/BalloonTextDraw.h"
#include "TessagramProTools/Balloons/EditBalloon.h"
#include "TessagramProTools/Balloons/StretchBall.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QScopedValueRollback>
#include <QTemporaryDir>

namespace {

using Points = std::vector<TGPoint>;

class BalloonTool : public BalloonScenario
{
protected:
    void SaveAndOpenAgain()
    {
        const QTemporaryDir folder;
        document->setFile(folder.filePath("rooms.tx10"), TessagramTranslator());
        Keys({Qt::Key_Control, Qt::Key_S});
        // The player is given up before the documents close, and the folder with the file is
        // deleted on return. Since an empty drawing is shown in between, a number found afterwards
        // must come from the opened file and not from the one before.
        player.reset();
        CloseAll();
        Show(NewDocument()); // starts with the first number again
        Show(OpenDocument(folder.filePath("rooms.tx10")));
    }

    /// Plays the queued events with a tool that is made of these procedures.
    void RunAs(const ToolProcedures& procedures)
    {
        const TGPickboardItemRef item = TGPickboard::GetToolByToolID(balloonTextToolID);
        const auto delegateTool = item->DrawingTool();
        TGTX9ToolAdapter adapter(procedures);
        // The tool is swapped while the selection tool is chosen, so that neither the old nor the
        // new one is replaced in the middle of its work. Choosing the balloon tool again then
        // starts the one just set.
        const auto bind = [&](const auto& tool) {
            Choose(selectionToolID);
            const StExternalState plugIn(OurExternal()->shared_from_this());
            item->SetDrawingTool(tool);
            Choose(balloonTextToolID);
        };
        bind(adapter.bridge());
        player->Run();
        // The adapter lives in this function, so the pickboard item must have its own tool back
        // before it returns.
        bind(delegateTool);
    }
};

// Carets mark the part that counts. Z goes on with A, and of "z9" just the letter is taken. 99999
// is cut to 32767, the largest 16-bit number, after which counting starts at 1 again. A text
// without carets stays as it is, and carets around something that is neither number nor letter
// disappear without counting.
TEST(BalloonNumbers, AreReadFromBetweenCaretsAndCountOn)
{
    const struct
    {
        const char *typed, *drawn, *next;
    } cases[] = {
        {"Item ^12^ A", "Item 12 A", "Item ^13^ A"},
        {"^Z^", "Z", "^A^"},
        {"^z9^.^x", "z.x", "^a^.x"},
        {"^99999^", "32767", "^1^"},
        {"plain", "plain", "plain"},
        {"a^-^b", "ab", "ab"},
    };
    for (const auto& [typed, drawn, next] : cases) {
        BaseBallText text;
        text.TypeLine1(typed);
        EXPECT_EQ(text.Line1(), drawn);
        text.AdvanceNumbers();
        EXPECT_EQ(text.TypedLine1(), next);
    }
}

TEST(BalloonSettings, ValuesThatTheOptionsWouldRefuseCountAsMissing)
{
    BalloonRec setup;
    // Style 14, the diameter -1, the clearance 9 and the index 0 are refused one by one and leave
    // their defaults. Leader type 2 and the letter c beside them are still taken, so one bad value
    // doesn't spoil the rest.
    setup.Read(
        {{"Ball", QVariantMap{{"BalloonStyle", 14}, {"MinDia", -1}, {"TextClear", 9}, {"LeaderType", 2}}},
         {"Txt", QVariantMap{{"NumMode1", 2}, {"NumIndex1", 0}, {"NumMode2", 3}, {"NumIndex2", int('c')}}}});
    BalloonRec expected;
    expected.LeaderType = kVerticalShoulder;
    expected.TypeLine2("^c^");
    EXPECT_EQ(Setting::To(setup), Setting::To(expected));
}

TEST_F(BalloonTool, NumbersRoomsAndTheBalloonsSurviveSaving)
{
    gBalloon.TypeLine1("R^7^");
    Drag({100, 200}, {200, 120});
    gBalloon.LeaderType = kHorizontalShoulder;
    Drag({400, 200}, {380, 100});
    gBalloon.LeaderType = kNoLeader;
    Drag({500, 200}, {520, 220});
    // Undo and Redo must leave the count where it was: the next balloon is still number 10.
    Undo();
    EXPECT_EQ(Objects().size(), 2u);
    Redo();

    SaveAndOpenAgain();
    const std::vector<TGObject> balloons = Objects();
    ASSERT_EQ(balloons.size(), 3u);
    EXPECT_EQ(Texts(balloons[0]) + Texts(balloons[1]) + Texts(balloons[2]), QStringList({"R7", "R8", "R9"}));
    EXPECT_EQ(gBalloon.TypedLine1(), "R^10^");
    EXPECT_EQ(Leader(balloons[0]), Points({{100, 200}, {200, 120}}));
    EXPECT_TRUE(LeaderOf(balloons[0]).ArrowAtStart());
    EXPECT_EQ(balloons[1].XTNLObjectUUID(), XTNLObjectUUID::BallTextObjID);
    EXPECT_EQ(balloons[2].XTNLObjectUUID(), XTNLObjectUUID::MarkerObjID);

    BallInfoRec info;
    info.GetInfo(&balloons[1]);
    EXPECT_EQ(info.Flatten().size(), 11u);
    EXPECT_EQ(info.leaderType, kHorizontalShoulder);
    EXPECT_FALSE(info.right) << "the shoulder does not double back, however steep the leader";
    // The balloon went to the left of its tip, so the shoulder runs left and meets the ring at its
    // right edge.
    EXPECT_NEAR(Member(balloons[1], 1).Bounds().right, Leader(balloons[1]).back().h, 1e-3);
}

TEST_F(BalloonTool, ABalloonOfAKindThatNobodyKnowsIsStillDrawnAndKept)
{
    const auto picture = [](const TGObject& object) {
        Sheet sheet({200, 120});
        const StCurrentContext current(&sheet.context);
        NSDrawItem(object);
        return sheet.image;
    };
    gBalloon.LeaderType = kVerticalShoulder;
    const TGObject known = Built({10, 110}, {120, 80});
    const TGUUID unknownKind;
    // The copy gets a kind for which no method table is found, while the original stays as the
    // picture to compare with. The leader type must still be readable from the group itself.
    TGObject orphan = known.Copy();
    orphan.SetXTNLObjectUUID(unknownKind);
    Given({orphan});
    SaveAndOpenAgain();

    const TGObject read = Objects().at(0);
    BallInfoRec info;
    info.GetInfo(&read);
    EXPECT_EQ(read.MethodTableForXTNLObject(), nullptr);
    EXPECT_EQ(read.XTNLObjectUUID(), unknownKind);
    EXPECT_EQ(info.leaderType, kVerticalShoulder);
    EXPECT_TRUE(SamePicture(picture(read), picture(known), "Orphan"));
}

TEST_F(BalloonTool, AnyWayToOnePointGivesOneBalloon)
{
    gBalloon.NoteStr1 = "note";
    for (const aLeaderType type : {kStraightLeader, kHorizontalShoulder, kVerticalShoulder}) {
        gBalloon.LeaderType = type;
        const TGObject direct = Built({300, 300}, {320, 200});
        Press({300, 300});
        // This detour leads to the left of the tip and the next one below it. Neither may leave a
        // trace, such as a shoulder or a note on the wrong side, once the pointer is released at
        // the upper right.
        Move({100, 310});
        Move({310, 450});
        Release({320, 200});
        const TGObject placed = Objects().back();
        EXPECT_EQ(Leader(placed), Leader(direct));
        // The corner of the bounds also covers the ring and the note, which the leader points
        // don't.
        EXPECT_LT(LineLength(placed.Bounds().TopRight(), direct.Bounds().TopRight()), 1e-6);
    }
}

TEST_F(BalloonTool, AHiddenLeaderIsLeftOutAndCirclesGrowInSteps)
{
    // A plain group means that the leader was left out, as the tip lies too near to the ring.
    // Between 20 and 20.2 points from the center it appears.
    EXPECT_EQ(Built({}, {20, 0}).ObjectType(), TGObjectType::grp);
    EXPECT_EQ(Built({}, {20.2, 0}).ObjectType(), TGObjectType::xtnlGrp);
    gBalloon.LeaderType = kHorizontalShoulder;
    EXPECT_EQ(Built({}, {}).ObjectType(), TGObjectType::grp);
    gBalloon.LeaderType = kStraightLeader;

    gBalloon.BalloonStyle = kRectangleBall;
    gBalloon.TypeLine1("A balloon much wider than high");
    // Half the height of the shape without a leader. The leader appears between 5 and 7 points
    // beyond that edge, so the distance counts in the leader's own direction: measured by its half
    // width, this wide shape would still hide it.
    const double above = Built({}, {}).Bounds().Height() / 2;
    EXPECT_EQ(Built({}, {0, above + 5}).ObjectType(), TGObjectType::grp);
    EXPECT_EQ(Built({}, {0, above + 7}).ObjectType(), TGObjectType::xtnlGrp);
    gBalloon = {};

    // A tiny increment shows what the text box of 40 by 30 needs: 54, its diagonal of 50 and 4
    // more. With 5 the result is 60, which is the smallest diameter of 30 and three steps of 5 on
    // both sides, the first in that row to hold 54. With 0 the ring stays at 30.
    const auto diameter = [&](double increment) {
        gBalloon.DiaIncrement = increment;
        return 2 * gBalloon.GetCircleObjRadius(db, {0, 0, 40, 30});
    };
    gBalloon.MinDia = 30;
    EXPECT_DOUBLE_EQ(diameter(5), 60);
    EXPECT_DOUBLE_EQ(diameter(0), 30);
    EXPECT_NEAR(diameter(1e-9), 54, 1e-6);

    gBalloon.BalloonStyle = kNoBall;
    EXPECT_EQ(Built({}, {5, 0}).ObjectType(), TGObjectType::kAdvText);
}

TEST_F(BalloonTool, EachDrawingGetsItsTextStyleBack)
{
    const auto sizeIn = [](TGPtr<TGDB> drawing) {
        return GetToolTextAttributes(drawing, CurrentTool()).FontSize();
    };
    Choose(selectionToolID);
    const TGPtr<TGDB> first = db;
    // The drawing's own size can be read just while another tool is chosen, because the balloon
    // tool lends the drawing its shared style.
    const double own = sizeIn(first);
    // gBallTextState is global, so the rollback keeps size 31 from reaching other tests.
    const QScopedValueRollback style(gBallTextState);
    gBallTextState.SetFontSize(31);

    Choose(balloonTextToolID);
    EXPECT_EQ(sizeIn(first), 31);
    Show(NewDocument());
    Choose(balloonTextToolID);
    EXPECT_EQ(sizeIn(first), own);
    EXPECT_EQ(sizeIn(db), 31);
    Choose(selectionToolID);
    EXPECT_EQ(sizeIn(db), own);

    Choose(balloonTextToolID);
    // The file is saved with the balloon tool still chosen, and must nevertheless contain the
    // drawing's own size instead of 31.
    Drag({100, 200}, {200, 120});
    SaveAndOpenAgain();
    Choose(selectionToolID);
    EXPECT_EQ(sizeIn(db), own) << "it was saved while the style was lent";
    EXPECT_EQ(gBallTextState.FontSize(), 31);
}

TEST_F(BalloonTool, TheSelectionToolDragsTheHandles)
{
    gBalloon.LeaderType = kHorizontalShoulder;
    gBalloon.NoteStr1 = "note";
    Drag({300, 300}, {400, 200});
    const Points before = Leader(Objects().at(0));
    // The leader has three points here: tip, bend and end of the shoulder. This is the length that
    // must survive the flip.
    const double shoulder = before[2].h - before[1].h;

    Choose(selectionToolID);
    db->SelectAll();
    // Takes the bend from the right of the tip at 300 to its left. The shoulder then runs left
    // from 220, the ring hangs on its far end, and the note moves to the ring's left side, aligned
    // to the right.
    Drag({400, 200}, {220, 180});
    EXPECT_EQ(db->EditTitleField()->text(), "Edit - Notation");
    const TGObject flipped = Objects().at(0);
    EXPECT_EQ(Leader(flipped), Points({{300, 300}, {220, 180}, {220 - shoulder, 180}}));
    EXPECT_NEAR(Member(flipped, 1).Bounds().right, 220 - shoulder, 1e-6);
    EXPECT_LT(Member(flipped, 3).Bounds().right, Member(flipped, 1).Bounds().left);
    EXPECT_EQ(Member(flipped, 3).TextData()->TextAlignmet(), Platform::TextAlignment::Right);
    Undo();
    EXPECT_EQ(Leader(Objects().at(0)), before);

    Press({400, 200});
    Hold(Qt::Key_Shift);
    Move({410, 250});
    Release({460, 150});
    LetGo(Qt::Key_Shift);
    const TGPoint leg = Leader(Objects().at(0))[1] - TGPoint(300, 300);
    // Shift holds the leg at 45 degrees. The pointer is 160 to the right of the tip and 150 above
    // it, and the nearest point on that diagonal is about 7 points away, hence the limit of 10
    // below.
    EXPECT_NEAR(leg.h, -leg.v, 1e-6);
    EXPECT_LT(LineLength(Leader(Objects().at(0))[1], {460, 150}), 10);
}

TEST_F(BalloonTool, EditsKeepTheBalloonAtItsLeader)
{
    TGObject straight = Built({0, 0}, {100, 0});
    // Handles count from 1 along the leader: 1 is the tip and 2 the next point. The flag
    // constrains the angle: further down, a tip at (10, 42) comes out at (10, 40), level with the
    // balloon.
    EditBalloon(1, {10, 50}, false, &straight);
    EditBalloon(2, {-90, 40}, false, &straight);
    EXPECT_EQ(Leader(straight), Points({{10, 50}, {-90, 40}}));
    EXPECT_LT(LineLength(Member(straight, 1).Bounds().MidPt(), {-90, 40}), 1e-9);
    EditBalloon(1, {10, 42}, true, &straight);
    EXPECT_EQ(Leader(straight), Points({{10, 40}, {-90, 40}})) << "its angle is constrained at the tip, too";

    gBalloon.LeaderType = kVerticalShoulder;
    TGObject upright = Built({0, 0}, {50, -100});
    const Points before = Leader(upright);
    // 2 points above the bend at (50, -100) is too little to change anything. The next drag ends
    // 40 points below the bend, so the shoulder turns downwards and the ring hangs from it. The 70
    // is ignored, as the shoulder stays upright.
    EditBalloon(3, {70, -102}, false, &upright);
    EXPECT_EQ(Leader(upright), before);
    EditBalloon(3, {70, -60}, false, &upright);
    EXPECT_EQ(Leader(upright).back(), TGPoint(50, -60));
    EXPECT_NEAR(Member(upright, 1).Bounds().top, -60, 1e-9);
    EXPECT_NEAR(Member(upright, 2).TextData()->Angle(), 0, 1e-9) << "it is not stood on its head";
}

TEST_F(BalloonTool, ATurnedBalloonChangesSidesAlongItsShoulder)
{
    gBalloon.LeaderType = kHorizontalShoulder;
    gBalloon.NoteStr1 = "note";
    for (const double turn : {30, -60}) {
        // Two balloons on opposite sides get the same turn. Dragging the bend of one to the bend
        // of the other must make them equal, which works only if the side is judged along the
        // turned shoulder and not along the page.
        TGObject turned = Built({0, 0}, {100, -50}), expected = Built({0, 0}, {-100, -50});
        for (TGObject* balloon : {&turned, &expected})
            RotateTheObj(db, balloon, turn, {});
        EditBalloon(2, Leader(expected)[1], false, &turned);
        for (size_t index = 0; index < 4; ++index)
            EXPECT_LT(
                LineLength(Member(turned, index).Bounds().MidPt(), Member(expected, index).Bounds().MidPt()),
                0.01)
                << turn << ' ' << index;
        EXPECT_NEAR(
            std::remainder(Member(turned, 2).TextData()->Angle() - Member(expected, 2).TextData()->Angle(),
                           2 * std::numbers::pi),
            0, 1e-6)
            << turn;
    }
}

TEST_F(BalloonTool, AMirroredBalloonStaysOnItsSide)
{
    gBalloon.NoteStr1 = "note";
    for (const aLeaderType type : {kStraightLeader, kHorizontalShoulder, kVerticalShoulder}) {
        gBalloon.LeaderType = type;
        const TGObjectList list(db, Built({300, 300}, {400, 200}));
        // The two reflections, at an upright and at a level line through the tip, bring the
        // balloon from the upper right to the lower left.
        MirrorObject(db, 0, list, {300, 0}, {300, 100}, false);
        MirrorObject(db, 0, list, {0, 300}, {100, 300}, false);
        std::vector<TGPoint> before;
        for (const TGObject& member : list[0].GroupList())
            before.push_back(member.Bounds().MidPt());

        const Points leader = Leader(list[0]);
        const TGPoint way(-7, 5);
        // Handle n is leader point n - 1. With a shoulder this takes the bend, otherwise the end
        // at the balloon; both are handle 2 here. The small step leads further away from the tip,
        // so there is no reason to change sides.
        EditBalloon(short(HasShoulder(type) ? leader.size() - 1 : leader.size()),
                    leader[leader.size() - (HasShoulder(type) ? 2 : 1)] + way, false, &list[0]);
        // Starts at 1, because the leader is stretched while the other parts must move by exactly
        // the same step.
        for (unsigned long part = 1; part < before.size(); ++part)
            EXPECT_LT(LineLength(Member(list[0], part).Bounds().MidPt(), before[part] + way), 1e-6)
                << type << ' ' << part;
    }
}

TEST_F(BalloonTool, NumbersFollowUndoAndEachDrawingHasItsOwn)
{
    const auto place = [this] { Drag({100, 200}, {200, 120}); };
    // Three balloons make the next number 4, and two undos bring it back to 2.
    place(), place(), place();
    Undo(), Undo();
    EXPECT_EQ(gBalloon.TypedLine1(), "^2^");
    place();
    Undo();
    EXPECT_EQ(gBalloon.TypedLine1(), "^2^") << "also of one that took the place of an undone one";
    Press({100, 200});
    Move({200, 120});
    // Escape drops a balloon that has been started. It may neither use up a number nor take away
    // the Redo that follows.
    Key(Qt::Key_Escape);
    Redo();
    EXPECT_EQ(gBalloon.TypedLine1(), "^3^");
    Undo();
    Given({LineShape({0, 0}, {50, 0})});
    Undo(), Redo();
    EXPECT_EQ(gBalloon.TypedLine1(), "^2^") << "that was a line";

    TGDocument* const first = document;
    Show(NewDocument());
    EXPECT_EQ(gBalloon.TypedLine1(), "^1^");
    Choose(balloonTextToolID);
    place(), place(), place();
    TGDocument* const second = document;
    Show(first);
    EXPECT_EQ(gBalloon.TypedLine1(), "^2^");
    // What is typed is shared by the drawings, while the count follows the balloons in the drawing
    // shown. The second one has no letters, so "^a^" stays. The first contains balloon 1, so "^1^"
    // becomes "^2^" there.
    gBalloon.TypeLine1("^a^");
    Show(second);
    EXPECT_EQ(gBalloon.TypedLine1(), "^a^") << "it has numbers only";
    gBalloon.TypeLine1("^1^");
    Show(first);
    EXPECT_EQ(gBalloon.TypedLine1(), "^2^") << "behind the one that stands";
}

TEST_F(BalloonTool, NumbersGoOnBehindTheHighestInADrawingThatIsOpened)
{
    const struct
    {
        const char* line;
        aBalloonStyle shape;
        aLeaderType leader;
        const char* next;
    } rows[] = {{"S^1^", kCircleBall, kStraightLeader, "S^4^"},
                {"^a^", kSquareBall, kNoLeader, "^d^"},
                {"Room ^1^ N", kNoBall, kNoLeader, "Room ^4^ N"}};
    for (const auto& [line, shape, leader, next] : rows) {
        SCOPED_TRACE(line);
        gBalloon.TypeLine1(QString::fromLatin1(line));
        gBalloon.BalloonStyle = shape;
        gBalloon.LeaderType = leader;
        for (const double place : {100, 200, 300})
            Drag({place, 200}, {place, 120});
        // A plain text that looks like a number. If it counted as a balloon, the row without a
        // ring could go on with 2025 instead of 4.
        TGObject year;
        CreateTextObject(u"2024"_qs, 12, false, false, 0, {300, 300}, year);
        Given({year});
        SaveAndOpenAgain();
        EXPECT_EQ(gBalloon.TypedLine1(), next);
        // Gives the next row an empty drawing, where earlier balloons can't raise its number.
        CloseAll();
        Show(NewDocument());
        Choose(balloonTextToolID);
    }
}

TEST_F(BalloonTool, FillsSpareTheLeaderAndArrowsStayAtItsTip)
{
    TGObject balloon = Built({0, 0}, {100, 0});
    TGAttributeRec values;
    values.SetFillColor(kRedColor());
    // Asks for an arrow at the end, which is at the balloon. The change is accepted, but the
    // leader keeps its single arrow at the start, the tip.
    values.SetArrowAtEnd(true);
    EXPECT_TRUE(ChangeXTNLAttr(kChangeFillColor, &balloon, values));
    EXPECT_TRUE(ChangeXTNLAttr(kChangeArrowEnds, &balloon, values));
    EXPECT_FALSE(ChangeXTNLAttr(kChangeHatch, &balloon, values));
    EXPECT_NE(Member(balloon, 0).FillColor(), kRedColor());
    EXPECT_EQ(Member(balloon, 1).FillColor(), kRedColor());
    EXPECT_TRUE(Member(balloon, 0).ArrowAtStart() && !Member(balloon, 0).ArrowAtEnd());
}

TEST_F(BalloonTool, AFillColorFillsTheRingAloneWithALeaderAndWithout)
{
    gBalloon.NoteStr1 = "M8";
    for (const aLeaderType leader : {kNoLeader, kStraightLeader}) {
        db->Clear();
        gBalloon.LeaderType = leader;
        Choose(balloonTextToolID);
        // Without a leader a click is enough; with one, the drag gives the tip and the place of
        // the balloon.
        leader == kNoLeader ? Click({200, 200}) : Drag({100, 100}, {200, 200});
        db->SelectAll();
        DoSetFillColor(db, kRedColor());
        // The fill was set for the whole selected balloon, so this looks at each living member:
        // the ring has a pattern, while leader, number and note have none.
        for (const TGObject& member : LiveObjects(Objects().at(0).GroupList()))
            EXPECT_EQ(bool(member.FillPattern()), member.ObjectType() == TGObjectType::oval) << leader;
    }
}

TEST_F(BalloonTool, RingAndLeaderHaveThePenThatTheSidebarShows)
{
    const TGPickboardItemRef tool = CurrentTool();
    // The tool's attributes outlive this test, so they are kept here and put back at the end.
    const TGToolAttr before = tool->ToolAttributes();
    DoSetPenColor(db, kRedColor());
    DoSetLineWeight(db, TGSharedResource<TGPenRecord>(TGPenRecord(0.5)));
    const TGObject balloon = Built({0, 0}, {100, 0});
    for (const size_t part : {0, 1}) {
        EXPECT_EQ(Member(balloon, part).PenSize(), 0.5);
        EXPECT_EQ(Member(balloon, part).PenColor(), kRedColor());
    }
    gBalloon.BallLineStyle = kBorderBallLine; // applies to the ring only
    EXPECT_NE(Member(Built({0, 0}, {100, 0}), 1).PenSize(), 0.5);
    tool->SetToolAttributes(before);
}

TEST_F(BalloonTool, OneOfRoundSizeAtARoundPlaceHasRoundNumbers)
{
    TGUnitRecord units = db->DefaultUnits();
    units.SetUnits(kMillimetres);
    db->SetDefaultUnits(units);
    // A millimetre is 72 / 25.4 points. With a ring of 10 mm around (60, 30) and the tip at (10,
    // 60), the bounds run from 10 to 65 and from 25 to 60, which gives the center 37.5 and 42.5
    // and the size 55 by 35.
    const auto at = [](double x, double y) { return TGPoint(x, y) * (72 / 25.4); };
    BalloonRec stored;
    // 10 mm and 2 mm in points, cut to a few decimals. They must still show as round numbers.
    stored.Read({{"Ball", QVariantMap{{"MinDia", 28.3464}, {"DiaIncrement", 5.66928}}}});
    for (const BalloonRec& setup : {BalloonRec(), stored}) {
        db->Clear();
        gBalloon = setup;
        Given({Built(at(10, 60), at(60, 30))});
        db->SelectAll();
        ShowNewSelection(db);
        QStringList shown;
        for (const size_t field : {0, 1, 4, 5}) // the center, width and height
            shown += static_cast<TGUnitTextField*>(db->EditViewEditFields()[field])->text();
        EXPECT_EQ(shown, QStringList({"37.5 mm", "42.5 mm", "55 mm", "35 mm"}));
    }
}

TEST_F(BalloonTool, ADoubleClickOpensTheNumber)
{
    for (const aLeaderType leader : {kStraightLeader, kNoLeader}) {
        db->Clear();
        gBalloon = {};
        gBalloon.LeaderType = leader;
        gBalloon.NoteStr1 = "M8";
        Choose(balloonTextToolID);
        Drag({100, 300}, {200, 200});
        ASSERT_EQ(Texts(Objects().at(0)), QStringList({"1", "M8"}));
        Choose(selectionToolID);
        const QPointF centre = At({200, 200});
        // End puts the cursor behind the 1, so typing 7 makes it 17. The number must stay centered
        // at 200, and one Undo takes back the whole edit.
        player->Move(centre).DoubleClick(centre).KeyDown(Qt::Key_End).KeyUp(Qt::Key_End).Type("7");
        player->KeyDown(Qt::Key_Enter).KeyUp(Qt::Key_Enter).Run();
        EXPECT_EQ(Texts(Objects().at(0)), QStringList({"17", "M8"}));
        EXPECT_NEAR(Member(Objects()[0], leader == kNoLeader ? 1 : 2).Bounds().MidPt().h, 200, 0.5);
        Undo();
        EXPECT_EQ(Texts(Objects().at(0)), QStringList({"1", "M8"}));
    }
}

TEST_F(BalloonTool, ALongerNumberStaysInOneLine)
{
    const auto type = [this](const QString& text) {
        const QPointF centre = At({200, 200});
        player->Move(centre).DoubleClick(centre);
        // Deletes the old number before typing, so that an empty text really leaves the balloon
        // empty.
        player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_A).KeyUp(Qt::Key_A).KeyUp(Qt::Key_Control);
        player->KeyDown(Qt::Key_Delete)
            .KeyUp(Qt::Key_Delete)
            .Type(text)
            .KeyDown(Qt::Key_Enter)
            .KeyUp(Qt::Key_Enter)
            .Run();
    };
    const std::pair<aBalloonStyle, QStringList> cases[] = {
        {kCircleBall, {"12", "1234", "5", "", "7"}}, // an empty balloon can be edited again
        {kNoBall, {"12", "1234", "5"}},
    };
    for (const auto& [style, numbers] : cases) {
        db->Clear();
        gBalloon = {};
        gBalloon.LeaderType = kNoLeader;
        gBalloon.BalloonStyle = style;
        Choose(balloonTextToolID);
        Drag({100, 300}, {200, 200});
        Choose(selectionToolID);
        // The numbers replace each other in the same balloon. The text box must therefore grow
        // from "12" to "1234" without wrapping, and shrink again around the same center, where the
        // next double click lands.
        for (const QString& number : numbers) {
            type(number);
            const TGObject balloon = Objects().at(0);
            // Without a ring and a leader the object is the text itself and not a group.
            const TGObject text = style == kNoBall ? balloon : Member(balloon, 1);
            EXPECT_EQ(text.TextData()->GetWorkingView().PlainText(), number);
            EXPECT_EQ(text.TextData()->GetWorkingView().Lines().size(), 1) << qPrintable(number);
            EXPECT_NEAR(text.Bounds().MidPt().h, 200, 0.5) << qPrintable(number);
        }
    }
}

TEST_F(BalloonTool, TheProceduralToolAddsBendsAndTakesTypedTexts)
{
    // These events are merely queued until RunAs() plays them. Releasing with Alt held sets a bend
    // at (150, 200), and the click after it places the balloon.
    Pressing({100, 300}).KeyDown(Qt::Key_Alt);
    Releasing({150, 200}).KeyUp(Qt::Key_Alt);
    Clicking({300, 180});
    Clicking({400, 300}).Move(At({450, 200}));
    Typing({"Hall"});
    Pressing({500, 300}).Move(At({550, 200})), Tapping(Qt::Key_Escape), Releasing({550, 200});
    RunAs(kBalloonTextTool);

    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Leader(Objects()[0]), Points({{100, 300}, {150, 200}, {300, 180}}));
    EXPECT_EQ(Texts(Objects()[1]), QStringList{"Hall"});
    // The first balloon took number 1. The typed "Hall" and the one dropped with Escape took none.
    EXPECT_EQ(gBalloon.TypedLine1(), "^2^");
}

TEST_F(BalloonTool, ReshapeAndTheLeaderToolChangeTheLeaderInOneStep)
{
    const auto work = [&] {
        player->KeyDown(Qt::Key_Alt);
        // Alt and a click add a bend at 150 and one at 220, then take the first away again. On the
        // tip the click changes nothing. The remaining bend is dragged up, and the click far off
        // ends the work, which a single Undo must take back.
        Clicking({150, 300}), Clicking({220, 300}), Clicking({150, 300}), Clicking({100, 300});
        player->KeyUp(Qt::Key_Alt);
        Dragging({220, 300}, {220, 250}), Clicking({500, 100});
        player->Run();
        EXPECT_EQ(Leader(Objects().at(0)), Points({{100, 300}, {220, 250}, {300, 300}}));
        Undo();
        EXPECT_EQ(Leader(Objects().at(0)), Points({{100, 300}, {300, 300}}));
    };
    Drag({100, 300}, {300, 300});
    db->SelectAll();
    // Queued like the other events, so that it happens in its turn before the clicks.
    player->Do([&] { document->reshape(); });
    work();

    Choose(TGPickboard::GetToolByToolName(u"Balloon Leader"_qs)->ToolID());
    // The leader tool has to be given its balloon by a click first, while reshape works on the
    // selected one.
    Clicking({150, 300});
    work();
}

TEST_F(BalloonTool, EveryShapeInEveryLook)
{
    db->SetDimensionSetup(TGDimensionSettings()); // sets the leader's length in points
    const std::function<void(BalloonRec&)> looks[] = {
        [](BalloonRec&) {},
        [](BalloonRec& setup) {
            setup.LeaderType = kHorizontalShoulder;
            setup.ShapeHasLine = true;
            setup.TypeLine2("A3");
            setup.BallShadow = kHardBallShadow;
        },
        [](BalloonRec& setup) {
            setup.LeaderType = kVerticalShoulder;
            setup.ColorStyle = kDoubleBall;
            setup.FillColor = {65535, 54000, 41000};
            setup.BallShading = kStrongShading;
            setup.NoteStr1 = "M8";
        },
        [](BalloonRec& setup) {
            setup.LeaderType = kHorizontalShoulder;
            setup.SmoothLeader = true;
            setup.ColorStyle = kBallOnFill;
            setup.ClrPickerView = kForWhiteText;
            setup.FillColor = {5000, 25000, 50000};
            setup.PenColor = kWhiteRGB;
            setup.BallShading = kRoundShading;
            setup.BallShadow = kSoftBallShadow;
        },
    };
    // The shapes of one look fill two rows, so the four looks take 8 rows of cells, 170 wide and
    // 100 high.
    constexpr int kShapes = kHexagonBall + 1, kColumns = kShapes / 2;
    Sheet sheet({kColumns * 170, 8 * 100});
    const StCurrentContext current(&sheet.context);
    for (int look = 0; look < std::ssize(looks); ++look) {
        for (int shape = 0; shape < kShapes; ++shape) {
            // Starts from the defaults in each cell, as a look sets just what differs from them.
            gBalloon = {};
            gBalloon.TypeLine1("12");
            gBalloon.BalloonStyle = aBalloonStyle(shape);
            looks[look](gBalloon);
            const TGPoint tip(10 + 170 * (shape % kColumns), 92 + 100 * (2 * look + shape / kColumns));
            // The third look has an upright shoulder, which goes up from the bend. Its pointer
            // stays low to leave room for that in the cell.
            NSDrawItem(Built(tip, tip + (look == 2 ? TGPoint(50, -12) : TGPoint(35, -45))));
        }
    }
    EXPECT_TRUE(MatchesPicture(sheet.image, "Shapes", kEveryStroke));
}

} // namespace
