#pragma once

#include "Platform/Input/Event.h"

#include <QDeadlineTimer>

#include <optional>

class QWidget;

namespace Platform {

/// Waits for the next event of the mask and takes it away from widgets, shortcuts and monitors; everything
/// else is delivered as usual in the meantime. For tools that run a loop of their own:
///
///     while (auto event = NextEvent(MaskOf(Event::Type::LeftMouseDragged, Event::Type::LeftMouseUp)))
///
/// Empty when the deadline passes; 0 takes only what is there already. Mouse movements that pile up come as
/// one. When the program is about to end, the wait ends with an Escape or a released button, so that no loop
/// goes on. With a widget, only its events are taken.
std::optional<Event> NextEvent(EventMask mask, QDeadlineTimer deadline = QDeadlineTimer::Forever,
                               const QWidget* only = nullptr);

} // namespace Platform
