/*
 * Manages favorite dimension formats, which can be applied to the shared settings with one click.
 * BaseDimension holds one format, compares it with others and describes it in a short label;
 * FavoriteDimensions keeps the list and turns it into buttons. gTheDimSetup owns that list from
 * SetUpFavoritDimensions until ShutDownFavoriteDimensions. Choosing a favorite writes it into
 * gDimLineSet, and the buttons compare themselves with that same record to show which one is
 * current.
 */
#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/LengthText.h"

std::unique_ptr<FavoriteDimensions> gTheDimSetup;

namespace {

Platform::Font LabelFont()
{
    return Platform::Font::Message(10);
}

aDimLineRec FirstMeasure()
{
    aDimLineRec measure;
    measure.ShowUnit = true;
    measure.DualDims = false;
    measure.EngOnTop = true;
    return measure;
}

QString Zeros(short decimals)
{
    return decimals > 0 ? u"0."_qs + QString(decimals, u'0') : u"0"_qs;
}

/// Returns a zero, or the smallest fraction, in the format of the values.
QString SampleOf(const aDimLineRec& measure, bool english)
{
    // Both tables are indexed by the unit choice, so their order must match the constants. The
    // second has no entries for fractional choices, which is why EngChoiceFractional is checked
    // before it is used.
    static const QString kMetricMarks[] = {u"mm"_qs, u"cm"_qs, u"m"_qs, u"km"_qs};
    static const QString kDecimalMarks[] = {u"\""_qs, u"'"_qs, u"M"_qs};
    if (!english)
        return Zeros(measure.MNbrDecs) + u' ' + kMetricMarks[measure.MetChoice];
    if (!measure.EngChoiceFractional())
        return Zeros(measure.ENbrDecs) + kDecimalMarks[measure.EngChoice];
    // NbrFracs is an exponent of two: 3 gives 1/8", and with feet and inches 0'-1/8". Zero means
    // whole inches.
    const QString inches = measure.NbrFracs > 0 ? u"1/%1\""_qs.arg(1 << measure.NbrFracs) : u"1\""_qs;
    return measure.EngChoice == kEngFeetAndInches ? u"0'-"_qs + inches : inches;
}

// Compares only the precision that the format uses. ShowUnit doesn't count for fractions, since
// those show their unit in either case.
bool SameEnglish(const aDimLineRec& a, const aDimLineRec& b)
{
    return a.EngChoice == b.EngChoice &&
           (a.EngChoiceFractional() ? a.NbrFracs == b.NbrFracs
                                    : a.ENbrDecs == b.ENbrDecs && a.ShowUnit == b.ShowUnit);
}

bool SameMetric(const aDimLineRec& a, const aDimLineRec& b)
{
    return a.MetChoice == b.MetChoice && a.MNbrDecs == b.MNbrDecs && a.ShowUnit == b.ShowUnit;
}

void DrawButton(FernQuartzEnv env, const QRectF& body, const QString& label, bool lit)
{
    env.DrawButtonBackground(lit, body, nullptr);
    DrawCentredText(env, label, {LabelFont(), lit ? Platform::Colors::White : Platform::Colors::Black},
                    body.center());
}

} // namespace

BaseDimension::BaseDimension() : measure(FirstMeasure()) {}

// Decides what belongs to a favorite. A setting whose key isn't added here is not carried over by
// SetDimLineRec.
void BaseDimension::Keys(SettingKeys& key)
{
    measure.MeasureKeys(key);
    measure.DualKeys(key);
}

void BaseDimension::SetDimLineRec(aDimLineRec& settings) const
{
    // Goes through a map of the keys above instead of assigning the whole record, which would also
    // replace settings that aren't part of a favorite.
    QVariantMap kept;
    Write(kept);
    settings.Read(kept);
}

bool BaseDimension::SameDimension(const BaseDimension& other) const
{
    const aDimLineRec &a = measure, &b = other.measure;
    if (a.DualDims != b.DualDims || a.DimStyle != b.DimStyle)
        return false;
    // With both systems the order and both formats count. With one, the format of the hidden
    // system is ignored, so leftover values there don't prevent a match.
    if (a.DualDims)
        return a.EngOnTop == b.EngOnTop && SameEnglish(a, b) && SameMetric(a, b);
    return a.IsEngMeas == b.IsEngMeas && (a.IsEngMeas ? SameEnglish(a, b) : SameMetric(a, b));
}

QString BaseDimension::TolerancesText() const
{
    TGUnitRecord units;
    units.SetScale(1);
    aDimLineRec first = measure;
    first.IsEngMeas = measure.FirstIsEnglish();
    first.SetOurUnitRec(units);
    units.SetShowUnits(false);
    const auto text = [&units](double length) { return UnitsToString(UnitsThatShow(units, length), length); };
    // The signs of deviations are written here, so their values go through abs to avoid a second
    // one. Limits are plain bounds and keep their own sign. Without a tolerance the text is empty.
    switch (measure.DimStyle) {
    case kOneTolerance:
        return u'±' + text(std::abs(measure.Tol1));
    case kTwoTolerances:
        return u'+' + text(std::abs(measure.Tol1)) + u" –"_qs + text(std::abs(measure.Tol2));
    case kLimits:
        return text(measure.Tol1) + u" … "_qs + text(measure.Tol2);
    default:
        return {};
    }
}

// For inches with two decimals over millimeters with one, this gives 0.00" [0.0 mm]. Trimming
// drops the space that is left if there is no tolerance text.
QString BaseDimension::Description() const
{
    const bool englishFirst = measure.FirstIsEnglish();
    QString text = SampleOf(measure, englishFirst);
    if (measure.DualDims)
        text += u" ["_qs + SampleOf(measure, !englishFirst) + u']';
    return (text + u' ' + TolerancesText()).trimmed();
}

FavoriteDimensions::FavoriteDimensions()
    : FavoriteList(QLatin1StringView("org.tessagram.FavoriteDimensions.plist"),
                   QLatin1StringView("FavoriteDimensions"))
{
}

long FavoriteDimensions::MatchingDims(const BaseDimension& dimension) const
{
    return Find([&](const BaseDimension& each) { return each.SameDimension(dimension); });
}

std::vector<ToolDock::Row> FavoriteDimensions::Buttons() const
{
    constexpr double kMargins = 14;
    std::vector<ToolDock::Row> rows;
    for (long index = 0; index < Count(); ++index) {
        const BaseDimension favorite = GetSetup(index);
        const QString label = favorite.Description();
        // The favorite and its label are captured by copy, so a row stays usable after the list
        // has changed or gone. The comparison runs at each painting, so the highlight follows
        // gDimLineSet without new rows.
        const auto paint = [=](FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot) {
            const bool isCurrent = favorite.SameDimension(BaseDimension(gDimLineSet));
            DrawButton(env, TransformOrIdentity(transform).mapRect(rect), label, hot || isCurrent);
        };
        rows.push_back(ToolDock::Painted(LabelFont().Width(label) + kMargins, paint,
                                         [=](TGPtr<TGDB>) { ChooseFavoriteDimension(favorite); }));
    }
    return rows;
}

// A second call keeps the loaded list, so a dialog opened while a tool is active doesn't lose
// changes that haven't been written yet.
void SetUpFavoritDimensions()
{
    if (gTheDimSetup)
        return;
    gTheDimSetup = std::make_unique<FavoriteDimensions>();
    gTheDimSetup->ReadIn();
}

// Leaves gTheDimSetup null, so references to the list must not be kept beyond this call.
void ShutDownFavoriteDimensions()
{
    gTheDimSetup.reset();
}

void ChooseFavoriteDimension(const BaseDimension& favorite)
{
    favorite.SetDimLineRec(gDimLineSet);
    PlayClosePolySnd();
}
