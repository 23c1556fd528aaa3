/*
 * Selects objects with a rectangle drawn by the pointer. Tracking collects the candidates for the
 * current rectangle; the drawing, the invalid area and Commit then test these candidates with the
 * same mode and rectangle, so the preview matches the result. Objects that are already selected
 * are drawn separately, and only if the marquee toggles.
 */
#include "Tessagramdb/Edit/Gestures/TGMarqueeHandler.h"

#include "BMUtilities/SystemExtensions.h"
#include "Strokeworks/StandardColors.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/LiveSelection.h"
#include "Tessagramdb/Selection/TGHandles.h"

SelectionType TGMarqueeHandler::SelectionMode()
{
    // Ctrl reverses the preference: if it is set, the mode is touching without Ctrl and enclosed
    // with it.
    return TGUserDefaults::SelectionMode() != BMU::KeyIsDown(BMU::kCommandKey) ? SelectionType::touching
                                                                               : SelectionType::enclosed;
}

void TGMarqueeHandler::BeginSession()
{
    // Read once, so later changes of the key have no effect on this drag, unlike those of Ctrl.
    mToggles = Constraining();
}

void TGMarqueeHandler::EndSession()
{
    mCandidates = {};
}

void TGMarqueeHandler::Tracking()
{
    mCandidates = MarqueeCandidates(mDB, Marquee(), false);
}

void TGMarqueeHandler::Commit()
{
    // Comes first, because the area depends on which objects are selected before the change.
    mDB->InvalSelectionBuffer(CalcInvalidRect());
    const SelectionType mode = SelectionMode();
    for (const TGObjectSpec& object : mCandidates)
        DrawLiveHandles(nullptr, object, mode, Marquee(), mToggles, true);
    mDB->InvalSelectionInfo();
    mDB->UpdateSelectionPresentation();
}

TGRect TGMarqueeHandler::CalcInvalidRect()
{
    constexpr double kMargin = 5; // pixels
    const SelectionType mode = SelectionMode();
    TGRect area = Marquee();
    for (const TGObjectSpec& object : mCandidates)
        area |= object->Selected() ? FeedbackBounds(object) // it may lose its handles
                                   : CalcLiveHandlesInvalidRect(mDB, object, mode, Marquee(), mToggles);
    // At a zoom of 2, the margin of 5 pixels is 2.5 units of the drawing.
    area.Outset(kMargin / mDB->Zoom());
    return area;
}

void TGMarqueeHandler::DrawHandles(TGStrokeworks* env, TGRect dirty) const
{
    const StPaintHandleState handles(env);
    const SelectionType mode = SelectionMode();
    for (const TGObjectSpec& object : mCandidates)
        if (!object->Selected())
            DrawLiveHandles(env, object, mode, Marquee(), mToggles, false);
    if (!mToggles)
        return;
    // Handles reach beyond their object, so an object just outside the dirty area may still have
    // to be drawn.
    dirty.Outset(2 * HandleRadius(mDB));
    TGObjectIterator selected(mDB, false, &TGObject::SelectedObjectTest, RequestedLayers);
    for (selected.Within(dirty); selected.Next();)
        DrawLiveHandles(env, selected.Object(), mode, Marquee(), mToggles, false);
}

void TGMarqueeHandler::Draw(TGStrokeworks* env, TGRect dirty)
{
    DrawHandles(env, dirty);
    const StGraphicsState state(env);
    env->SetStrokeColor(TGGrayColor());
    env->SetLineWidth(0.5 / env->Zoom());
    env->StrokeRect(Marquee());
    env->SetFillColor(TGGrayColor(), 0.15);
    env->FillRect(Marquee());
}
