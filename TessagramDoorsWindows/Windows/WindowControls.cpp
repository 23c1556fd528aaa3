/*
 * Draws the pictures for the glass and sill buttons, and the live sample of a window. The icons
 * are fixed shapes in small icon coordinates, while the sample goes through WindowJob with the
 * current gWindSet.
 */
#include "TessagramDoorsWindows/Windows/WindowControls.h"

#include "TessagramDoorsWindows/Walls/PlanIcons.h"
#include "TessagramDoorsWindows/Walls/WallOptionsPane.h"
#include "TessagramDoorsWindows/Windows/WindowJob.h"

using namespace PlanIcons;

SegmentedFace NbrPanesBtn()
{
    const QPolygonF left = WallEnd(-8, -6, 3), right = WallEnd(8, 6, 3);
    return Icons(-1, {{"Single Pane Glass", PathOf({left, right, Line(-6, 0, 6, 0)})},
                      {"Double Pane Glass", PathOf({left, right, Line(-6, -1, 6, -1), Line(-6, 1, 6, 1)})}});
}

SegmentedFace SillsBtn()
{
    const auto window = [](const QPolygonF& sill) {
        // The wall lies between -2 and 2. A sill box from -5 with height 7 therefore extends 3
        // beyond one face, and with height 10 beyond both.
        return PathOf({Box(-8, -2, 3, 4), Box(5, -2, 3, 4), Line(-5, 0, 5, 0), sill});
    };
    return Icons(-1, {{"No Sills", window({})},
                      {"Flush Sills", window(Box(-8, -2, 16, 4))},
                      {"Projected Sill", window(Box(-8, -5, 16, 7))},
                      {"Projected Both Sides", window(Box(-8, -5, 16, 10))}});
}

void WindowView::drawMyContent()
{
    constexpr double kMargins = 10;
    WindowJob job;
    job.GetSampleWindInfo(gWindSet, width() - kMargins);
    TGPoint face, otherFace;
    job.GetWindC1C2(face, otherFace);
    TGObjectList sample;
    // Moves the middle between the two wall corners to the center of the view.
    job.GetOurWindows(TGPoint(bounds().center()) - (face + otherFace) / 2, sample);
    DrawOpeningSample(sample);
}
