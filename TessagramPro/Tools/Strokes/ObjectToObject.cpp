/*
 * Runs a gesture that picks one object, then another, and hands the pair to the subclass. ToolDraw
 * picks the first object, and DragToSecond tracks the pointer while Step redraws the feedback and
 * picks again under the new position. Join acts on the pair once the gesture ends on a second
 * object. ChoosePoint is a further click for subclasses, which starts from where the second object
 * was picked.
 */
#include "TessagramPro/Tools/Strokes/ObjectToObject.h"

#include "Platform/Input/Cursor.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"

bool ObjectToObject::ToolDraw(TGPoint click)
{
    mFirstPt = mSecondPt = UnsnappedClick(mDB, click);
    // TakesFirst judges mFirst, so the pick has to come first and succeed.
    if (mFirst.PickAllObjOrGuideDeepNoBits(mFirstPt) && TakesFirst())
        return DragToSecond();
    // PressBeside gets the press if some object is under it, or if MissedPick returns false.
    if (PickInfoRec(mDB).PickAllObjDeep(mFirstPt) || !MissedPick(mDB, mFirstPt))
        return PressBeside();
    mWorking = false;
    return true;
}

bool ObjectToObject::DragToSecond()
{
    const Ending ending = TrackTwoPhases(mFirstPt, mFirstPt, mSecondPt, [this](Phase) {
        Step();
        return Typing::none;
    });
    if (ending != Ending::pointed || !mHasSecond)
        return false;
    mWorking = !Join();
    if (mWorking && !mLoop.Escaped())
        PlayMissedPickSnd();
    return !mWorking;
}

void ObjectToObject::Step()
{
    mLoop.Scroll();
    SetOurCursor();
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawPicked(env);
        DrawScreenGuideLine(mDB, env, mFirstPt, mSecondPt);
        // This is still the pick from the previous step, so the first step shows no second object.
        if (mHasSecond)
            DrawResult(env);
    });
    ShowLocationPt(mDB, mSecondPt);
    mLoop.NewTGMouseONoToggle(mOption, mSecondPt);
    mCommand = CommandKeyIsDown();
    // The wait for the mouse comes just before, so mDB is tested again. Without it there is no
    // second object, and Join is not reached.
    mHasSecond = mDB && mSecond.PickAllObjOrGuideDeepNoBits(mSecondPt);
}

void ObjectToObject::DrawPicked(TGStrokeworks* env) const
{
    ShowCaught(mDB, env, {mFirst.TheObjS()});
    if (mHasSecond)
        ShowCaught(mDB, env, {mSecond.TheObjS()});
}

std::optional<size_t> ObjectToObject::ChoosePoint(const std::vector<TGPoint>& points)
{
    constexpr double kPixels = 3;
    if (points.size() < 2)
        return points.empty() ? std::nullopt : std::optional<size_t>(0);

    TGPoint pointer = mSecondPt;
    const Ending ending = TrackNextPoint([&] {
        mLoop.Scroll();
        Platform::SetCursor(Qt::ArrowCursor);
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawPicked(env);
            for (const TGPoint& point : points)
                DrawCornerHndl(env, point);
        });
        mLoop.NewTGMouse(pointer);
        return Typing::none;
    });
    if (ending != Ending::pointed)
        return {};
    const auto chosen = std::ranges::find_if(points, [&](const TGPoint& point) {
        // Dividing by the zoom keeps the reach constant on screen: at a zoom of 2, the size is
        // 1.5. Where squares overlap, the first point in the list wins.
        return SetSquareRect(point, kPixels / mDB->Zoom()).Contains(pointer);
    });
    return chosen == points.end() ? std::nullopt : std::optional<size_t>(chosen - points.begin());
}
