/*
 * Moves one object along with the pointer and places it at the release or at typed coordinates.
 * ToolDraw runs the loop and leaves each step to a virtual method, so a subclass can replace just
 * one, as DroppedObject does with the creation. The mouse and the edit bar both write mCurPt, and
 * SetOurObject then moves the object there from mObjPt. An override of InitOurObject must
 * therefore set mObjPt, or each later position is off.
 */
#include "TessagramPro/Runtime/BasicPointDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Operations/StoreObjects.h"

bool BasicPointDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mFirstPt, mCurPt, mSelectionCleared);
    SetupDrawingEnvironment(mFirstPt);
    InitOurObject();
    FernEdit edit(mDB);
    SetupEditWindow(edit);

    Typing typing = Typing::none;
    double releaseTime = mPressTime;
    do {
        mLoop.Scroll();
        DrawOurObject();
        Platform::SetCursor(OurCursor());
        ShowEditWindowInfo(edit);
        NewPointDrawMouse();
        typing = TypeOnTab([&] { return HandleEditWindowEdit(edit); });
        HandleOurUnselect();
        // Comes after the mouse and typing, so that the object is already at the final mCurPt when
        // the loop ends.
        SetOurObject();
        if (mDB)
            mDB->SetLastClick(mFirstPt);
    } while (mLoop.MouseDown(releaseTime));

    if (mLoop.Escaped() || typing == Typing::cancelled)
        return false;
    // Typed coordinates count however short the press was; GoodClick only judges a placement by
    // mouse.
    if (typing == Typing::accepted || GoodClick(mDB, mCurPt, mPressTime, releaseTime))
        PlaceOurObject();
    return !mWorking;
}

void BasicPointDraw::InitOurObject()
{
    InitAPointObj(&mOurObject);
    ApplyToolAttributesToObject(mOurObject);
    mOurObject.SetDataPoint(mFirstPt);
    mObjPt = mFirstPt;
}

void BasicPointDraw::SetOurObject()
{
    // Moves by the difference: from h = 10 to h = 13, the object shifts by 3. Recording mCurPt
    // afterwards keeps the next step from adding that shift again.
    mOurObject.Offset(mDB, mCurPt - mObjPt);
    mObjPt = mCurPt;
}

void BasicPointDraw::DrawOurObject()
{
    DrawObj(mDB, mBuffer, mOurObject, kNormalDraw);
}

void BasicPointDraw::PlaceOurObject()
{
    mWorking = !PlaceDrawnObject(mDB, mOurObject, mSelectionCleared);
}

void BasicPointDraw::NewPointDrawMouse()
{
    mLoop.NewTGMouse(mCurPt);
}

void BasicPointDraw::SetupEditWindow(FernEdit& edit)
{
    edit.SetUpPoint();
}

void BasicPointDraw::ShowEditWindowInfo(FernEdit& edit)
{
    ShowPointInfo(edit, mCurPt);
}

bool BasicPointDraw::HandleEditWindowEdit(FernEdit& edit)
{
    return edit.EditPoint(mCurPt);
}

void BasicPointDraw::HandleOurUnselect()
{
    HandleUnSelect(mDB, mFirstPt, mCurPt, mPressTime, mSelectionCleared);
}

QCursor BasicPointDraw::OurCursor() const
{
    return Fernworks::smallPlusCsr();
}

// Any object

namespace {

class DroppedObject : public BasicPointDraw
{
public:
    DroppedObject(TGPtr<TGDB> db, const std::function<TGObject(TGPoint)>& make)
        : BasicPointDraw(db), mMake(make)
    {
    }

private:
    void InitOurObject() override
    {
        mOurObject = mMake(mFirstPt);
        mObjPt = mFirstPt;
    }

    // Only a reference, so the function must outlive this tool. In DropObject it does, since the
    // tool is a temporary.
    const std::function<TGObject(TGPoint)>& mMake;
};

} // namespace

bool DropObject(TGPtr<TGDB> db, TGPoint click, const std::function<TGObject(TGPoint)>& make)
{
    return DroppedObject(db, make).ToolDraw(click);
}
