/*
 * Turns the geometry of a dimension into its text, and places that text on, beside or beyond the
 * line or arc. DimLine and DimArc format the measured value together with the parts of the old
 * text, resize the text rectangle and then place it, because the placement depends on the size.
 * FollowDimLine and SetDimArcBetween serve dimensions whose geometry has changed, and consult a
 * global flag, set by StKeptNumbers, that leaves the numbers alone. The old text is input as well:
 * its form, a typed value, a minus sign or a running length are read before it is replaced.
 */
#include "Tessagramdb/Dimensions/DimensionLayout.h"

#include "Kitextras/Strings.h"
#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Drawing/DrawDimText.h"
#include "Tessagramdb/Drawing/MeasureEnv.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

namespace {

// The angle is in radians. As v grows downward, an angle of -π/2 leads up: with a distance of 7,
// the result is (0, -7). A negative distance leads the opposite way.
TGPoint Toward(double angle, double distance)
{
    return TGPoint(std::cos(angle), std::sin(angle)) * distance;
}

// The text

TGPoint TextSize(const TGDimensionDataRef& dimension)
{
    TGStrokeworks* const env = GetMeasureEnv();
    const StGraphicsState state(env);
    const Platform::Font font =
        dimension.TextFont().WithTraits(quint32(dimension.TextTraits())).WithSize(dimension.TextSize());
    env->SetTextFont(font);
    const bool stacked = dimension.DimFlag(TGDimensionDataRef::horizontalFractionBar);
    const auto measure = [&](const QString& text) { return MeasureFractText(env, text, stacked); };

    DrawnDimensionText text = GetDimensionString(dimension);
    // A single tolerance stands in the same line as the number, so it is measured as part of it,
    // with the suffix. The suffix is then emptied, or its width would be added twice.
    if (text.toleranceKind == kOneTolerance) {
        text.main += text.tolerance1 + text.suffix;
        text.suffix.clear();
    }

    const double space = font.Width(u" "_qs);
    TGPoint size;
    // The widest line sets the width, and each line adds its height. An empty text still has the
    // size of one line, because split() then returns one empty string.
    for (const QString& line : text.main.split(u'\r')) {
        size.h = std::max(size.h, measure(line).Width() + space);
        size.v += font.LineHeight();
    }
    const double suffixWidth = measure(text.suffix).Width();
    size.h += suffixWidth;
    if (text.toleranceKind < kTwoTolerances)
        return size;

    const TGRect main = measure(text.main);
    const bool alone = main.Width() == 0; // limits without a prefix are as large as the number
    const Platform::Font small = alone ? font : font.WithSize(font.Size() * gDimSettings.TextPercentage());
    env->SetTextFont(small);
    const TGRect upper = measure(text.tolerance1), lower = measure(text.tolerance2);
    const double width = std::max(upper.Width(), lower.Width());
    if (width != 0)
        size.h += width + space + (suffixWidth != 0 ? space : 0);
    // The stacked limits take the place of the number's own height. With a line height of 14,
    // limits 8 high, leading 1, descent 3 and a number 10 high (and no higher capitals), the
    // result is 14 + 16 + 1 - 3 - 10 = 18.
    size.v += upper.Height() + lower.Height() + small.Leading() - small.Descent() -
              std::max(main.Height(), font.CapHeight());
    return size;
}

// Resizes the rectangle around its old center, so that the text stays where it is until it is
// placed. The text must be set first, because TextSize reads it from the record. A text of 30 by
// 12 gets a rectangle of 34 by 16. The record is passed by value, but DimLine relies on the change
// reaching the object through it.
void SetText(TGDimensionDataRef dimension, const QString& text)
{
    constexpr double kMargin = 2;

    dimension.SetDimText(text);
    const TGPoint center = dimension.TextRect().MidPt();
    const TGPoint halfSize = TextSize(dimension) / 2 + TGPoint(kMargin, kMargin);
    const TGPoint topLeft = center - halfSize, bottomRight = center + halfSize;
    dimension.SetTextRect({topLeft.h, topLeft.v, bottomRight.h, bottomRight.v});
}

/// Returns the form in which the text was written. Only the tools for dual dimensions write units without a
/// space, a dash for a minus, or ±.5. Otherwise, in a dimension with decimals, a horizontal fraction bar is
/// also a sign of these tools.
LengthForm FormOf(const TGDimensionDataRef& dimension, const TGUnitRecord& units)
{
    static const QRegularExpression unitWithoutBlank(u"\\d[a-zA-Z]+$"_qs), noDigit(u"\\D"_qs),
        signOfTool(u"^(–|[±+][.,])"_qs), anySeparator(u"[.,]"_qs);
    const DimensionTextParts parts = DecomposeDimensionString(dimension.DimText());
    // If the text has no number, the first tolerance shows how numbers are written in it.
    const QString& number = parts.number.isEmpty() ? parts.tolerance1 : parts.number;
    const bool hasSignOfTool = parts.tolerance1.contains(signOfTool) || parts.tolerance2.contains(signOfTool);
    if (number.contains(unitWithoutBlank) ||
        (hasSignOfTool && !dimension.DimFlag(TGDimensionDataRef::literalTolerances)))
        return LengthForm::ofTool;
    if (number.isEmpty() || units.IsFractional() ||
        !dimension.DimFlag(TGDimensionDataRef::horizontalFractionBar))
        return LengthForm::drawn;
    // The text may come from a country with the other decimal separator, which here may separate thousands.
    const QString decimals =
        (TGUserDefaults::ShowThousandsSeperators() ? number.section(DecimalSeparator(), 1)
                                                   : number.section(anySeparator, 1))
            .remove(noDigit);
    // In inches with an accuracy of 2, "3.50" and "3.25" count as written by the tool, but "3.5"
    // as drawn: it has fewer decimals than the accuracy and no final zero. In other units, only a
    // hidden unit decides.
    const bool isOfTool = units.IsInches() ? !decimals.isEmpty() && (decimals.endsWith(u'0') ||
                                                                     decimals.size() >= units.Accuracy())
                                           : !units.ShowUnits();
    return isOfTool ? LengthForm::ofTool : LengthForm::drawn;
}

/// Returns the dimension's text with the number and tolerances for a value.
QString TextFor(TGPtr<TGDB> db, const TGDimensionDataRef& dimension, const TGUnitRecord& units, bool angular,
                double value, LengthForm form)
{
    // Must come before a typed value replaces the measured one below: the number always shows what
    // was measured, and only the tolerances follow the typed value.
    QString number = (angular ? DeltaAngleToString : UnitsToString)(units, value, form);
    if (db && units.RemoveLeadingZeros())
        number = WithoutLeadingZero(number);
    const DimensionTextAndTolerances old = DimensionTextWithoutTolerances(dimension.DimText());
    // If the typed value cannot be parsed, the tolerances are based on the measured one.
    if (HasOwnValue(old.text)) // the limits are based on the typed value
        value = (angular ? ParseDeltaAngle : ParseUnits)(old.text, units).value_or(value);
    // A new dimension has no typed tolerances yet.
    const bool literal = dimension.DimFlag(TGDimensionDataRef::literalTolerances) &&
                         !(old.tolerance1.isEmpty() && old.tolerance2.isEmpty());
    const auto kind = short(dimension.NumTolerances());
    const auto [tolerance1, tolerance2] =
        DimensionToleranceStrings(units, angular, kind, literal, value, dimension.Tolerance1(),
                                  dimension.Tolerance2(), old.tolerance1, old.tolerance2, form);
    return AssembleDimensionText(old.text, number, tolerance1, tolerance2, kind);
}

/// What a baseline dimension measures: the way from the zero point to its line.
TGPoint WayFromZero(const TGObject& dimension, const TGLine& line, const TGPoint& zeroOfDrawing)
{
    // If the zero point is (0, 0) and the line runs from (-10, -30) to (40, -30), the foot is (0,
    // -30), and so is the way. Its length is the measured value, and its direction tells on which
    // side of the zero point the line is.
    TGPoint foot;
    const TGPoint zero = ZeroPointOf(dimension, zeroOfDrawing);
    FindPerpendicularPt(zero, line.p1, line.p2, foot);
    return foot - zero;
}

double MeasuredLength(const TGObject& dimension, const TGLine& line, const TGPoint& zeroOfDrawing)
{
    return IsBaselineDimension(dimension) ? WayFromZero(dimension, line, zeroOfDrawing).Length()
                                          : line.Length();
}

/// Returns the text of a dimension along the line. The units are those of the dimension itself, and the form
/// is that of its current text.
QString MeasuredText(TGPtr<TGDB> db, const TGObject& object, const TGLine& line, TGUnitRecord units,
                     std::optional<LengthForm> wanted = {})
{
    const TGDimensionDataRef dimension = object.DimData();
    // The dimension's own units replace those of the drawing, while the scale, the zero point and
    // the removal of zeros stay as they were passed. A unit is only shown if the stored number is
    // positive.
    units.SetUnits(EUnits(dimension.Units()));
    units.SetShowUnits(dimension.Units() > 0);
    units.SetAccuracy(dimension.Accuracy());
    const LengthForm form = wanted.value_or(FormOf(dimension, units));
    if (IsRunningDimension(object)) { // its line does not have the measured length
        const std::optional<double> length = RunningLength(object, units);
        return length ? TextFor(db, dimension, units, false, *length, form) : dimension.DimText();
    }
    // A length has no sign, so the minus of a level below zero is taken over from the current
    // text. Whoever moves a line across the zero point must correct the text first, as
    // FollowDimLine does.
    const double length = MeasuredLength(object, line, units.ZeroPt());
    const bool isBelowZero =
        IsBaselineDimension(object) && ExtractDimensionSubstring(dimension.DimText()).startsWith(u'-');
    return TextFor(db, dimension, units, false, isBelowZero ? -length : length, form);
}

// The position of the text

/// Returns the distance from the center of the line to the center of a text beyond one end.
double BeyondEnd(const TGDimensionDataRef& dimension)
{
    constexpr double kGap = 5;
    const TGLine& line = dimension.Line();
    const double arrows = dimension.DimFlag(TGDimensionDataRef::arrowsInside) ? 0 : gDimSettings.OSLen();
    return dimension.TextRect().Width() / 2 + line.Length() / 2 + kGap + arrows;
}

void InitBaseLineTextLoc(TGObject& object)
{
    constexpr double kGap = 5;
    const TGDimensionDataRef dimension = object.DimData();
    if (dimension.TextJustification() == kTextByUser)
        return;
    const TGLine& line = dimension.Line();
    const bool alongLine = dimension.DimFlag(TGDimensionDataRef::rotatedText);
    // A text that is not rotated with the line is kept clear of its end by half its height instead
    // of half its width. Both distances count from the middle of the line, and lead beyond p2.
    const double distance =
        alongLine ? BeyondEnd(dimension) : line.Length() / 2 + kGap + dimension.TextRect().Height() / 2;
    object.SetTextCenterPt(MidPt(line.p1, line.p2) + Toward(ArcTan(line.p2, line.p1), distance));
}

/// The direction from the end of the line to its start. For a vertical line, the direction in which its text
/// is read.
double TextDirection(const TGLine& line)
{
    enum { kFromRight = 1, kFromLeft = 2 };

    const double angle = ArcTan(line.p1, line.p2);
    // Lines within one degree of the vertical count as vertical: 89.5° does, 88° does not. All
    // others keep their own direction.
    if (std::abs(std::abs(angle) - kPi / 2) > DegToRad(1))
        return angle;
    if (gDimSettings.VertTxtJust() == kFromLeft)
        return kPi / 2;
    return gDimSettings.VertTxtJust() == kFromRight ? -kPi / 2 : angle;
}

/// Returns the offset from the center of the line to the center of a text that runs along it.
TGPoint OffsetFromLine(TGPtr<TGDB> db, const TGDimensionDataRef& dimension)
{
    constexpr double kGapAbove = 1, kGapBelow = 2;

    const TGLine& line = dimension.Line();
    const double direction = TextDirection(line);
    // The reading angle makes "above" independent of the direction in which the line was drawn.
    // For a horizontal line and a text 12 high, without an offset from the drawing, above is (0,
    // -7) and below is (0, 8).
    const double up = ReadingAngle(line.Angle()) - kPi / 2;
    const double height = (db ? db->DimTextVertOffset() : 0) + dimension.TextRect().Height() / 2;
    // The direction leads from p2 to p1, which is to the right only if p1 is the right end. For a
    // line from (0, 0) to (100, 0) it leads to the left, and the factor of -1 turns a text beyond
    // the right end back to the right.
    const double towardRight = line.p1.h >= line.p2.h ? 1 : -1;

    switch (dimension.TextJustification()) {
    case kTextAbove:
        return Toward(up, height + kGapAbove);
    case kTextBelow:
        return Toward(up, -height - kGapBelow);
    case kTextBeyondRight:
        return Toward(direction, towardRight * BeyondEnd(dimension));
    case kTextBeyondLeft:
        return Toward(direction, -towardRight * BeyondEnd(dimension));
    // A centered text stays on the middle of the line.
    default:
        return {};
    }
}

/// Returns the record for a new dimension.
TGDimensionDataRef NewDimension(TGPtr<TGDB> db, DimensionKind kind, bool isArc)
{
    // Without a drawing, the default settings are used, so that a dimension can be made anyway.
    static const MiscPalSettings withoutDrawing;
    const MiscPalSettings& settings = db ? db->ToolSettings() : withoutDrawing;
    const TGTextStyleRecord& style = isArc ? settings.AtrcTextInfo() : settings.DTextInfo();

    TGDimensionDataRef dimension;
    dimension.SetTextFont(style.Font());
    dimension.SetTextTraits(style.FontTraits());
    dimension.SetTextSize(style.FontSize());
    SetDimEditSettings(dimension, settings.dimDefaults[std::size_t(kind)],
                       TGUserDefaults::IndexedDimString(kind), isArc);
    // Both scales come from the drawing, so this step needs one. The tolerances of angles are left
    // as the settings have them.
    if (db && !isArc)
        KeepTolerances(dimension, db->DefaultDrawingScale(), db->EffectiveScale());
    return dimension;
}

} // namespace

// The new text is made from the old one and must be complete before it replaces it. The position
// comes last, because it depends on the size that SetText has calculated.
void DimLine(TGPtr<TGDB> db, TGObject& object, const TGUnitRecord& units, std::optional<LengthForm> form)
{
    const TGDimensionDataRef dimension = object.DimData();
    SetText(dimension, MeasuredText(db, object, dimension.Line(), units, form));
    object.SetChanged();
    InitDimLineTextLoc(db, object);
}

// Needs a drawing, as the units come from it. Only their scale is replaced; the overload for a
// list passes that of the list's layer.
void DimLine(TGPtr<TGDB> db, TGObject& object, double scale, std::optional<LengthForm> form)
{
    TGUnitRecord units = db->EffectiveUnits();
    units.SetScale(scale);
    DimLine(db, object, units, form);
}

void DimLine(TGPtr<TGDB> db, const TGObjectList& list, TGObject& object)
{
    DimLine(db, object, db->EffectiveScaleForList(list));
}

// The sign of the arc angle only tells its direction, so the text shows the absolute value. The
// record is stored before the text is placed, because InitDimArcTxtLoc reads it from the object
// again.
void DimArc(TGPtr<TGDB> db, TGObject& object)
{
    const TGDimensionDataRef dimension = object.DimData();
    TGUnitRecord units;
    // Azimuths and bearings are for directions, not for angles.
    units.SetAngleUnits(std::abs(dimension.Units()) == kGrads ? kGrads : kPlainAngle);
    units.SetAngleAccuracy(dimension.Accuracy());
    units.SetRemoveLeadingZeros(db && db->StripLeadingZeros());
    units.SetRemoveTrailingZeros(db && db->StripTrailingZeros());
    SetText(dimension, TextFor(db, dimension, units, true, std::abs(object.ArcAngle()), LengthForm::drawn));
    object.SetDimData(dimension);
    InitDimArcTxtLoc(object);
}

// A list without a drawing gets the defaults: scale 1, and no differences in the removal of zeros.
MeasuringBase MeasuringBaseOf(const TGObjectList& list)
{
    const TGPtr<TGDB> db = list.Owner().drawing;
    return db ? MeasuringBase{db->EffectiveScaleForList(list), db->EffectiveUnits().ZeroPt()}
              : MeasuringBase();
}

// The object must already have its new line, while the old one is passed separately. Needs a
// drawing for the units.
bool MeasuresOtherwise(TGPtr<TGDB> db, const TGObject& object, const TGLine& lineBefore,
                       const MeasuringBase& before, const MeasuringBase& now)
{
    const TGDimensionDataRef dimension = object.DimData();
    // If the form, the scale and the length are all the same, the texts are too, and need not be
    // made.
    if (before.HasSameFormAs(now) && before.scale == now.scale &&
        MeasuredLength(object, lineBefore, before.zeroPoint) ==
            MeasuredLength(object, dimension.Line(), now.zeroPoint))
        return false;
    const auto text = [&](const TGLine& line, const MeasuringBase& base) {
        TGUnitRecord units = db->EffectiveUnits();
        units.SetScale(base.scale);
        units.SetZeroPt(base.zeroPoint);
        // A set flag inverts the current setting: if the drawing now removes leading zeros and the
        // flag is true, the text is made with them. This restores the setting that was valid for
        // that base.
        units.SetRemoveLeadingZeros(units.RemoveLeadingZeros() != base.otherLeadingZeros);
        units.SetRemoveTrailingZeros(units.RemoveTrailingZeros() != base.otherTrailingZeros);
        return MeasuredText(db, object, line, units);
    };
    // Texts are compared as they are rounded. With two decimals, lengths of 3.001 and 3.004 both
    // give 3.00, so the existing text stays.
    return text(lineBefore, before) != text(dimension.Line(), now);
}

namespace {

bool gNumbersAreKept = false;

} // namespace

// Stores the previous state, so that these objects can be nested: when an inner one ends, the
// numbers are still kept for the outer one. They must end in the reverse order of their creation.
StKeptNumbers::StKeptNumbers() : mBefore(std::exchange(gNumbersAreKept, true)) {}

StKeptNumbers::~StKeptNumbers()
{
    gNumbersAreKept = mBefore;
}

bool NumbersAreKept()
{
    return gNumbersAreKept;
}

void FollowDimLine(TGPtr<TGDB> db, TGObject& object, const TGLine& lineBefore)
{
    const TGUnitRecord units = db->EffectiveUnits();
    const MeasuringBase base{units.Scale(), units.ZeroPt()};
    const auto way = [&](const TGLine& line) { return WayFromZero(object, line, base.zeroPoint); };
    // A negative product means that the line has crossed the zero point, for example from (0, 30)
    // to (0, -20). The minus must go before the text is measured, because MeasuredText would take
    // it over. The caret is an ordinary character of the text here, not the anchor of a regular
    // expression.
    if (!NumbersAreKept() && IsBaselineDimension(object) && way(lineBefore).Dot(way(object.Line())) < 0)
        object.SetDimText(object.DimText().replace(u"^-"_qs, u"^"_qs)); // a level that was below zero
    // The same base is passed twice, so only the movement of the line can change the text. If the
    // number stays, the text is just placed again.
    if (!NumbersAreKept() && MeasuresOtherwise(db, object, lineBefore, base, base))
        DimLine(db, object, units);
    else
        InitDimLineTextLoc(db, object);
}

void SetDimArcBetween(TGPtr<TGDB> db, TGObject& arc, TGPoint centre, TGPoint first, TGPoint last)
{
    // The points may be at different distances from the center: with 40 and 60, the radius becomes
    // 50. Only their directions determine the angle.
    const double radius = (LineLength(centre, first) + LineLength(centre, last)) / 2;
    const TGRect circle(centre, radius, radius);
    const double start = FPtToFAngle(circle, first), end = FPtToFAngle(circle, last);
    arc.SetUnRtRect(circle);
    arc.SetRotationAngle(0);
    arc.SetStartAngle(start);
    // The sign of the old arc angle is kept, as it tells which of the two angles between the legs
    // is meant. From 30° to 90°, a positive arc gets 60°, and a negative one -300°.
    arc.SetArcAngle(arc.ArcAngle() < 0 ? -ReducePeriod(start - end, 0, 2 * kPi)
                                       : ReducePeriod(end - start, 0, 2 * kPi));
    if (NumbersAreKept())
        InitDimArcTxtLoc(arc);
    else
        DimArc(db, arc);
}

// The end points are taken from the ellipse, so the angle is that of the stretched legs. At double
// width, a leg along (1, 1) runs along (2, 1), and its angle to a horizontal leg shrinks from 45°
// to 26.6°. An arc that is still a true circle is left alone, and its text is not placed.
void RoundDimArc(TGPtr<TGDB> db, TGObject& arc)
{
    if (IsTrueCircle(arc.UnRtRect()))
        return;
    TGPoint first, last;
    arc.GetArcPoints(first, last);
    SetDimArcBetween(db, arc, arc.UnRtRect().MidPt(), first, last);
}

void RecalDimTextRect(TGPtr<TGDB> db, TGObject& object)
{
    const TGDimensionDataRef dimension = object.DimData();
    const DimensionTextAndTolerances old = DimensionTextWithoutTolerances(dimension.DimText());
    // The number is taken from the text itself and nothing is measured, so this needs neither
    // scale nor zero point. Only the rectangle and the position are new.
    SetText(dimension, AssembleDimensionText(old.text, ExtractDimensionSubstring(old.text), old.tolerance1,
                                             old.tolerance2, short(dimension.NumTolerances())));
    object.SetChanged();
    if (object.ObjectType() == TGObjectType::dimLine)
        InitDimLineTextLoc(db, object);
    else
        InitDimArcTxtLoc(object);
}

void InitDimLineTextLoc(TGPtr<TGDB> db, TGObject& object)
{
    const TGDimensionDataRef dimension = object.DimData();
    // Comes before the check for a text placed by the user, because InitBaseLineTextLoc has its
    // own.
    if (dimension.DimFlag(TGDimensionDataRef::baseline))
        return InitBaseLineTextLoc(object);
    if (dimension.TextJustification() == kTextByUser)
        return;
    TGPoint center = MidPt(dimension.Line().p1, dimension.Line().p2);
    // Only a text that runs along the line is moved above, below or beyond it. A horizontal one
    // interrupts the line at its middle, whatever its placement says.
    if (dimension.DimFlag(TGDimensionDataRef::rotatedText))
        center += OffsetFromLine(db, dimension);
    object.SetTextCenterPt(center);
}

namespace {

/// Returns how far the center of a text is moved inside the arc that it follows, so that its background does
/// not cover the arc.
double InsetOfText(const TGPoint& text, double radius)
{
    constexpr double kLeast = 6.866455078125;
    double inset = kLeast;
    // A text 60 wide and 12 high on a radius of 100 has corners 100 - √(10000 - 900) ≈ 4.6 deep,
    // so its center is moved by about 10.6. The condition also keeps the root real.
    if (radius > text.h) { // a small arc has no room for it
        const double depthOfCorners = radius - std::sqrt(radius * radius - text.h * text.h / 4);
        inset = std::max(inset, depthOfCorners + text.v / 2);
    }
    return std::min(inset, radius); // at most to the center
}

} // namespace

// Only a centered text is placed; with all other placements it stays where it is.
void InitDimArcTxtLoc(TGObject& object)
{
    const TGDimensionDataRef dimension = object.DimData();
    if (dimension.TextJustification() != kTextCentered)
        return;
    TGRect ellipse = object.UnRtRect();
    if (dimension.DimFlag(TGDimensionDataRef::rotatedText) &&
        !dimension.DimFlag(TGDimensionDataRef::textInArc)) {
        const TGPoint text = object.TextRect().Size();
        // Each axis has its own inset, because an arc that was stretched has two different radii.
        ellipse.Inset(InsetOfText(text, ellipse.Width() / 2), InsetOfText(text, ellipse.Height() / 2));
    }
    // Three quarters of a turn forward are the same as one quarter back. For an arc from 0° to
    // 90°, the middle of 45° is passed as 315°.
    const double middle = object.StartAngle() + object.ArcAngle() / 2 + 3 * kPi / 2;
    object.SetTextCenterPt(GetArcPt(ellipse, middle, object.RotationAngle()));
}

DimensionKind KindMadeBy(const TGToolID& tool)
{
    if (tool.IsOneOf({angularDimension2LineToolID, angularDimension4PtToolID}))
        return kAngularDimension;
    if (tool == radialDimensionToolID)
        return kRadiusDimension;
    return tool == diameterDimensionToolID ? kDiameterDimension : kLinearDimension;
}

void DimensionInOwnUnits(TGDB& db)
{
    constexpr EAccuracy kDecimals = 2;
    const TGUnitRecord units = db.EffectiveUnits();
    if (units.IsInches())
        return;
    // Angular dimensions are left out, as their units are not lengths.
    for (const DimensionKind kind : {kLinearDimension, kRadiusDimension, kDiameterDimension}) {
        DimDefaults& defaults = db.ToolSettings().dimDefaults[kind];
        defaults.SetUnits(units.Units());
        defaults.SetAccuracy(kDecimals);
    }
    db.SetStripLeadingZeros(false);
}

void InitDimHandle(TGPtr<TGDB> db, TGObject& object, const TGToolID& tool)
{
    // The tool only selects the defaults. The text style is the one for dimension lines, even if
    // the tool measures angles.
    object.SetDimData(NewDimension(db, KindMadeBy(tool), false));
}

void InitDimHandle(TGPtr<TGDB> db, TGObject& object)
{
    const TGPickboardItemRef tool = CurrentTool();
    InitDimHandle(db, object, tool ? tool->ToolID() : TGToolID(TGUUID::Zero()));
}

// Does not depend on the current tool: the record has the angular defaults and the text style for
// arcs.
void InitDimArcHandle(TGPtr<TGDB> db, TGObject& object)
{
    object.SetDimData(NewDimension(db, kAngularDimension, true));
}
