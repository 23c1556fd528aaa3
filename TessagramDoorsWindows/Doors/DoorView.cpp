#include "TessagramDoorsWindows/Doors/DoorView.h"

#include "TessagramDoorsWindows/Doors/DoorJob.h"
#include "TessagramDoorsWindows/Walls/WallOptionsPane.h"

void DoorView::drawMyContent()
{
    constexpr double kMargins = 20;
    DoorJob job;
    job.GetSampleDoorInfo(gDoorSet, std::min(width(), height()) - kMargins);
    // The wall is low in the view, to leave room for the swing.
    TGObjectList sample;
    job.GetOurDoors(bounds().center() + QPointF(0, 0.3 * height() - kMargins), sample);
    DrawOpeningSample(sample);
}
