/*
 * Implements the print job of a drawing on top of the paper and settings held by the base class,
 * and draws crop marks. Scale, orientation and job name are not kept here but read from and
 * written to those two objects. They exist only once a session has begun, so the constructor opens
 * one before it sets its defaults. Failed calls are logged and the job goes on.
 */
#include "Tessagramdb/Drawing/LTGPrintSpec.h"

#include "QuorCommon/TGLog.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"

using namespace PM;

namespace {

constexpr double kMarkLength = 36;           ///< in points
constexpr double kMarkGap = kMarkLength / 4; ///< keeps the marks away from the drawing

void Check(Status status)
{
    if (status != kNoError)
        TGLogError("error: %d", status);
}

} // namespace

StPrintSessionIfNotInSession::StPrintSessionIfNotInSession(LPrintSpec& spec)
{
    // The optional stays empty if a session is open, so only a session begun here is ended with
    // the block.
    if (!spec.IsInSession())
        mSession.emplace(spec);
}

LTGPrintSpec::LTGPrintSpec()
{
    const StPrintSessionIfNotInSession session(*this); // sets the paper of the user's printer
    SetScale(1);
    SetOrientation(Platform::PageFormat::Orientation::Landscape);
}

double LTGPrintSpec::Scale() const
{
    double percent = 100;
    Check(PMGetScale(GetPageFormat(), percent));
    // The page format counts in percent: a scale of 0.5 is stored as 50.
    return percent / 100;
}

void LTGPrintSpec::SetScale(double scale)
{
    Check(PMSetScale(GetPageFormat(), scale * 100));
}

Platform::PageFormat::Orientation LTGPrintSpec::Orientation() const
{
    return GetPageFormat() ? GetPageFormat()->orientation : Platform::PageFormat::Orientation::Portrait;
}

void LTGPrintSpec::SetOrientation(Platform::PageFormat::Orientation orientation)
{
    Check(PMSetOrientation(GetPageFormat(), quint16(orientation)));
}

void LTGPrintSpec::SetJobName(const QString& name)
{
    Check(PMPrintSettingsSetJobName(GetPrintSettings(), name));
}

TGRect LTGPrintSpec::PaperRectTG() const
{
    QRectF rect;
    Check(PMGetAdjustedPaperRect(GetPageFormat(), rect));
    return rect;
}

TGPoint LTGPrintSpec::Margin() const
{
    return mCropMarks ? TGPoint(kMarkLength, kMarkLength) * PrintScale() : TGPoint();
}

void LTGPrintSpec::FocusPage(TGStrokeworks* env) const
{
    env->SetClip(PageRect());
}

void LTGPrintSpec::FocusImageArea(TGStrokeworks* env) const
{
    if (!Margin().Null())
        FocusPage(env);
}

void PrintCropMarks(TGStrokeworks* env, TGPtr<TGDB> db, double scale)
{
    const TGRect sheet = db->DrawingRect();
    std::vector<TGPoint> marks;
    for (const double h : {sheet.left, sheet.right}) {
        for (const double v : {sheet.top, sheet.bottom}) {
            const double outH = h == sheet.left ? -1 : 1, outV = v == sheet.top ? -1 : 1;
            // Dividing by the scale cancels the scaling on paper. At 0.5 the marks run from 18 to
            // 90 outside the corner, which prints as 9 to 45 points.
            const double from = kMarkGap / scale, to = from + kMarkLength / scale;
            marks.insert(marks.end(), {{h + outH * from, v}, {h + outH * to, v}});
            marks.insert(marks.end(), {{h, v + outV * from}, {h, v + outV * to}});
        }
    }
    env->StrokeLineSegments(marks);
}
