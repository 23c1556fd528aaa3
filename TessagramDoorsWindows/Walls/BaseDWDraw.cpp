/*
 * Runs the gesture that puts an opening into a wall. SetIntoWall picks the first face at the
 * press, TrackSecondFace follows the mouse to the second, and TrackPlace lets the opening follow
 * the mouse until it is placed or canceled. The steps share the two faces and the current point,
 * so their order is fixed.
 */
#include "TessagramDoorsWindows/Walls/BaseDWDraw.h"

#include "TessagramDoorsWindows/Walls/WallOpening.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

bool BaseDWDraw::SetIntoWall(WallOpening& opening)
{
    mStartPt = mCurrentPt = mDB->UnsnappedPt();
    if (!mFirst.Pick(mStartPt))
        return MissedPick(mDB, mStartPt);
    mDB->UnselectAll();
    if (!TrackSecondFace() || !opening.FitInto(mFirst, mSecond))
        return true;

    if (TrackPlace(opening)) {
        const TGPolygonRef ends = opening.Place(mFirst, mSecond);
        if (ends.size() > 0)
            mBuffer.Show([&](TGStrokeworks* env) { ExplodePts(mDB, env, ends); });
        mWorking = false;
    }
    PlacementEnded();
    return true;
}

bool BaseDWDraw::TrackSecondFace()
{
    SetStepsDone(1);
    const auto step = [this] {
        mLoop.Scroll();
        ShowWall([this](TGStrokeworks* env) { DrawScreenGuideLine(mDB, env, mStartPt, mCurrentPt); });
        ShowLocationPt(mDB, mCurrentPt);
        mLoop.NewTGMouse(mCurrentPt);
        mCurrentPt = mLoop.LastUnsnappedPt();
        mSecond.Pick(mCurrentPt);
    };
    do
        step();
    while (mLoop.MouseDown());

    bool cancelled = mLoop.Escaped();
    // The button is up by now. If the press was a click and not a drag, the tracking goes on until
    // the second click.
    if (!cancelled && DoModToolClickClick(mDB, mStartPt, mCurrentPt)) {
        do
            step();
        while (mLoop.MouseDown(cancelled));
    }
    // Letting go where no second face is found ends the gesture without an opening.
    return !cancelled && mSecond.found;
}

bool BaseDWDraw::TrackPlace(WallOpening& opening)
{
    SetStepsDone(2);
    Platform::SetCursor(Fernworks::smallPlusCsr());
    // The loop draws before it reads the mouse, so the opening needs a place before the first
    // pass.
    opening.Follow(mCurrentPt, mShift);
    DelayForTwo();

    bool cancelled = false;
    do {
        mLoop.Scroll();
        ShowWall([&](TGStrokeworks* env) { GhostOurList(env, opening.Objects()); });
        opening.ShowInfo(mCurrentPt);
        // May flip the opening, so Follow comes after it and places the flipped one in the same
        // pass.
        NextPlace(opening);
        opening.Follow(mCurrentPt, mShift);
        mLoop.CallZoomer();
    } while (mLoop.MouseDown(cancelled));
    return !cancelled;
}

void BaseDWDraw::NextPlace(WallOpening& opening)
{
    if (!CanFlip())
        return mLoop.NewTGMouseS(mShift, mCurrentPt);
    bool pressed = false;
    mLoop.NewTGMouseOS(pressed, mShift, mCurrentPt);
    if (pressed)
        opening.Flip();
}

void BaseDWDraw::ShowWall(const std::function<void(TGStrokeworks*)>& drawMore)
{
    mBuffer.Show([&](TGStrokeworks* env) {
        mFirst.Hilite({mDB, env});
        mSecond.Hilite({mDB, env});
        drawMore(env);
    });
}

void BaseDWDraw::GhostOurList(TGStrokeworks* env, const TGObjectList& objects) const
{
    // Leaves out every object that is a line, not just the two cut lines at the end.
    for (const TGObject& object : objects)
        if (object.ObjectType() != TGObjectType::line)
            DrawObj(mDB, env, object, kStrongFrameDraw);
}
