#pragma once

#include "Platform/Input/Event.h"

#include <functional>
#include <memory>

namespace Platform {

/// While it exists, sees all events of its mask before any widget or shortcut. The handler returns true to
/// keep an event from them. Monitors are called in the order in which they were created. Events taken by
/// NextEvent don't reach them.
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
