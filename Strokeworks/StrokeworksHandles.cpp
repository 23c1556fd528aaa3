/*
 * Draws square handles around points. For a series of them, BeginDrawHandles lays a grid over the
 * visible area, and DrawHandle then paints only the first handle in each cell, while AddHandle
 * paints without asking the grid. Frame and lock handles share one method and differ in the cross.
 */
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"

namespace {

constexpr double handleAlpha = 0.75;
/// Draws at most one handle in each square of this size, in pixels.
constexpr double kPixelsOfOneHandle = 2;

} // namespace

void TGStrokeworks::BeginDrawHandles()
{
    // Forgets the handles of the previous series, which would otherwise suppress new ones. Without
    // a context the grid stays empty, and every cell counts as free.
    mHandleCells = {};
    if (!mContext)
        return;
    TGRect area(mContext->ClipBounds());
    area.Outset(mHandleSize / mZoom); // handles outside the clip can still be partly visible
    // Dividing by the zoom keeps the cells at 2 pixels on the screen: at a zoom of 4 they are 0.5
    // units wide.
    mHandleCells = OccupiedCells(kPixelsOfOneHandle / mZoom, area);
}

void TGStrokeworks::DrawHandle(const TGPoint& point)
{
    if (mHandleCells.Occupy(point))
        AddHandle(point);
}

void TGStrokeworks::AddHandle(const TGPoint& point)
{
    if (!mContext)
        return;
    const StGeometryCTM geometry(this);
    const double half = mHandleSize / mZoom, alpha = mContext->Alpha();
    // Replaces the alpha of the context instead of multiplying it, so handles look the same on
    // faint objects.
    mContext->SetAlpha(handleAlpha);
    mContext->FillRect(TGRect(point, half, half));
    mContext->SetAlpha(alpha);
}

void TGStrokeworks::DrawSquareHandle(const TGRect& square, double penWidth, bool crossedOut)
{
    if (!mContext)
        return;
    const StContextState saved(mContext);
    mContext->SetLineWidth(penWidth);
    mContext->SetAntialias(false);
    FillRect(square);
    StrokeRect(square);
    if (!crossedOut)
        return;
    BeginPath();
    MoveToPoint(square.BottomLeft());
    AddLineToPoint(square.TopRight());
    StrokePath();
}

void TGStrokeworks::DrawFrameHndl(const TGPoint& point)
{
    // One pixel more than a plain handle on each side. With a handle size of 3 and a zoom of 2,
    // half the side is 2 units, or 4 pixels.
    const double half = (mHandleSize + 1) / mZoom;
    DrawSquareHandle({point, half, half}, 1 / mZoom, false);
}

void TGStrokeworks::DrawLockHndl(const TGPoint& point)
{
    const double half = (mHandleSize + 1) / mZoom;
    TGRect square(point, half, half);
    GridFit(square);
    DrawSquareHandle(square, 1 / mZoom, true);
}

TGRect TGStrokeworks::CalculateReshapeHandle(const TGPoint& point) const
{
    const double half = 1.3 * mHandleSize;
    return {point, half, half};
}

void TGStrokeworks::DrawReshapeHandle(const TGPoint& point)
{
    FillRect(CalculateReshapeHandle(point));
}
