/*
 * Tests the functions that compute and assemble dimensions directly, without playing clicks into a
 * tool. The angular part goes from the arc and its extension lines to the finished group. The
 * linear part covers grouping, measuring anew, rewording and placing texts, and the last test
 * writes the coordinates of a point. The fixture supplies angular and linear settings, which a
 * test changes before handing them over.
 */
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointTexts.h"
#include "TessagramPro/Tools/Dimensions/AngularDimensions.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

namespace {

class DimensionObjects : public ToolBench
{
protected:
    static QString Text(const TGObject& dimension) { return dimension.DimText().replace(u'\x02', u'|'); }

    aDimArcRec angular;
    aDimLineRec linear;
};

} // namespace

// Angular

TEST_F(DimensionObjects, TheArcTakesTheSideOfTheThirdPoint)
{
    const TGPoint centre(100, 100), right(200, 100), up(100, 0);
    // Positive sweeps run clockwise on the sheet, as vertical coordinates grow downwards. From
    // right to up the short way is -90; a third point at (50, 150) lies outside that quarter, so
    // the arc goes the other way round with 270.
    const std::tuple<TGPoint, TGPoint, TGPoint, double> cases[] = {{right, up, {150, 50}, -90},
                                                                   {right, up, {50, 150}, 270},
                                                                   {up, right, {150, 50}, 90},
                                                                   {up, right, {50, 50}, -270}};
    for (const auto& [p1, p2, p3, sweep] : cases) {
        TGObject arc(T::arc);
        double radius = 0;
        CalcArcAngles(centre, p1, p2, p3, radius, arc);
        EXPECT_NEAR(radius, LineLength(centre, p3), 1e-9);
        EXPECT_NEAR(RadToDeg(arc.ArcAngle()), sweep, 1e-9);
        TGPoint start, end;
        arc.GetArcPoints(start, end);
        EXPECT_TRUE(LiesAt(start, centre + (p1 - centre).Normalized() * radius));
        // A third point only 1 from the centre is too close for an arc: the radius comes back as
        // 0, while the sweep stays that of the first call.
        CalcArcAngles(centre, p1, p2, centre + TGPoint(1, 0), radius, arc);
        EXPECT_EQ(radius, 0);
        EXPECT_NEAR(RadToDeg(arc.ArcAngle()), sweep, 1e-9);
    }
}

TEST_F(DimensionObjects, AnExtensionLineReachesFromTheLegToTheArc)
{
    TGObject line(T::line);
    // With a gap of 4 and an overshoot of 8 the line runs from 50 + 4 to 100 + 8. A leg ending at
    // 96 leaves nothing to draw, since 96 + 4 already reaches the arc.
    SetArcExtLine(4, 8, 100, {0, 0}, {50, 0}, line);
    EXPECT_TRUE(Runs(line.Line(), {54, 0}, {108, 0}));
    SetArcExtLine(4, 8, 100, {0, 0}, {96, 0}, line);
    EXPECT_TRUE(line.EmptyObject());
}

TEST_F(DimensionObjects, AnAngleSaysItsToleranceAndPutsArrowsOutsideOnlyWhileItIsShort)
{
    angular.UsersStr = "about ^DIM^";
    angular.DimStyle = 1;
    angular.Tol1Ang = 2;
    aDimArcInfoRec info(db, angular);
    const double needed = db->DimensionSetup().MinInsideLen();
    // A 60° arc is about 1.05 radii long, so these radii fall clearly on either side of the limit.
    // The short one comes again at the end because the same info must also turn its arrows back
    // outside.
    for (const double radius : {needed * 0.5, needed * 2, needed * 0.5}) {
        const TGObject arc = ArcShape({100, 100}, radius, 0, 60);
        info.CheckArcArrowsIn(arc);
        TGObject group;
        info.CreateDimArcGroup(arc, LineShape({0, 0}, {9, 9}), TGObject(), group);
        ASSERT_TRUE(IsWholeDimension(group, TGGroupType::angDim));
        const TGObjectList parts = group.GroupList();
        EXPECT_EQ(Text(parts[kMeasuringPart]), "about ^60°^|±2°|");
        EXPECT_EQ(info.ArrowsIn(), radius > needed);
        EXPECT_EQ(parts[kFirstOutsideArrowPart].EmptyObject(), radius > needed);

        TGObject plain;
        DimArcToArc(parts[kMeasuringPart], plain);
        EXPECT_EQ(plain.ObjectType(), T::arc);
        EXPECT_EQ(plain.ArcAngle(), arc.ArcAngle());
    }
}

// Linear

TEST_F(DimensionObjects, WithAnExtensionLineADimensionIsAGroupOfFiveParts)
{
    linear.IsEngMeas = linear.EngOnTop = false;
    const TGObject line = LineShape({0, 0}, {144, 0});
    TGObject extension(T::line), dimension;
    // Starts 4 from the measured point at 50 and passes the dimension line at 0 by 8.
    SetExtLinePts({0, 50}, {0, 0}, 4, 8, extension);
    EXPECT_TRUE(Runs(extension.Line(), {0, 46}, {0, -8}));

    LinesToDimensionGrp(db, linear, kSingleLineRequest, line, {}, {}, dimension);
    EXPECT_EQ(dimension.ObjectType(), T::dimLine);
    LinesToDimensionGrp(db, linear, kUpperLineRequest, line, extension, {}, dimension);
    ASSERT_TRUE(IsWholeDimension(dimension, TGGroupType::linearDim));
    // The upper and lower requests share the same line; only the upper one has a pen, so the line
    // is not drawn twice.
    EXPECT_TRUE(dimension.GroupList()[kMeasuringPart].PenPattern());
    LinesToDimensionGrp(db, linear, kLowerLineRequest, line, {}, extension, dimension);
    ASSERT_TRUE(IsWholeDimension(dimension, TGGroupType::linearDim));
    EXPECT_FALSE(dimension.GroupList()[kMeasuringPart].PenPattern());
}

TEST_F(DimensionObjects, NewEndsAreMeasuredAnewUntilTheValueIsPlainText)
{
    db->SetEffectiveScale(1);
    linear.IsEngMeas = false;
    TGObject dimension;
    LinesToDimensionGrp(db, linear, kSingleLineRequest, LineShape({0, 0}, {72, 0}), {}, {}, dimension);
    // The line was built 72 long, which is 25.4 mm, so 50.8 can come only from the new ends.
    SetLineOrDimLinePts(db, {0, 0}, {144, 0}, dimension);
    EXPECT_EQ(Text(dimension), "^50.8^");
    StripOutUpCarets(dimension);
    EXPECT_EQ(Text(dimension), "50.8");
    SetDimsionLineText(db, "7", "X ", false, dimension);
    EXPECT_EQ(Text(dimension), "X ^7^");
    SetDimsionLineText(db, "7", "X ", true, dimension);
    EXPECT_EQ(Text(dimension), "[^7^]");
}

TEST_F(DimensionObjects, TwoTextsAtAnEndAreStackedAndAligned)
{
    const TGPoint from(0, 0), to(100, 0);
    const auto text = [&](const char* value, int placement) {
        TGObject dimension = LineShape(from, to, T::dimLine);
        SetDimsionLineText(db, value, {}, false, dimension);
        CalcBaseDimLineCtrPt(from, to, placement, dimension);
        return dimension;
    };
    TGObject upper = text("1", kTextAbove), lower = text("1234567", kTextBelow);
    const TGPoint before = lower.TextRect().MidPt();
    EXPECT_NEAR(upper.TextRect().bottom, 0, 1e-9);
    EXPECT_NEAR(lower.TextRect().top, 0, 1e-9);
    AlignBaseLineTextRects(from, to, upper, lower);
    // The long lower text stays, and the short upper one moves until their middles are in line.
    EXPECT_EQ(lower.TextRect().MidPt(), before);
    EXPECT_NEAR(upper.TextRect().MidPt().h, before.h, 1e-9);
}

TEST_F(DimensionObjects, UnitsChangeToTheirCounterparts)
{
    for (const auto [from, to] : {std::pair(kFeetAndInches, kMetres), {kMetres, kFeet}, {kPixels, kPixels}}) {
        TGUnitRecord units(from, 0);
        ToggleUnitRec(units);
        EXPECT_EQ(units.Units(), to);
        // There and back is not symmetrical: feet and inches become metres, but metres become
        // feet. Pixels stay as they are and count as English.
        EXPECT_EQ(IsEnglishMeasure(to), to != kMetres);
    }
}

// Points

TEST_F(DimensionObjects, APointTellsItsCoordinatesInOneLineOrInMany)
{
    TGUnitRecord inches(kInches, 0), feet(kFeet, 0);
    for (TGUnitRecord* units : {&inches, &feet}) {
        units->SetScale(12);
        units->SetShowUnits(false);
        units->SetZeroPt({0, 72});
    }
    DimensionPointLabel label;
    // 144 units at scale 12 make 24 inches, and the point lies 72 above the zero point, which
    // gives 12. The z value is not scaled: 12 * 72 units are simply 12 inches.
    label.point = {144, 0};
    label.z = 12 * 72;
    label.line1 = "12";
    label.main = label.top = inches;
    label.bottom = feet;
    label.showX = label.showY = label.showZ = true;
    label.xPrefix = "E";
    label.yPrefix = "N";
    label.zPrefix = "H";
    db->SetVerticalAxisFlipped(true);
    EXPECT_EQ(AssembleDimPtStr(db, label), "12\r(24;  12;  12)");
    label.newLineForZ = true;
    // A prefix appears only with a coordinate on a line of its own, so E and N stay away until
    // newLineForY is set.
    EXPECT_EQ(AssembleDimPtStr(db, label), "12\r(24;  12)\rH 12");
    label.newLineForY = true;
    EXPECT_EQ(AssembleDimPtStr(db, label), "12\rE 24\rN 12\rH 12");
    label.showZ = label.showY = false;
    label.dual = true;
    EXPECT_EQ(AssembleDimPtStr(db, label), "12\rE 24 [ 2 ]");
}
