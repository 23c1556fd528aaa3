#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGDB;

// The settings of dimensions that exist: reading them, changing them, and building the dimension anew. The
// tolerances of angles are degrees in the settings and radians in the dimension.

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
/// Only what was changed.
void SetSelDimSettings(TGDimensionDataRef dimension, const DimDefaults& settings, const QString& text,
                       const DimChanges& changes, bool angular);

/// A dimension line or arc itself, or that of a whole dimension group; else null.
const TGObject* MeasuringPartOf(const TGObject& object);
/// The same of what is known to be a dimension.
TGObject& MeasuringPart(TGObject& dimension);
/// The same for those that measure a length.
const TGObject* DimensionLineOf(const TGObject& object);

bool PartsShowArrowsOutside(const TGObject& dimension);
/// Makes the flag for arrows inside say what the parts of a group show.
void NoteArrowPlaces(TGObject& dimension);
/// For a text that has got larger or smaller about its middle. One that somebody placed beyond an end of the
/// dimension line keeps the side that faces the line.
void KeepPlaceOfText(TGObject& dimension, const TGRect& oldTextRect);
/// Writes the text anew at the scale, and lays out arrows and leader as the flags say.
void RebuildDimension(TGPtr<TGDB> db, TGObject& dimension, double scale);
/// What the user has changed of it, in an undo step that is open. Tolerances as typed are written out here,
/// with all their digits, and then stay.
void ChangeDimension(TGPtr<TGDB> db, const TGObjectSpec& dimension, const DimDefaults& settings,
                     const QString& text, const DimChanges& changes);

// Whoever brings objects to another layer or drawing has them measured anew there: its dimension lines, those
// of members too, say what they measure now. Whoever changes objects where they lie computes in the scope of
// a StLayerOfList; then turning, scaling and moving see to their dimensions.

/// A length grows with the scale. What the user has allowed it to differ stays, and is noted as a length on
/// paper too: for a dimension, or for the settings of new ones, which are noted at the drawing's scale.
template <typename Dimension>
void KeepTolerances(Dimension& linear, double scaleBefore, double scale)
{
    linear.SetTolerance1(linear.Tolerance1() * scaleBefore / scale);
    linear.SetTolerance2(linear.Tolerance2() * scaleBefore / scale);
}

/// For a copy that was taken from one list, and is as large as there, and comes to the other.
void RemeasureDimensions(TGObject& copy, const TGObjectList& from, const TGObjectList& to);
/// The same for who has kept by what it was measured, since its drawing may be closed. True when something
/// says something else now.
bool RemeasureDimensions(TGPtr<TGDB> db, TGObject& object, const MeasuringBase& before,
                         const MeasuringBase& now);
/// All of a list, with those that undo and redo will bring back.
bool RemeasureDimensions(TGPtr<TGDB> db, const TGObjectList& list, const MeasuringBase& before,
                         const MeasuringBase& now);

// The drawing's switches for the zeros of its dimensions, which all follow. What somebody typed stays.
void RemoveLeadingZerosOfDimensions(TGDB& db, bool remove);
void RemoveTrailingZerosOfDimensions(TGDB& db, bool remove);
struct ChosenDecimals
{
    std::optional<int> ofLengths{}, ofAngles{};
};
/// Called before the drawing takes over the decimals that were chosen for it, be they those that it has. Its
/// dimensions follow that have those of the drawing, or those that new ones have; what somebody chose for
/// some of them stays.
void DimensionsFollowDecimals(TGDB& db, const ChosenDecimals& chosen);

/// Fits the landing of a radius or diameter, and its text, to a text that was as wide as the old rectangle.
void InitCirDimLeader(TGObject dimension, TGRect oldTextRect);
