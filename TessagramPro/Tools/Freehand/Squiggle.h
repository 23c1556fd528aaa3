#pragma once

#include "TessagramPro/Tools/Freehand/SquiggleSettings.h"
#include "Tessagramdb/Object/TGObject.h"

/// Redraws lines and polygons as if by an unsteady hand. Use one Squiggle for a whole command or press of a
/// tool. Its wobble continues from object to object, so that neighbors differ.
class Squiggle
{
public:
    explicit Squiggle(const aSquiggleRec& settings) : mSet(settings) {}

    /// The current position in the wobble.
    long CurN() const { return mIndex; }
    void SetCurN(long index) { mIndex = index; }
    /// Whether it has drawn anything yet.
    bool DidIt() const { return mDidIt; }
    const aSquiggleRec& Settings() const { return mSet; }

    /// Returns an open polygon that starts slightly before the line, and ends slightly after it.
    TGObject SquiggleLine(const TGObject& line);
    /// Returns false if the polygon is too small for the wobble. SquigglePoly then only copies it.
    bool ShowsOn(const TGPolygonRef& polygon) const;
    /// Redraws a polygon. A closed polygon may become an open one whose ends meet.
    TGObject SquigglePoly(const TGObject& polygon);

private:
    double NextStep();
    TGPolygonRef DoPolyToSquigglePoly(const TGPolygonRef& polygon);

    const aSquiggleRec mSet;
    long mIndex = 0;
    bool mDidIt = false;
};

/// Returns the ink blot for the start of a stroke, or the larger one for its end, in the pen of `model`.
TGObject InkBlob(TGPoint centre, const TGObject& model, bool small);
