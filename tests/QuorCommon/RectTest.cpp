/*
 * Checks rectangles with double and with short sides: construction, text and dictionary forms,
 * union and intersection, named points, and changes in place. Four numbers are stored as given,
 * even if left exceeds right, whereas points and QRectF are put in order. A rectangle of zeros
 * doubles as "none yet", which shapes the results of | and &. The short form differs by operation
 * in whether large values are pinned or wrap around.
 */
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGRect.h"

#include <gtest/gtest.h>

#include <QVariantMap>

#include <limits>
#include <sstream>

using ShortRect = TGTRect<short>;

// Copying the bytes must remain a valid copy, which rules out a hand-written copy constructor or
// destructor.
static_assert(std::is_trivially_copyable_v<TGRect> && std::is_trivially_copyable_v<ShortRect>);

TEST(Rect, OrdersItsSidesUnlessGivenAsNumbers)
{
    const TGRect stored(30, 40, 10, 20);
    EXPECT_EQ(stored.top, 40);
    EXPECT_EQ(stored.left, 30);
    EXPECT_EQ(stored.bottom, 20);
    EXPECT_EQ(stored.right, 10);

    const TGRect ordered(10, 20, 30, 40);
    EXPECT_EQ(TGRect(TGPoint(30, 20), TGPoint(10, 40)), ordered);
    // The distances are taken to both sides of the point, whatever their sign: 20 and 10 give 10
    // to 30, 30 and 10 give 20 to 40.
    EXPECT_EQ(TGRect(TGPoint(20, 30), -10, 10), ordered);
    EXPECT_EQ(TGRect(QRectF(30, 40, -20, -20)), ordered);
    EXPECT_EQ(QRectF(ordered), QRectF(10, 20, 20, 20));

    TGRect spanned;
    spanned.Set(TGPoint(20, 20), TGPoint(10, 30), TGPoint(30, 25), TGPoint(15, 40));
    EXPECT_EQ(spanned, ordered);
    // Points at the origin count here, unlike in a union that starts from null.
    spanned.Set(TGPoint(), TGPoint(), TGPoint(5, 5));
    EXPECT_EQ(spanned, TGRect(0, 0, 5, 5));
}

TEST(Rect, ReadsBackWhatItWrites)
{
    const TGRect precise(0.1, -0.2, 1e9 / 3, 4);
    EXPECT_EQ(TGRect(precise.Dictionary()), precise);
    std::stringstream text;
    precise.PutTo(text);
    EXPECT_EQ(TGRect(text), precise);
}

TEST(Rect, NullStandsForNoRectangleYet)
{
    const TGRect null, r(0, 0, 10, 10);
    const double nan = std::numeric_limits<double>::quiet_NaN();
    // Null leaves the other operand unchanged, even in an intersection. Rectangles that touch
    // share a strip of zero width, which is not null; a gap of 1 gives null.
    const struct
    {
        TGRect a, b, together, shared;
    } cases[] = {
        {null, r, r, r},
        {r, null, r, r},
        {r, {10, 0, 20, 10}, {0, 0, 20, 10}, {10, 0, 10, 10}},
        {r, {11, 0, 20, 10}, {0, 0, 20, 10}, null},
        {r, {5, -5, 20, 6}, {0, -5, 20, 10}, {5, 0, 10, 6}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(c.a | c.b, c.together);
        EXPECT_EQ(c.a & c.b, c.shared);
    }
    EXPECT_EQ(TGRect(0, 0, nan, 10) & r, null);
    // The union of null and the origin is all zeros and so again counts as null. The next point
    // therefore starts afresh, and the origin is lost.
    EXPECT_EQ((null | TGPoint(0, 0)) | TGPoint(5, 5), TGRect(5, 5, 5, 5));
}

TEST(Rect, NamesItsPoints)
{
    const TGRect r(0, 0, 20, 10);
    // The selectors run down the columns: i stands for h = i / 3 * 10 and v = i % 3 * 5, so 7 is
    // (20, 5).
    const TGPoint handles[] = {{0, 0},   {0, 5},  {0, 10}, {10, 0}, {10, 5},
                               {10, 10}, {20, 0}, {20, 5}, {20, 10}};
    for (int i = 0; i < 9; ++i)
        EXPECT_EQ(r[TGPointSelector(i)], handles[i]) << i;
    EXPECT_EQ(r[TGPointSelector(9)], TGPoint());
    EXPECT_EQ(r[PointSelector::BottomRight], TGPoint(20, 10));

    const TGPoint corners[] = {{0, 0}, {20, 0}, {20, 10}, {0, 10}};
    for (int i = 0; i < 8; ++i)
        EXPECT_EQ(r.GetPt(i), corners[i % 4]) << i;
    EXPECT_TRUE(r.Contains(r.MidRight()));
    EXPECT_FALSE(r.Contains(TGRect(1, 1, 21, 2)));
}

TEST(Rect, MovesAndChangesSize)
{
    // In the last row the matrix gives h' = 40 - v and v' = h - 10. The sides 20 and 40 become 20
    // and 0, and the result is put in order again.
    const struct
    {
        void (*change)(TGRect&);
        TGRect result;
    } cases[] = {
        {[](TGRect& r) { r.Offset(1, 2); }, {11, 22, 31, 42}},
        {[](TGRect& r) { r -= TGPoint(1, 2); }, {9, 18, 29, 38}},
        {[](TGRect& r) { r.Inset(1, 2); }, {11, 22, 29, 38}},
        {[](TGRect& r) { r.Outset(TGPoint(1, 2)); }, {9, 18, 31, 42}},
        {[](TGRect& r) { r.Scale(2, 0.5); }, {20, 10, 60, 20}},
        {[](TGRect& r) { r /= 10; }, {1, 2, 3, 4}},
        {[](TGRect& r) {
             // The target's height is negative, so v changes its sign and the sides are not
             // reordered: top is -20 and bottom -40.
             r.Map({0, 0, 10, 10}, {0, 0, 20, -10});
         },
         {20, -20, 60, -40}},
        {[](TGRect& r) { r.Transform(TGMatrix3x3(0, 1, -1, 0, 40, -10)); }, {0, 0, 20, 20}},
    };
    for (const auto& c : cases) {
        TGRect r(10, 20, 30, 40);
        c.change(r);
        EXPECT_EQ(r, c.result) << &c - cases;
    }
    TGRect whole(0.5, 0.5, 1.5, 1.5);
    whole.FloorCeil();
    EXPECT_EQ(whole, TGRect(0, 0, 2, 2));
}

TEST(Rect, ShortFormPinsOrWrapsAround)
{
    // Conversion pins to the range of short and cuts off fractions. Rounded() takes halves away
    // from zero and wraps around: 40000 - 65536 = -25536.
    EXPECT_EQ(ShortRect(TGRect(-40000, 1.9, 40000, -1.9)), ShortRect(-32768, 1, 32767, -1));
    EXPECT_EQ(TGRect(2.5, -2.5, 40000, 0).Rounded(), ShortRect(3, -3, -25536, 0));
    ShortRect pinned(1, 2, 3, 20000);
    // The product wraps, 50000 - 65536 = -15536, while *= below pins the same value to 32767.
    EXPECT_EQ(pinned * 2.5, ShortRect(2, 5, 7, -15536));
    pinned *= 2.5;
    EXPECT_EQ(pinned, ShortRect(2, 5, 7, 32767));
    const ShortRect odd(0, 0, 5, 5);
    EXPECT_EQ(odd[TGPointSelector::Middle], TGTPoint<short>(2, 2));
    EXPECT_EQ(odd.MidPt(), TGPoint(2.5, 2.5));
}

TEST(Rect, SectionsHoldWhateverTheOrderOfSides)
{
    ShortRect shared;
    EXPECT_TRUE(SectTRect<short>({0, 0, 10, 10}, {20, 20, 5, 5}, shared));
    EXPECT_EQ(shared, ShortRect(5, 5, 10, 10));
    // The second rectangle spans 11 to 20 and misses the first. The target is then set to null, so
    // no earlier section is left in it.
    EXPECT_FALSE(SectTRect<short>({0, 0, 10, 10}, {20, 20, 11, 5}, shared));
    EXPECT_TRUE(shared.Null());
    EXPECT_TRUE(NaiveSectTRect<double>({10, 0, 0, 10}, {10, 10, 20, 20}));
}

TEST(Rect, EveryOutsideCoordinateIsValidated)
{
    const double nan = std::numeric_limits<double>::quiet_NaN();
    TGRect r(nan, 1, 2e11, 2);
    // The result tells whether something was changed, not whether the rectangle was valid. NaN and
    // 2e11 become 0, and a second call finds nothing to change.
    EXPECT_TRUE(ValidateRect(r));
    EXPECT_EQ(r, TGRect(0, 1, 0, 2));
    EXPECT_FALSE(ValidateRect(r));
}
