#pragma once

#include "Platform/Input/Event.h"

#include <QDeadlineTimer>

#include <optional>

class QWidget;

namespace Platform {

/// Waits for the next event in the mask, and takes it: widgets, shortcuts and monitors don't get it. All
/// other events are delivered as usual in the meantime. For tools that run a loop of their own:
///
///     while (auto event = NextEvent(MaskOf(Event::Type::LeftMouseDragged, Event::Type::LeftMouseUp)))
///
/// Returns nothing when the deadline passes. A deadline of 0 only takes an event that has already arrived.
/// Pending mouse movements are merged into one. When the program is about to quit, returns an Escape key
/// press or a button release, so that every loop ends. With `only`, takes only events of that widget.
std::optional<Event> NextEvent(EventMask mask, QDeadlineTimer deadline = QDeadlineTimer::Forever,
                               const QWidget* only = nullptr);

/// Puts the event that NextEvent returned last back in front of all others. The next call takes it again or,
/// if no tool waits, its widget gets it. For looking at what follows a press.
void ReturnEvent();
/// Whether nobody has received that event again yet.
bool HasReturnedEvent();

/// While this object exists, pending mouse movements are not merged, neither by NextEvent nor by Qt. For
/// strokes drawn by hand, where each movement is part of the shape.
class EveryMovement
{
public:
    EveryMovement();
    ~EveryMovement();
    EveryMovement(const EveryMovement&) = delete;

private:
    const bool mQtMerges;
};

} // namespace Platform
