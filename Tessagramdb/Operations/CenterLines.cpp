/*
 * Draws center lines or a center mark for a picked shape. A click is resolved to a shape, its
 * unrotated rectangle and its angle, and one of two layouts describes lines around the origin.
 * AddLines then rotates and moves these lines to the shape, and splits dashed ones that cross at
 * the center. The dashed layout stores its lines directly in the current list, while the center
 * mark collects them in a group that is stored once.
 */
#include "Tessagramdb/Operations/CenterLines.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Drawing/DashedLines.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Selection/PickedShape.h"

using T = TGObjectType;

namespace {

// Used both for picking and for explaining a failed pick, so the two agree.
const std::vector kTaken{T::rect, T::rrect, T::arc, T::oval};

/// The lines are relative to the center, before the rotation.
void AddLines(const TGPtr<TGDB>& db, const TGObjectList& list, const TGPoint& centre, double rotation,
              std::initializer_list<TGLine> lines)
{
    for (TGLine fromCentre : lines) {
        // Must be tested before the line is rotated and moved. The ends of a crossing line are
        // exact opposites here, so its midpoint is exactly the origin. Lines beside the center
        // aren't split.
        const bool isCrossed = fromCentre.MidPt() == TGPoint();
        fromCentre.Rotate(rotation);
        TGObject line = NewToolObject(T::line);
        line.SetLine(fromCentre + centre);
        for (TGObject& part : isCrossed ? CrossedInDash(line) : std::vector{line}) {
            const auto [start, end] = part.Line();
            AddLineCtrLine(db, start.h, start.v, end.h, end.v, part, list);
        }
    }
}

} // namespace

bool MakeCenterLine(TGPtr<TGDB> db, TGPoint point)
{
    TGRect box;
    const TGObject shape = PickForCenterline(db, point, box);
    if (shape.EmptyObject())
        return false;
    (BMU::KeyIsDown(BMU::kOptionKey) ? CenterLineSegs : DashedCenterLines)(db, point, box,
                                                                           shape.RotationAngle());
    return true;
}

TGObject PickForCenterline(TGPtr<TGDB> db, TGPoint point, TGRect& box)
{
    const TGObject shape = PickShapeOfKind(db, point, kTaken);
    // Without a shape, the caller's rectangle keeps its old value.
    if (shape.NotEmptyObject())
        box = shape.UnRtRect();
    return shape;
}

void SayWhyNoCenterLines(TGPtr<TGDB> db, TGPoint point)
{
    if (PickShapeOfKind(db, point, {T::rtRect, T::rtArc, T::rOval, T::poly}).NotEmptyObject())
        SayUntilNextPress(u"For this shape, use Center Mark"_qs);
    else
        SayWhyNoCircle(db, point, kTaken);
}

std::vector<TGObject> CrossedInDash(TGObject line)
{
    const TGLine ends = line.Line();
    // A solid line, or one that already has a dash in the middle, needs no change.
    if (!DashIsVisible(line.Attributes()) || HasDashInMiddle(ends.Length(), *line.Dash()))
        return {line};
    if (ends.Length() < line.Dash()->Length()) {
        line.SetDash({});
        return {line};
    }
    const TGPoint middle = ends.MidPt();
    // Copied before the first half is shortened, since the far end comes from the whole line. The
    // arrows at the meeting point are then removed, so that just the outer ends keep theirs.
    TGObject second = line.Copy();
    line.SetLinePts(ends.p1, middle);
    line.SetArrowAtEnd(false);
    second.SetLinePts(middle, ends.p2);
    second.SetArrowAtStart(false);
    return {line, second};
}

void DashedCenterLines(TGPtr<TGDB> db, TGPoint, TGRect box, double rotation)
{
    constexpr double kOverhang = 0.15;
    // Half the size plus the overhang: for a width of 100, the line reaches 50 + 15 = 65 to either
    // side.
    const TGPoint reach = box.Size() / 2 + box.Size() * kOverhang;
    AddLines(db, db->CurrentList(), box.MidPt(), rotation,
             {{{-reach.h, 0}, {reach.h, 0}}, {{0, -reach.v}, {0, reach.v}}});
}

void CenterLineSegs(TGPtr<TGDB> db, TGPoint, TGRect box, double rotation)
{
    constexpr double kSmallestMark = 3, kSmallestGap = 6;
    const TGPoint radii = box.Size() / 2;
    // For a width of 160, the radius is 80, the mark reaches 10, and the outer lines run from 18
    // to 98. For a width of 16, the minimums apply: the mark reaches 3, and the lines run from 6
    // to 14.
    const TGPoint mark(std::max(radii.h / 8, kSmallestMark), std::max(radii.v / 8, kSmallestMark));
    const TGPoint gap(std::max(mark.h + radii.h / 10, kSmallestGap),
                      std::max(mark.v + radii.v / 10, kSmallestGap));
    const TGPoint reach = radii + gap;
    TGObject group(T::grp);
    // The lines go into the list of the group without a database; SetObject stores the finished
    // group below.
    AddLines(nullptr, group.GroupList(), box.MidPt(), rotation,
             {{{0, -mark.v}, {0, mark.v}},
              {{-mark.h, 0}, {mark.h, 0}},
              {{gap.h, 0}, {reach.h, 0}},
              {{-gap.h, 0}, {-reach.h, 0}},
              {{0, gap.v}, {0, reach.v}},
              {{0, -gap.v}, {0, -reach.v}}});
    SetObject(db, group);
}

void AddLineCtrLine(TGPtr<TGDB> db, double startH, double startV, double endH, double endV, TGObject& line,
                    TGObjectList list)
{
    line.SetLinePts({startH, startV}, {endH, endV});
    SetObject(db, list, line);
}
