#pragma once

#include "QuorCommon/TGMatrix3x3.h"

class TGObject;

/// Transforms an object with the matrix, in place and without an undo step. Rectangles become polygons, ovals
/// and arcs the rotated kinds, dimensions plain groups. Rotated and rounded rectangles, pictures, symbols,
/// paths, texts and references don't change, nor does an ellipse that is flat or would become flat.
void ShearObject(TGObject* object, const TGMatrix3x3& matrix);

// The same for one kind.

void ShearLine(TGObject* object, const TGMatrix3x3& matrix);
void ShearRect(TGObject* object, const TGMatrix3x3& matrix);
void ShearPoly(TGObject* object, const TGMatrix3x3& matrix);
void ShearPoint(TGObject* object, const TGMatrix3x3& matrix);
void ShearVectors(TGObject* object, const TGMatrix3x3& matrix);
void ShearArc(TGObject* object, const TGMatrix3x3& matrix);
void ShearOval(TGObject* object, const TGMatrix3x3& matrix);
/// Rotated ovals and rotated arcs.
void ShearRtOval(TGObject* object, const TGMatrix3x3& matrix);

TGPoint ShearTmpPoint(TGPoint point, const TGMatrix3x3& matrix);

/// Calculates the half axes of an ellipse after the shear that is set in the preferences. The tilt is
/// counterclockwise on input, and an object's rotation angle on output.
void ShearEllipse(double& a, double& b, double& tilt);
