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

/// All edges of a drawing, collected once for a stroke: lines, outlines, curves, members of groups, and guide
/// lines. Those out of view count only where they really cross a line.
class HatchetEdges
{
public:
    /// Where no other line will be asked for, those that cannot meet it are left out.
    HatchetEdges(TGPtr<TGDB> db, ChopChoice choice, ChopVision vision, const TGObject* onlyLine = nullptr);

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
    /// Whether it counts beyond its ends, too.
    bool Projects(const TGLine& leg) const;

    TGRect mView;
    bool mProjects;
    double mShortest; ///< that counts beyond its ends
    std::vector<TGLine> mLegs;
    std::vector<TGLine> mGuides;
    std::vector<TGObject> mEllipses;
    struct Curve
    {
        TGPoint p0, p1, p2, p3;
    };
    std::vector<Curve> mCurves;
};
