#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>
#include <vector>

class TGDB;

enum class ChopChoice : qint32 { crossingOnly, crossingAndProjected };
/// How short an edge on the screen may be that still counts beyond its ends.
enum class ChopVision : qint32 { fine, medium, coarse };

/// All edges in view, collected once for a stroke: lines, outlines, curves, members of groups, and guide
/// lines.
class HatchetEdges
{
public:
    HatchetEdges(TGPtr<TGDB> db, ChopChoice choice, ChopVision vision);

    /// Where an edge meets the endless line a–b.
    struct Crossing
    {
        double place; ///< 0 at a, 1 at b
        /// From the end of the edge to there, when it does not reach so far.
        std::optional<TGLine> missing;
    };
    std::vector<Crossing> CrossingsWith(TGPoint a, TGPoint b) const;
    const TGRect& View() const { return mView; }

private:
    void Add(const TGObject& object);
    void AddLegs(const TGPolygonRef& polygon);
    void AddBezier(const TGObject& path);
    void AddLeg(const TGLine& leg);

    TGRect mView;
    bool mProjects;
    double mShortest; ///< that is projected
    std::vector<TGLine> mLegs;
    std::vector<TGLine> mGuides;
    std::vector<TGObject> mEllipses;
    struct Curve
    {
        TGPoint p0, p1, p2, p3;
    };
    std::vector<Curve> mCurves;
};
