/*
 * Applies chains of matrix operations to one point each, then undoes them with the inverse.
 * Singular matrices and conversions to QTransform and text are checked separately.
 */
#include "QuorCommon/TGMatrix3x3.h"

#include <gtest/gtest.h>

#include <QTransform>

#include <sstream>

constexpr double pi = std::numbers::pi;

TEST(Matrix, EachOperationActsAfterTheOnesBefore)
{
    // Points behave as row vectors, so the left factor acts first: (1, 0) moves to (11, 0), then
    // turns to (0, 11). PreCat puts its matrix in front instead.
    const struct
    {
        const char* name;
        TGMatrix3x3 matrix;
        // "Scale onto" finds its factors from the distances to the centre: v goes from 1 to 3, so
        // it triples, while h has no distance to divide by and keeps factor 1. "Map no width"
        // likewise leaves h alone and doubles v.
        TGPoint from, to;
    } cases[] = {
        {"move, turn", TGMatrix3x3().Translate(10, 0).Rotate(pi / 2), {1, 0}, {0, 11}},
        {"before", TGMatrix3x3().Rotate(pi / 2).PreCat({1, 0, 0, 1, 10, 0}), {1, 0}, {0, 11}},
        {"product", TGMatrix3x3(1, 0, 0, 1, 10, 0) * TGMatrix3x3(0, 1, -1, 0, 0, 0), {1, 0}, {0, 11}},
        {"shear", TGMatrix3x3().Shear(pi / 4, 0), {1, 2}, {3, 2}},
        {"turn about", TGMatrix3x3().Rotate(pi / 2, {1, 1}), {2, 1}, {1, 2}},
        {"turn onto", TGMatrix3x3().Rotate({1, 1}, {2, 1}, {1, 9}), {3, 1}, {1, 3}},
        {"scale about", TGMatrix3x3().Scale(2, 3, {1, 1}), {2, 2}, {3, 4}},
        {"scale onto", TGMatrix3x3().Scale({1, 1}, {1, 2}, {7, 4}), {5, 2}, {5, 4}},
        {"shear onto", TGMatrix3x3().Shear({1, 1}, {2, 3}, {4, 3}), {2, 3}, {4, 3}},
        {"mirror", TGMatrix3x3().Reflect({0, 1}, {5, 6}), {3, 1}, {0, 4}},
        {"mirror between", TGMatrix3x3().Reflect({0, 0}, {1, 0}, {0, 1}), {3, 0}, {0, 3}},
        {"map", TGMatrix3x3().Map({0, 0, 10, 10}, {0, 0, 20, 20}), {3, 4}, {6, 8}},
        {"map no width", TGMatrix3x3().Map({5, 0, 5, 10}, {7, 0, 90, 20}), {3, 4}, {3, 8}},
    };
    for (const auto& c : cases) {
        TGPoint p = c.from;
        c.matrix.Transform(p);
        EXPECT_TRUE(EqualTPt(p, c.to, 1e-14)) << c.name << ' ' << p.h << ' ' << p.v;
        p.Transform(c.matrix.Inverse());
        EXPECT_TRUE(EqualTPt(p, c.from, 1e-14)) << c.name;
    }
}

TEST(Matrix, ASingularOneHasNoInverse)
{
    TGMatrix3x3 singular(2, 0, 0, 0, 1, 1);
    const TGMatrix3x3 before = singular;
    TGMatrix3x3 out;
    EXPECT_THROW(singular.Inverse(), matrix_singularity_exception);
    EXPECT_THROW(singular.Invert(), matrix_singularity_exception);
    EXPECT_THROW(singular.Inverse(out), matrix_exception);
    EXPECT_EQ(singular, before);
    // Inverse(out) has already overwritten out with the source matrix when it throws, so out no
    // longer holds the identity.
    EXPECT_EQ(out, before);
}

TEST(Matrix, ConvertsWithoutLoss)
{
    // Thirds and sevenths have no short decimal form, so the text must carry enough digits to
    // restore each double exactly.
    const TGMatrix3x3 matrix(0.1, 2, 1e-300 / 3, 4, 5, 1e10 / 7);
    EXPECT_EQ(TGMatrix3x3(QTransform(matrix)), matrix);
    EXPECT_EQ(QTransform(matrix).map(QPointF(3, 4)),
              QPointF(TGPoint(0.3 + 4 * (1e-300 / 3) + 5, 22 + 1e10 / 7)));
    std::stringstream text;
    text << matrix;
    EXPECT_EQ(TGMatrix3x3(text), matrix);
}
