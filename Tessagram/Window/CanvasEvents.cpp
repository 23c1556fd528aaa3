// How the canvas passes events to the active tool, and rules for clicks that are the same for all tools.

#include "Platform/Input/InputState.h"
#include "Platform/Input/QuickPress.h"
#include "Platform/UndoManager.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/EventTypeNames.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapRecord.h"
#include "Tessagramdb/Snap/TGSnapState.h"
#include "Tessagramdb/Text/EditAdvancedText.h"

#include <QApplication>
#include <QEnterEvent>
#include <QMenuBar>

namespace {

using Platform::Event;
using Type = Event::Type;
using Tool = TGDrawingToolBase;

/// Events that are passed to the tool unchanged. Not constexpr, since g++ can't convert pointers to members
/// at compile time.
const std::pair<Type, bool (Tool::*)(const Event&)> kPlainEvents[] = {
    {Type::LeftMouseDragged, &Tool::mouseDragged},
    {Type::RightMouseDown, &Tool::rightMouseDown},
    {Type::RightMouseUp, &Tool::rightMouseUp},
    {Type::RightMouseDragged, &Tool::rightMouseDragged},
    {Type::OtherMouseDown, &Tool::otherMouseDown},
    {Type::OtherMouseUp, &Tool::otherMouseUp},
    {Type::OtherMouseDragged, &Tool::otherMouseDragged},
    {Type::MouseEntered, &Tool::mouseEntered},
    {Type::MouseExited, &Tool::mouseExited},
    {Type::KeyDown, &Tool::keyDown},
    {Type::KeyUp, &Tool::keyUp},
    {Type::ModifiersChanged, &Tool::flagsChanged},
    {Type::TabletProximity, &Tool::tabletProximity},
    {Type::TabletPoint, &Tool::tabletPoint},
};

/// Users click faster with tools that need only one click.
double QuickClickLimit(const TGToolID& tool)
{
    const double limit = TGUserDefaults::QuickClickTime();
    if (tool.IsOneOf({continuousLineToolID, symbolToolID, pointToolID, eyeDropperToolID, paintBucketToolID,
                      zoomToolID, centerLineToolID, gradientToolID}))
        return limit / 2;
    if (tool.IsOneOf({advancedTextToolID, stickyNoteToolID, kPlaceToolID, kPasteSpecialToolID}))
        return limit / 4;
    return limit;
}

bool ShiftClickLeavesTool(const Event& press)
{
    const auto item = activeTool();
    return TGUserDefaults::ShiftClickResetsPalette() && press.modifiers & Event::Shift && item &&
           !(item->ToolProperties() & kToolKeepsShiftClicks);
}

/// Leaders, balloons and similar groups contain typed text. The text of a dimension is measured instead.
bool HasTextOfItsOwn(const TGObject& group)
{
    return IsWholeDimension(group, TGGroupType::leaderDim) ||
           (!OwnPoints(group).empty() && !IsDimensionPoint(group));
}

/// The text at the position or, if it belongs to a leader or similar, that group. Empty for text in any other
/// group.
TGObjectSpec TextOrItsOwnerAt(const TGPtr<TGDB>& db, const TGPoint& place)
{
    TGObjectSpec text, group;
    if (!TextPicked(db, place, text, group))
        return {};
    return !group ? text : HasTextOfItsOwn(group) ? group : TGObjectSpec();
}

/// The text that a double-click opens. If it is only under the snapped point, the first click must have
/// selected it.
TGObjectSpec TextToOpen(const TGPtr<TGDB>& db, const TGPoint& place)
{
    if (const TGObjectSpec snapped = TextOrItsOwnerAt(db, place); snapped && snapped->Selected())
        return snapped;
    const StPickAtPoint atPoint;
    return TextOrItsOwnerAt(db, place);
}

/// The release of the button was not received, since the pointer was over a dialog or another program. Makes
/// one from the next mouse move.
Event LostRelease(Event movement)
{
    movement.type = Type::LeftMouseUp;
    movement.button = Qt::LeftButton;
    return movement;
}

} // namespace

bool TGDrawingCanvas::event(QEvent* event)
{
    // Alt is meant for the tool. Otherwise, the menu bar would take the keyboard focus.
    if (event->type() == QEvent::ShortcutOverride && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Alt &&
        (inEditingSession() || ActiveToolID() != selectionToolID)) {
        event->accept();
        return true;
    }
    // The filter for key commands has already seen this key. If nothing has used it, it arrives again as a
    // KeyPress.
    Event record = event->type() == QEvent::ShortcutOverride ? Event() : Platform::EventFrom(*event);
    if (event->type() == QEvent::Enter)
        record.devicePoint = static_cast<QEnterEvent*>(event)->globalPosition();
    if (record.type == Type::None || record.type == Type::ScrollWheel || !db() || EditTextActive())
        return QWidget::event(event);

    if (TraceCanvasEvents())
        TGLog("event.type: %s", qPrintable(eventTypeDict().value(record.type)));
    const QPointer<TGDrawingCanvas> self(this); // a tool's own event loop may outlive the window
    if (route(record) || record.IsMouse() || !self) {
        event->accept();
        return true;
    }
    return QWidget::event(event);
}

bool TGDrawingCanvas::route(const Event& event)
{
    FollowPress(event);
    switch (event.type) {
    case Type::LeftMouseDown:
        return mouseDown(event);
    case Type::LeftMouseUp:
        return mouseUp(event);
    case Type::MouseMoved:
        if (mOwnsPress)
            mouseUp(LostRelease(event));
        return mouseMoved(event);
    case Type::LeftMouseDragged:
        if (!mOwnsPress)
            return mouseMoved(event);
        if (!mAutoscrollTimer.isActive())
            followPointerOutside();
        break;
    case Type::KeyDown:
        if (performKeyEquivalent(event))
            return true;
        break;
    case Type::MouseEntered:
    case Type::MouseExited:
        mSnapView.setCrosshairVisible(event.type == Type::MouseEntered);
        mLastMovedTo.reset();
        break;
    default:
        break;
    }
    const auto* const plain =
        std::ranges::find(kPlainEvents, event.type, [](const auto& row) { return row.first; });
    const auto tool = plain != std::end(kPlainEvents) ? routedTool(event) : nullptr;
    return tool && ((*tool).*plain->second)(event);
}

// The tool

std::shared_ptr<Tool> TGDrawingCanvas::preparedToolForEvent(const Event& event)
{
    const bool hasPlace = event.IsMouse() || event.type == Type::MouseEntered;
    if (hasPlace || mLastLocationEvent.type != Type::None)
        dbSnappedPtFromEvent(hasPlace ? event : mLastLocationEvent);

    const auto tool = DrawingToolOf(activeTool());
    const Tool* const host = Tool::toolInSession();
    // An entry ignores all windows but the one in which it began.
    if (!tool || (host && host->canvas() != this) || (tool->inEditingSession() && tool->canvas() != this))
        return nullptr;
    tool->setDb(db());
    tool->setCanvas(this);
    tool->recordRawEvent(event);
    tool->cursorUpdate(event);
    return tool;
}

std::shared_ptr<Tool> TGDrawingCanvas::routedTool(const Event& event)
{
    const auto tool = preparedToolForEvent(event);
    return canvasIsActive() ? tool : nullptr;
}

bool TGDrawingCanvas::inEditingSession() const
{
    const auto tool = DrawingToolOf(activeTool());
    return tool && tool->inEditingSession() && tool->canvas() == this;
}

void TGDrawingCanvas::completeEditing()
{
    if (inEditingSession())
        DrawingToolOf(activeTool())->completeEditing();
}

void TGDrawingCanvas::cancelEditing()
{
    if (inEditingSession())
        DrawingToolOf(activeTool())->cancelEditing();
}

bool TGDrawingCanvas::becomeFirstResponder()
{
    if (EditTextActive())
        return false;
    setFocus();
    return true;
}

// Keys

bool TGDrawingCanvas::performKeyEquivalent(const Event& event)
{
    if (EditTextActive())
        return false;
    const TGKeyCommandList commands = TGKeyCommand::CommandsMatchingEvent(event);
    const auto tool = db() && !commands.empty() ? preparedToolForEvent(event) : nullptr;
    if (!tool)
        return false;
    const auto asks = [&](TGCommandType first, std::optional<TGCommandType> last = {}) {
        return std::ranges::any_of(commands, [&](const TGKeyCommandRef& command) {
            return command->Type() >= first && command->Type() <= last.value_or(first);
        });
    };
    using Command = TGCommandType;
    // Keys that work while they are held have already been handled.
    if (tool->performKeyEquivalent(event) || asks(Command::livePan, Command::liveZoom) ||
        asks(Command::snapGrid, Command::snapOffset))
        return true;

    if (asks(Command::invokeEditWindow))
        emit editWindowInvoked(tool->inEditingSession());
    else if (asks(Command::invokeToolOptionsInspector))
        emit toolSettingsViewInvoked();
    else if (asks(Command::invokeToolOptionsPopover))
        OpenToolOptions(ActiveToolID());
    else if (asks(Command::invokeToolCoordinateEntry))
        emit coordinateEntryInvoked();
    else if (asks(Command::invokeEnter) && tool->inEditingSession())
        tool->handleUserEnter();
    else if (asks(Command::invokeCancel))
        tool->handleUserEscape();
    else
        return false;
    return true;
}

// Mouse

TGPoint TGDrawingCanvas::dbSnappedPtFromEvent(const Event& event)
{
    mLastLocationEvent = event;
    const TGPoint point = dbPtFromEvent(event);
    if (!db())
        return point;
    const TGPoint snapped = db()->SnapOrGridPt(point);
    mSnapView.setSnap(db()->LastSnap());
    return snapped;
}

bool TGDrawingCanvas::mouseMoved(const Event& event)
{
    // After pressing Alt, the menu bar keeps the keyboard focus, which is hardly visible.
    if (qobject_cast<QMenuBar*>(window()->focusWidget()) && !QApplication::activePopupWidget())
        becomeFirstResponder();
    mSnapView.setCrosshairVisible(true);
    const auto tool = routedTool(event);
    if (!tool)
        return false;
    const TGPoint point = tool->followsUnsnappedPointer() ? tool->dbPt() : tool->dbWantedPt();
    return std::exchange(mLastMovedTo, point) != point && tool->mouseMoved(event);
}

void TGDrawingCanvas::trackAgain()
{
    if (!db() || mLastLocationEvent.type == Type::None ||
        !(mSnapView.crosshairVisible() || inEditingSession()))
        return;
    Event event = mLastLocationEvent;
    event.type = mOwnsPress ? Type::LeftMouseDragged : Type::MouseMoved;
    event.modifiers = Platform::InputState::CurrentEvent().PointerModifiers();
    mLastMovedTo.reset();
    if (const auto tool = routedTool(event))
        mOwnsPress ? tool->mouseDragged(event) : tool->mouseMoved(event);
}

TGPoint TGDrawingCanvas::uncoverLine()
{
    const auto tool = DrawingToolOf(activeTool());
    const double end = fromDrawing(tool->dbPt()).x();
    const double start = fromDrawing(tool->pts().empty() ? db()->LastClick() : tool->pts().back()).x();
    const QPointF pointer = mapFromGlobal(Platform::InputState::MousePoint());
    if (std::min(end, pointer.x()) <= width() || pointer.y() < 0)
        return {};
    constexpr double kMargin = 24;
    double distance = end - (width() - kMargin);
    if (start >= 0 && start <= window()->width()) // otherwise, it was out of view before
        distance = start - std::clamp(start - distance, kMargin, width() - kMargin);
    mLastLocationEvent.devicePoint.rx() -= distance;
    return {distance, 0};
}

/// Updates the snap after the drawing has changed under a resting pointer.
void TGDrawingCanvas::snapAgain()
{
    if (db() && mLastLocationEvent.type != Type::None && mSnapView.crosshairVisible() &&
        !Tool::toolInSession() && !AppIsModal())
        dbSnappedPtFromEvent(Event(mLastLocationEvent));
}

bool TGDrawingCanvas::scrollWheel(const Event& event)
{
    const auto tool = db() ? routedTool(event) : nullptr;
    return tool && tool->scrollWheel(event);
}

// Clicks

bool TGDrawingCanvas::mouseDown(const Event& event)
{
    mOwnsPress = false;
    mLastMovedTo.reset();
    if (!RemarkOfLastPress().isEmpty())
        SayInStrip({});
    if (!becomeFirstResponder())
        return false;
    const auto tool = preparedToolForEvent(event);
    if (!tool)
        return false;

    const bool isRepeated = event.clickCount > 1;
    if (tool->inEditingSession()) {
        mLastPress = pressAt(event, false);
        if (isRepeated && !tool->toolHandlesMultipleClicks()) {
            tool->completeEditing();
            if (!effectiveTool())
                ResetPalette(false);
            return true;
        }
        mOwnsPress = true;
        return tool->mouseDown(event);
    }
    if (tool->pressOnOwnControls(event))
        return true;
    if (ShiftClickLeavesTool(event) && !effectiveTool())
        mouseDownWithShift(event);
    else if (isRepeated && !effectiveTool() && !tool->beginsWithRepeatedClicks())
        mouseDownMultipleClick(event);
    else
        doToolInitiationClick(event);
    return true;
}

/// A click returns to the Selection Tool. A drag draws.
void TGDrawingCanvas::mouseDownWithShift(Event event)
{
    const QPointer<TGDrawingCanvas> self(this);
    if (!BecomesDrag())
        return PutToolDownByShiftClick();
    event.modifiers.setFlag(Event::Shift, false);
    if (self)
        doToolInitiationClick(event);
}

TGDrawingCanvas::Press TGDrawingCanvas::pressAt(const Event& event, bool beginsEntry) const
{
    const unsigned long staySelected = event.modifiers & Event::Shift ? db()->CountSelected() : 0;
    return {event.time,     dbPt(),     db()->UndoManager()->Place(), db()->ViewRect(), staySelected,
            TimesTakenUp(), beginsEntry};
}

void TGDrawingCanvas::doToolInitiationClick(const Event& event, const TGObjectSpec* selecting)
{
    const auto tool = preparedToolForEvent(event);
    if (!tool)
        return;
    mLastPress = pressAt(event, true);
    mOwnsPress = true;
    tool->beginEditingSession();
    if (selecting) {
        (*selecting)->Select();
        db()->InvalSelectionInfo();
    }
    const QPointer<TGDrawingCanvas> self(this);
    tool->mouseDown(event);
    if (self && !mOwnsPress) // the tool has also handled the release
        explainVainClick();
}

/// Returns to the Selection Tool. With that tool, edits the text under the pointer. Without a text, the press
/// counts like any other, since users often click an object and immediately drag it.
void TGDrawingCanvas::mouseDownMultipleClick(const Event& event)
{
    if (ActiveToolID() != selectionToolID)
        return ResetPalette(false);
    const auto textTool = TGPickboard::GetToolByToolID(advancedTextToolID);
    const TGObjectSpec text = DrawingToolOf(textTool) ? TextToOpen(db(), dbPt()) : TGObjectSpec();
    if (text) {
        SetCurrentTool(textTool);
        doToolInitiationClick(event, &text);
    } else if (!(event.modifiers & Event::Shift)) { // a second Shift-click would take back the first
        doToolInitiationClick(event);
    }
}

bool TGDrawingCanvas::mouseUp(const Event& event)
{
    mAutoscrollTimer.stop();
    if (!std::exchange(mOwnsPress, false))
        return false;
    if (QApplication::focusWidget() && !hasFocus())
        ReturnKeyboardToCanvas(); // what was typed during the drag counts, as after a click
    const auto tool = preparedToolForEvent(event);
    if (!tool)
        return false;
    if (mLastPress && !mLastPress->beginsEntry && !tool->inEditingSession() &&
        !tool->toolHandlesMultipleClicks())
        mLastPress.reset(); // the user ended the entry by clicking the same point again
    if (tool->inEditingSession() && !tool->ignoresQuickClick() && isQuickClick(event)) {
        tool->cancelEditing();
        PutToolDownByQuickClick();
        return true;
    }
    const QPointer<TGDrawingCanvas> self(this);
    const bool isUsed = tool->mouseUp(event);
    if (self)
        explainVainClick();
    return isUsed;
}

/// Whether this was a quick click at the start of an entry, which returns to the Selection Tool.
bool TGDrawingCanvas::isQuickClick(const Event& release) const
{
    if (!TGUserDefaults::QuickClickToolFallOut() || !mLastPress || !mLastPress->beginsEntry ||
        effectiveTool() || ActiveToolID() == selectionToolID)
        return false;
    return Platform::IsQuickPress(release.time - mLastPress->time, QuickClickLimit(ActiveToolID()));
}
