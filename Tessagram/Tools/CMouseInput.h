// Nothing in the program calls this.

#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGPtr.h"

#include <QPoint>

class TGDB;
class TGObject;

/// For a tool that takes a fixed number of points, either each with a click or by pressing at one and
/// releasing at the next. The tool forwards its events and overrides the hooks; this counts the points.
class CMouseInput
{
public:
    using Event = Platform::Event;

    enum ClickMode : short {
        kSmart = 0, ///< whichever the user does with the first press
        kClickClick = 1,
        kClickDrag = 2,
    };

    /// A press is a drag once it has moved farther than the tolerance, on screen.
    CMouseInput(short ptsNeeded, ClickMode mode, double tolerance);
    virtual ~CMouseInput() = default;

    void mouseDown(const Event& event);
    void mouseUp(const Event& event);
    void mouseMoved(const Event& event);
    void mouseDragged(const Event& event);

    /// The action is done from now on, and takes no further point.
    void Abort();
    bool Aborted() const { return mAborted; }
    /// How many points of this action have been handled.
    short CurrentPtNum() const { return mPtsHandledCount; }
    virtual bool Done() const { return mAborted || mPtsHandledCount >= mPtsNeeded; }
    virtual ClickMode Mode() const { return mMode; }

protected:
    /// At the first press of an action.
    virtual void InitializeClickMode(const Event&) { mMode = mDefaultMode; }
    /// Points are numbered from 1.
    virtual void HandleInput(const Event&, short /*number*/) {}
    virtual void HandleTrack(const Event&) {}
    virtual void HandleToggleMode() {}
    // Once for each action.
    virtual void HandleBeginAction() {}
    virtual void HandleEndAction() {}
    virtual void HandleAbort() {}

private:
    void FigureSmartMode(const Event& event);
    void ProcessMouseEvent(const Event& event);
    void EndAction();

    const short mPtsNeeded;
    const ClickMode mDefaultMode;
    const double mTolerance;

    bool mActionStarted = false;
    bool mAborted = false;
    ClickMode mMode;
    short mPtsHandledCount = 0;
    Event mFirstPress;
};

/// An event as tools of earlier versions know it.
struct EventRecord
{
    quint16 what = 0;
    quint32 message = 0;
    quint32 when = 0;
    QPoint where;
    quint16 modifiers = 0;
};

/// It comes from the operating system, and is no mere movement of the mouse.
bool ClickInSystem(const EventRecord& event);
/// Such tools call it; it has nothing to do.
inline void FirstRefMaskClick(TGPtr<TGDB>, TGObject&, EventRecord&, long) {}
