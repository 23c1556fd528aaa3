// Trims several lines to one boundary: drag across the parts to keep, then click the boundary.

#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Geometry/FitCurves.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Operations/TrimExtend.h"
#include "Tessagramdb/Selection/FacePicking.h"
#include "Tessagramdb/Selection/LiveSelection.h"

#include <algorithm>

namespace {

using T = TGObjectType;

// The crossing marks the part of the line to keep. It is passed on with the line whenever the
// trimming is previewed or carried out.
struct SwipedLine
{
    TGObjectSpec line;
    TGPoint crossing;
};

std::optional<TGPoint> LineXPolyLine(const std::vector<TGPoint>& swipe, const TGLine& line)
{
    // The parts of the swipe are tested in the order of drawing, so the first crossing counts if a
    // line is crossed twice. A swipe of fewer than two points has no part to test and gives no
    // crossing.
    for (size_t end = 1; end < swipe.size(); ++end) {
        if (TGPoint crossing; LineSegsIntersect(line.p1, line.p2, swipe[end - 1], swipe[end], crossing))
            return crossing;
    }
    return std::nullopt;
}

/// In the order of the list, without locked lines.
std::vector<SwipedLine> LinesCrossedBy(TGPtr<TGDB> db, const TGPolygonRef& swipe)
{
    std::vector<SwipedLine> lines;
    for (const auto& [object, isSelected] : ObjectsAffectedBySwipeSelection(db, swipe, true)) {
        if (object->ObjectType() != T::line || object->Locked())
            continue;
        // An object reported by the swipe selection is still dropped if none of the swipe's
        // segments really intersects it.
        if (const std::optional<TGPoint> crossing = LineXPolyLine(swipe.Points(), object->Line()))
            lines.push_back({object, *crossing});
    }
    return lines;
}

std::vector<TGPoint> EndsThatChange(TGPtr<TGDB> db, const SwipedLine& swiped, const Pick& face)
{
    // The boundary may itself have been swiped, and it can't be trimmed to itself. An empty result
    // means that the line stays unchanged.
    if (swiped.line == face.object)
        return {};
    return GetTrimExtendPts(db, swiped.crossing, face.at, swiped.line, face.object, face.inner);
}

void MultiTrim(TGPtr<TGDB> db, const Pick& face, std::vector<SwipedLine> lines)
{
    // Remembered before the lines are filtered, so that the message appears only if lines were
    // crossed but none of them would change.
    const bool hasCrossed = !lines.empty();
    std::erase_if(lines, [&](const SwipedLine& swiped) { return EndsThatChange(db, swiped, face).empty(); });
    if (hasCrossed && lines.empty())
        SayUntilNextPress(u"Nothing changed: the lines already end there, or can't meet that object"_qs);
    // Make the undo copies for each list in a single pass.
    for (auto first = lines.begin(); first != lines.end();) {
        // This groups neighbours only, so it relies on the order from LinesCrossedBy(). Lines from
        // lists A, A, B give two calls, one with two indexes and one with a single index. The
        // inner loop always takes at least the first line, so the outer one advances.
        TGObjectList list = first->line.List();
        std::vector<unsigned long> indexes;
        for (; first != lines.end() && first->line.List() == list; ++first)
            indexes.push_back(first->line.Index());
        list.MakeUndoCopies(db, indexes);
    }
    // Runs after all undo copies exist, so that each trim changes a copy and Undo can restore the
    // former line.
    for (const SwipedLine& swiped : lines)
        TrimExtendObjects(db, swiped.crossing, face.at, swiped.line, face.object, face.inner);
    db->UnselectAll();
}

class TGMultiTrimToolDelegate : public PickingToolDelegate
{
public:
    void toolBeginEditing() override
    {
        mPath.clear();
        mLines.clear();
        mFace = {};
        mStage = Stage::swiping;
    }
    bool isDone() override { return mStage == Stage::done; }
    /// The press picks the boundary, also where the drag has ended.
    bool toolHandlesMultipleClicks() override { return true; }
    bool allowSnappingToEntryPoints() override { return false; }

private:
    enum class Stage { swiping, pickingFace, done };

    TGObjectList createObjectsForTracking() override
    {
        // The stages advance on mouse events: releasing the button ends the swipe, and the next
        // press fixes the boundary. Other events only update the feedback.
        const auto event = tool()->lastEvent().type;
        if (mStage == Stage::swiping)
            followSwipe(event == Platform::Event::Type::LeftMouseUp);
        else if (mStage == Stage::pickingFace)
            findCuttingFace(event == Platform::Event::Type::LeftMouseDown);
        addCutIndicators();
        return {};
    }

    TGObjectList createObjectsForInsertion() override
    {
        // Without a boundary under the final press, the lines stay as they are.
        if (mFace)
            MultiTrim(db(), mFace, mLines);
        return {};
    }

    TGPolygonRef swipe() const
    {
        // The tolerance is set in screen terms and converted to drawing units: a preference of 4
        // at a zoom of 2 gives 4 / 2 / 2 = 1.
        return ThinPoly(TGPolygonRef(mPath), TGUserDefaults::FreehandPolyLine() / 2 / db()->Zoom());
    }

    void followSwipe(bool isReleased)
    {
        constexpr double kShortestStep = 2; // logical pixels
        const TGPoint pointer = tool()->rawTrackPt();
        // Skips tiny movements, measured on the screen. At a zoom of 2, a step of 0.8 units is 1.6
        // pixels and is dropped, while 1.5 units make 3 pixels and are kept. The first point is
        // always taken.
        if (mPath.empty() || LineLength(mPath.back(), pointer) * db()->Zoom() > kShortestStep)
            mPath.push_back(pointer);
        if (!isReleased)
            return;
        // The crossed lines are determined once, at the release, and stay fixed while the boundary
        // is chosen.
        mLines = LinesCrossedBy(db(), swipe());
        mStage = Stage::pickingFace;
    }

    void findCuttingFace(bool isPressed)
    {
        // Picks anew at every event, not just at the press, so the boundary and the resulting ends
        // are previewed while the pointer moves.
        mFace = pick(placed(), AllKindsBut({T::dimLine, T::user}));
        if (isPressed)
            mStage = Stage::done;
    }

    void addCutIndicators() const
    {
        TGObject path(T::poly);
        path.SetPolygonRef(swipe());
        path.SetFillPattern(kNonePat());
        tool()->addConstructionObject(path);
        tool()->addConstructionItem(TGConstructionSnapMark(tool()->trackPt()));
        if (!mFace)
            return;
        // An edge whose ends coincide has nothing to draw and is skipped.
        if (const TGLine edge = GetFacePicked(db(), mFace.at, mFace.inner).face; edge.p1 != edge.p2)
            showLine(edge.p1, edge.p2);
        // Uses the same function as the filter in MultiTrim(), so a line that shows no points here
        // is also left alone in the insertion.
        for (const SwipedLine& swiped : mLines)
            showPoints(EndsThatChange(db(), swiped, mFace));
    }

    Stage mStage = Stage::swiping;
    std::vector<TGPoint> mPath;
    std::vector<SwipedLine> mLines;
    Pick mFace;
};

using TGMultiTrimTool = TGToolWith<TGMultiTrimToolDelegate>;

const BuiltInTool kMultiTrim(multiTrimExtendToolID, kNoAttributes, TGMultiTrimTool::tool);

} // namespace
