#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

/// Lays a guide line that is being dragged through the point, from one edge of the drawing to another. It
/// runs perpendicular to a line under the point while that snap key is held; else at the angle when
/// `useAngle` is set, which is then cleared; else along an edge under the point while Option is held; else as
/// it ran. The angle becomes that of the line.
void ChangeLinePts(TGPtr<TGDB> db, TGPoint point, bool& useAngle, double& angle, TGLine& line);
