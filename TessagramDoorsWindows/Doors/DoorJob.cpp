/*
 * Turns door settings into scaled lengths, and those into objects, with h running along the wall
 * from the middle of the opening and v across it from the first face. Set or GetSampleDoorInfo has
 * to run before any drawing, since the drawing methods read the scaled copy of the settings.
 * GetDoorStuff collects sills, frames, end lines and leaves, and only then mirrors them and lays
 * them on the real wall; GetOurDoors draws the same parts on a sample wall. HalfCut decides where
 * the wall stops, for the cover, the cut lines and the wall's end lines alike.
 */
#include "TessagramDoorsWindows/Doors/DoorJob.h"

#include "TessagramDoorsWindows/Walls/OpeningParts.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Object/TGGroups.h"

using enum TGObjectType;

// Measures

void DoorJob::Set(TGPtr<TGDB> db, const aDoorSet& settings)
{
    mDB = db;
    SetScaled(settings, ScaleToLocal(db, 1));
}

void DoorJob::SetScaled(const aDoorSet& settings, double scale)
{
    // Only the job's copy is scaled; the caller's settings keep their real-world lengths. A new
    // length in the settings must join this list, or it would be drawn unscaled.
    mSet = settings;
    Scale(scale,
          {&mSet.DoorWide, &mSet.DoorThick, &mSet.FromWall, &mSet.FrameWide, &mSet.Depth, &mSet.Setback});
}

void DoorJob::GetSampleDoorInfo(const aDoorSet& settings, double size)
{
    // The view holds the opening plus 12 inches of wall, so a 36-inch door takes up three quarters
    // of its width.
    SetScaled(settings, size / (Inches2Points(12) + settings.DoorWide));
    // Needs the scaled lengths from the step before. With own depth, the wall leaves the same
    // setback on both sides of the frame.
    SetSampleWall(mSet.DoDepth ? mSet.Depth + 2 * mSet.Setback : 4 * mInch);
}

void DoorJob::GetDoorC1C2(TGPoint& first, TGPoint& second) const
{
    first = {0, NearFace()};
    second = {0, FarFace()};
}

double DoorJob::HalfCut() const
{
    if (mSet.DoDepth)
        return GetHalfSpan() + mSet.FrameWide;
    return GetHalfSpan() + (mSet.Frame == kWrapFrame ? mInch : 0);
}

// The whole door

void DoorJob::GetDoorStuff(const DoorFlipRec& flip, TGObjectList& out) const
{
    TGObject door(grp);
    const TGObject endLines(grp);
    TGObjectList main = door.GroupList();
    // Without trimming, the lines that close the wall go in with the door. With trimming they form
    // a group of their own, which follows the door in the result.
    TGObjectList trim = TrimsWall() ? endLines.GroupList() : main;
    if (!TrimsWall())
        DrawCoverUp(main);
    DrawDoorSills(main);
    DrawDoorFrames(main, trim);
    DrawBackLines(trim);
    DrawDoors(main);
    if (mSet.DoorType == kHingedDoor)
        MarkHinges(door);

    SelectAppendObj(door, out);
    if (TrimsWall())
        SelectAppendObj(endLines, out);
    AppendReferencePoint(out);
    if (TrimsWall())
        DrawCutLines(out);

    // Mirrors about the middle of the opening, so this must happen before LayOnWall moves the
    // objects away from it. A pair looks the same either way and is skipped.
    if (Single() && flip.FlipRt)
        for (TGObject& object : out)
            MirrorTheObj(object, {0, 0}, {0, 100});
    flip.LayOnWall(mDB, out);
}

void DoorJob::MarkHinges(TGObject& door) const
{
    SetHingedLeaves(door, Pair() ? 2 : 1);
    // At 180° the leaf turns about a point half an inch off the face, as in DrawHingeDoor and
    // Swing.
    const double closed = Hinge().v - (mSet.DoorAngle == kOpen180 ? GetFrameStep() : 0);
    // The corners of the cut are measured from the hinge, in units of the span. A 36-inch door
    // with a plain frame in a 4.5-inch wall gives (0, 0) and (1, 0.125).
    const TGPoint corner = TGPoint(GetHalfSpan() - HalfCut(), -closed) / Span();
    const TGPoint opposite = TGPoint(GetHalfSpan() + HalfCut(), mWallThickness - closed) / Span();
    SetDoorwayPlace(door, {corner, opposite});
}

void DoorJob::GetOurDoors(TGPoint origin, TGObjectList& out) const
{
    const TGObject sample(grp);
    TGObjectList members = sample.GroupList();
    DrawWallLines(3 * Span(), members);
    // The cover must follow the wall lines, which it hides in the opening, and precede the parts
    // of the door.
    DrawCoverUp(members);
    DrawDoorSills(members);
    DrawDoorFrames(members, members);
    DrawBackLines(members);
    DrawDoors(members);
    SelectAppendObj(sample, out);
    // Moves the whole list, including anything that was in it before the call.
    OffsetListR(out, origin);
}

// The wall

TGObject DoorJob::AdoptOldAttr(TGObjectType kind) const
{
    TGObject object = Styled(kind, GetNormalStyle);
    object.SetPenColor(mWall.PenColor());
    object.SetPenPattern(mWall.PenPattern());
    object.SetPenAlpha(mWall.PenAlpha());
    object.SetLineWidth(mWall.PenSize());
    return object;
}

void DoorJob::DrawCoverUp(TGObjectList& list) const
{
    // Reaches past both faces by two pen widths, so that the full width of the wall's lines is
    // hidden.
    const double beyond = 2 * mWall.PenSize();
    AppendCoverUp({-HalfCut(), -beyond}, {HalfCut(), mWallThickness + beyond}, list);
}

void DoorJob::DrawCutLines(TGObjectList& list) const
{
    AppendCutLines(HalfCut(), mWallThickness, list);
}

void DoorJob::DrawBackLines(TGObjectList& list) const
{
    const auto across = [&](const TGObject& pen, double h) {
        AppendAtBothEnds(Spanning(pen, {h, 0}, {h, mWallThickness}), list);
    };
    // Own-depth and wrap-around frames leave the wall's end open, so it is closed in the wall's
    // own line style. A plain frame instead gets a line at its back, one face width behind the
    // opening. A box frame needs neither, as its outline is closed.
    if (mSet.DoDepth || mSet.Frame == kWrapFrame)
        across(AdoptOldAttr(line), -HalfCut());
    else if (mSet.Frame == kPlainFrame)
        across(Styled(line, GetNormalStyle), -GetHalfSpan() - mSet.FrameWide);
}

// Sills

void DoorJob::DrawDoorSills(TGObjectList& list) const
{
    const auto edge = [&](double reach, double v) {
        SelectAppendObj(Spanning(Styled(line, SetSillAttr), {-reach, v}, {reach, v}), list);
    };
    // Three sides only, open toward the wall. The sign of nose gives the direction: negative
    // projects from the first face, positive from the second.
    const auto slab = [&](double reach, double face, double nose) {
        SelectAppendObj(Through(Styled(poly, SetSillAttr),
                                {{-reach, face}, {-reach, face + nose}, {reach, face + nose}, {reach, face}}),
                        list);
    };
    const double half = GetHalfSpan(), overFrame = half + mSet.FrameWide;
    const double step = GetFrameStep(), nose = 1.5 * mInch;

    switch (mSet.Detail) {
    case kNoSill:
        return;
    case kSillOnFirstFace:
        // A 36-inch door with a 2-inch face gets a slab 44 inches wide here, and 40 inches for a
        // plain frame without its own depth.
        if (mSet.DoDepth)
            return slab(overFrame + mSet.FrameWide, 0, -nose);
        return FrameStandsOut() ? edge(overFrame, -step) : slab(overFrame, 0, -nose);
    case kSillOnSecondFace:
        if (FrameStandsOut())
            return edge(overFrame, FarFace() + step);
        return mSet.DoorType == kOverheadDoor ? edge(half, FarFace()) : slab(overFrame, FarFace(), nose);
    case kFlushSills:
        // The lines meet the outer faces of a projecting frame: at -0.5 and 5 inches in a 4.5-inch
        // wall. An own-depth frame has no such step.
        const double out = FrameStandsOut() && !mSet.DoDepth ? step : 0;
        edge(half, NearFace() - out);
        edge(half, FarFace() + out);
    }
}
