#pragma once

#include "TessagramPro/Tools/Flood/FloodLookout.h"
#include "Tessagramdb/Object/TGObject.h"

#include <map>

/// An area that a flood fills.
struct FloodRegion
{
    TGObject outline;          ///< a closed polygon with the current tool's attributes
    TGObjectSpec singleObject; ///< valid if the whole outline follows one object
    TGObjectList layerList;    ///< of the layer with the edge where the trace started
    bool endsAtDoor = false;   ///< an open door, so part of the room is behind its swing
    /// The area between the chords of curves, which the outline follows, and the curves. Negative if the real
    /// area is smaller.
    double areaBeyondChords = 0;
};

/// Follows the edges of a drawing with the area on the right, until it repeats a step. A loose line is
/// followed to its end and back. Objects completely inside the area make no holes.
class FloodTrace
{
public:
    /// If `view` is set, the path must not leave it.
    FloodTrace(FloodEdges& edges, const TGPoint& click, const std::optional<TGRect>& view);

    /// Traces from a point on an edge. Call it only once. Returns nothing unless the path encloses the click.
    std::optional<FloodRegion> BeginTheFlood(const FloodTurn& start);
    std::size_t StepsWalked() const { return mStepsWalked; }
    /// Whether the lines that are connected with this edge also come to its right side, as adjoining walls
    /// do. Those of most furniture don't. Call it in place of BeginTheFlood.
    bool ReachesAround(const FloodTurn& start);

    /// For the trace log.
    void DrawFloodPoly() const;

private:
    /// Follows the path until it repeats, and keeps only the steps of this loop. Returns the number of steps
    /// before the loop, or nothing if the path leaves the view or doesn't end.
    std::optional<std::size_t> WalkFrom(const FloodTurn& start);
    /// Adds the step. If the path has made it before, returns the index of that step instead.
    std::optional<std::size_t> AppendToPoly(const FloodTurn& step);
    /// Returns false if the loop is no trap, or has no gap to open.
    bool OpenTrap(std::size_t stepsBefore);
    std::vector<TGPoint> Corners() const;
    std::optional<FloodRegion> ReviewOurPoly() const;
    TGObjectSpec SingleObject() const;
    bool FollowsSwing() const;
    double AreaBeyondChords() const;

    FloodEdges& mEdges;
    TGPoint mClick;
    std::optional<TGRect> mView;
    std::size_t mStepsWalked = 0;
    std::vector<FloodTurn> mSteps;
    std::vector<FloodTurn> mBarred;
    std::multimap<double, std::size_t> mStepsByH;
};
