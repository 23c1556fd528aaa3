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

/// Points within this of each other are one point of an outline.
constexpr double kFloodClosing = 0.013;

inline bool EssentiallyIdentical(const TGPoint& a, const TGPoint& b)
{
    return EqualTPt(a, b, 0.0003);
}
inline bool TinyLine(const TGPoint& a, const TGPoint& b)
{
    return EqualTPt(a, b, kFloodClosing);
}

/// Spanned by the points, and larger on every side by the distance and one more.
void MakeBBox(TGPoint a, TGPoint b, double distance, TGRect& box);

// What holds a flood back: whatever leaves a mark on paper; of groups the members that are shown.

bool VisibleAttr(const TGObject& object);
bool AllFloodObjects(const TGObject* object);
bool AllFloodObjects(long index, const TGObjectList& list);
bool VisibleFloodObjects(const TGObject* object);
bool VisibleFloodObjects(long index, const TGObjectList& list);

/// A straight piece of an object's outline.
struct FloodEdge
{
    TGPoint start;
    TGPoint end;
    /// The free ends of an object, which reach as far as its pen paints.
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

/// Whether the free ends of two objects that lie within each other's pens are taken for one point.
enum class FloodEnds { asDrawn, joined };
/// Whether a hinged door bounds an area by its leaf and its swing, or closes the wall.
enum class FloodDoors { asDrawn, closed };

/// The edges of a drawing for one flood, during which the drawing does not change. Only the neighbourhoods
/// that are asked for are read, and each object is flattened once.
class FloodEdges
{
public:
    FloodEdges(TGPtr<TGDB> db, FloodEnds ends, FloodDoors doors) : mDB(db), mEnds(ends), mDoors(doors) {}

    /// Those whose pen comes near the box, from the front of the drawing to the back.
    std::vector<const FloodEdge*> Meeting(const TGRect& box);
    /// That of the layer on which the edge lies, also when its object is the member of a group.
    TGObjectList LayerListOf(const FloodEdge& edge) const;
    /// How far round the next box the drawing is read, for the questions that follow. It doubles with each
    /// reading, so that a long way takes few.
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
        TGRect reach; ///< larger, since a doorway lies beside its door
        std::vector<std::pair<TGRect, const FloodEdge*>> edges;
    };

    const Neighborhood& NeighborhoodOf(const TGRect& box);
    void Gather(const TGObjectSpec& object, const TGObjectList& layerList, Neighborhood& neighborhood);
    const Outline& OutlineOf(const TGObjectSpec& object, const TGObjectList& layerList);

    void JoinEnds(TGPolygonRef path, double halfPen);

    TGPtr<TGDB> mDB;
    FloodEnds mEnds;
    FloodDoors mDoors;
    std::multimap<double, std::pair<TGPoint, double>> mFreeEnds; ///< by h, with half the pen of each
    double mWidestHalfPen = 0;
    double mMargin = 0;
    std::deque<Neighborhood> mNeighborhoods;
    std::unordered_map<const TGObject*, Outline> mOutlines;
};
