/*
 * Lays out, draws and hit-tests a row of buttons centered near the bottom of the view. Draw()
 * first picks the button under the pointer, then draws the shelf and the buttons, and the tip
 * last, so that it lies on top. Drawing, picking and the tip all use ButtonBox(), which keeps the
 * highlighted area and the clickable area the same. A subclass that overrides one of the virtual
 * steps must keep them in agreement.
 */
#include "TessagramPro/Docks/BaseButtonDock.h"

#include "Kitextras/Colors.h"
#include "TessagramPro/Docks/DockView.h"
#include "TessagramPro/Feedback/TipsSpec.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

constexpr double kButtonsBottom = 13;
constexpr double kShelfMargin = 10;
constexpr double kShelfHeight = 21.5;
/// Distance between the centers, with room for the shadow.
constexpr double kTipAboveButton = 34;

} // namespace

void BaseButtonDock::Draw(TGPtr<TGDB> db, TGStrokeworks* env)
{
    const ButtonPick pick = Pick(db);
    const DockView view(db);
    view.Draw(env, [&](Platform::GraphicsContext* context, const QTransform* transform) {
        DrawButtons(view.Rect(), pick, context, transform);
        DrawTip(view.Rect(), pick, context, *transform);
    });
}

void BaseButtonDock::DrawTip(const TGRect& view, ButtonPick pick, Platform::GraphicsContext* context,
                             const QTransform& transform) const
{
    // PickButton() can be overridden and may report a button that has no entry in mButtons, so the
    // index is checked before it is used.
    if (pick.NoButtonPicked() || pick.button > LastButtonIndex())
        return;
    const QString tip = mButtons[pick.button].Tip(pick.segment);
    if (tip.isEmpty())
        return;
    // Here y increases upward: the center of a button is at 13 + 12 = 25, and the tip's at 59. The
    // point is mapped beforehand because TipsSpec gets no transform.
    const QPointF above = ButtonBox(view, pick.button).center() + QPointF(0, kTipAboveButton);
    double width = 0;
    TipsSpec(tip, transform.map(above), kCreamTips).DrawRoundedTips(FernQuartzEnv(context), width);
}

ButtonPick BaseButtonDock::Pick(TGPtr<TGDB> db)
{
    SetButtons();
    const DockView view(db);
    ButtonPick pick;
    PickButton(view.Rect(), view.Pointer(), pick);
    return pick;
}

/// Updates all buttons before anything is measured, since a button may appear or disappear.
void BaseButtonDock::SetButtons()
{
    // Without buttons, LastButtonIndex() is −1 and nothing is updated.
    for (short index = 0; index <= LastButtonIndex(); ++index)
        SetButton(index);
}

double BaseButtonDock::FirstButtonWidth() const
{
    return mButtons.empty() ? 0 : mButtons.front().Width();
}

double BaseButtonDock::WidthBefore(short index) const
{
    // Starts with one gap, and each visible button adds its width and another gap. Visible buttons
    // of 30 and 50 start at 4 and 38, and the total is 92. A hidden button adds nothing.
    double width = ButtonGap();
    for (const FernButton& button : std::span(mButtons).first(index))
        width += button.IsVisible() ? button.Width() + ButtonGap() : 0;
    return width;
}

double BaseButtonDock::TotalButtonWidth() const
{
    return WidthBefore(short(mButtons.size()));
}

QRectF BaseButtonDock::FirstButtonCGBox(const TGRect& view) const
{
    // The left edge is that of the whole row, one gap before the first button. With the middle at
    // 300 and a total of 92, it is 254, and ButtonBox() puts the first button at 258.
    return {view.MidPt().h - TotalButtonWidth() / 2, kButtonsBottom, FirstButtonWidth(), ButtonHeight()};
}

/// Aligned to whole pixels, even if the width of the dock is odd.
QRectF BaseButtonDock::ButtonBox(const TGRect& view, short index) const
{
    const QRectF first = FirstButtonCGBox(view);
    return {std::floor(first.left()) + WidthBefore(index), first.y(), mButtons[index].Width(),
            first.height()};
}

void BaseButtonDock::DrawButtons(const TGRect& view, ButtonPick pick, Platform::GraphicsContext* context,
                                 const QTransform* transform)
{
    // Draw() has already done this through Pick(), but this method can also be called by itself.
    SetButtons();
    // If no button is visible, only the first gap is left, and the shelf is not drawn either.
    if (TotalButtonWidth() <= ButtonGap())
        return;
    FernQuartzEnv env(context, ToRGBColor(Platform::Colors::Text));
    env.DrawButtonDock(view, TotalButtonWidth() / 2 + kShelfMargin, transform, kShelfHeight);
    for (short index = 0; index <= LastButtonIndex(); ++index)
        if (mButtons[index].IsVisible())
            mButtons[index].Draw(env, ButtonBox(view, index), transform, index == pick.button);
}

void BaseButtonDock::PickButton(const TGRect& view, TGPoint point, ButtonPick& pick) const
{
    for (short index = 0; index <= LastButtonIndex(); ++index) {
        const FernButton& button = mButtons[index];
        const QRectF box = ButtonBox(view, index);
        // A hidden button's box begins where the next visible one does, so without the first test
        // it could take that button's clicks.
        if (!button.IsVisible() || !box.contains(point))
            continue;
        // A plain button is picked with segment −1. On a segmented one, −1 means that no segment
        // was hit, and `pick` stays as it was.
        const short segment = button.IsSegmented() ? button.PickedSegment(box, point) : -1;
        if (segment != -1 || !button.IsSegmented())
            pick = {index, segment};
        return;
    }
}
