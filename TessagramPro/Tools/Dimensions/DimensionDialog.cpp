/*
 * Builds the form for the shared dimension settings, along with rows that other dialogs reuse.
 * Fields and visibility conditions work directly on gDimLineSet, gDimSmartLayer and the favorites,
 * so the sample and all rows see the same values. The constructor makes sure that the favorites
 * exist and then adds the rows from top to bottom. Confirming the dialog writes the favorites out.
 */
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"

#include "TessagramPro/Dialogs/FavoriteRows.h"
#include "TessagramPro/Dialogs/SmartLayerRows.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

aSmartLayer gDimSmartLayer{false, u"Dimensions"_qs};

namespace {

constexpr int kMostDecimals = 6;

const StoredSetting kStoredLayer("DimSmartLyr", gDimSmartLayer);

// The position in the list is the number of decimals, so it must start at 0 and have no gaps:
// entry 3 reads 0.000.
FormChoices Decimals()
{
    FormChoices choices;
    for (int decimals = 0; decimals <= kMostDecimals; ++decimals)
        choices.emplace_back(decimals == 0 ? u"0"_qs : u"0."_qs + QString(decimals, u'0'));
    return choices;
}

// The position in the list is an exponent of two: entry 4 reads 1/16, because 1 << 4 is 16, and
// entry 0 stands for whole inches.
FormChoices Fractions()
{
    FormChoices choices;
    for (int exponent = 0; exponent <= kFinestDimensionFraction; ++exponent)
        choices.emplace_back(exponent == 0 ? u"1"_qs : u"1/%1"_qs.arg(1 << exponent));
    return choices;
}

// Runs the same MakeDimensions as the tools, on a temporary horizontal line, so the sample follows
// each setting. With a width of 320, half is 160 - 40 = 120, and the line is 240 long.
void DrawSample(TGPtr<TGDB> db, const QRectF& bounds)
{
    constexpr double kMargin = 40;
    const TGPoint middle(bounds.center()), half(bounds.width() / 2 - kMargin, 0);
    TGObject line(TGObjectType::line);
    GetDimLineStyle(&line);
    line.SetLinePts(middle - half, middle + half);
    for (const TGObject& dimension : MakeDimensions(db, gDimLineSet, line))
        NSDrawItem(dimension);
}

/// Adds a field for the text before or after the value.
FormRow& AddPartOfText(FWDialog& dialog, const FormName& name, QString& text, bool suffix)
{
    // Splits the string anew for each use, since the field for the other part may have changed it.
    // The prefix is at 0 and the suffix at 1, which lets the flag `suffix` serve as the index.
    struct Parts
    {
        explicit Parts(const QString& text)
        {
            bool showValue = false;
            ParseUsersStr(text, around[0], around[1], showValue);
        }
        QString around[2];
    };
    return dialog.text(
        name, [&text, suffix] { return Parts(text).around[suffix]; },
        [&text, suffix](const QString& typed) {
            constexpr int kMostCharacters = 100;
            Parts parts(text);
            // A typed marker would be taken for the border of the value's place at the next split,
            // so markers are removed. That happens before the cut to 100 characters, so they don't
            // count.
            parts.around[suffix] = QString(typed).remove(dimensionMarker).left(kMostCharacters);
            // Joins both parts around a new place for the value: "ca. " and " typ." become "ca.
            // ^DIM^ typ.". Editing either part therefore brings the value back into a string that
            // had no place for it.
            text = parts.around[0] + u"^DIM^"_qs + parts.around[1];
        });
}

} // namespace

DimensionDialog::DimensionDialog(TGPtr<TGDB> db, const std::function<void(FWDialog&)>& addOwnRows)
    : FWDialog(db, GetTessagramProLocalizedNSString(u"Dimensions"_qs))
{
    // Has to come before gTheDimSetup is dereferenced below, since that is null until the
    // favorites are set up. If an active tool has loaded them already, this changes nothing.
    SetUpFavoritDimensions();
    Edit(gDimLineSet);
    Edit(gDimSmartLayer);
    Edit(*gTheDimSetup);
    // An empty function converts to false. A dialog with rows of its own gets neither the sample
    // nor the text rows.
    const bool isForPoints = bool(addOwnRows);
    if (isForPoints)
        addOwnRows(*this);
    else
        Sample({320, 56}, [db](Platform::GraphicsContext&, const QRectF& bounds) { DrawSample(db, bounds); });
    AddMeasureRows();
    check({"mRotTextBtn", "Text along the line"}, gDimLineSet.RotText);
    if (!isForPoints)
        AddTextRows();
    AddSmartLayerRows(*this, gDimSmartLayer);
    label({"mLayerHint", "Dimensions go to this layer only while Edit All Layers is on"}).VisibleWhen([] {
        return gDimSmartLayer.UseSmartLayer && !TGUserDefaults::AllLayers();
    });
    AddFavorites();
    Help([db] { ShowToolHelp(db); });
}

void DimensionDialog::AddMeasureRows()
{
    choice(
        {"mShowBtn", "Show:"}, {"Inches", "Metric", "Inches over metric", "Metric over inches"},
        [] { return int(gDimLineSet.GetDimColorStyle()); },
        [](int shown) {
            // Choices 0 and 1 show one system, 2 and 3 both, and even numbers put inches first.
            // Choice 3 gives DualDims true, IsEngMeas false and EngOnTop false. With a single
            // system, EngOnTop keeps its value. The getter above must use the same numbering.
            gDimLineSet.DualDims = shown > 1;
            gDimLineSet.IsEngMeas = shown % 2 == 0;
            if (gDimLineSet.DualDims)
                gDimLineSet.EngOnTop = gDimLineSet.IsEngMeas;
        });
    AddUnitRows(*this, gDimLineSet, [] { return gDimLineSet.DualDims; });
    check({"mShowUnitBtn", "Show the unit"}, gDimLineSet.ShowUnit);
    check({"mHandFractionsBtn", "Fractions with a horizontal bar"}, gDimLineSet.HandFractions)
        .VisibleWhen([] { return !gDimLineSet.HideHandFractionsButton(); });
}

void DimensionDialog::AddTextRows()
{
    // The position is offered only for a single dimension whose text runs along the line. Each
    // label is paired with its constant, so the labels can be reordered without changing what is
    // stored.
    choice({"mTextPosBtn", "Text:"},
           {{"Above the line", kTextAbove}, {"In the line", kTextCentered}, {"Below the line", kTextBelow}},
           gDimLineSet.TextPos)
        .VisibleWhen([] { return !gDimLineSet.DualDims && gDimLineSet.RotText; });
    AddToleranceRows(*this, gDimLineSet);
    AddTextAroundValueRow(*this, gDimLineSet.UsersStr);
    line({"mMarksLine", "Radius, diameter:"}, [&] {
        TextLine({"mRadiusMarkText", {}}, gDimLineSet.RadSuffix).Tip(u"Mark for a radius"_qs);
        TextLine({"mDiameterMarkText", {}}, gDimLineSet.DiaSuffix).Tip(u"Mark for a diameter"_qs);
        check({"mMarksFollowBtn", "After the value"}, gDimLineSet.SuffixDiaDims);
    });
}

void DimensionDialog::AddFavorites()
{
    // The functions below keep a reference to the list that gTheDimSetup owns, so it must not be
    // reset while the dialog exists. BaseDimension(gDimLineSet) is built at each call, so matching
    // and adding use the values now in the form.
    FavoriteDimensions& favorites = *gTheDimSetup;
    AddFavoriteRows(
        *this, {.buttons = [&favorites] { return favorites.Buttons(); },
                .choose = [&favorites](long index) { ChooseFavoriteDimension(favorites.GetSetup(index)); },
                .matching = [&favorites] { return favorites.MatchingDims(BaseDimension(gDimLineSet)); },
                .add = [&favorites] { favorites.AddSetup(BaseDimension(gDimLineSet)); },
                .remove = [&favorites](long index) { favorites.DeleteSetup(index); }});
}

void DimensionDialog::PerformOK()
{
    gTheDimSetup->WriteOut();
}

void AddUnitRows(FWDialog& dialog, aDimLineRec& set, const std::function<bool()>& showsBoth)
{
    // Holds showsBoth by copy, since the conditions are asked again after this function has
    // returned. The record `set` is held by reference and must outlive the dialog. With only
    // inches in use, shows(true) is true and shows(false) is false.
    const auto shows = [&set, showsBoth](bool english) { return showsBoth() || set.IsEngMeas == english; };
    dialog
        .line({"mEnglishLine", "Inches:"},
              [&] {
                  dialog.choice(
                      {"mEngUnitBtn", ""},
                      {"Inches", "Feet", "Miles", "Fractional Inches", "Feet and Inches"},
                      [&set] { return int(set.GetEngChoiceMenuIndex()); },
                      [&set](int index) { set.SetEngChoice(short(index)); });
                  // Adds both the decimals and the fractions; the chosen unit decides which of
                  // them is visible.
                  AddAccuracyRow(dialog, set.ENbrDecs, set.NbrFracs,
                                 [&set] { return set.EngChoiceFractional(); });
              })
        .VisibleWhen([shows] { return shows(true); });
    dialog
        .line({"mMetricLine", "Metric:"},
              [&] {
                  dialog.choice({"mMetricUnitBtn", ""},
                                {"Millimeters", "Centimeters", "Meters", "Kilometers"}, set.MetChoice);
                  dialog.choice({"mMetDecimalsBtn", "Decimals:"}, Decimals(), set.MNbrDecs);
              })
        .VisibleWhen([shows] { return shows(false); });
}

void AddToleranceRows(FWDialog& dialog, aDimLineRec& set)
{
    // Tolerances are shown and typed in the units of the system that comes first. IsEngMeas is
    // changed in a copy, so that the real settings stay as they are. Passing a function instead of
    // a finished record lets the fields follow a later change of unit.
    const auto units = [&set] {
        aDimLineRec first = set;
        first.IsEngMeas = set.FirstIsEnglish();
        TGUnitRecord shown;
        shown.SetScale(1);
        first.SetOurUnitRec(shown);
        return shown;
    };
    AddToleranceLine(dialog, set.DimStyle, [&] {
        return std::pair(&dialog.LengthIn({"mTolerance1Text", {}}, set.Tol1, units, LengthSign::kept),
                         &dialog.LengthIn({"mTolerance2Text", {}}, set.Tol2, units, LengthSign::kept));
    });
}

// The menu position is stored as the style, so the labels must keep the order of the style
// constants. The record that holds `style` has to outlive the dialog, because the conditions read
// it by reference.
void AddToleranceLine(FWDialog& dialog, short& style,
                      const std::function<std::pair<FormRow*, FormRow*>()>& addFields)
{
    dialog.line({"mTolerancesLine", "Tolerance:"}, [&] {
        dialog.choice({"mToleranceStyleBtn", ""}, {"None", "Symmetric", "Two deviations", "Limits"}, style);
        const auto [first, second] = addFields();
        first->VisibleWhen([&style] { return style != kNoTolerance; });
        // Takes in kLimits as well as kTwoTolerances, since both need two values.
        second->VisibleWhen([&style] { return style >= kTwoTolerances; });
    });
}

void AddTextAroundValueRow(FWDialog& dialog, QString& userString)
{
    dialog.line({"mTextLine", "Before and after:"}, [&] {
        AddPartOfText(dialog, {"mPrefixText"}, userString, false).Tip(u"Before the value"_qs);
        AddPartOfText(dialog, {"mSuffixText"}, userString, true).Tip(u"After the value"_qs);
    });
}

// The two rows have opposite conditions, so exactly one shows. The hidden one keeps its value for
// a later change of unit.
void AddAccuracyRow(FWDialog& dialog, short& decimals, aNbrFracts& finest,
                    const std::function<bool()>& isFraction)
{
    dialog.choice({"mEngDecimalsBtn", "Decimals:"}, Decimals(), decimals).VisibleWhen([isFraction] {
        return !isFraction();
    });
    dialog.choice({"mEngFractionsBtn", "Finest fraction:"}, Fractions(), finest).VisibleWhen(isFraction);
}
