#pragma once

#include "TessagramPro/Flood/FloodLookout.h"
#include "Tessagramdb/Object/TGObject.h"

#include <map>

/// An area that a flood fills.
struct FloodRegion
{
    TGObject outline;          ///< a closed polygon with the current tool's attributes
    TGObjectSpec singleObject; ///< valid when the outline follows one object all the way
};

/// Walks along the edges of a drawing with the area on its right, until it comes to a step that it has made
/// before. A loose line is walked out to its end and back. What lies wholly inside makes no hole.
class FloodTrace
{
public:
    /// With a view, the way may not leave it.
    FloodTrace(FloodEdges& edges, const TGPoint& click, const std::optional<TGRect>& view);

    /// From a point on an edge; once. Nothing unless the way closes round the click.
    std::optional<FloodRegion> BeginTheFlood(const FloodTurn& start);

    /// For the trace log.
    void DrawFloodPoly() const;

private:
    /// True when the step was made before; then only the round that it begins remains.
    bool AppendToPoly(const FloodTurn& step);
    std::optional<FloodRegion> ReviewOurPoly() const;
    TGObjectSpec SingleObject() const;

    FloodEdges& mEdges;
    TGPoint mClick;
    std::optional<TGRect> mView;
    std::vector<FloodTurn> mSteps;
    std::multimap<double, std::size_t> mStepsByH;
};
