#pragma once

#include "TessagramPro/Tools/Flood/FloodLookout.h"
#include "Tessagramdb/Object/TGObject.h"

#include <map>

/// An area that a flood fills.
struct FloodRegion
{
    TGObject outline;          ///< a closed polygon with the current tool's attributes
    TGObjectSpec singleObject; ///< valid when the outline follows one object all the way
    TGObjectList layerList;    ///< that of the edge from which it was found
    bool endsAtDoor = false;   ///< that stands open, so part of a room lies behind its swing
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
    std::size_t StepsWalked() const { return mStepsWalked; }

    /// For the trace log.
    void DrawFloodPoly() const;

private:
    /// Leaves the round that the way ends in, and answers how many steps led up to it. Nothing when it leaves
    /// the view or does not end.
    std::optional<std::size_t> WalkFrom(const FloodTurn& start);
    /// When the step was made before: which one it was.
    std::optional<std::size_t> AppendToPoly(const FloodTurn& step);
    /// False when the round is no trap, or has no gap to open.
    bool OpenTrap(std::size_t stepsBefore);
    std::vector<TGPoint> Corners() const;
    std::optional<FloodRegion> ReviewOurPoly() const;
    TGObjectSpec SingleObject() const;
    bool FollowsSwing() const;

    FloodEdges& mEdges;
    TGPoint mClick;
    std::optional<TGRect> mView;
    std::size_t mStepsWalked = 0;
    std::vector<FloodTurn> mSteps;
    std::vector<FloodTurn> mBarred;
    std::multimap<double, std::size_t> mStepsByH;
};
