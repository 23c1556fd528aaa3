// Draws the break symbol of a shaft between two points. If a point is on a line, the symbol ends exactly
// there, and can cut the line.

#include "QuorCommon/ArcFunctions.h"
#include "Tessagram/Tools/Construct/CuttingOption.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QWidget>

namespace {

using T = TGObjectType;

// Builds a group of three arcs between two points and, depending on the cutting option, cuts the
// lines picked at them. The first line is picked when its point is entered and stays in
// mFirstLine; the second is picked afresh for each preview and again for the insertion.
// shouldConstrainTrackingPoint() also records whether the end was typed, and lineAt() and across()
// depend on that. Preview and insertion both take their ends from across(), so the symbol and the
// cuts use the same points.
constexpr CuttingOption kCutting{"SBreakTool_TrimSetting", "Cut", "Keep Longer Piece"};

TGObject ArcThrough(const TGPoint& start, const TGPoint& middle, const TGPoint& end)
{
    TGRect circle;
    double startAngle, sweep;
    Pt3ArcRad(start, middle, end, circle, startAngle, sweep);
    TGObject arc(T::arc);
    arc.SetUnRtRect(circle);
    arc.SetStartAngle(startAngle);
    arc.SetArcAngle(sweep);
    ApplyToolAttributesToObject(arc);
    return arc;
}

/// A loop on the first half, and a single arc on the second.
TGObject BreakSymbol(const TGPtr<TGDB>& db, const TGLine& across)
{
    // For ends (0,0) and (40,0), quarter is (10,0), middle (20,0) and bulge (0,-4). The first two
    // arcs pass through (10,-4) and (10,4) and close the loop at the middle; the third comes from
    // the other end through (30,-4).
    const TGPoint quarter = across.Delta() / 4, middle = across.MidPt();
    const TGPoint bulge = TGPoint(across.Delta().v, -across.Delta().h) / 10;
    TGObject group(T::grp);
    TGObjectList arcs = group.GroupList();
    arcs.Append(db, ArcThrough(across.p1, across.p1 + quarter + bulge, middle));
    arcs.Append(db, ArcThrough(across.p1, across.p1 + quarter - bulge, middle));
    arcs.Append(db, ArcThrough(across.p2, across.p2 - quarter + bulge, middle));
    group.Select();
    return group;
}

void CutLine(const TGPtr<TGDB>& db, const TGObjectSpec& object, std::vector<TGPoint> points)
{
    const TGLine line = object->Line();
    for (TGPoint& point : points)
        point = line.NearestPt(point);
    // Ordering by the distance from p1 lets the pieces follow one another, whichever end of the
    // symbol was entered first.
    std::ranges::sort(points, {}, [&](const TGPoint& point) { return LineLength(line.p1, point); });
    points.push_back(line.p2);

    Pieces cut(object);
    TGPoint start = line.p1;
    // Each point ends one piece and starts the next: cuts at 30 and 60 on a line from 0 to 100
    // give 0-30, 30-60 and 60-100.
    for (const TGPoint& end : points)
        cut.AddLine(std::exchange(start, end), end);
    // The line is left untouched if the points do not divide it.
    if (cut.size() < 2)
        return;
    std::vector<TGObject> pieces = cut.Take();
    for (TGObject& piece : pieces)
        KeepOuterHeads(object, piece);
    // Of 0-30, 30-60 and 60-100, only 60-100 stays. If several are longest, the first of them is
    // kept.
    if (kCutting.Value() == kCutBack)
        pieces = {std::ranges::max(pieces, {}, [](const TGObject& piece) { return piece.Line().Length(); })};
    ReplaceKeepingSelection(db, object, pieces);
}

class TGSectionBreakToolDelegate : public PickingToolDelegate
{
public:
    bool isDone() override { return placed() >= 2; }
    bool drawSelectionState() override { return true; }

    void firstPointEntered() override
    {
        mFirstLine = lineAt(0);
        // The entered point itself moves to the foot on the line, so everything that reads
        // point(0) from here on, including the last click below, gets the place where the symbol
        // really starts.
        if (mFirstLine)
            tool()->pts().front() = mFirstLine->Line().PerpendicularPt(point(0));
        db()->SetLastClick(point(0));
    }
    void toolEndEditing() override { mFirstLine.Reset(); }

    /// If no line defines the end, the symbol uses the constrain angles, and Shift frees the angle.
    bool shouldConstrainTrackingPoint() override
    {
        if (placed() == 1) { // the handler forgets this when the end is entered
            const auto handler = std::dynamic_pointer_cast<TGLineEditHandler>(tool()->editHandler());
            mEndIsTyped = handler && handler->FixesDistance();
        }
        // Shift has two meanings. Before the first point, or over a line that can take the end, it
        // switches the constraint on; elsewhere the constraint is the default and Shift switches
        // it off.
        const bool shift = TGDB::ConstrainRequested();
        if (placed() == 0 ||
            (!mEndIsTyped && CanPickFirst(db(), tool()->rawTrackPt(), SelDiscrimT(T::line, true))))
            return shift;
        return !shift && !TestSnap(TGSnapType::surface) && gPerpTanSnap.PerpObj().EmptyObject();
    }

    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override
    {
        return std::make_shared<TGLineEditHandler>(EditBarText(u"Edit - Line"_qs), db(), this);
    }
    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        return kCutting.Strip(u"TGSectionBreakToolOptionsController"_qs);
    }

private:
    /// Ignores lines in groups.
    TGObjectSpec lineAt(size_t index) const
    {
        const SelDiscrimT lines(T::line, true);
        // A typed end can be far from the pointer, so the line is then searched at the end point
        // instead.
        const TGObjectSpec hit = index == 1 && mEndIsTyped ? pickAtEnd(lines) : pick(index, lines).object;
        return hit && hit->ObjectType() == T::line ? hit : TGObjectSpec();
    }
    /// Picks at the end point, wherever the pointer is.
    TGObjectSpec pickAtEnd(SelDiscrimT kinds) const
    {
        const StPickAtPoint atPoint;
        TGObjectSpec object;
        return PickObject(db(), point(1), object, kinds) ? object : TGObjectSpec();
    }

    TGLine across(const TGObjectSpec& secondLine) const
    {
        TGLine ends(point(0), point(1));
        // A typed end is not moved to the foot on the line, since that would change the typed
        // distance.
        if (secondLine && !mEndIsTyped)
            ends.p2 = secondLine->Line().PerpendicularPt(ends.p2);
        MakePerpendicular(ends.p1, ends.p2, gPerpTanSnap.PerpObj());
        return ends;
    }

    TGObjectList createObjectsForPreEdit() override { return highlighted({lineAt(0)}); }

    TGObjectList createObjectsForTracking() override
    {
        const TGObjectSpec secondLine = lineAt(1);
        TGObjectList shown = highlighted({mFirstLine, secondLine});
        if (const TGLine ends = across(secondLine); !SamePoint(ends.p1, ends.p2))
            shown.Append(db(), BreakSymbol(db(), ends));
        return shown;
    }

    TGObjectList createObjectsForInsertion() override
    {
        const TGObjectSpec secondLine = lineAt(1);
        const TGLine ends = across(secondLine);
        const bool cuts = kCutting.Value() != kLeave;
        // Permission for both lines is asked before either is cut, so a refusal leaves the drawing
        // as it was. It is not needed if the lines stay whole.
        if (SamePoint(ends.p1, ends.p2) || (cuts && !mayChange({mFirstLine, secondLine})))
            return giveUp();
        if (cuts)
            cutPickedObjects(secondLine, ends);
        return listOf({BreakSymbol(db(), ends)});
    }

    void cutPickedObjects(const TGObjectSpec& secondLine, const TGLine& ends) const
    {
        // Both cuts must go into one call if the ends are on the same line: the first call would
        // already replace the object that the second one needs.
        if (mFirstLine && mFirstLine == secondLine)
            return CutLine(db(), mFirstLine, {ends.p1, ends.p2});
        if (mFirstLine)
            CutLine(db(), mFirstLine, {ends.p1});
        if (secondLine)
            CutLine(db(), secondLine, {ends.p2});
    }

    TGObjectSpec mFirstLine;
    // Only updated while exactly one point is placed, so the insertion still sees the value from
    // tracking.
    bool mEndIsTyped = false;
};

using TGSectionBreakTool = TGToolWith<TGSectionBreakToolDelegate>;

const BuiltInTool kSectionBreak(sectionBreakToolID, kPenAttributes, TGSectionBreakTool::tool);

} // namespace
