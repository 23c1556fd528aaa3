/*
 * Checks the look, size and text of the tips balloons. AllBalloons draws the styles on one sheet
 * at a given zoom, and the first test compares zoom 1 with a stored picture and the other zooms
 * with zoom 1. The remaining tests pin down where a balloon lands beside its point, how it treats
 * the caller's width, and how offsets are written in inches, millimetres and points.
 */
#include "../Sheet.h"
#include "Harness/Pictures.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/NSTipsSpec.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Settings/BaseOffset.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

BaseOffset OnPaper(double points, aFWSizeUnit unit)
{
    BaseOffset offset;
    offset.TheOffset = points;
    offset.ToScale = false;
    offset.SizeUnit = unit;
    return offset;
}

/// Draws every style, on the same pixels at any zoom.
QImage AllBalloons(double zoom)
{
    Sheet sheet({520, 260});
    const StCurrentContext current(&sheet.context);
    // Has to come before the Concat below, since its position is not divided by the zoom. It takes
    // no environment, so it relies on the current context.
    NSTipsSpec(u"Plain"_qs, {460, 210}, kCreamTips).DrawRoundedTips();

    sheet.context.Concat(QTransform::fromScale(zoom, zoom));
    const auto env = TGStrokeworks::Create(&sheet.context, zoom, true, 0.1);
    // Dividing by the zoom cancels the scale of the context: at zoom 4 the point (50, 30) becomes
    // (12.5, 7.5) and lands on pixel (50, 30) again.
    const auto at = [&](double h, double v) { return TGPoint(h, v) / zoom; };
    const auto tips = [&](double h, double v, aTipsColor scheme) {
        return TipsSpec(u"Tip 12"_qs, at(h, v), scheme);
    };
    double width = 0;
    tips(50, 30, kCreamTips).DrawRoundedTips(sheet.env, width);
    tips(150, 30, kBlackTips).DrawRoundedTips(sheet.env, width);
    TipsSpec(u"One"_qs, u"and two"_qs, at(260, 30), kGrayTips).DrawRoundedTipsOld(env.get(), width);
    tips(370, 30, kSnapTips).DrawSnapTipsWindow(env.get());
    tips(20, 90, kYellowTips).DrawTipsWindow(env.get(), true);
    tips(100, 90, kCreamTips).DrawCheckedTipsWindow(env.get(), true);
    tips(260, 70, kGrayTips).DrawArrowTipsWindow(env.get(), true);
    tips(370, 70, kGrayTips).DrawArrowTipsWindow(env.get(), false);
    ShowTipsStr(nullptr, env.get(), u"Above"_qs, at(0, 200));
    ShowTipsBaseOffset(nullptr, &sheet.context, nullptr, OnPaper(90, kSizeInInches), at(100, 200));
    ShowTipsNumber(nullptr, env.get(), 7, at(100, 200), at(290, 200));
    ShowArrowTipsNumber(nullptr, env.get(), 24, at(100, 200), at(320, 200));
    return sheet.image.copy();
}

} // namespace

TEST(Tips, HaveOneSizeAtEveryZoom)
{
    const QImage plain = AllBalloons(1);
    EXPECT_TRUE(MatchesPicture(plain, u"Balloons"_qs));
    for (const double zoom : {0.125, 4.0})
        EXPECT_TRUE(SamePicture(AllBalloons(zoom), plain, u"ZoomedBalloons"_qs)) << zoom;
}

TEST(Tips, KeepTheRunningWidthAndClearOfThePoint)
{
    Sheet sheet({400, 200});
    TipsSpec tips(u"5"_qs, {50, 100}, kBlackTips); // 26 high, and without a shadow
    tips.SetPlace(TipsSpec::kRightOfPoint, TipsSpec::kAbovePoint);
    tips.SetExtraGap(5);
    double width = 200;
    tips.DrawRoundedTips(sheet.env, width);
    // The text is narrower than the 200 passed in, so the width stays; a width of 0 grows to that
    // of the text further down.
    EXPECT_EQ(width, 200);
    EXPECT_EQ(tips.Point(), TGPoint(90.5, 55.5));
    // The width of 200 plus the height of 26 for the round ends gives 226 by 26. Lying on half
    // pixels, it touches 227 by 27, and it stays right of 50 and above 100.
    EXPECT_EQ(sheet.Ink(), QRect(77, 42, 227, 27));

    width = 0;
    tips.DrawRoundedTips(sheet.env, width);
    EXPECT_EQ(width, Platform::Font::Message(18).Width(u"5"_qs));
}

TEST(Tips, ShowSizesOnPaperInTheirUnit)
{
    EXPECT_EQ(BaseOffsetText(nullptr, OnPaper(72, kSizeInInches)), u"1"_qs);
    // 283.5 points are 100.0125 mm, so the text is rounded, while the 2.5 below keeps its decimal.
    EXPECT_EQ(BaseOffsetText(nullptr, OnPaper(283.5, kSizeInMillimetres)), u"100"_qs);
    EXPECT_EQ(BaseOffsetText(nullptr, OnPaper(2.5 * 72 / 25.4, kSizeInMillimetres)), u"2.5"_qs);
    EXPECT_EQ(BaseOffsetText(nullptr, OnPaper(20, kSizeInPoints)), u"20"_qs);
}
