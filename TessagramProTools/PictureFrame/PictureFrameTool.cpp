/*
 * Lets the user drag a rectangle and puts a picture frame around it. A press hands gPictureFrame
 * to a PictureFrameDraw, which builds a quickly drawn frame during the drag and a full one when
 * the rectangle is placed. The favorites are read when the tool becomes active and again after its
 * dialog, and the dock shows them as buttons.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramProTools/PictureFrame/PictureFrameDialog.h"
#include "TessagramProTools/PictureFrame/PictureFrameJob.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

const StoredSetting kStored("PictureFrame", gPictureFrame);

/// As read from the file when the tool was chosen, or after its dialog.
PictureFrameSetups gPictureFrameSetup;

void SetUpFavoritePictureFrames(bool active)
{
    // Emptied in both cases: leaving the tool drops the favorites, and choosing it reads them into
    // a fresh list.
    gPictureFrameSetup = {};
    if (active)
        gPictureFrameSetup.ReadIn();
}

class PictureFrameDraw : public RectDraw
{
public:
    PictureFrameDraw(TGPtr<TGDB> db, const PictureFrameRec& frame) : RectDraw(db), mRec(frame) {}

private:
    void AddExtraObjs() override
    {
        // The dragged rectangle is the picture, so the frame lies outside it. DrawOurObject draws
        // just this result, not the rectangle.
        mFrame = PictureFrameJob(mRec, PictureFrameJob::whileDragged).CreateObj(ourObject.DataRect());
    }
    void DrawOurObject() override { DrawObj(mDB, mBuffer, mFrame, kNormalDraw); }
    void PlaceOurObject(bool unselected) override
    {
        if (!unselected)
            mDB->UnselectAll();
        mDB->SetUndo();
        // Built anew in full detail; mFrame has the flat shadow and must not end up in the
        // drawing. SetUndo comes first, so that the undo step covers the new frame.
        SetTheObject(mDB, PictureFrameJob(mRec).CreateObj(ourObject.DataRect()));
        mWorking = false;
    }

    // A copy, so the frame keeps its look for the whole drag even if gPictureFrame changes.
    const PictureFrameRec mRec;
    TGObject mFrame;
};

void DoPictureFrameToolDialog(TGPtr<TGDB> db)
{
    PictureFrameDialog(db).RunDialog();
    // Runs after the dialog has closed, however it was closed, since its result is not looked at.
    SetUpFavoritePictureFrames(true);
}

const ProceduralTool kPictureFrameTool({
    .id = fwPictureFrameToolID,
    .name = "Picture Frame",
    .tip = "Drag from corner to corner of a picture, a mirror or a panel to draw a frame around it; Shift "
           "while dragging makes a square, Alt draws from the center.",
    .row = ToolRow::rectangles,
    .place = 5,
    .image = ":/TessagramProTools/Tools/PictureFrame.svg",
    .press = [](TGPtr<TGDB> db,
                TGPoint click) { return PictureFrameDraw(db, gPictureFrame).ToolDraw(click); },
    .activate = SetUpFavoritePictureFrames,
    .dock =
        [] {
            // The gear is added last, so without favorites it is the only row.
            std::vector<ToolDock::Row> rows = gPictureFrameSetup.Buttons();
            rows.push_back(ToolDock::Gear());
            return rows;
        },
    .dialog = DoPictureFrameToolDialog,
    .help = {.purpose = "Frames a picture, a mirror or a panel in an elevation.",
             .steps = {"Choose the mat or molding, the widths and the colors in the options.",
                       "Drag from corner to corner of the picture. The frame goes around it."},
             .keys = {"Press Alt while dragging to draw from the center; hold Shift for a square.",
                      "Press Tab to type the width and the height of the picture.",
                      "Your favorite frames are among the buttons at the bottom of the window."}},
});

} // namespace
