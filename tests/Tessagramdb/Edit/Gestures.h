/*
 * Plays the part of the mouse and keyboard for tests of edit handlers. A Gesture gives the handler
 * its database, target, handle, points and modifiers, then begins the session; moves track, a
 * release commits, and the destructor ends the session. GrabHandle finds handle and object by hit
 * testing first, and HeldKeys replaces the live keyboard state. The other helpers build objects
 * and compare points and rectangles within a tolerance.
 */
#pragma once

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/Event.h"
#include "Platform/Input/InputState.h"
#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Text/CreateTextObject.h"

/// Drives a handler like the Selection Tool, without snapping.
class Gesture
{
public:
    Gesture(TGDB& db, TGStretchHandlerBase* handler, const TGObjectSpec& target, const TGPoint& start,
            Platform::Event::Modifiers modifiers = {}, long long handle = kNoHandle)
        : handler(*handler), mStart(start)
    {
        handler->_SetDB(&db);
        handler->_SetTargetObject(target);
        handler->_SetSelectedHandle(handle);
        handler->_SetDataPoints(start, start, start, start);
        handler->_SetModifiers(modifiers.toInt());
        handler->_BeginSession();
        handler->_Tracking();
    }
    // Ends the session with or without a commit. Declare the gesture after its database, so that
    // the database is still there.
    ~Gesture() { handler._EndSession(); }

    void MoveTo(const TGPoint& point)
    {
        handler._SetDataPoints(mStart, mStart, point, point);
        handler._Tracking();
    }

    void ReleaseAt(const TGPoint& point)
    {
        // A stop halfway shows whether the handler measures from the press: from 0 to 30 it also
        // tracks 15, which must not add to the result. Releasing at the start is a click.
        MoveTo(MidPt(mStart, point));
        MoveTo(point);
        handler._Commit();
    }

    TGStretchHandlerBase& handler;

private:
    TGPoint mStart;
};

/// Starts a gesture with the handle at this point.
inline Gesture GrabHandle(TGDB& db, const TGPoint& point, Platform::Event::Modifiers modifiers = {})
{
    long long handle;
    TGObjectSpec object;
    SearchHndl(&db, handle, point, object);
    EXPECT_NE(handle, kNoHandle) << point.h << ", " << point.v;
    // The braces build the result in place. A temporary that was copied would end the session in
    // its destructor.
    return {db, object->StretchHandler(), object, point, modifiers, handle};
}

/// Simulates pressed keys during the lifetime of this object.
class HeldKeys
{
public:
    explicit HeldKeys(std::initializer_list<int> keys)
    {
        Platform::InputState::KeySet held;
        for (const int key : keys)
            held.set(std::size_t(key));
        // The lambda holds its own copy of the set, since the local one is gone after the
        // constructor. The destructor installs an empty function, not the previous one, so don't
        // nest these objects.
        Platform::InputState::SetLiveKeys([held] { return held; });
    }
    ~HeldKeys() { Platform::InputState::SetLiveKeys({}); }
};

inline TGObject Selected(TGObject object)
{
    object.Select();
    return object;
}

inline TGObject Leader()
{
    // Tests rely on the order of the members: the line is 0 and the text is 1.
    TGObject leader(TGObjectType::grp), text;
    CreateTextObject("Kitchen", 24, false, false, 0, {100, 50}, text);
    leader.GroupList().Append(nullptr, LineShape({0, 0}, {90, 50}));
    leader.GroupList().Append(nullptr, text);
    leader.SetSpecialGroupKind(TGGroupType::leaderDim);
    return leader;
}

inline testing::AssertionResult Near(const TGPoint& actual, const TGPoint& expected, double tolerance = 1e-9)
{
    if (EqualTPt(actual, expected, tolerance))
        return testing::AssertionSuccess();
    return testing::AssertionFailure()
           << actual.h << ", " << actual.v << " is not " << expected.h << ", " << expected.v;
}

inline testing::AssertionResult Near(const TGRect& actual, const TGRect& expected, double tolerance = 1e-9)
{
    // The second corner is compared only if the first matches, so the message names the first
    // corner that differs.
    const testing::AssertionResult first = Near(actual.TopLeft(), expected.TopLeft(), tolerance);
    return first ? Near(actual.BottomRight(), expected.BottomRight(), tolerance) : first;
}
