/*
 * Turns the current sweep into copies and into what the user reads about them. The series is
 * computed afresh from the sweep for each job and tip, so ghosts, tip and final copies agree. For
 * a complete circle, the duplicate tool replaces the plain angle by an angle coupled to a number;
 * otherwise it falls back on RadialDraw.
 */
#include "TessagramProTools/Radial/RadialDraw.h"

#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"

std::unique_ptr<BaseRotationJob> RadialDraw::MakeJob() const
{
    return std::make_unique<RadialJob>(mDB, Series(), mApex);
}

void RadialDraw::ShowOurTip(TGStrokeworks* env) const
{
    // While the sweep is too small for a copy, there is no tip at all.
    if (const RadialSeries series = Series(); series.count > 0)
        ShowNumberTimesAngleTipInfo(env, mApex, mCurPt, series.count, std::abs(series.step));
}

// The complete circle

void RadialDuplicateDraw::RoundOffAngle(double& angle) const
{
    if (mSettings.CompleteCircle)
        RoundOffCompleteCircleAngle(angle);
}

/// In a complete circle, the number includes the original.
void RadialDuplicateDraw::ShowOurTip(TGStrokeworks* env) const
{
    // A step of 90° leaves room for 3 copies, so the tip says 4.
    const short number = mSettings.CompleteCircle ? Series().count + 1 : mSettings.NbrDups;
    ShowNumberTimesAngleTipInfo(env, mApex, mCurPt, number, ShownAngle());
}

void RadialDuplicateDraw::SetUpOurObjInfo(FernCompleteCircleEdit& edit, const QString& title) const
{
    mSettings.CompleteCircle ? edit.SetUpAngleInt(title) : RadialDraw::SetUpOurObjInfo(edit, title);
}

void RadialDuplicateDraw::ShowAngleOrNbr(FernCompleteCircleEdit& edit, double angle) const
{
    if (!mSettings.CompleteCircle)
        return RadialDraw::ShowAngleOrNbr(edit, angle);
    // The angle must be rounded before the series is made, since the count depends on it. Both
    // fields then show a matching pair.
    RoundOffAngle(angle);
    const short number = RadialDuplicateSeries(angle, mSettings).count + 1;
    ShowLocRec(mDB, kShowAngle, kShowNumber, TurnToString(angle, edit.GetUnits()), MakeNStr(number));
    edit.ShowAngleInt(angle, number);
}

bool RadialDuplicateDraw::EditAngleOrNbr(FernCompleteCircleEdit& edit, double& angle) const
{
    if (!mSettings.CompleteCircle)
        return RadialDraw::EditAngleOrNbr(edit, angle);
    SayInStrip(
        u"The number includes the original. To fill only a part of the circle, turn off Complete circle "
        "in the options"_qs);
    return edit.EditAngleInt(angle);
}
