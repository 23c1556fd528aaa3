/*
 * Checks how a finished section line behaves when it is dragged, stretched, mirrored, recoloured
 * or damaged. Make builds one from the fixture's settings, and GetModSectInfo reads its start,
 * centre and part positions back from the group. Some tests reshape the object directly, while
 * others put it in the drawing with Given and work through the pointer and commands. Many compare
 * the changed object with what it was before, or with one built afresh in the new place.
 */
#include "Harness/Pictures.h"
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Marks/ReshapeSectionLine.h"
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"
#include "TessagramPro/Tools/Marks/SectionLineJob.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

namespace {

class SectionLineKind : public ProceduralScenario
{
protected:
    TGObject Make(TGPoint from, TGPoint to) const
    {
        TGObject section;
        // The settings are read at this moment, so a test has to set its style before it calls
        // Make. The left side of a line drawn to the right is the upper one.
        SectionLineJob(settings).LineToSectionLine(db, LineShape(from, to), SectionSide::left, section);
        return section;
    }
    // The first object must be an intact section line; value() throws if the group cannot be read
    // as one, which fails the test.
    aModSectInfo Info() const { return GetModSectInfo(Objects().at(0)).value(); }

    aStdSectRec settings;
};

TEST_F(SectionLineKind, TheBubbleIsDraggedByItsHandle)
{
    Given({Make({200, 200}, {300, 200})});
    db->SelectAll();
    Choose(selectionToolID);
    Drag({300, 200}, {400, 260});
    // The drag went 60 down as well, but without Shift a level line takes only the movement along
    // itself.
    EXPECT_TRUE(LiesAt(Info().centre, {400, 200})) << "a level one stays level";
    EXPECT_TRUE(LiesAt(Info().start, {200, 200}));
    Undo();
    EXPECT_TRUE(LiesAt(Info().centre, {300, 200}));

    Press({300, 200});
    // Shift goes down after the button and stays down through the second drag as well, until
    // LetGo.
    Hold(Qt::Key_Shift);
    Move({350, 230});
    Release({400, 260});
    EXPECT_TRUE(LiesAt(Info().centre, {400, 260})) << "with Shift it turns";
    Press({400, 260});
    Move({450, 300});
    Release({500, 300});
    LetGo(Qt::Key_Shift);
    const TGPoint slope = Info().centre - TGPoint(200, 200);
    EXPECT_NEAR(slope.v / slope.h, 60 / 200.0, 1e-6) << "a slanted one keeps its direction";
    // The direction is 60 down for 200 across. The nearest point on it to (500, 300) is about 9.6
    // away, hence the limit of 11.
    EXPECT_LT(LineLength(Info().centre, {500, 300}), 11);
}

TEST_F(SectionLineKind, EveryStyleKeepsItsSizesWhenItIsStretchedAndTurned)
{
    for (const aSectType type : {kSectLabelsAtEnds, kSectLabelsAtArrows, kSectTwoLabelBubble}) {
        for (qint32 tail = 0; tail < 4; ++tail) {
            SCOPED_TRACE(testing::Message() << "style " << type << ", tail " << tail);
            settings.SectType = type;
            settings.TailType = tail;
            const TGPoint from(100, 100), to(250, 130), newFrom(40, 300), newTo(300, 20);
            const TGObject made = Make(newFrom, newTo);
            // The two ends are moved one after the other, which takes the line from about 153 long
            // to about 382 and turns it. Each part must then match one built there directly; a
            // part that had been scaled with the line would be far too big.
            TGObject section = ReshapedSectionLine(Make(from, to), kSectionCentre, newTo, false);
            section = ReshapedSectionLine(section, kSectionStart, newFrom, false);
            for (size_t index = 0; index < made.GroupList().size(); ++index) {
                const TGObject &member = section.GroupList()[index], &expected = made.GroupList()[index];
                EXPECT_LT(LineLength(member.Bounds().TopLeft(), expected.Bounds().TopLeft()), 0.01) << index;
                EXPECT_LT(LineLength(member.Bounds().BottomRight(), expected.Bounds().BottomRight()), 0.01)
                    << index;
            }
        }
    }
}

TEST_F(SectionLineKind, EachLabelKeepsItsPlaceInAMirroredBubble)
{
    settings.SectType = kSectThreeLabelBubble;
    const TGPoint centre(250, 200);
    const TGObject made = Make({100, 200}, centre);
    // Gives each label's middle relative to the bubble's centre, turned back by the given angle,
    // so labels of a turned bubble can be compared with those of a level one.
    const auto places = [](const TGObject& section, double turn) {
        std::vector<TGPoint> labels;
        for (const TGObject& member : section.GroupList())
            if (member.TextData())
                labels.push_back(Pose{-turn}(member.Bounds().MidPt() - GetModSectInfo(section)->centre));
        return labels;
    };
    // Mirroring turns a level line by twice the angle of the axis. The slanted axis lies at
    // atan(20 / 100) = 11.31 degrees, which gives 22.62; for the upright and level axes the labels
    // are not turned at all.
    for (const auto& [end, turn] : {std::pair(TGPoint(0, 100), 0.0), {{100, 0}, 0}, {{100, 20}, 22.62}}) {
        // The section line is mirrored in two ways, as a member of a group and on its own, each
        // time on a copy, so made stays as the measure for both.
        TGObject group(T::grp);
        group.GroupList().Append(nullptr, made.Copy());
        const TGObjectList list(db, group);
        MirrorObject(db, 0, list, {}, end, false);
        TGObject other = made.Copy();
        MirrorTheObj(other, {}, end);
        for (const TGObject& mirrored : {list[0].GroupList()[0], other}) {
            const std::vector<TGPoint> before = places(made, 0), after = places(mirrored, DegToRad(turn));
            for (size_t label = 0; label < 3; ++label)
                EXPECT_LT(LineLength(after.at(label), before.at(label)), 0.01) << end.h << ' ' << label;
        }
    }
}

TEST_F(SectionLineKind, AMirroredSymbolShowsItsLabelsLikeItsObjects)
{
    settings.SectType = kSectThreeLabelBubble;
    settings.ShtTakenStr = "B2";
    Given({Make({100, 200}, {250, 200})});
    // Clearing the selection keeps handles out of the picture, while each command below needs
    // everything selected to act on.
    const auto seen = [this] {
        db->UnselectAll();
        return Seen();
    };
    const auto command = [this](long number) {
        db->SelectAll();
        PerformCommand(number);
    };
    db->SelectAll();
    db->CreateSymbolFromSelection();
    for (const long flip : {cmdFlipVertical, cmdFlipHorizontal}) {
        command(flip);
        const QImage symbol = seen();
        command(cmdConvertToObjects);
        ASSERT_EQ(Objects().at(0).ObjectType(), T::xtnlGrp);
        EXPECT_TRUE(SamePicture(seen(), symbol, "MirroredSectionLine", kEveryStroke));
        // Brings back a symbol for the next flip to work on.
        Undo();
    }
}

TEST_F(SectionLineKind, AnEndStopsBeforeTheOtherAndKeepsItsDirection)
{
    const TGObject section = Make({100, 100}, {200, 100});
    const auto centre = [&](TGPoint to) {
        return GetModSectInfo(ReshapedSectionLine(section, 2, to, false))->centre;
    };
    // The centre stays at least 31.5 from the start, so 100 + 31.5 = 131.5. Dragged right onto the
    // start there is no direction left to read, and the old one is used.
    EXPECT_TRUE(LiesAt(centre({110, 100}), {131.5, 100}));
    EXPECT_TRUE(LiesAt(centre({100, 100}), {131.5, 100}));

    // The new start is only 10 from the old centre at h 200. Moving the start by itself would be
    // stopped by that distance, so both ends have to be set together.
    const auto both = GetModSectInfo(SectionLineBetween(section, {190, 120}, {300, 120}));
    EXPECT_TRUE(LiesAt(both->start, {190, 120})) << "where the other one was does not count";
    EXPECT_TRUE(LiesAt(both->centre, {300, 120}));
}

TEST_F(SectionLineKind, TheMarkTurnsToTheSideOnWhichItsPointerIs)
{
    for (const aSectType type : {kSectLabelsAtArrows, kSectTwoLabelBubble}) {
        for (qint32 tail = 0; tail < 4; ++tail) {
            settings.SectType = type;
            settings.TailType = tail;
            const TGObject section = Make({100, 100}, {250, 100});
            const auto pointer = [&](TGPoint to) {
                return GetModSectInfo(ReshapedSectionLine(section, kSectionPointer, to, false))->pointer;
            };
            const TGPoint before = GetModSectInfo(section)->pointer;
            EXPECT_TRUE(LiesAt(pointer({180, 50}), before));
            // The line lies at v 100, so changing sides mirrors the pointer there: one at v 80
            // would go to 200 - 80 = 120. Its h stays, although the drag went to 180.
            EXPECT_TRUE(LiesAt(pointer({180, 150}), {before.h, 200 - before.v})) << type << tail;
        }
    }
}

TEST_F(SectionLineKind, ABlackPenLeavesWhiteTextReadableAndADashGoesToTheTail)
{
    settings.ReversedText = true;
    settings.TailType = 1;
    Given({Make({100, 100}, {250, 100})});
    db->SelectAll();
    DoSetPenColor(db, kRedColor());
    DoSetDash(db, TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {4, 4})));
    const TGObjectList members = Objects().at(0).GroupList();
    // From this index on come the circle, its white label and the ground behind that label. Circle
    // and ground are filled with the pen colour, but the label must stay white to be readable on
    // them.
    const size_t circle = Info().circleIndex;
    EXPECT_EQ(members[circle].FillColor(), kRedColor());
    EXPECT_EQ(members[circle + 1].PenColor(), kWhiteColor());
    EXPECT_EQ(members[circle + 2].FillColor(), kRedColor()) << "the ground of its label";
    EXPECT_NE(members[circle + 2].PenColor(), kRedColor());
    EXPECT_FALSE(members[0].Dash());
    // Of the first two parts only the tail, part 1, takes the dash.
    EXPECT_TRUE(members[1].Dash());
}

TEST_F(SectionLineKind, APointerAndAFlagStayFilledWithThePenColor)
{
    settings.TailType = kFlag;
    Given({Make({100, 100}, {250, 100})});
    db->SelectAll();
    // The second colour shows that the fills still follow the pen once they have been recoloured.
    for (const TGSharedResource<TGColor>& color : {kRedColor(), kGreenColor()}) {
        DoSetPenColor(db, color);
        const TGObjectList members = Objects().at(0).GroupList();
        for (const size_t part : {size_t(1), Info().pointerIndex.value()})
            EXPECT_EQ(members[part].FillColor(), color);
    }
}

TEST_F(SectionLineKind, ADamagedOneIsAPlainGroup)
{
    TGObject section = Make({100, 100}, {250, 100});
    // Data that cannot be read takes away the section line behaviour, so dragging the corner
    // stretches the group like any other and its right edge moves by the full 50.
    section.GroupData().SetData("x");
    Given({section});
    db->SelectAll();
    const TGRect before = Objects().at(0).Bounds();
    Drag(before.BottomRight(), before.BottomRight() + TGPoint(50, 40));
    EXPECT_NEAR(Objects().at(0).Bounds().right, before.right + 50, 1);
}

} // namespace
