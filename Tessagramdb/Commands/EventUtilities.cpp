/*
 * Recognizes key presses and keeps one stop flag for the whole program, so a request to stop is
 * seen by whichever tool asks next, until ClearToolStop() runs.
 */
#include "Tessagramdb/Commands/EventUtilities.h"

namespace {

enum KeyCode : quint16 { kReturn = 36, kEscape = 53, kEnter = 76 };

bool gToolStopped = false;

} // namespace

bool IsKeyEvent(const Platform::Event& event, quint16 keyCode)
{
    return event.type == Platform::Event::Type::KeyDown && event.key == keyCode;
}

bool FindKeyEvent(const Platform::Event& event, const void* data)
{
    return IsKeyEvent(event, *static_cast<const quint8*>(data));
}

QString TessagramEventNotificationString(unsigned number)
{
    return u"TessagramEvent_%1"_qs.arg(number);
}

void ClearToolStop()
{
    gToolStopped = false;
}

void ForceToolStop()
{
    gToolStopped = true;
}

bool StopToolEntry()
{
    return gToolStopped;
}

bool StopToolEntry(const Platform::Event& event)
{
    // An event that is none of these presses leaves the flag as it was, so an earlier stop still
    // returns true.
    for (const KeyCode key : {kReturn, kEnter, kEscape})
        gToolStopped |= IsKeyEvent(event, key);
    return gToolStopped;
}
