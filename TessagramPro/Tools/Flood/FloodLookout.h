#pragma once

#include "TessagramPro/Tools/Flood/FloodEdges.h"

#include <optional>
#include <span>

/// A point where the path turns from one edge to another.
struct FloodTurn
{
    TGPoint point;
    FloodEdge onto;
    bool closesGap = false; ///< only the pens touch here, not the edges

    bool Repeats(const FloodTurn& other) const
    {
        return TinyLine(point, other.point) && EssentiallyIdentical(onto.Direction(), other.onto.Direction());
    }
};

/// Looks along an edge, starting at a point on it, and finds where the boundary of the area on its right
/// continues. Edges touch if their pen strokes do. The path then turns where their lines intersect, or
/// crosses the gap with a bridge.
///
/// Calculates in look coordinates: the point is the origin, h points ahead and v to the right. So "below" is
/// the side of the area, and "above" the other side.
class FloodLookout
{
public:
    /// `previous` is the edge on which the path came to the point, or nothing if it has just reversed. Turns
    /// in `barred` are not taken.
    FloodLookout(const TGPoint& point, const FloodEdge& edge, const std::optional<FloodEdge>& previous,
                 std::span<const FloodTurn> barred);

    /// Follows the edge, and edges that continue it in line. Returns nothing at a dead end.
    std::optional<FloodTurn> NextTurn(FloodEdges& edges);
    /// Returns the edge, as far as it was followed.
    const FloodEdge& Edge() const { return mEdge; }

private:
    /// A candidate for the next edge, in the drawing and in look coordinates.
    struct CDLineInfo
    {
        FloodEdge edge;
        TGPoint c;
        TGPoint d;

        void SwapEnds() { *this = {edge.Reversed(), d, c}; }
        /// The sine of its angle to the direction ahead, from 0 to 1.
        double Sine() const { return std::abs(d.v - c.v) / LineLength(c, d); }
        /// The distance ahead at which its line crosses the path.
        double Crossing() const;
        TGPoint NearestTo(const TGPoint& point) const;
    };
    struct Choice
    {
        FloodTurn turn;
        double distance;
        double angle; ///< radians; left turns are positive

        bool Beats(const Choice& other) const;
    };

    TGPoint RotateHorizontalToPtX(const TGPoint& point) const;
    TGPoint RotateToLookAngle(const TGPoint& seen) const;
    CDLineInfo Seen(const FloodEdge& edge) const;
    /// Returns the widest gap that the two pens can close.
    double Reach(const CDLineInfo& line) const;
    bool LiesOnPreviousEdge(const FloodEdge& edge) const;
    bool HasJustLeft(const FloodEdge& edge) const;

    void TraceLineCD(CDLineInfo line);
    void HandleColinearLine(CDLineInfo line);
    void TraceCDFromB(const CDLineInfo& line);
    void TraceAlongside(const CDLineInfo& line);
    void TraceOnOrCrossing(CDLineInfo line);
    void TraceBothPtsAbove(const CDLineInfo& line);
    void TraceBothPtsBelow(const CDLineInfo& line);
    void BridgeFromEnd(const std::vector<CDLineInfo>& lines);
    void BridgeToTips(const std::vector<CDLineInfo>& lines);

    void OfferCrossing(const CDLineInfo& line);
    void OfferFromEnd(const CDLineInfo& line);
    void OfferBridge(double distance, const TGPoint& to);
    void Offer(const FloodTurn& turn);
    void ExtendLine(const CDLineInfo& line);

    TGPoint mPoint;
    TGPoint mAhead; ///< a unit vector
    FloodEdge mEdge;
    TGPoint mEnd; ///< end of the edge in look coordinates; never behind the point
    std::optional<FloodEdge> mPrevious;
    std::span<const FloodTurn> mBarred;
    std::optional<Choice> mChoice;
    std::optional<CDLineInfo> mContinuation;
};
