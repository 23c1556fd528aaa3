#pragma once

#include "TessagramPro/Tools/Flood/FloodTrace.h"

/// Whether a flood may follow a boundary outside the window.
extern bool gFloodOffScreen;

enum aCheckDirection : std::int32_t { kCheckUp, kCheckRight, kCheckDown, kCheckLeft };

/// Finds the closed area around a point. Looks from the point along an axis, and traces a path from each edge
/// that is visible in this direction, nearest first, until a path encloses the point. Gives up after many
/// steps without a result.
class FloodCheck
{
public:
    FloodCheck(TGPoint origin, TGPtr<TGDB> db, bool offScreen, FloodEnds ends = FloodEnds::asDrawn,
               FloodDoors doors = FloodDoors::asDrawn);

    /// Tries all four directions.
    std::optional<FloodRegion> FindRegion();
    /// Sets `stop` if there is no need to try the other directions.
    std::optional<FloodRegion> GoodScanCheck(aCheckDirection direction, bool& stop);

    /// Returns the distance to the nearest edge, also outside the window; infinity if there is none.
    double DistanceAhead(const TGPoint& sight);

    std::size_t StepsInVain() const { return mStepsInVain; }

private:
    struct Hit
    {
        double distance; ///< negative behind the origin
        FloodTurn start;
    };
    /// Returns the hits sorted by distance, starting with the farthest one behind the origin.
    std::vector<Hit> HitsAlong(const TGPoint& sight);
    /// Whether other lines stand on three sides of the origin and reach around it, as the walls of an open
    /// room do. Then the outline may be the frame of the sheet, seen through a doorway. Furniture and the
    /// corner of an L-shaped house do not reach around.
    bool IsInOpenRoom(const TGPolygonRef& outline);
    bool HasWall(const TGPoint& sight, double reach);
    std::optional<Hit> CheckTwoPts(const FloodEdge& edge, const TGPoint& sight) const;

    TGPoint mOrigin;
    TGRect mViewRect;
    bool mOffScreen;
    bool mIsBetweenEdges = false; ///< in any direction
    /// Whether the nearest edges outside the window count, since the point is between no two edges in view.
    /// Farther edges don't: a room with a gap would become as large as the plan.
    bool mLooksFar = false;
    FloodEdges mEdges;
    std::size_t mStepsInVain = 0;
};

inline const QString kSwingBoundsRoom = QStringLiteral("The area stops at the swing of a door");

/// Finds the closed area around the point. Tool Settings says if there is none, or if a door cuts off a part.
std::optional<FloodRegion> FindClosedArea(TGPtr<TGDB> db, TGPoint point,
                                          FloodDoors doors = FloodDoors::asDrawn);
/// Explains a click that picked an object instead of an area, if this is a picture.
void SayIfPictureIsInTheWay(const TGObject& picked);
