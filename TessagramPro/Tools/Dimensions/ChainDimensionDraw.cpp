/*
 * Draws chained, stacked and single linear dimensions on top of the polygon tool. The polygon's
 * points have fixed roles: the first two are measured, the third is where the dimension line runs,
 * and later ones are measured again. SetOur23Line moves the third point onto the line, SpansOf
 * turns the points into spans, and Measure has Build make objects for the spans that changed.
 * Feedback and the final placement both use the objects kept in mDimensions. CloseSelectionPolygon
 * saves the points, and AddExtraObjs then measures the saved ones.
 */
#include "TessagramPro/Tools/Dimensions/ChainDimensionDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/Geometry/Coincidence.h"

#include <algorithm>

ToolModeRec gExtDimLnToolMode;

namespace {

// Turns the direction from a to b by a quarter: for points along +h the result is (0, 1). Swapping
// the points gives the opposite side.
TGPoint SquareTo(TGPoint a, TGPoint b)
{
    const TGPoint along = (b - a).Normalized();
    return {-along.v, along.h};
}

} // namespace

ChainDimensionDraw::ChainDimensionDraw(TGPtr<TGDB> db, bool stacked)
    : PolygonDraw(db, &gExtDimLnToolMode), mStacked(stacked)
{
    mShortPolyToLine = false;
    mFewestKept = 3;
}

// The dimensions

TGPoint ChainDimensionDraw::Away(const std::vector<TGPoint>& points) const
{
    // The third point lies straight out from the second, so the two give the direction. If they
    // coincide on the screen there is none to read, and the last known one is used, or a square
    // one at first. Needs at least two points.
    if (points.size() > 2 && !SimilarOnScreen(mDB, points[1], points[2]))
        return (points[2] - points[1]).Normalized();
    return mLastAway.Null() ? SquareTo(points[0], points[1]) : mLastAway;
}

std::vector<DimensionSpan> ChainDimensionDraw::SpansOf(const std::vector<TGPoint>& points, TGPoint away) const
{
    // Dual values take two rows of text, so stacked lines are twice as far apart.
    const double step = mDB->DimensionSetup().StackHt() * (mSettings.DualDims ? 2 : 1);
    TGPoint measured = points[0], place = points[points.size() > 2 ? 2 : 1];
    std::vector<DimensionSpan> spans;
    // Index 2 is the place of the line, not a measured point. Points A, B, place, C give A-B and
    // B-C in a chain, but A-B and A-C in a stack, with A-C one step farther out.
    for (size_t index = 1; index < points.size(); ++index) {
        if (index == 2)
            continue;
        const DimensionSpan span = SpanOf(measured, points[index], place, away);
        // The skip also leaves `measured` alone, so the next span still starts at the earlier
        // corner. The first span is kept even if it has no length.
        if (index > 2 && !mStacked && SamePoint(span.measure.p1, span.measure.p2))
            continue; // this corner is straight behind the one before
        spans.push_back(span);
        if (mStacked)
            place += away * step;
        else
            measured = points[index];
    }
    return spans;
}

void ChainDimensionDraw::Measure(std::vector<TGPoint> points)
{
    // Until the third point is set, the pointer stands in for it.
    if (points.size() == 2 && !SimilarOnScreen(mDB, points[1], mCurrentPt))
        points.push_back(mCurrentPt);
    const std::vector<DimensionSpan> spans =
        points.size() < 2 ? std::vector<DimensionSpan>() : SpansOf(points, Away(points));
    // Keeps the dimensions before the first changed span and rebuilds the rest. If the third of
    // four changes, the fourth is rebuilt too, because Build placed its number with regard to the
    // third. Fewer than two points give no spans, which empties the list.
    const auto changed = std::ranges::mismatch(mDimensions, spans, {}, &Dimension::span).in1;
    mDimensions.erase(changed, mDimensions.end());
    for (size_t index = mDimensions.size(); index < spans.size(); ++index)
        mDimensions.push_back({spans[index], Build(spans[index], Objects())});
}

std::vector<TGObject> ChainDimensionDraw::Build(const DimensionSpan& span,
                                                const std::vector<TGObject>& before) const
{
    const std::vector<TGObject> made = MakeDimensions(mDB, mSettings, span);
    if (mStacked)
        return made;
    std::vector<TGObject> dimensions;
    for (const TGObject& dimension : made) {
        std::vector<TGObject> others = before;
        for (const TGObject& other : made) // keeps dual values on their own sides of the line
            if (&other != &dimension)
                others.push_back(other);
        // Works on a copy, so that `made` stays as it was while the next dimension is compared
        // with it.
        KeepNumberClear(mDB, dimensions.emplace_back(dimension.Copy()), others);
    }
    return dimensions;
}

std::vector<TGObject> ChainDimensionDraw::Objects() const
{
    std::vector<TGObject> objects;
    for (const Dimension& dimension : mDimensions)
        objects.insert(objects.end(), dimension.objects.begin(), dimension.objects.end());
    return objects;
}

void ChainDimensionDraw::AddExtraObjs()
{
    Measure(mFinalPoints.empty() ? Points() : mFinalPoints);
}

void ChainDimensionDraw::CloseSelectionPolygon()
{
    mFinalPoints = Points();
}

void ChainDimensionDraw::PlaceOurObj()
{
    // Only a click can place the dimension line on the measured points. Pressing Return at the second point
    // doesn't place it.
    if (mEndedByKey && mFinalPoints.size() == 2 && SimilarOnScreen(mDB, mPlace, mLastPt))
        return;
    PlaceDimensions(mDB, InDrawingOrder(Objects()));
    mWorking = false;
    if (const QString warning = Warning(); !warning.isEmpty())
        SayUntilNextPress(warning);
}

// The points

/// The tool's mode only affects the dimension line. It must not move a measured point off its corner.
void ChainDimensionDraw::ConstrainPts(TGPoint anchor, TGPoint& point) const
{
    if (mShift)
        mDB->Restrict(anchor, point);
}

void ChainDimensionDraw::SetOur23Line(bool, bool)
{
    QString remark;
    if (const std::vector<TGPoint> points = Points(); points.size() == 2) {
        const TGLine line =
            PlaceDimensionLine(mDB, {points[0], points[1]}, mCurrentPt,
                               AngleIsHeld() ? DimensionWay::levelOrUpright : DimensionWay::alongPoints);
        mLastAway = SquareTo(line.p1, line.p2);
        // mPlace keeps the real pointer position, while mCurrentPt moves to the end of the
        // dimension line. IsOnLastCorner and PlaceOurObj need the former, and the measuring below
        // needs the latter.
        mPlace = std::exchange(mCurrentPt, line.p2);
        remark = HowItRuns(line);
    }
    MeasureToPointer();
    const QString warning = Warning();
    SayInStrip(warning.isEmpty() ? remark : warning);
    mSegment.SetLinePts(mLastPt, mCurrentPt);
}

/// The dimension line may run through the second point while the pointer, which counts here, is elsewhere.
bool ChainDimensionDraw::IsOnLastCorner(bool edited) const
{
    return PolygonDraw::IsOnLastCorner(edited) &&
           (Points().size() != 2 || SimilarOnScreen(mDB, mPlace, mLastPt));
}

QString ChainDimensionDraw::HowItRuns(const TGLine& line) const
{
    // Tests the line itself, not the mode: points that lie level are reported as horizontal even
    // when the line is aligned with them.
    const QString how = IsHorizontal(line.p1, line.p2) ? u"horizontal"_qs
                        : IsVertical(line.p1, line.p2) ? u"vertical"_qs
                                                       : u"aligned with the points"_qs;
    const QString other =
        AngleIsHeld() ? u"aligns it with the points"_qs : u"makes it horizontal or vertical"_qs;
    return u"Click where the dimension goes. Its line is "_qs + how +
           (mShift ? u"."_qs : u"; Shift "_qs + other + u'.');
}

/// Keeps the direction of the dimension line. Only moving the third point moves the line.
void ChainDimensionDraw::MoveCorner(short index, TGPoint corner)
{
    const std::vector<TGPoint> points = Points();
    if (points.size() > 2 && (index == 1 || index == 2)) {
        // Read before any point moves, and stored in case the line ends up on the second point.
        mLastAway = Away(points);
        const TGPoint foot = index == 1 ? corner : points[1], place = index == 1 ? points[2] : corner;
        // Only the distance along the old direction counts. With the second point at (100, 200)
        // and the third at (100, 150), dragging the second to (130, 220) moves the third to (130,
        // 150), so the line stays at 150. Dragging the third to (160, 120) puts it at (100, 120).
        const TGPoint moved = foot + mLastAway * (place - foot).Dot(mLastAway);
        mPolygon.SetPolyPoints(2, moved);
        if (points.size() == 3)
            mLastPt = moved;
    }
    if (index != 2)
        mPolygon.SetPolyPoints(index, corner);
}

bool ChainDimensionDraw::EditOurPoint3(FernTwoPtEdit& edit)
{
    return EditOnTab([&] { return edit.EditPoint(mCurrentPt); });
}

// Feedback

void ChainDimensionDraw::MeasureToPointer()
{
    std::vector<TGPoint> points = Points();
    // Previews the next dimension. A pointer still on the last point is left out, as it would add
    // a span without length. With two points, Measure adds the pointer itself.
    if (mDrawSegment && points.size() > 2 && !SimilarOnScreen(mDB, mCurrentPt, mLastPt))
        points.push_back(mCurrentPt);
    Measure(points);
}

void ChainDimensionDraw::DrawMainPolygon()
{
    // Measures again on every redraw, since a corner may have moved; unchanged spans keep their
    // objects.
    MeasureToPointer();
    for (const TGObject& object : InDrawingOrder(Objects()))
        DrawObj(mDB, mBuffer.Strokeworks(), object, kStrongDraw);
}

void ChainDimensionDraw::DrawOurLine()
{
    DrawObj(mDB, mBuffer.Strokeworks(), mSegment, kGuidelineDraw);
}

void LeaderDimensionDraw::AddToOurPoly(bool, bool& closed)
{
    AppendToPoly(mCurrentPt);
    AddExtraObjs();
    // Closes with this point, so no chain can follow. The point has to be appended first to be
    // part of the measuring.
    closed = true;
}
