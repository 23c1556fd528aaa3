/*
 * Runs the window of a palette, which shows one tool for each group while its rows are closed and
 * all tools while they are open. A press fills mPress and starts two timers. The timers and the
 * moves of the pointer lead to popPickboard() and followPointer(), which already makes the marked
 * tool current. endPress() then closes the rows and chooses the tool properly. All palettes share
 * gTracking, which keeps them from rearranging their rows during a press. Each AppBeginModal()
 * needs its AppEndModal(), from unpopPickboard() or the destructor.
 */
#include "Tessagram/Pickboard/ToolWindowView.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/NextEvent.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardWindow.h"
#include "Tessagram/Pickboard/ToolItemViews.h"
#include "Tessagram/Pickboard/ToolPopover.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Commands/ContextMenus.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/EditAdvancedText.h"

#include <QMenu>

#include <QMouseEvent>
#include <QScreen>

using namespace std::chrono_literals;
using Platform::Event;

namespace {

// A press held for kPopDelay opens the rows. After kSlowestClick it is no longer a click, and the
// tool under the pointer counts. Moving farther than kPopDistance does both at once.
constexpr auto kPopDelay = 267ms;
constexpr auto kSlowestClick = 800ms;
constexpr double kPopDistance = 5;
constexpr double kSmallestScale = 0.25;

bool gTracking = false;

/// Whether choosing the current tool again deselects all. The Selection Tool always does, although it works
/// on the selection.
bool LetsGoOfSelection(const TGPickboardItem& tool)
{
    return tool.ToolID() == selectionToolID || tool.ToolType() != TGToolType::worksOnSelection;
}

using Options = std::function<void()>;

/// Called after the tool has become current. Moves the keyboard focus to the canvas, so that what is typed
/// next goes to the tool, not to an open field.
void BeginWith(const TGPickboardItem& tool, bool isTakenAgain, const Options& openOptions)
{
    // While text is being edited, the keyboard focus stays where it is.
    if (!EditTextActive())
        ReturnKeyboardToCanvas();
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    // Asking for options takes precedence, so opening those of the current tool keeps the
    // selection.
    if (openOptions)
        openOptions();
    else if (db && isTakenAgain && LetsGoOfSelection(tool))
        db->UnselectAll();
    // Comes after the deselection, so that a click that has just emptied the selection also brings
    // in the tool's text style. With objects still selected, the current text attributes are left
    // alone.
    if (!db || db->CalcSelectNum() == 0)
        SetCurrentTextAttributes(tool.ToolAttributes().GetTextStyle());
}

void RunLegacyOptions(TGDrawingToolBase& tool, const TGPtr<TGDB>& db)
{
    // The tool gets its drawing and canvas before its options run. The canvas is null if it is of
    // another type.
    tool.setDb(db);
    tool.setCanvas(dynamic_cast<TGDrawingCanvas*>(db->Canvas().Get()));
    tool.runLegacyOptions();
}

} // namespace

ToolWindowView::ToolWindowView(QWidget* parent) : ToolGridView(parent), mCurrentTool(CurrentTool())
{
    setMouseTracking(true);
    mPopTimer.setSingleShot(true);
    connect(&mPopTimer, &QTimer::timeout, this, &ToolWindowView::popPickboard);
    mAimTimer.setSingleShot(true);
    connect(&mAimTimer, &QTimer::timeout, this, [this] {
        // mPress is set whenever this runs: the timer starts with a press, and mouseReleaseEvent()
        // stops it before endPress() empties mPress. The pointer may be at rest, so its last
        // position is evaluated again.
        mPress->isAimed = true;
        followPointer(mPress->pointer);
    });
    Platform::NotificationCenter& center = Platform::NotificationCenter::Default();
    mToolObserver = center.Observe(kToolDidChangeNotification, [this](const Platform::Notification&) {
        // During a press the current tool changes with the cells that the pointer passes. The rows
        // must not follow that, and endPress() updates them at the end.
        if (!tracking())
            showInItsRow(CurrentTool());
        // If the tool is the same, the notification means that pictures may have changed.
        if (std::exchange(mCurrentTool, CurrentTool()) == CurrentTool())
            update();
    });
    // Some pictures show the attributes of their tool.
    mAttributesObserver =
        center.Observe(u"TGToolAttributesChangedNotification"_qs, [this](const Platform::Notification&) {
            // A palette that was never shown has no views yet, and viewFromTool() expects one for
            // each tool in the rows.
            if (QWidget* const cell = isVisible() ? viewFromTool(CurrentTool()) : nullptr)
                cell->update();
        });
}

ToolWindowView::~ToolWindowView()
{
    // Without this, a palette destroyed during a press would leave the shared flag set, and the
    // others would go on ignoring new tools.
    if (mPress)
        setTracking(false);
    if (isPopped())
        AppEndModal();
}

bool ToolWindowView::tracking()
{
    return gTracking;
}

void ToolWindowView::setTracking(bool tracking)
{
    gTracking = tracking;
}

// Layout

/// All open palettes have the size that the user has chosen, or a smaller one if the longest palette would
/// not fit.
double ToolWindowView::scale() const
{
    // If the user has chosen 1.5, this palette could have 2 and another visible one only 1.2, all
    // get 1.2. The lower limit is applied last, so it holds even if the tools then don't fit.
    double common = std::min(TGUserDefaults::PaletteSize(), largestScale());
    for (const TGPickboardWindow* const other : TGPickboardWindow::All())
        if (other->isVisible())
            common = std::min(common, other->contentView()->largestScale());
    return std::max(kSmallestScale, common);
}

/// The largest scale at which all tools fit on the screen.
double ToolWindowView::largestScale() const
{
    // The difference between window and view is what the window needs around the cells, such as
    // its grip.
    const QSize room = screen()->availableSize() - window()->size() + size();
    const double fitting = orientation() == PaletteOrientation::groupsAreRows ? room.height() / toolSize().v
                                                                              : room.width() / toolSize().h;
    // Only the number of groups matters, not their lengths. With room for 50 cells and 10 groups
    // the result is 5. Without groups it divides by 1.
    return fitting / double(std::max<size_t>(rows().size(), 1));
}

/// A palette that is closed at first has no cells until it is opened.
void ToolWindowView::showEvent(QShowEvent*)
{
    if (mViews.empty())
        resize();
}

QRect ToolWindowView::syncViews()
{
    // A hidden window gets no cells. The empty area makes fitInPlace() use the size of one cell
    // until showEvent() calls for a new layout.
    if (window()->isHidden())
        return {};
    // Views are kept from one layout to the next, so those whose tools have left the rows must be
    // hidden.
    for (const auto& [tool, view] : mViews) {
        if (!locationOfTool(tool))
            view->hide();
    }
    QRect area;
    for (int row = 0; row < std::ssize(rows()); ++row) {
        const TGPickboard::Items& tools = rows()[row];
        const TGPickboardItemRef shown = toolShownIn(tools);
        for (int column = 0; column < std::ssize(tools); ++column) {
            // The lookup inserts a null pointer for a tool that is new, and the view made for it
            // is stored through this reference.
            ToolItemViewForWindow*& view = mViews[tools[column]];
            if (!view)
                view = new ToolItemViewForWindow(pickboard(), tools[column], this);
            // While the rows are closed, the tools of a group lie on top of each other in the
            // first column and only one is visible. The hidden ones therefore add nothing to the
            // area.
            view->setGeometry(itemRectForRow(row, isPopped() ? column : 0));
            view->setHidesOthers(!isPopped() && tools.size() > 1);
            view->setVisible(isPopped() || tools[column] == shown);
            area |= view->geometry();
        }
    }
    return area;
}

void ToolWindowView::placeWindow()
{
    KeepOnScreen(*window());
}

std::optional<ToolWindowView::Location> ToolWindowView::locationOfTool(const TGPickboardItemRef& tool) const
{
    for (int row = 0; row < std::ssize(rows()); ++row) {
        if (const auto found = std::ranges::find(rows()[row], tool); found != rows()[row].end())
            return Location{row, int(found - rows()[row].begin())};
    }
    return std::nullopt;
}

ToolWindowView::Location ToolWindowView::gridLocationForTool(const TGPickboardItemRef& tool) const
{
    return locationOfTool(tool).value_or(Location());
}

ToolItemViewForWindow* ToolWindowView::viewFromTool(const TGPickboardItemRef& tool) const
{
    return locationOfTool(tool) ? mViews.at(tool) : nullptr;
}

TGPickboardItemRef ToolWindowView::toolAt(const QPointF& desktopPoint) const
{
    // childAt() skips hidden views, so in a closed row this finds the tool that is shown. Beside
    // the cells the result is null.
    const auto* const view = dynamic_cast<ToolItemView*>(childAt(mapFromGlobal(desktopPoint.toPoint())));
    return view ? view->tool() : nullptr;
}

TGPickboardItemRef ToolWindowView::toolShownIn(const TGPickboard::Items& row) const
{
    // showInItsRow() keeps at most one tool of a group in this set. A group without one shows its
    // first tool, which exists because empty groups are left out of the rows.
    const auto chosen = std::ranges::find_first_of(row, mSelectedToolInRow);
    return chosen == row.end() ? row.front() : *chosen;
}

TGPickboard::Items ToolWindowView::toolsInRows() const
{
    TGPickboard::Items tools;
    for (const TGPickboard::Items& row : rows())
        tools.push_back(toolShownIn(row));
    return tools;
}

void ToolWindowView::showInItsRow(const TGPickboardItemRef& tool)
{
    const std::optional<Location> location = locationOfTool(tool);
    if (!location)
        return;
    // The other tools must go first, since toolShownIn() takes the first match in the row and
    // could find an older choice.
    for (const TGPickboardItemRef& other : rows()[location->row])
        mSelectedToolInRow.erase(other);
    mSelectedToolInRow.insert(tool);
    // One cell takes the place of another, so the size of the window stays the same and resize()
    // is not needed.
    syncViews();
}

// Opening and closing the rows

void ToolWindowView::popPickboard()
{
    if (isPopped())
        return;
    AppBeginModal();
    // Saved before resize(), which enlarges the window and can move it to keep it on the screen.
    mUnpopped = {window()->geometry(), window()->windowTitle()};
    resize();
    window()->setWindowTitle({});
    // If a timer opened the rows, the pointer may not move again. This marks the tool and puts its
    // name in the title.
    if (mPress)
        followPointer(mPress->pointer);
}

void ToolWindowView::unpopPickboard()
{
    if (!isPopped())
        return;
    // Taken out before resize(), so that the layout is the one for closed rows.
    const Unpopped before = *std::exchange(mUnpopped, std::nullopt);
    resize();
    // Undoes the move that the open rows may have needed. This comes after resize(), which can
    // place the window itself.
    window()->move(before.frame.topLeft());
    window()->setWindowTitle(before.title);
    AppEndModal();
}

QRect ToolWindowView::unpoppedRect() const
{
    return mUnpopped ? mUnpopped->frame : window()->geometry();
}

// Choosing a tool

void ToolWindowView::contextMenuEvent(QContextMenuEvent* event)
{
    if (tracking())
        return;
    auto menu = std::make_unique<QMenu>(u"Tool context menu"_qs, this);
    BuildContextMenu(ActiveDrawingWindow(), menu.get(), TGContextType::palette);
    PopUpContextMenu(std::move(menu), event->globalPos());
}

void ToolWindowView::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton || mPress)
        return;
    const QPointF point = event->globalPosition();
    // followPointer() changes the current tool during the press, so both the current and the
    // previous tool are remembered here for endPress().
    mPress = {.startPt = point,
              .pointer = point,
              .keepPopped = BMU::KeyIsDown(BMU::kShiftKey),
              .pressedTool = toolAt(point),
              .currentToolOnEntry = CurrentTool(),
              .savedPreviousTool = PreviousTool()};
    setTracking(true);
    if (mPress->keepPopped)
        popPickboard();
    else
        mPopTimer.start(kPopDelay);
    mAimTimer.start(kSlowestClick);
}

void ToolWindowView::mouseMoveEvent(QMouseEvent* event)
{
    if (mPress)
        followPointer(event->globalPosition());
}

void ToolWindowView::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton || !mPress)
        return;
    // Must come before the wait below, which handles events, and before endPress(), since both
    // timers use mPress.
    mPopTimer.stop();
    mAimTimer.stop();
    if (mPress->keepPopped)
        stayOpenWhileShiftIsHeld();
    endPress(Platform::EventFrom(*event).modifiers.testFlag(Event::Alt) || BMU::KeyIsDown(BMU::kOptionKey));
}

/// If the pointer is beside all tools, the pressed tool is chosen. A slow click chooses it too: when the rows
/// open, other tools can move under the pointer. If the user holds the button longer, or moves the pointer,
/// the tool under it is marked and chosen.
TGPickboardItemRef ToolWindowView::toolMeantBy(const Press& press) const
{
    if (!press.isAimed)
        return press.pressedTool;
    const TGPickboardItemRef found = toolAt(press.pointer);
    return found ? found : press.pressedTool;
}

void ToolWindowView::followPointer(const QPointF& desktopPoint)
{
    mPress->pointer = desktopPoint;
    // Once aimed, a press stays so, even if the pointer returns. A move by (4, 4) is about 5.7
    // long and counts, while one by (3, 4) is exactly 5 and doesn't.
    mPress->isAimed |= QLineF(mPress->startPt, desktopPoint).length() > kPopDistance;
    // popPickboard() calls this method again when the rows are open, and that call marks the tool.
    if (mPress->isAimed && !isPopped())
        return popPickboard();
    SetCurrentTool(toolMeantBy(*mPress));
    if (isPopped() && CurrentTool())
        window()->setWindowTitle(CurrentTool()->ToolDisplayName());
}

void ToolWindowView::stayOpenWhileShiftIsHeld()
{
    // The release of the key is not received while another program has the keyboard focus.
    constexpr auto kLookAgain = 100ms;
    // Looks at the key itself, not at its events. NextEvent() waits for kLookAgain at a time, so
    // the loop also ends when no event arrives.
    while (BMU::GetKeys()[BMU::kShiftKey]) {
        const auto event = Platform::NextEvent(Platform::kMouseEvents | Platform::kKeyEvents, kLookAgain);
        if (event && event->IsMouse())
            followPointer(event->devicePoint);
    }
}

void ToolWindowView::endPress(bool wantsOptions)
{
    const Press press = *std::exchange(mPress, std::nullopt);
    // Must come before the rows close, because toolAt() looks for the cells that are visible now.
    const TGPickboardItemRef chosen = toolMeantBy(press);
    unpopPickboard();

    // If the tool became current while tracking, it doesn't know that it was chosen. Choose it again.
    if (chosen == CurrentTool())
        SetCurrentTool(PreviousTool());
    // The detour through the previous tool above still counts as tracking, so it leaves the rows
    // alone. The real choice below is made without the flag.
    setTracking(false);
    SetCurrentTool(chosen);
    // Can be null if the press hit no tool, hence the check further down.
    const TGPickboardItemRef current = CurrentTool();
    showInItsRow(current);
    const bool isSameTool = current == press.currentToolOnEntry;
    // If Pen was current and Line previous, clicking Pen again keeps Line as the previous tool.
    // Choosing Circle makes it Pen, whatever tools the pointer passed on the way.
    SetPreviousTool(isSameTool ? press.savedPreviousTool : press.currentToolOnEntry);
    if (current)
        BeginWith(*current, isSameTool, wantsOptions ? [&] { openPopoverForItem(current); } : Options());
}

// Chooses a tool without a press in a palette. Like endPress(), it goes through the previous tool
// if the chosen one is already current, and then restores the previous tool, which the detour can
// change. The tool must not be null.
void TakeTool(const TGPickboardItemRef& tool, bool wantsOptions)
{
    const TGPickboardItemRef previous = PreviousTool();
    const bool isSameTool = tool == CurrentTool();
    if (isSameTool)
        SetCurrentTool(previous); // tells the tool that it was chosen
    SetCurrentTool(tool);
    if (isSameTool)
        SetPreviousTool(previous);
    BeginWith(*tool, isSameTool, wantsOptions ? [&] { OpenToolOptions(tool->ToolID()); } : Options());
}

void ToolWindowView::openPopoverForItem(const TGPickboardItemRef& item)
{
    const auto tool = DrawingToolOf(item);
    if (!tool)
        return;
    // Such tools run their own options and never get a popover. Without an active drawing nothing
    // happens, since they need one.
    if (tool->hasLegacyToolSettings()) {
        if (const TGPtr<TGDB> db = ActiveDrawingWindow())
            RunLegacyOptions(*tool, db);
        return;
    }
    // The view made for popovers is preferred, and the general one is the fallback.
    std::unique_ptr<QWidget> options = tool->toolSettingsPopoverViewController();
    if (!options)
        options = tool->toolSettingsViewController();
    if (!options)
        return;
    // The rows are closed again by now, and endPress() has made this cell the visible one of its
    // group. If the tool is not in this palette, the popover goes beside the whole view.
    QWidget* const cell = viewFromTool(item);
    ToolPopover::showBeside(cell ? *cell : *this, item->ToolDisplayName(), std::move(options));
}
