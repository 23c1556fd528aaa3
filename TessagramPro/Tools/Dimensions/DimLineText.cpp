/*
 * Composes the texts of dimension lines and places those of baseline dimensions. SetDimLineText
 * has ParseUsersStr split the user's text, puts a marker pair where the value belongs and hands
 * the object to DimLine. CalcBaseDimLineCtrPt reads the size of the text, so it must run after
 * that.
 */
#include "TessagramPro/Tools/Dimensions/DimLineText.h"

#include "BMUtilities/NumberStrings.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"

namespace {

QString WithoutLastBreak(QString text)
{
    if (text.endsWith(u'\r') || text.endsWith(u'\n'))
        text.chop(1);
    return text;
}

QString InUnits(TGPtr<TGDB> db, EUnits unit, double length, int accuracy, bool showUnit)
{
    TGUnitRecord units(unit, accuracy);
    units.SetShowUnits(showUnit || units.IsFractional());
    // RiseToString passes no drawing, so the zeros stay there.
    units.SetRemoveLeadingZeros(db && db->StripLeadingZeros());
    return UnitsToString(units, length, LengthForm::ofTool);
}

} // namespace

void ParseUsersStr(const QString& userString, QString& prefix, QString& suffix, bool& showValue)
{
    // The value stands between the first two markers, and what is between them is dropped. Text
    // without a marker becomes the prefix and hides the value; an empty text shows the value
    // alone. Further markers vanish when the rest is joined.
    const QStringList pieces = userString.split(dimensionMarker);
    showValue = userString.isEmpty() || pieces.size() > 1;
    prefix = WithoutLastBreak(pieces.first());
    suffix = WithoutLastBreak(pieces.mid(2).join(QString()));
}

bool GoodDimString(const QString& userString)
{
    const QStringList pieces = userString.split(dimensionMarker);
    // Only a line break between the first two markers is refused, so text without markers passes.
    return pieces.size() < 2 || !(pieces[1].contains(u'\r') || pieces[1].contains(u'\n'));
}

void XToEngString(TGPtr<TGDB> db, double length, aEngChoice choice, short precision, bool showUnit,
                  QString& text)
{
    // An unknown choice leaves `text` unchanged, whereas XToMetString then falls back on points
    // without a unit.
    if (IsKnown(choice))
        text = InUnits(db, ChoiceToEUnits(choice), length, precision, showUnit);
}

void XToMetString(TGPtr<TGDB> db, double length, aMetChoice choice, short decimals, bool showUnit,
                  QString& text)
{
    text = IsKnown(choice) ? InUnits(db, ChoiceToEUnits(choice), length, decimals, showUnit)
                           : InUnits(db, kTypographicPoints, length, decimals, false);
}

void RiseToString(double rise, bool isDecimal, short decimals, aNbrFracts finest, QString& text)
{
    // Negative decimals become 0 before the cast to unsigned. The fraction loses its inch mark and
    // gets a hyphen, so 4 1/2" would become 4-1/2.
    text = isDecimal ? NumToString(rise, (unsigned long)std::max<short>(decimals, 0))
                     : InUnits(nullptr, kFractionalInches, rise * Inches2Points(1), finest, false)
                           .remove(u'"')
                           .replace(u' ', u'-');
}

void SetDimLineText(TGPtr<TGDB> db, double scale, const QString& userString, TGObject& dimension)
{
    QString prefix, suffix;
    bool showValue = false;
    ParseUsersStr(userString, prefix, suffix, showValue);
    dimension.SetDimText(prefix + (showValue ? QString(2, dimensionMarker) : QString()) + suffix);
    DimLine(db, dimension, scale, LengthForm::ofTool);
}

void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, TGObject& dimension)
{
    const int placement = dimension.TextJustification();
    if (placement == kTextCentered)
        return dimension.SetTextCenterPt(p2);
    // kTextByUser puts the text beyond p2 without a shift up or down, and is then replaced by
    // kTextAbove in the object.
    CalcBaseDimLineCtrPt(p1, p2, placement == kTextByUser ? kTextCentered : placement, dimension);
    if (placement == kTextByUser)
        dimension.SetTextJustification(kTextAbove);
}

void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, int placement, TGObject& dimension)
{
    constexpr double kGap = 3;
    if (placement < kTextAbove || placement > kTextBelow)
        return dimension.SetTextCenterPt(p2);
    const double halfHeight = dimension.TextRect().Height() / 2;
    const double beyond = dimension.TextRect().Width() / 2 + kGap;
    // The two texts of a dual dimension are above each other.
    const double stacked = (placement - kTextCentered) * halfHeight;
    const double down = p1.v <= p2.v ? 1 : -1;

    TGPoint offset;
    // Beside a line to the right, a centered text 40 wide has its center 23 from p2. On a vertical
    // line, rotated text runs on along the line. Horizontal texts stack: with a half height of 6
    // and shifts of −6 and 6, their centers are 9 and 21 below p2, which leaves a gap of 3 and no
    // overlap.
    if (!IsVertical(p1, p2))
        offset = {p2.h < p1.h ? -beyond : beyond, stacked};
    else if (dimension.DimFlag(TGDimensionDataRef::rotatedText))
        offset = {stacked, down * beyond};
    else
        offset = {0, down * (halfHeight + std::abs(stacked) + kGap) + stacked};
    dimension.SetTextCenterPt(p2 + offset);
}

void DimLineToLine(const TGObject& dimension, TGObject& line)
{
    // Copies the ends first, so both arguments may be the same object.
    const auto [p1, p2] = dimension.Line();
    line = NewLineLike(dimension, p1, p2);
}
