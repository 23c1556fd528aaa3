/*
 * Shows an oval with the gradient and lets the mouse edit it. A press creates a GradientDrag,
 * moves are passed to it, and the release finishes it. The drag writes directly into the caller's
 * gradient and selection, and mChanged reports this afterwards. Apart from hovering, repainting is
 * left to that callback.
 */
#include "TessagramProTools/GradientFill/GradientDialogView.h"

#include "Platform/Input/Cursor.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramProTools/GradientFill/GradientEditorLook.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QMouseEvent>

namespace {

constexpr QSize kSize{340, 250};

} // namespace

// The gradient and the selected index are kept as references, so both must outlive the view.
GradientFillView::GradientFillView(TGGradientData& gradient, short& selected, std::function<void()> changed)
    : FernSampleView(kSize), mGradient(gradient), mSelected(selected), mChanged(std::move(changed))
{
    // Without this, Qt sends moves only while a button is down, and hovering would show nothing.
    setMouseTracking(true);
}

GradientEditInfo GradientFillView::Layout(const TGGradientData& gradient) const
{
    constexpr double kShare = 0.38;
    // The shorter side decides: in a view of 340 by 250, half is 95, and the center moves by
    // 23.75.
    const double half = kShare * std::min(width(), height());
    return {gradient, TGRect(TGPoint(bounds().center()) - TGPoint(0, half / 4), half, half), 1};
}

void GradientFillView::drawMyContent()
{
    const GradientEditInfo info = Info();
    TGObject oval(TGObjectType::oval);
    oval.SetDataRect(info.Rect());
    oval.SetFillPattern(kBlackPat());
    oval.SetPenPattern(kNonePat());
    oval.SetGradient(TGSharedResource<TGGradient>(TGGradient(mGradient)));
    NSDrawItem(oval);
    const auto env = TGStrokeworks::Create(Platform::GraphicsContext::Current(), 1, true, 0);
    GradientEditorLook look{.db = db(), .selected = mSelected, .pointer = mPointer};
    if (mDrag) {
        look.tracking = mDrag->Tracking();
        look.newPlace = mDrag->NewPlace();
        look.isDragged = true;
    }
    DrawGradientEditor(env.get(), info, mGradient, look);
}

/// Two fingers on a touchpad rotate the gradient.
bool GradientFillView::event(QEvent* event)
{
    const auto* const gesture =
        event->type() == QEvent::NativeGesture ? static_cast<QNativeGestureEvent*>(event) : nullptr;
    if (!gesture || gesture->gestureType() != Qt::RotateNativeGesture)
        return FernSampleView::event(event);
    const GradientEditInfo info = Info();
    // The gesture's value is the change since the last event, so it is applied to the present
    // angle: a value of 5 turns a line at 30 degrees to 25.
    SetGradientDirection(mGradient, info.LineAngle() - gesture->value(), info.Rect().Size());
    mChanged();
    return true;
}

void GradientFillView::mousePressEvent(QMouseEvent* event)
{
    mPointer = TGPoint(event->position());
    mDrag.emplace(
        mGradient, mSelected, [this](const TGGradientData& gradient) { return Layout(gradient); }, mPointer);
    // Without a drag, later moves count as hovering. This also happens when a press on the line
    // found no room for a new stop.
    if (!mDrag->IsOnPart())
        mDrag.reset();
    // Needed even before a move, as the press may have changed the selection, a stop or a color.
    mChanged();
}

void GradientFillView::mouseMoveEvent(QMouseEvent* event)
{
    mPointer = TGPoint(event->position());
    if (!mDrag) {
        setCursor(CursorOver(Info().HitTest(mGradient, mPointer)));
        return update();
    }
    mDrag->MoveTo(mPointer);
    setCursor(Platform::CurrentCursor()); // shows what releasing the button would do
    mChanged();
}

void GradientFillView::mouseReleaseEvent(QMouseEvent*)
{
    if (!mDrag)
        return;
    // Finish must run before the reset, since the drag holds the pending deletion or addition.
    mDrag->Finish();
    mDrag.reset();
    mChanged();
}
