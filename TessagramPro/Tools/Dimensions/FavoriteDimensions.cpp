#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Icons/DimIcon.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/LengthText.h"

std::unique_ptr<FavoriteDimensions> gTheDimSetup;

namespace {

constexpr double kValueWidth = 50;
constexpr double kToleranceSize = 9;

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

QString DescriptionOf(const aDimLineRec& measure, bool english)
{
    if (!english)
        return measure.MetricUnitString() + u' ' + Zeros(measure.MNbrDecs);
    const QString accuracy = !measure.EngChoiceFractional() ? Zeros(measure.ENbrDecs)
                             : measure.NbrFracs > 0         ? u"1/%1"_qs.arg(1 << measure.NbrFracs)
                                                            : u"1"_qs;
    return measure.EnglishUnitString() + u' ' + accuracy;
}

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

/// The placeholder that the tools' own icons have, and the tolerances beside it.
void DrawButton(FernQuartzEnv env, const QRectF& body, const BaseDimension& favorite,
                const QString& tolerances, bool lit)
{
    env.DrawButtonBackground(lit, body, nullptr);
    const QRectF value(body.topLeft(), QSizeF(kValueWidth, body.height()));
    {
        const StContextState state(env.Context());
        env.Context()->Concat(TranslateScale(value.center(), 1, -1));
        DimIcon(favorite.measure, env.Context(), {-8, -8, 8, 8});
    }
    if (!tolerances.isEmpty())
        DrawCentredText(env, tolerances,
                        {Platform::Font::Message(kToleranceSize),
                         lit ? Platform::Colors::White : Platform::Colors::Black},
                        TGPoint((value.right() + body.right()) / 2 - 3, body.center().y()));
}

} // namespace

BaseDimension::BaseDimension() : measure(FirstMeasure()) {}

void BaseDimension::Keys(SettingKeys& key)
{
    measure.MeasureKeys(key);
    measure.DualKeys(key);
}

void BaseDimension::SetDimLineRec(aDimLineRec& settings) const
{
    QVariantMap kept;
    Write(kept);
    settings.Read(kept);
}

bool BaseDimension::SameDimension(const BaseDimension& other) const
{
    const aDimLineRec &a = measure, &b = other.measure;
    if (a.DualDims != b.DualDims || a.DimStyle != b.DimStyle)
        return false;
    if (a.DualDims)
        return a.EngOnTop == b.EngOnTop && SameEnglish(a, b) && SameMetric(a, b);
    return a.IsEngMeas == b.IsEngMeas && (a.IsEngMeas ? SameEnglish(a, b) : SameMetric(a, b));
}

QString BaseDimension::TolerancesText() const
{
    TGUnitRecord units;
    units.SetScale(1);
    measure.SetOurUnitRec(units);
    units.SetShowUnits(false);
    const auto text = [&units](double length) { return UnitsToString(units, length); };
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

QString BaseDimension::Description() const
{
    const bool englishFirst = measure.DualDims ? measure.EngOnTop : measure.IsEngMeas;
    QString text = DescriptionOf(measure, englishFirst);
    if (measure.DualDims)
        text += u" ["_qs + DescriptionOf(measure, !englishFirst) + u']';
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
    std::vector<ToolDock::Row> rows;
    for (long index = 0; index < Count(); ++index) {
        const BaseDimension favorite = GetSetup(index);
        const QString tolerances = favorite.TolerancesText();
        const double width =
            kValueWidth +
            (tolerances.isEmpty() ? 0 : Platform::Font::Message(kToleranceSize).Width(tolerances));
        const auto paint = [=](FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot) {
            const bool isCurrent = favorite.SameDimension(BaseDimension(gDimLineSet));
            DrawButton(env, TransformOrIdentity(transform).mapRect(rect), favorite, tolerances,
                       hot || isCurrent);
        };
        rows.push_back(ToolDock::Painted(
            width, paint, [=](TGPtr<TGDB>) { ChooseFavoriteDimension(favorite); }, favorite.Description()));
    }
    return rows;
}

void SetUpFavoritDimensions()
{
    if (gTheDimSetup)
        return;
    gTheDimSetup = std::make_unique<FavoriteDimensions>();
    gTheDimSetup->ReadIn();
}

void ShutDownFavoriteDimensions()
{
    gTheDimSetup.reset();
}

void ChooseFavoriteDimension(const BaseDimension& favorite)
{
    favorite.SetDimLineRec(gDimLineSet);
    PlayClosePolySnd();
}
