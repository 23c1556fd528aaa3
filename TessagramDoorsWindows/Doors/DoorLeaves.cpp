// The moving parts of a door: leaves, panels and swings.

#include "TessagramDoorsWindows/Doors/DoorJob.h"
#include "TessagramDoorsWindows/Walls/OpeningParts.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using enum TGObjectType;

namespace {

constexpr double kExistingAlpha = 0.25;

/// Replaces the thickness of a leaf that is drawn as a single line.
double GetOutlineThick()
{
    return Styled(line, GetOutlineStyle).PenSize() != 0 ? 1 : 0;
}

void AdoptHiddenDash(TGObject& object)
{
    // Takes over the dash and the pen pattern, but leaves color and line width alone. If the
    // hidden style is not dashed, the object keeps the dash it has.
    const TGObject hidden = Styled(line, GetHiddenLineStyle);
    if (hidden.Dashed())
        object.SetDash(hidden.Dash());
    object.SetPenPattern(hidden.PenPattern());
}

} // namespace

// Attributes

void DoorJob::SetDoorAttr(TGObject& leaf) const
{
    ApplyToolAttributesToObject(leaf);
    if (mSet.LineStyle == kHiddenDoorLines) {
        // The hidden style is applied as a whole, so the tool's color is saved first and put back
        // afterwards.
        const auto color = leaf.PenColor();
        GetHiddenLineStyle(&leaf);
        leaf.SetPenColor(color);
    }
    // Comes last, so the leaf has a white fill whichever style was applied.
    leaf.SetFillPattern(kWhitePat());
}

void DoorJob::SetThinDoorAttr(TGObject& leaf) const
{
    GetOutlineStyle(&leaf);
    if (mSet.LineStyle == kHiddenDoorLines)
        AdoptHiddenDash(leaf);
}

TGObject DoorJob::NewLeaf() const
{
    // Without a thickness, the two corners that callers pass to Spanning lie on one straight line,
    // so a line object replaces the rectangle.
    TGObject leaf(mSet.DoorThick != 0 ? rect : line);
    mSet.DoorThick != 0 ? SetDoorAttr(leaf) : SetThinDoorAttr(leaf);
    if (mSet.Existing)
        leaf.SetPenAlpha(kExistingAlpha);
    return leaf;
}

double DoorJob::PanelPitch() const
{
    return mSet.DoorThick != 0 ? mSet.DoorThick : GetOutlineThick();
}

void DoorJob::AppendPerLeaf(const TGObject& left, TGObjectList& list) const
{
    Pair() ? AppendAtBothEnds(left, list) : SelectAppendObj(left, list);
}

void DoorJob::DrawDoors(TGObjectList& list) const
{
    switch (mSet.DoorType) {
    case kHingedDoor:
        return DrawHingeDoor(list);
    case kBifoldDoor:
        return DrawBifoldDoor(list);
    case kPocketDoor:
        return DrawPocketDoor(list);
    case kSlidingDoor:
        return DrawSlideDoor(list);
    case kOverheadDoor:
        return DrawOverheadDoor(list);
    case kNoDoor:
        return;
    }
}

// Hinged and folding doors

TGObject DoorJob::OpenLeaf(double length) const
{
    // Built at 90°, pointing away from the wall, then turned back toward the opening. At 30° open
    // it turns back by 60°. Larger angles stay at 90°; DrawHingeDoor handles 180° itself.
    TGObject leaf = Spanning(NewLeaf(), Hinge() - TGPoint(0, length), Hinge() + TGPoint(mSet.DoorThick, 0));
    if (mSet.DoorAngle < kOpen90)
        RotateTheObj(mDB, &leaf, 90 - mSet.OpenDegrees(), Hinge());
    return leaf;
}

TGObject DoorJob::Swing(const TGObject& leaf) const
{
    const bool laidBack = mSet.DoorAngle == kOpen180;
    // An existing door gets a straight line instead of an arc, except at 180°, where that line
    // would run along the wall.
    const bool chord = mSet.Existing && !laidBack;
    TGObject swing = Styled(chord ? line : arc, GetHairlineStyleNoArrows);
    swing.SetFillPattern(kNonePat());
    swing.SetPenColor(leaf.PenColor());
    if (mSet.LineStyle == kHiddenDoorLines)
        AdoptHiddenDash(swing);
    if (mSet.Existing)
        swing.SetPenAlpha(kExistingAlpha);

    const double radius = LeafLength();
    if (chord) {
        // This is the far corner of the closed leaf. Turned with the leaf, it marks where the
        // chord ends; the chord starts at the closed leaf's tip on the first face.
        TGPoint open = Hinge() + TGPoint(radius, mSet.DoorThick);
        RotatePtAbout(open, mSet.OpenDegrees(), Hinge());
        return Spanning(swing, Hinge() + TGPoint(radius, 0), open);
    }
    // Has to match the hinge point that DrawHingeDoor uses at 180°, or the arc would miss the
    // leaf's tip.
    const TGPoint centre = Hinge() - TGPoint(0, laidBack ? GetFrameStep() : 0), corner(radius, radius);
    // Starts in the direction of the closed leaf and runs back by the opening angle, so 90° gives
    // a quarter circle.
    SetArcSangArcAngRectR(90, -mSet.OpenDegrees(), {centre - corner, centre + corner}, swing);
    return swing;
}

void DoorJob::DrawHingeDoor(TGObjectList& list) const
{
    const TGPoint offFace = Hinge() - TGPoint(0, GetFrameStep());
    // At 180° the leaf lies along the wall beside the opening, half an inch off the face, which
    // keeps it clear of a projecting frame.
    const TGObject leaf = mSet.DoorAngle == kOpen180
                              ? Spanning(NewLeaf(), offFace - TGPoint(LeafLength(), mSet.DoorThick), offFace)
                              : OpenLeaf(LeafLength());
    // The swing takes its color from the leaf, so the leaf is built first but appended last. The
    // leaves thus end up as the last members of the door's group.
    AppendPerLeaf(Swing(leaf), list);
    AppendPerLeaf(leaf, list);
}

void DoorJob::DrawBifoldDoor(TGObjectList& list) const
{
    const double width = LeafLength() / 2;
    // The corner of the first panel's tip where the second panel joins on. Below 90° it must turn
    // together with the panel that OpenLeaf returns.
    TGPoint fold = Hinge() + TGPoint(mSet.DoorThick, -width);
    if (mSet.DoorAngle < kOpen90)
        RotatePtAbout(fold, mSet.OpenDegrees() - 90, Hinge());
    else
        fold.h += GetFrameStep();

    const TGObject first = OpenLeaf(width);
    TGObject second = first.Copy();
    // The second point only gives the line its direction, straight across the wall. With thin
    // 16-inch panels 60° open, the fold is 8 inches along and the second panel ends at 16.
    MirrorTheObj(second, fold, fold - TGPoint(0, 100));
    SelectAppendObj(first, list);
    SelectAppendObj(second, list);
    if (Pair()) {
        SelectAppendObj(MirroredAlongWall(first), list);
        SelectAppendObj(MirroredAlongWall(second), list);
    }
}

// Pocket, sliding and overhead doors

void DoorJob::DrawPocketDoor(TGObjectList& list) const
{
    if (mSet.DoDepth || FrameStandsOut()) // a plain frame already includes the pocket
        AppendPerLeaf(Through(Styled(poly, SetSillAttr), Pocket()), list);
    // A quarter of the leaf shows in the opening: 8 inches of a 32-inch leaf, with 24 left in the
    // pocket. The leaf is centered on the frame's depth.
    const TGPoint tip(-GetHalfSpan() + LeafLength() / 4, FrameMiddle() - mSet.DoorThick / 2);
    AppendPerLeaf(Spanning(NewLeaf(), tip, tip + TGPoint(-LeafLength(), mSet.DoorThick)), list);
}

void DoorJob::DrawSlideDoor(TGObjectList& list) const
{
    // Neighboring panels overlap by an inch.
    const int count = std::max<int>(mSet.NbrDoors, 2);
    // The overlaps are added before dividing: 72 inches give two panels of 36.5, or three of about
    // 24.67.
    const double length = (Span() + (count - 1) * mInch) / count;
    const auto panel = [&](double h, double track) {
        return Spanning(NewLeaf(), {h, track}, {h + length, track + mSet.DoorThick});
    };
    // The tracks are one pitch apart, so panels in different tracks meet at the middle of the
    // frame without overlapping in depth.
    const double left = -GetHalfSpan(), farTrack = FrameMiddle(), nearTrack = farTrack - PanelPitch();

    SelectAppendObj(panel(left, farTrack), list);
    // With three panels, both outer ones share the far track and the middle one crosses in front
    // of them. With two, each has its own track.
    SelectAppendObj(MirroredAlongWall(panel(left, count == 3 ? farTrack : nearTrack)), list);
    if (count == 3)
        SelectAppendObj(panel(left + length - mInch, nearTrack), list);
}

void DoorJob::DrawOverheadDoor(TGObjectList& list) const
{
    const TGObject panel = NewLeaf();
    const double reach = GetHalfSpan() + (mSet.DoDepth ? 1 : 2) * mInch;
    // On a small scale 2 inches can be less than the width of the lines, so the pen sizes set a
    // lower limit that keeps panel and wall apart.
    const double gap = std::max(2 * mInch, 1.5 * mWall.PenSize() + panel.HalfPenSize());
    // The side of the panel nearer the wall; its thickness is added away from it. A 1.5-inch panel
    // before a box frame normally lies 2.5 to 4 inches off the face.
    const double back = NearFace() - gap - (FrameStandsOut() ? GetFrameStep() : 0);
    SelectAppendObj(Spanning(panel, {-reach, back - mSet.DoorThick}, {reach, back}), list);
}
