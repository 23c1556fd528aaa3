/*
 * Drags handles of selected objects in a Scene and checks the geometry after release. Most tests
 * build a Scene, press with GrabHandle, finish with ReleaseAt and read the object back; a few call
 * the geometry functions directly. Stretching scales the selection, while objects marked by
 * Reshaped change their own form instead, such as an arc's angles. For rotated objects, Turned
 * converts between the upright frame and the drawing.
 */
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Edit/Gestures.h"
#include "Tessagramdb/Edit/Gestures/StretchGeometry.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Text/CreateTextObject.h"

using T = TGObjectType;
using Platform::Event;

namespace {

constexpr TGRect kBox(0, 0, 100, 50);
constexpr double kPi = std::numbers::pi;

TGObject Reshaped(TGObject object)
{
    object.SetReshaping(true);
    return Selected(object);
}

/// Converts a point of the rectangle before its rotation to the position in the drawing.
TGPoint Turned(TGPoint point, const TGRect& rect, double angle)
{
    // The pivot is the middle of the given rectangle. A stretch moves that middle, so positions
    // before and after must each be turned with their own rectangle.
    point.Rotate(angle, rect.MidPt());
    return point;
}

} // namespace

TEST(Stretch, TheSelectionFollowsTheHandle)
{
    // Shift keeps the proportions, and the side with the larger relative change decides. Dragging
    // to (110, 100) asks for factors 1.1 and 2, so both become 2; (190, 49) gives 1.9 and a height
    // of 95. In the last case a side handle ignores the vertical movement, and crossing the left
    // edge mirrors the line with factor -1.
    const struct
    {
        TGPoint from, to;
        Event::Modifiers modifiers;
        TGRect box;
        TGLine line;
    } cases[] = {
        {{100, 50}, {200, 75}, {}, {0, 0, 200, 75}, {{20, 15}, {60, 30}}},
        {{0, 0}, {50, 10}, Event::Shift, {50, 25, 100, 50}, {{55, 30}, {65, 35}}},
        {{100, 50}, {110, 100}, Event::Shift, {0, 0, 200, 100}, {{20, 20}, {60, 40}}},
        {{100, 50}, {190, 49}, Event::Shift, {0, 0, 190, 95}, {{19, 19}, {57, 38}}},
        {{100, 25}, {-100, 90}, {}, {-100, 0, 0, 50}, {{-10, 10}, {-30, 20}}},
    };
    // Line scaling is on, yet a drag must leave the pen size alone and the switch as it was.
    const StScaleSwitches leftOn(true, false);
    for (const auto& c : cases) {
        Scene scene({}, {Selected(LineShape({10, 10}, {30, 20})), Selected(BoxShape(T::rect, kBox))});
        GrabHandle(scene.db, c.from, c.modifiers).ReleaseAt(c.to);
        EXPECT_TRUE(scene.Shows({BoxShape(T::rect, c.box), LineShape(c.line.p1, c.line.p2)}));
        EXPECT_EQ(scene[0]->PenSize(), scene.Before()[0].PenSize());
        EXPECT_TRUE(ScaleLine());
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(Stretch, AnObjectWithoutSizeStaysFinite)
{
    TGRect stretched(5, 5, 9, 8);
    // A rectangle of zero width and height has no proportion to keep and would mean dividing by
    // zero, so the stretched rectangle must come back untouched.
    ConstrainProportional(kBottomRightHandle, TGRect(5, 5, 5, 5), stretched);
    EXPECT_EQ(stretched, TGRect(5, 5, 9, 8));
}

TEST(Stretch, TurnedObjectsGrowAlongTheirOwnSides)
{
    constexpr double kAngle = 2;
    TGObject rectangle = BoxShape(T::rtRect, kBox), picture(T::bits), text;
    // The destination reaches 10 units beyond the crop on each side, so the test can tell that the
    // handles sit on the crop rectangle.
    picture.SetDestRect({-10, -10, 110, 60});
    picture.SetCropRect(kBox);
    CreateTextObject("Living room", 24, false, false, 0, {}, text);
    for (TGObject object : {rectangle, picture, text}) {
        SCOPED_TRACE(int(object.ObjectType()));
        const auto frame = [](const TGObject& o) {
            return o.ObjectType() == T::bits ? o.CropRect() : o.UnRtRect();
        };
        object.SetRotationAngle(kAngle);
        Scene scene({}, {Selected(object)});
        const TGRect before = frame(object);
        // The move of (30, 12) is given in the object's own frame. A side handle uses only the 30,
        // so the 12 must not change the height.
        GrabHandle(scene.db, Turned(before.MidRight(), before, kAngle))
            .ReleaseAt(Turned(before.MidRight() + TGPoint(30, 12), before, kAngle));
        const TGRect after = frame(scene[0]);
        EXPECT_TRUE(Near(after.Size(), before.Size() + TGPoint(30, 0)));
        // Comparing the upright corners would not do: the middle has moved, so the rectangle must
        // shift to keep its turned corner in place.
        EXPECT_TRUE(Near(Turned(after.TopLeft(), after, kAngle), Turned(before.TopLeft(), before, kAngle)));
    }
}

TEST(Stretch, ATurnedArcPulledAcrossItselfIsMirrored)
{
    // From 0 to 90 degrees the arc fills the upper right quarter, so its right handle is at (40,
    // -20). Pulling that to x = -40 mirrors it about x = 0, which is a sweep of -90 in the same
    // circle, and the rectangle must not turn inside out.
    TGObject arc = ArcShape(TGRect(-40, -40, 40, 40), 0, 90);
    arc.SetObjectType(T::rtArc);
    Scene scene({}, {Selected(arc)});
    GrabHandle(scene.db, {40, -20}).ReleaseAt({-40, -20});
    EXPECT_TRUE(scene[0]->UnRtRect().Valid());
    EXPECT_TRUE(scene.Shows({ArcShape(TGRect(-40, -40, 40, 40), 0, -90)}));
}

TEST(Stretch, CroppingLeavesThePictureInPlace)
{
    constexpr double kAngle = 0.5;
    const TGRect whole(-10, -10, 130, 60);
    TGObject picture(T::bits);
    picture.SetDestRect(whole);
    picture.SetCropRect(kBox);
    picture.SetRotationAngle(kAngle);
    const TGPoint corner = kBox.BottomRight(), side = kBox.MidRight();
    // Here Shift frees the proportions instead of keeping them. Without it, (60, 45) asks for
    // factors 0.6 and 0.9, and the larger change wins, giving 60 by 30. The crop stops at the
    // picture's edge, 130 by 60 from the fixed corner, and a pointer past the opposite edge leaves
    // it at 100 by 50.
    const struct
    {
        TGPoint from;
        TGPoint to;
        Event::Modifiers modifiers;
        TGPoint size;
    } cases[] = {{corner, {60, 45}, {}, {60, 30}},
                 {corner, {60, 45}, Event::Shift, {60, 45}},
                 {corner, {500, 500}, Event::Shift, {130, 60}},
                 {corner, {-5, 20}, Event::Shift, {100, 50}},
                 {side, {60, 45}, {}, {60, 50}},
                 {side, {60, 45}, Event::Shift, {60, 50}}};
    // With this key down the handle moves the crop's edges while the picture keeps its size.
    const HeldKeys ctrl({BMU::kCommandKey});
    for (const auto& c : cases) {
        Scene scene({}, {Selected(picture)});
        GrabHandle(scene.db, Turned(c.from, kBox, kAngle), c.modifiers).ReleaseAt(Turned(c.to, kBox, kAngle));
        const TGRect crop = scene[0]->CropRect(), destination = scene[0]->DestRect();
        EXPECT_TRUE(Near(crop.Size(), c.size));
        EXPECT_TRUE(Near(Turned(crop.TopLeft(), crop, kAngle), Turned(kBox.TopLeft(), kBox, kAngle)));
        EXPECT_TRUE(Near(destination.Size(), whole.Size()));
        // The picture turns about the middle of its crop rectangle, so the new crop is the pivot
        // here. The destination must shift as that middle moves, or the picture would appear to
        // jump.
        EXPECT_TRUE(Near(Turned(destination.TopLeft(), crop, kAngle), Turned(whole.TopLeft(), kBox, kAngle)));
    }
}

TEST(Stretch, TheCornerRadiusStaysBetweenNoneAndTheShorterSide)
{
    TGObject shape = BoxShape(T::rrect, kBox);
    shape.SetOvalRad(20);
    // The handle starts at half the corner size of 20. At (15, 12) the size is twice 15; further
    // in it stops at the shorter side, 50, and outside the shape at 0.
    for (const auto& [point, size] : {std::pair(TGPoint(15, 12), 30), {{90, 40}, 50}, {{-9, -9}, 0}}) {
        Scene scene({}, {Selected(shape)});
        GrabHandle(scene.db, {10, 10}).ReleaseAt(point);
        EXPECT_EQ(scene[0]->OvalRad(), size);
        EXPECT_EQ(scene[0]->UnRtRect(), kBox);
    }
}

TEST(Stretch, ATextIsStretchedOnlyAlone)
{
    TGObject text;
    CreateTextObject("Living room", 24, false, false, 0, {}, text);
    Scene scene({}, {Selected(LineShape({0, 90}, {9, 99})), Selected(text)});
    GrabHandle(scene.db, text.TextRect().BottomRight()).ReleaseAt({400, 100});
    // The drag must be refused for the whole selection, so the line stays unchanged along with the
    // text.
    EXPECT_TRUE(scene.Unchanged());
    EXPECT_EQ(RemarkOfLastPress(), "To stretch a text object, select only that object");
}

TEST(Stretch, TheEndOfALineLandsExactly)
{
    // Values such as 0.1 and 0.7 have no exact binary form, so an end computed by scaling could
    // miss the pointer by a rounding error. The result is therefore compared for equality.
    const TGPoint fixed(0.1, 0.7), slanted(30.3, 40.9), level(30.3, 0.7), pointer(71.3, 19.1);
    const struct
    {
        TGPoint end;
        Event::Modifiers modifiers;
        bool alone;
        TGPoint result;
    } cases[] = {
        {slanted, {}, true, pointer},
        {slanted, {}, false, pointer},
        {level, {}, true, {pointer.h, fixed.v}},
        {level, Event::Shift, true, pointer},
    };
    for (const auto& c : cases)
        for (const bool reversed : {false, true}) {
            TGObject other = LineShape({200, 200}, {300, 250});
            other.SetSelected(!c.alone);
            Scene scene({0, {}, reversed}, {Selected(LineShape(fixed, c.end)), other});
            GrabHandle(scene.db, c.end, c.modifiers).ReleaseAt(pointer);
            EXPECT_EQ(scene[0]->Line(), scene.pose(TGLine(fixed, c.result)));
            // The second line changes only when it is selected too.
            EXPECT_EQ(SameShape(scene.Objects()[1], other), c.alone);
            EXPECT_TRUE(scene.UndoRestores());
        }
}

TEST(Stretch, ADimensionLineSaysItsNewLength)
{
    const auto textAfter = [](double from, double to, Event::Modifiers modifiers) {
        TGObject dimension = LineShape({0, 0}, {from, 0}, T::dimLine);
        dimension.SetDimText("^0^");
        Scene scene({}, {Selected(dimension)});
        // With Shift the end swings to the vertical axis, so the text has to follow the length of
        // the line and not its width.
        GrabHandle(scene.db, {from, 0}, modifiers).ReleaseAt(modifiers ? TGPoint(0, to) : TGPoint(to, 0));
        return scene[0]->DimText();
    };
    // Comparing texts with each other avoids relying on a number format: 144 must read the same
    // whatever the earlier length or direction.
    EXPECT_EQ(textAfter(72, 144, {}), textAfter(300, 144, Event::Shift));
    EXPECT_NE(textAfter(72, 144, {}), textAfter(72, 216, {}));
}

TEST(Reshape, ALineKeepsItsDirectionAndAnOvalBecomesACircle)
{
    Scene line({}, {Reshaped(LineShape({0, 0}, {40, 20}))});
    GrabHandle(line.db, {40, 20}).ReleaseAt({80, -30});
    // The horizontal position doubles from 40 to 80, so the vertical one doubles too, and the
    // pointer's -30 is ignored.
    EXPECT_EQ(line[0]->Line(), TGLine({0, 0}, {80, 40}));

    Scene oval({}, {Reshaped(BoxShape(T::oval, kBox))});
    GrabHandle(oval.db, GetArcPt(kBox, -kPi / 4, 0)).ReleaseAt({80, 25});
    // The pointer is 30 from the middle (50, 25), which becomes the circle's radius.
    EXPECT_EQ(oval[0]->Bounds(), TGRect(20, -5, 80, 55));
}

TEST(Reshape, AnEndOfAnArcGoesTheShorterWay)
{
    // Moving the start from 10 to 350 goes back 20 degrees, and since the other end stays at 90
    // the sweep grows from 80 to 100. In the third case the end goes on by 30 to a sweep of 380;
    // as that exceeds a full turn, the arc runs the other way with -340, which also ends at 20.
    const struct
    {
        double start, sweep, from, to, newStart, newSweep;
    } cases[] = {
        {10, 80, 10, 350, 350, 100},     {10, 80, 90, 200, 10, 190},     {0, 350, 350, 20, 0, -340},
        {300, -90, 210, 190, 300, -110}, {350, 340, 690, 300, 350, 310},
    };
    const TGRect circle({}, 100, 100);
    const auto at = [&circle](double degrees) { return GetArcPt(circle, DegToRad(degrees - 90), 0); };
    for (const auto& c : cases) {
        Scene scene({}, {Reshaped(ArcShape(circle, c.start, c.sweep))});
        // Twice the distance from the centre shows that only the pointer's direction counts for an
        // end; the circle must stay the same.
        GrabHandle(scene.db, at(c.from)).ReleaseAt(at(c.to) * 2);
        EXPECT_TRUE(Near(TGPoint(RadToDeg(scene[0]->StartAngle()), RadToDeg(scene[0]->ArcAngle())),
                         {c.newStart, c.newSweep}));
        EXPECT_EQ(scene[0]->UnRtRect(), circle);
    }
    Scene scene({}, {Reshaped(ArcShape(circle, 0, 180))});
    // This is the handle in the middle of the arc. It sets the radius, here the length of (30,
    // 40), which is 50, and keeps the angles.
    GrabHandle(scene.db, {100, 0}).ReleaseAt({30, 40});
    EXPECT_TRUE(scene.Shows({ArcShape({}, 50, 0, 180)}));
}

TEST(Stretch, ADimensionWithMembersMissingIsAPlainGroup)
{
    TGObject group(T::grp);
    // The group holds a single rectangle whatever dimension kind it claims, so a stretch must not
    // count on finding further members.
    group.GroupList().Append(nullptr, BoxShape(T::rect, kBox));
    for (const TGGroupType kind : {TGGroupType::linearDim, TGGroupType::angDim, TGGroupType::radDim,
                                   TGGroupType::diamDim, TGGroupType::leaderDim}) {
        group.SetSpecialGroupKind(kind);
        Scene scene({}, {Selected(group)});
        GrabHandle(scene.db, kBox.BottomRight()).ReleaseAt({200, 100});
        EXPECT_EQ(scene[0]->Bounds(), TGRect(0, 0, 200, 100));
    }
}

TEST(StretchGeometry, BoxesForPlugIns)
{
    TGRect box;
    // The left handle is pulled past the right edge at 100, so the width stops at the minimum of
    // 20. The upright middle is then x = 90, 40 from the old one, and the quarter turn brings it
    // to (50, 65). The expected rectangle is given by its middle and half sizes.
    CalcStretchBox(kBox, kPi / 2, kLeftHandle, Turned({300, 0}, kBox, kPi / 2), 20, 20, box);
    EXPECT_TRUE(Near(box, TGRect({50, 65}, 10, 25)));

    TGPoint offset(500, -3);
    // The right edge at 30 can move 70 before it meets 100, so 500 is cut to that; moving up by 3
    // stays inside and is kept.
    PinSelRect({10, 10, 30, 30}, kBox, offset);
    EXPECT_EQ(offset, TGPoint(70, -3));
}
