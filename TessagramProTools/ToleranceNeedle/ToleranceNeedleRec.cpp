/*
 * Carries the unit, accuracy and tolerances of dimensions in a record. Adopt reads them from a
 * dimension, and Inject writes them to one and rebuilds its text. Both look into groups, Inject at
 * every member and Adopt at the last one. The record holds tolerances as real lengths, so each
 * direction converts them with the scale of the drawing. Until the record is filled, FollowDrawing
 * keeps its units those of the drawing.
 */
#include "TessagramProTools/ToleranceNeedle/ToleranceNeedleRec.h"

#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

ToleranceNeedleRec gToleranceNeedle;

namespace {

using Flag = TGDimensionDataRef;

void InjectLine(TGPtr<TGDB> db, const aDimLineRec& needle, TGObject& dimension)
{
    const double scale = db->EffectiveUnits().Scale();
    // The sign of the stored unit tells whether it is shown, and a negative one is hidden. The
    // system is taken from the old unit, so that a metric dimension stays metric.
    EUnits units = EUnits(std::abs(dimension.Units()));
    const bool english = IsEnglishMeasure(units);
    // Taken before anything is changed, so that the old tolerances are left out and the user's
    // words can be put back at the end.
    const QString words = DimensionTextWithoutTolerances(dimension.DimText()).text;
    // Words without a digit do not count as a number, so such a dimension still gets the new unit.
    const bool hasOwnNumber =
        HasOwnValue(words) && std::ranges::any_of(words, [](QChar letter) { return letter.isDigit(); });
    if (!hasOwnNumber) // a typed number stays, in its unit
        units = english ? ChoiceToEUnits(needle.EngChoice) : ChoiceToEUnits(needle.MetChoice);
    const bool isFractional = units == kFractionalInches || units == kFeetAndInches;
    const bool showsUnit = needle.ShowUnit || isFractional;

    dimension.SetUnits(showsUnit ? units : -units);
    // The accuracy has three meanings, and the record has a field for each: metric decimals,
    // fractions and decimal inches.
    dimension.SetAccuracy(!english ? needle.MNbrDecs : isFractional ? needle.NbrFracs : needle.ENbrDecs);
    dimension.SetNumTolerances(needle.DimStyle);
    dimension.SetTolerance1(ScaleToLocal(scale, needle.Tol1));
    dimension.SetTolerance2(ScaleToLocal(scale, needle.Tol2));
    dimension.SetDimFlag(Flag::literalTolerances, false);
    // Comes last, as the text depends on the unit, accuracy and tolerances set above.
    SetDimLineText(db, scale, words, dimension);
}

} // namespace

ToleranceNeedleRec::ToleranceNeedleRec()
{
    measure.MNbrDecs = 3;
    measure.ENbrDecs = 2;
    measure.NbrFracs = 1;
    measure.ShowUnit = true;
    measure.DualDims = false;
}

void ToleranceNeedleRec::FollowDrawing(TGPtr<TGDB> db)
{
    // A filled needle keeps its units in whatever drawing it is used.
    if (isFilled || !db)
        return;
    const auto units = static_cast<signed char>(db->EffectiveUnits().Units());
    DUnitsToChoices(units, measure.IsEngMeas, measure.ShowUnit, measure.EngChoice, measure.MetChoice);
}

QString ToleranceNeedleRec::Description(bool english, double length) const
{
    BaseDimension shown(measure);
    shown.measure.IsEngMeas = english;
    // Limits are shown as whole sizes, not as differences. With a length of 50 and tolerances of
    // 0.2 and -0.1, they become 50.2 and 49.9. Only the copy is changed.
    if (measure.DimStyle == kLimits) {
        shown.measure.Tol1 += length;
        shown.measure.Tol2 += length;
    }
    return shown.Description();
}

bool Inject(TGPtr<TGDB> db, const ToleranceNeedleRec& needle, TGObject& object)
{
    if (IsPlainGroup(object)) {
        bool hasChanged = false;
        // The result is combined after the call, so that a success does not keep later members
        // from being changed.
        for (TGObject& member : object.GroupList())
            hasChanged |= Inject(db, needle, member);
        return hasChanged;
    }
    if (!DimensionLineOf(object))
        return false;
    TGObject& dimension = object.ObjectType() == TGObjectType::dimLine ? object : object.GroupList()[0];
    // The new text may have another size, so the old place is noted first for the two calls that
    // settle the text and its leader.
    const TGRect textBefore = dimension.TextRect();
    InjectLine(db, needle.measure, dimension);
    KeepPlaceOfText(object, textBefore);
    InitCirDimLeader(object, textBefore);
    object.SetChanged();
    return true;
}

bool Adopt(TGPtr<TGDB> db, const TGObject& object, ToleranceNeedleRec& needle)
{
    if (IsPlainGroup(object)) {
        const std::vector<TGObject> members(object.GroupList().begin(), object.GroupList().end());
        return !members.empty() && Adopt(db, members.back(), needle);
    }
    const TGObject* const dimension = DimensionLineOf(object);
    if (!dimension)
        return false;
    needle.isFilled = true;
    aDimLineRec& set = needle.measure;
    // Must run before the accuracy is stored, since the choice made here decides whether it counts
    // as fractions. The other two accuracies keep their values.
    DUnitsToChoices(static_cast<signed char>(dimension->Units()), set.IsEngMeas, set.ShowUnit, set.EngChoice,
                    set.MetChoice);
    const auto accuracy = short(dimension->Accuracy());
    if (!set.IsEngMeas)
        set.MNbrDecs = accuracy;
    else if (set.EngChoiceFractional())
        set.NbrFracs = accuracy;
    else
        set.ENbrDecs = accuracy;
    const double scale = db->EffectiveUnits().Scale();
    set.DimStyle = short(dimension->NumTolerances());
    set.Tol1 = ScaleToGlobal(scale, dimension->Tolerance1());
    set.Tol2 = ScaleToGlobal(scale, dimension->Tolerance2());
    return true;
}
