#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramProTools/PictureFrame/PictureFrameDialog.h"
#include "TessagramProTools/PictureFrame/PictureFrameJob.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

const StoredSetting kStored("PictureFrame", gPictureFrame);

/// As the file had them when the tool was chosen, or after its dialog.
PictureFrameSetups gPictureFrameSetup;

void SetUpFavoritePictureFrames(bool active)
{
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
        mFrame = PictureFrameJob(mRec, PictureFrameJob::whileDragged).CreateObj(ourObject.DataRect());
    }
    void DrawOurObject() override { DrawObj(mDB, mBuffer, mFrame, kNormalDraw); }
    void PlaceOurObject(bool unselected) override
    {
        if (!unselected)
            mDB->UnselectAll();
        mDB->SetUndo();
        SetTheObject(mDB, PictureFrameJob(mRec).CreateObj(ourObject.DataRect()));
        mWorking = false;
    }

    const PictureFrameRec mRec;
    TGObject mFrame;
};

void DoPictureFrameToolDialog(TGPtr<TGDB> db)
{
    PictureFrameDialog(db).RunDialog();
    SetUpFavoritePictureFrames(true);
}

const ProceduralTool kPictureFrameTool({
    .id = fwPictureFrameToolID,
    .name = "Picture Frame",
    .tip = "Drag over the picture, mirror or panel; its frame grows around it. Shift, after the press, "
           "draws a square, Alt from the center.",
    .row = ToolRow::rectangles,
    .place = 5,
    .image = ":/TessagramProTools/Tools/PictureFrame.svg",
    .press = [](TGPtr<TGDB> db,
                TGPoint click) { return PictureFrameDraw(db, gPictureFrame).ToolDraw(click); },
    .activate = SetUpFavoritePictureFrames,
    .dock =
        [] {
            std::vector<ToolDock::Row> rows = gPictureFrameSetup.Buttons();
            rows.push_back(ToolDock::Gear());
            return rows;
        },
    .dialog = DoPictureFrameToolDialog,
    .help = {.purpose = "Frames a picture, a mirror or a panel in an elevation.",
             .steps = {"Choose mat or molding, widths and colors in the options.",
                       "Drag from corner to corner of the picture. The frame lies outside."},
             .keys = {"Press Alt while you drag to draw from the center; hold Shift for a square.",
                      "Press Tab to type width and height of the picture.",
                      "Favorite frames stand beside the gear at the bottom of the sheet."}},
});

} // namespace
