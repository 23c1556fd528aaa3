/*
 * Builds drawing objects from two given points with the Set...Obj functions and compares the
 * resulting geometry with values worked out by hand. The fixture holds the database and the two
 * points, and Built hands them to a setter along with a tool and a flag. Setters may move the
 * points they receive, so some tests read first and second again after the call. The perpendicular
 * and tangent snap and the user defaults live outside the fixture, so tests that change them put
 * them back.
 */
#include "Tessagramdb/Edit/ObjectsFromPoints.h"

#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

namespace {

/// Keeps the second point 40 units to the right of the first.
class LockedLength : public EditHandler
{
public:
    using EditHandler::EditHandler;
    using EditHandler::EditToObject;
    void ValuesToDialog() override {}
    void ValuesFromDialog() override {}
    // Overwrites the caller's second point, so both the fixture's point and the finished object
    // show the locked value. The line is kept here because EditToObject receives just the object
    // and copies mLine into it.
    void EditLockPos(TGPoint& first, TGPoint& second) override
    {
        second = first + TGPoint(40, 0);
        mLine = {first, second};
    }
    void EditToObject(TGObject& object) override { object.SetLine(mLine); }

private:
    TGLine mLine;
};

class ObjectsFromPoints : public testing::Test
{
protected:
    // The snap object is global, so one left set here would bend the first point of lines built in
    // later tests.
    ~ObjectsFromPoints() override { gPerpTanSnap.ClearSnaps(); }

    // The setter gets the members first and second themselves, not copies, so a snapped or locked
    // point stays changed for the next call in the same test.
    template <typename Set>
    TGObject Built(T kind, Set set, const TGToolID& tool, bool flag)
    {
        TGObject object(kind);
        set(&db, tool, first, second, object, flag);
        return object;
    }

    TGDB db;
    TGPoint first{0, 0}, second{10, 5};
};

} // namespace

TEST_F(ObjectsFromPoints, LinesAndRectanglesGrowFromAnEndOrTheCentre)
{
    EXPECT_TRUE(Runs(Built(T::line, SetLineObj, lineToolID, false).Line(), {0, 0}, {10, 5}));
    // With the flag set the first point is the centre, so the far end is its mirror image: 2 * (0,
    // 0) - (10, 5) = (-10, -5).
    EXPECT_TRUE(Runs(Built(T::line, SetLineObj, lineToolID, true).Line(), {-10, -5}, {10, 5}));
    TGObject rectangle(T::rect);
    // The points are swapped here: (10, 5) is the centre and (0, 0) a corner, which puts the
    // opposite corner at (20, 10).
    SetRectObj(&db, second, first, rectangle, true);
    EXPECT_EQ(rectangle.Bounds(), TGRect(0, 0, 20, 10));
}

TEST_F(ObjectsFromPoints, ASnappedFirstPointSlidesAlongItsObject)
{
    // The foot of the perpendicular from (10, 5) to this level line is (10, 0), and first moves
    // there.
    gPerpTanSnap.SetPerpObj(LineShape({-50, 0}, {50, 0}));
    EXPECT_TRUE(Runs(Built(T::line, SetLineObj, lineToolID, false).Line(), {10, 0}, {10, 5}));
    EXPECT_EQ(first, TGPoint(10, 0));

    gPerpTanSnap.SetPerpObj(CircleShape({}, 50));
    gPerpTanSnap.SwapSnaps();
    // A tangent needs a point outside the circle; this one is about 112 from the centre, with a
    // radius of 50.
    second = {100, -50};
    const TGLine tangent = Built(T::line, SetLineObj, lineToolID, false).Line();
    EXPECT_NEAR(tangent.Distance({}), 50, 1e-9);
    EXPECT_NEAR(first.Length(), 50, 1e-9);
}

TEST_F(ObjectsFromPoints, LockedValuesWin)
{
    db.SetEditHandler(std::make_shared<LockedLength>(&db));
    EXPECT_EQ(Built(T::line, SetLineObj, lineToolID, false).Line().p2, TGPoint(10, 5));
    // Installing the handler alone changes nothing; its values take over once a field is locked.
    db.EditHandler()->Lock(0);
    EXPECT_EQ(Built(T::line, SetLineObj, lineToolID, false).Line().p2, TGPoint(40, 0));
    EXPECT_EQ(second, TGPoint(40, 0));
}

TEST_F(ObjectsFromPoints, CornersAreNoLargerThanTheShorterSide)
{
    second = {40, -10};
    // The rectangle is 40 by 10, so 25 is cut to 10 while 4 is kept. A negative preference gives
    // the shorter side itself.
    for (const auto& [wanted, corner] : {std::pair(-1, 10), {25, 10}, {4, 4}}) {
        TGUserDefaults::SetRoundRectCornerRadius(wanted);
        TGObject rectangle(T::rrect);
        SetRRectObj(&db, first, second, rectangle, false);
        EXPECT_EQ(rectangle.OvalRad(), corner);
    }
    TGUserDefaults::ResetRoundRectCornerRadius();
}

TEST_F(ObjectsFromPoints, ArcsJoinTheTwoPointsOnEitherSide)
{
    // The fixed seed gives the same points on each run, so a failure can be repeated.
    std::mt19937 random(3);
    for (int run = 0; run < 100; ++run)
        for (const TGToolID& tool : {arcByDiameterToolID, elipticalArcToolID}) {
            first = RandomPoint(random), second = RandomPoint(random);
            int sides = 0;
            for (const bool thisWay : {true, false}) {
                const TGObject arc = Built(T::arc, SetArcObj, tool, thisWay);
                TGLine ends;
                arc.GetArcPoints(ends.p1, ends.p2);
                EXPECT_TRUE(Runs(ends, first, second));
                // Arc objects count angles from the top and GetArcPt from the right, hence the
                // quarter turn taken off the middle angle.
                const double middle = arc.StartAngle() + arc.ArcAngle() / 2 - DegToRad(90);
                sides += TGLine(first, second).HalfSpace(GetArcPt(arc.UnRtRect(), middle, 0));
            }
            // The flag must choose opposite sides of the chord, so the two signs cancel.
            EXPECT_EQ(sides, 0);
        }
}

TEST_F(ObjectsFromPoints, TheAlternativeExchangesRadiusAndDiameter)
{
    second = {10, 0};
    // For points (0, 0) and (10, 0), a radius of 10 surrounds the first point, while a diameter of
    // 10 is centred on (5, 0).
    const TGRect byRadius(-10, -10, 10, 10), byDiameter(0, -5, 10, 5);
    EXPECT_EQ(Built(T::oval, SetOvalObj, ovalByRadiusToolID, false).Bounds(), byRadius);
    EXPECT_EQ(Built(T::oval, SetOvalObj, ovalByRadiusToolID, true).Bounds(), byDiameter);
    EXPECT_EQ(Built(T::oval, SetOvalObj, ovalByDiameterToolID, false).Bounds(), byDiameter);
    EXPECT_EQ(Built(T::oval, SetOvalObj, ovalByDiameterToolID, true).Bounds(), byRadius);
    second = {10, 5};
    EXPECT_EQ(Built(T::oval, SetOvalObj, ovalToolID, true).Bounds(), TGRect(-10, -5, 10, 5));
}

TEST_F(ObjectsFromPoints, RegularPolygonsHaveThePointAtACornerOrInASide)
{
    TGObject polygon(T::poly);
    SetRegPolyObj(&db, first, second, polygon);
    // Six sides need seven points, because the closing point repeats the first.
    ASSERT_EQ(polygon.PolygonRef().size(), 7);
    EXPECT_TRUE(polygon.Closed() && polygon.PolyPoints(6) == polygon.PolyPoints(0));
    // When not inscribed, the second point is the middle of the last side.
    EXPECT_TRUE(LiesAt(MidPt(polygon.PolyPoints(5), polygon.PolyPoints(6)), second));

    TGUserDefaults::SetRPolyInscribed(true);
    SetRegPolyObj(&db, first, second, polygon);
    // Inscribed, the second point is corner 0. Corner 3 lies opposite, at its negative, because
    // the centre is the origin.
    EXPECT_TRUE(Runs({polygon.PolyPoints(0), polygon.PolyPoints(3)}, second, -second));

    TGUserDefaults::ResetRPolyInscribed();
    // Two sides enclose no area, so the result must be an empty object.
    TGUserDefaults::SetRPolyNumberOfSides(2);
    SetRegPolyObj(&db, first, second, polygon);
    EXPECT_TRUE(polygon.EmptyObject());
    TGUserDefaults::ResetRPolyNumberOfSides();
}

TEST_F(ObjectsFromPoints, DimensionLinesComeWithTheirText)
{
    // The points are taken by value, so a setter that moves them leaves the fixture's points
    // alone.
    const auto dimension = [&](auto set, TGPoint from, TGPoint to) {
        TGObject line(T::dimLine);
        set(&db, dimensionLineToolID, from, to, line);
        return line;
    };
    // 144 units are two inches at 72 to the inch, and leave room for arrows inside; 35 units do
    // not.
    const TGObject plain = dimension(SetDimLineObj, {0, 72}, {144, 72});
    EXPECT_TRUE(plain.DimText().contains(u'2') && plain.DimFlag(TGDimensionDataRef::arrowsInside));
    EXPECT_FALSE(dimension(SetDimLineObj, {}, {35, 0}).DimFlag(TGDimensionDataRef::arrowsInside));
    EXPECT_TRUE(dimension(SetDimLineObj, {3, 3}, {3, 3}).EmptyObject());
    db.ToolSettings().dimDefaults[kLinearDimension].SetJustification(kTextByUser);
    EXPECT_EQ(dimension(SetDimLineObj, {0, 72}, {144, 72}).TextRect().MidPt(), TGPoint(72, 72));

    const TGObject baseline = dimension(SetBaseDimLineObj, {216, 0}, {216, 100});
    EXPECT_TRUE(Runs(baseline.Line(), {216, 4.5}, {216, 100}));
    EXPECT_TRUE(baseline.DimText().contains(u'3'));
}
