#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <array>

class TGDB;
class TGObjectSpec;

// Dragging the handles of dimensions and leaders. Every move starts from the group as it was before the drag.
// `handle` is what FindGroupHandle gave, and `part` what it left in gDimensionGroupIndex. A move that would
// leave nothing to measure changes nothing, nor does one on a group with parts missing.

/// A copy of the group with the handle dragged to the point and the text written anew at the scale. With
/// Shift held a knee is constrained: against the circle's center, or the leader's arrow.
TGObject ReshapedDimension(TGPtr<TGDB> db, const TGObject& before, long handle, unsigned long part,
                           TGPoint point, double scale);

// The same for each kind, on a working copy.

/// A witness line moves to measure the point; any other part moves the dimension line through it.
void SetLinearDimension(TGPtr<TGDB> db, TGObject& dimension, unsigned long part, TGPoint point, double scale);

/// Gives it this line and these measured points; a witness line runs to each that is not the line's own end.
void SetLinearDimension(TGPtr<TGDB> db, TGObject& dimension, const TGLine& line, const TGLine& measured,
                        double scale);

/// A witness line begins a little way off it.
TGPoint MeasuredPoint(const TGObject& witness);
/// Whether a dimension line runs aslant along the points that it measures, and so turns with them.
bool RunsAlongPoints(const TGLine& line, const TGLine& measured);
/// Whether a linear dimension with witness lines is level, upright or along its points: its line can be moved
/// sideways, and measures the same.
bool CanMoveSideways(const TGObject& dimension);
/// Whether the line gets another direction when its second end lies so far from the first.
bool WouldTurn(const TGLine& line, const TGPoint& way);
/// Whether a dimension may get one: it lies on its points, or runs as they do and turns with them. Any other
/// measures in a direction of its own.
bool CanTurn(const TGObject& dimension);
/// Of one that runs as its points do: the second goes so far from the first.
void TurnWithSecondPoint(TGPtr<TGDB> db, TGObject& dimension, const TGPoint& fromFirst, double scale);
/// The same line after they have moved: as far from them as before, and on the same side.
TGLine TurnedWithPoints(const TGLine& line, const TGLine& before, const TGLine& now);

/// The arc of an angular dimension passes through the point.
void SetRadius(TGPtr<TGDB> db, TGObject& dimension, TGPoint point);
/// After a stretch: its witness lines and outside arrows meet the arc again, which has become round.
void FitToRoundedArc(TGPtr<TGDB> db, TGObject& dimension);
/// The end at that witness line turns to the point the shorter way round, and is the arc's end afterwards.
void SetAngDim(TGPtr<TGDB> db, TGObject& dimension, unsigned long part, TGPoint point);
/// Where the sides that it measures are nearest to the arc, first at the arc's start.
std::array<TGPoint, 2> PointsOnLegs(const TGObject& angularDimension);
/// It measures the angle between these two sides as they are now, with a radius as before. False when they
/// are parallel.
bool SetLegs(TGPtr<TGDB> db, TGObject& dimension, const std::array<TGLine, 2>& before,
             const std::array<TGLine, 2>& now);
/// The arc angle of the point.
double NewAngleDim(TGRect circle, TGPoint point);

/// Of a radius or diameter: the first handle turns it to the point, with a leader when that lies outside; the
/// second is the end of the leader's landing.
void SetCirLeader(TGPtr<TGDB> db, TGObject& dimension, long handle, TGPoint point, double scale);

/// The first handle is the knee, the second the end of the landing. The text follows both.
void SetLeader(TGObject& leader, long handle, TGPoint point);
/// Whether the text stands beside the end of a landing, on the side to which that runs.
bool ChangeLeaderJustification(TGPoint end, TGRect text, bool leftward);

// A whole drag in one undo step, on a dimension of the drawing. All but leaders snap the point.

void ResizeLinDim(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension);
/// One of the next two, by the part that was hit.
void ResizeAngDim(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension);
void PullRadius(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension);
void ChangeAngle(TGPtr<TGDB> db, TGPoint point, const TGObjectSpec& dimension);
void ResizeCircleDim(TGPtr<TGDB> db, long handle, TGPoint point, const TGObjectSpec& dimension);
void ResizeLeaderDim(TGPtr<TGDB> db, long handle, TGPoint point, const TGObjectSpec& leader);
