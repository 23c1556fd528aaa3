#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "TessagramProTools/Balloons/BalloonTextJob.h"

class FernEdit;

// The balloon tool as a procedural tool. Unlike the palette's tool, it lets the user type the texts of a
// single balloon with Tab, adds bends to the leader with Alt, and shows the favorites in a dock.

/// Shared by balloons with and without a leader.
class BaseBalloonDraw : public BaseTool
{
public:
    /// Only changes the numbers in `setup`, which advance unless the user types the texts.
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
    /// Adds a bend with each click, as long as Alt is held.
    Ending AddBends(BalloonTextJob& job, FernEdit& edit);

    TGPoint mLastBend;
};

class BalloonTextOnlyDraw : public BaseBalloonDraw
{
public:
    using BaseBalloonDraw::BaseBalloonDraw;
    bool ToolDraw(TGPoint click) override;
};

/// Alt+Shift-click converts a leader group of an older drawing to a balloon.
bool PlaceBalloonText(TGPtr<TGDB> db, TGPoint click);
/// Reloads the favorites.
void BalloonTextDialog(TGPtr<TGDB> db);

extern const ToolProcedures kBalloonTextTool;
