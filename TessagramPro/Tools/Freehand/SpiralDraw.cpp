#include "TessagramPro/Tools/Freehand/SpiralDraw.h"

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"

bool SpiralDraw::ToolDraw(TGPoint click)
{
    mCentre = mOuter = click;
    const Ending outer = TrackTwoPhases(click, mCentre, mOuter, [this](Phase) {
        bool shift = false;
        Show();
        ShowLocationPt(mDB, mOuter);
        mLoop.NewTGMouseS(shift, mOuter);
        if (shift && !mLoop.Escaped())
            mDB->Restrict(mCentre, mOuter);
        return Typing::none;
    });
    if (!IsMeant(outer, mCentre, mOuter))
        return false;

    FernEdit edit(mDB);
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
        return TypeOnTab([&] {
            double turns = std::abs(mTotalAngle) / 360;
            const bool accepted = edit.EditOneReal(turns);
            mTotalAngle = std::copysign(360 * turns, mTotalAngle);
            return accepted;
        });
    });
    if (turned == Ending::pointed || turned == Ending::typed)
        mWorking = !PlaceOurSpiral();
    return !mWorking;
}

void SpiralDraw::Show()
{
    Platform::SetCursor(Fernworks::smallPlusCsr());
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawScreenGuideLine(mDB, env, mCentre, mOuter);
        DrawOurSpiral(env);
    });
}

void SetTotAng(TGPoint outer, TGPoint centre, TGPoint pointer, double& total)
{
    constexpr double kTooNear = 2;
    if (LineLength(centre, pointer) > kTooNear)
        total -=
            GetDeltaAngle(Zeroto360(GetAngle(centre, outer) - Zeroto360(total)), GetAngle(centre, pointer));
}

double SpiralRadius(double outer, double inner, bool logarithmic, double t)
{
    return logarithmic ? outer * std::pow(inner / outer, t) : std::lerp(outer, inner, t);
}
