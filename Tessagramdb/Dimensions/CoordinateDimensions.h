#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <functional>
#include <optional>

class QTransform;
class TGDB;
class TGObject;
class TGObjectList;
class TGUnitRecord;

// Dimension lines that tell where one point lies, and have no witness lines: a base-line dimension counts
// from the drawing's zero point, and begins beside the point as a witness line does. A running one counts
// from a base that it does not know: it has its number as plain text, and its arrow's tip is all that it
// measures by.

bool IsBaselineDimension(const TGObject& object);
/// Its number stands behind the arrow's open end. A text on the line only says something.
bool IsRunningDimension(const TGObject& object);
/// The length that its number says, also beside words: what a running dimension measures.
std::optional<double> RunningLength(const TGObject& dimension, const TGUnitRecord& units);
/// The external group that labels a point with its coordinates.
bool IsDimensionPoint(const TGObject& object);

/// From where a base-line dimension or a dimension point counts: the zero point that it was placed with, or
/// that of the drawing as long as this is the same.
TGPoint ZeroPointOf(const TGObject& mark, const TGPoint& ofDrawing);
/// The drawing's zero point moves on from there. What has counted from it goes on doing so. But in the
/// sheet's corner none had been set, and marks wait there for the first one.
void KeepZeroPoint(const TGObjectList& marks, const TGPoint& before);
/// The marks of a plan that is placed as a reference note from where they count in their own drawing.
void NoteZeroPoint(const TGObjectList& marks, const TGPoint& ofTheirDrawing);
/// One of them becomes an object of this drawing, and goes on saying the same.
void CarryZeroPoint(TGObject& object, const QTransform& placement, const TGPoint& ofDrawing);
/// The way back for a section that was moved: when the drawing's zero point is put on one of the levels that
/// are selected, all of them count from there; what measures across only if it lies on one of these, too. A
/// level alone is no section, nor is what counts from several zero points.
void CountFromFloorOfSelection(TGPtr<TGDB> db);
/// Before a copy is scaled and comes from a drawing with one zero point to one with another. Its marks count
/// from that, and where none is set, go on saying the same.
void BringZeroPoint(TGObject& copy, const TGPoint& from, const TGPoint& to, const TGPoint& centre,
                    double scale);

/// The measured point of a base-line dimension goes so far, and the end at its number so far. The line keeps
/// its direction, and measures anew; the number goes along with the end.
void MoveBaselineDimension(TGPtr<TGDB> db, TGObject& dimension, TGPoint pointBy, TGPoint endBy, double scale);
/// Whether a running dimension measures one of the points in the area, or lies there. Wherever that goes, the
/// number stays.
bool MeasuresRunning(TGPtr<TGDB> db, TGRect area, const std::function<bool(const TGPoint&)>& isIn);
