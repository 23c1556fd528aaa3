/*
 * Tests for turning the selection by a quarter, by a free angle and back to zero. The fixture
 * selects a rectangle and a line in a small drawing, and the tests look the objects up by type
 * after each command, because a turned rectangle is an object of another type.
 */
#include "Tessagramdb/Operations/RotateSelection.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

#include <numbers>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;

class RotateSelection : public testing::Test
{
protected:
    RotateSelection()
    {
        TGObject rectangle(T::rect);
        rectangle.SetDataRect({0, 0, 100, 40});
        TGObject line(T::line);
        line.SetLine({{0, 100}, {100, 100}});
        for (const TGObject& object : {rectangle, line})
            db.CurrentList().Append(&db, object)->Select();
        // Comes after the objects are in place, so that one undo leads back to this state and not
        // to an empty drawing.
        db.SetUndo();
    }

    // Replaced objects can remain in the list, marked as deleted, so these are passed over. An
    // empty object means that there is none of this type.
    TGObject Live(T type)
    {
        for (const TGObject& object : db.CurrentList())
            if (object.ObjectType() == type && !object.Deleted())
                return object;
        return TGObject();
    }

    TGDB db;
};

} // namespace

// The selection reaches from 0 to 100 both ways, so its middle is (50, 50). The rectangle's centre
// (50, 20) goes to (80, 50), and at a width of 40 its left edge is at 60. The line at y = 100 goes
// to x = 0.
TEST_F(RotateSelection, TurnsAboutTheMiddleOfTheSelectionInOneStep)
{
    RotateRight(&db);
    EXPECT_TRUE(Live(T::rect).EmptyObject());
    const TGObject turned = Live(T::rtRect);
    EXPECT_NEAR(turned.RotationAngle(), kPi / 2, 1e-12);
    EXPECT_NEAR(turned.Bounds().left, 60, 1e-9);
    EXPECT_NEAR(Live(T::line).Bounds().left, 0, 1e-9);

    db.Undo();
    EXPECT_EQ(Live(T::rect).Bounds(), TGRect(0, 0, 100, 40));
    EXPECT_EQ(Live(T::line).Line(), TGLine({0, 100}, {100, 100}));
}

TEST_F(RotateSelection, TurnsBackToZeroAboutEachObjectsOwnCentre)
{
    Rotate(&db, 0.3);
    const TGPoint centre = Live(T::rtRect).UnRtRect().MidPt();
    RotateToZero(&db);
    const TGObject level = Live(T::rtRect);
    // The remainder lets any whole number of turns count as zero.
    EXPECT_NEAR(std::remainder(level.RotationAngle(), 2 * kPi), 0, 1e-12);
    EXPECT_NEAR(LineLength(level.UnRtRect().MidPt(), centre), 0, 1e-9);
    EXPECT_NEAR(Live(T::line).Line().Angle(), 0.3, 1e-12); // has no angle of its own
}
