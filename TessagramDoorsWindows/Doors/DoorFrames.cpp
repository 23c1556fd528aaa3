// The frames of a door. Each is built at the left end of the opening.

#include "TessagramDoorsWindows/Doors/DoorJob.h"
#include "TessagramDoorsWindows/Walls/OpeningParts.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/Attributes/TGPattern.h"

using enum TGObjectType;

namespace {

using Points = std::vector<TGPoint>;

// In inches
constexpr double kStopWidth = 0.625;
constexpr double kStopClearance = 1.875; ///< between the stop and the far face

// Extends its own copy of the first run, so temporary lists can be strung together. The runs are
// placed end to end and must be given in drawing order.
Points Joined(Points before, const Points& middle, const Points& after)
{
    before.insert(before.end(), middle.begin(), middle.end());
    before.insert(before.end(), after.begin(), after.end());
    return before;
}

} // namespace

void DoorJob::DrawDoorFrames(TGObjectList& main, TGObjectList& trim) const
{
    // A plain frame is only the end of the wall, and belongs to the lines that close it.
    TGObjectList& list = mSet.DoDepth || FrameStandsOut() ? main : trim;
    const bool pocket = mSet.DoorType == kPocketDoor;
    SelectAppendObj(LeftFrame(pocket), list);
    // The other end mirrors a second left frame. A single pocket door has its pocket at the left
    // end alone, so only a pair asks for one here.
    SelectAppendObj(MirroredAlongWall(LeftFrame(pocket && Pair())), list);
}

TGObject DoorJob::LeftFrame(bool pocket) const
{
    // Own depth overrides the chosen kind of frame. DrawDepthFrame has no pocket, so
    // DrawPocketDoor adds one.
    if (mSet.DoDepth)
        return DrawDepthFrame();
    if (!FrameStandsOut())
        return DrawPlainFrame(pocket);
    return mSet.Frame == kBoxFrame ? DrawBoxFrame() : DrawWrapFrame();
}

TGObject DoorJob::DrawPlainFrame(bool pocket) const
{
    const TGPoint near(-GetHalfSpan(), 0), far(-GetHalfSpan(), mWallThickness);
    if (pocket)
        return Through(AdoptOldAttr(poly), Joined({near}, Pocket(), {far}));
    if (HasStop())
        return Through(AdoptOldAttr(poly), Jamb(near.v, far.v));
    return Spanning(AdoptOldAttr(line), near, far);
}

TGObject DoorJob::DrawBoxFrame() const
{
    const double back = -GetHalfSpan() - mSet.FrameWide;
    const double near = -GetFrameStep(), far = mWallThickness + GetFrameStep();
    TGObject box = AdoptOldAttr(HasStop() ? poly : rect);
    box.SetFillPattern(kWhitePat());
    // With a stop the outline is no rectangle, so it becomes a polygon that returns to its first
    // point.
    if (HasStop())
        return Through(box, Joined({{back, near}}, Jamb(near, far), {{back, far}, {back, near}}));
    return Spanning(box, {back, near}, {-GetHalfSpan(), far});
}

TGObject DoorJob::DrawWrapFrame() const
{
    const double back = -GetHalfSpan() - mSet.FrameWide;
    const double near = -GetFrameStep(), far = mWallThickness + GetFrameStep();
    TGObject frame = Styled(poly, GetNormalStyle);
    frame.SetFillPattern(kNonePat());
    // The path starts and ends on the wall's faces and stays open between them. HalfCut lets the
    // wall run into the frame: with a 2-inch face, the wall ends 1 inch from the opening, inside
    // the frame.
    return Through(frame,
                   Joined({{back, 0}, {back, near}}, Jamb(near, far), {{back, far}, {back, mWallThickness}}));
}

TGObject DoorJob::DrawDepthFrame() const
{
    const double back = -GetHalfSpan() - mSet.FrameWide;
    // Open at the back, where DrawBackLines puts the wall's end line at the same distance.
    return Through(Styled(poly, GetNormalStyle),
                   Joined({{back, NearFace()}}, Jamb(NearFace(), FarFace()), {{back, FarFace()}}));
}

Points DoorJob::Jamb(double from, double to) const
{
    const double jamb = -GetHalfSpan();
    if (!HasStop())
        return {{jamb, from}, {jamb, to}};

    const double stop = jamb + kStopWidth * mInch;
    const double behindLeaf = NearFace() + mSet.DoorThick;
    const Points start = {{jamb, from}, {jamb, behindLeaf}, {stop, behindLeaf}};
    const double room = to - behindLeaf;
    // With little room behind the closed leaf, the stop runs through to the end instead of
    // stepping back.
    if (room < 2 * mInch)
        return Joined(start, {}, {{stop, to}});
    // Either way the stop is at least 1 inch deep. With 3.125 inches of room it is 1.25 deep and
    // leaves 1.875; with 2.5 inches, the room is halved.
    const double end = to - (room >= (1 + kStopClearance) * mInch ? kStopClearance * mInch : room / 2);
    return Joined(start, {{stop, end}, {jamb, end}}, {{jamb, to}});
}

Points DoorJob::Pocket() const
{
    // Leaves half a pitch behind the leaf and on both sides of it: a leaf of 30 by 1.5 inches gets
    // a pocket 30.75 deep and 3 wide.
    const double mouth = -GetHalfSpan(), bottom = mouth - LeafLength() - PanelPitch() / 2;
    const double near = FrameMiddle() - PanelPitch(), far = FrameMiddle() + PanelPitch();
    return {{mouth, near}, {bottom, near}, {bottom, far}, {mouth, far}};
}
