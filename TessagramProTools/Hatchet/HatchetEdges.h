#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>
#include <vector>

class TGDB;

enum class ChopChoice : qint32 { crossingOnly, crossingAndProjected };
/// How short an edge may be on screen to still be extended beyond its ends.
enum class ChopVision : qint32 { fine, medium, coarse };

/// All edges of a drawing, collected once for each stroke: lines, outlines, curves, members of groups, and
/// guide lines. Edges outside the view are not extended.
class HatchetEdges
{
public:
    /// With `onlyLine`, edges that can't reach that line are left out. Only pass it if CrossingsWith is
    /// called for no other line.
    HatchetEdges(TGPtr<TGDB> db, ChopChoice choice, ChopVision vision, const TGObject* onlyLine = nullptr);

    /// An intersection of an edge with the infinite line a–b.
    struct Crossing
    {
        double place; ///< 0 at a, 1 at b
        /// From the end of the edge to the intersection, if the edge has to be extended.
        std::optional<TGLine> missing;
    };
    std::vector<Crossing> CrossingsWith(TGPoint a, TGPoint b) const;
    const TGRect& View() const { return mView; }

private:
    void Add(const TGObject& object);
    void AddLegs(const TGPolygonRef& polygon);
    void AddBezier(const TGObject& path);
    /// Whether the edge is extended beyond its ends.
    bool Projects(const TGLine& leg) const;

    TGRect mView;
    bool mProjects;
    double mShortest; ///< edges that are shorter are not extended
    std::vector<TGLine> mLegs;
    std::vector<TGLine> mGuides;
    std::vector<TGObject> mEllipses;
    struct Curve
    {
        TGPoint p0, p1, p2, p3;
    };
    std::vector<Curve> mCurves;
};
