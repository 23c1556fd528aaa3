#pragma once

#include "QuorCommon/TGPoint.h"

// From the plan into a sheared, scaled plane and back. Angles are degrees.

/// A shear and a scale about one point. A new one takes every point to that point: set it up first.
struct aTransMatrix
{
    void SetAboutPt(const TGPoint& centre) { about = centre; }
    void Shear(TGPoint& point) const;
    void Scale(TGPoint& point) const;

    double m00 = 0, m01 = 0, m10 = 0, m11 = 0; ///< h′ = m00·h + m10·v, v′ = m01·h + m11·v
    double angle1 = 0, angle2 = 0;
    double scaleH = 0, scaleV = 0;
    TGPoint about;
    bool useCos = false;               ///< lengths along the sheared axes are kept
    double axScaleH = 1, axScaleV = 1; ///< as last given to AxScaleMatrix
};

// Each sets a matrix and its inverse, and leaves their centres alone.

/// The first angle leans the uprights to the right, the second lifts the levels; both are held to ±85.
void DoSetUpShearMatrix(bool useCos, double angle1, double angle2, aTransMatrix& matrix,
                        aTransMatrix& inverse);
/// The first angle alone, held to ±89.5.
void DoSetUpAxialShearMatrix(double angle, aTransMatrix& matrix, aTransMatrix& inverse);
void AxScaleMatrix(double sh, double sv, aTransMatrix& matrix, aTransMatrix& inverse);

/// How an axonometric view shortens its two ground axes, which rise by these angles, and the upright one. The
/// angles add up to less than 90.
void GetAxonScales(double angle1, double angle2, double& first, double& second, double& upright);

/// What a shear makes of an ellipse whose rotation is a plane angle; with `mirror`, what undoing it does.
/// A flat ellipse gives zeros.
void ShearEllipse(double angle1, double angle2, bool useCos, bool mirror, double& rx, double& ry,
                  double& rotation);
