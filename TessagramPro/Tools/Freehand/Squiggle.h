#pragma once

#include "TessagramPro/Tools/Freehand/SquiggleSettings.h"
#include "Tessagramdb/Object/TGObject.h"

/// Draws lines and polygons anew as an unsteady hand would. One generator serves one run of a command or one
/// press of a tool; its wobble goes on from object to object, so that neighbours differ.
class Squiggle
{
public:
    explicit Squiggle(const aSquiggleRec& settings) : mSet(settings) {}

    /// Where in the wobble it is.
    long CurN() const { return mIndex; }
    void SetCurN(long index) { mIndex = index; }
    /// Whether it has drawn anything yet.
    bool DidIt() const { return mDidIt; }
    const aSquiggleRec& Settings() const { return mSet; }

    /// An open polygon from a little before the line to a little past it.
    TGObject SquiggleLine(const TGObject& line);
    /// False of polygons so small that their wobble would eat them; SquigglePoly only copies them.
    bool ShowsOn(const TGPolygonRef& polygon) const;
    /// A closed one may come out open, with its ends together.
    TGObject SquigglePoly(const TGObject& polygon);

private:
    double NextStep();
    TGPolygonRef DoPolyToSquigglePoly(const TGPolygonRef& polygon);

    const aSquiggleRec mSet;
    long mIndex = 0;
    bool mDidIt = false;
};

/// The drop of ink at the start of a stroke, or the larger one at its end, in the pen of the model.
TGObject InkBlob(TGPoint centre, const TGObject& model, bool small);
