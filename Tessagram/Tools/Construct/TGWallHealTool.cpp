// Cleans up the joint of walls inside a marquee.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/WallHeal.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

namespace {

// Collects the lines of the current layer that lie in or across a marquee, has CleanUpWalls() work
// out their new course, and replaces those that change. Preview and insertion both go through
// changes(), which gathers everything anew from the marquee, so no result is carried from one to
// the other. If nothing can be healed, further checks on the same lines choose a message that
// tells the user why.
const QString kEndIsClosed = QStringLiteral("This end is closed: delete its end line first");

/// Only searches the current layer, and stops after one line more than a joint can have.
std::vector<TGObjectSpec> GetObjLines(TGPtr<TGDB> db, const TGRect& marquee)
{
    std::vector<TGObjectSpec> lines;
    TGListIterator objects(db->CurrentList(), false, &TGObject::VisibleObjectTest);
    for (objects.Within(marquee); lines.size() <= kMostLinesOfAJoint && objects.Next();) {
        if (objects.Object()->ObjectType() == TGObjectType::line &&
            InOrAcross(objects.Object()->Line(), marquee))
            lines.push_back(objects.Spec());
    }
    return lines;
}

// Each piece is a copy of the line, so it keeps the line's attributes and only gets a new course.
// An empty list of ways gives no pieces.
std::vector<TGObject> PiecesOf(const TGObject& line, const std::vector<TGLine>& ways)
{
    std::vector<TGObject> pieces;
    for (const TGLine& way : ways) {
        pieces.emplace_back(line.Copy()).SetLine(way);
        pieces.back().Select();
    }
    return pieces;
}

class TGWallHealToolDelegate : public PickingToolDelegate
{
public:
    bool isDone() override { return placed() >= 2; }
    void cursorUpdate() override { db()->SetIDCursor(kPointingHandCursor); }

private:
    struct Change
    {
        TGObjectSpec line;
        std::vector<TGObject> pieces;
    };

    /// The marquee is not snapped: its edges would snap to the ends that it should enclose.
    TGRect marquee() const { return TGRect(tool()->rawPointAtIndex(0), tool()->rawPointAtIndex(1)); }

    static std::vector<TGLine> linesOf(const std::vector<TGObjectSpec>& objects)
    {
        std::vector<TGLine> lines;
        for (const TGObjectSpec& object : objects)
            lines.push_back(object->Line());
        return lines;
    }

    // Each line is tested against all the lines found, and only points inside the marquee count.
    bool enclosesClosedEnd() const
    {
        const TGRect inside = marquee();
        const std::vector<TGLine> lines = linesOf(GetObjLines(db(), inside));
        return std::ranges::any_of(lines, [&](const TGLine& line) {
            return ClosesWall(line, lines, [&](const TGPoint& point) { return inside.Contains(point); });
        });
    }

    /// Where walls meet from both sides, there is a joint on each side.
    bool enclosesSeveralJoints() const
    {
        // This only chooses a message after changes() has found nothing to heal; a marquee with
        // six or more lines is still healed if CleanUpWalls() has a result for it.
        constexpr size_t kFewestLines = 6;
        return GetObjLines(db(), marquee()).size() >= kFewestLines;
    }

    std::vector<Change> changes() const
    {
        const std::vector<TGObjectSpec> objects = GetObjLines(db(), marquee());
        const std::vector<TGLine> lines = linesOf(objects);
        // The lists run in parallel: healed[index] belongs to objects[index]. An entry without a
        // value leaves its line alone, so if only the second of three lines has one, a single
        // Change results. Filtering or sorting one list alone would give lines the course of
        // others.
        const std::vector<HealedLine> healed = CleanUpWalls(lines, marquee());
        std::vector<Change> changes;
        for (size_t index = 0; index < objects.size(); ++index) {
            if (healed[index])
                changes.push_back({objects[index], PiecesOf(objects[index], *healed[index])});
        }
        return changes;
    }

    TGObjectList createObjectsForTracking() override
    {
        showMarquee(marquee());
        const std::vector<Change> all = changes();
        SayInStrip(all.empty() && enclosesClosedEnd() ? kEndIsClosed : QString());
        TGObjectList shown;
        for (const Change& change : all)
            for (const TGObject& piece : change.pieces)
                shown.Append(db(), piece.CopyWithTrackingAttributes(db()->Zoom()));
        return shown;
    }

    TGObjectList createObjectsForInsertion() override
    {
        const std::vector<Change> all = changes();
        std::vector<TGObjectSpec> lines;
        for (const Change& change : all)
            lines.push_back(change.line);
        // All lines are checked before the first is replaced, so a joint is never left half healed
        // because one of its lines may not change.
        if (!mayChange(lines))
            return giveUp();
        for (const Change& change : all)
            ReplaceWithPieces(db(), change.line, change.pieces);
        // When there are no changes, nothing was replaced above, so these checks see the same
        // lines that changes() has judged. The closed end comes first because its message names
        // what the user has to delete.
        if (all.empty() && enclosesClosedEnd())
            SayUntilNextPress(kEndIsClosed);
        else if (all.empty() && enclosesSeveralJoints())
            SayUntilNextPress(u"Drag a frame around one side of the wall at a time"_qs);
        else if (GetObjLines(db(), marquee()).empty())
            SayUntilNextPress(u"The current layer has no walls inside"_qs);
        return {};
    }
};

using TGWallHealTool = TGToolWith<TGWallHealToolDelegate>;

const BuiltInTool kWallHeal(wallHealToolID, kAllButArrows, TGWallHealTool::tool);

} // namespace
