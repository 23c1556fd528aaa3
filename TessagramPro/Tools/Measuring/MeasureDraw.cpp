/*
 * Measures along a line or a chain of lines while the user draws, and shows the result as a ruler,
 * as a pair of texts or in the edit window. The base classes track the mouse and call the
 * overrides here, which read the current mLine, or mPolygon and mSegment, and pass it to
 * DrawMeasured. That function builds a new Measure each time, so the balloon width lives in the
 * drawing classes. At the end the path goes into `measured`, unless MeasureDraw adds texts or a
 * typed point to the drawing instead.
 */
#include "TessagramPro/Tools/Measuring/MeasureDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "TessagramPro/Tools/Dimensions/MeasureTexts.h"
#include "TessagramPro/Tools/Measuring/Measure.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"

ToolModeRec gMeasureToolMode;

namespace {

QString Title()
{
    return GetTessagramProLocalizedCStr255(u"Measure"_qs);
}

/// Returns a text centered above or below the midpoint of the line, and never upside down.
TGObject TextBeside(const TGLine& line, bool above, const QString& text)
{
    constexpr double kGap = 1, kLineSpacing = 1;
    // Angles above 90 and up to 270 are turned by half a turn, so that the text reads from the
    // left. A line at 200 gives a reading of 20: the upper text is anchored in direction 110 from
    // the midpoint, and the lower one in direction -70.
    const double angle = GetAngle(line.p1, line.p2);
    const double reading = angle > 90 && angle <= 270 ? angle - 180 : angle;
    const TGPoint anchor = RadialPt(line.MidPt(), reading + (above ? 90 : -90), kGap);
    aTextLocRec place;
    place.SetHVLoc(kTextHCenter, above ? kTextBottom : kTextTop);
    place.SetAlign(Platform::TextAlignment::Center);
    TGObject object;
    GetFWTextLocObj(text, place, anchor, kLineSpacing, object);
    RotateTheObj(nullptr, &object, -reading, anchor);
    return object;
}

} // namespace

void DrawMeasured(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& path, bool accurate,
                  double& balloonWidth)
{
    SayWhichScaleCounts(*db);
    // Works on a copy, so that forcing the tick numbers on leaves the user's setting alone.
    aMeasureSpec show = gMeasureSet;
    show.ShowTickNumbers = true;
    Measure ruler(db, show, gDimLineSet, balloonWidth);
    ruler.SetAccurate(accurate);
    // Everything but a single line takes the polygon ruler, which gets the summed length of the
    // sides and no angle, even if ShowAngle is on.
    if (path.ObjectType() != TGObjectType::line)
        return ruler.DrawPolyRuler(env, path, PolyLength(path.PolygonRef()));
    const auto [from, to] = path.Line();
    if (show.ShowAngle)
        ruler.DrawLineAngleRuler(env, path, LineLength(from, to), GetAngle(from, to));
    else
        ruler.DrawLineRuler(env, path, LineLength(from, to));
}

void PlaceMeasuredPoint(TGPtr<TGDB> db, TGPoint where)
{
    TGObject point;
    InitACrossPointObj(&point);
    GetPointStyle(&point);
    point.SetDataPoint(where);
    SetTheObject(db, point);
}

// A line

void MeasureDraw::NewLineDrawMouse1()
{
    const bool wasAccurate = mAccurate;
    mLoop.NewTGMouseOSNoToggle(mAccurate, mShift, mEndPt);
    // The balloon width grows with its text, so it has to start again when the number of decimals
    // changes. Otherwise the balloon would stay wide after Alt is released.
    if (mAccurate != wasAccurate)
        mBalloonWidth = 0;
}

void MeasureDraw::DrawOurObject()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        const auto [from, to] = mLine.Line();
        // Leaves the frame without a ruler while the press may still be a quick click, or while
        // both ends nearly coincide on the screen, where an angle would mean little.
        if (QuickClick(mPressTime, CurrentSeconds()) || SimilarOnScreen(mDB, from, to))
            return;
        DrawPerpTangSnaps();
        if (!gMeasureSet.PlaceText)
            return DrawMeasured(mDB, env, mLine, mAccurate, mBalloonWidth);
        SayWhichScaleCounts(*mDB);
        DrawObj(mDB, env, mLine, kGuidelineDraw);
        // These come from the same function that PlaceOurObject uses, so the user sees the texts
        // just as they will be added.
        for (const TGObject& text : Texts())
            DrawObj(mDB, env, text, kNormalDraw);
    });
}

std::vector<TGObject> MeasureDraw::Texts() const
{
    const TGLine line = mLine.Line();
    QString length = MeasureStr(mDB, line.Length(), false);
    // The second unit goes on a line of its own in brackets, below the first. TextBeside centers
    // both lines together.
    if (gMeasureSet.DoDualDims)
        length += u"\r["_qs + DualMeasureStr(mDB, gDimLineSet, line.Length(), false) + u']';
    return {TextBeside(line, true, length),
            TextBeside(line, false, AngleStr(mDB, GetAngle(line.p1, line.p2)))};
}

void MeasureDraw::PlaceOurObject()
{
    mWorking = false;
    // Without texts or a typed end there is nothing to add, so the line is kept in `measured` and
    // no undo step is opened. In the other cases `measured` stays empty.
    if (!gMeasureSet.PlaceText && !mTyped) {
        measured = mLine.Copy();
        return;
    }
    mDB->UnselectAll();
    // Must come before the objects are added: PlaceMeasuredPoint relies on an open undo step, and
    // the texts and the point share this one.
    mDB->SetUndo();
    if (gMeasureSet.PlaceText)
        for (const TGObject& text : Texts())
            SetTheObject(mDB, text);
    if (mTyped)
        PlaceMeasuredPoint(mDB, mLine.Line().p2);
}

void MeasureDraw::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    // The choice must match ShowOurLineInfo, which fills in the length as a string when dual
    // dimensions are on.
    gMeasureSet.DoDualDims ? edit.SetUpLengthStrAngle(Title()) : edit.SetUpLengthAngle(Title());
}

void MeasureDraw::ShowOurLineInfo(FernTwoPtEdit& edit) const
{
    ShowLengthAndAng(mPressTime, edit, mLine);
    const TGLine line = mLine.Line();
    // Replaces what ShowLengthAndAng has just shown, so it has to follow that call.
    if (gMeasureSet.DoDualDims && !QuickClick(mPressTime, CurrentSeconds()))
        edit.ShowLengthStrAngle(line.Length(), DualMeasureStr(mDB, gDimLineSet, line.Length(), false),
                                GetAngle(line.p1, line.p2));
}

bool MeasureDraw::EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end)
{
    // Also records the result, because PlaceOurObject later adds a point if the end was typed.
    // Each call overwrites the result of the one before.
    return mTyped = LineDraw::EditOurLineInfo(edit, end);
}

// Along lines

void PolygonMeasureDraw::DrawMainPolygon()
{
    // The side being drawn is appended to a copy, so mPolygon keeps its own corners. With placed
    // sides of 3 and 4 and a current one of 5, the ruler shows 12.
    TGObject path = mPolygon.Copy();
    if (mDrawSegment)
        path.PolygonRef().Append(mSegment.Line().p2);
    DrawMeasured(mDB, mBuffer.Strokeworks(), path, false, mBalloonWidth);
}

void PolygonMeasureDraw::DrawOurLine()
{
    DrawMeasured(mDB, mBuffer.Strokeworks(), mSegment, false, mBalloonWidth);
}

void PolygonMeasureDraw::PlaceOurObj()
{
    measured = mPolygon.Copy();
    mWorking = false;
}

void PolygonMeasureDraw::SetUpOurDrawPointEdit(FernTwoPtEdit& edit) const
{
    edit.SetUpLength(Title(), GetTessagramProLocalizedCStr255(u"Length:"_qs));
}

void PolygonMeasureDraw::ShowOurPointInfo(FernTwoPtEdit& edit, TGPoint) const
{
    ShowLength(mPressTime, edit, PolyLength(mPolygon.PolygonRef()));
}

void PolygonMeasureDraw::ShowOurDrawPointInfo(FernTwoPtEdit& edit) const
{
    ShowLength(mPressTime, edit, mSegment.Line().Length());
}

void PolygonMeasureDraw::ShowOurDrawPointInfo3(FernTwoPtEdit& edit) const
{
    // Adds the current side under the same condition as DrawMainPolygon, so that the edit window
    // and the balloon agree on the total.
    ShowLength(mPressTime, edit,
               PolyLength(mPolygon.PolygonRef()) + (mDrawSegment ? mSegment.Line().Length() : 0));
}
