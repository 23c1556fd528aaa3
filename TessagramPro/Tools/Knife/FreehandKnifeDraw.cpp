/*
 * Turns one press into a knife: a stroke drawn with the button held, or the outline of a clicked
 * object. Strokes and other shapes go to CutAlongShape through DoPolyCut, while lines, and
 * rectangles unless only bitmaps may be cut, are cut one side at a time with LineCut. DrawStroke
 * has to run first, because it fills mStroke, which CutWithStroke reads. Each path reports whether
 * something was cut, and ToolDraw passes that on through mWorking.
 */
#include "TessagramPro/Tools/Knife/FreehandKnifeDraw.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/LineCut.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Knife/CutAlongShape.h"
#include "TessagramPro/Tools/Knife/NothingCut.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"

using T = TGObjectType;

namespace {

bool IsPhoto(const TGObject& object)
{
    return object.ObjectType() == T::bits;
}

bool IsLineOrPhoto(const TGObject& object)
{
    return IsPhoto(object) || object.WhatObjInSet(T::line, T::dimLine);
}

} // namespace

bool FreehandKnifeDraw::ToolDraw(TGPoint click)
{
    // DrawStroke also returns false after Escape, so the branch for a click has to rule that out
    // itself.
    if (DrawStroke(click))
        mWorking = !CutWithStroke();
    else if (!mLoop.Escaped() && IsClick())
        mWorking = !PickPolyKnifeObj(click);
    return !mWorking;
}

// The stroke

/// Returns false if the press was no stroke.
bool FreehandKnifeDraw::DrawStroke(TGPoint click)
{
    mStroke = TGObject(T::poly);
    mStroke.SetPolygonRef(TGPolygonRef(std::vector{click}));
    mStroke.SetClosed(false);
    mStroke.SetFillPattern({});
    mLastPointTime = mPressTime;
    mDB->SetLastClick(click);

    TGPoint pointer = click;
    do {
        mLoop.Scroll();
        mBuffer.Show([this](TGStrokeworks* env) { DrawObj(mDB, env, mStroke, kFrameDraw); });
        Platform::SetCursor(Fernworks::smallPlusCsr());
        ShowLocationPt(mDB, pointer);
        mLoop.NewTGMouse(pointer);
        Extend(pointer);
    } while (mLoop.MouseDown());
    // The press puts in the first point, so a stroke needs at least two more. With fewer, the
    // press can still count as a click.
    return !mLoop.Escaped() && mStroke.PolygonRef().size() > 2 && !QuickClick(mPressTime, mLastPointTime);
}

void FreehandKnifeDraw::Extend(TGPoint pointer)
{
    constexpr double kStep = 4; // pixels
    constexpr double kInterval = 3.0 / 60;
    TGPolygonRef points = mStroke.PolygonRef();
    // With one or two points the stroke can't close, or it would close right after the press,
    // while the pointer is still near the start. mSounded limits the sound to once for each return
    // to the start.
    const bool closes = points.size() > 2 && SimilarOnScreen(mDB, pointer, points.front());
    if (closes && !mSounded)
        PlayClosePolySnd();
    mSounded = closes;
    // Takes the start itself, not a point near it, because CutWithStroke compares the two ends
    // exactly.
    if (closes)
        pointer = points.front();
    const TGPoint way = (pointer - points.back()) * mDB->Zoom();
    const bool isFar = std::max(std::abs(way.h), std::abs(way.v)) > kStep;
    // The closing point is added at once, unless the stroke already ends there. Other points need
    // a move of more than 4 pixels and a wait of 0.05 seconds: at zoom 2, a move of 3 counts as 6
    // pixels and is far enough, but it is still skipped 0.02 seconds after the last point.
    if (!(closes && pointer != points.back()) &&
        !(isFar && mLoop.LastEventTime() >= mLastPointTime + kInterval))
        return;
    points.Append(pointer);
    mStroke.SetChanged();
    mLastPointTime = mLoop.LastEventTime();
}

bool FreehandKnifeDraw::CutWithStroke()
{
    const TGPolygonRef points = mStroke.PolygonRef();
    mStroke.SetClosed(points.front() == points.back());
    if (DoPolyCut({.knifeBounds = points.Bounds(), .knife = mStroke}))
        return true;
    if (mSet.BitmapsOnly)
        SayWhyNothingIsCut(mDB, points.Points(), IsPhoto,
                           u"Cuts only pictures. To cut other objects, change the options"_qs);
    else
        SayWhyNothingIsCut(mDB, points.Points(), IsLineOrPhoto,
                           u"Cuts lines and pictures. For shapes, use Knife"_qs);
    return false;
}

// An object as the knife

bool FreehandKnifeDraw::PickPolyKnifeObj(TGPoint click)
{
    PickInfoRec pick(mDB);
    if (!pick.PickAllObjDeep(click))
        return false;
    const TGObjectSpec knife = pick.TheObjS();
    const bool isLine = knife->WhatObjInSet(T::line, T::dimLine);
    const bool isArc = knife->WhatObjInSet(T::arc, T::rtArc);
    // Being a line is enough only if other objects than bitmaps may be cut. Shapes are accepted
    // with both settings, except arcs when BitmapsOnly is set.
    if (!(isLine && !mSet.BitmapsOnly) && !(IsShape(*knife) && !(isArc && mSet.BitmapsOnly))) {
        SayUntilNextPress(mSet.BitmapsOnly ? u"Cuts along rectangles, ovals, polygons and curves"_qs
                                           : u"Cuts along lines and shapes"_qs);
        BMU::TGSysBeep();
        return false;
    }
    if (isLine)
        return CutWithSides({knife->Line().p1, knife->Line().p2}, knife);
    // LineCut isn't told about BitmapsOnly, so with that option a rectangle has to go through
    // DoPolyCut like the other shapes.
    if (knife->WhatObjInSet(T::rect, T::rtRect) && !mSet.BitmapsOnly)
        return CutWithSides(TGPolygonRef(knife->UnRtRect(), knife->RotationAngle()).Points(), knife);
    return DoPolyCut(
        {.skipKnife = true, .knifeSpec = knife, .knifeBounds = knife->Bounds(), .knife = knife->Copy()});
}

bool FreehandKnifeDraw::CutWithSides(const std::vector<TGPoint>& corners, const TGObjectSpec& knife)
{
    bool hasCut = false;
    // Joins neighboring points only, not the last to the first: it takes five points, ending where
    // they began, to cut along four sides.
    for (size_t side = 0; side + 1 < corners.size(); ++side) {
        LineCut cutter(mDB, corners[side], corners[side + 1], false, mSet.ClosePieces);
        cutter.Spare(knife);
        if (!cutter.DoCut())
            continue;
        hasCut = true;
        mBuffer.Show([&](TGStrokeworks* env) {
            YellowHiliteLine(mDB, env, corners[side], corners[side + 1]);
            DrawTheList(mDB, env, cutter.NewPieces(), kSnapColorDraw);
            ExplodePts(mDB, env, cutter.CutPoints());
        });
        DelayForTwo();
    }
    hasCut ? PlaySnipSnd() : PlayPickSound();
    return hasCut;
}

bool FreehandKnifeDraw::DoPolyCut(PolyCutInfoRec cut)
{
    // CutAlongShape selects the pieces, so the old selection has to go first. It is gone even if
    // nothing is cut.
    mDB->UnselectAll();
    if (CutAlongShape(mDB, cut, mSet.BitmapsOnly) == 0) {
        PlayMissedPickSnd();
        return false;
    }
    PlaySnipSnd();
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawObj(mDB, env, cut.knife, kSnapColorDraw);
        ExplodePts(mDB, env, cut.cutPts);
    });
    DelayForTwo();
    return true;
}
