#pragma once

class TGObject;
struct aSplineRec;

// A spline is an external group whose kind tells its type. Its one member is the Bezier path that shows it;
// what else was set is read back from that path.

/// The smooth path through a polygon's points, with its attributes. Source and result may be the same.
void SplinePoly(const TGObject& polygon, const aSplineRec& settings, TGObject& path);
/// The result stays as it is when the settings name no type.
void ConvertPolyToSpline(const aSplineRec& settings, const TGObject& polygon, TGObject& spline);
/// The settings of a spline; of one that says nothing of its corners they are the tool's, which it keeps from
/// then on.
void GetOldSpline(const TGObject& spline, aSplineRec& settings);
