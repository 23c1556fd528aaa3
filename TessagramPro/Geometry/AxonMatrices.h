#pragma once

#include "QuorCommon/TGPoint.h"

// Matrices that shear and scale points, for example from a plan into an axonometric view, and back. Angles
// are in degrees.

/// A shear and a scaling around one point. Must be set up before use: a new matrix moves every point to that
/// center.
struct aTransMatrix
{
    void SetAboutPt(const TGPoint& centre) { about = centre; }
    void Shear(TGPoint& point) const;
    void Scale(TGPoint& point) const;

    double m00 = 0, m01 = 0, m10 = 0, m11 = 0; ///< h′ = m00·h + m10·v, v′ = m01·h + m11·v
    double angle1 = 0, angle2 = 0;
    double scaleH = 0, scaleV = 0;
    TGPoint about;
    bool useCos = false;               ///< whether lengths along the sheared axes are preserved
    double axScaleH = 1, axScaleV = 1; ///< as last given to AxScaleMatrix
};

// Each function sets a matrix and its inverse. Their centers do not change.

/// The first angle tilts vertical lines to the right, the second tilts horizontal lines upward. Both are
/// limited to ±85.
void DoSetUpShearMatrix(bool useCos, double angle1, double angle2, aTransMatrix& matrix,
                        aTransMatrix& inverse);
/// Tilts only vertical lines. The angle is limited to ±89.5.
void DoSetUpAxialShearMatrix(double angle, aTransMatrix& matrix, aTransMatrix& inverse);
void AxScaleMatrix(double sh, double sv, aTransMatrix& matrix, aTransMatrix& inverse);

/// Finds how much an axonometric view shortens its two ground axes, which rise at these angles, and its
/// vertical axis. The angles must add up to less than 90.
void GetAxonScales(double angle1, double angle2, double& first, double& second, double& upright);

/// Applies the shear to an ellipse or, with `mirror`, undoes it. `rotation` is a plane angle (PlaneAngles.h).
/// A flat ellipse results in zeros.
void ShearEllipse(double angle1, double angle2, bool useCos, bool mirror, double& rx, double& ry,
                  double& rotation);
