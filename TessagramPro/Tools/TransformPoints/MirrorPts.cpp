/*
 * Mirrors the gathered points across an axis that is picked from an existing line or drawn by
 * hand. Both ways pass their two points to SetMirrorStretch before they call Place, because the
 * transformation methods read the axis from mLinePt1 and mLinePt2. Whole objects take two passes,
 * one for their geometry and one for symbols and pictures.
 */
#include "TessagramPro/Tools/TransformPoints/MirrorPts.h"

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramPro/Tools/TransformPoints/PointsTools.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/Mirror.h"

using T = TGObjectType;

// The transformation

void MirrorPts::SetMirrorStretch(TGPoint a, TGPoint b)
{
    if (IsVertical(a, b))
        b.h = a.h;
    else if (IsHorizontal(a, b))
        b.v = a.v;
    // MirrorObject doesn't accept a short axis.
    constexpr double kAmpleLength = 2;
    // The axis is lengthened from its first point without turning, so the mirror image stays the
    // same. From (0, 0) to (0.6, 0.8) the length is 1 and the factor 2, which gives (1.2, 1.6).
    // Equal points would divide by zero.
    const double length = LineLength(a, b);
    mLinePt1 = a;
    mLinePt2 = length < kAmpleLength ? a + (b - a) * (kAmpleLength / length) : b;
}

void MirrorPts::TransformPt(TGPoint& point) const
{
    MirrorMapper(mLinePt1, mLinePt2).MapPoint(point);
}

void MirrorPts::TransformWholeObj(TGObject& object) const
{
    MirrorTheObj(object, mLinePt1, mLinePt2);
    MirrorSymbolsIn(object);
}

/// Mirrors symbols and pictures, which MirrorTheObj leaves in place.
void MirrorPts::MirrorSymbolsIn(TGObject& object) const
{
    // Groups are searched to any depth, and each is marked as changed after its members were
    // replaced.
    if (HasMembers(object)) {
        for (TGObject& member : object.GroupList())
            MirrorSymbolsIn(member);
        object.SetChanged();
    } else if (object.WhatObjInSet(T::user, T::pict, T::obsoleteEPS)) {
        // MirrorObject works on a list, so the object is wrapped in a list of its own, and the
        // mirrored entry is then taken back from it.
        const TGObjectList alone(nullptr, object);
        MirrorObject(mDB, 0, alone, mLinePt1, mLinePt2, false);
        Become(object, alone[0]);
    }
}

// The gesture

QCursor MirrorPts::GhostCursor(bool withOption) const
{
    return withOption ? Fernworks::smallPlusCsr() : Fernworks::pickleFork();
}

PointTransform::Next MirrorPts::PickMirrorLine()
{
    PickInfoRec pick(mDB);
    TGPoint a, b;
    // A miss keeps the tool running for another try, and so does a line without length, which
    // can't serve as an axis.
    if (!pick.PickAllLinePtsDeep(mUnsnapped, a, b) || NearlyEqualPt(a, b))
        return Next::goOn;
    PlayPickSound();
    // The picked line stays highlighted until the button is released, and only then are the points
    // mirrored.
    mBuffer.Show([&](TGStrokeworks* env) { HiliteLinePts(mDB, env, a, b, pick); });
    DelayTillMouseUp();
    SetMirrorStretch(a, b);
    return Place();
}

PointTransform::Next MirrorPts::DrawMirrorLine()
{
    TGPoint start, end;
    bool unused = false, shift = false;
    SetUpToolS(mDB, mUnsnapped, start, end, unused, shift);
    const Ending ending = TrackTwoPhases(mUnsnapped, start, end, [&](Phase) {
        mLoop.Scroll();
        DrawScreenGuideLine(mDB, mBuffer, start, end);
        ShowLocationPt(mDB, end);
        mLoop.NewTGMouseS(shift, end);
        // The end is restricted right after it is read, so the line on screen and the final axis
        // both use the restricted point.
        if (shift && mDB)
            mDB->Restrict(start, end);
        return Typing::none;
    });
    // Unlike a miss in PickMirrorLine, an abandoned line ends the tool.
    if (!IsMeant(ending, start, end))
        return Next::done;
    SetMirrorStretch(start, end);
    return Place();
}

// The tool

namespace {

bool DoMirrorPtsTool(TGPtr<TGDB> db, TGPoint)
{
    return PressWithPointsTool(db, gMirPtsSelObjs, [&](const TGObject& area) {
        return MirrorPts(db, area, gMirPtsSelObjs).MarchingAntsLoop();
    });
}

const StoredSetting kStored("MirPtsSelObjs", gMirPtsSelObjs);

const ProceduralTool kMirrorPtsTool({
    .id = fwMirrorPointsToolID,
    .press = DoMirrorPtsTool,
    .hover = [](TGPtr<TGDB> db, bool active) { HoverWithPointsTool(db, active, gMirPtsSelObjs); },
    .cursor = [] { SetPointsToolCursor(gMirPtsSelObjs); },
    .dock = [] { return std::vector{ToolDock::Segments(kSelectedPoints, gMirPtsSelObjs)}; },
});

} // namespace
