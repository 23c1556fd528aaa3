/*
 * Lets the user choose a new view of a drawing by pointing, in one modal gesture. A drag gives the
 * zoom and the centre from its two ends, while a click takes them from a function supplied by the
 * caller, which is asked anew so that it reflects the keys held at that moment. One mouse loop
 * supplies position, button, time and Escape to the steps, so each of them starts where the one
 * before left the loop. The commands at the end differ mainly in that function and in whether a
 * second click has a meaning.
 */
#include "TessagramPro/Runtime/Zoomer.h"

#include "Platform/Clock.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolLoop.h"
#include "TessagramPro/Runtime/ToolZoom.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QApplication>
#include <QDeadlineTimer>

namespace {

constexpr Platform::Color kShade{0, 0, 0};
constexpr double kShadeAlpha = 0.076;
constexpr double kSmallestDrag = 20; // pixels

/// What a plain click would show, with the keys that are currently held.
struct Aim
{
    enum Centre { atPointer, ofView, ofDrawing };

    // Not used with ofDrawing: GoTo then leaves the zoom to DoReduceToFit.
    double zoom;
    Centre centre = atPointer;
};

/// Shades the area that would not be visible.
void FrameView(TGStrokeworks* env, const TGRect& view, const TGRect& inner, double zoom)
{
    const StGraphicsState saved(env);
    env->SetFillColor(kShade, kShadeAlpha);
    // The upper and lower bands take the full width and the side bands only the height of the
    // frame, so the corners are not covered twice. The shade is translucent, and an overlap would
    // look darker.
    env->FillRect(TGRect(view.left, view.top, view.right, inner.top));
    env->FillRect(TGRect(view.left, inner.bottom, view.right, view.bottom));
    env->FillRect(TGRect(view.left, inner.top, inner.left, inner.bottom));
    env->FillRect(TGRect(inner.right, inner.top, view.right, inner.bottom));
    env->SetStrokeColor(kShade, kShadeAlpha);
    // Dividing by the zoom keeps the line two pixels wide on screen: at a zoom of 4 it is 0.5 wide
    // in the drawing.
    env->Context()->SetLineWidth(2 / zoom);
    env->StrokeRect(inner);
}

class ZoomGesture
{
public:
    /// If a double click has a meaning, each click must wait for a possible second one.
    enum DoubleClick { isTwoClicks, givesPreviousView };

    ZoomGesture(TGPtr<TGDB> db, std::function<Aim()> aim, DoubleClick doubleClick = isTwoClicks)
        : mDB(db), mAim(std::move(aim)), mDoubleClick(doubleClick), mLoop(db), mBuffer(db)
    {
    }

    /// Runs until a click, or as long as the current keys are held. Shift may change in the meantime.
    void Run(ZoomerLasts lasts)
    {
        if (!WaitForPress(lasts))
            return;
        const TGPoint first = mLoop.LastUnsnappedPt();
        // Must be read before Drag, which moves the loop on to later events. QuickClick compares
        // it with the time at which the drag ended.
        const double pressed = mLoop.LastEventTime();
        const TGPoint second = Drag(first);
        if (mLoop.Escaped())
            return;
        // Only a drag that is both long and slow enough selects an area, so a slight jerk during a
        // click does no harm. This also keeps two equal points, which would lead to a division by
        // zero, away from PtsToNewZoomQD.
        if (!ReasonableZoomPt(first, second) && !QuickClick(pressed, mLoop.LastEventTime()))
            return SetNewView(mDB, PtsToNewZoomQD(first, second), (first + second) / 2);
        // Settled before the wait for a second click, so keys released during that wait no longer
        // change the result.
        const Aim aim = mAim();
        // The order of the operands matters: gestures without a double click act at once instead
        // of waiting for the interval to pass.
        const bool isSingle = mDoubleClick == isTwoClicks || NoDoubleClick();
        // NoDoubleClick also returns true after Escape, so this has to be tested again.
        if (!mLoop.Escaped())
            isSingle ? GoTo(aim, first) : DoPreviousViewCmd(mDB);
    }

private:
    static BMU::KeyState KeysBesideShift() { return BMU::GetKeys().reset(BMU::kShiftKey); }

    bool WaitForPress(ZoomerLasts lasts)
    {
        const BMU::KeyState keys = KeysBesideShift();
        TGPoint snapped;
        for (mLoop.GetTGMouse(snapped); mLoop.MouseUp(); mLoop.NewTGMouse(snapped, kNoZoomKeys)) {
            if (!mLoop.MouseDown() || (lasts == ZoomerLasts::whileKeysAreHeld && KeysBesideShift() != keys))
                return false;
            Preview(mAim(), mLoop.LastUnsnappedPt());
        }
        return true;
    }

    // Shows a frame only if the click would centre on the pointer. In the other cases the result
    // does not depend on where the pointer is, and an earlier frame is removed.
    void Preview(const Aim& aim, const TGPoint& pointer)
    {
        const bool isFramed = aim.centre == Aim::atPointer;
        Platform::SetCursor(isFramed ? Fernworks::smallPlusCsr() : Fernworks::zoomCross());
        if (!isFramed)
            return mBuffer.Clear();
        // Half the size of the future view, in drawing units. With a view of 800 by 600 at zoom 1
        // and an aim of 2, this is 200 by 150, so the frame measures 400 by 300.
        const TGPoint half = mDB->ViewRect().Size() * (mDB->Zoom() / aim.zoom / 2);
        ShowFrame(pointer - half, pointer + half);
    }

    TGPoint Drag(const TGPoint& first)
    {
        Platform::SetCursor(Fernworks::smallPlusCsr());
        TGPoint snapped;
        do {
            // The view may move here, but the first point is in drawing coordinates and stays
            // where it was pressed.
            mLoop.BasicScroll();
            if (!ReasonableZoomPt(first, mLoop.LastUnsnappedPt()))
                ShowFrame(first, mLoop.LastUnsnappedPt());
            mLoop.NewTGMouse(snapped, kNoZoomKeys);
        } while (mLoop.MouseDown());
        mBuffer.Clear();
        return mLoop.LastUnsnappedPt();
    }

    void ShowFrame(const TGPoint& a, const TGPoint& b)
    {
        const TGRect inner(a, b);
        mBuffer.Show([&](TGStrokeworks* env) { FrameView(env, mDB->ViewRect(), inner, mDB->Zoom()); });
    }

    // True if the points are too close together for a drag. The larger of the two distances
    // decides, converted to pixels: at zoom 4, 5 units are exactly 20 pixels and still count as a
    // click.
    bool ReasonableZoomPt(const TGPoint& a, const TGPoint& b) const
    {
        return std::max(std::abs(a.h - b.h), std::abs(a.v - b.v)) * mDB->Zoom() <= kSmallestDrag;
    }

    // The side that fills more of the view decides, so that the whole selection fits. In a view of
    // 800 by 600 at zoom 1, a drag of 200 by 300 gives the shares 0.25 and 0.5, and thus a zoom of
    // 2.
    double PtsToNewZoomQD(const TGPoint& a, const TGPoint& b) const
    {
        const TGRect view = mDB->ViewRect();
        return mDB->Zoom() /
               std::max(std::abs(a.h - b.h) / view.Width(), std::abs(a.v - b.v) / view.Height());
    }

    /// A second click is consumed completely, so that its release does not end anything else.
    bool NoDoubleClick()
    {
        const QDeadlineTimer patience(QApplication::doubleClickInterval());
        TGPoint snapped;
        for (; mLoop.MouseUp(); mLoop.NewTGMouseQuick(snapped, kNoZoomKeys)) {
            if (patience.hasExpired() || mLoop.Escaped())
                return true;
        }
        while (mLoop.MouseDown())
            mLoop.NewTGMouse(snapped, kNoZoomKeys);
        return false;
    }

    void GoTo(const Aim& aim, const TGPoint& pointer)
    {
        if (aim.centre == Aim::ofDrawing)
            DoReduceToFit(mDB);
        else
            SetNewView(mDB, aim.zoom, aim.centre == Aim::atPointer ? pointer : mDB->ViewRect().MidPt());
    }

    TGPtr<TGDB> mDB;
    std::function<Aim()> mAim;
    DoubleClick mDoubleClick;
    ToolLoop mLoop;
    FernBuffer mBuffer;
};

Aim AimOfZoomer(TGPtr<TGDB> db)
{
    constexpr double kNear = 1.5;
    const double fit = CalcFitZoom(db);
    // The limit lies midway between the fitting zoom and 1. If 0.2 fits, it is 0.6: without Shift,
    // a click at 0.5 goes to 1, one at 1.2 shows the whole drawing, and one at 2 returns to 1
    // around the middle of the view.
    if (db->Zoom() <= (fit + 1) / 2)
        return {ShiftKeyIsDown() ? 2.0 : 1.0};
    if (db->Zoom() <= kNear)
        return ShiftKeyIsDown() ? Aim{2} : Aim{fit, Aim::ofDrawing};
    return {1, Aim::ofView};
}

} // namespace

bool ZoomerChordIsHeld()
{
    // The counts include the modifier keys themselves, so an additional key makes the comparison
    // fail.
    const ModKeys keys = GetModKeys();
    return (keys == kOptionCommand && NumberKeysDown() == 2) ||
           (keys == kShiftOptionCommand && NumberKeysDown() == 3);
}

void DoZoomer(TGPtr<TGDB> db, ZoomerLasts lasts)
{
    if (db)
        ZoomGesture(
            db, [db] { return AimOfZoomer(db); }, ZoomGesture::givesPreviousView)
            .Run(lasts);
}

bool Zoomer()
{
    if (ZoomerChordIsHeld())
        DoZoomer(ActiveDrawingWindow(), ZoomerLasts::whileKeysAreHeld);
    return true;
}

bool DoZoomerCommand(const QString&, long)
{
    DoZoomer(ActiveDrawingWindow(), ZoomerLasts::whileKeysAreHeld);
    return true;
}

bool FernZoomIn(const QString&, long)
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    // With a maximum of 8, Alt at zoom 3 gives 8 instead of 12. The function uses the drawing
    // without a test, so it may only be called after the check below.
    const auto aim = [db] { return Aim{std::min(db->MaxZoom(), db->Zoom() * (OptionKeyIsDown() ? 4 : 2))}; };
    if (db && db->Zoom() < db->MaxZoom())
        ZoomGesture(db, aim).Run(ZoomerLasts::untilClick);
    return true;
}

bool FernNormalSize(const QString&, long)
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    // At exactly 1 neither branch applies, and the command does nothing.
    if (db && db->Zoom() > 1)
        SetNewView(db, 1, db->ViewRect().MidPt());
    else if (db && db->Zoom() < 1)
        ZoomGesture(db, [] { return Aim{OptionKeyIsDown() ? 2.0 : 1.0}; }).Run(ZoomerLasts::untilClick);
    return true;
}
