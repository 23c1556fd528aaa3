// The measuring settings of a drawing: units and their accuracy, scale and grid.

#include "BMUtilities/NumberStrings.h"
#include "Tessagram/Application/ScaleMenus.h"
#include "Tessagram/Dialogs/DrawingSetup/DrawingSetupPane.h"
#include "Tessagram/Dialogs/DrawingSetup/UnitChoices.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/FirstDimensionLayout.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Preferences/WallThickness.h"

namespace {

// Turns each choice in the form into a change of the drawing's unit record and brings the values
// that depend on it into line. The functions before the class make the changes to a record,
// including the area unit and grid that go with a length unit. Nearly all rows pass such a change
// to ChangeAndPropagate(), which applies it, adapts the defaults of new dimensions, and then
// renews the scale text and the first sizes of dimensions and walls. A scale is handled as text,
// from the menu or joined from two fields, and SetScale() derives the number from it.
constexpr int kOtherScale = -1;

// Values that depend on other choices

TGPoint UsualGrid(const TGUnitRecord& units)
{
    // A new record with the same unit and accuracy supplies its own default grid, whatever grid
    // `units` has.
    return TGUnitRecord(units.Units(), units.Accuracy()).GridSize();
}

/// Square meters are too large for small parts, and square millimeters too small for plans.
EAreaUnits UsualAreaUnits(const TGUnitRecord& units)
{
    constexpr double kSmallestScaleOfParts = 10;
    // Millimetres at 1:5 give square millimetres, and at 1:50 square meters. Other metric units
    // give square meters at any scale.
    if (units.Units() == kMillimetres && units.Scale() <= kSmallestScaleOfParts)
        return kSquareMillimetres;
    return units.IsInches() ? kSquareFeet : kSquareMetres;
}

/// Whether nobody has chosen another unit for areas.
bool MeasuresAreasAsUsual(const TGUnitRecord& units)
{
    return units.AreaUnits() == UsualAreaUnits(units);
}

void MeasureAreasAsUsual(TGUnitRecord& units)
{
    constexpr int kDecimalsOfParts = 2;
    const EAreaUnits before = units.AreaUnits(), usual = UsualAreaUnits(units);
    units.SetAreaUnits(usual);
    // The accuracy changes just on the way into or out of square millimetres. Going between square
    // feet and square meters keeps it.
    if (usual != before && usual == kSquareMillimetres)
        units.SetAreaAccuracy(kDecimalsOfParts);
    else if (usual != before && before == kSquareMillimetres)
        units.SetAreaAccuracy(TGUnitRecord().AreaAccuracy());
}

void ChooseLengthUnit(TGUnitRecord& units, int code)
{
    // The decisions below compare the old record with the new one, so it is copied before the
    // first change.
    const TGUnitRecord before = units;
    units.SetUnits(EUnits(code));
    // Feet and inches switch the unit names on; other units keep the present choice.
    units.SetShowUnits(before.ShowUnits() || code == kFeetAndInches);
    // An accuracy of fractions means something else than one of decimals, so it is reset when the
    // kind changes. Going from one decimal unit to another keeps it.
    if (units.IsFractional() != before.IsFractional())
        units.SetAccuracy(UsualAccuracy(units.IsFractional()));
    // The default grid of one system does not match round values of the other.
    const bool isOtherSystem = units.IsInches() != before.IsInches();
    // A grid that differs from the usual one of the old unit was set on purpose and stays.
    if (isOtherSystem && before.GridSize() == UsualGrid(before))
        units.SetGridSize(UsualGrid(units));
    // A change of system always picks a new area unit. Within a system, one that was chosen by
    // hand stays: square feet in a metric drawing survive going from millimetres to another metric
    // unit.
    if (isOtherSystem || MeasuresAreasAsUsual(before))
        MeasureAreasAsUsual(units);
}

void ChooseAccuracy(TGUnitRecord& units, int accuracy)
{
    units.SetAccuracy(accuracy);
    // With fractions the auxiliary accuracy is left alone.
    if (units.IsDecimal())
        units.SetAuxAccuracy(accuracy);
}

void ChooseAngleUnit(TGUnitRecord& units, int code)
{
    units.SetAngleUnits(EAUnits(code));
    // Grads allow fewer decimals than an earlier unit may have had; a lower accuracy is kept.
    if (code == kGrads)
        units.SetAngleAccuracy(std::min(units.AngleAccuracy(), kFiveAngleDecimals));
}

void ChooseAreaUnit(TGUnitRecord& units, int code)
{
    units.SetAreaUnits(EAreaUnits(code));
}

/// Applies the units chosen for the drawing to new dimensions.
void SetUnitPaletteDefaults(TGDB& db, const TGUnitRecord& units)
{
    auto& defaults = db.ToolSettings().dimDefaults;
    // The drawing must still have its old units here, since the differences from `units` decide
    // what is passed on.
    const TGUnitRecord before = db.DefaultUnits();
    for (const DimensionKind kind : {kLinearDimension, kRadiusDimension, kDiameterDimension}) {
        // The condition is the same for all three kinds, so it ends the loop. Without a new length
        // unit, dimensions keep a unit of their own when, say, the scale changes.
        if (units.Units() == before.Units())
            break;
        // Serves to ask about the old unit of these dimensions, so it is made before SetUnits()
        // below.
        const TGUnitRecord own(defaults[kind].Units(), 0);
        if (own.IsInches() != units.IsInches())
            defaults[kind].SetShowUnits(units.IsInches()); // the default of new drawings
        // The accuracy is copied just when the two units differ in kind, as the old number would
        // then be misread.
        if (own.IsFractional() != units.IsFractional())
            defaults[kind].SetAccuracy(units.Accuracy());
        defaults[kind].SetUnits(units.Units());
    }
    DimDefaults& angles = defaults[kAngularDimension];
    // Angular dimensions keep their angle unit in the field for length units, hence the cast.
    if (units.AngleUnits() != before.AngleUnits())
        angles.SetUnits(EUnits(units.AngleUnits())); // hidden units stay hidden
    if (angles.AngleUnits() == kGrads)
        angles.SetAngleAccuracy(std::min(angles.AngleAccuracy(), kFiveAngleDecimals));
}

/// New dimensions have an accuracy of their own, and may have another unit than the drawing.
void SetDecimalsOfDimensions(TGDB& db, const ChosenDecimals& chosen)
{
    DimensionsFollowDecimals(db, chosen);
    auto& defaults = db.ToolSettings().dimDefaults;
    // Dimensions in another unit than the drawing keep their accuracy: decimals chosen for meters
    // need not suit millimetres.
    for (const DimensionKind kind : {kLinearDimension, kRadiusDimension, kDiameterDimension})
        if (chosen.ofLengths && defaults[kind].Units() == db.DefaultUnits().Units())
            defaults[kind].SetAccuracy(*chosen.ofLengths);
    if (chosen.ofAngles)
        defaults[kAngularDimension].SetAccuracy(*chosen.ofAngles);
    db.InvalWindow();
}

// The scale

QStringList Scales(const TGUnitRecord& units)
{
    return copyScaleMenu(TGUserDefaults::ScaleMenu(), units);
}

/// The text that the user entered, if it still matches the scale.
QString ScaleText(const TGDB& db)
{
    const double scale = db.DefaultDrawingScale();
    // The stored text can be out of date, so it counts only if it still yields the scale. Next
    // comes the matching entry of the menu, and last a plain ratio.
    if (!db.ScaleString().isEmpty() && TextMeansScale(db.ScaleString(), scale))
        return db.ScaleString();
    const QString listed = FindScaleMenuWithScale(Scales(db.DefaultUnits()), scale);
    return listed.isNull() ? ScaleAsRatio(scale) : listed;
}

bool HoldsObjects(TGPtr<TGDB> db)
{
    // False without a drawing; the search ends at the first layer with contents.
    return db && std::ranges::any_of(*db->Layers(), [&db](const std::shared_ptr<TGLayer>& layer) {
               return !EmptyLayerContents(db, layer);
           });
}

// The two halves of the scale text, so that one can be replaced and the text joined again. Note
// the order of the arguments: the split yields the real length first, although the text starts
// with the one on paper.
struct Ratio
{
    explicit Ratio(const TGDB& db) { splitScaleString(ScaleText(db), real, paper); }

    QString paper;
    QString real;
};

// Each row that changes the units ends in ChangeAndPropagate(), even the grid spacing, which gets
// it as an argument. The drawing type is an exception: it is a preference and not part of the
// drawing.
class TGDrawingSetupUnitsView : public DrawingSetupPane
{
public:
    TGDrawingSetupUnitsView() : DrawingSetupPane("TGDrawingSetupUnitsView")
    {
        group({"unitsGroup", "Units and decimals"}, [this] {
            addLength();
            addArea();
            addAngle();
        });
        group({"scaleGroup", "Scale"}, [this] { addScale(); });
        addGridSpacing(ChangeAndPropagate);
    }

private:
    static void ChangeAndPropagate(TGDB& db, const UnitsChange& change)
    {
        // Remembered before the change, to tell afterwards whether the system has switched.
        const bool wasInches = db.DefaultUnits().IsInches();
        // The defaults must be set before the change of the units is announced.
        ChangeUnits(db, [&](TGUnitRecord& units) {
            change(units);
            SetUnitPaletteDefaults(db, units);
        });
        // Comes after the change, because the text has to suit the new scale, and the menu it may
        // be taken from depends on the units.
        db.SetScaleString(ScaleText(db));
        if (db.DefaultUnits().IsInches() != wasInches)
            FitFirstDimensionLayout(db);
        FitFirstWallThickness(db);
    }

    static void SetScale(TGDB& db, const QString& text)
    {
        // Stored first, so that ScaleText() finds it after the change and keeps the wording of the
        // user if it means the new scale.
        db.SetScaleString(text);
        ChangeAndPropagate(db, [&](TGUnitRecord& units) {
            // When setting up a drawing, people often choose the unit before the scale.
            const bool follow = MeasuresAreasAsUsual(units) && !HoldsObjects(&db);
            // `follow` must be found before this line, as the usual area unit depends on the
            // scale. In millimetres going from 1:1 to 1:50, square millimetres are usual before
            // the change but not after it.
            units.SetScale(scaleMenuStringToScale(text));
            if (follow)
                MeasureAreasAsUsual(units);
        });
    }

    /// A pop-up for one value of the unit record. `decimals` is set if it also applies to dimensions.
    template <typename Get, typename Set>
    FormRow& unitChoice(const char* outlet, const FormChoices& choices, Get get, Set set,
                        std::optional<int> ChosenDecimals::*decimals = nullptr)
    {
        return choice(
            outlet, choices, [get](TGDB& db) { return int(std::invoke(get, db.DefaultUnits())); },
            [=](TGDB& db, int code) {
                // Set for the decimals of lengths and angles; areas pass nothing here.
                if (decimals) {
                    ChosenDecimals chosen;
                    // The other member stays empty, which leaves that kind of decimals untouched.
                    chosen.*decimals = code;
                    SetDecimalsOfDimensions(db, chosen);
                }
                // std::invoke accepts both a setter of the record and a free function that takes
                // the record first.
                ChangeAndPropagate(db, [&](TGUnitRecord& units) { std::invoke(set, units, code); });
            });
    }

    static constexpr int kPopUpDigits = 20;

    void addLength()
    {
        line({"length", "Length:"}, [this] {
            unitChoice("drawingUnits", LengthUnits(), &TGUnitRecord::Units, ChooseLengthUnit)
                .Tip("Unit of lengths")
                .Width(kPopUpDigits);
            // The list starts empty because it depends on the unit: fractions and decimals have
            // different choices.
            unitChoice("drawingUnitAccuracy", {}, &TGUnitRecord::Accuracy, ChooseAccuracy,
                       &ChosenDecimals::ofLengths)
                .Choices([this] {
                    return DefaultUnits().IsFractional() ? FractionalAccuracies() : DecimalAccuracies();
                })
                .Tip("Decimals or fractions of lengths")
                .Width(kPopUpDigits);
        });
    }

    void addArea()
    {
        line({"area", "Area:"}, [this] {
            unitChoice("areaUnits", AreaUnits(), &TGUnitRecord::AreaUnits, ChooseAreaUnit)
                .Tip("Unit of areas")
                .Width(kPopUpDigits);
            unitChoice("areaAccuracy", DecimalAccuracies(), &TGUnitRecord::AreaAccuracy,
                       &TGUnitRecord::SetAreaAccuracy)
                .Tip("Decimals of areas")
                .Width(kPopUpDigits);
        });
    }

    void addAngle()
    {
        line({"angle", "Angle:"}, [this] {
            unitChoice("angleUnits", AngleUnits(), &TGUnitRecord::AngleUnits, ChooseAngleUnit)
                .Tip("Unit of angles")
                .Width(kPopUpDigits);
            unitChoice("angleAccuracy", {}, &TGUnitRecord::AngleAccuracy, &TGUnitRecord::SetAngleAccuracy,
                       &ChosenDecimals::ofAngles)
                .Choices([this] { return AngleAccuracies(DefaultUnits().AngleUnits()); })
                .Tip("Decimals of angles")
                .Width(kPopUpDigits);
        });
        angle(
            {"northField", "North:"}, [](TGDB& db) { return db.DefaultUnits().ReferenceAngle(); },
            [](TGDB& db, double north) {
                ChangeAndPropagate(db, [=](TGUnitRecord& units) { units.SetReferenceAngle(north); });
            })
            .InUnits([this] {
                // The field can be used while angles are bearings, which are themselves measured
                // from this direction. It is therefore shown as a plain angle, in a copy of the
                // units.
                TGUnitRecord units = DefaultUnits();
                units.SetAngleUnits(kPlainAngle);
                return units;
            })
            .Tip("The direction that bearings are measured from")
            .EnabledWhen([this] { return DefaultUnits().AngleUnits() == kBearing; });
    }

    void addScale()
    {
        // Changes which scales are offered, since Scales() builds its list from this preference.
        choice({"drawingType", "Drawing type:"}, {"Architecture", "Engineering", "Landscape"},
               PREFERRED(ScaleMenu))
            .Width(kPopUpDigits);
        // An entry has its position in the list as value, matching what ListedScale() returns. The
        // last entry has -1 and is shown for a scale that is not listed.
        choice({"drawingUnitsScale", "Scale:"}, {}, ListedScale, ChooseListedScale)
            .Choices([this] {
                const QStringList scales = Scales(DefaultUnits());
                FormChoices choices(scales.begin(), scales.end());
                choices.emplace_back(Text(u"Other"_qs), kOtherScale);
                return choices;
            })
            .Width(kPopUpDigits);
        line({"ratio", "Ratio:"}, [this] {
            ratioSide("scaleDenominator", &Ratio::paper).Tip("Length on paper").Suffix("on paper =");
            ratioSide("scaleNumerator", &Ratio::real).Tip("Real length");
        });
        label({"keptSize",
               "Objects keep their size on paper, and dimensions their unit. Undo does not restore "
               "the scale."})
            .VisibleWhen([this] { return HoldsObjects(db()); });
    }

    static int ListedScale(TGDB& db)
    {
        const QStringList scales = Scales(db.DefaultUnits());
        const QString listed = FindScaleMenuWithScale(scales, db.DefaultDrawingScale());
        return listed.isNull() ? kOtherScale : int(scales.indexOf(listed));
    }

    static void ChooseListedScale(TGDB& db, int place)
    {
        // value() returns a null string for a place outside the list, so choosing the last entry,
        // with -1, changes nothing.
        if (const QString text = Scales(db.DefaultUnits()).value(place); !text.isNull())
            SetScale(db, text);
    }

    FormRow& ratioSide(const char* outlet, QString Ratio::*side)
    {
        const auto store = [this, outlet, side](TGDB& db, const QString& typed) {
            // Text that is no length, or a length of 0 or less, is refused before anything is
            // stored, so the scale stays positive.
            if (ParseUnits(typed, TGUnitRecord()).value_or(0) <= 0)
                return SayRefused(*findChild<QWidget*>(outlet), typed);
            // The other half comes from the present text: with "1 cm = 1 m", typing 2 cm for the
            // paper gives "2 cm = 1 m".
            Ratio ratio(db);
            ratio.*side = typed.trimmed();
            SetScale(db, u"%1 = %2"_qs.arg(ratio.paper, ratio.real));
        };
        return text(
                   outlet, [side](TGDB& db) { return QString(Ratio(db).*side); }, store)
            .Width(10);
    }
};

const Inspector<TGDrawingSetupUnitsView> kUnits(TGAssignedUUID::drawingSetupUnitsID);

} // namespace
