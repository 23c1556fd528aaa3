#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Tools/Marks/MarkerSettings.h"

class TGObject;

/// Creates the marker in the settings around a point, with the current tool's attributes.
class MarkerJob
{
public:
    explicit MarkerJob(const aMkrToolSet& settings) : mSet(settings) {}

    void GetMarkerObj(TGPoint centre, TGObject& marker) const;

private:
    /// All corners have the same distance from the center. An outline without corners is a circle.
    struct Outline
    {
        int corners;
        double radius;
        double firstCorner; ///< a plane angle

        double Reach(double angle) const;
    };

    Outline OutlineOf() const;
    double HalfSize(const Outline& outline) const;
    TGObject GetCrossObj(TGPoint centre) const;
    TGObject GetFramedObj(TGPoint centre) const;
    TGObject GetShape(TGPoint centre, const Outline& outline) const;
    TGObject GetDot(TGPoint centre, double halfSize, const TGObject& shape) const;
    TGObject GetLine(TGPoint centre, const Outline& outline, MarkerLine line, const TGObject& shape) const;
    double DirectionOf(MarkerLine line) const;

    aMkrToolSet mSet;
};

/// Converts the object to a marker that tools recognize. A group becomes a marker, others its only part.
TGObject ObjToCrossObj(const TGObject& object);
/// Sets `object` to a five-pointed star that points up.
void GetStarObj(TGPoint centre, double diameter, bool asMarker, TGObject& object);
/// Sets `object` to a circle with two opposite quarters filled, and a cross that extends beyond it.
void GetCtrMrkObj(TGPoint centre, double diameter, bool asMarker, TGObject& object);

/// Sets `marker` to the marker in the settings of the marker tool.
void GetMarkerToolObj(TGPoint centre, TGObject& marker);
