#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <deque>
#include <map>
#include <unordered_map>
#include <vector>

class TGDB;

/// Points closer than this count as one point of an outline.
constexpr double kFloodClosing = 0.013;

inline bool EssentiallyIdentical(const TGPoint& a, const TGPoint& b)
{
    return EqualTPt(a, b, 0.0003);
}
inline bool TinyLine(const TGPoint& a, const TGPoint& b)
{
    return EqualTPt(a, b, kFloodClosing);
}

/// Sets the rectangle between the points, enlarged on every side by the distance plus 1.
void MakeBBox(TGPoint a, TGPoint b, double distance, TGRect& box);

// Whether an object bounds a flood: all objects visible on paper do. Of groups, the visible members do.

bool VisibleAttr(const TGObject& object);
bool AllFloodObjects(const TGObject* object);
bool AllFloodObjects(long index, const TGObjectList& list);
bool VisibleFloodObjects(const TGObject* object);
bool VisibleFloodObjects(long index, const TGObjectList& list);

/// Returns the path that the pen follows, without points if this kind of object doesn't bound a flood.
TGPolygonRef StrokedPath(const TGObject& object, double tolerance);

/// A straight segment of an object's outline.
struct FloodEdge
{
    TGPoint start;
    TGPoint end;
    /// Set for the free ends of an object, which extend as far as its pen paints.
    bool extendStart = false;
    bool extendEnd = false;
    double halfPen = 0;
    const TGObjectSpec* object = nullptr; ///< null for a bridge over a gap

    bool IsBridge() const { return !object; }
    TGPoint Direction() const { return (end - start).Normalized(); }
    TGPoint ExtendedStart() const { return extendStart ? start - Direction() * halfPen : start; }
    TGPoint ExtendedEnd() const { return extendEnd ? end + Direction() * halfPen : end; }
    FloodEdge Reversed() const { return {end, start, extendEnd, extendStart, halfPen, object}; }
};

/// Whether two free ends count as one point if the pens of their objects overlap there.
enum class FloodEnds { asDrawn, joined };
/// Whether a hinged door bounds an area with its leaf and its swing, or closes the wall.
enum class FloodDoors { asDrawn, closed };

/// The edges of a drawing for one flood, during which the drawing must not change. Reads only the areas that
/// are asked for, and flattens each object once.
class FloodEdges
{
public:
    FloodEdges(TGPtr<TGDB> db, FloodEnds ends, FloodDoors doors) : mDB(db), mEnds(ends), mDoors(doors) {}

    /// Returns the edges whose pen comes near the box, from front to back.
    std::vector<const FloodEdge*> Meeting(const TGRect& box);
    /// Returns the list of the layer that contains the edge, even if its object is a member of a group.
    TGObjectList LayerListOf(const FloodEdge& edge) const;
    /// Sets how far around the next box the drawing is read, for later calls. Doubles with each reading, so
    /// that a long path needs only a few.
    void ReadAhead(double margin) { mMargin = margin; }

private:
    struct Outline
    {
        TGObjectSpec object;
        TGObjectList layerList;
        std::vector<FloodEdge> edges;
    };
    struct Neighborhood
    {
        TGRect area;
        TGRect reach; ///< larger, since a doorway is next to its door
        std::vector<std::pair<TGRect, const FloodEdge*>> edges;
    };

    const Neighborhood& NeighborhoodOf(const TGRect& box);
    void Gather(const TGObjectSpec& object, const TGObjectList& layerList, Neighborhood& neighborhood);
    const Outline& OutlineOf(const TGObjectSpec& object, const TGObjectList& layerList);

    void JoinEnds(TGPolygonRef path, double halfPen);

    TGPtr<TGDB> mDB;
    FloodEnds mEnds;
    FloodDoors mDoors;
    std::multimap<double, std::pair<TGPoint, double>> mFreeEnds; ///< by h, with half the pen size of each
    double mWidestHalfPen = 0;
    double mMargin = 0;
    std::deque<Neighborhood> mNeighborhoods;
    std::unordered_map<const TGObject*, Outline> mOutlines;
};
