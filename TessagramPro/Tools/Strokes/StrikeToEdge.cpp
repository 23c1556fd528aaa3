/*
 * Runs a gesture in two stages: a line across objects, then a click on the edge they should go to.
 * While the line is drawn, Strike is evaluated afresh for the feedback. LineAction then freezes
 * its result in mStruck and tracks the pointer with ChooseEdge until an edge is clicked. GoToEdge,
 * from the subclass, works on mStruck and mEdge.
 */
#include "TessagramPro/Tools/Strokes/StrikeToEdge.h"

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"

void StrikeToEdge::DrawOurLine(TGStrokeworks* env)
{
    Strike().HiliteTrimInfoList(mDB, env);
}

bool StrikeToEdge::LineAction()
{
    mStruck = Strike();
    if (mStruck.objects.empty()) {
        SayUntilNextPress(kNothingCrossed);
        PlayMissedPickSnd();
        return false;
    }
    // The search for the edge starts where the line ended, so the first guide line does not start
    // from an old point.
    mEdgePt = mEnd;
    const Ending ending = TrackNextPoint([this] {
        ChooseEdge();
        return Typing::none;
    });
    if (ending != Ending::pointed || !mHasEdge)
        return false;
    const bool changed = GoToEdge();
    if (!changed)
        PlayMissedPickSnd();
    return changed;
}

std::vector<aTrimObjRec> StrikeToEdge::StruckBesideEdge() const
{
    std::vector<aTrimObjRec> others = mStruck.objects;
    std::erase_if(others, [this](const aTrimObjRec& each) { return each.object == mEdge.TheObjS(); });
    return others;
}

void StrikeToEdge::ChooseEdge()
{
    mLoop.Scroll();
    Platform::SetCursor(Fernworks::targetCsr());
    mBuffer.Show([this](TGStrokeworks* env) {
        const TGLine struck = mStruck.CrossLine();
        DrawScreenGuideLine(mDB, env, struck.p1, struck.p2);
        // Links the pointer to the nearest point of the struck stretch.
        DrawScreenGuideLine(mDB, env, struck.NearestPt(mEdgePt), mEdgePt);
        mStruck.HiliteTrimInfoList(mDB, env);
        if (!mHasEdge)
            return;
        ShowCaught(mDB, env, {mEdge.TheObjS()});
        DrawResult(env);
    });
    ShowLocationPt(mDB, mEdgePt);
    mLoop.NewTGMouse(mEdgePt);
    // Picked after the drawing, so each redraw shows the edge found in the step before.
    mHasEdge = mDB && mEdge.PickAllObjOrGuideDeepNoBits(mEdgePt);
}
