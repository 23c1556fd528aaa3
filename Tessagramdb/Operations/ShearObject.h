#pragma once

#include "QuorCommon/TGMatrix3x3.h"

class TGObject;

/// Carries an object through the matrix, in place, without an undo step. A rectangle becomes a polygon, an
/// oval or arc a turned one, a dimension a plain group. Turned and round rectangles, pictures, symbols,
/// paths, texts and references stay as they are; so does an ellipse that is flat or would become so.
void ShearObject(TGObject* object, const TGMatrix3x3& matrix);

// The same for one kind.

void ShearLine(TGObject* object, const TGMatrix3x3& matrix);
void ShearRect(TGObject* object, const TGMatrix3x3& matrix);
void ShearPoly(TGObject* object, const TGMatrix3x3& matrix);
void ShearPoint(TGObject* object, const TGMatrix3x3& matrix);
void ShearVectors(TGObject* object, const TGMatrix3x3& matrix);
void ShearArc(TGObject* object, const TGMatrix3x3& matrix);
void ShearOval(TGObject* object, const TGMatrix3x3& matrix);
/// Turned ovals and turned arcs.
void ShearRtOval(TGObject* object, const TGMatrix3x3& matrix);

TGPoint ShearTmpPoint(TGPoint point, const TGMatrix3x3& matrix);

/// The half axes of an ellipse after the shear that the preferences hold. The tilt comes in
/// counter-clockwise, and goes out as an object's rotation angle.
void ShearEllipse(double& a, double& b, double& tilt);
