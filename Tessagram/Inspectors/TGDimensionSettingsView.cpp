/*
 * Shows and changes the settings of the selected dimensions or, with none selected, of those that
 * the current tool will make. Shown() collects one Settings per dimension and keeps them until the
 * next refresh or change; rows read them through Reading, which gives a value only if all agree.
 * Storing sends an edit to Change, which applies it either to the tool's defaults or to every
 * selected dimension in one step. Lengths and angles are never mixed: the first dimension decides
 * which of them the pane handles, and First() decides which rows and choices fit.
 */
#include "Tessagram/Dialogs/DrawingSetup/UnitChoices.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionKinds.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

using Flag = TGDimensionDataRef::Flag;

/// The settings of an existing dimension, or of those that a tool will make.
struct Settings : DimDefaults
{
    QString text; ///< a template or custom text
    bool angular = false;
    double scale = 1; ///< the scale of the stored tolerances
    // Only for an existing dimension:
    QString value; ///< as shown
    // The default text for this kind of dimension, which replaces a custom text when the value is
    // cleared.
    QString usualText;
};

Settings SettingsOf(const TGObjectSpec& dimension)
{
    const TGObject& measuring = *MeasuringPartOf(dimension);
    Settings settings;
    settings.angular = measuring.ObjectType() == TGObjectType::dimArc;
    settings.scale = MeasuringBaseOf(dimension.List()).scale;
    GetDimSettings(measuring.DimData(), settings, settings.text, settings.angular);
    // Tolerances have rows of their own, so the text is taken without them.
    const QString shown = DimensionTextWithoutTolerances(settings.text).text;
    settings.text = AssembleDimensionText(shown, {}, {}, {}, kNoTolerance);
    // A custom text is its own value. Otherwise only the part that stands for the measurement is
    // taken out of the shown text.
    settings.value = HasOwnValue(shown) ? shown : ExtractDimensionSubstring(shown);
    settings.usualText = TGUserDefaults::IndexedDimString(*KindOf(dimension));
    // The check box follows what is drawn: arrows shown outside turn it off, even if the stored
    // flag says inside.
    if (PartsShowArrowsOutside(dimension))
        settings.SetFlag(Flag::arrowsInside, false);
    return settings;
}

Settings SettingsOf(TGDB& db, DimensionKind kind)
{
    // The values follow the order of declaration: the DimDefaults base, text, angular and scale.
    // The value and the usual text stay empty, since nothing has been measured yet.
    return {db.ToolSettings().dimDefaults[kind], TGUserDefaults::IndexedDimString(kind),
            kind == kAngularDimension, db.DefaultDrawingScale()};
}

/// The selected dimensions of the same kind as the first one: either lengths or angles.
std::vector<TGObjectSpec> SelectedDimensions(TGPtr<TGDB> db)
{
    std::vector<TGObjectSpec> dimensions;
    std::optional<TGObjectType> type;
    for (const TGObjectSpec& each : db->GetSelectionInfo()->Dimensions()) {
        // Until a dimension has been accepted, its type is compared with itself and passes. With a
        // length, an angle and a length selected, the second is then left out. Invalid entries and
        // those without a measuring part are skipped.
        const TGObject* const measuring = each.Valid() ? MeasuringPartOf(each) : nullptr;
        if (!measuring || measuring->ObjectType() != type.value_or(measuring->ObjectType()))
            continue;
        type = measuring->ObjectType();
        dimensions.push_back(each);
    }
    return dimensions;
}

bool IsFractional(const DimDefaults& settings)
{
    return TGUnitRecord(settings.Units(), 0).IsFractional();
}

void SetUnits(Settings& settings, int code)
{
    // Kept to see whether the change crosses between decimals and fractions. Only then is the
    // accuracy reset to the usual one; between two decimal units the user's choice stays. Gradians
    // merely limit it to five decimals.
    const DimDefaults before = settings;
    settings.SetUnits(EUnits(code));
    if (settings.angular && code == kGrads)
        settings.SetAngleAccuracy(std::min(settings.AngleAccuracy(), kFiveAngleDecimals));
    else if (!settings.angular && IsFractional(settings) != IsFractional(before))
        settings.SetAccuracy(UsualAccuracy(IsFractional(settings)));
}

/// Azimuths and bearings are directions. The angle between two lines is shown in degrees instead.
int ShownUnits(const Settings& settings)
{
    if (!settings.angular)
        return settings.Units();
    return settings.AngleUnits() == kGrads ? kGrads : kPlainAngle;
}

/// The text of an angular dimension is either centered or placed by the user.
int Placement(const Settings& settings)
{
    // A placement meant for lengths, such as kTextAbove, shows as As Placed for an angle, so it
    // matches one of the two choices that Placements offers.
    const int placement = settings.Justification();
    return settings.angular && placement != kTextCentered ? kTextByUser : placement;
}

FormChoices Placements(bool angular)
{
    const FormChoice asPlaced{"As Placed", kTextByUser}, centered{"Centered", kTextCentered};
    if (angular)
        return {asPlaced, centered};
    return {asPlaced,
            {"Above", kTextAbove},
            centered,
            {"Below", kTextBelow},
            {"Left", kTextBeyondLeft},
            {"Right", kTextBeyondRight}};
}

/// The text before and after the number becomes part of the custom text. An empty value restores the measured
/// one.
void SetValue(Settings& settings, const QString& typed)
{
    // Merely leaving the field must not turn a measured value into a typed one.
    if (typed == settings.value)
        return;
    const QString value = StringWithDimensionSymbolsRemoved(typed);
    SayUntilNextPress(u"Only the number has changed, not what it measures; clear Value to measure again"_qs,
                      std::ranges::any_of(value, [](QChar letter) { return letter.isDigit(); }));
    // A custom text is replaced as a whole. A template keeps its surroundings: with the prefix "R
    // " and the suffix " mm", typing 12 gives "R 12 mm", which no longer measures. Clearing the
    // value of a template changes nothing, as it measures already.
    if (HasOwnValue(settings.text))
        settings.text = value.isEmpty() ? settings.usualText : value;
    else if (const DimensionTextParts parts = DecomposeDimensionString(settings.text); !value.isEmpty())
        settings.text = parts.prefix + value + parts.suffix;
}

/// The selected dimensions or, with none selected, those that the current tool will make.
class TGDimensionSettingsView : public InspectorPane
{
public:
    TGDimensionSettingsView() : InspectorPane("TGDimensionSettingsView")
    {
        // While nothing is selected, the tool decides what is shown, so a change of tool matters
        // as much as one of the selection.
        Follow(kToolDidChangeNotification);
        FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
        label({"hint", "Select a dimension or a dimension tool."}).VisibleWhen([this] {
            return Shown().empty();
        });
        group("settings", [this] {
            AddNumber();
            AddText();
            AddTolerances();
        }).VisibleWhen([this] { return !Shown().empty(); });
    }

private:
    void AddNumber()
    {
        // Accuracy is named as a change too, because SetUnits may adapt it to the new units.
        choice({"unitsPopUp", "Units:"}, {}, Reading(ShownUnits),
               Storing({.accuracy = true, .units = true}, SetUnits))
            .Choices([this] {
                return First().angular ? FormChoices{{"Degrees", kPlainAngle}, {"Gradians", kGrads}}
                                       : LengthUnits();
            });
        const auto hasFractions = [this] { return !First().angular && IsFractional(First()); };
        // Two rows edit the same accuracy, one with decimal and one with fractional choices. Their
        // conditions are opposites, so one of them is visible at a time.
        const auto accuracy = [this](const FormName& name) -> FormRow& {
            return choice(name, {}, Reading(&Settings::Accuracy),
                          Storing({.accuracy = true}, &Settings::SetAccuracy));
        };
        accuracy({"accuracyPopUp", "Decimals:"})
            .Tip("Zeros at the end show once Remove trailing zeros is off, in Drawing Setup ▸ Dimensions")
            .Choices([this] {
                const Settings first = First();
                return first.angular ? AngleAccuracies(first.AngleUnits()) : DecimalAccuracies();
            })
            .VisibleWhen([hasFractions] { return !hasFractions(); });
        accuracy({"fractionPopUp", "Finest fraction:"})
            .Choices(FractionalAccuracies)
            .VisibleWhen(hasFractions);
        flag({"stackedFractions", "Stacked fractions"}, Flag::horizontalFractionBar)
            .VisibleWhen(hasFractions);
        check({"showUnits", "Show units"}, Reading(&Settings::ShowUnits),
              Storing({.units = true}, &Settings::SetShowUnits))
            .VisibleWhen([this] { return !First().angular; })
            .EnabledWhen([this] {
                const auto hasChoice = [](const Settings& s) { return s.Units() != kFeetAndInches; };
                return std::ranges::any_of(Shown(), hasChoice); // feet and inches always show their units
            });
    }

    void AddText()
    {
        // A tool has measured nothing yet, so this row needs a selected dimension.
        text({"valueField", "Value:"}, Reading([](const Settings& s) { return QString(s.value); }),
             Storing({.text = true}, SetValue))
            .Tip("Type a value to replace the measured one; clear it to measure again")
            .VisibleWhen([this] { return db() && !SelectedDimensions(db()).empty(); });
        affix({"prefixField", "Prefix:"}, &DimensionTextParts::prefix);
        affix({"suffixField", "Suffix:"}, &DimensionTextParts::suffix);
        choice({"placementPopUp", "Text:"}, {}, Reading(Placement),
               Storing({.justification = true}, &Settings::SetJustification))
            .Choices([this] { return Placements(First().angular); });
        flag({"rotatedText", "Text follows the line"}, Flag::rotatedText);
        flag({"arrowsInside", "Arrows inside"}, Flag::arrowsInside);
    }

    void AddTolerances()
    {
        choice({"tolerancesPopUp", "Tolerance:"}, {"None", "Plus or Minus", "Upper and Lower", "Limits"},
               Reading(&Settings::NumTolerances),
               Storing({.numTolerances = true}, &Settings::SetNumTolerances));
        // Upper is visible from one tolerance on, Lower only with two or more, by the kind passed
        // to each row.
        tolerance({"tolerance1Field", "Upper:"}, kOneTolerance, &Settings::Tolerance1,
                  &Settings::SetTolerance1, {.tolerance1 = true});
        tolerance({"tolerance2Field", "Lower:"}, kTwoTolerances, &Settings::Tolerance2,
                  &Settings::SetTolerance2, {.tolerance2 = true});
        flag({"literalTolerances", "Tolerances as typed"}, Flag::literalTolerances).VisibleWhen([this] {
            return First().NumTolerances() >= kOneTolerance;
        });
    }

    FormRow& flag(const FormName& name, Flag bit)
    {
        // A Flag is the position of a bit, while the changes need a mask: position 3 gives 8. Only
        // this flag is named as changed.
        return check(
            name, Reading([bit](const Settings& s) { return s.Flag(bit); }),
            Storing({.flags = quint16(1 << bit)}, [bit](Settings& s, bool on) { s.SetFlag(bit, on); }));
    }

    // Adds a row for the text on one side of the measured value. The other side is taken from the
    // present text of each dimension and so stays as it is.
    void affix(const FormName& name, QString DimensionTextParts::*side)
    {
        const auto set = [side](Settings& settings, const QString& words) {
            DimensionTextParts parts = DecomposeDimensionString(settings.text);
            // Without its dimension symbols, what was typed can't be mistaken for the place of the
            // measured value.
            parts.*side = StringWithDimensionSymbolsRemoved(words);
            settings.text = parts.prefix + dimensionMarker + dimensionMarker + parts.suffix;
        };
        text(name, Reading([side](const Settings& s) {
                 // A custom text can't be divided into a template's parts, so the row is empty for
                 // it, and disabled if any shown dimension has one.
                 return HasOwnValue(s.text) ? QString() : DecomposeDimensionString(s.text).*side;
             }),
             Storing({.text = true}, set))
            .EnabledWhen([this] {
                return std::ranges::none_of(Shown(), [](const Settings& s) { return HasOwnValue(s.text); });
            });
    }

    /// Adds two rows of which one is visible, for lengths or for angles in degrees. A length is the real one,
    /// since the selected dimensions may be on layers with different scales.
    void tolerance(const FormName& name, ToleranceKind from, double (DimDefaults::*get)() const,
                   void (DimDefaults::*set)(double), const DimChanges& changes)
    {
        // Makes the condition for one of the two rows: lengths or angles must match, and there
        // must be enough tolerances.
        const auto isFor = [this, from](bool angular) {
            return [this, from, angular] {
                return First().angular == angular && First().NumTolerances() >= from;
            };
        };
        // At a scale of 50, a typed 100 is stored as 2 and shown as 2 × 50 = 100. Each dimension
        // is divided by its own scale, so all get the same real tolerance.
        length(name, Reading([get](const Settings& s) { return (s.*get)() * s.scale; }),
               Storing(changes, [set](Settings& s, double length) { (s.*set)(length / s.scale); }))
            .InUnits([this] { return ToleranceUnits(); })
            .VisibleWhen(isFor(false));
        // Angles have no scale, so they are stored as typed. Both rows exist at once, hence the
        // different outlet name.
        number({name.outlet + u"Degrees"_qs, name.label}, Reading(get), Storing(changes, set))
            .Decimals(4)
            .Suffix(u"°"_qs)
            .VisibleWhen(isFor(true));
    }

    TGUnitRecord ToleranceUnits()
    {
        TGUnitRecord units = db() ? db()->EffectiveUnits() : TGUnitRecord();
        // A length uses its own units and accuracy instead of the drawing's. The scale is 1
        // because the row has already applied it; otherwise it would count twice.
        if (const Settings first = First(); !first.angular) {
            units.SetUnits(first.Units());
            units.SetAccuracy(first.Accuracy());
            units.SetScale(1);
        }
        return FineUnits(units);
    }

    /// Collected once for all controls in a refresh.
    const std::vector<Settings>& Shown()
    {
        if (mShown)
            return *mShown;
        // Created before anything is collected, so even without a drawing there is a list to refer
        // to. The reference is valid until mShown is reset.
        mShown.emplace();
        if (!db())
            return *mShown;
        for (const TGObjectSpec& dimension : SelectedDimensions(db()))
            mShown->push_back(SettingsOf(dimension));
        // The tool counts only if no dimension was collected above.
        if (const auto kind = KindOfCurrentTool(); kind && mShown->empty())
            mShown->push_back(SettingsOf(*db(), *kind));
        return *mShown;
    }
    void DidRefresh() override { mShown.reset(); }
    // Gives default settings if nothing is shown, so conditions can ask without testing for that.
    Settings First() { return Shown().empty() ? Settings() : Shown().front(); }

    // Makes the reading function of a row from a getter, which may be a member function or a
    // lambda. Prefixes "R" and "R" give "R", while "R" and "D" give no value. With nothing shown,
    // the default settings supply the value.
    template <typename Get, typename Value = std::invoke_result_t<Get, const Settings&>>
    std::function<std::optional<Value>()> Reading(Get get)
    {
        return [this, get]() -> std::optional<Value> {
            const Value first = std::invoke(get, First());
            const bool allAgree = std::ranges::all_of(
                Shown(), [&](const Settings& each) { return std::invoke(get, each) == first; });
            return allAgree ? std::optional(first) : std::nullopt;
        };
    }

    template <typename Set>
    struct Setter
    {
        // Left open for any type, since rows pass numbers, flags or text; the call to set converts
        // it if needed.
        void operator()(const auto& value) const
        {
            pane->Change(changes, [&](Settings& settings) { std::invoke(set, settings, value); });
        }

        TGDimensionSettingsView* pane;
        DimChanges changes;
        Set set;
    };
    template <typename Set>
    Setter<Set> Storing(const DimChanges& changes, Set set)
    {
        return {this, changes, set};
    }

    void Change(const DimChanges& changes, const std::function<void(Settings&)>& change)
    {
        // What was collected describes the state before the change, so it must not be used
        // afterwards.
        mShown.reset();
        const TGPtr<TGDB> drawing = db();
        if (!drawing)
            return;
        if (const auto kind = KindOfCurrentTool(); kind && SelectedDimensions(drawing).empty()) {
            Settings settings = SettingsOf(*drawing, *kind);
            change(settings);
            // Only the DimDefaults part of the settings is copied here. The text isn't in it and
            // is saved separately for the kind.
            drawing->ToolSettings().dimDefaults[*kind] = settings;
            TGUserDefaults::SetIndexedDimString(*kind, settings.text);
            drawing->NoteChange();
            return;
        }
        // Without this test, a step would begin although there is nothing to change.
        if (SelectedDimensions(drawing).empty())
            return;
        ChangeSelectionOrTools(drawing, [&] {
            drawing->InvalSelectionInfo(); // starting the step may have replaced objects by copies
            for (const TGObjectSpec& dimension : SelectedDimensions(drawing)) {
                // Every dimension starts from its own settings, so a new prefix leaves each with
                // its own suffix. The changes tell ChangeDimension what was edited.
                Settings settings = SettingsOf(dimension);
                change(settings);
                ChangeDimension(drawing, dimension, settings, settings.text, changes);
            }
        });
    }

    // No value means not collected yet; an empty list means that there is nothing to show.
    std::optional<std::vector<Settings>> mShown;
};

// Constructing this object ties the pane to its identifier; nothing here uses it by name.
const Inspector<TGDimensionSettingsView> kDimension(TGAssignedUUID::dimensionSettingsID);

} // namespace
