/*
 * Draws a spiral in two phases: the first sets the centre and the outer point, and the second
 * winds the spiral as the pointer circles the centre. Both phases show the current state before
 * they read the pointer, and let the user type values instead. The turns are kept as one signed
 * angle in degrees, which can exceed 360.
 */
#include "TessagramPro/Tools/Freehand/SpiralDraw.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"

bool SpiralDraw::ToolDraw(TGPoint click)
{
    // Show already draws from both points before the pointer is first read.
    mCentre = mOuter = click;
    FernTwoPtEdit edit(mDB);
    edit.SetUpTwoPtsDXDY(u"Edit - Spiral"_qs);
    const Ending outer = TrackTwoPhases(click, mCentre, mOuter, [&](Phase) {
        bool shift = false;
        mLoop.Scroll();
        Show();
        ShowTwoPtsDXDY(mPressTime, edit, mCentre, mOuter);
        mLoop.NewTGMouseS(shift, mOuter);
        if (mLoop.Escaped())
            return Typing::none;
        if (shift)
            mDB->Restrict(mCentre, mOuter);
        return TypeOnTab([&] { return EditTwoLinePoints(edit, mCentre, mOuter, false, mOuter); });
    });
    if (!IsMeant(outer, mCentre, mOuter))
        return false;

    edit.SetUpOneReal(u"Edit - Spiral"_qs, u"Turns:"_qs);
    TGPoint pointer = mOuter;
    const Ending turned = TrackNextPoint([&] {
        mLoop.Scroll();
        Show();
        edit.ShowOneReal(std::abs(mTotalAngle) / 360);
        mLoop.NewTGMouse(pointer);
        if (mLoop.Escaped())
            return Typing::none;
        SetTotAng(mOuter, mCentre, pointer, mTotalAngle);
        return TypeOnTab([&] { return TypeTurns(edit); });
    });
    // With another ending, nothing is placed and mWorking keeps its value.
    if (turned == Ending::pointed || turned == Ending::typed)
        mWorking = !PlaceOurSpiral();
    return !mWorking;
}

bool SpiralDraw::TypeTurns(FernEdit& edit)
{
    const double shown = std::abs(mTotalAngle) / 360;
    // After a refused number, the field starts again from the turns shown. The loop ends without a
    // change when EditOneReal returns false.
    for (double turns = shown; edit.EditOneReal(turns); turns = shown) {
        if (std::abs(turns) <= kMostTurns) {
            // With a total of -720, typing 3 gives -1080, and typing -3 gives 1080.
            mTotalAngle = std::copysign(360, mTotalAngle) * turns; // a negative number reverses the direction
            return true;
        }
        BMU::TGSysBeep();
        SayInStrip(u"At most %1 turns"_qs.arg(kMostTurns));
    }
    return false;
}

void SpiralDraw::Show()
{
    Platform::SetCursor(Fernworks::smallPlusCsr());
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawScreenGuideLine(mDB, env, mCentre, mOuter);
        DrawOurSpiral(env);
    });
}

void AskForTurnsAndInnerRadius(FWDialog& dialog, double& turns, double& innerRadius)
{
    dialog.Real({"mTurnsText", "Initial turns:"}, turns).Accepts([](double typed) {
        return typed >= 0 && typed <= kMostTurns;
    });
    dialog.GlobalLength({"mInnerText", "Inner radius:"}, innerRadius);
}

void SetTotAng(TGPoint outer, TGPoint centre, TGPoint pointer, double& total)
{
    // Close to the centre, a tiny movement would swing the angle widely, so the total stays
    // unchanged there.
    constexpr double kTooNear = 2;
    if (LineLength(centre, pointer) > kTooNear)
        total -=
            GetDeltaAngle(Zeroto360(GetAngle(centre, outer) - Zeroto360(total)), GetAngle(centre, pointer));
}

double SpiralRadius(double outer, double inner, bool logarithmic, double t)
{
    // Goes from `outer` at 0 to `inner` at 1. Halfway from 100 to 25, the logarithmic radius is 50
    // and the linear one 62.5. The logarithmic form divides by `outer`, which must not be 0.
    return logarithmic ? outer * std::pow(inner / outer, t) : std::lerp(outer, inner, t);
}
