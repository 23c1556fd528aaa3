#pragma once

#include "TessagramPro/Tools/Flood/FloodTrace.h"

/// Whether a flood may follow a boundary out of the window.
extern bool gFloodOffScreen;

enum aCheckDirection : std::int32_t { kCheckUp, kCheckRight, kCheckDown, kCheckLeft };

/// Finds the closed area round a point: looks from it along an axis, and traces from each edge that it sees
/// in the window, the nearest first, until a way closes round the point. It gives up after many steps in
/// vain.
class FloodCheck
{
public:
    FloodCheck(TGPoint origin, TGPtr<TGDB> db, bool offScreen, FloodEnds ends = FloodEnds::asDrawn);

    /// In one direction after the other.
    std::optional<FloodRegion> FindRegion();
    /// `stop` is set when the other directions need not be tried.
    std::optional<FloodRegion> GoodScanCheck(aCheckDirection direction, bool& stop);

    std::size_t StepsInVain() const { return mStepsInVain; }

private:
    struct Hit
    {
        double distance; ///< negative behind the origin
        FloodTurn start;
    };
    /// From the back to the front of the line of sight.
    std::vector<Hit> HitsAlong(const TGPoint& sight);
    std::optional<Hit> CheckTwoPts(const FloodEdge& edge, const TGPoint& sight) const;

    TGPoint mOrigin;
    TGRect mViewRect;
    bool mOffScreen;
    FloodEdges mEdges;
    std::size_t mStepsInVain = 0;
};

inline const QString kSwingBoundsRoom = QStringLiteral("The area stops at the swing of a door");

/// That round the point. The strip says when there is none, and when a door takes a part of it.
std::optional<FloodRegion> FindClosedArea(TGPtr<TGDB> db, TGPoint point);
/// For a click that has picked something which is no area itself.
void SayIfPictureIsInTheWay(const TGObject& picked);
