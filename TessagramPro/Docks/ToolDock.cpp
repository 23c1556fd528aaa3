/*
 * Builds button docks from rows, each of which bundles a button with the functions that refresh it
 * and handle its press. The factories make rows, and EnabledWhen and Then wrap the functions of an
 * existing row in new ones. A press by pointer and a choice in the menu both end in the private
 * Press, so they act alike. Rows and buttons are matched by index, which is why they are replaced
 * together in SetRows.
 */
#include "TessagramPro/Docks/ToolDock.h"

#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGToolWindow.h"

#include <QActionGroup>
#include <QMenu>

namespace {

constexpr QSizeF kPlainSize{BaseButtonDock::kButtonHeight, BaseButtonDock::kButtonHeight};

ToolDock::Row PlainRow(const FernButton& button, ToolDock::Action action,
                       std::function<void(FernButton&)> update = {})
{
    // The pick is dropped, since a plain button has no segments to tell apart. An empty action
    // makes the press do nothing, yet it still counts as handled.
    return {button, std::move(update), [action = std::move(action)](TGPtr<TGDB> db, ButtonPick) {
                if (action)
                    action(db);
            }};
}

bool CurrentToolHasOptions()
{
    TGTX9ToolAdapter* const tool = TGTX9ToolAdapter::CurrentTX9Tool();
    return tool && tool->hasLegacyToolSettings();
}

} // namespace

ToolDock::Row ToolDock::Row::EnabledWhen(std::function<bool()> isEnabled) const
{
    // The condition is asked at each refresh and again at each press, so a press is refused even
    // if the button was last drawn while it was enabled.
    return {button,
            [before = update, isEnabled](FernButton& shown) {
                if (before)
                    before(shown);
                shown.SetEnabled(isEnabled());
            },
            [act = press, isEnabled](TGPtr<TGDB> db, ButtonPick pick) {
                if (isEnabled())
                    act(db, pick);
            }};
}

ToolDock::Row ToolDock::Row::Then(Action action) const
{
    return {button, update, [first = press, action = std::move(action)](TGPtr<TGDB> db, ButtonPick pick) {
                // Runs the action whatever the earlier handler did. The order of chaining
                // therefore matters: EnabledWhen(f).Then(a) calls the action even while f is
                // false, but Then(a).EnabledWhen(f) does not.
                first(db, pick);
                action(db);
            }};
}

ToolDock::Row ToolDock::Segments(const ButtonFace& face, SegmentBinding setting)
{
    return {FernButton(face, kButtonHeight),
            [setting](FernButton& button) { button.SetSelectedSegment(setting.Selected()); },
            [setting](TGPtr<TGDB>, ButtonPick pick) {
                setting.Select(pick.GetSelectedMode(setting.Selected()));
            }};
}

ToolDock::Row ToolDock::Number(std::function<long()> number)
{
    Row row = PlainRow({kNumberButton, kPlainSize}, CallCurrentToolDialog,
                       [number = std::move(number)](FernButton& button) {
                           const long value = number();
                           // Shows -1 for a number that does not fit into a short. 40000 would
                           // otherwise turn into a negative number.
                           button.SetFlag(std::in_range<short>(value) ? short(value) : -1);
                       });
    row.opensOptions = true;
    return row;
}

ToolDock::Row ToolDock::Gear()
{
    Row row = PlainRow({kGearButton, kPlainSize}, CallCurrentToolDialog,
                       [](FernButton& gear) { gear.SetVisible(CurrentToolHasOptions()); });
    row.opensOptions = true;
    return row;
}

ToolDock::Row ToolDock::Help(Action help)
{
    return PlainRow({kHelpButton, kPlainSize}, std::move(help));
}

ToolDock::Row ToolDock::Painted(double width, FernButton::Painter painter, Action action)
{
    return PlainRow({std::move(painter), {width, kButtonHeight}}, std::move(action));
}

ToolDock::ToolDock(const std::vector<Row>& rows)
{
    SetRows(rows);
}

void ToolDock::SetRows(const std::vector<Row>& rows)
{
    mRows = rows;
    mButtons.clear();
    for (const Row& row : mRows)
        AddButton(row.button);
}

void ToolDock::SetButton(short index)
{
    // A row without an update function, such as a help or painted button, keeps the look it was
    // built with.
    if (index >= 0 && index < std::ssize(mRows) && mRows[index].update)
        mRows[index].update(mButtons[index]);
}

bool ToolDock::Press(TGPtr<TGDB> db)
{
    return Press(db, Pick(db));
}

bool ToolDock::Press(TGPtr<TGDB> db, ButtonPick pick)
{
    if (pick.NoButtonPicked() || pick.button >= std::ssize(mRows))
        return false;
    const auto press = mRows[pick.button].press; // a copy, since the press may replace the rows
    press(db, pick);
    return true;
}

/// Leaves out buttons with their own painter, since they have no text.
void ToolDock::AddToMenu(QMenu& menu, short index)
{
    // Refreshes the button first, because visibility and selected segment are read from it below,
    // and the dock may not have been drawn since the setting changed.
    SetButton(index);
    const FernButton& button = mButtons[index];
    if (!button.IsVisible())
        return;
    const auto add = [&](short segment) {
        QAction* const action = menu.addAction(button.Tip(segment));
        // Carries the pick through the menu: x is the button and y the segment, or -1 for a button
        // without segments. ChooseInMenu turns it back into a pick.
        action->setData(QPoint(index, segment));
        return action;
    };
    if (!button.IsSegmented() && !button.Tip(-1).isEmpty())
        add(-1);
    auto* const segments = new QActionGroup(&menu); // only one of them can be checked
    // Tips count segments from 1 and end at the first empty one, while the selected segment counts
    // from 0. If segment 0 is selected, the entry with number 1 gets the check mark.
    for (short segment = 1; button.IsSegmented() && !button.Tip(segment).isEmpty(); ++segment) {
        QAction* const action = add(segment);
        action->setCheckable(true);
        segments->addAction(action);
        action->setChecked(segment == button.SelectedSegment() + 1);
    }
    menu.addSeparator();
}

void ToolDock::ChooseInMenu(TGPtr<TGDB> db)
{
    const TGToolWindow* const window = TGToolWindow::Of(db);
    if (!window)
        return;
    QWidget& canvas = window->toolCanvas();
    QMenu menu(&canvas);
    menu.setAccessibleName(CurrentTool()->ToolDisplayName());
    for (short index = 0; index <= LastButtonIndex(); ++index)
        AddToMenu(menu, index);
    if (menu.isEmpty())
        return;
    menu.setActiveAction(menu.actions().front());
    const QRect seen = canvas.visibleRegion().boundingRect();
    // Centers the menu at the bottom of the visible canvas. With the center at x = 400 and a menu
    // 200 wide, it starts at 300.
    const QPoint place(seen.center().x() - menu.sizeHint().width() / 2,
                       seen.bottom() - menu.sizeHint().height());
    // exec() returns null if the menu is closed without a choice, and then nothing is pressed.
    if (const QAction* const chosen = menu.exec(canvas.mapToGlobal(place))) {
        const QPoint pick = chosen->data().toPoint();
        Press(db, {short(pick.x()), short(pick.y())});
    }
}
