/*
 * Collects an outline with the corner loop of PolygonDraw, but draws it as a guideline and shows
 * the pointer's location in place of leg measurements. It starts from the unsnapped click. Finish
 * calls CloseSelectionPolygon first, so the outline is closed before it is used.
 */
#include "TessagramPro/Tools/Polygons/PolygonSelectDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ShowLocRec.h"

bool PolygonSelectDraw::ToolDraw(TGPoint click)
{
    mIsOneStep = true;
    return PolygonDraw::ToolDraw(UnsnappedClick(mDB, click));
}

void PolygonSelectDraw::CloseSelectionPolygon()
{
    // A closed polygon already repeats its first point at the end, and appending it again would
    // duplicate it.
    if (mPolygon.Closed())
        return;
    AppendToPoly(mPolygon.PolyPoints(0));
    mPolygon.SetClosed(true);
    mDrawSegment = false;
    mBuffer.Show([this](TGStrokeworks*) { DrawMainPolygon(); });
}

void PolygonSelectDraw::DrawMainPolygon()
{
    if (mDrawSegment)
        PolygonSelectDraw::DrawOurLine();
    DrawObj(mDB, mBuffer.Strokeworks(), mPolygon, kGuidelineDraw);
}

void PolygonSelectDraw::DrawOurLine()
{
    DrawObj(mDB, mBuffer.Strokeworks(), mSegment, kGuidelineDraw);
}

void PolygonSelectDraw::SetCurCursor()
{
    mCursor = mAlternateCursor = Fernworks::fingerCsr();
}

void PolygonSelectDraw::ShowOurPointInfo(FernTwoPtEdit&, TGPoint point) const
{
    ShowLocationPt(mDB, point);
}

void PolygonSelectDraw::ShowOurDrawPointInfo(FernTwoPtEdit&) const
{
    ShowLocationPt(mDB, mSegment.Line().p2);
}
