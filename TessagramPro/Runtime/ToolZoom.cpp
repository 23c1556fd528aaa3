/*
 * Calculates zoom factors and applies them to the window of a drawing. The commands choose a zoom
 * and mostly hand it to ZoomAboutPoint, which limits it and keeps a point in place. For the wheel,
 * ToolLoop::ZoomWithWheel gets a speed from CalcScrollSpeed, and that speed selects the ladder
 * from which DoZoomInOp or DoZoomOutOp reads the next zoom. The old view is saved before the
 * window changes, since DoPreviousViewCmd returns to it.
 */
#include "TessagramPro/Runtime/ToolZoom.h"

#include "TessagramPro/Runtime/LibraryVariables.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/External/TGToolWindow.h"

#include <vector>

namespace {

/// For a zoom up to `limit` (zooming in) or down to it (zooming out), the next zoom is fixed + factor × zoom.
struct Rung
{
    double limit;
    double fixed;
    // With 0, the step lands exactly on `fixed`, whatever the zoom was before.
    double factor = 0;
};
using Ladder = std::vector<Rung>;

constexpr double kNoLimit = std::numeric_limits<double>::infinity();

// clang-format off
const Ladder kLaddersIn[] = {
    {{4.0 / 11, 0, 1.2}, {0.4, 0.5}, {0.5, 0.625}, {0.625, 0.75}, {0.75, 1}, {1, 1.25}, {1.25, 1.5},
     {1.5, 1.75}, {1.75, 2}, {kNoLimit, 0, 1.05}},
    {{0.2, 0, 1.5}, {0.25, 0.5}, {0.5, 1}, {1, 1.5}, {1.5, 2}, {kNoLimit, 0, 1.2}},
    {{1.0 / 3, 0.5}, {0.5, 1}, {1, 2}, {kNoLimit, 0, 1.5}},
    {},
};
// Indexed by WheelSpeed, like the ladders above; the empty one for tooFast leaves the zoom
// unchanged. Limits must descend here and ascend above, since Step takes the first rung that fits.
// Slowly zooming out from 1 skips the limits down to 1.25 and gives 0.75.
const Ladder kLaddersOut[] = {
    {{2.475, 0, 1 / 1.05}, {2.25, 2}, {2, 1.75}, {1.75, 1.5}, {1.5, 1.25}, {1.25, 1}, {1, 0.75},
     {0.75, 0.625}, {0.625, 0.5}, {0.5, 0.4}, {0, 0, 1 / 1.2}},
    {{2.8125, 0, 1 / 1.2}, {2.25, 2}, {2, 1.5}, {1.5, 1}, {1, 0.5}, {0.5, 0.25}, {0, 0, 1 / 1.5}},
    {{3.3, 0, 1 / 1.5}, {2.2, 2}, {2, 1}, {1, 0.5}, {0, 0, 0.5}},
    {},
};
// clang-format on

template <typename Reaches>
double Step(const Ladder& ladder, double zoom, Reaches reaches)
{
    for (const Rung& rung : ladder) {
        if (reaches(zoom, rung.limit))
            return rung.fixed + rung.factor * zoom;
    }
    return zoom;
}

void ShowView(TGPtr<TGDB> db, const TGPoint& topLeft, double zoom)
{
    if (TGToolWindow* const window = TGToolWindow::Of(db)) {
        db->SavePreviousView();
        window->showView(topLeft, zoom);
    }
}

double Allowed(TGPtr<TGDB> db, double zoom)
{
    return std::min(std::max(zoom, db->MinZoom()), db->MaxZoom());
}

} // namespace

double CalcFitZoom(TGPtr<TGDB> db)
{
    const TGRect view = db->ViewRect();
    const TGPoint size = db->DrawingSize();
    // At zoom 1, a canvas 300 wide and 200 high and a drawing of 600 by 800 give min(200 / 800,
    // 300 / 600) = 0.25.
    const double fit = db->Zoom() * std::min(view.Height() / size.v, view.Width() / size.h);
    return size.h > 0 && size.v > 0 && std::isfinite(fit) ? fit : db->Zoom();
}

void SetNewView(TGPtr<TGDB> db, double zoom, const TGPoint& centre)
{
    zoom = Allowed(db, zoom);
    // Subtracts half of the canvas size at the new zoom. From zoom 1 to 2, a width of 400 gives
    // 400 × 1 / 2 / 2 = 100. The zoom must be limited before this.
    ShowView(db, centre - db->ViewRect().Size() * (db->Zoom() / zoom / 2), zoom);
}

bool MouseOverWindow(TGPtr<TGDB> db)
{
    return db->ViewRect().Contains(db->UnsnappedPt());
}

TGPoint GetZoomAboutPoint(TGPtr<TGDB> db)
{
    return MouseOverWindow(db) ? db->UnsnappedPt() : db->ViewRect().MidPt();
}

void ZoomAboutPoint(TGPtr<TGDB> db, double zoom)
{
    zoom = Allowed(db, zoom);
    TGToolWindow* const window = TGToolWindow::Of(db);
    // Compared after limiting, so zooming in further at the maximum does not overwrite the
    // previous view.
    if (!window || zoom == db->Zoom())
        return;
    db->SavePreviousView();
    window->zoomAbout(GetZoomAboutPoint(db), zoom);
}

void DoZoomInQuick(TGPtr<TGDB> db)
{
    ZoomAboutPoint(db, 2 * db->Zoom());
}

void DoFWZoomOut(TGPtr<TGDB> db)
{
    // Halves the zoom, but not below the fit: from 1, a fit of 0.7 gives 0.7 and a fit of 0.3
    // gives 0.5. The outer minimum keeps a fit of 3 from enlarging the view.
    ZoomAboutPoint(db, std::min(db->Zoom(), std::max(CalcFitZoom(db), db->Zoom() / 2)));
}

void DoNormalSizeQuick(TGPtr<TGDB> db)
{
    ZoomAboutPoint(db, 1);
}

void DoReduceToFit(TGPtr<TGDB> db)
{
    if (const double fit = CalcFitZoom(db); fit != db->Zoom())
        SetNewView(db, fit, db->DrawingSize() / 2);
}

void DoPreviousViewCmd(TGPtr<TGDB> db)
{
    // `previous` is a copy, taken before ShowView saves the current view.
    if (const ViewRec previous = db->GetPreviousView(); previous.Zoom() > 0)
        ShowView(db, previous.Origin(), previous.Zoom());
}

WheelSpeed CalcScrollSpeed(double secondsSinceLastStep)
{
    // In sixtieths of a second: 0.04 s are 2.4 ticks, which is brisk. A negative time counts as
    // slow.
    const double ticks = secondsSinceLastStep * 60;
    const WheelSpeed speed = ticks < 0 || ticks >= 3 ? WheelSpeed::slow
                             : ticks >= 2            ? WheelSpeed::brisk
                             : ticks >= 1            ? WheelSpeed::fast
                                                     : WheelSpeed::tooFast;
    gZoomSpeed = speed == WheelSpeed::tooFast ? 0 : short(speed) + 1;
    return speed;
}

double DoZoomInOp(double zoom, WheelSpeed speed, double maximum)
{
    // Slowly zooming in from 1 meets the rung with limit 1 and gives 1.25.
    return std::min(maximum, Step(kLaddersIn[size_t(speed)], zoom, std::less_equal()));
}

double DoZoomOutOp(double zoom, WheelSpeed speed, double minimum)
{
    // A zoom already below the minimum stays as it is: with 0.3 and a minimum of 0.5, the result
    // is 0.3, so turning the wheel to zoom out never enlarges the view.
    return std::max(std::min(minimum, zoom), Step(kLaddersOut[size_t(speed)], zoom, std::greater_equal()));
}
