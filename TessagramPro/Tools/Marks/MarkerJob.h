#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Tools/Marks/MarkerSettings.h"

class TGObject;

/// Builds the marker of these settings about a point, with the current tool's attributes.
class MarkerJob
{
public:
    explicit MarkerJob(const aMkrToolSet& settings) : mSet(settings) {}

    void GetMarkerObj(TGPoint centre, TGObject& marker) const;

private:
    /// Corners stand at equal distances from the centre; without corners it is a circle.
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

/// The object as tools know a marker. A group turns into one; anything else becomes its only part.
TGObject ObjToCrossObj(const TGObject& object);
/// A star with five tips, one of them up.
void GetStarObj(TGPoint centre, double diameter, bool asMarker, TGObject& object);
/// A circle with two opposite quarters filled, and a cross that reaches beyond it.
void GetCtrMrkObj(TGPoint centre, double diameter, bool asMarker, TGObject& object);

/// The marker of the marker tool's settings.
void GetMarkerToolObj(TGPoint centre, TGObject& marker);
