/*
 * Copies an object to wherever the user clicks. The first click, or a later Alt-click, picks the
 * object to hold, and other clicks drag a copy and stamp it. The held object is kept behind the
 * functions of CloneObject, so the press, the cursor and the preview all ask CanGetCloneObject or
 * CloneObjectIn instead of keeping a state of their own.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// mOurObject serves as the picture during the drag. The copy that stays is made by
// StampCloneObject at the final point.
class StampDraw : public BasicPointDraw
{
public:
    using BasicPointDraw::BasicPointDraw;

private:
    void InitOurObject() override
    {
        mOurObject = CloneObjectIn(mDB, mFirstPt);
        mObjPt = mFirstPt;
    }
    void DrawOurObject() override { DrawObj(mDB, mBuffer, mOurObject, kWeakFillFrameDraw); }
    // Replaces the placement of the base class without calling it, so it has to set the undo
    // state, record the click and end the drag itself. The undo state is set before the copy is
    // added.
    void PlaceOurObject() override
    {
        if (!mSelectionCleared)
            mDB->UnselectAll();
        mDB->SetUndo();
        StampCloneObject(mDB, mCurPt);
        mDB->SetLastClick(mCurPt);
        mWorking = false;
    }
};

bool DoPlaceClone(TGPtr<TGDB> db, TGPoint click)
{
    // Picking needs the unsnapped point, to hit the object that is really under the pointer.
    return CanGetCloneObject() && GetModKeys() != kOptionOnly ? StampDraw(db).ToolDraw(click)
                                                              : AdoptCloneObject(db, db->UnsnappedPt());
}

void SetStampCursor()
{
    const ModKeys keys = GetModKeys();
    // With nothing held, a plain or Command click picks an object, so it gets the same cursor as
    // Alt.
    if (keys == kOptionOnly || ((keys == kNoModKeys || keys == kCommandOnly) && !CanGetCloneObject()))
        Platform::SetCursor(Fernworks::pickleFork());
    else
        SetBasicDrawingToolCursor();
}

const ProceduralTool kRubberStampTool({
    .id = fwRubberStampToolID,
    .name = "Rubber Stamp",
    .tip = "Click [an object to copy], then [where each copy goes, in other drawings too]; Alt-click another "
           "object to copy that instead.",
    .row = ToolRow::symbols,
    .place = 3,
    .image = ":/TessagramPro/Tools/RubberStamp.svg",
    .needs = ToolNeeds::object,
    .holdsObject = CanGetCloneObject,
    .press = DoPlaceClone,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // The clone can be empty, for instance before an object was picked, and then nothing
            // is drawn.
            if (const TGObject held = CloneObjectIn(db, db->SnappedPt()); held.NotEmptyObject())
                DrawObj(db, env, held, kWeakFillFrameDraw);
        },
    .cursor = SetStampCursor,
    .help = {.purpose = "Places copies of an object without making a symbol.",
             .steps = {"Click the object. The point that you click is where the pointer holds the copies.",
                       "Click where each copy goes."},
             .keys = {"Alt-click another object to copy that instead.",
                      "Alt-click beside all objects to clear the stamp.",
                      "The stamp keeps its object when you switch to another drawing."}},
});

} // namespace
