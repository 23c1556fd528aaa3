/*
 * Changes the settings of dimensions and brings their text, arrows and leader up to date. A
 * dimension is either a bare line or arc object, or a group in which one measuring part holds the
 * settings, so the code first looks up that part. New settings, another scale, other zeros or
 * other decimals then lead to RebuildDimension(), and the callers here run NoteArrowPlaces()
 * first, because the rebuild decides by a flag where the arrows go. Dimensions on layers are
 * reached through lists and nested groups. Those in symbols need a separate walk, which works on
 * the definitions and uses their own scales.
 */
#include "Tessagramdb/Dimensions/EditDimensions.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/External/ExternalKinds.h"

#include <algorithm>
#include <functional>
#include <optional>

using T = TGObjectType;
using Flag = TGDimensionDataRef::Flag;

// Settings

void GetDimSettings(TGDimensionDataRef dimension, DimDefaults& settings, QString& text, bool angular)
{
    // Units() is passed on with its sign: a negative value means that the unit is not shown.
    settings = DimDefaults(dimension.NumTolerances(), dimension.Accuracy(), dimension.TextJustification(),
                           dimension.Units(), dimension.DimFlags());
    // Angular tolerances are stored in radians but edited in degrees. TakeSettings() converts them
    // back.
    settings.SetTolerance1(angular ? RadToDeg(dimension.Tolerance1()) : dimension.Tolerance1());
    settings.SetTolerance2(angular ? RadToDeg(dimension.Tolerance2()) : dimension.Tolerance2());
    text = dimension.DimText();
}

namespace {

// The sign only tells whether the unit is shown, so it is removed before the unit is looked up.
bool IsInDecimals(const TGDimensionDataRef& dimension)
{
    return TGUnitRecord(EUnits(std::abs(dimension.Units())), 0).IsDecimal();
}

/// In a dimension with decimals, a horizontal fraction bar means that a tool for dual dimensions made it.
bool IsOfDualTool(const TGDimensionDataRef& dimension)
{
    return IsInDecimals(dimension) && dimension.DimFlag(Flag::horizontalFractionBar);
}

// Copies only those settings that are marked in `changes`, so that a selection of different
// dimensions keeps the rest. Tolerances of angular dimensions are expected in degrees.
void TakeSettings(TGDimensionDataRef dimension, const DimDefaults& settings, const DimChanges& changes,
                  bool angular)
{
    // Must be determined before the flags and units are overwritten, since it depends on both.
    const bool isOfDualTool = IsOfDualTool(dimension);
    // Takes the marked bits from the settings and the others from the dimension. With old flags
    // 0110, changes 0011 and settings 0001, this gives 0100 | 0001 = 0101.
    dimension.SetDimFlags((dimension.DimFlags() & ~changes.flags) | (settings.Flags() & changes.flags));
    if (changes.justification)
        dimension.SetTextJustification(settings.Justification());
    // Setting the same accuracy again must not clear ownDecimals, or the dimension would lose the
    // decimals that the user chose for it.
    if (changes.accuracy && settings.Accuracy() != dimension.Accuracy()) {
        dimension.SetAccuracy(settings.Accuracy());
        dimension.SetDimFlag(Flag::ownDecimals, false); // it may follow the drawing's decimals again
    }
    if (changes.units)
        dimension.SetUnits(settings.ShowUnits() ? settings.Units() : -settings.Units());
    if (changes.numTolerances)
        dimension.SetNumTolerances(settings.NumTolerances());
    if (changes.tolerance1)
        dimension.SetTolerance1(angular ? DegToRad(settings.Tolerance1()) : settings.Tolerance1());
    if (changes.tolerance2)
        dimension.SetTolerance2(angular ? DegToRad(settings.Tolerance2()) : settings.Tolerance2());
    // With decimals, the fraction bar flag serves as the mark of the dual tools, so it must not
    // come from the settings. A dimension that changes from fractions to decimals loses the flag.
    // Otherwise it would be taken for one half of a dual dimension.
    if (!angular && IsInDecimals(dimension))
        dimension.SetDimFlag(Flag::horizontalFractionBar, isOfDualTool);
}

} // namespace

// Replaces all settings and the whole text, unlike SetSelDimSettings(), which merges them into
// what the dimension has.
void SetDimEditSettings(TGDimensionDataRef dimension, const DimDefaults& settings, const QString& text,
                        bool angular)
{
    constexpr DimChanges kEverything{true, true, true, true, true, true, true, 0xffff};
    TakeSettings(dimension, settings, kEverything, angular);
    dimension.SetDimText(text);
}

// Changes the marked settings and merges the text. The settings are taken first because the merge
// reads the new literalTolerances flag and the new number of tolerances from the dimension. The
// old text is still there at that time, since only the last step replaces it.
void SetSelDimSettings(TGDimensionDataRef dimension, const DimDefaults& settings, const QString& text,
                       const DimChanges& changes, bool angular)
{
    TakeSettings(dimension, settings, changes, angular);
    const DimensionTextParts old = DecomposeDimensionString(dimension.DimText());
    QString merged = MergeDimensionEditText(dimension.DimText(), text, changes.text, changes.tolerance1,
                                            changes.tolerance2, dimension.DimFlag(Flag::literalTolerances),
                                            short(dimension.NumTolerances()));
    // The old number goes right after the marker. If there is no marker, indexOf() returns -1 and
    // the number is inserted at position 0. If the old text had no separate number, its first
    // tolerance takes that place.
    if (!HasOwnValue(merged)) // keep the wording of the old number
        merged.insert(merged.indexOf(dimensionMarker) + 1,
                      old.number.isEmpty() ? old.tolerance1 : old.number);
    dimension.SetDimText(merged);
}

// Parts

const TGObject* MeasuringPartOf(const TGObject& object)
{
    if (object.WhatObjInSet(T::dimLine, T::dimArc))
        return &object;
    const bool isWhole = IsWholeDimension(object, TGGroupType::linearDim) ||
                         IsWholeDimension(object, TGGroupType::angDim) || IsWholeCircleDimension(object);
    return isWhole ? &object.GroupList()[kMeasuringPart] : nullptr;
}

// Does not check the kind of object: call it only if MeasuringPartOf() does not return null. Any
// other group would yield an unrelated part.
TGObject& MeasuringPart(TGObject& dimension)
{
    return dimension.ObjectType() == T::grp ? dimension.GroupList()[kMeasuringPart] : dimension;
}

// Returns null for angles, too, so a null result does not mean that the object is no dimension.
const TGObject* DimensionLineOf(const TGObject& object)
{
    const TGObject* measuring = MeasuringPartOf(object);
    return measuring && measuring->ObjectType() == T::dimLine ? measuring : nullptr;
}

// Judges by the parts that exist, not by the arrowsInside flag. In a circle dimension, the leader
// has an arrow at its start but none at its end. In other groups, the first part for outside
// arrows is not empty. A bare line or arc has no such parts and yields false.
bool PartsShowArrowsOutside(const TGObject& dimension)
{
    if (dimension.ObjectType() != T::grp || !MeasuringPartOf(dimension))
        return false;
    const TGObjectList parts = dimension.GroupList();
    const TGObject& leader = parts[kCircleLeaderPart];
    return IsWholeCircleDimension(dimension) ? leader.ArrowAtStart() && !leader.ArrowAtEnd()
                                             : parts[kFirstOutsideArrowPart].NotEmptyObject();
}

// Must be called before RebuildDimension() if the arrows are to stay outside: the rebuild reads
// only the flag, which can still say "inside" when the parts show otherwise. The flag is only ever
// cleared here, never set.
void NoteArrowPlaces(TGObject& dimension)
{
    if (PartsShowArrowsOutside(dimension))
        dimension.GroupList()[kMeasuringPart].SetDimFlag(Flag::arrowsInside, false);
}

namespace {

/// While the arrows are outside, the measuring part has no pen. Restores that of a visible part.
void RestorePen(const TGObjectList& parts)
{
    // The first part with a pen pattern wins, since the condition fails for all later ones. A
    // measuring part that still has its pen is left alone.
    TGObject& measuring = parts[kMeasuringPart];
    for (const TGObject& part : parts)
        if (!measuring.PenPattern() && part.NotEmptyObject())
            measuring.SetPenPattern(part.PenPattern());
}

void PutArrowsInside(TGObject& dimension)
{
    const TGObjectList parts = dimension.GroupList();
    // Must come before the outside arrows are emptied, because they can be the parts that still
    // have the pen.
    RestorePen(parts);
    if (IsWholeCircleDimension(dimension))
        return parts[kCircleLeaderPart].SetArrowAtStart(false);
    // The slots are overwritten with empty objects instead of being removed, so the indexes of the
    // other parts stay valid.
    TGObjectSpec(kFirstOutsideArrowPart, parts) = TGObject();
    TGObjectSpec(kSecondOutsideArrowPart, parts) = TGObject();
}

void PutArrowsOutside(TGObject& dimension)
{
    // Each function only changes its own kind of dimension.
    InitDimLineArrowsOutside(dimension);
    InitDimArcArrowsOutside(dimension);
    InitCDArrowsOutside(dimension);
}

} // namespace

// Keeps the gap between the line and a text that the user placed beyond one of its ends, after the
// size of the text has changed. Must be called when the measuring part has its new text, with the
// rectangle from before. Circle dimensions are left to InitCirDimLeader().
void KeepPlaceOfText(TGObject& dimension, const TGRect& oldTextRect)
{
    if (!DimensionLineOf(dimension) || IsWholeCircleDimension(dimension))
        return;
    TGObject& measuring = MeasuringPart(dimension);
    const TGLine line = measuring.Line();
    // If the nearest point is not an end of the line, the text is beside the line and keeps the
    // place it has now.
    const TGPoint middle = oldTextRect.MidPt(), nearest = line.NearestPt(middle);
    if (measuring.TextJustification() != kTextByUser || (nearest != line.p1 && nearest != line.p2))
        return;
    const TGPoint outwards = (nearest - line.MidPt()).Normalized();
    // Half the change in size, because the centre is moved. If a text beyond the right end of a
    // horizontal line grows from 40 to 52, growth.h is 6: the centre moves 6 to the right and the
    // left edge stays. A shorter text gives a negative value and moves towards the line.
    const TGPoint growth = (measuring.TextRect().Size() - oldTextRect.Size()) / 2;
    const bool runsAlong = measuring.DimFlag(Flag::rotatedText);
    // Rotated text runs along the line, so its width counts in full. For upright text, width and
    // height count by the direction of the line: at a vertical line, only the height matters.
    const double along =
        runsAlong ? growth.h : std::abs(outwards.h) * growth.h + std::abs(outwards.v) * growth.v;
    measuring.SetTextCenterPt(middle + outwards * along);
}

// Makes the text anew from the current settings, then adapts the other parts to it. Does nothing
// if the object is not a dimension. The scale only matters for lengths, not for angles.
void RebuildDimension(TGPtr<TGDB> db, TGObject& dimension, double scale)
{
    if (!MeasuringPartOf(dimension))
        return;
    const bool isGroup = dimension.ObjectType() == T::grp;
    TGObject& measuring = MeasuringPart(dimension);
    // Must be read before the text is made anew, as both KeepPlaceOfText() and InitCirDimLeader()
    // compare it with the new size.
    const TGRect oldTextRect = measuring.TextRect();
    if (measuring.ObjectType() == T::dimArc)
        DimArc(db, measuring);
    else
        DimLine(db, measuring, scale);
    KeepPlaceOfText(dimension, oldTextRect);

    if (isGroup) {
        // Even if the flag asks for arrows inside, they go outside when a line is too short for
        // them. Arcs are not tested for room.
        const bool hasRoom = measuring.ObjectType() == T::dimArc || HasRoomForArrows(measuring);
        (measuring.DimFlag(Flag::arrowsInside) && hasRoom ? PutArrowsInside : PutArrowsOutside)(dimension);
        InitCirDimLeader(dimension, oldTextRect);
    }
    // Comes last, since the text and the lines must have their final places by then.
    CoverOwnLines(dimension);
    dimension.SetChanged();
}

// For objects copied from one list to another. Does nothing if the target list does not belong to
// a drawing.
void RemeasureDimensions(TGObject& copy, const TGObjectList& from, const TGObjectList& to)
{
    if (const TGPtr<TGDB> db = to.Owner().drawing)
        RemeasureDimensions(db, copy, MeasuringBaseOf(from), MeasuringBaseOf(to));
}

namespace {

/// Returns the text with tolerances as the user typed them.
DimensionTextAndTolerances TextWithTypedTolerances(TGPtr<TGDB> db, const TGObject& measuring, double scale)
{
    // Works on a copy, so the dimension keeps its text and its flag. Without literalTolerances,
    // the tolerances are written from their stored values, and the caller picks from the result
    // what it needs.
    TGObject exact = measuring.Copy();
    exact.SetDimFlag(Flag::literalTolerances, false);
    if (exact.ObjectType() == T::dimArc) {
        DimArc(db, exact);
    } else {
        TGUnitRecord units = db->EffectiveUnits();
        units.SetScale(scale);
        units.SetRemoveTrailingZeros(true);
        DimLine(db, exact, units);
    }
    return DimensionTextWithoutTolerances(exact.DimText());
}

} // namespace

// The object must be a dimension, since the result of MeasuringPartOf() is used without a test.
void ChangeDimension(TGPtr<TGDB> db, const TGObjectSpec& dimension, const DimDefaults& settings,
                     const QString& text, const DimChanges& changes)
{
    NoteArrowPlaces(dimension);
    const TGObject& measuring = *MeasuringPartOf(dimension);
    TGDimensionDataRef data = measuring.DimData();
    const double scale = db->EffectiveScaleForList(dimension.List());
    // Must be determined before SetSelDimSettings() overwrites the units. Only a hidden unit
    // counts: from -3 to 5 is another unit, while from -3 to 3 the same unit merely becomes
    // visible.
    const bool isInOtherUnit = changes.units && data.Units() < 0 && settings.Units() != -data.Units();
    SetSelDimSettings(data, settings, text, changes, measuring.ObjectType() == T::dimArc);

    // A typed tolerance without a unit would have another length in the new one.
    const bool bothAnew =
        changes.numTolerances || isInOtherUnit || changes.flags >> Flag::literalTolerances & 1;
    // Literal tolerances are part of the text, so new values must be written into it here. The
    // wording of the number is kept, and so is a tolerance that was not changed, unless both must
    // be written anew.
    if (data.DimFlag(Flag::literalTolerances) && (bothAnew || changes.tolerance1 || changes.tolerance2)) {
        const DimensionTextAndTolerances old = DimensionTextWithoutTolerances(data.DimText());
        const DimensionTextAndTolerances typed = TextWithTypedTolerances(db, measuring, scale);
        data.SetDimText(AssembleDimensionText(
            old.text, ExtractDimensionSubstring(old.text),
            bothAnew || changes.tolerance1 ? typed.tolerance1 : old.tolerance1,
            bothAnew || changes.tolerance2 ? typed.tolerance2 : old.tolerance2, short(data.NumTolerances())));
    }
    RebuildDimension(db, dimension, scale);
}

// Returns whether the object was changed. The order of the cases matters: external objects with
// their own procedure come first, and whole dimensions are handled before the general case for
// groups, which would otherwise search their parts one by one.
bool RemeasureDimensions(TGPtr<TGDB> db, TGObject& object, const MeasuringBase& before,
                         const MeasuringBase& now)
{
    if (before == now)
        return false;
    if (const ExternalProcedure remeasure(&object, &TGMethodTable::Remeasure); remeasure) {
        remeasure(db, &object, now.scale);
        return true;
    }
    if (const TGObject* line = DimensionLineOf(object)) {
        // Done before the test below, so the tolerances are adapted to the new scale even if the
        // dimension need not be rebuilt.
        if (before.scale != 0) // 0 if it is unknown
            KeepTolerances(MeasuringPart(object), before.scale, now.scale);
        if (!MeasuresOtherwise(db, *line, line->Line(), before, now))
            return false;
        NoteArrowPlaces(object);
        RebuildDimension(db, object, now.scale);
        return true;
    }
    if (MeasuringPartOf(object)) { // an angle, which does not depend on the scale
        if (before.HasSameFormAs(now))
            return false;
        NoteArrowPlaces(object);
        RebuildDimension(db, object, now.scale);
        return true;
    }
    // Other groups are searched recursively, and only marked as changed if something in them was.
    if (!object.WhatObjInSet(T::grp, T::xtnlGrp) || !RemeasureDimensions(db, object.GroupList(), before, now))
        return false;
    object.SetChanged();
    return true;
}

bool RemeasureDimensions(TGPtr<TGDB> db, const TGObjectList& list, const MeasuringBase& before,
                         const MeasuringBase& now)
{
    bool hasChanged = false;
    // The |= does not stop at the first change, so every object gets its turn.
    if (before != now)
        for (TGObject& object : list)
            hasChanged |= RemeasureDimensions(db, object, before, now);
    return hasChanged;
}

namespace {

// Calls the action for each dimension in the list and in nested groups, but does not enter
// symbols. Groups are marked as changed even if they contain no dimension.
void ForDimensions(const TGObjectList& list, const std::function<void(TGObject&)>& action)
{
    for (TGObject& object : list) {
        if (MeasuringPartOf(object)) {
            action(object);
        } else if (object.WhatObjInSet(T::grp, T::xtnlGrp)) {
            ForDimensions(object.GroupList(), action);
            object.SetChanged();
        }
    }
}

using DimensionChange = std::function<void(TGObject&, double scale)>;

/// Visits each definition once, even if it has several instances. Skips baseline dimensions, which keep their
/// numbers, since the zero point may have been elsewhere when they were made.
void ForDimensionsInSymbols(const TGObjectList& list, double scale, std::vector<TGSymbolDataRef>& done,
                            const DimensionChange& action)
{
    for (TGObject& object : list) {
        if (object.WhatObjInSet(T::grp, T::xtnlGrp)) {
            ForDimensionsInSymbols(object.GroupList(), scale, done, action);
            object.SetChanged();
        } else if (object.ObjectType() == T::user) {
            const TGSymbolDataRef definition = object.SymbolData();
            // The definition is noted before its contents are visited, so neither a second
            // instance nor a nested one visits it again. This matters for actions that must not be
            // applied twice.
            if (std::ranges::find(done, definition) == done.end()) {
                done.push_back(definition);
                // A scale of 0 means that the definition has none of its own. It then takes that
                // of the place where it was found first, and passes it on to symbols nested in it.
                const double madeAt = definition.Scale() != 0 ? definition.Scale() : scale;
                ForDimensions(definition.List(), [&](TGObject& dimension) {
                    if (!MeasuringPart(dimension).DimFlag(Flag::baseline))
                        action(dimension, madeAt);
                });
                // ForDimensions() does not enter symbols, so those inside the definition need this
                // second pass.
                ForDimensionsInSymbols(definition.List(), madeAt, done, action);
            }
            // Every instance is marked, even if its definition was done before, because its look
            // can have changed as well.
            object.SetChanged();
        }
    }
}

/// Also visits symbols that are not placed.
void ForDimensionsInSymbols(TGDB& db, const DimensionChange& action)
{
    std::vector<TGSymbolDataRef> done;
    // The layers come before the symbol list, so a placed symbol without its own scale gets that
    // of its layer rather than the default one.
    for (unsigned long index = 0; index < db.LayerCount(); ++index) {
        const TGObjectList list = db.GetLayer(index)->LayerList();
        ForDimensionsInSymbols(list, db.EffectiveScaleForList(list), done, action);
    }
    ForDimensionsInSymbols(db.SymbolList(), db.DefaultDrawingScale(), done, action);
}

// Rebuilds the dimensions after a setting for zeros was changed. `hasChanged` selects the member
// of MeasuringBase that is set in `before` only. Without that difference, both bases would be
// equal and RemeasureDimensions() would return at once.
void FollowZeros(TGDB& db, bool MeasuringBase::*hasChanged)
{
    for (unsigned long index = 0; index < db.LayerCount(); ++index) {
        const TGObjectList list = db.GetLayer(index)->LayerList();
        const MeasuringBase now = MeasuringBaseOf(list);
        MeasuringBase before = now;
        before.*hasChanged = true;
        RemeasureDimensions(&db, list, before, now);
    }
    ForDimensionsInSymbols(db, [&](TGObject& dimension, double scale) {
        const MeasuringBase now{scale, {}};
        MeasuringBase before = now;
        before.*hasChanged = true;
        RemeasureDimensions(&db, dimension, before, now);
    });
}

} // namespace

void RemoveLeadingZerosOfDimensions(TGDB& db, bool remove)
{
    if (remove == db.StripLeadingZeros())
        return;
    // Must be stored before the rebuild: FollowZeros() only learns which setting has changed, not
    // its new value.
    db.SetStripLeadingZeros(remove);
    FollowZeros(db, &MeasuringBase::otherLeadingZeros);
}

void RemoveTrailingZerosOfDimensions(TGDB& db, bool remove)
{
    if (remove == db.StripTrailingZeros())
        return;
    db.SetStripTrailingZeros(remove);
    FollowZeros(db, &MeasuringBase::otherTrailingZeros);
}

namespace {

/// Whether the dimension has other units than the drawing, or was made by a tool for dual dimensions.
bool HasOtherUnits(TGDB& db, const TGObject& measuring)
{
    const TGDimensionDataRef dimension = measuring.DimData();
    const TGUnitRecord drawing = db.DefaultUnits();
    const int units = std::abs(dimension.Units());
    // For angles, only the choice between grads and other units counts. For lengths, the sign is
    // ignored, so hiding the unit does not make it another one.
    return measuring.ObjectType() == T::dimArc ? (units == kGrads) != (drawing.AngleUnits() == kGrads)
                                               : units != drawing.Units() || IsOfDualTool(dimension);
}

/// Whether the user has chosen the decimals: they are neither those of the drawing nor those of new
/// dimensions.
bool HasOwnDecimals(TGDB& db, const TGObject& measuring)
{
    const TGDimensionDataRef dimension = measuring.DimData();
    const bool angular = measuring.ObjectType() == T::dimArc;
    const DimDefaults& ofNewOnes =
        db.ToolSettings().dimDefaults[angular ? kAngularDimension : kLinearDimension];
    const int ofDrawing = angular ? db.DefaultUnits().AngleAccuracy() : db.DefaultUnits().Accuracy();
    // If the drawing has 2 decimals and new dimensions get 3, a dimension with 4 has its own, but
    // one with 2 or 3 does not, unless it has the flag.
    return dimension.DimFlag(Flag::ownDecimals) ||
           (dimension.Accuracy() != ofDrawing && dimension.Accuracy() != ofNewOnes.Accuracy());
}

/// Visits the dimensions of all layers, groups and symbols, including those that undo and redo can restore.
void ForAllDimensions(TGDB& db, const DimensionChange& action)
{
    for (unsigned long index = 0; index < db.LayerCount(); ++index) {
        const TGObjectList list = db.GetLayer(index)->LayerList();
        const double scale = db.EffectiveScaleForList(list);
        ForDimensions(list, [&](TGObject& dimension) { action(dimension, scale); });
    }
    ForDimensionsInSymbols(db, action);
}

} // namespace

// Must be called while the drawing still has its old decimals, because HasOwnDecimals() compares
// with them. If the drawing had already gone from 2 to 3, a dimension that still has 2 could be
// taken for one whose decimals the user chose.
void DimensionsFollowDecimals(TGDB& db, const ChosenDecimals& chosen)
{
    ForAllDimensions(db, [&](TGObject& dimension, double scale) {
        const TGObject& measuring = MeasuringPart(dimension);
        const std::optional<int> decimals =
            measuring.ObjectType() == T::dimArc ? chosen.ofAngles : chosen.ofLengths;
        // An empty value means that the decimals for this kind of dimension are not to be changed.
        if (!decimals || HasOtherUnits(db, measuring))
            return;
        if (HasOwnDecimals(db, measuring)) {
            // Store that, since the drawing may be about to get the same decimals.
            measuring.DimData().SetDimFlag(Flag::ownDecimals, true);
            return;
        }
        NoteArrowPlaces(dimension);
        measuring.DimData().SetAccuracy(*decimals);
        RebuildDimension(&db, dimension, scale);
    });
}

// Fits the leader and the text of a circle dimension together after the text was made anew.
// `oldTextRect` is the rectangle from before. Other dimensions, and those without a leader, are
// left alone.
void InitCirDimLeader(TGObject dimension, TGRect oldTextRect)
{
    constexpr unsigned long kKnee = 1, kEnd = 2;
    if (!IsWholeCircleDimension(dimension))
        return;
    TGObject& line = dimension.GroupList()[kMeasuringPart];
    TGObject& leader = dimension.GroupList()[kCircleLeaderPart];
    if (leader.EmptyObject())
        return;

    const TGPoint knee = leader.PolyPoints(kKnee);
    const TGPoint outwards(line.DimFlag(Flag::leaderOnLeft) ? -1 : 1, 0);
    const TGRect text = line.TextRect();
    // First layout: the last leg of the leader gets its standard length, and the text follows
    // after a gap. With the knee at 100, a length of 12 and a text width of 40, the end is at 112
    // and the centre at 132 plus the gap. On the left, it is 88 and 68 minus the gap.
    if (line.TextJustification() != kTextByUser) {
        const TGPoint end = knee + outwards * gDimSettings.CDLeadLen();
        leader.SetPolyPoints(kEnd, end);
        line.SetTextCenterPt(end + outwards * (text.Width() / 2 + kCircleLeaderTextGap));
        line.SetTextJustification(kTextByUser); // this is its only possible position
        return;
    }
    // Keep the edge of the text that faces the leader in place.
    leader.SetPolyPoints(kEnd, knee + outwards * LineLength(knee, leader.PolyPoints(kEnd)));
    // Adds half the growth to the distance from the knee. With the knee at 100, the centre at 140
    // and a width that grows from 40 to 52, the distance is 46. The centre moves to 146, and the
    // near edge stays at 120.
    const double distance = std::abs(text.MidPt().h - knee.h) + (text.Width() - oldTextRect.Width()) / 2;
    // The side comes from the leaderOnLeft flag, not from where the text was, so a changed flag
    // mirrors the text about the knee. Its height stays the same.
    line.SetTextCenterPt({knee.h + outwards.h * distance, text.MidPt().v});
}
