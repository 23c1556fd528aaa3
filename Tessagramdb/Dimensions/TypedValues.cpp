/*
 * Evaluates typed expressions by recursive descent, computing values while reading instead of
 * building a tree. The parser's constructor rewrites carpenters' hyphens; then expression(),
 * product(), primary() and literal() call each other down to the numbers, and operands travel back
 * up through EvalPair(). Lengths stay in inches or centimeters and angles in degrees until the
 * functions at the end convert them to points and radians. Errors go through fail(); the Parse
 * functions report them as an empty result, the String functions as 0.
 */
#include "Tessagramdb/Dimensions/TypedValues.h"

#include "BMUtilities/NumberStrings.h"
#include "BMUtilities/SystemExtensions.h"
#include "BMUtilities/TGUnitRecord.h"
#include "BMUtilities/UnitParsing.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGPoint.h"
#include "Tessagramdb/Dimensions/LengthText.h"

#include <QRegularExpression>

#include <cmath>
#include <optional>

namespace {

constexpr double kCentimetresInInch = 2.54;
constexpr QChar kPrime(0x2032);
constexpr QChar kDoublePrime(0x2033);

bool IsDigit(QChar c)
{
    return c >= u'0' && c <= u'9';
}

/// The user's notation for numbers, derived from a formatted sample.
struct Notation
{
    Notation()
    {
        // The sample is long enough for two complete groups and has one decimal, so the decimal
        // separator is the last character but one. Read backwards from there, 12,345,678,901.5
        // gives groups of 3 and 3, and 12,34,56,78,901.5 gives 3 and 2.
        const QString sample = NumToString_(12'345'678'901.5, 1, kGroupThousands);
        qsizetype i = sample.size() - 2;
        decimalSeparator = sample[i];
        const auto takeGroup = [&] {
            int digits = 0;
            while (i > 0 && IsDigit(sample[i - 1])) {
                --i;
                ++digits;
            }
            return digits;
        };
        const int last = takeGroup();
        if (i == 0)
            return;
        groupSize = last;
        groupSeparator = sample[--i];
        secondaryGroupSize = takeGroup();
    }

    QChar decimalSeparator;
    QChar groupSeparator; // null if digits are not grouped
    int groupSize = 0;
    int secondaryGroupSize = 0; // the size of all groups except for the last
};

struct Operand
{
    double value = 0;
    bool hasUnit = false; // a length without a unit is in the unit that the drawing shows
};

// Imperial sizes count in inches and metric ones in centimeters. A base size is already in the
// unit that the drawing builds on and is not converted.
struct LengthUnit
{
    enum System { imperial, metric, base };

    double size; // in inches or centimeters
    System system;
};

constexpr LengthUnit kPoint{1.0 / 72, LengthUnit::imperial};
constexpr LengthUnit kInch{1, LengthUnit::imperial};
constexpr LengthUnit kFoot{12, LengthUnit::imperial};
constexpr LengthUnit kMile{63360, LengthUnit::imperial};

bool operator==(const LengthUnit& a, const LengthUnit& b)
{
    return a.size == b.size && a.system == b.system;
}

/// Converts a number without a unit from the unit that the drawing shows.
void ConvertToDwgUnits(Operand& operand, const TGUnitRecord& units)
{
    // An operand with a unit is already in base units; the flag set below keeps a number from
    // being converted twice. With fractional units, the number stays as typed.
    if (operand.hasUnit || units.IsFractional())
        return;
    if (units.Units() == kTypographicPoints)
        operand.value *= kPoint.size * kCentimetresInInch;
    switch (units.Units()) {
    case kFeet:
        operand.value *= 12;
        break;
    case kMiles:
        operand.value *= 63360;
        break;
    case kMillimetres:
        operand.value /= 10;
        break;
    case kMetres:
        operand.value *= 100;
        break;
    case kKilometres:
        operand.value *= 100'000;
        break;
    default:
        break;
    }
    operand.hasUnit = true;
}

Operand EvalPair(Operand left, QChar operation, Operand right, const TGUnitRecord& units, short kind)
{
    // Sums need both sides in the same unit, while a factor may be a plain number. With meters
    // shown, 1 + 50 cm is 100 + 50 = 150 cm, but 2*3 stays 6 and becomes 600 cm at the end;
    // converting each factor would give 200*300.
    if (kind == kTypedLength && (operation == u'+' || operation == u'-')) {
        ConvertToDwgUnits(left, units);
        ConvertToDwgUnits(right, units);
    }
    const bool hasUnit = kind != kTypedLength || left.hasUnit || right.hasUnit;
    switch (operation.unicode()) {
    case '+':
        return {left.value + right.value, hasUnit};
    case '-':
        return {left.value - right.value, hasUnit};
    case '*':
        return {left.value * right.value, hasUnit};
    default:
        return {left.value / right.value, hasUnit};
    }
}

/// Returns a direction in [0, 360]. Multiples of full turns become 360.
double NormalDegrees(double degrees)
{
    if (degrees >= 0 && degrees <= 360)
        return degrees;
    const double rest = std::fmod(degrees, 360);
    // The remainder alone can't tell 0 from a full turn, so the sign decides: 720 becomes 360, but
    // -360 becomes 0. Other values wrap as usual: 450 gives 90 and -90 gives 270.
    if (rest == 0)
        return degrees > 0 ? 360 : 0;
    return rest < 0 ? rest + 360 : rest;
}

/// In feet and inches, the marks can be left out: 3-4 1/4 is 3'-4 1/4". The hyphen is a minus if there are
/// spaces around it, in a product, and before a fraction alone or more inches than a foot has.
QString WithFootMarks(QString text)
{
    // The \K keeps the feet out of the match, so that just the hyphen is replaced. Inches from 0
    // to 11 must follow: 3-4 becomes 3'-4, while 3-12, 3-4*2 and 3-1/2 remain. The lookbehind
    // skips a number that itself follows a foot mark: in 2'-3-4, the 3 is inches, not feet.
    static const QRegularExpression hyphenAfterFeet(
        uR"((?:^|(?<!['′])[-+(])\s*\d+\K-(?=(?:\d|1[01])(?:[.,]\d+|\s+\d+/\d+)?\s*["″]?\s*(?:$|[-+)])))"_qs);
    return text.replace(hyphenAfterFeet, u"'-"_qs);
}

/// Parses a text from left to right. After an error, the position is at the end, so that nothing more is
/// read.
class ExpressionParser
{
public:
    ExpressionParser(const QString& text, const TGUnitRecord& units, short kind, bool absolute)
        : mText(WithPlainSigns(text)), mUnits(units), mKind(kind), mAbsolute(absolute)
    {
        // Mixed inches are recognized whatever the drawing shows, since an inch mark must follow
        // them. Feet without a mark are assumed just for feet and inches; in other units, 3-4 is a
        // difference.
        if (kind == kTypedLength)
            mText = WithMixedInches(mText);
        if (kind == kTypedLength && units.Units() == kFeetAndInches)
            mText = WithFootMarks(mText);
    }

    /// Returns nothing if any part of the text can't be read.
    std::optional<double> Evaluate()
    {
        Operand result = expression();
        skipWhitespace();
        // Text that is left over, as in 5 abc, is an error. The position alone is not enough,
        // because fail() also moves it to the end.
        if (!mOK || mPosition < mText.size())
            return {};
        if (mKind == kTypedLength)
            ConvertToDwgUnits(result, mUnits);
        return result.value;
    }

private:
    // Characters

    /// Returns a null character at the end.
    QChar current() const { return characterAt(mPosition); }
    QChar characterAt(qsizetype position) const
    {
        return position < mText.size() ? mText[position] : QChar();
    }
    bool skipWhitespace()
    {
        const qsizetype start = mPosition;
        mPosition = afterWhitespace(mPosition);
        return mPosition > start;
    }
    qsizetype afterWhitespace(qsizetype position) const
    {
        while (position < mText.size() && mText[position].isSpace())
            ++position;
        return position;
    }
    bool take(QChar c)
    {
        if (current() != c)
            return false;
        ++mPosition;
        return true;
    }
    bool takeLetter(QChar capital)
    {
        if (current().toUpper() != capital)
            return false;
        ++mPosition;
        return true;
    }
    /// Returns the operator, or a null character if there is none.
    QChar takeOneOf(QStringView operators)
    {
        skipWhitespace();
        const QChar c = current();
        if (c.isNull() || !operators.contains(c))
            return {};
        ++mPosition;
        return c;
    }
    // Callers can return the 0 as their value and go on: at the end of the text nothing matches,
    // so loops stop, and Evaluate() discards the result.
    double fail()
    {
        mOK = false;
        mPosition = mText.size();
        return 0;
    }

    // Grammar

    Operand expression()
    {
        Operand result = product();
        for (QChar operation; !(operation = takeOneOf(u"+-")).isNull();)
            result = EvalPair(result, operation, product(), mUnits, mKind);
        return result;
    }

    Operand product()
    {
        Operand result = primary();
        for (QChar operation; !(operation = takeOneOf(u"*/")).isNull();) {
            const Operand right = primary();
            if (operation == u'/' && right.value == 0)
                return {fail()};
            result = EvalPair(result, operation, right, mUnits, mKind);
        }
        return result;
    }

    Operand primary()
    {
        // Signs in a row cancel in pairs: --5 is 5. The sign applies to the whole literal, so
        // -5'-6" is minus 66 inches, not minus 60 plus 6.
        bool negative = false;
        for (QChar sign; !(sign = takeOneOf(u"+-")).isNull();)
            negative ^= sign == u'-';

        Operand result = take(u'(') ? parenthesis() : literal();
        if (negative)
            result.value = -result.value;
        return result;
    }

    Operand parenthesis()
    {
        // Each nested parenthesis adds several calls to the stack, so the depth is limited before
        // a long row of them can exhaust it.
        constexpr int kDeepest = 128;

        if (++mDepth > kDeepest)
            return {fail()};
        const Operand result = expression();
        skipWhitespace();
        if (!take(u')'))
            return {fail()};
        --mDepth;
        return result;
    }

    Operand literal()
    {
        switch (mKind) {
        case kTypedAngle:
            return {angle(), true};
        case kTypedLength:
            return length();
        default:
            return {numberLiteral(), true};
        }
    }

    // Numbers

    bool matchesSeparator(QChar separator) const
    {
        return !separator.isNull() && mPosition < mText.size() && mText[mPosition] == separator;
    }

    bool startsNumber() const { return IsDigit(current()) || matchesSeparator(mNotation.decimalSeparator); }

    /// Whether digits and a slash follow.
    bool startsFraction(qsizetype position) const
    {
        const qsizetype start = position;
        while (IsDigit(characterAt(position)))
            ++position;
        return position > start && characterAt(afterWhitespace(position)) == u'/';
    }

    /// If the group separator is a space: whether it ends this number instead of separating a group.
    bool separatorEndsNumber() const
    {
        if (!mNotation.groupSeparator.isSpace())
            return false;
        // In an angle, 12 30 is degrees and minutes, so a space does not group digits there.
        if (mKind == kTypedAngle)
            return true;
        // In a length, the space in 1 234 groups digits, but the one in 5 mm precedes a unit and
        // the one in 5 1/2 precedes a fraction.
        return mKind == kTypedLength &&
               (!IsDigit(characterAt(mPosition + 1)) || startsFraction(mPosition + 1));
    }

    double numberLiteral()
    {
        QByteArray plain;
        int digits = 0;
        // Counts the digits since the last group separator. Decimals are left out, so that the
        // test of the last group still works after them.
        int groupDigits = 0;
        bool grouped = false;
        bool decimal = false;
        const auto lastGroupIsWhole = [&] { return !grouped || groupDigits == mNotation.groupSize; };

        for (; mPosition < mText.size(); ++mPosition) {
            if (IsDigit(current())) {
                plain += char(current().unicode());
                ++digits;
                groupDigits += !decimal;
            } else if (mKind != kTypedInteger && matchesSeparator(mNotation.decimalSeparator)) {
                if (decimal || !lastGroupIsWhole())
                    return fail();
                plain += '.';
                decimal = true;
            } else if (matchesSeparator(mNotation.groupSeparator)) {
                if (separatorEndsNumber())
                    break;
                const int most = mNotation.secondaryGroupSize;
                // The first group may be shorter but not empty; those in the middle have the
                // secondary size. With groups of three, 1,234,567 passes, while 1234,567 and ,234
                // fail.
                const bool groupFits = grouped ? groupDigits == most : groupDigits > 0 && groupDigits <= most;
                // A group of zeros at the start is not a number of thousands: the separator must be the
                // decimal separator of another locale.
                const bool isOnlyZeros = !grouped && plain.count('0') == plain.size();
                // With commas as group separators, 0,500 is refused here instead of being read as
                // 500.
                if (decimal || !groupFits || isOnlyZeros)
                    return fail();
                grouped = true;
                groupDigits = 0;
            } else {
                break;
            }
        }
        const double value = plain.toDouble();
        // Refuses a separator without digits, a last group that is too short, as in 1,23, and a
        // number so long that it overflows to infinity.
        return digits > 0 && lastGroupIsWhole() && std::isfinite(value) ? value : fail();
    }

    // Lengths

    /// Reads a number, a fraction, or a number and a fraction.
    double lengthAmount()
    {
        double whole = 0;
        double number = numberLiteral();
        // In 5 1/2, the 5 becomes the whole part and the 1 the numerator, which gives 5 + 1/2 =
        // 5.5. In 1/2 alone, the first number is the numerator.
        const bool mixed = skipWhitespace() && startsFraction(mPosition);
        if (mixed) {
            whole = number;
            number = numberLiteral();
            skipWhitespace();
        }
        // The position of the slash is kept, so that product() finds it again if no number
        // follows: 6/(1+1) is a division. After a mixed number, as in 5 1/(2), that is an error.
        const qsizetype slash = mPosition;
        if (!take(u'/'))
            return number;
        skipWhitespace();
        if (!startsNumber()) {
            mPosition = slash; // a division
            return mixed ? fail() : number;
        }
        const double denominator = numberLiteral();
        return denominator == 0 ? fail() : whole + number / denominator;
    }

    std::optional<LengthUnit> lengthUnit()
    {
        skipWhitespace();
        if (take(u'"') || take(kDoublePrime))
            return kInch;
        if (take(u'\'') || take(kPrime))
            return kFoot;
        if (take(u'M'))
            return kMile;
        if (take(u'm'))
            return LengthUnit{take(u'm') ? 0.1 : 100, LengthUnit::metric};
        if (take(u'c')) {
            take(u'm');
            return LengthUnit{1, LengthUnit::metric};
        }
        if (take(u'k')) {
            take(u'm');
            return LengthUnit{100'000, LengthUnit::metric};
        }
        if (take(u'p')) {
            if (take(u't'))
                return kPoint;
            take(u'x');
            // In drawings that show points, p and px are points; elsewhere they are one base unit,
            // an inch or a centimeter.
            return mUnits.Units() == kTypographicPoints ? kPoint : LengthUnit{1, LengthUnit::base};
        }
        return {};
    }

    double lengthInBaseUnits(double amount, LengthUnit unit) const
    {
        // With centimeters as the base, 1 foot is 12 * 2.54 = 30.48. With inches, 25.4 mm is 2.54
        // cm and so 1 inch.
        const double value = amount * unit.size;
        if (unit.system == LengthUnit::imperial && !mUnits.IsInches())
            return value * kCentimetresInInch;
        if (unit.system == LengthUnit::metric && mUnits.IsInches())
            return value / kCentimetresInInch;
        return value;
    }

    Operand length()
    {
        const double amount = lengthAmount();
        std::optional<LengthUnit> unit = lengthUnit();
        if (!unit)
            return {amount, false};

        double total = lengthInBaseUnits(amount, *unit);
        // Smaller parts may follow feet and miles: with inches as the base, 5'-6 1/2" is 60 + 6.5
        // = 66.5. Each part must have a smaller unit than the one before, and one without a unit
        // is in inches, which end the loop.
        while (unit == kFoot || unit == kMile) {
            // The hyphen joins feet and inches if it directly follows the mark. In 5' - 6, the
            // space comes first, so the loop ends and expression() reads a minus.
            const bool hyphen = unit == kFoot && take(u'-');
            skipWhitespace();
            if (!startsNumber()) {
                if (hyphen)
                    return {fail()};
                break;
            }
            const double part = lengthAmount();
            const LengthUnit partUnit = lengthUnit().value_or(kInch);
            if (partUnit != kInch && !(unit == kMile && partUnit == kFoot))
                return {fail()};
            total += lengthInBaseUnits(part, partUnit);
            unit = partUnit;
        }
        return {std::isfinite(total) ? total : fail(), true};
    }

    // Angles

    double north() const
    {
        return mUnits.AngleUnits() == kPlainAngle ? 90 : RadToDeg(mUnits.ReferenceAngle());
    }

    double convertedAngle(double value, EAUnits units)
    {
        switch (units) {
        case kPlainAngle:
        case kBearing:
            return value;
        case kAzimuth:
            // An azimuth grows clockwise from north: 30 is 60 degrees, and 135 is -45, normalized
            // to 315. A difference has no starting direction, so it just changes its sign.
            return mAbsolute ? NormalDegrees(90 - value) : -value;
        case kGrads:
            return value * 0.9;
        default:
            return fail();
        }
    }

    double angle()
    {
        skipWhitespace();
        if (takeLetter(u'E'))
            return NormalDegrees(north() + 270);
        if (takeLetter(u'W'))
            return NormalDegrees(north() + 90);
        if (takeLetter(u'N'))
            return bearing(true);
        if (takeLetter(u'S'))
            return bearing(false);

        EAUnits units = mUnits.AngleUnits();
        QChar sign;
        // The letter overrides the drawing's notation for this one angle. A sign after it is read
        // here, since primary() looks for signs before the literal.
        if (takeLetter(u'A')) {
            units = kAzimuth;
            sign = takeOneOf(u"+-");
        } else if (takeLetter(u'C')) {
            units = kPlainAngle;
            sign = takeOneOf(u"+-");
        } else if (takeLetter(u'G')) {
            units = kGrads;
            sign = takeOneOf(u"+-");
        }
        const double degrees = degreesMinutesSeconds(units != kGrads);
        return convertedAngle(sign == u'-' ? -degrees : degrees, units);
    }

    /// Reads what follows "N" or "S".
    double bearing(bool fromNorth)
    {
        const QChar sign = takeOneOf(u"+-");
        skipWhitespace();
        double degrees = sign.isNull() && !startsNumber() ? 0 : degreesMinutesSeconds(true);
        if (sign == u'-')
            degrees = -degrees;

        skipWhitespace();
        // The angle turns from north or south toward the letter that follows. With north at 90, N
        // 30 E is 90 - 30 = 60 and S 30 E is 270 + 30 = 300.
        const double start = fromNorth ? north() : north() + 180;
        if (takeLetter(u'E'))
            return NormalDegrees(fromNorth ? start - degrees : start + degrees);
        if (takeLetter(u'W'))
            return NormalDegrees(fromNorth ? start + degrees : start - degrees);
        return degrees == 0 ? NormalDegrees(start) : convertedAngle(degrees, kPlainAngle);
    }

    /// Returns 0 for a degree mark, 1 for minutes and 2 for seconds.
    std::optional<int> takeAngleMark()
    {
        if (take(u'°'))
            return 0;
        if (take(u'\'') || take(kPrime))
            return 1;
        if (take(u'"') || take(kDoublePrime))
            return 2;
        return {};
    }

    /// Reads up to three numbers. Their marks, or else their order, tell what they are.
    double degreesMinutesSeconds(bool severalParts)
    {
        constexpr double kPartsOfDegree[] = {1, 60, 3600};

        skipWhitespace();
        if (!startsNumber())
            return fail();
        double degrees = 0;
        // 12°30' is 12 + 30/60 = 12.5, and 12 30 36 is 12.51. A number without a mark takes the
        // next smaller part. A mark may skip parts, so 30' alone is 0.5, but it can't go back to a
        // larger one.
        for (int expected = 0; expected < 3 && startsNumber();) {
            const double number = numberLiteral();
            const bool blankFollows = skipWhitespace();
            const std::optional<int> mark = takeAngleMark();
            const int part = mark.value_or(expected);
            if (part < expected || (part > 0 && number > 60))
                return fail();
            degrees += number / kPartsOfDegree[part];
            expected = part + 1;

            skipWhitespace();
            const bool parted = mark || blankFollows;
            // Another part is read just if a mark or a space separates it and this number is
            // whole: no minutes can follow 12.5.
            if (!severalParts || !parted || number != std::floor(number))
                break;
        }
        return std::isfinite(degrees) ? degrees : fail();
    }

    const Notation mNotation;
    QString mText;
    const TGUnitRecord& mUnits;
    const short mKind;
    const bool mAbsolute;

    qsizetype mPosition = 0;
    int mDepth = 0;
    bool mOK = true;
};

double Evaluated(const QString& text, const TGUnitRecord& units, TGTypedKind kind, bool absolute = true)
{
    double value = 0;
    EvaluateString(text, value, units, kind, absolute);
    return value;
}

std::optional<double> Finite(std::optional<double> value)
{
    return value && std::isfinite(*value) ? value : std::nullopt;
}

std::optional<double> ParseDegreesAsRadians(const QString& text, const TGUnitRecord& units, bool absolute)
{
    const std::optional<double> degrees = ExpressionParser(text, units, kTypedAngle, absolute).Evaluate();
    return degrees ? Finite(DegToRad(*degrees)) : std::nullopt;
}

double LengthInPoints(double baseUnits, const TGUnitRecord& units)
{
    return baseUnits * units.UnitLength() / (units.Scale() != 0 ? units.Scale() : 1);
}

} // namespace

QString WithMixedInches(QString text)
{
    // The hyphen must follow a whole number that starts the text or comes after a sign, an opening
    // parenthesis or a foot mark. In 2*5-1/2", that number is a factor, so the minus remains.
    static const QRegularExpression hyphenInInches(
        uR"((?:^|[-+('′])\s*[1-9]\d*\K-(?=(\d+)/(\d+)\s*["″]\s*(?:$|[-+)])))"_qs);
    const QString typed = text;
    // The matches refer to the unchanged copy, and one character replaces one, so their positions
    // stay valid in the text.
    for (auto hyphens = hyphenInInches.globalMatch(typed); hyphens.hasNext();) {
        const QRegularExpressionMatch hyphen = hyphens.next();
        // Just a proper fraction can belong to a mixed number: 5-1/2" changes, but 5-3/2" remains
        // a subtraction.
        if (hyphen.captured(1).toInt() < hyphen.captured(2).toInt())
            text[hyphen.capturedStart()] = u' ';
    }
    return text;
}

void EvaluateString(const QString& text, double& value, const TGUnitRecord& units, short kind, bool absolute)
{
    value = 0;
    if (kind < kTypedAngle || kind > kTypedNumber)
        return;
    // Unreadable text gives 0 without a sound. The beep is for results that are not finite, such
    // as an overflowing product.
    const double result = ExpressionParser(text, units, kind, absolute).Evaluate().value_or(0);
    if (std::isfinite(result))
        value = result;
    else
        BMU::TGSysBeep(1);
}

double StringToUnits(const QString& text, const TGUnitRecord& units)
{
    return LengthInPoints(Evaluated(text, units, kTypedLength), units);
}

double StringToAngle(const QString& text, const TGUnitRecord& units)
{
    return DegToRad(Evaluated(text, units, kTypedAngle));
}

double StringToNumber(const QString& text, const TGUnitRecord& units)
{
    return Evaluated(text, units, kTypedNumber);
}

double StringToDeltaAngle(const QString& text, const TGUnitRecord& units)
{
    // As a difference, an azimuth of 30 becomes -30 degrees, not the direction 60.
    return DegToRad(Evaluated(text, units, kTypedAngle, false));
}

std::optional<double> ParseUnits(const QString& text, const TGUnitRecord& units)
{
    const std::optional<double> length = ExpressionParser(text, units, kTypedLength, true).Evaluate();
    // NaN stands for unreadable text. Comparisons with it are false, so the one test below refuses
    // errors, infinities and lengths that are too large.
    const double points = length ? LengthInPoints(*length, units) : NAN;
    return std::abs(points) <= kMaxCoordinate ? std::optional(points) : std::nullopt;
}

std::optional<double> ParseAngle(const QString& text, const TGUnitRecord& units)
{
    return ParseDegreesAsRadians(text, units, true);
}

std::optional<double> ParseDeltaAngle(const QString& text, const TGUnitRecord& units)
{
    return ParseDegreesAsRadians(text, units, false);
}

std::optional<double> ParseNumber(const QString& text, const TGUnitRecord& units)
{
    return Finite(ExpressionParser(text, units, kTypedNumber, true).Evaluate());
}

QString LengthInOwnNotation(const QString& text)
{
    const TGUnitRecord units;
    if (ParseUnits(text, units))
        return text;
    QString exchanged = text;
    // Both characters are exchanged in one pass, so 1.234,5 becomes 1,234.5. If the user's decimal
    // separator is a point, 2,5 cm can't be read and becomes 2.5 cm, while 1,234 cm can be read
    // and has been returned above.
    for (QChar& c : exchanged)
        c = c == u'.' ? u',' : c == u',' ? u'.' : c;
    return ParseUnits(exchanged, units) ? exchanged : text;
}
