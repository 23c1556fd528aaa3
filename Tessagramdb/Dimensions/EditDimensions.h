#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGDB;

// Reads and changes the settings of existing dimensions, and updates their layout. The tolerances of angles
// are in degrees in the settings, and in radians in the dimension.

/// Which settings the user has changed.
struct DimChanges
{
    bool numTolerances = false, accuracy = false, justification = false, units = false;
    bool tolerance1 = false, tolerance2 = false, text = false;
    unsigned short flags = 0;
};

void GetDimSettings(TGDimensionDataRef dimension, DimDefaults& settings, QString& text, bool angular);
void SetDimEditSettings(TGDimensionDataRef dimension, const DimDefaults& settings, const QString& text,
                        bool angular);
/// Only applies the settings that were changed.
void SetSelDimSettings(TGDimensionDataRef dimension, const DimDefaults& settings, const QString& text,
                       const DimChanges& changes, bool angular);

/// Returns the dimension line or arc: the object itself, or that of a complete dimension group. Otherwise
/// null.
const TGObject* MeasuringPartOf(const TGObject& object);
/// The same for an object that must be a dimension.
TGObject& MeasuringPart(TGObject& dimension);
/// The same for dimensions that measure a length. Otherwise null.
const TGObject* DimensionLineOf(const TGObject& object);

bool PartsShowArrowsOutside(const TGObject& dimension);
/// Updates the flag for arrows inside, so that it matches the parts of the group.
void NoteArrowPlaces(TGObject& dimension);
/// Must be called after the text has become larger or smaller around its center. If the user has placed it
/// beyond an end of the dimension line, the side that faces the line stays in place.
void KeepPlaceOfText(TGObject& dimension, const TGRect& oldTextRect);
/// Updates the text at this scale, and lays out arrows and leader according to the flags.
void RebuildDimension(TGPtr<TGDB> db, TGObject& dimension, double scale);
/// Applies the settings that the user has changed. An undo step must be open. Tolerances that are shown as
/// typed are written to the text here, with all digits, and do not change later.
void ChangeDimension(TGPtr<TGDB> db, const TGObjectSpec& dimension, const DimDefaults& settings,
                     const QString& text, const DimChanges& changes);

// Code that moves objects to another layer or drawing must call RemeasureDimensions(), so that their
// dimension lines, also those in groups, show the correct length there. Code that changes objects in place
// must do so while a StLayerOfList exists. Rotating, scaling and moving then update the dimensions.

/// Converts tolerances after a change of scale. They are stored as lengths on paper, but must keep their real
/// length. Also for the settings of new dimensions, which are stored at the drawing's scale.
template <typename Dimension>
void KeepTolerances(Dimension& linear, double scaleBefore, double scale)
{
    linear.SetTolerance1(linear.Tolerance1() * scaleBefore / scale);
    linear.SetTolerance2(linear.Tolerance2() * scaleBefore / scale);
}

/// For a copy of an object in the list `from` that is added to the list `to` in the same size.
void RemeasureDimensions(TGObject& copy, const TGObjectList& from, const TGObjectList& to);
/// The same, for callers that have stored the previous MeasuringBase since the drawing may be closed. Returns
/// true if any dimension shows a new text.
bool RemeasureDimensions(TGPtr<TGDB> db, TGObject& object, const MeasuringBase& before,
                         const MeasuringBase& now);
/// Updates the whole list, including the objects that undo and redo can restore.
bool RemeasureDimensions(TGPtr<TGDB> db, const TGObjectList& list, const MeasuringBase& before,
                         const MeasuringBase& now);

// Set whether the drawing removes zeros, and update its dimensions. Values that the user has typed do not
// change.
void RemoveLeadingZerosOfDimensions(TGDB& db, bool remove);
void RemoveTrailingZerosOfDimensions(TGDB& db, bool remove);
struct ChosenDecimals
{
    std::optional<int> ofLengths{}, ofAngles{};
};
/// Must be called before the drawing gets the number of decimals that the user has chosen for it, even if
/// that is the current one. Dimensions with the drawing's decimals, or with those for new dimensions, are
/// updated. Other dimensions keep the decimals that the user has chosen for them.
void DimensionsFollowDecimals(TGDB& db, const ChosenDecimals& chosen);

/// Adjusts the landing and the text of a radius or diameter after its text had the size of `oldTextRect`.
void InitCirDimLeader(TGObject dimension, TGRect oldTextRect);
