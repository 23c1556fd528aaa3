#include "TessagramProTools/Scale/ScaleDraw.h"

#include "Platform/Clock.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

using Objects = std::vector<TGObjectSpec>;

/// So many can be scaled and drawn before the pointer moves again.
constexpr size_t kMostShown = 1000;

Objects ScalableObjects(TGPtr<TGDB> db, const auto& isMeant)
{
    Objects found;
    for (TGObjectIterator objects(db, false, AllVisUnlockedNonRefObjs, RequestedLayers); objects.Next();) {
        if (isMeant(objects.Spec()))
            found.push_back(objects.Spec());
    }
    return found;
}

Objects BuildScaleInfoList(TGPtr<TGDB> db, TGPoint a, TGPoint b)
{
    return ScalableObjects(db, [a, b, span = TGRect(a, b)](const TGObjectSpec& object) {
        return NaiveSectCDRect(object->Bounds(), span) && LineCrossesObj(a, b, *object);
    });
}

void ShowLiveList(TGPtr<TGDB> db, TGStrokeworks* env, const Objects& objects, const ScaleJob& job)
{
    Objects shown;
    for (size_t index = 0; index < objects.size(); index += 1 + objects.size() / (kMostShown + 1))
        shown.push_back(objects[index]);
    Draw(db, env, shown, kHiliteFillDraw, true);
    for (const TGObjectSpec& object : shown)
        DrawScaled(db, env, *object, job);
}

/// False when the job would leave all as it is; with a beep when its factor cannot be used.
bool WouldChange(const ScaleJob& job)
{
    if (!job.IsUsable())
        BMU::TGSysBeep();
    return job.IsUsable() && job.Factor() != 1;
}

bool ScaleAll(TGPtr<TGDB> db, const Objects& objects, const ScaleJob& job)
{
    if (objects.empty() || !WouldChange(job))
        return false;
    ChangeObjects(db, objects, [&](TGObject& object, size_t) { job.ScaleAnObject(object); });
    job.Factor() >= 1 ? PlayUpCountSnd() : PlayDownCountSnd();
    return true;
}

/// Scales what lies wholly in a marquee.
class DrawRectScaleInside : public RectSelectDraw
{
public:
    DrawRectScaleInside(TGPtr<TGDB> db, const aScaleToolSet& settings)
        : RectSelectDraw(db), mSettings(settings)
    {
    }

private:
    ScaleJob Job() const { return {mSettings, OptionKeyIsDown()}; }
    Objects Inside() const
    {
        return ScalableObjects(mDB,
                               [this](const TGObjectSpec& object) { return AnyObjIsIn(ourObject, object); });
    }
    void DrawOurObject() override
    {
        mBuffer.Show([this](TGStrokeworks* env) {
            DrawObj(mDB, env, ourObject, kGuidelineDraw);
            ShowLiveList(mDB, env, Inside(), Job());
        });
    }
    void PlaceOurObject(bool) override
    {
        const Objects objects = Inside();
        if (objects.empty())
            PlayMissedPickSnd();
        mWorking = !ScaleAll(mDB, objects, Job());
    }

    const aScaleToolSet mSettings;
};

} // namespace

void DrawScaled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, const ScaleJob& job)
{
    if (!job.IsUsable())
        return;
    TGObject ghost = object.Copy();
    job.ScaleAnObject(ghost);
    DrawObj(db, env, ghost, kStrongFrameDraw);
}

bool ScaleDraw::ToolDraw(TGPoint click)
{
    if (TGObjectSpec object; PickUnlockedObjS(mDB, click, object)) {
        mWorking = !ScaleClickedObject(object);
    } else if (ClickedNearSomething(mDB, click)) {
        PlayMissedPickSnd();
        mWorking = false;
    } else if (Pauses(click)) {
        mDB->UnselectAll();
        mWorking = !(mSettings.FingerScaleByLine ? DoStrikerScaleTool(click)
                                                 : DrawRectScaleInside(mDB, mSettings).ToolDraw(click));
    }
    return !mWorking;
}

bool ScaleDraw::ScaleClickedObject(const TGObjectSpec& object)
{
    const ScaleJob job(mSettings, OptionKeyIsDown());
    if (!WouldChange(job))
        return false;
    PlayPickSound();
    mDB->UnselectAll();
    return ChangeObjects(mDB, {object}, [&](TGObject& scaled, size_t) {
        job.ScaleAnObject(scaled);
        scaled.Select();
    });
}

/// Whether button and pointer rest for longer than a quick click takes.
bool ScaleDraw::Pauses(TGPoint click)
{
    constexpr double kPause = 7.0 / 60;
    TGPoint pointer = click;
    while (!mLoop.MouseUp() && SimilarOnScreen(mDB, click, pointer)) {
        mLoop.NewTGMouseQuick(pointer);
        if (mLoop.Escaped())
            return false;
        if (Platform::Time() >= mPressTime + kPause)
            return true;
    }
    return false;
}

bool ScaleDraw::DoStrikerScaleTool(TGPoint start)
{
    TGPoint end = start;
    bool inverse = OptionKeyIsDown(), shift = false;
    mDB->SetLastClick(start);
    const Ending ending = TrackTwoPhases(start, start, end, [&](Phase) {
        mLoop.Scroll();
        Platform::SetCursor(Fernworks::smear());
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawScreenGuideLine(mDB, env, start, end);
            ShowLiveList(mDB, env, BuildScaleInfoList(mDB, start, end), {mSettings, inverse});
        });
        ShowLocationPt(mDB, end);
        mLoop.NewTGMouseOSNoToggle(inverse, shift, end);
        if (shift && mDB)
            mDB->Restrict(start, end);
        return Typing::none;
    });
    return IsMeant(ending, start, end) &&
           ScaleAll(mDB, BuildScaleInfoList(mDB, start, end), {mSettings, inverse});
}
