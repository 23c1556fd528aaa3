/*
 * Measures an angle by dragging, either between two rays or around an existing ellipse, and draws
 * a protractor with a balloon for it. Both ToolDraw methods keep their state in one MeasuredAngle,
 * which ShowAndEdit draws, updates from the mouse and lets the user overwrite by typing. Finish
 * then either keeps that state in `measured` or, after typing, adds a point at the typed angle.
 */
#include "TessagramPro/Tools/Measuring/ProtractorDraw.h"

#include "BMUtilities/SystemExtensions.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Tools/Arcs/ArcSetter.h"
#include "TessagramPro/Tools/Measuring/MeasureDraw.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/DB/TGDB.h"

using T = TGObjectType;

namespace {

void DrawBalloon(TGPtr<TGDB> db, TGStrokeworks* env, const MeasuredAngle& measured)
{
    TipsSpec tip(OpeningToString(measured.angle, db->EffectiveUnits()), measured.pointer, kGrayTips);
    // Puts the balloon on the side of the pointer that faces away from the centre, so that it
    // covers less of the protractor.
    tip.SetShowOnRight(measured.pointer.h > measured.centre.h);
    double width = 0;
    tip.DrawRoundedTipsOld(env, width);
}

void SetUpOpening(FernEdit& edit)
{
    edit.SetUpAngle(GetTessagramProLocalizedCStr255(u"Edit - Angle"_qs), FernAngle::opening);
}

TGPoint OnEllipse(const TGObject& ellipse, double angle)
{
    TGPoint point;
    CalcEllipticalPt(ellipse, angle, ellipse.UnRtRect().Width() / 2, true, point);
    return point;
}

void DrawEllipseTicks(TGPtr<TGDB> db, TGStrokeworks* env, const MeasuredAngle& measured)
{
    double longTick = 0, shortTick = 0;
    CalcProtractorTickLengths(env->Zoom(), longTick, shortTick);
    TGObject band(T::rtArc);
    // The sweep is the negated angle, the same relation that ProtractorDraw::ToolDraw uses when it
    // reads an arc. The band is built in the unrotated rectangle and then turned with the ellipse.
    SetArcSangArcAngRectR(90, -measured.angle, measured.shape.UnRtRect(), band);
    SetRotAngle(GetRotAngle(measured.shape), band);
    DrawProtractorBackground(env, band, longTick);
    for (const double axis : {0, 90})
        DrawScreenGuideLine(db, env, OnEllipse(measured.shape, axis), OnEllipse(measured.shape, axis + 180));

    const StGraphicsState state(env);
    // The mark at 0 is drawn even for a negative angle. An angle of 23.5 gives marks from 0 to 23,
    // with long ones at 0, 10 and 20.
    for (int degree = 0; degree == 0 || degree <= measured.angle; ++degree) {
        const TGPoint point = OnEllipse(measured.shape, degree);
        // Measured from the centre, so the tick starts on the outline and sticks out by its own
        // length. Its direction is taken from the point, since on a flattened ellipse it can
        // differ from `degree`.
        const double length = LineLength(measured.centre, point) + (degree % 10 == 0 ? longTick : shortTick);
        DrawTickMark(env, point, RadialPt(measured.centre, GetAngle(measured.centre, point), length), 1);
    }
}

} // namespace

void DrawMeasuredAngle(TGPtr<TGDB> db, TGStrokeworks* env, const MeasuredAngle& measured)
{
    DrawScreenGuideLine(db, env, measured.centre, measured.pointer);
    if (measured.onEllipse) {
        DrawEllipseTicks(db, env, measured);
    } else {
        DrawScreenGuideLine(db, env, measured.centre, measured.firstRay);
        DrawProtractor(env, measured.centre, measured.firstRay, measured.pointer, measured.shape);
    }
    DrawBalloon(db, env, measured);
}

ProtractorDraw::Typing ProtractorDraw::ShowAndEdit(MeasuredAngle& angle, FernEdit& edit,
                                                   const std::function<void()>& follow)
{
    mLoop.Scroll();
    Platform::SetCursor(Fernworks::smallPlusCsr());
    // Draws the state that the previous call left, before `follow` reads the mouse. The callers
    // must therefore fill in `angle` before the first call.
    mBuffer.Show([&](TGStrokeworks* env) { DrawMeasuredAngle(mDB, env, angle); });
    ShowAngleOnly(edit, angle.angle);
    follow();
    // Comes after `follow`, which would otherwise replace the typed angle with the one under the
    // mouse. Typing changes the angle but not the pointer.
    return TypeOnTab([&] { return edit.EditAngle(angle.angle); });
}

void ProtractorDraw::Finish(const MeasuredAngle& angle, Ending ending, TGPoint typedPoint)
{
    mWorking = false;
    // An angle that wasn't typed leaves the drawing and its undo steps untouched.
    if (ending != Ending::typed) {
        measured = angle;
        return;
    }
    mDB->UnselectAll();
    mDB->SetUndo();
    PlaceMeasuredPoint(mDB, typedPoint);
}

bool ProtractorDraw::ToolDraw(TGPoint click)
{
    FernEdit edit(mDB);
    MeasuredAngle angle;
    bool shift = false;
    const Ending ray = TrackRay(click, edit, angle.centre, angle.firstRay, shift);
    if (!IsMeant(ray, angle.centre, angle.firstRay))
        return false;
    SetUpOpening(edit);
    // The first frame is drawn before the mouse is read, so the opening starts closed, with both
    // rays together.
    angle.pointer = angle.firstRay;
    angle.shape = TGObject(T::arc);
    ArcSetter setter(angle.centre, angle.firstRay, angle.pointer, angle.shape);
    const Ending ending = TrackNextPoint([&] {
        return ShowAndEdit(angle, edit, [&] {
            mLoop.NewTGMouseS(shift, angle.pointer);
            if (shift && mDB)
                mDB->Restrict(angle.centre, angle.pointer);
            setter.SetTheArc(angle.pointer, angle.shape);
            angle.angle = GetArcAngle(angle.shape) == 0 ? 0 : -GetArcAngle(angle.shape); // never −0
        });
    });
    if (ending == Ending::cancelled)
        return false;
    // A typed angle doesn't move the pointer, so the point is worked out here: a first ray at 30
    // and a typed 45 give direction 75, at the pointer's distance from the centre. Finish ignores
    // the point if nothing was typed.
    const double direction = GetAngle(angle.centre, angle.firstRay) + angle.angle;
    Finish(angle, ending, RadialPt(angle.centre, direction, LineLength(angle.centre, angle.pointer)));
    return true;
}

bool EllipseProtractorDraw::ToolDraw(TGPoint click)
{
    PickInfoRec pick(mDB);
    const TGPoint where = mDB->UnsnappedPt();
    // Looks for an elliptic object first. The second pick just chooses the sound: a beep if
    // something else is there, and the missed-pick sound if nothing is.
    if (!pick.PickAllObjDeep(where, IsElliptic)) {
        pick.PickAllObjDeep(where) ? BMU::TGSysBeep() : PlayMissedPickSnd();
        return false;
    }
    // Holds a copy of the picked object, so `measured` can outlast the pick.
    MeasuredAngle angle{.pointer = click, .shape = pick.TheObjS()->Copy(), .onEllipse = true};
    angle.centre = angle.shape.UnRtRect().MidPt();
    FernEdit edit(mDB);
    SetUpOpening(edit);
    // Both phases do the same, so the user can drag or click to the end.
    const Ending ending = TrackTwoPhases(click, click, angle.pointer, [&](Phase) {
        return ShowAndEdit(angle, edit, [&] {
            mLoop.NewTGMouse(angle.pointer);
            angle.angle = GetEllipticalAngle(angle.pointer, angle.shape);
        });
    });
    if (!IsMeant(ending, click, angle.pointer))
        return false;
    TGPoint typedPoint;
    // Uses the pointer's distance from the centre, so the typed point needn't lie on the outline.
    CalcEllipticalPt(angle.shape, angle.angle, LineLength(angle.centre, angle.pointer), false, typedPoint);
    Finish(angle, ending, typedPoint);
    return true;
}
