/*
 * Builds, closes and splits Bezier polygons, and draws the handles for reshaping them. The editing
 * functions keep a layout of three points for each node, and in a closed curve the closing node is
 * a second copy of the first. Positions go through TGBezier for the geometry of one segment, and
 * the results are written back into the polygon by index. The drawing functions build on one
 * square whose size is divided by the zoom.
 */
#include "Tessagramdb/Edit/BezierReshape.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGBezier.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Geometry/BezierNodes.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// A node takes three points: the handle before it, the node itself and the handle after it. Nodes
// therefore have the indices 1, 4, 7 and so on.
constexpr int kFirstNode = 1;
constexpr int kNodeSize = 3;

TGBezier Curve(const TGPoint* segment)
{
    return {segment[0], segment[1], segment[2], segment[3]};
}

} // namespace

void AddBezNodeToEnd(TGObjectSpec bezier, long& node, TGPoint point, bool smooth)
{
    TGPolygonRef polygon = bezier->PolygonRef();
    // Both handles start on the node itself, which makes a corner. A smooth node without a
    // predecessor stays like this too, because no earlier handle gives it a direction.
    TGPoint in = point, out = point;
    if (const int last = polygon.LastIndex(); smooth && polygon.size() >= kNodeSize) {
        TGPoint ahead;
        FstCoLinearPt(polygon.GetPoint(last - 1), polygon.GetPoint(last - 2), ahead);
        in = TPt(point, ahead, 0.25);
        FstCoLinearPt(point, in, out);
    }
    polygon.Append({in, point, out});
    // The last index is now the new node's outgoing handle. With two nodes it is 5, so the new
    // node is 4.
    node = polygon.LastIndex() - 1;
    bezier->SetChanged();
}

void CloseBez(long node, TGObjectSpec bezier)
{
    TGPolygonRef polygon = bezier->PolygonRef();
    if (polygon.Closed())
        return;
    // Only an end node can close the curve, that is index 1 or the one before the last point. With
    // fewer than three points there is no complete node to copy.
    if (polygon.size() < kNodeSize || (node != kFirstNode && node != polygon.LastIndex() - 1)) {
        BMU::TGSysBeep();
        return;
    }
    polygon.Append({polygon.GetPoint(0), polygon.GetPoint(1), polygon.GetPoint(2)});
    bezier->SetClosed(true);
    bezier->SetChanged();
}

void AddBezPtAndHndls(TGPolygonRef polygon, bool closed, long& node, TGPoint& point)
{
    // A segment needs the four points from start to start + 3. With two nodes the last index is 5,
    // so node 1 is accepted, but node 4 begins no segment and the function returns with everything
    // unchanged.
    const int start = MainNode(int(node));
    if (start < kFirstNode || start + kNodeSize > polygon.LastIndex())
        return;
    TGPoint first[4], second[4];
    CutBezier(&polygon.Points()[std::size_t(start)], point, first, second);
    polygon.SetPoint(start + 1, first[1]);
    polygon.SetPoint(start + 2, second[2]);
    // Each point is inserted at the same index and pushes the earlier ones back, so they end up in
    // the reverse order: first[2], point, second[1]. The new node is thus three places after the
    // start, for example at 4 when node 1 is split.
    for (const TGPoint& added : {second[1], point, first[2]})
        polygon.Insert(start + 2, added);
    node = start + kNodeSize;

    // The closing node is stored twice, and one of the two may have a new handle.
    if (closed && start == kFirstNode)
        SyncFstLst(polygon);
    else if (closed)
        SyncLstLst(polygon);
}

void SetBezier(TGPoint* segment, TGPoint start, TGPoint control1, TGPoint control2, TGPoint end)
{
    TGBezier(start, control1, control2, end).Get(segment[0], segment[1], segment[2], segment[3]);
}

void BezierPt(TGPoint* segment, double t, TGPoint& point)
{
    point = Curve(segment).TPt(t);
}

void CutBezier(TGPoint* segment, TGPoint& point, TGPoint* first, TGPoint* second)
{
    TGBezier before, after;
    point = Curve(segment).Divide(before, after, point);
    before.Get(first[0], first[1], first[2], first[3]);
    after.Get(second[0], second[1], second[2], second[3]);
}

StFPolySaver::StFPolySaver(TGPolygonRef polygon)
    : mPolygon(polygon), mSaved(polygon.Copy()), mWorking(polygon.Copy())
{
}

StFPolySaver::~StFPolySaver()
{
    // This runs however the block is left, so whatever the working copy then holds becomes the
    // polygon.
    mPolygon.CFPolygonCreate(mWorking.Points());
}

void StFPolySaver::Restore()
{
    // The working copy must be restored as well, or the destructor would write the abandoned
    // changes to the polygon again.
    mWorking.CFPolygonCreate(mSaved.Points());
    mPolygon.CFPolygonCreate(mSaved.Points());
}

// Handles

namespace {

TGRect SquareOnScreen(TGStrokeworks* env, const TGPoint& point)
{
    TGRect square;
    CalcPolyHndl(square, {});
    // The square is made around the origin, scaled, and only then moved, so that the zoom changes
    // its size but not its position. A half side of 3 becomes 1.5 at zoom 2.
    return square / env->Zoom() + point;
}

void DrawWhiteHandle(TGStrokeworks* env, const TGPoint& point)
{
    const StGraphicsState state(env);
    env->SetFillColor(Platform::Colors::White);
    env->AddHandle(point);
}

} // namespace

void CalcPolyHndl(TGRect& square, TGPoint point)
{
    const double radius = TGUserDefaults::SelectionHandleRadius();
    const double half = radius == 2 ? 3 : 1.3 * radius; // whole pixels at the default size
    square = TGRect(point, half, half);
}

void DrawMainNodeHandle(TGStrokeworks* env, const TGPoint& point, const Platform::Color& color)
{
    DrawControlRodHandle(env, point, color);
    const StGraphicsState state(env);
    env->SetStrokeColor(color);
    env->StrokeRectWithWidth(SquareOnScreen(env, point), 1 / env->Zoom());
}

void DrawControlRodHandle(TGStrokeworks* env, const TGPoint& point, const Platform::Color& color)
{
    const StGraphicsState state(env);
    env->SetFillColor(color);
    env->FillRect(SquareOnScreen(env, point));
}

void DrawControlRods(TGStrokeworks* env, const TGPoint& in, const TGPoint& node, const TGPoint& out)
{
    const StGraphicsState state(env);
    env->SetLineWidth(1 / env->Zoom());
    env->StrokeLine(in, node);
    env->StrokeLine(node, out);
}

void MiniHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index)
{
    DrawWhiteHandle(env, polygon.GetPoint(index));
}

void DrawPolyHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index)
{
    DrawControlRodHandle(env, polygon.GetPoint(index), TGUserDefaults::HiliteColor());
}

void DrawSmoothPolyHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index)
{
    DrawPolyHndl(env, polygon, index);
    for (const int neighbour : {index - 1, index + 1})
        if (neighbour >= 0 && neighbour < polygon.size())
            DrawWhiteHandle(env, MidPt(polygon.GetPoint(index), polygon.GetPoint(neighbour)));
}

void DrawSmoothPolyLine(TGStrokeworks* env, const TGPolygonRef& polygon)
{
    const StGraphicsState state(env);
    env->PenNormal();
    env->SetStrokeColor(TGUserDefaults::GuidelineColor());
    env->StrokePoly(polygon);
}

void DrawSmoothPolyReshapeHandles(TGStrokeworks* env, const TGPolygonRef& polygon)
{
    DrawSmoothPolyLine(env, polygon);
    // The handles come after the line, so they are painted over it.
    for (int index = 0; index < polygon.size(); ++index)
        DrawSmoothPolyHndl(env, polygon, index);
}
