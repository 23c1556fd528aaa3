/*
 * Runs the press of a tool that is described by a CatchRules: a hit goes to the click rule, a near
 * miss ends the press, and a pause on empty paper starts a gesture that catches many objects.
 * CatchMany chooses that gesture, which is the tool's own or one of the three classes here for a
 * line, a frame or a polygon. These classes find the objects again for each drawing and once more
 * at the end, then pass them to Act. Throughout, mWorking is the opposite of success: a rule that
 * returns true clears it.
 */
#include "TessagramPro/Tools/Strokes/CatchDraw.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Tools/Polygons/PolygonSelectDraw.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/Strokes/StrikerLine.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"

#include <algorithm>

namespace {

void Show(TGPtr<TGDB> db, TGStrokeworks* env, const CatchRules& rules, const CaughtObjects& objects,
          TGPoint pointer)
{
    // A tool's own feedback replaces the highlighting, so a show rule that still wants it must
    // call ShowCaught itself.
    if (rules.show)
        rules.show(env, objects, pointer);
    else
        ShowCaught(db, env, objects);
}

void SayWhatAClickDoes(const CatchRules& rules, const ToolLoop& loop)
{
    if (!rules.nextClick.isEmpty() && loop.MouseUp())
        SayInStrip(rules.nextClick);
}

/// Also calls `act` without objects, since the tool may know a better reason.
bool Act(const CatchRules& rules, const CaughtObjects& objects, const QString& whenNone)
{
    // The message goes out before the rule runs, so that one from the rule comes later and can
    // take its place.
    if (objects.empty())
        SayUntilNextPress(whenNone);
    return rules.act(objects);
}

class CatchLine : public StrikerLine
{
public:
    CatchLine(TGPtr<TGDB> db, const CatchRules& rules) : StrikerLine(db), mRules(rules) {}

private:
    void DrawOurLine(TGStrokeworks* env) override
    {
        SayWhatAClickDoes(mRules, mLoop);
        Show(mDB, env, mRules, Crossed(), mEnd);
    }
    bool LineAction() override { return Act(mRules, Crossed(), kNothingCrossed); }
    void SetOurCursor() override
    {
        if (mRules.cursor)
            Platform::SetCursor(mRules.cursor());
        else
            StrikerLine::SetOurCursor();
    }

    // Used for both the feedback and the action, so that what is marked is also what is handled.
    // Guide lines are appended after the objects and are not filtered by the which and layers
    // rules.
    CaughtObjects Crossed() const
    {
        CaughtObjects crossed = CrossedObjects(mDB, mStart, mEnd, mRules.which, mRules.layers);
        if (mRules.lineTakesGuides)
            std::ranges::copy(CrossedGuides(mDB, mStart, mEnd), std::back_inserter(crossed));
        return crossed;
    }

    // A reference to the rules in the CatchDraw that started this gesture. It stays valid because
    // ToolDraw of this class returns before CatchDraw does.
    const CatchRules& mRules;
};

class CatchRect : public RectSelectDraw
{
public:
    CatchRect(TGPtr<TGDB> db, const CatchRules& rules) : RectSelectDraw(db), mRules(rules) {}

private:
    void DrawOurObject() override
    {
        SayWhatAClickDoes(mRules, mLoop);
        mBuffer.Show([this](TGStrokeworks* env) {
            DrawObj(mDB, env, ourObject, kGuidelineDraw);
            Show(mDB, env, mRules, EnclosedObjects(mDB, ourObject, mRules.which, mRules.layers), secondPt);
        });
    }
    void PlaceOurObject(bool) override
    {
        mWorking =
            !Act(mRules, EnclosedObjects(mDB, ourObject, mRules.which, mRules.layers), kNothingEnclosed);
    }
    QCursor SetCurCursor() const override
    {
        return mRules.cursor ? mRules.cursor() : RectSelectDraw::SetCurCursor();
    }

    const CatchRules& mRules;
};

class CatchPolygon : public PolygonSelectDraw
{
public:
    CatchPolygon(TGPtr<TGDB> db, const CatchRules& rules) : PolygonSelectDraw(db), mRules(rules) {}

private:
    void PlaceOurObj() override
    {
        // A polygon with too few points encloses nothing useful, so the rule isn't called and
        // mWorking stays unchanged.
        if (mPolygon.PolygonRef().LastIndex() > 2)
            mWorking =
                !Act(mRules, EnclosedObjects(mDB, mPolygon, mRules.which, mRules.layers), kNothingEnclosed);
    }
    void SetCurCursor() override
    {
        // The base class goes first, since it would otherwise overwrite the tool's cursor. Both
        // cursors are replaced, so the tool's own one shows in either state.
        PolygonSelectDraw::SetCurCursor();
        if (mRules.cursor)
            mCursor = mAlternateCursor = mRules.cursor();
    }

    const CatchRules& mRules;
};

} // namespace

bool CatchDraw::ToolDraw(TGPoint click)
{
    // The order matters: a pause only counts if the press neither hit nor just missed an object.
    // If none of the three cases applies, mWorking keeps its value.
    if (TGObjectSpec object; mRules.pick(click, object)) {
        mWorking = !mRules.click(object);
    } else if (MissedPick(mDB, click)) {
        mWorking = false;
    } else if (PressPauses(click)) {
        mWorking = !CatchMany(click);
    }
    return !mWorking;
}

bool CatchDraw::CatchMany(TGPoint click)
{
    // The tool's own gesture comes before the Alt test, so such a tool must look at Alt itself.
    // Alt is read here, after the pause, and not when the button went down.
    if (mRules.pause)
        return mRules.pause(click);
    if (mRules.optionDrawsPolygon && OptionKeyIsDown())
        return CatchPolygon(mDB, mRules).ToolDraw(click);
    return mRules.byLine ? CatchLine(mDB, mRules).ToolDraw(click) : CatchRect(mDB, mRules).ToolDraw(click);
}

void AddCatchRow(FWDialog& dialog, bool& byLine)
{
    dialog.radio({"mClickPauseBtns", "Press and pause:"},
                 {{"Drag a frame around objects", false}, {"Drag a line across objects", true}}, byLine);
}
