/*
 * Cuts selected lines at their mutual crossings in two passes. SelectedLines copies the geometry
 * and FindCrossings collects the points for each line, then CutAtCrossings replaces a line by its
 * pieces. The crossings are complete before the first cut, so new pieces are not compared or cut
 * again. One selected object that is no line empties the result, and nothing is cut.
 */
#include "Tessagramdb/Operations/TrimAllLines.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <algorithm>

namespace {

struct SelectedLine
{
    TGObjectSpec spec;
    TGLine line;
    TGRect box;
    std::vector<TGPoint> crossings;
};

std::vector<SelectedLine> SelectedLines(TGPtr<TGDB> db)
{
    std::vector<SelectedLine> lines;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();) {
        if (!selected.Object()->LineObjectTest())
            return {};
        const TGLine line = selected.Object()->Line();
        TGRect box = line.Bounds();
        // Lines that touch within the tolerance must also pass the comparison of boxes.
        box.Outset(kCoincidence);
        lines.push_back({selected.Spec(), line, box, {}});
    }
    return lines;
}

/// Sorts the lines from top to bottom, so that a line is only compared with lines at the same height.
void FindCrossings(std::vector<SelectedLine>& lines)
{
    // Points into `lines`, which must not grow meanwhile.
    std::vector<SelectedLine*> sorted;
    for (SelectedLine& line : lines)
        sorted.push_back(&line);
    std::ranges::stable_sort(sorted, {}, [](const SelectedLine* line) { return line->box.top; });

    for (auto a = sorted.begin(); a != sorted.end(); ++a) {
        // Later lines start no higher, so the first one below the bottom of `a` ends the search:
        // with `a` from 10 to 20, a top of 15 is tested and one of 25 stops.
        for (auto b = a + 1; b != sorted.end() && (*b)->box.top <= (*a)->box.bottom; ++b) {
            TGPoint crossing;
            if ((*a)->box.left <= (*b)->box.right && (*b)->box.left <= (*a)->box.right &&
                (*a)->line.SegmentsIntersect((*b)->line, crossing)) {
                (*a)->crossings.push_back(crossing);
                (*b)->crossings.push_back(crossing);
            }
        }
    }
}

/// Appends the line to the list, where it doesn't change the indexes of the lines that are still to be cut.
void AddNewLine(const TGPoint& start, const TGPoint& end, const TGObjectSpec& whole)
{
    TGObject piece(TGObjectType::line);
    piece.SetLinePts(start, end);
    AddObjectAdoptingAttributesOfSpec(piece, whole, true);
    TGObject& added = whole.List().LastObject();
    KeepOuterHeads(whole, added);
    added.SetLocked(whole->Locked());
}

void CutAtCrossings(TGPtr<TGDB> db, SelectedLine& selected)
{
    const TGLine& line = selected.line;
    SortLinePts(line.p1, line.p2, selected.crossings);
    TGPoint from = line.p1;
    // Skips ends and repeated points: for a line from 0 to 10 with crossings at 0, 4, 4 and 10,
    // only 0 to 4 is added here, and 4 to 10 below.
    for (const TGPoint& crossing : selected.crossings)
        if (!SamePoint(crossing, from) && !SamePoint(crossing, line.p2))
            AddNewLine(std::exchange(from, crossing), crossing, selected.spec);
    if (from == line.p1)
        return;
    AddNewLine(from, line.p2, selected.spec);
    // Comes last, since the pieces take attributes, heads and lock from this line.
    selected.spec->VirtualDelete(db);
}

} // namespace

void TrimAllLines(TGPtr<TGDB> db)
{
    db->SetUndo();
    std::vector<SelectedLine> lines = SelectedLines(db);
    FindCrossings(lines);
    for (SelectedLine& line : lines)
        CutAtCrossings(db, line);
    db->InvalSelection();
    db->InvalSelectionInfo();
}
