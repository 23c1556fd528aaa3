/*
 * Checks where the middle of a text goes when it labels an object. PlaceInside looks for room
 * within the shape and prefers its middle, while PlaceOfLength puts the label of an open, unfilled
 * line beside the line and otherwise keeps to the middle. Both get the size of the text, since the
 * same shape may have room for a small text and none for a large one. The expected places allow
 * some freedom where several positions are equally good.
 */
#include "Tessagramdb/Geometry/PlaceInside.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Scenes.h"

#include <gtest/gtest.h>

using T = TGObjectType;

TEST(PlaceInside, ATextStandsWhereItHasRoomAndInTheMiddleIfItCan)
{
    const TGPoint middle(100, 100);
    const struct
    {
        const char* name;
        TGObject object;
        // Bounds for the middle of the text, not for its whole box. A rectangle without size asks
        // for exactly that point.
        TGRect place;
        // Width and height of the text; cases that leave it out use this small one.
        TGPoint text = {20, 5};
    } cases[] = {
        {"rectangle", BoxShape(T::rect, {0, 0, 200, 200}), TGRect(middle, 0, 0)},
        {"quarter", ArcShape({0, 200}, 200, 0, 90), TGRect(middle, 0, 0)},
        {"cross",
         PolyShape({{80, 0},
                    {120, 0},
                    {120, 80},
                    {200, 80},
                    {200, 120},
                    {120, 120},
                    {120, 200},
                    {80, 200},
                    {80, 120},
                    {0, 120},
                    {0, 80},
                    {80, 80},
                    {80, 0}}),
         TGRect(middle, 0, 0)},
        {"L",
         PolyShape({{0, 0}, {40, 0}, {40, 160}, {200, 160}, {200, 200}, {0, 200}, {0, 0}}),
         {60, 175, 140, 185}},
        {"U",
         PolyShape(
             {{0, 0}, {40, 0}, {40, 160}, {160, 160}, {160, 0}, {200, 0}, {200, 200}, {0, 200}, {0, 0}}),
         {70, 175, 130, 185}},
        {"frame",
         PolyShape({{0, 0},
                    {200, 0},
                    {200, 200},
                    {0, 200},
                    {0, 0},
                    {30, 30},
                    {170, 30},
                    {170, 170},
                    {30, 170},
                    {30, 30},
                    {0, 0}}),
         {60, 10, 140, 190}},
        {"thin diagonal path",
         PolyShape({{0, 0}, {0, 198}, {200, 198}, {200, 200}, {-2, 200}, {-2, 0}, {0, 0}}),
         {50, 198, 150, 200}},
        {"line", LineShape({0, 0}, {200, 200}), TGRect(middle, 0, 0)},
        {"two lines in a narrow U",
         PolyShape({{0, 0}, {28, 0}, {28, 120}, {57, 120}, {57, 0}, {85, 0}, {85, 170}, {0, 170}, {0, 0}}),
         {35, 134, 50, 156},
         {70, 24}},
        {"hole beside the middle",
         PolyShape({{0, 0},
                    {200, 0},
                    {200, 200},
                    {0, 200},
                    {0, 0},
                    {105, 105},
                    {155, 105},
                    {155, 155},
                    {105, 155},
                    {105, 105},
                    {0, 0}}),
         {30, 10, 170, 95},
         {60, 20}},
        {"room that is too small for the text",
         BoxShape(T::rect, {80, 80, 120, 120}),
         TGRect(middle, 0, 0),
         {50, 10}},
    };
    for (const auto& [name, object, place, text] : cases) {
        const TGPoint found = PlaceInside(object, text);
        TGRect near = place;
        // Allows for rounding, without which a place of no size could hardly be met.
        near.Outset(1e-9);
        EXPECT_TRUE(near.Contains(found)) << name << ": " << found.h << ", " << found.v;
    }
}

TEST(PlaceInside, ALengthStandsBesideTheMiddleOfAnOpenLine)
{
    const std::vector<TGPoint> fence{{0, 300}, {0, 0}, {400, 0}, {400, 300}};
    // The fill decides how an open shape counts, so it is taken away here; the case called filled
    // keeps it.
    const auto line = [](const std::vector<TGPoint>& points) {
        TGObject shape = PolyShape(points);
        shape.SetFillPattern(kNonePat());
        return shape;
    };
    const struct
    {
        const char* name;
        TGObject object;
        TGPoint place; ///< of a text of 20 by 5
    } cases[] = {
        {"along a fence", line(fence), {200, -5}},
        {"with a narrow end", line({{0, 0}, {0, 100}, {16, 100}, {16, 0}}), {8, 105}},
        {"upright", line({{50, 0}, {50, 200}}), {62.5, 100}},
        {"already close to it", line({{0, 0}, {100, 12}, {200, 0}}), {100, 6}},
        {"arc", ArcShape({0, 0}, 200, 45, 90), {212.5, 0}},
        {"filled", PolyShape(fence), {200, 150}},
        {"closed", line({{0, 0}, {200, 0}, {200, 100}, {0, 100}, {0, 0}}), {100, 50}},
    };
    for (const auto& [name, object, place] : cases) {
        const TGPoint found = PlaceOfLength(object, {20, 5});
        EXPECT_LT(LineLength(found, place), 0.5) << name << ": " << found.h << ", " << found.v;
    }
}
