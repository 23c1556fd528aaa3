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

// Dimension lines that show the position of a single point. They have no witness lines. A baseline dimension
// counts from the drawing's zero point, and starts beside the point, as a witness line does. A running
// dimension counts from a base that it does not know: its number is plain text, and only the tip of its arrow
// is at the measured point.

bool IsBaselineDimension(const TGObject& object);
/// The number must be behind the open end of the arrow. A text on the line is only a label.
bool IsRunningDimension(const TGObject& object);
/// Returns the length that a running dimension shows, even if there are other words in its text.
std::optional<double> RunningLength(const TGObject& dimension, const TGUnitRecord& units);
/// Whether the object is an external group that labels a point with its coordinates.
bool IsDimensionPoint(const TGObject& object);

/// Returns the zero point from which a baseline dimension or a dimension point counts: the one that it stores
/// or, if it stores none, that of the drawing.
TGPoint ZeroPointOf(const TGObject& mark, const TGPoint& ofDrawing);
/// Called when the drawing's zero point moves away from `before`: the marks store it, and continue to count
/// from there. If `before` is the corner of the drawing, no zero point was set, and the marks will count from
/// the new one.
void KeepZeroPoint(const TGObjectList& marks, const TGPoint& before);
/// Called when a plan is placed as a reference: its marks store the zero point of their own drawing.
void NoteZeroPoint(const TGObjectList& marks, const TGPoint& ofTheirDrawing);
/// Called when such a mark becomes an object of this drawing: transforms the stored zero point, so that the
/// mark keeps its number.
void CarryZeroPoint(TGObject& object, const QTransform& placement, const TGPoint& ofDrawing);
/// Called when the drawing's zero point was set, so that the selected marks of a section that was moved count
/// from it again. The zero point must be on one of several selected levels. Marks that measure horizontally
/// are only included if it is on one of these, too. Does nothing if the marks have counted from different
/// zero points.
void CountFromFloorOfSelection(TGPtr<TGDB> db);
/// Called before a copy is scaled that comes from a drawing with the zero point `from` to one with the zero
/// point `to`. Its marks then count from `to` or, if that is not set, keep their numbers.
void BringZeroPoint(TGObject& copy, const TGPoint& from, const TGPoint& to, const TGPoint& centre,
                    double scale);

/// Moves the measured point of a baseline dimension by `pointBy`, and the end at its number by `endBy`. The
/// line keeps its direction and is measured again. The number moves with the end.
void MoveBaselineDimension(TGPtr<TGDB> db, TGObject& dimension, TGPoint pointBy, TGPoint endBy, double scale);
/// Whether a running dimension measures one of the points in the area, or has its tip there. If these points
/// move, its number does not change.
bool MeasuresRunning(TGPtr<TGDB> db, TGRect area, const std::function<bool(const TGPoint&)>& isIn);
