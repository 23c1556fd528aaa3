/*
 * Tracks the mouse from the press until a balloon is placed or given up. PlaceBalloonText chooses
 * a tool by the modifier keys and the leader type. Both tools call TakeInput in a loop, which
 * updates the pointer and lets the user type into the setup of a job, and the job builds the
 * objects to show. PlaceOurObject then puts the finished object into the drawing and ends the
 * work, which is what makes ToolDraw return true. The conversion of old groups and the dock of
 * favorites don't use these loops.
 */
#include "TessagramProTools/Balloons/BalloonTextDraw.h"

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "TessagramProTools/Balloons/BalloonCount.h"
#include "TessagramProTools/Balloons/BalloonSetups.h"
#include "TessagramProTools/Balloons/BalloonThumbJob.h"
#include "TessagramProTools/Balloons/TGBalloonTextDelegate.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"

// Shared code

void BaseBalloonDraw::SetUpEditWindow(FernEdit& edit) const
{
    const QString title = GetTessagramProLocalizedCStr255(u"Edit - Text"_qs);
    // EditBallInfo makes the same choice between four and two strings, so the two must agree.
    mSetup.HasShape() ? edit.SetUpFourStrs(title) : edit.SetUpTwoStrs(title);
}

void BaseBalloonDraw::ShowBallInfo(FernEdit& edit) const
{
    ShowLocationPt(mDB, mCurrent);
    if (!QuickClick(mPressTime, CurrentSeconds()))
        edit.ShowFourStrs(mSetup.Line1(), mSetup.Line2(), mSetup.NoteStr1, mSetup.NoteStr2);
}

bool BaseBalloonDraw::EditBallInfo(FernEdit& edit, BalloonRec& typed) const
{
    // The two lines are edited as copies and only go back through TypeLine1 and TypeLine2 if the
    // editor returns true.
    QString first = typed.Line1(), second = typed.Line2();
    if (!(typed.HasShape() ? edit.EditFourStrs(first, second, typed.NoteStr1, typed.NoteStr2)
                           : edit.EditTwoStrs(first, second)))
        return false;
    typed.TypeLine1(first);
    typed.TypeLine2(second);
    return true;
}

BaseTool::Typing BaseBalloonDraw::TakeInput(FernEdit& edit, TGPoint anchor, BalloonRec& typed)
{
    ShowBallInfo(edit);
    bool shift;
    mLoop.NewTGMouseOSNoToggle(mOptionHeld, shift, mCurrent);
    // Escape is reported as Typing::none, so a caller has to ask mLoop.Escaped() itself before it
    // treats the result as a normal end.
    if (mLoop.Escaped())
        return Typing::none;
    // The anchor is the last bend or the start, so Shift constrains the current leg and not the
    // whole leader.
    if (shift)
        mDB->Restrict(anchor, mCurrent);
    HandleUnSelect(mDB, mStart, mCurrent, mPressTime, mUnselected);
    return TypeOnTab([&] { return EditBallInfo(edit, typed); });
}

void BaseBalloonDraw::PlaceOurObject(const TGObject& balloon, bool wasTyped)
{
    // The selection is cleared here unless that has already happened during the drag.
    if (!mUnselected)
        mDB->UnselectAll();
    mDB->SetUndo();
    SetTheObject(mDB, balloon);
    mWorking = false;
    if (wasTyped)
        return;
    // The texts are copied before the numbers advance, since NoteBalloon needs those of the
    // balloon just placed. Typed texts return earlier and leave the numbers as they are.
    const BaseBallText placed = mSetup.Txt();
    mSetup.AdvanceNumbers();
    NoteBalloon(mDB, placed);
}

// With a leader

bool BalloonTextDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mStart, mCurrent, mUnselected);
    // Until there is a bend, Shift constrains the pointer relative to the start.
    mLastBend = mStart;
    BalloonTextJob job(mDB, mSetup);
    job.InitBallStuff(mDB, mStart, true);
    FernEdit edit(mDB);
    SetUpEditWindow(edit);

    Ending ending = TrackTwoPhases(click, mStart, mCurrent, [&](Phase) { return Step(job, edit); });
    // A quick click places a balloon only if GoodClick accepts it. Otherwise the ending stays
    // quickClick, nothing is placed, and the function returns !mWorking.
    if (ending == Ending::quickClick && GoodClick(mDB, click, mPressTime, mLoop.LastEventTime()))
        ending = Ending::pointed;
    if (ending == Ending::pointed)
        ending = AddBends(job, edit);
    if (ending == Ending::pointed || ending == Ending::typed)
        PlaceOurObject(job.CreateObject(), ending == Ending::typed);
    return !mWorking;
}

BaseTool::Typing BalloonTextDraw::Step(BalloonTextJob& job, FernEdit& edit)
{
    mLoop.Scroll();
    // Nothing is drawn while the press may still be a quick click. With Option held, only the
    // leader is shown, as the next click may add a bend.
    if (!QuickClick(mPressTime, CurrentSeconds()))
        mBuffer.Show(
            [&](TGStrokeworks* env) { mOptionHeld ? job.FrameTheLeader(env) : job.DrawTheObjects(env); });
    const Typing typing = TakeInput(edit, mLastBend, job.Setup());
    // New texts can change the size of the shapes, so they are built again. Passing false keeps
    // the points of the leader.
    if (typing == Typing::accepted)
        job.InitBallStuff(mDB, mCurrent, false);
    job.Follow(mCurrent);
    return typing;
}

BaseTool::Ending BalloonTextDraw::AddBends(BalloonTextJob& job, FernEdit& edit)
{
    // Each pass fixes a bend at the pointer and then tracks the next leg. TakeInput refreshes
    // mOptionHeld during the leg, so releasing Option before its end makes it the last one.
    for (bool byKey = false; mOptionHeld && !byKey;) {
        job.AddToLeader(mLastBend = mCurrent);
        Typing typing = Typing::none;
        do {
            mLoop.CallZoomer();
            typing = Step(job, edit);
        } while (mLoop.MouseDown(byKey));
        if (mLoop.Escaped() || typing == Typing::cancelled)
            return Ending::cancelled;
        if (typing == Typing::accepted)
            return Ending::typed;
    }
    return Ending::pointed;
}

// Without a leader

bool BalloonTextOnlyDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mStart, mCurrent, mUnselected);
    BalloonOnlyTextJob job(mDB, mSetup);
    TGObject balloon;
    // The balloon is built once and then only moved while the button is down. It is built again at
    // the end, which brings in typed texts.
    job.CreateBallOnlyObj(mStart, balloon, false);
    FernEdit edit(mDB);
    SetUpEditWindow(edit);

    Typing typing = Typing::none;
    double releaseTime = mPressTime;
    do {
        mLoop.Scroll();
        if (!QuickClick(mPressTime, CurrentSeconds()))
            DrawObj(mDB, mBuffer, balloon, kNormalDraw);
        const TGPoint before = mCurrent;
        typing = TakeInput(edit, mStart, job.Setup());
        // Moves by the change of the pointer, including what Shift did to it: from (10, 10) to
        // (13, 8), the offset is (3, -2).
        balloon.Offset(mDB, mCurrent - before);
    } while (mLoop.MouseDown(releaseTime));

    if (mLoop.Escaped() || typing == Typing::cancelled)
        return false;
    if (typing == Typing::accepted || GoodClick(mDB, mCurrent, mPressTime, releaseTime)) {
        job.CreateBallOnlyObj(mCurrent, balloon, false);
        PlaceOurObject(balloon, typing == Typing::accepted);
    }
    return !mWorking;
}

// The procedures

namespace {

bool IsOldBalloon(const TGObject& object)
{
    // The conversion compares the last two points of the leader, so it needs at least two.
    return object.ObjectType() == TGObjectType::grp && object.SpecialGroupKind() == TGGroupType::leaderDim &&
           LeaderOf(object).WhatObjInSet(TGObjectType::poly, TGObjectType::smooth) &&
           LeaderOf(object).PolygonRef().size() >= 2;
}

/// Returns false if it has converted something.
bool ConvertOldBalloon(TGPtr<TGDB> db, TGPoint click)
{
    TGObjectSpec old;
    if (!PickOneObjS(db, click, old))
        return true;
    if (!IsOldBalloon(old) || !ToolMayChange(old)) {
        BMU::TGSysBeep();
        return true;
    }
    TGObject balloon;
    InitXTNLObj(XTNLObjectUUID::BallTextObjID, balloon);
    for (const TGObject& member : old->GroupList())
        if (!member.Deleted())
            AppendNonEmpty(member, balloon.GroupList());
    const std::vector<TGPoint> points = LeaderPoints(LeaderOf(old));
    // The last leg tells the side: if it runs from 40 to 60 horizontally, the balloon is on the
    // right. Up is fixed, and the shoulder is stored as horizontal.
    BallInfoRec(kHorizontalShoulder, points.back().h > points.end()[-2].h, true).StoreInfo(&balloon);

    db->UnselectAll();
    // Must come before the assignment below, which replaces the old group with the balloon.
    db->SetObjectUndo(old);
    old = balloon;
    SelectCheckInval(db, old);
    PlayPickSound();
    return false;
}

ToolDock::Row FavoriteButton(const BaseBalloon& favorite)
{
    // Both lambdas capture the favorite by value, so a button keeps working after the list of
    // favorites has been reloaded.
    return ToolDock::Painted(
        BalloonSetups::ButtonSize().h,
        [favorite](FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot) {
            env.DrawButtonBackground(hot, rect, transform);
            BalloonThumbJob(favorite).DrawThumb(env, false, transform ? transform->mapRect(rect) : rect);
        },
        [favorite](TGPtr<TGDB>) {
            gBalloon.Ball() = favorite;
            PlayClosePolySnd();
        });
}

std::unique_ptr<ToolDock> FavoritesDock()
{
    std::vector<ToolDock::Row> rows;
    // Without a list of favorites, the dock has only the gear.
    for (long index = 0; gTheBalloonSetup && index < gTheBalloonSetup->Count(); ++index)
        rows.push_back(FavoriteButton(gTheBalloonSetup->GetSetup(index)));
    rows.push_back(ToolDock::Gear());
    return std::make_unique<ToolDock>(rows);
}

} // namespace

bool PlaceBalloonText(TGPtr<TGDB> db, TGPoint click)
{
    switch (GetModKeys()) {
    case kNoModKeys:
    case kOptionOnly:
    case kCommandOnly:
        return gBalloon.LeaderType == kNoLeader ? BalloonTextOnlyDraw(db, gBalloon).ToolDraw(click)
                                                : BalloonTextDraw(db, gBalloon).ToolDraw(click);
    case kShiftOnly:
    case kShiftCommand:
        return FallOutOnShiftClick();
    case kShiftOption:
        return ConvertOldBalloon(db, click);
    default:
        return false;
    }
}

void BalloonTextDialog(TGPtr<TGDB>)
{
    ShutDownFavoriteBalloons();
    SetUpFavoriteBalloons();
}

const ToolProcedures kBalloonTextTool{.draw = PlaceBalloonText,
                                      .activate = ActivateBallTextTool,
                                      .options = BalloonTextDialog,
                                      .cursor = SetDrawOrConvertCursor,
                                      .dock = FavoritesDock};
