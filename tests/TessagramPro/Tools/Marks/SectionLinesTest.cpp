/*
 * Builds section lines from settings and checks the result directly: the shortest length allowed,
 * the side the legs point to, reading back what was built, the placing of labels and the look.
 * Make turns a plain line into a section line, and GetModSectInfo recovers its geometry from the
 * group. The settings belong to the fixture and keep their values between builds, so the loops set
 * each field they depend on before calling Make.
 */
#include "TessagramPro/Tools/Marks/SectionLineJob.h"

#include "../../../Tessagramdb/DrawingPage.h"
#include "Harness/Pictures.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/Marks/SectionLabels.h"
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

namespace {

class SectionLines : public ToolBench
{
protected:
    TGObject Make(TGPoint from, TGPoint to, SectionSide side = SectionSide::left) const
    {
        TGObject section;
        SectionLineJob(settings).LineToSectionLine(db, LineShape(from, to), side, section);
        return section;
    }

    aStdSectRec settings;
};

} // namespace

TEST_F(SectionLines, ALineThatIsTooShortGivesNothing)
{
    // The last number is the longest length that still gives nothing; 0.1 more gives a section
    // line. With bubble radii of 15.75 and 22.5 the limits are 2 x 15.75 = 31.5, 3 x 15.75 = 47.25
    // and 2.25 x 22.5 = 50.625.
    const std::tuple<aSectType, qint32, qint32, double> cases[] = {{kSectLabelsAtEnds, 0, 0, 31.5},
                                                                   {kSectTwoLabelBubble, 2, 2, 47.25},
                                                                   {kSectThreeLabelBubble, 3, 0, 50.625}};
    for (const auto& [type, tail, pointer, least] : cases) {
        settings.SectType = type;
        settings.TailType = tail;
        settings.ArrType = pointer;
        EXPECT_TRUE(Make({0, 0}, {least, 0}).EmptyObject());
        EXPECT_TRUE(Make({0, 0}, {least + 0.1, 0}).NotEmptyObject());
    }
}

TEST_F(SectionLines, LegsPointUpWhicheverWayALineIsDrawn)
{
    settings.SectType = kSectLabelsAtArrows;
    for (const auto& [from, to] : {std::pair(TGPoint(0, 0), TGPoint(90, 0)), {{90, 0}, {0, 0}}}) {
        // Left and right depend on the direction of drawing, so UpperSide picks the one that lies
        // above. The ends are not swapped for it: start and centre stay where the line began and
        // ended.
        const auto info = GetModSectInfo(Make(from, to, UpperSide(from, to, SectionSide::left)));
        ASSERT_TRUE(info);
        EXPECT_LT(info->tailEnd.v, -10);
        EXPECT_LT(info->pointer.v, -10);
        EXPECT_EQ(info->start, from);
        EXPECT_EQ(info->centre, to);
    }
    // An upright line has no upper side, so the side passed in is returned.
    EXPECT_EQ(UpperSide({0, 0}, {0, 9}, SectionSide::right), SectionSide::right);
}

TEST_F(SectionLines, WhatWasBuiltIsReadBackAndADamagedOneIsAPlainGroup)
{
    for (const aSectType type : {kSectOneLabelBubble, kSectTwoLabelBubble, kSectThreeLabelBubble}) {
        for (qint32 tail = 0; tail < 4; ++tail) {
            for (qint32 pointer = 0; pointer < 3; ++pointer) {
                settings.SectType = type;
                settings.TailType = tail;
                settings.ArrType = pointer;
                TGObject section = Make({10, 20}, {110, 20});
                const auto info = GetModSectInfo(section);
                ASSERT_TRUE(info);
                EXPECT_EQ(info->info.type, type);
                EXPECT_EQ(info->info.tail, tail);
                EXPECT_TRUE(LiesAt(info->start, {10, 20}));
                EXPECT_TRUE(LiesAt(info->centre, {110, 20}));
                // Pointer type 0 means no pointer, so there is no part to give an index for.
                EXPECT_EQ(info->pointerIndex.has_value(), pointer != 0);
                EXPECT_NEAR(info->radius, type == kSectThreeLabelBubble ? 22.5 : 15.75, 1e-9);

                // Two kinds of damage: a wrong first part makes the geometry unreadable, and then
                // bad group data makes the stored settings unreadable too.
                section.GroupList()[0] = BoxShape(T::rect, {0, 0, 5, 5});
                EXPECT_FALSE(GetModSectInfo(section));
                section.GroupData().SetData("x");
                EXPECT_FALSE(GetSectionInfo(section));
            }
        }
    }
}

TEST_F(SectionLines, ALabelStandsBeyondItsArrowAndReadsUprightHoweverItLayBefore)
{
    settings.SectType = kSectLabelsAtArrows;
    const TGObject section = Make({0, 0}, {100, 0});
    // The same label is placed again in each round, so it starts from the turn the last direction
    // left it with. The result must not depend on that.
    TGObject label = section.GroupList()[3];
    const TGPoint end(500, 500);
    for (const double direction : {90, 45, 20, 0, 340, 270, 200, 180, 136}) {
        SCOPED_TRACE(direction);
        // The sine is negated because v grows downwards, so 90 degrees points up.
        const TGPoint way(std::cos(DegToRad(direction)), -std::sin(DegToRad(direction)));
        PlaceSectionLabel(kSectLabelsAtArrows, end, end + way * 30, label);
        const TGRect box = label.TextData()->Bounds();
        // Measured along the arrow, the label's middle lies beyond the tip, which is 30 from the
        // end, by at least half the shorter side of its box.
        EXPECT_GE((box.MidPt() - end).Dot(way), 30 + std::min(box.Width(), box.Height()) / 2 - 1e-6);
        const double turned = std::remainder(GetRotAngle(label), 360);
        EXPECT_LE(std::abs(turned), 90);
        // The text runs along the arrow or across it, and never upside down. For direction 200, a
        // turn of -20 passes, as -20 + 200 = 180, while 160 would be past the limit of 90.
        EXPECT_NEAR(std::remainder(turned + direction, 90), 0, 1e-6);
    }
}

TEST_F(SectionLines, Picture)
{
    const auto draw = [this](TGStrokeworks* env) {
        TGPoint place(25, 45);
        for (int number = 0; number < 8; ++number) {
            // Starts each one from the defaults, so nothing carries over from the one before.
            settings = {};
            // Numbers 0 and 1 give the first two styles; the rest give 4, 2, 3, 4, 2, 3, so all
            // five appear.
            settings.SectType = aSectType(number < 2 ? number : 2 + number % 3);
            settings.TailType = number % 4;
            settings.ArrType = number % 3;
            settings.ReversedText = number == 6;
            const TGPoint to = place + TGPoint(90, number % 4 == 3 ? 20 : 0);
            DrawObj(db, env, Make(place, to, number % 2 ? SectionSide::right : SectionSide::left),
                    kNormalDraw);
            // Four stand in a row, 150 apart; after number 3 the second row starts at v 145.
            place = number == 3 ? TGPoint(25, 145) : place + TGPoint(150, 0);
        }
    };
    EXPECT_TRUE(MatchesPicture(DrawnOnPage({0, 0, 620, 200}, 1, draw), "SectionLines"));
}
