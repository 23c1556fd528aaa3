#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <array>

class TGDB;
class TGObjectSpec;

// Dragging the handles of dimensions and leaders. Every move starts from the group as it was before the drag.
// `handle` is the result of FindGroupHandle(), and `part` is the value that it has stored in
// gDimensionGroupIndex. A move has no effect if it would leave nothing to measure, or if the group lacks
// parts.

/// Returns a copy of the group with the handle at the point, and with its text updated at this scale. If
/// Shift is held, the knee of a leader is constrained relative to the circle's center or to the leader's
/// arrow.
TGObject ReshapedDimension(TGPtr<TGDB> db, const TGObject& before, long handle, unsigned long part,
                           TGPoint point, double scale);

// The same for each kind. These change the object, so pass a copy.

/// A witness line is moved to measure the point. For any other part, the dimension line is moved to the
/// point.
void SetLinearDimension(TGPtr<TGDB> db, TGObject& dimension, unsigned long part, TGPoint point, double scale);

/// Sets the dimension line and the measured points. Witness lines run to the points that are not ends of the
/// line.
void SetLinearDimension(TGPtr<TGDB> db, TGObject& dimension, const TGLine& line, const TGLine& measured,
                        double scale);

/// Returns the measured point. The witness line starts at a small distance from it.
TGPoint MeasuredPoint(const TGObject& witness);
/// Whether a dimension line is slanted and parallel to the points that it measures, and therefore rotates
/// with them.
bool RunsAlongPoints(const TGLine& line, const TGLine& measured);
/// Whether a linear dimension with witness lines is horizontal, vertical or parallel to its points. Its line
/// can then be moved sideways and measures the same length.
bool CanMoveSideways(const TGObject& dimension);
/// Whether the line would change its direction if `way` were the offset from its first to its second end.
bool WouldTurn(const TGLine& line, const TGPoint& way);
/// Whether a dimension can change its direction: its line is on the measured points, or is parallel to them
/// and rotates with them. Any other dimension measures in a fixed direction.
bool CanTurn(const TGObject& dimension);
/// For a dimension that is parallel to its points: moves the second point to this offset from the first.
void TurnWithSecondPoint(TGPtr<TGDB> db, TGObject& dimension, const TGPoint& fromFirst, double scale);
/// Returns the line after its points have moved: at the same distance from them, and on the same side.
TGLine TurnedWithPoints(const TGLine& line, const TGLine& before, const TGLine& now);

/// Makes the arc of an angular dimension pass through the point.
void SetRadius(TGPtr<TGDB> db, TGObject& dimension, TGPoint point);
/// Must be called after a stretched arc was made round: connects the witness lines and outside arrows to it
/// again.
void FitToRoundedArc(TGPtr<TGDB> db, TGObject& dimension);
/// Rotates the end of the arc at this witness line to the point, in the shorter direction. It becomes the
/// second end of the arc.
void SetAngDim(TGPtr<TGDB> db, TGObject& dimension, unsigned long part, TGPoint point);
/// Returns the points where the measured sides are nearest to the arc, starting with the one at the arc's
/// start.
std::array<TGPoint, 2> PointsOnLegs(const TGObject& angularDimension);
/// Makes the dimension measure the angle between two sides that have moved from `before` to `now`, with the
/// same radius. Returns false if the sides are parallel.
bool SetLegs(TGPtr<TGDB> db, TGObject& dimension, const std::array<TGLine, 2>& before,
             const std::array<TGLine, 2>& now);
/// Returns the arc angle of the point.
double NewAngleDim(TGRect circle, TGPoint point);

/// For a radius or diameter. The first handle rotates it to the point, and adds a leader if the point is
/// outside the circle. The second handle is the end of the leader's landing.
void SetCirLeader(TGPtr<TGDB> db, TGObject& dimension, long handle, TGPoint point, double scale);

/// The first handle is the knee, the second is the end of the landing. The text moves with both.
void SetLeader(TGObject& leader, long handle, TGPoint point);
/// Whether the text is beside the end of the landing, on the side toward which the landing runs.
bool ChangeLeaderJustification(TGPoint end, TGRect text, bool leftward);

// These perform a whole drag of a dimension in the drawing, in one undo step. All but ResizeLeaderDim() snap
// the point.

void ResizeLinDim(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension);
/// Calls one of the next two functions, depending on the part that was hit.
void ResizeAngDim(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension);
void PullRadius(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension);
void ChangeAngle(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension);
void ResizeCircleDim(TGPtr<TGDB> db, long handle, TGPoint point, const TGObjectSpec& dimension);
void ResizeLeaderDim(TGPtr<TGDB> db, long handle, TGPoint point, const TGObjectSpec& leader);
