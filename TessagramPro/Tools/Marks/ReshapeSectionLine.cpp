/*
 * Changes the shape of an existing section line without building it again. GetModSectInfo reads
 * the old points from the group, and a Reshaping object applies one change to a copy and returns
 * it. Dragging an end carries the parts at that end by a rotation and a shift, while dragging
 * another handle flips the marks to the other side of the line. The positions of the group's
 * members, as set down with the format, decide what is moved and how.
 */
#include "TessagramPro/Tools/Marks/ReshapeSectionLine.h"

#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Tools/Marks/SectionLabels.h"
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"

using T = TGObjectType;

namespace {

/// Reflects a point about another one.
TGPoint Mirrored(TGPoint point, TGPoint centre)
{
    // For example, (1, 2) about (4, 4) gives (7, 6). This is a half turn, not a reflection in a
    // line.
    return centre * 2 - point;
}

// The member must be a line or a polygon, since anything else is treated as a polygon.
void MapPoints(TGObject& member, const std::function<TGPoint(TGPoint)>& map)
{
    if (member.ObjectType() == T::line) {
        member.SetLinePts(map(member.Line().p1), map(member.Line().p2));
        return;
    }
    for (TGPoint& point : member.PolygonRef().Points())
        point = map(point);
    // The points were written directly through references, so the cached bounds have to be
    // discarded and the change reported by hand.
    member.PolygonRef().InvalBounds();
    member.SetChanged();
}

// Serves for one change: mInfo describes the section line as it was at the start and isn't
// updated. It is a reference, so the info must outlive this object.
class Reshaping
{
public:
    // mSection is declared before mMembers and thus copied first. The list has to be the copy's
    // own, because changes to the members reach the result only through it.
    Reshaping(const TGObject& section, const aModSectInfo& info)
        : mSection(section.CopyPreservingIdentity()), mMembers(mSection.GroupList()), mInfo(info)
    {
    }

    void MoveEnd(bool movesCentre, TGPoint point);
    void FaceTo(TGPoint point);
    TGObject Result();

private:
    bool IsMechanical() const { return ::IsMechanical(mInfo.info.type); }
    double LeastLength() const;
    TGPoint AtStart(TGPoint point) const { return Carried(point, mInfo.start, mNewStart); }
    TGPoint AtCentre(TGPoint point) const { return Carried(point, mInfo.centre, mNewCentre); }
    TGPoint Carried(TGPoint point, TGPoint from, TGPoint to) const;

    void CarryMechanical();
    void CarryTail();
    void CarryBubble();
    void FaceMechanical();

    TGObject mSection;
    TGObjectList mMembers;
    const aModSectInfo& mInfo;
    TGPoint mNewStart, mNewCentre;
    double mTurn = 0;
};

// Turns the point about the old end, then shifts it by the way that end has moved. The old end
// itself lands exactly on the new one, whatever the turn.
TGPoint Reshaping::Carried(TGPoint point, TGPoint from, TGPoint to) const
{
    RotatePtAbout(point, mTurn, from);
    return point + (to - from);
}

// Leaves room for the bubble and the tail. With a radius of 12, the ends stay at least 24 apart,
// or 36 with a flag.
double Reshaping::LeastLength() const
{
    constexpr double kLeastCut = 31.5;
    return IsMechanical() ? kLeastCut : mInfo.radius * (mInfo.info.tail == kFlag ? 3 : 2);
}

void Reshaping::MoveEnd(bool movesCentre, TGPoint point)
{
    const TGPoint fixed = movesCentre ? mInfo.start : mInfo.centre;
    const TGPoint moved = movesCentre ? mInfo.centre : mInfo.start;
    const double before = GetAngle(fixed, moved);
    // If the pointer is on the other end, there is no direction.
    const double angle = AlmostEqualPt(fixed, point) ? before : GetAngle(fixed, point);
    // Too short a line is extended in the direction of the pointer. A mechanical line dragged to
    // 10 points from its fixed end becomes 31.5 long.
    if (LineLength(fixed, point) < LeastLength())
        point = RadialPt(fixed, angle, LeastLength());
    // Turning the line from 30° to 75° gives 45. The carrying methods need this and both new ends,
    // so they are set before the calls below.
    mTurn = angle - before;
    mNewStart = movesCentre ? fixed : point;
    mNewCentre = movesCentre ? point : fixed;
    if (IsMechanical())
        return CarryMechanical();
    CarryTail();
    CarryBubble();
}

void Reshaping::CarryMechanical()
{
    mMembers[0].SetLinePts(mNewStart, mNewCentre);
    MapPoints(mMembers[1], [this](TGPoint point) { return AtStart(point); });
    MapPoints(mMembers[2], [this](TGPoint point) { return AtCentre(point); });
    // Labels aren't rotated with the legs but placed anew from the carried tips, so they remain
    // readable at the new angle.
    PlaceSectionLabel(mInfo.info.type, mNewStart, AtStart(mInfo.tailEnd), mMembers[3]);
    PlaceSectionLabel(mInfo.info.type, mNewCentre, AtCentre(mInfo.pointer), mMembers[4]);
}

/// Moves the tail with its start, except for the end at the bubble.
void Reshaping::CarryTail()
{
    // The tail consists of the members before the pointer or, without one, before the circle.
    const size_t size = mInfo.pointerIndex.value_or(mInfo.circleIndex);
    // The member that reaches the bubble: the second line of a dashed tail, otherwise the first
    // member. The second member of a flag tail is the flag, which moves entirely with the start.
    const size_t last = mInfo.info.tail == kDashedTail ? 1 : 0;
    for (size_t index = 0; index < size; ++index) {
        TGObject& member = mMembers[index];
        // Read before the points are mapped, because AtCentre expects a position in the old
        // section line.
        const TGPoint end = member.ObjectType() == T::line ? member.Line().p2 : member.PolygonRef().back();
        MapPoints(member, [this](TGPoint point) { return AtStart(point); });
        if (index != last)
            continue;
        if (member.ObjectType() == T::line)
            member.SetLinePts(member.Line().p1, AtCentre(end));
        else
            member.SetPolyPoints(long(member.PolygonRef().LastIndex()), AtCentre(end));
    }
}

/// Moves the bubble. Only its pointer rotates, the rest stays upright.
void Reshaping::CarryBubble()
{
    if (mInfo.pointerIndex)
        MapPoints(mMembers[*mInfo.pointerIndex], [this](TGPoint point) { return AtCentre(point); });
    // Circle, dividers and labels are shifted without a turn.
    for (size_t index = mInfo.circleIndex; index < mMembers.size(); ++index)
        mMembers[index].Offset(nullptr, mNewCentre - mInfo.centre);
}

// Flips the marks if the point is on the other side of the line than the mark that counts. That is
// the end of a hook or flag if there is one, otherwise the pointer. A plain or dashed tail without
// a pointer has nothing to flip.
void Reshaping::FaceTo(TGPoint point)
{
    const bool byTail = !IsMechanical() && mInfo.info.tail >= kHook;
    if (!byTail && !IsMechanical() && !mInfo.pointerIndex)
        return;
    const TGPoint mark = byTail ? mInfo.tailEnd : mInfo.pointer;
    if (GetDirection(mInfo.start, mInfo.centre, mark) == GetDirection(mInfo.start, mInfo.centre, point))
        return;
    if (IsMechanical())
        return FaceMechanical();
    if (mInfo.pointerIndex)
        MapPoints(mMembers[*mInfo.pointerIndex],
                  [this](TGPoint each) { return Mirrored(each, mInfo.centre); });
    // Point 0 is the free end of the hook. The other points lie on the line and stay.
    if (mInfo.info.tail == kHook)
        mMembers[0].SetPolyPoints(0, Mirrored(mInfo.tailEnd, mInfo.start));
    if (mInfo.info.tail == kFlag) {
        // The half turn is about the point of the line nearest to the flag's corner. A corner 10
        // points above the line thus ends 10 points below it, at the same distance from the start.
        const TGPoint foot = TGLine(mInfo.start, mInfo.centre).PerpendicularPt(mInfo.tailEnd);
        MapPoints(mMembers[1], [foot](TGPoint each) { return Mirrored(each, foot); });
    }
}

void Reshaping::FaceMechanical()
{
    // The tip is point 0 in the first leg but point 2 in the second, whose points run the other
    // way.
    mMembers[1].SetPolyPoints(0, Mirrored(mInfo.tailEnd, mInfo.start));
    mMembers[2].SetPolyPoints(2, Mirrored(mInfo.pointer, mInfo.centre));
    // Twice the way from the label's middle to the end puts it equally far on the other side: a
    // middle 30 points above the end moves down by 60. The angle of the text doesn't change.
    for (const auto& [index, end] : {std::pair(3, mInfo.start), std::pair(4, mInfo.centre)})
        mMembers[index].Offset(nullptr, (end - mMembers[index].Bounds().MidPt()) * 2);
}

TGObject Reshaping::Result()
{
    // The members were changed individually, so the bounds of the group are brought up to date
    // last.
    CheckObjectBounds(mSection);
    return mSection;
}

} // namespace

// Returns the object unchanged if its members can't be read as a section line. Handles other than
// the two ends flip the marks.
TGObject ReshapedSectionLine(const TGObject& section, long handle, TGPoint point, bool shift)
{
    const std::optional<aModSectInfo> info = GetModSectInfo(section);
    if (!info)
        return section;
    Reshaping reshaping(section, *info);
    if (handle == kSectionStart || handle == kSectionCentre) {
        ConstrainHOrV(shift, info->start, info->centre, point);
        reshaping.MoveEnd(handle == kSectionCentre, point);
    } else {
        reshaping.FaceTo(point);
    }
    return reshaping.Result();
}

TGObject SectionLineBetween(const TGObject& section, TGPoint start, TGPoint centre)
{
    TGObject result = section;
    if (const auto info = GetModSectInfo(section); info && start != info->start && centre != info->centre) {
        result = section.CopyPreservingIdentity();
        // Move the whole line first. Otherwise, the minimum length would keep the start away from the old
        // position of the other end.
        result.Offset(nullptr, start - info->start);
    }
    // The info is read again for each end, since the first step may have changed the result. An
    // end that is already in place is skipped.
    for (const bool movesCentre : {false, true}) {
        const std::optional<aModSectInfo> info = GetModSectInfo(result);
        const TGPoint end = movesCentre ? centre : start;
        if (!info || end == (movesCentre ? info->centre : info->start))
            continue;
        Reshaping reshaping(result, *info);
        reshaping.MoveEnd(movesCentre, end);
        result = reshaping.Result();
    }
    return result;
}
