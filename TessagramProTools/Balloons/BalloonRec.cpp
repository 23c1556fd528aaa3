/*
 * Moves a balloon's text and look between the record and SettingKeys, builds the strings that the
 * balloon shows, and decides when two looks count as the same favorite. BalloonRec::Keys hands
 * each half to its own Keys. These serve for reading and writing alike, so values from a file are
 * corrected after the key calls in the same function. The lines of text are not stored but
 * assembled from prefix, number and suffix on each call.
 */
#include "TessagramProTools/Balloons/BalloonRec.h"

#include "Platform/Text/TextAttributes.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

BalloonRec gBalloon;

namespace {

// The carriage return goes between two texts that both have characters, so an empty one leaves no
// blank line: "A" and "" give "A".
QString Joined(const QString& first, const QString& second)
{
    return first.isEmpty() || second.isEmpty() ? QString(first + second) : QString(first + u'\r' + second);
}

/// Mode and number are only valid together: a letter must match the case of its mode.
void CounterKeys(SettingKeys& key, int line, aNumMode& mode, short& number)
{
    const std::pair before(mode, number);
    key(u"NumMode%1"_qs.arg(line), mode, kNotNumbered, kLowerCaseLetters);
    key(u"NumIndex%1"_qs.arg(line), number);
    // A stored number may not be a letter of the stored mode. With kUpperCaseLetters and 98, which
    // is 'b', the number is above 'Z', so mode and number both return to what they were before the
    // two calls.
    if ((mode == kUpperCaseLetters && (number < 'A' || number > 'Z')) ||
        (mode == kLowerCaseLetters && (number < 'a' || number > 'z')))
        std::tie(mode, number) = before;
}

} // namespace

void BaseBallText::Keys(SettingKeys& key)
{
    key("PrefixStr1", PrefixStr1);
    key("PrefixStr2", PrefixStr2);
    key("SuffixStr1", SuffixStr1);
    key("SuffixStr2", SuffixStr2);
    CounterKeys(key, 1, NumMode1, NumIndex1);
    CounterKeys(key, 2, NumMode2, NumIndex2);
    key("NoteStr1", NoteStr1);
    key("NoteStr2", NoteStr2);
}

QString BaseBallText::Line1() const
{
    QString line;
    AssembleStr(line, NumMode1, PrefixStr1, SuffixStr1, NumIndex1);
    return line;
}

QString BaseBallText::Line2() const
{
    QString line;
    AssembleStr(line, NumMode2, PrefixStr2, SuffixStr2, NumIndex2);
    return line;
}

void BaseBallText::GetBallStr(QString& text, bool& twoLines) const
{
    // Tests the assembled lines, as Joined does, so twoLines is true when Joined puts its carriage
    // return between them.
    twoLines = !Line1().isEmpty() && !Line2().isEmpty();
    text = Joined(Line1(), Line2());
    if (text.isEmpty())
        text = u" "_qs;
}

QString BaseBallText::NoteStr() const
{
    return Joined(NoteStr1, NoteStr2);
}

void BaseBallText::AdvanceNumbers()
{
    AdvanceIndex(NumMode1, NumIndex1);
    AdvanceIndex(NumMode2, NumIndex2);
}

namespace {

/// Files may contain 10 mm as 28.3464 points. Each balloon would then end slightly beside the millimeter.
double WithoutRounding(double points, aFWSizeUnit unit)
{
    constexpr double kFinest = 0.001, kRounding = 0.0001;
    // Compares in the size's own unit. 28.3464 points are about 9.99998 mm, within 0.0001 of
    // 10.000, so exactly 10 mm is returned. 9.9996 mm is 0.0004 from the nearest thousandth and
    // stays as it is.
    const double size = points / PointsIn(unit), meant = std::round(size / kFinest) * kFinest;
    return std::abs(size - meant) < kRounding ? meant * PointsIn(unit) : points;
}

} // namespace

void BaseBalloon::Keys(SettingKeys& key)
{
    key("BalloonStyle", BalloonStyle, kNoBall, kHexagonBall);
    key("ColorStyle", ColorStyle, kFilledBall, kDoubleBall);
    key("BallShadow", BallShadow, kNoBallShadow, kSoftBallShadow);
    key("BallShading", BallShading, kFlatShading, kRoundShading);
    key("FillColor", FillColor);
    key("PenColor", PenColor);
    key("BlackTextColorChoice", BlackTextColorChoice);
    key("WhiteTextColorChoice", WhiteTextColorChoice);
    key("ClrPickerView", ClrPickerView, kForBlackText, kForWhiteText);
    key("UseLineStyle", UseLineStyle);
    key("BallLineStyle", BallLineStyle, kNormalBallLine, kBorderBallLine);
    key("ShapeHasLine", ShapeHasLine);
    key("TextClear", TextClear, kNoClearance, kClearanceInPoints);
    key("TextClearPts", TextClearPts, 0, kMostClearance);
    key("BalloonSize", BalloonSize, 1, kMostCharacters);
    key("MinDia", MinDia, 0, kLargestSize);
    key("DiaIncrement", DiaIncrement, 0, kLargestSize);
    // The loop below has to follow this call, or it would round in the unit that the record had
    // before reading.
    key("SizeUnit", SizeUnit);
    key("LeaderType", LeaderType, kStraightLeader, kNoLeader);
    key("SmoothLeader", SmoothLeader);
    if (key.IsReading())
        for (double* const size : {&MinDia, &DiaIncrement})
            *size = WithoutRounding(*size, SizeUnit);
}

bool BaseBalloon::UsesCircleObjRadius() const
{
    return BalloonStyle == kCircleBall || BalloonStyle == kSquareBall || BalloonStyle == kDiamondBall ||
           BalloonStyle == kHexagonBall;
}

bool BaseBalloon::UsesRectObjRect() const
{
    return UsesBasicRectObjRect() || BalloonStyle == kCapsuleBall || BalloonStyle == kSoftRectangleBall;
}

bool BaseBalloon::UsesTriangleObjRadius() const
{
    // Relies on the triangle styles being consecutive in the enumeration, from 9 to 12.
    return BalloonStyle >= kTriangleUpBall && BalloonStyle <= kTriangleDownBall;
}

void BalloonRec::Keys(SettingKeys& key)
{
    key("Txt", Txt());
    key("Ball", Ball());
}

bool SameBalloon(const BaseBalloon& a, const BaseBalloon& b)
{
    const auto look = [](const BaseBalloon& ball) {
        return std::tuple(ball.BalloonStyle, ball.ColorStyle, ball.BallShadow, ball.BallShading,
                          ball.FillColor, ball.PenColor, ball.UseLineStyle, ball.ShapeHasLine,
                          ball.LeaderType);
    };
    // The line style counts if it is used, and smoothness if there is a shoulder. Testing a is
    // enough, because the looks are equal by then and include UseLineStyle and LeaderType.
    return look(a) == look(b) && (!a.UseLineStyle || a.BallLineStyle == b.BallLineStyle) &&
           (!HasShoulder(a.LeaderType) || a.SmoothLeader == b.SmoothLeader);
}
