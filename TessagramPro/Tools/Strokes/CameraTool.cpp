/*
 * Copies the part of the drawing inside a dragged frame and places the copy as one object. During
 * the drag, DrawOurObject shows the frame and the objects in it; at the end, PlaceOurObject takes
 * the snapshot, shifts and groups it, and puts it in the drawing. Both start from the bounds of
 * ourObject. The mouse handlers refresh mStaysInPlace during the drag, and PlaceOurObject reads it
 * to decide about the shift.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/Strokes/Snapshot.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

class DrawRectCamera : public RectSelectDraw
{
public:
    using RectSelectDraw::RectSelectDraw;

private:
    void DrawOurObject() override
    {
        mBuffer.Show([this](TGStrokeworks* env) {
            DrawObj(mDB, env, ourObject, kGuidelineDraw);
            ShowCaught(mDB, env, ObjectsInFrame(mDB, ourObject.Bounds()));
        });
    }
    void PlaceOurObject(bool) override;
    // Drops the flag and forwards to the other overload, so mStaysInPlace is refreshed whichever
    // of the two is called.
    void NewRectDrawMouse(bool&, TGPoint& point) override { NewRectDrawMouse(point); }
    void NewRectDrawMouse(TGPoint& point) override { mLoop.NewTGMouseONoToggle(mStaysInPlace, point); }

    bool mStaysInPlace = false;
};

void DrawRectCamera::PlaceOurObject(bool)
{
    std::vector<TGObject> copies = SnapshotOf(mDB, ourObject.Bounds());
    // Leaves mWorking as it is and returns before the selection, undo or drawing is touched.
    if (copies.empty())
        return SayUntilNextPress(kNothingEnclosed);
    constexpr double kBeside = 5; // pixels
    TGObject snapshot(TGObjectType::grp);
    for (TGObject& copy : copies) {
        // Dividing by the zoom keeps the shift equal on screen: at a zoom of 2, 5 pixels become
        // 2.5 units in the drawing.
        if (!mStaysInPlace)
            copy.Offset(mDB, TGPoint(kBeside, kBeside) / mDB->Zoom());
        SelectAppendObj(copy, snapshot.GroupList());
    }
    // A single object is not left in a group of one. It is copied first, since the assignment
    // overwrites the group whose list holds it.
    if (copies.size() == 1)
        snapshot = snapshot.GroupList()[0].Copy();

    mDB->UnselectAll();
    mDB->SetUndo();
    // The color is set while the copy is still outside the drawing, and only if UseLayerColor
    // supplies one.
    if (RGBColor color; UseLayerColor(mDB, int(mDB->CurrentLayerIndex()), color))
        SetObjectPenColor(color, snapshot);
    SetTheObject(mDB, snapshot);
    PlayTapSnd();
    mWorking = false;
}

const ProceduralTool kCameraTool({
    .id = fwCameraToolID,
    .name = "Camera",
    .tip = "Drag a frame around a part of the drawing to copy it: lines are cut at the frame, shapes stay "
           "whole. Release with Alt held to put the copy exactly over the original.",
    .row = ToolRow::selection,
    .place = 2,
    .image = ":/TessagramPro/Tools/Camera.svg",
    .type = TGToolType::worksOnSelection,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return DrawRectCamera(db).ToolDraw(click); },
    .cursor = [] { SetToolCursor(Fernworks::plusCsr()); },
    .help =
        {.purpose = "Copies a part of a plan to start a detail.",
         .steps = {"Drag a frame around the part to copy.",
                   "The copy is next to the original, as one group on the current layer. Drag it away, and "
                   "scale it."},
         .keys = {"Release with Alt held to put the copy exactly over the original.",
                  "Lines are cut at the frame. Dimensions are copied only if they are completely inside."}},
});

} // namespace
