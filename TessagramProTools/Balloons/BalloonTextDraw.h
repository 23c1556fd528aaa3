#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "TessagramProTools/Balloons/BalloonTextJob.h"

class FernEdit;

// The balloon tool as a procedural one. Beyond what the palette's tool does, Tab lets the user type the texts
// of this one balloon, Option gives the leader bends, and the favourites stand in a dock.

/// What the two ways of placing share.
class BaseBalloonDraw : public BaseTool
{
public:
    /// The setup's numbers count on, unless the user types the texts. Nothing else of it changes.
    BaseBalloonDraw(TGPtr<TGDB> db, BalloonRec& setup) : BaseTool(db), mSetup(setup) {}

protected:
    void SetUpEditWindow(FernEdit& edit) const;
    void ShowBallInfo(FernEdit& edit) const;
    /// Reads the pointer into mCurrent, and lets the user type into the job's setup.
    Typing TakeInput(FernEdit& edit, TGPoint anchor, BalloonRec& typed);
    void PlaceOurObject(const TGObject& balloon, bool wasTyped);

    BalloonRec& mSetup;
    TGPoint mStart, mCurrent;
    bool mUnselected = false;
    bool mOptionHeld = false;

private:
    bool EditBallInfo(FernEdit& edit, BalloonRec& typed) const;
};

class BalloonTextDraw : public BaseBalloonDraw
{
public:
    using BaseBalloonDraw::BaseBalloonDraw;
    bool ToolDraw(TGPoint click) override;

private:
    Typing Step(BalloonTextJob& job, FernEdit& edit);
    /// From click to click, for as long as Option is held.
    Ending AddBends(BalloonTextJob& job, FernEdit& edit);

    TGPoint mLastBend;
};

class BalloonTextOnlyDraw : public BaseBalloonDraw
{
public:
    using BaseBalloonDraw::BaseBalloonDraw;
    bool ToolDraw(TGPoint click) override;
};

/// With Option and Shift a leader group of an older drawing becomes a balloon.
bool PlaceBalloonText(TGPtr<TGDB> db, TGPoint click);
/// Reads the favourites anew.
void BalloonTextDialog(TGPtr<TGDB> db);

extern const ToolProcedures kBalloonTextTool;
