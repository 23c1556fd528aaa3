#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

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
    return CanGetCloneObject() && GetModKeys() != kOptionOnly ? StampDraw(db).ToolDraw(click)
                                                              : AdoptCloneObject(db, db->UnsnappedPt());
}

void SetStampCursor()
{
    const ModKeys keys = GetModKeys();
    if (keys == kOptionOnly || ((keys == kNoModKeys || keys == kCommandOnly) && !CanGetCloneObject()))
        Platform::SetCursor(Fernworks::pickleFork());
    else
        SetBasicDrawingToolCursor();
}

const ProceduralTool kRubberStampTool({
    .id = fwRubberStampToolID,
    .name = "Rubber Stamp",
    .tip = "Click [an object to take it up], then [wherever it shall stand again, in other drawings too]. "
           "Alt-click takes up another one.",
    .row = ToolRow::symbols,
    .place = 3,
    .image = ":/TessagramPro/Tools/RubberStamp.svg",
    .needs = ToolNeeds::object,
    .holdsObject = CanGetCloneObject,
    .press = DoPlaceClone,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            if (const TGObject held = CloneObjectIn(db, db->SnappedPt()); held.NotEmptyObject())
                DrawObj(db, env, held, kWeakFillFrameDraw);
        },
    .cursor = SetStampCursor,
    .help = {.purpose = "Sets an object again and again, without making a symbol of it.",
             .steps = {"Click the object: the point that you click is where the stamp is held.",
                       "Click wherever it shall stand again."},
             .keys = {"Alt-click another object to take that up.", "Alt-click empty paper to let go.",
                      "The stamp keeps its object when you go to another drawing."}},
});

} // namespace
