/*
 * Runs the event loop that a point-transforming tool enters once its area is closed.
 * MarchingAntsLoop gathers the points, calls Began, then repeats Pass, which redraws the ants,
 * reads the mouse and hands a press, a Tab or a typed key to a handler until one returns
 * Next::done. A Shift drag changes the area through SelectMoreVertices, and other presses go to
 * the subclass in Pressed. Place is the step that applies the transformation and clears mWorking,
 * the flag from which the loop and KeepFinishedWork take their results.
 */
#include "TessagramPro/Tools/TransformPoints/PointTransform.h"

#include "Platform/Clock.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/KeptShapes.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FormPane.h"

#include <algorithm>
#include <bit>

namespace {

constexpr double kAntsPeriod = 0.2; // seconds
constexpr double kAntsMargin = 3;   // pixels
/// If the pointer is this close, the stars are hidden to show snap marks.
constexpr double kStarsMargin = kAntsMargin + 8;
/// Makes the press of a gesture so old that no click counts as a quick one.
constexpr double kLongAgo = 50;

/// Returns diagonal stripes that move by one pixel in each phase.
Pattern FernGetIndPattern(int phase)
{
    // Each row is the one above rotated left by one bit, which makes the stripes diagonal. A
    // higher phase rotates right instead: row 0 is 11110000 in phase 0 and 01111000 in phase 1.
    // std::rotl accepts the negative counts that arise when phase exceeds row.
    Pattern rows;
    for (int row = 0; row < 8; ++row)
        rows[row] = std::rotl(std::uint8_t(0xF0), row - phase);
    return rows;
}

} // namespace

TGObject MarqueeBetween(TGPoint a, TGPoint b)
{
    TGObject marquee(TGObjectType::rect);
    Pts2DataRect(a, b, marquee);
    return marquee;
}

PointTransform::PointTransform(TGPtr<TGDB> db, const TGObject& area, bool selectedOnly)
    : BaseTool(db), aStretchRec(db, area, selectedOnly)
{
}

// The loop

bool PointTransform::MarchingAntsLoop()
{
    // The button may still be held from closing the area.
    while (!mLoop.MouseUp() && mLoop.MouseDown())
        mLoop.NewTGMouse(mPointer);
    if (mLoop.Escaped())
        return true;
    // Without points the loop ends before Began, so subclasses can rely on having some there.
    if (!Gather()) {
        SayUntilNextPress(StretchSelObjs() ? u"There is nothing selected inside"_qs : kNothingEnclosed);
        SayWhatStays();
        return true;
    }
    SetStepsDone(1);
    SayInStrip(WhatIsCut()); // while the user can still add points
    mLoop.GetTGMouse(mPointer);
    mUnsnapped = mLoop.LastUnsnappedPt();
    // Began may already return Next::done, and then no pass runs.
    for (Next next = Began(); next == Next::goOn;)
        next = Pass();
    return mWorking;
}

PointTransform::Next PointTransform::Pass()
{
    TickleGhostCursor();
    // The exchange clears the flag, so a press or key forces one redraw, and later passes draw
    // only when UpdateMarchingAnts finds a change.
    UpdateMarchingAnts(std::exchange(mPictureIsStale, false));

    // A press is the change from up to down within one pass. Without the earlier state, a button
    // that stays down would be handled again in each pass.
    const bool wasUp = mLoop.MouseUp();
    const TGPoint before = mPointer;
    mLoop.NewTGMouseQuick(mPointer);
    if (mLoop.Escaped())
        return Next::done;
    mUnsnapped = mLoop.LastUnsnappedPt();
    mLoop.Scroll();
    if (mPointer != before)
        ShowPointerInfo();

    Next next = Next::goOn;
    if (mLoop.TabForEditWindow()) {
        next = Tabbed();
    } else if (wasUp && !mLoop.MouseUp()) {
        next = HandlePress();
        SetStepsDone(1); // if the loop continues, it waits for a press again
        if (next == Next::goOn && IsSelecting())
            SayInStrip(WhatIsCut());
        // The gesture has drawn its own feedback, so the ants must be drawn again in the next
        // pass, even if nothing else changed.
        mPictureIsStale = true;
    } else if (Platform::Event key; mLoop.UserTypedChar(key)) {
        next = KeyTyped(key);
        mPictureIsStale = true;
        mLoop.HandleZoom();
        mLoop.ResetTypedChar();
    }

    // Only a key ends the loop here, not a release of the button.
    bool byKey = false;
    // If a handler is done, MouseDown isn't asked at all, so Entered can't follow a gesture that
    // has ended the loop.
    if (next == Next::done || mLoop.MouseDown(byKey) || !byKey)
        return next;
    if (!mLoop.Escaped())
        Entered();
    return Next::done;
}

PointTransform::Next PointTransform::HandlePress()
{
    // The keys are read once, so releasing Shift during the drag doesn't turn an area change into
    // a gesture.
    const ModKeys keys = GetModKeys();
    mPressTime = mLoop.LastEventTime();
    if (IsSelecting() && (keys == kShiftOnly || keys == kShiftOption))
        return SelectMoreVertices(keys == kShiftOption) ? AreaChanged() : Next::done;
    // Only gestures get the older time. A Shift drag has returned above with the real time of its
    // press.
    mPressTime -= kLongAgo;
    if (IsSelecting() && !Gather()) // the user may have changed the drawing meanwhile
        return Next::done;
    return Pressed(keys == kOptionOnly);
}

void PointTransform::TickleGhostCursor() const
{
    // The tests mirror those in HandlePress, so the cursor announces what a press would do. Change
    // both together.
    const ModKeys keys = GetModKeys();
    if (IsSelecting() && keys == kShiftOnly)
        Platform::SetCursor(Fernworks::greenPlusCsr());
    else if (IsSelecting() && keys == kShiftOption)
        Platform::SetCursor(Fernworks::redPlusCsr());
    else
        Platform::SetCursor(GhostCursor(keys == kOptionOnly));
}

void PointTransform::ShowPointerInfo()
{
    ShowLocationPt(mDB, mPointer);
}

PointTransform::Next PointTransform::Place()
{
    if (mLoop.Escaped())
        return Next::done;
    BuildStretchList();
    SayWhatStays(); // before objects move out of the area
    // If placing fails, mWorking stays true and the caller learns that nothing was placed, though
    // the loop ends either way.
    if (PlaceStretch())
        mWorking = false;
    return Next::done;
}

bool PointTransform::Type(FernEdit& edit, const std::function<void()>& take, const std::function<bool()>& run)
{
    // mStandsTyped is true from the first followed edit until `run` returns.
    // RotatePts::HasFinished accepts a rotation only in this span. After acceptance `take` runs
    // once more, so the final values count.
    edit.FollowNextEdit([&] {
        take();
        mStandsTyped = true;
    });
    const bool wasAccepted = run();
    mStandsTyped = false;
    if (wasAccepted)
        take();
    return wasAccepted;
}

bool PointTransform::KeepFinishedWork()
{
    if (!mWorking)
        return true;
    FinishTyping();
    // The result is false if HasFinished declines, if Place sees an Escape, or if PlaceStretch
    // fails.
    if (mDB && HasFinished())
        Place();
    return !mWorking;
}

void PointTransform::SayWhatStays()
{
    QStringList remarks{HowManyStay(LockedObjects(), u"locked object"_qs),
                        LeavesRunningNumbers() ? kRunningNumbersStay : QString(),
                        LosesMeasures() ? kMeasureIsLost : QString(),
                        LeavesBricks() ? kBricksStay : QString(),
                        WhatIsCut(),
                        LayersThatStay()};
    if (BendsShapes()) {
        std::vector<TGObjectSpec> objects;
        std::ranges::transform(StretchList(), std::back_inserter(objects), &aStretchObject::object);
        remarks += WhatKeepsItsShape(objects, [this](const TGObject& member) { return ObjectIsIn(member); });
    }
    SayEachUntilNextPress(remarks);
}

// The area

bool PointTransform::Gather()
{
    mSingleGhosts.reset();
    // The answer is taken before the list is purged. False makes the callers end the loop.
    const bool hasPoints = HasPointsToStretch();
    PurgePointList();
    return hasPoints;
}

bool PointTransform::SelectMoreVertices(bool remove)
{
    const SnapSetter noSnaps(false, false);
    const TGPoint start = mUnsnapped;
    TGPoint end = start;
    const Ending ending = TrackTwoPhases(start, start, end, [&](Phase) {
        mLoop.Scroll();
        const TGObject marquee = MarqueeBetween(start, end);
        // The marquee is added only for the count and dropped again before drawing. The point list
        // then shows the preview, while the area stays as it was in case the drag is cancelled.
        AppendSelectionObj(remove, marquee);
        HasPointsToStretch();
        DropLastSelectionObj();
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawObj(mDB, env, marquee, kGuidelineDraw);
            DrawPtList(env);
        });
        mLoop.NewTGMouse(end);
        return Typing::none;
    });
    if (ending == Ending::pointed && start != end)
        AppendSelectionObj(remove, MarqueeBetween(start, end));
    // Gather is needed even if no marquee was added, because the last preview has left its own
    // points in the list. After Escape it is skipped, and false ends the loop.
    return !mLoop.Escaped() && Gather();
}

// The ants

TGRect PointTransform::BoxWithMargin(double pixels) const
{
    TGRect box = PointsBox();
    // Dividing by the zoom keeps the margin constant on screen: 3 pixels at zoom 2 are 1.5 units
    // in the drawing.
    box.Outset(pixels / mDB->Zoom());
    return box;
}

void PointTransform::UpdateMarchingAnts(bool atOnce)
{
    // The stars disappear while the unsnapped pointer is inside the box enlarged by 3 + 8 = 11
    // pixels.
    const bool showsPoints = !BoxWithMargin(kStarsMargin).Contains(mUnsnapped);
    const bool starsChange = std::exchange(mShowsPoints, showsPoints) != showsPoints;
    const bool viewChanges = std::exchange(mViewRect, mDB->ViewRect()) != mDB->ViewRect();
    const bool antsStep = Platform::Time() >= mLastAntsStep + kAntsPeriod;
    if (antsStep) {
        // Eight steps of 0.2 seconds bring the pattern back to its start after 1.6 seconds.
        mLastAntsStep = Platform::Time();
        mAntsPhase = (mAntsPhase + 1) % 8;
    }
    // Once a transformation has started, only a forced redraw or a changed view gets through, so
    // the ants stand still.
    if (atOnce || viewChanges || (IsSelecting() && (antsStep || starsChange)))
        mBuffer.Show([this](TGStrokeworks* env) { DrawAnts(env); });
}

void PointTransform::DrawAnts(TGStrokeworks* env)
{
    {
        // The inner block ends the saved state before the points are drawn, so they don't inherit
        // the striped pen.
        const StGraphicsState state(env);
        env->SetLineWidth(1 / env->Zoom());
        env->SetStrokePattern(FernGetIndPattern(mAntsPhase), Platform::Colors::Black,
                              Platform::Colors::White);
        env->StrokeRect(BoxWithMargin(kAntsMargin));
    }
    if (mShowsPoints)
        DrawPtList(env);
    UpdateMoreStuff(env);
}
