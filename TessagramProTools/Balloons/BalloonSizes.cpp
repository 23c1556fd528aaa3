// Calculates the size of a balloon for its text, and converts sizes to text.

#include "BMUtilities/NumberStrings.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramProTools/Balloons/BalloonRec.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// Returns the first of size, size + step, size + 2 step … that is large enough. Without a step, returns
/// `size`.
double Grown(double size, double step, double needed)
{
    // With a size of 20, a step of 5 and 31 needed, ceil(11 / 5) = 3 steps give 35. A tiny step
    // can make the quotient overflow to infinity, and then the needed size itself is returned.
    if (step <= 0 || size >= needed)
        return size;
    const double steps = std::ceil((needed - size) / step);
    return std::isfinite(steps) ? size + steps * step : needed;
}

/// A single line is above the dividing line, and needs the same space below it.
double HeightOfLines(const BaseBalloon& ball, TGRect text, bool twoLines)
{
    if (!ball.HasALine())
        return text.Height();
    // For a text 12 high and a leading of 4, two lines need 16, and a single line needs 24 + 2 =
    // 26.
    return twoLines ? text.Height() + ball.GetTheLeading() : 2 * text.Height() + ball.GetTheLeading() / 2.0;
}

} // namespace

short BaseBalloon::GetTheLeading() const
{
    if (!HasALine())
        return 0;
    return short(TextClear == kClearanceInPoints ? TextClearPts / 2 : 2 * (TextClear + 1));
}

double BaseBalloon::WithClearance(double size) const
{
    constexpr std::array kFactors{1.0, 1.2, 1.4};
    // Points are added, while the other clearances scale: with the factor 1.2, a size of 20
    // becomes 24. `at` throws if TextClear is neither kClearanceInPoints nor an index of the
    // table.
    return TextClear == kClearanceInPoints ? size + TextClearPts : size * kFactors.at(size_t(TextClear));
}

double BaseBalloon::CalcExtraSize() const
{
    constexpr std::array kLeastBySizeUnit{5.0, 2 * PointsIn(kSizeInMillimetres), 6.0};
    TGObject line(TGObjectType::line);
    SetLineAttr(line);
    // The line object only serves to read the pen size. With kDoubleBall, a pen size of 1 gives 6,
    // which exceeds the least value 5.0, so the result is 3.
    const double byPen = 3 * line.PenSize() * (ColorStyle == kDoubleBall ? 2 : 1);
    return std::max(byPen, kLeastBySizeUnit.at(size_t(SizeUnit))) / 2;
}

TGRect BaseBalloon::ExtraSizeRect(TGRect rect) const
{
    rect.Outset(CalcExtraSize());
    return rect;
}

QString BaseBalloon::BalloonUnitStr() const
{
    constexpr std::array kNames{"Points", "mm", "Inches"};
    return GetLocalizedNSString(QString::fromUtf8(kNames.at(size_t(SizeUnit))));
}

void BaseBalloon::TrimDownStr(QString& number) const
{
    if (SizeUnit != kSizeInInches)
        RemoveTrailingZeros(number);
}

QString BaseBalloon::SizeStr(double points) const
{
    QString number = NumToString(DiaToDisplay(points), 3);
    TrimDownStr(number);
    return number;
}

TGTextAttributes BalloonRec::GetTextAttributes(TGPtr<TGDB> db) const
{
    using Platform::Font;
    const Font font = GetToolTextAttributes(db, CurrentTool()).Font();
    return {font.IsNull() ? Font::Message(font.Size() > 0 ? font.Size() : Font::SystemSize) : font};
}

TGPoint BalloonRec::XXXSize(TGPtr<TGDB> db) const
{
    const Platform::Font font = GetTextAttributes(db).font;
    return {font.Width(XXXStr()), font.LineHeight()};
}

double BalloonRec::BasicBallDia(TGPtr<TGDB> db, double& textWidth) const
{
    const TGPoint size = XXXSize(db);
    textWidth = size.h;
    return Grown(BaseDia(), DiaStep(), size.Length());
}

double BalloonRec::GetBasicRectWidth(TGPtr<TGDB> db) const
{
    return Grown(BaseDia(), DiaStep(), XXXSize(db).h);
}

double BalloonRec::TextDia(TGRect text) const
{
    constexpr double kShareOfDiagonal = 0.9; // no letter reaches into the corners
    // A text of 30 by 40 without a leading has a diagonal of 50, which gives 45 before the
    // clearance.
    return WithClearance(kShareOfDiagonal * std::hypot(text.Width(), text.Height() + GetTheLeading()));
}

double BalloonRec::GetCircleObjRadius(TGPtr<TGDB> db, TGRect text) const
{
    double unused;
    // Starts from the size for XXXStr(), so that a short text doesn't shrink the balloon.
    return Grown(BasicBallDia(db, unused), DiaStep(), TextDia(text)) / 2;
}

double BalloonRec::GetTriangleObjRadius(TGRect text) const
{
    return WithClearance(text.Size().Length() / 2);
}

TGRect BalloonRec::GetRectObjRect(TGRect text, bool twoLines, TGPoint centre) const
{
    constexpr double kTextMargins = 2;
    const double padding = HasALine() || twoLines ? text.Height() / 2 : text.Height();
    // A single line of 42 by 12 without a dividing line gets a width of 40 + 12 = 52 if the
    // clearance factor is 1.
    const double width = WithClearance(text.Width() - kTextMargins) + padding;
    return {centre, width / 2, WithClearance(HeightOfLines(*this, text, twoLines)) / 2};
}

TGRect BalloonRec::GetWideDiamondObjRect(TGRect text, bool twoLines, TGPoint centre) const
{
    const double height = WithClearance(HeightOfLines(*this, text, twoLines));
    // These are half extents, so the box is four heights wide and two high. At the top and bottom
    // edges of the lines, the diamond is still two heights wide.
    return {centre, 2 * height, height};
}
