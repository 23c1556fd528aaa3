#pragma once

#include "Platform/Input/Event.h"

#include <functional>
#include <memory>

namespace Platform {

/// Sees the events of its mask before any widget and any shortcut does, as long as it lives. The handler
/// answers true to keep an event for itself. Monitors are asked in the order in which they were made; events
/// that a tool takes with NextEvent pass them by.
class EventMonitor
{
public:
    using Handler = std::function<bool(const Event&)>;

    EventMonitor(EventMask mask, Handler handler);
    ~EventMonitor();
    EventMonitor(const EventMonitor&) = delete;
    EventMonitor& operator=(const EventMonitor&) = delete;

private:
    friend class InputFilter;
    struct Record
    {
        EventMask mask;
        Handler handler;
        bool active = true;
    };
    std::shared_ptr<Record> mRecord;
};

} // namespace Platform
