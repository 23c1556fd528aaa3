/*
 * Checks small vector, matrix and root functions with numbers that can be followed by hand. Most
 * vector functions write their result into an argument and also return it, so calls can be nested.
 * The root tests include equations without a solution, where a function must still return.
 */
#include "Tessagramdb/Geometry/GGVecLib.h"

#include <gtest/gtest.h>

#include <cmath>

TEST(VectorLibrary, ScalesWhatHasALength)
{
    Point2 a{3, 4}, none{0, 0};
    // The second argument is the new length, not a factor: (3, 4) has length 5 and becomes (6, 8).
    EXPECT_EQ(V2Scale(a, 10), (Point2{6, 8}));
    EXPECT_EQ(V2Normalize(none), (Point2{0, 0}));
    Point3 b{2, 3, 6};
    EXPECT_EQ(V3Scale(b, 14), (Point3{4, 6, 12}));
    Point3 c;
    EXPECT_EQ(V3Cross({1, 0, 0}, {0, 1, 0}, c), (Point3{0, 0, 1}));
    Point2 d;
    EXPECT_EQ(V2Length(V2Sub({5, 5}, {2, 1}, d)), 5);
}

TEST(VectorLibrary, MultipliesRowsByMatrices)
{
    const Matrix3 twice{{{2, 0, 0}, {0, 2, 0}, {0, 0, 1}}}, moved{{{1, 0, 0}, {0, 1, 0}, {5, 7, 1}}};
    Matrix3 both;
    Point2 p{1, 1};
    // Points are rows and the left matrix acts first: (1, 1) is doubled to (2, 2), then moved to
    // (7, 9). The point itself is changed.
    EXPECT_EQ(V2MulPointByMatrix(p, V2MatMul(twice, moved, both)), (Point2{7, 9}));
    const Matrix3 noDivisor{{{1, 0, 0}, {0, 1, 0}, {0, 0, 0}}};
    // The divisor is 0 here, so the point is left undivided.
    EXPECT_EQ(V2MulPointByMatrix(p, noDivisor), (Point2{7, 9}));
    const Matrix4 halved{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {2, 2, 2, 2}}};
    // The last column gives the divisor 2, so (2, 4, 6) becomes (1, 2, 3).
    Point3 q{0, 2, 4};
    EXPECT_EQ(V3MulPointByMatrix(q, halved), (Point3{1, 2, 3}));
}

TEST(VectorLibrary, FindsRoots)
{
    const struct
    {
        double a, b, c;
        int count;
        double roots[2];
    } cases[] = {{1, -3, 2, 2, {2, 1}}, {0, 2, -4, 1, {2, 0}}, {1, 0, 1, 0, {0, 0}}, {1, 0, -4, 2, {-2, 2}}};
    for (const auto& [a, b, c, count, expected] : cases) {
        // Filled with 9 to show that a slot without a root is set to 0.
        double roots[2] = {9, 9};
        EXPECT_EQ(quadraticRoots(a, b, c, roots), count);
        EXPECT_EQ(roots[0], expected[0]);
        EXPECT_EQ(roots[1], expected[1]);
    }

    const auto f = [](double x) { return x * x - 2; };
    const auto slope = [](double x) { return 2 * x; };
    EXPECT_NEAR(findroot(0, 2, 1e-12, f, slope), std::sqrt(2), 1e-9);
    findroot(
        0, 2, 1e-12, [](double x) { return x * x + 1; }, slope); // must return, although there is no root
    EXPECT_EQ(RegulaFalsi([](double) { return 3.0; }, 2, 4), 3);

    EXPECT_EQ(gcd(12, 18), 6);
    // A negative argument gives 1, not the common divisor 2.
    EXPECT_EQ(gcd(-4, 6), 1);
    EXPECT_EQ(gcd(0, 7), 7);
}
