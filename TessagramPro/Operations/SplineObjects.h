#pragma once

class TGObject;
struct aSplineRec;

// A spline is an external group whose kind tells its type. Its only member is the Bezier path that is shown.
// Other settings are read back from that path.

/// Makes the smooth path through a polygon's points, with the polygon's attributes. Source and result may be
/// the same.
void SplinePoly(const TGObject& polygon, const aSplineRec& settings, TGObject& path);
/// The result does not change if the settings have no valid type.
void ConvertPolyToSpline(const aSplineRec& settings, const TGObject& polygon, TGObject& spline);
/// Finds the settings of a spline. If the spline does not say how its corners are treated, this comes from
/// the tool's settings, and is then stored in the spline.
void GetOldSpline(const TGObject& spline, aSplineRec& settings);
