#include "Tessagramdb/Operations/MakeParallel.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Geometry/ParallelPoly.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using T = TGObjectType;

namespace {

constexpr double kShortestSegment = 12000.0 / 65536;
/// At a vertex, segments that run back at a smaller angle than this are ignored.
constexpr double kLeastTurn = DegToRad(1);
constexpr double kRounding = 1e-6;

struct LineRecord
{
    TGObjectList list; ///< the list that contains its object
    TGLine line;
    double distance; ///< distance of the parallel, at the scale of the list's layer
    TGSharedResource<TGAttributeRec> look;
};

/// Only the pen attributes, without a fill or anything else that would hide the shape inside the outline.
TGAttributeRec PenOf(const TGAttributeRec& look)
{
    TGAttributeRec pen;
    for (const short code : {kChangePenSize, kChangePenColor, kChangePenPattern, kChangePenAlpha, kChangeDash,
                             kChangeEndCaps, kChangeLineJoin})
        ChangeAttribute(code, look, pen);
    if (pen.PenPattern() == kNonePat())
        pen.SetPenPattern(kBlackPat());
    pen.SetFillPattern(kNonePat());
    return pen;
}

std::vector<LineRecord> CreateTable(const TGPtr<TGDB>& db)
{
    std::vector<LineRecord> table;
    TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
    while (selected.Prev()) {
        if (!HasStraightSides(selected.Object()))
            continue;
        const TGObjectList& list = selected.Spec().List();
        const StLayerOfList layer(db, list);
        const double distance = PREFERRED_LENGTH(ParPolyAmnt).On(db);
        const TGPolygonRef whole = BuildObjectPoly(selected.Object(), kOutlineTolerance);
        for (const TGPolygonRef& outline : OutlinesWithoutCuts(whole))
            for (int i = 0; i < outline.LastIndex(); ++i) {
                const TGLine side = outline.GetEdge(i);
                if (side.Length() >= kShortestSegment)
                    table.push_back({list, side, distance, selected.Object()->AttributeRef()});
            }
    }
    return table;
}

/// Whether two segments run along each other from their common start. What the longer one has beyond the
/// other is shorter than itself, even if their ends are very close together.
bool RunAlong(const TGLine& a, const TGLine& b)
{
    const auto& [shorter, longer] = std::ranges::minmax(a, b, {}, &TGLine::Length);
    return SamePoint(longer.NearestPt(shorter.p2), shorter.p2) &&
           LineLength(shorter.p2, longer.p2) < longer.Length();
}

/// Follows every segment once in each direction. The sharpest left turn at each vertex leads around one face
/// of the network, and the outline is on the left side.
class Network
{
public:
    explicit Network(const std::vector<LineRecord>& lines) : mLines(lines) { CreateEndPtTable(); }

    void AddOutlines(const TGPtr<TGDB>& db)
    {
        for (std::size_t start = 0; start < mWalks.size(); ++start)
            if (!mWalks[start].done)
                FollowLines(db, start);
    }

private:
    /// A segment in one direction. Number 2k runs to the start of line k, number 2k + 1 to its end.
    struct Walk
    {
        TGLine line;
        std::size_t arrival; ///< the number of the vertex
        bool done;
    };
    struct EndPtRecord
    {
        TGPoint point;
        std::vector<std::size_t> leaving; ///< the walks that start here
    };

    static std::size_t Back(std::size_t walk) { return walk ^ 1; }

    std::size_t VertexAt(const TGPoint& point)
    {
        const auto isHere = [&](std::size_t vertex) { return SamePoint(mVertices[vertex].point, point); };
        if (const auto known = mIndex.First({point}, isHere))
            return *known;
        mIndex.Add(point, mVertices.size());
        mVertices.push_back({point, {}});
        return mVertices.size() - 1;
    }

    void CreateEndPtTable()
    {
        mWalks.resize(2 * mLines.size(), {{}, 0, true});
        for (std::size_t line = 0; line < mLines.size(); ++line)
            Connect(2 * line + 1, VertexAt(mLines[line].line.p1), VertexAt(mLines[line].line.p2));
    }

    /// Adds the walk and the way back. Where two segments run along each other from a common corner, as
    /// between rooms that lie side by side, the longer one then starts at the end of the shorter.
    void Connect(std::size_t walk, std::size_t start, std::size_t end)
    {
        for (const auto& [corner, tip] : {std::pair(start, end), {end, start}}) {
            // Use the common vertices: parallels of nearly collinear segments with a tiny gap would intersect
            // far away.
            const TGLine line(mVertices[corner].point, mVertices[tip].point);
            std::vector<std::size_t>& leaving = mVertices[corner].leaving;
            const auto along = std::ranges::find_if(
                leaving, [&](std::size_t other) { return RunAlong(line, mWalks[other].line); });
            if (along == leaving.end())
                continue;
            const std::size_t other = *along, otherTip = mWalks[other].arrival;
            if (otherTip == tip)
                return;
            if (line.Length() > mWalks[other].line.Length())
                return Connect(walk, otherTip, tip);
            leaving.erase(along);
            std::erase(mVertices[otherTip].leaving, Back(other));
            mWalks[other].done = mWalks[Back(other)].done = true;
            Connect(walk, corner, tip);
            return Connect(other, tip, otherTip);
        }
        Add(walk, start, end);
        Add(Back(walk), end, start);
    }

    void Add(std::size_t walk, std::size_t start, std::size_t end)
    {
        mWalks[walk] = {{mVertices[start].point, mVertices[end].point}, end, false};
        mVertices[start].leaving.push_back(walk);
    }

    /// The next walk at the end of this one. At a free end, the way back.
    std::size_t FindClosestLine(std::size_t walk) const
    {
        const double back = mWalks[Back(walk)].line.Angle();
        std::size_t best = Back(walk);
        double bestTurn = kFullTurn - kLeastTurn;
        for (const std::size_t onward : mVertices[mWalks[walk].arrival].leaving) {
            double turn = mWalks[onward].line.Angle() - back;
            MakeAnglePositive(turn);
            if (turn > kLeastTurn && turn < bestTurn) {
                best = onward;
                bestTurn = turn;
            }
        }
        return best;
    }

    /// Follows the walks up to one that was used before. That is the start, unless segments are so close
    /// together that two walks have the same successor.
    void FollowLines(const TGPtr<TGDB>& db, std::size_t walk)
    {
        TGPolygonRef outline;
        while (!mWalks[walk].done) {
            mWalks[walk].done = true;
            const std::size_t next = FindClosestLine(walk);
            TGLine in, out;
            FindParLine(mWalks[walk].line, in, mLines[walk / 2].distance);
            FindParLine(mWalks[next].line, out, mLines[next / 2].distance);
            const bool runsStraightOn = EqualTPt(in.p2, out.p1, kRounding);
            if (next == Back(walk))
                outline.Append(in.p2);
            else
                MiterLines(in.p1, in.p2, out.p1, out.p2);
            if (!runsStraightOn)
                outline.Append(out.p1);
            walk = next;
        }
        if (outline.size() < 2)
            return;
        outline.Append(TGPoint(outline.front()));
        Store(db, outline, mLines[walk / 2]);
    }

    static void Store(const TGPtr<TGDB>& db, const TGPolygonRef& outline, const LineRecord& source)
    {
        TGObject polygon(T::poly);
        polygon.SetAttributes(PenOf(*source.look));
        polygon.SetPolygonRef(outline);
        polygon.SetClosed(true);
        TGObjectList list = source.list;
        list.Append(db, polygon)->Select();
    }

    const std::vector<LineRecord>& mLines;
    std::vector<Walk> mWalks;
    std::vector<EndPtRecord> mVertices;
    EndPointIndex mIndex{kCoincidence};
};

} // namespace

bool HasStraightSides(const TGObject* object)
{
    return object->WhatObjInSet(T::line, T::poly, T::rect, T::rtRect);
}

void MakeSelectionParallel(TGPtr<TGDB> db)
{
    const std::vector<LineRecord> lines = CreateTable(db);
    if (lines.empty()) {
        BMU::TGSysBeep(1);
        return;
    }
    db->SetUndo();
    Network(lines).AddOutlines(db);
    db->InvalSelectionInfo();
    db->InvalSelection();
}
