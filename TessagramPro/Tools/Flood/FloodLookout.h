#pragma once

#include "TessagramPro/Tools/Flood/FloodEdges.h"

#include <optional>
#include <span>

/// A place where the way leaves its edge for another.
struct FloodTurn
{
    TGPoint point;
    FloodEdge onto;
    bool closesGap = false; ///< only the pens meet here, the edges do not

    bool Repeats(const FloodTurn& other) const
    {
        return TinyLine(point, other.point) && EssentiallyIdentical(onto.Direction(), other.onto.Direction());
    }
};

/// Looks along one edge, from a point of it, for where the boundary of the area on its right goes on. Pens
/// count: edges touch where their strokes do, and then meet where their lines cross, or by a bridge.
///
/// It reckons in the look frame: the point is the origin, h runs ahead and v to the right. So "below" is the
/// side of the area, and "above" the other.
class FloodLookout
{
public:
    /// `previous` is the edge on which the way came to the point, unless it has just turned round. The barred
    /// turns are not taken.
    FloodLookout(const TGPoint& point, const FloodEdge& edge, const std::optional<FloodEdge>& previous,
                 std::span<const FloodTurn> barred);

    /// Follows the edge through those that continue it. Nothing at a dead end.
    std::optional<FloodTurn> NextTurn(FloodEdges& edges);
    /// As far as it has been followed.
    const FloodEdge& Edge() const { return mEdge; }

private:
    /// A candidate for the next edge, as it is in the drawing and as it is seen.
    struct CDLineInfo
    {
        FloodEdge edge;
        TGPoint c;
        TGPoint d;

        void SwapEnds() { *this = {edge.Reversed(), d, c}; }
        /// Of its angle against the way ahead, 0 to 1.
        double Sine() const { return std::abs(d.v - c.v) / LineLength(c, d); }
        /// How far ahead its line crosses the way.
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
    /// The widest gap that the two pens close.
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
    TGPoint mAhead; ///< of length 1
    FloodEdge mEdge;
    TGPoint mEnd; ///< of the edge, as seen; never behind the point
    std::optional<FloodEdge> mPrevious;
    std::span<const FloodTurn> mBarred;
    std::optional<Choice> mChoice;
    std::optional<CDLineInfo> mContinuation;
};
