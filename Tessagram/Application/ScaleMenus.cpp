/*
 * Builds the texts of the scale menus and turns such texts back into numbers. copyScaleMenu()
 * joins lists made from a pattern and its values, for inches or metric units. In the other
 * direction, splitScaleString() cuts a text into its two lengths and scaleMenuStringToScale()
 * divides them. Searches compare through TextMeansScale(), which parses each menu text anew, so a
 * new entry can only be found if that parser can read it.
 */
#include "Tessagram/Application/ScaleMenus.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Kitextras/Strings.h"
#include "Tessagramdb/Dimensions/TypedValues.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>

namespace {

/// Inserts each of the comma-separated values into the pattern.
QStringList Scales(const char* pattern, const char* values)
{
    QStringList texts;
    for (const QString& value : QString::fromUtf8(values).split(u','))
        texts.append(QString::fromUtf8(pattern).arg(value));
    return texts;
}

QStringList Reductions(const char* values)
{
    return Scales("1 : %1", values);
}

QStringList Enlargements()
{
    return Scales("%1 : 1", "10,5,2");
}

QStringList InchToFeet(const char* values)
{
    return Scales("1\" = %1'", values);
}

} // namespace

QStringList copyScaleMenu(int kind, const TGUnitRecord& units)
{
    const bool isEnglish = units.IsInches();
    switch (kind) {
    case kArchitecturalScales:
        // The lists run from small numbers to large ones: 10 : 1 is 0.1, 1 1/2" = 1' is 12 / 1.5 =
        // 8, and 1/32" = 1' is 384.
        return Enlargements() +
               (isEnglish ? Reductions("1") +
                                Scales("%1\" = 1'", "6,3,1 1/2,1,3/4,1/2,3/8,1/4,3/16,1/8,3/32,1/16,1/32")
                          : Reductions("1,2,5,10,20,25,50,100,200,250,500,1000"));
    case kEngineeringScales:
        return Enlargements() + (isEnglish ? Reductions("1,2,4,8") + InchToFeet("1,2,5,10,20,30,40,50,60,100")
                                           : Reductions("1,2,5,10,20,50,100,200,500,1000"));
    case kLandscapeScales:
        return isEnglish ? Reductions("1") + InchToFeet("4,8,10,16,20,30,40,50,100,200,500")
                         : Reductions("1,50,100,200,250,500,1000,1250,2000,2500,5000,10000");
    default:
        return Enlargements() + Reductions("1,2,4,5,10,20,25,50,100,200,500,1000");
    }
}

QString FindScaleMenuWithScale(const QStringList& menu, double scale)
{
    const auto found =
        std::ranges::find_if(menu, [=](const QString& text) { return TextMeansScale(text, scale); });
    return found != menu.end() ? *found : QString();
}

QString FindScaleMenuItemWithScale(const TGUnitRecord& units)
{
    return FindScaleMenuWithScale(copyScaleMenu(kArchitecturalScales, units), units.Scale());
}

void splitScaleString(const QString& text, QString& numerator, QString& denominator)
{
    static const QRegularExpression separator(u"[:=]"_qs);
    const qsizetype place = text.indexOf(separator);
    // Without a separator, place is -1 and both calls below pass the whole text, which is then
    // ignored.
    const auto side = [&](const QString& part) {
        return place < 0 ? u"1"_qs : StringBySubstitutingASCIIForUnicodeFractions(part).trimmed();
    };
    // The length on paper is on the left and becomes the divisor: 1/4" = 1' gives 12 / 0.25 = 48.
    denominator = side(text.left(place));
    numerator = side(text.mid(place + 1));
}

double scaleMenuStringToScale(const QString& text)
{
    QString numerator, denominator;
    splitScaleString(text, numerator, denominator);
    // Bare numbers are in centimeters beside a metric length, otherwise in inches, whatever the locale.
    static const QRegularExpression metric(u"[ckm]"_qs);
    const TGUnitRecord units(text.contains(metric) ? kCentimetres : kFeetAndInches, 0);
    // A side that reads as 0 counts as one unit, which also keeps zero out of the division below.
    const auto lengthOf = [&](const QString& side) {
        const double length = StringToUnits(side, units);
        return length != 0 ? length : StringToUnits(u"1"_qs, units);
    };
    const double scale = lengthOf(numerator) / lengthOf(denominator);
    // The negated comparison also catches NaN, which a test for scale <= 0 would let through.
    if (!(scale > 0) || !std::isfinite(scale))
        return 1;
    // Converting both sides to units can turn 1 : 50 into 49.99999999999999.
    constexpr int kDigits = 14;
    return QString::number(scale, 'g', kDigits).toDouble();
}

bool TextMeansScale(const QString& text, double scale)
{
    constexpr double kRelativeTolerance = 1e-8;
    // The tolerance grows with the scale: at 50, a difference of 0.0000005 still passes. A scale
    // of 0 or less matches nothing, since the parsed number is positive.
    return std::abs(scaleMenuStringToScale(text) - scale) <= kRelativeTolerance * scale;
}
