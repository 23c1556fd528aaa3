/*
 * Turns key events into the set of snap kinds that are held. CheckEventForSnap takes each event,
 * and Follow looks up its commands and marks their kinds as held or released. The presses are
 * remembered in sPresses, so that a release can be recognized by its key alone. ReleaseSnapKeys
 * clears this state when releases will not arrive.
 */
#include "Tessagramdb/Snap/SnapKeys.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <map>

using Platform::Event;

namespace {

/// The key press that holds each kind.
std::map<TGSnapType, Event> sPresses;
Event sLastSnappedEvent;
bool sLastResult = false;

/// Returns `none` for commands that are not snaps.
TGSnapType SnapTypeOf(TGCommandType command)
{
    // Both enums must list the snaps in the same order without gaps: the command two places after
    // snapGrid gives the kind two places after grid.
    if (command < TGCommandType::snapGrid || command > TGCommandType::snapOffset)
        return TGSnapType::none;
    return TGSnapType(int(TGSnapType::grid) + int(command) - int(TGCommandType::snapGrid));
}

bool SameKey(const Event& a, const Event& b)
{
    return a.key != Event::kNoKey ? a.key == b.key : a.plainText == b.plainText;
}

/// Compares only the key: its modifiers may have changed since it was pressed, and then it matches no
/// command.
bool LetGo(const Event& release)
{
    // Goes through all entries without stopping at the first match, since one key can hold several
    // kinds if several commands match it.
    const auto releases = [&release](const auto& held) {
        const auto& [type, press] = held;
        if (!SameKey(press, release))
            return false;
        SetSnapKeyHeld(type, false);
        return true;
    };
    return std::erase_if(sPresses, releases) > 0;
}

bool Follow(const Event& event)
{
    const bool down = event.type == Event::Type::KeyDown;
    bool matched = !down && LetGo(event);
    for (const TGKeyCommandRef& command : TGKeyCommand::CommandsMatchingEvent(event)) {
        const TGSnapType type = SnapTypeOf(command->Type());
        if (type == TGSnapType::none)
            continue;
        matched = true;
        SetSnapKeyHeld(type, down);
        if (down)
            sPresses[type] = event;
    }
    return matched;
}

/// Uses capitals for the keys that are held.
QString HeldKeysText()
{
    using enum TGSnapType;
    QString text;
    for (const TGSnapType type : {grid, vertex, alignment, tangent, perpendicular, endPoint, center,
                                  intersection, surface, percent, distance, offset}) {
        const QString letter = QString::fromLatin1(snapStrings[int(type)]);
        // The percent sign has no capital, so a wider sign shows that it is held.
        if (type == percent)
            text += QChar(TestSnap(type) ? u'\uFF05' : u'\u066A');
        else
            text += TestSnap(type) ? letter : letter.toLower();
    }
    return text;
}

} // namespace

bool CheckEventForSnap(const Event& event)
{
    // The kind `none` stands for Ctrl. This comes before the test for keys, so that a mouse event
    // also corrects it.
    SetSnapKeyHeld(TGSnapType::none, event.modifiers.testFlag(Event::Ctrl));
    if (!event.IsKey())
        return false;
    // A repeat changes nothing and gets the answer of the last press or release.
    if (event.repeat)
        return sLastResult;
    sLastResult = Follow(event);
    if (sLastResult) {
        sLastSnappedEvent = event;
        TGLog("PSE %s", qUtf8Printable(HeldKeysText()));
    }
    return sLastResult;
}

void ReleaseSnapKeys()
{
    // Starts at `none` to release Ctrl as well. If a key stays down, its repeats are not handled
    // until it is pressed again.
    for (int type = int(TGSnapType::none); type <= int(TGSnapType::offset); ++type)
        SetSnapKeyHeld(TGSnapType(type), false);
    sPresses.clear();
    sLastResult = false;
}

const Event& LastSnapEvent()
{
    return sLastSnappedEvent;
}
